namespace Zimoweave;

// Shows what has changed since the last look: coins fly in, the bar fills tier by tier, and the prizes open.
public sealed partial class SeasonPassPopup
{
    private const float PerTier = .55f, Admired = .18f;

    private Routine? news;
    private SeasonPassTutorial? tutorial;
    /// <summary>Prizes that were already paid, but are still to be shown on the ladder.</summary>
    private readonly List<SeasonPassStepReward> unseen = [];
    private int seenPoints, newPictures;
    /// <summary>The prize whose lock opens visibly, because the player has just bought the pass.</summary>
    private SeasonPassRewardsSegment? toUnlock;

    public override IEnumerable<Reward> UnshownRewards => unseen.SelectMany(tier => tier.rewards.classicRewards);

    protected override bool ClosesForSync => news is not { Ended: false } && tutorial is not { Ended: false };

    /// <summary>Shows the ladder as the player saw it last.</summary>
    private void ShowLastSeenState()
    {
        ShowPrizes();
        ShowProgress(Pass.Tiers.GetSectionsPassed(seenPoints = Data.LastCoinAmountShown));
        ShowHeadings();
    }

    private void ShowPrizes()
    {
        for (int tier = 0; tier < Pass.Tiers.Count; tier++)
        {
            ladder.Prize(tier, false).IsTaken = tier < Data.BaseTiersPaid && IsSeen(tier, false);
            ladder.Prize(tier, true).IsTaken = tier < Data.PremiumTiersPaid && IsSeen(tier, true);
        }

        bool IsSeen(int tier, bool isPremium) => !unseen.Exists(one => one.step == tier && one.isPremium == isPremium);
    }

    private void ShowProgress(float reached)
    {
        var tiers = Pass.Tiers;
        ladder.Reached = reached;
        int tier = Math.Min((int)reached, tiers.Count - 1), cost = tiers.Costs.ElementAtOrDefault(tier);
        float part = reached - tier;
        bar.SetProgres(part);
        progressText.Text = reached >= tiers.Count ? ""
            : $"{Numbers.Format((int)MathF.Round(part * cost))}/{Numbers.Format(cost)}";
    }

    /// <summary>
    /// Runs when the popup opens, and again when the quests, the offer or a prize above it were closed.
    /// </summary>
    public override void Open()
    {
        base.Open();
        bool isPassNew = Data.SeasonPassPurchased && headings.Find<BigButton>("pass") != null;
        ShowHeadings();
        questWaits.Active = Player.DailyQuests.HasAnyCompletedUnclaimedQuest;
        adButton.Active &= Pass.HasVideoAd;  // a quest may have brought the last points
        if (news is not { Ended: false }) ShowPrizes();
        if (isPassNew && ladder.Reached < Pass.Tiers.Count) toUnlock = ladder.Prize((int)ladder.Reached, true);
        toUnlock?.IsAhead = true;
        whenOpened = () =>
        {
            toUnlock?.Unlock();
            toUnlock = null;
            if (tutorial is not { Ended: false } && SeasonPassTutorial.IsDue())
            {
                canBeClosed = false;
                tutorial = Add(new SeasonPassTutorial(this));
            }
            if (tutorial is not { Ended: false } && news is not { Ended: false }) Start(ShowUpdateAndOffer());
        };
    }

    /// <summary>Allows closing the popup, because the tutorial is over.</summary>
    internal void AllowClosing() => canBeClosed = true;

    /// <summary>
    /// Goes back to the ladder and to the player's tier when another popup above this one was closed.
    /// </summary>
    protected override void OnFocus()
    {
        if (tutorial is { Ended: false }) return;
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
        if (Data.SeasonPassPurchased || headings.Find<BigButton>("pass") is not { IsVisible: true } pass) yield break;
        if (Pass.GetUnlockedPremiumRewards() is not { TotalCount: > 0 } waiting) yield break;
        if (IsLadderHorizontal) RewardPreview.Show(pass, waiting.AsList());
        else RewardPreview.ShowBelow(pass, waiting.AsList());                  // the points are above the button
    }

    /// <summary>
    /// Shows what has changed since the last look, and returns the routine that does so. It is never started twice.
    /// </summary>
    public Routine ShowUpdate() => news is { Ended: false } ? news : news = Start(ShowProgressUpdate());

    /// <summary>
    /// Pays everything before the animation begins, so that a player who leaves early loses nothing. Prizes that are
    /// hidden by another popup are shown when that one was closed.
    /// </summary>
    private Steps ShowProgressUpdate()
    {
        newPictures -= Data.StoryProgressPoints;
        unseen.AddRange(Pass.PayReachedTiers());
        newPictures += Data.StoryProgressPoints;
        int now = Data.LastCoinAmountShown;
        if (now == seenPoints && unseen.Count == 0 && newPictures == 0) yield break;
        using var haste = new FastForward(this);
        SetPopupScreenState(SeasonPassPopupState.SeasonPass);
        if (now > seenPoints) yield return Start(FlyIn(now - seenPoints));
        seenPoints = now;
        foreach (var tier in unseen.GroupBy(one => one.step).OrderBy(tier => tier.Key).ToArray())
        {
            yield return Start(Climb(MathF.Max(ladder.Reached, tier.Key + 1), PerTier));
            Routine? last = null;
            foreach (var prize in tier)
                last = Start(ladder.Prize(prize.step, prize.isPremium).PlayOpening());
            yield return last;
            yield return Wait.Seconds(Admired);
        }
        yield return Start(Climb(Pass.Tiers.GetSectionsPassed(now), PerTier));
        var rewards = SeasonPassController.Sum(unseen.Select(tier => tier.rewards));
        unseen.Clear();
        if (rewards.TotalCount > 0) yield return Start(ShowOver(PopupType.Reward, rewards));
        if (newPictures > 0 && story != null)
        {
            if (tutorial is not { Ended: false }) SetPopupScreenState(SeasonPassPopupState.Story);
            yield return Start(story.ShowNew(newPictures));
            newPictures = 0;
        }
        else whenClosed = () => SeasonPassController.OpenWardrobe(rewards);
    }

    protected override void OnLeave()
    {
        var rewards = SeasonPassController.Sum(unseen.Select(tier => tier.rewards));
        if (rewards.TotalCount > 0) whenClosed = () => SeasonPassController.OpenWardrobe(rewards);
        ShowMissedGifts(rewards);
    }

    private Steps FlyIn(int points)
    {
        var sum = coin.Parent!.Add(new BarLabel($"+{Numbers.Format(points)}", 56)
        {
            Loose = true, Anchor = Place.Right, Offset = new(-30, 0),
        });
        sum.Tween(.3f, t => sum.Scale = t, Ease.Back(2));
        bool isThere = false;
        new IconFlyAnimation(coin, Pass.Icon, 96) { stagger = .05f }.Fly(Find<BigButton>("play")!,
            Math.Clamp(points / 10, 3, 12), (landed, all) => isThere = landed == all);
        yield return Wait.Until(() => isThere);
        AudioManager.Instance.PlaySound(AudioType.HotStreak_ProgressBarFill);
        Start(Vanish(sum));
    }

    private static Steps Vanish(Node sum)
    {
        yield return sum.Tween(.25f, t => (sum.Opacity, sum.Translation) = (1 - t, new(0, -60 * t)), delay: .5f);
        sum.Remove();
    }

    private Steps Climb(float to, float seconds)
    {
        float from = ladder.Reached;
        if (to <= from) yield break;
        yield return Tween(seconds, t => ShowProgress(from + (to - from) * t), Ease.InOut);
        if ((int)to > (int)from) yield return ladder.ScrollToPlayer();
    }
}
