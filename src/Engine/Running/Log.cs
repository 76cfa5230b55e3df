using System.Collections.Concurrent;

namespace Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

/// <summary>Writes messages and errors to the terminal, and keeps the last lines of each thread.</summary>
public static class Log
{
    private const int MaxRecentLines = 1000;
    [ThreadStatic] private static List<string>? recentLines;

    /// <summary>The last lines that this thread has written, newest last.</summary>
    public static List<string> RecentLines => recentLines ??= [];
    /// <summary>Keeps the lines without printing them.</summary>
    public static bool IsQuiet { get; set; }

    /// <summary>Called for each line that this thread writes, with its text, its stack trace and its kind.</summary>
    [ThreadStatic] public static Action<string, string, LogKind>? Listener;

    public static void Info(string text) => Write("info  ", text, LogKind.Log);
    public static void Warn(string text) => Write("warn  ", text, LogKind.Warning);
    public static void Error(string text) => Write("error ", text, LogKind.Error);

    public static void Error(Exception e, object? where = null)
    {
        string place = e.StackTrace?.Split('\n').FirstOrDefault(l => !l.Contains("   at System."))?.Trim() ?? "";
        Write("error ", $"{where}: {e.GetType().Name}: {e.Message} {place}", LogKind.Exception, e.StackTrace);
    }

    /// <summary>Runs <paramref name="act"/>. If that fails, the error is logged and the caller goes on.</summary>
    public static void Guard(Action act, object? where = null)
    {
        try { act(); }
        catch (Exception e) { Error(e, where); }
    }

    /// <summary>
    /// Set while this thread helps another one: lines are put here, and the other thread writes them.
    /// </summary>
    [ThreadStatic] internal static ConcurrentQueue<Action>? DeferredLines;

    private static void Write(string mark, string text, LogKind kind, string? trace = null)
    {
        if (DeferredLines is { } told)
        {
            told.Enqueue(() => Write(mark, text, kind, trace));
            return;
        }
        string line = mark + text;
        Listener?.Invoke(text, trace ?? "", kind);
        if (RecentLines.Count >= MaxRecentLines) RecentLines.RemoveRange(0, MaxRecentLines / 2);
        RecentLines.Add(line);
        if (!IsQuiet) Print(Console.Error, line);
    }

    /// <summary>
    /// Prints a line to the terminal from which the game was started. Ignores errors, because that may be closed by
    /// now.
    /// </summary>
    public static void Print(TextWriter to, string line)
    {
        try { to.WriteLine(line); }
        catch (IOException) { }
    }
}
