namespace Zimoweave;

/// <summary>
/// Draws the frame that marks the cell for keyboard play. The frame disappears as soon as the mouse is used.
/// </summary>
public sealed partial class BoardKeyboardInput
{
    /// <summary>
    /// How far the pointer must move before the frame disappears. A mouse that was only touched moves less.
    /// </summary>
    private const float MinPointerMove = 30;
    /// <summary>
    /// The pointer's position at the last key press, in pixels, because the size of a unit depends on the window.
    /// </summary>
    private Vector2 pointerAtKeyPress;
    /// <summary>
    /// Shows the key that plays the cell, in tutorials that don't show the fill/cross switch yet. The sign is low
    /// enough to stay clear of the frame that a tutorial draws around its cells.
    /// </summary>
    private readonly KeyHint keyHint = new(Place.Center,
        static () => Game.IsPlayingTutorial && GameCanvasManager.Current?.CrossButtonHelper.Touchable != true)
    {
        Anchor = Place.Bottom, Offset = new(0, 15), Scale = .5f,
    };

    /// <summary>
    /// The cell where the frame begins: the middle of the board or, in a tutorial, the first cell that can be played.
    /// If the tutorial asks for a clue strip, it is the first cell of that line.
    /// </summary>
    private Vector2Int StartCell
    {
        get
        {
            var middle = new Vector2Int(board.GridSize.x / 2, board.GridSize.y / 2);
            if (!board.Cells.Any(cell => cell.isLockTile)) return middle;
            var openCells = board.Cells.Where(cell => !cell.IgnoresPresses && !cell.IsSolved());
            var fromTopLeft = openCells.Select(cell => cell.TileIndex).OrderBy(cell => (-cell.x, cell.y));
            var stripCells = board.PairHolders.Where(strip => strip.IsInteractable).SelectMany(strip => strip.AllTiles);
            return fromTopLeft.Concat(stripCells).FirstOrDefault(middle);
        }
    }

    private void ShowFrame(Vector2Int cell)
    {
        framedCell = cell;
        Active = true;
        PlaceFrame();
    }

    /// <summary>
    /// Shows the frame at the first key press, without playing the cell. If the key is held and an arrow key follows,
    /// the two draw a line.
    /// </summary>
    private void ShowFrameFirst(Key key)
    {
        ShowFrame(view.PointedCell ?? CurrentCell);
        if (key != Key.Enter && Game.boosterActive == Consumable.None && StripAt(CurrentCell) == null)
        {
            heldKey = key;
            waitsForArrow = true;
        }
    }

    protected override void Update(float delta)
    {
        float pointerDistance = Vector2.Distance(Input.Pointer, pointerAtKeyPress / App.Current.PixelScale);
        bool isMouseMoved = Input.HasMouse && heldKey == null && pointerDistance > MinPointerMove;
        if (isMouseMoved && Input.Reaches(view, Input.Pointer)) Active = false;
    }

    /// <summary>Shakes the frame to show that the key does nothing here.</summary>
    private void Shake()
    {
        AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);
        Tween(.4f, t => Translation = new(8 * t, 0), Ease.Punch(4));
    }

    /// <summary>
    /// Places the frame around its cell, its clue numbers, or everything that the selected booster would hit.
    /// </summary>
    private void PlaceFrame()
    {
        if (Game.boosterActive == Consumable.None && StripAt(CurrentCell) is { } clueStrip)
        {
            var stripView = view.ViewOf(clueStrip);
            Offset = stripView.Offset;
            Width = stripView.Width;
            Height = stripView.Height;
            return;
        }
        int top = board.GridSize.x - 1, right = board.GridSize.y - 1;
        // With a booster the frame leaves the clue numbers, because boosters are only used on cells and lines.
        if (framedCell is { } cell) framedCell = new(Math.Clamp(cell.x, 0, top), Math.Clamp(cell.y, 0, right));
        var lastCell = view.TopLeftOf(new(0, right));
        Vector2 from = view.TopLeftOf(CurrentCell), to = from;
        switch (Game.boosterActive)
        {
            case Consumable.BoosterRocket:
                from = view.TopLeftOf(new(top, 0));
                to = lastCell;
                break;
            case Consumable.BoosterPaint when isRollerOnRows:  // the row with its clue numbers
                from.X = 0;
                to.X = lastCell.X;
                break;
            case Consumable.BoosterPaint:
                from.Y = 0;
                to.Y = lastCell.Y;
                break;
        }
        Offset = from;
        Width = to.X - from.X + BoardView.CellSize;
        Height = to.Y - from.Y + BoardView.CellSize;
    }

    /// <summary>Draws two edges in different colours, so that the frame can be seen on cells of every colour.</summary>
    protected override void Paint(Pen pen)
    {
        pen.BoxOutline(new Rect(-8, -8, ActualSize.X + 8, ActualSize.Y + 8), 23, 17, Palette.Paper);
        pen.BoxOutline(new Rect(-3, -3, ActualSize.X + 3, ActualSize.Y + 3), 18, 9, Palette.Sun);
    }
}
