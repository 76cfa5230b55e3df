using System.Collections.Concurrent;

namespace Engine;

public enum LogKind { Error, Assert, Warning, Log, Exception }

/// <summary>What went wrong, and where. Each thread's last lines can be read back.</summary>
public static class Log
{
    private const int Kept = 1000;
    [ThreadStatic] private static List<string>? heard;

    /// <summary>What this thread wrote, newest last.</summary>
    public static List<string> Heard => heard ??= [];
    /// <summary>Keeps the lines without printing them.</summary>
    public static bool Quiet { get; set; }

    /// <summary>Hears each line of this thread: its text, where it came from, and its kind.</summary>
    [ThreadStatic] public static Action<string, string, LogKind>? Listener;

    public static void Info(string text) => Write("info  ", text, LogKind.Log);
    public static void Warn(string text) => Write("warn  ", text, LogKind.Warning);
    public static void Error(string text) => Write("error ", text, LogKind.Error);

    public static void Error(Exception e, object? where = null)
    {
        string place = e.StackTrace?.Split('\n').FirstOrDefault(l => !l.Contains("   at System."))?.Trim() ?? "";
        Write("error ", $"{where}: {e.GetType().Name}: {e.Message} {place}", LogKind.Exception, e.StackTrace);
    }

    /// <summary>An error in <paramref name="act"/> is reported, and the caller goes on.</summary>
    public static void Guard(Action act, object? where = null)
    {
        try { act(); }
        catch (Exception e) { Error(e, where); }
    }

    /// <summary>While this thread helps another one, that one is to write its lines.</summary>
    [ThreadStatic] internal static ConcurrentQueue<Action>? Told;

    private static void Write(string mark, string text, LogKind kind, string? trace = null)
    {
        if (Told is { } told)
        {
            told.Enqueue(() => Write(mark, text, kind, trace));
            return;
        }
        string line = mark + text;
        Listener?.Invoke(text, trace ?? "", kind);
        if (Heard.Count >= Kept) Heard.RemoveRange(0, Kept / 2);
        Heard.Add(line);
        if (!Quiet) Print(Console.Error, line);
    }

    /// <summary>For the terminal that the game was started from. It may be closed by now.</summary>
    public static void Print(TextWriter to, string line)
    {
        try { to.WriteLine(line); }
        catch (IOException) { }
    }
}
