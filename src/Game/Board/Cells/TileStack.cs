namespace Zimoweave;

/// <summary>
/// A cell of the board with its layers. They are peeled off from the top; the last one is the cell itself, which is
/// filled or crossed.
/// </summary>
public sealed partial class TileStack(TileManager board, Vector2Int index) : IComparable<TileStack>
{
    private List<TileType> tilesStack = [];
    private TileType currentTileType;
    private bool forceSolveAllTrigger;

    /// <summary>A cell has finished a layer. Raised before the next layer comes up.</summary>
    public static Signal<Vector2Int> OnTileSolved => Events<TileStack>.Get<Signal<Vector2Int>>();

    public TileManager Board => board;
    public Vector2Int TileIndex => index;
    public bool ShouldBeFilled { get; private set; }
    public Tile? CurrentTile { get; private set; }
    public TileState State { get; set { field = value; Changed.Raise(); } }
    /// <summary>Refuses the player; tutorials set it.</summary>
    public bool isLockTile;
    /// <summary>The line lock has greyed it out: it takes no touch.</summary>
    public bool lockFaded { get; set { field = value; Changed.Raise(); } }
    /// <summary>A finger stops there.</summary>
    public bool IsClosed => isLockTile || lockFaded;
    /// <summary>It was crossed out by a finished line, not by hand.</summary>
    public bool IsAutoSolved { get; private set; }
    /// <summary>Tutorials keep cells hidden at first.</summary>
    public bool Shown { get; private set; }
    /// <summary>The faint cross over open cells while the player crosses.</summary>
    public bool crossModeHelper { get; private set { if (field == value) return; field = value; Changed.Raise(); } }

    /// <summary>Its state or marks changed.</summary>
    public readonly Signal Changed = new();
    /// <summary>Another layer is on top now.</summary>
    public readonly Signal<Tile> TileLoaded = new();

    public void Show(bool show)
    {
        Shown = show;
        Changed.Raise();
    }

    public void Hide()
    {
        crossModeHelper = false;
        Show(false);
    }

    public void PlayEntryAnim() => CurrentTile?.Init(this);
    public void End() => CurrentTile?.End();

    /// <summary>Would a press be right, or is there nothing left to press?</summary>
    public bool IsCorrect() => State != TileState.Default || CurrentTile!.IsCorrect(board.MoveMode);

    public bool TryInteractWithCurrentTile() => CurrentTile!.Interact(board.MoveMode, IsCorrect());

    /// <summary>The player's press. False when the cell takes none.</summary>
    public bool OnTilePressed()
    {
        if (State != TileState.Default || IsClosed) return false;
        IsAutoSolved = false;                   // its finished line had only washed the soap off
        if (!TryInteractWithCurrentTile())
        {
            board.InvokeInterruptDrag();
            return false;
        }
        var stats = Game.levelStats;
        if (++stats.movesMade == 1) stats.timeFirstMove = stats.timePlayed;
        TileManager.resetLock.Raise();
        return true;
    }

    public void SolveCurrentTile(bool correct) => CurrentTile?.Solve(correct);

    /// <summary>The top layer is finished.</summary>
    public void CurrentTileSolved(bool invokeOnSolved)
    {
        if (invokeOnSolved)
        {
            board.TellSolved(this);
            crossModeHelper = false;
        }
        if (forceSolveAllTrigger && tilesStack.Count > 1) tilesStack = [tilesStack[^1]];
        if (!Game.Mode.RefillsBoard) LoadNext();
        if (!forceSolveAllTrigger) return;
        forceSolveAllTrigger = false;
        SolveCurrentTile(true);
    }

    /// <summary>Solves the cell itself, whatever lies on it.</summary>
    public void ForceSolveAll()
    {
        if (IsSolved()) return;
        forceSolveAllTrigger = HaveRemainingLayers();
        SolveCurrentTile(true);
    }

    public void SolveDefaultState()
    {
        if (State == TileState.Default) Solve();
    }

    /// <summary>Crossed out with its finished line.</summary>
    public void AutoSolve()
    {
        if (CurrentTile is not { CanBeAutoSolved: true }) return;
        if (State is not (TileState.Default or TileState.Solving)) return;
        IsAutoSolved = true;
        Solve();
    }

    private void Solve()
    {
        board.AddSolvedInOneMove(index);
        SolveCurrentTile(true);
    }

    /// <summary>Shows the faint cross on open cells in cross mode.</summary>
    public void ChangedInputMode(InputMode mode) => crossModeHelper = mode == InputMode.Cross
        && !IsSolved()
        && !lockFaded
        && currentTileType is not (TileType.TileHedge or TileType.TileShell);
}
