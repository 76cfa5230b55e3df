namespace Zimoweave;

/// <summary>Slanting rain. The number of drops depends on the strength.</summary>
public sealed class Rain : AmbientNode
{
    private const int MaxDrops = 70;
    private static readonly Color drop = new(0x90D8E6FF);

    public Rain() => Size = Length.Fill;

    /// <summary>From 0, no rain, to 1, a heavy shower.</summary>
    public float Strength { get; set; }

    protected override void Animate()
    {
        if (Strength > 0) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        float width = ActualSize.X + 160;
        float dropDistance = width * .618f;  // the golden ratio spreads any number of drops evenly
        for (int i = 0; i < MaxDrops * Strength * ActualSize.X / PictureWindow.StandardWidth; i++)
        {
            float fall = (Time * (1.1f + .5f * PseudoRandom(i)) + PseudoRandom(i + MaxDrops * MaxDrops)) % 1;
            var position = V((i * dropDistance - fall * 130) % width, fall * (ActualSize.Y + 60) - 40);
            pen.Line(position, position + V(-7, 30), 4, drop);
        }
    }

    /// <summary>
    /// Returns a pseudo-random number from 0 to 1 for a drop. With a regular pattern the drops would line up now and
    /// then.
    /// </summary>
    private static float PseudoRandom(int seed) => MathF.Abs(MathF.Sin(seed * 12.9898f) * 43758.5453f) % 1;
}
