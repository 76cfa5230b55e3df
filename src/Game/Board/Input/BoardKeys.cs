namespace Zimoweave;

/// <summary>
/// Plays the board from the keyboard: arrows move a frame from cell to cell, space fills and X crosses. With the key
/// held, the arrows draw a line.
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
            played = key;
            bool fills = key == Key.Space && !Game.IsPlayingTutorial;           // a lesson sets the switch itself
            board.playerInput.PressOn(at, crosses: key == Key.X, fills);
        }
    }

    private void LetGo()
    {
        if (played == null) return;
        played = null;
        board.playerInput.Release();
    }

    private void Move(Vector2Int way)
    {
        if (Active && board.IsTileValid(at + way)) at += way;
        (Active, Offset) = (true, view.PlaceOf(at));
        if (played != null) board.playerInput.DragTo(at);
    }

    protected override void Paint(Pen pen) =>
        pen.Edge(new Rect(-3, -3, Extent.X + 3, Extent.Y + 3), 18, 9, Palette.Sun);
}
