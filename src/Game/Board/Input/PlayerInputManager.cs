namespace Zimoweave;

/// <summary>
/// Turns mouse, touch and key input on the board into moves. A drag follows one straight line. Its cells are played one
/// per frame, so that a mistake stops the rest.
/// </summary>
public sealed class PlayerInputManager : Owner
{
    private readonly record struct Press(Vector2Int Cell, InputMode Mode);

    private readonly TileManager board;
    private readonly Queue<Press> moveQueue = [];
    /// <summary>The cells that this drag has put into the queue.</summary>
    private readonly HashSet<Vector2Int> addedDragTiles = [];
    private Vector2Int startTile, lastBoosterCell;
    /// <summary>
    /// The input mode of the whole move. A quick player may turn the fill/cross switch while the last cells are still
    /// being played.
    /// </summary>
    private InputMode dragMode;
    private bool? isVertical;  // null until the drag leaves its first cell
    private bool dragStarted, isResolvingTile, moveEndPending;
    /// <summary>True if a move has ended in this frame.</summary>
    private bool hasEndedMove;

    /// <summary>Raised when a move has ended and all its cells are played.</summary>
    public static Signal OnMouseReleased => Events<PlayerInputManager>.Get<Signal>();

    /// <summary>The input mode of the cell that is being played; null at all other times.</summary>
    public InputMode? MoveMode { get; private set; }
    /// <summary>Raised when a move is refused because something holds the fill/cross switch.</summary>
    public readonly Signal MoveRefused = new();
    /// <summary>
    /// Raised when a drag changes, with its number of cells and its last cell. The number is 0 when the drag is over.
    /// </summary>
    public readonly Signal<int, Vector2Int> DragChanged = new();

    public PlayerInputManager(TileManager board)
    {
        this.board = board;
        // Called when a cell refuses a press, or when the board's input is blocked or the board is built again.
        board.SetInterruptDrag(InterruptDrag);
        Listen(GameManager.OnLifeLost, (_, _) => InterruptDrag(false));
        Start(PlayQueue());
    }

    // ---- input
    /// <param name="crosses">True for the right mouse button and the X key: this drag crosses, whatever mode is
    /// selected.</param>
    /// <param name="fills">True for the space key: this drag fills, whatever mode is selected. It is refused while a
    /// web holds the switch.</param>
    public void PressCell(Vector2Int cell, bool crosses = false, bool fills = false)
    {
        if (!FinishLastMove() || InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (crosses && board.DeselectBooster()) return;  // for the X key; the view handles the right button before
        startTile = cell;
        if (!CanBeginDrag(cell)) return;
        if (Game.boosterActive != Consumable.None)
        {
            UseBooster(cell);
            return;
        }
        if (!CheckMoveAllowed(crosses, fills)) return;
        dragStarted = true;
        dragMode = ModeOf(crosses, fills);
        board.OnDragStart();
        Add(cell);
        DragChanged.Raise(1, cell);
    }

    /// <summary>
    /// Returns true if the move may be played, and raises <see cref="MoveRefused"/> if not. While something holds the
    /// switch in cross mode, crossing is allowed, but a key that fills is refused. So is a click right after the switch
    /// has turned, because the player can't have seen that yet.
    /// </summary>
    private bool CheckMoveAllowed(bool crosses, bool fills)
    {
        bool isAllowed = crosses || !Game.isInputModeLocked
            || !fills && App.Current.RealTime >= Game.inputModeForcedAt + PopupBase.LookTime;
        if (!isAllowed) MoveRefused.Raise();
        return isAllowed;
    }

    private static InputMode ModeOf(bool crosses, bool fills)
    {
        if (crosses) return InputMode.Cross;
        return fills ? InputMode.Fill : Game.inputMode;
    }

    /// <summary>
    /// True if a drag can begin at this cell. Solved cells are left out, except in tutorials, because beginners often
    /// slide over the whole run again.
    /// </summary>
    internal bool CanBeginDrag(Vector2Int cell) =>
        board.IsTileValid(cell) && (Game.IsTutorial || !board[cell].IsSolved());

    public void DragTo(Vector2Int cell)
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (Game.boosterActive == Consumable.BoosterShovel && cell != lastBoosterCell) UseBooster(cell);
        if (!dragStarted) return;
        if (cell != startTile) isVertical ??= Math.Abs(startTile.x - cell.x) > Math.Abs(startTile.y - cell.y);
        var line = board.GetDragLine(startTile, cell, isVertical ?? false);
        foreach (var lineCell in line) Add(lineCell);
        DragChanged.Raise(line.Count, line[^1]);
    }

