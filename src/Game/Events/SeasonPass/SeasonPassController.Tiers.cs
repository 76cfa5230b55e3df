namespace Zimoweave;

/// <summary>The prize of a tier, either for everybody or for players with the pass.</summary>
/// <param name="step">The number of the tier, counted from 0.</param>
public sealed record SeasonPassStepReward(int step, bool isPremium, ZimoRewardsHolder rewards);

// The ladder of tiers: which ones are reached, what they pay, and that they pay only once. In some names a tier is
// called a step or a checkpoint.
public sealed partial class SeasonPassController
{
    /// <summary>
    /// The coins that a tier pays if the player already owns the looks in it. About as much as the neighbouring tiers
    /// pay.
    /// </summary>
    private const int CoinsForKnownLooks = 150;

    public SeasonPassTiers Tiers => new(PlayerData.TierPointsSave);
    public int CompletedTiers => Tiers.CountCompletedTiers(Points);
    /// <summary>True if the last tier was paid.</summary>
    public bool IsCompleted => PlayerData.BaseTiersPaid >= Tiers.Count;

    /// <summary>
    /// The number of tiers that were reached but not paid yet. The prizes for everybody and those of the pass are
    /// counted apart, and the higher number is taken.
    /// </summary>
    public int TiersToPay => Math.Max(CompletedTiers - PlayerData.BaseTiersPaid,
        PlayerData.SeasonPassPurchased ? CompletedTiers - PlayerData.PremiumTiersPaid : 0);

    public ZimoRewardsHolder GetBaseRewards(int tier) => GetRewards(tier, isPremium: false);
    public ZimoRewardsHolder GetPremiumRewards(int tier) => GetRewards(tier, isPremium: true);

    /// <summary>
    /// Returns the prize of a tier. If the tier was reached and is still to be paid, the prize stays as it was at that
    /// moment.
    /// </summary>
    private ZimoRewardsHolder GetRewards(int tier, bool isPremium)
    {
        var queued = PlayerData.StepRewardsToGive.Find(reward => reward.step == tier && reward.isPremium == isPremium);
        if (queued?.rewards is { } rewards) return rewards;
        return isPremium ? GetCurrentPrize(EventData!.Rewards.premiumRewards![tier], $"seasonpass_premium_{tier}")
            : GetCurrentPrize(EventData!.Rewards.baseRewards![tier], $"seasonpass_base_{tier}");
    }

    private void QueueReward(int tier, bool isPremium) =>
        PlayerData.StepRewardsToGive.Add(new(tier, isPremium, GetRewards(tier, isPremium)));

    /// <summary>
    /// Returns the prize as it is now. Jigsaw packs and sweets may replace some of its rewards, and coins replace looks
    /// that the player already owns.
    /// </summary>
    private ZimoRewardsHolder GetCurrentPrize(ZimoRewardsHolder rewards, string rewardId)
    {
        if (HoldsNothingNew(rewards)) return new([new(Consumable.Coin, CoinsForKnownLooks)]);
        return new(CurrentPrize.Of(rewardId, rewards.classicRewards)) { serializedRewards = rewards.serializedRewards };
    }

    private bool HoldsNothingNew(ZimoRewardsHolder rewards) => rewards.AsList() is { Count: > 0 } all
        && all.TrueForAll(reward => PlayerData.KnownLooks.Contains(CosmeticsSave.IdOf(reward)));

    /// <summary>
    /// Returns the prize as the ladder shows it, together with the sweets that the seasonal collection adds to it.
    /// </summary>
    public List<Reward> GetShownRewards(int tier, bool isPremium) =>
        WithExtras(GetRewards(tier, isPremium).AsList(), GetCurrencyChangeReason(isPremium, tier));

    public override IEnumerable<Reward> PossibleRewards => EventData?.Rewards is { } all
        ? all.baseRewards!.Concat(all.premiumRewards!).SelectMany(tier => tier.AsList()) : [];

    public ZimoRewardsHolder GetAllPremiumRewards() => Sum(Enumerable.Range(0, Tiers.Count).Select(GetPremiumRewards));
    /// <summary>Returns the prizes that the pass would bring at once.</summary>
    public ZimoRewardsHolder GetUnlockedPremiumRewards() =>
        Sum(Enumerable.Range(0, CompletedTiers).Select(GetPremiumRewards));

    public static ZimoRewardsHolder Sum(IEnumerable<ZimoRewardsHolder> holders)
    {
        var sum = new ZimoRewardsHolder();
        foreach (var rewards in holders) sum.AddHolder(rewards);
        return sum;
    }

