using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Zimo, a silk moth with a heart of cells on each wing. Every part is painted once and then turned and moved; only the
/// face is drawn anew. Being a camera, it fits the 440 units of its drawing into any size. One Zimo a screen.
/// </summary>
public sealed partial class Zimo : Camera
{
    /// <summary>The pivot with which it stands on a point.</summary>
    public static readonly Vector2 Feet = V(.5f, .89f);

    private readonly Part shadow, body, head;
    private readonly Part[] wings, arms, feelers;
    private readonly ZimoFace face = new();
    private Pose pose;
    private Tween? turning;
    private float time;

    public Zimo(float size, Pose? start = null)
    {
        Width = size;
        Height = size;
        Fit = new Rect(-220, -390, 220, 50);
        Touchable = false;
        pose = start ?? Pose.Stand;
        shadow = Add(New(0, 0, c => c.Ground(-8, 84, .3f)));
        body = Add(New(0, 0, Nothing));
        wings = Pair(body, 14, -108, ZimoBody.Wing);
        Pair(body, 27, -4, ZimoBody.Foot);
        body.Add(New(0, 0, ZimoBody.Belly));
        head = body.Add(New(0, -126, Nothing));
        head.Order = 2;
        arms = Pair(body, 45, -88, ZimoBody.Arm);
        feelers = Pair(head, 34, -128, ZimoBody.Feeler);
        head.Add(New(0, 0, ZimoBody.Head));
        head.Add(face);
    }

    private static Part New(float x, float y, Action<Clay> draw) => new(x, y, Light.Noon, draw);
    /// <summary>For a joint on which others hang.</summary>
    private static void Nothing(Clay c) { }

    /// <summary>The same part on the left, mirrored, and on the right.</summary>
    private static Part[] Pair(Part on, float x, float y, Action<Clay> draw) =>
        [on.Add(New(-x, y, c => { c.Canvas.Scale(-1, 1); draw(c); })), on.Add(New(x, y, draw))];

    /// <summary>Goes over into another pose, and settles with a little swing.</summary>
    public void Take(Pose next, float seconds = .32f)
    {
        var from = pose;
        turning?.End();
        turning = Tween(seconds, t => pose = Pose.Between(from, next, t), Ease.Settle);
    }

    protected override void Update(float delta)
    {
        time += delta;
        float breath = MathF.Sin(time * 2.4f), flutter = Flutter();
        (body.Shift, body.Turn) = (V(0, -pose.Hop), pose.Lean);
        shadow.Scale = Math.Clamp(1 - pose.Hop * .004f, .2f, 1.1f);
        (head.Shift, head.Turn) = (V(0, pose.Nod + breath * 1.6f), pose.Tilt + breath * .008f);
        for (int i = 0; i < 2; i++)
        {
            int s = i == 0 ? 1 : -1;                                                    // what rises, turns this way
            feelers[i].Turn = s * (pose.Feelers + breath * .03f);
            (wings[i].Turn, wings[i].Scale) = (s * (pose.Wings + flutter - 2.05f * pose.Wrap), 1 - .32f * pose.Wrap);
            wings[i].Order = pose.Wrap > .5f ? 1 : 0;                                   // asleep, they lie on top
            Hold(arms[i], s, (i == 0 ? pose.LeftArm : pose.RightArm) + breath * .03f);
        }
        face.Show(pose, time);
    }

    /// <summary>In the air the wings beat, on the ground they tremble, in its sleep they rest.</summary>
    private float Flutter()
    {
        float air = Math.Clamp(pose.Hop / 120, 0, 1);
        return (MathF.Sin(time * 7) * .035f * (1 - air) + MathF.Sin(time * 34) * .24f * air) * (1 - pose.Wrap);
    }

    private void Hold(Part arm, int s, float raised)
    {
        float reach = pose.Reach * Math.Clamp(raised, 0, 1);
        (arm.Turn, arm.Scale, arm.Shift) = (s * raised, 1 + reach, V(-s * 38 * reach, 0));
        arm.Order = raised > .6f ? 3 : 0;                                                   // before the head
    }
}
