using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The size of a celebration: for a step, for a success, or for something that players tell others about.
/// </summary>
public enum CelebrationSize { Little, Much, Most }

/// <summary>
/// Light and confetti behind something that is celebrated; it starts when it comes into view. Little: a glow and one
/// burst of confetti. Much: also rays, and bursts from both sides. Most: also fireworks that don't end.
/// </summary>
public sealed class Celebration : Node
{
    private readonly CelebrationSize celebrationSize;
    private readonly Particles confetti = new() { Width = Length.Fill, Height = Length.Fill, Gravity = 900 };

    /// <param name="size">The size of the thing that is celebrated. The light reaches beyond it.</param>
    public Celebration(CelebrationSize celebrationSize, float size = 900)
    {
        this.celebrationSize = celebrationSize;
        Width = size;
        Height = size;
        Touchable = false;
        Children =
        [
            .. When(celebrationSize > CelebrationSize.Little,
                () => new Rays(celebrationSize == CelebrationSize.Most ? 1700 : size * 1.15f)),
            new Halo(size * 1.5f), confetti,
        ];
    }

    /// <summary>
    /// Doesn't repeat the bursts when the node only moves to another place because the window has changed.
    /// </summary>
    protected override void OnShow()
    {
        if (celebrationSize == CelebrationSize.Most || !App.Current.HasNewSize) Start(Play());
    }

    private Steps Play()
    {
        Tween(.35f, t => Scale = .5f + .5f * t, Ease.OutBack);
        if (celebrationSize == CelebrationSize.Little)
        {
            Burst(V(.5f, .5f), 22, 1.5f);
            yield break;
        }
        yield return Wait.Seconds(.15f);
        foreach (float x in (float[])[.08f, .92f])
            Burst(V(x, .3f), celebrationSize == CelebrationSize.Much ? 26 : 40, 1.7f);
        while (celebrationSize == CelebrationSize.Most)
        {
            yield return Wait.LoopPause(.55f + .5f * App.Current.Random.NextSingle());
            Burst(V(App.Current.Random.NextSingle(), -.25f + .3f * App.Current.Random.NextSingle()), 24, 1);
        }
    }

    private void Burst(Vector2 position, int count, float speed) =>
        confetti.Burst(position * ActualSize, count, speed * ActualSize.X, 26, 1.6f, Palette.Confetti);
}

/// <summary>A glow that slowly gets brighter and dimmer, golden by default.</summary>
public sealed class Halo : Node
{
    /// <summary>A glow larger than this stops changing after some seconds, as rays do.</summary>
    private const float LargeSize = 700;
    private float time = App.Current.Random.NextSingle() * 4, age;
    private readonly Color colour;

    /// <summary>The general opacity of the glow, apart from its slow change of brightness.</summary>
    public float Strength { get; set; } = 1;
    /// <summary>
    /// True for a glow of constant brightness. A large one that changes has half the screen painted again in every
    /// frame.
    /// </summary>
    public bool IsSteady { get; init; }

    public Halo(float size, Color? colour = null)
    {
        Width = size;
        Height = size;
        Touchable = false;
        this.colour = colour ?? new(0xFFFFD257);
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        age += delta;
        time += delta * (ActualSize.X > LargeSize ? Rays.SpeedAt(age) : 1);
        Opacity = Strength * (IsSteady ? 1 : .82f + .18f * MathF.Sin(time * 2.4f));
    }

    /// <summary>
    /// While the screen is still covered, it waits until the glow has been painted. On an open screen the glow may come
    /// some frames later.
    /// </summary>
    protected override bool CanAppearLate => !App.Current.IsCovered;
    protected override object? PaintKey => colour;
    protected override void Paint(Pen pen)
    {
        float half = ActualSize.X / 2;
        using var shader = SKShader.CreateRadialGradient(new(half, half), half,
            [colour.Mix(Palette.Paper, .5f).Fade(.95f), colour.Fade(.62f), colour.Fade(.2f), colour.Fade(0)],
            [0, .38f, .7f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader, IsDither = true };
        pen.ReportArea(new Rect(0, 0, ActualSize.X, ActualSize.Y));
        pen.Canvas.DrawCircle(half, half, half, paint);
    }
}

/// <summary>
/// Light rays that turn slowly. They fade outwards in steps that are too small to be seen, because a gradient would
/// cost four times as much.
/// </summary>
public sealed class Rays : Node
{
    private const int RayCount = 12, StepCount = 32;
    /// <summary>How far each step overlaps the next one, so that no seam is seen.</summary>
    private const float Overlap = .15f;
    private readonly (SKPath Part, Color Colour)[] steps;
    private float time;

    /// <summary>
    /// After this time the rays stand still, in seconds. Where they fill the screen, turning them paints all of it
    /// again in every frame.
    /// </summary>
    public float StopsAfter { get; init; } = StandardSeconds;
    private const float StandardSeconds = 6;

    /// <summary>
    /// Returns how fast a large thing still moves at this age, from 1 to 0. It slows down during the last second.
    /// </summary>
    public static float SpeedAt(float age, float stopsAfter = StandardSeconds) => Math.Clamp(stopsAfter - age, 0, 1);

    public Rays(float radius = 1700, Color? colour = null)
    {
        var outerColour = colour ?? new(0x24FFF0B0);
        Width = 10;
        Height = 10;
        Touchable = false;
        steps = new (SKPath, Color)[StepCount];
        for (int step = 0; step < StepCount; step++)
        {
            int alpha = Math.Min(255, 3 * outerColour.Alpha * (StepCount - step) / StepCount);
            steps[step] = (CreateStep(radius * step / StepCount - Overlap, radius * (step + 1) / StepCount),
                outerColour.WithAlpha((byte)alpha));
        }
    }

    /// <summary>Returns the parts of all rays that lie between these distances from the centre.</summary>
    private static SKPath CreateStep(float from, float to)
    {
        return Build(path =>
        {
            for (int i = 0; i < RayCount; i++)
            {
                float angle = i * MathF.Tau / RayCount, halfAngle = i % 2 == 0 ? .13f : .07f;
                float left = angle - halfAngle, right = angle + halfAngle;
                path.AddPoly([PointAt(left, from), PointAt(left, to), PointAt(right, to), PointAt(right, from)], true);
            }
        });

        static SKPoint PointAt(float angle, float distance) =>
            new(5 + distance * MathF.Cos(angle), 5 + distance * MathF.Sin(angle));
    }

    protected override bool IsAmbient => true;
    protected override void Update(float delta)
    {
        time += delta;
        Rotation += delta * .2f * SpeedAt(time, StopsAfter);
    }

    protected override void Draw(Pen pen)
    {
        foreach (var (part, colour) in steps) pen.Path(part, colour);
    }
}
