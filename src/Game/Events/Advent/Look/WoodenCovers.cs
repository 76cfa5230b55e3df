/*
 * Opens two kinds of wooden cover. Planks turns and drops three parts, each around the nail at its
 * origin, with start times that overlap. Shutters changes only the visible width of two hinged
 * panels, which repaint themselves when it changes. Both draw one shape for the left and mirror it
 * for the right, so a change to the drawing affects both sides.
 */
namespace Zimoweave;

/// <summary>Three planks, nailed over the window. One after another swings on its last nail and falls.</summary>
internal sealed class Planks : WindowCover
{
    private static readonly (float Y, float Lean)[] places = [(-42, .10f), (2, -.13f), (45, .07f)];
    private readonly PicturePart[] planks;

    public override float Duration => 1.25f;

    public Planks(AdventLook look) : base(look)
    {
        planks = [.. places.Select((place, i) =>
        {
            // Gives -1, 1, -1: the first and third plank hang on a nail at the left, the second at
            // the right. Show has to calculate the same side, or a plank would swing upwards.
            int side = i % 2 * 2 - 1;
            return Add(MakePart(side * 62, place.Y, c => DrawPlank(c, -side, place.Lean)));
        })];
    }

    /// <summary>Draws a plank. (0, 0) is the nail that holds longest, on which the plank swings.</summary>
    private void DrawPlank(ClayPen c, int side, float lean)
    {
        Color wood = Materials.Plank.Mix(look.Beam, .12f);
        // Because of the factor side, a positive lean lowers the free end on either side. A lean
        // of .10 lowers the far nail by about 12.
        c.Canvas.RotateRadians(lean * side);
        c.Canvas.Scale(side, 1);
        c.Blur(RoundRect(-12, -8, 148, 40, 8), 5, look.Light.Shade.Fade(.5f));
        c.Shape(RoundRect(-14, -19, 152, 38, 7), wood, 9);
        foreach (int grain in new[] { -8, 5 })
            c.Line(Arc(V(4, grain), V(66, grain + 7), V(124, grain - 1)), 2.4f, wood.Darker().Fade(.6f));
        foreach (int nail in new[] { 0, 124 }) c.Shape(Disc(V(nail, 0), 5.5f), new(0xFFC9D2F0), 3);
    }

    public override void Show(float t)
    {
        for (int i = 0; i < planks.Length; i++)
        {
            // The planks move from 0 to .66, .16 to .83 and .32 to 1. A fourth would not finish in
            // time with these numbers.
            float progress = InverseLerp(t, .16f * i, .66f + .17f * i);
            float swing = InverseLerp(progress, 0, .45f), fall = InverseLerp(progress, .45f, 1);
            int side = i % 2 * 2 - 1;
            // The wobble fades to 0 as the swing ends, so the fall carries on from 1.25 without a
            // jump.
            planks[i].Rotation = -side * (1.25f * MathF.Sin(swing * MathF.PI * .5f)
                + .16f * MathF.Sin(swing * 12) * (1 - swing) + fall * 1.6f);
            planks[i].Translation = V(-side * 26 * fall, 430 * fall * fall);
            planks[i].Opacity = InverseLerp(1 - fall, 0, .3f);
        }
    }
}

/// <summary>Two shutters with a heart in each. They swing open to the sides.</summary>
internal sealed class Shutters : WindowCover
{
    private readonly HingedPanel left, right;

    public Shutters(AdventLook look, Color colour) : base(look)
    {
        // The hinges are 64 from the middle and the panels 63 wide, which leaves a gap of 2
        // between them when shut.
        left = Add(new HingedPanel(HalfSize - 64, HalfSize, look.Light, c => DrawPanel(c, 1, colour)));
        right = Add(new HingedPanel(HalfSize + 64, HalfSize, look.Light, c => DrawPanel(c, -1, colour)));
    }

    private void DrawPanel(ClayPen c, int side, Color colour)
    {
        c.Canvas.Scale(side, 1);
        c.Shape(RoundRect(0, -75, 63, 150, 8), colour, 9);
        for (int slat = 0; slat < 4; slat++)
            c.Shape(RoundRect(10, 2 + slat * 16, 43, 11, 4), colour.Mix(colour.Lighter(), .45f), 4);
        c.Shape(RoundRect(10, -64, 43, 56, 7), colour.Mix(colour.Darker(), .5f), 5);
        c.Dot(V(25, -42), 7.5f, Materials.Lamp);
        c.Dot(V(38, -42), 7.5f, Materials.Lamp);
        c.Flat(Polygon(1, V(18.5f, -38), V(44.5f, -38), V(31.5f, -22)), Materials.Lamp);
        foreach (int hinge in new[] { -54, 50 }) c.Shape(RoundRect(-4, hinge, 20, 7, 3), look.Beam.Darker(), 2);
    }

    public override void Show(float t)
    {
        // The shutters hesitate, fly open, and knock against the wall.
        float open = Ease.Keys((0, 0, 0), (.18f, .06f, 0), (.62f, 1, 1.2f), (.74f, .9f, 0), (.87f, 1, .3f),
            (1, 1, 0))(t);
        // Fully open is about 123 degrees, where the cosine is -.55: the panel has passed its edge
        // at 90 degrees and lies mirrored outside the window.
        left.VisibleWidth = MathF.Cos(open * 1.18f * MathF.PI * .58f);
        // The right shutter stays shut until the left has opened by .06, then catches up, and both
        // end at the same angle.
        right.VisibleWidth = MathF.Cos(InverseLerp(open, .06f, 1) * 1.18f * MathF.PI * .58f);
    }
}
