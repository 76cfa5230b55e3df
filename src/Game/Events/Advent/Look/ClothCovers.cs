/*
 * Builds and moves two cloth covers for a window, one that rolls up and one that parts to the
 * sides. The constructors create the parts once, and Show then only shifts, turns, scales or
 * narrows them. DayWindow calls Show with the share of Duration that has passed, from 0 for shut
 * to 1 for open. A pose depends on t alone, so moments can be shown in any order.
 */
namespace Zimoweave;

/// <summary>A striped blind. It is pulled down a little, and then rolls up.</summary>
internal sealed class Blind : WindowCover
{
    private readonly PicturePart cloth, roll;

    /// <summary>
    /// DayWindow adds a second for the gift, so this window takes 1.85 seconds, and its glow starts
    /// after .32 * .85, about .27 seconds.
    /// </summary>
    public override float Duration => .85f;

    public Blind(AdventLook look, Color colour) : base(look)
    {
        // Cuts off the cloth at the top as it rises. The extra height leaves room below for the
        // cord and its ring.
        var opening = Add(new Node
        {
            Width = 2 * HalfWidth + 4, Height = 2 * HalfHeight + 22, Clips = true, Anchor = Place.TopLeft,
            Offset = V(HalfSize - HalfWidth - 2, HalfSize - HalfHeight),
        });
        cloth = opening.Add(new PicturePart(HalfWidth + 2, HalfHeight, look.Light, c => DrawCloth(c, colour))
        {
            OuterRadius = 110,
        });
        roll = Add(MakePart(0, -HalfHeight + 2,
            c => c.Shape(RoundRect(-64, -10, 128, 20, 10), colour.Mix(colour.Darker(), .3f), 7)));
    }

    private static void DrawCloth(ClayPen c, Color colour)
    {
        // Begins 20 above the opening, so that no gap shows when the cloth is first pulled down.
        var cloth = RoundRect(-HalfWidth - 1, -HalfHeight - 20, 2 * HalfWidth + 2, 2 * HalfHeight + 14);
        c.Shape(cloth, colour, 9, .3f, .25f);
        c.DrawInside(cloth, () =>
        {
            for (int i = 0; i < 4; i++)
                c.Flat(RoundRect(-HalfWidth + 8 + i * 31, -110, 14, 220), SKColors.White.Fade(.3f));
        });
        var hem = RoundRect(-HalfWidth - 3, HalfHeight - 13, 2 * HalfWidth + 6, 11, 5);
        c.Shape(hem, SKColors.White.Mix(colour, .15f), 4);
        c.Line(V(0, HalfHeight - 4), V(0, HalfHeight + 6), 3, SKColors.White);
        c.Line(Disc(V(0, HalfHeight + 11), 6), 3.4f, Materials.Lamp);
    }

    public override void Show(float t)
    {
        // Below 0 the cloth moves down. At 1 the lower edge of the hem is 12 below the top of the
        // opening, level with that of the roll, and only the cord and ring hang out.
        float rolledUp = Ease.Keys((0, 0, 0), (.2f, -.06f, 0), (.75f, 1.02f, 1.4f), (1, 1, 0))(t);
        cloth.Translation = V(0, -(2 * HalfHeight - 14) * rolledUp);
        roll.Scale = 1 + .14f * MathF.Max(0, rolledUp);
        // The factor t * (1 - t) is 0 at both ends, so the roll starts and stops straight.
        roll.Rotation = .05f * MathF.Sin(t * 40) * t * (1 - t);
    }
}

/// <summary>Two curtains on a rod. They are drawn to the sides, one a little later than the other.</summary>
internal sealed class Curtains : WindowCover
{
    private readonly HingedPanel left, right;

    public Curtains(AdventLook look, Color colour) : base(look)
    {
        left = Add(new HingedPanel(HalfSize - HalfWidth - 3, HalfSize, look.Light, c => DrawCloth(c, 1, colour)));
        right = Add(new HingedPanel(HalfSize + HalfWidth + 3, HalfSize, look.Light, c => DrawCloth(c, -1, colour)));
        Add(MakePart(0, -HalfHeight + 3, c =>
        {
            c.Shape(RoundRect(-66, -5, 132, 10, 5), Materials.Lamp, 4);
            foreach (int side in new[] { -1, 1 }) c.Shape(Disc(V(side * 67, 0), 9), Materials.Lamp, 4);
        }));
    }

    private static void DrawCloth(ClayPen c, int side, Color colour)
    {
        // The cloth is drawn from its hinge at x = 0 to the right, and -1 mirrors it for the other
        // curtain.
        c.Canvas.Scale(side, 1);
        var cloth = Blob("0,-66 32,-64 62,-66 63,0 64,62 53,68 43,62 32,69 21,62 10,68 0,62 -2,0");
        c.Shape(cloth, colour, 8, .5f, .3f);
        c.DrawInside(cloth, () =>
        {
            foreach (int fold in new[] { 11, 27, 43, 58 })
                c.Line(Arc(V(fold, -70), V(fold + 5, 0), V(fold - 2, 74)), 6, colour.Darker().Fade(.5f));
            foreach (var dot in Points("18,-40 36,-14 19,12 38,38 52,-38 52,14 6,40"))
                c.Dot(dot, 4.2f, SKColors.White.Fade(.75f));
        });
    }

    public override void Show(float t)
    {
        float leftOpen = Ease.Keys((0, 0, 0), (.6f, .9f, .8f), (.78f, 1.05f, 0), (1, 1, 0))(t);
        float rightOpen = Ease.Keys((0, 0, 0), (.12f, 0, 0), (.7f, .92f, .8f), (.86f, 1.05f, 0), (1, 1, 0))(t);
        // An open curtain keeps 1 - .73 = .27 of its width. At 1.05 it is briefly squeezed to
        // about .23.
        left.VisibleWidth = 1 - .73f * leftOpen;
        right.VisibleWidth = 1 - .73f * rightOpen;
    }
}
