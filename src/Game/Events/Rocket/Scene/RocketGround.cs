/*
 * Paints the ground in one go, from back to front: far hills, meadow, pad and icons.
 */
namespace Zimoweave;

/// <summary>The hills at the bottom of the scene, with the launch pad.</summary>
public sealed class RocketGround : ClayPicture
{
    private static readonly Color meadow = new(0xFF8FD46B), distantHills = new(0xFF6FBF8B), pad = new(0xFFD9D4F4);

    public RocketGround()
    {
        Width = Length.Fill;
        Height = ClimbColumn.GroundDepth;
        Anchor = Place.TopLeft;
    }

    protected override bool CanAppearLate => true;
    protected override void Paint(ClayPen c)
    {
        // The hills reach 80 past both sides and 60 below the strip, so their cut edges stay
        // outside it.
        float w = ActualSize.X, bottom = ClimbColumn.GroundDepth + 60;
        c.Shape(Curve(V(-80, bottom), V(-70, -120), V(w * .2f, -170), V(w * .5f, -70), V(w * .8f, -140),
            V(w + 70, -60), V(w + 80, bottom)), distantHills, 24, fall: .2f);
        c.Shape(Curve(V(-80, bottom), V(-70, -10), V(w * .3f, -40), V(w * .7f, -10), V(w + 70, -40),
            V(w + 80, bottom)), meadow, 26, fall: .2f);
        // RocketScene.RouteXAt(0) gives .68 + .03 = .71 of the width, so the pad lies right under
        // the rocket at the start. Change both together.
        c.Shape(Oval(w * .71f, 10, 200, 46), pad, 14);
        foreach (var (icon, x, y, size) in new[]
        {
            ("deciduous-tree", .06f, 20f, 240f), ("deciduous-tree", .95f, 60f, 190f), ("sunflower", .5f, 110f, 110f),
            ("satellite-antenna", .16f, 130f, 170f), ("ewe", .84f, 190f, 130f),
        })
            c.Icon(icon, w * x, y, size);
    }
}
