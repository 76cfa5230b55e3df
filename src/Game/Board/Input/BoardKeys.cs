namespace Zimoweave;

/// <summary>
/// Plays the board from the keyboard: arrows move a frame from cell to cell, space fills and X crosses. With the key
/// held, the arrows draw a line. All of it is what a finger would do.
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
        Width = Height = BoardView.Cell;
    }

    /// <summary>Where the frame is, if it is seen.</summary>
    internal Vector2Int? Cell => Active ? at : null;

    protected override void OnEnter()
    {
        Listen(App.Current.Input.KeyPressed, Press);
        Listen(App.Current.Input.KeyReleased, key => { if (key == played) LetGo(); });
        Listen(PopupManager.OnPopupFocusChanged, (popup, _, _) =>
        {
            if (popup == PopupType.None) uncovered = App.Current.RealTime;
        });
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
        else if (key is Key.Space or Key.X && Active && played == null
            && App.Current.RealTime >= uncovered + PopupBase.LookTime)      // else it was meant for the popup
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
        if (Active && board.IsTileValid(at + way)) at += way;
        (Active, Offset) = (true, view.PlaceOf(at));
        if (played != null && selects) board.tileSelection.Drag(TileManager.GetMiddle(at));
        else if (played != null) board.playerInput.DragTo(at);
    }

    protected override void Paint(Pen pen) =>
        pen.Edge(new Rect(-3, -3, Extent.X + 3, Extent.Y + 3), 18, 9, Palette.Sun);
}
