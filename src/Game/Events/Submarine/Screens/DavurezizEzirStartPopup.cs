namespace Zimoweave;

/// <summary>The popup with which the submarine event begins.</summary>
public sealed class DavurezizEzirStartPopup()
    : EventStartPopup(EventName.DavurezizEzir, "submarine_rise_invitation", "submarine_event_end_desc")
{
    protected override Node Picture => new PictureWindow(640, new SubmarineDemo());
}
