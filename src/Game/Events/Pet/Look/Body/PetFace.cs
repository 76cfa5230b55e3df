using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The parts of a pet's face that change in every frame: eyelids, eyebrows and mouth. They are drawn in plain colours.
/// </summary>
internal sealed class PetFace : Node
{
    public static readonly Color Ink = new(0xFF3A2B5C);
    private readonly PetShape shape;
    private PetPose pose = PetPose.Stand;
    private float eyeOpening = 1, time;

    public PetFace(PetShape shape)
    {
        this.shape = shape;
        Anchor = Place.TopLeft;
        Width = 0;
        Height = 0;
    }

    protected override bool IsAmbient => true;

    public void Show(in PetPose pose, float eyes, float time)
    {
        this.pose = pose;
        this.eyeOpening = eyes;
        this.time = time;
        Redraw();
    }

    protected override void Draw(Pen pen) => Paint(new ClayPen(pen, Light.Noon));

    public void Paint(ClayPen c)
    {
        foreach (int side in new[] { -1, 1 }) Eye(c, V(side * shape.EyeDistance, shape.EyeY), side);
        // The mouth is below the eyes. If the pet has a trunk, the mouth is lower, and beside the trunk.
        float room = -shape.EyeY - shape.EyeSize, low = shape.Recipe.HasTrunk ? .5f : .36f;
        float aside = shape.Recipe.HasTrunk ? -shape.HeadWidth * .1f : 0;
        Mouth(c, V(aside, shape.EyeY + shape.EyeSize * 1.2f + room * low));
        if (pose.Eyes is > -.1f and < .1f && pose.Wag == 0 && pose.Mouth < .1f)
            c.Snore(V(shape.HeadWidth * .5f, -shape.HeadHeight * 1.7f), time, new(0xFFCBBEFF));
    }

    private void Eye(ClayPen c, Vector2 at, int side)
    {
        float r = shape.EyeSize;
        if (eyeOpening < .15f) c.ShutEye(at, r * .85f, eyeOpening < -.1f, Ink);
        if (pose.Worry < .05f) return;
        var brow = Arc(at + V(-side * r * .6f, -r * 1.85f), at + V(0, -r * 1.8f), at + V(side * r * .7f, -r * 1.4f));
        c.Line(brow, r * .28f, Ink.Fade(pose.Worry * .7f));
    }

    private void Mouth(ClayPen c, Vector2 at)
    {
        float r = shape.EyeSize * .5f + 5;
        if (pose.Chew > .1f) Chew(c, at, r);
        else if (pose.Mouth < .08f) Lips(c, at, r);
        else Open(c, at, r);
    }

    private void Chew(ClayPen c, Vector2 at, float r)
    {
        float way = MathF.Sin(time * 16), full = pose.Chew * r;
        at += V(way * 3.4f, MathF.Abs(way) * 2.5f);
        c.Line(Curve(at + V(-r * .8f, 0), at + V(-r * .3f, 4), at, at + V(r * .3f, 4), at + V(r * .8f, 0)), 6, Ink);
        foreach (int side in new[] { -1, 1 })
            c.Line(Arc(at + V(side * (r + full * .4f), -6), at + V(side * (r + full * .9f), 1),
                at + V(side * (r + full * .4f), 8)), 4.5f, Ink.Fade(.5f));
    }

    /// <summary>Draws a closed mouth: like a cat's if the pet is content, and as a single bow if it isn't.</summary>
    private void Lips(ClayPen c, Vector2 at, float r)
    {
        float half = r * .95f, bend = r * pose.Smile;
        if (pose.Smile < .3f || shape.Recipe.Grins)
        {
            half *= shape.Recipe.Grins && pose.Smile > 0 ? 1.25f : .8f;
            c.Line(Arc(at + V(-half, -bend * .4f), at + V(0, bend * 1.1f), at + V(half, -bend * .4f)), 6, Ink);
            return;
        }
        c.Line(Arc(at + V(-half, -bend * .2f), at + V(-half * .55f, bend * .95f), at), 6, Ink);
        c.Line(Arc(at, at + V(half * .55f, bend * .95f), at + V(half, -bend * .2f)), 6, Ink);
        if (shape.Recipe.HasFang) Fang(c, at + V(half * .56f, bend * .42f), r);
    }

    private void Open(ClayPen c, Vector2 at, float r)
    {
        float half = r * (.95f + .4f * pose.Mouth);
        c.OpenMouth(at, half, r * (.5f + 1.5f * pose.Mouth), Ink);
        if (shape.Recipe.HasFang) Fang(c, at + V(half * .5f, -r * .12f), r);
    }

    private static void Fang(ClayPen c, Vector2 at, float r) =>
        c.Flat(Polygon(2.5f, at + V(-r * .28f, -1), at + V(r * .28f, -2), at + V(r * .04f, r * .62f)), SKColors.White);
}
