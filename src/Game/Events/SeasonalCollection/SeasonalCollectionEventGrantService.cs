namespace Zimoweave;

/// <summary>
/// Gives the player sweets when other events pay prizes. The events don't know about this; the wallet reports what they
/// pay. The number of sweets for a payment's reason comes from the season's configuration. If there is none, the
/// event's own list of rewards counts.
/// </summary>
public static class SeasonalCollectionEventGrantService
{
    private const int MaxPendingPayouts = 50;

    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();
    private static SeasonalCollectionEventPlayerData Data => Season.PlayerData;

    /// <summary>
    /// Gives the sweets that belong to a payment by another feature, if there are any. Returns true if sweets were
    /// given.
    /// </summary>
    public static bool ObservePayout(string sourceEventName, int sourceVersion, string reason) =>
        ProcessPayout(new(sourceEventName, sourceVersion, reason));

    /// <summary>
    /// Gives the sweets from another feature's own list of rewards, unless the same payment has already given sweets.
    /// </summary>
    public static bool TryGrant(string sourceEventName, int sourceVersion, string reason, int amount)
    {
        var payout = new CollectionPayout(sourceEventName, sourceVersion, reason, amount);
        if (FindMistake(payout) is { } mistake) Refuse(mistake);
        bool wasGranted = amount > 0 && ProcessPayout(payout);
        if (!wasGranted) SeasonalCollectionEventRewardFeed.Instance.Granted(0);
        return wasGranted;
    }

    /// <summary>Returns what is wrong with a payout that lists sweets, or null if nothing is.</summary>
    private static string? FindMistake(CollectionPayout payout)
    {
        if (payout.listedTokens < 1) return $"amount is not positive: {payout.listedTokens}";
        if (payout.eventName == "") return "the paying event did not pass its name to Currencies.Increase";
        if (payout.Source == CollectionSourceId.unknown)
            return $"no source event is named {payout.eventName}, add it to CollectionSourceId";
        if (Season.EventData is not { } config) return "no active config yet, the payout is kept for when it arrives";
        return config.GetSource(payout.Source) == null
            ? $"the config does not list {payout.Source} as a source this season" : null;
    }

    /// <summary>Returns how many sweets a payment would give now.</summary>
    /// <param name="listedTokens">The number of sweets in the event's own list of rewards.</param>
    public static int PreviewPayout(string sourceEventName, int sourceVersion, string reason, int listedTokens = 0)
    {
        var payout = new CollectionPayout(sourceEventName, sourceVersion, reason);
        if (!Season.IsInProgress || Season.EventData!.GetSource(payout.Source) is not { } source) return 0;
        if (FindRefusalReason(source, payout) != null) return 0;
        int amount = GetAmount(source, payout);
        return WithinSeasonMax(source, amount > 0 ? amount : listedTokens);
    }

    /// <summary>
    /// Gives the sweets for a payment, or keeps the payment if its season hasn't begun for the player yet. Returns true
    /// if sweets were given.
    /// </summary>
    private static bool ProcessPayout(CollectionPayout payout)
    {
        if (payout.reason == "" || payout.Source == CollectionSourceId.unknown) return false;
        if (Season.EventData is not { } config)
        {
            if (!Data.ended) KeepForLater(payout, season: 0);
            return false;
        }
        if (config.GetSource(payout.Source) is not { } source) return false;
        if (Data.version != config.Version)
        {
            if (Data.version > 0) KeepForLater(payout, config.Version);  // nothing is kept for a player's first season
            Refuse($"save is on version {Data.version}, config is on {config.Version}, the payout is kept until "
                + "the season starts");
            return false;
        }
        if (FindRefusalReason(source, payout) is { } reason)
        {
            Refuse(reason);
            return false;
        }
        int requestedTokens = GetAmount(source, payout);
        if (requestedTokens > 0)
        {
            GiveTokens(source.EventName, payout, WithinSeasonMax(source, requestedTokens), requestedTokens);
            return true;
        }
        if (source.HasOnlySmallerNumbers(payout.reason))
            Season.LogConfigError($"{source.EventName} paid with reason '{payout.reason}' and the config carries "
                + "no amount for it, although it carries one for "
                + $"'{CollectionSource.WithoutNumber(payout.reason)}'. The player was paid nothing for it.");
        return false;
    }

    /// <summary>Logs why a payout isn't paid.</summary>
    private static void Refuse(string reason) =>
        DebugLogger.Log(LoggingTopic.Events, "SeasonalCollectionEvent grant refused, " + reason);

