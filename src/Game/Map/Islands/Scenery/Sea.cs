namespace Zimoweave;

/// <summary>
/// Sky, horizon and water, as large as the screen. The picture is painted once; only the glints move.
/// </summary>
public sealed class Sea : Painting
{
    /// <summary>A short line of light on the water.</summary>
    /// <param name="X">From 0 at the left to 1 at the right.</param>
    /// <param name="Nearness">From 0 at the horizon to 1 at the bottom.</param>
    private readonly record struct Glint(float X, float Nearness, float Phase, SKPath Line);

    private readonly TimeOfDay timeOfDay;
    private readonly Glint[] glints;

    /// <summary>The height at which the sky ends.</summary>
    public float Horizon { get; set { if (Change(ref field, value)) PaintAgain(); } } = 400;

    public Sea(TimeOfDay timeOfDay) : base(timeOfDay.Light)
    {
        this.timeOfDay = timeOfDay.InSeason();
        Size = Length.Fill;
        var random = new Random(7);
        glints = [.. Enumerable.Range(0, 70).Select(_ =>
            CreateGlint(random.NextSingle(), random.NextSingle(), random.NextSingle()))];
    }

    private static Glint CreateGlint(float x, float y, float phase)
    {
        float nearness = y * y, width = 16 + 60 * nearness;
        return new(x, nearness, phase, Arc(default, V(width / 2, -width * .28f), V(width, 0)));
    }

    protected override void DrawPicture(ClayPen clay)
    {
        float w = ActualSize.X;
        clay.Canvas.ClipRect(new(0, 0, w, ActualSize.Y));
        clay.Gradient(RoundRect(0, Horizon - 2, w, ActualSize.Y - Horizon + 2), timeOfDay.Water);
        clay.Gradient(RoundRect(0, 0, w, Horizon), timeOfDay.Sky);
        // The sun itself is outside the picture; only its glow is seen.
        clay.Blur(Oval(w * .16f, 60, 420, 300), 110, SKColors.White.Fade(timeOfDay.Glow));
        DrawDistantIsland(clay, w * .86f, 110);
        DrawDistantIsland(clay, w * .08f, 80);
        clay.Blur(RoundRect(-60, Horizon - 10, w + 120, 22), 9, SKColors.White.Fade(.7f));
    }

    /// <summary>Draws the outline of another island in the haze at the horizon.</summary>
    private void DrawDistantIsland(ClayPen clay, float x, float size) =>
        clay.DrawInside(RoundRect(0, 0, ActualSize.X, Horizon), () =>
        {
            Color haze = timeOfDay.Water[0], hill = haze.Darker();
            clay.Flat(Oval(x + size * .55f, Horizon, size * .8f, size * .31f), hill.Mix(haze, .62f));
            clay.Flat(Oval(x - size * .18f, Horizon, size, size * .55f), hill.Mix(haze, .45f));
        });

    protected override float StepsPerSecond => 5;
    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        foreach (var glint in glints)
        {
            float t = (Time * .22f + glint.Phase) % 1;
            float x = (glint.X * 1.1f - .05f) * ActualSize.X + 30 * t;
            float y = Horizon + 14 + glint.Nearness * (ActualSize.Y - Horizon);
            var colour = SKColors.White.Fade(.42f * MathF.Sin(t * MathF.PI));
            pen.StrokePath(glint.Line, V(x, y), 3 + 5 * glint.Nearness, colour);
        }
    }
}
