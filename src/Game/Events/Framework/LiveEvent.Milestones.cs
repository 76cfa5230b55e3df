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

    /// <param name="Note">Writes down that it was paid.</param>
    /// <param name="Then">Hears what the player was given: a season may have added sweets.</param>
    protected sealed record Milestone(List<Reward> Rewards, string Reason, string Place, Action Note,
        Action<List<Reward>>? Then = null);

    /// <summary>The next one, if it was reached: another device may have paid it.</summary>
    protected virtual Milestone? DueMilestone => null;

    /// <summary>With the level that has reached them, if that may be; shown when the player looks at the event.</summary>
    protected void PayMilestones()
    {
        if (MayPay) ClaimReachedMilestones();
    }

    /// <summary>The player looks at it, or would lose them.</summary>
    internal void ClaimReachedMilestones()
    {
        while (DueMilestone is { } next)
        {
            StillToShow.AddRange(next.Rewards);
            var given = Pay(next.Rewards, next.Reason, next.Place, Record!.version, next.Note);
            next.Then?.Invoke(given);
        }
    }
}
