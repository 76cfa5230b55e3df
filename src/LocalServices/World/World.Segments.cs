using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

// What the world makes of a player: which tests they may join, how much they spend.
public sealed partial class World
{
    private void AddSegments()
    {
        AddNews("loadABTestsData", _ => Tests());
        Add("saveABTestsData", _ => []);
        // Nobody is treated as a new player; who comes back without a save gets the day of their installation again.
        Add("loadNewUserCohort", asked => new()
        {
            ["newUserCohort"] = JsonConvert.SerializeObject(new NewUserCohortPlayerData()),
            ["installTimestamp"] = Kept($"{asked["id"]}/settings").GetValueOrDefault("installTimestamp") ?? "",
        });
        Add("loadPlayerClusterData", _ => []);
        Add("getPlayerSegmentationMonetization", _ => new() { ["segment"] = "[0,5)", ["testGroup"] = "0" });
    }

    /// <summary>A text for each test, in which what has parts is a text again.</summary>
    private static Sheet Tests() => ((JArray?)Read("tests") ?? []).Cast<JObject>().Select((test, i) =>
    {
        var flat = test.Properties().ToDictionary(one => one.Name,
            one => one.Value is JContainer parts ? parts.ToString(Formatting.None) : one.Value);
        return ($"configs{i}", (string?)JsonConvert.SerializeObject(flat));
    }).ToDictionary();
}
