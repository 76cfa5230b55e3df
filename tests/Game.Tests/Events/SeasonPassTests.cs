/*
 * Checks how points are earned, how tiers turn into coins, and how a season starts, ends and
 * survives restarts, wrong clocks and records from other devices. Most tests begin a season, add
 * points through Ladder and then call PayReachedTiers, since reaching a tier and paying it are
 * separate steps. UpdateRun makes the season look at the clock and the saved data again, and
 * EndEvent closes it. The coin totals tell which tiers were paid: tier 0 pays 1, tier 1 pays 10
 * and so on, and the pass adds twice that, so two tiers give 11 or 33.
 */
using Newtonsoft.Json.Linq;

/// <summary>The rules of the season pass: what gives points, and that each prize is paid once.</summary>
public sealed class SeasonPassTests : SeasonPassTestBase
{
    /// <summary>On other days another offer comes first.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(10, false)]
    [InlineData(20, true)]
    public void The_pass_is_the_first_offer_on_the_first_days_and_on_the_last_day(int day, bool isFirst)
    {
        Begin();
        Now = Now.Date.AddDays(day);
        // The queue is emptied and a rival offer is registered, so the first entry shows which of
        // the two wins. UpdateRun comes before the queue is filled, because the season has to know
        // the new day by then.
        Game.ClearMapInteractions();
        PopupQueue.Instance.AddToActivePopup("biggerbetter");
        Ladder.UpdateRun();
        PopupQueue.Instance.AddToEnterInteraction();
        Assert.Equal(isFirst, Game.MapInteractionQueue.PeekNext()!.Kind is "season_pass_purchase");
    }

    [Fact]
    public void Levels_quests_and_prizes_give_points()
    {
        Begin();
        // Both modes give PerLevelPointAmount, 10 each. The four modes in the loop and a failed
        // level add nothing, so the total stays at 20.
        FinishLevel(GameMode.Regular);
        FinishLevel(GameMode.ChampionsLottery);
        Assert.Equal(20, Ladder.Points);
        foreach (var mode in (GameMode[])[GameMode.Timed, GameMode.NonStopZimo, GameMode.Zimodoku, GameMode.ZimoClash])
            FinishLevel(mode);
        FinishLevel(GameMode.Regular, passed: false);
        Assert.Equal(20, Ladder.Points);
        // The table of quest points has two entries, 20 and 30. The difficulties -1 and 7 lie
        // outside it and count as the nearest entry: 20 + 20 + 30 = 70.
        GameManager.OnDailyQuestRewardClaimed.Raise("Fill Rows ", -1);
        GameManager.OnDailyQuestRewardClaimed.Raise("Fill Rows ", 7);
        Assert.Equal(70, Ladder.Points);
        // Points can also come as a prize through the wallet: 70 + 5 = 75. Of the 20 picture
        // tickets 9 count, because the story has no more pictures.
        Wallet.Increase([new(Consumable.SeasonPassPoints, 5), new(Consumable.StoryPictureTicket, 20)], "test", "test");
        Assert.Equal((75, 9), (Ladder.Points, Data.StoryProgressPoints));
        BuyPass();
        // With the pass a level gives 20 in place of 10: 75 + 20 = 95.
        FinishLevel(GameMode.Regular);
        Assert.Equal(95, Ladder.Points);

        GivePoints(400);  // all points are reached, and from now on nothing adds any
        Ladder.PayReachedTiers();
        int before = Ladder.Points;
        FinishLevel(GameMode.Regular);
        GameManager.OnDailyQuestRewardClaimed.Raise("Fill Rows", 0);
        Assert.Equal(before, Ladder.Points);
    }

