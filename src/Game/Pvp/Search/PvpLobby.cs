using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>A player's entry in the queue for a match.</summary>
public sealed class LobbyData
{
    public string uniqueId = "";
    /// <summary>The match that this player was put into; empty while they wait.</summary>
    public string matchId = "";
    /// <summary>The numbers of the categories in which the server looks for an opponent of similar strength.</summary>
    public string? categoryOrder = "";
    public JToken? lobbyEnterTime = RealtimeValue.ServerTime;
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
    /// <summary>How long both players may take to confirm the match, in seconds.</summary>
    private const float ConfirmTimeout = 5;

    /// <summary>Owns the listeners of one stage of the search: waiting in the queue, or confirming a match.</summary>
    private sealed class SearchStage : Owner;

    private SearchStage? waitingStage, confirmingStage;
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
        waitingStage = stage;
        RealtimeDatabaseController.Instance.AddStableConnectionChangeListener(stage, ConnectionChanged);
        stage.Listen(App.Current.Hidden, () => OnError?.Invoke("clash_focus_lost"));
        var myEntry = new LobbyData { uniqueId = myInfo.uniqueId!, categoryOrder = categoryOrder };
        stage.Own(new RealtimeDbItem<LobbyData>(QueuePath)).AddAsChildWithUniqueKey(myEntry, key =>
        {
            if (stage.Ended) new RealtimeDbItem<LobbyData>($"{QueuePath}/{key}").DeleteItem();
            else OnEnteredInQueue(key);
        });
    }

    private void OnEnteredInQueue(string key)
    {
        myLobbyKey = key;
        var entry = waitingStage!.Own(new RealtimeDbItem<LobbyData>($"{QueuePath}/{key}"));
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
        waitingStage?.End();
        confirmingStage?.End();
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
        confirmingStage = Own(new SearchStage());
        string path = $"{matchesRootPath}/{entry.matchId}";
        var matchDB = confirmingStage.Own(new RealtimeDbItem<MatchModel>(path));
        if (entry.otherPlayers != null) matchDB.SetValue(MakeMatch(entry.otherPlayers));
        matchDB.AddValueChangeListener(value => ConfirmMatch(entry.matchId, path, value));
        confirmingStage.Start(ConfirmationTimeout(matchDB));
    }

    private MatchModel MakeMatch(List<string> playerIds) => new()
    {
        levelName = levelName, players = [.. playerIds.Select(MakePlayer)],
    };

    /// <summary>Returns a player's part of the match. The other player fills in theirs when they confirm it.</summary>
    private PlayerMatchData MakePlayer(string id) =>
        id == myInfo.uniqueId ? AddMyData(new()) : new() { info = new() { uniqueId = id } };

    private PlayerMatchData AddMyData(PlayerMatchData data)
    {
        data.info = myInfo;
        data.isInMatch = true;
        data.isOnline = true;
        return data;
    }

    /// <summary>
    /// Confirms the match, and starts it when both players have confirmed. A match that can't be played is ignored.
    /// </summary>
    private void ConfirmMatch(string matchId, string path, MatchModel? newMatch)
    {
        match = newMatch is { CanBePlayed: true } ? newMatch : null;
        if (match?.GetMyData() is not { } myData) return;
        if (!myData.isInMatch)
            new RealtimeDbItem<PlayerMatchData>($"{path}/players/{match.GetMyIndex()}").SetValue(AddMyData(myData));
        else if (match.players.TrueForAll(player => player.isInMatch))
        {
            Leave();
            OnMatchReady?.Invoke(matchId, match);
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
