namespace Zimoweave;

/// <summary>Asks whether the player really wants to skip the tutorial. The board is blocked meanwhile.</summary>
public sealed class SkipConfirmationMessage : Node
{
    private const string Blocker = "skipConfirmation";

    private static TutorialSave Tutorials => Player.Tutorials;

    private readonly Node veil;
    private readonly Card card;
    private readonly bool useAutoAdvance;

    /// <summary>
    /// Opens the question. If it is open already, closes it, for example after a second press of the back key.
    /// </summary>
    /// <param name="useAutoAdvance">True if the last step is played even though the tutorial is skipped.</param>
    public static void ShowMessageConfirmation(bool useAutoAdvance = false)
    {
        if (App.Current.Root.Find<SkipConfirmationMessage>() is { } open) open.Close();
        else App.Current.Root.Find<SceneBase>()?.Add(new SkipConfirmationMessage(useAutoAdvance));
    }

    private SkipConfirmationMessage(bool useAutoAdvance)
    {
        this.useAutoAdvance = useAutoAdvance;
        Size = Length.Fill;
        BlocksTouches = true;
        Order = ScreenLayers.Popups;
        veil = Add(new Box { Size = Length.Fill, Fill = Palette.Veil });
        card = Add(new PopupCard(Text.Tutorials("skip_title"), closes: false)
        {
            Children =
            [
                // The picture shows no Zimo, because Zimo is still visible in the tutorial.
                new SceneryWindow(380, new StandingIcon("graduation-cap", 260)),
                new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
                new QuietButton(Text.Tutorials("skip"), Skip) { Name = "skip" },
            ],
        });
    }

    protected override void OnEnter()
    {
        InputBlockerController.BlockInput(Blocker, BlockerType.Board);
        veil.FadeIn();
        card.PopIn();
    }

    protected override void OnLeave() => InputBlockerController.UnblockInput(Blocker, BlockerType.Board);

    private void Skip()
    {
        if (useAutoAdvance) Tutorials.Showing?.AutoAdvanceThroughSteps();
        else Tutorials.Showing?.SkipTutorial();
        Close();
    }

    private void Close() => Start(PlayExit());

    private Steps PlayExit()
    {
        veil.FadeOut(.2f);
        yield return card.Tween(.2f, t =>
        {
            card.Translation = new(0, 300 * t);
            card.Opacity = 1 - t;
        }, Ease.In);
        Remove();
    }
}
