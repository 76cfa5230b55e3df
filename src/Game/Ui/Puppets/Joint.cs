namespace Zimoweave;

/// <summary>
/// A part of a puppet, drawn around its joint. It is painted once, and then turned, moved and stretched. Nodes that are
/// added to it move with it.
/// </summary>
public sealed class Joint : Node
{
    /// <summary>
    /// A slant that nobody sees. It keeps a part that is hardly turned from snapping to whole pixels.
    /// </summary>
    private const float Slant = 1e-5f;
    private float high = 1;

    public Joint(float x, float y, Action<Clay>? draw = null)
    {
        (Offset, Anchor, Width, Height, Touchable) = (new(x, y), Place.TopLeft, 0, 0, false);
        if (draw != null) Add(new Part(0, 0, Light.Noon, draw));
    }

    protected override bool IsCalm => true;
    protected override Matrix3x2 Inside => high == 1 ? Matrix3x2.Identity : new(1, Slant, 0, high, 0, 0);

    /// <summary>Stretches the part like dough: what it loses in height it gains in width.</summary>
    /// <param name="by">0: unchanged; .2: a fifth higher; -.2: a fifth lower.</param>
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
