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
    /// <summary>True if lines are kept, but not printed.</summary>
    public static bool IsQuiet { get; set; }

    /// <summary>Called for each line that this thread writes, with its text, its stack trace and its kind.</summary>
    [ThreadStatic] public static Action<string, string, LogKind>? Listener;

    /// <summary>
    /// Set while this thread helps another one: lines are put here, and the other thread writes them.
    /// </summary>
    [ThreadStatic] internal static ConcurrentQueue<Action>? DeferredLines;

    public static void Info(string text) => Write("info  ", text, LogKind.Log);
    public static void Warn(string text) => Write("warn  ", text, LogKind.Warning);
    public static void Error(string text) => Write("error ", text, LogKind.Error);

    public static void Error(Exception e, object? context = null)
    {
        string location = e.StackTrace?.Split('\n').FirstOrDefault(l => !l.Contains("   at System."))?.Trim() ?? "";
        Write("error ", $"{context}: {e.GetType().Name}: {e.Message} {location}", LogKind.Exception, e.StackTrace);
    }

    /// <summary>Runs <paramref name="action"/>. If that fails, the error is logged and the caller goes on.</summary>
    public static void Guard(Action action, object? context = null)
    {
        try { action(); }
        catch (Exception e) { Error(e, context); }
    }

    private static void Write(string prefix, string text, LogKind kind, string? stackTrace = null)
    {
        if (DeferredLines is { } deferred)
        {
            deferred.Enqueue(() => Write(prefix, text, kind, stackTrace));
            return;
        }
        string line = prefix + text;
        Listener?.Invoke(text, stackTrace ?? "", kind);
        if (RecentLines.Count >= MaxRecentLines) RecentLines.RemoveRange(0, MaxRecentLines / 2);
        RecentLines.Add(line);
        if (!IsQuiet) Print(Console.Error, line);
    }

    /// <summary>
    /// Prints a line to the terminal from which the game was started. Ignores errors, because the terminal may be
    /// closed by now, or the game may have been started without an output.
    /// </summary>
    public static void Print(TextWriter writer, string line)
    {
        try { writer.WriteLine(line); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }
}
