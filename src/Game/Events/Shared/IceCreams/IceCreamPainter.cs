namespace Zimoweave;

/// <summary>
/// Draws an ice cream, from fresh (0) to nearly gone (1). It stands on (0, 0) and is about a hundred units high. It
/// smiles as long as it is fresh.
/// </summary>
public static class IceCreamPainter
{
    private static readonly Color waffle = new(0xFFF0B25E), line = new(0xFFC9803A), wood = new(0xFFF2CF96),
        ink = new(0xFF5B3A52);
    private static readonly Color[] inCone = [new(0xFFFF9DBB), new(0xFF8FDDB5), new(0xFFC3A3F5)],
        onSticks = [new(0xFF6FDCC0), new(0xFFFFCB5C), new(0xFF7CBEFA)];

    public static void Draw(ClayPen c, int flavour, float melted, bool onStick)
    {
        var flavours = onStick ? onSticks : inCone;
        var colour = flavours[flavour % flavours.Length];
        if (onStick) DrawLolly(c, colour, melted);
        else DrawCone(c, colour, melted);
    }

    private static void DrawCone(ClayPen c, Color flavour, float melted)
    {
        float unmelted = 1 - melted, top = -48 - 34 * unmelted;
        c.Canvas.Save();
        c.Canvas.Scale(1.3f, 1);
        if (melted > .4f) c.Flat(Oval(0, -2, 10 + 16 * melted, 4.5f), flavour.Fade(.9f));  // a puddle
        using var cone = Polygon(5, V(-21, -46), V(21, -46), V(0, 0));
        c.Shape(cone, waffle, 5);
        c.DrawInside(cone, () =>
        {
            foreach (float x in (float[])[-26, -13, 0, 13, 26])
            {
                c.Line(V(x - 14, -48), V(x + 14, 0), 2, line.Fade(.7f));
                c.Line(V(x + 14, -48), V(x - 14, 0), 2, line.Fade(.7f));
            }
        });
        // Drops run down from the edge. Above it, the ice cream loses first its tip and then one layer after the other.
        List<SKPath> parts = [Oval(0, -50, 27, 13)];
        foreach (var (x, length) in (ReadOnlySpan<(float, float)>)[(-18, 14), (-3, 26), (10, 16)])
            parts.Add(RoundRect(x, -50, 9, 8 + melted * length, 4.5f));
        if (unmelted > .3f) parts.Add(Oval(0, -50 - 15 * unmelted, 23, 14));
        if (unmelted > .6f) parts.Add(Oval(0, -50 - 28 * unmelted, 15, 11));
        if (unmelted > .9f) parts.Add(Polygon(3, V(-7, -84), V(3, -96), V(8, -83)));
        c.Shape(Union(parts), flavour, 7);
        c.Canvas.Restore();
        float faceY = top + (unmelted > .9f ? 22 : 14);
        if (melted > .7f) faceY = -50;  // on the cone, because little is left above it
        DrawFace(c, faceY, melted);
    }

    private static void DrawLolly(ClayPen c, Color flavour, float melted)
    {
        c.Block(-5, -32, 10, 32, 5, wood, 3);  // the stick
        float height = 62 - 40 * melted, top = -92 + 62 - height;
        if (melted > .3f) c.Flat(Oval(0, -2, 8 + 18 * melted, 4.5f), flavour.Fade(.9f));  // a puddle
        using var body = Union([Polygon(MathF.Min(20, height * .42f), V(-24, top), V(24, top), V(24, -26), V(-24, -26)),
            RoundRect(-22, -34, 10, 12 + 14 * melted, 5), RoundRect(9, -34, 10, 10 + 20 * melted, 5)]);
        c.Shape(body, flavour, 7);
        DrawFace(c, top + height * .55f, melted);
    }

    /// <summary>Draws two eyes and a mouth. The smile fades as the ice cream melts.</summary>
    private static void DrawFace(ClayPen c, float y, float melted)
    {
        foreach (float x in (float[])[-10, 10]) c.Dot(V(x, y), 3.8f, ink);
        float smile = 4.5f - 9 * melted;
        c.Line(Arc(V(-4, y + 6 - smile / 4), V(0, y + 6 + smile), V(4, y + 6 - smile / 4)), 2.4f, ink);
    }
}
