namespace Zimoweave;

/// <summary>A trunk made of rings. It hangs down, swings, and curls up when the pet is glad.</summary>
internal static class PetTrunk
{
    private const int RingCount = 9;
    /// <summary>The angle by which the trunk hangs to the side, so that the mouth can be seen.</summary>
    private const float HangAngle = -.75f;

    /// <summary>Adds a chain of parts, each of which hangs on the one before.</summary>
    public delegate PuppetPart[] AddChain(Node parent, int count, Func<int, Vector2> getOffset,
        Action<ClayPen, int> draw);

    public static PuppetPart[] Build(PuppetPart face, PetShape shape, AddChain addChain)
    {
        var root = face.Add(new PuppetPart(0, GetRootY(shape)));
        return addChain(root, RingCount, _ => V(0, GetRingDistance(shape)), (c, i) => DrawRing(c, shape, i));
    }

    private static float GetRootY(PetShape shape) => shape.EyeY + shape.EyeSize * .62f;
    private static float GetRingDistance(PetShape shape) => shape.HeadWidth * (.148f + .02f * shape.FeatureScale);

    private static void DrawRing(ClayPen c, PetShape shape, int index)
    {
        bool isTip = index == RingCount - 1;
        float half = shape.HeadWidth * .25f * (1 - .045f * index) * (isTip ? 1.16f : 1);
        c.Shape(Oval(0, 0, half, half * .8f), isTip ? shape.Recipe.Trim : shape.Recipe.Skin, half * .3f, .5f, .2f);
    }

    /// <summary>Draws the trunk for a still picture.</summary>
    public static void DrawStill(ClayPen c, PetShape shape)
    {
        c.Canvas.Save();
        c.Canvas.Translate(0, GetRootY(shape));
        c.Canvas.RotateRadians(HangAngle);
        DrawRing(c, shape, 0);
        for (int i = 1; i < RingCount; i++)
        {
            c.Canvas.Translate(0, GetRingDistance(shape));
            c.Canvas.RotateRadians(-.13f);
            DrawRing(c, shape, i);
        }
        c.Canvas.Restore();
    }

    /// <param name="curl">How far the trunk curls up; 0 if it hangs down.</param>
    public static void ApplyPose(PuppetPart[] rings, float curl, float time, float sway)
    {
        if (rings.Length > 0) rings[0].Rotation = HangAngle;
        for (int i = 1; i < rings.Length; i++)
            rings[i].Rotation = -.12f - curl * .17f + .05f * MathF.Sin(time * 1.9f - i * .6f) + sway * .3f;
    }
}
