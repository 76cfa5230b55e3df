namespace Zimoweave;

// Pays the milestones that the player has reached: automatically, and only once, however many devices they play on.
public abstract partial class LiveEvent
{
    /// <summary>The part of the player's server data to which this event's record belongs.</summary>
    protected virtual Bucket ServerBucket => Buckets.Events;

    /// <summary>
    /// True if this device knows which prizes other devices have paid. If not, automatic payments wait until the player
    /// opens the event.
    /// </summary>
    protected bool ArePaymentsKnown => WebServiceController.Instance.Knows(ServerBucket);

    /// <summary>
    /// Calls the action once it is known which prizes other devices have paid. A player who has just come back to the
    /// game waits for the server's answer, unless none is to be expected.
    /// </summary>
    protected void WhenPaymentsAreKnown(Action then)
    {
        var server = WebServiceController.Instance;
        if (IsKnown()) then();
        else server.Request(Await(), then);

        bool IsKnown() => ArePaymentsKnown || server.MayPay() != PayAnswer.WaitForServer;
        Steps Await() { yield return Wait.Until(IsKnown); }
    }

    /// <summary>
    /// True if the player has reached a prize that this device hasn't paid. Another device may have paid it.
    /// </summary>
    public virtual bool HasUnpaidPrize => false;

    /// <summary>Pays the next milestone. The player is shown the prize later.</summary>
    protected virtual void PayMilestone() =>
        throw new NotSupportedException($"{Name} doesn't say how its milestones pay");

    /// <summary>
    /// Called after a level: pays the milestones that it has reached, if <see cref="ArePaymentsKnown"/> allows it.
    /// </summary>
    protected void PayMilestones()
    {
        if (ArePaymentsKnown) ClaimReachedMilestones();
    }

    /// <summary>
    /// Pays all reached milestones, even if <see cref="ArePaymentsKnown"/> is false: the player is looking at the
    /// event, or would lose the prizes otherwise.
    /// </summary>
    internal void ClaimReachedMilestones()
    {
        while (HasUnpaidPrize) PayMilestone();
    }
}