    /// <summary>Returns why a payment gives no sweets now; null if it does.</summary>
    private static string? FindRefusalReason(CollectionSource source, CollectionPayout payout)
    {
        var runs = Season.RunsOf(source);
        if (source.RequiresInternet && !LeaderboardOfflinePolicy.LeaderboardActionsAllowed)
            return $"{source.EventName} follows the leaderboard rule and may not collect offline";
        if (Data.ended) return "this run already ended";
        if (!Season.IsOpenFor(runs)) return "season is closed";
        if (source.PaysOnlyFromRunsStartedInSeason && Season.IsInProgress && !runs.IsAnyLive)
            return $"{source.EventName} only pays from a run that started inside the season, and the one running now "
                + "did not";
        if (Data.AvatarUnlocked) return "avatar already unlocked, candy no longer counts";
        if (Data.GrantedKeys.Contains(payout.Key)) return "already granted: " + payout.Key;
        return Data.HasAll(source) ? $"{source.EventName} already gave its season maximum of {source.SeasonMax}" : null;
    }

    /// <summary>
    /// Returns the number of sweets for a payment. In an event's own list, the number is already doubled for players
    /// who have paid for that.
    /// </summary>
    private static int GetAmount(CollectionSource source, CollectionPayout payout)
    {
        if (payout.listedTokens > 0) return payout.listedTokens;
        return GetConfiguredAmount(source, payout.reason) * Data.GetRewardMultiplier;
    }

    /// <summary>Limits a number of sweets to what the source can still give in this season.</summary>
    private static int WithinSeasonMax(CollectionSource source, int requestedTokens)
    {
        int max = Data.SeasonMaxFor(source);
        return max > 0 ? Math.Min(requestedTokens, max - Data.GetEarned(source.EventName)) : requestedTokens;
    }

    private static int GetConfiguredAmount(CollectionSource source, string reason)
    {
        bool isFinale = Season.RunsOf(source).IsFinale;
        int amount = source.PayoutFor(reason, isFinale);
        if (amount > 0) return amount;
        int index = source.CountsPlaces ? GetPlaceIndex(source) : CountEarlierPayments(source, reason);
        return source.PayoutForRun(reason, index, isFinale);
    }

    /// <summary>Returns the player's place, counted from 0; -1 if the event has no places.</summary>
    private static int GetPlaceIndex(CollectionSource source) =>
        source.Kind.Live is IRankedEvent rankedEvent ? rankedEvent.Leaderboard.GetPlayerRank() - 1 : -1;

    private static int CountEarlierPayments(CollectionSource source, string reason) => Data.GrantedKeys.Count(key =>
        key.StartsWith($"{source.EventName}|", StringComparison.Ordinal)
        && key.EndsWith("|" + reason, StringComparison.Ordinal));

    private static void GiveTokens(
        CollectionSourceId sourceId, CollectionPayout payout, int tokens, int requestedTokens)
    {
        if (tokens < requestedTokens)
            DebugLogger.Log(LoggingTopic.Events, $"SeasonalCollectionEvent {sourceId} asked for {requestedTokens} but "
                + $"only {tokens} was left under its season maximum of "
                + $"{Season.EventData!.GetSource(sourceId)!.SeasonMax}");
        using var savingDelay = SaveSystem.DelaySaving(Season, "sweets");
        Data.RecordGrant(payout.Key, sourceId, tokens);
        SeasonalCollectionEventRewardFeed.Instance.Granted(tokens);
        if (Season.EventData!.GetSource(sourceId) is { } source)
            SeasonalCollectionEventAnalytics.TokenGranted(payout, source, tokens, requestedTokens - tokens);
        Season.UnlockAvatar();
    }

    /// <summary>Gives sweets for testing while a season runs, without regard to the source's limits.</summary>
    internal static bool DebugGrant(CollectionSourceId sourceId, int tokens)
    {
        if (tokens < 1) Refuse($"amount is not positive: {tokens}");
        else if (Season.EventData == null) Refuse("no active season config");
        else if (!Season.IsInProgress) Refuse("season is closed");
        else
        {
            var payout = new CollectionPayout($"{sourceId}", 0, $"debug_{Util.DateUtcNow.Ticks}");
            GiveTokens(sourceId, payout, tokens, requestedTokens: tokens);
            return true;
        }
        return false;
    }

    // ---- payments from before the season began
    /// <param name="season">The version of the season; 0 if its configuration isn't known yet.</param>
    private static void KeepForLater(CollectionPayout payout, int season)
    {
        string entry = payout.PendingEntry(season);
        if (Data.PendingPayouts.Count >= MaxPendingPayouts || Data.PendingPayouts.Contains(entry)) return;
        Data.PendingPayouts.Add(entry);
        Data.Save();
    }

    public static void ReplayPayoutsThatArrivedEarly()
    {
        string[] pendingPayouts = [.. Data.PendingPayouts];
        if (pendingPayouts.Length == 0) return;
        using var savingDelay = SaveSystem.DelaySaving(Season, "early sweets");
        Data.PendingPayouts.Clear();
        Data.Save();
        foreach (string entry in pendingPayouts)
            if (CollectionPayout.Parse(entry) is { } payout) ProcessPayout(payout);
    }
}
