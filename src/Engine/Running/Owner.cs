namespace Engine;

/// <summary>
/// The base class of everything that can start routines, tweens, clips and subscriptions: nodes, managers, routines,
/// the app. Whatever an owner has started ends with it.
/// </summary>
public abstract class Owner : OwnedObject
{
    private List<OwnedObject>? owned;

    /// <summary>
    /// True while this belongs to a suspended node (see Node.IsSuspended): everything it has started stands still, and
    /// goes on when the node is seen again.
    /// </summary>
    public virtual bool IsPaused => Owner?.IsPaused == true;

    /// <summary>Starts a routine. Its first step runs at once, the others when what it yields is over.</summary>
    public Routine Start(Steps steps) => App.Current.Run(this, new Routine(steps));

    /// <summary>Calls the action now, and then every second, also while the game is paused.</summary>
    public Routine RepeatEverySecond(Action action)
    {
        return Start(Repeat());

        Steps Repeat()
        {
            while (true)
            {
                action();
                yield return Wait.RealSeconds(1);
            }
        }
    }

    /// <summary>Calls <paramref name="set"/> with the eased time from 0 to 1, at once and then every frame.</summary>
    public Tween Tween(float seconds, Action<float> set, Curve? curve = null, float delay = 0) =>
        App.Current.Run(this, new Tween(seconds, set, curve ?? Ease.Out, delay));

    public Playback Play(Clip clip, float speed = 1) => App.Current.Run(this, new Playback(clip, speed));

    /// <summary>
    /// Calls <paramref name="show"/> with the remaining time once a second, and <paramref name="done"/> when it is
    /// over. If the end has already passed, that happens in the next frame.
    /// </summary>
    public Countdown CountDownTo(
        DateTime end, Action? done = null, Action<TimeSpan>? show = null, Func<DateTime>? clock = null) =>
        App.Current.Run(this, new Countdown(end, show, done, clock ?? (static () => App.Current.UtcNow)));

    /// <summary>
    /// Marks something as taken. <paramref name="onEnd"/> is called when the lease is disposed, or at the latest when
    /// this owner ends.
    /// </summary>
    public Lease Lease(string reason, Action onEnd) => Attach(new Lease(reason, onEnd));

    /// <summary>Subscribes to an event, until this owner ends.</summary>
    public void Listen(Signal signal, Action handler) => signal.Add(this, handler);
    public void Listen<T>(Signal<T> signal, Action<T> handler) => signal.Add(this, handler);
    public void Listen<T1, T2>(Signal<T1, T2> signal, Action<T1, T2> handler) => signal.Add(this, handler);
    public void Listen<T1, T2, T3>(Signal<T1, T2, T3> signal, Action<T1, T2, T3> handler) => signal.Add(this, handler);

    /// <summary>
    /// Blocks touches on <paramref name="node"/> and everything in it (null: on everything) until the block is disposed
    /// or this owner ends. If a routine of this owner calls it, the block ends with the routine.
    /// </summary>
    /// <param name="except">Returns true for nodes that can still be touched.</param>
    public InputBlock BlockInput(string reason, Node? node = null, Func<Node, bool>? except = null)
    {
        var routine = App.Current.CurrentRoutine;
        var owner = routine?.Host == this ? routine : this;
        return owner.Attach(new InputBlock(reason, node, except)).Begin();
    }

    /// <summary>Makes this the owner of another owner, which then ends with it at the latest.</summary>
    public T Own<T>(T owner) where T : Owner => Attach(owner);

    // ---- what this owner has started

    internal virtual bool CanAttach => true;
    internal int OwnedCount => owned?.Count ?? 0;
    /// <summary>
    /// True if a routine of this owner goes on in the same frame when it waits for another routine that has ended at
    /// once.
    /// </summary>
    protected internal virtual bool ContinuesAtOnce => false;

    internal T Attach<T>(T item) where T : OwnedObject
    {
        item.Owner = this;
        if (Ended || !CanAttach)
        {
            Log.Warn($"{this} is gone: {item} was not started");
            item.End();
        }
        else
        {
            (owned ??= []).Add(item);
        }
        return item;
    }

    internal void Detach(OwnedObject item) => owned?.Remove(item);

    internal void EndOwned(bool onlyMotion = false)
    {
        if (owned == null) return;
        for (int i = owned.Count - 1; i >= 0; i = Math.Min(i, owned.Count) - 1)  // ending one may end others
            if (!onlyMotion || owned[i].EndsWhenHidden) owned[i].End();
    }

    /// <summary>
    /// Called when a node is hidden: everything that moves jumps to the end of its motion. If several motions change
    /// the same thing, the one that would have ended last wins.
    /// </summary>
    internal void FinishMotions()
    {
        if (owned == null) return;
        var jobs = owned.OfType<Job>().OrderBy(job => job.RemainingTime).ToArray();
        foreach (var job in jobs) Log.Guard(job.FinishMotion, job);
    }

    protected override void OnEnd() => EndOwned();
}
