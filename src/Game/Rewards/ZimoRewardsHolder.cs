namespace Zimoweave;

/// <summary>The game's bundle of rewards, with the texts that the reward popup shows.</summary>
public sealed class ZimoRewardsHolder : RewardsHolder<Reward, Consumable>
{
    public ZimoRewardsHolder() { }
    public ZimoRewardsHolder(IEnumerable<Reward> rewards) : base(rewards) { }

    /// <summary>
    /// Returns a bundle in which rewards of the same kind are added up, so that fewer tiles are needed.
    /// </summary>
    public static ZimoRewardsHolder Combine(IEnumerable<Reward> rewards)
    {
        var bundle = new ZimoRewardsHolder();
        foreach (var reward in rewards) bundle.AddClassicReward(reward);
        return bundle;
    }

    // The text of a cosmetic or a timed booster says what it is. Adding up such rewards would lose the text, and the
    // player would get nothing.
    protected override bool CanMerge(Reward reward)
    {
        bool isDescribedByText = reward.descriptionData != "" && reward.type
            is Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TimeLimitedBooster;
        return !isDescribedByText && base.CanMerge(reward);
    }

    /// <summary>
    /// Returns all rewards as one list, for showing them. Rewards that a text describes have the amount 1.
    /// </summary>
    public List<Reward> AsList() =>
        [.. classicRewards, .. serializedRewards.Select(reward => new Reward(reward.Key, 1, reward.Value))];

    /// <summary>
    /// Returns the texts to show beside each reward, in the order of the bundle. The number is always 0.
    /// </summary>
    public List<(Consumable Type, (int Number, List<string>? Texts) Info)> GetUITexts() =>
    [
        .. classicRewards.Select(r => (r.type, (0, (List<string>?)[r.amount.ToString(), r.descriptionData]))),
        .. serializedRewards.Select((r, i) => (r.Key, GetSerializedRewardUIInfo(i))),
    ];

    public (int Number, List<string>? Texts) GetSerializedRewardUIInfo(int index) => serializedRewards[index] switch
    {
        (Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TrialCosmetic, var text) => (0, [text]),
        _ => (0, null),
    };

    public bool ContainsCosmeticTile() => HasSerialized(Consumable.CosmeticTile);
    public bool ContainsCosmeticBackground() => HasSerialized(Consumable.CosmeticBackground);
    public bool ContainsCosmeticStoryTicket() => HasSerialized(Consumable.StoryPictureTicket);
    public bool ContainsCosmeticAvatar() => HasSerialized(Consumable.Avatar);
}
