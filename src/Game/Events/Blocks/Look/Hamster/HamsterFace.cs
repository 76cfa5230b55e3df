/*
 * Draws the eyes, brows, mouth, snore and tear from the blended pose that Hamster hands over
 * through Show. Show stores pose, gaze and time and asks for a redraw; Draw then reads only these
 * fields. Since poses are blended, features switch at thresholds and not at exact mood values.
 */
namespace Zimoweave;

/// <summary>The hamster's eyes and mouth: drawn anew every frame, in plain colours.</summary>
internal sealed class HamsterFace : Node
{
    private static readonly Color ink = new(0xFF3B2446), tear = new(0xFF7CC8FF);
    /// <summary>
    /// Before the first Show this is the default struct, which skips the initialisers of
    /// HamsterPose, so Eyes is 0 and not 1.
    /// </summary>
    private HamsterPose pose;
    private Vector2 gaze;
    private float time;

    public HamsterFace()
    {
        Anchor = Place.TopLeft;
        Size = 0;
    }

    protected override bool IsAmbient => true;

    public void Show(HamsterPose pose, Vector2 gaze, float time)
    {
        this.pose = pose;
        this.gaze = gaze;
        this.time = time;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        foreach (int side in new[] { -1, 1 }) DrawEye(c, V(side * 58, -84) + gaze * 9, side);
        DrawMouth(c, V(0, -8) + gaze * 3);
        if (pose.Eyes is > -.1f and < .1f) c.Snore(V(90, -170), time, SKColors.White);
        // Only poses near Sad pass both tests: Worried also has Worry 1, but its Smile is -.5.
        if (pose is { Smile: < -.8f, Worry: > .8f }) DrawTear(c);
    }

    private void DrawEye(ClayPen c, Vector2 center, int side)
    {
        // Open eyes blink for .11 seconds in every 3.7. The openness of .08 then falls below .15,
        // so DrawEye takes the shut-eye branch.
        bool isBlinking = pose.Eyes > 0 && time % 3.7f < .11f;
        float openness = isBlinking ? .08f : pose.Eyes;
        if (pose.Worry > .05f)
        {
            var brow = Arc(center + V(-side * 15, -40 - 8 * pose.Worry), center + V(0, -40 - 3 * pose.Worry),
                center + V(side * 16, -31));
            c.Line(brow, 7, new Color(0xFFA85A2C).Fade(pose.Worry));
        }
        if (openness < .15f)
        {
            c.ShutEye(center, 18, openness < -.1f, ink);
            return;
        }
        c.Flat(Oval(center.X, center.Y, 21, 26 * openness), ink);
        c.Dot(center + V(6, -9 * openness) + gaze * 2, 8 * MathF.Min(1, openness * 1.4f), SKColors.White);
        c.Dot(center + V(-7, 11 * openness), 3.6f + 2.4f * pose.Worry, SKColors.White.Fade(.85f));
    }

    private void DrawMouth(ClayPen c, Vector2 center)
    {
        if (pose.Mouth < .08f)
        {
            DrawShutMouth(c, center, bend: 11 * pose.Smile);
            return;
        }
        c.OpenMouth(center, 15 + 12 * pose.Mouth, 12 + 42 * pose.Mouth, ink);
        foreach (int tooth in new[] { -10, 1 })
            c.Flat(RoundRect(center.X + tooth, center.Y - 5, 9, 11, 3), SKColors.White);
    }

    private void DrawShutMouth(ClayPen c, Vector2 center, float bend)
    {
        // Y grows downwards, so a negative bend lifts the middle above the corners: Smile -1 puts
        // it at 9 - 13.2 = -4.2, a frown.
        if (pose.Smile <= 0)
        {
            c.Line(Arc(center + V(-14, 9), center + V(0, 9 + bend * 1.2f), center + V(14, 9)), 6, ink);
            return;
        }
        foreach (int side in new[] { -1, 1 })  // a small w under the snout
            c.Line(Arc(center, center + V(side * 9, bend * 1.5f), center + V(side * 19, -1)), 6, ink);
    }

    private void DrawTear(ClayPen c)
    {
        // One fall takes 1 / .45, about 2.2 seconds. The tear fades from t = .75 and is gone at 1,
        // which hides its jump back to the eye.
        float t = time * .45f % 1;
        c.Flat(Blob("0,-12 8,2 0,11 -8,2").Moved(76 + 10 * t, -58 + 74 * t), tear.Fade(MathF.Min(1, 4 - 4 * t)));
    }
}
