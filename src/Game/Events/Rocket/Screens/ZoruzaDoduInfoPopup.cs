namespace Zimoweave;

/// <summary>
/// The popup that explains the rocket event: the rocket climbs from safe to safe, and never falls below the last one.
/// </summary>
public sealed class ZoruzaDoduInfoPopup() : EventInfoPopup(EventName.ZoruzaDodu, width: 960)
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(800, new RocketDemo()),
        new PopupText(Text.LiveOps("rocket_rise_desc")),
        new PopupText(Text.LiveOps("rocket_rise_safe")),
    ];
}
