using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>How much there is to be glad about: a step, a success, or what one tells others of.</summary>
public enum Joy { Little, Much, Most }

/// <summary>
/// Light and cells of all colours behind what is celebrated. It begins when it is seen. A step gets a glow and one
/// burst; a success has rays, and cells from both sides; the greatest things get fireworks that go on.
/// </summary>
public sealed class Celebration : Node
{
    private readonly Joy joy;
    private readonly Particles cells = new() { Width = Length.Fill, Height = Length.Fill, Gravity = 900 };

    /// <param name="size">Of what is celebrated: the light reaches round it.</param>
    public Celebration(Joy joy, float size = 900)
    {
        (this.joy, Width, Height, Touchable) = (joy, size, size, false);
        Children =
        [
            .. When(joy > Joy.Little, () => new Rays(joy == Joy.Most ? 1700 : size * 1.15f)),
            new Halo(size * 1.5f), cells,
        ];
    }

    /// <summary>In a window of another shape it only lies elsewhere: what has burst doesn't do so again.</summary>
    protected override void OnShow()
    {
        if (joy == Joy.Most || !App.Current.HasNewSize) Start(Play());
    }

    private Steps Play()
    {
        Tween(.35f, t => Scale = .5f + .5f * t, Ease.Settle);
        if (joy == Joy.Little)
        {
            Burst(V(.5f, .5f), 22, 1.5f);
            yield break;
        }
        yield return Wait.Seconds(.15f);
        foreach (float x in (float[])[.08f, .92f]) Burst(V(x, .3f), joy == Joy.Much ? 26 : 40, 1.7f);
        while (joy == Joy.Most)
        {
            yield return Wait.Idle(.55f + .5f * App.Current.Random.NextSingle());
            Burst(V(App.Current.Random.NextSingle(), -.25f + .3f * App.Current.Random.NextSingle()), 24, 1);
        }
    }

    private void Burst(Vector2 at, int count, float speed) =>
        cells.Burst(at * Extent, count, speed * Extent.X, 26, 1.6f, Palette.Confetti);
}

/// <summary>A golden glow, softly brighter and dimmer.</summary>
public sealed class Halo : Node
{
    /// <summary>A large one holds still after a while, as rays do.</summary>
    private const float Large = 700;
    private float time = App.Current.Random.NextSingle() * 4, age;
    private readonly Color colour;

    /// <summary>How much of it is seen, apart from its own play.</summary>
    public float Strength { get; set; } = 1;
    /// <summary>It doesn't play: a large one would have half the screen painted in every frame.</summary>
    public bool IsSteady { get; init; }

    public Halo(float size, Color? colour = null)
    {
        (Width, Height, Touchable) = (size, size, false);
        this.colour = colour ?? new(0xFFFFD257);
    }

    protected override bool IsCalm => true;
    protected override void Update(float delta)
    {
        age += delta;
        time += delta * (Extent.X > Large ? Rays.Pace(age) : 1);
        Opacity = Strength * (IsSteady ? 1 : .82f + .18f * MathF.Sin(time * 2.4f));
    }

    /// <summary>In a scene or popup that is still to be seen it is awaited; elsewhere no frame waits for it.</summary>
    protected override bool CanComeLate => !App.Current.IsCovered;
    protected override object? PaintKey => colour;
    protected override void Paint(Pen pen)
    {
        float half = Extent.X / 2;
        using var shader = SKShader.CreateRadialGradient(new(half, half), half,
            [colour.Mix(Palette.Paper, .5f).Fade(.95f), colour.Fade(.62f), colour.Fade(.2f), colour.Fade(0)],
            [0, .38f, .7f, 1], SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = shader, IsDither = true };
        pen.Use(new Rect(0, 0, Extent.X, Extent.Y));
        pen.Canvas.DrawCircle(half, half, half, light);
    }
}

/// <summary>
/// Rays that turn slowly, and grow fainter in steps too small to be seen. A gradient would cost four times as much.
/// </summary>
public sealed class Rays : Node
{
    private const int Count = 12, Steps = 32;
    /// <summary>Each part lies over the next one by a hair, else a seam is seen.</summary>
    private const float Lap = .15f;
    private readonly (SKPath Part, Color Colour)[] steps;
    private float time;

    /// <summary>After so many seconds they hold still: where they fill the screen, a turn paints all of it.</summary>
    public float Rest { get; init; } = Usual;
    private const float Usual = 6;

    /// <summary>How fast something large still moves at this age: it comes to rest softly.</summary>
    public static float Pace(float age, float rest = Usual) => Math.Clamp(rest - age, 0, 1);

    public Rays(float reach = 1700, Color? colour = null)
    {
        var far = colour ?? new(0x24FFF0B0);
        (Width, Height, Touchable) = (10, 10, false);
        steps = [.. Enumerable.Range(0, Steps).Select(step => (Build(p =>
        {
            float from = reach * step / Steps - Lap, to = reach * (step + 1) / Steps;
            for (int i = 0; i < Count; i++)
            {
                float angle = i * MathF.Tau / Count, half = i % 2 == 0 ? .13f : .07f;
                p.AddPoly([At(angle - half, from), At(angle - half, to), At(angle + half, to), At(angle + half, from)],
                    true);
            }
        }), far.WithAlpha((byte)Math.Min(255, 3 * far.Alpha * (Steps - step) / Steps))))];
        static SKPoint At(float angle, float away) => new(5 + away * MathF.Cos(angle), 5 + away * MathF.Sin(angle));
    }

    protected override bool IsCalm => true;
    protected override void Update(float delta)
    {
        time += delta;
        Turn += delta * .2f * Pace(time, Rest);
    }

    protected override void Draw(Pen pen)
    {
        foreach (var (part, colour) in steps) pen.Path(part, colour);
    }
}
