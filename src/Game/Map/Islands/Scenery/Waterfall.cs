/*
 * Paint lays down the still water and its foam, and Draw runs seven streaks of light over them,
 * placed by nothing but Time and the size set in the constructor.
 */
namespace Zimoweave;

/// <summary>Water that falls down a terrace's wall. Only the light streaks move; the rest is painted once.</summary>
public sealed class Waterfall : AmbientNode
{
    private readonly float width, height;

    public Waterfall(float x, float y, float width, float height)
    {
        this.width = width;
        this.height = height;
        Offset = V(x - width / 2, y);
        Anchor = Place.TopLeft;
        Width = width;
        Height = height;
    }

    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        // The fall starts 60 units above the edge and is cut at -2, so its rounded top corners
        // stay out of sight.
        var fall = RoundRect(0, -60, width, height + 64, width * .2f);
        clay.DrawInside(RoundRect(0, -2, width, height + 40), () => clay.Shape(fall, Materials.Water, 10));
        for (int i = 0; i < 4; i++)
            clay.Shape(Oval(width * (.08f + .28f * i), height + 2, width * .2f, 12), SKColors.White, 5);
    }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < 7; i++)
        {
            float t = (Time * .9f + i * .37f) % 1, left = width * (.08f + .125f * i);
            // The sine is 0 at both ends of the way, so the jump back to the top is unseen.
            pen.Box(Rect.Create(left, t * (height - 34), 6, 24), 3, SKColors.White.Fade(.8f * MathF.Sin(t * MathF.PI)));
        }
    }
}
