/*
 * Draws two equal paws with their shadows, and repaints them when Colour, which is also the
 * PaintKey, changes.
 */
namespace Zimoweave;

/// <summary>The paws with which a boss holds on to the board.</summary>
public sealed class BossPaws : ClayPicture
{
    public Color Colour { get; set { field = value; Repaint(); } } = Palette.Leaf;

    public BossPaws()
    {
        Width = 250;
        Height = 62;
        Touchable = false;
    }

    protected override object? PaintKey => Colour;
    protected override void Paint(ClayPen c)
    {
        // The centres add up to the Width of 250, so the paws lie symmetrically about 125; another
        // Width needs other centres.
        foreach (float x in (float[])[44, 206])
        {
            c.Blur(Oval(x, 46, 34, 14), 7, Palette.Shade);
            using var paw = Union(
            [
                RoundRect(x - 33, 4, 66, 44, 22),
                Disc(V(x - 20, 41), 12.5f), Disc(V(x, 44), 12.5f), Disc(V(x + 20, 41), 12.5f),
            ]);
            c.Shape(paw, Colour, 8);
            foreach (float toeX in (float[])[-10, 10])
                c.Line(V(x + toeX, 40), V(x + toeX, 50), 3, Colour.Darker().Darker());
        }
    }
}
