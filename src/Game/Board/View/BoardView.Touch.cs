namespace Zimoweave;

/// <summary>Handles touches and clicks on the board: they play cells, mark a line, or tap a clue strip.</summary>
public sealed partial class BoardView
{
    private bool isMarkingLine;  // this touch marks a line instead of playing it
    private Vector2 windowSizeAtPress;
    private Vector2Int? lastDragCell;       // the last cell of the line that is being drawn
    private Vector2Int? solvedStartCell;    // the solved cell where this touch began; no line can begin there

    /// <summary>True while a touch or click is held on the board. Keys are ignored meanwhile.</summary>
    internal bool IsTouched { get; private set; }

    /// <summary>
    /// Ignores a series of clicks that began on something above the board, because a wrong cell may cost a heart.
    /// </summary>
    protected override bool NeedsSeparateClick => true;
    protected override bool ReappearsByItself => true;

    /// <summary>
    /// True if a click does something here. While a line is being drawn it is always true, because the line may cross
    /// solved cells.
    /// </summary>
    protected override bool IsClickable
    {
        get
        {
            if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return false;
            if (IsTouched) return true;
            var position = ToLocal(App.Current.Input.Pointer);
            return StripAt(position) is { } strip ? board.HandlesTap(strip) : board.HandlesTap(CellAt(position));
        }
    }

    /// <summary>
    /// Handles one phase of a touch. Everything that plays cells or uses a booster checks itself whether the board's
    /// input is blocked.
    /// </summary>
    protected override bool OnTouch(Touch touch)
    {
        var cell = CellAt(touch.Position);
        if (touch.Phase == TouchPhase.Press)
        {
            // The press isn't taken, so that dragging on from there plays nothing.
            if (HandleSpecialPress(touch, cell)) return false;
            isMarkingLine = board.tileSelection.CanBeginMarking(cell);
            windowSizeAtPress = App.Current.ScreenSize;
        }
        // The window has changed its size, so other cells are under the finger. They are played only after a new press.
        if (touch.Phase == TouchPhase.Drag && windowSizeAtPress != App.Current.ScreenSize) return true;
        // Plays the cells up to the place where the finger was lifted, because it may have moved since the last frame.
        if (touch.Phase == TouchPhase.Release) OnTouch(touch with { Phase = TouchPhase.Drag });
        IsTouched = touch.Phase is TouchPhase.Press or TouchPhase.Drag;
        if (isMarkingLine) MarkLine(touch, cell);
        else Play(touch, cell);
        return true;
    }

    /// <summary>
    /// Handles presses that deselect a booster, tap a clue strip or unlock the lines. Returns false for all others.
    /// </summary>
    private bool HandleSpecialPress(Touch touch, Vector2Int cell)
    {
        if (touch.IsRightButton && board.DeselectBooster()) return true;
        if (StripAt(touch.Position) is { } strip)
        {
            board.OnPairHolderTapped(strip);
            return true;
        }
        if (board.lockController.Active && !board.IsTileValid(cell))
        {
            board.lockController.OnTapBeside();
            return true;
        }
        return false;
    }

    private void Play(Touch touch, Vector2Int cell)
    {
        if (touch.Phase == TouchPhase.Press)
        {
            bool hasBooster = Game.boosterActive != Consumable.None;
            solvedStartCell = hasBooster || board.playerInput.CanBeginDrag(cell) ? null : cell;
            if (hasBooster && !board.HandlesTap(cell)) ShakeCell(cell);
            board.playerInput.PressCell(cell, touch.IsRightButton);
        }
        else if (touch.Phase == TouchPhase.Drag) DragTo(cell);
        else board.playerInput.MouseRelesed();
    }

    /// <summary>
    /// Continues a drag. If it began on a solved cell, that cell shakes to show why no line is drawn.
    /// </summary>
    private void DragTo(Vector2Int cell)
    {
        if (solvedStartCell is { } startCell && startCell != cell)
        {
            ShakeCell(startCell);
            solvedStartCell = null;
        }
        board.playerInput.DragTo(cell);
    }

    /// <summary>Shakes a cell, unless the board's input is blocked, as it is when the picture is finished.</summary>
    private void ShakeCell(Vector2Int cell)
    {
        if (!InputBlockerController.IsInputBlocked(BlockerType.Board)) CellViewAt(cell)?.Shake();
    }

    /// <summary>
    /// Highlights the clue numbers of the current cell, because it is easy to lose the line on a large board. Rockets
    /// and the paint roller aren't used on single cells, so nothing is highlighted for them.
    /// </summary>
    protected override void Update(float delta)
    {
        bool playsSingleCells = Game.boosterActive is Consumable.None or Consumable.BoosterShovel;
        var cell = playsSingleCells ? lastDragCell ?? keys.VisibleCell ?? PointedCell : null;
        foreach (var clue in clues) clue.IsLit = cell != null && clue.BelongsTo(cell.Value);
    }

    /// <summary>
    /// The cell under the finger or under the mouse pointer, or null if it is greyed out. In tutorials the pointer
    /// alone marks no cell, because only Zimo points there.
    /// </summary>
    internal Vector2Int? PointedCell
    {
        get
        {
            var input = App.Current.Input;
            var cell = CellAt(ToLocal(input.Pointer));
            bool isPointing = IsTouched || input.HasMouse && !Game.IsPlayingTutorial;
            if (!isPointing || !board.HasBegun || !board.IsTileValid(cell) || board[cell].lockFaded) return null;
            if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return null;
            return input.Reaches(this, input.Pointer) ? cell : null;
        }
    }

    private void MarkLine(Touch touch, Vector2Int cell)
    {
        var position = (touch.Position - gridCorner) / CellSize;
        position.Y = board.GridSize.x - position.Y;
        if (touch.Phase == TouchPhase.Press) board.tileSelection.Press(cell);
        else if (touch.Phase == TouchPhase.Drag) board.tileSelection.Drag(position);
        else if (touch.Phase == TouchPhase.Release) board.tileSelection.Release(crosses: touch.IsRightButton);
        else board.tileSelection.Cancel();
    }

    private void ShowSelection()
    {
        var selected = board.tileSelection.selectedTiles;
        var markedCells = board.tileSelection.MarkedTiles.ToHashSet();
        var colour = board.tileSelection.IsDiscarding ? Palette.Coral : Palette.Sea;
        foreach (var cell in cells) cell.Mark(markedCells.Contains(cell.Index) ? colour : null);
        lastDragCell = selected.Count > 0 ? selected[^1] : null;
        if (Player.BoardTooltipsActive) ShowCountAbove(selected.FirstOrDefault(), selected.Count);
    }

    private PairHolder? StripAt(Vector2 position)
    {
        var cell = CellAt(position);
        bool isLeft = position.X < gridCorner.X - FrameWidth, isAbove = position.Y < gridCorner.Y - FrameWidth;
        if (isLeft && cell.x >= 0 && cell.x < board.GridSize.x) return board.GetPairHolder(cell.x, isRow: true);
        if (isAbove && cell.y >= 0 && cell.y < board.GridSize.y) return board.GetPairHolder(cell.y, isRow: false);
        return null;
    }
}
