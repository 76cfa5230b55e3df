namespace Engine;

/// <summary>Tells the time left once a second, and calls once at the end.</summary>
public sealed class Countdown(DateTime end, Action<TimeSpan>? show, Action? done, Func<DateTime> clock) : Job
{
    private long shown = -1;
    private bool begun;

    internal override bool EndsWhenHidden => false;

    internal override void Step(float delta)
    {
        var left = end - clock();
        if (left < TimeSpan.Zero) left = TimeSpan.Zero;
        long seconds = (long)left.TotalSeconds;
        if (seconds != shown)
        {
            shown = seconds;
            show?.Invoke(left);
        }
        if (begun && left == TimeSpan.Zero)
        {
            End();
            done?.Invoke();
        }
        begun = true;
    }
}
