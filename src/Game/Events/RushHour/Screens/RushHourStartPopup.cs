/*
 * Invites the player with a growing burger and a timer, and leads on to the rush hour popup. If
 * the event stops being in progress while this is open, the same buttons only close it, and
 * closing may end the event.
 */
namespace Zimoweave;

/// <summary>The popup that invites the player to a new round.</summary>
public sealed class RushHourStartPopup : PopupBase
{
    private static RushHourController Rush => EventsManager.RushHourController;

    protected override Node Build()
    {
        Rush.PlayerData.IsStartPopupShown = true;
        Rush.PlayerData.Save();
        BigButton button;
        var card = new PopupCard(Text.LiveOps("rush_hour_title"))
        {
            Width = 960, CardColours = CardColours.Kitchen,
            Children =
            [
                new PictureWindow(760, new Kitchen(), new GrowingBurger(11)),
                new PopupText(Text.LiveOps("rush_hour_invitation")),
                new TimePill(Rush),
                button = new(Text.Misc("continue"), Continue) { Name = "continue" },
            ],
        };
        // The cross gets its handler here, but the listener below can still replace it.
        var cross = card.Find<ZimoButton>("close")!;
        // New players get to see the kitchen in any case.
        if (Rush.HasNeverSeenRushHour) cross.SetOnClickEvent(Continue);
        Listen(Rush.stateChanged, () =>
        {
            if (Rush.IsInProgress) return;
            button.buttonText.Text = Text.Misc("finish");
            button.SetOnClickEvent(Close);
            cross.SetOnClickEvent(Close);
            // The event ends only after closing, and only if its state is still Ending by then.
            whenClosed = () => { if (Rush.State == EventState.Ending) Rush.EndEvent(); };
        });
        return card;
    }

    private void Continue()
    {
        // An inactive event has no popup to queue, so this one just closes.
        if (Rush.isEventActive) PopupManager.Instance.ShowPopupLaterImmediately(PopupType.RushHour);
        Close();
    }
}
