using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>A player's entry in the queue for a match.</summary>
public sealed class LobbyData
{
    public string uniqueId = "";
    /// <summary>The match that this player was put into; empty while they wait.</summary>
    public string matchId = "";
    public string? categoryOrder = "";
    public JToken? lobbyEnterTime = LiveValue.ServerTime;
    /// <summary>
    /// Set only for the player who has to create the match: the ids of all its players, in the order of their turns.
    /// </summary>
    public List<string>? otherPlayers;
}

/// <summary>
/// Searches for an opponent. The player waits in a queue until the server has put together a match, and then both
/// players confirm it. If somebody doesn't confirm in time, the match is deleted, and the player waits again.
/// </summary>
public sealed class PvpLobby(PlayerInfo myInfo, string matchesRootPath, string? categoryOrder) : Owner
{
    private const float ConfirmTimeout = 5;

    /// <summary>Owns the listeners of one stage of the search: waiting in the queue, or confirming a match.</summary>
    private sealed class SearchStage : Owner;

    private SearchStage? waiting, confirming;
    private string levelName = "";
    private string? myLobbyKey;
    private MatchModel? match;

    public Action? OnQueueEntered, OnMatchCreated;
    public Action<string, MatchModel>? OnMatchReady;
    /// <summary>Called when the search has failed, with the text key of the reason.</summary>
    public Action<string>? OnError;

    private string QueuePath => matchesRootPath + "_queue";

    /// <param name="levelName">The board that is played if this player creates the match.</param>
    public void EnterLobby(string levelName)
    {
        this.levelName = levelName;
        EnterMatchQueue();
    }

    // ---- in the queue
    private void EnterMatchQueue()
    {
        var stage = Own(new SearchStage());
        waiting = stage;
        RealtimeDatabaseController.Instance.AddStableConnectionChangeListener(stage, ConnectionChanged);
        stage.Listen(App.Current.Hidden, () => OnError?.Invoke("clash_focus_lost"));
        var me = new LobbyData { uniqueId = myInfo.uniqueId!, categoryOrder = categoryOrder };
        stage.Own(new RealtimeDbItem<LobbyData>(QueuePath)).AddAsChildWithUniqueKey(me, key =>
        {
            if (stage.Ended) new RealtimeDbItem<LobbyData>($"{QueuePath}/{key}").DeleteItem();
            else OnEnteredInQueue(key);
        });
    }

    private void OnEnteredInQueue(string key)
    {
        myLobbyKey = key;
        var entry = waiting!.Own(new RealtimeDbItem<LobbyData>($"{QueuePath}/{key}"));
        entry.AddValueChangeListener(OnMyEntryChanged);
        entry.DestroyOnDisconnect();
        OnQueueEntered?.Invoke();
    }

    private void OnMyEntryChanged(LobbyData? entry)
    {
        if (entry == null) OnError?.Invoke("clash_connection_problem");
        else if (entry.matchId != "") OnOpponentFound(entry);
    }

    private void ConnectionChanged(bool connected)
    {
        if (!connected) OnError?.Invoke("clash_connection_problem");
    }

    /// <summary>Leaves the queue, and the match that is being confirmed.</summary>
    private void Leave()
    {
        waiting?.End();
        confirming?.End();
        if (myLobbyKey != null) new RealtimeDbItem<LobbyData>($"{QueuePath}/{myLobbyKey}").DeleteItem();
        myLobbyKey = null;
    }

    protected override void OnEnd()
    {
        Leave();
        base.OnEnd();
    }

    // ---- the match
    private void OnOpponentFound(LobbyData entry)
    {
        OnMatchCreated?.Invoke();
        Leave();
        match = null;
        confirming = Own(new SearchStage());
        string path = $"{matchesRootPath}/{entry.matchId}";
        var matchDB = confirming.Own(new RealtimeDbItem<MatchModel>(path));
        if (entry.otherPlayers != null) matchDB.SetValue(MakeMatch(entry.otherPlayers));
        matchDB.AddValueChangeListener(value => ConfirmMatch(entry.matchId, path, value));
        confirming.Start(ConfirmationTimeout(matchDB));
    }

    private MatchModel MakeMatch(List<string> ids) => new()
    {
        levelName = levelName,
        players = [.. ids.Select(id => id == myInfo.uniqueId ? Me(new()) : new() { info = new() { uniqueId = id } })],
    };

    private PlayerMatchData Me(PlayerMatchData data)
    {
        data.info = myInfo;
        data.isInMatch = true;
        data.isOnline = true;
        return data;
    }

    /// <summary>
    /// Confirms the match, and starts it when both players have confirmed. A match that can't be played is ignored.
    /// </summary>
    private void ConfirmMatch(string id, string path, MatchModel? value)
    {
        match = value is { CanBePlayed: true } ? value : null;
        if (match?.GetMyData() is not { } me) return;
        if (!me.isInMatch)
            new RealtimeDbItem<PlayerMatchData>($"{path}/players/{match.GetMyIndex()}").SetValue(Me(me));
        else if (match.players.TrueForAll(player => player.isInMatch))
        {
            Leave();
            OnMatchReady?.Invoke(id, match);
        }
    }

    private Steps ConfirmationTimeout(RealtimeDbItem<MatchModel> matchDB)
    {
        yield return Wait.RealSeconds(ConfirmTimeout);
        if (match != null) matchDB.DeleteItem();
        Leave();
        EnterMatchQueue();
    }
}
