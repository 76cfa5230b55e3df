using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Duels that are open when the window closes: they are kept, and whoever comes back finds the other one at the table.
public sealed partial class World
{
    private static readonly TimeSpan longestDuel = TimeSpan.FromDays(7);
    private static readonly JsonSerializerSettings plain = new() { DateParseHandling = DateParseHandling.None };

    private bool hasDuelMoved;

    private void AddDuels()
    {
        var house = Own(new DuelHouse(Live, names, store));
        string known = store.GetString("duels", "{}");
        foreach (var (match, record) in JsonConvert.DeserializeObject<Dictionary<string, JObject>>(known, plain)!)
        {
            if (!IsOpen(record)) continue;
            foreach (var player in record["players"]!) player["isOnline"] = HousePlayer.Is(player);
            Live[$"{DuelHouse.Matches}/{match}"] = record;
            house.GoOn(match);
        }
        Live.Written += path => hasDuelMoved |= LiveValue.Touches(path, DuelHouse.Matches);
    }

    private void KeepDuels()
    {
        if (!hasDuelMoved) return;
        hasDuelMoved = false;
        var open = (Live[DuelHouse.Matches] as JObject ?? []).Properties().Where(match => IsOpen(match.Value));
        store.Set("duels", new JObject(open).ToString(Formatting.None));
    }

    /// <summary>Both are still in it, and the event for which it is played may still be on.</summary>
    private static bool IsOpen(JToken match) => match["players"] is JArray { Count: 2 } players
        && players.All(player => (bool?)player["isInMatch"] == true)
        && (long?)match["startTime"] > (Now - longestDuel).Ticks;
}
