/*
 * Paints a smaller star over a larger one, in hundredths of the width, and slightly higher, so
 * that more rim shows below.
 */
namespace Zimoweave;

/// <summary>A star in the warm gold of the coins.</summary>
public sealed class GoldStar : ClayPicture
{
    private static readonly Color gold = new(0xFFFFC02E), rim = new(0xFFF08A1C);

    public GoldStar(float size) => Size = size;

    protected override void Paint(ClayPen c) =>
        c.DrawAt(ActualSize.X / 2, ActualSize.Y * .53f, ActualSize.X, () =>
        {
            c.Shape(Star(48), rim, 6, .4f);
            c.Shape(Star(41).Moved(0, -1.5f), gold, 12, .9f);
        });
}
