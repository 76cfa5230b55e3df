using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// What people would do at a real server: write letters, help players with a gift, delete a player's data on request.
public sealed partial class LocalServer
{
    /// <summary>Returns the other accounts of a player who signs in. Tests set this.</summary>
    public Func<string, IEnumerable<string>> OtherAccounts { get; set; } = static _ => [];
    /// <summary>The ids of all accounts that were ever created.</summary>
    public IEnumerable<string> Accounts => Load("accounts").Keys;

    private void AddPeople()
    {
        handlers["json/"] = _ =>
        {
            var countries = Device.Instance.Locales.Select(locale => locale.Country);
            string countryCode = countries.FirstOrDefault(country => country != "") ?? "";
            return JsonConvert.SerializeObject(new { status = countryCode == "" ? "fail" : "success", countryCode });
        };
        Add("savePlayerCustomError", asked =>
        {
            Log.Warn($"A player reports an error: {asked["errorData"]?.Length} letters of data");
            return new() { ["lastUpdate"] = NextTimestamp() };
        });
        AddLetters();
        AddGifts();
        AddDeletion();
        AddSignIn();
    }

    /// <summary>
    /// Letters to the player. Each one arrives when the player has reached a certain level, and stays until it was
    /// opened.
    /// </summary>
    private void AddLetters()
    {
        handlers["core/getInGameMessages"] = body =>
        {
            var asked = Unpack(body);
            var opened = Load($"{asked["playerUniqueId"]}/opened");
            int level = int.Parse(asked["currentLevel"]!);
            var due = ((JArray?)Read("letters") ?? []).Where(letter =>
                (int?)letter["Level"] <= level && !opened.ContainsKey((string)letter["MessageId"]!));
            return JsonConvert.SerializeObject(due.ToDictionary(letter => (string)letter["MessageId"]!,
                letter => In(asked.GetValueOrDefault("language"), letter).ToString(Formatting.None)));
        };
        Add("deletePlayerMessage", asked =>
        {
            var opened = Load($"{asked["playerUniqueId"]}/opened");
            opened[asked["messageId"]!] = "1";
            Save($"{asked["playerUniqueId"]}/opened", opened);
            return [];
        });
    }

    /// <summary>Returns a letter in this language, if it contains a translation.</summary>
    private static JObject In(string? language, JToken letter)
    {
        var own = (JObject)letter.DeepClone();
        if (own.Remove("In", out var others) && others![language ?? ""] is JObject words) own.Merge(words);
        return own;
    }

    /// <summary>Stores a change that the support team makes, until the player's game has confirmed it.</summary>
    public void StoreSupportChange(string id, string key, string value)
    {
        var changes = Load($"{id}/changes");
        changes[key] = value;
        Save($"{id}/changes", changes);
    }

    private void AddGifts()
    {
        Add("getSupportToolChanges", asked => Load($"{asked["id"]}/changes"));
        Add("supportToolChangeDone", asked =>
        {
            string changes = $"{asked["id"]}/changes";
            Save(changes, Load(changes).ExceptBy(asked.Keys, change => change.Key).ToDictionary());
            return [];
        });
    }

    private void AddDeletion()
    {
        Add("requestDataDeletion", asked =>
        {
            Sheet request = asked["deleteFlag"] == "1" ? new()
            {
                ["deleteFlag"] = "1", ["deleteTimestamp"] = $"{new DateTimeOffset(Now).ToUnixTimeSeconds()}",
            } : [];
            // too late: the data is deleted
            bool isDone = request.Count == 0 && Load($"{asked["id"]}/stamps").Count == 0;
            if (!isDone) Save($"{asked["id"]}/deletion", request);
            return request;
        });
        Add("checkDataDeletion", asked =>
        {
            var request = Load($"{asked["id"]}/deletion");
            if (request.Count == 0) return new() { ["deleteFlag"] = "0" };
            if (IsDeleted(asked["id"]!)) return request;
            var since = DateTimeOffset.FromUnixTimeSeconds(long.Parse(request["deleteTimestamp"]!)).UtcDateTime;
            if (Now < since.Date.AddDays(1).AddHours(8)) return request;
            Delete(asked["id"]!);
            return Load($"{asked["id"]}/deletion");
        });
        Add("deleteAllProgress", asked =>
        {
            Delete(asked["id"]!);
            return [];
        });
    }

    /// <summary>
    /// Deletes a player's data. All devices of the player are told so, until one of them sends everything again.
    /// </summary>
    private void Delete(string id)
    {
        foreach (string board in Load($"{id}/boards").Keys)
            Save(board, Load(board).Where(row => row.Key != "row/" + id).ToDictionary());
        string[] others = ["stamps", "lottery", "opened", "changes", "boards"];
        foreach (string part in buckets.Select(bucket => bucket.Name).Concat(others)) store.Delete($"{id}/{part}");
        Save($"{id}/deletion", new() { ["deleteFlag"] = "2" });
    }

    private bool IsDeleted(string id) => Load($"{id}/deletion").GetValueOrDefault("deleteFlag") == "2";

    private void AddSignIn()
    {
        handlers["core/syncSignInAccounts"] = body =>
        {
            var asked = Unpack(body);
            string own = asked["unique"]!;
            string[] others = [.. OtherAccounts(own).Except(Load("replaced").Keys)];
            var first = Load($"{own}/signedIn");
            bool isKnown = first.Count > 0 && first["by"] != asked["platform"];
            if (others.Length == 0 && isKnown) return "{}";  // no account to choose, and no first sign-in to reward
            if (others.Length == 0) Save($"{own}/signedIn", new() { ["by"] = asked["platform"] });
            return JsonConvert.SerializeObject(others.Prepend(own).ToDictionary(id => id, Summary));
        };
        Add("updatePlayersMapUniqueIDs", asked =>
        {
            var replaced = Load("replaced");
            replaced[asked["remove"]!] = asked["unique"];
            replaced.Remove(asked["unique"]!);
            Save("replaced", replaced);
            return [];
        });
    }

    /// <summary>
    /// Returns the coins, levels and first day of an account. What can't be read counts as 0, so that the player can
    /// still sign in with the others.
    /// </summary>
    private string Summary(string id)
    {
        int levels = 0;
        Log.Guard(() => levels = LevelsOf(Load($"{id}/progress")), "the levels of an account");
        int.TryParse(Load($"{id}/stash").GetValueOrDefault("Coin"), out int coins);
        long.TryParse(Load($"{id}/settings").GetValueOrDefault("installTimestamp"), out long installDate);
        return JsonConvert.SerializeObject(new { coins, levels, installDate });
    }
}
