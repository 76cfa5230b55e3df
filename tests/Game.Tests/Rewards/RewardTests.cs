/*
 * Checks the JSON form of a single reward and the way ZimoRewardsHolder collects many. The holder
 * keeps plain rewards in classicRewards and those with a payload in serializedRewards, and both
 * must survive being written and read.
 */
using Newtonsoft.Json;

public class RewardTests
{
    [Fact]
    public void A_reward_can_be_read_from_the_servers_JSON()
    {
        // The type is accepted as a quoted number but written as a bare one, and a missing
        // description becomes an empty text instead of null.
        var energy = JsonConvert.DeserializeObject<Reward>("""{"type":"1","amount":10}""");
        Assert.Equal((Consumable.Energy, 10, ""), (energy.type, energy.amount, energy.descriptionData));
        Assert.Equal("""{"type":1,"amount":10,"descriptionData":""}""", JsonConvert.SerializeObject(energy));
        Assert.Equal("3x jigsaw_pack_rare", new Reward(Consumable.jigsaw_pack_rare, 3).ToString());
    }

    [Fact]
    public void A_rewards_holder_merges_amounts_but_keeps_unique_rewards_apart()
    {
        var holder = new ZimoRewardsHolder();
        Reward[] rewards =
        [
            new(Consumable.Coin, 100), new(Consumable.BoosterShovel, 2), new(Consumable.Avatar, 5),
            new(Consumable.Avatar, 5), new(Consumable.TimeLimitedBooster, 1, "a"),
            new(Consumable.TimeLimitedBooster, 1, "b"), new(Consumable.Coin, 50),
        ];
        // Coins merge to 100 + 50 = 150 and stand at the end, where the second coin reward was.
        // The two equal avatars stay separate instead of becoming 10.
        holder.AddHolder(new ZimoRewardsHolder(rewards));
        holder.AddSerializedReward(Consumable.CosmeticBackground, "ZuzaZovav");
        holder.AddSerializedReward(Consumable.TrialCosmetic,
            new TrialCosmetic(new(Consumable.CosmeticTile, "x/v1"), 3));
        // This text is no trial, so GetSerializedRewards must skip it and still return the valid
        // one.
        holder.AddSerializedReward(Consumable.TrialCosmetic, "no trial");

        Assert.Equal(["2x BoosterShovel", "5x Avatar", "5x Avatar", "1x TimeLimitedBooster", "1x TimeLimitedBooster",
            "150x Coin"],
            holder.classicRewards.Select(r => r.ToString()));
        Assert.Equal(3, holder.GetSerializedRewards<TrialCosmetic>(Consumable.TrialCosmetic).Single().remainingLevels);
        // The six classic rewards take indexes 0 to 5, so 6 is the first serialized one.
        Assert.Equal(["ZuzaZovav"], holder.GetUITexts()[6].Info.Texts);
        Assert.True(holder.ContainsRewardType(Consumable.CosmeticBackground) && !holder.ContainsCosmeticAvatar());

        var read = JsonConvert.DeserializeObject<ZimoRewardsHolder>(JsonConvert.SerializeObject(holder))!;
        Assert.Equal(holder.TotalCount, read.TotalCount);
        Assert.Empty(JsonConvert.DeserializeObject<ZimoRewardsHolder>("{}")!.serializedRewards);
    }
}
