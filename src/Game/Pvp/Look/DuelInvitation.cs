namespace Zimoweave;

/// <summary>
/// A picture that shows what duels are about: two players on their towers in the <see cref="DuelSea"/>, and the chest.
/// </summary>
public sealed class DuelInvitation : Node
{
    private const float FullHeight = 300;

    private readonly (DuelTower Tower, DuelPlayer Player)[] sides =
        [MakeSide(DuelSide.Mine, Player.PlayerAvatar), MakeSide(DuelSide.Rival, 0)];

    /// <summary>At first the towers are pale and empty; <see cref="Begin"/> brings the players.</summary>
    public DuelInvitation()
    {
        Size = Length.Fill;
        Touchable = false;
        Children =
        [
            new DuelChest(230) { Anchor = V(.5f, .47f), Pivot = Place.Center },
            .. sides.Select((side, i) => new Node
            {
                Anchor = V(i == 0 ? .2f : .8f, 1), Pivot = Place.Bottom, Width = 230, Height = FullHeight,
                Children = [side.Tower, side.Player],
            }),
        ];
        foreach (var (_, player) in sides) player.Active = false;
    }

    private static (DuelTower, DuelPlayer) MakeSide(DuelSide side, int avatar) => (
        new DuelTower(side == DuelSide.Mine ? 3 : 0) { Pivot = Place.TopLeft, Width = 230, Height = FullHeight },
        new DuelPlayer(avatar, side, 250, DuelPose.Cheer)
        {
            Anchor = Place.Top, Pivot = DuelPlayer.Feet, Offset = V(0, DuelTower.PlatformOffset + 8),
        });

    /// <summary>
    /// Returns the animation in which both players leap onto their towers, and the towers get their colours.
    /// </summary>
    public Clip Begin()
    {
        var clip = new Clip("duels begin").Sound(0, AudioType.Duel_Leap);
        foreach (var (i, (tower, player)) in sides.Index())
        {
            float start = .15f * i, landing = start + .45f;
            clip.Call(start, () => player.Active = true);
            clip.Track(start, landing, t =>
            {
                player.Translation = V(0, -520 * (1 - t));
                player.Opacity = MathF.Min(1, 4 * t);
            }, Ease.In);
            clip.Track(landing, landing + .6f, t =>
            {
                tower.Dip = 26 * t;
                player.Translation = V(0, tower.Dip);
            }, Ease.Punch(3));
            clip.Track(landing, landing + .3f, t => tower.WonFraction = t);
        }
        return clip;
    }
}
