/// <summary>The shop with looks of past seasons: what is for sale there, for how long, and who gets it.</summary>
public sealed class LegacyShopTests : EventTestBase
{
    /// <summary>
    /// Each kind has three looks, so that a new cycle can avoid those of the one before, and one
    /// look of each kind can be chosen without repeating a season.
    /// </summary>
    private static readonly string[] themes = ["SeasonPassEgypt", "SeasonPassFarming", "Snow"],
        faces = ["AvatarSeasonPassEgypt1", "AvatarSeasonPassFarming251", "AvatarSeasonPassKaraoke251"],
        tiles = ["SeasonPassEgypt/v1", "SeasonPassFarming/v1", "SeasonPassKaraoke/v1"];

    private static LegacyShopController Shop => Event<LegacyShopController>();
    private static LegacyShopPlayerData Record => Shop.PlayerData;
    private static CosmeticsSave Cosmetics => Player.CosmeticsSave;
    private static readonly LegacyShopCosmeticType[] kinds = Enum.GetValues<LegacyShopCosmeticType>();
    /// <summary>
    /// The order has to match the enum's, because the tests pair this array with kinds. Each read
    /// makes a new array, so a kept one still shows the looks of an earlier cycle. An empty place
    /// is null.
    /// </summary>
    private static string?[] OnSale => [Record.selectedThemeId, Record.selectedAvatarId, Record.selectedTileId];

    /// <summary>
    /// The cycle's length is in days, but the event's duration is in hours. A pool that is left out
    /// gets the three looks above, while an empty array really means an empty pool.
    /// </summary>
    private void Begin(string[]? theme = null, string[]? face = null, string[]? tile = null, int days = 7,
        double lasts = 500, int version = 1) => Announce(EventName.LegacyShop, Config(version, lasts, new
        {
            CycleLength = days, ThemePool = theme ?? themes, AvatarPool = face ?? faces, TilePool = tile ?? tiles,
        }));

    private void OpenShop()
    {
        World = LocalServer.Open();
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
    }

    private void Open()
    {
        Shop.Open();
        Host.Run(2);
    }

    private void Tap(Node what)
    {
        Host.Tap(what);
        Host.Run(1);
    }

