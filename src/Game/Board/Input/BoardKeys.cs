namespace Zimoweave;

/// <summary>
/// Plays the board from the keyboard. Arrow keys move a frame from cell to cell, space fills and X crosses; with one of
/// these keys held, the arrows draw a line. 1, 2 and 3 select a booster, and the frame shows what space would hit. At
/// the edge, an arrow leads on to the clue numbers, where space locks a line. The rules are the same as for the mouse.
/// </summary>
public sealed partial class BoardKeys : Node
{
    public static readonly IReadOnlyDictionary<Key, Vector2Int> Directions = new Dictionary<Key, Vector2Int>
    {
        [Key.Up] = new(1, 0), [Key.Down] = new(-1, 0), [Key.Left] = new(0, -1), [Key.Right] = new(0, 1),
    };

    private readonly BoardView view;
    private readonly TileManager board;
    private Vector2Int? place;      // the cell in the frame; null: First
    private bool isInRows;          // the last arrow went up or down: the paint roller takes rows
    private Key? played;            // the key that is held down to draw a line
    private bool selects;           // the line is only marked, and played when the key is released
    private bool waits;             // nothing is played until an arrow key follows
    private double uncovered = double.MinValue;

    private static Input Input => App.Current.Input;
    private static KeyboardFocus Buttons => PopupManager.Instance.Keys;

    public BoardKeys(BoardView view, TileManager board)
    {
        this.view = view;
        this.board = board;
        Anchor = Place.TopLeft;
        Touchable = false;
        Active = false;
        Add(sign);
    }

    private Vector2Int At => place ?? First;

    /// <summary>The cell in the frame, or null while the frame is hidden.</summary>
    internal Vector2Int? Cell => Active ? At : null;

    protected override void OnEnter()
    {
        Listen(Input.KeyPressed, Press);
        Listen(Input.KeyReleased, key => { if (key == played) LetGo(); });
        Listen(PopupManager.OnPopupFocusChanged, (popup, _, _) =>
        {
            if (popup == PopupType.None) uncovered = App.Current.RealTime;
        });
        Listen(Buttons.WentBesideBoard, isAway =>
        {
            if (isAway) Active = false;
            else if (TileManager.boardReadyToPlay && !board.endCoroutineAlreadyCalled) Show(At);
        });
        Listen(TileManager.BoosterActivated, _ => PlaceFrame());
        Listen(board.Built, () => (place, Active) = (null, false));
        Listen(board.PictogramRevealed, _ => Active = false);                       // nothing may cover the picture
        Listen(Input.AnyPress, at =>
        {
            LetGo();
            if (view.CellOn(at) is not { } cell) return;
            Active = false;                                                         // the mouse is in use again
            if (Input.Reaches(view, at)) place = cell;
        });
        Listen(board.playerInput.DragCounted, (count, end) => { if (count > 0 && played == null) place = end; });
    }

    private void Press(Key key)
    {
        pointer = Input.Pointer * App.Current.PixelScale;
        if (!TileManager.boardReadyToPlay || board.endCoroutineAlreadyCalled || view.IsTouched) return;
        if (Buttons.IsBesideBoard || !Input.Reaches(view, view.OnScreen(At))) return;
        if (Directions.TryGetValue(key, out var way)) Move(way);
        else if (played != null) return;
        else if (key is >= Key.Digit1 and <= Key.Digit3) TakeBooster(key - Key.Digit1);
        // the key was meant for the popup that has just closed
        else if (App.Current.RealTime < uncovered + PopupBase.LookTime) return;
        else if (!Active && key is Key.Space or Key.Enter or Key.X) ShowFrameFirst(key);
        else if (Game.boosterActive != Consumable.None && key is Key.Space or Key.Enter) UseBooster();
        else if (key is Key.Space or Key.X) Play(key);
    }

    private void Play(Key key)
    {
        if (NumbersAt(At) is { } numbers)
        {
            if (key == Key.Space) board.OnPairHolderTapped(numbers);
            return;
        }
        played = key;
        waits = HasToDraw;
        if (!waits) Begin();
    }

    private void Begin()
    {
        (waits, selects) = (false, board.tileSelection.CanBegin(At));
        if (selects) board.tileSelection.Press(At);
        else board.playerInput.PressOn(At, Crosses, Fills);
    }

    private bool HasToDraw => Player.Tutorials.Showing?.AsksForLineFrom(At) == true;
    private bool Crosses => played == Key.X;
    private bool Fills => played == Key.Space && !Game.IsPlayingTutorial;       // a tutorial sets the switch itself

    private void LetGo()
    {
        if (played == null) return;
        if (!waits && selects) board.tileSelection.Release(Crosses, Fills);
        else if (!waits) board.playerInput.Release();
        else if (HasToDraw) Shake();
        played = null;
        waits = false;
    }

    private void Move(Vector2Int way)
    {
        bool turns = Active && Game.boosterActive == Consumable.BoosterPaint && isInRows != (way.x != 0);
        isInRows = way.x != 0 || place == null;
        if (waits) Begin();
        Show(place != null && !turns && CanMoveTo(At + way) ? At + way : At);
        if (played == null) return;
        if (!Player.DrawsByKeys) Player.DrawsByKeys = true;
        if (selects) board.tileSelection.Drag(TileManager.GetMiddle(At));
        else board.playerInput.DragTo(At);
    }
}