    [Theory]
    [InlineData(false, 11)]
    [InlineData(true, 33)]
    public void Each_tier_pays_once_whenever_the_game_is_killed(bool hasPass, int expectedCoins)
    {
        Begin();
        if (hasPass) BuyPass();
        // 250 points reach two tiers of 100 and leave 50 over. After the restart both tiers must
        // still be owed while no coin has been paid. TiersToPay counts tiers and not prizes, so it
        // is 2 with and without the pass.
        GivePoints(250);
        Host.Run(.1f);
        KillAndRestart();  // the tiers were reached, but not paid
        Ladder.UpdateRun();
        Assert.Equal((0, 2), (Coins, Ladder.TiersToPay));
        Ladder.PayReachedTiers();
        Host.Run(.1f);
        KillAndRestart();  // the tiers were paid, but the player hasn't seen it
        Ladder.UpdateRun();
        Assert.Equal((expectedCoins, 0), (Coins, Ladder.TiersToPay));
        // A second call finds nothing owed and returns an empty list.
        Assert.Empty(Ladder.PayReachedTiers());
        GivePoints(100);
        // 350 points reach the third tier. The list holds one entry for each prize, so the pass
        // makes it two.
        Assert.Equal(hasPass ? 2 : 1, Ladder.PayReachedTiers().Count);
    }

    /// <summary>
    /// Looks come again after a year. For a look that the player already had, the tier pays coins. A look that is won
    /// in this season doesn't change its tier.
    /// </summary>
    [Fact]
    public void A_tier_pays_coins_in_place_of_a_cosmetic_that_the_player_already_had()
    {
        Player.CosmeticsSave.Init();
        // For an avatar the amount names which one it is, so this gives avatar 76 and not 76
        // pieces. It has to be owned before the season is announced, since a look won later must
        // not turn its tier into coins.
        Wallet.Increase([new(Consumable.Avatar, 76)], "test", "test");
        Announce(EventName.SeasonPass, Config(1, 500, CalendarConfig(EventName.SeasonPass)));
        BuyPass();
        string[] prizesBefore = DescribePrizes();
        Assert.Equal(["150x Coin", "1x CosmeticTile", "77x Avatar"], prizesBefore);
        GivePoints(20_000);
        // Paying hands out the cells and avatar 77, so the player owns them from now on. Their
        // tiers must still describe the looks and not switch to coins.
        Ladder.PayReachedTiers();
        Assert.Equal(prizesBefore, DescribePrizes());

        static string[] DescribePrizes() =>
            [.. new[] { 0, 8, 24 }.Select(tier => $"{Ladder.GetPremiumRewards(tier).AsList().Single()}")];
    }

    [Fact]
    public void The_pass_also_pays_tiers_reached_before_its_purchase_and_none_twice()
    {
        Begin();
        // Tier 0 is reached and pays 1 coin to a player without the pass. The next 100 points
        // reach tier 1, which is still unpaid when the pass is bought.
        GivePoints(150);
        Ladder.PayReachedTiers();
        GivePoints(100);  // points from a level, after which the player buys the pass
        BuyPass();
        // Three prizes are due: 2 for tier 0 from the pass, and 10 and 20 for tier 1. With the
        // coin paid earlier that makes 33. The list is sorted, so the test doesn't fix the order
        // of payment.
        Assert.Equal(["0 pass", "1 all", "1 pass"], Ladder.PayReachedTiers().Select(tier =>
            $"{tier.step} {(tier.isPremium ? "pass" : "all")}").Order());
        Assert.Equal(33, Coins);
        // 350 points reach tier 2, which pays 100 + 200 on top of the 33.
        GivePoints(100);
        Ladder.PayReachedTiers();
        Assert.Equal(333, Coins);
    }

    [Theory]
    [InlineData("baseRewards", false, 4, 4)]
    [InlineData("premiumRewards", true, 8, 1115)]
    public void A_prize_of_points_leads_to_the_next_tier(string rewardList, bool hasPass, int prizes, int coins)
    {
        // Just the named list is replaced, and the other keeps its usual coins. Each prize in the
        // new list holds 60 points and 1 coin.
        Begin(new
        {
            Rewards = new Dictionary<string, object> { [rewardList] = Enumerable.Range(0, 4).Select(_ => new
            {
                classicRewards = new[] { new { type = Points, amount = 60 }, new { type = Coin, amount = 1 } },
            }) },
        });
        if (hasPass) BuyPass();
        GivePoints(230);
        // One call has to follow the chain: 230 points reach two tiers, whose 120 points lead to
        // 350 and the third tier, then 410 and the fourth, then 470. Without the pass that is 4
        // prizes and 4 coins. With it the usual 1111 coins come on top, which makes 8 prizes and
        // 1115 coins.
        Assert.Equal(prizes, Ladder.PayReachedTiers().Count);
        Assert.Equal((coins, 470, 470), (Coins, Ladder.Points, Data.LastCoinAmountShown));
    }

