/*
 * Draws what moves in a pet's face, over a head that is painted elsewhere. Show stores the pose,
 * the eye opening and the time, and asks for a redraw; Draw then wraps the pen and calls Paint.
 * Paint can also be called directly with another ClayPen, and uses what Show stored last, or a
 * standing pose with open eyes if there was nothing yet. Positions come from PetShape, in the
 * head's coordinates, with negative y upwards.
 */
namespace Zimoweave;

/// <summary>
/// The parts of a pet's face that change in every frame: eyelids, eyebrows and mouth. They are drawn in plain colours.
/// </summary>
internal sealed class PetFace : Node
{
    public static readonly Color Ink = new(0xFF3A2B5C);
    private readonly PetShape shape;
    private PetPose pose = PetPose.Stand;
    /// <summary>
    /// 1 is open; below .15 the lid is drawn shut, and below -.1 in its other form.
    /// </summary>
    private float eyeOpening = 1, time;

    public PetFace(PetShape shape)
    {
        this.shape = shape;
        Anchor = Place.TopLeft;
        Size = 0;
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
        float heightBelowEyes = -shape.EyeY - shape.EyeSize, fraction = shape.Recipe.HasTrunk ? .5f : .36f;
        float mouthX = shape.Recipe.HasTrunk ? -shape.HeadWidth * .1f : 0;
        // With EyeY = -60 and EyeSize = 20, 40 are left below the eyes: the mouth lies at -60 + 24
        // + 40 * .36 = -21.6, or at -16 with a trunk.
        DrawMouth(c, V(mouthX, shape.EyeY + shape.EyeSize * 1.2f + heightBelowEyes * fraction));
        // Asks the pose and not eyeOpening, so a lid that is shut only through eyeOpening brings
        // no snoring. Eyes at -.1 or lower are shut in another way and don't count as sleep.
        bool isAsleep = pose.Eyes is > -.1f and < .1f && pose.Wag == 0 && pose.Mouth < .1f;
        if (isAsleep) c.Snore(V(shape.HeadWidth * .5f, -shape.HeadHeight * 1.7f), time, new(0xFFCBBEFF));
    }

    private void DrawEye(ClayPen c, Vector2 eye, int side)
    {
        float size = shape.EyeSize;
        // An open eye gets nothing here.
        if (eyeOpening < .15f) c.ShutEye(eye, size * .85f, eyeOpening < -.1f, Ink);
        if (pose.Worry < .05f) return;
        // The end towards the nose is the higher one, which looks worried. Multiplying by side
        // mirrors it: with a size of 20 the inner end is 37 above the eye and the outer one 28.
        var brow = Arc(eye + V(-side * size * .6f, -size * 1.85f), eye + V(0, -size * 1.8f),
            eye + V(side * size * .7f, -size * 1.4f));
        c.Line(brow, size * .28f, Ink.Fade(pose.Worry * .7f));
    }

    private void DrawMouth(ClayPen c, Vector2 mouth)
    {
        float size = shape.EyeSize * .5f + 5;
        // Chewing goes before everything else, even if the pose also opens the mouth.
        if (pose.Chew > .1f) DrawChewingMouth(c, mouth, size);
        else if (pose.Mouth < .08f) DrawClosedMouth(c, mouth, size);
        else DrawOpenMouth(c, mouth, size);
    }

    private void DrawChewingMouth(ClayPen c, Vector2 mouth, float size)
    {
        float sideways = MathF.Sin(time * 16), cheek = pose.Chew * size;
        // The jaw swings once to each side per turn of the sine, and through Abs it drops on both
        // swings.
        mouth += V(sideways * 3.4f, MathF.Abs(sideways) * 2.5f);
        c.Line(Curve(mouth + V(-size * .8f, 0), mouth + V(-size * .3f, 4), mouth, mouth + V(size * .3f, 4),
            mouth + V(size * .8f, 0)), 6, Ink);
        foreach (int side in new[] { -1, 1 })
            c.Line(Arc(mouth + V(side * (size + cheek * .4f), -6), mouth + V(side * (size + cheek * .9f), 1),
                mouth + V(side * (size + cheek * .4f), 8)), 4.5f, Ink.Fade(.5f));
    }

    /// <summary>Draws a closed mouth: like a cat's if the pet is content, and as a single bow if it isn't.</summary>
    private void DrawClosedMouth(ClayPen c, Vector2 mouth, float size)
    {
        float half = size * .95f, bend = size * pose.Smile;
        // A weak smile, or a pet that grins, gets one bow and no fang. With a negative Smile, bend
        // is negative too, so the middle rises above the ends and the mouth looks sad.
        if (pose.Smile < .3f || shape.Recipe.Grins)
        {
            half *= shape.Recipe.Grins && pose.Smile > 0 ? 1.25f : .8f;
            c.Line(Arc(mouth + V(-half, -bend * .4f), mouth + V(0, bend * 1.1f), mouth + V(half, -bend * .4f)), 6, Ink);
            return;
        }
        // Two bows that meet in the middle. At size 15 and Smile 1 each is 14.25 wide and hangs
        // 14.25 down.
        c.Line(Arc(mouth + V(-half, -bend * .2f), mouth + V(-half * .55f, bend * .95f), mouth), 6, Ink);
        c.Line(Arc(mouth, mouth + V(half * .55f, bend * .95f), mouth + V(half, -bend * .2f)), 6, Ink);
        if (shape.Recipe.HasFang) DrawFang(c, mouth + V(half * .56f, bend * .42f), size);
    }

    private void DrawOpenMouth(ClayPen c, Vector2 mouth, float size)
    {
        // Between Mouth 0 and 1 the half width would grow from .95 to 1.35 sizes and the depth
        // from .5 to 2. DrawMouth comes here only from .08 on, so the mouth opens at once by about
        // .62 sizes.
        float half = size * (.95f + .4f * pose.Mouth);
        c.OpenMouth(mouth, half, size * (.5f + 1.5f * pose.Mouth), Ink);
        if (shape.Recipe.HasFang) DrawFang(c, mouth + V(half * .5f, -size * .12f), size);
    }

    private static void DrawFang(ClayPen c, Vector2 root, float mouthSize) =>
        c.Flat(Polygon(2.5f, root + V(-mouthSize * .28f, -1), root + V(mouthSize * .28f, -2),
            root + V(mouthSize * .04f, mouthSize * .62f)), SKColors.White);
}
