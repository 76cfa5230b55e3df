namespace Zimoweave;

/// <summary>
/// A part of a puppet round its joint: painted once, then turned, moved and kneaded. What is added to it hangs on it.
/// </summary>
public sealed class Joint : Node
{
    /// <summary>No visible slant; but it keeps a part that is hardly turned from jumping to whole pixels.</summary>
    private const float Slant = 1e-5f;
    private float high = 1;

    public Joint(float x, float y, Action<Clay>? draw = null)
    {
        (Offset, Anchor, Width, Height, Touchable) = (new(x, y), Place.TopLeft, 0, 0, false);
        if (draw != null) Add(new Part(0, 0, Light.Noon, draw));
    }

    protected override bool IsCalm => true;
    protected override Matrix3x2 Inside => high == 1 ? Matrix3x2.Identity : new(1, Slant, 0, high, 0, 0);

    /// <summary>Like dough: what it loses in height it gains in width.</summary>
    /// <param name="by">0 as it is, .2 a fifth higher, -.2 a fifth lower.</param>
    public void Knead(float by, float size = 1)
    {
        float wide = 1 - .55f * by;
        Form(size * wide, size * (1 + by));
    }

    public void Form(float wide, float tall)
    {
        Scale = wide;
        high = tall / wide;
        Redraw();
    }
}
