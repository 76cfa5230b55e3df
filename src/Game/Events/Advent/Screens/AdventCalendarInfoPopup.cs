/*
 * Leaves out the rule with the coin while missed doors cost 0, because the controller sells none
 * for coins at that price.
 */
namespace Zimoweave;

/// <summary>Explains how the calendar works.</summary>
public sealed class AdventCalendarInfoPopup() : EventInfoPopup(EventName.AdventCalendar)
{
    protected override Node[] MakeExplanation() =>
    [
        MakeRule("window", "advent_calendar_info_1"),
        .. When(EventsManager.Get<AdventCalendarController>().MissedDoorCost > 0,
            () => MakeRule("coin", "advent_calendar_info_2")),
        MakeRule("wrapped-gift", "advent_calendar_info_3"),
    ];
}
