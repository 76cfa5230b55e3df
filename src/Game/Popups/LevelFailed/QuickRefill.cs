namespace Zimoweave;

/// <summary>
/// A life with some coins, for money. It replaces the price in coins if the player hasn't enough coins and has never
/// paid with money. Each purchase in the same level is another product.
/// </summary>
public sealed class QuickRefill
{
    private const int ProductCount = 4;

    private static PurchaseController Store => PurchaseController.Instance;

    private readonly string productId =
        PurchaseController.GetQuickRefillLifeProductId(Math.Min(Game.GetLevelRewindAmount() + 1, ProductCount));

    private List<Reward> Rewards => Store.GetProductData(productId)!.rewards;

    public static bool IsOffered(int price) =>
        Game.ShouldActivateContextualRewindOffer && Player.Currencies.Get(Consumable.Coin) < price;

    /// <summary>The price in whole dollars, for analytics.</summary>
    public int Price => (int)Math.Round(Store.GetProductData(productId)!.priceUSD);

    public BigButton MakeButton(Action onBought)
    {
        string text = $"{Text.Misc("continue")} · {Store.GetDisplayPrice(productId)}";
        var button = new BuyButton(text, () => Buy(onBought))
        {
            Name = "refill", Width = 700,
        };
        foreach (var reward in Rewards.Where(reward => reward.type != Consumable.Life))
            button.Add(new Badge($"+{Numbers.Format(reward.amount)} <icon={GameConstants.GetIconFor(reward.type)}>"));
        return button;
    }

    private void Buy(Action onBought) =>
        PurchaseManager.PurchaseInPlace(productId, Rewards, "contextual_popup", onBought, isQuiet: true);
}