    [Fact]
    public void A_tier_pays_what_it_held_when_it_was_reached()
    {
        Begin();
        BuyPass();
        GivePoints(150);
        Host.Run(.1f);
        KillAndRestart();
        // The same season is announced again with 500 coins in each tier for everybody. The list
        // of the pass isn't named, so it stays as it was.
        Announce(EventName.SeasonPass, SeasonConfig(extraFields: new
        {
            Rewards = new { baseRewards = Enumerable.Range(0, 4).Select(_ => new
            {
                classicRewards = new[] { new { type = Coin, amount = 500 } },
            }) },
        }));
        Ladder.PayReachedTiers();
        // Tier 0 was reached under the old prizes and pays 1 + 2. Tier 1 is reached at 200 points,
        // after the change, and pays 500 + 20, which gives 523.
        Assert.Equal(3, Coins);
        GivePoints(50);
        Ladder.PayReachedTiers();
        Assert.Equal(523, Coins);
    }

    [Fact]
    public void Levels_still_give_points_after_the_season_but_the_energy_bonus_is_gone()
    {
        Begin();
        BuyPass();
        Now += TimeSpan.FromDays(20.5);
        // Half a day after the end the bonus of the pass has already gone, even before UpdateRun
        // has run. While it lasts the values are 150 and 80.
        Assert.Equal((100, 120), (ConfigVariables.GetMaximumCurrency(Consumable.Energy), ConfigVariables.EnergyPeriod));
        Ladder.UpdateRun();
        // The season is ending but not yet closed, so points still count: 20 for a level with the
        // pass and 20 for the easiest quest. After EndEvent the same level adds nothing.
        FinishLevel(GameMode.Regular);
        GameManager.OnDailyQuestRewardClaimed.Raise("Fill Rows", 0);
        Assert.Equal((EventState.Ending, 40, false), (Ladder.State, Ladder.Points, Ladder.IsOnMap));
        Ladder.EndEvent();
        FinishLevel(GameMode.Regular);
        Assert.Equal(40, Ladder.Points);
    }

    [Fact]
    public void Unpaid_tiers_are_paid_at_the_seasons_end_before_the_next_one_begins()
    {
        Begin();
        BuyPass();
        GivePoints(250);
        AdvanceTime(TimeSpan.FromDays(21));
        // The old season is announced as over together with its successor. Version 1 must stay in
        // place while its tiers are unpaid, or the new season would wipe them.
        Announce(EventName.SeasonPass, SeasonConfig(1, -1), SeasonConfig(2));
        Assert.Equal((EventState.Ending, 1), (Ladder.State, Data.version));
        // The second call must not pay again: two tiers with the pass are worth 33 coins once.
        // UpdateRun then starts version 2 with no points and no pass.
        Ladder.EndEvent();
        Ladder.EndEvent();
        Assert.Equal(33, Coins);
        Ladder.UpdateRun();
        Assert.Equal((EventState.InProgress, 2, 0, false),
            (Ladder.State, Data.version, Data.SeasonPassPoints, Data.SeasonPassPurchased));
    }

    [Fact]
    public void A_season_stopped_by_the_server_still_pays_the_reached_tiers()
    {
        Begin();
        GivePoints(120);
        // Nobody calls PayReachedTiers here. The announcement itself has to pay the 1 coin of tier
        // 0 before the season becomes unavailable.
        Announce(EventName.SeasonPass, SeasonConfig(extraFields: new { KillSwitch = 2 }));
        Assert.Equal((1, EventState.Unavailable), (Coins, Ladder.State));
    }

    [Theory]
    [InlineData(2.99, false)]
    [InlineData(3.01, true)]
    public void A_season_begins_only_if_at_least_three_days_are_left(double days, bool isExpected)
    {
        // The two lengths lie just below and just above the limit of three days.
        Announce(EventName.SeasonPass, SeasonConfig(days: days));
        Assert.Equal(isExpected, Ladder.IsInProgress);
    }

