namespace Zimoweave;

/// <summary>
/// The popup with the wheel of a tower. The reward is paid when the wheel begins to spin, and a tap ends the animation
/// early.
/// </summary>
public sealed class DavurezizEzirSpinPopup : PopupBase
{
    /// <summary>
    /// How much larger the wheel may be in a broad window, where there is more room between title and button.
    /// </summary>
    private const float WideWindowScale = 1.28f;
    private readonly BigButton spinButton = new(Text.LiveOps("submarine_spin"))
    {
        Name = "spin", Anchor = Place.Bottom, Offset = new(0, -80),
    };
    private SubmarineWheel wheel = null!;
    /// <summary>The number of the package that the wheel will give. -1 if the player has no spin.</summary>
    private int rewardIndex;

    private static DavurezizEzirEventController Submarine => EventsManager.Get<DavurezizEzirEventController>();

    protected override Node Build()
    {
        rewardIndex = Submarine.RollNextReward();
        int tower = Math.Max(0, Submarine.towerRewardCollecting);
        var config = EventsManager.DavurezizEzir;
        bool isJackpot = rewardIndex == (config?.allRewards.Count ?? 0) - 1;
        bool isLastTower = tower == config?.rewardsMilestones.Count - 1;
        var otherPackages = SubmarineWheel.GetFakeRewards(tower);
        wheel = new SubmarineWheel(SpinWheelSkin.Load(tower, isLastTower), Submarine.GetPackageRewards(rewardIndex),
            isJackpot, otherPackages);
        spinButton.SetOnClickEvent(() => RunWhenSynced(() => Start(Spin())));
        return FillScreen(
            new SubmarineWater { ScrollPosition = .45f },
            new FishSpawner(FishSpawner.Side.Left, "tropical-fish", "fish", "turtle"),
            new Rays { Anchor = Place.Center, Opacity = .7f },
            new Node
            {
                Anchor = Place.Top, Offset = V(0, 60),
                Children =
                [
                    // By default a ribbon lies over the edge of a card. This one stands alone.
                    new Ribbon(Text.LiveOps("submarine_spin_title")) { IgnoresLayout = false, Pivot = null },
                ],
            },
            wheel, spinButton);
    }

    protected override void OnArranged() => wheel.EnlargeWithWindow(ActualSize, WideWindowScale);

    public override void Open()
    {
        base.Open();
        if (rewardIndex < 0) Close();  // the player has no spin any more
    }

    /// <summary>Shows what is in the treasure chest, unless the wheel already spins.</summary>
    protected override void OnArrived()
    {
        if (spinButton.Active) wheel.PeekJackpotReview();
    }

    private Steps Spin()
    {
        spinButton.Active = false;
        canBeClosed = false;
        if (Submarine.CollectReward(rewardIndex) is not { } rewards)
        {
            Close();
            yield break;
        }
        var spinTime = Util.DateUtcNow;
        App.Current.Root.Find<ToolTipBubble>()?.DestroyMe();
        yield return Start(PlaySkippable(wheel.Spin()));
        yield return Start(PlaySkippable(wheel.ShowSpinRewards()));
        // Waits until no other popup is in front. Otherwise the rewards would cover that popup instead of the wheel.
        yield return Wait.Until(() => IsInFront);
        OpenOver(PopupType.Reward, new RewardParam(rewards)
        {
            giveAgain = () => Submarine.CollectAgain(rewards, spinTime), onContinue = wheel.Clear,
        }, Close);
    }
}
