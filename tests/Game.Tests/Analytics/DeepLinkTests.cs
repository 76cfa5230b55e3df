/// <summary>
/// A link names its gift, and anybody can write a link. So each gift comes only once, and is never large.
/// </summary>
public sealed class DeepLinkTests : AnalyticsTestBase
{
    private static void Open(string query) => AttributionManager.Instance.OpenLink("zimoweave://open?" + query);
    /// <summary>
    /// Stays null until a link has given something, so a link without a valid gift leaves no entry.
    /// </summary>
    private static List<string>? CollectedLinks => Player.Settings.collectedDeepLinks;

    /// <summary>
    /// A link needs a path or a deep_link_value, and if it has a DateEnd, that must be readable and
    /// lie ahead. Amounts are rounded, halves to the even number (2.5 gives 2, 3.5 gives 4), and
    /// held between 0 and 1000 coins. "Infinity" therefore gives 1000, but "NaN" and "many" give 0.
    /// </summary>
    [Theory]
    [InlineData("path=a&Coin=100", 100)]
    [InlineData("deep_link_value=a%20b&Coin=2.5", 2)]
    [InlineData("path=a&Coin=3.5", 4)]
    [InlineData("path=a&Coin=100&DateEnd=2026-03-04T12:00:01", 100)]
    [InlineData("path=a&Coin=100&DateEnd=2026-03-04T11:59:59", 0)]
    [InlineData("path=a&Coin=100&DateEnd=soon", 0)]
    [InlineData("Coin=100", 0)]
    [InlineData("path=a&Coin=2000000000", 1000)]
    [InlineData("path=a&Coin=-5", 0)]
    [InlineData("path=a&Coin=NaN", 0)]
    [InlineData("path=a&Coin=Infinity", 1000)]
    [InlineData("path=a&Coin=many&Bill=5&SkipAd=5&Avatar=3", 0)]
    public void Gifts_from_deep_links_are_validated_limited_and_given_only_once(string query, int coins)
    {
        StartAnalytics();
        Open(query);
        Open(query);
        Assert.Equal((coins, coins > 0), (Coins, CollectedLinks != null));
        Assert.Equal(0, Wallet.Get(Consumable.SkipAd));
    }

    [Fact]
    public void Gifts_from_all_deep_links_share_one_daily_limit()
    {
        StartAnalytics();
        Open("path=a&Coin=600&Energy=150&BoosterShovel=2");
        Open("path=b&Coin=600&Energy=50&BoosterShovel=1");
        Open("path=c&Coin=400&BoosterShovel=1&Ticket=3&FreeExtraLives=4");
        // The coins, 600 + 600 + 400, are cut to 1000. Energy starts at 100 and gets all of 150 +
        // 50. Of four shovels and four extra lives, three each are given.
        Assert.Equal((1000, 300, 3, 3, 3), (Coins, Wallet.Get(Consumable.Energy), Wallet.Get(Consumable.BoosterShovel),
            Wallet.Get(Consumable.Ticket), Wallet.Get(Consumable.FreeExtraLives)));
        Now += TimeSpan.FromDays(1);
        Open("path=d&Coin=600");
        Assert.Equal(1600, Coins);
    }

    /// <summary>The game may be killed before it has shown the parcel with the gift.</summary>
    [Fact]
    public void A_deep_link_gift_is_paid_once_and_shown_first_even_after_a_kill()
    {
        StartOnMap(level: 20);
        int coinsBefore = Coins;
        Open("path=spring&Coin=100");
        // Two steps are too few for the parcel to be taken, so the game is killed with the gift
        // paid but still to be shown.
        Host.Step(2);
        KillAndRestart();
        StartOnMap();
        Open("path=spring&Coin=100");
        Assert.Equal((coinsBefore + 100, PopupType.Reward), (Coins, PopupManager.Instance.GetCurrentPopupType()));
        Open("path=summer&Coin=50");  // this gift waits behind the first
        TakeGift();
        // The first parcel may still be found after it has ended, so this waits for one that
        // hasn't.
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() is { Ended: false }));
        TakeGift();
        Host.Run(2);
        Assert.Equal((coinsBefore + 150, false), (Coins, Player.Settings.HasPendingDeepLinkRewards));
        Assert.Null(App.Root.Find<RewardPopup>());

        void TakeGift()
        {
            var parcel = App.Root.Find<RewardPopup>()!;
            Assert.True(Host.RunUntil(() => parcel.Find<BigButton>("continue") is { IsVisible: true, Scale: 1 }));
            Host.Tap(parcel.Find<BigButton>("continue")!);
            Assert.True(Host.RunUntil(() => parcel.Ended));
        }
    }

    [Fact]
    public void Deep_link_gifts_are_found_in_nested_attribution_data()
    {
        StartAnalytics();
        // JSON inside a string is searched as well, and the inner Coin of 7 wins over the outer 1.
        // Energy lies in the fifth object from the outside and is found (100 + 5), but the Ticket
        // in the sixth is not.
        AttributionManager.Instance.OnDeepLinkReceived("""
            { "a": { "b": "{ \"c\": { \"path\": \"deep\", \"Coin\": 7 } }" }, "Coin": 1,
              "1": { "2": { "3": { "4": { "Energy": 5, "5": { "Ticket": 3 } } } } } }
            """);
        Assert.Equal((7, 105, 0), (Coins, Wallet.Get(Consumable.Energy), Wallet.Get(Consumable.Ticket)));
    }
}
