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
    private Node timeBox = null!;

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static bool IsLocked => Controller.ShownConditions is { LevelAvailable: false };

    protected override Node Build()
    {
        Controller.MarkDuelIntroSeen();
        Listen(Controller.stateChanged, OnStateChanged);
        playButton.SetOnClickEvent(() =>
        {
            if (Controller.isEventActive) whenClosed = Controller.Open;
            Close();
        });
        UpdateTexts();
        return new PopupCard(Text.LiveOps("clash_title"))
        {
            Width = 960, CardColours = Controller.CardColours,
            Children =
            [
                new PictureWindow(620, new DuelSea(), picture) { ContentScale = 1.15f }, message,
                timeBox = new Node { Layout = Layout.Column(14), Children = [countdownText, new TimePill(Controller)] },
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
    private void OnStateChanged()
    {
        UpdateTexts();
        if (!Controller.isEventActive) return;
        Controller.MarkDuelIntroSeen();
        PlayAnimation(Reveal);
    }

    /// <summary>Plays the animation of the picture, and then shows the button to the towers.</summary>
    private Steps Reveal()
    {
        using var inputBlock = BlockInput("clashReveal");
        using var fast = new FastForward(this);
        Node[] shownLater = [closeButton!, timeBox, playButton];
        foreach (var node in shownLater) node.Opacity = 0;
        yield return Wait.Seconds(1);
        yield return Play(picture.Begin());
        foreach (var node in shownLater) node.FadeIn(.25f);
    }

    private void UpdateTexts()
    {
        message.Text = GetMessage();
        countdownText.Text = GetCountdownTitle();
        countdownText.Active = countdownText.Text != "";
        playButton.buttonText.Text = Text.Misc(Controller.isEventActive ? "play" : "ok");
    }

    private static string GetMessage()
    {
        if (Controller.isEventActive) return Text.LiveOps("clash_desc");
        if (IsLocked)
            return Text.Misc("unlocks_at_level_number_oneline_exclamation",
                ("NUMBER", Controller.ShownConditions!.RequiredLevel));
        return Text.LiveOps(Controller.IsEventStartingSoon ? "clash_soon" : "clash_over");
    }

    private static string GetCountdownTitle()
    {
        if (Controller.isEventActive) return "";
        if (Controller.IsEventStartingSoon) return Text.Misc("starts_in");
        return IsLocked ? Text.Misc("active_until", ("TIMER", "")).Trim() : "";
    }
}
