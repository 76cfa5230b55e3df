using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Zimo's eyes and mouth: drawn anew every frame, in plain colours.</summary>
internal sealed class ZimoFace : Node
{
    private static readonly Color ink = new(0xFF3A2B5C), tongue = new(0xFFFF7F86);
    private Pose pose;
    private float time;

    public ZimoFace() => (Anchor, Width, Height) = (Place.TopLeft, 0, 0);

    protected override bool IsCalm => true;

    public void Show(Pose pose, float time)
    {
        (this.pose, this.time) = (pose, time);
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        var c = new Clay(pen, Light.Noon);
        foreach (int s in new[] { -1, 1 }) Eye(c, V(s * 45, -54) + pose.Gaze, s);
        Mouth(c, V(0, -20) + pose.Gaze * .8f);
        if (pose.Wrap > .9f) Snore(c);
    }

    private void Eye(Clay c, Vector2 at, int s)
    {
        bool blinks = pose.Eyes > 0 && time % 3.4f < .11f;
        float open = blinks ? .08f : pose.Eyes;
        if (open < .15f)
        {
            float bend = open < -.1f ? -24 : 16;                                        // laughing eyes bend up
            c.Line(Bow(at + V(-18, -bend * .3f), at + V(0, bend), at + V(18, -bend * .3f)), 8, ink);
            return;
        }
        c.Flat(Oval(at.X, at.Y, 19, 26 * open), ink);
        c.Dot(at + V(5 + pose.Gaze.X * .25f, -9 * open), 7.5f * MathF.Min(1, open * 1.5f), SKColors.White);
        c.Dot(at + V(-6, 11 * open), 3.5f + pose.Worry * 2, SKColors.White.Fade(.85f));
        var brow = Bow(at + V(-s * 12, -40 - 8 * pose.Worry), at + V(0, -42 - 4 * pose.Worry), at + V(s * 14, -36));
        if (pose.Worry > .05f) c.Line(brow, 7, ink.Fade(pose.Worry * .7f));
    }

    private void Mouth(Clay c, Vector2 at)
    {
        float half = 13 + 8 * pose.Mouth, bend = 14 * pose.Smile, down = 10 + 32 * pose.Mouth, side = half * .72f;
        if (pose.Mouth < .08f)
        {
            c.Line(Bow(at + V(-half, -bend * .4f), at + V(0, bend), at + V(half, -bend * .4f)), 7, ink);
            return;
        }
        Vector2 right = V(side, down * .5f), left = V(-side, down * .5f);
        Vector2[] lips = [V(-half, -6), V(0, -3), V(half, -6), right, V(0, down * .75f), left];
        var mouth = Blob(lips).Moved(at.X, at.Y);
        c.Flat(mouth, ink);
        c.Line(mouth, 5, ink);
        c.Inside(mouth, () => c.Flat(Oval(at.X, at.Y + down * .72f, half * .7f, down * .32f), tongue));
    }

    private void Snore(Clay c)
    {
        for (int i = 0; i < 3; i++)
        {
            float t = (time * .3f + i / 3f) % 1, half = 9 + 13 * t;
            var at = V(10 + 70 * t + 9 * MathF.Sin(t * 9), -180 - 110 * t);
            var letter = Zigzag(at + V(-half, -half), at + V(half, -half), at + V(-half, half), at + V(half, half));
            c.Line(letter, 4 + 5 * t, new Color(0xFFB9A8FF).Fade(MathF.Sin(t * MathF.PI)));
        }
    }
}
