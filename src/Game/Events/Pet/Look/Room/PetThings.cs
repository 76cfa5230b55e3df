namespace Zimoweave;

/// <summary>
/// Draws the pet's things. What lies on the floor stands on (0, 0); the ball and the cloud have their middle there.
/// </summary>
internal static class PetThings
{
    private static readonly Color[] treats = [Palette.Coral, Palette.Sun, Palette.Leaf, Palette.Grape];

    /// <summary>Draws the back of the bowl. The food comes before its front.</summary>
    public static void DrawBowlInside(ClayPen c, PetRoomColours colours)
    {
        c.Shadow(0, 96, .3f);
        c.Shape(Oval(0, -62, 92, 24), colours.Tint(0xFFB23A55), 7);
    }

    /// <summary>Draws what the pet eats: cells, of course.</summary>
    public static void DrawFood(ClayPen c, PetRoomColours colours)
    {
        (int X, int Y, float Angle)[] heap = [(-52, -66, .2f), (52, -66, -.25f), (-20, -64, -.1f), (22, -62, .15f),
            (-34, -92, -.3f), (34, -90, .3f), (0, -104, .1f)];
        foreach (var (i, (x, y, angle)) in heap.Index())
            c.Shape(RoundRect(x - 18, y - 18, 36, 36, 10).Turned(angle), colours.Tint(treats[i % 4]), 7);
    }

    public static void DrawBowlFront(ClayPen c, PetRoomColours colours)
    {
        var rim = Curve(V(-94, -64), V(-62, -46), V(0, -38), V(62, -46), V(94, -64));
        var side = Blob("-94,-64 -62,-46 0,-38 62,-46 94,-64 90,-22 66,6 0,13 -66,6 -90,-22");
        c.Shape(side, colours.Tint(0xFFFF7C93), 12, fall: .35f);
        c.Line(rim, 11, colours.Tint(0xFFFFE3E8));
        c.HeartOfCells(V(0, -11), 9.5f, colours.Tint(0xFFFFFFFF));
    }

    public static void DrawBall(ClayPen c, PetRoomColours colours)
    {
        var ball = Disc(default, 68);
        c.DrawInside(ball, () =>
        {
            Color[] stripes = [Palette.Coral, Palette.Cream, Palette.Sun, Palette.Cream, Palette.Sea, Palette.Cream];
            for (int i = 0; i < stripes.Length; i++)
            {
                Vector2 from = OvalPoint(i / 6f, 90, 90), to = OvalPoint((i + 1) / 6f, 90, 90);
                c.Flat(Polygon(2, default, from, (from + to) * .56f, to), colours.Tint(stripes[i]));
            }
            // The shading is the same all around, because the ball turns.
            c.Blur(ball.Thickened(16, line: true), 9, colours.Tint(0xFFB35A8C).Fade(.42f));
        });
        c.Shape(Disc(default, 15), colours.Tint(0xFFFFFFFF), 5);
    }

    public static void DrawTubInside(ClayPen c, PetRoomColours colours)
    {
        c.Shadow(0, 205, .3f);
        c.Shape(Oval(0, -150, 208, 44), colours.Tint(0xFFFFFFFF), 9);
        c.Shape(Oval(0, -146, 184, 33), colours.Tint(0xFF7FD3F5), 9);
    }

    public static void DrawTubFront(ClayPen c, PetRoomColours colours)
    {
        foreach (int side in new[] { -1, 1 }) c.Shape(Oval(side * 128, 2, 26, 19), colours.Tint(Palette.Sun), 7);
        var tub = Blob(V(-206, -150), V(-110, -114), V(0, -106), V(110, -114), V(206, -150), V(192, -72), V(140, -8),
            V(0, 4), V(-140, -8), V(-192, -72));
        c.Shape(tub, colours.Tint(0xFF8FD8F2), 20, fall: .3f);
        var rim = Curve(V(-206, -150), V(-110, -114), V(0, -106), V(110, -114), V(206, -150));
        c.Line(rim, 17, colours.Tint(0xFFFFFFFF));
        c.HeartOfCells(V(0, -50), 15, colours.Tint(0xFFFFFFFF));
    }

    /// <summary>Draws foam, either on the water or on the pet's head.</summary>
    public static void DrawFoam(ClayPen c, PetRoomColours colours, float halfWidth)
    {
        var bubbles = Enumerable.Range(0, 11).Select(i =>
        {
            float x = (i / 10f - .5f) * 2 * halfWidth;
            float y = (halfWidth * .16f - 6 * (i * 7 % 4)) * MathF.Sin(i / 10f * MathF.PI);
            return Disc(V(x, y), halfWidth * .19f + i * 5 % 3 * 4);
        });
        c.Shape(Union(bubbles), colours.Tint(0xFFFFFFFF), 12, fall: .3f);
    }

    /// <summary>Draws mud and a leaf on the head of a dirty pet.</summary>
    public static void DrawMud(ClayPen c, PetRoomColours colours)
    {
        var brown = colours.Tint(0xFFA9806A);
        c.Shape(Blob("-44,6 -30,-12 -6,-17 22,-14 42,2 26,14 8,10 -4,26 -16,12 -32,18"), brown, 6);
        c.Shape(Oval(52, 34, 11, 9), brown, 4);
        c.Shape(Oval(-58, 40, 8, 7), brown, 3);
        c.Shape(Blob("4,-12 -2,-38 16,-54 26,-34 16,-14"), colours.Tint(Palette.Leaf), 6);
    }

    /// <summary>Draws the friendly cloud that rains on the pet in its tub.</summary>
    public static void DrawCloud(ClayPen c, PetRoomColours colours)
    {
        c.Shape(Union([Disc(V(-84, 8), 46), Disc(V(-34, -26), 58), Disc(V(36, -20), 64), Disc(V(92, 10), 44),
            RoundRect(-120, -2, 250, 56, 28)]), colours.Tint(0xFFFFFFFF), 18, fall: .3f);
        foreach (int side in new[] { -1, 1 })
        {
            c.Line(Arc(V(side * 30 - 9, 8), V(side * 30, -5), V(side * 30 + 9, 8)), 5.5f, PetFace.Ink);
            c.Blur(Oval(side * 54, 20, 13, 8), 4, new Color(0x90FF8F92));
        }
        c.Line(Arc(V(-9, 17), V(0, 27), V(9, 17)), 5.5f, PetFace.Ink);
    }

    /// <summary>Draws what the pet leaves on the floor. Not nice, but it can't help it.</summary>
    public static void DrawMess(ClayPen c, PetRoomColours colours)
    {
        var brown = colours.Tint(0xFFB98468);
        c.Shadow(0, 62, .3f);
        c.Shape(Oval(0, -16, 62, 22), brown, 8);
        c.Shape(Oval(2, -40, 45, 20), brown, 8);
        c.Shape(Blob("-26,-56 -10,-70 6,-96 16,-72 28,-54 0,-46"), brown, 7);
        foreach (int side in new[] { -1, 1 }) c.Dot(V(side * 15, -32), 5, PetFace.Ink);
        c.Line(Arc(V(-7, -20), V(0, -13), V(7, -20)), 4.5f, PetFace.Ink);
    }
}
