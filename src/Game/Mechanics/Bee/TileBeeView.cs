/*
 * Paints a rounded honey box with a hexagon in the middle and parts of four more at its sides, all
 * scaled to the cell.
 */
namespace Zimoweave;

/// <summary>A piece of honeycomb on the cell where a bee sits. The player can't fill this cell.</summary>
public sealed class TileBeeView : TileView
{
    private static readonly Fill honey = new(new(0xFFFFF6CF), new(0xFFFFE79A));
    private static readonly Color comb = new(0xFFFFCB5C);

    protected override object? PaintKey => "";

    protected override void Paint(Pen pen)
    {
        pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 14, honey);
        foreach (var (x, y) in new[] { (.5f, .5f), (0, .2f), (1, .2f), (0, .8f), (1, .8f) })
            DrawHexagon(pen, new(ActualSize.X * x, ActualSize.Y * y), ActualSize.X * .3f);
    }

    private void DrawHexagon(Pen pen, Vector2 middle, float size)
    {
        for (int i = 0; i < 6; i++)
        {
            Vector2 start = Corner(i), end = Corner(i + 1);
            // An edge is dropped whole, not clipped. A hexagon centred at x = 0 can keep just the
            // edge from corner 1 to 2, at x = .26 of the width.
            if (IsInside(start) && IsInside(end)) pen.Line(start, end, 4, comb);
        }

        // Corners are 60 degrees apart, so corner 6 meets corner 0 and closes the outline.
        Vector2 Corner(int i) => middle + size * new Vector2(MathF.Sin(i * MathF.PI / 3), MathF.Cos(i * MathF.PI / 3));

        bool IsInside(Vector2 corner) =>
            corner.X > 3 && corner.X < ActualSize.X - 3 && corner.Y > 3 && corner.Y < ActualSize.Y - 3;
    }

    public override void Leave() => FadeAway(.3f);
}
