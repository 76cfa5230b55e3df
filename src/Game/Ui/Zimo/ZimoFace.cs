/*
 * Keeps the latest pose and time, and draws the eyes, the mouth and, in sleep, the snoring from
 * them. Zimo passes both to Show whenever it applies a pose, and Show requests the redraw.
 * DrawStill uses the same drawing code with a fixed time.
 */
namespace Zimoweave;

/// <summary>Zimo's eyes and mouth. They are drawn in every frame, so they have plain colours.</summary>
internal sealed class ZimoFace : Node
{
    private static readonly Color ink = new(0xFF3A2B5C);
    private ZimoPose pose;
    private float time;

    public ZimoFace()
    {
        Anchor = Place.TopLeft;
        Size = 0;
    }

    protected override bool IsAmbient => true;

    public void Show(ZimoPose pose, float time)
    {
        this.pose = pose;
        this.time = time;
        Redraw();
    }

    /// <summary>Draws the face as a part of a still picture.</summary>
    public static void DrawStill(ClayPen c, ZimoPose pose) => new ZimoFace { pose = pose, time = 1 }.Draw(c);

    protected override void Draw(Pen pen) => Draw(new ClayPen(pen, Light.Noon));

    private void Draw(ClayPen c)
    {
        foreach (int side in new[] { -1, 1 }) Eye(c, V(side * 45, -54) + pose.Gaze, side);
        Mouth(c, V(0, -20) + pose.Gaze * .8f);
        if (pose.Wrap > .9f) c.Snore(V(10, -180), time, new(0xFFB9A8FF));
    }

    private void Eye(ClayPen c, Vector2 position, int side)
    {
        // Only open eyes blink, for .11 out of every 3.4 units of time. The fixed time of a still
        // picture, 1, is outside that span.
        bool blinks = pose.Eyes > 0 && time % 3.4f < .11f;
        float open = blinks ? .08f : pose.Eyes;
        // Ouch (.12) and Sleep (0) get plain shut eyes; Cheer (-1) is below -.1 and gets the
        // laughing ones.
        if (open < .15f)
        {
            c.ShutEye(position, 18, open < -.1f, ink);
            return;
        }
        c.Flat(Oval(position.X, position.Y, 19, 26 * open), ink);
        c.Dot(position + V(5 + pose.Gaze.X * .25f, -9 * open), 7.5f * MathF.Min(1, open * 1.5f), SKColors.White);
        c.Dot(position + V(-6, 11 * open), 3.5f + pose.Worry * 2, SKColors.White.Fade(.85f));
        if (pose.Worry <= .05f) return;
        // Worry lifts the inner end more: at 1 it is 48 above the eye's centre, the outer end 36.
        var brow = Arc(position + V(-side * 12, -40 - 8 * pose.Worry), position + V(0, -42 - 4 * pose.Worry),
            position + V(side * 14, -36));
        c.Line(brow, 7, ink.Fade(pose.Worry * .7f));
    }

    private void Mouth(ClayPen c, Vector2 position)
    {
        float halfWidth = 13 + 8 * pose.Mouth, bend = 14 * pose.Smile;
        // Smile only bends a closed mouth: Sorry (-.6) gives 14 * -.6 = -8.4.
        if (pose.Mouth >= .08f) c.OpenMouth(position, halfWidth, 10 + 32 * pose.Mouth, ink);
        else c.Line(Features.BentLine(position, halfWidth, bend, bend * .4f), 7, ink);
    }
}
