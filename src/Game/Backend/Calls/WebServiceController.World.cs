using Newtonsoft.Json;

namespace Zimoweave;

// Calls for what all players share: settings, live events and leaderboards.
public sealed partial class WebServiceController
{
    private static string GameVersion => $"{Util.ParseVersionString(Util.GetAppVersion)}";

    /// <summary>Loads the settings that apply to all players. Without a reply, the last ones stay in use.</summary>
    public Steps GetConfig()
    {
        bool isAnswered = false;
        yield return Start(Send(new("settings", Body: null) { IgnoresLock = true, IsAnonymous = true }, text =>
        {
            isAnswered = true;
            ServerSettings.Apply(JsonConvert.DeserializeObject<Dictionary<string, string>>(text) ?? []);
        }));
        if (!isAnswered) ForcedUpdate.Instance.LoadCachedForcedUpdateSettings();
    }

    public Steps GetLiveEvents()
    {
        var call = new WebCall("liveEvents", ("id", Player.UniqueID), ("userGameVersion", GameVersion),
            ("platform", Util.GetDeviceHandle)) { IgnoresLock = true };
        if (CheckCanSend(call)) Log.Info($"{GameVersion} GAME VERSION");
        return SendAndApply(call, reply => EventsManager.Instance.SetEvents(
            JsonConvert.DeserializeObject<Dictionary<string, List<string>>>(reply["events"])!), onRefused: Ignore);
    }

    /// <summary>Asks for a place on a leaderboard.</summary>
    public Steps GetLeaderboards(
        string type, int version, int category, DateTime endTime, int maxPlayers, string entry, string? id,
        string? categoryOrder, Action<Dictionary<string, string>> apply)
    {
        if (string.IsNullOrEmpty(categoryOrder)) categoryOrder = $"{category}";
        var call = new WebCall("getLeaderboards", ("leaderboardId", id), ("eventType", type),
            ("eventVersion", $"{version}"), ("category", $"{category}"), ("categoryOrder", categoryOrder),
            ("allowCreate", "true"), ("uniqueId", Player.UniqueID), ("maxPlayers", $"{maxPlayers}"),
            ("endTime", endTime.ToString("o")), ("player", entry))
        {
            IgnoresLock = true, Timeout = 20, LogsBadReply = true,
        };
        return Send(call, text =>
        {
            var read = OnSuccess(call, Apply, onRefused: _ => Log.Error("Online save error: " + RedactId(text)));
            read(text);
        });

        void Apply(Dictionary<string, string> reply)
        {
            apply(reply);
            LogDebug("Leaderboard set successful!");
        }
    }

    /// <summary>Sends the player's score to their leaderboard.</summary>
    /// <param name="onLost">Called if the server has lost the leaderboard.</param>
    public Steps UpdateLeaderboards(
        string type, string id, DateTime endTime, string entry, Action<Dictionary<string, string>> apply,
        Action? onLost = null)
    {
        var call = new WebCall("updateLeaderboards", ("leaderboardId", id), ("uniqueId", Player.UniqueID),
            ("endTime", endTime.ToString("o")), ("player", entry)) { IgnoresLock = true, LogsBadReply = true };
        return Send(call, text =>
        {
            var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
            if (onLost != null && reply?.GetValueOrDefault("status") == "no such board")
            {
                onLost();
                return;
            }
            var read = OnSuccess(call, apply,
                onRefused: _ => Log.Error($"Online save error ({type} leaderboard): {RedactId(text)}"));
            read(text);
        });
    }

    /// <summary>
    /// Called at the start. Updates every leaderboard on which the player has a place, and asks for a place where
    /// points were won while the server didn't answer.
    /// </summary>
    public Steps UpdateCompetitiveData()
    {
        if (!Lottery.Ended) Request(SyncLotteryData());
        var rankedEvents = EventsManager.Instance.All.OfType<IRankedEvent>().Where(HasPlaceOrPoints);
        yield return Start(RunParallel([.. rankedEvents.Select(ranked => ranked.Leaderboard.UpdateLeaderboard())]));
    }

    private static bool HasPlaceOrPoints(IRankedEvent ranked) => ranked.Leaderboard.HasPlace
        || ranked is LiveEvent { State: EventState.InProgress } && ranked.Leaderboard.GetPlayerScore > 0;
}
