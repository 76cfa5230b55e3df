namespace Zimoweave;

// Whose turn it is. The player whose turn it is confirms it, and passes it on. If that doesn't happen in time, another
// player's game passes the turn on.
public abstract partial class TurnBasedMatch
{
    /// <summary>How long the others wait for a turn to be confirmed or passed on, in seconds.</summary>
    private const float ReplyTimeout = 5;
    /// <summary>Stands for a time that isn't set.</summary>
    private const double NoTime = double.MinValue;

    private RealtimeDbItem<int?> playerTurnDb = null!;
    private RealtimeDbItem<bool?> turnConfirmedDb = null!;
    private Routine? turnTimeout;
    /// <summary>When the turn's time is up.</summary>
    private double turnEndTime = NoTime;
    /// <summary>True if this player's turn is over, and only has to be passed on.</summary>
    private bool isEnding;

    /// <summary>The moves made in this turn, by player.</summary>
    protected readonly int[] moves;
    protected int MyMovesMade => moves[MyIndex];
    /// <summary>True during the first turn of a new match.</summary>
    protected bool IsFirstMove { get; private set; }
    /// <summary>True while a booster is at work: the turn's time can't run out then.</summary>
    protected bool pauseMoveTimer;
    /// <summary>True while earlier moves are still being shown: no turn begins until they are done.</summary>
    protected abstract bool IsBusy { get; }
    /// <summary>Seconds left in the turn.</summary>
    public float TimeLeft { get; private set; }

    private int NextPlayerIndex => (MatchData.playerTurnIndex + 1) % MatchData.players.Count;

    private void SetupTurns()
    {
        // The confirmation comes first, because a change of the turn is judged by it.
        turnConfirmedDb = listeners.Own(new RealtimeDbItem<bool?>(MatchPath + "/turnConfirmed"));
        turnConfirmedDb.AddValueChangeListener(
            confirmed => MatchData.turnConfirmed = confirmed ?? MatchData.turnConfirmed);
        playerTurnDb = listeners.Own(new RealtimeDbItem<int?>(MatchPath + "/playerTurnIndex"));
        playerTurnDb.AddValueChangeListener(PlayerTurnChange);
    }

    private void PlayerTurnChange(int? value)
    {
        if (value is not { } playerIndex)
        {
            OnMatchGone();
            return;
        }
        if (playerIndex == -1)  // nobody has played yet, so the first player begins
        {
            playerTurnDb.SetValueTransaction(-1, 0);
            return;
        }
        if (playerIndex < 0 || playerIndex >= moves.Length || playerIndex == MatchData.playerTurnIndex) return;
        // Nobody has confirmed a new turn yet. If this player's turn is confirmed, it is the one that the player has
        // already passed on, and that message was lost; or the player has just returned to the match (-1).
        bool isMessageLost = playerIndex == MyIndex && MatchData is { turnConfirmed: true, playerTurnIndex: not -1 };
        if (isMessageLost) SetTurnOnNextPlayer();
        else BeginTurn(playerIndex);
    }

    private void BeginTurn(int playerIndex)
    {
        if (MatchData.playerTurnIndex != -1) IsFirstMove = false;
        MatchData.playerTurnIndex = playerIndex;
        turnEndTime = NoTime;
        isEnding = false;
        arePointsDue = false;
        if (!IsFirstMove) moves[playerIndex] = 0;  // the first turn begins with one move used up
        if (!IsMyTurn)  // otherwise OnMyTurnStart follows when the opponent's last moves have been shown
        {
            TimeLeft = TimeForTurn;
            OnOtherPlayerTurnStart();
        }
        WatchTurn();
    }

    private void WatchTurn()
    {
        turnTimeout?.End();
        turnTimeout = listeners.Start(TurnTimeout());
    }

