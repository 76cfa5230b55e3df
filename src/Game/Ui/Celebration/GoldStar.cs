using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A star in the warm gold of the coins.</summary>
public sealed class GoldStar : ClayPicture
{
    private static readonly Color gold = new(0xFFFFC02E), rim = new(0xFFF08A1C);

    public GoldStar(float size) => (Width, Height) = (size, size);

    protected override void Paint(Clay clay) => clay.Stand(Extent.X / 2, Extent.Y * .53f, Extent.X, () =>
    {
        clay.Form(Star(48), rim, 6, .4f);
        clay.Form(Star(41).Moved(0, -1.5f), gold, 12, .9f);
    });
}
