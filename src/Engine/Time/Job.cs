namespace Engine;

/// <summary>Something that goes on over frames: a routine, a tween, a clip, a countdown.</summary>
public abstract class Job : Wait
{
    /// <summary>
    /// The owner that has started the job. Unlike Owner, it stays the same when a routine waits for the job and takes
    /// it over.
    /// </summary>
    internal Owner Host = null!;

    /// <summary>Called when the job starts, and then in each frame.</summary>
    internal abstract void Step(float delta);
    /// <summary>True if the next step runs after the layout of the frame, not before it.</summary>
    internal virtual bool AfterLayout => false;
    internal bool StandsStill => EndsWhenHidden && IsPaused;
    internal override bool IsOver() => Ended;
    /// <summary>The seconds until its motion ends.</summary>
    internal virtual float RemainingTime => 0;
    /// <summary>Moves everything to where the motion would end.</summary>
    internal virtual void FinishMotion() { }
}
