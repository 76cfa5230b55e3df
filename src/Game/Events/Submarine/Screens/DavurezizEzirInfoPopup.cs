namespace Zimoweave;

/// <summary>How a climb goes: up, a wheel, and on.</summary>
public sealed class DavurezizEzirInfoPopup()
    : EventInfoPopup(EventName.DavurezizEzir, Text.LiveOps("submarine_rise_title"), width: 960)
{
    /// <summary>The first time Zimo tells about the batteries right afterwards.</summary>
    private bool isFirst;

    protected override void AfterOnSnow(object? param) => isFirst = param is true;

    protected override Node[] Explain() =>
    [
        new PictureWindow(800, new SubmarineTrip()),
        new Words(Text.LiveOps("submarine_rise_desc")),
        .. When(!isFirst, () => new Words(Text.LiveOps("submarine_charge_1"))),
    ];
}
