/*
 * Paints the pouch from back to front, with the gems before the velvet so that the cloth covers
 * whatever part of them it overlaps. The shapes are placed by plain numbers that suit a picture of
 * 250 by 236; only the ground shadow follows the size constants.
 */
namespace Zimoweave;

/// <summary>A velvet pouch for the points that are won but not yet banked.</summary>
public sealed class GemPouch : ClayPicture
{
    public const float FullWidth = 250, FullHeight = 236;
    private static readonly Color velvet = new(0xFF8468E4), cord = new(0xFFFFC94F);

    public GemPouch()
    {
        Width = FullWidth;
        Height = FullHeight;
        Origin = Place.Bottom;
    }

    protected override void Paint(ClayPen c)
    {
        c.Blur(Oval(FullWidth / 2 + 14, FullHeight - 12, 108, 24), 11, new Color(0xFF6B2A1C).Fade(.55f));
        foreach (var (x, y, size) in new[] { (88, 44, 58f), (164, 42, 62f), (126, 30, 74f) })
            DiceTilePrint.DrawGem(c, x, y, size);
        c.Shape(Blob("58,62 90,54 126,60 162,54 194,62 178,92 74,92"), velvet, 9);
        c.Shape(Blob("76,88 176,88 222,140 226,196 180,226 72,226 26,196 30,140"), velvet, 24, .7f, .4f);
        foreach (int side in new[] { -1, 0, 1 })
        {
            // The folds start at x = 100, 126 and 152 and end at 80, 126 and 172, so they spread
            // downwards from the cord.
            var fold = Arc(V(126 + side * 26, 100), V(126 + side * 34, 112), V(126 + side * 46, 134));
            c.Line(fold, 5, velvet.Darker().Fade(.5f));
        }
        c.Shape(RoundRect(66, 80, 120, 20, 10), cord, 6);
        c.Shape(Disc(V(126, 92), 14), cord, 6);
    }
}
