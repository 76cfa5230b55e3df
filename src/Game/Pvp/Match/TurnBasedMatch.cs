namespace Zimoweave;

/// <summary>
/// The turns of a match that several play on one record of the live tree. Each tells the others what they do, and
/// watches whose turn it is; what a move is, a subclass knows.
/// </summary>
public abstract partial class TurnBasedMatch : Owner
{
    /// <summary>Whose turn it is, and who is there: over with the match. Cells and points come in for longer.</summary>
    private sealed class Round : Owner;

    /// <summary>The nodes of one player.</summary>
    private sealed class Nodes(Owner match, Owner round, string path)
    {
        public readonly RealtimeDbItem<int?> Score = match.Own(new RealtimeDbItem<int?>(path + "/score"));
        public readonly RealtimeDbItem<Dictionary<string, bool>> SolvedTiles =
            match.Own(new RealtimeDbItem<Dictionary<string, bool>>(path + "/solvedTiles"));
        public readonly RealtimeDbItem<List<Dictionary<string, string>>> SpecialMoves =
            match.Own(new RealtimeDbItem<List<Dictionary<string, string>>>(path + "/specialMoves"));
        public readonly RealtimeDbItem<bool?> InMatch = round.Own(new RealtimeDbItem<bool?>(path + "/isInMatch"));
        public readonly RealtimeDbItem<bool?> Online = round.Own(new RealtimeDbItem<bool?>(path + "/isOnline"));
    }

    private Nodes[] players = [];
    private Round round = null!;

    // ---- what the match is about
    protected abstract int TimeForTurn { get; }
    protected abstract int MovesInTurn { get; }
    protected abstract string MatchPath { get; }
    /// <summary>So many seconds somebody may be offline.</summary>
    protected abstract int DisconnectTimeout { get; }
    public MatchModel MatchData { get; }
    public int MyIndex { get; }

    public bool IsMatchInProgress { get; protected set; }
    public bool IsMatchCompleted { get; protected set; }
    public bool IsMyTurn => MatchData.playerTurnIndex == MyIndex;

    protected TurnBasedMatch(MatchModel match)
    {
        (MatchData, MyIndex, IsFirstMove) = (match, match.GetMyIndex(), match.playerTurnIndex == -1);
        TimeLeft = TimeForTurn;
        moves = [.. match.players.Select(_ => 0)];
    }

    // ---- what a match answers
    protected abstract void OnMyTurnStart();
    protected abstract void OnMyTurnEnd(bool timeRunOut);
    protected abstract void OnOtherPlayerTurnStart();
    protected abstract void OnOtherPlayerTileSolved(int playerIndex, Vector2Int cell, bool correct);
    protected abstract void OnOtherPlayerSpecialMove(Consumable booster, List<Vector2Int> cells);
    protected abstract void OnOpponentScoreChange(int playerIndex, int score);
    protected abstract void PlayerConnectionChanged(int playerIndex, bool isOnline);
    protected abstract void OnConnectionChange(bool connected);
    /// <summary>Somebody has left the match: maybe this player, as the others see it.</summary>
    protected abstract void OnPlayerQuitMatch(int index);
    /// <summary>The other one has finished, and cleared the match away.</summary>
    protected abstract void OnMatchGone();

    // ---- begin and end
    protected void MatchReadyToPlay()
    {
        IsMatchInProgress = App.Current.IsShared = true;
        round = Own(new Round());
        SetupMoveListener();
        RealtimeDatabaseController.Instance.AddStableConnectionChangeListener(round, OnConnectionChanged);
        round.Listen(RealtimeDatabaseController.Instance.Tree.Reopened, SayAgain);
    }

    private void SetupMoveListener()
    {
        players = [.. MatchData.players.Select((_, i) => new Nodes(this, round, $"{MatchPath}/players/{i}"))];
        foreach (var (i, nodes) in players.Index())
        {
            if (i != MyIndex)
            {
                nodes.SolvedTiles.AddValueChangeListener(cells => OnOtherPlayerTilesSolved(i, cells ?? []));
                nodes.SpecialMoves.AddValueChangeListener(fired => OnOtherPlayerSpecialMoves(i, fired ?? []));
                nodes.Score.AddValueChangeListener(score => OnPlayerScoreChange(i, score));
            }
            nodes.Online.AddValueChangeListener(isOnline => OnPlayerConnectionChange(i, isOnline));
            nodes.InMatch.AddValueChangeListener(isInMatch => OnPlayerPresenceChange(i, isInMatch));
        }
        players[MyIndex].Online.SetValueOnDisconnect(false);
        SetupTurns();
    }

    protected virtual void ExitMatch(bool matchCompleted)
    {
        (IsMatchInProgress, IsMatchCompleted, App.Current.IsShared) = (false, matchCompleted, false);
        turnTimeout?.End();
        round.End();
    }

    /// <summary>
    /// Who has seen a match to its end clears it away. Who closes the window before that says so: what was left for the
    /// end of the line goes with the match.
    /// </summary>
    protected override void OnEnd()
    {
        if (IsMatchInProgress)
        {
            if (players.Length > 0) players[MyIndex].Online.SetValue(false);
            ExitMatch(false);
        }
        base.OnEnd();
        if (IsMatchCompleted && players.Length > 0) new RealtimeDbItem<MatchModel>(MatchPath).DeleteItem();
    }
}
