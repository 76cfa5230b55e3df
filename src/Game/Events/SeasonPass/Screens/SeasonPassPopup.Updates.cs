namespace Zimoweave;

// Shows what has changed since the last look: coins fly in, the bar fills tier by tier, and the prizes open.
public sealed partial class SeasonPassPopup
{
    private const float SecondsPerTier = .55f, PauseAfterPrize = .18f;

    private Routine? updateRoutine;
    private SeasonPassTutorial? tutorial;
    /// <summary>Prizes that were already paid, but are still to be shown on the ladder.</summary>
    private readonly List<SeasonPassStepReward> unseenPrizes = [];
    /// <summary>
    /// The points that the ladder shows, and the number of story pictures that are still to be shown.
    /// </summary>
    private int seenPoints, newPictures;
    /// <summary>The prize whose lock opens visibly, because the player has just bought the pass.</summary>
    private SeasonPassRewardsSegment? prizeToUnlock;

    public override IEnumerable<Reward> UnshownRewards =>
        unseenPrizes.SelectMany(prize => prize.rewards.classicRewards);

    private bool IsUpdateRunning => updateRoutine.IsRunning;
    private bool IsTutorialRunning => tutorial.IsRunning;
    protected override bool ClosesForSync => !IsUpdateRunning && !IsTutorialRunning;

    /// <summary>Shows the ladder as the player saw it last.</summary>
    private void ShowLastSeenState()
    {
        ShowPrizes();
        seenPoints = Data.LastCoinAmountShown;
        ShowProgress(Pass.Tiers.GetSectionsPassed(seenPoints));
        ShowHeadings();
    }

    private void ShowPrizes()
    {
        for (int tier = 0; tier < Pass.Tiers.Count; tier++)
        {
            ladder.PrizeAt(tier, isPremium: false).IsTaken = tier < Data.BaseTiersPaid && IsSeen(tier, false);
            ladder.PrizeAt(tier, isPremium: true).IsTaken = tier < Data.PremiumTiersPaid && IsSeen(tier, true);
        }

        bool IsSeen(int tier, bool isPremium) =>
            !unseenPrizes.Exists(prize => prize.step == tier && prize.isPremium == isPremium);
    }

    private void ShowProgress(float reachedTiers)
    {
        var tiers = Pass.Tiers;
        ladder.ReachedTiers = reachedTiers;
        int tier = Math.Min((int)reachedTiers, tiers.Count - 1), cost = tiers.Costs.ElementAtOrDefault(tier);
        float progress = reachedTiers - tier;
        progressBar.SetProgres(progress);
        progressText.Text = reachedTiers >= tiers.Count ? ""
            : $"{Numbers.Format((int)MathF.Round(progress * cost))}/{Numbers.Format(cost)}";
    }

    /// <summary>
    /// Runs when the popup opens, and again when the quests, the offer or a prize above it were closed.
    /// </summary>
    public override void Open()
    {
        base.Open();
        bool isPassNew = Data.SeasonPassPurchased && headings.Find<BigButton>("pass") != null;
        ShowHeadings();
        ShowQuestProgress();
        adButton.Active &= Pass.HasVideoAd;  // a quest may have brought the last points
        if (!IsUpdateRunning) ShowPrizes();
        if (isPassNew && ladder.ReachedTiers < Pass.Tiers.Count)
            prizeToUnlock = ladder.PrizeAt((int)ladder.ReachedTiers, isPremium: true);
        prizeToUnlock?.IsAhead = true;  // locked until the player can see how it opens
    }

    protected override void OnArrived()
    {
        prizeToUnlock?.Unlock();
        prizeToUnlock = null;
        if (!IsTutorialRunning && SeasonPassTutorial.IsDue())
        {
            canBeClosed = false;
            tutorial = Add(new SeasonPassTutorial(this));
        }
        if (!IsTutorialRunning && !IsUpdateRunning) Start(ShowUpdateAndOffer());
    }

    /// <summary>Allows closing the popup, because the tutorial is over.</summary>
    internal void AllowClosing() => canBeClosed = true;

    /// <summary>
    /// Goes back to the ladder and to the player's tier when another popup above this one was closed.
    /// </summary>
    protected override void OnFocus()
    {
        if (IsTutorialRunning) return;
        SetPopupScreenState(SeasonPassPopupState.SeasonPass);
        ladder.JumpToPlayer();
    }

    /// <summary>If the season has ended meanwhile, its farewell or its last offer comes next.</summary>
    public override void Close(bool shouldDestroy)
    {
        if (shouldDestroy && Pass.State == EventState.Ending) whenClosed = Game.ShowDueInteractions;
        base.Close(shouldDestroy);
    }

