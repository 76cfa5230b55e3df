namespace Zimoweave;

/// <summary>
/// The turns of a match that several players share through one record of the realtime database. Each player's game
/// writes its moves there, and watches whose turn it is. Subclasses define what a move is.
/// </summary>
public abstract partial class TurnBasedMatch : Owner
{
    /// <summary>
    /// Owns the listeners for turns and for who is online, which end with the match. Cells and points are received for
    /// longer.
    /// </summary>
    private sealed class MatchListeners : Owner;

    /// <summary>One player's nodes in the realtime database.</summary>
    private sealed class PlayerNodes(Owner match, Owner listeners, string path)
    {
        public readonly RealtimeDbItem<int?> Score = match.Own(new RealtimeDbItem<int?>(path + "/score"));
        public readonly RealtimeDbItem<Dictionary<string, bool>> SolvedTiles =
            match.Own(new RealtimeDbItem<Dictionary<string, bool>>(path + "/solvedTiles"));
        public readonly RealtimeDbItem<List<Dictionary<string, string>>> SpecialMoves =
            match.Own(new RealtimeDbItem<List<Dictionary<string, string>>>(path + "/specialMoves"));
        public readonly RealtimeDbItem<bool?> InMatch = listeners.Own(new RealtimeDbItem<bool?>(path + "/isInMatch"));
        public readonly RealtimeDbItem<bool?> Online = listeners.Own(new RealtimeDbItem<bool?>(path + "/isOnline"));
    }

    private PlayerNodes[] playerNodes = [];
    private MatchListeners listeners = null!;

    // ---- the rules of the match
    /// <summary>The length of a turn, in seconds.</summary>
    protected abstract int TimeForTurn { get; }
    protected abstract int MovesInTurn { get; }
    protected abstract string MatchPath { get; }
    /// <summary>How long a player may be offline before they lose their place, in seconds.</summary>
    protected abstract int DisconnectTimeout { get; }
    public MatchModel MatchData { get; }
    public int MyIndex { get; }

    public bool IsMatchInProgress { get; protected set; }
    /// <summary>True if the record of the match is deleted when this player leaves the scene.</summary>
    public bool IsMatchCompleted { get; protected set; }
    public bool IsMyTurn => MatchData.playerTurnIndex == MyIndex;

    protected TurnBasedMatch(MatchModel match)
    {
        MatchData = match;
        MyIndex = match.GetMyIndex();
        IsFirstMove = match.playerTurnIndex == -1;
        TimeLeft = TimeForTurn;
        moves = [.. match.players.Select(_ => 0)];
    }

    // ---- events that the subclass handles
    protected abstract void OnMyTurnStart();
    protected abstract void OnMyTurnEnd(bool timeRunOut);
    protected abstract void OnOtherPlayerTurnStart();
    /// <summary>
    /// Called when another player has solved a cell. When an interrupted match is restored, this is also called for the
    /// cells of this player.
    /// </summary>
    protected abstract void OnOtherPlayerTileSolved(int playerIndex, Vector2Int cell, bool correct);
    protected abstract void OnOtherPlayerSpecialMove(Consumable booster, List<Vector2Int> cells);
    /// <summary>
    /// Called with another player's new score. When an interrupted match is restored, this is also called for this
    /// player.
    /// </summary>
    protected abstract void OnOpponentScoreChange(int playerIndex, int score);
    /// <summary>Called when a player of the match, perhaps this one, is reported as online or offline.</summary>
    protected abstract void PlayerConnectionChanged(int playerIndex, bool isOnline);
    /// <summary>Called when this player's own connection becomes stable or unstable.</summary>
    protected abstract void OnConnectionChange(bool connected);
    /// <summary>
    /// Called when a player has left the match. This may be the player of this game, if the others have taken them out.
    /// </summary>
    protected abstract void OnPlayerQuitMatch(int playerIndex);
    /// <summary>Called when the other player has finished the match and deleted its record.</summary>
    protected abstract void OnMatchGone();

    // ---- begin and end
    protected void MatchReadyToPlay()
    {
        IsMatchInProgress = true;
        App.Current.RunsWhileHidden = true;
        listeners = Own(new MatchListeners());
        SetupMoveListener();
        RealtimeDatabaseController.Instance.AddStableConnectionChangeListener(listeners, OnConnectionChanged);
        // This outlasts the end of the match, because the last move may have been made offline.
        Listen(RealtimeDatabaseController.Instance.Client.Reopened, ResendMoves);
        // OnConnectionChanged isn't called if the break was short.
        listeners.Listen(RealtimeDatabaseController.Instance.Client.Reopened, ResumeTurn);
    }

    private void SetupMoveListener()
    {
        playerNodes =
            [.. MatchData.players.Select((_, i) => new PlayerNodes(this, listeners, $"{MatchPath}/players/{i}"))];
        foreach (var (i, nodes) in playerNodes.Index())
        {
            if (i != MyIndex)
            {
                nodes.SolvedTiles.AddValueChangeListener(cells => OnOtherPlayerTilesSolved(i, cells ?? []));
                nodes.SpecialMoves.AddValueChangeListener(boosters => OnOtherPlayerSpecialMoves(i, boosters ?? []));
                nodes.Score.AddValueChangeListener(score => OnPlayerScoreChange(i, score));
            }
            nodes.Online.AddValueChangeListener(isOnline => OnPlayerConnectionChange(i, isOnline));
            nodes.InMatch.AddValueChangeListener(isInMatch => OnPlayerPresenceChange(i, isInMatch));
        }
        playerNodes[MyIndex].Online.SetValueOnDisconnect(false);
        SetupTurns();
    }

    protected virtual void ExitMatch(bool matchCompleted)
    {
        IsMatchInProgress = false;
        IsMatchCompleted = matchCompleted;
        App.Current.RunsWhileHidden = false;
        turnTimeout?.End();
        listeners.End();
    }

    /// <summary>
    /// Deletes the match's record if the player has seen the match to its end. If the window is closed earlier, tells
    /// the others that this player is offline: the value left for a disconnect is cancelled with the match.
    /// </summary>
    protected override void OnEnd()
    {
        if (IsMatchInProgress)
        {
            if (playerNodes.Length > 0) playerNodes[MyIndex].Online.SetValue(false);
            ExitMatch(false);
        }
        base.OnEnd();
        if (IsMatchCompleted && playerNodes.Length > 0) new RealtimeDbItem<MatchModel>(MatchPath).DeleteItem();
    }
}
