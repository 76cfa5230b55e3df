namespace Zimoweave;

/// <summary>Asks whether the player really wants to skip the lesson. The board waits meanwhile.</summary>
public sealed class SkipConfirmationMessage : Node
{
    private const string Blocker = "skipConfirmation";

    private static TutorialSave Tutorials => Player.Tutorials;

    private readonly Node card;
    private readonly bool useAutoAdvance;

    /// <param name="useAutoAdvance">The last step is played all the same.</param>
    public static void ShowMessageConfirmation(bool useAutoAdvance = false) =>
        App.Current.Root.Find<SceneBase>()?.Add(new SkipConfirmationMessage(useAutoAdvance));

    private SkipConfirmationMessage(bool useAutoAdvance)
    {
        this.useAutoAdvance = useAutoAdvance;
        (Width, Height, Solid, Order) = (Length.Fill, Length.Fill, true, Layers.Popups);
        card = Add(new PopupCard(Text.Tutorials("skip_title"), closes: false)
        {
            Children =
            [
                new Zimo(330, Pose.Look),
                new BigButton(Text.Misc("keep_playing"), Close) { Name = "play" },
                new QuietButton(Text.Tutorials("skip"), Skip) { Name = "skip" },
            ],
        });
    }

    protected override void OnEnter()
    {
        InputBlockerController.BlockInput(Blocker, BlockerType.Board);
        card.Tween(.3f, t => card.Scale = t, Ease.Settle);
    }

    protected override void OnLeave() => InputBlockerController.UnblockInput(Blocker, BlockerType.Board);

    private void Skip()
    {
        if (useAutoAdvance) Tutorials.Showing?.AutoAdvanceThroughSteps();
        else Tutorials.Showing?.SkipTutorial();
        Close();
    }

    private void Close() => Start(Closing());
    private Steps Closing()
    {
        yield return card.Tween(.2f, t => (card.Shift, card.Opacity) = (new(0, 300 * t), 1 - t), Ease.In);
        Remove();
    }
}
