using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Patterns for the top of a terrace.</summary>
public static class Patterns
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
        var r = top.Bounds;
        for (float x = r.Left; x < r.Right; x += size * 2)
            c.Flat(RoundRect(x, r.Top, size, r.Height), colour.Fade(.22f));
        for (float y = r.Top; y < r.Bottom; y += size * 1.2f)
            c.Flat(RoundRect(r.Left, y, r.Width, size * .6f), colour.Fade(.22f));
    };

    /// <summary>Sugar sprinkles, as on a cake.</summary>
    public static Action<ClayPen, SKPath> Sprinkles(params Color[] colours) => (c, top) =>
        Scatter(top.Bounds, 46, (at, i) =>
    {
        var along = OvalPoint(i * .37f, 8, 6);
        c.Line(at - along + V(1, 3), at + along + V(1, 3), 7, c.Light.Shade.Fade(.14f));
        c.Line(at - along, at + along, 7, colours[i % colours.Length]);
    });

    /// <summary>Wooden boards that run from left to right.</summary>
    public static Action<ClayPen, SKPath> Boards(Color seam, float height) => (c, top) =>
    {
        var r = top.Bounds;
        int row = 0;
        for (float y = r.Top + height; y < r.Bottom; y += height, row++)
        {
            c.Line(V(r.Left, y), V(r.Right, y), 3.5f, seam.Fade(.4f));
            for (float x = r.Left + 90 + row * 137 % 260; x < r.Right; x += 330)
                c.Line(V(x, y - height), V(x, y), 3, seam.Fade(.4f));
        }
    };

    /// <summary>The curved furrows of a ploughed field.</summary>
    public static Action<ClayPen, SKPath> Furrows(Color earth, float apart) => (c, top) =>
    {
        var r = top.Bounds;
        for (float y = r.Top - 60; y < r.Bottom; y += apart)
            c.Line(Arc(V(r.Left, y + 60), V(r.MidX, y - 40), V(r.Right, y + 60)), apart * .3f, earth.Fade(.28f));
    };

    /// <summary>Round craters with a bright rim.</summary>
    public static Action<ClayPen, SKPath> Craters(Color ground) => (c, top) => Scatter(top.Bounds, 150, (at, i) =>
    {
        float half = 20 + i * 7 % 17;
        c.Flat(Oval(at.X, at.Y + 3, half * 1.1f, half * .6f), ground.Lighter().Fade(.9f));
        c.Flat(Oval(at.X, at.Y, half, half * .52f), ground.Darker().Fade(.75f));
    });

    /// <summary>Calls <paramref name="line"/> for a net of diagonal lines in both directions.</summary>
    private static void DrawNet(Rect r, float apart, Action<Vector2, Vector2> line)
    {
        for (float x = r.Left - r.Height * 1.6f; x < r.Right + r.Height * 1.6f; x += apart * 1.6f)
        {
            line(V(x, r.Top), V(x + r.Height * 1.6f, r.Bottom));
            line(V(x, r.Top), V(x - r.Height * 1.6f, r.Bottom));
        }
    }

    /// <summary>
    /// Calls <paramref name="draw"/> for points that look randomly scattered, but are never so close that things touch.
    /// </summary>
    private static void Scatter(Rect r, float apart, Action<Vector2, int> draw)
    {
        int i = 0;
        for (float y = r.Top + apart * .4f; y < r.Bottom; y += apart * .8f)
            for (float x = r.Left + apart * (.2f + i % 2 * .5f); x < r.Right; x += apart * 1.3f, i++)
                draw(V(x + apart * .3f * MathF.Sin(i * 2.9f), y + apart * .22f * MathF.Sin(i * 1.7f)), i);
    }
}
