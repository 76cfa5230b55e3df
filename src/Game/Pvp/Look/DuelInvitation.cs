using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// What duels are about: two on their towers in the <see cref="DuelSea"/>, and the chest.
/// </summary>
public sealed class DuelInvitation : Node
{
    private const float Tall = 300;

    public DuelInvitation()
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        Children =
        [
            new DuelChest(230) { Anchor = V(.5f, .47f), Pivot = Place.Center },
            Side(DuelSide.Mine, Player.PlayerAvatar, V(.2f, 1)), Side(DuelSide.Rival, 0, V(.8f, 1)),
        ];
    }

    private static Node Side(DuelSide side, int avatar, Vector2 place) => new()
    {
        Anchor = place, Pivot = Place.Bottom, Width = 230, Height = Tall,
        Children =
        [
            new DuelTower(side == DuelSide.Mine ? 3 : 0) { Pivot = Place.TopLeft, Width = 230, Height = Tall, Won = 1 },
            new DuelPlayer(avatar, side, 250, DuelPose.Cheer)
            {
                Anchor = Place.Top, Pivot = DuelPlayer.Feet, Offset = V(0, DuelTower.Roof + 8),
            },
        ],
    };
}
