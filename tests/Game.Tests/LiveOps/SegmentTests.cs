/// <summary>
/// Checks how a player is placed in a segment and how that chooses a variant of an offer. A segment
/// can come from the player's purchases or from a label that the server sends, and conditions and
/// clusters describe the player further. EventsManager brings these together and returns the
/// caller's fallback, -1 here, when no segment applies. The tests set up the player first and then
/// change one source at a time.
/// </summary>
public sealed class SegmentTests : GameTestBase
{
    private static EventConfigData Store => Player.EventConfigData;

    /// <summary>
    /// Creates the purchase list if there is none yet, and dates the purchase with the game's
    /// clock.
    /// </summary>
    private static void AddPurchase(double usd) =>
        (Player.PurchaseHistorySave.PurchaseLogModels ??= []).Add(new("pack", usd, Util.DateUtcNow));

    /// <summary>
    /// The player in these cases has 100 coins, no payments, an ECPM of 2 and an installation three
    /// days old. Limits differ by value: three days fail a minimum of 3 but pass a maximum of 3,
    /// while an ECPM of 2 passes a minimum of 2 but fails a maximum of 2. An empty AnyOf lets
    /// everybody through, but an empty campaign or cluster list nobody. The last case checks that a
    /// derived class adds its own condition when called through the base type.
    /// </summary>
    public static TheoryData<SegmentationConditions, bool> Cases => new()
    {
        { new(), true },
        { new() { AnyOf = [] }, true },
        { new() { AnyOf = [new() { IsPayer = true }, null!, new() { IsPayer = false }] }, true },
        { new() { AnyOf = [new() { IsPayer = true }] }, false },
        { new() { CurrentCoinMinimum = 100 }, false },  // for coins the limits themselves are outside
        { new() { CurrentCoinMinimum = 99, CurrentCoinMaximum = 101 }, true },
        { new() { NumberOfPaymentTransactionsMaximum = 0 }, true },  // for payments the limits themselves are inside
        { new() { DaysSinceInstallMinimum = 3 }, false },
        { new() { DaysSinceInstallMinimum = 2, DaysSinceInstallMaximum = 3 }, true },
        { new() { CampaignID = [] }, false },
        { new() { ExcludedCampaignID = ["spring"] }, true },
        { new() { CountryID = ["at", "DE"] }, true },
        { new() { ExcludedCountryID = ["DE"] }, false },
        { new() { InClusters = [] }, false },
        { new() { InClusters = [new("spend", -1, 0)] }, true },
        { new() { FirstRewardedEcpmMaximum = 2 }, false },
        { new() { FirstRewardedEcpmMinimum = 2, FirstRewardedEcpmMaximum = 3 }, true },
        { new() { ExcludedABTests = [" paused "] }, false },
        { new() { ExcludedABTests = ["over"] }, true },
        { new() { CreatedAfterUtc = new(2020, 1, 1) }, false },
        { new() { Platforms = [" android", "iOS"] }, true },
        { new SegmentationConditionsWelcome { WelcomeSegmentationLevel = 1 }, false },
    };

    /// <summary>
    /// The conditions are objects that the test runner can't list as separate cases in advance, so
    /// they are created only when the test runs.
    /// </summary>
    [Theory, MemberData(nameof(Cases), DisableDiscoveryEnumeration = true)]
    public void Segmentation_conditions_are_checked_only_if_they_are_set(SegmentationConditions conditions, bool passes)
    {
        Now = new(2027, 3, 4, 0, 0, 0, DateTimeKind.Utc);
        Player.Settings.installTimestamp = Util.DateNow.AddDays(-3).Ticks;
        // In lower case on purpose, because the cases name the country "DE".
        Player.Settings.CountryCode = "de";
        Player.Settings.firstRewardedEcpm = new() { ECPM = 2 };
        // A paused test still counts for ExcludedABTests, a finished one does not. The cases
        // depend on these two names.
        Player.Settings.activeABTestDatas =
            [new() { name = "paused", state = "Paused" }, new() { name = "over", state = "Finished" }];
        // Adds just the difference, so the player has exactly 100 coins whatever they started
        // with.
        Wallet.Increase([new(Consumable.Coin, 100 - Coins)], "test", "test");
        Assert.Equal(passes, conditions.PassedConditions());
    }