    /// <summary>
    /// Pays everything that was reached, and returns it. Called directly when the season ends; while it runs, <see
    /// cref="PayReachedTiers"/> calls it. A prize may contain points and so lead to the next tier.
    /// </summary>
    public List<SeasonPassStepReward> GiveEarnedCheckpointRewards()
    {
        List<SeasonPassStepReward> paid = [];
        using var savingDelay = SaveSystem.DelaySaving(this, "tiers of the season");
        while (TiersToPay > 0)
        {
            while (PlayerData.BaseTiersPaid < CompletedTiers)
            {
                int tier = PlayerData.BaseTiersPaid;
                PlayerData.BaseTiersPaid++;
                paid.Add(PayTier(tier, isPremium: false));
            }
            paid.AddRange(GiveUnlockedPremiumRewards());
        }
        if (paid.Count == 0) return paid;
        PlayerData.StepRewardsToGive.Clear();
        PlayerData.Save();
        return paid;
    }

    /// <summary>
    /// Pays only the pass's prizes for the reached tiers, and returns them. Players get these as soon as they buy the
    /// pass.
    /// </summary>
    public List<SeasonPassStepReward> GiveUnlockedPremiumRewards()
    {
        List<SeasonPassStepReward> paid = [];
        using var savingDelay = SaveSystem.DelaySaving(this, "prizes of the pass");
        while (PlayerData.SeasonPassPurchased && PlayerData.PremiumTiersPaid < CompletedTiers)
        {
            int tier = PlayerData.PremiumTiersPaid;
            PlayerData.PremiumTiersPaid++;
            paid.Add(PayTier(tier, isPremium: true));
        }
        if (paid.Count == 0) return paid;
        PlayerData.StepRewardsToGive.RemoveAll(reward => reward.isPremium);
        PlayerData.Save();
        return paid;
    }

    private SeasonPassStepReward PayTier(int tier, bool isPremium)
    {
        var rewards = GetRewards(tier, isPremium);
        var givenRewards = SeasonalCollectionEventRewardFeed.Instance.Pay(rewards.classicRewards,
            () => Player.Currencies.Increase(rewards, GetCurrencyChangeReason(isPremium, tier), "SeasonPass",
                AnalyticGroupUsageType.UseCurrentGroup, false, EventId, PlayerData.version));
        return new(tier, isPremium, new(givenRewards) { serializedRewards = rewards.serializedRewards });
    }

    /// <summary>
    /// Pays everything that was reached, and saves that the ladder shows the current points. Called when the player
    /// looks at the ladder.
    /// </summary>
    public List<SeasonPassStepReward> PayReachedTiers()
    {
        using var savingDelay = SaveSystem.DelaySaving(this, "tiers are shown");
        var paid = GiveEarnedCheckpointRewards();
        if (PlayerData.LastCoinAmountShown == Points) return paid;
        PlayerData.LastCoinAmountShown = Points;
        PlayerData.Save();
        return paid;
    }

    /// <param name="tier">The number of the tier, counted from 0.</param>
    public string GetCurrencyChangeReason(bool isPremium, int tier)
    {
        string category = PlayerData.InPlayerAheadCategory ? "powerful" : "regular";
        if (isPremium) category = "premium";
        return $"reward_season_pass_{category}_step_{tier}";
    }

    // ---- tiers cost more for players who are far ahead
    private int AheadThreshold
    {
        get
        {
            var thresholds = EventData!.PlayerAheadTiers;
            int day = (Now - EventData.CustomConditions!.DateStart).Days;
            return thresholds[Math.Clamp(day, 0, thresholds.Count - 1)];
        }
    }

    public bool IsPlayerAhead => Points >= AheadThreshold;

    /// <summary>
    /// Doubles the price of the tier after this one for a player who is far ahead, so that the tiers last longer. What
    /// counts are the points that the ladder showed last, and the prices of the tiers that were reached since then.
    /// Example: each tier costs 100 points, and today's threshold is 200. When the player reaches the second tier, the
    /// third one costs 200.
    /// </summary>
    private void DoubleNextCost(int tier)
    {
        int nextTier = tier + 1;
        int seenPoints = PlayerData.LastCoinAmountShown, seenTiers = Tiers.CountCompletedTiers(seenPoints);
        int countedPoints = seenPoints + Tiers.PointsBefore(nextTier) - Tiers.PointsBefore(seenTiers);
        if (nextTier < Tiers.Count && !EventData!.SegmentationKillSwitch && countedPoints >= AheadThreshold)
            PlayerData.TierPointsSave[nextTier] = 2 * EventData.RewardTierPointsNeeded[nextTier];
    }

    /// <summary>
    /// Adapts the prices of the tiers, because the server may have changed their number since the season began. The
    /// player's old prices stay. If the server has lowered the usual price, an old one can be more than double; the
    /// kill switch limits it to double.
    /// </summary>
    private void AdaptTierCosts()
    {
        var savedCosts = PlayerData.TierPointsSave;
        bool isLimited = EventData!.SegmentationKillSwitch;
        PlayerData.TierPointsSave = [.. EventData.RewardTierPointsNeeded.Select(AdaptCost)];

        int AdaptCost(int usualCost, int tier)
        {
            if (tier >= savedCosts.Count) return usualCost;
            return isLimited ? Math.Min(savedCosts[tier], 2 * usualCost) : savedCosts[tier];
        }
    }
}
