namespace Zimoweave;

// What happens in the player's own turn.
public sealed partial class ZimoClashMatch
{
    private const int MaxIdleTurns = 3;

    /// <summary>Owns the listeners that count only during the player's turn.</summary>
    private sealed class MyTurn : Owner;

    /// <summary>The cells that were solved in this move: by hand, with a booster or automatically.</summary>
    private readonly List<Vector2Int> solvedInCurrentMove = [];
    private MyTurn? myTurn;
    /// <summary>The cell from which the next points fly. Without one they fly from the clock.</summary>
    private Vector2Int? lastSolvedTile;
    /// <summary>Points that have been counted, but not shown yet.</summary>
    private int popBoardScore, popBoosterBonusScore;
    private int solvedLines;
    /// <summary>The player's turns in a row in which they did nothing.</summary>
    private int inactiveMovesCounter;
    private Consumable boosterUsed;
    private bool boosterStarted, activeInThisMove, mistakeMade;

    protected override void OnMyTurnStart()
    {
        activeInThisMove = false;
        mistakeMade = false;
        solvedLines = 0;
        Stats.moves += MovesInTurn - MyMovesMade;
        Stats.Save();
        myTurn?.End();
        myTurn = Own(new MyTurn());
        myTurn.Listen(TileStack.OnTileSolved, OnTileSolved);
        myTurn.Listen(TileManager.OnLineSolved, _ => solvedLines++);
        myTurn.Listen(TileManager.moveEnded, () => myTurn.Start(MoveEnded()));
        myTurn.Listen(TileManager.BoosterStarted, BoosterStartedByMe);
        if (inactiveMovesCounter > 0)
            MessageChanged.Raise(inactiveMovesCounter == 1 ? "zimo_clash_idle_message" : "zimo_clash_forfeit_warning");
        InputBlockerController.UnblockInput(Blocker, BlockerType.Board);
        EnableButtons(true);
        TurnBegan.Raise(DuelSide.Mine, MovesInTurn - MyMovesMade);
    }

    private void OnTileSolved(Vector2Int cell)
    {
        if (SolvingSide == DuelSide.Rival || solvedInCurrentMove.Contains(cell)) return;
        NoteActivity();
        lastSolvedTile = cell;
        solvedInCurrentMove.Add(cell);
        if (board[cell].IsAutoSolved) return;
        bool isCorrect = board[cell].State == TileState.Correct;
        OnTileSolvedByMe(cell, isCorrect);
        if (!isCorrect) OnMistake();
        else if (!mistakeMade) Earn(POINTS_PER_CORRECT_TILE);
    }

    /// <summary>Notes that the player has done something in this turn, and hides the reminder to play.</summary>
    private void NoteActivity()
    {
        if (!activeInThisMove) MessageChanged.Raise(null);
        activeInThisMove = true;
    }

    private void Earn(int points)
    {
        MyScore += points;
        popBoardScore += points;
    }

    private void OnMistake()
    {
        Stats.mistakes_made++;
        mistakeMade = true;
        MyScore = MyScore - popBoardScore + POINTS_PER_MISTAKE;
        popBoardScore = POINTS_PER_MISTAKE;
        MovesLeft.Raise(DuelSide.Mine, 0);
        ShowPoints();
        EndMyTurn();
    }

    /// <summary>Ends a move. After a booster, this waits until its animation has ended.</summary>
    private Steps MoveEnded()
    {
        if (boosterStarted) yield return Wait.Until(() => !boosterStarted);
        if (solvedInCurrentMove.Count == 0) yield break;
        ScoreMove();
        MoveMade();
        MovesLeft.Raise(DuelSide.Mine, mistakeMade ? 0 : MovesInTurn - MyMovesMade);
    }

    private void ScoreMove()
    {
        if (solvedInCurrentMove.Count == 0) return;
        if (!mistakeMade) Earn(POINTS_PER_COMPLETED_ROW_COLUMN * solvedLines);
        Stats.moves_made++;
        Stats.tiles_user_solved += solvedInCurrentMove.Count;
        Stats.Save();
        solvedLines = 0;
        solvedInCurrentMove.Clear();
        ShowPoints();
    }

    /// <summary>Shows the points of the move, and sends the score to the other player.</summary>
    private void ShowPoints()
    {
        SetMyScore(MyScore);
        if (popBoardScore != 0)
            PointsEarned.Raise(DuelSide.Mine, new(popBoardScore, MyScore - popBoosterBonusScore, lastSolvedTile));
        if (popBoosterBonusScore != 0)
            PointsEarned.Raise(DuelSide.Mine, new(popBoosterBonusScore, MyScore, Booster: boosterUsed));
        popBoardScore = 0;
        popBoosterBonusScore = 0;
    }

    // ---- boosters
    /// <summary>Counts the cells of a booster, and sends them in one message instead of one by one.</summary>
    private void BoosterStartedByMe(Consumable booster, List<Vector2Int> cells)
    {
        NoteActivity();
        Stats.Count(booster);
        solvedInCurrentMove.AddRange(cells);
        OnMySpecialMove(booster, cells);
        boosterStarted = true;
        pauseMoveTimer = true;
        boosterUsed = booster;
        lastSolvedTile = cells[^1];
        int bonus = POINTS_BOOSTER_BONUS_PER_TILE * cells.Count;
        popBoosterBonusScore += bonus;
        MyScore += bonus;
        Earn(POINTS_PER_CORRECT_TILE * cells.Count);
        myTurn!.Start(MoveEnded());
    }

    private void OnBoosterEnded()
    {
        boosterStarted = false;
        pauseMoveTimer = false;
    }

    // ---- the end of the turn
    protected override void OnMyTurnEnd(bool timeRunOut)
    {
        if (timeRunOut) ScoreMove();  // the player may be in the middle of a move
        int secondsLeft = (int)TimeLeft;
        Stats.time_played += TimeForTurn - secondsLeft;
        if (secondsLeft == 0) Stats.time_ran_out++;
        else if (!mistakeMade)
        {
            MyScore += secondsLeft * POINTS_PER_SECOUND_LEFT;
            SetMyScore(MyScore);
            PointsEarned.Raise(DuelSide.Mine, new(secondsLeft * POINTS_PER_SECOUND_LEFT, MyScore));
        }
        Stats.Save();
        LockBoard();
        inactiveMovesCounter = activeInThisMove ? 0 : inactiveMovesCounter + 1;
        if (inactiveMovesCounter == MaxIdleTurns) Forfeit();
    }

    private void LockBoard()
    {
        InputBlockerController.BlockInput(Blocker, BlockerType.Board);
        if (Game.inputMode == InputMode.Cross) Game.ToggleInputMode();
        if (Game.boosterActive != Consumable.None) board.ActivateBooster(Consumable.None);
        board.lockController.Reset();
        EnableButtons(false);
    }
}
