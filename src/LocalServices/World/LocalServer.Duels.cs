using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Keeps the duels that are open when the game is closed, so that a player who returns can go on against the same
// opponent.
public sealed partial class LocalServer
{
    private static readonly TimeSpan longestDuel = TimeSpan.FromDays(7);
    private static readonly JsonSerializerSettings datesAsText = new() { DateParseHandling = DateParseHandling.None };

    private bool hasDuelChanged;

    private void AddDuels()
    {
        var house = Own(new DuelMatchmaker(Live, names, store));
        Dictionary<string, JToken>? known = null;
        Log.Guard(() => known = JsonConvert.DeserializeObject<Dictionary<string, JToken>>(
            store.GetString("duels", "{}"), datesAsText), "the duels that were open");
        foreach (var (match, record) in known ?? [])
            if (IsOpen(record)) Log.Guard(() => GoOn(match, record), $"the duel {match}");
            else Log.Info($"The duel {match} is over, or can't be read");
        Live.Written += path => hasDuelChanged |= LiveValue.Overlaps(path, DuelMatchmaker.Matches);

        void GoOn(string match, JToken record)
        {
            foreach (var player in record["players"]!) player["isOnline"] = DuelBot.IsBot(player);
            Live[$"{DuelMatchmaker.Matches}/{match}"] = record;
            house.Resume(match);
        }
    }

    private void SaveDuels()
    {
        if (!hasDuelChanged) return;
        hasDuelChanged = false;
        var open = (Live[DuelMatchmaker.Matches] as JObject ?? []).Properties().Where(match => IsOpen(match.Value));
        store.Set("duels", new JObject(open).ToString(Formatting.None));
    }

    /// <summary>
    /// True if the duel can go on: both players are still in it, and it began less than a week ago, so the event for
    /// which it is played may still run.
    /// </summary>
    private static bool IsOpen(JToken match) => match is JObject record
        && record["players"] is JArray { Count: 2 } players
        && players.All(player => player is JObject seat && seat["isInMatch"] is JValue { Value: true })
        && record["startTime"] is JValue { Value: long begun } && begun > (Now - longestDuel).Ticks;
}
