/*
 * Draws three overlays for a jigsaw board, none of which takes touches. The beam moves only when
 * its owner calls Show, while the hint pulses through its own Animate. The hint's outline is
 * relative to one cell, but the shade's outlines use the coordinates of the area it fills.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The beam of light that runs over a finished board from the upper right.</summary>
public sealed class JigsawBeam : Node
{
    private readonly float width;

    public JigsawBeam(float width)
    {
        this.width = width;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    /// <summary>
    /// Progress 0 puts the stripe 2.2 widths to the right, and 1 puts it 1.2 widths to the left.
    /// Its centre crosses the upper right corner at about .38 and the lower left at about .97.
    /// </summary>
    public void Show(float progress) => Translation = V((2.2f - progress * 3.4f) * width, 0);

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        // The narrowest, strongest stripe comes last, to lie on top as a bright core. Each leans
        // 1.2 widths over a height of 1.2, thus 45 degrees, and overshoots a square board by .1
        // above and below.
        foreach (var (halfWidth, blur, strength) in new[] { (.16f, .05f, .4f), (.07f, .025f, .65f), (.015f, .008f, .9f) })
            c.Blur(Polygon(1, V(-halfWidth, -.1f) * width, V(halfWidth, -.1f) * width, V(halfWidth + 1.2f, 1.1f) * width,
            V(-halfWidth + 1.2f, 1.1f) * width),
                blur * width, new Color(0xFFFFF8D8).Fade(strength));
    }
}

/// <summary>A place on the board that pulses in a warm light.</summary>
internal sealed class JigsawHint : AmbientNode
{
    private readonly SKPath outline;
    private readonly float cellSize;

    public JigsawHint(SKPath outline, float cellSize)
    {
        this.outline = outline;
        this.cellSize = cellSize;
        Width = cellSize;
        Height = cellSize;
        Touchable = false;
    }

    /// <summary>
    /// Opacity swings between .5 and 1.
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

/// <summary>Darkens the places where nothing can be laid now.</summary>
internal sealed class JigsawShade : Node
{
    private readonly SKPath[] outlines;

    public JigsawShade(SKPath[] outlines)
    {
        this.outlines = outlines;
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override bool CanAppearLate => true;

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        foreach (var outline in outlines) c.Flat(outline, new Color(0xFF4A3C88).Fade(.45f));
    }
}
