namespace Zimoweave;

/// <summary>
/// A cell of the board with its layers. Solving a layer reveals the next one; the last layer is the cell itself, which
/// the player fills or crosses.
/// </summary>
public sealed partial class TileStack(TileManager board, Vector2Int index) : IComparable<TileStack>
{
    /// <summary>The layers beneath the current one, from the top down.</summary>
    private List<TileType> tilesStack = [];
    private TileType currentTileType;
    /// <summary>True while <see cref="ForceSolveAll"/> removes everything that lies on the cell.</summary>
    private bool forceSolveAllTrigger;

    /// <summary>
    /// Raised when a cell is filled or crossed, rightly or by mistake. Not raised when only an obstacle on the cell is
    /// removed.
    /// </summary>
    public static Signal<Vector2Int> OnTileSolved => Events<TileStack>.Get<Signal<Vector2Int>>();

    public TileManager Board => board;
    public Vector2Int TileIndex => index;
    public bool ShouldBeFilled { get; private set; }
    public Tile? CurrentTile { get; private set; }
    public TileState State { get; set { field = value; Changed.Raise(); } }
    /// <summary>True while a tutorial locks this cell.</summary>
    public bool isLockTile;
    /// <summary>True while the line lock greys out this cell. The cell then takes no presses.</summary>
    public bool lockFaded { get; set { field = value; Changed.Raise(); } }
    /// <summary>True if the cell takes no presses. A drag that reaches such a cell ends.</summary>
    public bool IgnoresPresses => isLockTile || lockFaded;
    /// <summary>True if a finished line crossed out this cell, not the player.</summary>
    public bool IsAutoSolved { get; private set; }
    /// <summary>False while a tutorial still hides this cell.</summary>
    public bool IsShown { get; private set; }
    /// <summary>True if the cell shows the faint cross that marks open cells in cross mode.</summary>
    public bool crossModeHelper
    {
        get;
        private set
        {
            if (field == value) return;
            field = value;
            Changed.Raise();
        }
    }

    /// <summary>Raised when the cell's state or marks have changed.</summary>
    public readonly Signal Changed = new();
    /// <summary>Raised when another layer has come to the top.</summary>
    public readonly Signal<Tile> TileLoaded = new();

    public void Show(bool show)
    {
        IsShown = show;
        Changed.Raise();
    }

    public void Hide()
    {
        crossModeHelper = false;
        Show(false);
    }

    /// <summary>Initialises the top layer again, as when it appeared.</summary>
    public void PlayEntryAnim() => CurrentTile?.Init(this);
    public void End() => CurrentTile?.End();

    /// <summary>True if a press would be right, or if the cell is already solved.</summary>
    public bool IsCorrect() => State != TileState.Default || CurrentTile!.IsCorrect(board.MoveMode);

    public bool TryInteractWithCurrentTile() => CurrentTile!.Interact(board.MoveMode, IsCorrect());

    /// <summary>Handles the player's press. Returns false if the cell doesn't accept it.</summary>
    public bool OnTilePressed()
    {
        if (State != TileState.Default || IgnoresPresses) return false;
        IsAutoSolved = false;  // a finished line may have removed only the soap; this press is the player's
        if (!TryInteractWithCurrentTile())
        {
            board.InvokeInterruptDrag();
            return false;
        }
        var stats = Game.levelStats;
        stats.movesMade++;
        if (stats.movesMade == 1) stats.timeFirstMove = stats.timePlayed;
        TileManager.resetLock.Raise();
        return true;
    }

    // ---- solving
    // Who solves a cell:  the player (OnTilePressed) · a booster or a bubble (SolveDefaultState) · a finished line
    // (AutoSolve) · something that also removes all obstacles on the cell (ForceSolveAll). All of them end in the
    // layer's method Solve, which calls CurrentTileSolved.
    public void SolveCurrentTile(bool correct) => CurrentTile?.Solve(correct);

    /// <summary>
    /// Called when the top layer is solved. Brings up the next layer. If the whole cell is being solved, that is the
    /// lowest layer, which is then solved, too.
    /// </summary>
    /// <param name="invokeOnSolved">True if the board and its obstacles are told, see <see
    /// cref="TileManager.NotifySolved"/>.</param>
    public void CurrentTileSolved(bool invokeOnSolved)
    {
        if (invokeOnSolved)
        {
            board.NotifySolved(this);
            crossModeHelper = false;
        }
        if (forceSolveAllTrigger && tilesStack.Count > 1) tilesStack = [tilesStack[^1]];
        if (!Game.Mode.RefillsBoard) LoadNext();
        if (!forceSolveAllTrigger) return;
        forceSolveAllTrigger = false;
        SolveCurrentTile(true);
    }

    /// <summary>Solves the cell itself, no matter which obstacles still lie on it.</summary>
    public void ForceSolveAll()
    {
        if (IsSolved()) return;
        forceSolveAllTrigger = HaveRemainingLayers();
        SolveCurrentTile(true);
    }

    /// <summary>Solves the top layer like a right move of the player, if the cell is still open.</summary>
    public void SolveDefaultState()
    {
        if (State == TileState.Default) Solve();
    }

    /// <summary>Crosses out the cell because its line is finished.</summary>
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

    /// <summary>Shows or hides the faint cross that marks open cells in cross mode.</summary>
    public void ChangedInputMode(InputMode mode) => crossModeHelper = mode == InputMode.Cross
        && !IsSolved()
        && !lockFaded
        && currentTileType is not (TileType.TileHedge or TileType.TileShell);
}
