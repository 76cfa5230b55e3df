namespace Zimoweave;

/// <summary>
/// Zimo, a silk moth with a heart of cells on each wing. Every part is painted once and then turned and moved; only the
/// face is drawn in each frame. The class is a camera, so that the drawing, 440 units wide, fits into any size. Use
/// only one Zimo per screen.
/// </summary>
public sealed partial class Zimo : Puppet<ZimoPose>
{
    /// <summary>The Pivot that puts Zimo's feet on a point.</summary>
    public static readonly Vector2 Feet = V(.5f, .89f);

    private readonly PuppetPart shadow, body, head;
    private readonly PuppetPart[] wings, arms, feelers;
    private readonly ZimoFace face = new();

    public Zimo(float size, ZimoPose? start = null) : base(size, new(-220, -390, 220, 50), start ?? ZimoPose.Stand)
    {
        Touchable = false;
        shadow = Add(new PuppetPart(0, 0, c => c.Shadow(-8, 84, .3f)));
        body = Add(new PuppetPart(0, 0));
        wings = AddPair(body, 14, -108, ZimoBody.Wing);
        AddPair(body, 27, -4, ZimoBody.Foot);
        body.Add(new PuppetPart(0, 0, ZimoBody.Belly));
        head = body.Add(new PuppetPart(0, -126) { Order = 2 });
        arms = AddPair(body, 45, -88, ZimoBody.Arm);
        feelers = AddPair(head, 34, -128, ZimoBody.Feeler);
        head.Add(new PuppetPart(0, 0, ZimoBody.Head));
        head.Add(face);
    }

    protected override void ApplyPose(in ZimoPose pose, float delta)
    {
        float breath = MathF.Sin(Time * 2.4f), flutter = Flutter(pose);
        body.Translation = V(0, -pose.Hop);
        body.Rotation = pose.Lean;
        shadow.Scale = Math.Clamp(1 - pose.Hop * .004f, .2f, 1.1f);
        head.Translation = V(0, pose.Nod + breath * 1.6f);
        head.Rotation = pose.Tilt + breath * .008f;
        for (int i = 0; i < 2; i++)
        {
            int direction = i == 0 ? 1 : -1;  // the direction in which a rising part turns
            feelers[i].Rotation = direction * (pose.Feelers + breath * .03f);
            wings[i].Rotation = direction * (pose.Wings + flutter - 2.05f * pose.Wrap);
            wings[i].Scale = 1 - .32f * pose.Wrap;
            wings[i].Order = pose.Wrap > .5f ? 1 : 0;  // asleep, the wings cover the body
            Raise(arms[i], direction, pose.Reach, (i == 0 ? pose.LeftArm : pose.RightArm) + breath * .03f);
        }
        face.Show(pose, Time);
    }

    /// <summary>
    /// Returns the small motion of the wings: they beat in the air, tremble on the ground, and rest during sleep.
    /// </summary>
    private float Flutter(in ZimoPose pose)
    {
        float flight = Math.Clamp(pose.Hop / 120, 0, 1);
        return (MathF.Sin(Time * 7) * .035f * (1 - flight) + MathF.Sin(Time * 34) * .24f * flight) * (1 - pose.Wrap);
    }

    private static void Raise(PuppetPart arm, int direction, float maxReach, float angle)
    {
        float reach = maxReach * Math.Clamp(angle, 0, 1);
        arm.Rotation = direction * angle;
        arm.Scale = 1 + reach;
        arm.Translation = V(-direction * 38 * reach, 0);
        arm.Order = angle > .6f ? 3 : 0;  // in front of the head
    }
}
