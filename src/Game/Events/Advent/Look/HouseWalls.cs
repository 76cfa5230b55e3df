using static Zimoweave.Outlines;
using static Zimoweave.AdventPlan;

namespace Zimoweave;

/// <summary>Draws the walls of the house: beams and plaster, with snow on everything that sticks out.</summary>
internal static class HouseWalls
{
    /// <summary>Draws a storey around its middle, as wide as the plan says.</summary>
    public static void Storey(ClayPen c, AdventLook look, int number)
    {
        var (half, _, lean) = Storeys[number];
        float top = -AdventPlan.StoreyHeight / 2, foot = -top + 8;
        c.Canvas.RotateRadians(lean);
        var plaster = look.Wall.Mix(number % 2 == 0 ? look.Wall.Lighter() : look.Wall.Darker(), .16f);
        var wall = Polygon(8, V(-half, top), V(half, top), V(half - 9, foot), V(-half + 9, foot));
        c.Shape(wall, plaster, 22, .25f, .3f);
        c.Inside(wall, () =>
        {
            c.Blur(RoundRect(-half, top, half * 2, 40), 14, look.Light.Shade.Fade(.4f));
            foreach (int post in new[] { -2, -1, 0, 1, 2 })
            {
                float x = Math.Abs(post) == 2 ? Math.Sign(post) * (half - 14) : post * 203;
                c.Shape(RoundRect(x - 11, top, 22, 230, 4).Turned(.012f * MathF.Sin(post * 3 + number)),
                    look.Beam, 6, .4f);
            }
            foreach (int s in new[] { -1, 1 })
                c.Line(V(s * (half - 16), top + 60), V(s * (half - 64), top + 4), 15, look.Beam);
        });
        Ledge(c, look, half + 8, top, number * 7);
    }

    /// <summary>Draws a beam across the wall, with an uneven layer of snow on it and icicles below.</summary>
    private static void Ledge(ClayPen c, AdventLook look, float half, float y, int seed)
    {
        c.Shape(RoundRect(-half, y - 12, half * 2, 27, 7), look.Beam, 8, .5f);
        for (int i = 0; i < 9; i++)
        {
            float x = -half + 30 + (i * 211 + seed * 67) % (half * 2 - 60), tall = 14 + (i * 13 + seed) % 22;
            c.Flat(Polygon(2, V(x - 5, y + 12), V(x + 5, y + 12), V(x, y + 12 + tall)), look.Snow.Fade(.75f));
        }
        var heaps = Enumerable.Range(0, 22).Select(i =>
        {
            float wide = 34 + 16 * MathF.Sin(i * 2.1f + seed), x = -half + wide + i * (half - wide) * 2 / 21;
            return RoundRect(x - wide, y - 23 - 4 * MathF.Sin(i * 1.3f + seed), wide * 2,
                19 + 5 * MathF.Sin(i * 1.7f + seed), 10);
        });
        c.Shape(Union(heaps), look.Snow, 7, .9f, .3f);
    }

    /// <summary>Draws the gable with the roof. (0, 0) is the middle of the eaves.</summary>
    public static void Gable(ClayPen c, AdventLook look)
    {
        float high = Eaves - Ridge, half = 462;
        Vector2 ridge = V(0, -high), left = V(-half, 6), right = V(half, 6);
        Chimney(c, look);
        var wall = Polygon(6, ridge, right, left);
        c.Shape(wall, look.Wall.Mix(look.Wall.Darker(), .12f), 26, .2f, .3f);
        c.Inside(wall, () =>
        {
            foreach (int x in new[] { -309, -103, 103, 309 })
                c.Shape(RoundRect(x - 11, -208, 22, 230, 4), look.Beam, 6, .4f);
            c.Shape(RoundRect(-half, -208, half * 2, 22, 6), look.Beam, 7, .4f);
            foreach (int s in new[] { -1, 1 }) c.Line(V(s * 107, -208), V(s * 40, -high + 66), 17, look.Beam);
            c.Line(Polyline(left, ridge, right).Moved(0, 40), 50, look.Light.Shade.Fade(.35f));
        });
        // The roof's edge, and a thick quilt of snow on it.
        Vector2 leftEnd = V(-half - 36, 36), rightEnd = V(half + 36, 36);
        c.Shape(Polyline(leftEnd, ridge - V(0, 6), rightEnd).Thickened(44, line: true), look.Beam, 10, .5f);
        var snow = Union([
            Polyline(leftEnd + V(-2, -22), ridge - V(0, 36), rightEnd + V(2, -22)).Thickened(46, line: true),
            .. Drops(leftEnd, ridge), .. Drops(rightEnd, ridge)]);
        c.Shape(snow, look.Snow, 18, .9f, .3f);
    }

