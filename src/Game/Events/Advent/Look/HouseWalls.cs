/*
 * Paints the house in three kinds of pieces, the gable, a storey and the foot, each around an
 * origin of its own that the caller has to move the canvas to. Later shapes cover earlier ones, so
 * the order of the calls decides what is in front. Sizes come from AdventPlan, whose windows have
 * to fit between the beams drawn here. Whatever looks irregular is computed from an index or a
 * seed, never from chance, so that each repaint gives the same picture.
 */
using static Zimoweave.AdventPlan;

namespace Zimoweave;

/// <summary>Draws the walls of the house: beams and plaster, with snow on everything that sticks out.</summary>
internal static class HouseWalls
{
    /// <summary>Draws a storey around its middle.</summary>
    public static void DrawStorey(ClayPen c, AdventLook look, Storey storey)
    {
        // With a StoreyHeight of 204 the wall goes from -102 to 110, which is 8 more than its
        // share, so that it overlaps what is below.
        float halfWidth = storey.HalfWidth, top = -StoreyHeight / 2, bottom = -top + 8;
        // Turns all that follows, the ledge too. AdventPlan lowers each window by x * Lean to
        // follow this slope.
        c.Canvas.RotateRadians(storey.Lean);
        var plaster = look.Wall.Mix(storey.Number % 2 == 0 ? look.Wall.Lighter() : look.Wall.Darker(), .16f);
        var wall = Polygon(8, V(-halfWidth, top), V(halfWidth, top), V(halfWidth - 9, bottom),
            V(-halfWidth + 9, bottom));
        c.Shape(wall, plaster, 22, .25f, .3f);
        c.DrawInside(wall, () =>
        {
            c.Blur(RoundRect(-halfWidth, top, halfWidth * 2, 40), 14, look.Light.Shade.Fade(.4f));
            for (int post = 0; post <= storey.WindowCount; post++)
            {
                // With 4 windows 203 apart, posts 1 to 3 are at -203, 0 and 203, and the windows
                // at -304.5, -101.5, 101.5 and 304.5. The first and last post keep to the edges of
                // the wall instead.
                float x = storey.OffsetOf(post - .5f);  // between two windows
                if (post == 0) x = 14 - halfWidth;
                else if (post == storey.WindowCount) x = halfWidth - 14;
                float turn = .012f * MathF.Sin((post - 2) * 3 + storey.Number);
                // Longer than the wall is high, so that the clipping hides the lower end of a
                // turned post.
                c.Shape(RoundRect(x - 11, top, 22, 230, 4).Turned(turn), look.Beam, 6, .4f);
            }
            foreach (int side in new[] { -1, 1 })
                c.Line(V(side * (halfWidth - 16), top + 60), V(side * (halfWidth - 64), top + 4), 15, look.Beam);
        });
        // Outside the clipping, because the ledge sticks out 8 on each side.
        DrawLedge(c, look, halfWidth + 8, top, storey.Number * 7);
    }

    /// <summary>Draws a beam across the wall, with an uneven layer of snow on it and icicles below.</summary>
    private static void DrawLedge(ClayPen c, AdventLook look, float halfWidth, float y, int seed)
    {
        c.Shape(RoundRect(-halfWidth, y - 12, halfWidth * 2, 27, 7), look.Beam, 8, .5f);
        for (int i = 0; i < 9; i++)
        {
            // The remainder scatters the icicles but keeps them 30 away from the ends. For a half
            // width of 438 and seed 0, they start at -408, -197, 14, 225 and then -380.
            float x = -halfWidth + 30 + (i * 211 + seed * 67) % (halfWidth * 2 - 60);
            float length = 14 + (i * 13 + seed) % 22;
            c.Flat(Polygon(2, V(x - 5, y + 12), V(x + 5, y + 12), V(x, y + 12 + length)), look.Snow.Fade(.75f));
        }
        // A half width of 438 gives 21 heaps. It must be at least 40, since the spacing below
        // divides by heapCount - 1.
        int heapCount = (int)(halfWidth / 20);
        var heaps = Enumerable.Range(0, heapCount).Select(i =>
        {
            float radius = 34 + 16 * MathF.Sin(i * 2.1f + seed);
            // The radius is part of the formula so that the first heap touches the left end and
            // the last one the right end, whatever their sizes.
            float x = -halfWidth + radius + i * (halfWidth - radius) * 2 / (heapCount - 1);
            float top = y - 23 - 4 * MathF.Sin(i * 1.3f + seed), height = 19 + 5 * MathF.Sin(i * 1.7f + seed);
            return RoundRect(x - radius, top, radius * 2, height, 10);
        });
        c.Shape(Union(heaps), look.Snow, 7, .9f, .3f);
    }

