namespace Zimoweave;

/// <summary>
/// Named countdowns, one a type. They live in memory; a feature stores its own end date. The game's own countdowns are
/// <see cref="Owner.Until"/>, and end with their owner.
/// </summary>
public sealed class TimerManager : PersistentSingleton<TimerManager>
{
    private readonly Dictionary<TimerType, Timer> activeTimers = [];
    private Routine? timerCoroutine;

    /// <summary>From the first map on: texts go on and ends are called, one timer a second.</summary>
    public void Init() => timerCoroutine ??= Start(CountDown());

    /// <summary>
    /// Sets a countdown, or a new end for the one that runs, and adds a text and an action to it. The action is dropped
    /// with its owner: the one given here, or the object whose method it is.
    /// </summary>
    public void AddTimer(
        TimerType type, DateTime time, Label? timerText = null, Action? callback = null, bool utc = false,
        bool useServerTime = false, Owner? owner = null)
    {
        if (activeTimers.TryGetValue(type, out var timer)) timer.UpdateTime(time);
        else activeTimers[type] = timer = new Timer(time, Clock(utc, useServerTime));
        if (timerText != null) timer.AddText(timerText);
        if (callback != null) timer.AddCallback(callback, owner ?? callback.Target as Owner);
        if (timer.IsFinished)
        {
            RemoveTimer(type);
            InvokeNextFrame(timer.End);
        }
        else if (timerText != null)
        {
            timerText.Text = timer.GetTimeRemaining;
        }
    }

    public void RemoveTimer(TimerType type) => activeTimers.Remove(type);
    public void RemoveTimerText(TimerType type, Label timerText) => Of(type)?.RemoveText(timerText);
    public void RemoveTimerCallback(TimerType type, Action callback) => Of(type)?.RemoveCallback(callback);
    public bool HasTimerText(TimerType type, Label timerText) => Of(type)?.HasText(timerText) == true;
    private Timer? Of(TimerType type) => activeTimers.GetValueOrDefault(type);

    public void InvokeNextFrame(Action callback)
    {
        Start(Later());
        Steps Later()
        {
            yield return null;
            callback();
        }
    }

    private static Func<DateTime> Clock(bool utc, bool server) =>
        server ? Player.GetServerTime : utc ? () => Util.DateUtcNow : () => Util.DateNow;

    private Steps CountDown()
    {
        while (true)
        {
            foreach (var (type, timer) in activeTimers)
            {
                if (timer.IsFinished)
                {
                    RemoveTimer(type);
                    timer.End();
                    break;                      // it may have set other timers: they get their turn in a second
                }
                timer.UpdateTimerTexts();
            }
            yield return Wait.Seconds(1);
        }
    }
}
