using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Live events: which ones a player gets, with their settings. LocalServer.EventRuns.cs reads the calendar.
public sealed partial class LocalServer
{
    private static readonly TimeSpan aYear = TimeSpan.FromDays(366);

    private void AddEvents()
    {
        var getCalendar = CacheHourly(ReadCalendar);
        Add("liveEvents", request => new() { ["events"] = EventsFor(request.GetValueOrDefault("id"), getCalendar()) });
        AddSharedRequest("getEventConfigs", _ => new() { ["configs"] = ReadDocuments().ToString(Formatting.None) });
    }

    /// <summary>
    /// Returns two runs for each kind of event: the one that began last, whose prizes may still be waiting, and the
    /// next one. The version of a run is the number of its week.
    /// </summary>
    private static Dictionary<string, EventRun[]> ReadCalendar(DateTime now)
    {
        Dictionary<string, EventRun[]> calendar = [];
        foreach (var runs in RunsAround(now, Read("calendar") ?? new JArray()).GroupBy(run => run.Kind))
        {
            var latest = runs.Where(run => run.Start <= now).TakeLast(1);
            var next = runs.Where(run => run.Start > now).Take(1);
            calendar[runs.Key] = [.. latest, .. next];
        }
        // The texts are built now, so that nobody waits for them later.
        foreach (var run in calendar.Values.SelectMany(runs => runs)) _ = run.Text;
        return calendar;
    }

    /// <summary>
    /// Returns the events for a player. One in which the player already takes part stays as it was first sent, with its
    /// dates, prizes and looks, even if an update has brought another calendar.
    /// </summary>
    private string EventsFor(string? player, Dictionary<string, EventRun[]> calendar)
    {
        string sentKey = $"{player}/told";  // the events that were sent last
        var records = Load($"{player}/events");
        var sentEvents = JsonConvert.DeserializeObject<Dictionary<string, List<string>>>(store.GetString(sentKey))
            ?? EventsOfEarlierVersion;
        Dictionary<string, List<string>> events = [];
        foreach (var (kind, runs) in calendar)
        {
            var latest = runs[0];
            bool isAlwaysOpen = latest.End - latest.Start > aYear;  // gets new settings even while it runs
            var record = JToken.Parse(records.GetValueOrDefault(kind) ?? "{}") as JObject;
            string? runInProgress = null;
            if (!isAlwaysOpen)
            {
                int playedVersion = (int?)record?["version"] ?? 0;
                runInProgress = FindRunInProgress(playedVersion, sentEvents.GetValueOrDefault(kind) ?? [], latest);
            }
            if (runInProgress == null) events[kind] = [.. runs.Select(run => run.Text)];
            else events[kind] = [runInProgress, .. runs.Where(run => run.Start > Now).Select(run => run.Text)];
        }
        string text = JsonConvert.SerializeObject(events);
        store.Set(sentKey, text);
        return text;
    }

    /// <summary>
    /// The events that were sent before this server stored them. The game on this computer has kept them.
    /// </summary>
    private static Dictionary<string, List<string>> EventsOfEarlierVersion
    {
        get
        {
            string text = Preferences.Current.GetString(nameof(ZimoEventConfigs));
            return RecordText.Read(text, typeof(ZimoEventConfigs)) is ZimoEventConfigs saved ? saved.Texts : [];
        }
    }

    /// <summary>Returns the run in which the player takes part, if the calendar now has another one or none.</summary>
    /// <param name="week">The version of the player's run, which is the number of its week.</param>
    private static string? FindRunInProgress(int week, List<string> sentRuns, EventRun latest)
    {
        foreach (string text in sentRuns.Where(text => text != latest.Text))
        {
            var run = JObject.Parse(text);
            if ((int?)run["Version"] != week || run["CustomConditions"] is not JObject dates) continue;
            if ((DateTime?)dates["DateStart"] is not { } start || WeekOf(start) != week) continue;
            bool isOpen = week >= latest.Version || (DateTime?)dates["DateEnd"] > Now;
            if (isOpen) return start <= Now ? text : null;
        }
        if (week <= latest.Version) return null;
        var usualRun = new EventRun(latest.Entry, latest.Start.AddDays(7 * (week - latest.Version)));
        return usualRun.Start <= Now ? usualRun.Text : null;
    }

    /// <summary>
    /// Returns the settings that are sent along with the events: offers, limits, categories of the leaderboards, levels
    /// by skill.
    /// </summary>
    private static JArray ReadDocuments()
    {
        var documents = (JObject)(Read("documents") ?? new JObject());
        return new(documents.Properties().Select(document => new JObject
        {
            ["eventConfigId"] = Attribute(document.Name), ["eventType"] = Attribute(document.Name),
            ["eventConfig"] = Attribute(document.Value.ToString(Formatting.None)),
        }));

        static JObject Attribute(string text) => new() { ["Value"] = text, ["Type"] = 0 };
    }
}