    private void Pay()
    {
        Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>("pay")!);
        Host.Run(3);
    }

    /// <summary>The main shop also leads to this one, so players may come here without a network.</summary>
    [Fact]
    public void The_legacy_shop_shows_only_a_connection_notice_until_the_network_is_back()
    {
        Begin();
        Device.Instance.IsOnline = () => false;
        // The popup is opened directly, as the main shop does, with the network already gone.
        PopupManager.Instance.ShowPopupNow(PopupType.LegacyShop, "shop");
        Assert.NotNull(App.Root.Find<NoConnection>());
        Assert.Null(App.Root.Find<LegacyShopCard>());
        Device.Instance.IsOnline = () => true;
        // The popup isn't opened again: it has to notice by itself that the network is back.
        Host.Run(1);
        Assert.Null(App.Root.Find<NoConnection>());
        Assert.NotNull(App.Root.Find<LegacyShopCard>());
        AdvanceTime(TimeSpan.FromDays(7));  // other looks are for sale now, so the popup closes
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.LegacyShop));
    }

    [Fact]
    public void Cosmetics_can_be_bought_by_touches_and_change_with_each_cycle()
    {
        OpenShop();
        AdvanceTime(TimeSpan.FromDays(100));
        Begin();
        string?[] first = OnSale;
        Open();
        // The button named "all" sells the whole set, so it is skipped. The first of the others
        // belongs to the theme, as the check on first[0] shows.
        Tap(App.Root.Find<LegacyShopCard>()!.All<BigButton>().First(button => button.Name != "all"));
        Pay();
        Assert.Contains(new CosmeticStruct(Consumable.CosmeticBackground, first[0]!), Cosmetics.cosmeticsSave);
        Tap(App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
        Host.Run(4);
        Open();
        // The set can't be sold as a whole once the player owns a part of it. The two other looks
        // are still sold one by one.
        Assert.Null(App.Root.Find<BigButton>("all"));
        Assert.Equal(2, App.Root.Find<LegacyShopCard>()!.All<BigButton>().Count());
        AdvanceTime(TimeSpan.FromDays(7));  // other looks are for sale now
        Assert.Null(App.Root.Find<LegacyShopCard>());
        // Every place must change, also those of the two looks that nobody bought.
        Assert.All(first.Zip(OnSale), look => Assert.NotEqual(look.First, look.Second));

        Open();
        string?[] second = OnSale;
        // Collects the reason of each reported change to the player's collection, in the order in
        // which they are sent.
        List<object?> told = [];
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (sent, _) =>
        {
            if (sent.Name == "collectable_change") told.Add(sent.Parameters.First(one => one.Name == "reason").Value);
        });
        Tap(App.Root.Find<BigButton>("all")!);
        AdvanceTime(TimeSpan.FromDays(7));  // the looks change while the store asks for the payment
        // Makes sure that the looks really have changed, since otherwise the delivery of the old
        // ones would prove nothing.
        Assert.NotEqual(second, OnSale);
        Pay();
        // The player gets the three looks that were shown at the tap, not those on sale when the
        // payment arrives.
        Assert.All(second.Zip(kinds),
            look => Assert.True(new LegacyShopSlot(look.Second, look.First!).IsOwned));
        // One report is expected for each look, in the enum's order, with the kind in lower case.
        Assert.Equal(kinds.Select(kind => $"get_purchase_legacy_shop_{kind}".ToLowerInvariant()), told);
        Assert.Empty(App.Input.BlockReasons);
    }

    /// <summary>
    /// The note of what was shown at the tap is gone, because another tap on the same price has replaced it.
    /// </summary>
    [Fact]
    public void A_pending_purchase_delivers_its_own_stored_rewards()
    {
        var look = new LegacyShopSlot(LegacyShopCosmeticType.Theme, "Snow");
        // The purchase is stored with its reward before the store starts, as an earlier run would
        // have left it. OpenShop then has to deliver the look from this entry alone.
        SaveSystem.GetData<PurchasesSave>().owed.Add(new("t", look.ProductId, [look.Reward], 1, "ZIM"));
        OpenShop();
        Assert.True(look.IsOwned);
        // A delivered entry is removed, or it would be given again at the next start.
        Assert.Empty(SaveSystem.GetData<PurchasesSave>().owed);
    }

    /// <summary>
    /// If the stored end of the cycle lost only a tick, each opening of the shop would bring new looks.
    /// </summary>
    [Fact]
    public void The_cosmetics_on_sale_stay_the_same_until_their_cycle_ends()
    {
        // These ticks are 0.1234567 seconds. A time stored only to the millisecond would lose the
        // last digits, and the comparison further down would notice it.
        Now = Now.AddTicks(1234567);
        Begin();
        var (looks, end) = (OnSale, Record.currentCycleEnd);
        // The three looks on sale come from three different seasons.
        Assert.Equal(3, Shop.Slots.Select(look => look.Season).Distinct().Count());
        Host.Step(3);
        KillAndRestart();
        World = LocalServer.Open();
        // The record is also written and read in the form meant for the server, because the end of
        // the cycle has to survive both ways of storing it.
        var back = (LegacyShopPlayerData)RecordText.Read(Record.WriteForServer(), typeof(LegacyShopPlayerData))!;
        Assert.Equal((end, end), (Record.currentCycleEnd, back.currentCycleEnd));
        // New looks could by chance equal the old ones once, so the update is repeated.
        for (int i = 0; i < 8; i++)
        {
            Shop.UpdateRun();
            Assert.Equal(looks, OnSale);
        }
    }

    /// <summary>
    /// After 6.9 days the first cycle of seven still runs, but after exactly 7 the second has begun
    /// and ends on day 14. A length of 0 makes one cycle of the whole event, 20 days. In the last
    /// row a day takes a minute: .01 days are 14.4 minutes, so the third cycle runs, until minute
    /// 21.
    /// </summary>
    [Theory]
    [InlineData(7, 6.9, 1, 7), InlineData(7, 7, 1, 14), InlineData(0, 3, 1, 20)]
    [InlineData(7, .01, 1 / 1440.0, 7 * 3 / 1440.0)]
    public void Shop_cycles_are_counted_from_the_event_start(int length, double passed, double testersDay, double end)
    {
        var start = Now.AddHours(-1);
        // The event began an hour before now, so one hour is taken off to make it last 20 days
        // from its start.
        Begin(days: length, lasts: 20 * 24 - 1);
        Shop.DebugCycleMultiplier = testersDay;
        Now = start.AddDays(passed);
        Assert.Equal(start.AddDays(end), Shop.GetCurrentCycleEnd());
        Assert.Equal(length == 0, Shop.IsLastCycle);
    }

    [Fact]
    public void Only_existing_cosmetics_that_the_player_lacks_are_on_sale()
    {
        Cosmetics.Init();
        Begin(["Nowhere", "Snow"], ["AvatarNobody", "61"], ["Default", "SeasonPassEgypt/v1"]);
        // Join writes a missing look as empty text, so the two slashes in a row mean that neither
        // of the two avatars can be sold.
        Assert.Equal("Snow//SeasonPassEgypt/v1", string.Join('/', OnSale));
        // The whole set isn't offered while one of its places is empty.
        Assert.Null(Shop.SaleOfAll);
        AdvanceTime(TimeSpan.FromDays(7));
        Assert.Equal("Snow//SeasonPassEgypt/v1", string.Join('/', OnSale));  // there are no other looks to choose from
        // Version 2 replaces the running shop. With nothing to sell the event is active, but it
        // shows neither on the map nor in the main shop.
        Begin([], [], [], version: 2);
        Assert.Equal((true, false), (Shop.isEventActive, Shop.IsOnMap));
        Assert.Empty(ShopOffers.Instance.GetLines());
    }

    /// <summary>
    /// The word Avatar in front and the digits at the end don't belong to the season. If only
    /// digits would be left, as in Avatar61, they are the season. An id without that word stays as
    /// it is, digits included.
    /// </summary>
    [Theory]
    [InlineData("AvatarHolidayOfferPride251", "HolidayOfferPride"), InlineData("Avatar61", "61")]
    [InlineData("Owl7", "Owl7")]
    public void An_avatar_id_contains_its_season(string id, string season) =>
        Assert.Equal(season, new LegacyShopSlot(LegacyShopCosmeticType.Avatar, id).Season);

    /// <summary>The server switches the shop off for a while. After that it goes on as before.</summary>
    [Fact]
    public void A_paused_legacy_shop_opens_again()
    {
        Begin();
        var config = Config(1, 500, new { CycleLength = 7, ThemePool = themes, KillSwitch = KillType.Soft });
        // The version is the same in all three announcements, so the switch alone has to stop the
        // shop, and its absence has to start it again.
        Announce(EventName.LegacyShop, config);
        Assert.False(Shop.isEventActive);
        Begin();
        Assert.True(Shop.isEventActive);
    }
}
