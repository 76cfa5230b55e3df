namespace Zimoweave;

/// <summary>
/// One countdown of the <see cref="TimerManager"/>: its end, the texts that show the time left, and what happens then.
/// </summary>
public sealed class Timer(DateTime end, Func<DateTime> clock)
{
    private readonly List<Label> timerTexts = [];
    private readonly List<(Action Run, Owner? Owner)> onTimerEnd = [];

    /// <summary>True when the end is past, not yet at that very moment.</summary>
    public bool IsFinished => clock() > end;
    public string GetTimeRemaining => Util.TimeSpanToString(end - clock());

    public void UpdateTime(DateTime newEnd) => end = newEnd;

    public void AddText(Label text) { if (!HasText(text)) timerTexts.Add(text); }
    public void RemoveText(Label text) => timerTexts.Remove(text);
    public bool HasText(Label text) => timerTexts.Contains(text);

    /// <summary>Shows the time left in all texts. Texts that were removed from the screen are forgotten.</summary>
    public void UpdateTimerTexts()
    {
        timerTexts.RemoveAll(static t => t.Ended);
        foreach (var text in timerTexts) text.Text = GetTimeRemaining;
    }

    public void AddCallback(Action callback, Owner? owner) => onTimerEnd.Add((callback, owner));
    public void RemoveCallback(Action callback)
    {
        int last = onTimerEnd.FindLastIndex(c => c.Run == callback);
        if (last >= 0) onTimerEnd.RemoveAt(last);
    }

    /// <summary>Calls all actions for the end, except those whose owners are gone.</summary>
    public void End()
    {
        foreach (var (run, owner) in onTimerEnd)
            if (owner is not { Ended: true }) Log.Guard(run, this);
    }
}
