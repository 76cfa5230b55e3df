namespace Zimoweave;

/// <summary>Tells analytics where sweets come from, and which events the player opens from the list.</summary>
public static class SeasonalCollectionEventAnalytics
{
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();

    /// <summary>The name of the season in analytics.</summary>
    public static string SeasonSpec => Season.EventData?.SeasonalCollectionEventTheme is { Length: > 0 } theme
        ? "seasonal_collection_" + theme.ToLowerInvariant() : "seasonal_collection";

    /// <summary>Called when the player opens an event from the list of those that give sweets.</summary>
    public static void SourceOpened(CollectionSource source)
    {
        if (source.NameInReports is not { } name) return;
        var popupInfo = new PopupInfo(PopupGroup.Basic, PopupPlacement.Map, PopupPlacementType.Event,
            "seasonal_collection_main");
        new ShowPopupEvent(PopupType.SeasonalCollectionEvent, popupInfo, name, 0).Send();
    }

    /// <param name="wasted">The number of sweets that the player didn't get, because the event can't give more.</param>
    public static void TokenGranted(CollectionPayout payout, CollectionSource source, int tokens, int wasted)
    {
        if (ReasonFor(source, payout.reason) is not { } reason)
        {
            Season.LogConfigError($"granted tokens from {source.EventName} but no analytics name is set for it, so the "
                + "currency_change was not sent. Give the source an AnalyticsName and a PayoutCounter in the config.");
            return;
        }
        var analytics = AnalyticsController.Instance;
        bool startsGroup = !analytics.HasOpenGroup;
        analytics.LogEventCurrencyChange(
            startsGroup ? AnalyticGroupUsageType.CreateNewGroup : AnalyticGroupUsageType.UseCurrentGroup, startsGroup,
            "seasonal_score", payout.eventName, Season.PlayerData.TotalTokens, tokens, source.SeasonMax, wasted,
            "get_" + reason, "seasonal_collection", Season.EventData!.Version);
    }

    /// <summary>
    /// Returns the reason that analytics gets for the sweets; null if the source has no name there. For many events it
    /// is the reason of their own payment, which already names the prize.
    /// </summary>
    private static string? ReasonFor(CollectionSource source, string reason)
    {
        if (source.Kind.Counter != "") return reason;
        if (source.NameInReports is not { } name) return null;
        int? number = source.CountsPlaces ? FindRank(source) : CollectionSource.NumberIn(reason);
        return $"collectible_{name}_{source.PayoutCounter}" + (number == null ? "" : $"_{number}");
    }

    private static int? FindRank(CollectionSource source)
    {
        int rank = (source.Kind.Live as IRankedEvent)?.Leaderboard.GetPlayerRank() ?? 0;
        return rank > 0 ? rank : null;
    }
}
