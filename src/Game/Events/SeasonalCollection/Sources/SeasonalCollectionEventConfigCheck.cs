/*
 * Checks a season source by source and returns each fault as a line of text. For each source it
 * works out the runs that fall in the season, adds up the sweets they could give, and passes on
 * the faults of that source with its name in front. Only after the last source is the sum compared
 * with the price of the avatar. The checks run while the caller goes through the result, so a call
 * alone does nothing.
 */
namespace Zimoweave;

/// <summary>
/// Finds faults in a season's configuration, such as sources that never give sweets, or an avatar that nobody can win.
/// </summary>
public static class SeasonalCollectionEventConfigCheck
{
    public static IEnumerable<string> FindErrors(SeasonalCollectionEvent config)
    {
        int reachableTokens = 0;
        // Unknown sources have no entry in CollectionSourceKind, so asking for their Kind would
        // throw.
        foreach (var source in config.Sources.Where(source => source.EventName != CollectionSourceId.unknown))
        {
            var runs = new CollectionSourceRuns(source, config.CustomConditions!);
            reachableTokens += CountReachableTokens(source, runs);
            foreach (string fault in FindErrors(source, runs)) yield return $"{source.EventName} {fault}";
        }
        if (config.RewardAvatar == 0) yield return "FinalReward is not an avatar (type 51), so nothing can be earned";
        if (reachableTokens < config.TokensForReward)
            yield return $"the sources add up to {reachableTokens} tokens but the reward needs "
                + $"{config.TokensForReward}, so the avatar cannot be earned";
    }

    private static IEnumerable<string> FindErrors(CollectionSource source, CollectionSourceRuns runs)
    {
        // The pattern matches null as well as an empty table. Sweets in the event's own prize
        // lists are enough to pass.
        if (source is { Payouts: not { Count: > 0 }, PayoutSequence: not { Count: > 0 } } && runs.OwnTokens == 0)
            yield return "is a source this season but carries no amounts, so it can never pay a token";
        if (source is { Kind.Counter: "", NameInReports: null })
            yield return "has no AnalyticsName and PayoutCounter and the game knows no names for it, so its tokens "
                + "will be paid but never reported";
        // This also matches when the event isn't found, because null is no IRankedEvent.
        if (source.CountsPlaces && source.Kind.Live is not IRankedEvent)
            yield return "is counted in places but the game cannot read a place for it, so it will pay nothing";
        if (source.PaysOnlyFromRunsStartedInSeason && runs.Count == 0)
            yield return "only pays from a run that starts inside the season, but none of its runs does, so it will "
                + "pay nothing";
    }

    /// <summary>Returns the number of sweets for a player who wins every prize in all runs.</summary>
    private static int CountReachableTokens(CollectionSource source, CollectionSourceRuns runs)
    {
        int perRun = GetMaxTokens(source.Payouts, source.PayoutSequence);
        bool hasFinale = source.FinalePayouts is { Count: > 0 } || source.FinaleSequence is { Count: > 0 };
        int inLastRun = hasFinale ? GetMaxTokens(source.FinalePayouts, source.FinaleSequence) : perRun;
        // With 10 sweets per run, 25 in the finale and 3 runs, this is 10 * 2 + 25 = 45. Without
        // announced runs, one run still counts.
        int total = runs.OwnTokens + perRun * Math.Max(0, runs.Count - 1) + inLastRun;
        return source.SeasonMax > 0 ? Math.Min(total, source.SeasonMax) : total;

        // For places with 5, 3 and 1 sweets this adds 5, otherwise 9. The appended 0 keeps Max
        // from throwing on an empty list.
        int GetMaxTokens(Dictionary<string, int>? amounts, Dictionary<string, List<int>>? sequences)
        {
            int tokens = (amounts ?? []).Values.Sum();
            // A player gets only one place, but all prizes of the other events.
            foreach (var sequence in (sequences ?? []).Values)
                tokens += source.CountsPlaces ? sequence.Append(0).Max() : sequence.Sum();
            return tokens;
        }
    }
}
