using Newtonsoft.Json;

namespace Zimoweave;

// What goes on for everybody: settings, live events, boards.
public sealed partial class WebServiceController
{
    private static string GameVersion => $"{Util.ParseVersionString(Util.GetAppVersion)}";

    /// <summary>The settings that hold for everybody. Without an answer the last ones stay.</summary>
    public Steps GetConfig()
    {
        bool isAnswered = false;
        yield return Start(Send(new("settings", Text: null) { WhileLocked = true, WithoutId = true }, text =>
        {
            isAnswered = true;
            ServerSettings.Apply(JsonConvert.DeserializeObject<Dictionary<string, string>>(text) ?? []);
        }));
        if (!isAnswered) ForcedUpdate.Instance.LoadCachedForcedUpdateSettings();
    }

    public Steps GetLiveEvents()
    {
        var call = new WebCall("liveEvents", ("id", Player.UniqueID), ("userGameVersion", GameVersion),
            ("platform", Util.GetDeviceHandle)) { WhileLocked = true };
        if (MayGo(call)) Log.Info($"{GameVersion} GAME VERSION");
        return Send(call, Success(call, reply => EventsManager.Instance.SetEvents(
            JsonConvert.DeserializeObject<Dictionary<string, List<string>>>(reply["events"])!), refused: Ignore));
    }

    /// <summary>Takes a place on a board.</summary>
    public Steps GetLeaderboards(
        string type, int version, int category, DateTime end, int players, string entry, string? id, string? order,
        Action<Dictionary<string, string>> apply)
    {
        var call = new WebCall("getLeaderboards", ("leaderboardId", id), ("eventType", type),
            ("eventVersion", $"{version}"), ("category", $"{category}"),
            ("categoryOrder", order is { Length: > 0 } ? order : $"{category}"), ("allowCreate", "true"),
            ("uniqueId", Player.UniqueID), ("maxPlayers", $"{players}"), ("endTime", end.ToString("o")),
            ("player", entry)) { WhileLocked = true, Timeout = 20, IsQuoted = true };
        return Send(call, text => Success(call, reply =>
        {
            apply(reply);
            DebugLogger.Log(LoggingTopic.Backend, "Leaderboard set successful!");
        }, refused: _ => Log.Error("Online save error: " + WithoutId(text)))(text));
    }

    /// <summary>Tells the score of the place that is held.</summary>
    /// <param name="gone">The server has lost the board.</param>
    public Steps UpdateLeaderboards(
        string type, string id, DateTime end, string entry, Action<Dictionary<string, string>> apply,
        Action? gone = null)
    {
        var call = new WebCall("updateLeaderboards", ("leaderboardId", id), ("uniqueId", Player.UniqueID),
            ("endTime", end.ToString("o")), ("player", entry)) { WhileLocked = true, IsQuoted = true };
        return Send(call, text =>
        {
            var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
            if (gone != null && reply?.GetValueOrDefault("status") == "no such board") gone();
            else Success(call, apply,
                refused: _ => Log.Error($"Online save error ({type} leaderboard): {WithoutId(text)}"))(text);
        });
    }

    /// <summary>
    /// At the start: every board with a place for the player hears of them, and tells of the others. Points that were
    /// won while nobody answered get a place now.
    /// </summary>
    public Steps UpdateCompetitiveData()
    {
        var boards = EventsManager.Instance.All.OfType<IRanked>().Where(one => one.Board.HasPlace
            || one is LiveEvent { State: EventState.InProgress } && one.Board.GetPlayerScore > 0);
        if (!Lottery.Ended) Request(SyncLotteryData());
        yield return Start(RunParallel([.. boards.Select(one => one.Board.UpdateLeaderboard())]));
    }
}
