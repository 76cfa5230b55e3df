namespace Zimoweave;

/// <summary>
/// A life for money, with some coins beside it: in place of the price in coins, for whoever lacks them and has never
/// paid. Each one in the same level is another product.
/// </summary>
public sealed class QuickRefill
{
    private const int Sizes = 4;

    private static PurchaseController Store => PurchaseController.Instance;

    private readonly string product =
        PurchaseController.GetQuickRefillLifeProductId(Math.Min(Game.GetLevelRewindAmount() + 1, Sizes));

    /// <summary>What goes into the wallet; the life goes to the board.</summary>
    private List<Reward> Rewards =>
        [.. Store.GetProductData(product)!.rewards.Where(reward => reward.type != Consumable.Life)];

    public static bool IsOffered(int price) =>
        Game.ShouldActivateContextualRewindOffer && Player.Currencies.Get(Consumable.Coin) < price;

    /// <summary>In whole dollars, for analytics.</summary>
    public int Price => (int)Math.Round(Store.GetProductData(product)!.priceUSD);

    public BigButton Button(Action bought)
    {
        var button = new BigButton($"{Text.Misc("continue")} · {Store.GetDisplayPrice(product)}", () => Buy(bought))
        {
            Name = "refill", Width = 700,
        };
        foreach (var reward in Rewards)
            button.Add(new Badge($"+{Numbers.Written(reward.amount)} <icon={GameConstants.GetIconFor(reward.type)}>"));
        return button;
    }

    private void Buy(Action bought) =>
        PurchaseManager.PurchaseInPlace(product, Rewards, "contextual_popup", bought);
}
