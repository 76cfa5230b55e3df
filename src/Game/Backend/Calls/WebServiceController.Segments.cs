using Newtonsoft.Json;

namespace Zimoweave;

// Loads what decides how the game is tuned for this player: A/B tests, segments and offers. Most of these calls are
// optional, and their failure doesn't lock others.
public sealed partial class WebServiceController
{
    private static ABTestController AbTests => ABTestController.Instance;

    /// <summary>
    /// Loads the running A/B tests and then the player's settings, because these decide which tests the player joins.
    /// </summary>
    public Steps LoadAbTestsData()
    {
        var call = new WebCall("loadABTestsData", ("userGameVersion", GameVersion));
        bool hasAnswered = false;
        Dictionary<string, string>? tests = null;
        yield return Start(Send(call, text =>
        {
            hasAnswered = true;
            OnSuccess(call, reply => tests = reply)(text);
        }));
        if (tests != null)
        {
            bool knowsGroups = Buckets.Settings.Marks.ServerMarks.Count > 0;
            var loadSettings = LoadBucket(Buckets.Settings, copy =>
            {
                Buckets.Settings.Merge(copy);
                knowsGroups = true;
            });
            yield return Start(RunParallel(LoadNonTimedEventsPlayerData(), loadSettings));
            // Without knowing the player's groups, the tests might put them into others.
            if (knowsGroups) AbTests.TryLoadABTests(tests);
        }
        if (hasAnswered) AbTests.Init();
    }

    /// <summary>Loads the A/B tests after an outage, if they couldn't be loaded at the start.</summary>
    public Steps ReloadAbTestsData()
    {
        if (AbTests.FetchComplete) yield break;
        var call = AsOptional(new("loadABTestsData", ("userGameVersion", GameVersion))
        {
            IsAnonymous = true, LogName = "reloadABTestsData", SkipsReplyLog = true,
        });
        yield return Start(SendAndApply(call, reply =>
        {
            AbTests.TryLoadABTests(reply);
            AbTests.Init();
        }, onRefused: Ignore));
    }

    /// <summary>Tells the server that the player has joined an A/B test.</summary>
    /// <param name="tier">Below 0: the test has no tiers.</param>
    public Steps SaveAbTestData(string name, int group, int tier)
    {
        (string, string?)[] body = [("abTestName", name), ("group", $"{group}")];
        var call = new WebCall("saveABTestsData", tier < 0 ? body : [.. body, ("tier", $"{tier}")]);
        return SendAndApply(call, _ => { });
    }

    /// <summary>Loads the segment that the server has calculated from the player's purchases.</summary>
    public Steps LoadPlayerSegmentationMonetization()
    {
        var segmentation = Player.SegmentationMonetizationSave;
        segmentation.RowFoundThisSession = false;
        if (Player.EventConfigData.RfmSegmentation is { KillSwitch: not 0 }) yield break;
        var call = AsOptional(new("getPlayerSegmentationMonetization", ("id", Player.UniqueID)));
        yield return Start(SendAndApply(call, segmentation.UpdateFromServer, onRefused: Ignore));
        if (segmentation.RowFoundThisSession && ServerPullCompleted) AbTests.RecheckEnrollment();
    }

    /// <summary>Loads the groups into which the server has put the player, at most once a day.</summary>
    public Steps LoadPlayerClusterData()
    {
        if (!Player.ClustersSave.ShouldUpdateFromAnalytics()) yield break;
        var call = new WebCall("loadPlayerClusterData", ("id", Player.UniqueID));
        yield return Start(SendAndApply(call, Player.ClustersSave.UpdateFromAnalytics, onRefused: LogDebug));
    }

    /// <summary>Asks whether the player belongs to the group of new players, and since when.</summary>
    public Steps LoadNewUserCohort()
    {
        var call = AsOptional(new("loadNewUserCohort", ("id", Player.UniqueID)) { SkipsReplyLog = true }) with
        {
            OnFailure = Log.Error,
        };
        return Send(call, text =>
        {
            var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
            if (reply?.GetValueOrDefault("status") == "success")
                NewUserCohortController.Instance.ApplyServerResponse(Player.UniqueID!, reply);
            else Log.Error("loadNewUserCohort: " + RedactId(text));
        });
    }

    /// <summary>
    /// Loads which advertisement has brought the player to the game. The server keeps that with the player's settings.
    /// </summary>
    public Steps LoadServerAttribution()
    {
        var call = AsOptional(Buckets.Settings.CreateLoadCall()) with
        {
            LogName = "loadServerAttribution", SkipsReplyLog = true,
        };
        return SendAndApply(call, AttributionManager.Instance.ApplyServerAttribution, onRefused: Ignore);
    }

    /// <summary>Loads the settings of offers and events.</summary>
    public Steps GetEventConfigData()
    {
        var call = new WebCall("getEventConfigs", "{}") { IgnoresLock = true };
        return SendAndApply(call, reply => Player.EventConfigData.SetEvents(
            JsonConvert.DeserializeObject<List<Dictionary<string, ZimoDynamoDBDocument>>>(reply["configs"])!),
            onRefused: Ignore);
    }

    private static WebCall AsOptional(WebCall call) =>
        call with { LocksOnFailure = false, IsOptional = true, OnFailure = LogDebug };
}
