namespace Zimoweave;

/// <summary>Handles moves: presses on cells, and the automatic crossing of finished lines.</summary>
public sealed partial class TileManager
{
    /// <summary>The cells that the current move has solved, including those that finished lines crossed out.</summary>
    private readonly List<Vector2Int> solvedInOneMove = [];
    /// <summary>The number of cells in each row and column that still have to be filled.</summary>
    private int[] filledInRow = [], filledInColumn = [];
    /// <summary>The cell that was solved or uncovered last. The solved picture unfolds from there.</summary>
    private Vector2Int? lastAutoFillTile;
    /// <summary>
    /// Finished lines that weren't crossed out, because a booster has switched that off until it ends.
    /// </summary>
    private readonly HashSet<PairHolder> postponedLines = [];
    /// <summary>Stops the player's drag. With true, the cells that aren't played yet are dropped, too.</summary>
    private Action<bool>? interruptDrag;
    /// <summary>True while <see cref="NotifySolved"/> runs.</summary>
    private bool isNotifying;
    /// <summary>True if the board has to be saved when <see cref="NotifySolved"/> ends.</summary>
    private bool isSnapshotPending;

    /// <summary>
    /// True if finished rows and columns cross out their remaining cells. Tutorials and the paint roller switch this
    /// off.
    /// </summary>
    public bool shouldAutoFillRow = true, shouldAutoFillColumn = true;
    /// <summary>
    /// Raised when a finished line has crossed out its remaining cells. A line is finished when all cells that belong
    /// to the picture are filled. The crossing then solves it, see <see cref="OnLineSolved"/>.
    /// </summary>
    public readonly Signal AutoFilled = new();

    /// <summary>
    /// True while moves on this board count: until the level or this layer has ended, or the player has left. In a duel
    /// they always do, because the last moves of both players are still shown after its end.
    /// </summary>
    public bool IsInPlay => Game.LevelEnd == LevelEnd.None || PlayedLevelType == LevelType.ZimoClash;
    /// <summary>True once the end of the level has begun.</summary>
    public bool endCoroutineAlreadyCalled => !IsInPlay;
    public bool dragActive { get; private set; }
    /// <summary>
    /// True while the player draws a line, or marks one to play it later. Whatever blocks the board by itself has to
    /// wait, or the line would be lost.
    /// </summary>
    public bool IsLineBegun => dragActive || tileSelection.IsMarking;
    /// <summary>
    /// The input mode of the current move. The right mouse button crosses without changing the player's selected mode.
    /// </summary>
    public InputMode MoveMode => playerInput.MoveMode ?? Game.inputMode;

    // ---- a move
    public void SetInterruptDrag(Action<bool> action) => interruptDrag = action;
    public void InvokeInterruptDrag() => interruptDrag?.Invoke(true);

    public void OnDragStart()
    {
        solvedInOneMove.Clear();  // cells that boosters or bubbles solved since the last move don't count
        MoveStarted.Raise();
        dragActive = true;
    }

    /// <summary>Ends the move, but only once: a listener that blocks the board's input calls this again.</summary>
    public void OnDragEnd()
    {
        if (!dragActive) return;
        dragActive = false;
        if (solvedInOneMove.Count == 0) return;
        List<Vector2Int> solved = [.. solvedInOneMove];
        solvedInOneMove.Clear();
        Game.levelStats.dragsMade++;
        if (Player.Tutorials.Showing?.IsInStep(solved) != true) MoveEnded.Raise(solved);
        moveEnded.Raise();
        resetCrossMode.Raise(Game.inputMode);
    }

    /// <summary>Handles the player's press on a cell.</summary>
    public void ChangeTileStatus(Vector2Int cell)
    {
        if (!IsTileValid(cell)) return;
        var tile = this[cell];
        if (tile.IgnoresPresses) interruptDrag?.Invoke(false);
        if (tile.lockFaded) lockController.PulseLockedStrips();
        // The tutorial comments on a press on a locked cell, but not on a drag that only went one cell too far.
        if (tile.isLockTile && solvedInOneMove.Count == 0) Player.Tutorials.Showing?.OnLockedCellPressed(cell);
        if (!IsSolvedInThisMove(cell) && tile.OnTilePressed()) AddSolvedInOneMove(cell);
    }

    public void AddSolvedInOneMove(Vector2Int cell)
    {
        if (!solvedInOneMove.Contains(cell)) solvedInOneMove.Add(cell);
    }

    /// <summary>Solves an open cell like a right move of the player. Used by bursting bubbles.</summary>
    public void SolveTile(int x, int y)
    {
        if (IsTileValid(new(x, y))) tiles[x, y].SolveDefaultState();
    }

