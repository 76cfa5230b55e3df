using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>The record's copy on the server, and values of earlier versions.</summary>
public sealed partial class DailyPrizeSave
{
    // Earlier versions stored the prizes themselves. Only which of them could still be claimed matters.
    [JsonProperty("prizeAvailable")] internal bool OldPrize { set => currentPrizeAvailable |= value; }
    [JsonProperty("SpecialPrizes")] internal JToken? OldSpecialPrizes
    {
        set
        {
            var prizes = value?["$values"] ?? value;
            availableSpecialDay = (int?)FindAvailable(prizes)?["day"] ?? availableSpecialDay;
        }
    }

    private static JToken? FindAvailable(JToken? prizes) =>
        (prizes as JArray)?.FirstOrDefault(prize => (bool?)prize["available"] == true);

    /// <summary>Returns the copy for the server, in which each value is a JSON text of its own.</summary>
    public string ToDatabaseFormat() => ServerCopy.Write(
        (nameof(LastClaimedDate), DateTime.SpecifyKind(LastClaimedDate, DateTimeKind.Local)),
        (nameof(streak), streak),
        (nameof(highestStreak), highestStreak),
        (nameof(currentPrizeAvailable), currentPrizeAvailable),
        (nameof(availableSpecialDay), availableSpecialDay),
        (nameof(showFirstWeek), showFirstWeek));

    /// <summary>Takes over the server's copy, after all of it could be read.</summary>
    public void FromDatabaseFormat(string json)
    {
        var copy = new ServerCopy(json);
        var lastClaimed = copy.ReadDay(nameof(LastClaimedDate), LastClaimedDate);
        int newStreak = copy.Read(nameof(streak), streak);
        int newHighestStreak = copy.Read(nameof(highestStreak), highestStreak);
        bool isNewFormat = copy.Contains(nameof(currentPrizeAvailable)) || copy.Contains(nameof(availableSpecialDay));
        bool isPrizeAvailable;
        int specialDay;
        if (isNewFormat)
        {
            isPrizeAvailable = copy.Read(nameof(currentPrizeAvailable), false);
            specialDay = copy.Read(nameof(availableSpecialDay), 0);
        }
        else
        {
            isPrizeAvailable = FindOldPrize("Prizes") != null;
            specialDay = (int?)FindOldPrize("SpecialPrizes")?["day"] ?? 0;
        }
        bool isFirstWeek = copy.Read(nameof(showFirstWeek), showFirstWeek);
        LastClaimedDate = lastClaimed;
        streak = newStreak;
        highestStreak = newHighestStreak;
        currentPrizeAvailable = isPrizeAvailable;
        availableSpecialDay = specialDay;
        showFirstWeek = isFirstWeek;

        JToken? FindOldPrize(string key)
        {
            try { return FindAvailable(JToken.Parse(copy.GetText(key) ?? "[]")); }
            catch (JsonException) { return null; }
        }
    }
}
