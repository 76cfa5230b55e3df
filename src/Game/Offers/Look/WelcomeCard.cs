/*
 * Gives OfferCard a GiftTable with a garden as its background. MakeBackground returns two nodes:
 * the painted garden stacked with bunting, and a Zimo figure that is already playing its greeting
 * when the card receives it.
 */
namespace Zimoweave;

/// <summary>The card of the welcome pack: a table in the garden, with Zimo greeting from behind it.</summary>
public sealed class WelcomeCard(string title, IReadOnlyList<Reward> rewards, Node payButton, Label time)
    : OfferCard(CardColours.Honey, title, [new GiftTable(new(0xFFFFA826), rewards, MakeBackground())],
        payButton, time: time)
{
    private static Node[] MakeBackground()
    {
        // The pivot is at the feet, so the offset says where Zimo stands, and another size leaves
        // that point in place.
        var zimo = new Zimo(490) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(420, 626) };
        zimo.Play(ZimoAct.EnterLevel);
        return [StackLayers(new Garden(), new Bunting(30)), zimo];
    }

    private sealed class Garden : Panorama
    {
        protected override void PaintPart(ClayPen c)
        {
            const float w = PartWidth;
            c.Gradient(RoundRect(0, 0, w, 600), new(0xFF6CC6F5), new(0xFFB6E6FB), new(0xFFFFF3D0));
            c.Blur(Disc(V(420, 330), 210), 60, new(0xC0FFF6C0));
            c.Cloud(190, Palette.Paper, V(120, 236));
            c.Cloud(150, Palette.Paper, V(730, 280));
            c.Shape(Blob(V(-60, 470), V(180, 400), V(470, 470), V(640, 640), V(-60, 640)), new(0xFFB4E59C), 12);
            // Painted after the left hill, so it covers that one where they overlap, roughly from
            // x = 320 to 640.
            c.Shape(Blob(V(320, 520), V(560, 430), V(780, 400), V(920, 470), V(920, 640), V(300, 640)),
                new(0xFF93D684), 12);
            // Plants come in pairs on both sides of Zimo at x = 420. The trees are smallest and
            // highest up, which makes them look far away.
            foreach (var (x, y, size, icon) in ((float, float, float, string)[])
                [(72, 548, 150, "sunflower"), (170, 560, 100, "tulip"), (776, 552, 156, "sunflower"),
                    (676, 562, 96, "tulip"), (250, 452, 60, "deciduous-tree"), (604, 440, 56, "deciduous-tree")])
                c.Icon(icon, x, y, size, shadow: 26);
        }
    }
}
