namespace Zimoweave;

/// <summary>The frame that shows what the keys mean. As soon as the mouse plays, it goes.</summary>
public sealed partial class BoardKeys
{
    /// <summary>A mouse that somebody has only touched moves less.</summary>
    private const float Nudge = 30;
    /// <summary>Where it was when a key was pressed last, in pixels: another window has other units.</summary>
    private Vector2 pointer;
    /// <summary>
    /// While a lesson has no switch yet that tells of it. It is low enough for the frame that a lesson draws around the
    /// cells: that crosses no sign.
    /// </summary>
    private readonly TouchKey sign = new(Place.Center,
        static () => Game.IsPlayingTutorial && GameCanvasManager.Current?.CrossButtonHelper.Touchable != true)
    {
        Anchor = Place.Bottom, Offset = new(0, 15), Scale = .5f,
    };

    /// <summary>
    /// The middle, or where a lesson points: it closes all cells but those that it asks for. It may ask for a number.
    /// </summary>
    private Vector2Int First
    {
        get
        {
            var middle = new Vector2Int(board.GridSize.x / 2, board.GridSize.y / 2);
            if (!board.Cells.Any(cell => cell.isLockTile)) return middle;
            var cells = board.Cells.Where(cell => !cell.IsClosed && !cell.IsSolved()).Select(cell => cell.TileIndex);
            var lines = board.PairHolders.Where(strip => strip.IsInteractable).SelectMany(strip => strip.MyLineTiles);
            return cells.OrderBy(cell => (-cell.x, cell.y)).Concat(lines).FirstOrDefault(middle);
        }
    }

    private void Show(Vector2Int at)
    {
        (place, Active) = (at, true);
        Lie();
    }

    /// <summary>It plays nothing yet, unless an arrow leads on while it is held.</summary>
    private void LookFirst(Key key)
    {
        Show(view.Pointed ?? At);
        if (key != Key.Enter && Game.boosterActive == Consumable.None && NumbersAt(At) == null)
            (played, waits) = (key, true);
    }

    protected override void Update(float delta)
    {
        float moved = Vector2.Distance(Finger.Pointer, pointer / App.Current.PixelScale);
        bool isMeant = Finger.HasMouse && played == null && moved > Nudge;
        if (isMeant && Finger.Reaches(view, Finger.Pointer)) Active = false;
    }

    /// <summary>The key does nothing here.</summary>
    private void Shake()
    {
        AudioManager.Instance.PlaySound(AudioType.UI_ButtonClick);
        Tween(.4f, t => Shift = new(8 * t, 0), Ease.Punch(4));
    }

    /// <summary>Around its cell, or its numbers; or around what the booster in the hand would hit.</summary>
    private void Lie()
    {
        if (Game.boosterActive == Consumable.None && NumbersAt(At) is { } numbers)
        {
            var strip = view.ViewOf(numbers);
            (Offset, Width, Height) = (strip.Offset, strip.Width, strip.Height);
            return;
        }
        int top = board.GridSize.x - 1, right = board.GridSize.y - 1;
        if (place is { } at) place = new(Math.Clamp(at.x, 0, top), Math.Clamp(at.y, 0, right));
        Vector2 cell = view.PlaceOf(At), first = view.PlaceOf(new(top, 0)), last = view.PlaceOf(new(0, right));
        var (from, to) = Game.boosterActive switch
        {
            Consumable.BoosterRocket => (first, last),
            Consumable.BoosterPaint when isInRows => (new(0, cell.Y), new(last.X, cell.Y)),
            Consumable.BoosterPaint => (new(cell.X, 0), new(cell.X, last.Y)),
            _ => (cell, cell),
        };
        (Offset, Width, Height) = (from, to.X - from.X + BoardView.Cell, to.Y - from.Y + BoardView.Cell);
    }

    /// <summary>On cells of each colour, also on those as yellow as itself.</summary>
    protected override void Paint(Pen pen)
    {
        pen.Edge(new Rect(-8, -8, Extent.X + 8, Extent.Y + 8), 23, 17, Palette.Paper);
        pen.Edge(new Rect(-3, -3, Extent.X + 3, Extent.Y + 3), 18, 9, Palette.Sun);
    }
}
