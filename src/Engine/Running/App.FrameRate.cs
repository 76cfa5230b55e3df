namespace Engine;

/// <summary>
/// Saves power: decides how many frames a second are needed, and when endless motion stops (see Node.FrameRate.cs).
/// </summary>
public sealed partial class App
{
    /// <summary>
    /// Seconds without a touch after which waves, glints and the like stand still, until the next touch.
    /// </summary>
    private const double SecondsUntilAsleep = 60;
    /// <summary>
    /// When the last screen appeared, in seconds since the start. Even if it opened without a touch, things should move
    /// on it for a minute.
    /// </summary>
    private double lastScreenTime;

    /// <summary>
    /// How many sixtieths of a second the next frame may take: 2 if only ambient motion goes on, otherwise 1. With even
    /// fewer frames, snow would fall in visible steps.
    /// </summary>
    public int FrameInterval => IsIdle ? 2 : 1;
    /// <summary>
    /// True if nobody has touched the game for a second and nothing but ambient motion goes on in it.
    /// </summary>
    public bool IsIdle => !HasActiveMotion && !HasPendingImages && IdleTime > 1;
    /// <summary>Seconds since the player last did anything.</summary>
    public double IdleTime => TotalTime - Input.LastInputTime;

    /// <summary>True if something has moved in this frame that isn't ambient (see Node.IsAmbient).</summary>
    internal bool HasActiveMotion;
    /// <summary>The node that was the last to ask for a frame or for the full frame rate. Tests report it.</summary>
    internal Node? LastChangedNode;
    /// <summary>True while the Update methods of the nodes run.</summary>
    internal bool IsUpdating { get; private set; }

    /// <summary>
    /// True if nobody has touched the game for a minute: everything that would move for ever stands still.
    /// </summary>
    public bool IsAsleep => Math.Min(IdleTime, RealTime - lastScreenTime) > SecondsUntilAsleep;
    /// <summary>Lets everything that moves for ever go on for another minute.</summary>
    internal void StayAwake() => lastScreenTime = RealTime;
}
