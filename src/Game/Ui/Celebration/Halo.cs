namespace Zimoweave;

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
        Size = size;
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
    /// A covered screen is uncovered only when the glow has been painted. On an open screen the glow may come some
    /// frames later.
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
