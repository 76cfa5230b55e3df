using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Water that falls down a terrace's wall. Only the light streaks move; the rest is painted once.</summary>
public sealed class Waterfall : Lively
{
    private readonly float width, height;

    public Waterfall(float x, float y, float width, float height)
    {
        (this.width, this.height) = (width, height);
        (Offset, Anchor, Width, Height) = (V(x - width / 2, y), Place.TopLeft, width, height);
    }

    protected override void Paint(Pen pen)
    {
        var clay = new Clay(pen, Light.Noon);
        var fall = Slab(0, -60, width, height + 64, width * .2f);
        clay.Inside(Slab(0, -2, width, height + 40), () => clay.Form(fall, Stuff.Water, 10));
        for (int i = 0; i < 4; i++)
            clay.Form(Oval(width * (.08f + .28f * i), height + 2, width * .2f, 12), SKColors.White, 5);
    }

    protected override void Stir() => Redraw();

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < 7; i++)
        {
            float t = (Time * .9f + i * .37f) % 1, left = width * (.08f + .125f * i);
            pen.Box(Rect.Create(left, t * (height - 34), 6, 24), 3, SKColors.White.Fade(.8f * MathF.Sin(t * MathF.PI)));
        }
    }
}
