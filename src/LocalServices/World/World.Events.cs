using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// What goes on in the world: events come round by the calendar.
public sealed partial class World
{
    private static readonly DateTime firstMonday = new(2024, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    private void AddEvents()
    {
        AddNews("liveEvents", now => new() { ["events"] = JsonConvert.SerializeObject(Calendar(now)) });
        AddNews("getEventConfigs", _ => new() { ["configs"] = Documents().ToString(Formatting.None) });
    }

    /// <summary>
    /// By kind, the run that began last, whose prizes may still be waiting, and the next one. Each line of the calendar
    /// says in which weeks it runs, from when (days and hours after Monday) and for how long; the week is its version.
    /// </summary>
    private static Dictionary<string, List<string>> Calendar(DateTime now)
    {
        var events = new Dictionary<string, List<string>>();
        foreach (var line in Read("calendar") ?? new JArray())
        {
            int every = (int)line["everyWeeks"]!, week = (int)((now - firstMonday).TotalDays / 7);
            while (week % every != (int)line["week"]! || Begin(week) > now) week--;
            events[(string)line["kind"]!] = [Run(week), Run(week + every)];

            DateTime Begin(int of) => firstMonday.AddDays(7 * of) + (TimeSpan)line["from"]!;
            string Run(int of) => new JObject((JObject)line["config"]!)
            {
                ["Version"] = of,
                ["CustomConditions"] = new JObject((JObject?)line["conditions"] ?? [])
                {
                    ["DateStart"] = Begin(of), ["DateEnd"] = Begin(of) + (TimeSpan)line["length"]!,
                },
            }.ToString(Formatting.None);
        }
        return events;
    }

    /// <summary>What is sent besides the events: offers, caps, the categories of the boards, levels by skill.</summary>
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
