namespace Zimoweave;

/// <summary>The popup that explains rush hour. A burger grows in it while the player reads.</summary>
public sealed class RushHourEventInfoPopup() : EventInfoPopup(EventName.RushHour, width: 960)
{
    protected override Node[] MakeExplanation() =>
    [
        new PictureWindow(620, new Kitchen(), new GrowingBurger(6)),
        MakeRule("framed-picture", "rush_hour_info_grow"),
        MakeRule("hamburger", "rush_hour_info_hard"),
        MakeRule("trophy", "rush_hour_info_win"),
    ];
}
