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
        handlers["json/"] = _ =>  // stands in for the service that tells the player's country
        {
            var countries = Device.Instance.Locales.Select(locale => locale.Country);
            string countryCode = countries.FirstOrDefault(country => country != "") ?? "";
            return JsonConvert.SerializeObject(new { status = countryCode == "" ? "fail" : "success", countryCode });
        };
        Add("savePlayerCustomError", request =>
        {
            Log.Warn($"A player reports an error: {request["errorData"]?.Length} letters of data");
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
            var request = Unpack(body);
            var opened = Load($"{request["playerUniqueId"]}/opened");
            int level = int.Parse(request["currentLevel"]!);
            string? language = request.GetValueOrDefault("language");
            Fields letters = [];
            foreach (var letter in (JArray?)Read("letters") ?? [])
            {
                string id = (string)letter["MessageId"]!;
                bool isDue = (int?)letter["Level"] <= level && !opened.ContainsKey(id);
                if (isDue) letters.Add(id, Translate(letter, language).ToString(Formatting.None));
            }
            return JsonConvert.SerializeObject(letters);
        };
        Add("deletePlayerMessage", request =>
        {
            var opened = Load($"{request["playerUniqueId"]}/opened");
            opened[request["messageId"]!] = "1";
            Save($"{request["playerUniqueId"]}/opened", opened);
            return [];
        });
    }

    /// <summary>Returns a letter in this language, if it contains a translation.</summary>
    private static JObject Translate(JToken letter, string? language)
    {
        var result = (JObject)letter.DeepClone();
        bool hasTranslations = result.Remove("In", out var translations);
        if (hasTranslations && translations![language ?? ""] is JObject texts) result.Merge(texts);
        return result;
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
        Add("getSupportToolChanges", request => Load($"{request["id"]}/changes"));
        Add("supportToolChangeDone", request =>
        {
            string changes = $"{request["id"]}/changes";
            Save(changes, Load(changes).ExceptBy(request.Keys, change => change.Key).ToDictionary());
            return [];
        });
    }

    /// <summary>
    /// The deletion of a player's data. The record of a deletion has the flag 1 from the player's request on, and 2
    /// when the data is deleted, at eight in the morning of the next day.
    /// </summary>
    private void AddDeletion()
    {
        Add("requestDataDeletion", request =>
        {
            Fields deletion = [];
            if (request["deleteFlag"] == "1")
            {
                deletion["deleteFlag"] = "1";
                deletion["deleteTimestamp"] = $"{new DateTimeOffset(Now).ToUnixTimeSeconds()}";
            }
            // The player may take the request back, but not when the data is already deleted.
            bool isTooLate = deletion.Count == 0 && Load($"{request["id"]}/stamps").Count == 0;
            if (!isTooLate) Save($"{request["id"]}/deletion", deletion);
            return deletion;
        });
        Add("checkDataDeletion", request =>
        {
            var deletion = Load($"{request["id"]}/deletion");
            if (deletion.Count == 0) return new() { ["deleteFlag"] = "0" };
            if (IsDeleted(request["id"]!)) return deletion;
            var since = DateTimeOffset.FromUnixTimeSeconds(long.Parse(deletion["deleteTimestamp"]!)).UtcDateTime;
            if (Now < since.Date.AddDays(1).AddHours(8)) return deletion;
            Delete(request["id"]!);
            return Load($"{request["id"]}/deletion");
        });
        Add("deleteAllProgress", request =>
        {
            Delete(request["id"]!);
            return [];
        });
    }

    /// <summary>
    /// Deletes a player's data. All devices of the player are told so, until one of them sends everything again.
    /// </summary>
    private void Delete(string id)
    {
        foreach (string board in Load($"{id}/boards").Keys)
            Save(board, Load(board).Where(row => row.Key != RowPrefix + id).ToDictionary());
        foreach (var bucket in buckets) store.Delete($"{id}/{bucket.Name}");
        foreach (string record in (string[])["stamps", "lottery", "opened", "changes", "boards"])
            store.Delete($"{id}/{record}");
        Save($"{id}/deletion", new() { ["deleteFlag"] = "2" });
    }

    private bool IsDeleted(string id) => Load($"{id}/deletion").GetValueOrDefault("deleteFlag") == "2";

    private void AddSignIn()
    {
        handlers["core/syncSignInAccounts"] = body =>
        {
            var request = Unpack(body);
            string id = request["unique"]!;
            string[] otherIds = [.. OtherAccounts(id).Except(Load("replaced").Keys)];
            var firstSignIn = Load($"{id}/signedIn");
            // The same platform id asks again if the first reply was lost.
            bool hasSignedIn = firstSignIn.Count > 0 && firstSignIn["by"] != request["platform"];
            // Without other accounts, the reply only serves to reward the first sign-in.
            if (otherIds.Length == 0 && hasSignedIn) return "{}";
            if (otherIds.Length == 0) Save($"{id}/signedIn", new() { ["by"] = request["platform"] });
            return JsonConvert.SerializeObject(otherIds.Prepend(id).ToDictionary(account => account, Summarize));
        };
        Add("updatePlayersMapUniqueIDs", request =>
        {
            var replaced = Load("replaced");
            replaced[request["remove"]!] = request["unique"];
            replaced.Remove(request["unique"]!);
            Save("replaced", replaced);
            return [];
        });
    }

    /// <summary>
    /// Returns the coins, levels and first day of an account. What can't be read counts as 0, so that the player can
    /// still sign in with the others.
    /// </summary>
    private string Summarize(string id)
    {
        int levels = 0;
        Log.Guard(() => levels = LevelsOf(Load($"{id}/progress")), "the levels of an account");
        int.TryParse(Load($"{id}/stash").GetValueOrDefault("Coin"), out int coins);
        long.TryParse(Load($"{id}/settings").GetValueOrDefault("installTimestamp"), out long installDate);
        return JsonConvert.SerializeObject(new { coins, levels, installDate });
    }
}
