namespace Zimoweave;

/// <summary>A seat of the team, in its colour: who sits there, and their wins of today.</summary>
public sealed class AvatarTreasureScoreUI : Node
{
    public AvatarTreasureScoreUI(TreasureChestPlayerEntry? who, int wins, Color colour)
    {
        (Width, Layout, Colour) = (196, Layout.Column(2), colour);
        Children =
        [
            new Box
            {
                Width = 136, Height = 136, Radius = 68, Fill = who == null ? colour.Fade(.35f) : colour,
                Children =
                [
                    new Box { Width = 116, Height = 116, Radius = 58, Fill = Palette.Paper },
                    new Icon(who == null ? "chair" : GameConstants.GetAvatarIcon((int)who.avatarType), 84),
                    new Badge($"{wins}", colour),
                ],
            },
            new Label(who?.name ?? Text.LiveOps("treasure_chest_waiting"))
            {
                FontSize = 36, Plain = true, Width = 190, Color = Palette.Soft,
            },
        ];
    }

    public Color Colour { get; }
}
