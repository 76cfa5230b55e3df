using static Zimoweave.SeasonalCollectionEventRewardFeed;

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

    /// <summary>Handles a payment by another feature, which may give sweets as well.</summary>
    public static bool ObservePayout(string sourceEventName, int sourceVersion, string reason) =>
        ProcessPayout(new(sourceEventName, sourceVersion, reason));

    /// <summary>
    /// Gives the sweets from another feature's own list of rewards, unless the same payment has already given sweets.
    /// </summary>
    public static bool TryGrant(string sourceEventName, int sourceVersion, string reason, int amount)
    {
        var payout = new CollectionPayout(sourceEventName, sourceVersion, reason, amount);
        string? why = amount < 1 ? $"amount is not positive: {amount}"
            : sourceEventName == "" ? "the paying event did not pass its name to Currencies.Increase"
            : payout.Source == CollectionSourceId.unknown
                ? $"no source event is named {sourceEventName}, add it to CollectionSourceId"
            : Season.EventData == null ? "no active config yet, the payout is kept for when it arrives"
            : Season.EventData.GetSource(payout.Source) == null
                ? $"the config does not list {payout.Source} as a source this season" : null;
        if (why != null) Refuse(why);
        bool isGiven = amount > 0 && ProcessPayout(payout);
        if (!isGiven) Instance.Granted(0);
        return isGiven;
    }

    /// <summary>Returns how many sweets a payment would give now.</summary>
    /// <param name="listed">The number of sweets in the event's own list of rewards.</param>
    public static int PreviewPayout(string sourceEventName, int sourceVersion, string reason, int listed = 0)
    {
        var payout = new CollectionPayout(sourceEventName, sourceVersion, reason);
        return Season.IsInProgress && Season.EventData!.GetSource(payout.Source) is { } source
            && FindRefusalReason(source, payout) == null
                ? Left(source, AmountOf(source, payout) is > 0 and var price ? price : listed) : 0;
    }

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
            Refuse($"save is on version {Data.version}, config is on {config.Version}, the payout is kept until the "
                + "season starts");
        }
        else if (FindRefusalReason(source, payout) is { } why) Refuse(why);
        else if (AmountOf(source, payout) is > 0 and var asked)
        {
            GiveTokens(source.EventName, payout, Left(source, asked), asked);
            return true;
        }
        else if (source.EndsBefore(payout.reason))
            Season.LogConfigError($"{source.EventName} paid with reason '{payout.reason}' and the config carries "
                + "no amount for it, although it carries one for "
                + $"'{CollectionSource.WithoutNumber(payout.reason)}'. The player was paid nothing for it.");
        return false;
    }

    private static void Refuse(string why) =>
        DebugLogger.Log(LoggingTopic.Events, "SeasonalCollectionEvent grant refused, " + why);

    private static string? FindRefusalReason(CollectionSource source, CollectionPayout payout)
    {
        var runs = Season.RunsOf(source);
        bool isOpen = Season.IsInProgress || Season.State == EventState.Ending && runs.AreOver;
        return source.RequiresInternet && !LeaderboardOfflinePolicy.LeaderboardActionsAllowed
                ? $"{source.EventName} follows the leaderboard rule and may not collect offline"
            : Data.ended ? "this run already ended"
            : !isOpen ? "season is closed"
            : source.PaysOnlyFromRunsStartedInSeason && Season.IsInProgress && !runs.IsAnyLive
                ? $"{source.EventName} only pays from a run that started inside the season, and the one running now "
                    + "did not"
            : Data.AvatarUnlocked ? "avatar already unlocked, candy no longer counts"
            : Data.GrantedKeys.Contains(payout.Key) ? "already granted: " + payout.Key
            : Data.HasAll(source) ? $"{source.EventName} already gave its season maximum of {source.SeasonMax}"
            : null;
    }

    /// <summary>
    /// Returns the number of sweets for a payment. In an event's own list, the number is already doubled for players
    /// who have paid for that.
    /// </summary>
    private static int AmountOf(CollectionSource source, CollectionPayout payout) =>
        payout.listed > 0 ? payout.listed : GetConfiguredAmount(source, payout.reason) * Data.GetRewardMultiplier;

    private static int Left(CollectionSource source, int asked) => Data.SeasonMaxFor(source) is > 0 and var most
        ? Math.Min(asked, most - Data.GetEarned(source.EventName)) : asked;

    private static int GetConfiguredAmount(CollectionSource source, string reason)
    {
        bool finale = Season.RunsOf(source).IsFinale;
        if (source.PayoutFor(reason, finale) is > 0 and var price) return price;
        string[] paid = [.. Data.GrantedKeys.Where(key =>
            key.StartsWith($"{source.EventName}|", StringComparison.Ordinal)
            && key.EndsWith("|" + reason, StringComparison.Ordinal))];
        int index = !source.CountsPlaces ? paid.Length : source.Kind.Live is IRankedEvent ranked
            ? ranked.Board.GetPlayerRank() - 1 : -1;
        return source.PayoutForRun(reason, index, finale);
    }

    private static void GiveTokens(CollectionSourceId from, CollectionPayout payout, int tokens, int asked)
    {
        if (tokens < asked)
            DebugLogger.Log(LoggingTopic.Events, $"SeasonalCollectionEvent {from} asked for {asked} but only {tokens} "
                + $"was left under its season maximum of {Season.EventData!.GetSource(from)!.SeasonMax}");
        using var together = SaveSystem.DelaySaving(Season, "sweets");
        Data.RecordGrant(payout.Key, from, tokens);
        Instance.Granted(tokens);
        if (Season.EventData!.GetSource(from) is { } source)
            SeasonalCollectionEventAnalytics.TokenGranted(payout, source, tokens, asked - tokens);
        Season.UnlockAvatar();
    }

    /// <summary>Gives sweets for testing while a season runs, without regard to the source's limits.</summary>
    internal static bool DebugGrant(CollectionSourceId from, int tokens)
    {
        string? why = tokens < 1 ? $"amount is not positive: {tokens}"
            : Season.EventData == null ? "no active season config"
            : !Season.IsInProgress ? "season is closed" : null;
        if (why != null) Refuse(why);
        else GiveTokens(from, new CollectionPayout($"{from}", 0, $"debug_{Util.DateUtcNow.Ticks}"), tokens, tokens);
        return why == null;
    }

    // ---- payments from before the season began
    private static void KeepForLater(CollectionPayout payout, int season)
    {
        string entry = payout.PendingEntry(season);
        if (Data.PendingPayouts.Count >= MaxPendingPayouts || Data.PendingPayouts.Contains(entry)) return;
        Data.PendingPayouts.Add(entry);
        Data.Save();
    }

    public static void ReplayPayoutsThatArrivedEarly()
    {
        string[] waiting = [.. Data.PendingPayouts];
        if (waiting.Length == 0) return;
        using var together = SaveSystem.DelaySaving(Season, "early sweets");
        Data.PendingPayouts.Clear();
        Data.Save();
        foreach (string entry in waiting)
            if (CollectionPayout.Parse(entry) is { } payout) ProcessPayout(payout);
    }
}
