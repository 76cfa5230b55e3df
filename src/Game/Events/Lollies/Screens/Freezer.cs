namespace Zimoweave;

/// <summary>
/// The ranking as a freezer. Each of the other players has a drawer with an ice lolly, which is longer the more points
/// they have.
/// </summary>
public sealed class Freezer : Node
{
    /// <summary>The highest number of drawers that fit.</summary>
    public const int MaxDrawers = 6;
    private const float DrawerHeight = 112, EdgeHeight = 10;
    private static readonly Color frost = new(0xFFDCEBFF);

    public static float HeightFor(int playerCount) => playerCount * DrawerHeight + 2 * EdgeHeight;
    public IReadOnlyList<FreezerDrawer> Drawers { get; }

    /// <param name="players">The other players, each with the prize box of their rank if there is one.</param>
    /// <param name="bestScore">The highest score of all.</param>
    public Freezer(IReadOnlyList<(Standing Standing, RankBox? Box)> players, int bestScore)
    {
        Width = PictureWindow.StandardWidth;
        Height = HeightFor(players.Count);
        Drawers = [.. players.Select((player, i) =>
        {
            float scoreFraction = bestScore == 0 ? 0 : (float)player.Standing.Score / bestScore;
            return new FreezerDrawer(player.Standing, scoreFraction, flavour: i + 1, player.Box)
            {
                Width = PictureWindow.StandardWidth, Height = DrawerHeight,
                Anchor = Place.TopLeft, Offset = new(0, EdgeHeight + i * DrawerHeight),
            };
        })];
        Children = [new Box { Size = Length.Fill, Fill = frost }, .. Drawers];
    }
}
