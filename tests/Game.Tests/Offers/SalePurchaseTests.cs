/// <summary>Goes through each sale by touches, from the map to the thanks.</summary>
public sealed class SalePurchaseTests : ShopTestBase
{
    /// <summary>
    /// The sales, each with its configuration, the coins in it, and a part of its record after one was sold.
    /// </summary>
    public static readonly TheoryData<EventName, string, int, string> Sales = new()
    {
        { EventName.SuperSale, "supersale_default", 3000, "\"buycount\":2" },
        { EventName.BuyOneGetOneFree, "buyonegetonefree_default", 3000, "\"buycount\":2" },
        { EventName.BiggerBetter, "florrin_default", 1000, "\"purchasedBundles\":[1]" },
        { EventName.HolidayOffer, "holidayoffer_default", 5000, "\"ended\":true" },
    };

    private static string WriteRecord(EventName sale) =>
        RecordText.WriteForServer(EventsManager.Instance.Find(sale)!.Record!);

    private void OpenFromMap(EventName sale, string content)
    {
        _ = World.Shop.AvailableMoney;
        Now += TimeSpan.FromDays(11);  // the purse of play money fills
        StartOnMapWithoutOffers();
        Begin(sale, content);
        Host.Run(1);
        Tap<EventButton>($"{sale}");
    }

    [Theory, MemberData(nameof(Sales))]
    public void A_sale_opened_from_the_map_gives_what_it_shows(EventName sale, string content, int coins,
        string expectedRecord)
    {
        OpenFromMap(sale, content);
        int coinsBefore = Coins;
        Tap<BigButton>("buy");
        Tap<Button>("cancel");
        Tap<BigButton>("ok");
        Assert.True(IsScreenFree);
        Tap<EventButton>($"{sale}");
        Tap<BigButton>("buy");
        Tap<BigButton>("pay");
        Assert.Equal(coinsBefore + coins, Coins);
        Assert.Contains(expectedRecord, WriteRecord(sale));
        Tap<BigButton>("continue");
        Assert.True(IsScreenFree);
    }

    /// <summary>
    /// Buys a sale and kills the game while the store asks for the payment. The store then delivers the purchase twice.
    /// Returns the coins that came.
    /// </summary>
    private int BuyWithKill(EventName sale, string content, Action beforeDelivery)
    {
        OpenFromMap(sale, content);
        Tap<BigButton>("buy");
        var shownOffer = SaveSystem.GetData<PurchasesSave>().shown.Single();
        KillAndReopenStore();
        int before = Coins;
        beforeDelivery();
        PurchaseController.Instance.UpdateProductData(shownOffer.product, [new(Consumable.Coin, 1)]);
        for (int i = 0; i < 2; i++)
            PurchaseController.Instance.ProcessPurchase(
                new(World.Shop.Find(shownOffer.product)! with { transactionID = "late" }));
        return Coins - before;
    }

    [Theory, MemberData(nameof(Sales))]
    public void A_sale_bought_just_before_a_kill_is_delivered_once_as_shown(EventName sale, string content,
        int coins, string sold)
    {
        Assert.Equal(coins, BuyWithKill(sale, content, () => { }));
        Assert.Contains(sold, WriteRecord(sale));
    }

    [Theory, MemberData(nameof(Sales))]
    public void A_late_purchase_does_not_count_for_the_next_sale(EventName sale, string content, int coins, string sold)
    {
        Assert.Equal(coins, BuyWithKill(sale, content, () => Begin(sale, content, version: 2)));
        Assert.DoesNotContain(sold, WriteRecord(sale));
    }

    /// <summary>
    /// While the game starts, a purchase and another device's records come before the offers are known.
    /// </summary>
    [Fact]
    public void Data_that_arrives_before_the_offers_are_loaded_ends_no_offer()
    {
        StartOnMapWithoutOffers();
        Begin(EventName.SuperSale, "supersale_default");
        Begin(EventName.ChainOffer, "chainoffer_default");
        var chain = EventsManager.Get<ChainOfferController>();
        string product = chain.GetFirstPayingItemProductId();
        int step = chain.PlayerData.step = chain.Items.FindIndex(one => one.name == product);
        chain.PlayerData.Save();
        SaveSystem.GetData<PurchasesSave>().RememberShown(product,
            new(product, [new(Consumable.Coin, 5)], 1, $"{step}", EventName.ChainOffer));
        Host.Run(.1f);

        KillAndReopenStore();
        EventRecords.MergeServerCopies(new() { ["SuperSale"] = WriteRecord(EventName.SuperSale) });
        Assert.False(EventsManager.Get<SuperSaleController>().PlayerData.ended);
        PurchaseController.Instance.ProcessPurchase(new(World.Shop.Find(product)! with { transactionID = "late" }));
        chain = EventsManager.Get<ChainOfferController>();
        Assert.Equal((step + 1, false), (chain.PlayerData.step, chain.PlayerData.ended));
    }
}
