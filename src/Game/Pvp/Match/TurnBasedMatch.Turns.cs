namespace Zimoweave;

// Whose turn it is. Who has it confirms it, and passes it on; if that doesn't happen, the others take it further.
public abstract partial class TurnBasedMatch
{
    /// <summary>So long they wait for a turn to be confirmed, or to be passed on.</summary>
    private const float Grace = 5;
    private const double Never = double.MinValue;

    private RealtimeDbItem<int?> playerTurnDb = null!;
    private RealtimeDbItem<bool?> turnConfirmedDb = null!;
    private Routine? turnTimeout;
    private double turnEnd = Never, turnGiven = Never;
    private bool isEnding;

    /// <summary>Made in this turn, by player.</summary>
    protected readonly int[] moves;
    protected int MyMovesMade => moves[MyIndex];
    /// <summary>The first turn of a match that has just begun.</summary>
    protected bool IsFirstMove { get; private set; }
    /// <summary>A booster is at work: no turn runs out.</summary>
    protected bool pauseMoveTimer;
    /// <summary>What was done before is still being shown: no turn begins.</summary>
    protected abstract bool IsBusy { get; }
    /// <summary>Seconds left in the turn.</summary>
    public float TimeLeft { get; private set; }

    private int Next => (MatchData.playerTurnIndex + 1) % MatchData.players.Count;

    private void SetupTurns()
    {
        playerTurnDb = round.Own(new RealtimeDbItem<int?>(MatchPath + "/playerTurnIndex"));
        playerTurnDb.AddValueChangeListener(PlayerTurnChange);
        turnConfirmedDb = round.Own(new RealtimeDbItem<bool?>(MatchPath + "/turnConfirmed"));
        turnConfirmedDb.AddValueChangeListener(confirmed =>
        {
            MatchData.turnConfirmed = confirmed ?? MatchData.turnConfirmed;
            if (!IsMyTurn && MatchData.turnConfirmed) turnGiven = Never;
        });
    }

    private void PlayerTurnChange(int? value)
    {
        if (value is not { } turn) OnMatchGone();
        else if (turn == -1) playerTurnDb.SetValueTransaction(-1, 0);
        else if (turn < 0 || turn >= moves.Length || turn == MatchData.playerTurnIndex) return;
        // Nobody has taken the turn that was passed on a moment ago: the keeper hasn't heard of it.
        else if (turn == MyIndex && App.Current.RealTime < turnGiven + TimeForTurn) SetTurnOnNextPlayer();
        else BeginTurn(turn);
    }

    private void BeginTurn(int turn)
    {
        if (MatchData.playerTurnIndex != -1) IsFirstMove = false;
        (MatchData.playerTurnIndex, turnEnd, isEnding) = (turn, Never, false);
        if (!IsFirstMove) moves[turn] = 0;
        if (IsMyTurn) turnGiven = Never;                // the clock stands while the last turn is still being shown
        else
        {
            TimeLeft = TimeForTurn;
            OnOtherPlayerTurnStart();
        }
        WatchTurn();
    }

    private void WatchTurn()
    {
        turnTimeout?.End();
        turnTimeout = round.Start(TurnTimeout());
    }

    /// <summary>After a broken connection it goes on: a turn that had begun is still the same.</summary>
    private Steps TurnTimeout()
    {
        yield return Wait.Until(() => !IsBusy);
        if (IsMyTurn) turnConfirmedDb.SetValue(true);
        if (turnEnd == Never)
        {
            if (!IsMyTurn) yield return round.Start(HearKeeper());
            double late = App.Current.RealTime + Grace;
            yield return Wait.Until(() => MatchData.turnConfirmed || App.Current.RealTime > late);
            if (!MatchData.turnConfirmed)
            {
                players[MatchData.playerTurnIndex].Online.SetValue(false);
                TakeTurnFurther();
                yield break;
            }
            turnEnd = App.Current.RealTime + TimeForTurn;
            if (IsMyTurn) OnMyTurnStart();
        }
        while (pauseMoveTimer || App.Current.RealTime < turnEnd)
        {
            TimeLeft = (float)Math.Max(0, turnEnd - App.Current.RealTime);
            yield return null;
        }
        TimeLeft = 0;
        if (IsMyTurn && !isEnding) EndMyTurn(timeRunOut: true);
        if (IsMyTurn) yield break;
        yield return Wait.RealSeconds(Grace);
        turnConfirmedDb.SetValue(false);
        TakeTurnFurther();
    }

    /// <summary>Only when the keeper has heard of a turn can the other one, too.</summary>
    private Steps HearKeeper()
    {
        bool isHeard = false;
        playerTurnDb.GetValue(_ => isHeard = true);
        yield return Wait.Until(() => isHeard);
    }

    /// <summary>The one whose turn it is doesn't answer. Whoever is first does it, once.</summary>
    private void TakeTurnFurther()
    {
        turnGiven = Never;
        playerTurnDb.SetValueTransaction(MatchData.playerTurnIndex, Next);
    }

    // ---- one's own turn
    /// <summary>A move is done; with the last one the turn is.</summary>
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
        if (timeRunOut) PassOn(true);
        else Start(EndMyTurnCorutine());
    }

    /// <summary>What else happens in this frame still belongs to the turn.</summary>
    private Steps EndMyTurnCorutine()
    {
        yield return Wait.Layout;
        PassOn(false);
    }

    private void PassOn(bool timeRunOut)
    {
        OnMyTurnEnd(timeRunOut);
        if (IsMatchInProgress) SetTurnOnNextPlayer();
    }

    private void SetTurnOnNextPlayer()
    {
        turnConfirmedDb.SetValue(false);
        playerTurnDb.SetValue((MyIndex + 1) % MatchData.players.Count);
        turnGiven = App.Current.RealTime;
    }
}
