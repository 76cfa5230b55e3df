namespace Zimoweave;

/// <summary>
/// Adds jigsaw packs to reward lists while the jigsaw event runs, and removes them afterwards. A list that has already
/// been changed isn't changed again.
/// </summary>
public static class PackRewards
{
    private static bool IsJigsaw(Reward reward) =>
        reward.type is >= Consumable.jigsaw_pack_common and <= Consumable.jigsaw_joker;

    /// <summary>Changes the list, and returns the rewards in it that belong to the jigsaw.</summary>
    public static List<Reward> GetJigsawBonus(string rewardId, List<Reward>? rewards,
        IEnumerable<PackRewardsPlacement>? rules, bool isRunning)
    {
        if (rewards == null || rules?.FirstOrDefault(rule => rule.Includes(rewardId)) is not { } rule) return [];
        bool isChanged = rewards.Exists(IsJigsaw);
        if (isRunning && !isChanged) rule.Apply(rewards);
        if (!isRunning && isChanged) rule.Undo(rewards);
        return isRunning ? rewards.FindAll(IsJigsaw) : [];
    }

    /// <summary>
    /// Adds the tokens of the collection event to a list while that event runs, and removes them afterwards. Their
    /// amount is the rule's, times a multiplier.
    /// </summary>
    public static void GetCollectionBonus(string rewardId, List<Reward>? rewards,
        IEnumerable<PackRewardsPlacement>? rules, bool isRunning, int multiplier)
    {
        if (rewards == null || rules?.FirstOrDefault(rule => rule.Includes(rewardId)) is not { } rule) return;
        bool isChanged = rewards.Exists(reward => reward.type == Consumable.CollectionToken);
        if (isRunning && !isChanged) rule.Apply(rewards);
        if (isRunning || isChanged) SetCandyAmount(rewards, rule, isRunning ? multiplier : 1);
        if (!isRunning && isChanged) rule.Undo(rewards);  // finds the tokens by the rule's amount, set above
    }

    /// <summary>Sets the amount of the tokens of the collection event.</summary>
    private static void SetCandyAmount(List<Reward> rewards, PackRewardsPlacement rule, int multiplier)
    {
        int index = rewards.FindIndex(reward => reward.type == Consumable.CollectionToken);
        var added = rule.addRewards?.Find(addition => addition.rewardType == Consumable.CollectionToken);
        if (index >= 0 && added is { amount: > 0 })
            rewards[index] = new Reward(Consumable.CollectionToken, added.amount * multiplier,
                rewards[index].descriptionData);
    }
}
