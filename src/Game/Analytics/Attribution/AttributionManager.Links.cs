using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

// Handles links that open the game. A link may contain a gift, which each player gets only once.
public sealed partial class AttributionManager
{
    private const string PathKey = "path", ValueKey = "deep_link_value", TraceKey = KeyPrefix + "deepLinkTrace";
    private const int MaxNesting = 4, MaxTraceLength = 2000, MaxWaitingLinks = 20;

    private static readonly JsonSerializerSettings keepDatesAsText =
        new() { DateParseHandling = DateParseHandling.None };

    private readonly List<string> waitingLinks = [];
    private bool canHandleLinks;

    /// <summary>A log of the latest links, to find out why a link gave nothing.</summary>
    public static string DeepLinkTrace => Store.GetString(TraceKey, "<no deep link events recorded>");
    internal static void ForgetLinks() => Store.Delete(TraceKey);

    /// <summary>Handles a link that the player has opened. If the game is still starting, the link waits.</summary>
    public void OpenLink(string url)
    {
        if (canHandleLinks) Log.Guard(() => OnUrlDeepLinkActivated(url), "a link");
        else if (waitingLinks.Count < MaxWaitingLinks) waitingLinks.Add(url);
    }

    private void OpenWaitingLinks()
    {
        canHandleLinks = true;
        waitingLinks.ForEach(OpenLink);
        waitingLinks.Clear();
    }

    private void OnUrlDeepLinkActivated(string url)
    {
        RecordDeepLinkTrace("OS url=" + url);
        var values = new Dictionary<string, object?>();
        string query = url[(url.IndexOf('?') + 1)..];
        foreach (string part in query.Split('&'))
        {
            int separator = part.IndexOf('=');
            bool hasNameAndValue = separator > 0 && separator < part.Length - 1;
            if (!hasNameAndValue) continue;
            string name = Uri.UnescapeDataString(part[..separator]);
            values[name] = Uri.UnescapeDataString(part[(separator + 1)..]);
        }
        HandleDeepLink(values);
    }

    /// <summary>Handles a link that the attribution service has found for the installation or for this start.</summary>
    public void OnDeepLinkReceived(string json) => Log.Guard(() =>
    {
        RecordDeepLinkTrace("SDK raw=" + json);
        HandleDeepLink(FlattenDeepLinkParams(ParseJson(json)));
    }, "a link");

    /// <summary>Handles a link from the debug menu.</summary>
    public void SimulateDeepLink(Dictionary<string, object?> values) => HandleDeepLink(values);

    /// <summary>
    /// Puts all values into one table. They may be in nested tables, or in texts that contain JSON. If a name occurs
    /// several times, the deepest value counts.
    /// </summary>
    public static Dictionary<string, object?> FlattenDeepLinkParams(JObject values)
    {
        var flat = new Dictionary<string, object?>();
        var tables = new Queue<(JObject Table, int Depth)>([(values, 0)]);
        while (tables.TryDequeue(out var next))
            foreach (var (name, value) in next.Table)
            {
                var inner = AsObject(value);
                if (inner == null) flat[name] = $"{value}";
                else if (next.Depth < MaxNesting) tables.Enqueue((inner, next.Depth + 1));
            }
        return flat;
    }

    /// <summary>Reads JSON, but keeps dates as texts, with their time zone.</summary>
    private static JObject ParseJson(string json) => JsonConvert.DeserializeObject<JObject>(json, keepDatesAsText)!;

    private static JObject? AsObject(JToken? value)
    {
        if (value is not JValue { Value: string text }) return value as JObject;
        if (text.Trim() is not ['{', .., '}'] table) return null;
        try { return ParseJson(table); }
        catch (JsonException) { return null; }
    }

    private void HandleDeepLink(Dictionary<string, object?> values)
    {
        if (!values.ContainsKey(PathKey) && $"{values.GetValueOrDefault(ValueKey)}" is { Length: > 0 } value)
            values[PathKey] = value;
        if ($"{values.GetValueOrDefault(PathKey)}" is not { Length: > 0 } path)
        {
            RecordDeepLinkTrace("no path in params, keys: " + string.Join(',', values.Keys));
            return;
        }
        var settings = Player.Settings;
        if (settings.collectedDeepLinks?.Contains(path) == true)
        {
            LogLink("NOT VALID LINK: " + path);
            return;
        }
        if (values.TryGetValue("DateEnd", out object? end) && !IsInFuture($"{end}"))
        {
            LogLink($"NOT VALID DATE: {end}");
            return;
        }
        var rewards = LinkGifts.Read(values, onRefused: text => LogLink("INVALID AMOUNT for " + text));
        RecordDeepLinkTrace($"path={path} rewards={rewards.Count} params={JsonConvert.SerializeObject(values)}");
        if (rewards.Count == 0) return;
        using (SaveSystem.DelaySaving(this, "the gift of a link"))
        {
            Player.Currencies.Increase(rewards, "deep_link", "deep_link_reward");
            settings.CollectDeepLinkReward(path);
            settings.AddPendingDeepLinkReward(rewards);
            LinkGifts.CountGiven(rewards);
        }
        Game.CheckDeepLinkReward();
    }

    private static bool IsInFuture(string date) =>
        DateTime.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal
            | DateTimeStyles.AssumeUniversal, out var end) && end >= Util.DateUtcNow;

    private static void LogLink(string text) => DebugLogger.Log(LoggingTopic.Analytics, "OnDeepLink " + text);

    private static void RecordDeepLinkTrace(string text)
    {
        LogLink("TRACE: " + text);
        string trace = $"{Store.GetString(TraceKey)}\n{Util.DateUtcNow:HH:mm:ss} {text}".TrimStart();
        Store.Set(TraceKey, trace[Math.Max(0, trace.Length - MaxTraceLength)..]);
    }
}
