using System.Text;

namespace Zimoweave;

/// <summary>A line of the log, as the menu shows it.</summary>
public sealed record ConsoleLog(string Message, LogKind LogType);

// The menu keeps a copy of the log.
public sealed partial class DebugTool
{
    private const int consoleLogRowLimit = 100;

    private readonly Queue<ConsoleLog> consoleLogList = new();
    private readonly StringBuilder fullLog = new();

    /// <summary>Returns the lines of one kind. For <see cref="LogKind.Log"/>, returns all lines.</summary>
    public List<ConsoleLog> GetConsoleListByType(LogKind kind) =>
        [.. consoleLogList.Where(line => kind == LogKind.Log || line.LogType == kind)];

    private void OnDebugLog(string message, string trace, LogKind kind)
    {
        if (kind == LogKind.Exception) hiddenToolButton?.ShowAlert();
        string line = $"[Main]\t[{kind}]\t{Util.DateNow:HH:mm:ss}\t{message}\t{trace}";
        if (consoleLogList.Count == consoleLogRowLimit) consoleLogList.Dequeue();
        consoleLogList.Enqueue(new(line, kind));
        fullLog.AppendLine().Append(line);
    }

    public void CopyLogToClipboard() => App.Current.Clipboard.Text = fullLog.ToString();
    public void CopyAnalyticsLogToClipboard() =>
        App.Current.Clipboard.Text = ExternalServices.Instance.Analytics?.RecentEvents ?? "";
}
