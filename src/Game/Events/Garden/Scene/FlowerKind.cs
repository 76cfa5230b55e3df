namespace Zimoweave;

/// <summary>
/// A kind of flower. As a bud all its petals point up; they spread until the flower is open.
/// </summary>
/// <param name="Spread">How far petals may lean from the vertical: half a turn for a round flower.</param>
/// <param name="RowCount">The number of rows of petals, each inside the other.</param>
/// <param name="MiddleSize">The radius of the flower's middle, as a part of a petal's length; 0 for none.</param>
public sealed record FlowerKind(Color Colour, int PetalCount, float PetalLength, float PetalWidth, float Spread,
    int RowCount = 1, float MiddleSize = .3f, Color MiddleColour = default)
{
    /// <summary>The number of images of a flower, from the bud to the open flower.</summary>
    public const int ImageCount = 4;
    private const float FullSpread = MathF.PI;
    private static readonly Color gold = new(0xFFFFC83D), calyx = new(0xFF5DB85C);

    public static readonly FlowerKind[] All =
    [
        new(new(0xFFFF6F91), 5, 62, 27, .62f, 2, 0),                                                    // tulip
        new(new(0xFFFFFFFF), 13, 54, 13, FullSpread, 1, .38f, gold),                                    // daisy
        new(new(0xFFA77BF3), 9, 52, 19, FullSpread, 2, .26f, gold),                                     // aster
        new(new(0xFFFFC233), 15, 62, 14, FullSpread, 2, .46f, new(0xFF9A5A32)),                         // sunflower
        new(new(0xFFFF8A5C), 6, 54, 27, FullSpread, 1, .3f, new(0xFFFFE28A)),                           // poppy
        new(new(0xFFFF9CC8), 8, 54, 24, FullSpread, 3, .16f, new(0xFFFFE9A8)),                          // peony
        new(new(0xFF6FA8FF), 7, 46, 20, FullSpread, 2, .3f, new(0xFFFFF0B0)),                           // cornflower
    ];

    /// <summary>Draws the flower round (0, 0), about a hundred units wide.</summary>
    /// <param name="opening">0 is a bud, 1 the open flower.</param>
    public void Draw(ClayPen c, float opening)
    {
        Color dark = Colour.Darker(), light = Colour.Lighter();
        if (opening < .7f || Spread < FullSpread) c.Shape(Oval(0, 16 - 10 * opening, 15, 15), calyx, 5);
        for (int row = 0; row < RowCount; row++)
        {
            float size = (1 - .24f * row) * (.72f + .28f * opening), lean = (.16f + .84f * opening) * Spread;
            foreach (int i in GetDrawingOrder(PetalCount - row))
            {
                float angle = lean * (2 * (i + .5f + .5f * (row % 2)) / (PetalCount - row) - 1);
                DrawPetal(c, angle, size, dark, light, Colour.Mix(light, .16f * row));
            }
        }
        if (MiddleSize > 0 && opening > .5f) DrawMiddle(c, PetalLength * MiddleSize * opening);
    }

    /// <summary>
    /// Returns the numbers of the petals from the sides to the middle, so that the middle ones are drawn on top.
    /// </summary>
    private static IEnumerable<int> GetDrawingOrder(int count) =>
        Enumerable.Range(0, count).OrderByDescending(i => MathF.Abs(i + .5f - count / 2f));

    private void DrawPetal(ClayPen c, float angle, float size, Color dark, Color light, Color colour)
    {
        float length = PetalLength * size, halfWidth = PetalWidth * (.6f + .4f * size);
        c.Canvas.Save();
        c.Canvas.RotateRadians(angle);
        c.Canvas.Translate(0, 8 * (1 - MathF.Abs(angle) / FullSpread));
        using var petal = Blob(V(0, 0), V(-halfWidth * .82f, -length * .5f), V(-halfWidth * .5f, -length * .9f),
            V(0, -length), V(halfWidth * .5f, -length * .9f), V(halfWidth * .82f, -length * .5f));
        c.Line(petal, 3.5f, dark.Fade(.55f));
        c.Gradient(petal, light, colour, colour, dark);
        c.Canvas.Restore();
    }

    private void DrawMiddle(ClayPen c, float radius)
    {
        c.Shape(Disc(default, radius), MiddleColour, radius * .35f);
        for (int i = 0; i < 9 && radius > 14; i++)
            c.Dot(Outlines.OvalPoint(i / 9f, radius * .55f, radius * .55f), radius * .1f,
                MiddleColour.Darker().Fade(.7f));
    }
}
