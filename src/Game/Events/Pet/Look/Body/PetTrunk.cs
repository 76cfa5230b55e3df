using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A trunk made of rings. It hangs down, swings, and curls up when the pet is glad.</summary>
internal static class PetTrunk
{
    private const int RingCount = 9;
    /// <summary>The angle by which the trunk hangs to the side, so that the mouth can be seen.</summary>
    private const float HangAngle = -.75f;
    public delegate PuppetPart[] Chain(Node on, int links, Func<int, Vector2> step, Action<ClayPen, int> draw);

    public static PuppetPart[] Build(PuppetPart on, PetShape s, Chain chain) =>
        chain(on.Add(new PuppetPart(0, RootY(s))), RingCount, _ => V(0, Step(s)), (c, i) => Ring(c, s, i));

    private static float RootY(PetShape s) => s.EyeY + s.EyeSize * .62f;
    private static float Step(PetShape s) => s.HeadWidth * (.148f + .02f * s.FeatureScale);

    private static void Ring(ClayPen c, PetShape s, int i)
    {
        bool tip = i == RingCount - 1;
        float half = s.HeadWidth * .25f * (1 - .045f * i) * (tip ? 1.16f : 1);
        c.Shape(Oval(0, 0, half, half * .8f), tip ? s.Recipe.Trim : s.Recipe.Skin, half * .3f, .5f, .2f);
    }

    /// <summary>Draws the trunk for a still picture.</summary>
    public static void Draw(ClayPen c, PetShape s)
    {
        c.Canvas.Save();
        c.Canvas.Translate(0, RootY(s));
        c.Canvas.RotateRadians(HangAngle);
        for (int i = 0; i < RingCount; i++)
        {
            if (i > 0) c.Canvas.Translate(0, Step(s));
            c.Canvas.RotateRadians(i > 0 ? -.13f : 0);
            Ring(c, s, i);
        }
        c.Canvas.Restore();
    }

    public static void ApplyPose(PuppetPart[] rings, float raised, float time, float sway)
    {
        if (rings.Length > 0) rings[0].Rotation = HangAngle;
        for (int i = 1; i < rings.Length; i++)
            rings[i].Rotation = -.12f - raised * .17f + .05f * MathF.Sin(time * 1.9f - i * .6f) + sway * .3f;
    }
}
