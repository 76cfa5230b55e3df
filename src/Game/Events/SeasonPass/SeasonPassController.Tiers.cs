namespace Zimoweave;

/// <summary>What a tier pays: to everybody, or by the pass.</summary>
/// <param name="step">The tier, from 0.</param>
public sealed record SeasonPassStepReward(int step, bool isPremium, ZimoRewardsHolder rewards);

// The ladder: what is reached, what it pays, and that it pays once.
public sealed partial class SeasonPassController
{
    /// <summary>About what the tiers around pay.</summary>
    private const int CoinsForKnownLooks = 150;

    public SeasonPassTiers Tiers => new(PlayerData.TierPointsSave);
    public int CompletedTiers => Tiers.CountCompletedTiers(Points);
    /// <summary>The last tier has paid.</summary>
    public bool IsCompleted => PlayerData.BaseTiersPaid >= Tiers.Count;

    /// <summary>Reached, and not paid: to everybody, or by the pass.</summary>
    public int TiersToPay => Math.Max(CompletedTiers - PlayerData.BaseTiersPaid,
        PlayerData.SeasonPassPurchased ? CompletedTiers - PlayerData.PremiumTiersPaid : 0);

    public ZimoRewardsHolder GetBaseRewards(int tier) => GetRewards(tier, isPremium: false);
    public ZimoRewardsHolder GetPremiumRewards(int tier) => GetRewards(tier, isPremium: true);

    /// <summary>What was reached, and is still to be paid, is what it was then.</summary>
    private ZimoRewardsHolder GetRewards(int tier, bool isPremium) =>
        PlayerData.StepRewardsToGive.Find(one => one.step == tier && one.isPremium == isPremium)?.rewards
        ?? (isPremium ? Current(EventData!.Rewards.premiumRewards![tier], $"seasonpass_premium_{tier}")
            : Current(EventData!.Rewards.baseRewards![tier], $"seasonpass_base_{tier}"));

    private void SetAside(int tier, bool isPremium) =>
        PlayerData.StepRewardsToGive.Add(new(tier, isPremium, GetRewards(tier, isPremium)));

    /// <summary>Packs of the jigsaw and sweets may have taken the place of something.</summary>
    private ZimoRewardsHolder Current(ZimoRewardsHolder rewards, string rewardId) => HoldsNothingNew(rewards)
        ? new([new(Consumable.Coin, CoinsForKnownLooks)])
        : new(CurrentPrize.Of(rewardId, rewards.classicRewards)) { serializedRewards = rewards.serializedRewards };

    private bool HoldsNothingNew(ZimoRewardsHolder rewards) => rewards.AsList() is { Count: > 0 } all
        && all.TrueForAll(one => PlayerData.KnownLooks.Contains(CosmeticsSave.IdOf(one)));

    /// <summary>What the ladder shows there: also sweets that the season pays beside it.</summary>
    public List<Reward> GetShownRewards(int tier, bool isPremium) => CurrentPrize.Shown(
        GetRewards(tier, isPremium).AsList(), Called, PlayerData.version,
        GetCurrencyChangeReason(isPremium, tier));

    public override IEnumerable<Reward> ToBeWon => EventData?.Rewards is { } all
        ? all.baseRewards!.Concat(all.premiumRewards!).SelectMany(tier => tier.AsList()) : [];

    public ZimoRewardsHolder GetAllPremiumRewards() => Sum(Enumerable.Range(0, Tiers.Count).Select(GetPremiumRewards));
    /// <summary>What the pass would bring at once.</summary>
    public ZimoRewardsHolder GetUnlockedPremiumRewards() =>
        Sum(Enumerable.Range(0, CompletedTiers).Select(GetPremiumRewards));

    public static ZimoRewardsHolder Sum(IEnumerable<ZimoRewardsHolder> all)
    {
        var sum = new ZimoRewardsHolder();
        foreach (var one in all) sum.AddHolder(one);
        return sum;
    }

