namespace Zimoweave;

// Pays the event's prizes. Milestones pay automatically, and only once, however many devices the player has.
public abstract partial class LiveEvent
{
    /// <summary>True while a payment is being recorded.</summary>
    private bool isPaying;

    /// <summary>
    /// Pays rewards and records in the event's data that they were paid. Both are saved together, so that neither can
    /// get lost alone. Other features recognise the payment by the event's name, its version and the reason.
    /// </summary>
    /// <param name="recordPayment">Notes the payment in the player's record, and saves the record. If it didn't save,
    /// the prize could be paid again after a restart.</param>
    /// <param name="place">Where the player gets the rewards, for analytics.</param>
    /// <param name="group">The group of payments to which analytics adds this one.</param>
    /// <param name="payer">The name under which the event pays, if it isn't <see cref="PayerName"/>.</param>
    /// <param name="version">The version of the run that pays, if it isn't that of the player's record.</param>
    /// <returns>What the player was really given, to be shown: the season may have changed the number of its
    /// tokens.</returns>
    protected List<Reward> Pay(List<Reward> rewards, string reason, string place, Action recordPayment,
        AnalyticGroupUsageType group = AnalyticGroupUsageType.CreateNewGroup, string? payer = null, int? version = null)
    {
        using var savingDelay = SaveSystem.DelaySaving(this, reason);
        List<Reward> paidRewards = [];
        if (rewards.Count > 0)
            paidRewards = SeasonalCollectionEventRewardFeed.Instance.Pay(rewards, GiveRewards);
        bool wasPaying = isPaying;  // true if this payment belongs to the recordPayment of another one
        isPaying |= rewards.Count > 0;
        try { recordPayment(); }
        finally { isPaying = wasPaying; }
        return paidRewards;

        void GiveRewards() => Player.Currencies.Increase(rewards, reason, place, group,
            closeGroupAfterEvent: group != AnalyticGroupUsageType.None, payer ?? PayerName,
            version ?? Record!.version);
    }

    /// <summary>
    /// Returns the rewards to show for a prize of this event. Pay only the original ones: what other events add to them
    /// comes by itself, or isn't given a second time.
    /// </summary>
    /// <param name="reason">The reason with which the prize is paid.</param>
    protected List<Reward> WithExtras(List<Reward> rewards, string reason)
    {
        foreach (var adjuster in EventsManager.Instance.All.OfType<IPrizeAdjuster>())
            rewards = adjuster.AdjustPayment(rewards, EventId, Record!.version, reason);
        return rewards;
    }

    /// <summary>
    /// True if a run that ends now does so only because its time is up, not because the player is done with it or gets
    /// its prize.
    /// </summary>
    protected bool EndsByTimeout => State == EventState.Ending && !isPaying;

    // ---- milestones
    /// <summary>The part of the player's server data to which this event's record belongs.</summary>
    protected virtual Bucket ServerBucket => Buckets.Events;

    /// <summary>
    /// True if the event may pay prizes now, because this device knows which ones other devices have paid. If not,
    /// automatic payments wait until the player opens the event.
    /// </summary>
    internal bool KnowsPaidPrizes => WebServiceController.Instance.Knows(ServerBucket);

    /// <summary>
    /// Calls the action when the server has told what other devices have paid, or when it is too late for an answer.
    /// <see cref="KnowsPaidPrizes"/> then says whether the event may pay.
    /// </summary>
    protected void WhenServerHasAnswered(Action action)
    {
        var server = WebServiceController.Instance;
        if (HasAnswered()) action();
        else server.Request(WaitForAnswer(), action);

        bool HasAnswered() => KnowsPaidPrizes || server.MayPay() != PayAnswer.WaitForServer;
        Steps WaitForAnswer() { yield return Wait.Until(HasAnswered); }
    }

    /// <summary>
    /// True if the player has reached a prize that this device hasn't paid. Another device may have paid it.
    /// </summary>
    public virtual bool HasUnpaidPrize => false;

    /// <summary>Pays the next milestone. The player is shown the prize later.</summary>
    protected virtual void PayMilestone() =>
        throw new NotSupportedException($"{Name} doesn't say how its milestones pay");

    /// <summary>Called after a level: pays the milestones that it has reached, if the event may pay now.</summary>
    protected void PayMilestones()
    {
        if (KnowsPaidPrizes) ClaimReachedMilestones();
    }

    /// <summary>
    /// Pays all reached milestones, even if <see cref="KnowsPaidPrizes"/> is false: the player is looking at the event,
    /// or would lose the prizes if they weren't paid now.
    /// </summary>
    internal void ClaimReachedMilestones()
    {
        while (HasUnpaidPrize) PayMilestone();
    }
}