    private void Add(Vector2Int cell)
    {
        if (addedDragTiles.Add(cell)) moveQueue.Enqueue(new(cell, dragMode));
    }

    /// <summary>
    /// Plays a whole line as one move, after the player has marked and released it. Plays nothing while the board's
    /// input is blocked, or if the last move still brings a mistake.
    /// </summary>
    public void PlayLine(IEnumerable<Vector2Int> cells, bool crosses = false, bool fills = false)
    {
        if (!FinishLastMove() || InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (!CheckMoveAllowed(crosses, fills)) return;
        dragMode = ModeOf(crosses, fills);
        board.OnDragStart();
        foreach (var cell in cells) Add(cell);
        MouseRelesed();
    }

    private void UseBooster(Vector2Int cell)
    {
        lastBoosterCell = cell;
        board.UseBoosterOn(cell);
    }

    // ---- the end of a drag
    /// <summary>Ends the drag. Cells that are still in the queue are played.</summary>
    public void MouseRelesed()
    {
        StopDrag();
        isVertical = null;
        // Playing a cell may itself end the drag, for example by blocking the board's input. The move then ends after
        // it.
        if (!isResolvingTile && moveQueue.Count == 0) EndMove();
        else moveEndPending = true;
    }

    /// <summary>
    /// Stops the drag: no cells are added until the next press. With resetAll, also ends the move and drops the cells
    /// that aren't played yet.
    /// </summary>
    private void InterruptDrag(bool resetAll)
    {
        if (!resetAll)
        {
            StopDrag();
            return;
        }
        moveQueue.Clear();
        MouseRelesed();
    }

    private void StopDrag()
    {
        dragStarted = false;
        addedDragTiles.Clear();
        DragChanged.Raise(0, startTile);
    }

    private void EndMove()
    {
        moveEndPending = false;
        hasEndedMove = true;
        board.OnDragEnd();
        OnMouseReleased.Raise();
        if (Game.Mode.RefillsBoard) TileManager.endlessMoveEnded.Raise();
    }

    /// <summary>
    /// Plays all cells that the last move has left in the queue, and ends it. Otherwise a quick player's next press
    /// would cut the move in two. Returns false if one of these cells was a mistake: the player hasn't seen it yet, so
    /// the press doesn't count.
    /// </summary>
    private bool FinishLastMove()
    {
        int mistakesBefore = Game.levelStats.mistakesMade;
        while (moveEndPending) PlayNext();
        return Game.levelStats.mistakesMade == mistakesBefore;
    }

    // ---- playing, one cell a frame
    private Steps PlayQueue()
    {
        while (true)
        {
            yield return null;
            // The player may have begun the next move in the frame in which the last one has ended. What follows from
            // the last one comes first, at the end of this frame: a bee escapes, for example, or a duel ends the
            // player's turn.
            if (!hasEndedMove && (moveQueue.Count > 0 || moveEndPending)) Log.Guard(PlayNext, this);
            hasEndedMove = false;
        }
    }

    private void PlayNext()
    {
        if (!board.IsInPlay) moveQueue.Clear();
        if (moveQueue.TryDequeue(out var press)) Play(press);
        if (moveEndPending && moveQueue.Count == 0) EndMove();
    }

    private void Play(Press press)
    {
        isResolvingTile = true;
        MoveMode = press.Mode;
        try
        {
            // A mistake, or a cell that takes no presses, drops the rest of the drag.
            if (!board.IsTileCorrect(press.Cell) || board[press.Cell].IgnoresPresses) moveQueue.Clear();
            board.ChangeTileStatus(press.Cell);
        }
        finally
        {
            isResolvingTile = false;
            MoveMode = null;
        }
    }
}
