namespace Zimoweave;

public enum FaceMood { Glad, Laugh, Wonder, Scared, Sad, Asleep }

/// <summary>
/// Draws the faces of Zimo's friends, with the same eyes as Zimo's. The unit is a hundredth of the figure's size.
/// </summary>
public static class FriendFaces
{
    private static readonly Color ink = new(0xFF3A2B5C), tongue = new(0xFFFF7F86), blush = new(0x88FF7F92);

    /// <param name="eyeDistance">The distance from the middle of the face to an eye.</param>
    /// <param name="size">Half the height of an eye.</param>
    /// <param name="gaze">Where the eyes look. A length of 1 is as far as they turn.</param>
    public static void Face(this ClayPen c, float x, float y, float eyeDistance, float size, FaceMood mood,
        Vector2 gaze = default)
    {
        foreach (int side in new[] { -1, 1 })
        {
            c.Blur(Oval(x + side * eyeDistance * 1.6f, y + size * 1.2f, size * .8f, size * .5f), size * .3f, blush);
            c.Eye(x + side * eyeDistance, y, size, mood, gaze, side);
        }
        c.Mouth(V(x, y + size * 1.25f) + gaze * size * .2f, size, mood);
    }

    /// <param name="side">-1 for the left eye, 1 for the right one. Only the eyebrow depends on it.</param>
    public static void Eye(this ClayPen c, float x, float y, float size, FaceMood mood, Vector2 gaze = default,
        int side = 1)
    {
        var position = V(x, y);
        if (mood is FaceMood.Laugh or FaceMood.Asleep)
        {
            c.ShutEye(position, size * .82f, mood == FaceMood.Laugh, ink);
            return;
        }
        float scale = mood is FaceMood.Wonder or FaceMood.Scared ? 1.2f : 1;
        if (mood == FaceMood.Scared)
        {
            c.Flat(Oval(x, y, size * 1.15f, size * 1.35f), SKColors.White);
            c.Dot(position + gaze * size * .5f, size * .5f, ink);
            c.Dot(position + gaze * size * .5f + V(size * .16f, -size * .18f), size * .17f, SKColors.White);
            return;
        }
        position += gaze * size * .22f;
        c.Flat(Oval(position.X, position.Y, size * .74f * scale, size * scale), ink);
        c.Dot(position + (V(.24f, -.36f) + gaze * .12f) * size * scale, size * .3f * scale, SKColors.White);
        c.Dot(position + V(-.24f, .42f) * size, size * .14f * scale, SKColors.White.Fade(.85f));
        if (mood != FaceMood.Sad) return;
        Vector2 browStart = V(-side * size * .7f, -size * 1.6f), browEnd = V(side * size * .5f, -size * 1.2f);
        c.Line(position + browStart, position + browEnd, size * .26f, ink);
    }

    private static void Mouth(this ClayPen c, Vector2 position, float size, FaceMood mood)
    {
        if (mood is FaceMood.Glad or FaceMood.Sad or FaceMood.Asleep)
        {
            float bend = mood == FaceMood.Sad ? -size * .7f : size * .8f;
            c.Line(Features.BentLine(position, size * .62f, bend, bend * .25f), size * .3f, ink);
            return;
        }
        var (halfWidth, halfHeight) = mood switch
        {
            FaceMood.Laugh => (.95f, .8f),
            FaceMood.Scared => (.85f, 1f),
            _ => (.34f, .44f),
        };
        var mouth = mood == FaceMood.Laugh
            ? Blob(position + V(-halfWidth, -.1f) * size, position + V(0, .02f) * size,
                position + V(halfWidth, -.1f) * size, position + V(.6f, .7f) * size,
                position + V(0, .95f) * size, position + V(-.6f, .7f) * size)
            : Oval(position.X, position.Y + halfHeight * size * .6f, halfWidth * size, halfHeight * size);
        c.Flat(mouth, ink);
        if (mood == FaceMood.Wonder) return;
        var tongueShape = Oval(position.X, position.Y + size * halfHeight * 1.25f, size * .6f, size * .45f);
        c.DrawInside(mouth, () => c.Flat(tongueShape, tongue));
    }
}
