/*
 * Checks the store of offers, EventConfigData, with built-in data, with data from the server and
 * with data set by hand. Init fills in what is missing from the built-in offers and passes prices
 * and rewards on to PurchaseController, so the tests set their offers first and look at the
 * products after it. SetEvents takes server rows, which Document builds in the shape of the
 * database. Prices also depend on whether the player belongs to the new user cohort.
 */
using System.Text.RegularExpressions;
using Newtonsoft.Json;

public sealed class OfferConfigTests : GameTestBase
{
    private static EventConfigData Store => Player.EventConfigData;

    private static Dictionary<string, ZimoDynamoDBDocument> Document(string type, string config, string id = "one") =>
        new()
        {
            ["eventConfigId"] = new() { Value = id }, ["eventType"] = new() { Value = type },
            ["eventConfig"] = new() { Value = config },
        };

    [Fact]
    public void All_offers_are_complete_and_have_prices_without_a_server()
    {
        Store.Init();
        ChainOffer[] chains =
        [
            .. Store.ChainOfferConfigs!.Values, Store.ChainOfferBaseSegmentation!,
            Store.ChainOfferBaseSegmentationElevated!,
        ];
        var steps = chains.SelectMany(chain => chain.items).ToArray();
        // Ten chains are the eight in ChainOfferConfigs and the two base segmentations. The totals
        // of 322 steps and 619 rewards reveal an entry lost anywhere in the built-in data.
        Assert.Equal((10, 322, 619), (chains.Length, steps.Length, steps.Sum(step => step.rewards.Count)));
        var third = Store.ChainOfferConfigs["chainoffer_n_499"].items[2];
        Assert.Equal(("chainoffer_step_18", "chainoffer_d_2", 2500),
            (third.description, third.name, third.rewards[0].amount));

        Assert.Equal([7, 8, 7, 7, 7, 8, 7], new[]
        {
            Store.BuyOneGetOneFreeConfigs!["buyonegetonefree_default"].segmentedOffers.Count,
            Store.BuyOneGetOneFreeBaseSegmentation!.segmentedOffers.Count,
            Store.BuyOneGetOneFreeBaseSegmentationElevated!.segmentedOffers.Count,
            Store.SuperSaleConfigs!["supersale_default"].segmentedOffers.Count,
            Store.SuperSaleConfigs["supersale_jello"].segmentedOffers.Count,
            Store.SuperSaleBaseSegmentation!.segmentedOffers.Count,
            Store.SuperSaleBaseSegmentationElevated!.segmentedOffers.Count,
        });
        Assert.Equal([6, 8, 7], new[] { Store.BiggerBetterConfigs!["florrin_default"],
            Store.BiggerBetterBaseSegmentation!, Store.BiggerBetterBaseSegmentationElevated! }
            .Select(config => config.segmentedOffers.Count));
        Assert.Equal((8, 8, 5), (Store.BaseSegmentation!.Segments!.Count,
            Store.BaseSegmentationElevated!.Segments!.Count, Store.RfmSegmentation!.SegmentLabels!.Count));

        // Everything that an offer sells must have a price.
        string all = JsonConvert.SerializeObject(Store);
        // Searches the whole store as JSON, so an offer is found however deep it lies. The pattern
        // needs at least one character in quotes, which skips null and empty ids.
        var sold = Regex.Matches(all, "\"(?:name|ProductId|ProductID|BonusShopOfferID)\":\"([^\"]+)\"")
            .Select(match => match.Groups[1].Value);
        // The id is also the failure message, so a failed check names the product that is missing.
        Assert.All(sold.Distinct(), id => Assert.True(PurchaseController.Instance.HasProductData(id), id));
    }

    /// <summary>
    /// Sends rows after Init, restarts, and looks at the store both before and after the second
    /// Init. This shows what was stored and what is filled in again.
    /// </summary>
    [Fact]
    public void Offers_from_the_server_replace_the_built_in_ones_and_only_they_are_stored()
    {
        Store.Init();
        Assert.True(Store.ShouldLoadFromDatabase());
        Store.SetEvents(
        [
            Document("SuperSale", """{"cooldownHours": 5}""", "summer"),
            Document("DailyOfferSegmentation",
                """[{"ProductId": "ngold_2", "Rewards": [{"type": 10, "amount": 7}]}]"""),
            Document("RaceEvent", """{"MaxPlayersInLeaderboard": 9, "CustomConditions": {"RequiredLevel": 1}}"""),
            Document("LegacyShopConfig", """{"CycleLength": 99}"""),
        ]);
        App.Quit();
        QuitAndRestart();
        // The built-in chains are not in the saved data; they are back only after Init.
        Assert.Null(Store.ChainOfferConfigs);
        Store.Init();
        Assert.False(Store.ShouldLoadFromDatabase());
        // The server's "summer" joins the two built-in sales instead of replacing them, which
        // makes three.
        Assert.Equal((3, 5), (Store.SuperSaleConfigs!.Count, Store.SuperSaleConfigs["summer"].cooldownHours));
        // The 9 from the server is used, but the level it sent, 1, is not: the requirement is 36.
        Assert.Equal((9, 36), (Store.OnboardingRaceEvent!.MaxPlayersInLeaderboard,
            Store.OnboardingRaceEvent.CustomConditions!.RequiredLevel));
        // The row for this config has no effect, so the length is 7 and not the 99 that was sent.
        Assert.Equal(7, Store.LegacyShopConfig!.CycleLength);
        // The daily offer also changes the product itself, whose only reward now has the amount 7.
        Assert.Equal(7, PurchaseController.Instance.GetProductData("ngold_2")!.rewards.Single().amount);
        Assert.Equal(10, Store.ChainOfferConfigs!.Count + 2);
    }

