namespace Zimoweave;

/// <summary>
/// Sweets that have just been given, for the popup that shows the prize beside which they came: it may have listed
/// others.
/// </summary>
public sealed class SeasonalCollectionEventRewardFeed
{
    private const float StaysFreshForSeconds = 10;
    private int? tokens;
    private double grantedAt;

    public static SeasonalCollectionEventRewardFeed Instance => App.One<SeasonalCollectionEventRewardFeed>();

    private int? Fresh => App.Current.RealTime - grantedAt > StaysFreshForSeconds ? null : tokens;

    /// <summary>Also that there were none after all.</summary>
    public void Granted(int amount) => (tokens, grantedAt) = ((Fresh ?? 0) + amount, App.Current.RealTime);

    /// <summary>The player has seen them elsewhere.</summary>
    public void Forget() => tokens = null;

    /// <summary>The same with what was really given. It is said once.</summary>
    public RewardParam Correct(RewardParam shown)
    {
        var given = Fresh;
        Forget();
        if (given is not { } amount) return shown;
        var (plain, others) = (shown.rewards.classicRewards, shown.rewards.serializedRewards);
        List<Reward> corrected = plain.FindAll(reward => reward.type != Consumable.CollectionToken);
        if (amount > 0) corrected.Add(new(Consumable.CollectionToken, amount));
        return shown with { rewards = new(corrected) { serializedRewards = others } };
    }
}
