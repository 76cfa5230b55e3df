namespace Zimoweave;

/// <summary>The rain below a cloud.</summary>
internal sealed class Shower : Node
{
    private static readonly Color drop = new(0xE06FB4F6);
    private float time, strength;

    public bool IsRaining;
    /// <summary>How far the drops fall, and how far they are spread to each side.</summary>
    public float FallHeight = 520, Spread = 130;

    public Shower()
    {
        Size = 0;
        Touchable = false;
    }

    protected override void Update(float delta)
    {
        time += delta;
        strength = Math.Clamp(strength + (IsRaining ? 4 : -6) * delta, 0, 1);
        if (strength > 0) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < 24 * strength; i++)
        {
            float fall = (time * 620 / FallHeight * (1 + i % 4 * .12f) + i * .377f) % 1;
            var top = V(Spread * MathF.Sin(i * 2.4f), 40 + fall * (FallHeight - 70));
            pen.Line(top, top + V(0, 26), 8, drop);
        }
    }
}
