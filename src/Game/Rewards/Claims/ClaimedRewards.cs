namespace Zimoweave;

/// <summary>
/// What was just claimed leaps out of its list, is admired in the middle of the screen, and flies to where it belongs.
/// A tap hurries it.
/// </summary>
public sealed class ClaimedRewards : Node
{
    private const float Admired = 1.1f;

    private readonly List<Reward> rewards;
    private readonly Node from;
    private readonly RewardIcon[] icons;
    private readonly Particles sparks = new() { Width = Length.Fill, Height = Length.Fill };
    private readonly Dusk veil = new() { Opacity = 0 };
    private readonly Rays rays = new(colour: Dusk.Ray) { Opacity = 0 };
    private readonly RewardRow row;

    private ClaimedRewards(List<Reward> rewards, Node from)
    {
        (this.rewards, this.from) = (rewards, from);
        (Width, Height, Loose) = (Length.Fill, Length.Fill, true);
        icons = [.. rewards.Select(reward => new RewardIcon().Setup(reward))];
        foreach (var icon in icons) icon.Opacity = 0;
        Children = [veil, rays, row = new RewardRow([.. icons], icons.Length), sparks];
    }

    /// <summary>Shows what the player has been given, from the place where it was claimed.</summary>
    public static ClaimedRewards Show(PopupBase over, List<Reward> rewards, Node from) =>
        over.Add(new ClaimedRewards(rewards, from));

    protected override bool OnTouch(Touch touch) => true;

    protected override void OnShow() => Start(Play());

    private Steps Play()
    {
        using var haste = Own(new Haste());
        WayHome.HoldBack(rewards);
        yield return Wait.Layout;
        veil.Tween(.2f, t => veil.Opacity = rays.Opacity = t);
        foreach (var icon in icons)
        {
            Leap(icon);
            yield return Wait.Seconds(.12f);
        }
        yield return Wait.Seconds(Admired);
        foreach (var icon in icons) row.Light(icon, 0);
        veil.Tween(.25f, t => veil.Opacity = rays.Opacity = 1 - t);
        yield return Start(new WayHome(this).Send(icons));
        Remove();
    }

    private void Leap(RewardIcon icon)
    {
        var way = icon.ToLocal(from.Center) - icon.Extent / 2;
        icon.Opacity = 1;
        icon.Tween(.4f, t =>
        {
            icon.Shift = way * (1 - t) - new Vector2(0, 260 * t * MathF.Max(0, 1 - t));
            icon.Scale = .4f + .6f * t;
        }, Ease.Settle);
        Start(Sparkle(icon));
    }

    private Steps Sparkle(RewardIcon icon)
    {
        yield return Wait.Seconds(.3f);
        sparks.Burst(sparks.ToLocal(icon.Center), 18, 620, 18, .8f, Palette.Sun, Palette.Paper, Palette.Coral);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_MultiplierCoin);
        icon.ShowMe();
        row.Light(icon);
    }

    /// <summary>Whoever leaves in the middle of it has everything all the same.</summary>
    protected override void OnLeave() => WayHome.ShowAll();
}
