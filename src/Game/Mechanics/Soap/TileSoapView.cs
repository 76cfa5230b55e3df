namespace Zimoweave;

/// <summary>
/// The foam of soap. Foam on neighbouring cells joins into one cloud without a gap; the open edges are round puffs.
/// </summary>
public sealed class TileSoapView : TileView
{
    private static readonly Color rim = new(0xFFC3A9EE), foam = new(0xFFF6EDFF), puff = new(0xFFFFFFFF),
        drop = new(0xFFD9C3F7);
    private const float CellGap = 6, RimWidth = 5;

    private bool IsSoap(int up, int right)
    {
        var neighbour = Cell.TileIndex + new Vector2Int(up, right);
        return Cell.Board.IsTileValid(neighbour) && Cell.Board[neighbour].IsCurrentTileType(TileType.TileSoap);
    }

    private (bool Up, bool Down, bool Left, bool Right) JoinedSides =>
        (IsSoap(1, 0), IsSoap(-1, 0), IsSoap(0, -1), IsSoap(0, 1));

    protected override void OnEnter()
    {
        Listen(Tile.Changed, Repaint);
        Listen(TileManager.moveEnded, Repaint);
    }

    public override void Leave() => GrowAndFade();  // SoapBubbleSpawner lets the bubbles rise

    protected override object? PaintKey => (JoinedSides, IsSoap(-1, 1));

    protected override void Paint(Pen pen)
    {
        DrawFoam(pen, rim, 0);
        DrawFoam(pen, foam, RimWidth);
        foreach (var (x, y, r) in new[] { (.32f, .36f, 17f), (.7f, .27f, 10f), (.66f, .7f, 13f) })
        {
            var middle = new Vector2(ActualSize.X * x, ActualSize.Y * y);
            pen.Circle(middle, r, drop);
            pen.Circle(middle + new Vector2(r * .12f), r * .72f, foam);
            pen.Circle(middle - new Vector2(r * .35f), r * .3f, puff);
        }
    }

    /// <summary>
    /// Draws the cell's foam with its puffs. <paramref name="inset"/> makes it smaller on its open sides.
    /// </summary>
    private void DrawFoam(Pen pen, Color colour, float inset)
    {
        var (up, down, left, right) = JoinedSides;
        var area = new Rect(Inset(left), Inset(up), ActualSize.X - Inset(right), ActualSize.Y - Inset(down));
        pen.Box(area, 6, colour);
        // Fills the gap in the middle of four cells with soap.
        if (down && right && IsSoap(-1, 1))
            pen.Box(new Rect(ActualSize.X, ActualSize.Y, area.Right, area.Bottom), 0, colour);
        foreach (float along in new[] { .2f, .5f, .8f })
        {
            if (!up) pen.Circle(new(ActualSize.X * along, 10), 15 - inset, colour);
            if (!down) pen.Circle(new(ActualSize.X * along, ActualSize.Y - 10), 15 - inset, colour);
            if (!left) pen.Circle(new(10, ActualSize.Y * along), 15 - inset, colour);
            if (!right) pen.Circle(new(ActualSize.X - 10, ActualSize.Y * along), 15 - inset, colour);
        }

        float Inset(bool isJoined) => isJoined ? -CellGap : inset;
    }
}
