namespace Zimoweave;

/// <summary>
/// Tells what a prize contains now. Running live events may add their own things to the prizes of others.
/// </summary>
public static class CurrentPrize
{
    /// <summary>
    /// Returns the rewards to show and to pay: the same list, or a copy that running events have changed.
    /// </summary>
    /// <param name="rewardId">The prize's name in the configurations of events, such as "weekly_1" or
    /// "quest_master".</param>
    public static List<Reward> Of(string rewardId, List<Reward> rewards)
    {
        foreach (var adjuster in EventsManager.Instance.All.OfType<IPrizeAdjuster>())
            Log.Guard(() => rewards = adjuster.AdjustPrize(rewardId, rewards), adjuster);
        return rewards;
    }
}
