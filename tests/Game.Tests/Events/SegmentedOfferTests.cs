/// <summary>
/// Runs the super sale on configurations announced by the tests and reads the chosen variant from
/// Sale.Offer, with the reason for the choice in segmentSource. EventConfigData.Init comes first,
/// because Announce checks the run at once. A variant chosen by purchases or by the server's
/// segment holds for its version, so the tests change the player's data, call Check to see that
/// nothing moves, and then announce a higher version.
/// </summary>
public sealed class SegmentedOfferTests : EventTest
{
    private static MyPlayer Player => Game.playerInfo;
    private static SuperSaleController Sale => Event<SuperSaleController>();

    private void Announce(int version) =>
        Announce(EventName.SuperSale, Config(version, 5, new { existingConfig = "supersale_default" }));

    /// <summary>Whoever spends more gets a larger one, and keeps it until the next version.</summary>
    [Fact]
    public void The_variant_is_chosen_once_for_each_version()
    {
        Player.EventConfigData.Init();
        Announce(1);
        Assert.Equal(("supersale_d_0", "own", 3),
            (Sale.Offer!.name, Sale.PlayerData.segmentSource, Sale.PlayerData.buycount));
        Assert.Equal("80", PurchaseController.Instance.GetProductData("supersale_d_6")!.msg);
        // A purchase of 15 is enough for supersale_d_3, but version 1 has already chosen, so the
        // Check below still finds supersale_d_0.
        Player.PurchaseHistorySave.PurchaseLogModels = [new("pack", 15, Util.DateUtcNow)];
        Sale.Check();
        Assert.Equal("supersale_d_0", Sale.Offer.name);
        Announce(2);
        Assert.Equal("supersale_d_3", Sale.Offer.name);

        // The cohort acts within version 2, without a new announcement. Its kill switch below
        // brings back supersale_d_3 from the player's own choice.
        Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = Player.UniqueID };
        Sale.Check();
        Assert.Equal(("supersale_new_4", "base"), (Sale.Offer.name, Sale.PlayerData.segmentSource));
        Player.EventConfigData.NewUserCohortConfig = new() { KillSwitch = 1 };
        Sale.Check();
        Assert.Equal(("supersale_d_3", "own"), (Sale.Offer.name, Sale.PlayerData.segmentSource));
    }

    [Fact]
    public void The_servers_segments_take_over_with_the_next_version()
    {
        var store = Player.EventConfigData;
        store.Init();
        store.SuperSaleRfmSegmentation = new()
            { segmentedOffers = [new() { name = "ngold_1" }, new() { name = "ngold_2" }] };
        Announce(1);
        ConfigVariables.RfmSegmentationTestActive = true;
        Player.SegmentationMonetizationSave.UpdateFromServer(
            new Dictionary<string, string> { ["segment"] = "[50,150)", ["testGroup"] = "1" });
        Sale.Check();
        Assert.Equal("supersale_d_0", Sale.Offer!.name);
        Announce(2);
        Assert.Equal(("ngold_2", "rfm"), (Sale.Offer.name, Sale.PlayerData.segmentSource));     // the last one
    }

    [Fact]
    public void An_offer_that_is_for_nobody_or_holds_nothing_does_not_begin()
    {
        Player.EventConfigData.Init();
        Announce(EventName.SuperSale, Config(1, 5, new { existingConfig = "unknown" }));
        Assert.False(Sale.isEventActive);
        // Here the configuration lists the offer itself, with a condition that holds only for
        // payers.
        Announce(EventName.SuperSale, Config(1, 5, new
        {
            segmentedOffers = new[] { new { name = "ngold_1", SegmentationConditions = new { IsPayer = true } } },
        }));
        Assert.False(Sale.isEventActive);
    }
}
