using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Parts that all faces share. They have plain colours, so they may be drawn in every frame.</summary>
internal static class Features
{
    /// <summary>Draws a closed eye. It bends down if the figure is asleep, and up if it laughs.</summary>
    public static void ShutEye(this ClayPen c, Vector2 at, float half, bool laughs, Color ink)
    {
        float bend = half * (laughs ? -1.3f : .88f);
        c.Line(Arc(at + V(-half, -bend * .3f), at + V(0, bend), at + V(half, -bend * .3f)), half * .42f, ink);
    }

    /// <param name="down">How far the mouth is open.</param>
    public static void OpenMouth(this ClayPen c, Vector2 at, float half, float down, Color ink)
    {
        var mouth = Blob(V(-half, -6), V(0, -3), V(half, -6), V(half * .73f, down * .5f), V(0, down * .77f),
            V(-half * .73f, down * .5f)).Moved(at.X, at.Y);
        c.Flat(mouth, ink);
        c.Line(mouth, 5, ink);
        c.Inside(mouth, () => c.Flat(Oval(at.X, at.Y + down * .74f, half * .71f, down * .33f), new(0xFFFF7F86)));
    }

    /// <summary>Draws three letters "Z" that rise from a point, grow and disappear.</summary>
    public static void Snore(this ClayPen c, Vector2 from, float time, Color colour)
    {
        for (int i = 0; i < 3; i++)
        {
            float t = (time * .3f + i / 3f) % 1, half = 9 + 13 * t;
            var at = from + V(70 * t + 9 * MathF.Sin(t * 9), -110 * t);
            var letter = Polyline(at + V(-half, -half), at + V(half, -half), at + V(-half, half), at + V(half, half));
            c.Line(letter, 4 + 5 * t, colour.Fade(MathF.Sin(t * MathF.PI)));
        }
    }
}
