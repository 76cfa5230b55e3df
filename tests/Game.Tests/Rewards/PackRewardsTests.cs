/// <summary>
/// Checks how a placement rule swaps part of a reward list for event rewards. Both bonus methods
/// change the list they are given, so the tests pass the same list again and again and read it
/// after each call. A call with isRunning false has to bring back the amounts from before the swap.
/// </summary>
public class PackRewardsTests
{
    /// <summary>
    /// For 500 coins and 20 energy the rule takes all the coins, halves the energy to 10, and adds
    /// one pack and three tokens.
    /// </summary>
    private static readonly PackRewardsPlacement rule = new()
    {
        rewardIds = ["quest_master"],
        removeRewards = [new() { rewardType = Consumable.Coin, amount = 500 },
            new() { rewardType = Consumable.Energy, multiplier = .5f }],
        addRewards = [new() { rewardType = Consumable.jigsaw_pack_common, amount = 1 },
            new() { rewardType = Consumable.CollectionToken, amount = 3 }],
    };

    /// <summary>
    /// Sorting by the enum's number makes the text independent of the order in the list.
    /// </summary>
    private static string Format(IEnumerable<Reward> rewards) =>
        string.Join(", ", rewards.Order(Comparer<Reward>.Create((a, b) => a.type - b.type)));

    [Fact]
    public void Jigsaw_packs_replace_part_of_the_rewards_only_while_the_event_runs()
    {
        List<Reward> rewards = [new(Consumable.Coin, 500), new(Consumable.Energy, 20)];
        Assert.Equal("1x jigsaw_pack_common",
            Format(PackRewards.GetJigsawBonus("quest_master", rewards, [rule], isRunning: true)));
        // A repeated call must not apply the rule twice, or the energy would fall from 10 to 5.
        Assert.Equal("1x jigsaw_pack_common",
            Format(PackRewards.GetJigsawBonus("quest_master", rewards, [rule], isRunning: true)));
        Assert.Equal("10x Energy, 1x jigsaw_pack_common, 3x CollectionToken", Format(rewards));
        Assert.Empty(PackRewards.GetJigsawBonus("quest_master", rewards, [rule], isRunning: false));
        Assert.Equal("20x Energy, 500x Coin", Format(rewards));
    }

    [Fact]
    public void Collection_tokens_are_doubled_while_the_multiplier_is_active()
    {
        List<Reward> rewards = [new(Consumable.Coin, 500)];
        PackRewards.GetCollectionBonus("quest_master", rewards, [rule], isRunning: true, multiplier: 2);
        // The rule's 3 tokens times the multiplier 2 give 6.
        Assert.Contains(new Reward(Consumable.CollectionToken, 6), rewards);
        PackRewards.GetCollectionBonus("quest_master", rewards, [rule], isRunning: false, multiplier: 1);
        Assert.Equal("500x Coin", Format(rewards));
        // No rule names this id, so the list stays as it is even with a running event.
        PackRewards.GetCollectionBonus("another", rewards, [rule], isRunning: true, multiplier: 2);
        Assert.Equal("500x Coin", Format(rewards));
    }
}
