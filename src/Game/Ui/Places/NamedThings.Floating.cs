using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Things that float in the sky or in the water, or hang from a ceiling.</summary>
internal static partial class NamedThings
{
    /// <summary>Draws a floating thing around this point.</summary>
    public static void Floating(this ClayPen c, string name, Vector2 at, float size, Scenery look)
    {
        switch (name)
        {
            case "cloud": c.Cloud(size, look.Cloud, at); break;
            case "air-balloon": c.DrawPart(at, 0, part =>
                part.AirBalloon(size * .6f, new(0xFFFF7FA0), Materials.White)); break;
            case "firework": c.Firework(at.X, at.Y, size * .4f, Materials.White, look.Sky[^1]); break;
            case "lantern": c.Lantern(at.X, at.Y - size * .4f, size * .6f, new(0xFFFF6B5E)); break;
            case "bubbles": Bubbles(c, at, size); break;
            case "lamp": Lamp(c, at, size); break;
            default: c.Icon(name, at.X, at.Y + size * .25f, size * .55f, shadow: 0); break;
        }
    }

    /// <summary>Draws a lamp whose cable goes up to the top of the picture.</summary>
    private static void Lamp(ClayPen c, Vector2 at, float size)
    {
        c.Line(V(at.X, 0), at, 6, Materials.Wood);
        c.DrawAt(at.X, at.Y, size, () =>
        {
            c.Blur(Oval(0, 34, 52, 40), 18, Materials.Lamp.Lighter().Fade(.6f));
            c.Ball(0, 29, 13, 13, Materials.Lamp.Lighter(), 4);
            c.Shape(Polygon(7, V(-11, 0), V(11, 0), V(36, 28), V(-36, 28)), new(0xFFFF7D6B), 7);
        });
    }

    private static void Bubbles(ClayPen c, Vector2 at, float size)
    {
        foreach (var (x, y, half) in new[] { (-.2f, .1f, .1f), (.12f, -.1f, .14f), (-.04f, -.42f, .07f),
            (.2f, .28f, .05f) })
        {
            var bubble = Disc(at + V(x, y) * size, half * size);
            c.Flat(bubble, SKColors.White.Fade(.16f));
            c.Line(bubble, 4, SKColors.White.Fade(.6f));
            c.Dot(at + V(x - half * .4f, y - half * .4f) * size, half * size * .2f, SKColors.White.Fade(.9f));
        }
    }
}
