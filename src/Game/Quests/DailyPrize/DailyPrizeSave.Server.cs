using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>The copy on the server, and what earlier versions kept.</summary>
public sealed partial class DailyPrizeSave
{
    // They stored the prizes themselves: only which of them waited matters.
    [JsonProperty("prizeAvailable")] internal bool OldPrize { set => currentPrizeAvailable |= value; }
    [JsonProperty("SpecialPrizes")] internal JToken? OldSpecialPrizes
    {
        set => availableSpecialDay = (int?)Waiting(value?["$values"] ?? value)?["day"] ?? availableSpecialDay;
    }

    private static JToken? Waiting(JToken? prizes) =>
        (prizes as JArray)?.FirstOrDefault(prize => (bool?)prize["available"] == true);

    /// <summary>Each value is a JSON text of its own.</summary>
    public string ToDatabaseFormat() => JsonConvert.SerializeObject(new Dictionary<string, string>
    {
        [nameof(LastClaimedDate)] =
            JsonConvert.SerializeObject(DateTime.SpecifyKind(LastClaimedDate, DateTimeKind.Local)),
        [nameof(streak)] = JsonConvert.SerializeObject(streak),
        [nameof(highestStreak)] = JsonConvert.SerializeObject(highestStreak),
        [nameof(currentPrizeAvailable)] = JsonConvert.SerializeObject(currentPrizeAvailable),
        [nameof(availableSpecialDay)] = JsonConvert.SerializeObject(availableSpecialDay),
        [nameof(showFirstWeek)] = JsonConvert.SerializeObject(showFirstWeek),
    });

    /// <summary>Takes over a server's copy, after all of it could be read.</summary>
    public void FromDatabaseFormat(string json)
    {
        var copy = JsonConvert.DeserializeObject<Dictionary<string, string>>(json) ?? [];
        var claimed = copy.TryGetValue(nameof(LastClaimedDate), out string? day) ? Util.ReadDay(day) : LastClaimedDate;
        var (days, highest) = (Read(nameof(streak), streak), Read(nameof(highestStreak), highestStreak));
        bool isNew = copy.ContainsKey(nameof(currentPrizeAvailable)) || copy.ContainsKey(nameof(availableSpecialDay));
        bool waits = isNew ? Read(nameof(currentPrizeAvailable), false) : Old("Prizes") != null;
        int special = isNew ? Read(nameof(availableSpecialDay), 0) : (int?)Old("SpecialPrizes")?["day"] ?? 0;
        bool first = Read(nameof(showFirstWeek), showFirstWeek);
        (LastClaimedDate, streak, highestStreak) = (claimed, days, highest);
        (currentPrizeAvailable, availableSpecialDay, showFirstWeek) = (waits, special, first);

        T Read<T>(string key, T otherwise) =>
            copy.TryGetValue(key, out var text) ? JsonConvert.DeserializeObject<T>(text)! : otherwise;

        JToken? Old(string key)
        {
            try { return Waiting(JToken.Parse(copy.GetValueOrDefault(key, "[]"))); }
            catch (JsonException) { return null; }
        }
    }
}
