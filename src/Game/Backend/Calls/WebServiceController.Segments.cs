using Newtonsoft.Json;

namespace Zimoweave;

// For whom the game is tuned how. Nothing of it is worth a wait: what fails here locks no other call.
public sealed partial class WebServiceController
{
    private static ABTestController Tests => ABTestController.Instance;

    /// <summary>The tests that run, and then who the player is: who joins one depends on it.</summary>
    public Steps LoadAbTestsData()
    {
        var call = new WebCall("loadABTestsData", ("userGameVersion", GameVersion));
        bool hasAnswered = false;
        Dictionary<string, string>? tests = null;
        yield return Start(Send(call, text =>
        {
            hasAnswered = true;
            Success(call, reply => tests = reply)(text);
        }));
        if (tests != null)
        {
            bool knowsGroups = Buckets.Settings.Marks.Held.Count > 0;
            var groups = Load(Buckets.Settings, copy =>
            {
                Buckets.Settings.TakeOver(copy);
                knowsGroups = true;
            });
            yield return Start(RunParallel(LoadNonTimedEventsPlayerData(), groups));
            if (knowsGroups) Tests.TryLoadABTests(tests);                   // else they might be put into others
        }
        if (hasAnswered) Tests.Init();
    }

    /// <summary>After an outage, if the start couldn't load them.</summary>
    public Steps ReloadAbTestsData()
    {
        if (Tests.FetchComplete) yield break;
        var call = Optional(new("loadABTestsData", ("userGameVersion", GameVersion))
        {
            WithoutId = true, Called = "reloadABTestsData", IsUnheard = true,
        });
        yield return Start(Send(call, Success(call, reply =>
        {
            Tests.TryLoadABTests(reply);
            Tests.Init();
        }, refused: Ignore)));
    }

    /// <summary>The player has joined a test; below 0 there is no tier.</summary>
    public Steps SaveAbTestData(string name, int group, int tier)
    {
        (string, string?)[] body = [("abTestName", name), ("group", $"{group}")];
        var call = new WebCall("saveABTestsData", tier < 0 ? body : [.. body, ("tier", $"{tier}")]);
        return Send(call, Success(call, _ => { }));
    }

    public Steps LoadPlayerSegmentationMonetization()
    {
        var row = Player.SegmentationMonetizationSave;
        row.RowFoundThisSession = false;
        if (Player.EventConfigData.RfmSegmentation is { KillSwitch: not 0 }) yield break;
        var call = Optional(new("getPlayerSegmentationMonetization", ("id", Player.UniqueID)));
        yield return Start(Send(call, Success(call, row.UpdateFromServer, refused: Ignore)));
        if (row.RowFoundThisSession && ServerPullCompleted) Tests.RecheckEnrollment();
    }

    public Steps LoadPlayerClusterData()
    {
        if (!Player.ClustersSave.ShouldUpdateFromAnalytics()) yield break;
        var call = new WebCall("loadPlayerClusterData", ("id", Player.UniqueID));
        yield return Start(Send(call, Success(call, Player.ClustersSave.UpdateFromAnalytics, refused: Whisper)));
    }

    /// <summary>Is this one of the new players, and since when?</summary>
    public Steps LoadNewUserCohort()
    {
        var call = Optional(new("loadNewUserCohort", ("id", Player.UniqueID)) { IsUnheard = true }) with
        {
            Complain = Log.Error,
        };
        return Send(call, text =>
        {
            var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
            if (reply?.GetValueOrDefault("status") == "success")
                NewUserCohortController.Instance.ApplyServerResponse(Player.UniqueID!, reply);
            else Log.Error("loadNewUserCohort: " + WithoutId(text));
        });
    }

    /// <summary>Which advertisement has brought the player? The server keeps that with their settings.</summary>
    public Steps LoadServerAttribution()
    {
        var call = Optional(Buckets.Settings.LoadCall(Player.UniqueID ?? "")) with
        {
            Called = "loadServerAttribution", IsUnheard = true,
        };
        return Send(call, Success(call, AttributionManager.Instance.ApplyServerAttribution, refused: Ignore));
    }

    /// <summary>What the offers hold, and much else.</summary>
    public Steps GetEventConfigData()
    {
        var call = new WebCall("getEventConfigs", "{}") { WhileLocked = true };
        return Send(call, Success(call, reply => Player.EventConfigData.SetEvents(
            JsonConvert.DeserializeObject<List<Dictionary<string, ZimoDynamoDBDocument>>>(reply["configs"])!),
            refused: Ignore));
    }

    private static WebCall Optional(WebCall call) =>
        call with { Locks = false, IsOptional = true, Complain = Whisper };

    private static void Whisper(string line) => DebugLogger.Log(LoggingTopic.Backend, line);
}
