/*
 * Paints the scenery behind the beds as one still picture, from back to front: sky, sun, far hill,
 * trees, lawn, fence and tufts. Nearly everything hangs on fenceBottom, the height of the fence's
 * foot, which Paint derives from CoveredHeight, so the scene moves up as a whole when the card
 * grows. RadiviRozoGarden sets CoveredHeight when it plants its beds, and the setter asks for a
 * new painting.
 */
namespace Zimoweave;

/// <summary>The background behind the flower beds: the sky, hills with trees, and a white fence.</summary>
public sealed class GardenBackdrop : Node
{
    /// <summary>How far the fence stands above the card.</summary>
    private const float FenceElevation = 440;
    private static readonly Fill noon = new(new(0xFF58B7F0), new(0xFF9BDCFA), new(0xFFFFF1D6));
    private static readonly Fill evening = new(new(0xFF8E7BE8), new(0xFFF59AB5), new(0xFFFFD9A0));
    private static readonly Color grass = new(0xFF9BDC78), hill = new(0xFFB4E6A0), leaf = new(0xFF74CE74);
    private static readonly Color wood = new(0xFFFFFBF2);
    private readonly bool isOver;

    public GardenBackdrop(bool isOver)
    {
        this.isOver = isOver;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>The height of the card that covers the lower part of the garden.</summary>
    public float CoveredHeight { get; set { field = value; Repaint(); } }

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => (isOver, CoveredHeight);
    protected override void Paint(Pen pen)
    {
        // With a height of 1920 and 600 covered, the fence stands at 1920 - 600 - 440 = 880. The
        // sky ends there too; the hill, which rises above that height, hides its lower edge.
        float w = ActualSize.X, h = ActualSize.Y, fenceBottom = h - CoveredHeight - FenceElevation;
        var c = new ClayPen(pen, Light.Noon);
        pen.Box(new Rect(0, 0, w, fenceBottom), 0, isOver ? evening : noon);
        c.Blur(Disc(V(w - 190, fenceBottom - 330), 150), 60, new Color(0x90FFF3B0));
        c.Shape(Disc(V(w - 190, fenceBottom - 330), 66), Palette.Sun, 16);
        c.Shape(Curve(V(-80, h), V(-60, fenceBottom - 120), V(w * .3f, fenceBottom - 190),
            V(w * .62f, fenceBottom - 90), V(w + 80, fenceBottom - 170), V(w + 80, h)), hill, 20, fall: .2f);
        foreach (var (x, up, size) in new[] { (.1f, 96f, 190f), (.27f, 150f, 150f), (.84f, 110f, 210f) })
            c.RoundTree(w * x, fenceBottom - up, size, leaf);
        c.Pine(w * .68f, fenceBottom - 84, 170, leaf.Darker());
        c.Shape(Curve(V(-80, h + 90), V(-60, fenceBottom - 34), V(w / 2, fenceBottom - 60),
            V(w + 60, fenceBottom - 34), V(w + 80, h + 90)), grass, 20, fall: .2f);
        DrawFence(c, w, fenceBottom);
        // Even tufts stand on the left and odd ones on the right, 40 to 160 from the edge. The
        // heights run from 12/13 of the covered part down to 1/13.
        for (int i = 0; i < 12; i++)  // grass beside the card that covers the lower edge
            c.Tuft((i % 2 == 0 ? 100 : w - 100) + 60 * MathF.Sin(i * 2.3f),
                h - CoveredHeight * (1 - (i + 1) / 13f), 44, leaf);
    }

    private static void DrawFence(ClayPen c, float width, float bottom)
    {
        c.Blur(RoundRect(0, bottom - 6, width, 22, 10), 10, new Color(0x50306030));
        foreach (float up in (float[])[104, 48]) c.Shape(RoundRect(-20, bottom - up, width + 40, 18, 6), wood, 5);
        // Pickets are 40 wide and start 64 apart, which leaves gaps of 24 where the rails show.
        for (float x = 12; x < width; x += 64)
            c.Shape(Polygon(12, V(x, bottom + 6), V(x, bottom - 120), V(x + 20, bottom - 146),
                V(x + 40, bottom - 120), V(x + 40, bottom + 6)), wood, 8);
    }
}
