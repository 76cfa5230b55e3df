namespace Zimoweave;

/// <summary>
/// A member of the team: portrait, name and today's wins, in the member's colour. A free seat says that the team waits
/// for somebody.
/// </summary>
public sealed class AvatarTreasureScoreUI : Node
{
    public AvatarTreasureScoreUI(TreasureChestPlayerEntry? player, int wins, Color colour)
    {
        Width = 196;
        Layout = Layout.Column(2);
        Colour = colour;
        Children =
        [
            new Portrait((int)(player?.avatarType ?? 0), player == null ? colour.Mix(Palette.Paper, .6f) : colour, 136)
            {
                Children = [new Badge($"{wins}", colour)],
            },
            new NameLabel(player?.name ?? Text.LiveOps("treasure_chest_waiting"))
            {
                FontSize = 36, Width = 190, Colour = Palette.Soft,
            },
        ];
    }

    public Color Colour { get; }
}
