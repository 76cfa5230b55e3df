using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Keeps the duels that are open when the game is closed, so that a player who returns can go on against the same
// opponent.
public sealed partial class LocalServer
{
    private const string DuelsKey = "duels";
    private static readonly TimeSpan longestDuel = TimeSpan.FromDays(7);
    private static readonly JsonSerializerSettings datesAsText = new() { DateParseHandling = DateParseHandling.None };

    private bool hasDuelChanged;

    private void AddDuels()
    {
        var matchmaker = Own(new DuelMatchmaker(Realtime, names, store));
        Dictionary<string, JToken>? savedDuels = null;
        Log.Guard(() => savedDuels = JsonConvert.DeserializeObject<Dictionary<string, JToken>>(
            store.GetString(DuelsKey, "{}"), datesAsText), "the duels that were open");
        foreach (var (match, record) in savedDuels ?? [])
        {
            if (IsOpen(record)) Log.Guard(() => Resume(match, record), $"the duel {match}");
            else Log.Info($"The duel {match} is over, or can't be read");
        }
        Realtime.Written += path => hasDuelChanged |= RealtimeValue.Overlaps(path, DuelMatchmaker.MatchesPath);

        void Resume(string match, JToken record)
        {
            foreach (var player in record["players"]!) player["isOnline"] = DuelBot.IsBot(player);
            Realtime[$"{DuelMatchmaker.MatchesPath}/{match}"] = record;
            matchmaker.Resume(match);
        }
    }

    private void SaveDuels()
    {
        if (!hasDuelChanged) return;
        hasDuelChanged = false;
        var matches = Realtime[DuelMatchmaker.MatchesPath] as JObject ?? [];
        var openMatches = matches.Properties().Where(match => IsOpen(match.Value));
        store.Set(DuelsKey, new JObject(openMatches).ToString(Formatting.None));
    }

    /// <summary>
    /// True if the duel can go on: both players are still in it, and it began less than a week ago, so the event for
    /// which it is played may still run.
    /// </summary>
    private static bool IsOpen(JToken match) => match is JObject record
        && record["players"] is JArray { Count: 2 } players
        && players.All(player => player is JObject seat && seat["isInMatch"] is JValue { Value: true })
        && record["startTime"] is JValue { Value: long start } && start > (Now - longestDuel).Ticks;
}
