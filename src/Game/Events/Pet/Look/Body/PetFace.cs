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

    public void Show(in PetPose pose, float eyeOpening, float time)
    {
        this.pose = pose;
        this.eyeOpening = eyeOpening;
        this.time = time;
        Redraw();
    }

    protected override void Draw(Pen pen) => Paint(new ClayPen(pen, Light.Noon));

    public void Paint(ClayPen c)
    {
        foreach (int side in new[] { -1, 1 }) DrawEye(c, V(side * shape.EyeDistance, shape.EyeY), side);
        // The mouth is below the eyes. If the pet has a trunk, the mouth is lower, and beside the trunk.
        float faceHeight = -shape.EyeY - shape.EyeSize, mouthFraction = shape.Recipe.HasTrunk ? .5f : .36f;
        float mouthX = shape.Recipe.HasTrunk ? -shape.HeadWidth * .1f : 0;
        DrawMouth(c, V(mouthX, shape.EyeY + shape.EyeSize * 1.2f + faceHeight * mouthFraction));
        if (pose.Eyes is > -.1f and < .1f && pose.Wag == 0 && pose.Mouth < .1f)
            c.Snore(V(shape.HeadWidth * .5f, -shape.HeadHeight * 1.7f), time, new(0xFFCBBEFF));
    }

    private void DrawEye(ClayPen c, Vector2 position, int side)
    {
        float radius = shape.EyeSize;
        if (eyeOpening < .15f) c.ShutEye(position, radius * .85f, eyeOpening < -.1f, Ink);
        if (pose.Worry < .05f) return;
        var brow = Arc(position + V(-side * radius * .6f, -radius * 1.85f), position + V(0, -radius * 1.8f), position + V(side * radius * .7f, -radius * 1.4f));
        c.Line(brow, radius * .28f, Ink.Fade(pose.Worry * .7f));
    }

    private void DrawMouth(ClayPen c, Vector2 position)
    {
        float radius = shape.EyeSize * .5f + 5;
        if (pose.Chew > .1f) DrawChewingMouth(c, position, radius);
        else if (pose.Mouth < .08f) DrawClosedMouth(c, position, radius);
        else DrawOpenMouth(c, position, radius);
    }

    private void DrawChewingMouth(ClayPen c, Vector2 position, float radius)
    {
        float sideways = MathF.Sin(time * 16), cheekSize = pose.Chew * radius;
        position += V(sideways * 3.4f, MathF.Abs(sideways) * 2.5f);
        c.Line(Curve(position + V(-radius * .8f, 0), position + V(-radius * .3f, 4), position, position + V(radius * .3f, 4), position + V(radius * .8f, 0)), 6, Ink);
        foreach (int side in new[] { -1, 1 })
            c.Line(Arc(position + V(side * (radius + cheekSize * .4f), -6), position + V(side * (radius + cheekSize * .9f), 1),
                position + V(side * (radius + cheekSize * .4f), 8)), 4.5f, Ink.Fade(.5f));
    }

    /// <summary>Draws a closed mouth: like a cat's if the pet is content, and as a single bow if it isn't.</summary>
    private void DrawClosedMouth(ClayPen c, Vector2 position, float radius)
    {
        float halfWidth = radius * .95f, bend = radius * pose.Smile;
        if (pose.Smile < .3f || shape.Recipe.Grins)
        {
            halfWidth *= shape.Recipe.Grins && pose.Smile > 0 ? 1.25f : .8f;
            c.Line(Arc(position + V(-halfWidth, -bend * .4f), position + V(0, bend * 1.1f), position + V(halfWidth, -bend * .4f)), 6, Ink);
            return;
        }
        c.Line(Arc(position + V(-halfWidth, -bend * .2f), position + V(-halfWidth * .55f, bend * .95f), position), 6, Ink);
        c.Line(Arc(position, position + V(halfWidth * .55f, bend * .95f), position + V(halfWidth, -bend * .2f)), 6, Ink);
        if (shape.Recipe.HasFang) DrawFang(c, position + V(halfWidth * .56f, bend * .42f), radius);
    }

    private void DrawOpenMouth(ClayPen c, Vector2 position, float radius)
    {
        float halfWidth = radius * (.95f + .4f * pose.Mouth);
        c.OpenMouth(position, halfWidth, radius * (.5f + 1.5f * pose.Mouth), Ink);
        if (shape.Recipe.HasFang) DrawFang(c, position + V(halfWidth * .5f, -radius * .12f), radius);
    }

    private static void DrawFang(ClayPen c, Vector2 position, float radius) =>
        c.Flat(Polygon(2.5f, position + V(-radius * .28f, -1), position + V(radius * .28f, -2), position + V(radius * .04f, radius * .62f)), SKColors.White);
}
