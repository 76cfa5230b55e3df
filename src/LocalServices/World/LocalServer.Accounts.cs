using Newtonsoft.Json;

namespace Zimoweave.LocalServices;

// Accounts: a copy of what each player owns, in six parts ("buckets").
public sealed partial class LocalServer
{
    /// <summary>
    /// For each bucket: its name, the requests that save and load it, and the names under which its items are packed
    /// into one text when they are saved and when they are loaded. Null: they aren't packed, and each is a field of its
    /// own. Settings and the wallet, for example, are packed only when they are saved.
    /// </summary>
    private static readonly (string Name, string Save, string Load, string? PackedAs, string? LoadedAs)[] buckets =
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
        Add("getLoadLastUpdates", request =>
            Load($"{request["id"]}/stamps").Concat(Load($"{request["id"]}/changes")).ToDictionary());
        foreach (var (name, save, load, packedAs, loadedAs) in buckets)
        {
            AddSave(save, (id, fields, time) =>
                Merge(id, name, packedAs == null ? fields : Unpack(fields[packedAs]), time));
            Add(load, request =>
            {
                var items = Load($"{request["id"]}/{name}");
                return loadedAs == null ? items : new() { [loadedAs] = JsonConvert.SerializeObject(items) };
            });
        }
        AddSave("forceSaveFullPlayer", (id, fields, time) =>
        {
            foreach (var items in fields.ToLookup(field => BucketOf(field.Key)))
            {
                string bucket = items.Key;
                bool isPacked = bucket is "settings" or "stash";
                Merge(id, bucket, isPacked ? Unpack(fields[bucket]) : new(items), time);
            }
            if (IsDeleted(id)) Save($"{id}/deletion", []);
        });
        AddLottery();
    }

    private void AddLottery()
    {
        Add("loadNewLotteryData", request =>
        {
            var saved = Load($"{request["id"]}/lottery");
            return saved.Count > 0 ? saved : new() { ["ended"] = "0", ["lastUpdate"] = "0" };
        });
        Add("loadLotteryData", _ => new() { ["lastUpdate"] = "0" });  // nobody here has played the old raffle
        Add("syncNewLotteryData", request =>
        {
            Fields lottery = new() { ["ended"] = request["ended"], ["lastUpdate"] = NextTimestamp() };
            Save($"{request["id"]}/lottery", lottery);
            return lottery;
        });
    }

    /// <summary>
    /// Adds a request that saves something. The game sends the times of the last writes that it knows. If others have
    /// been made since, nothing is overwritten, and the reply is "outdated".
    /// </summary>
    /// <param name="write">Gets the player's id, the fields to save, and the time of this write.</param>
    private void AddSave(string name, Action<string, Fields, string> write) => Add(name, request =>
    {
        request.Remove("id", out string? id);
        var times = Load($"{id}/stamps");
        // After a deletion, only a complete copy of the player's data is accepted.
        bool isOutdated = IsDeleted(id!) && name != "forceSaveFullPlayer";
        foreach (var bucket in buckets)
        {
            bool isKnown = request.Remove("since_" + bucket.Name, out string? since);
            if (isKnown && since != times.GetValueOrDefault(bucket.Name, "0")) isOutdated = true;
        }
        if (isOutdated) return new(times) { ["status"] = "outdated" };
        string time = NextTimestamp();
        write(id!, request, time);
        return new() { ["lastUpdate"] = time };
    });

    /// <summary>
    /// Returns the account that the game names or, if it names none, the one that this device had last. A new device
    /// gets a new account.
    /// </summary>
    /// <param name="request">Holds the ids of the device (AND), the account (GUID) and the sign-in (GPS).</param>
    private string FindAccount(Fields request)
    {
        string device = "device/" + request.GetValueOrDefault("AND");
        string id = request.GetValueOrDefault("GUID") ?? "";
        if (id == "") id = store.GetString(device, Guid.NewGuid().ToString());
        // If the player has signed in and kept another account instead of this one, the other one is used.
        while (Load("replaced").GetValueOrDefault(id) is { } chosen) id = chosen;
        store.Set(device, id);
        Save("accounts", new(Load("accounts")) { [id] = "" });
        if (request.GetValueOrDefault("GPS") is { Length: > 0 }) Save($"{id}/signedIn", new() { ["by"] = "" });
        return id;
    }

    /// <summary>Saves the changed items of a bucket. Items that were not sent stay as they are.</summary>
    private void Merge(string id, string bucket, Fields changed, string time)
    {
        var items = Load($"{id}/{bucket}");
        foreach (var (key, value) in changed) items[key] = value;
        Save($"{id}/{bucket}", items);
        Save($"{id}/stamps", new(Load($"{id}/stamps")) { [bucket] = time });
    }

    /// <summary>Returns the bucket to which a field of a complete copy belongs.</summary>
    private static string BucketOf(string field)
    {
        if (field is "settings" or "stash") return field;  // these two are packed
        return Buckets.Progress.Items().Contains(field) ? "progress" : "stats";
    }
}
