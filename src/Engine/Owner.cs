namespace Engine;

/// <summary>Something that was started and has to end: a job, a subscription, an input block.</summary>
public abstract class Thing
{
    internal Owner? Owner;
    public bool Ended { get; private set; }

    /// <summary>Motion ends when its node is hidden; a subscription or a countdown lives until the node is removed.</summary>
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

/// <summary>A node, a rule controller, a routine, the app: whatever is started belongs to one, and ends with it.</summary>
public abstract class Owner : Thing
{
    private List<Thing>? things;

    internal T Hold<T>(T thing) where T : Thing
    {
        thing.Owner = this;
        if (Ended || !CanHold) { Log.Warn($"{this} is gone: {thing} was not started"); thing.End(); }
        else (things ??= []).Add(thing);
        return thing;
    }

    internal virtual bool CanHold => true;
    internal void Let(Thing thing) => things?.Remove(thing);
    internal int Held => things?.Count ?? 0;

    internal void EndThings(bool onlyMotion = false)
    {
        if (things == null) return;
        for (int i = things.Count - 1; i >= 0; i = Math.Min(i, things.Count) - 1)
            if (!onlyMotion || things[i].EndsWhenHidden) things[i].End();
    }

    protected override void OnEnd() => EndThings();

    /// <summary>Runs the first step at once, the others by what they yield.</summary>
    public Routine Start(Steps steps) => App.Current.Run(this, new Routine(steps));

    /// <summary>Calls <paramref name="set"/> with the eased time from 0 to 1, at once and then every frame.</summary>
    public Tween Tween(float seconds, Action<float> set, Curve? curve = null, float delay = 0) => App.Current.Run(this, new Tween(seconds, set, curve ?? Ease.Out, delay));

    public Playing Play(Clip clip, float speed = 1) => App.Current.Run(this, new Playing(clip, speed));

    /// <summary>Shows the time left once a second, then calls once. A past end calls on the next frame.</summary>
    public Countdown Until(DateTime utc, Action? done = null, Action<TimeSpan>? show = null) => App.Current.Run(this, new Countdown(utc, show, done));

    public void Listen(Signal signal, Action hear) => signal.Add(this, hear);
    public void Listen<T>(Signal<T> signal, Action<T> hear) => signal.Add(this, hear);
    public void Listen<T1, T2>(Signal<T1, T2> signal, Action<T1, T2> hear) => signal.Add(this, hear);
    public void Listen<T1, T2, T3>(Signal<T1, T2, T3> signal, Action<T1, T2, T3> hear) => signal.Add(this, hear);

    /// <summary>No touch reaches <paramref name="part"/> (all, if null) until this ends. Taken inside a routine, it ends with the routine.</summary>
    public InputBlock BlockInput(string why, Node? part = null)
    {
        var routine = App.Current.Running;
        return (routine?.Host == this ? routine : this).Hold(new InputBlock(why, part)).Begin();
    }
}

/// <summary>Keeps touches away while it lasts.</summary>
public sealed class InputBlock(string why, Node? part) : Thing, IDisposable
{
    internal readonly Node? Part = part;
    internal InputBlock Begin() { if (!Ended) App.Current.Input.Add(this); return this; }
    protected override void OnEnd() => App.Current.Input.Drop(this);
    public void Dispose() => End();
    public override string ToString() => why;
}

public static class Log
{
    [ThreadStatic] public static List<string>? Heard;
    public static bool Quiet;
    public static void Warn(string text) => Write("warn  " + text);
    public static void Error(Exception e, object? where = null) => Write($"error {where}: {e.GetType().Name}: {e.Message}");
    public static void Guard(Action act, object? where = null) { try { act(); } catch (Exception e) { Error(e, where); } }
    private static void Write(string line) { (Heard ??= []).Add(line); if (!Quiet) Console.Error.WriteLine(line); }
}
