/*
 * Paints ready-made props with a ClayPen, whose light also gives the colour of the blurred
 * shadows. Awning, Crate and Shelf work from back to front: the shadow comes first and each later
 * shape covers parts of the earlier ones, so the order of the calls decides what stays visible.
 * Crate and Shelf work out the spacing of their icons and leave the drawing to Row, while Icons
 * places each icon by itself. Nothing is kept between calls.
 */
namespace Zimoweave;

/// <summary>Draws things that many pictures need, in the units of the picture.</summary>
public static class Props
{
    /// <summary>
    /// Draws icons from a list such as "crab 120,300,90 fish 240,300,80": the name, x, y, the size, and an angle if
    /// needed. Each icon stands on its point.
    /// </summary>
    public static void Icons(this ClayPen c, string list, float shadow = 34)
    {
        // The words are read in pairs, so no space may follow a comma. A last word without a
        // partner is ignored.
        string[] words = list.Split([' ', '\n'], StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i + 1 < words.Length; i += 2)
        {
            string name = words[i];
            float[] numbers = [.. words[i + 1].Split(',').Select(float.Parse)];
            float degrees = numbers.Length > 3 ? numbers[3] : 0;
            // The icon is drawn at (0, 0) inside the tilted drawing, so that it turns around its
            // own point and not around the corner of the picture.
            c.DrawTilted(numbers[0], numbers[1], degrees, () => c.Icon(name, 0, 0, numbers[2], shadow));
        }
    }

    /// <summary>Draws a row of icons. The names are repeated until the row is full.</summary>
    public static void Row(this ClayPen c, string names, float x, float y, int count, float step, float size)
    {
        string[] icons = names.Split(' ');
        for (int i = 0; i < count; i++) c.Icon(icons[i % icons.Length], x + i * step, y, size, shadow: 30);
    }

    /// <summary>Draws striped cloth over a stall, hanging from its upper edge.</summary>
    public static void Awning(this ClayPen c, float x, float y, float width, float drop, Color cloth, Color stripe)
    {
        // A width of 352 gives 4, which becomes 5 stripes of 70.4. A width of 40 gives 0, which
        // becomes 1, so the next line can't divide by zero.
        int stripeCount = (int)MathF.Round(width / 88) | 1;  // odd, so that both ends have the same colour
        float stripeWidth = width / stripeCount, inset = MathF.Min(46, width * .07f);
        c.Blur(RoundRect(x + 10, y + drop * .6f, width - 20, drop * .8f, 20), 16, c.Light.Shade.Fade(.55f));
        for (int i = 0; i < stripeCount; i++)
        {
            float left = x + i * stripeWidth, right = left + stripeWidth, bottom = y + drop;
            // Each band is narrower at the top, and its oval rounds off the lower end. Neighbours
            // use the same TopX value, so no gap opens between them.
            var band = Union([Polygon(3, V(TopX(i), y), V(TopX(i + 1), y), V(right, bottom), V(left, bottom)),
                Oval(left + stripeWidth / 2, bottom, stripeWidth / 2, stripeWidth * .42f)]);
            c.Shape(band, i % 2 == 0 ? cloth : stripe, 12);
        }
        c.Shape(RoundRect(x + inset - 12, y - 12, width - 2 * inset + 24, 26, 13), cloth.Darker(), 8);

        // With x 0, width 400 and 5 stripes the inset is 28: the upper ends run from 28 to 372,
        // the lower ones from 0 to 400.
        float TopX(int index) => x + inset + (width - 2 * inset) * index / stripeCount;
    }

    /// <summary>Draws an open wooden box full of icons.</summary>
    public static void Crate(this ClayPen c, float x, float y, float width, float height, Color wood, string icons,
        int count, float size)
    {
        c.Blur(RoundRect(x, y + height - 14, width + 14, 26, 12), 9, c.Light.Shade.Fade(.45f));
        c.Shape(RoundRect(x + 6, y - 10, width - 12, 40, 8), wood.Darker().Darker(), 6);
        // The outer icons stay .4 of their size away from the sides: width 300, size 100 and 5
        // icons give a step of 55, at 40 to 260. Math.Max prevents a division by zero for a single
        // icon.
        float step = (width - size * .8f) / Math.Max(1, count - 1);
        // The front row has one icon fewer and is moved by half a step, so it fills the gaps of
        // the row behind it.
        for (int row = 0; row < 2; row++)
            c.Row(icons, x + size * .4f + row * step / 2, y + size * (.1f + .32f * row), count - row, step, size);
        // The boards come after the icons to hide their lower parts, which makes them seem to
        // stand inside the box.
        for (int board = 0; board < 2; board++)
            c.Shape(RoundRect(x, y + 16 + board * (height - 16) / 2, width, (height - 16) / 2 - 5, 7), wood, 8);
        foreach (float side in new[] { x + 4, x + width - 26 })
            c.Shape(RoundRect(side, y + 8, 22, height - 8, 6), wood.Lighter().Mix(wood, .5f), 6);
    }

    /// <summary>Draws a shelf on a wall, with icons on it.</summary>
    public static void Shelf(this ClayPen c, float x, float y, float width, Color wood, string icons, int count,
        float size)
    {
        c.Blur(RoundRect(x + 6, y + 12, width, 26, 8), 8, c.Light.Shade.Fade(.45f));
        c.Shape(RoundRect(x, y, width, 20, 8), wood, 7);
        // For width 410, size 100 and 4 icons the step is 100, and the icons stand at 55, 155, 255
        // and 355.
        c.Row(icons, x + size * .55f, y + 3, count, (width - size * 1.1f) / Math.Max(1, count - 1), size);
    }

    public static void Steam(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        (Vector2 Middle, float Radius)[] puffs =
            [(V(-6, -12), 16), (V(12, -36), 20), (V(-8, -64), 15), (V(9, -88), 10)];
        foreach (var (middle, radius) in puffs) c.Shape(Disc(middle, radius), Materials.White.Fade(.8f), radius * .4f);
    });

    /// <summary>
    /// Paints the body first, then its stripes, the head, the face and last the tail, which
    /// therefore lies in front of the body. All colours but that of the nose are derived from the
    /// fur.
    /// </summary>
    public static void SleepingCat(this ClayPen c, float x, float y, float size, Color fur) =>
        c.DrawAt(x, y, size, () =>
        {
            var ink = fur.Darker().Darker().Darker();
            c.Shadow(0, 54);
            c.Shape(Blob("-48,-18 -30,-46 8,-54 42,-38 52,-14 36,0 -34,0"), fur, 12);
            foreach (int stripe in new[] { 4, 18, 31 })
                c.Line(Arc(V(stripe - 4, -51 + stripe * .3f), V(stripe + 3, -40), V(stripe, -30)), 5, fur.Darker());
            // Head and ears are united first, so that they are shaded as one shape without seams.
            c.Shape(Union([Oval(-26, -20, 25, 20), Polygon(3, V(-48, -28), V(-44, -52), V(-28, -38)),
                Polygon(3, V(-24, -38), V(-8, -52), V(-4, -28))]), fur.Lighter(), 8);
            foreach (int eye in new[] { -36, -17 })
                c.Line(Arc(V(eye - 5, -21), V(eye, -15), V(eye + 5, -21)), 2.6f, ink);
            c.Shape(Oval(-26, -13, 3.4f, 2.4f), new(0xFFFF8FA0), 1);
            c.Shape(Curve(V(46, -10), V(30, 2), V(0, 2), V(-12, -4)).Thickened(13, line: true), fur.Darker(), 4);
        });
}