    /// <summary>Shows what is new, and then the prizes that the pass would bring at once.</summary>
    private Steps ShowUpdateAndOffer()
    {
        yield return ShowUpdate();
        if (Data.SeasonPassPurchased) yield break;
        if (headings.Find<BigButton>("pass") is not { IsVisible: true } passButton) yield break;
        var unlockedPrizes = Pass.GetUnlockedPremiumRewards();
        if (unlockedPrizes.TotalCount == 0) yield break;
        if (IsLadderHorizontal) RewardPreview.Show(passButton, unlockedPrizes.AsList());
        else RewardPreview.ShowBelow(passButton, unlockedPrizes.AsList());  // the points are above the button
    }

    /// <summary>
    /// Shows what has changed since the last look, and returns the routine that does so. It is never started twice.
    /// </summary>
    public Routine ShowUpdate()
    {
        if (updateRoutine.IsRunning) return updateRoutine;
        updateRoutine = Start(ShowProgressUpdate());
        return updateRoutine;
    }

    /// <summary>
    /// Pays everything before the animation begins, so that a player who leaves early loses nothing. Prizes that are
    /// hidden by another popup are shown when that one was closed.
    /// </summary>
    private Steps ShowProgressUpdate()
    {
        int oldPictures = Data.StoryProgressPoints;
        unseenPrizes.AddRange(Pass.PayReachedTiers());
        newPictures += Data.StoryProgressPoints - oldPictures;
        int currentPoints = Data.LastCoinAmountShown;
        if (currentPoints == seenPoints && unseenPrizes.Count == 0 && newPictures == 0) yield break;
        using var fast = new FastForward(this);
        SetPopupScreenState(SeasonPassPopupState.SeasonPass);
        if (currentPoints > seenPoints) yield return Start(FlyPointsIn(currentPoints - seenPoints));
        seenPoints = currentPoints;
        foreach (var tier in unseenPrizes.GroupBy(prize => prize.step).OrderBy(tier => tier.Key).ToArray())
        {
            yield return Start(ClimbLadder(MathF.Max(ladder.ReachedTiers, tier.Key + 1), SecondsPerTier));
            var prizeOfPass = ladder.PrizeAt(tier.Key, isPremium: true);
            // A pass that was bought late also pays for tiers that lie far below.
            if (!ladder.Bounds.Contains(prizeOfPass.Bounds)) yield return ladder.ScrollTo(prizeOfPass);
            Routine? lastOpening = null;
            foreach (var prize in tier)
                lastOpening = Start(ladder.PrizeAt(prize.step, prize.isPremium).PlayOpening());
            yield return lastOpening;
            yield return Wait.Seconds(PauseAfterPrize);
        }
        yield return Start(ClimbLadder(Pass.Tiers.GetSectionsPassed(currentPoints), SecondsPerTier));
        yield return ladder.ScrollToPlayer();
        var rewards = SeasonPassController.Sum(unseenPrizes.Select(prize => prize.rewards));
        unseenPrizes.Clear();
        if (rewards.TotalCount > 0) yield return Start(ShowOver(PopupType.Reward, rewards));
        if (newPictures > 0 && storyViewer != null)
        {
            if (!IsTutorialRunning) SetPopupScreenState(SeasonPassPopupState.Story);
            yield return Start(storyViewer.ShowNew(newPictures));
            newPictures = 0;
        }
        else whenClosed = () => SeasonPassController.OpenWardrobe(rewards);
    }

    protected override void OnLeave()
    {
        var rewards = SeasonPassController.Sum(unseenPrizes.Select(prize => prize.rewards));
        if (rewards.TotalCount > 0) whenClosed = () => SeasonPassController.OpenWardrobe(rewards);
        ShowMissedGifts(rewards);
    }

    private Steps FlyPointsIn(int points)
    {
        var gainLabel = coin.Parent!.Add(new BarLabel($"+{Numbers.Format(points)}", 56)
        {
            IgnoresLayout = true, Anchor = Place.Right, Offset = new(-30, 0),
        });
        gainLabel.GrowIn(overshoot: 2);
        bool haveAllLanded = false;
        new IconFlyAnimation(coin, Pass.Icon, 96) { stagger = .05f }.Fly(Find<BigButton>("play")!,
            Math.Clamp(points / 10, 3, 12), (landedCount, iconCount) => haveAllLanded = landedCount == iconCount);
        yield return Wait.Until(() => haveAllLanded);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        Start(FadeOutAndRemove(gainLabel));
    }

    private static Steps FadeOutAndRemove(Node label)
    {
        yield return label.Tween(.25f, t =>
        {
            label.Opacity = 1 - t;
            label.Translation = new(0, -60 * t);
        }, delay: .5f);
        label.Remove();
    }

    private Steps ClimbLadder(float to, float seconds)
    {
        float from = ladder.ReachedTiers;
        if (to <= from) yield break;
        yield return Tween(seconds, t => ShowProgress(from + (to - from) * t), Ease.InOut);
        if ((int)to > (int)from) yield return ladder.ScrollToPlayer();
    }
}
