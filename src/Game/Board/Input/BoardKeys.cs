namespace Zimoweave;

/// <summary>
/// Plays the board from the keyboard: arrows move a frame from cell to cell, space fills and X crosses. With the key
/// held, the arrows draw a line. 1, 2 and 3 take a booster, and the frame shows what space hits with it. All of it is
/// what a finger would do.
/// </summary>
public sealed class BoardKeys : Node
{
    public static readonly IReadOnlyDictionary<Key, Vector2Int> Ways = new Dictionary<Key, Vector2Int>
    {
        [Key.Up] = new(1, 0), [Key.Down] = new(-1, 0), [Key.Left] = new(0, -1), [Key.Right] = new(0, 1),
    };

    private readonly BoardView view;
    private readonly TileManager board;
    private Vector2Int at;
    private bool isInRows;          // arrows have led it up or down last: the roller takes rows
    private Key? played;            // held down: it draws a line
    private bool selects;           // that is only marked, and played when the key is let go
    private double uncovered = double.MinValue;

    public BoardKeys(BoardView view, TileManager board)
    {
        this.view = view;
        this.board = board;
        Anchor = Place.TopLeft;
        Touchable = false;
        Active = false;
    }

    /// <summary>The one in the frame.</summary>
    internal Vector2Int? Cell => Active ? at : null;

    protected override void OnEnter()
    {
        Listen(App.Current.Input.KeyPressed, Press);
        Listen(App.Current.Input.KeyReleased, key => { if (key == played) LetGo(); });
        Listen(PopupManager.OnPopupFocusChanged, (popup, _, _) =>
        {
            if (popup == PopupType.None) uncovered = App.Current.RealTime;
        });
        Listen(TileManager.BoosterActivated, _ => Lie());
        Listen(board.PictogramRevealed, _ => Active = false);                       // nothing lies on the picture
        Listen(App.Current.Input.AnyPress, place =>
        {
            LetGo();
            if (view.HasCellAt(place)) Active = false;                               // the mouse plays again
        });
    }

    private void Press(Key key)
    {
        if (!TileManager.boardReadyToPlay || board.endCoroutineAlreadyCalled || view.IsTouched) return;
        if (!Active) at = new(board.GridSize.x / 2, board.GridSize.y / 2);
        if (!App.Current.Input.Reaches(view, view.OnScreen(at))) return;
        if (Ways.TryGetValue(key, out var way)) Move(way);
        else if (played != null) return;
        else if (key is >= Key.Digit1 and <= Key.Digit3) TakeBooster(key - Key.Digit1);
        else if (App.Current.RealTime < uncovered + PopupBase.LookTime) return;             // meant for the popup
        else if (Game.boosterActive != Consumable.None && key is Key.Space or Key.Enter) UseBooster();
        else if (Active && key is Key.Space or Key.X)
        {
            (played, selects) = (key, board.tileSelection.CanBegin(at));
            if (selects) board.tileSelection.Press(at);
            else board.playerInput.PressOn(at, Crosses, Fills);
        }
    }

    private bool Crosses => played == Key.X;
    private bool Fills => played == Key.Space && !Game.IsPlayingTutorial;       // a lesson sets the switch itself

    private void LetGo()
    {
        if (played == null) return;
        if (selects) board.tileSelection.Release(Crosses, Fills);
        else board.playerInput.Release();
        played = null;
    }

    private void Move(Vector2Int way)
    {
        bool turns = Game.boosterActive == Consumable.BoosterPaint && isInRows != (way.x != 0);
        isInRows = way.x != 0;
        if (Active && !turns && board.IsTileValid(at + way)) at += way;
        Active = true;
        Lie();
        if (played != null && selects) board.tileSelection.Drag(TileManager.GetMiddle(at));
        else if (played != null) board.playerInput.DragTo(at);
    }

    /// <summary>Around its cell; or around what the booster in the hand would hit.</summary>
    private void Lie()
    {
        Vector2 cell = view.PlaceOf(at), first = view.PlaceOf(new(board.GridSize.x - 1, 0)),
            last = view.PlaceOf(new(0, board.GridSize.y - 1));
        var (from, to) = Game.boosterActive switch
        {
            Consumable.BoosterRocket => (first, last),
            Consumable.BoosterPaint when isInRows => (new(0, cell.Y), new(last.X, cell.Y)),
            Consumable.BoosterPaint => (new(cell.X, 0), new(cell.X, last.Y)),
            _ => (cell, cell),
        };
        (Offset, Width, Height) = (from, to.X - from.X + BoardView.Cell, to.Y - from.Y + BoardView.Cell);
    }

    // ---- boosters

    private void TakeBooster(int which)
    {
        GameCanvasManager.Current?.BoosterMenuUi.Press(which);
        Active |= Game.boosterActive != Consumable.None && view.Pointed == null;    // else the mouse shows the cell
    }

    private void UseBooster()
    {
        if (!Active)                                    // the mouse has pointed: first one sees what a key would hit
        {
            at = view.Pointed ?? at;
            Active = true;
            Lie();
        }
        else if (Game.boosterActive == Consumable.BoosterPaint)
            board.OnPairHolderTapped(board.GetPairHolder(isInRows ? at.x : at.y, isInRows));
        else if (!InputBlockerController.IsInputBlocked(BlockerType.Board)) board.UseBoosterOn(at);
    }

    protected override void Paint(Pen pen) =>
        pen.Edge(new Rect(-3, -3, Extent.X + 3, Extent.Y + 3), 18, 9, Palette.Sun);
}
