/*
 * Paints one piece outline as a blurred halo, a fill and a rim, then pulses by changing only the
 * node's opacity.
 */
namespace Zimoweave;

/// <summary>A place on the board that pulses in a warm light.</summary>
internal sealed class JigsawHint : AmbientNode
{
    private readonly SKPath outline;
    private readonly float cellSize;

    public JigsawHint(SKPath outline, float cellSize)
    {
        this.outline = outline;
        this.cellSize = cellSize;
        Size = cellSize;
        Touchable = false;
    }

    /// <summary>
    /// The sine keeps opacity between .5 and 1, so the place dims but doesn't vanish between
    /// pulses.
    /// </summary>
    protected override void Animate() => Opacity = .75f + .25f * MathF.Sin(Time * 5);

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        c.Blur(outline, cellSize * .09f, Palette.Sun.Fade(.9f));
        c.Flat(outline, new(0xFFFFE48A));
        c.Line(outline, cellSize * .08f, Palette.Sun);
    }
}
