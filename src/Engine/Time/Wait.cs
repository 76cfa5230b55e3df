namespace Engine;

/// <summary>
/// What a routine can wait for, with yield return. Yielding null waits for the next frame, or for the next step of a
/// long frame.
/// </summary>
public abstract class Wait : Owner
{
    /// <summary>In seconds. The sum of many short frames may be a little less than the time that has passed.</summary>
    private const float Tolerance = 1e-5f;

    /// <summary>Called once in each frame, because a wait for seconds counts down here.</summary>
    internal abstract bool IsOver();

    /// <summary>Waits for seconds of game time, which stops while the game is paused.</summary>
    public static Wait Seconds(float seconds) => new SecondsWait(seconds);
    /// <summary>
    /// The pause between two moves of an animation that repeats for ever. If nobody has touched the game for a minute,
    /// the pause lasts until the next touch: so the game can rest, and no move stops half way.
    /// </summary>
    public static Wait LoopPause(float seconds)
    {
        var pause = Seconds(seconds);
        return Until(() => pause.IsOver() && !App.Current.IsAsleep);
    }
    /// <summary>Waits for real seconds, which pass even while the game is paused.</summary>
    public static Wait RealSeconds(float seconds)
    {
        double end = App.Current.RealTime + seconds - Tolerance;
        return Until(() => App.Current.RealTime >= end);
    }
    /// <summary>Waits until the condition is true. It is checked in each frame.</summary>
    public static Wait Until(Func<bool> condition) => new ConditionWait(condition);
    /// <summary>Waits until the condition is true, but gives up after so many real seconds.</summary>
    public static Wait Until(Func<bool> condition, float maxSeconds)
    {
        double deadline = App.Current.RealTime + maxSeconds;
        return Until(() => condition() || App.Current.RealTime > deadline);
    }
    /// <summary>Waits until layout has run in this frame, so that all nodes have their new places.</summary>
    public static readonly Wait Layout = new ConditionWait(static () => true);

    private sealed class SecondsWait(float seconds) : Wait
    {
        internal override bool IsOver()
        {
            seconds -= App.Current.Delta;
            return seconds <= Tolerance;
        }
    }

    private sealed class ConditionWait(Func<bool> condition) : Wait
    {
        internal override bool IsOver() => condition();
    }
}
