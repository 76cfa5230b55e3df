namespace Engine;

/// <summary>Something that was started and has to end: a job, a subscription, an input block.</summary>
public abstract class OwnedObject
{
    internal Owner? Owner;

    public bool Ended { get; private set; }

    /// <summary>
    /// True for motion, which ends when its node is hidden. False for subscriptions and countdowns, which live until
    /// the node is removed.
    /// </summary>
    internal virtual bool EndsWhenHidden => true;

    public void End()
    {
        if (Ended) return;
        Ended = true;
        Owner?.Detach(this);
        Log.Guard(OnEnd, this);
    }

    protected virtual void OnEnd() { }
}