    [Fact]
    public void The_season_uses_the_clock_of_the_server_and_not_of_the_computer()
    {
        Player.UpdateServerTime(Now);
        Begin();
        // The ad starts its pause of 60 minutes. Measured by the computer's clock, both the pause
        // and the 20 days would be over after the jump. The server's clock has to move 61 minutes
        // before the next ad is allowed.
        Ladder.PayForVideoAd();
        Now += TimeSpan.FromDays(30);  // only the clock of the computer has moved, not the server's
        Ladder.UpdateRun();
        Assert.Equal((EventState.InProgress, false), (Ladder.State, Ladder.AreAdConditionsMet));
        Player.UpdateServerTime(Player.GetServerTime().AddMinutes(61));
        Assert.True(Ladder.AreAdConditionsMet);
    }

    /// <summary>
    /// The player has paid for the season, so a server whose clock is wrong by a year must not end it.
    /// </summary>
    [Theory]
    [InlineData(400), InlineData(-400)]
    public void A_paid_season_continues_if_the_server_clock_is_wrong_by_a_year(int days)
    {
        Begin();
        BuyPass();
        Player.UpdateServerTime(Now.AddDays(days));
        Host.Run(1);
        Ladder.UpdateRun();
        Assert.Equal((EventState.InProgress, true), (Ladder.State, Data.SeasonPassPurchased));
        // The wrong time is given again after the restart and before UpdateRun, because the season
        // is then read from its saved data and must withstand the same error a second time.
        QuitAndRestart();
        World = LocalServer.Open();
        Player.UpdateServerTime(Now.AddDays(days));
        Ladder.UpdateRun();
        Assert.Equal((EventState.InProgress, true), (Ladder.State, Data.SeasonPassPurchased));
    }

    /// <summary>
    /// The season began too early, with the clock six days ahead. When the clock is set right, the season ends while
    /// its popup is open.
    /// </summary>
    [Fact]
    public void Correcting_the_clock_ends_the_season_without_errors_in_its_open_popup()
    {
        Player.UpdateServerTime(Now);
        var season = SeasonConfig();
        // The start lies 5 days ahead and the clock then jumps 6, so the season is one day old
        // when it begins. Turning the clock back later puts the present before the start.
        season["CustomConditions"]!["DateStart"] = Now.AddDays(5);
        Now += TimeSpan.FromDays(6);
        Player.UpdateServerTime(Now);
        Announce(EventName.SeasonPass, season);
        GivePoints(120);
        Ladder.PayReachedTiers();
        // The log is cleared after the preparation, so the last check judges just what happens
        // while the popup is open.
        Log.RecentLines.Clear();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Host.Run(1);
        Now -= TimeSpan.FromDays(6);
        Host.Run(1);
        // A new window shape makes the popup arrange itself again, and the ad pays out, both
        // without a season to draw on. The empty TierPointsSave confirms that the season really
        // was removed.
        App.Resize(1600, 900);
        Ladder.PayForVideoAd();
        Host.Run(1);
        Assert.Empty(Data.TierPointsSave);
        Assert.DoesNotContain(Log.RecentLines, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    [Fact]
    public void The_tutorial_goes_on_in_a_window_of_another_shape()
    {
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null));
        // The window becomes wide, so the ladder turns horizontal in the middle of the lesson. The
        // bubble must survive this, and a tap must still lead on to the pointing hand.
        App.Resize(1440, 900);
        Host.Run(1);
        Assert.True(App.Root.Find<SeasonPassLadder>()!.IsHorizontal);
        Assert.NotNull(App.Root.Find<SpeechBubble>());
        Host.Tap(App.Root.Find<SeasonPassTutorial>()!);
        Assert.True(Host.RunUntil(() => App.Root.Find<TutorialHandHelper>() is { IsVisible: true }));
    }

    [Theory]
    [InlineData("{ \"RewardTierPointsNeeded\": [100, 100] }")]
    [InlineData("{ \"RewardTierPointsNeeded\": [100, 0, 100, 100] }")]
    [InlineData("{ \"PlayerAheadTiers\": [] }")]
    [InlineData("{ \"QuestPointsPerDifficulty\": null }")]
    [InlineData("{ \"Rewards\": null }")]
    public void A_season_with_an_invalid_configuration_does_not_begin(string change)
    {
        // The changes are merged over a valid season of four tiers: too few tiers, a tier of zero
        // points, no thresholds, no quest points, no prizes. SeasonConfig replaces arrays and lets
        // null overwrite, without which the short list would be appended and the nulls ignored.
        Announce(EventName.SeasonPass, SeasonConfig(extraFields: JObject.Parse(change)));
        Assert.Equal(EventState.Unavailable, Ladder.State);
    }