    /// <summary>
    /// Each case fails in another way: conditions missing, a JSON null, broken text, and a number
    /// that can't be read although conditions are present.
    /// </summary>
    [Theory]
    [InlineData("RaceEvent", "{\"MaxPlayersInLeaderboard\": 9}")]  // without conditions this event could never run
    [InlineData("RaceEvent", "null")]
    [InlineData("RaceEvent", "{broken")]
    [InlineData("RaceEvent", "{\"MaxPlayersInLeaderboard\": \"many\", \"CustomConditions\": {}}")]
    public void An_unusable_event_config_from_the_server_leaves_the_old_one_unchanged(string type, string config)
    {
        Store.Init();
        var old = Store.OnboardingRaceEvent;
        // The unusable row stands between a null and a good one, so neither of the first two may
        // stop the third from being applied.
        Store.SetEvents([null!, Document(type, config), Document("ZimoClub", """{"KillSwitch": 3}""")]);
        // Compares references, so an equal copy would not do: the very object from before must
        // still be in place.
        Assert.Same(old, Store.OnboardingRaceEvent);
        Assert.Equal(3, Store.ZimoClub!.KillSwitch);
    }

    [Fact]
    public void A_disabled_segmentation_stays_disabled_and_empty_list_entries_are_skipped()
    {
        // Has a switch but no segments. Init must add the eight built-in segments without turning
        // the switch back to its default.
        Store.BaseSegmentation = new() { KillSwitch = 1 };
        Store.DailyOfferRfmSegmentation = [null!, new() { ProductId = "ngold_1", Price = 3 }];
        Store.Init();
        Assert.Equal((1, 8), (Store.BaseSegmentation.KillSwitch, Store.BaseSegmentation.Segments!.Count));
        Assert.Equal("3$", PurchaseController.Instance.GetProductData("ngold_1")!.price);
    }

    [Fact]
    public void Segmented_offers_set_the_prices_of_their_products()
    {
        // Builds a segmented offer for one product; with null it sets no price.
        static OfferItemSegmented Sold(string product, double? price) => new() { name = product, Price = price };
        const string one = "advent_event_offer_1", two = "advent_event_offer_2", three = "advent_event_offer_3";
        // The null entry must be skipped, and the null price leaves the second product at its
        // usual 4.99$.
        Store.SuperSaleRfmSegmentation = new() { segmentedOffers = [null!, Sold(one, 3), Sold(two, null)] };
        // One half of the pair is missing, yet the other must still set its price.
        Store.BiggerBetterRfmSegmentation =
            new() { segmentedOffers = [new() { Small = null!, Large = Sold(three, 4) }] };
        Store.SuperSaleBaseSegmentation = new() { segmentedOffers = [Sold(two, 7)] };  // only for new players
        Store.Init();
        var shown = new[] { one, two, three }.Select(PurchaseController.Instance.GetDisplayPrice);
        Assert.Equal(["3$", "4.99$", "4$"], shown);
    }

    [Fact]
    public void New_players_get_prices_from_segmented_offers_and_the_last_one_wins()
    {
        static OfferItemSegmented Sold(string product, double price) => new() { name = product, Price = price };
        const string one = "advent_event_offer_1", two = "advent_event_offer_2", three = "advent_event_offer_3";
        // The account and the cohort data must carry the same id, or the player doesn't count as
        // new and the base segmentations set no prices.
        Player.UniqueID = "me";
        Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = "me" };
        // this offer sets no price
        Store.SuperSaleConfigs = new() { ["summer"] = new() { segmentedOffers = [Sold(one, 1)] } };
        Store.SegmentedDailyOffers = [new() { ProductId = one, Price = 2 }];  // neither does this one
        Store.BuyOneGetOneFreeBaseSegmentation = new() { segmentedOffers = [new() { paidItem = Sold(two, 3) }] };
        // The second product now has two prices, 3 and 4, and the fail offer's 4 must win.
        Store.FailOfferContext = new() { SegmentedFailOfferList = [new() { ProductID = two, Price = 4 }] };
        Store.FailOfferContextElevated = new() { SegmentedFailOfferList = [new() { ProductID = three, Price = 5 }] };
        // The third product is priced 5 by the elevated fail offer and 6 here; the 6 must win,
        // also for a new player.
        Store.SuperSaleRfmSegmentation = new() { segmentedOffers = [Sold(three, 6)] };
        // Read before Init, so that it is the catalogue's price, untouched by the offers above.
        string usual = PurchaseController.Instance.GetDisplayPrice(one);
        Store.Init();
        var shown = new[] { one, two, three }.Select(PurchaseController.Instance.GetDisplayPrice);
        Assert.Equal([usual, "4$", "6$"], shown);
    }
}
