/*
 * Draws one floating thing, chosen by name, for DrawFloatingThings. Floating adapts the given size
 * to each kind of thing, because the pen's methods measure differently, and passes names it has no
 * case for to the icons. Bubbles and Lamp compose the things that need several shapes.
 */
namespace Zimoweave;

/// <summary>Things that float in the sky or in the water, or hang from a ceiling.</summary>
internal static partial class NamedThings
{
    /// <summary>Draws a floating thing around this point.</summary>
    public static void Floating(this ClayPen c, string name, Vector2 position, float size, Scenery scenery)
    {
        switch (name)
        {
            case "cloud": c.Cloud(size, scenery.Cloud, position); break;
            case "air-balloon": c.DrawPart(position, 0, part =>
                part.AirBalloon(size * .6f, new(0xFFFF7FA0), Materials.White)); break;
            case "firework": c.Firework(position.X, position.Y, size * .4f, Materials.White, scenery.Sky[^1]); break;
            case "lantern": c.Lantern(position.X, position.Y - size * .4f, size * .6f, new(0xFFFF6B5E)); break;
            case "bubbles": Bubbles(c, position, size); break;
            case "lamp": Lamp(c, position, size); break;
            // Thing gives Icon the point to stand on, so the point is lowered here to bring the
            // icon's middle near the position.
            default: c.Icon(name, position.X, position.Y + size * .25f, size * .55f, shadow: 0); break;
        }
    }

    /// <summary>Draws a lamp whose cable goes up to the top of the picture.</summary>
    private static void Lamp(ClayPen c, Vector2 position, float size)
    {
        // Drawn first, so that the shade covers the cable's lower end.
        c.Line(V(position.X, 0), position, 6, Materials.Wood);
        c.DrawAt(position.X, position.Y, size, () =>
        {
            // Glow, bulb, shade, in this order: the bulb reaches from 16 to 42 and the shade ends
            // at 28, so only the bulb's lower part shows.
            c.Blur(Oval(0, 34, 52, 40), 18, Materials.Lamp.Lighter().Fade(.6f));
            c.Ball(0, 29, 13, 13, Materials.Lamp.Lighter(), 4);
            c.Shape(Polygon(7, V(-11, 0), V(11, 0), V(36, 28), V(-36, 28)), new(0xFFFF7D6B), 7);
        });
    }

    private static void Bubbles(ClayPen c, Vector2 position, float size)
    {
        // Offsets and radii are fractions of the size: at size 200 the first bubble is 40 to the
        // left, 20 down, with radius 20.
        foreach (var (x, y, radius) in new[] { (-.2f, .1f, .1f), (.12f, -.1f, .14f), (-.04f, -.42f, .07f),
            (.2f, .28f, .05f) })
        {
            var bubble = Disc(position + V(x, y) * size, radius * size);
            var highlight = position + V(x - radius * .4f, y - radius * .4f) * size;
            c.Flat(bubble, SKColors.White.Fade(.16f));
            c.Line(bubble, 4, SKColors.White.Fade(.6f));
            c.Dot(highlight, radius * size * .2f, SKColors.White.Fade(.9f));
        }
    }
}
