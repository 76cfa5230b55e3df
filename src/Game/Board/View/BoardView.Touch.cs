namespace Zimoweave;

/// <summary>The finger on the board: it plays cells, marks a line, or taps a clue strip.</summary>
public sealed partial class BoardView
{
    private bool selects;           // this touch marks a line instead of playing it
    private Vector2 window;
    private Vector2Int? reached;    // by the line that is being drawn
    private Vector2Int? settled;    // this touch has begun there, where nothing begins

    /// <summary>A finger plays: the keys wait.</summary>
    internal bool IsTouched { get; private set; }

    /// <summary>Who clicks on and on at what lay over it means no cell: that may cost a heart.</summary>
    protected override bool WantsOwnClick => true;
    protected override bool ComesBack => true;

    /// <summary>The line that is being drawn may well cross cells that are solved.</summary>
    protected override bool AnswersClicks
    {
        get
        {
            if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return false;
            if (IsTouched) return true;
            var place = ToLocal(App.Current.Input.Pointer);
            return StripAt(place) is { } strip ? board.AnswersTap(strip) : board.AnswersTap(CellAt(place));
        }
    }

    protected override bool OnTouch(Touch touch)
    {
        var cell = CellAt(touch.At);
        if (touch.Phase == Phase.Press)
        {
            if (touch.Secondary && board.PutBoosterDown()) return false;
            if (StripAt(touch.At) is { } strip)
            {
                board.OnPairHolderTapped(strip);
                return false;
            }
            if (board.lockController.Active && !board.IsTileValid(cell))
            {
                board.lockController.TapBeside();
                return false;
            }
            selects = board.tileSelection.CanBegin(cell);
            window = App.Current.Extent;
        }
        // In another window other cells have come under the finger: it plays them when it presses again.
        else if (touch.Phase == Phase.Drag && window != App.Current.Extent) return true;
        if (touch.Phase == Phase.Release) OnTouch(touch with { Phase = Phase.Drag });    // further on, if it is quick
        IsTouched = touch.Phase is Phase.Press or Phase.Drag;
        if (selects) Select(touch, cell);
        else Play(touch, cell);
        return true;
    }

    private void Play(Touch touch, Vector2Int cell)
    {
        if (touch.Phase == Phase.Press)
        {
            bool isArmed = Game.boosterActive != Consumable.None;
            settled = isArmed || board.playerInput.CanBegin(cell) ? null : cell;
            if (isArmed && !board.AnswersTap(cell)) Refuse(cell);
            board.playerInput.PressOn(cell, touch.Secondary);
        }
        else if (touch.Phase == Phase.Drag) DragTo(cell);
        else board.playerInput.Release();
    }

    /// <summary>Who slides on from a cell that is solved sees that this one holds the line up.</summary>
    private void DragTo(Vector2Int cell)
    {
        if (settled is { } from && from != cell)
        {
            Refuse(from);
            settled = null;
        }
        board.playerInput.DragTo(cell);
    }

    /// <summary>While the board hears nobody, as when its picture is finished, it stands still.</summary>
    private void Refuse(Vector2Int cell)
    {
        if (!InputBlockerController.IsInputBlocked(BlockerType.Board)) At(cell)?.Refuse();
    }

    /// <summary>
    /// The numbers of the cell that one plays are lit: on a large board one loses the line. Rockets and the roller are
    /// for no single cell.
    /// </summary>
    protected override void Update(float delta)
    {
        bool isForOne = Game.boosterActive is Consumable.None or Consumable.BoosterShovel;
        var cell = isForOne ? reached ?? keys.Cell ?? Pointed : null;
        foreach (var clue in clues) clue.IsLit = cell is { } at && clue.BelongsTo(at);
    }

    /// <summary>
    /// The cell under the finger, or under the mouse before it presses, if it isn't greyed out. In a lesson only Zimo
    /// points.
    /// </summary>
    internal Vector2Int? Pointed
    {
        get
        {
            var input = App.Current.Input;
            var cell = CellAt(ToLocal(input.Pointer));
            bool isMeant = (IsTouched || input.HasMouse && !Game.IsPlayingTutorial)
                && board.HasBegun && board.IsTileValid(cell) && !board[cell].lockFaded
                && !InputBlockerController.IsInputBlocked(BlockerType.Board) && input.Reaches(this, input.Pointer);
            return isMeant ? cell : null;
        }
    }

    private void Select(Touch touch, Vector2Int cell)
    {
        var place = (touch.At - corner) / Cell;
        place.Y = board.GridSize.x - place.Y;
        if (touch.Phase == Phase.Press) board.tileSelection.Press(cell);
        else if (touch.Phase == Phase.Drag) board.tileSelection.Drag(place);
        else if (touch.Phase == Phase.Release) board.tileSelection.Release(crosses: touch.Secondary);
        else board.tileSelection.Forget();
    }

    private void ShowSelection()
    {
        var selected = board.tileSelection.selectedTiles;
        var played = selected.TakeWhile(board.tileSelection.TakesMark).ToHashSet();
        var colour = board.tileSelection.IsDiscarding ? Palette.Coral : Palette.Sea;
        foreach (var cell in cells) cell.Mark(played.Contains(cell.Index) ? colour : null);
        reached = selected.Count > 0 ? selected[^1] : null;
        if (Player.BoardTooltipsActive)
            CountAbove(selected.FirstOrDefault(), selected.Count);
    }

    private PairHolder? StripAt(Vector2 place)
    {
        var cell = CellAt(place);
        bool isLeft = place.X < corner.X - Frame, isAbove = place.Y < corner.Y - Frame;
        if (isLeft && cell.x >= 0 && cell.x < board.GridSize.x) return board.GetPairHolder(cell.x, true);
        if (isAbove && cell.y >= 0 && cell.y < board.GridSize.y) return board.GetPairHolder(cell.y, false);
        return null;
    }
}
