namespace Zimoweave;

/// <summary>
/// The portrait and the name of a player, on the front of the shop counter on which the player's things stand.
/// </summary>
public sealed class PlayerPlate : Node
{
    public PlayerPlate(Standing player)
    {
        Padding = new(8, 26, 8, 8);
        Layout = Layout.Column(0);
        Touchable = false;
        Children =
        [
            new Portrait(player, 88),
            new NameLabel(player.Name)
            {
                FontSize = 34, Width = Length.Fill, Weight = 800, Colour = Palette.Paper,
                OutlineColour = new(0xA0803050), OutlineWidth = 6,
            },
        ];
    }
}
