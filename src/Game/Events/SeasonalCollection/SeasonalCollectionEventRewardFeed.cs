namespace Zimoweave;

/// <summary>
/// Remembers how many sweets were just given. The popup that shows the prize needs this, because the prize's own list
/// may contain another number.
/// </summary>
public sealed class SeasonalCollectionEventRewardFeed
{
    /// <summary>The seconds until a payout is forgotten, if no popup has shown it.</summary>
    private const float StaysFreshForSeconds = 10;
    private int? grantedTokens;
    /// <summary>The time of the last payout, in seconds since the start of the game.</summary>
    private double grantedAt;

    public static SeasonalCollectionEventRewardFeed Instance => App.Get<SeasonalCollectionEventRewardFeed>();

    private int? RecentTokens => App.Current.RealTime - grantedAt > StaysFreshForSeconds ? null : grantedTokens;

    /// <summary>Records sweets that were just given, or 0 if there were none after all.</summary>
    public void Granted(int amount)
    {
        grantedTokens = (RecentTokens ?? 0) + amount;
        grantedAt = App.Current.RealTime;
    }

    /// <summary>Forgets the sweets, because the player has already seen them elsewhere.</summary>
    public void Forget() => grantedTokens = null;

    /// <summary>
    /// Pays, and returns the rewards as they were really given. The caller must show them, because no other popup does.
    /// </summary>
    public List<Reward> Pay(List<Reward> rewards, Action pay)
    {
        int? earlierTokens = RecentTokens;
        Forget();
        try
        {
            pay();
            return Correct(rewards);
        }
        // Sweets that were given before this payment still have to be shown by their own popup.
        finally { grantedTokens = earlierTokens; }
    }

    /// <summary>
    /// Returns the same rewards with the number of sweets that were really given. That number is used only once.
    /// </summary>
    public RewardParam Correct(RewardParam shown) => shown with
    {
        rewards = new(Correct(shown.rewards.classicRewards)) { serializedRewards = shown.rewards.serializedRewards },
    };

    private List<Reward> Correct(List<Reward> rewards)
    {
        var recentTokens = RecentTokens;
        Forget();
        if (recentTokens is not { } amount) return rewards;
        var corrected = rewards.FindAll(reward => reward.type != Consumable.CollectionToken);
        if (amount > 0) corrected.Add(new(Consumable.CollectionToken, amount));
        return corrected;
    }
}
