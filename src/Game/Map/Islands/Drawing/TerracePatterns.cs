namespace Zimoweave;

/// <summary>Patterns for the top of a terrace.</summary>
public static class TerracePatterns
{
    /// <summary>A seam along the edge and soft quilting.</summary>
    public static Action<ClayPen, SKPath> Quilt(Color thread) => (c, top) =>
    {
        DrawNet(top.Bounds, 92, (from, to) => c.Dashes(Polyline(from, to), 3, thread.Fade(.45f), 12, 11));
        c.Dashes(top.Scaled(.965f), 5, thread.Fade(.9f), 18, 14);
    };

    /// <summary>The checks of a tablecloth.</summary>
    public static Action<ClayPen, SKPath> Checks(Color colour, float size) => (c, top) =>
    {
        var bounds = top.Bounds;
        for (float x = bounds.Left; x < bounds.Right; x += size * 2)
            c.Flat(RoundRect(x, bounds.Top, size, bounds.Height), colour.Fade(.22f));
        for (float y = bounds.Top; y < bounds.Bottom; y += size * 1.2f)
            c.Flat(RoundRect(bounds.Left, y, bounds.Width, size * .6f), colour.Fade(.22f));
    };

    /// <summary>Sugar sprinkles, as on a cake.</summary>
    public static Action<ClayPen, SKPath> Sprinkles(params Color[] colours) => (c, top) =>
        Scatter(top.Bounds, 46, (position, i) =>
    {
        var halfLength = OvalPoint(i * .37f, 8, 6);
        c.Line(position - halfLength + V(1, 3), position + halfLength + V(1, 3), 7, c.Light.Shade.Fade(.14f));
        c.Line(position - halfLength, position + halfLength, 7, colours[i % colours.Length]);
    });

    /// <summary>Wooden boards that run from left to right.</summary>
    public static Action<ClayPen, SKPath> Boards(Color seam, float height) => (c, top) =>
    {
        var bounds = top.Bounds;
        int row = 0;
        for (float y = bounds.Top + height; y < bounds.Bottom; y += height, row++)
        {
            c.Line(V(bounds.Left, y), V(bounds.Right, y), 3.5f, seam.Fade(.4f));
            for (float x = bounds.Left + 90 + row * 137 % 260; x < bounds.Right; x += 330)
                c.Line(V(x, y - height), V(x, y), 3, seam.Fade(.4f));
        }
    };

    /// <summary>The curved furrows of a ploughed field.</summary>
    public static Action<ClayPen, SKPath> Furrows(Color earth, float distance) => (c, top) =>
    {
        var bounds = top.Bounds;
        for (float y = bounds.Top - 60; y < bounds.Bottom; y += distance)
            c.Line(Arc(V(bounds.Left, y + 60), V(bounds.MidX, y - 40), V(bounds.Right, y + 60)), distance * .3f,
                earth.Fade(.28f));
    };

    /// <summary>Round craters with a bright rim.</summary>
    public static Action<ClayPen, SKPath> Craters(Color ground) => (c, top) => Scatter(top.Bounds, 150, (position, i) =>
    {
        float halfWidth = 20 + i * 7 % 17;
        c.Flat(Oval(position.X, position.Y + 3, halfWidth * 1.1f, halfWidth * .6f), ground.Lighter().Fade(.9f));
        c.Flat(Oval(position.X, position.Y, halfWidth, halfWidth * .52f), ground.Darker().Fade(.75f));
    });

    /// <summary>Calls <paramref name="line"/> for a net of diagonal lines in both directions.</summary>
    private static void DrawNet(Rect area, float distance, Action<Vector2, Vector2> line)
    {
        for (float x = area.Left - area.Height * 1.6f; x < area.Right + area.Height * 1.6f; x += distance * 1.6f)
        {
            line(V(x, area.Top), V(x + area.Height * 1.6f, area.Bottom));
            line(V(x, area.Top), V(x - area.Height * 1.6f, area.Bottom));
        }
    }

    /// <summary>
    /// Calls <paramref name="draw"/> for points that look randomly scattered, but are never so close that things touch.
    /// </summary>
    private static void Scatter(Rect area, float distance, Action<Vector2, int> draw)
    {
        int i = 0;
        for (float y = area.Top + distance * .4f; y < area.Bottom; y += distance * .8f)
            for (float x = area.Left + distance * (.2f + i % 2 * .5f); x < area.Right; x += distance * 1.3f, i++)
                draw(V(x + distance * .3f * MathF.Sin(i * 2.9f), y + distance * .22f * MathF.Sin(i * 1.7f)), i);
    }
}
