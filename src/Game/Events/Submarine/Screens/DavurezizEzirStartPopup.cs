namespace Zimoweave;

/// <summary>A climb begins.</summary>
public sealed class DavurezizEzirStartPopup() : EventStartPopup(EventName.DavurezizEzir, "submarine_rise")
{
    protected override string Says => Text.LiveOps("submarine_rise_desc") + "\n" + Text.LiveOps("submarine_charge_1");
    protected override string Farewell => "submarine_event_end_desc";
    protected override Node Picture => new PictureWindow(640, new SubmarineTrip());
    protected override void SetExplained() =>
        EventsManager.Get<DavurezizEzirEventController>().ShowInfoPopupOnFirstOpen = false;
}
