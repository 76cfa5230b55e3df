namespace Zimoweave;

/// <summary>A preview of how a level would look with a theme, a set of tiles and an avatar.</summary>
public sealed class LookPreview : Node
{
    private static readonly string[] heart =
    [
        "..........", ".###..###.", "##########", "##########", "##########", ".########.", "..######..", "...####...",
        "....##....", "..........",
    ];

    /// <summary>Returns a preview with one new look. Everything else is as the player has chosen it.</summary>
    public static LookPreview Of(Reward look) => new(
        look.type == Consumable.CosmeticBackground ? look.descriptionData : Player.CosmeticsSave.cosmeticTheme,
        look.type == Consumable.CosmeticTile ? look.descriptionData : Player.CosmeticsSave.cosmeticTile,
        GameConstants.GetAvatarIcon(Player.PlayerAvatar));

    private readonly Node board;

    public LookPreview(string theme, string tiles, string avatarIcon)
    {
        Size = Length.Fill;
        Children =
        [
            new Backdrop(CosmeticLoader.GetThemePreview(theme)),
            board = new Node
            {
                Layout = Layout.Column(40),
                Children =
                [
                    new Portrait(avatarIcon, Palette.Sun, 220),
                    new Box
                    {
                        Fill = Palette.Grid, Radius = 44, Padding = 14, Shadow = 30, ShadowColour = Palette.Shade,
                        Children = [new TilePattern(CosmeticLoader.GetThemeTiles(tiles), heart, 84)],
                    },
                ],
            },
        ];
    }

    /// <summary>Enlarges the board in a wide window, where it may fill the full height.</summary>
    protected override void OnArranged() => board.EnlargeWithWindow(ActualSize, 1.5f);
}