    private static IEnumerable<SKPath> Drops(Vector2 end, Vector2 ridge)
    {
        for (int i = 0; i < 9; i++)
        {
            var at = Vector2.Lerp(end, ridge, (i + .4f) / 9.2f) - V(0, 18);
            float half = 19 + 7 * MathF.Sin(i * 2.2f);
            yield return RoundRect(at.X - half, at.Y - 10, half * 2, 44 + 13 * MathF.Sin(i * 1.9f), half);
        }
    }

    private static void Chimney(ClayPen c, AdventLook look)
    {
        c.Shape(RoundRect(214, -420, 82, 230, 6), look.Wall.Darker(), 12);
        foreach (var brick in Points("226,-384 262,-362 230,-340 264,-318"))
            c.Shape(RoundRect(brick.X, brick.Y, 24, 12, 4), look.Wall, 3);
        c.Shape(RoundRect(202, -436, 106, 28, 8), look.Beam, 8);
        c.Shape(Blob("200,-438 214,-462 256,-470 298,-460 310,-438 256,-430"), look.Snow, 9, .9f);
    }

    /// <summary>
    /// Draws the foot of the house: stones, a door with a wreath, and two steps. (0, 0) is the middle of the ground
    /// line.
    /// </summary>
    public static void Doorstep(ClayPen c, AdventLook look)
    {
        Color stone = new(0xFF7C7DB8);
        var plinth = Polygon(10, V(-430, -8), V(430, -8), V(446, 150), V(-446, 150));
        c.Shape(plinth, stone, 20, .4f);
        c.Inside(plinth, () =>
        {
            for (int i = 0; i < 30; i++)
            {
                float x = -440 + i % 10 * 92 + i / 10 % 2 * 44, y = 4 + i / 10 * 46;
                c.Shape(RoundRect(x, y, 82, 38, 13), stone.Mix(i % 3 == 0 ? stone.Lighter() : stone.Darker(), .3f), 8);
            }
        });
        c.Blur(Oval(0, 80, 180, 100), 40, new Color(0xFFFFC76B).Fade(.6f));
        c.Shape(RoundRect(-68, 6, 136, 150, 58), look.Beam, 11);
        c.Shape(RoundRect(-54, 20, 108, 136, 46), look.Accents[1], 12);
        c.Line(V(0, 24), V(0, 146), 4, look.Accents[1].Darker().Fade(.6f));
        c.Line(Disc(V(0, 70), 25), 15, new(0xFF3F9A5E));
        foreach (var at in Points("-20,54 20,56 0,45 -23,80 22,82 0,95")) c.Dot(at, 5, look.Accents[0]);
        c.Dot(V(38, 108), 6, Materials.Lamp);
        foreach (int s in new[] { -1, 1 })
        {
            c.Blur(Disc(V(s * 112, 72), 50), 18, new Color(0xFFFFD98A).Fade(.85f));
            c.Shape(RoundRect(s * 112 - 14, 50, 28, 42, 9), Materials.Lamp, 8, 1);
            c.Shape(Polygon(4, V(s * 112, 28), V(s * 112 + 22, 53), V(s * 112 - 22, 53)), look.Beam, 5);
        }
        c.Shape(RoundRect(-82, 144, 164, 24, 10), look.Snow.Darker(), 8);
        c.Shape(RoundRect(-104, 162, 208, 28, 12), look.Snow, 9);
        c.Icon("snowman", -310, 224, 190);
        c.Icon("sled", 392, 262, 130);
    }
}
