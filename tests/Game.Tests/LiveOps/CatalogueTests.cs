/// <summary>
/// Checks the built-in product catalogue through PurchaseController: its size, prices, rewards and
/// segment ids. One reward is also paid into the wallet, to see that a booster with a time limit
/// starts to work.
/// </summary>
public sealed class CatalogueTests : GameTestBase
{
    private static PurchaseController Shop => PurchaseController.Instance;

    [Fact]
    public void Every_product_has_a_price_and_the_expected_rewards()
    {
        Assert.Equal(258, Shop.AllProducts.Count);
        Assert.All(Shop.AllProducts.Values, product => Assert.True(product.priceUSD > 0));
        var pack = Shop.GetProductData("buyonegetonefree_d_2")!;
        Assert.Equal(("11.99$", "free"), (pack.price, pack.msg));
        // The order counts, and the two energy rewards stay separate entries of 150 and 50 instead
        // of one of 200.
        Assert.Equal([new(Consumable.Coin, 10000), new(Consumable.Energy, 150), new(Consumable.Energy, 50),
            new(Consumable.BoosterShovel, 3), new(Consumable.BoosterRocket, 3), new(Consumable.BoosterPaint, 3)],
            pack.rewards);
        // A similar name is not enough for a segment: ngold_1 gives 1, but ngold_new_1 gives -1.
        Assert.Equal([1, 4, -1], new[] { "ngold_1", "continue_pack_3", "ngold_new_1" }
            .Select(Shop.GetProductSegmentationId));
    }

    [Fact]
    public void A_time_limited_booster_from_a_product_becomes_active()
    {
        // Takes the last reward of the product, so the test depends on the booster standing at the
        // end of the list.
        var reward = Shop.GetProductData("chainoffer_new_shop_1")!.rewards[^1];
        Wallet.Increase([reward], "test", "test");
        var effect = Assert.Single(Wallet.BoosterEffects);
        Assert.Equal((Consumable.BoosterShovel, 10), (effect.BoosterId, effect.GetTimeLimitedBoosterEffect().duration));
    }
}
