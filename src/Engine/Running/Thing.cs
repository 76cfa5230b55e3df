namespace Engine;

/// <summary>Something that was started and has to end: a job, a subscription, an input block.</summary>
public abstract class Thing
{
    internal Owner? Owner;

    public bool Ended { get; private set; }

    /// <summary>
    /// Motion ends when its node is hidden; a subscription or a countdown lives until the node is removed.
    /// </summary>
    internal virtual bool EndsWhenHidden => true;

    public void End()
    {
        if (Ended) return;
        Ended = true;
        Owner?.Let(this);
        Log.Guard(OnEnd, this);
    }

    protected virtual void OnEnd() { }
}
