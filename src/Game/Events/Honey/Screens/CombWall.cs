/*
 * Paints a backdrop in three layers: a gradient, staggered rows of hexagons, and on top the honey
 * with its drips. The colours come from the theme's filling and the paleness, the measures from
 * the node's current size, so it fits any window.
 */
namespace Zimoweave;

/// <summary>The inside of the hive: a wall of honeycomb, with honey that runs down from above.</summary>
public sealed class CombWall : Node
{
    private const float CellRadius = 54, ColumnPitch = CellRadius * 1.74f, RowPitch = CellRadius * 1.5f;

    private readonly float paleness;

    /// <param name="paleness">How much white is in the colour of the combs, from 0 to 1.</param>
    public CombWall(float paleness = .54f)
    {
        this.paleness = paleness;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>
    /// Paint takes its colours from these two values. Another input to the picture belongs in this
    /// key, too.
    /// </summary>
    protected override object? PaintKey => (HarvestTheme.Current, paleness);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        var gold = HarvestTheme.Current.Filling;
        // The two shades lie .08 on either side of the paleness: .54 gives .62 and .46. Outside
        // .08 to .92, a share would leave the range from 0 to 1.
        Color light = gold.Mix(Palette.Paper, paleness + .08f), comb = gold.Mix(Palette.Paper, paleness - .08f);
        pen.Box(new Rect(0, 0, w, h), 0, new Fill(comb, light));
        var c = new ClayPen(pen, Light.Noon);
        for (int row = 0; row * RowPitch < h + CellRadius; row++)
            for (float x = row % 2 * ColumnPitch / 2; x < w + CellRadius; x += ColumnPitch)
            {
                // Picks one of five shades from the position, not at random, so repainting at the
                // same size gives the same pattern. Row 1 at x = 46 gives 53 % 5 = 3, thus .6.
                var colour = light.Mix(comb, (row * 7 + (int)x) % 5 * .2f);
                c.Shape(MakeHexagon(V(x, row * RowPitch), CellRadius * .86f), colour, 7, fall: .12f);
            }
        List<SKPath> outlines = [RoundRect(-20, -60, w + 40, 84)];
        // A drip starts at -40 and is 40 longer than its number, so the number is the y at which
        // it ends.
        float[] dripLengths = [70, 128, 52, 96, 150, 60, 110, 46, 84];
        float dripWidth = w / dripLengths.Length;
        for (int i = 0; i < dripLengths.Length; i++)
            outlines.Add(RoundRect(dripWidth * (i + .1f), -40, dripWidth * .8f, 40 + dripLengths[i], dripWidth * .4f));
        using var honey = Union(outlines);
        c.Blur(honey.Moved(0, 8), 10, Light.Noon.Shade.Fade(.2f));
        c.Shape(honey, gold, 16);
    }

    private static SKPath MakeHexagon(Vector2 middle, float radius) => Polygon(10,
        [.. Enumerable.Range(0, 6).Select(i => middle + OvalPoint((i + .5f) / 6, radius, radius))]);
}
