/*
 * Lays a translucent dark fill over each outline it is given, across the whole parent, and takes
 * no touches itself.
 */
namespace Zimoweave;

/// <summary>Darkens the places where nothing can be laid now.</summary>
internal sealed class JigsawShade : Node
{
    private readonly SKPath[] outlines;

    public JigsawShade(SKPath[] outlines)
    {
        // The array is kept, not copied, and read at each painting.
        this.outlines = outlines;
        Size = Length.Fill;
        Touchable = false;
    }

    protected override bool CanAppearLate => true;

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        foreach (var outline in outlines) c.Flat(outline, new Color(0xFF4A3C88).Fade(.45f));
    }
}
