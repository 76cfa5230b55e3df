/*
 * Paints a cook's hat: three overlapping discs and a rounded box merge into one outline, then the
 * band covers its lower edge.
 */
namespace Zimoweave;

public sealed class CookHat : ClayPicture
{
    protected override void Paint(ClayPen c)
    {
        c.Shape(Union([Disc(V(24, 32), 20), Disc(V(48, 24), 24), Disc(V(72, 32), 20), RoundRect(20, 32, 56, 40, 6)]),
            Palette.Paper, 12);
        c.Shape(RoundRect(18, 60, 60, 20, 8), Palette.Paper, 6);
        c.Line(V(36, 44), V(38, 56), 3, Palette.Grey);
        c.Line(V(60, 44), V(58, 56), 3, Palette.Grey);
    }
}
