using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// Groups of players: which tests they may join, and how much they spend.
public sealed partial class LocalServer
{
    private void AddSegments()
    {
        AddSharedRequest("loadABTestsData", _ => ReadTests());
        Add("saveABTestsData", _ => []);
        // Nobody counts as a new player. Somebody who returns without a save file gets the date of their installation
        // back.
        Add("loadNewUserCohort", request => new()
        {
            ["newUserCohort"] = JsonConvert.SerializeObject(new NewUserCohortPlayerData()),
            ["installTimestamp"] = Load($"{request["id"]}/settings").GetValueOrDefault("installTimestamp") ?? "",
        });
        Add("loadPlayerClusterData", _ => []);
        Add("getPlayerSegmentationMonetization", _ => new() { ["segment"] = "[0,5)", ["testGroup"] = "0" });
    }

    /// <summary>Returns a text for each test. Its lists and objects are packed as texts, too.</summary>
    private static Fields ReadTests()
    {
        Fields texts = [];
        foreach (var test in ((JArray?)Read("tests") ?? []).Cast<JObject>())
        {
            var settings = test.Properties().ToDictionary(setting => setting.Name,
                setting => setting.Value is JContainer packed ? packed.ToString(Formatting.None) : setting.Value);
            texts[$"configs{texts.Count}"] = JsonConvert.SerializeObject(settings);
        }
        return texts;
    }
}
