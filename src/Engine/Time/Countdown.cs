namespace Engine;

/// <summary>
/// Reports the remaining time once a second, then calls <paramref name="done"/> once. Seconds are rounded up, so 0
/// appears only at the very end.
/// </summary>
public sealed class Countdown(DateTime end, Action<TimeSpan>? show, Action? done, Func<DateTime> clock) : Job
{
    private long shownSeconds = -1;
    private bool hasStarted;

    internal override bool EndsWhenHidden => false;

    internal override void Step(float delta)
    {
        var remaining = end - clock();
        if (remaining < TimeSpan.Zero) remaining = TimeSpan.Zero;
        long seconds = (long)Math.Ceiling(remaining.TotalSeconds);
        if (seconds != shownSeconds)
        {
            shownSeconds = seconds;
            show?.Invoke(TimeSpan.FromSeconds(seconds));
        }
        if (hasStarted && remaining == TimeSpan.Zero)
        {
            End();
            done?.Invoke();
        }
        hasStarted = true;
    }
}