    /// <summary>Draws the gable with the roof. (0, 0) is the middle of the eaves.</summary>
    public static void DrawGable(ClayPen c, AdventLook look, float halfWidth, int windowCount)
    {
        const float height = GableHeight;
        Vector2 ridge = V(0, -height), left = V(-halfWidth, 6), right = V(halfWidth, 6);
        // Comes first, so that the wall and the roof hide the foot of the chimney.
        DrawChimney(c, look);
        var wall = Polygon(6, ridge, right, left);
        c.Shape(wall, look.Wall.Mix(look.Wall.Darker(), .12f), 26, .2f, .3f);
        c.DrawInside(wall, () =>
        {
            // For 3 windows, at -206, 0 and 206, there are posts at -309, -103, 103 and 309. The
            // outer two, at -515 and 515, are cut off if the gable is narrower.
            int postCount = windowCount + 3;  // two of them are at the sides of the windows
            for (int post = 0; post < postCount; post++)
            {
                float x = (post - (postCount - 1) / 2f) * GableColumnWidth;
                c.Shape(RoundRect(x - 11, -208, 22, 230, 4), look.Beam, 6, .4f);
            }
            // Drawn after the posts to cover their tops. It separates the row of windows from the
            // one under the ridge, which has a slanting beam on each side.
            c.Shape(RoundRect(-halfWidth, -208, halfWidth * 2, 22, 6), look.Beam, 7, .4f);
            foreach (int side in new[] { -1, 1 })
                c.Line(V(side * 107, -208), V(side * 40, -height + 66), 17, look.Beam);
            // The shadow of the roof, last inside the wall so that it falls on the beams as well.
            c.Line(Polyline(left, ridge, right).Moved(0, 40), 50, look.Light.Shade.Fade(.35f));
        });
        // The edge of the roof has thick snow on it.
        Vector2 leftEnd = V(-halfWidth - 36, 36), rightEnd = V(halfWidth + 36, 36);
        c.Shape(Polyline(leftEnd, ridge - V(0, 6), rightEnd).Thickened(44, line: true), look.Beam, 10, .5f);
        // Joined into one shape, so that the drops and the layer have no edges between them.
        var snow = Union([
            Polyline(leftEnd + V(-2, -22), ridge - V(0, 36), rightEnd + V(2, -22)).Thickened(46, line: true),
            .. MakeSnowDrops(leftEnd, ridge), .. MakeSnowDrops(rightEnd, ridge)]);
        c.Shape(snow, look.Snow, 18, .9f, .3f);
    }

    /// <summary>Returns snow that hangs over the edge of the roof, from one end up to the ridge.</summary>
    private static IEnumerable<SKPath> MakeSnowDrops(Vector2 end, Vector2 ridge)
    {
        // In the narrowest house the slope is about 710 long, which makes 9 drops.
        int count = (int)(Vector2.Distance(end, ridge) / 73);
        for (int i = 0; i < count; i++)
        {
            // For 9 drops the shares run from .04 to .91, so the drops of the two slopes don't
            // meet at the ridge.
            var position = Vector2.Lerp(end, ridge, (i + .4f) / (count + .2f)) - V(0, 18);
            float halfWidth = 19 + 7 * MathF.Sin(i * 2.2f);
            float height = 44 + 13 * MathF.Sin(i * 1.9f);
            // The top is 28 above the line from end to ridge, hidden in the snow layer. Heights
            // from 31 to 57 then let the drops hang 3 to 29 below that line.
            yield return RoundRect(position.X - halfWidth, position.Y - 10, halfWidth * 2, height, halfWidth);
        }
    }

    private static void DrawChimney(ClayPen c, AdventLook look)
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
    public static void DrawDoorstep(ClayPen c, AdventLook look, float halfWidth)
    {
        Color stone = new(0xFF7C7DB8);
        float halfFoot = halfWidth + 16;
        var plinth = Polygon(10, V(-halfWidth, -8), V(halfWidth, -8), V(halfFoot, 150), V(-halfFoot, 150));
        c.Shape(plinth, stone, 20, .4f);
        c.DrawInside(plinth, () =>
        {
            // One more than fit, so that the row reaches the right edge, where the clipping cuts
            // it. A half width of 430 gives 10 columns.
            int columns = (int)(halfFoot * 2 / 92) + 1;
            for (int i = 0; i < 3 * columns; i++)
            {
                int row = i / columns, column = i % columns;
                // Odd rows are shifted by 44, about half a stone, so that the joints don't line
                // up.
                float x = 6 - halfFoot + column * 92 + row % 2 * 44, y = 4 + row * 46;
                c.Shape(RoundRect(x, y, 82, 38, 13), stone.Mix(i % 3 == 0 ? stone.Lighter() : stone.Darker(), .3f), 8);
            }
        });
        c.Blur(Oval(0, 80, 180, 100), 40, new Color(0xFFFFC76B).Fade(.6f));
        c.Shape(RoundRect(-68, 6, 136, 150, 58), look.Beam, 11);
        // The door and its wreath use the first two accents, so a look needs at least two.
        c.Shape(RoundRect(-54, 20, 108, 136, 46), look.Accents[1], 12);
        c.Line(V(0, 24), V(0, 146), 4, look.Accents[1].Darker().Fade(.6f));
        c.Line(Disc(V(0, 70), 25), 15, new(0xFF3F9A5E));
        foreach (var berry in Points("-20,54 20,56 0,45 -23,80 22,82 0,95")) c.Dot(berry, 5, look.Accents[0]);
        c.Dot(V(38, 108), 6, Materials.Lamp);
        foreach (int side in new[] { -1, 1 })
        {
            c.Blur(Disc(V(side * 112, 72), 50), 18, new Color(0xFFFFD98A).Fade(.85f));
            c.Shape(RoundRect(side * 112 - 14, 50, 28, 42, 9), Materials.Lamp, 8, 1);
            c.Shape(Polygon(4, V(side * 112, 28), V(side * 112 + 22, 53), V(side * 112 - 22, 53)), look.Beam, 5);
        }
        // The steps come after the door to cover its lower edge, and the wider one comes last to
        // lie in front.
        c.Shape(RoundRect(-82, 144, 164, 24, 10), look.Snow.Darker(), 8);
        c.Shape(RoundRect(-104, 162, 208, 28, 12), look.Snow, 9);
        // These two keep their places however wide the house is.
        c.Icon("snowman", -310, 224, 190);
        c.Icon("sled", 392, 262, 130);
    }
}
