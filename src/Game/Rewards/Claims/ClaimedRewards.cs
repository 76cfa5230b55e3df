namespace Zimoweave;

/// <summary>
/// Shows rewards that were just claimed: they leap out of their list to the middle of the screen, stay there for a
/// moment, and fly to where they belong. Zimo celebrates, and everything else is dark meanwhile. A tap speeds this up.
/// </summary>
public sealed class ClaimedRewards : Node
{
    private const float SecondsToAdmire = 1.5f, CountersReturnTime = .4f;
    /// <summary>
    /// How long the screen takes to darken, in seconds. Any faster, and the screen would seem to flash.
    /// </summary>
    private const float DarkeningTime = .45f;

    private readonly List<Reward> rewards;
    private readonly Node source;
    private readonly RewardIcon[] icons;
    private readonly Particles sparks = new() { Size = Length.Fill };
    private readonly GiftBackdrop backdrop = new() { Opacity = 0 };
    private readonly Rays rays = new(colour: GiftBackdrop.RayColour) { IgnoresLayout = true, Opacity = 0 };
    private readonly Zimo zimo = new(460, ZimoPose.Look) { Opacity = 0, Origin = Zimo.Feet };
    private readonly RewardRow row;
    private readonly Node content;
    private ArrivingRewards? arriving;

    private ClaimedRewards(List<Reward> rewards, Node source)
    {
        this.rewards = rewards;
        this.source = source;
        Size = Length.Fill;
        IgnoresLayout = true;
        icons = [.. rewards.Select(reward => new RewardIcon().Setup(reward))];
        foreach (var icon in icons) icon.Opacity = 0;
        row = new RewardRow([.. icons], icons.Length);
        Children =
        [
            backdrop,
            content = new Node
            {
                Layout = Layout.Column(90), Children = [new Node { Order = -1, Children = [rays, row] }, zimo],
            },
            sparks,
        ];
    }

    /// <summary>Shows what the player has received, starting from the place where it was claimed.</summary>
    public static ClaimedRewards Show(PopupBase popup, List<Reward> rewards, Node source)
    {
        LimitedTimeBoosterEffectPopup.ExplainFirst(rewards);
        return popup.Add(new ClaimedRewards(rewards, source));
    }

    protected override void OnArranged()
    {
        content.Scale = RewardPopup.WideScale;
        content.PaintsAtScale = true;
    }

    protected override bool OnTouch(Touch touch) => true;

    protected override void OnEnter() => arriving = new(this, rewards);

    protected override void OnShow() => Start(Play());

    private Steps Play()
    {
        // If another popup is in front, the visible counters belong to it, and must not be hidden below. And an earlier
        // prize may still be flying to them.
        var popup = Up<PopupBase>()!;
        yield return Wait.Until(() => popup.IsInFront && popup.Find<ClaimedRewards>() == this);
        using var fast = new FastForward(this);
        var hiddenHud = UiPopupInteraction.HideHud(this);
        yield return Wait.Layout;
        backdrop.Tween(DarkeningTime, t => backdrop.Opacity = rays.Opacity = t, Ease.InOut);
        foreach (var icon in icons)
        {
            Leap(icon);
            yield return Wait.Seconds(.2f);
        }
        Cheer();
        yield return Wait.Seconds(SecondsToAdmire);
        foreach (var icon in icons) row.FadeGlow(icon, 0);
        hiddenHud.End();
        Touchable = false;  // the popup below is visible again, and can be used
        backdrop.Tween(DarkeningTime, t => backdrop.Opacity = rays.Opacity = zimo.Opacity = 1 - t, Ease.InOut);
        yield return Wait.Seconds(CountersReturnTime);  // the counters have to be back before rewards fly to them
        yield return null;  // one more frame, because a tap may end all of this within a single one
        yield return Start(new RewardFlight(this, arriving!).Send(icons));
        Remove();
    }

    private void Leap(RewardIcon icon)
    {
        var startOffset = icon.ToLocal(source.Center) - icon.ActualSize / 2;
        icon.Opacity = 1;
        icon.Tween(.4f, t =>
        {
            icon.Translation = startOffset * (1 - t) - new Vector2(0, 260 * t * MathF.Max(0, 1 - t));
            icon.Scale = .4f + .6f * t;
        }, Ease.OutBack);
        Start(Sparkle(icon));
    }

    private Steps Sparkle(RewardIcon icon)
    {
        yield return Wait.Seconds(.3f);
        sparks.Burst(sparks.ToLocal(icon.Center), 18, 620, 18, .8f, Palette.Sun, Palette.Paper, Palette.Coral);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_MultiplierCoin);
        icon.ShowMe();
        icon.Shake(.5f, angle: .09f, swings: 3);
        row.FadeGlow(icon);
    }

    private void Cheer()
    {
        zimo.Play(ZimoAct.LevelWin);
        zimo.Tween(.3f, t =>
        {
            zimo.Opacity = MathF.Min(1, 3 * t);
            zimo.Scale = .6f + .4f * t;
        }, Ease.OutBack, .15f);
    }
}
