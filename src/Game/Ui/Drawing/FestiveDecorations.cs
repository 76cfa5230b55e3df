/*
 * Paints lanterns, pennants, bulbs, sparks and light beams with the pen it is given, and keeps no
 * state between calls. Garland and Bunting each bend a cord and let HangingPoints divide it
 * evenly; Garland then hands each point to Lantern. Bulbs follows a path from the caller. Later
 * shapes cover earlier ones, so the order of the drawing calls matters.
 */
namespace Zimoweave;

/// <summary>Draws decorations for celebrations.</summary>
public static class FestiveDecorations
{
    /// <summary>Draws a paper lantern that hangs from this point.</summary>
    public static void Lantern(this ClayPen c, float x, float y, float size, Color paper) => c.DrawAt(x, y, size, () =>
    {
        c.Blur(Oval(0, 62, 62, 58), 20, paper.Lighter().Fade(.5f));
        c.Line(V(0, 0), V(0, 24), 3, Materials.Bark.Darker());
        c.Shape(Oval(0, 62, 44, 38), paper, 12, .9f);
        c.Blur(Oval(0, 66, 20, 18), 9, new Color(0xFFFFF3B0).Fade(.85f));
        foreach (int ribY in new[] { 42, 55, 69, 82 })
        {
            // Ribs get shorter away from the middle at 62, to stay inside the paper: 30 at 42 and
            // 82, 35.2 at 55 and 69.
            float halfWidth = 38 - MathF.Abs(ribY - 62) * .4f;
            c.Line(Arc(V(-halfWidth, ribY), V(0, ribY + 8), V(halfWidth, ribY)), 1.8f, paper.Darker().Fade(.6f));
        }
        // Drawn after the body, which spans 24 to 100, so that the rings cover its top and bottom
        // edges.
        foreach (int ringY in new[] { 20, 96 }) c.Shape(RoundRect(-18, ringY, 36, 10, 4), Materials.Lamp, 4);
        c.Line(V(0, 106), V(0, 122), 5, paper.Darker());
    });

    /// <summary>Draws lanterns on a cord that sags between two points.</summary>
    public static void Garland(this ClayPen c, Vector2 from, Vector2 to, float sag, float size, params Color[] papers)
    {
        // The curve gets only halfway to its control point, hence twice the sag.
        var cord = Arc(from, (from + to) / 2 + V(0, sag * 2), to);
        c.Line(cord, 5, new Color(0xFF4A2E4E));
        // One equal stretch per paper: a cord of 300 with three papers has lanterns at 50, 150 and
        // 250. Without papers only the cord is drawn.
        float distance = LengthOf(cord) / papers.Length;
        foreach (var ((position, _), paper) in HangingPoints(cord, distance).Zip(papers))
            c.Lantern(position.X, position.Y, size, paper);
    }

    /// <summary>
    /// Returns points at equal distances, with the direction of the cord at each. The first is half a distance from the
    /// start.
    /// </summary>
    private static IEnumerable<(Vector2 Position, Vector2 Direction)> HangingPoints(SKPath cord, float distance) =>
        cord.PointsEvery(distance / 2).Where((_, i) => i % 2 == 1);

    /// <summary>Draws pennants on a cord that sags between two points.</summary>
    public static void Bunting(this ClayPen c, Vector2 from, Vector2 to, float sag, float size, params Color[] cloths)
    {
        var cord = Arc(from, (from + to) / 2 + V(0, sag * 2), to);
        // Rounds down to whole pennants, then widens the gaps to fill the cord: length 1000 and
        // size 80 give 11, about 90.9 apart.
        float length = LengthOf(cord), distance = length / MathF.Floor(length / (size * 1.12f));
        foreach (var (i, (position, direction)) in HangingPoints(cord, distance).Index())
        {
            float degrees = MathF.Atan2(direction.Y, direction.X) * 57.3f;
            var pennant = Polygon(size * .06f, V(-size / 2, 0), V(size / 2, 0), V(0, size * 1.15f));
            var cloth = cloths[i % cloths.Length];
            c.DrawTilted(position.X, position.Y, degrees, () => c.Shape(pennant, cloth, size * .1f));
        }
        // Comes last, to cover the upper edges of the pennants.
        c.Line(cord, size * .09f, Materials.White);
    }

    /// <summary>Draws fairy lights along any line.</summary>
    public static void Bulbs(this ClayPen c, SKPath cord, float spacing, float size, params Color[] colours)
    {
        c.Line(cord, size * .28f, new(0xFF40356E));
        // The first bulb is at the very start of the cord. Spacing must be above zero, or the walk
        // never ends.
        foreach (var (i, (position, _)) in cord.PointsEvery(spacing).Index())
        {
            var colour = colours[i % colours.Length];
            c.Blur(Disc(position + V(0, size), size * 1.5f), size * .7f, colour.Lighter().Fade(.5f));
            c.Shape(Oval(position.X, position.Y + size, size * .8f, size), colour, size * .35f, .9f);
        }
    }

    /// <summary>Draws sparks that fly apart, in two rings.</summary>
    public static void Firework(this ClayPen c, float x, float y, float radius, Color innerColour, Color outerColour)
    {
        var centre = V(x, y);
        c.Blur(Oval(x, y, radius * .8f, radius * .8f), radius * .35f, outerColour.Fade(.45f));
        for (int i = 0; i < 18; i++)
        {
            var direction = OvalPoint(i / 18f, 1, 1);
            // Even rays reach the full radius, odd ones 68% of it. The count must stay even for
            // the two to alternate all the way round.
            float reach = radius * (i % 2 == 0 ? 1 : .68f);
            var colour = i % 2 == 0 ? outerColour : innerColour;
            c.Line(centre + direction * reach * .32f, centre + direction * reach * .86f, radius * .045f, colour);
            c.Dot(centre + direction * reach, radius * .065f, colour.Lighter());
        }
        c.Dot(centre, radius * .09f, SKColors.White);
    }

    /// <summary>Draws beams of light around a point, each a little different, that fade to nothing.</summary>
    public static void Beams(this ClayPen c, Vector2 centre, float length, int count, Color colour)
    {
        // Joined into one path, so that overlapping beams aren't painted twice and brighter there.
        var beams = Union(Enumerable.Range(0, count).Select(i =>
        {
            // Sines of the index vary the beams, yet every repaint gives the same ones. With 12
            // beams, a slot is 30 degrees, the shift at most 9 and the half width 3.6 to 9.6.
            float middle = (i + .3f * MathF.Sin(i * 2.7f)) / count;
            float halfWidth = (.22f + .1f * MathF.Sin(i * 1.9f)) / count;
            return Polyline(centre, centre + OvalPoint(middle - halfWidth, length, length),
                centre + OvalPoint(middle + halfWidth, length, length), centre);
        }));
        c.Flat(beams, SKColors.Transparent);
        using var shader = SKShader.CreateRadialGradient(new(centre.X, centre.Y), length, [colour, colour.Fade(0)],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        c.Canvas.DrawPath(beams, paint);
    }
}
