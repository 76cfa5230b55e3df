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
