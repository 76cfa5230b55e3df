/*
 * Paints the scenery of a holiday offer and supplies the card and cloth colours that match it,
 * which HolidayCard takes from the two static methods. PaintPart lays down the sky, lets one
 * method per holiday add its motifs, and draws the string last so that it lies over them.
 */
namespace Zimoweave;

/// <summary>The background of a holiday offer.</summary>
internal sealed class HolidayBackdrop(Holiday holiday) : Panorama
{
    public static Color ClothColour(Holiday holiday) => holiday switch
    {
        Holiday.Hearts => new(0xFFF2557F), Holiday.Lanterns => new(0xFFFF8A2E), _ => new(0xFFE2474B),
    };

    /// <summary>
    /// Each "with" makes a copy that differs only in its tone, so the shared Lava and Kitchen
    /// colours stay as they are.
    /// </summary>
    public static CardColours ColoursOf(Holiday holiday) => holiday switch
    {
        Holiday.Hearts => CardColours.Rose,
        Holiday.Lanterns => CardColours.Lava with { Tone = Tone.Violet },
        _ => CardColours.Kitchen with { Tone = Tone.Green },
    };

    protected override object? PaintKey => holiday;
    protected override void PaintPart(ClayPen c)
    {
        const float w = PartWidth;
        Color[] skyColours = holiday switch
        {
            Holiday.Hearts => [new(0xFFFF8FB4), new(0xFFFFC7C2), new(0xFFFFEBD2)],
            Holiday.Lanterns => [new(0xFF3A2472), new(0xFF7B45A8), new(0xFFF28A5E)],
            _ => [new(0xFF2B4C9E), new(0xFF6FA3E2), new(0xFFDDEFFC)],
        };
        c.Gradient(RoundRect(0, 0, w, 640), skyColours);
        // Snow falls under the default here and in the colour switches, so a holiday without cases
        // of its own gets a consistent snow look.
        switch (holiday)
        {
            case Holiday.Hearts: DrawHearts(c); break;
            case Holiday.Lanterns: DrawLanterns(c); break;
            default: DrawSnow(c); break;
        }
        c.Line(Arc(V(-20, 40), V(w / 2, 160), V(w + 20, 40)), 7, new(0xFFFFE6A8));  // the string of the avatars
    }

    private static void DrawHearts(ClayPen c)
    {
        foreach (var (x, y, size) in ((float, float, float)[])[(70, 330, 70), (780, 300, 84), (250, 430, 54),
            (610, 450, 60), (300, 60, 46), (560, 70, 40)])
            c.Icon("heart-suit", x, y, size, shadow: 0);
        c.Icon("bouquet", 84, 566, 190);
        c.Icon("bouquet", 756, 566, 190);
        c.Icon("birthday-cake", 420, 568, 170);
    }

    private void DrawLanterns(ClayPen c)
    {
        // Only the middle part gets the moon; otherwise it would appear again in the others. The
        // glow goes first, behind the disc.
        if (IsMiddle)
        {
            c.Blur(Disc(V(420, 320), 200), 50, new(0x90FFD98A));
            c.Dot(V(420, 330), 150, new(0xFFFFE9AE));  // the moon
        }
        foreach (var (x, y, size) in ((float, float, float)[])[(90, 300, 80), (760, 330, 70), (560, 470, 60)])
            c.Icon("bat", x, y, size, shadow: 0);
        c.Shape(Blob(V(-60, 500), V(200, 440), V(460, 500), V(700, 450), V(900, 500), V(900, 660), V(-60, 660)),
            new(0xFF4B2F82), 10);
        c.Icon("jack-o-lantern", 92, 566, 196);
        c.Icon("jack-o-lantern", 748, 566, 196);
        c.Icon("castle", 420, 540, 130, shadow: 0);
    }

    private static void DrawSnow(ClayPen c)
    {
        // The remainders scatter the flakes without a random generator, so each repaint puts them
        // in the same places. Flake 5 lies at 985 % 840 = 145 and 565 % 520 = 45, with radius 3 +
        // 1 * 1.6 = 4.6. The snowy hill comes afterwards and covers the low ones.
        for (int i = 0; i < 44; i++)
            c.Dot(V(i * 197 % 840, i * 113 % 520), 3 + i % 4 * 1.6f, new(0xCCFFFFFF));
        c.Shape(Blob(V(-60, 470), V(200, 420), V(460, 480), V(700, 430), V(900, 470), V(900, 660), V(-60, 660)),
            new(0xFFF4FAFF), 12);
        c.Icon("christmas-tree", 104, 566, 260);
        c.Icon("christmas-tree", 738, 566, 260);
        c.Icon("house", 420, 520, 130, shadow: 0);
    }
}
