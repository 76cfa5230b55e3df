/*
 * Draws a cat with its feet at the lower edge of the window and lets it leap off to the upper
 * left. The constructor picks the fur by day and hangs the tail on the cat as a part of its own.
 * Show therefore sets only the cat's position, turn, scale and opacity, and the tail goes along.
 */
namespace Zimoweave;

/// <summary>A cat that sits in front of the window. It crouches and jumps away.</summary>
internal sealed class SillCat : WindowCover
{
    private readonly PicturePart cat;

    public override float Duration => 1.15f;

    public SillCat(AdventLook look, int day) : base(look)
    {
        // Two days in a row share a fur, and the three furs repeat after six days: day 5 gives 5 /
        // 2 % 3 = 2, the last one.
        Color fur = new Color[] { new(0xFF4A4380), new(0xFFF3A04E), new(0xFFF4E6DC) }[day / 2 % 3];
        cat = Add(MakePart(0, 68, c => DrawCat(c, fur)));
        // Placed from the cat's origin and not with MakePart, which would add the offset of the
        // window's middle a second time.
        cat.Add(new PicturePart(33, -8, look.Light, c =>  // the tail
        {
            c.Line(Curve(V(0, 0), V(28, 3), V(34, -20), V(24, -40)), 15, fur.Darker());
            c.Line(Curve(V(0, -2), V(27, 0), V(32, -21), V(23, -40)), 9, fur);
        }, Moves.Sway(.2f, 2.6f, day * .1f)));
    }

    private static void DrawCat(ClayPen c, Color fur)
    {
        Color ink = new(0xFF2A2154), pink = new(0xFFFFA6B4);
        c.Shape(Blob("0,-70 34,-58 46,-22 40,0 -40,0 -46,-22 -34,-58"), fur, 10);  // the body
        foreach (int side in new[] { -1, 1 })  // the ears
        {
            c.Shape(Polygon(6, V(side * 12, -116), V(side * 42, -138), V(side * 43, -100)), fur, 6);
            c.Flat(Polygon(3, V(side * 22, -114), V(side * 37, -127), V(side * 37, -106)), pink);
        }
        // Comes after the ears to cover their lower ends.
        c.Shape(Blob("0,-124 34,-116 47,-94 36,-72 0,-64 -36,-72 -47,-94 -34,-116"), fur, 9);  // the head
        foreach (int side in new[] { -1, 1 })  // eyes, whiskers and paws
        {
            c.Shape(Oval(side * 19, -96, 10, 11), new(0xFFFFE36E), 3);
            c.Flat(Oval(side * 18, -96, 4.4f, 8.5f), ink);
            // The 2 isn't multiplied by side, so the glint sits to the right in both eyes, as from
            // one light.
            c.Dot(V(side * 18 + 2, -100), 2.4f, SKColors.White);
            c.Line(V(side * 26, -80), V(side * 52, -83), 2.2f, SKColors.White.Fade(.7f));
            c.Shape(Oval(side * 17, -3, 14, 8), fur.Lighter(), 4);
        }
        c.Shape(Oval(0, -84, 5, 4), pink, 2);  // nose and mouth
        c.Line(Arc(V(-8, -78), V(-4, -71), V(0, -78)), 2.6f, ink);
        c.Line(Arc(V(0, -78), V(4, -71), V(8, -78)), 2.6f, ink);
    }

    public override void Show(float t)
    {
        // The crouch is deepest at .19 and over at .38, just after the leap starts at .36.
        float crouch = MathF.Sin(InverseLerp(t, 0, .38f) * MathF.PI), leap = InverseLerp(t, .36f, 1);
        // The height is a parabola: the cat is highest, 138 up, at a leap of about .59, and has
        // sunk to 70 up at the end.
        cat.Translation = V(-250 * leap, 12 * crouch - 470 * leap + 400 * leap * leap);
        cat.Rotation = .07f * MathF.Sin(t * 34) * crouch - 1.15f * leap;
        cat.Scale = 1 - .08f * crouch;
        cat.Opacity = InverseLerp(1 - leap, 0, .3f);
    }
}
