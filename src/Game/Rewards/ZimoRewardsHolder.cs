namespace Zimoweave;

/// <summary>The game's bundle of rewards, with the texts that the reward popup shows.</summary>
public sealed class ZimoRewardsHolder : RewardsHolder<Reward, Consumable>
{
    public ZimoRewardsHolder() { }
    public ZimoRewardsHolder(IEnumerable<Reward> rewards) : base(rewards) { }

    /// <summary>What is alike stands together: a heap of gifts needs few tiles.</summary>
    public static ZimoRewardsHolder Together(IEnumerable<Reward> rewards)
    {
        var all = new ZimoRewardsHolder();
        foreach (var reward in rewards) all.AddClassicReward(reward);
        return all;
    }

    // A cosmetic or a timed booster is what its text says: merged, the player would get nothing.
    protected override bool CanMerge(Reward reward) => base.CanMerge(reward) && !(reward.descriptionData != "" &&
        reward.type is Consumable.CosmeticTile or Consumable.CosmeticBackground or Consumable.TimeLimitedBooster);

    /// <summary>For lists that show rewards: what a text describes is one of its kind.</summary>
    public List<Reward> AsList() =>
        [.. classicRewards, .. serializedRewards.Select(reward => new Reward(reward.Key, 1, reward.Value))];

    /// <summary>What to write beside each reward, in the order of the bundle.</summary>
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
