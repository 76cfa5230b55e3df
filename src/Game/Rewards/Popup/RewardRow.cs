namespace Zimoweave;

/// <summary>
/// Rewards side by side in a shallow arc, as large as possible, each with a glow behind it. A single reward has no
/// tile.
/// </summary>
public sealed class RewardRow : Node
{
    private const float RowWidth = 1000, TileWidth = 214, TileHeight = 236, ArcStep = 26;

    private readonly Halo[] halos;

    public IReadOnlyList<RewardIcon> Icons { get; }

    /// <param name="longestRow">The number of rewards in the longest row, so that all rows have the same size.</param>
    public RewardRow(List<RewardIcon> icons, int longestRow)
    {
        Icons = icons;
        float gap = longestRow switch { 2 => 60, < 5 => 30, _ => 14 };
        float maxSize = longestRow switch { 1 => 2.8f, 2 => 1.6f, 3 => 1.25f, _ => 1 };
        float scale = MathF.Min(maxSize, (RowWidth - gap * (longestRow - 1)) / (longestRow * TileWidth));
        float distance = TileWidth * scale + gap;
        if (longestRow == 1) icons[0].StandAlone();
        halos = [.. icons.Select((_, i) => new Halo(TileWidth * scale * (longestRow == 1 ? 1.8f : 2.5f))
        {
            IgnoresLayout = true, Strength = 0, Opacity = 0, IsSteady = true,
            Offset = new((i - (icons.Count - 1) / 2f) * distance, DropOf(i)),
        })];
        Layout = Layout.Row(gap);
        Children =
        [
            .. halos, .. icons.Select((icon, i) => ScaleIcon(icon, scale, DropOf(i))),
        ];

        float DropOf(int index) => StepsDown(index, icons.Count) * ArcStep * scale;
    }

    /// <summary>Fades in the glow behind a reward, or fades it out when the reward leaves.</summary>
    public void FadeGlow(RewardIcon icon, float strength = 1)
    {
        var halo = halos[Icons.ToList().IndexOf(icon)];
        float startStrength = halo.Strength;
        halo.Tween(.3f, t => halo.Strength = startStrength + (strength - startStrength) * t);
    }

    /// <summary>
    /// Returns how many steps lower than the middle a reward stands. Of an even number, the two in the middle stand
    /// highest.
    /// </summary>
    public static int StepsDown(int index, int count) => count < 3 ? 0 : (int)MathF.Abs(index - (count - 1) / 2f);

    private static Camera ScaleIcon(RewardIcon icon, float scale, float drop) => new()
    {
        Width = TileWidth * scale, Height = TileHeight * scale, Offset = new(0, drop),
        FitArea = new Rect(0, 0, TileWidth, TileHeight),
        Children = [new Node { Width = TileWidth, Height = TileHeight, Anchor = Place.TopLeft, Children = [icon] }],
    };
}
