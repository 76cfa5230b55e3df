using System.Diagnostics;

namespace Engine;

/// <summary>The app's clocks: game time, real time and the date.</summary>
public sealed partial class App
{
    /// <summary>
    /// The longest step, in seconds, by which one frame moves the game on: after a stall it continues where it was, and
    /// nothing jumps.
    /// </summary>
    private const float MaxDelta = 0.1f;
    /// <summary>
    /// A frame of a slow computer has several steps, each about as long as a usual frame. Otherwise everything that
    /// takes a frame would be slow twice there.
    /// </summary>
    private const float StepsPerSecond = 60;
    /// <summary>A frame that has taken less than this so far has time left for long lists (see HasTimeLeft).</summary>
    private static readonly TimeSpan frameBudget = TimeSpan.FromMilliseconds(2);
    private static readonly DateTime lastDate = new(2099, 12, 31, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>When this frame began, as a timestamp of Stopwatch.</summary>
    private long frameStart;
    /// <summary>The length of the last frame, in seconds, up to <see cref="MaxDelta"/>.</summary>
    private float lastRealDelta;
    /// <summary>Seconds in which nobody could see the window, and no time has passed in the game.</summary>
    private double hiddenTime;

    /// <summary>The device's clock. Tests set another one.</summary>
    public Func<DateTime> Clock = () => DateTime.UtcNow;
    /// <summary>Corrects the time of the device's clock, which may be wrong. The game sets this.</summary>
    public Func<DateTime, DateTime> CorrectTime = static deviceTime => deviceTime;
    /// <summary>
    /// The current time, corrected by <see cref="CorrectTime"/>. It never goes beyond 2099, however wrong the clock is,
    /// because calendars must still be able to count on from there.
    /// </summary>
    public DateTime UtcNow => LimitDate(CorrectTime(LimitDate(Clock())));
    private static DateTime LimitDate(DateTime time) => time < lastDate ? time : lastDate;

    /// <summary>
    /// The speed of game time: 1 is normal, 0 pauses the game. A change has effect at once, even on what starts in this
    /// frame.
    /// </summary>
    public float TimeScale { get; set; } = 1;
    /// <summary>Seconds of game time since the last step.</summary>
    public float Delta => RealDelta * TimeScale;
    /// <summary>Seconds by which this step moves the game on, whatever the time scale.</summary>
    public float RealDelta { get; private set; }
    /// <summary>
    /// Seconds of game time since the start. Stands still while the time scale is 0. A float would be too coarse for
    /// single frames after some days.
    /// </summary>
    public double Time { get; private set; }
    /// <summary>Seconds since the start, whatever the time scale.</summary>
    public double RealTime { get; private set; }
    /// <summary>Seconds that the computer has slept since the start. They are not in <see cref="RealTime"/>.</summary>
    public double DeviceSleepTime { get; set; }
    /// <summary>
    /// All seconds since the start, including those when the computer slept or nobody could see the window.
    /// </summary>
    public double TotalTime => RealTime + DeviceSleepTime + hiddenTime;
    /// <summary>
    /// True if this frame has had little to do so far: code that works through a long list may go on with it.
    /// </summary>
    public bool HasTimeLeft => Stopwatch.GetElapsedTime(frameStart) < frameBudget;

    /// <summary>Sets the clocks, and returns the number of steps in which this frame is played.</summary>
    private int BeginFrame(float realDelta)
    {
        frameStart = Stopwatch.GetTimestamp();
        if (IsHidden && !RunsWhileHidden)
        {
            hiddenTime += realDelta;
            realDelta = 0;
        }
        RealTime += realDelta;
        realDelta = Math.Min(realDelta, MaxDelta);
        // Only long frames in a row mean that the computer is slow. A single one has one step. Otherwise, work that is
        // spread over several frames would all be done in this one.
        float shorterDelta = Math.Min(realDelta, lastRealDelta);
        int steps = IsIdle || MustPaint ? 1 : Math.Max(1, (int)MathF.Round(shorterDelta * StepsPerSecond));
        lastRealDelta = realDelta;
        RealDelta = realDelta / steps;
        HasActiveMotion = false;
        MustPaint = false;
        return steps;
    }
}
