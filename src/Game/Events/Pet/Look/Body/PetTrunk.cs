using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A trunk made of rings. It hangs down, swings, and curls up when the pet is glad.</summary>
internal static class PetTrunk
{
    private const int RingCount = 9;
    /// <summary>The angle by which the trunk hangs to the side, so that the mouth can be seen.</summary>
    private const float HangAngle = -.75f;
    public delegate PuppetPart[] Chain(Node parent, int count, Func<int, Vector2> getOffset, Action<ClayPen, int> draw);

    public static PuppetPart[] Build(PuppetPart parent, PetShape shape, Chain addChain) =>
        addChain(parent.Add(new PuppetPart(0, GetRootY(shape))), RingCount, _ => V(0, GetRingDistance(shape)), (c, i) => DrawRing(c, shape, i));

    private static float GetRootY(PetShape shape) => shape.EyeY + shape.EyeSize * .62f;
    private static float GetRingDistance(PetShape shape) => shape.HeadWidth * (.148f + .02f * shape.FeatureScale);

    private static void DrawRing(ClayPen c, PetShape shape, int i)
    {
        bool isTip = i == RingCount - 1;
        float halfWidth = shape.HeadWidth * .25f * (1 - .045f * i) * (isTip ? 1.16f : 1);
        c.Shape(Oval(0, 0, halfWidth, halfWidth * .8f), isTip ? shape.Recipe.Trim : shape.Recipe.Skin, halfWidth * .3f, .5f, .2f);
    }

    /// <summary>Draws the trunk for a still picture.</summary>
    public static void Draw(ClayPen c, PetShape shape)
    {
        c.Canvas.Save();
        c.Canvas.Translate(0, GetRootY(shape));
        c.Canvas.RotateRadians(HangAngle);
        for (int i = 0; i < RingCount; i++)
        {
            if (i > 0) c.Canvas.Translate(0, GetRingDistance(shape));
            c.Canvas.RotateRadians(i > 0 ? -.13f : 0);
            DrawRing(c, shape, i);
        }
        c.Canvas.Restore();
    }

    public static void ApplyPose(PuppetPart[] rings, float curl, float time, float sway)
    {
        if (rings.Length > 0) rings[0].Rotation = HangAngle;
        for (int i = 1; i < rings.Length; i++)
            rings[i].Rotation = -.12f - curl * .17f + .05f * MathF.Sin(time * 1.9f - i * .6f) + sway * .3f;
    }
}
