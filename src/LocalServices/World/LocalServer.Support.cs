/*
 * Answers two requests under support/: one reads a player's record, the other leaves a gift. Both
 * turn down an id that isn't among the stored accounts. A gift is kept in the player's changes
 * under "rewards", where getSupportToolChanges finds it and supportToolChangeDone removes it;
 * until it is removed, no other gift is accepted.
 */
using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Requests of the support team: to see a player's record, and to give the player something.
public sealed partial class LocalServer
{
    /// <summary>The key that is needed to give something to a player. If it is empty, nobody can.</summary>
    public string SupportKey { get; set; } = "";

    /// <summary>
    /// Sets the handlers directly, because Add would put core/ before the path and wrap the gift's
    /// plain text reply in JSON.
    /// </summary>
    private void AddSupport()
    {
        handlers["support/loadFullPlayer"] = body =>
        {
            string id = Unpack(body).GetValueOrDefault("id") ?? "";
            bool isKnown = Load("accounts").ContainsKey(id);
            return isKnown ? MakeReply(MakePlayerRecord(id), "Success") : MakeReply([], "Unknown player");
        };
        handlers["support/giveCustomRewards"] = body => GiveRewards(Unpack(body));
    }

    private Fields MakePlayerRecord(string id)
    {
        var progress = Load($"{id}/progress");
        var settings = Load($"{id}/settings");
        var changes = Load($"{id}/changes");
        var stash = Load($"{id}/stash");
        // Changes only the loaded copy, as nothing is saved here.
        if (Load($"{id}/stamps").GetValueOrDefault("stash") is { } changed) stash["lastUpdate"] = changed;
        // Levels are listed from 1 up to the number passed: 3 gives [1,2,3], and 0 gives [].
        Fields player = new()
        {
            ["levels"] = JsonConvert.SerializeObject(Enumerable.Range(1, LevelsOf(progress))),
            ["stash"] = JsonConvert.SerializeObject(stash),
        };
        if (settings.GetValueOrDefault("installTimestamp") is { } installed) player["installDate"] = installed;
        if (changes.GetValueOrDefault("rewards") is { } waiting) player["rewards"] = waiting;
        return player;
    }

    /// <summary>
    /// The value of "levels" is itself packed JSON, so it is unpacked a second time; if it is
    /// missing, the result is 0.
    /// </summary>
    private static int LevelsOf(Fields progress)
    {
        var levels = Unpack(progress.GetValueOrDefault("levels"));
        int.TryParse(levels.GetValueOrDefault("currentLevel"), out int passed);  // 0 without a number
        return passed;
    }

    private string GiveRewards(Fields request)
    {
        string id = request.GetValueOrDefault("id") ?? "", key = request.GetValueOrDefault("token") ?? "";
        // The comparison's duration doesn't reveal how much of a wrong key matched.
        bool mayGive = SupportKey != "" && CryptographicOperations.FixedTimeEquals(
            Encoding.UTF8.GetBytes(SupportKey), Encoding.UTF8.GetBytes(key));
        if (!mayGive) return "The access key is wrong";
        if (!Load("accounts").ContainsKey(id)) return "Unknown player";
        // Parsed before anything is stored, so a text that can't be read throws and leaves the
        // changes as they were.
        var rewards = JArray.Parse(request["rewards"]!);
        // StoreSupportChange replaces the value under "rewards", so a second gift would wipe out
        // one not yet confirmed.
        if (Load($"{id}/changes").GetValueOrDefault("rewards") is { Length: > 0 }) return "The last gift still waits";
        rewards[0]["given"] = NextTimestamp();  // so the same gift can be given twice
        StoreSupportChange(id, "rewards", rewards.ToString(Formatting.None));
        return "1";
    }

    /// <summary>
    /// Overwrites a status already in the reply, whereas the overload without a status parameter
    /// keeps it.
    /// </summary>
    private static string MakeReply(Fields reply, string status)
    {
        reply["status"] = status;
        return JsonConvert.SerializeObject(reply);
    }
}
