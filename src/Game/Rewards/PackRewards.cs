namespace Zimoweave;

/// <summary>A change to one kind of reward: an amount to add or to remove, or, if the amount is 0, a factor.</summary>
public sealed class RewardReplacement
{
    public Consumable rewardType;
    public int amount;
    public float multiplier = 1;
}

/// <summary>
/// A rule that changes certain reward lists while an event runs: the event's own things replace others.
/// </summary>
public sealed class PackRewardsPlacement
{
    public List<string>? rewardIds;
    public List<RewardReplacement>? removeRewards, addRewards;

    public bool Includes(string rewardId) => rewardIds?.Contains(rewardId) == true;

    /// <summary>Changes a list while the event runs.</summary>
    public void Apply(List<Reward> rewards) => ReplaceRewards(rewards, removeRewards, addRewards, invert: false);

    /// <summary>Restores a changed list after the event.</summary>
    public void Undo(List<Reward> rewards) => ReplaceRewards(rewards, addRewards, removeRewards, invert: true);

    private static void ReplaceRewards(List<Reward> rewards, List<RewardReplacement>? remove,
        List<RewardReplacement>? add, bool invert)
    {
        foreach (var rule in remove ?? [])
        {
            int index = rewards.FindIndex(reward => reward.type == rule.rewardType);
            if (index < 0) continue;
            if (rule.amount != 0 && rewards[index].amount == rule.amount) rewards.RemoveAt(index);
            else rewards[index] = ApplyRule(rewards[index], rule, -rule.amount, invert);
        }
        foreach (var rule in add ?? [])
        {
            int index = rewards.FindIndex(reward => reward.type == rule.rewardType);
            if (index >= 0) rewards[index] = ApplyRule(rewards[index], rule, rule.amount, invert);
            else if (rule.amount >= 1) rewards.Add(new Reward(rule.rewardType, rule.amount));
        }
    }

    private static Reward ApplyRule(Reward reward, RewardReplacement rule, int increase, bool invert)
    {
        if (increase != 0) return new Reward(reward.type, reward.amount + increase);
        if (rule.multiplier == 1) return reward;
        float amount = invert ? reward.amount / rule.multiplier : reward.amount * rule.multiplier;
        return new Reward(reward.type, (int)amount);
    }
}

/// <summary>
/// Adds jigsaw packs to reward lists while the jigsaw event runs, and removes them afterwards. A list that has already
/// been changed isn't changed again.
/// </summary>
public static class PackRewards
{
    public static bool IsJigsaw(Reward reward) =>
        reward.type is >= Consumable.jigsaw_pack_common and <= Consumable.jigsaw_joker;

    /// <summary>Changes the list, and returns the rewards in it that belong to the jigsaw.</summary>
    public static List<Reward> GetJigsawBonus(string rewardId, List<Reward>? rewards,
        IEnumerable<PackRewardsPlacement>? rules, bool runs)
    {
        if (rewards == null || rules?.FirstOrDefault(rule => rule.Includes(rewardId)) is not { } rule) return [];
        bool isChanged = rewards.Exists(IsJigsaw);
        if (runs && !isChanged) rule.Apply(rewards);
        if (!runs && isChanged) rule.Undo(rewards);
        return runs ? rewards.FindAll(IsJigsaw) : [];
    }

    /// <summary>
    /// Does the same with the tokens of the collection event. Their amount is the rule's, times a multiplier.
    /// </summary>
    public static void GetCollectionBonus(string rewardId, List<Reward>? rewards,
        IEnumerable<PackRewardsPlacement>? rules, bool runs, int multiplier)
    {
        if (rewards == null || rules?.FirstOrDefault(rule => rule.Includes(rewardId)) is not { } rule) return;
        bool isChanged = rewards.Exists(reward => reward.type == Consumable.CollectionToken);
        if (runs && !isChanged) rule.Apply(rewards);
        if (runs || isChanged) SetCandyAmount(rewards, rule, runs ? multiplier : 1);
        if (!runs && isChanged) rule.Undo(rewards);
    }

    private static void SetCandyAmount(List<Reward> rewards, PackRewardsPlacement rule, int multiplier)
    {
        int index = rewards.FindIndex(reward => reward.type == Consumable.CollectionToken);
        var added = rule.addRewards?.Find(addition => addition.rewardType == Consumable.CollectionToken);
        if (index >= 0 && added is { amount: > 0 })
            rewards[index] = new Reward(Consumable.CollectionToken, added.amount * multiplier,
                rewards[index].descriptionData);
    }
}