    [Fact]
    public void A_player_who_is_far_ahead_needs_twice_the_points_per_tier_but_never_more()
    {
        Begin(new { PlayerAheadTiers = new[] { 200 } });
        // The threshold is 200 points. At 100 nothing changes. At 200 two tiers are complete, and
        // the tier now under way doubles to 200, while the one after it waits its turn. 300 points
        // therefore complete two tiers and not three.
        GivePoints(100);
        Assert.Equal([100, 100, 100, 100], Data.TierPointsSave);
        GivePoints(100);
        Assert.Equal([100, 100, 200, 100], Data.TierPointsSave);
        GivePoints(100);
        Assert.Equal(2, Ladder.CompletedTiers);
        // A saved need of 900 is above twice the configured 100, so the next start must bring it
        // down to 200.
        Data.TierPointsSave[3] = 900;
        QuitAndRestart();
        Announce(EventName.SeasonPass, SeasonConfig(extraFields: new { SegmentationKillSwitch = true }));
        Assert.Equal([100, 100, 200, 200], Data.TierPointsSave);
    }

    [Fact]
    public void A_record_from_another_device_never_removes_a_purchased_pass()
    {
        Begin();
        GivePoints(120);
        string olderCopy = Data.WriteForServer();
        BuyPass();
        // The copy was written before the purchase, so taking it over whole would lose the pass.
        Data.MergeServerCopy(olderCopy);
        Assert.True(Data.SeasonPassPurchased);
        // A record of an older season and an empty text must both leave version and points
        // untouched.
        Data.MergeServerCopy(new SeasonPassPlayerData { version = 0 }.WriteForServer());
        Data.MergeServerCopy("");
        Assert.Equal((1, 120), (Data.version, Data.SeasonPassPoints));
    }

    /// <summary>The other device has more points, but doesn't know of the pass.</summary>
    [Fact]
    public void Prizes_of_the_pass_paid_on_one_device_are_not_paid_again_on_another()
    {
        Begin();
        GivePoints(100);
        string olderCopy = Data.WriteForServer();
        BuyPass();
        Ladder.GiveEarnedCheckpointRewards();
        Assert.Equal(1 + 2, Coins);
        // The other device has earned 200 points and paid both tiers for everybody, but knows
        // nothing of the pass. The merge has to keep the higher progress of each side.
        var otherDevice = (SeasonPassPlayerData)RecordText.Read(olderCopy, typeof(SeasonPassPlayerData))!;
        otherDevice.SeasonPassPoints = 200;
        otherDevice.BaseTiersPaid = 2;
        Data.MergeServerCopy(otherDevice.WriteForServer());
        // Tier 0 of the pass was paid here and both common prizes count as paid, so just the 20
        // coins of the pass for tier 1 are still due.
        Ladder.GiveEarnedCheckpointRewards();
        Assert.Equal(1 + 2 + 20, Coins);
    }

    [Fact]
    public void A_pass_waits_in_the_store_until_a_season_can_take_it()
    {
        var purchases = PurchaseController.Instance;
        World = LocalServer.Open();
        purchases.StartInit();
        RemoteConfigController.Instance.Init();
        // The store gets a different transaction number each time, so the two payments count as
        // two purchases and not as a repeat.
        void PayInStore(string id) =>
            purchases.ProcessPurchase(new(World.Shop.Find("season_pass")! with { transactionID = id }));
        PayInStore("before the first season");
        Begin();
        // Beginning a season doesn't fetch the payment. The store has to be started again, and
        // then it finds a season that can take the pass.
        Assert.False(Data.SeasonPassPurchased);
        purchases.StartInit();
        Assert.True(Data.SeasonPassPurchased);
        // a second payment counts for the next season
        PayInStore("once more");
        // The second payment stays unhandled while this season already has its pass. It is
        // delivered when version 2 is running and the store starts once more.
        Assert.Single(SaveSystem.GetData<PurchasesSave>().handledTransactions);
        Assert.Equal((150, 80), (ConfigVariables.GetMaximumCurrency(Consumable.Energy), ConfigVariables.EnergyPeriod));
        Ladder.EndEvent();
        Assert.Equal(100, ConfigVariables.GetMaximumCurrency(Consumable.Energy));
        Announce(EventName.SeasonPass, SeasonConfig(2));
        purchases.StartInit();
        Assert.Equal((2, true), (Data.version, Data.SeasonPassPurchased));
    }

