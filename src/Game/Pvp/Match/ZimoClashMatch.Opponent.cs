namespace Zimoweave;

// The opponent's moves. They are shown one after another, and the player's turn waits for them.
public sealed partial class ZimoClashMatch
{
    /// <summary>How long the opponent's mistake is shown before the player's turn begins, in seconds.</summary>
    private const float MistakePause = .7f;

    private readonly Queue<Steps> opponentMoves = [];
    private Routine? opponentMovesRoutine;
    /// <summary>The bonus of the opponent's booster, which is shown together with their next points.</summary>
    private (Consumable Booster, int Points) opponentBonus;

    /// <summary>The player for whom cells are being solved: the opponent while their moves are shown.</summary>
    public DuelSide SolvingSide { get; private set; }

    protected override bool IsBusy => boosterStarted || opponentMovesRoutine.IsRunning;

    /// <summary>Shows a move of the opponent after those that came before it.</summary>
    private void EnqueueOpponentMove(Steps move)
    {
        opponentMoves.Enqueue(move);
        if (!opponentMovesRoutine.IsRunning) opponentMovesRoutine = Start(ShowOpponentMoves());
    }

    private Steps ShowOpponentMoves()
    {
        while (opponentMoves.TryPeek(out var move))
        {
            while (move.MoveNext()) yield return move.Current;
            opponentMoves.Dequeue();
        }
    }

    protected override void OnOtherPlayerTurnStart()
    {
        myTurn?.End();
        LockBoard();
        MessageChanged.Raise(null);
        TurnBegan.Raise(DuelSide.Rival, IsFirstMove ? 1 : MovesInTurn);
    }

    /// <summary>
    /// Shows a cell that another player has solved. When an interrupted match is restored, the cell is filled at once.
    /// </summary>
    protected override void OnOtherPlayerTileSolved(int playerIndex, Vector2Int cell, bool correct)
    {
        // A mistake ends the turn, so it counts as two moves: one here, and one with the new score that follows.
        if (!correct) moves[playerIndex]++;
        if (IsMatchInProgress) EnqueueOpponentMove(ShowOpponentCell(cell, correct));
        else Solve(playerIndex == MyIndex ? DuelSide.Mine : DuelSide.Rival, cell, correct);
    }

    private Steps ShowOpponentCell(Vector2Int cell, bool correct)
    {
        if (board[cell].State != TileState.Default) yield break;
        if (MoveOpponentHand != null) yield return MoveOpponentHand(cell);
        Solve(DuelSide.Rival, cell, correct);
        if (!correct) OpponentErred.Raise();
    }

    /// <summary>
    /// Solves a cell for one of the players. The opponent's cells and mistakes don't count in this player's statistics.
    /// The cell makes no sound, because the opponent's hand does.
    /// </summary>
    private void Solve(DuelSide side, Vector2Int cell, bool correct)
    {
        if (board[cell].State != TileState.Default) return;
        if (board[cell].CurrentTile is TileDefault tile) tile.SolvedSound = AudioType.None;
        var stats = Game.levelStats;
        int solvedBefore = stats.totalTilesSolved;
        int mistakesBefore = stats.mistakesMade;
        SolvingSide = side;
        lastSolvedTile = cell;
        board[cell].SolveCurrentTile(correct);
        SolvingSide = DuelSide.Mine;
        if (side == DuelSide.Rival)
        {
            stats.totalTilesSolved = solvedBefore;
            stats.mistakesMade = mistakesBefore;
        }
    }

    protected override void OnOtherPlayerSpecialMove(Consumable booster, List<Vector2Int> cells) =>
        EnqueueOpponentMove(ShowOpponentBooster(booster, cells));

    private Steps ShowOpponentBooster(Consumable booster, List<Vector2Int> cells)
    {
        bool isDone = false;
        SolvingSide = DuelSide.Rival;
        pauseMoveTimer = true;
        lastSolvedTile = cells[^1];
        opponentBonus = (booster, POINTS_BOOSTER_BONUS_PER_TILE * cells.Count);
        BoosterUsed.Raise(booster, cells);
        if (booster == Consumable.BoosterRocket) board.StartRocketsBooster(cells, Done);
        else if (booster == Consumable.BoosterShovel) board.StartBoosterShovel(cells[0], Done);
        else board.StartBoosterPaint(cells, isRow: cells.Count > 1 && cells[0].x == cells[1].x, Done);
        while (!isDone) yield return null;

        void Done()
        {
            SolvingSide = DuelSide.Mine;
            pauseMoveTimer = false;
            isDone = true;
        }
    }

    protected override void OnOpponentScoreChange(int playerIndex, int score)
    {
        if (playerIndex == MyIndex) MyScore = score;
        else if (!IsMatchInProgress) OpponentScore = score;
        else EnqueueOpponentMove(ShowOpponentPoints(score, MovesInTurn - moves[playerIndex]));
    }

    private Steps ShowOpponentPoints(int score, int movesLeft)
    {
        int earned = score - OpponentScore - opponentBonus.Points;
        MovesLeft.Raise(DuelSide.Rival, movesLeft);
        PointsEarned.Raise(DuelSide.Rival, new(earned, score - opponentBonus.Points, lastSolvedTile));
        if (opponentBonus.Points > 0)
            PointsEarned.Raise(DuelSide.Rival, new(opponentBonus.Points, score, Booster: opponentBonus.Booster));
        OpponentScore = score;
        lastSolvedTile = null;
        opponentBonus = default;
        if (earned < 0) yield return Wait.Seconds(MistakePause);
    }
}
