namespace Zimoweave;

/// <summary>
/// Draws Zimo into a picture. This Zimo doesn't move, and costs nothing once the picture has been painted.
/// </summary>
public static class ZimoFigure
{
    /// <summary>Draws Zimo standing on (x, y), as large as <c>new Zimo(size)</c>.</summary>
    public static void Zimo(this ClayPen c, float x, float y, float size, ZimoPose pose) =>
        c.DrawAt(x, y, size / 4.4f, () =>
        {
            c.Shadow(-8, 84 * Math.Clamp(1 - pose.Hop * .004f, .2f, 1.1f), .3f);
            c.DrawPart(V(0, -pose.Hop), pose.Lean, _ =>
            {
                if (pose.Wrap < .5f) Wings(c, pose);
                c.DrawPair(V(27, -4), 0, ZimoBody.Foot);
                ZimoBody.Belly(c);
                if (pose.Wrap >= .5f) Wings(c, pose);
                Arms(c, pose, raised: false);
                c.DrawPart(V(0, -126 + pose.Nod), pose.Tilt, _ => Head(c, pose));
                Arms(c, pose, raised: true);
            });
        });

    private static void Wings(ClayPen c, ZimoPose pose) =>
        c.DrawPair(V(14, -108), 2.05f * pose.Wrap - pose.Wings, ZimoBody.Wing, 1 - .32f * pose.Wrap);

    private static void Head(ClayPen c, ZimoPose pose)
    {
        c.DrawPair(V(34, -128), -pose.Feelers, ZimoBody.Feeler);
        ZimoBody.Head(c);
        ZimoFace.DrawStill(c, pose);
    }

    /// <summary>Draws either the raised arms, which are in front of the head, or the others.</summary>
    private static void Arms(ClayPen c, ZimoPose pose, bool raised)
    {
        foreach (int side in new[] { -1, 1 })
        {
            bool isLeft = side < 0;
            float angle = isLeft ? pose.LeftArm : pose.RightArm, reach = pose.Reach * Math.Clamp(angle, 0, 1);
            if (angle > .6f == raised)
                c.DrawPart(V(side * (45 - 38 * reach), -88), -side * angle, ZimoBody.Arm, 1 + reach, mirrored: isLeft);
        }
    }
}