    /// <summary>
    /// Continues after a broken connection. Meanwhile the turn may have been passed on, even back to the same player.
    /// </summary>
    private void ResumeTurn()
    {
        if (MatchData.playerTurnIndex == -1) return;
        // When this player's time is up, the others wait for ReplyTimeout before they pass the turn on.
        bool wasPassedOn = IsMyTurn && turnEndTime != NoTime && App.Current.RealTime > turnEndTime + ReplyTimeout;
        if (!wasPassedOn)
        {
            if (!IsMyTurn) turnEndTime = NoTime;  // this may be a new turn, which has its full time
            WatchTurn();
            return;
        }
        TimeLeft = 0;
        OnMyTurnEnd(timeRunOut: true);
        if (!IsMatchInProgress) return;
        IsFirstMove = false;
        MatchData.playerTurnIndex = -1;  // any turn that the server names is a new one
        playerTurnDb.GetValue(playerIndex =>
        {
            if (IsMatchInProgress) PlayerTurnChange(playerIndex);
        });
    }

    /// <summary>
    /// Waits until the turn is confirmed, runs its clock, and passes the turn on when the time is up. After a broken
    /// connection this starts anew, but this player's turn keeps its time if it had begun.
    /// </summary>
    private Steps TurnTimeout()
    {
        yield return Wait.Until(() => !IsBusy);
        if (IsMyTurn) turnConfirmedDb.SetValue(true);
        if (turnEndTime == NoTime)
        {
            if (!IsMyTurn) yield return listeners.Start(WaitForServer());
            yield return Wait.Until(() => MatchData.turnConfirmed, ReplyTimeout);
            if (!MatchData.turnConfirmed)
            {
                playerNodes[MatchData.playerTurnIndex].Online.SetValue(false);
                PassTurnForOther();
                yield break;
            }
            turnEndTime = App.Current.RealTime + TimeForTurn;
            if (IsMyTurn) OnMyTurnStart();
        }
        while (pauseMoveTimer || App.Current.RealTime < turnEndTime)
        {
            TimeLeft = (float)Math.Max(0, turnEndTime - App.Current.RealTime);
            yield return null;
        }
        TimeLeft = 0;
        if (IsMyTurn && !isEnding) EndMyTurn(timeRunOut: true);
        if (IsMyTurn) yield break;
        yield return Wait.RealSeconds(ReplyTimeout);
        PassTurnForOther();
    }

    /// <summary>
    /// Waits for an answer from the server: before that, the other player can't have heard of the turn either.
    /// </summary>
    private Steps WaitForServer()
    {
        bool hasAnswered = false;
        playerTurnDb.GetValue(_ => hasAnswered = true);
        yield return Wait.Until(() => hasAnswered);
    }

    /// <summary>
    /// Passes the turn on in place of a player who doesn't answer. If several games do so, only the first one counts.
    /// </summary>
    private void PassTurnForOther()
    {
        turnConfirmedDb.SetValue(false);
        playerTurnDb.SetValueTransaction(MatchData.playerTurnIndex, NextPlayerIndex);
    }

    // ---- this player's turn
    /// <summary>Counts a move, and ends the turn after the last one.</summary>
    protected void MoveMade()
    {
        if (!IsMyTurn) return;
        moves[MyIndex]++;
        if (moves[MyIndex] >= MovesInTurn) EndMyTurn();
    }

    protected void EndMyTurn() => EndMyTurn(timeRunOut: false);

    private void EndMyTurn(bool timeRunOut)
    {
        if (!IsMyTurn || isEnding) return;
        isEnding = true;
        if (timeRunOut) FinishMyTurn(true);
        else Start(EndMyTurnCorutine());
    }

    /// <summary>
    /// Passes the turn on at the end of the frame, because everything that happens in this frame still belongs to the
    /// turn.
    /// </summary>
    private Steps EndMyTurnCorutine()
    {
        yield return Wait.Layout;
        FinishMyTurn(false);
    }

    private void FinishMyTurn(bool timeRunOut)
    {
        OnMyTurnEnd(timeRunOut);
        if (IsMatchInProgress) SetTurnOnNextPlayer();
    }

    private void SetTurnOnNextPlayer()
    {
        turnConfirmedDb.SetValue(false);
        playerTurnDb.SetValue((MyIndex + 1) % MatchData.players.Count);
    }
}