    /// <summary>
    /// Raises <see cref="TileStack.OnTileSolved"/>. Everything that follows a solved cell listens to it: clue strips,
    /// finished lines, obstacles and live events. The board is saved only after all have reacted: ice that missed its
    /// neighbour, for example, would never thaw.
    /// </summary>
    internal void NotifySolved(TileStack cell)
    {
        bool isOuter = !isNotifying;
        isNotifying = true;
        TileStack.OnTileSolved.Raise(cell.TileIndex);
        if (!isOuter) return;
        isNotifying = false;
        // A mistake has saved the board before obstacles could react to it, so it is saved once more.
        if (isSnapshotPending || cell.State == TileState.Incorrect) TryCreateRegularSnapshot();
        isSnapshotPending = false;
    }

    // ---- finished lines
    private void MakeSolution()
    {
        filledInRow = new int[GridSize.x];
        filledInColumn = new int[GridSize.y];
        foreach (var cell in Cells)
        {
            if (!cell.ShouldBeFilled || cell.IsSolved()) continue;
            filledInRow[cell.TileIndex.x]++;
            filledInColumn[cell.TileIndex.y]++;
        }
    }

    /// <summary>Counts a solved cell, and crosses out its lines if they are finished now.</summary>
    private void CheckAutoFillAfterClickingTile(Vector2Int cell)
    {
        if (PlayedLevelType == LevelType.Worm || !this[cell].ShouldBeFilled || this[cell].HaveRemainingLayers()) return;
        filledInRow[cell.x]--;
        filledInColumn[cell.y]--;
        AutoFill(cell);
    }

    /// <summary>
    /// Checks the cell's lines after a cover was removed, because they may have been finished beneath it.
    /// </summary>
    public void CheckAutoFillWithoutClickingTile(Vector2Int cell)
    {
        if (IsTileClickable(cell)) AutoFill(cell);
    }

    /// <summary>Crosses out the cell's row and column if they are finished.</summary>
    public void AutoFill(Vector2Int cell)
    {
        lastAutoFillTile = cell;
        // Restoring a saved board crosses out nothing: the save contains all crossed cells, and a cell that a slime has
        // left since then must stay open for the player.
        if (IsRestoring) return;
        bool isRowCrossedOut = false;
        if (filledInRow[cell.x] <= 0) isRowCrossedOut = CrossOut(GetPairHolder(cell.x, isRow: true));
        if (filledInColumn[cell.y] <= 0) CrossOut(GetPairHolder(cell.y, isRow: false));
        // The last cell of a board always finishes a row. Worms end their level themselves, when all have appeared.
        if (isRowCrossedOut && PlayedLevelType != LevelType.Worm) Game.CheckForEndgame();
    }

    /// <summary>
    /// Crosses out the remaining cells of a finished line. Returns false if frost or a hedge covers the line, or if
    /// automatic crossing is switched off.
    /// </summary>
    private bool CrossOut(PairHolder line)
    {
        if (line.HaveFrostTile() || line.HaveHedgeTile()) return false;
        bool isEnabled = line.IsRow ? shouldAutoFillRow : shouldAutoFillColumn;
        if (!isEnabled)
        {
            postponedLines.Add(line);
            return false;
        }
        foreach (var cell in line.GetMyTileStacks()) cell.AutoSolve();
        zimoCharacterInLevel.Raise(line.IsRow ? ZimoAct.Row : ZimoAct.Column);
        AutoFilled.Raise();
        return true;
    }

    // ---- queries
    public bool IsTileValid(Vector2Int cell) =>
        cell.x >= 0 && cell.x < GridSize.x && cell.y >= 0 && cell.y < GridSize.y;
    /// <summary>True if a press on the cell would be right, or if the cell is already solved.</summary>
    public bool IsTileCorrect(Vector2Int cell) => IsTileValid(cell) && this[cell].IsCorrect();
    /// <summary>True if nothing lies on the cell.</summary>
    public bool IsTileClickable(Vector2Int cell) => IsTileValid(cell) && !this[cell].HaveRemainingLayers();
    /// <summary>True if the cell is solved, or lies outside the board.</summary>
    public bool IsTileCompleted(Vector2Int cell) => !IsTileValid(cell) || this[cell].IsSolved();
    public bool IsSolvedInThisMove(Vector2Int cell) => solvedInOneMove.Contains(cell);
    public List<Vector2Int> GetManualySolvedInThisMove() =>
        [.. solvedInOneMove.Where(cell => !this[cell].IsAutoSolved)];
    /// <summary>Returns the number of cells that the current move has solved.</summary>
    public int GetScoreCount() => solvedInOneMove.Count;
    public float PercentOfTableSolved() => 100f * Cells.Count(cell => cell.State != TileState.Default) / tiles.Length;
}
