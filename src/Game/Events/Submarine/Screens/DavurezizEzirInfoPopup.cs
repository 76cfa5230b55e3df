namespace Zimoweave;

/// <summary>How a climb goes: up, a wheel, and on.</summary>
public sealed class DavurezizEzirInfoPopup()
    : EventInfoPopup(EventName.DavurezizEzir, Text.LiveOps("submarine_rise_title"), width: 960)
{
    protected override Node[] Explain() =>
    [
        new PictureWindow(800, new SubmarineTrip()),
        new Words(Text.LiveOps("submarine_rise_desc")),
        new Words(Text.LiveOps("submarine_charge_1")),
    ];
}
