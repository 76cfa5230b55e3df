namespace Zimoweave;

// Pays the milestones that the player has reached: automatically, and only once, however many devices they play on.
public abstract partial class LiveEvent
{
    /// <summary>The part of the player's server data to which this event's record belongs.</summary>
    protected virtual Bucket ServerBucket => Buckets.Events;

    /// <summary>
    /// True if the event may pay prizes now, because this device knows which ones other devices have paid. If not,
    /// automatic payments wait until the player opens the event.
    /// </summary>
    protected bool MayPay => WebServiceController.Instance.Knows(ServerBucket);

    /// <summary>
    /// Calls the action when the server has told what other devices have paid, or when it is too late for an answer.
    /// <see cref="MayPay"/> then says whether the event may pay.
    /// </summary>
    protected void WhenServerHasAnswered(Action action)
    {
        var server = WebServiceController.Instance;
        if (HasAnswered()) action();
        else server.Request(WaitForAnswer(), action);

        bool HasAnswered() => MayPay || server.MayPay() != PayAnswer.WaitForServer;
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
        if (MayPay) ClaimReachedMilestones();
    }

    /// <summary>
    /// Pays all reached milestones, even if <see cref="MayPay"/> is false: the player is looking at the event, or would
    /// lose the prizes otherwise.
    /// </summary>
    internal void ClaimReachedMilestones()
    {
        while (HasUnpaidPrize) PayMilestone();
    }
}
