/// <summary>The server may announce offers with more prizes, or with other products, than the stored ones.</summary>
public sealed class VariedOfferTests : EventTestBase
{
    /// <summary>
    /// The order matters: tests take the coins as eight[0] and the two looks as eight[6..]. The
    /// coins also have the longest amount to fit in.
    /// </summary>
    private static readonly Reward[] eight =
    [
        new(Consumable.Coin, 150_000), new(Consumable.Energy, 2500), new(Consumable.BoosterShovel, 25),
        new(Consumable.BoosterRocket, 25), new(Consumable.BoosterPaint, 25), new(Consumable.FreeExtraLives, 2),
        new(Consumable.CosmeticTile, 1, "Lava/v1"), new(Consumable.CosmeticBackground, 1, "Lava"),
    ];

    private static object Item(string product, params Reward[] rewards) =>
        new { name = product, rewards, SegmentationConditions = new { } };

    /// <summary>
    /// Loads the configuration, announces the event and only then looks it up. A test that
    /// announces the same event twice passes a higher version the second time, so that it counts as
    /// a new one.
    /// </summary>
    private static LiveEvent Begin(EventName name, object config, int version = 1)
    {
        Player.EventConfigData.Init();
        Announce(name, Config(version, 5, config));
        return EventsManager.Instance.Find(name)!;
    }

    /// <summary>
    /// Lets the popup settle before the search, as callers measure places and sizes. The "!" checks
    /// nothing at run time, so a missing node shows up only where the caller uses it.
    /// </summary>
    private T Open<T>(LiveEvent offer) where T : Node
    {
        offer.Open();
        Host.Run(4);
        return App.Root.Find<T>()!;
    }

    /// <summary>
    /// The two ends of the range: a full free side and an empty one.
    /// </summary>
    [Theory, InlineData(8), InlineData(0)]
    public void Any_number_of_free_gifts_fits_into_the_pan_of_the_scales(int count)
    {
        var scales = Open<GiftScales>(Begin(EventName.BuyOneGetOneFree, new
        {
            segmentedOffers = new[]
            {
                new { paidItem = Item("ngold_1", eight), freeItem = eight[..count], SegmentationConditions = new { } },
            },
        }));
        var gifts = scales.All<SmallGift>().ToArray();
        // The paid side always holds eight, so 16 gifts are expected in the first case and 8 in
        // the second.
        Assert.Equal(8 + count, gifts.Length);
        // Y grows downwards, so each gift, paid or free, has to begin more than 60 below the top
        // of the scales.
        Assert.All(gifts, gift => Assert.True(gift.ToScreen(default).Y > scales.ToScreen(default).Y + 60));
    }

    /// <summary>In one row, the amounts were too small to be read.</summary>
    [Fact]
    public void Eight_gifts_of_a_bundle_lie_in_two_rows()
    {
        Open<BiggerBetterCard>(Begin(EventName.BiggerBetter, new
        {
            segmentedOffers = new[]
            {
                new
                {
                    Small = Item("ngold_1", eight), Medium = Item("ngold_2", eight), Large = Item("ngold_3", eight),
                    SegmentationConditions = new { },
                },
            },
        }));
        AssertAmountsAreLarge();
        // The check below searches the whole tree, so the gifts of the bundles have to go before
        // those of the chain are measured.
        PopupManager.Instance.HideAllPopups();
        Open<ChainCard>(Begin(EventName.ChainOffer, new { items = new[] { Item("", eight) } }));
        AssertAmountsAreLarge();

        // "150,000" is as large as the shorter amounts beside it.
        void AssertAmountsAreLarge()
        {
            var amounts = App.Root.All<SmallGift>().SelectMany(gift => gift.All<Label>()).ToArray();
            // Assert.All accepts an empty list, so without this line the test would pass if no
            // amount were found.
            Assert.NotEmpty(amounts);
            Assert.All(amounts, amount =>
            {
                // The length of one local unit on the screen. If (0, 0) lands at x = 100 and (1,
                // 0) at 100.5, the scale is 0.5, and a font size of 64 is seen as 32, which is
                // within the range.
                float scale = (amount.ToScreen(new(1, 0)) - amount.ToScreen(default)).X;
                Assert.InRange(amount.FontSize * amount.FontScale * scale, 28, 60);
                // The range alone would accept a text that was shrunk to fit, say from 60 to 30.
                Assert.Equal(1, amount.FontScale);
            });
        }
    }

    [Fact]
    public void Seven_avatars_of_a_holiday_offer_hang_side_by_side_in_the_picture()
    {
        var card = Open<HolidayCard>(Begin(EventName.HolidayOffer, new
        {
            segmentedOffers = new[] { Item("ngold_1", eight) },
            freeAvatars = Enumerable.Range(95, 7).Select(avatar => new { avatarType = avatar }),
        }));
        // Avatars are recognised by their text "+1", and the label's parent is the frame that is
        // measured. Range(95, 7) above means seven avatars, 95 to 101.
        var frames = card.All<GiftLabel>().Where(label => label.Find<Label>()!.Text == "+1")
            .Select(label => label.Parent!).ToArray();
        Assert.Equal(7, frames.Length);
        float top = card.Find<GiftTable>()!.ToScreen(default).Y;
        Assert.All(frames, frame => Assert.True(frame.ToScreen(default).Y > top));
        // Pairs each frame with the next, six pairs in all, and needs them in order from left to
        // right. Neighbours may overlap by 5% at most: at a width of 100 and a scale of 0.8, the
        // centres must be more than 76 apart.
        Assert.All(frames.Zip(frames.Skip(1)), pair => Assert.True(
            pair.Second.Center.X - pair.First.Center.X > .95f * pair.First.ActualSize.X * pair.First.Scale));
    }

