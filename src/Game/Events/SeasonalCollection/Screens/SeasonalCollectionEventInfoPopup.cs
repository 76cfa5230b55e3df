/*
 * Fills the shared event info popup with the running season's content: a demo jar in a picture,
 * then three rules, each led by an icon.
 */
namespace Zimoweave;

/// <summary>The popup that explains where sweets come from, and what they are for.</summary>
public sealed class SeasonalCollectionEventInfoPopup() : EventInfoPopup(EventName.SeasonalCollectionEvent)
{
    public override string Spec => SeasonalCollectionEventAnalytics.SeasonSpec;

    protected override Node[] MakeExplanation()
    {
        // EventData must be set by now, because the last rule reads RewardAvatar from it and would
        // throw on null.
        var season = EventsManager.Get<SeasonalCollectionEventController>();
        return
        [
            new PictureWindow(560, new SeasonView(season.Look), new SweetJarDemo(season.EventData!)),
            MakeRule("trophy", "seasonal_collection_event_info_1"),
            MakeRule(season.Icon, "seasonal_collection_event_info_2"),
            MakeRule(GameConstants.GetAvatarIcon(season.EventData!.RewardAvatar), "seasonal_collection_event_info_3"),
        ];
    }
}