    /// <summary>
    /// Pays all that was reached, and says what that was. A prize may hold points and lead to the next tier.
    /// </summary>
    public List<SeasonPassStepReward> GiveEarnedCheckpointRewards()
    {
        List<SeasonPassStepReward> paid = [];
        using var together = SaveSystem.Hold(this, "tiers of the season");
        while (TiersToPay > 0)                                              // points among the prizes lead to more
        {
            while (PlayerData.BaseTiersPaid < CompletedTiers)
                paid.Add(Give(PlayerData.BaseTiersPaid++, isPremium: false));
            paid.AddRange(GiveUnlockedPremiumRewards());
        }
        if (paid.Count == 0) return paid;
        PlayerData.StepRewardsToGive.Clear();
        PlayerData.Save();
        return paid;
    }

    /// <summary>The same of what the pass adds alone: whoever buys it has that at once.</summary>
    public List<SeasonPassStepReward> GiveUnlockedPremiumRewards()
    {
        List<SeasonPassStepReward> paid = [];
        using var together = SaveSystem.Hold(this, "prizes of the pass");
        while (PlayerData.SeasonPassPurchased && PlayerData.PremiumTiersPaid < CompletedTiers)
            paid.Add(Give(PlayerData.PremiumTiersPaid++, isPremium: true));
        if (paid.Count == 0) return paid;
        PlayerData.StepRewardsToGive.RemoveAll(one => one.isPremium);
        PlayerData.Save();
        return paid;
    }

    private SeasonPassStepReward Give(int step, bool isPremium)
    {
        var rewards = GetRewards(step, isPremium);
        var given = SeasonalCollectionEventRewardFeed.Instance.Pay(rewards.classicRewards,
            () => Player.Currencies.Increase(rewards, GetCurrencyChangeReason(isPremium, step), "SeasonPass",
                AnalyticGroupUsageType.UseCurrentGroup, false, Called, PlayerData.version));
        return new(step, isPremium, new(given) { serializedRewards = rewards.serializedRewards });
    }

    /// <summary>The same for the ladder, which shows them now.</summary>
    public List<SeasonPassStepReward> PayAndRemember()
    {
        using var together = SaveSystem.Hold(this, "tiers are shown");
        var paid = GiveEarnedCheckpointRewards();
        if (PlayerData.LastCoinAmountShown == Points) return paid;
        PlayerData.LastCoinAmountShown = Points;
        PlayerData.Save();
        return paid;
    }

    /// <param name="step">Of the tier, from 0.</param>
    public string GetCurrencyChangeReason(bool premium, int step) => "reward_season_pass"
        + (premium ? "_premium" : PlayerData.InPlayerAheadCategory ? "_powerful" : "_regular") + "_step_" + step;

    // ---- who is far ahead gets there in dearer steps
    private int AheadFrom
    {
        get
        {
            var (days, begin) = (EventData!.PlayerAheadTiers, EventData.CustomConditions!.DateStart);
            return days[Math.Clamp((Now - begin).Days, 0, days.Count - 1)];
        }
    }

    public bool IsPlayerAhead => Points >= AheadFrom;

    /// <summary>A tier was reached: the next may cost double, by the points since the last look.</summary>
    private void MakeNextDearer(int tier)
    {
        int seen = PlayerData.LastCoinAmountShown, next = tier + 1;
        int way = seen + Tiers.PointsBefore(next) - Tiers.PointsBefore(Tiers.CountCompletedTiers(seen));
        if (next < Tiers.Count && !EventData!.SegmentationKillSwitch && way >= AheadFrom)
            PlayerData.TierPointsSave[next] = 2 * EventData.RewardTierPointsNeeded[next];
    }

    /// <summary>
    /// The server may have more tiers now than when the season began, or fewer. With the switch none costs more than
    /// double.
    /// </summary>
    private void KeepTiersPayable()
    {
        var (mine, usual) = (PlayerData.TierPointsSave, EventData!.RewardTierPointsNeeded);
        PlayerData.TierPointsSave = [.. usual.Select((cost, tier) => tier >= mine.Count ? cost
            : EventData.SegmentationKillSwitch ? Math.Min(mine[tier], 2 * cost) : mine[tier])];
    }
}
