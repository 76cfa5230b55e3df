namespace Zimoweave;

/// <summary>
/// The popup that explains the rocket event: the rocket climbs from safe to safe, and never falls below the last one.
/// </summary>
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
