namespace Zimoweave;

// What the player has reached pays by itself, and once, however many devices they play on.
public abstract partial class LiveEvent
{
    /// <summary>With which part of the player the event's record travels.</summary>
    protected virtual Bucket TravelsIn => Buckets.Events;

    /// <summary>
    /// It is known what other devices were paid. Else whatever would pay by itself waits until the player looks at it.
    /// </summary>
    protected bool MayPay => WebServiceController.Instance.Knows(TravelsIn);

    /// <summary>Who has just come back waits for the server to tell that, if it does.</summary>
    protected void WhenPaymentsAreKnown(Action then)
    {
        var server = WebServiceController.Instance;
        if (IsKnown()) then();
        else server.Request(Await(), then);

        bool IsKnown() => MayPay || server.NewsWaits || !server.MayBringNews;
        Steps Await() { yield return Wait.Until(IsKnown); }
    }

    /// <summary>Something was reached, and is still to be had here: another device may have paid it.</summary>
    public virtual bool HasPrize => false;

    /// <summary>Pays the next milestone: the player sees it later.</summary>
    protected virtual void PayMilestone() =>
        throw new NotSupportedException($"{Name} doesn't say how its milestones pay");

    /// <summary>With the level that has reached them, if that may be.</summary>
    protected void PayMilestones()
    {
        if (MayPay) ClaimReachedMilestones();
    }

    /// <summary>The player looks at the event, or would lose them.</summary>
    internal void ClaimReachedMilestones()
    {
        while (HasPrize) PayMilestone();
    }
}
