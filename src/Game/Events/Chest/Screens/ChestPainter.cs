/*
 * Paints the chest from back to front, as later shapes cover earlier ones: shadow, treasure and
 * raised lid if open, body with its bands, closed lid otherwise, and the face last. The day
 * selects only the wood, while the mood decides the pose, the face and whether the wood is greyed.
 */
namespace Zimoweave;

/// <summary>Draws a treasure chest with a face, 200 units wide.</summary>
public static class ChestPainter
{
    private static readonly Color[] woods = [new(0xFFC9803F), new(0xFF5C9BD8), new(0xFFB15FD0)];
    private static readonly Color gold = new(0xFFFFC843), ink = new(0xFF45305E), dark = new(0xFF4A2B3E);

    public static void Draw(ClayPen c, int day, ChestMood mood)
    {
        // The woods repeat: with three of them, day 3 looks like day 0 again. The day must not be
        // negative, since the remainder would be too.
        var wood = woods[day % woods.Length];
        if (mood is ChestMood.Asleep or ChestMood.Sorry) wood = wood.Mix(new(0xFF8E8AA8), .35f);
        c.Blur(Oval(100, 188, 88, 10), 7, Light.Noon.Shade.Fade(.35f));
        // Must precede the body, whose top edge at 94 then hides the lower part of the coins.
        if (mood == ChestMood.Open) DrawTreasure(c, wood);
        c.Shape(RoundRect(12, 94, 176, 94, 16), wood, 14);
        foreach (float x in (float[])[12, 164]) c.Shape(RoundRect(x, 94, 24, 94, 8), gold, 6);
        if (mood != ChestMood.Open)
        {
            c.Flat(RoundRect(36, 104, 128, 78, 12), wood.Darker().Fade(.6f));
            DrawLid(c, wood, 26);
        }
        DrawFace(c, mood);
    }

    private static void DrawLid(ClayPen c, Color wood, float top)
    {
        // The lid is 76 high. Closed, it reaches from 26 to 102 and overlaps the body by 8; open,
        // it starts at -8, above the origin, and ends at 68.
        var lid = Union([RoundRect(6, top, 188, 74, 37), RoundRect(6, top + 40, 188, 36, 10)]);
        c.Shape(lid, wood.Lighter().Mix(wood, .6f), 15);
        foreach (float x in (float[])[12, 164]) c.Shape(RoundRect(x, top, 24, 76, 8).Within(lid), gold, 6);
    }

    private static void DrawTreasure(ClayPen c, Color wood)
    {
        DrawLid(c, wood, -8);
        c.Flat(RoundRect(16, 62, 168, 46, 14), dark);
        foreach (var coin in Points("40,88 66,78 92,84 118,74 146,82 164,92 54,96 80,96 106,94 134,96"))
            c.Shape(Disc(coin, 17), gold, 6);
        c.Shape(Polygon(3, V(92, 64), V(108, 64), V(118, 76), V(100, 96), V(82, 76)), Palette.Coral, 6);
        c.Shape(Polygon(2, V(142, 62), V(154, 62), V(161, 72), V(148, 86), V(135, 72)), Palette.Leaf, 5);
    }

    private static void DrawFace(ClayPen c, ChestMood mood)
    {
        // Keeps the eyes on the lid, which sits 34 higher when the chest is open.
        float y = mood == ChestMood.Open ? 28 : 66;
        foreach (float x in (float[])[72, 128])
            switch (mood)
            {
                case ChestMood.Hungry:
                    c.Dot(V(x, y), 15, Palette.Paper);
                    c.Dot(V(x, y + 4), 9, ink);
                    c.Dot(V(x + 3, y), 3, Palette.Paper);
                    break;
                case ChestMood.Open: c.Line(Arc(V(x - 12, y + 4), V(x, y - 14), V(x + 12, y + 4)), 7, ink); break;
                // Asleep and Sorry share these closed eyes, which curve downwards; only the mouth
                // below tells them apart.
                default: c.Line(Arc(V(x - 12, y), V(x, y + 12), V(x + 12, y)), 6, ink); break;
            }
        if (mood == ChestMood.Hungry)  // it licks its lips
        {
            c.Line(Arc(V(80, 84), V(100, 100), V(120, 84)), 6, ink);
            c.Shape(RoundRect(104, 88, 18, 24, 9), Palette.Coral, 5);
        }
        if (mood == ChestMood.Sorry) c.Line(Arc(V(90, 88), V(100, 78), V(110, 88)), 5, ink);
        if (mood == ChestMood.Open) c.Line(Arc(V(84, 40), V(100, 56), V(116, 40)), 7, ink);
    }
}
