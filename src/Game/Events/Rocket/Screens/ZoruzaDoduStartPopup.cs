namespace Zimoweave;

/// <summary>A flight begins.</summary>
public sealed class ZoruzaDoduStartPopup() : EventStartPopup(EventName.ZoruzaDodu, "rocket_rise")
{
    protected override string Says => Text.LiveOps("rocket_rise_desc") + "\n" + Text.LiveOps("rocket_rise_safe");
    protected override string Farewell => "rocket_rise_over";
    protected override Node Picture => new PictureWindow(640, new RocketTrip());
    protected override void SetExplained() =>
        EventsManager.Get<ZoruzaDoduEventController>().ShowInfoPopupOnFirstOpen = false;
}
