namespace Engine;

/// <summary>What a routine may yield; null means the next frame.</summary>
public abstract class Wait : Owner
{
    internal abstract bool Over();

    /// <summary>Seconds of play: they stand while the game's time stands.</summary>
    public static Wait Seconds(float seconds) => new For(seconds);
    /// <summary>
    /// Between two moves of a show that goes on for ever. While nobody looks the next one doesn't begin: so the game
    /// comes to rest, and no move stops half way.
    /// </summary>
    public static Wait Idle(float seconds)
    {
        var pause = Seconds(seconds);
        return Until(() => pause.Over() && !App.Current.IsAsleep);
    }
    /// <summary>They pass also while the show stands still.</summary>
    public static Wait RealSeconds(float seconds)
    {
        double end = App.Current.RealTime + seconds - Nearly;
        return Until(() => App.Current.RealTime >= end);
    }
    public static Wait Until(Func<bool> test) => new Test(test);
    /// <summary>Work on another thread. An error in it is thrown into the routine that reads its result.</summary>
    public static Wait Until(Task task) => new Test(() => task.IsCompleted);
    /// <summary>Later in this frame, when everything has its place.</summary>
    public static readonly Wait Layout = new Test(static () => true);

    private const float Nearly = 1e-5f;

    private sealed class For(float seconds) : Wait
    {
        internal override bool Over() => (seconds -= App.Current.Delta) <= Nearly;
    }

    private sealed class Test(Func<bool> test) : Wait
    {
        internal override bool Over() => test();
    }
}

/// <summary>Something that goes on over frames: a routine, a tween, a clip, a countdown.</summary>
public abstract class Job : Wait
{
    internal Owner Host = null!;
    internal abstract void Step(float delta);
    internal virtual bool AfterLayout => false;
    internal bool StandsStill => EndsWhenHidden && IsPaused;
    internal override bool Over() => Ended;
    /// <summary>So many seconds until what it moves stands still.</summary>
    internal virtual float Left => 0;
    /// <summary>What it moves stands there now.</summary>
    internal virtual void Arrive() { }
}
