namespace Zimoweave;

/// <summary>
/// Opens during a level when a booster has run out and the player has too few coins for another. It sells two bundles
/// of both.
/// </summary>
public sealed class ContextualOfferPopup : PopupBase<BoosterParam>
{
    private Consumable Booster => Param.booster;
    private string BoosterName => Booster switch
    {
        Consumable.BoosterShovel => "shovel", Consumable.BoosterRocket => "rocket", _ => "paint",
    };

    public override string Spec => "quick_refill_" + BoosterName;

    protected override Node Build()
    {
        var (smallAmount, largeAmount) = Booster switch
        {
            Consumable.BoosterShovel => (ConfigVariables.ContextualOfferShovelAmountOnFirstSegmentPurchase,
                ConfigVariables.ContextualOfferShovelAmountOnSecondSegmentPurchase),
            Consumable.BoosterRocket => (ConfigVariables.ContextualOfferRocketAmountOnFirstSegmentPurchase,
                ConfigVariables.ContextualOfferRocketAmountOnSecondSegmentPurchase),
            _ => (ConfigVariables.ContextualOfferRollerAmountOnFirstSegmentPurchase,
                ConfigVariables.ContextualOfferRollerAmountOnSecondSegmentPurchase),
        };
        int smallCoins = ConfigVariables.ContextualOfferCoinAmountOnFirstSegmentPurchase;
        int largeCoins = EventsManager.UseElevatedSegmentation
            ? ConfigVariables.ContextualOfferCoinAmountOnSecondSegmentPurchaseElevated
            : ConfigVariables.ContextualOfferCoinAmountOnSecondSegmentPurchase;
        return new BoosterRefillCard(BoosterTexts.Of(Booster).Title, Booster,
            MakeBundle(1, smallAmount, smallCoins), MakeBundle(2, largeAmount, largeCoins));
    }

    private Bundle MakeBundle(int number, int boosters, int coins)
    {
        string separator = EventsManager.UseElevatedSegmentation ? "_new_" : "_";
        string product = Spec + separator + number;
        List<Reward> rewards = [new(Booster, boosters)];
        if (coins > 0) rewards.Add(new(Consumable.Coin, coins));
        return new(rewards, PurchaseController.Instance.GetDisplayPrice(product),
            () => PurchaseManager.PurchaseInPlace(product, rewards, "contextual_popup", popupToClose: this));
    }

    /// <summary>
    /// Closes the popup if the player got enough coins in the shop meanwhile: a shovel can then be paid with coins
    /// again.
    /// </summary>
    protected override void OnEnter() => Listen(GameManager.OnConsumableAdded, (_, _) =>
    {
        int price = Game.GetBoosterTypeToCoinPriceConversion(Booster);
        bool hasEnoughCoins = Player.Currencies.Get(Consumable.Coin) >= price;
        if (Booster == Consumable.BoosterShovel && hasEnoughCoins) Close();
    });
}
