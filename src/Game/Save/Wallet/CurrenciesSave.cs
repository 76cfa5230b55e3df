using Group = Zimoweave.AnalyticGroupUsageType;

namespace Zimoweave;

/// <summary>
/// The wallet: how much the player holds of everything. Every gift and every payment goes through it.
/// </summary>
public sealed partial class CurrenciesSave : SaveData<CurrenciesSave>
{
    public Dictionary<Consumable, int> Stash = [];
    /// <summary>
    /// How often the player's whole amount of a currency was taken away, as happens at the end of an event.
    /// </summary>
    public Dictionary<Consumable, int> TimesEmptied = [];
    public List<BoosterEffect> BoosterEffects = [];

    internal override void UndoClockError(SaveData before)
    {
        var effects = ((CurrenciesSave)before).BoosterEffects;
        BoosterEffects =
            BoosterEffect.Merge([.. BoosterEffects, .. BoosterEffect.FindMissing(effects, BoosterEffects)]);
        Save();
    }

    private static AnalyticsController Analytics => AnalyticsController.Instance;

    public int Get(Consumable consumable)
    {
        CheckSet(consumable);
        return Stash[consumable];
    }

    public bool HasAny(Consumable consumable) => Get(consumable) > 0;

    /// <summary>
    /// Creates the entry of a currency that the player has never had. It begins with 0; only energy begins full.
    /// </summary>
    public void CheckSet(Consumable consumable) =>
        Stash.TryAdd(consumable, consumable == Consumable.Energy ? ConfigVariables.GetMaximumCurrency(consumable) : 0);

    /// <summary>Gives the player an amount. The reason and the location are for analytics.</summary>
    /// <param name="isListReward">True if the amount belongs to a list of rewards that the caller reports as a
    /// whole.</param>
    public void Increase(
        Consumable consumable, int amount, string reason, string location, Group analyticGroup = Group.None,
        bool closeGroupAfterEvent = false, string eventName = "", int eventVersion = 0, bool isListReward = false)
    {
        if (consumable == Consumable.CollectionToken)
        {
            GrantSeasonalCollectionToken(eventName, eventVersion, reason, amount);
            return;
        }
        if (!isListReward) ObserveSeasonalCollectionPayout(eventName, eventVersion, reason);
        ChangeValue(consumable, amount);
        Analytics.LogEventCurrencyChange(analyticGroup, closeGroupAfterEvent, consumable.ToString(), location,
            Get(consumable), amount, 0, 0, "get_" + reason, eventName, eventVersion);
        if (!isListReward) SendUserState();
    }

    /// <summary>
    /// Takes a payment. Check first whether the player has enough: otherwise this takes only what is there.
    /// </summary>
    public void Decrease(
        Consumable consumable, int amount, string reason, string location, Group analyticGroup = Group.CreateNewGroup,
        bool closeGroupAfterEvent = true, string eventName = "", int eventVersion = 0)
    {
        ChangeValue(consumable, -amount);
        Analytics.LogEventCurrencyChange(analyticGroup, closeGroupAfterEvent, consumable.ToString(), location,
            Get(consumable), -amount, 0, 0, "spend_" + reason, eventName, eventVersion);
    }

    /// <summary>Pays with one currency for another.</summary>
    public void Exchange(
        Consumable consumableSpend, int spendAmount, Consumable consumableIncrease, int increaseAmount, string reason,
        string location, Group analyticGroup = Group.CreateNewGroup, bool closeGroupAfterEvent = true) =>
        Exchange(consumableSpend, spendAmount, reason, location, analyticGroup, closeGroupAfterEvent, () =>
            Increase(consumableIncrease, increaseAmount, "exchange_" + reason, location, Group.UseCurrentGroup));

    /// <summary>
    /// Pays with one currency for several rewards. Mind the order of the parameters: here the location comes before the
    /// reason.
    /// </summary>
    public void Exchange(
        Consumable consumableSpend, int spendAmount, List<Reward> rewards, string location, string reason,
        Group analyticGroup = Group.CreateNewGroup, bool closeGroupAfterEvent = true) =>
        Exchange(consumableSpend, spendAmount, reason, location, analyticGroup, closeGroupAfterEvent, () =>
            Increase(rewards, "exchange_" + reason, location, Group.UseCurrentGroup));

    private void Exchange(
        Consumable spend, int amount, string reason, string location, Group group, bool closeGroup, Action give)
    {
        if (group == Group.CreateNewGroup) Analytics.CreateNewGroup();
        Decrease(spend, amount, "exchange_" + reason, location, Group.UseCurrentGroup);
        give();
        if (closeGroup) Analytics.CloseCurrentGroup();
    }

    /// <summary>Takes away all that the player has of a currency.</summary>
    public void Reset(Consumable consumable, string reason)
    {
        TimesEmptied[consumable] = TimesEmptied.GetValueOrDefault(consumable) + 1;
        Decrease(consumable, Get(consumable), reason, "map");
        Save();
    }

    /// <summary>
    /// Sets an amount without analytics or events. A currency that the player has never had stays at 0.
    /// </summary>
    public void Set(Consumable consumable, int value)
    {
        if (Stash.ContainsKey(consumable)) Stash[consumable] = value;
        SaveAndUpload(consumable);
    }

    private void ChangeValue(Consumable consumable, int amount)
    {
        int oldAmount = Get(consumable);
        int newAmount = (int)Math.Clamp((long)oldAmount + amount, 0, int.MaxValue);
        bool wasEnergyFull = consumable == Consumable.Energy && oldAmount >= ConfigVariables.MaximumEnergy;
        if (wasEnergyFull && amount < 0) RestartEnergyClock();
        if (newAmount == oldAmount) return;
        Stash[consumable] = newAmount;
        SaveAndUpload(consumable);
        Game.NotifyCurrencyChanged(consumable, amount);
    }

    /// <summary>Saves the wallet, and sends one currency to the server, or the whole wallet for None.</summary>
    private void SaveAndUpload(Consumable consumable)
    {
        Save();
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerStash(consumable));
    }

    private static void SendUserState() =>
        new UserStateEvent(UserStateEvent.UserStateTriggerType.CurrencyChange, Group.CreateNewGroup).Send();
}
