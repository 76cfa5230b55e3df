/*
 * Paints a medal in hill-free local coordinates around its centre: first the two ribbon ends, then
 * the metal disc over them, then a pale inner disc with the icon. Icon and rank are fixed at
 * construction, so another rank needs a new Medal, which is how AchievementItem shows progress.
 */
namespace Zimoweave;

/// <summary>A medal in bronze, silver or gold, with the icon of its achievement.</summary>
public sealed class Medal : ClayPicture
{
    private static readonly Color[] metals = [new(0xFFE2A071), new(0xFFC3CCE4), new(0xFFFFCB45)];

    private readonly string icon;
    private readonly AchievementRank rank;

    public Medal(string icon, AchievementRank rank, float size)
    {
        this.icon = icon;
        this.rank = rank;
        Size = size;
        Touchable = false;
    }

    protected override object? PaintKey => (icon, rank);
    protected override void Paint(ClayPen c) => c.DrawAt(ActualSize.X / 2, ActualSize.Y / 2, ActualSize.X, () =>
    {
        // Ranks count from 1, so rank 1 takes metals[0] and rank 3 takes metals[2]. A rank outside
        // 1 to 3 would throw here.
        var metal = metals[(int)rank - 1];
        // The factor mirrors one polygon: the outer corner at 38 lands on -38 for the left half.
        foreach (int side in new[] { -1, 1 })  // the ribbon
            c.Shape(Polygon(2, V(side * 12, -50), V(side * 38, -50), V(side * 22, -10), V(side * 2, -14)),
                Palette.Sea, 5);
        var centre = V(0, 10);
        c.Blur(Disc(centre + V(1, 4), 39), 3, Light.Noon.Shade.Fade(.3f));
        c.Shape(Disc(centre, 40), metal, 7, .95f);
        c.Flat(Disc(centre, 32.5f), metal.Darker().Fade(.45f));
        c.Gradient(Disc(centre, 31), metal.Mix(Palette.Paper, .6f), metal.Mix(Palette.Paper, .82f));
        c.Icon(icon, centre.X, centre.Y + 22, 46, shadow: 0);
    });
}
