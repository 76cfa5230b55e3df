using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Groups of players: which tests they may join, and how much they spend.
public sealed partial class LocalServer
{
    private void AddSegments()
    {
        AddSharedRequest("loadABTestsData", _ => Tests());
        Add("saveABTestsData", _ => []);
        // Nobody counts as a new player. Somebody who returns without a save file gets the date of their installation
        // back.
        Add("loadNewUserCohort", asked => new()
        {
            ["newUserCohort"] = JsonConvert.SerializeObject(new NewUserCohortPlayerData()),
            ["installTimestamp"] = Load($"{asked["id"]}/settings").GetValueOrDefault("installTimestamp") ?? "",
        });
        Add("loadPlayerClusterData", _ => []);
        Add("getPlayerSegmentationMonetization", _ => new() { ["segment"] = "[0,5)", ["testGroup"] = "0" });
    }

    /// <summary>Returns a text for each test. Its lists and objects are packed as texts, too.</summary>
    private static Sheet Tests() => ((JArray?)Read("tests") ?? []).Cast<JObject>().Select((test, i) =>
    {
        var flat = test.Properties().ToDictionary(setting => setting.Name,
            setting => setting.Value is JContainer parts ? parts.ToString(Formatting.None) : setting.Value);
        return ($"configs{i}", (string?)JsonConvert.SerializeObject(flat));
    }).ToDictionary();
}
