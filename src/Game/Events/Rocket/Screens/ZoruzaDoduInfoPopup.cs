namespace Zimoweave;

/// <summary>How a flight goes: up, a safe, and never lower than that.</summary>
public sealed class ZoruzaDoduInfoPopup()
    : EventInfoPopup(EventName.ZoruzaDodu, Text.LiveOps("rocket_rise_title"), width: 960)
{
    protected override Node[] Explain() =>
    [
        new PictureWindow(800, new RocketTrip()),
        new Words(Text.LiveOps("rocket_rise_desc")),
        new Words(Text.LiveOps("rocket_rise_safe")),
    ];
}
