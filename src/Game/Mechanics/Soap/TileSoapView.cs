namespace Zimoweave;

/// <summary>Foam. Neighbouring cells join into one patch without a gap.</summary>
public sealed class TileSoapView : TileView
{
    private static readonly Color foam = new(0xFFFDF6FF), shadow = new(0xFFDCCBF5), shine = new(0xFFFFFFFF), drop = new(0xB0C7A8F0);
    private const float Gap = 12, Round = 24;

    private bool IsSoap(int up, int right)
    {
        var there = Cell.TileIndex + new Vector2Int(up, right);
        return Cell.Board.IsTileValid(there) && Cell.Board[there].IsCurrentTileType(TileType.TileSoap);
    }

    private (bool Up, bool Down, bool Left, bool Right) Joined => (IsSoap(1, 0), IsSoap(-1, 0), IsSoap(0, -1), IsSoap(0, 1));

    protected override void OnEnter()
    {
        Listen(Tile.Changed, Repaint);
        Listen(TileManager.moveEnded, Repaint);
    }

    protected override object? PaintKey => Joined;

    protected override void Paint(Pen pen)
    {
        var (up, down, left, right) = Joined;
        var all = new Rect(0, 0, Extent.X, Extent.Y);
        var wide = new Rect(left ? -Gap : 0, up ? -Gap : 0, Extent.X + (right ? Gap : 0), Extent.Y + (down ? Gap : 0));
        pen.Box(all, Round, foam);
        if (left || right) pen.Box(new Rect(left ? wide.Left : Round, 0, right ? wide.Right : Extent.X - Round, Extent.Y), 0, foam);
        if (up || down) pen.Box(new Rect(0, up ? wide.Top : Round, Extent.X, down ? wide.Bottom : Extent.Y - Round), 0, foam);
        if (!down) pen.Box(new Rect(left ? wide.Left : Round / 2, Extent.Y - 9, right ? wide.Right : Extent.X - Round / 2, Extent.Y - 2), 3, shadow);
        if (!up) pen.Box(new Rect(left ? wide.Left : Round / 2, 4, right ? wide.Right : Extent.X - Round / 2, 9), 3, shine);
        foreach (var (x, y, r) in new[] { (.3f, .34f, 13f), (.66f, .28f, 8f), (.62f, .66f, 15f), (.28f, .72f, 7f) })
        {
            var at = new Vector2(Extent.X * x, Extent.Y * y);
            pen.Circle(at, r, drop);
            pen.Circle(at - new Vector2(r * .3f), r * .45f, shine);
        }
    }
}
