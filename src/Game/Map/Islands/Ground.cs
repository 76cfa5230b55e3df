using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// One step of an island: a flat top and a wall down to the step below. The top hangs over the wall like icing on a cake.
/// </summary>
public sealed record Terrace(float Height, Color Top, Color Wall, float Drip, SKPath Outline)
{
    public void Paint(Clay clay)
    {
        clay.Blur(Outline.Moved(8, Height + 12), 12, clay.Light.Shade.Fade(.35f));
        for (float down = Height; down > 0; down -= 1.5f)                                   // the wall is its own edge, often
            clay.Flat(Outline.Moved(0, down), Wall.Bright().Mix(Wall.Mix(Wall.Deep(), .55f), down / Height));
        if (Height >= 40) Pebbles(clay);
        if (Drip > 0) clay.Form(Union([Outline, .. Drips()]), Top.Mix(Top.Deep(), .35f), 16, .2f);
        clay.Form(Outline, Top, 22, .9f, .16f);
        clay.Inside(Outline, () => Dapple(clay));
    }

    /// <summary>Sun at the upper left, and a few large soft patches: else a wide top looks like plastic.</summary>
    private void Dapple(Clay clay)
    {
        var r = Outline.Bounds;
        var sunny = Oval(r.Left + r.Width * .32f, r.Top + r.Height * .28f, r.Width * .26f, r.Height * .16f);
        clay.Blur(sunny, 40, Top.Bright().Fade(.7f));
        for (int i = 0; i < 7; i++)
        {
            float x = r.Left + r.Width * (.5f + .42f * MathF.Sin(i * 2.6f)), y = r.Top + r.Height * (.12f + .13f * i);
            clay.Blur(Oval(x, y, 70 + 20 * MathF.Sin(i * 1.9f), 20), 9, (i % 2 == 0 ? Top.Deep() : Top.Bright()).Fade(.16f));
        }
    }

    /// <summary>The part of the edge that faces us.</summary>
    private IEnumerable<(Vector2 At, Vector2 Along)> Front(float every) => Outline.Walk(every).Where(p => p.Along.X < -.5f);

    private IEnumerable<SKPath> Drips() => Front(30).Select((edge, i) =>
    {
        float half = 17 + 5 * MathF.Sin(i * 2.3f), down = Drip * (.55f + .45f * MathF.Sin(i * 1.7f + 1)) * -edge.Along.X;
        return Slab(edge.At.X - half, edge.At.Y - 30, half * 2, 30 + down, half);
    });

    /// <summary>A few smooth stones in the wall, so that one sees how high it is.</summary>
    private void Pebbles(Clay clay)
    {
        int i = 0;
        foreach (var (at, _) in Front(74))
        {
            float down = Height * (.55f + .2f * MathF.Sin(i * 2.1f)), half = 13 + 5 * MathF.Sin(i++ * 1.3f);
            clay.Form(Oval(at.X, at.Y + down, half * 1.4f, half * .8f), Wall.Mix(Wall.Bright(), .5f), 6);
        }
    }
}

/// <summary>What lies between an island and the deep: light water over sand, and waves that run up the beach.</summary>
public sealed class Shore(Terrace ground, Color shallow) : Node
{
    private readonly SKPath edge = ground.Outline.Moved(0, ground.Height);
    private float time;

    protected override void Paint(Pen pen)
    {
        var clay = new Clay(pen, Light.Noon);
        clay.Blur(edge.Grown(1.16f), 46, shallow.Fade(.55f));
        clay.Blur(edge.Grown(1.06f), 18, shallow.Bright().Fade(.75f));
    }

    protected override void Update(float delta) { time += delta; Redraw(); }

    protected override void Draw(Pen pen)
    {
        for (int wave = 0; wave < 3; wave++)
        {
            float t = (time * .16f + wave / 3f) % 1;
            using var line = edge.Grown(1.10f - .09f * t);
            new Clay(pen, Light.Noon).Line(line, 5 + 9 * t, SKColors.White.Fade(.75f * MathF.Sin(t * MathF.PI)));
        }
    }
}

/// <summary>Water that falls down a wall: the light streaks run, the rest is painted.</summary>
public sealed class Waterfall : Node
{
    private readonly float width, height;
    private float time;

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
        for (int i = 0; i < 4; i++) clay.Form(Oval(width * (.08f + .28f * i), height + 2, width * .2f, 12), SKColors.White, 5);
    }

    protected override void Update(float delta) { time += delta; Redraw(); }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < 7; i++)
        {
            float t = (time * .9f + i * .37f) % 1, left = width * (.08f + .125f * i);
            pen.Box(Rect.Create(left, t * (height - 34), 6, 24), 3, SKColors.White.Fade(.8f * MathF.Sin(t * MathF.PI)));
        }
    }
}
