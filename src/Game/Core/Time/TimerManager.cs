namespace Zimoweave;

/// <summary>
/// Named countdowns, one for each type. They live only in memory, so a feature must store its end date itself. The
/// game's own screens use <see cref="Owner.CountDownTo"/> instead, which ends with its owner.
/// </summary>
public sealed class TimerManager : PersistentSingleton<TimerManager>
{
    private readonly Dictionary<TimerType, Timer> activeTimers = [];
    private Routine? timerCoroutine;

    /// <summary>
    /// Starts to update the texts and to call what is due, every second. At most one timer ends in a second. Called
    /// when the first map is shown.
    /// </summary>
    public void Init() => timerCoroutine ??= Start(CountDown());

    /// <summary>
    /// Starts a countdown, or sets a new end for the one that runs, and adds a text and an action to it. If the end is
    /// past already, the action is called in the next frame. The action is dropped when its owner ends: the one given
    /// here, or else the object whose method it is.
    /// </summary>
    /// <param name="time">The end, as a local time.</param>
    /// <param name="utc">True if the end is in UTC. Ignored for a countdown that runs already, like
    /// useServerTime.</param>
    /// <param name="useServerTime">True to compare the end with the server's time.</param>
    public void AddTimer(
        TimerType type, DateTime time, Label? timerText = null, Action? callback = null, bool utc = false,
        bool useServerTime = false, Owner? owner = null)
    {
        if (activeTimers.TryGetValue(type, out var timer)) timer.UpdateTime(time);
        else
        {
            timer = new Timer(time, GetClock(utc, useServerTime));
            activeTimers[type] = timer;
        }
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
    public void RemoveTimerText(TimerType type, Label timerText) => Find(type)?.RemoveText(timerText);
    public void RemoveTimerCallback(TimerType type, Action callback) => Find(type)?.RemoveCallback(callback);
    public bool HasTimerText(TimerType type, Label timerText) => Find(type)?.HasText(timerText) == true;
    private Timer? Find(TimerType type) => activeTimers.GetValueOrDefault(type);

    public void InvokeNextFrame(Action callback)
    {
        Start(Later());
        Steps Later()
        {
            yield return null;
            callback();
        }
    }

    private static Func<DateTime> GetClock(bool utc, bool server)
    {
        if (server) return Player.GetServerTime;
        return utc ? () => Util.DateUtcNow : () => Util.DateNow;
    }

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
                    break;  // the action may have changed the list: go on in a second
                }
                timer.UpdateTimerTexts();
            }
            yield return Wait.Seconds(1);
        }
    }
}
