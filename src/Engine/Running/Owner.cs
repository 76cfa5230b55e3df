namespace Engine;

/// <summary>
/// A node, a rule controller, a routine, the app: whatever is started belongs to one, and ends with it.
/// </summary>
public abstract class Owner : Thing
{
    private List<Thing>? things;

    internal virtual bool CanHold => true;
    /// <summary>Its routines lose no frame when they wait for another one that has ended at once.</summary>
    protected internal virtual bool IsPrompt => false;
    internal int Held => things?.Count ?? 0;
    /// <summary>It belongs to something that waits: what it has started goes on when that is seen again.</summary>
    public virtual bool IsPaused => Owner?.IsPaused == true;

    internal T Hold<T>(T thing) where T : Thing
    {
        thing.Owner = this;
        if (Ended || !CanHold)
        {
            Log.Warn($"{this} is gone: {thing} was not started");
            thing.End();
        }
        else
        {
            (things ??= []).Add(thing);
        }
        return thing;
    }

    internal void Let(Thing thing) => things?.Remove(thing);

    internal void EndThings(bool onlyMotion = false)
    {
        if (things == null) return;
        for (int i = things.Count - 1; i >= 0; i = Math.Min(i, things.Count) - 1)      // ending one may end others
            if (!onlyMotion || things[i].EndsWhenHidden) things[i].End();
    }

    /// <summary>
    /// Nobody sees it any more: what moves stands where it was going. Of several moves of one thing the last counts.
    /// </summary>
    internal void LetArrive()
    {
        if (things == null) return;
        foreach (var job in things.OfType<Job>().OrderBy(job => job.Left).ToArray()) Log.Guard(job.Arrive, job);
    }

    protected override void OnEnd() => EndThings();

    /// <summary>Another owner that ends with this one at the latest.</summary>
    public T Own<T>(T owner) where T : Owner => Hold(owner);

    /// <summary>Runs the first step at once, the others by what they yield.</summary>
    public Routine Start(Steps steps) => App.Current.Run(this, new Routine(steps));

    /// <summary>Calls <paramref name="set"/> with the eased time from 0 to 1, at once and then every frame.</summary>
    public Tween Tween(float seconds, Action<float> set, Curve? curve = null, float delay = 0) =>
        App.Current.Run(this, new Tween(seconds, set, curve ?? Ease.Out, delay));

    public Playing Play(Clip clip, float speed = 1) => App.Current.Run(this, new Playing(clip, speed));

    /// <summary>Shows the time left once a second, then calls once. A past end calls on the next frame.</summary>
    public Countdown Until(
        DateTime end, Action? done = null, Action<TimeSpan>? show = null, Func<DateTime>? clock = null) =>
        App.Current.Run(this, new Countdown(end, show, done, clock ?? (static () => App.Current.UtcNow)));

    /// <summary>Takes something; <paramref name="ended"/> gives it back, at the latest when this ends.</summary>
    public Lease Lease(string why, Action ended) => Hold(new Lease(why, ended));

    public void Listen(Signal signal, Action hear) => signal.Add(this, hear);
    public void Listen<T>(Signal<T> signal, Action<T> hear) => signal.Add(this, hear);
    public void Listen<T1, T2>(Signal<T1, T2> signal, Action<T1, T2> hear) => signal.Add(this, hear);
    public void Listen<T1, T2, T3>(Signal<T1, T2, T3> signal, Action<T1, T2, T3> hear) => signal.Add(this, hear);

    /// <summary>
    /// No touch reaches <paramref name="part"/> (all, if null) until this ends, save for the nodes that are excepted.
    /// Taken inside a routine, it ends with the routine.
    /// </summary>
    public InputBlock BlockInput(string why, Node? part = null, Func<Node, bool>? except = null)
    {
        var routine = App.Current.Running;
        return (routine?.Host == this ? routine : this).Hold(new InputBlock(why, part, except)).Begin();
    }
}
