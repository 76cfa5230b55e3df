namespace Zimoweave;

/// <summary>
/// The result of a duel: both players on blocks in the <see cref="DuelSea"/>, which show their points. The winner
/// cheers, and the winner's block rises.
/// </summary>
public sealed class DuelPodium : Node
{
    private const float LowHeight = 158, HighHeight = 250;

    /// <param name="lead">Above 0 if this player has won, below 0 if the opponent has, 0 for a tie.</param>
    /// <param name="texts">The texts on the blocks: points, or that somebody has left.</param>
    public DuelPodium(int myAvatar, int rivalAvatar, int lead, (string Mine, string Rival) texts)
    {
        Width = PictureWindow.StandardWidth;
        Height = 560;
        Touchable = false;
        Children =
        [
            MakeSide(myAvatar, DuelSide.Mine, lead, texts.Mine),
            MakeSide(rivalAvatar, DuelSide.Rival, -lead, texts.Rival),
        ];
    }

    private static Node MakeSide(int avatar, DuelSide side, int lead, string text)
    {
        float height = lead > 0 ? HighHeight : LowHeight;
        var player = new DuelPlayer(avatar, side, 310)
        {
            Anchor = Place.Top, Pivot = DuelPlayer.Feet, Offset = V(0, 12),
        };
        return new Block(player, lead)
        {
            Anchor = Place.Bottom, Offset = V(side == DuelSide.Mine ? -190 : 190, 0), Width = 330, Height = height,
            Children =
            [
                new Stone(side), player,
                new Label(text)
                {
                    Width = 290, FontSize = 72, Weight = 800, Colour = SKColors.White, OutlineColour = side.Ink(),
                    OutlineWidth = 9, Offset = V(0, 26), MaxLines = text.Length > 6 ? 2 : 1,
                },
            ],
        };
    }

    private sealed class Block(DuelPlayer player, int lead) : Node
    {
        protected override void OnShow() => Start(Settle());

        private Steps Settle()
        {
            const float rise = HighHeight - LowHeight;
            if (lead > 0) yield return Tween(.6f, t => Translation = V(0, rise * (1 - t)), Ease.Back(1.6f), .3f);
            else yield return Wait.Seconds(.5f);
            player.TakePose(lead switch { > 0 => DuelPose.Cheer, < 0 => DuelPose.Sorry, _ => DuelPose.Stand });
            if (lead < 0) player.ShowMood(DuelMood.Sweats);
            while (lead > 0)
                yield return player.Tween(.62f, t => player.Hop = 34 * MathF.Sin(t * MathF.PI), Ease.Linear);
        }
    }

    private sealed class Stone(DuelSide side) : ClayPicture
    {
        protected override object? PaintKey => side;
        protected override void Paint(ClayPen c)
        {
            c.Shape(RoundRect(8, 14, ActualSize.X - 16, ActualSize.Y + 200, 24), side.Colour(), 16, .6f, .2f);
            c.Shape(RoundRect(0, 0, ActualSize.X, 50, 24), side.Colour().Lighter(), 8, 1, .2f);
        }
    }
}
