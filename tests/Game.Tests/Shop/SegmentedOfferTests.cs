/*
 * Checks how timed offers pick a variant for a player, and how they are sold, sent to the server
 * and ended. Tests load the offer configs with EventConfigData.Init, announce an event with a
 * version number, then change the player's purchases, cohort or segment. UpdateRun re-evaluates
 * the running version, while announcing a higher version starts a new one with a new choice. The
 * outcome is read from the controller and its PlayerData, where segmentSource tells which list the
 * variant came from and segmentedIndex its position.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

public sealed class SegmentedOfferTests : EventTestBase
{
    private static SuperSaleController Sale => Event<SuperSaleController>();

    /// <summary>
    /// Keeps the content the same and varies only the version, so that a different variant can't be
    /// due to a different config.
    /// </summary>
    private void Announce(int version) =>
        Announce(EventName.SuperSale, Config(version, 5, new { existingConfig = "supersale_default" }));

    /// <summary>A player who has spent more gets a larger variant, but only with the next version.</summary>
    [Fact]
    public void The_variant_of_an_offer_is_chosen_once_per_version()
    {
        // Must come before the announcement, which names its content only by a key into the
        // configs loaded here.
        Player.EventConfigData.Init();
        Announce(1);
        Assert.Equal(("supersale_d_0", "own", 3),
            (Sale.Offer!.name, Sale.PlayerData.segmentSource, Sale.PlayerData.buycount));
        Assert.Equal("80", PurchaseController.Instance.GetProductData("supersale_d_6")!.msg);
        // A logged purchase of 15 puts the player into a higher segment. Variant 0 stays while
        // version 1 runs, and version 2 moves to variant 3.
        Player.PurchaseHistorySave.PurchaseLogModels = [new("pack", 15, Util.DateUtcNow)];
        Sale.UpdateRun();
        Assert.Equal("supersale_d_0", Sale.Offer.name);
        Announce(2);
        Assert.Equal("supersale_d_3", Sale.Offer.name);

        // Joining the cohort changes the list itself from "own" to "base", and this takes effect
        // at the next update without a new version. The id has to be the player's own.
        Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = Player.UniqueID };
        Sale.UpdateRun();
        Assert.Equal(("supersale_new_4", "base"), (Sale.Offer.name, Sale.PlayerData.segmentSource));
        // Switching the cohort off leads back to the player's own list, and to the same variant 3
        // as before.
        Player.EventConfigData.NewUserCohortConfig = new() { KillSwitch = 1 };
        Sale.UpdateRun();
        Assert.Equal(("supersale_d_3", "own"), (Sale.Offer.name, Sale.PlayerData.segmentSource));
    }

    [Fact]
    public void Segments_from_the_server_apply_from_the_next_offer_version_on()
    {
        var store = Player.EventConfigData;
        store.Init();
        store.SuperSaleRfmSegmentation = new()
            { segmentedOffers = [new() { name = "ngold_1" }, new() { name = "ngold_2" }] };
        // Announced before the server's segment arrives, so version 1 has already chosen from the
        // "own" list and must keep that choice.
        Announce(1);
        ConfigVariables.RfmSegmentationTestActive = true;
        Player.SegmentationMonetizationSave.UpdateFromServer(
            new Dictionary<string, string> { ["segment"] = "[50,150)", ["testGroup"] = "1" });
        Sale.UpdateRun();
        Assert.Equal("supersale_d_0", Sale.Offer!.name);
        Announce(2);
        // the last variant in the list
        Assert.Equal(("ngold_2", "rfm"), (Sale.Offer.name, Sale.PlayerData.segmentSource));
    }

    [Fact]
    public void Players_outside_all_segments_get_no_offer()
    {
        Player.EventConfigData.Init();
        // A key that no config has leaves the event inactive instead of throwing.
        Announce(EventName.SuperSale, Config(1, 5, new { existingConfig = "unknown" }));
        Assert.False(Sale.isEventActive);
        // Both variants ask for a payer, and this player has bought nothing yet, so neither fits.
        Announce(EventName.SuperSale, Config(1, 5, new
        {
            segmentedOffers = new[] { "ngold_1", "ngold_2" }
                .Select(name => new { name, SegmentationConditions = new { IsPayer = true } }),
        }));
        Assert.False(Sale.isEventActive);
        // Now both variants fit and the first in the list wins. No new version is needed, because
        // version 1 had not chosen a variant yet.
        Player.PurchaseHistorySave.PurchaseLogModels = [new("pack", 15, Util.DateUtcNow)];
        Sale.UpdateRun();
        Assert.Equal((true, "ngold_1"), (Sale.isEventActive, Sale.Offer!.name));
    }

    /// <summary>
    /// Each kind of offer begins, is sold in the shop, and ends. Purchases made without a network reach the server
    /// later. Only offers that can be opened have a button, and without a network every button still has an effect.
    /// </summary>
    [Theory]
    [InlineData(EventName.BuyOneGetOneFree, "buyonegetonefree_default", "buyonegetonefree_d_0", 3)]
    [InlineData(EventName.SuperSale, "supersale_default", "supersale_d_0", 3)]
    [InlineData(EventName.BiggerBetter, "florrin_default", "florrin_0_3", 1)]
    [InlineData(EventName.HolidayOffer, "holidayoffer_default", "holidayoffer_499", 1)]
    [InlineData(EventName.ChainOffer, "chainoffer_default", null, 0)]
    [InlineData(EventName.BonusShopOffer, "bonusshopoffer_30", null, 0)]
    public void Every_offer_kind_begins_sells_syncs_and_ends(EventName name, string content, string? product, int times)
    {
        Player.EventConfigData.Init();
        var offer = EventsManager.Instance.Find(name)!;
        // A function rather than a value, so that each check below looks the record up afresh.
        var record = () => (PlayerEventData)SaveSystem.RecordOf(RecordNames.TypeOf($"{name}")!);
        Announce(name, Config(1, 5, new { existingConfig = content }));
        Assert.Equal((EventState.InProgress, 1), (offer.State, record().version));
        if (offer.IsOnMap) offer.Open();
        Assert.Equal(offer.IsOnMap, PopupManager.Instance.IsAnyPopupOpened());
        Host.Run(2);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);

        // The sales below happen offline, so the server can learn of them only through the later
        // sync.
        Device.Instance.IsOnline = () => false;
        // Offers with 0 times have no line in the shop. The loop is skipped for them, and the null
        // product is never used.
        for (int i = 0; i < times; i++)
        {
            var banner = Assert.Single(ShopOffers.Instance.GetLines());
            Assert.Equal(product, banner.productId);
            // What the banner promises, paid and free rewards together, must be exactly what the
            // product gives.
            Assert.Equal(PurchaseController.Instance.GetProductData(product!)!.rewards,
                [.. banner.rewards, .. banner.freeRewards]);
            offer.OnSold(new("", banner.productId, [], 0, "", banner.version, banner.details));
        }
        // The last permitted sale must take the offer out of the shop. For a count of 3, the line
        // is still there before the second and third sale.
        Assert.Empty(ShopOffers.Instance.GetLines());
        record().justActivated = false;
        record().Save();
        Host.Run(1);
        Device.Instance.IsOnline = () => true;
        // Back online, this request gives the game the occasion to send what was saved offline,
        // and the seconds after it leave time for the upload.
        SendRequest(Web.CheckDatabaseAvailability());
        Host.Run(3);
        string requestBody = JsonConvert.SerializeObject(new { id = Player.UniqueID });
        var reply = JObject.Parse(World.HandleRequest("core/loadPlayerEventData", requestBody)!);
        // The reply carries the events as JSON text inside JSON, hence the second parse.
        var savedEvents = JObject.Parse((string)reply["events"]!);
        Assert.Equal(RecordText.WriteForServer(record()), savedEvents[$"{name}"]);

        // A higher version starts the offer again even though the previous one was sold out.
        Announce(name, Config(2, 5, new { existingConfig = content }));
        Assert.Equal((EventState.InProgress, 2), (offer.State, record().version));
        // The version stays at 2, so it is the kill switch alone that ends the running offer.
        Announce(name, Config(2, 5, new { existingConfig = content, KillSwitch = KillType.Hard }));
        Assert.Equal((EventState.Unavailable, true), (offer.State, record().ended));
        Announce(name, Config(3, 5, new { existingConfig = content }));
        // Here nobody buys and no switch is set: version 3 ends only because its time runs out.
        AdvanceTime(TimeSpan.FromHours(6));
        Assert.Equal((EventState.Unavailable, true, 3), (offer.State, record().ended, record().version));
    }

    /// <summary>
    /// With segments the player gets the last offer of the shorter list. Without them the offer is over.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void An_offer_list_may_become_shorter_than_the_position_of_the_player(bool isSegmented)
    {
        var (store, offer) = (Player.EventConfigData, Event<BiggerBetterController>());
        store.Init();
        if (isSegmented) Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = Player.UniqueID };
        Assert.Equal(isSegmented ? store.DailyOfferBaseSegmentation : null, EventsManager.DailyOfferBaseSegmentation);
        // Without this purchase the player would stand near the start of the list, and a list of
        // two would not be too short.
        Player.PurchaseHistorySave.PurchaseLogModels = [new("pack", 15, Util.DateUtcNow)];
        Announce(EventName.BiggerBetter, Config(1, 5, new { existingConfig = "florrin_default" }));
        Assert.InRange(offer.PlayerData.segmentedIndex, 2, 9);
        var first = offer.Offer!;
        // Both sources get the same two offers, so the results differ only by whether the player
        // is segmented.
        store.BiggerBetterBaseSegmentation = new() { segmentedOffers = [first, first] };
        store.BiggerBetterConfigs = new() { ["florrin_default"] = store.BiggerBetterBaseSegmentation };
        offer.UpdateRun();
        Assert.Equal(isSegmented, offer.IsInProgress);
        // Two offers have the positions 0 and 1, so an index of 2 or more is pulled back to 1.
        if (isSegmented) Assert.Equal((1, "base"), (offer.PlayerData.segmentedIndex, offer.PlayerData.segmentSource));
    }

    /// <summary>Players in a higher segment come to the large steps sooner.</summary>
    [Theory, InlineData(false, new[] { 0, 1, 2, 3, 4, 5 }), InlineData(true, new[] { 0, 1, 4, 5 })]
    public void Players_in_a_higher_segment_skip_steps_of_a_chain_offer(bool isSegmented, int[] steps)
    {
        var (store, chain) = (Player.EventConfigData, Event<ChainOfferController>());
        store.Init();
        // Five items without a product and one paid item at step 5, so the paid item stays the
        // next one to pay for at every step.
        OfferItem[] items = [.. Enumerable.Repeat(new OfferItem(), 5), new OfferItem("chainoffer_d_1", [])];
        // The segmented player goes from step 1 straight to step 4. The 9 lies beyond the six
        // items.
        store.ChainOfferBaseSegmentation = new() { items = [.. items], segmentStartingSteps = [4, 9] };
        if (isSegmented) Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = Player.UniqueID };
        // The first segment is for payers and drops three items. This player has bought nothing,
        // so the second one applies, with index 1 and the full chain.
        var segments = new[] { true, false }.Select(isPayer => new
        {
            SegmentationConditions = new { IsPayer = isPayer },
            ChainOffer = new { items = items.Skip(isPayer ? 3 : 0) },
        });
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
            { ["SegmentedChainOffer"] = [Config(1, 5, new { SegmentedOffers = segments }).ToString()] });
        chain.UpdateRun();
        Assert.Equal(1, chain.PlayerData.segmentedIndex);
        List<int> claimedSteps = [];
        // Claiming moves the chain on, and the loop ends once the claim of the last item has
        // finished the event.
        for (; chain.IsInProgress; chain.ClaimChainOfferItem())
        {
            Assert.Equal("chainoffer_d_1", chain.GetFirstPayingItemProductId());
            claimedSteps.Add(chain.PlayerData.step);
            // An update between two claims must not move the step, or the list of claimed steps
            // would differ from the expected one.
            chain.UpdateRun();
        }
        Assert.Equal(steps, claimedSteps);
    }
}
