namespace Zimoweave;

/// <summary>
/// The evening scene around the podium. Far behind it the snail is still running: nobody has told it that the race is
/// over.
/// </summary>
public sealed class PodiumScenery : AmbientNode
{
    private static readonly Fill eveningSky = new(new(0xFF8E7BE8), new(0xFFF59AB5), new(0xFFFFD9A0));
    private readonly Node snail = new MirroredIcon("snail", 74) { Anchor = Place.BottomLeft, Offset = new(0, -150) };
    private readonly Particles confetti = new() { Size = Length.Fill, Gravity = 500, Drag = 1.8f, Order = 2 };

    public PodiumScenery()
    {
        Size = Length.Fill;
        Touchable = false;
        Children = [new Rays { Offset = new(0, -80) }, snail, confetti];
    }

    protected override object? PaintKey => typeof(PodiumScenery);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        pen.Box(new Rect(0, 0, w, h), 0, eveningSky);
        pen.Box(new Rect(0, h - 170, w, h), 0, new Color(0xFF79BE63));
        pen.Box(new Rect(0, h - 90, w, h), 0, RaceTrack.Sand);
    }

    public void Cheer() =>
        confetti.Burst(new(ActualSize.X / 2, ActualSize.Y * .3f), 120, 1100, 26, 3.2f, Palette.Confetti);

    protected override void Animate() => snail.Translation = new(-60 + Time * 22 % (ActualSize.X + 120), 0);
}
