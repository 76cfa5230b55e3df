/// <summary>Offers for a new player: three packs, one after the other, and then something else each day.</summary>
public sealed class FirstWeekTests : ShopTestBase
{
    private static WelcomePackSave Pack => Player.WelcomePackSave;
    private static DailyOfferSave DailyOffer => Player.DailyOfferSave;

    /// <summary>
    /// Lets time pass while the game is closed. The clock moves before the restart, so that the
    /// game already sees the new time as it starts. Popups are then closed, because the tests go on
    /// to tap buttons on the map.
    /// </summary>
    private void ComeBack(double hours)
    {
        Now += TimeSpan.FromHours(hours);
        Restart();
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
    }

    [Fact]
    public void Welcome_packs_follow_each_other_and_give_the_rewards_they_show()
    {
        StartOnMap(20);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.Equal(50, World.Shop.AvailableMoney);
        int coinsBefore = Coins;
        Tap<EventButton>("WelcomePack");
        Tap<BigButton>("buy");
        KillAndRestart();  // killed while the store asks for the payment
        ComeBack(1);
        // The unanswered payment has cost nothing and given nothing, and the pack is still the
        // first one, an hour later.
        Assert.Equal(("nwelcome_0", coinsBefore, 50), (Pack.CurrentPack!.name, Coins, World.Shop.AvailableMoney));
        // By now the first pack has run out unsold, and the second takes its place. The third
        // follows in the same way after another 49 hours.
        ComeBack(72);
        Assert.Equal(("nwelcome_1", 1), (Pack.CurrentPack!.name, Pack.SegmentationLevel));
        ComeBack(49);
        Assert.Equal("nwelcome_2", Pack.CurrentPack!.name);
        ComeBack(1);  // after a restart the pack is read from the catalogue again, where it holds less
        // The coins are read again, so that only this purchase is measured.
        coinsBefore = Coins;
        OpenShop();
        Tap<BigButton>("buy offer");
        Tap<BigButton>("pay");
        Assert.Equal(coinsBefore + 4000, Coins);
        Tap<BigButton>("continue");
        // the pack stays on the map until its days are over
        Assert.True(EventsManager.Get<WelcomePackController>().IsOnMap);
        Assert.False(EventsManager.Get<DailyOfferController>().IsOnMap);
        ComeBack(49);
        Assert.True(Pack.WelcomePackFinished);
        // Buttons of other events may be on the map too, so only personal offers are compared. The
        // daily offer must be the only one left.
        Assert.Equal([EventName.DailyOffer],
            App.Root.All<EventButton>().Select(one => Enum.Parse<EventName>(one.Name!)).Where(IsPersonal));

        static bool IsPersonal(EventName name) => EventsManager.Instance.Find(name) is PersonalOffer;
    }

    /// <summary>The next pack has begun by then.</summary>
    [Fact]
    public void A_welcome_pack_that_ends_while_the_shop_is_open_cannot_be_bought()
    {
        StartOnMap(20);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        OpenShop();
        // The banner is kept from before the end, so the later checks look at the old pack's
        // banner and not at one for the next pack.
        var banner = App.Root.All<OfferBundleItem>().First(one => one.Offer.productId == "nwelcome_0");
        // The stored date is in local time and the clock in UTC, so it is converted first. One
        // second later the pack is over.
        Now = Pack.ExpirationDate.ToUniversalTime().AddSeconds(1);
        Host.Run(2);
        Assert.Equal(("nwelcome_1", Text.LiveOps("event_ended"), false),
            (Pack.CurrentPack!.name, banner.Find<TimeLeft>()!.Text, banner.Find<BigButton>()!.IsEnabled));
    }

    [Fact]
    public void The_gifts_of_an_offer_are_not_heard_after_its_popup_has_closed()
    {
        StartOnMap(20);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        EventsManager.Get<WelcomePackController>().Open();
        // Stops as soon as a gift can be seen, which is before it lands. Closing the popup at this
        // moment leaves the landing sound still to come.
        Host.RunUntil(() => App.Root.Find<OfferGift>()?.Opacity > 0);  // the first gift is falling
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.DoesNotContain(App.Sound.Played, sound => sound.Contains("GiftLands"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_daily_offer_bought_across_midnight_counts_as_yesterdays_offer(bool isKilled)
    {
        _ = World.Shop.AvailableMoney;
        StartOnMap(20);
        // The daily offer comes only after the welcome packs, so they are marked as finished
        // before the next day begins.
        Pack.WelcomePackFinished = true;
        Pack.Save();
        ComeBack(24);
        int before = Coins;
        Tap<EventButton>("DailyOffer");
        Tap<BigButton>("buy");
        // The payment card is still open as the offer's end passes, one minute ago.
        Now = DailyOffer.endTime.ToUniversalTime().AddMinutes(1);
        Host.Run(1);
        if (isKilled)
        {
            KillAndReopenStore();
            // The record moves on to the new day's offer before the late purchase arrives, so the
            // purchase can't simply be matched with the current offer.
            EventsManager.Get<DailyOfferController>().UpdateRun();
            PurchaseController.Instance.ProcessPurchase(
                new(World.Shop.Find("ndailyoffer_0")! with { transactionID = "late" }));
        }
        else Tap<BigButton>("pay");
        // The player gets the 2500 coins of the offer that was tapped, while today's offer is
        // still for sale.
        Assert.Equal((before + 2500, DailyOfferSave.State.Available), (Coins, DailyOffer.state));

        // The details of a sale hold the end time of the offer it belongs to. Here that is today's
        // offer, so this sale marks it as purchased and takes it off the map.
        EventsManager.Get<DailyOfferController>()
            .OnSold(new("", "", [], 0, "", details: $"{DailyOffer.endTime.Ticks}"));
        Assert.Equal((DailyOfferSave.State.Purchased, false),
            (DailyOffer.state, EventsManager.Get<DailyOfferController>().IsOnMap));
        // A purchase counts for one day only. Once that offer's end has passed, the check on the
        // map brings the next one.
        Now = DailyOffer.endTime.ToUniversalTime().AddMinutes(1);
        MapChecks.CheckForEvents();
        Assert.True(EventsManager.Get<DailyOfferController>().IsOnMap);
    }

    [Fact]
    public void A_daily_offer_does_not_open_by_itself_after_it_was_bought()
    {
        _ = World.Shop.AvailableMoney;
        StartOnMap(20);
        Pack.WelcomePackFinished = true;
        Pack.Save();
        ComeBack(24);
        var entry = PopupQueue.Instance.Get("ndailyoffer")!;
        // The offer has to be due before the purchase, or the last check would prove nothing.
        Assert.True(PopupQueue.Instance.IsDue(entry));
        Tap<EventButton>("DailyOffer");
        Tap<BigButton>("buy");
        Tap<BigButton>("pay");
        Assert.False(PopupQueue.Instance.IsDue(entry));
    }
}
