using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Writes log lines by topic, and gives access to the developer's switches.</summary>
public static class DebugLogger
{
    private sealed class Asset { public DebugSettings? Settings; }
    private static DebugSettings CurrentSettings => GetDebugSettings();

    public static DebugSettings GetDebugSettings() => App.Get<Asset>().Settings ??= Load();

    private static DebugSettings Load()
    {
        if (App.Current.Assets.ReadText("settings/DebugSettings.json") is { } json)
            return JsonConvert.DeserializeObject<DebugSettings>(json)!;
        var defaults = new DebugSettings();
        App.Get<Asset>().Settings = defaults;  // set first: listeners to the log may ask for it
        Engine.Log.Error("DebugSettings asset not found in Resources folder!");
        return defaults;
    }

    public static bool IsDebugActive => CurrentSettings.IsDebugActive;
    public static bool IsLocalhost => CurrentSettings.IsLocalhost;

    public static bool SkipTutorials
    {
        get => CurrentSettings.SkipTutorials;
        set => CurrentSettings.SkipTutorials = value;
    }

    public static bool SkipAds { get => CurrentSettings.SkipAds; set => CurrentSettings.SkipAds = value; }
    /// <summary>True if the board marks the cells that must be filled.</summary>
    public static bool BrainDead { get => CurrentSettings.BrainDeadMode; set => CurrentSettings.BrainDeadMode = value; }
    public static bool IsAutoplayerTouch
    {
        get => CurrentSettings.IsAutoplayerTouch;
        set => CurrentSettings.IsAutoplayerTouch = value;
    }

    /// <summary>Live events that are switched on or off by name.</summary>
    public static Dictionary<string, bool> EventsSelected => CurrentSettings.enabledEvents;

    public static int DateOffsetDays
    {
        get => CurrentSettings.dateOffsetDays;
        set => CurrentSettings.dateOffsetDays = value;
    }

    public static int DateOffsetHours
    {
        get => CurrentSettings.dateOffsetHours;
        set => CurrentSettings.dateOffsetHours = value;
    }

    public static int DateOffsetMinutes
    {
        get => CurrentSettings.dateOffsetMinutes;
        set => CurrentSettings.dateOffsetMinutes = value;
    }

    /// <summary>True if lines of this topic are printed at the moment.</summary>
    public static bool IsLoggingTopicEnabled(LoggingTopic topic) => IsLogEnabled([topic]);

    /// <summary>
    /// True if a line is printed that belongs to any of these topics. Without topics: always while debugging.
    /// </summary>
    public static bool IsLogEnabled(IEnumerable<LoggingTopic>? topics) =>
        IsDebugActive && (topics == null || topics.Any(CurrentSettings.enabledTopics.Contains));

    public static void Log(LoggingTopic topic, object? message) => Write(Engine.Log.Info, topic, message);
    public static void LogWarning(LoggingTopic topic, object? message) => Write(Engine.Log.Warn, topic, message);
    public static void LogError(LoggingTopic topic, object? message) => Write(Engine.Log.Error, topic, message);
    public static void LogException(LoggingTopic topic, object? message, Exception exception) =>
        Write(Engine.Log.Error, topic, $"{message}\t{exception.Message}");

    // Write lines that belong to several topics.
    public static void Log(LoggingTopic[] topics, object? message) => Write(Engine.Log.Info, topics, ';', message);
    public static void LogWarning(LoggingTopic[] topics, object? message) =>
        Write(Engine.Log.Warn, topics, ';', message);
    public static void LogError(LoggingTopic[] topics, object? message) =>
        Write(Engine.Log.Error, topics, ',', message);
    public static void LogException(LoggingTopic[] topics, object? message, Exception exception) =>
        Write(Engine.Log.Error, topics, ',', $"{message}\t{exception.Message}");

    private static void Write(Action<string> log, LoggingTopic topic, object? message)
    {
        if (IsLoggingTopicEnabled(topic)) log($"{topic.ToString().ToUpperInvariant()}: {message}");
    }

    private static void Write(Action<string> log, LoggingTopic[] topics, char separator, object? message)
    {
        if (IsLogEnabled(topics)) log($"{string.Join(separator, topics)}: {message}");
    }
}