    /// <summary>
    /// A price that no segment covers, such as 3.005 between the first and the second, falls back
    /// to segment 0, the same as no purchase.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 1)]
    [InlineData(3.005, 0)]  // between the prices of two segments
    [InlineData(3.01, 2)]
    [InlineData(500, 7)]
    public void The_segment_depends_on_the_most_expensive_purchase(double usd, int segment)
    {
        Store.Init();
        if (usd > 0) AddPurchase(usd);
        Assert.Equal(segment, Store.BaseSegmentation!.GetCurrentSegment());
        // The player isn't in the cohort yet, so the fallback comes back whatever they paid.
        Assert.Equal(-1, EventsManager.GetCurrentPlayerSegment(-1));  // this segment is only for new players

        Player.UniqueID = "me";
        Player.Settings.NewUserCohortPlayerData = new(1, true) { UniqueId = "me" };
        Assert.Equal(segment, EventsManager.GetCurrentPlayerSegment(-1));
        // A starting segment of 9 is beyond the eight that exist, so the offer gets the last one,
        // 7, for each of the prices.
        Store.BaseSegmentation.ChainOfferStartingSegment = 9;
        Assert.Equal(7, EventsManager.GetCurrentOfferSegment(BaseSegmentationOffer.ChainOffer, -1));
        // sets the game's own data back, which nobody else may change
        Store.BaseSegmentation.ChainOfferStartingSegment = 0;
    }

    [Fact]
    public void A_segment_label_from_the_server_is_used_only_for_existing_offer_variants()
    {
        Store.Init();
        ConfigVariables.RfmSegmentationTestActive = true;
        // The spaces around the label are cut off, and "1.0" is read as group 1.
        var row = new Dictionary<string, string> { ["segment"] = " [5,15) ", ["testGroup"] = "1.0" };
        Player.SegmentationMonetizationSave.UpdateFromServer(row);
        row["testGroup"] = "2";
        Player.SegmentationMonetizationSave.UpdateFromServer(row);  // there is no such group
        var segmentation = Player.SegmentationMonetizationSave;
        // The unknown group 2 has not replaced group 1.
        Assert.Equal((1, 1), (segmentation.GetTier(), segmentation.TestGroup));

        const BaseSegmentationOffer sale = BaseSegmentationOffer.SuperSale;
        Assert.Equal(1, EventsManager.GetCurrentPlayerSegment(-1));
        // The player has segment 1, but the sale has no variant for such labels yet, so the
        // fallback is returned.
        Assert.Equal(-1, EventsManager.GetCurrentOfferSegment(sale, -1));
        // An empty variant is enough to make the label count for this offer.
        Store.SuperSaleRfmSegmentation = new();
        Assert.Equal(1, EventsManager.GetCurrentOfferSegment(sale, -1));
        Assert.Equal(-1, EventsManager.GetCurrentOfferSegmentWithoutRfm(sale, -1));
        // Deferring turns the label off for this offer even though its variant exists.
        Store.RfmSegmentation!.DeferUntilNextVersion(sale);
        Assert.Equal(-1, EventsManager.GetCurrentOfferSegment(sale, -1));

        App.Quit();
        QuitAndRestart();
        // The label outlives the restart, but the note that the server sent a row belongs to one
        // session only.
        Assert.False(Player.SegmentationMonetizationSave.RowFoundThisSession);
        Assert.Equal("[5,15)", Player.SegmentationMonetizationSave.SegmentLabel);
    }

    [Fact]
    public void Player_clusters_from_the_server_are_parsed_and_replace_the_old_ones()
    {
        Now = new(2027, 3, 4, 9, 0, 0, DateTimeKind.Utc);
        List<object?> triggers = [];
        // Keeps the first parameter of each event, which for cluster updates tells what kind of
        // change it was.
        App.Root.Listen(AnalyticsController.Instance.OnSendEvent,
            (analyticsEvent, _) => triggers.Add(analyticsEvent.Parameters[0].Value));
        var clusters = Player.ClustersSave;
        Dictionary<string, string> reply = new()
            { ["status"] = "success", ["id"] = "me", ["a"] = "3", ["b"] = "2.7", ["c"] = "-1", ["d"] = "word" };
        Assert.True(clusters.ShouldUpdateFromAnalytics());
        clusters.UpdateFromAnalytics(reply);
        Assert.False(clusters.ShouldUpdateFromAnalytics());
        // 2.7 is cut to 2, a word counts as 0 and a negative number is left out. The status and
        // the id are not clusters.
        Assert.Equal(new() { ["a"] = 3, ["b"] = 2, ["d"] = 0 }, clusters.Clusters);
        // ShouldUpdateFromAnalytics only advises the caller: a further update is still processed
        // and reported, here as no change.
        clusters.UpdateFromAnalytics(reply);
        // Removing a cluster counts as a change too, since each reply replaces the old set.
        reply.Remove("a");
        clusters.UpdateFromAnalytics(reply);
        Assert.Equal(["first", "no_change", "change"], triggers);
    }
}
