namespace Zimoweave;

/// <summary>Parts that all faces share. They have plain colours, so they may be drawn in every frame.</summary>
internal static class Features
{
    /// <summary>Draws a closed eye. It bends down if the figure is asleep, and up if it laughs.</summary>
    public static void ShutEye(this ClayPen c, Vector2 position, float halfWidth, bool isLaughing, Color ink)
    {
        float bend = halfWidth * (isLaughing ? -1.3f : .88f);
        c.Line(BentLine(position, halfWidth, bend, bend * .3f), halfWidth * .42f, ink);
    }

    /// <summary>Returns the line of a closed eye or mouth.</summary>
    /// <param name="bend">How far the middle is pulled down; up if negative.</param>
    /// <param name="rise">How far the ends lie above <paramref name="middle" />.</param>
    public static SKPath BentLine(Vector2 middle, float halfWidth, float bend, float rise) =>
        Arc(middle + V(-halfWidth, -rise), middle + V(0, bend), middle + V(halfWidth, -rise));

    /// <param name="openHeight">How far the mouth is open.</param>
    public static void OpenMouth(this ClayPen c, Vector2 position, float halfWidth, float openHeight, Color ink)
    {
        var mouth = Blob(V(-halfWidth, -6), V(0, -3), V(halfWidth, -6), V(halfWidth * .73f, openHeight * .5f),
            V(0, openHeight * .77f), V(-halfWidth * .73f, openHeight * .5f)).Moved(position.X, position.Y);
        var tongue = Oval(position.X, position.Y + openHeight * .74f, halfWidth * .71f, openHeight * .33f);
        c.Flat(mouth, ink);
        c.Line(mouth, 5, ink);
        c.DrawInside(mouth, () => c.Flat(tongue, new(0xFFFF7F86)));
    }

    /// <summary>Draws three letters "Z" that rise from a point, grow and disappear.</summary>
    public static void Snore(this ClayPen c, Vector2 from, float time, Color colour)
    {
        for (int i = 0; i < 3; i++)
        {
            float t = (time * .3f + i / 3f) % 1, half = 9 + 13 * t;
            var middle = from + V(70 * t + 9 * MathF.Sin(t * 9), -110 * t);
            var letter = Polyline(middle + V(-half, -half), middle + V(half, -half), middle + V(-half, half),
                middle + V(half, half));
            c.Line(letter, 4 + 5 * t, colour.Fade(MathF.Sin(t * MathF.PI)));
        }
    }
}
