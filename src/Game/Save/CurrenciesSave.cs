using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The wallet: how much the player holds of everything. Every gift and every payment goes through it.</summary>
public sealed partial class CurrenciesSave : SaveData<CurrenciesSave>
{
    public Dictionary<Consumable, int> Stash = [];

    public int Get(Consumable consumable) { CheckSet(consumable); return Stash[consumable]; }
    public bool HasAny(Consumable consumable) => Get(consumable) > 0;

    /// <summary>A player who never touched a thing has none of it, but full energy.</summary>
    public void CheckSet(Consumable consumable) =>
        Stash.TryAdd(consumable, consumable == Consumable.Energy ? ConfigVariables.GetMaximumCurrency(consumable) : 0);

    /// <summary>Gives the player something. The reason and the place are for the records of what happened.</summary>
    public void Increase(Consumable consumable, int amount, string reason, string location,
        AnalyticGroupUsageType analyticGroup = AnalyticGroupUsageType.None, bool closeGroupAfterEvent = false,
        string eventName = "", int eventVersion = 0, bool isListReward = false) => ChangeValue(consumable, amount);

    public void Increase(List<Reward> rewards, string reason, string location,
        AnalyticGroupUsageType analyticGroup = AnalyticGroupUsageType.CreateNewGroup, bool closeGroupAfterEvent = true,
        string eventName = "", int eventVersion = 0)
    {
        foreach (var reward in rewards)
            Increase(reward.type, reward.amount, reason, location, AnalyticGroupUsageType.UseCurrentGroup, false,
                eventName, eventVersion, isListReward: true);
    }

    public void Increase(ZimoRewardsHolder rewards, string reason, string location,
        AnalyticGroupUsageType analyticGroup = AnalyticGroupUsageType.CreateNewGroup, bool closeGroupAfterEvent = true,
        string eventName = "", int eventVersion = 0) =>
        Increase(rewards.classicRewards, reason, location, analyticGroup, closeGroupAfterEvent, eventName, eventVersion);

    /// <summary>Takes a payment. Ask first whether the player has enough: this takes what is there.</summary>
    public void Decrease(Consumable consumable, int amount, string reason, string location,
        AnalyticGroupUsageType analyticGroup = AnalyticGroupUsageType.CreateNewGroup, bool closeGroupAfterEvent = true,
        string eventName = "", int eventVersion = 0) => ChangeValue(consumable, -amount);

    /// <summary>The energy now, with what came back since it was last read.</summary>
    [JsonIgnore] public int EnergyLevel => Get(Consumable.Energy);
    [JsonIgnore] public bool IsEnergyFull => EnergyLevel >= ConfigVariables.GetMaximumCurrency(Consumable.Energy);

    private void ChangeValue(Consumable consumable, int amount)
    {
        int old = Get(consumable), now = Math.Max(0, old + amount);
        if (now == old) return;
        Stash[consumable] = now;
        Save();
        App.One<GameManager>().NotifyCurrencyChanged(consumable, amount);
    }
}
