/// <summary>A reminder that the desktop will show, and its time.</summary>
internal sealed record PlannedReminder(int Id, string Title, string Message, DateTime Time)
{
    /// <summary>How late a reminder may be shown: "two hours left" is still about right after one more hour.</summary>
    private static readonly TimeSpan maxLateness = TimeSpan.FromHours(1);
    /// <summary>So many reminders are shown at once, the latest ones.</summary>
    private const int MaxShown = 2;

    /// <summary>
    /// Removes all reminders that are due, and returns those to show. When a computer wakes up, everything that it has
    /// slept through is due, but only the latest reminders are still true.
    /// </summary>
    public static PlannedReminder[] TakeDue(List<PlannedReminder> planned, DateTime now)
    {
        var due = planned.Where(reminder => reminder.Time <= now).OrderBy(reminder => reminder.Time).ToArray();
        planned.RemoveAll(due.Contains);
        return [.. due.Where(reminder => reminder.Time > now - maxLateness).TakeLast(MaxShown)];
    }

    // ---- as a line of a file
    public override string ToString() => string.Join('\t', Id, Time.Ticks, Title, Message.ReplaceLineEndings(" "));

    public static PlannedReminder Read(string line)
    {
        if (line.Split('\t') is not [var id, var ticks, var title, var message]) throw new FormatException(line);
        return new(int.Parse(id), title, message, new DateTime(long.Parse(ticks), DateTimeKind.Utc));
    }
}
