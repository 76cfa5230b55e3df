using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Live events: which ones run at what time, by the calendar in assets/world.
public sealed partial class LocalServer
{
    private static readonly DateTime firstMonday = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);
    private static readonly TimeSpan aYear = TimeSpan.FromDays(366);

    private void AddEvents()
    {
        var calendar = CacheHourly(Calendar);
        Add("liveEvents", asked => new() { ["events"] = EventsFor(asked.GetValueOrDefault("id"), calendar()) });
        AddSharedRequest("getEventConfigs", _ => new() { ["configs"] = Documents().ToString(Formatting.None) });
    }

    private static int Week(DateTime time) => (int)(time - firstMonday).TotalDays / 7;

    private sealed record Run(JToken Line, DateTime Begin)
    {
        public DateTime End => Begin + (TimeSpan)Line["length"]!;
        public int Version => Week(Begin);

        /// <summary>
        /// The number of this run among all runs of its event. For an event that comes once a year, this is the year.
        /// </summary>
        private int Number => Line["everyWeeks"] is { } weeks ? Version / (int)weeks : Begin.Year;

        /// <summary>
        /// The line of the calendar that holds the settings. A line may contain only dates: then the first line of the
        /// same kind holds the rest.
        /// </summary>
        private JToken ConfigLine => Line["config"] != null ? Line
            : Line.Parent!.First(line => $"{line["kind"]}" == $"{Line["kind"]}");

        /// <summary>
        /// Returns the settings that belong to this run only. The runs take the entries of such a list in turn.
        /// </summary>
        private JObject SettingsInTurn(string list) =>
            Line[list] is JArray turns ? (JObject)turns[Number % turns.Count] : [];

        private JObject Config
        {
            get
            {
                var config = new JObject((JObject)ConfigLine["config"]!);
                config.Merge(SettingsInTurn("inTurn"), new() { MergeArrayHandling = MergeArrayHandling.Replace });
                if (config["Sources"] is JArray sources) config["Sources"] = new JArray(OverlappingSources(sources));
                return config;
            }
        }

        /// <summary>Returns those sources of a sweets season whose events run at the same time as this one.</summary>
        private IEnumerable<JToken> OverlappingSources(JArray sources)
        {
            var runs = RunsAround(Begin, Line.Parent!).Where(run => run.Begin < End && Begin < run.End);
            var openEvents = runs.Select(run => $"{run.Line["kind"]}".Replace("NewVersion", "")).ToHashSet();
            return sources.Where(source =>
            {
                var kind = CollectionSourceKind.Parse($"{source["EventName"]}");
                return openEvents.Contains($"{CollectionSourceKind.Of(kind).Event}");
            });
        }

        /// <summary>
        /// Replaces the names of looks in the settings by those for the current season of the year, or else by those of
        /// this run.
        /// </summary>
        private string ApplyLooks(string config)
        {
            var middle = Begin + (End - Begin) / 2;
            var seasonLooks = Line["inSeason"]?[$"{CurrentSeason(middle).skin}"] as JObject ?? [];
            foreach (var look in seasonLooks.Properties().Concat(SettingsInTurn("looksInTurn").Properties()))
                config = config.Replace($"\"{look.Name}\"", $"\"{look.Value}\"");
            return config;
        }

        public string Text => field ??= ApplyLooks(DatedConfig.ToString(Formatting.None));

        private JObject DatedConfig => new(Config)
        {
            ["Version"] = Version,
            ["CustomConditions"] = new JObject((JObject?)ConfigLine["conditions"] ?? [])
            {
                ["DateStart"] = Begin, ["DateEnd"] = End,
            },
        };
    }

    /// <summary>
    /// Returns two runs for each kind of event: the one that began last, whose prizes may still be waiting, and the
    /// next one. The version of a run is the number of its week.
    /// </summary>
    private static Dictionary<string, Run[]> Calendar(DateTime now)
    {
        var all = RunsAround(now, Read("calendar") ?? new JArray());
        var known = all.GroupBy(run => (string)run.Line["kind"]!).ToDictionary(runs => runs.Key, LatestAndNext);
        // built now, so that nobody waits for it later
        foreach (var run in known.Values.SelectMany(runs => runs)) _ = run.Text;
        return known;

        Run[] LatestAndNext(IEnumerable<Run> runs) =>
            [.. runs.Where(run => run.Begin <= now).TakeLast(1), .. runs.Where(run => run.Begin > now).Take(1)];
    }

    /// <summary>
    /// Returns the events for a player. One in which the player already takes part stays as it was first sent, with its
    /// dates, prizes and looks, even if an update has brought another calendar.
    /// </summary>
    private string EventsFor(string? player, Dictionary<string, Run[]> calendar)
    {
        string key = $"{player}/told";
        var records = Load($"{player}/events");
        var told = JsonConvert.DeserializeObject<Dictionary<string, List<string>>>(store.GetString(key))
            ?? EventsOfEarlierVersion;
        Dictionary<string, List<string>> events = [];
        foreach (var (kind, runs) in calendar)
        {
            var record = JToken.Parse(records.GetValueOrDefault(kind) ?? "{}") as JObject;
            var last = runs[0];
            bool isAlwaysOpen = last.End - last.Begin > aYear;          // gets new settings even while it runs
            string? begun = isAlwaysOpen ? null
                : FindRunInProgress((int?)record?["version"] ?? 0, told.GetValueOrDefault(kind) ?? [], last);
            events[kind] = begun == null ? [] : [begun];
            events[kind].AddRange(runs.Where(run => begun == null || run.Begin > Now).Select(run => run.Text));
        }
        string text = JsonConvert.SerializeObject(events);
        store.Set(key, text);
        return text;
    }

    /// <summary>
    /// The events that were sent before this server stored them. The game on this computer has kept them.
    /// </summary>
    private static Dictionary<string, List<string>> EventsOfEarlierVersion => RecordText.Read(
        Preferences.Current.GetString(nameof(ZimoEventConfigs)), typeof(ZimoEventConfigs)) is ZimoEventConfigs known
            ? known.Texts : [];

    /// <summary>Returns the run in which the player takes part, if the calendar now has another one or none.</summary>
    private static string? FindRunInProgress(int week, List<string> told, Run last)
    {
        foreach (string text in told.Where(text => text != last.Text))
        {
            var run = JObject.Parse(text);
            if ((int?)run["Version"] != week || run["CustomConditions"] is not JObject dates) continue;
            if ((DateTime?)dates["DateStart"] is not { } begin || Week(begin) != week) continue;
            bool isOpen = week >= last.Version || (DateTime?)dates["DateEnd"] > Now;
            if (isOpen) return begin <= Now ? text : null;
        }
        var usual = new Run(last.Line, last.Begin.AddDays(7 * (week - last.Version)));
        return week > last.Version && usual.Begin <= Now ? usual.Text : null;
    }

    /// <summary>Returns all runs from some weeks before this time to some weeks after it.</summary>
    private static IEnumerable<Run> RunsAround(DateTime time, IEnumerable<JToken> lines)
    {
        Run[] all = [.. lines.SelectMany(line => RunsOf(line, time)).OrderBy(run => run.Begin)];
        return all.Where(run => !IsSuppressed(run, all));
    }

    /// <summary>
    /// Returns the runs of one line of the calendar: every few weeks, or every year from a certain day.
    /// </summary>
    private static IEnumerable<Run> RunsOf(JToken line, DateTime now)
    {
        var from = (TimeSpan)line["from"]!;
        if ((string?)line["everyYear"] is { } day)
            return Enumerable.Range(now.Year - 1, 3).Select(year => new Run(line, DayOf(day, year) + from));
        int every = (int)line["everyWeeks"]!, week = Week(now);
        int last = week - (week - (int)line["week"]! + every) % every;
        return Enumerable.Range(-3, 7).Select(i => new Run(line, firstMonday.AddDays(7 * (last + i * every)) + from));
    }

    private static bool IsSuppressed(Run run, Run[] all)
    {
        if (run.Line["notDuring"] is not { } kinds) return false;
        var others = all.Where(other => other.Line != run.Line && other.Begin < run.End && run.Begin < other.End);
        return others.Any(other => kinds.Values<string>().Contains((string?)other.Line["kind"]));
    }

    /// <summary>
    /// Returns the settings that are sent along with the events: offers, limits, categories of the leaderboards, levels
    /// by skill.
    /// </summary>
    private JArray Documents()
    {
        var all = (JObject)(Read("documents") ?? new JObject());
        return new(all.Properties().Select(d => new JObject
        {
            ["eventConfigId"] = Attribute(d.Name), ["eventType"] = Attribute(d.Name),
            ["eventConfig"] = Attribute(d.Value.ToString(Formatting.None)),
        }));

        static JObject Attribute(string text) => new() { ["Value"] = text, ["Type"] = 0 };
    }
}
