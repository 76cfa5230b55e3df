namespace Zimoweave;

/// <summary>Duels are on; or soon, or from a level on that the player hasn't reached yet.</summary>
public sealed class ZimoClashEventStartPopup : PopupBase
{
    private readonly Words says = new("");
    private readonly BigButton playButton = new("") { Name = "play" };

    private static ZimoClashEventController Controller => EventsManager.Get<ZimoClashEventController>();
    private static bool IsLocked => Controller.Shown is { LevelAvailable: false };

    protected override Node Build()
    {
        Controller.SetIntroduced();
        Listen(Controller.stateChanged, Refresh);
        playButton.SetOnClickEvent(() =>
        {
            if (Controller.isEventActive) whenGone = Controller.Open;
            Close();
        });
        Say();
        return new PopupCard(Text.LiveOps("clash_title"))
        {
            Width = 960, Livery = Controller.Livery,
            Children =
            [
                new PictureWindow(620, new DuelSea(), new DuelInvitation()), says, new TimePill(Controller), playButton,
            ],
        };
    }

    /// <summary>While it is open the event may begin: it needs no second introduction.</summary>
    private void Refresh()
    {
        Say();
        if (!Controller.isEventActive) return;
        Controller.SetIntroduced();
        playButton.Tween(.4f, t => playButton.Scale = t, Ease.Settle);
    }

    private void Say()
    {
        says.Text = Controller.isEventActive ? Text.LiveOps("clash_desc")
            : Controller.IsEventStartingSoon ? Text.LiveOps("clash_soon")
            : IsLocked ? Text.LiveOps("clash_from_level", ("NUMBER", Controller.Shown!.RequiredLevel))
            : Text.LiveOps("clash_over");
        playButton.buttonText.Text = Text.Misc(Controller.isEventActive ? "play" : "ok");
    }
}
