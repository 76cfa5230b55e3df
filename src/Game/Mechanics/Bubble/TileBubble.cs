namespace Zimoweave;

/// <summary>
/// A bubble round a cell. If the player's move is right, the bubble bursts, and its jelly solves a few open cells
/// elsewhere. If the move is wrong, the bubble only bursts, and the cell beneath counts as a mistake.
/// </summary>
public sealed class TileBubble : Tile
{
    /// <summary>The number of cells on which jelly lands when the bubble bursts.</summary>
    private const int numberOfTilesToSolve = 3;
    internal const float PopTime = .25f, FlightTime = .55f;
    private const float LandingTime = .3f;

    /// <summary>The cells on which the jelly lands.</summary>
    private List<Vector2Int> rndChosenTiles = [];
    /// <summary>True if the cell beneath is solved as right, false if it counts as a mistake.</summary>
    private bool solveNextCorrect;
    private bool hasPopped;

    /// <summary>Raised when the bubble bursts and its jelly is about to fly.</summary>
    public readonly Signal Popped = new();
    /// <summary>Raised when jelly flies from one cell to another.</summary>
    public static Signal<Vector2Int, Vector2Int> JellyShot => Events<TileBubble>.Get<Signal<Vector2Int, Vector2Int>>();

    private static LevelStats Stats => Game.levelStats;

    public override bool Interact(InputMode inputMode, bool isCorrect)
    {
        Stats.bubblesClicked++;
        if (isCorrect) CountMove(inputMode == InputMode.Fill);
        Solve(isCorrect);
        return true;
    }

    private static void CountMove(bool isFill)
    {
        if (isFill) Stats.movesFillMade++;
        else Stats.movesCrossMade++;
    }

    public override void Solve(bool isCorrect)
    {
        if (hasPopped) return;
        hasPopped = true;
        tileStack.State = TileState.Solving;
        Stats.bubblesDestroyed++;
        solveNextCorrect = isCorrect;
        if (!isCorrect)
        {
            Stats.bubblesMistakes++;
            Deactivate();
            return;
        }
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile);
        rndChosenTiles = Board.GetRandomTiles(numberOfTilesToSolve);
        foreach (var cell in rndChosenTiles) Board.AddSolvedInOneMove(cell);
        Board.AddSolvedInOneMove(tileStack.TileIndex);
        Board.jellyTargets.AddRange([.. rndChosenTiles, tileStack.TileIndex]);
        Popped.Raise();
        Start(Pop());
        Board.TryCreateRegularSnapshot();
    }

    private Steps Pop()
    {
        yield return Wait.Seconds(PopTime);
        foreach (var cell in rndChosenTiles)
        {
            JellyShot.Raise(tileStack.TileIndex, cell);
            Board.Start(DandalionLand(cell));  // runs on the board, because the bubble ends before its jelly lands
        }
        Deactivate();
    }

    private void Deactivate()
    {
        var cell = tileStack;
        cell.CurrentTileSolved(false);  // this stores the board, with the cell still open
        if (!cell.IsSolved()) cell.SolveCurrentTile(solveNextCorrect);  // a shovel may have solved the cell beneath
        Board.jellyTargets.Remove(cell.TileIndex);
        TileManager.moveEnded.Raise();
    }

    /// <summary>Lets a drop of jelly fly to a cell, and solves the cell when it lands.</summary>
    private Steps DandalionLand(Vector2Int cell)
    {
        var board = Board;
        yield return Wait.Seconds(FlightTime);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Bubble_Tile_Land);
        yield return Wait.RealSeconds(LandingTime);
        CountMove(board[cell].ShouldBeFilled);
        board.jellyTargets.Remove(cell);
        board.SolveTile(cell.x, cell.y);
        TileManager.moveEnded.Raise();
    }

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (!hasPopped) (snapshot as RegularSnapshot)?.bubblePositions.Add(tileStack.TileIndex);
    }
}
