namespace Zimoweave;

/// <summary>What a prize holds now: live events lay their own things into the prizes of others.</summary>
public static class CurrentPrize
{
    /// <summary>Show and pay this. The same list, or a copy with what the events that run have changed.</summary>
    /// <param name="rewardId">As their configurations call the prize: "weekly_1", "quest_master".</param>
    public static List<Reward> Of(string rewardId, List<Reward> rewards)
    {
        foreach (var one in EventsManager.Instance.All)
            Log.Guard(() => rewards = one.InPrize(rewardId, rewards), one.Name);
        return rewards;
    }

    /// <summary>
    /// Show this, and pay the rewards alone: what others give beside them comes by itself, or comes no second time.
    /// </summary>
    /// <param name="reason">With which the event pays.</param>
    public static List<Reward> Shown(List<Reward> rewards, string payer, int version, string reason) =>
        EventsManager.Instance.All.Aggregate(rewards, (all, one) => one.WhenPaid(all, payer, version, reason));
}
