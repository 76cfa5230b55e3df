using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// The calendar in assets/world: when each event runs, and with which settings. docs/adding.md explains its fields.
public sealed partial class LocalServer
{
    private static readonly DateTime firstMonday = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private static int WeekOf(DateTime time) => (int)(time - firstMonday).TotalDays / 7;

    /// <summary>
    /// Returns several runs before and after this time for each entry, except for those that are left out.
    /// </summary>
    private static IEnumerable<EventRun> RunsAround(DateTime time, IEnumerable<JToken> entries)
    {
        EventRun[] all = [.. entries.SelectMany(entry => RunsOf(entry, time)).OrderBy(run => run.Start)];
        return all.Where(run => !IsSuppressed(run, all));
    }

    /// <summary>
    /// Returns the runs of one entry of the calendar: every few weeks, or every year from a certain day.
    /// </summary>
    private static IEnumerable<EventRun> RunsOf(JToken entry, DateTime now)
    {
        var from = (TimeSpan)entry["from"]!;
        if ((string?)entry["everyYear"] is { } day)
            return Enumerable.Range(now.Year - 1, 3).Select(year => new EventRun(entry, DayOf(day, year) + from));
        int interval = (int)entry["everyWeeks"]!, week = WeekOf(now);
        int weeksSinceLast = (week - (int)entry["week"]! + interval) % interval;
        int lastWeek = week - weeksSinceLast;
        return Enumerable.Range(-3, 7).Select(i =>
            new EventRun(entry, firstMonday.AddDays(7 * (lastWeek + i * interval)) + from));
    }

    /// <summary>True if a run is left out, because an event that excludes it takes place at the same time.</summary>
    private static bool IsSuppressed(EventRun run, EventRun[] all)
    {
        if (run.Entry["notDuring"] is not { } kinds) return false;
        var others = all.Where(other => other.Entry != run.Entry && other.Overlaps(run));
        return others.Any(other => kinds.Values<string>().Contains(other.Kind));
    }

    /// <summary>One run of a live event.</summary>
    /// <param name="Entry">Its entry in the calendar.</param>
    private sealed record EventRun(JToken Entry, DateTime Start)
    {
        public string Kind => (string)Entry["kind"]!;
        public DateTime End => Start + (TimeSpan)Entry["length"]!;
        public int Version => WeekOf(Start);

        public bool Overlaps(EventRun other) => Start < other.End && other.Start < End;

        /// <summary>The settings, as they are sent to the game.</summary>
        public string Text => field ??= ApplyLooks(DatedConfig.ToString(Formatting.None));

        private JObject DatedConfig => new(Config)
        {
            ["Version"] = Version,
            ["CustomConditions"] = new JObject((JObject?)ConfigEntry["conditions"] ?? [])
            {
                ["DateStart"] = Start, ["DateEnd"] = End,
            },
        };

        private JObject Config
        {
            get
            {
                var config = new JObject((JObject)ConfigEntry["config"]!);
                config.Merge(SettingsInTurn("inTurn"), new() { MergeArrayHandling = MergeArrayHandling.Replace });
                if (config["Sources"] is JArray sources) config["Sources"] = new JArray(OverlappingSources(sources));
                return config;
            }
        }

        /// <summary>
        /// The entry of the calendar that holds the settings. An entry may contain only dates: then the first entry of
        /// the same kind holds the rest.
        /// </summary>
        private JToken ConfigEntry
        {
            get
            {
                if (Entry["config"] != null) return Entry;
                return Entry.Parent!.First(entry => (string?)entry["kind"] == Kind);
            }
        }

        /// <summary>
        /// Returns the settings that belong to this run only. The runs take the entries of such a list in turn.
        /// </summary>
        private JObject SettingsInTurn(string list) =>
            Entry[list] is JArray settings ? (JObject)settings[Number % settings.Count] : [];

        /// <summary>
        /// The number of this run among all runs of its event. For an event that comes once a year, this is the year.
        /// </summary>
        private int Number => Entry["everyWeeks"] is { } weeks ? Version / (int)weeks : Start.Year;

        /// <summary>Returns those sources of a sweets season whose events run at the same time as this one.</summary>
        private IEnumerable<JToken> OverlappingSources(JArray sources)
        {
            var openEvents = RunsAround(Start, Entry.Parent!).Where(Overlaps)
                .Select(run => run.Kind.Replace("NewVersion", "")).ToHashSet();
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
            var middle = Start + (End - Start) / 2;
            var seasonLooks = Entry["inSeason"]?[$"{CurrentSeason(middle).skin}"] as JObject ?? [];
            foreach (var look in seasonLooks.Properties().Concat(SettingsInTurn("looksInTurn").Properties()))
                config = config.Replace($"\"{look.Name}\"", $"\"{look.Value}\"");
            return config;
        }
    }
}
