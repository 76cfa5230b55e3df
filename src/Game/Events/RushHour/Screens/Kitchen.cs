/*
 * Paints the kitchen from back to front, so that each layer covers the edges of the one before:
 * joints, tiles, lamps, then the counter. Everything is measured from the node's actual size and
 * the counter height given to the constructor. Other nodes stand on the counter by using the same
 * height as their offset from the bottom.
 */
namespace Zimoweave;

/// <summary>The background of rush hour: a burger kitchen with a tiled wall, lamps and a counter.</summary>
public sealed class Kitchen : Node
{
    /// <summary>The height of the counter above the lower edge of the picture, when no players sit there.</summary>
    public const float LowCounterHeight = 96;
    private const float TileSize = 70, LampDistance = 672;
    private static readonly Color wall = new(0xFFFFEFD2), joint = new(0xFFF7DDB0), wood = new(0xFFD98B4A);
    private readonly float counterHeight;

    public Kitchen(float counterHeight = LowCounterHeight)
    {
        this.counterHeight = counterHeight;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>
    /// The counter height is the only input of the picture besides its size.
    /// </summary>
    protected override object? PaintKey => counterHeight;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, counterTop = ActualSize.Y - counterHeight - 6;
        var c = new ClayPen(pen, Light.Noon);
        pen.Box(new Rect(0, 0, w, counterTop), 0, joint);
        // Tinted tiles move two columns per row: columns 0 and 11 in row 0, then 2 and 13 in row
        // 1.
        for (int row = 0; row * TileSize < counterTop; row++)
            for (int column = 0; column * TileSize < w; column++)
                pen.Box(Rect.Create(column * TileSize + 2, row * TileSize + 2, TileSize - 4, TileSize - 4), 12,
                    (row * 5 + column * 3) % 11 == 0 ? Palette.Sun.Mix(wall, .72f) : wall);
        // Keeps the lamps symmetrical about the middle: a width of 1080 puts them at 204 and 876.
        for (float x = (w - LampDistance) / 2 % LampDistance; x < w; x += LampDistance) DrawLamp(c, x);
        c.Shape(RoundRect(-30, counterTop + 18, w + 60, 300), Palette.Coral, 16, fall: .25f);
        for (int i = 0; i * 42 < w; i++)  // a chequered band
            pen.Box(Rect.Create(i * 42, counterTop + (i % 2 == 0 ? 30 : 51), 42, 21), 0, Palette.Cream);
        c.Shape(RoundRect(-30, counterTop, w + 60, 32, 10), wood, 9);
    }

    private static void DrawLamp(ClayPen c, float x)
    {
        c.Blur(Polygon(10, V(x - 30, 90), V(x + 30, 90), V(x + 150, 420), V(x - 150, 420)), 30,
            new Color(0x50FFFFFF));
        c.Line(V(x, -10), V(x, 40), 6, Palette.Ink);
        c.Dot(V(x, 92), 17, new(0xFFFFF6C8));
        // Comes last, to hide the cord's end and the bulb's upper half.
        c.Shape(Polygon(14, V(x - 18, 30), V(x + 18, 30), V(x + 54, 92), V(x - 54, 92)), Palette.Leaf, 9);
    }
}
