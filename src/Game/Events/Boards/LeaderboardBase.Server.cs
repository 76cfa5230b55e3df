using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The way of a board to the server and back.</summary>
public abstract class LeaderboardBase : SaveData
{
    /// <summary>Nobody looks at more, whatever a configuration says.</summary>
    public const int MostPlayers = 200;

    /// <summary>The run for which the server has answered, and when it did so last.</summary>
    public int loadedVersion = -1;
    public DateTime loadedAt;
    /// <summary>The run that the server has ended before its time.</summary>
    public int endedVersion = int.MinValue;
    public int Category;
    private bool isJoining;
    private readonly List<Action<bool>> asked = [];

    protected static MyPlayer Me => Player;
    private static EventProgressData History => SaveSystem.GetData<EventProgressData>();

    // ---- of which run it is
    public abstract EventName GetEventName { get; }
    public abstract int GetVersion { get; }
    /// <summary>None until the server has given the player a place.</summary>
    public abstract string GetLeaderboardId { get; protected set; }
    /// <summary>Players of like strength meet on a board.</summary>
    public virtual int GetCategory { get => Category; protected set => Category = value; }
    public abstract DateTime GetEndTime { get; }
    public abstract int GetMaxPlayers { get; }
    public abstract int GetPlayerScore { get; }
    protected abstract string PlayerEntry { get; }

    public abstract IReadOnlyList<Standing> Standings { get; }
    public abstract int GetPlayerRank();
    protected abstract void Merge(Dictionary<string, string> players);

    /// <summary>The player is on a board, and not yet done with it.</summary>
    public virtual bool HasPlace => GetLeaderboardId != "";
    public bool IsEnded => endedVersion == GetVersion;
    /// <summary>The server has answered after the end: nobody's score changes any more.</summary>
    public virtual bool IsFinal =>
        GetLeaderboardId != "" && loadedVersion == GetVersion && (loadedAt > GetEndTime || IsEnded);

    /// <summary>Takes over who is on the board.</summary>
    public void FromDatabaseFormat(Dictionary<string, string> reply)
    {
        if (reply.TryGetValue("players", out string? text)
            && JsonConvert.DeserializeObject<Dictionary<string, string>>(text) is { } players) Merge(players);
    }

    /// <summary>Takes a place on a board, or tells the score of the one that is held.</summary>
    public virtual Steps UpdateLeaderboard()
    {
        while (isJoining) yield return null;                            // else two who ask at once get two places
        if (!Util.IsInternetEnabled) yield break;
        var web = WebServiceController.Instance;
        int version = GetVersion;
        isJoining = GetLeaderboardId == "";
        yield return web.Start(isJoining ? Join(web, version)
            : web.UpdateLeaderboards($"{GetEventName}", GetLeaderboardId, GetEndTime, PlayerEntry,
                reply => Take(reply, version), Forget));
        isJoining = false;
    }

    /// <summary>A prize is due: is this how it ended? Who asks meanwhile hears the same answer.</summary>
    public void AskForFinalOrder(Action<bool> answer)
    {
        asked.Add(answer);
        if (asked.Count > 1) return;
        WebServiceController.Instance.Request(UpdateLeaderboard(), () =>
        {
            Action<bool>[] waiting = [.. asked];
            asked.Clear();
            foreach (var hears in waiting) Log.Guard(() => hears(IsFinal), this);
        });
    }

    /// <summary>A board that is gone has no place for the player: the next call asks for another.</summary>
    private void Forget()
    {
        Log.Warn($"{GetEventName}: the board is gone");
        GetLeaderboardId = "";
    }

    private Steps Join(WebServiceController web, int version)
    {
        var matchmaking = MatchmakingConfig.Active;
        GetCategory = matchmaking?.ResolveBucket(GetEventName, History.GetBucketingScore(GetEventName)) ?? GetCategory;
        string? order = History.IsWaitingToJoinMatchmaking(GetEventName, version) ? null
            : matchmaking?.GetCategoryOrder(GetEventName, GetCategory);
        return web.GetLeaderboards($"{GetEventName}", version, GetCategory, GetEndTime, GetMaxPlayers, PlayerEntry,
            null, order, reply => Take(reply, version));
    }

    private void Take(Dictionary<string, string> reply, int version)
    {
        if (GetVersion != version) return;                              // another run has begun meanwhile
        FromDatabaseFormat(reply);
        (loadedVersion, loadedAt) = (version, Util.DateUtcNow);
        if (reply.ContainsKey("ended")) endedVersion = version;
        Save();
        if (!reply.TryGetValue("leaderboardId", out string? id) || id == GetLeaderboardId) return;
        bool isFirst = GetLeaderboardId == "";
        GetLeaderboardId = id;
        if (isFirst) OnJoined(reply);
    }

    /// <summary>The server has given the player a place.</summary>
    protected virtual void OnJoined(Dictionary<string, string> reply) => Tell("start", GetPlayerScore, "first enter");

    // ---- what analytics hears
    protected sealed record Report(string Name, string Step, int Points, int Rank, string Context);

    /// <summary>Some events are called otherwise there, or count in another way.</summary>
    protected virtual Report Adapt(Report usual) => usual;

    public void TellEnd() => Tell("finish", GetPlayerScore, "ended event");

    public void Tell(string step, int points, string context)
    {
        var told = Adapt(new($"{GetEventName}", step, points, GetPlayerRank(), context));
        bool isMatched = MatchmakingConfig.Active?.IsActiveFor(GetEventName) == true;
        new LeaderboardChangeEvent(told.Name, GetVersion, step, told.Points, GetPlayerScore, told.Rank,
            GetCategory + (isMatched ? 1 : 0), GetLeaderboardId, told.Context,
            bucketingScore: History.ScoreToTell(GetEventName, atEnd: step == "finish")).Send();
    }
}
