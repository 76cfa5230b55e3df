namespace Zimoweave;

/// <summary>
/// Plays the board from the keyboard. Arrow keys move a frame from cell to cell, space fills and X crosses; with one of
/// these keys held, the arrows draw a line. 1, 2 and 3 select a booster, and the frame shows what space would hit. At
/// the edge, an arrow leads on to the clue numbers, where space locks a line. The rules are the same as for the mouse.
/// </summary>
public sealed partial class BoardKeyboardInput : Node
{
    public static readonly IReadOnlyDictionary<Key, Vector2Int> Directions = new Dictionary<Key, Vector2Int>
    {
        [Key.Up] = new(1, 0), [Key.Down] = new(-1, 0), [Key.Left] = new(0, -1), [Key.Right] = new(0, 1),
    };

    private readonly BoardView view;
    private readonly TileManager board;
    private Vector2Int? framedCell;     // the cell in the frame; null: StartCell
    private bool isRollerOnRows;        // the last arrow went up or down: the paint roller takes rows
    private Key? heldKey;               // the key that is held down to draw a line
    private bool isMarkingLine;         // the line is only marked, and played when the key is released
    private bool waitsForArrow;         // nothing is played until an arrow key follows
    private double popupClosedAt = double.MinValue;

    private static Input Input => App.Current.Input;
    private static KeyboardFocus ButtonFocus => PopupManager.Instance.Keys;

    public BoardKeyboardInput(BoardView view, TileManager board)
    {
        this.view = view;
        this.board = board;
        Anchor = Place.TopLeft;
        Touchable = false;
        Active = false;
        Add(keyHint);
    }

    private Vector2Int CurrentCell => framedCell ?? StartCell;

    /// <summary>The cell in the frame, or null while the frame is hidden.</summary>
    internal Vector2Int? VisibleCell => Active ? CurrentCell : null;

    protected override void OnEnter()
    {
        Listen(Input.KeyPressed, OnKeyPressed);
        Listen(Input.KeyReleased, key => { if (key == heldKey) ReleaseKey(); });
        Listen(PopupManager.OnPopupFocusChanged, (popup, _, _) =>
        {
            if (popup == PopupType.None) popupClosedAt = App.Current.RealTime;
        });
        Listen(ButtonFocus.WentBesideBoard, isAway =>
        {
            if (isAway) Active = false;
            else if (TileManager.boardReadyToPlay && board.IsInPlay) ShowFrame(CurrentCell);
        });
        Listen(TileManager.BoosterActivated, _ => PlaceFrame());
        Listen(board.Built, () =>
        {
            framedCell = null;
            Active = false;
        });
        Listen(board.PictogramRevealed, _ => Active = false);  // nothing may cover the picture
        Listen(Input.AnyPress, position =>
        {
            ReleaseKey();
            if (view.ScreenToCell(position) is not { } cell) return;
            Active = false;  // the mouse is in use again
            if (Input.Reaches(view, position)) framedCell = cell;
        });
        Listen(board.playerInput.DragChanged, (count, end) => { if (count > 0 && heldKey == null) framedCell = end; });
    }

    private void OnKeyPressed(Key key)
    {
        pointerAtKeyPress = Input.Pointer * App.Current.PixelScale;
        if (!TileManager.boardReadyToPlay || !board.IsInPlay || view.IsTouched) return;
        if (ButtonFocus.IsBesideBoard || !Input.Reaches(view, view.CellToScreen(CurrentCell))) return;
        if (Directions.TryGetValue(key, out var direction))
        {
            Move(direction);
            return;
        }
        if (heldKey != null) return;
        if (key is >= Key.Digit1 and <= Key.Digit3)
        {
            PressBoosterButton(key - Key.Digit1);
            return;
        }
        // Ignores a key that was meant for the popup that has just closed.
        if (App.Current.RealTime < popupClosedAt + PopupBase.LookTime) return;
        if (!Active && key is Key.Space or Key.Enter or Key.X) ShowFrameFirst(key);
        else if (Game.boosterActive != Consumable.None && key is Key.Space or Key.Enter) UseBooster();
        else if (key is Key.Space or Key.X) Play(key);
    }

    private void Play(Key key)
    {
        if (StripAt(CurrentCell) is { } clueStrip)
        {
            if (key == Key.Space) board.OnPairHolderTapped(clueStrip);
            return;
        }
        heldKey = key;
        waitsForArrow = MustDrawLine;
        if (!waitsForArrow) BeginLine();
    }

    private void BeginLine()
    {
        waitsForArrow = false;
        isMarkingLine = board.tileSelection.CanBeginMarking(CurrentCell);
        if (isMarkingLine) board.tileSelection.Press(CurrentCell);
        else board.playerInput.PressCell(CurrentCell, IsCrossing, IsFilling);
    }

    private bool MustDrawLine => Player.Tutorials.Showing?.AsksForLineFrom(CurrentCell) == true;
    private bool IsCrossing => heldKey == Key.X;
    private bool IsFilling => heldKey == Key.Space && !Game.IsPlayingTutorial;  // a tutorial sets the switch itself

    private void ReleaseKey()
    {
        if (heldKey == null) return;
        if (!App.Current.HasFocus) board.tileSelection.Cancel();  // another window has taken the key away
        if (!waitsForArrow && isMarkingLine) board.tileSelection.Release(IsCrossing, IsFilling);
        else if (!waitsForArrow) board.playerInput.MouseRelesed();
        else if (MustDrawLine) Shake();
        heldKey = null;
        waitsForArrow = false;
    }

    private void Move(Vector2Int direction)
    {
        bool isVertical = direction.x != 0;
        bool turnsRoller = Active && Game.boosterActive == Consumable.BoosterPaint && isRollerOnRows != isVertical;
        isRollerOnRows = isVertical || framedCell == null;  // the first arrow only shows the frame, on a row
        if (waitsForArrow) BeginLine();
        var next = CurrentCell + direction;
        bool moves = framedCell != null && !turnsRoller && CanMoveTo(next);
        ShowFrame(moves ? next : CurrentCell);
        if (heldKey == null) return;
        if (!Player.HasDrawnByKey) Player.HasDrawnByKey = true;
        if (isMarkingLine) board.tileSelection.Drag(TileManager.GetMiddle(CurrentCell));
        else board.playerInput.DragTo(CurrentCell);
    }
}