    /// <summary>The avatars of a holiday are the same every year.</summary>
    [Fact]
    public void A_holiday_offer_only_promises_avatars_that_the_player_does_not_own()
    {
        // The offer lists 93, 94 and 95, so only 94 is left to promise.
        Player.CosmeticsSave.avatarSave = [(AvatarType)93, (AvatarType)95];
        var card = Open<HolidayCard>(Begin(EventName.HolidayOffer, new
        {
            segmentedOffers = new[] { Item("ngold_1", eight[0]) },
            freeAvatars = Enumerable.Range(93, 3).Select(avatar => new { avatarType = avatar }),
        }));
        Assert.Single(card.All<GiftLabel>(), label => label.Find<Label>()!.Text == "+1");
        var sale = EventsManager.Get<HolidayOfferController>().Sale!;
        // For an avatar, the amount is its number and not a quantity. Avatars come before the
        // rewards of the sale.
        Assert.Equal([(Consumable.Avatar, 94), (Consumable.Coin, 150_000)],
            sale.AllRewards.Select(reward => (reward.type, reward.amount)));
    }

    [Fact]
    public void An_offer_shows_the_looks_that_it_sells()
    {
        Open<SuperSaleCard>(Begin(EventName.SuperSale,
            new { segmentedOffers = new[] { Item("ngold_1", eight[6..]) } }));
        Assert.NotNull(App.Root.Find<OfferGift>()!.Find<TilePattern>());
        Assert.NotNull(App.Root.All<OfferGift>().Last().Find<ThemePicture>());
        Assert.Equal("", Event<SuperSaleController>().Sale!.message);  // not "0% more"
    }

    /// <summary>Such an offer would cost "0$", and the store would refuse it.</summary>
    [Fact]
    public void An_offer_whose_product_is_unknown_is_not_shown()
    {
        // The known product goes first, to prove that the same set-up does show the offers. The
        // second round needs version 2 to replace the first.
        foreach (var (version, product) in ((int, string)[])[(1, "ngold_1"), (2, "unknown")])
        {
            bool isKnown = product != "unknown";
            var sale = Begin(EventName.SuperSale, new { segmentedOffers = new[] { Item(product, eight) } }, version);
            Assert.Equal(isKnown, sale.IsOnMap);
            // Only the second item has the product in question: one unknown product hides the
            // whole chain.
            var chain = Begin(EventName.ChainOffer,
                new { items = new[] { Item("", eight), Item(product, eight) } }, version);
            Assert.Equal(isKnown, chain.IsOnMap);
            // The daily offer waits for the end of the welcome packs, so without this line it
            // could be missing for the wrong reason.
            Player.WelcomePackSave.WelcomePackFinished = true;
            // The record is filled in by hand, with an hour left, so that the update has to judge
            // this very product.
            Player.DailyOfferSave.currentDailyOffer = new() { ProductId = product, Rewards = [.. eight] };
            Player.DailyOfferSave.endTime = Util.DateNow.AddHours(1);
            Player.DailyOfferSave.state = DailyOfferSave.State.Available;
            Event<DailyOfferController>().UpdateRun();
            Assert.Equal(isKnown, Event<DailyOfferController>().isEventActive);
        }
    }

    /// <summary>The map places its buttons before the offer has chosen another variant.</summary>
    [Fact]
    public void An_offer_whose_variant_is_no_longer_listed_keeps_its_button()
    {
        var config = new { segmentedOffers = new[] { Item("ngold_1", eight) } };
        var sale = (SuperSaleController)Begin(EventName.SuperSale, config);
        // The rail is built while the sale has no configuration and its record points to entry 3.
        // The list that then arrives has only entry 0.
        Announce(EventName.SuperSale);
        (sale.PlayerData.segmentSource, sale.PlayerData.segmentedIndex) = ("base", 3);
        var rail = App.Root.Add(new EventRail(showsOffers: true));
        Host.Step();
        Announce(EventName.SuperSale, Config(1, 5, config));
        // Checked without another frame, right after the announcement, so the button must not
        // depend on a later choice.
        Assert.Single(rail.Children);
    }

    [Fact]
    public void The_price_of_a_large_help_pack_stays_on_the_card()
    {
        Player.EventConfigData.Init();
        Player.EventConfigData.FailOfferContext = new()
        {
            SegmentedFailOfferList =
                [new() { ProductID = "continue_pack_0", Rewards = [.. eight], SegmentationConditions = new() }],
        };
        Player.LastPassedLevel = 79;
        var card = App.Root.Add(new PopupCard("") { Children = [FailOffer.Make(() => { }, () => { })!] });
        Host.Run(1);
        var button = card.Find<BuyButton>()!;
        // ToScreen of the full size gives the lower right corner, so this compares the right edges
        // of the button and the card.
        Assert.True(button.ToScreen(button.ActualSize).X < card.ToScreen(card.ActualSize).X);
        // Compares the whole text: "x25" would be fine, an "x" without a number is not.
        Assert.DoesNotContain(card.All<Label>(), label => label.Text == "x");
    }

    [Fact]
    public void A_refill_without_coins_shows_none()
    {
        ConfigVariables.ContextualOfferCoinAmountOnFirstSegmentPurchase = 0;
        PopupManager.Instance.ShowPopupNow(PopupType.ContextualOffer, new BoosterParam(Consumable.BoosterShovel));
        Host.Run(2);
        // An exact count, so an additional entry for 0 coins would be noticed.
        Assert.Equal(3, App.Root.All<OfferItemUI>().Count());
    }
}
