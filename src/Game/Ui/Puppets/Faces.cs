/*
 * Draws a face from a position, a size and a Feeling, with all measures in proportion to the size.
 * Face sets cheeks and eyes on both sides and then the lips, passing the gaze on so that the parts
 * shift together. Eye can also be used alone; closed eyes go to ShutEye in Features. Nothing is
 * kept between calls.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

public enum Feeling { Glad, Laugh, Wonder, Scared, Sad, Asleep }

/// <summary>
/// Draws the faces of Zimo's friends, with the same eyes as Zimo's. The unit is a hundredth of the figure's size.
/// </summary>
public static class Faces
{
    private static readonly Color ink = new(0xFF3A2B5C), tongue = new(0xFFFF7F86), blush = new(0x88FF7F92);

    /// <param name="apart">The distance from the middle of the face to an eye.</param>
    /// <param name="size">Half the height of an eye.</param>
    /// <param name="gaze">Where the eyes look. A length of 1 is as far as they turn.</param>
    public static void Face(this ClayPen c, float x, float y, float apart, float size, Feeling mood,
        Vector2 gaze = default)
    {
        foreach (int s in new[] { -1, 1 })
        {
            c.Blur(Oval(x + s * apart * 1.6f, y + size * 1.2f, size * .8f, size * .5f), size * .3f, blush);
            c.Eye(x + s * apart, y, size, mood, gaze, s);
        }
        c.Lips(V(x, y + size * 1.25f) + gaze * size * .2f, size, mood);
    }

    public static void Eye(this ClayPen c, float x, float y, float size, Feeling mood, Vector2 gaze = default,
        int side = 1)
    {
        var at = V(x, y);
        // Closed eyes ignore the gaze.
        if (mood is Feeling.Laugh or Feeling.Asleep)
        {
            c.ShutEye(at, size * .82f, mood == Feeling.Laugh, ink);
            return;
        }
        float big = mood is Feeling.Wonder or Feeling.Scared ? 1.2f : 1;
        if (mood == Feeling.Scared)
        {
            c.Flat(Oval(x, y, size * 1.15f, size * 1.35f), SKColors.White);
            // The pupil moves by half the size. For size 10 and a sideways gaze of 1 it reaches 10
            // from the middle, still within the white's 11.5; a longer gaze can push it out.
            c.Dot(at + gaze * size * .5f, size * .5f, ink);
            c.Dot(at + gaze * size * .5f + V(size * .16f, -size * .18f), size * .17f, SKColors.White);
            return;
        }
        at += gaze * size * .22f;
        c.Flat(Oval(at.X, at.Y, size * .74f * big, size * big), ink);
        // The highlight shifts a little further than the eye itself, which makes the eye seem
        // round.
        c.Dot(at + (V(.24f, -.36f) + gaze * .12f) * size * big, size * .3f * big, SKColors.White);
        c.Dot(at + V(-.24f, .42f) * size, size * .14f * big, SKColors.White.Fade(.85f));
        // The brow's inner end is the higher one, 1.6 sizes up against 1.2 outside. The side
        // mirrors it.
        if (mood == Feeling.Sad)
            c.Line(at + V(-side * size * .7f, -size * 1.6f), at + V(side * size * .5f, -size * 1.2f), size * .26f, ink);
    }

    private static void Lips(this ClayPen c, Vector2 at, float size, Feeling mood)
    {
        float half = size * .62f;
        if (mood is Feeling.Glad or Feeling.Sad or Feeling.Asleep)
        {
            // A positive bend pulls the middle down into a smile, a negative one makes it a frown.
            // For size 10, a glad mouth has its middle 8 below the position and its ends 2 above.
            float bend = mood == Feeling.Sad ? -size * .7f : size * .8f;
            c.Line(Arc(at - V(half, bend * .25f), at + V(0, bend), at + V(half, -bend * .25f)), size * .3f, ink);
            return;
        }
        // Half the width and height of an open mouth, in sizes. A laughing mouth has a fixed
        // depth, so there the height only places the tongue.
        var (wide, tall) = mood switch { Feeling.Laugh => (.95f, .8f), Feeling.Scared => (.85f, 1f),
            _ => (.34f, .44f) };
        var mouth = mood == Feeling.Laugh
            ? Blob(at + V(-wide, -.1f) * size, at + V(0, .02f) * size, at + V(wide, -.1f) * size,
                at + V(.6f, .7f) * size,
                at + V(0, .95f) * size, at + V(-.6f, .7f) * size)
            : Oval(at.X, at.Y + tall * size * .6f, wide * size, tall * size);
        c.Flat(mouth, ink);
        // The tongue is larger than what should be seen, and the mouth cuts it off. For a laugh of
        // size 10 it spans 5.5 to 14.5 below the position, while the mouth's lowest point is at
        // 9.5.
        if (mood != Feeling.Wonder)
            c.Inside(mouth, () => c.Flat(Oval(at.X, at.Y + size * tall * 1.25f, size * .6f, size * .45f), tongue));
    }
}
