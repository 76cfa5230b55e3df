namespace Zimoweave;

/// <summary>
/// Turns a finger on the board into moves. A drag runs along one straight line; the cells that it reaches are played
/// one a frame, so that a mistake stops the rest.
/// </summary>
public sealed class PlayerInputManager : Owner
{
    private readonly record struct Press(Vector2Int Cell, InputMode Mode);

    private readonly TileManager board;
    private readonly Queue<Press> moveQueue = [];
    private readonly HashSet<Vector2Int> addedDragTiles = [];
    private Vector2Int startTile, shovelTried;
    /// <summary>The whole move keeps it: a quick player changes the switch while its last cells are played.</summary>
    private InputMode dragMode;
    private bool? isVertical;
    private bool dragStarted, isResolvingTile, moveEndPending;

    /// <summary>A move has ended, with all its cells played.</summary>
    public static Signal OnMouseReleased => Events<PlayerInputManager>.Get<Signal>();

    /// <summary>How the cell that is being played is pressed.</summary>
    public InputMode? MoveMode { get; private set; }
    /// <summary>A move was not played, since something holds the switch.</summary>
    public readonly Signal SwitchHeld = new();
    /// <summary>How many cells the drag spans, and the cell at its end; 0 when it is over.</summary>
    public readonly Signal<int, Vector2Int> DragCounted = new();

    public PlayerInputManager(TileManager board)
    {
        this.board = board;
        board.SetInterruptDrag(InterruptDrag);
        Listen(GameManager.OnLifeLost, (_, _) => InterruptDrag(false));
        Start(PlayQueue());
    }

    // ---- the finger
    /// <param name="crosses">The right button: this drag crosses, whatever the player's mode is.</param>
    /// <param name="fills">A key does: no other turns the switch. A web on it holds keys, too.</param>
    public void PressOn(Vector2Int cell, bool crosses = false, bool fills = false)
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (crosses && board.PutBoosterDown()) return;
        if (moveEndPending) EndMove();
        startTile = cell;
        if (!CanBegin(cell)) return;
        if (Game.boosterActive != Consumable.None)
        {
            UseBooster(cell);
            return;
        }
        if (!IsMeant(crosses, fills)) return;
        (dragStarted, dragMode) = (true, ModeOf(crosses, fills));
        board.OnDragStart();
        Add(cell);
        DragCounted.Raise(1, cell);
    }

    /// <summary>A held switch only crosses: not for a key that fills, nor before one could see it turn.</summary>
    private bool IsMeant(bool crosses, bool fills)
    {
        bool isMeant = crosses || !Game.isInputModeLocked
            || !fills && App.Current.RealTime >= Game.inputModeTurned + PopupBase.LookTime;
        if (!isMeant) SwitchHeld.Raise();
        return isMeant;
    }

    private static InputMode ModeOf(bool crosses, bool fills) =>
        crosses ? InputMode.Cross : fills ? InputMode.Fill : Game.inputMode;

    /// <summary>Not where all is done; but a beginner slides over the whole run again.</summary>
    internal bool CanBegin(Vector2Int cell) => board.IsTileValid(cell) && (Game.IsTutorial || !board[cell].IsSolved());

    public void DragTo(Vector2Int cell)
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        if (Game.boosterActive == Consumable.BoosterShovel && cell != shovelTried) UseBooster(cell);
        if (!dragStarted) return;
        if (cell != startTile) isVertical ??= Math.Abs(startTile.x - cell.x) > Math.Abs(startTile.y - cell.y);
        var end = isVertical switch
        {
            true => new Vector2Int(Math.Clamp(cell.x, 0, board.GridSize.x - 1), startTile.y),
            false => new Vector2Int(startTile.x, Math.Clamp(cell.y, 0, board.GridSize.y - 1)),
            null => startTile,
        };
        var line = Util.GetTilesBetweenTwoPoints(startTile, end);
        foreach (var reached in line) Add(reached);
        DragCounted.Raise(line.Count, end);
    }

    /// <summary>The finger is up; what is queued is still played.</summary>
    public void Release() => MouseRelesed();

    private void Add(Vector2Int cell)
    {
        if (addedDragTiles.Add(cell)) moveQueue.Enqueue(new(cell, dragMode));
    }

    /// <summary>A whole line as one move: a selection that was let go.</summary>
    public void PlayLine(IEnumerable<Vector2Int> cells, bool crosses = false, bool fills = false)
    {
        if (moveEndPending) EndMove();
        if (!IsMeant(crosses, fills)) return;
        dragMode = ModeOf(crosses, fills);
        board.OnDragStart();
        foreach (var cell in cells) Add(cell);
        Release();
    }

    private void UseBooster(Vector2Int cell)
    {
        shovelTried = cell;
        board.UseBoosterOn(cell);
    }

    // ---- the end of a drag
    private void MouseRelesed()
    {
        StopDrag();
        isVertical = null;
        if (!isResolvingTile && moveQueue.Count == 0) EndMove();
        else moveEndPending = true;
    }

    /// <summary>
    /// True ends the move, and drops what it has not reached; false only keeps the finger from adding cells until it
    /// presses again.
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
        DragCounted.Raise(0, startTile);
    }

    private void EndMove()
    {
        moveEndPending = false;
        board.OnDragEnd();
        OnMouseReleased.Raise();
        if (Game.Mode.RefillsBoard) TileManager.endlessMoveEnded.Raise();
    }

    // ---- playing, one cell a frame
    private Steps PlayQueue()
    {
        while (true)
        {
            yield return null;
            if (moveQueue.Count > 0 || moveEndPending) Log.Guard(PlayNext, this);
        }
    }

    private void PlayNext()
    {
        if (board.endCoroutineAlreadyCalled || Game.gameEndInProgress) moveQueue.Clear();
        if (moveQueue.TryDequeue(out var press)) Play(press);
        if (moveEndPending && moveQueue.Count == 0) EndMove();
    }

    private void Play(Press press)
    {
        (isResolvingTile, MoveMode) = (true, press.Mode);
        try
        {
            if (!board.IsTileCorrect(press.Cell) || board[press.Cell].IsClosed) moveQueue.Clear();
            board.ChangeTileStatus(press.Cell);
        }
        finally
        {
            (isResolvingTile, MoveMode) = (false, null);
        }
    }
}
