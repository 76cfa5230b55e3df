namespace Zimoweave;

public static class SeasonalCollectionEventAnalytics
{
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();

    /// <summary>The season's name.</summary>
    public static string SeasonSpec => Season.EventData?.SeasonalCollectionEventTheme is { Length: > 0 } theme
        ? "seasonal_collection_" + theme.ToLowerInvariant() : "seasonal_collection";

    public static void SourceOpened(CollectionSource source)
    {
        var place = new PopupInfo(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Event,
            "seasonal_collection_main");
        new ShowPopupEvent(PopupType.SeasonalCollectionEvent, place, NameOf(source), 0).Send();
    }

    public static void TokenGranted(CollectionPayout payout, CollectionSource source, int tokens, int wasted)
    {
        var analytics = AnalyticsController.Instance;
        bool isAlone = !analytics.HasOpenGroup;
        analytics.LogEventCurrencyChange(
            isAlone ? AnalyticGroupUsageType.CreateNewGroup : AnalyticGroupUsageType.UseCurrentGroup, isAlone,
            "seasonal_score", payout.eventName, Season.PlayerData.TotalTokens, tokens, source.SeasonMax, wasted,
            "get_" + ReasonFor(source, payout.reason), "seasonal_collection", Season.EventData!.Version);
    }

    private static string NameOf(CollectionSource source) =>
        source.AnalyticsName != "" ? source.AnalyticsName : $"{source.EventName}";

    /// <summary>Most events say in their own reason which prize it was.</summary>
    private static string ReasonFor(CollectionSource source, string reason)
    {
        if (source.Kind.Counter != "" || source.AnalyticsName == "") return reason;
        int? number = source.CountsPlaces ? (source.Kind.Live as IRanked)?.Board.GetPlayerRank()
            : CollectionSource.NumberIn(reason);
        return $"collectible_{source.AnalyticsName}_{source.PayoutCounter}" + (number is > 0 ? $"_{number}" : "");
    }
}
