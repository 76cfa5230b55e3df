/// <summary>What the desktop is to say, and when.</summary>
internal sealed record PlannedReminder(int Id, string Title, string Message, DateTime At)
{
    /// <summary>"Two hours left" still holds so much later.</summary>
    private static readonly TimeSpan holds = TimeSpan.FromHours(1);
    private const int Most = 2;

    /// <summary>
    /// Takes out what is due. When a computer wakes, all that it has slept through is: only the latest still holds.
    /// </summary>
    public static PlannedReminder[] TakeDue(List<PlannedReminder> planned, DateTime now)
    {
        var due = planned.Where(one => one.At <= now).OrderBy(one => one.At).ToArray();
        planned.RemoveAll(due.Contains);
        return [.. due.Where(one => one.At > now - holds).TakeLast(Most)];
    }

    // ---- as a line of a file
    public override string ToString() => string.Join('\t', Id, At.Ticks, Title, Message.ReplaceLineEndings(" "));

    public static PlannedReminder Read(string line) => line.Split('\t') is [var id, var at, var title, var message]
        ? new(int.Parse(id), title, message, new DateTime(long.Parse(at), DateTimeKind.Utc))
        : throw new FormatException(line);
}
