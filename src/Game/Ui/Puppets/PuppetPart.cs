namespace Zimoweave;

/// <summary>
/// A part of a puppet, drawn around its joint. It is painted once, and then turned, moved and stretched. Nodes that are
/// added to it move with it.
/// </summary>
public sealed class PuppetPart : Node
{
    /// <summary>
    /// A slant that nobody sees. It keeps a part that is hardly turned from snapping to whole pixels.
    /// </summary>
    private const float Slant = 1e-5f;
    private float heightFactor = 1;

    public PuppetPart(float x, float y, Action<ClayPen>? draw = null)
    {
        Offset = new(x, y);
        Anchor = Place.TopLeft;
        Size = 0;
        Touchable = false;
        if (draw != null) Add(new PicturePart(0, 0, Light.Noon, draw));
    }

    protected override bool IsAmbient => true;
    protected override Matrix3x2 ChildTransform =>
        heightFactor == 1 ? Matrix3x2.Identity : new(1, Slant, 0, heightFactor, 0, 0);

    /// <summary>Stretches the part like dough: what it loses in height it gains in width.</summary>
    /// <param name="amount">0: unchanged; .2: a fifth higher; -.2: a fifth lower.</param>
    public void Squash(float amount) => Stretch(1 - .55f * amount, 1 + amount);

    public void Stretch(float scaleX, float scaleY)
    {
        Scale = scaleX;
        heightFactor = scaleY / scaleX;
        Redraw();
    }
}
