using Newtonsoft.Json;

namespace Zimoweave;

// What the game is tuned with, and for whom.
public sealed partial class WebServiceController
{
    /// <summary>What the offers hold, and much else.</summary>
    public Steps GetEventConfigData()
    {
        var call = new WebCall("getEventConfigs", "{}");
        return Send(call, Success(call, reply => Player.EventConfigData.SetEvents(
            JsonConvert.DeserializeObject<List<Dictionary<string, ZimoDynamoDBDocument>>>(reply["configs"])!)));
    }

    /// <summary>The player has joined a test; below 0 there is no tier.</summary>
    public Steps SaveAbTestData(string name, int group, int tier)
    {
        (string, string?)[] body = [("abTestName", name), ("group", $"{group}")];
        return Send(new WebCall("saveABTestsData", tier < 0 ? body : [.. body, ("tier", $"{tier}")]), _ => { });
    }

    [NotBuiltYet("the attribution service")] public Steps LoadServerAttribution() { yield break; }
}
