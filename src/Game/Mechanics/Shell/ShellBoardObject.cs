namespace Zimoweave;

/// <summary>
/// A shell over a block of cells, in a ring of water cells. The first solved water cell opens it a crack; from then on,
/// each move has to solve a water cell. When the whole ring is solved, the shell gives its pearl. It breaks after a
/// mistake, or after the second move without a water cell.
/// </summary>
public sealed class ShellBoardObject : BoardObject
{
    private const float FinishTime = 1.1f;

    private readonly TileManager board;
    private readonly List<TileStack> myTiles;

    /// <summary>The water cells: every cell round the block.</summary>
    public IReadOnlyList<Vector2Int> nearTiles { get; }
    public IEnumerable<Vector2Int> BlockCells => myTiles.Select(tile => tile.TileIndex);
    /// <summary>True when a water cell was solved, and the shell has woken up.</summary>
    public bool shellTriggered { get; private set; }
    /// <summary>True if the next move without a water cell breaks the shell.</summary>
    public bool shellWarning { get; private set; }
    public bool shellFailed { get; private set; }
    /// <summary>True when the shell has given its pearl or broken.</summary>
    public bool shellFinished { get; private set; }
    /// <summary>
    /// True if the reward is a life: the player has only one left, and the level began with more. If false, the reward
    /// is coins.
    /// </summary>
    public bool RewardIsLife { get; private set; }

    /// <summary>Raised when the shell wakes up, with its first solved water cell.</summary>
    public readonly Signal Triggered = new();
    public readonly Signal Warned = new();
    /// <summary>Raised when a water cell is solved.</summary>
    public readonly Signal<Vector2Int> WaterSolved = new();
    /// <summary>
    /// Raised when the shell gives its pearl (true) or breaks (false). A shell that had given its pearl before the
    /// player left the level disappears without this signal.
    /// </summary>
    public readonly Signal<bool> Finished = new();
    /// <summary>Raised when the cells beneath the shell can be played.</summary>
    public readonly Signal Freed = new();

    public ShellBoardObject(TileManager board, IEnumerable<Vector2Int> block)
    {
        this.board = board;
        myTiles = [.. block.Order().Select(cell => board[cell])];
        nearTiles = Util.GetNearTiles(
            [.. BlockCells], includeCorners: true, includeSolved: false, includeNonDefaultTypes: true);
        foreach (var cell in nearTiles)
            if (board[cell].CurrentTile is TileDefault plain) plain.SolvedSound = AudioType.GAMEPLAY_ShellWaterTile;
        Listen(TileStack.OnTileSolved, CheckSolve);
        Listen(TileManager.MoveEnded, OnMoveEnded);
        Listen(board.Settled, Replay);
    }

    public override Node MakeView(BoardView view) => new ShellView(view, this);

    /// <summary>Restores the shell on a resumed board, where some or all of the water may be solved already.</summary>
    private void Replay()
    {
        int solvedCount = nearTiles.Count(cell => board[cell].IsSolved());
        if (solvedCount == 0) return;
        Trigger();
        if (solvedCount == nearTiles.Count) Free();
    }

    private void Trigger()
    {
        if (shellTriggered) return;
        shellTriggered = true;
        RewardIsLife = Game.livesCount < 2 && Game.LevelModel?.IsNoMistake != true;
        Triggered.Raise();
    }

    private void CheckSolve(Vector2Int cell)
    {
        if (shellFinished || !board.ObstaclesReact(TutorialType.Shell)) return;
        bool isWater = nearTiles.Contains(cell);
        if (!isWater && !shellTriggered) return;
        if (!shellTriggered) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellOpen);
        Trigger();
        if (board[cell].State == TileState.Incorrect)
        {
            Game.levelStats.shellsFailed++;
            Break();
            return;
        }
        if (!isWater) return;
        Game.levelStats.shellTilesSolved++;
        WaterSolved.Raise(cell);
        if (nearTiles.All(waterCell => board[waterCell].IsSolved())) Open();
    }

    private void OnMoveEnded(List<Vector2Int> solvedCells)
    {
        if (shellFinished || !shellTriggered || !board.ObstaclesReact(TutorialType.Shell)) return;
        if (solvedCells.Any(nearTiles.Contains) || solvedCells.All(cell => board[cell].IsAutoSolved)) return;
        if (shellWarning)
        {
            Break();
            return;
        }
        shellWarning = true;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellWarning);
        Warned.Raise();
    }

    private void Open()
    {
        Game.levelStats.shellsSolved++;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ShellFinished);
        if (RewardIsLife) Game.ReviveLife();
        else Game.levelStats.rewardedShellSolved++;
        Finish(true);
    }

    private void Break()
    {
        shellFailed = true;
        var failed = board.RegularSnapshot.failedShellTiles;
        failed.AddRange(BlockCells.Except(failed).ToArray());
        Finish(false);
    }

    /// <summary>
    /// Ends the shell: shows how it opens or breaks, then frees the cells beneath. The player can go on meanwhile.
    /// </summary>
    private void Finish(bool isOpened)
    {
        shellFinished = true;
        Finished.Raise(isOpened);
        Start(FreeLater());
    }

    private Steps FreeLater()
    {
        yield return Wait.Seconds(FinishTime);
        Free();
    }

    private void Free()
    {
        shellFinished = true;
        foreach (var tile in myTiles)
            if (tile.IsCurrentTileType(TileType.TileShell)) tile.SolveCurrentTile(true);
        TileManager.moveEnded.Raise();
        TileManager.resetCrossMode.Raise(Game.inputMode);
        Freed.Raise();
    }
}