    /// <summary>
    /// Only the last offer says what the pass still brings in this season. Every other offer promises a whole season.
    /// </summary>
    [Theory]
    [InlineData(PopupType.SeasonPassPurchase, false)]
    [InlineData(PopupType.SeasonPassEnd, true)]
    public void A_pass_bought_after_the_season_is_for_the_next_one_except_in_the_last_offer(
        PopupType offer, bool isLast)
    {
        World = LocalServer.Open();
        RemoteConfigController.Instance.Init();
        PurchaseController.Instance.StartInit();
        // The value is thrown away, so the read matters just for what it sets going. It has to
        // come before the clock moves.
        _ = World.Shop.AvailableMoney;
        Now += TimeSpan.FromDays(30);  // meanwhile the purse of play money fills
        var season = SeasonConfig(tiers: 5);
        var cells = new { type = Consumable.CosmeticTile, amount = 1, descriptionData = "Beach/v1" };
        ((JArray)season["Rewards"]!["premiumRewards"]![0]!["classicRewards"]!).Add(JObject.FromObject(cells));
        Announce(EventName.SeasonPass, season);
        Data.justActivated = false;
        GivePoints(500);
        // All five tiers pay everybody's prizes: 11111 coins. The prizes of the pass, 22222 coins
        // and the cells added to the first tier, are still open.
        Ladder.PayReachedTiers();
        // The ordinary offer is opened while the season runs and stays open past its end. The last
        // offer is opened after the end. Both purchases thus happen at the same time and differ
        // just in the offer.
        if (!isLast) PopupManager.Instance.ShowPopupNow(offer, "shop");
        Now += TimeSpan.FromDays(21);
        Ladder.UpdateRun();
        if (isLast) PopupManager.Instance.ShowPopupNow(offer);
        Host.Run(2);
        Host.Tap(App.Root.Find<BigButton>("buy")!);
        Host.Run(.5f);
        Host.Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>("pay")!);
        Host.Run(2);
        // In the last offer the pass counts for the old season and pays at once: 11111 + 22222 =
        // 33333. Otherwise the coins stay as they were and the payment waits.
        Assert.Equal((isLast, isLast ? 33333 : 11111), (Data.SeasonPassPurchased, Coins));
        if (isLast)
        {
            // The prize contains new cells, so closing it leads to the popup where they can be put
            // on.
            Host.Run(3);
            Host.Tap(App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
            Host.Run(2);
            Assert.Equal(PopupType.Cosmetics, PopupManager.Instance.GetCurrentPopupType());
        }
        if (!isLast) Ladder.EndEvent();
        Announce(EventName.SeasonPass, SeasonConfig(2));
        PurchaseController.Instance.StartInit();
        // The waiting payment goes to version 2. One used in the last offer must not give the next
        // season a pass as well.
        Assert.Equal((2, !isLast), (Data.version, Data.SeasonPassPurchased));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Video_ads_are_limited_by_the_countrys_daily_cap_or_else_by_a_pause(bool hasDailyCap)
    {
        AdsController.Instance.Init();
        ConfigVariables.GeoAdPlacementGroupOneTestActive = hasDailyCap;
        ConfigVariables.GeoAdPlacementGroupTwoTestActive = false;
        SaveSystem.GetData<AdSeasonalPassCurrency>().ApplyConfig(new() { DailyCap = 2 }, resetsCounts: true);
        Begin();
        // A skipped ad starts no pause, so another is available at once. It does use up one of the
        // two ads of the daily cap, which is why the next ad is the last one that day.
        Ladder.PayForVideoAd(isAdSkipped: true);
        Assert.True(Ladder.HasVideoAd);
        Ladder.PayForVideoAd();
        Assert.False(Ladder.HasVideoAd);
        Now += TimeSpan.FromMinutes(61);
        // 61 minutes are longer than the pause of 60 but don't begin a new day, so the wait helps
        // just where no cap applies.
        Assert.Equal(!hasDailyCap, Ladder.HasVideoAd);
    }

    [Fact]
    public void The_time_left_is_right_again_after_the_server_clock_was_a_year_ahead()
    {
        Begin();
        BuyPass();
        Player.UpdateServerTime(Now.AddDays(400));
        Ladder.UpdateRun();
        Assert.Equal((EventState.InProgress, false), (Ladder.State, Data.ended));
        Player.UpdateServerTime(Now.AddHours(5));
        // Five of the 480 hours have passed, so 475 are left. Both sides are negated, and a tenth
        // of an hour is allowed for rounding.
        Assert.Equal(5 - 20 * 24, -Ladder.RemainingTime.TotalHours, .1);
    }

    /// <summary>The store delivers the pass while the game starts, before the season is known.</summary>
    [Fact]
    public void A_pass_that_was_paid_for_waits_until_its_season_is_known()
    {
        Begin();
        GivePoints(250);
        Host.Run(1);
        QuitAndRestart();
        // Right after the restart the season hasn't been loaded, so the pass must be refused for
        // now. UpdateRun restores it from the save without a new announcement, and delivery
        // becomes possible.
        Assert.False(Ladder.CanDeliver(SeasonPassController.ProductId));
        Ladder.UpdateRun();
        Assert.True(Ladder.CanDeliver(SeasonPassController.ProductId));
    }

    [Fact]
    public void Trial_cosmetics_last_for_some_levels_and_keep_the_players_own_choice()
    {
        var cosmetics = Player.CosmeticsSave;
        cosmetics.cosmeticTile = "Sea/v1";
        // The tutorial is marked as done beforehand to show that a season with lent cells makes it
        // due again.
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);
        BeginWithTrialCosmetics();
        Assert.False(Player.IsTutorialCompleted(TutorialType.TrialCosmetics));
        Announce(EventName.LavaEvent, Config(1, 50, CalendarConfig(EventName.LavaEvent)));
        var run = Event<LavaEventController>().PlayerData;
        // The lava run counts as active with both flags set. Two levels finished during it would
        // use up the whole loan if they were counted.
        run.IsEventActive = run.PlayersInitialized = true;
        for (int level = 0; level < 2; level++)  // during the lava run lent cells wouldn't be seen, so the loan waits
        {
            Game.StartLevel(TenByTenLevel);
            Assert.Equal("Sea/v1", CosmeticLoader.LevelTiles.id);
            FinishLevel(GameMode.Regular);
        }
        run.IsEventActive = false;
        for (int level = 0; level < 2; level++)
        {
            // A multilayered level can't show the lent cells. The model is removed again so that
            // it doesn't affect the steps below.
            Game.LevelModel = new() { levelType = LevelType.Multilayered };
            Assert.False(Ladder.UseTrialCosmetics);
            Game.LevelModel = null;
            cosmetics.RemoveTrialCosmetics();  // as when the game starts again
            // The continue popup gets a snapshot to show. It must load the lent cells by itself,
            // as they were removed a moment ago.
            SaveSystem.GetData<SnapshotSave>().RegularSnapshot = new();
            PopupManager.Instance.ShowPopupNow(PopupType.ContinueLevel);
            Assert.Equal("Beach/v1", CosmeticLoader.LevelTiles.id);
            PopupManager.Instance.HideAllPopups();
            Game.StartLevel(TenByTenLevel);
            // The level shows the lent cells while the player's own choice stays stored. Finishing
            // the level takes one from the loan, so the second round ends it.
            Assert.Equal(("Beach/v1", "Sea/v1"), (CosmeticLoader.LevelTiles.id, CosmeticLoader.SelectedTiles.id));
            FinishLevel(GameMode.Regular);
        }
        Assert.Equal((false, 0), (Ladder.UseTrialCosmetics, cosmetics.trialCosmetics.Count));
        PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
        // the card before the level shows the same cells as the level
        Assert.Equal("Sea/v1", CosmeticLoader.LevelTiles.id);
        Game.StartLevel(TenByTenLevel);
        Assert.Equal("Sea/v1", CosmeticLoader.LevelTiles.id);
    }
}
