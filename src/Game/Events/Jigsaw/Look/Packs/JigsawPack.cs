namespace Zimoweave;

/// <summary>A pack of jigsaw pieces. It can be torn open.</summary>
public sealed class JigsawPack : Node
{
    private readonly PackPart body, strip;
    private readonly Particles confetti = new() { Size = Length.Fill };

    public JigsawPack(Consumable kind, float size = 560)
    {
        Size = size;
        Touchable = false;
        Origin = new(.5f, .85f);
        body = new PackPart(kind, PackPainter.DrawBody);
        strip = new PackPart(kind, PackPainter.DrawStrip);
        Children = [body, strip, confetti];
    }

    /// <summary>Lets the pack drop onto the table and wobble.</summary>
    public Tween DropIn()
    {
        Shake(.5f, angle: .07f, after: .22f);
        return Tween(.36f, t =>
        {
            Translation = V(0, -900 * (1 - t));
            Opacity = MathF.Min(1, 3 * t);
        }, Ease.OutBack);
    }

    /// <summary>Tears the upper strip off, from left to right, in a burst of confetti.</summary>
    public Steps TearOpen()
    {
        AudioManager.Instance.PlaySound(AudioType.Jigsaw_PackTorn);
        yield return Tween(.26f, t =>
        {
            strip.Rotation = .1f * t;
            body.Rotation = .03f * MathF.Sin(t * 30);
        }, Ease.In);
        confetti.Burst(ActualSize * V(.5f, .2f), 30, 1100, 22, 1, Palette.Confetti);
        strip.Tween(.5f, t =>
        {
            strip.Translation = ActualSize * V(.75f * t, -.5f * t + .7f * t * t);
            strip.Rotation = .1f + 1.6f * t;
            strip.Opacity = MathF.Min(1, 3 * (1 - t));
        }, Ease.Linear);
        yield return Pulse(.16f, growth: .1f);
    }

    /// <summary>Lets the empty pack drop out of sight.</summary>
    public Tween DropAway() => Tween(.35f, t =>
    {
        Translation = V(0, 700 * t);
        Opacity = 1 - t;
    }, Ease.In);

    private sealed class PackPart(Consumable kind, Action<ClayPen, Consumable> draw) : ClayPicture
    {
        protected override object? PaintKey => (kind, draw);
        protected override void Paint(ClayPen clay)
        {
            clay.Canvas.Scale(ActualSize.X / 320);
            draw(clay, kind);
        }
    }
}
