namespace Zimoweave;

/// <summary>
/// Announces the duels: they are on, or begin soon, or need a level that the player hasn't reached yet.
/// </summary>
public sealed class ZimoClashEventStartPopup : PopupBase
{
    private readonly PopupText message = new("");
    /// <summary>Says what the time below counts down to.</summary>
    private readonly PopupText countdownText = new("") { FontSize = 44 };
    private readonly BigButton playButton = new("") { Name = "play" };
    private readonly DuelInvitation picture = new();
    private Node time = null!;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static bool IsLocked => Controller.ShownConditions is { LevelAvailable: false };

    protected override Node Build()
    {
        Controller.MarkDuelIntroSeen();
        Listen(Controller.stateChanged, Refresh);
        playButton.SetOnClickEvent(() =>
        {
            if (Controller.isEventActive) whenClosed = Controller.Open;
            Close();
        });
        Say();
        return new PopupCard(Text.LiveOps("clash_title"))
        {
            Width = 960, CardColours = Controller.CardColours,
            Children =
            [
                new PictureWindow(620, new DuelSea(), picture) { ContentScale = 1.15f }, message,
                time = new Node { Layout = Layout.Column(14), Children = [countdownText, new TimePill(Controller)] },
                playButton,
            ],
        };
    }

    public override void Open()
    {
        base.Open();
        if (Controller.isEventActive) PlayAnimation(Reveal);
    }

    /// <summary>
    /// Called when the event's state changes. If the event begins while the popup is open, no second introduction
    /// follows.
    /// </summary>
    private void Refresh()
    {
        Say();
        if (!Controller.isEventActive) return;
        Controller.MarkDuelIntroSeen();
        PlayAnimation(Reveal);
    }

    /// <summary>Plays the animation of the picture, and then shows the button to the towers.</summary>
    private Steps Reveal()
    {
        using var quiet = BlockInput("clashReveal");
        using var haste = new FastForward(this);
        Node[] later = [closeButton!, time, playButton];
        foreach (var one in later) one.Opacity = 0;
        yield return Wait.Seconds(1);
        yield return Play(picture.Begin());
        foreach (var one in later) one.FadeIn(.25f);
    }

    private void Say()
    {
        message.Text = Controller.isEventActive ? Text.LiveOps("clash_desc")
            : IsLocked ? Text.Misc("unlocks_at_level_number_oneline_exclamation",
                ("NUMBER", Controller.ShownConditions!.RequiredLevel))
            : Text.LiveOps(Controller.IsEventStartingSoon ? "clash_soon" : "clash_over");
        countdownText.Text = Controller.isEventActive ? "" : Controller.IsEventStartingSoon ? Text.Misc("starts_in")
            : IsLocked ? Text.Misc("active_until", ("TIMER", "")).Trim() : "";
        countdownText.Active = countdownText.Text != "";
        playButton.buttonText.Text = Text.Misc(Controller.isEventActive ? "play" : "ok");
    }
}
