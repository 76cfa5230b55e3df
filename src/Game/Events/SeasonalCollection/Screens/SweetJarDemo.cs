/*
 * Loops without end from OnShow: the jar fills while the avatar is dim, the avatar brightens and
 * pulses, and both fade back to the starting state.
 */
namespace Zimoweave;

/// <summary>
/// A short show that repeats, to explain the season: the jar fills with sweets, and then the avatar lights up.
/// </summary>
public sealed class SweetJarDemo : Node
{
    private readonly SweetJar jar;
    private readonly Portrait avatar;
    private readonly int capacity;

    public SweetJarDemo(SeasonalCollectionEvent season)
    {
        capacity = season.TokensForReward;
        Layout = Layout.Row(50);
        Touchable = false;
        Children =
        [
            jar = new SweetJar(capacity),
            avatar = new Portrait(season.RewardAvatar, Palette.Sun, 280),
        ];
    }

    protected override void OnShow() => Start(Play());

    private Steps Play()
    {
        while (true)
        {
            avatar.Opacity = .55f;
            // The cast rounds down, so the last sweet appears only when t reaches 1.
            yield return Tween(3, t => jar.SweetCount = (int)(capacity * t), Ease.InOut);
            avatar.Opacity = 1;
            yield return avatar.Pulse(.7f, growth: .14f, swings: 2);
            yield return Wait.LoopPause(2);
            yield return Tween(.4f, t =>
            {
                jar.SweetCount = (int)(capacity * (1 - t));
                // Ends at 1 - .45 = .55, the opacity with which the next round begins, so the
                // avatar doesn't jump.
                avatar.Opacity = 1 - .45f * t;
            });
        }
    }
}
