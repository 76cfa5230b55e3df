using Newtonsoft.Json;

namespace Zimoweave.LocalServices;

// Accounts: a copy of what each player owns, in six parts ("buckets").
public sealed partial class LocalServer
{
    /// <summary>
    /// For each bucket: its name, the requests that save and load it, and the names under which its items are packed
    /// into one text when they are saved and loaded.
    /// </summary>
    private static readonly (string Name, string Save, string Load, string? Packed, string? LoadedAs)[] buckets =
    [
        ("progress", "savePlayerProgress", "loadPlayerProgress", null, null),
        ("settings", "savePlayerSettings", "loadPlayerSettings", "settings", null),
        ("stash", "savePlayerStash", "loadPlayerStash", "stash", null),
        ("stats", "savePlayerStats", "loadPlayerStats", null, null),
        ("events", "savePlayerEventData", "loadPlayerEventData", "events", "events"),
        ("nonTimedEvents", "saveNonTimedEventsPlayerData", "loadNonTimedEventsPlayerData", "events", "events"),
    ];

    private void AddAccounts()
    {
        handlers["core/getUniqueID"] = body => JsonConvert.SerializeObject(new[] { FindAccount(Unpack(body)) });
        Add("getLoadLastUpdates", asked => Load($"{asked["id"]}/stamps"));
        foreach (var (name, save, load, packed, loadedAs) in buckets)
        {
            AddSave(save, (id, asked, time) => Merge(id, name, packed == null ? asked : Unpack(asked[packed]), time));
            Add(load, asked =>
            {
                var items = Load($"{asked["id"]}/{name}");
                return loadedAs == null ? items : new() { [loadedAs] = JsonConvert.SerializeObject(items) };
            });
        }
        AddSave("forceSaveFullPlayer", (id, asked, time) =>
        {
            foreach (var part in asked.ToLookup(item => BucketOf(item.Key)))
            {
                bool isPacked = part.Key is "settings" or "stash";
                Merge(id, part.Key, isPacked ? Unpack(asked[part.Key]) : new(part), time);
            }
            if (IsDeleted(id)) Save($"{id}/deletion", []);
        });
        Add("loadNewLotteryData", asked =>
        {
            var kept = Load($"{asked["id"]}/lottery");
            return kept.Count > 0 ? kept : new() { ["ended"] = "0", ["lastUpdate"] = "0" };
        });
        Add("loadLotteryData", _ => new() { ["lastUpdate"] = "0" });     // nobody here has played the old raffle
        Add("syncNewLotteryData", asked =>
        {
            Sheet kept = new() { ["ended"] = asked["ended"], ["lastUpdate"] = NextTimestamp() };
            Save($"{asked["id"]}/lottery", kept);
            return kept;
        });
    }

    /// <summary>
    /// Adds a request that saves something. The game sends the times of the last writes that it knows. If others have
    /// been made since, nothing is overwritten, and the reply is "outdated".
    /// </summary>
    private void AddSave(string name, Action<string, Sheet, string> write) => Add(name, asked =>
    {
        asked.Remove("id", out string? id);
        var times = Load($"{id}/stamps");
        // after a deletion, only a complete copy is accepted
        bool isOutdated = IsDeleted(id!) && name != "forceSaveFullPlayer";
        foreach (var bucket in buckets)
        {
            bool isKnown = asked.Remove("since_" + bucket.Name, out string? since);
            if (isKnown && since != times.GetValueOrDefault(bucket.Name, "0")) isOutdated = true;
        }
        if (isOutdated) return new(times) { ["status"] = "outdated" };
        string time = NextTimestamp();
        write(id!, asked, time);
        return new() { ["lastUpdate"] = time };
    });

    /// <summary>Returns the account that the game names, otherwise that of this device, otherwise a new one.</summary>
    private string FindAccount(Sheet asked)
    {
        string device = "device/" + asked.GetValueOrDefault("AND");
        string id = asked.GetValueOrDefault("GUID") is { Length: > 0 } known ? known
            : store.GetString(device, Guid.NewGuid().ToString());
        // the player has chosen another account
        while (Load("replaced").GetValueOrDefault(id) is { } chosen) id = chosen;
        store.Set(device, id);
        Save("accounts", new(Load("accounts")) { [id] = "" });
        if (asked.GetValueOrDefault("GPS") is { Length: > 0 }) Save($"{id}/signedIn", new() { ["by"] = "" });
        return id;
    }

    /// <summary>Saves the changed items of a bucket. Items that were not sent stay as they are.</summary>
    private void Merge(string id, string bucket, Sheet changed, string time)
    {
        var items = Load($"{id}/{bucket}");
        foreach (var (key, value) in changed) items[key] = value;
        Save($"{id}/{bucket}", items);
        Save($"{id}/stamps", new(Load($"{id}/stamps")) { [bucket] = time });
    }

    private static string BucketOf(string item) => item switch
    {
        "levels" or "chapters" or "tutorials" => "progress",
        "settings" or "stash" => item,
        _ => "stats",
    };

    private static Sheet Unpack(string? text) => JsonConvert.DeserializeObject<Sheet>(text ?? "{}") ?? [];
}
