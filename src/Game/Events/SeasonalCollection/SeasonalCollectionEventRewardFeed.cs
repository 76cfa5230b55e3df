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

    /// <summary>
    /// Pays, and returns the rewards as they were really given. The caller shows them: no other popup does.
    /// </summary>
    public List<Reward> Pay(List<Reward> rewards, Action pay)
    {
        int? others = Fresh;
        Forget();
        try
        {
            pay();
            return Correct(rewards);
        }
        finally { tokens = others; }
    }

    /// <summary>The same with what was really given. It is said once.</summary>
    public RewardParam Correct(RewardParam shown) => shown with
    {
        rewards = new(Correct(shown.rewards.classicRewards)) { serializedRewards = shown.rewards.serializedRewards },
    };

    private List<Reward> Correct(List<Reward> listed)
    {
        var given = Fresh;
        Forget();
        if (given is not { } amount) return listed;
        List<Reward> corrected = listed.FindAll(reward => reward.type != Consumable.CollectionToken);
        if (amount > 0) corrected.Add(new(Consumable.CollectionToken, amount));
        return corrected;
    }
}
