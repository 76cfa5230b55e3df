/*
 * Filters log lines by topic and passes the developer's switches through to one shared
 * DebugSettings object. The first access to any switch or log method loads that object from JSON,
 * or creates one with defaults, and later accesses reuse it. The log methods all end in Write,
 * which drops a line unless debugging is active and its topic is enabled.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Writes log lines by topic, and is the one door to the developer's switches.</summary>
public static class DebugLogger
{
    /// <summary>
    /// Null here means that the settings haven't been loaded yet.
    /// </summary>
    private sealed class Asset { public DebugSettings? Settings; }

    /// <summary>
    /// Load runs only while Settings is null, so defaults, once chosen, are kept and the warning
    /// about a missing file isn't repeated at each access.
    /// </summary>
    public static DebugSettings GetDebugSettings() => App.One<Asset>().Settings ??= Load();

    private static DebugSettings Load()
    {
        if (App.Current.Assets.Text("settings/DebugSettings.json") is { } json)
            return JsonConvert.DeserializeObject<DebugSettings>(json)!;
        // Goes to the engine's log directly: Write would ask for the settings, which aren't stored
        // yet, and so call Load again without end.
        Engine.Log.Warn("DebugSettings asset not found in Resources folder!");
        return new DebugSettings();
    }

    public static bool IsDebugActive => GetDebugSettings().IsDebugActive;
    public static bool IsLocalhost => GetDebugSettings().IsLocalhost;
    /// <summary>
    /// Setting a switch changes the shared object, so the next reader sees it; nothing in this
    /// class writes it back to the JSON file.
    /// </summary>
    public static bool SkipTutorials { get => GetDebugSettings().SkipTutorials; set => GetDebugSettings().SkipTutorials = value; }
    public static bool SkipAds { get => GetDebugSettings().SkipAds; set => GetDebugSettings().SkipAds = value; }
    public static bool BrainDead { get => GetDebugSettings().BrainDeadMode; set => GetDebugSettings().BrainDeadMode = value; }
    public static bool IsAutoplayerTouch { get => GetDebugSettings().IsAutoplayerTouch; set => GetDebugSettings().IsAutoplayerTouch = value; }
    public static Dictionary<string, bool> EventsSelected => GetDebugSettings().enabledEvents;
    public static int DateOffsetDays { get => GetDebugSettings().dateOffsetDays; set => GetDebugSettings().dateOffsetDays = value; }
    public static int DateOffsetHours { get => GetDebugSettings().dateOffsetHours; set => GetDebugSettings().dateOffsetHours = value; }
    public static int DateOffsetMinutes { get => GetDebugSettings().dateOffsetMinutes; set => GetDebugSettings().dateOffsetMinutes = value; }

    /// <summary>Would a line of this topic be printed now?</summary>
    public static bool IsLoggingTopicEnabled(LoggingTopic topic) => IsDebugActive && GetDebugSettings().enabledTopics.Contains(topic);

    /// <summary>Would a line that belongs to any of these topics be printed now? Without topics: always, while debugging.</summary>
    public static bool IsLogEnabled(IEnumerable<LoggingTopic>? topics) =>
        IsDebugActive && (topics == null || topics.Any(GetDebugSettings().enabledTopics.Contains));

    public static void Log(LoggingTopic topic, object? message) => Write(Engine.Log.Warn, topic, message);
    public static void LogWarning(LoggingTopic topic, object? message) => Write(Engine.Log.Warn, topic, message);
    public static void LogError(LoggingTopic topic, object? message) => Write(Engine.Log.Warn, topic, message);
    /// <summary>
    /// The text is put together before the topic is checked, so the exception must not be null even
    /// when the topic is off.
    /// </summary>
    public static void LogException(LoggingTopic topic, object? message, Exception e) => Write(Engine.Log.Warn, topic, $"{message}\t{e.Message}");

    private static void Write(Action<string> log, LoggingTopic topic, object? message)
    {
        // A line of topic Misc starts with "MISC: "; a null message leaves nothing after it.
        if (IsLoggingTopicEnabled(topic)) log($"{topic.ToString().ToUpperInvariant()}: {message}");
    }
}
