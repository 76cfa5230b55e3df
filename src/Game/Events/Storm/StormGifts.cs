namespace Zimoweave;

/// <summary>
/// The gift packages that appear where a cloud has been. The player picks one, and then all of them open.
/// </summary>
public sealed class StormGifts : Node
{
    private const int Count = 5;
    /// <summary>How much larger the packages are in a wide window.</summary>
    private const float WideWindowScale = 1.2f;
    private readonly RewardPackage[] packages;
    private readonly List<Reward> otherRewards;

    public Action<RewardPackage>? OnPicked;

    public StormGifts(int cloud)
    {
        Size = Length.Fill;
        Layout = Layout.Column(40);
        otherRewards = EventsManager.Get<StormEventController>().EventData!.Clouds[cloud].DummyRewards;
        packages = [.. Enumerable.Range(0, Count).Select(_ => new RewardPackage(RewardPackage.RankOf(cloud), Pick))];
        Add(new TileRows(packages, maxPerRow: 3, gap: 46));
    }

    protected override void OnArranged() => this.EnlargeIfWide(App.Current.ScreenSize, WideWindowScale);

    private void Pick(RewardPackage package)
    {
        foreach (var other in packages) other.IsEnabled = false;
        OnPicked?.Invoke(package);
    }

    protected override void OnShow() => Start(Appear());

    /// <summary>Lets the packages appear as soon as the progress bar is full. A tap speeds this up.</summary>
    private Steps Appear()
    {
        foreach (var package in packages) ShowPartly(package, 0);
        yield return PopupBase.ArrivalAround(this);
        using var fast = new FastForward(this);
        Tween? last = null;
        foreach (var (i, package) in packages.Index())
            last = package.Tween(
                .5f, t => ShowPartly(package, t), Ease.OutBack, StormProgress.Duration + .1f * i);
        yield return last;
    }

    private static void ShowPartly(RewardPackage package, float progress)
    {
        package.Scale = progress;
        package.Opacity = Math.Clamp(progress * 2, 0, 1);
        package.Touchable = progress > 0;
    }

    /// <summary>
    /// Shows the picked gift, and then, one by one, what the other packages held. Packages without a reward to show
    /// fade out.
    /// </summary>
    public Steps RevealAll(RewardPackage picked, Reward gift)
    {
        yield return picked.ShowReward(gift, isMine: true);
        var unshownRewards = otherRewards.ToList().ShuffleList();
        foreach (var package in packages.Where(package => package != picked))
        {
            yield return Wait.Seconds(.2f);
            if (unshownRewards.Count == 0)
            {
                package.FadeOut();
                continue;
            }
            package.ShowReward(unshownRewards[0], isMine: false);
            unshownRewards.RemoveAt(0);
        }
        yield return Wait.Seconds(.4f);
    }
}
