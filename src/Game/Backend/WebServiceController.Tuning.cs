using Newtonsoft.Json;

namespace Zimoweave;

// What the game is tuned with, and to which groups the player belongs.
public sealed partial class WebServiceController
{
    /// <summary>What the offers hold, and much else.</summary>
    public Steps GetEventConfigData()
    {
        var call = new WebCall("getEventConfigs", "{}");
        return Send(call, Success(call, reply => Player.EventConfigData.SetEvents(
            JsonConvert.DeserializeObject<List<Dictionary<string, ZimoDynamoDBDocument>>>(reply["configs"])!)));
    }

    /// <summary>Is this one of the server's new players, and since when do they play?</summary>
    public Steps LoadNewUserCohort()
    {
        string? id = Player.UniqueID;
        var call = new WebCall("loadNewUserCohort", ("id", id)) { Locks = false };
        return Send(call, Success(call, reply =>
        {
            if (id == Player.UniqueID) NewUserCohortController.Instance.ApplyServerResponse(id!, reply);
        }));
    }

    // ---- tests

    private static WebCall TestsCall =>
        new("loadABTestsData", ("userGameVersion", $"{Util.ParseVersionString(Util.GetAppVersion)}"));

    /// <summary>At the start; whatever the answer, the player's own tests go on.</summary>
    public Steps LoadAbTestsData() => Send(TestsCall, text =>
    {
        Log.Guard(() => Success(TestsCall, ABTestController.Instance.TryLoadABTests)(text), "loadABTestsData");
        ABTestController.Instance.Init();
    });

    /// <summary>After an outage, if they were not heard at the start.</summary>
    public Steps ReloadAbTestsData()
    {
        if (ABTestController.Instance.FetchComplete) yield break;
        yield return Start(Send(TestsCall with { Locks = false, WithoutId = true }, Success(TestsCall, reply =>
        {
            ABTestController.Instance.TryLoadABTests(reply);
            ABTestController.Instance.Init();
        })));
    }

    /// <summary>The player has joined a test; below 0 there is no tier.</summary>
    public Steps SaveAbTestData(string name, int group, int tier)
    {
        (string, string?)[] body = [("abTestName", name), ("group", $"{group}")];
        return Send(new WebCall("saveABTestsData", tier < 0 ? body : [.. body, ("tier", $"{tier}")]), _ => { });
    }

    // ---- segments

    public Steps LoadPlayerSegmentationMonetization()
    {
        Player.SegmentationMonetizationSave.RowFoundThisSession = false;
        if (Player.EventConfigData.RfmSegmentation is { KillSwitch: not 0 }) yield break;
        var call = new WebCall("getPlayerSegmentationMonetization", ("id", Player.UniqueID)) { Locks = false };
        yield return Start(Send(call, Success(call, reply =>
        {
            Player.SegmentationMonetizationSave.UpdateFromServer(reply);
            ABTestController.Instance.RecheckEnrollment();
        })));
    }

    /// <summary>Once a day.</summary>
    public Steps LoadPlayerClusterData()
    {
        if (!Player.ClustersSave.ShouldUpdateFromAnalytics()) yield break;
        var call = new WebCall("loadPlayerClusterData", ("id", Player.UniqueID));
        yield return Start(Send(call, Success(call, Player.ClustersSave.UpdateFromAnalytics)));
    }

    [NotBuiltYet("the attribution service")] public Steps LoadServerAttribution() { yield break; }
}
