namespace Zimoweave;

/// <summary>The popup with which a season of sweets begins: shows the jar and the avatar to be won.</summary>
public sealed class SeasonalCollectionEventStartPopup() : EventStartPopup(
    EventName.SeasonalCollectionEvent, "seasonal_collection_event_desc_popup", comesAlone: true)
{
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();

    public override string Spec => SeasonalCollectionEventAnalytics.SeasonSpec;
    protected override Node Picture => new PictureWindow(620,
        new SeasonView(Season.Look), new SweetJarDemo(Season.EventData!));
}
