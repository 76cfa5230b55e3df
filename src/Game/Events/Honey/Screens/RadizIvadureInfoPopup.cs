/*
 * Stacks the demo, two texts of the theme and, between them, the tiers; MakeTiers is passed
 * uncalled, because the event's data may be missing.
 */
namespace Zimoweave;

/// <summary>Explains the rules.</summary>
public sealed class RadizIvadureInfoPopup() : EventInfoPopup(EventName.RadizIvadure)
{
    protected override Node[] MakeExplanation() =>
    [
        HarvestDemo.InWindow(),
        new PopupText(HarvestTheme.Current.GetInfoText(1)),
        .. When(EventsManager.Get<RadizIvadureController>().EventData != null,
            EventsManager.Get<RadizIvadureController>().MakeTiers),
        new PopupText(HarvestTheme.Current.GetInfoText(2)),
    ];
}
