using Zimoweave.LocalServices;

/// <summary>Films between levels: who sees them, how often, and what ends them.</summary>
public sealed class InterstitialTests : AdTest
{
    private static AdInterstitial Seen => AdsController.Interstitials;
    private static InterstitialAdConfig Config => Player.EventConfigData.InterstitialAdConfig!;

    private void BeginWithFilms()
    {
        Begin(network: true);
        AdTesters.EnableInterstitialsForTesting();
    }

    private int calls;
    private void Break(AdOutcome? outcome = null)
    {
        calls = 0;
        Ads.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelPassed, () => calls++);
        if (outcome is not { } comes) return;
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.AdBreak));
        Answer(comes);
    }

    [Fact]
    public void After_a_won_level_one_can_touch_it_and_the_way_on_follows()
    {
        BeginWithFilms();
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Seen.levelsPassedSinceAd = 99;
        Game.EndGame(true);
        Answer(AdOutcome.Seen);
        Assert.True(Host.RunUntil(() => Button("continue") is { Shown: true, Scale: 1 }, 5));
    }

    [Theory]
    [InlineData(AdOutcome.Seen, 10)]
    // the network lets the player close the film at this point, so it counts as seen
    [InlineData(AdOutcome.ClosedEarly, 10)]
    [InlineData(AdOutcome.CannotBeShown, 0)]
    [InlineData(AdOutcome.NeverEnds, 0)]
    public void It_is_announced_pays_coins_and_holds_nobody_up(AdOutcome outcome, int coins)
    {
        BeginWithFilms();
        Break(outcome);
        Host.Run(outcome == AdOutcome.NeverEnds ? 64 : 2);
        Assert.Equal((coins, 1, false), (Coins, calls, PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal(coins / 10, Seen.dailyAdsShown);
        Break(AdOutcome.Seen);
        Host.Run(2);
        Assert.Equal((coins + 10, 1), (Coins, calls));
    }

    [Fact]
    public void One_that_takes_longer_than_the_game_waits_pays_all_the_same()
    {
        BeginWithFilms();
        Break();
        Host.Run(64);
        Assert.Equal((0, 1), (Coins, calls));
        Answer(AdOutcome.Seen);
        Assert.Equal((10, 1), (Coins, calls));
    }

    [Fact]
    public void After_one_that_never_ended_the_next_is_asked_for_until_there_is_an_answer()
    {
        BeginWithFilms();
        Break(AdOutcome.NeverEnds);
        Network.Answers = false;
        Host.Run(64 + (float)AdServiceOptimizer.InterstitialLoadRetrySeconds);
        Network.Answers = true;
        Break();                                                // no film is ready yet, so the game asks for one again
        Host.Run(1);
        Break(AdOutcome.Seen);
        Assert.Equal(10, Coins);
    }

    /// <summary>The world that comes with the game sends no rules for these films, so nobody sees any there.</summary>
    [Fact]
    public void Nobody_sees_one_who_has_paid_or_came_by_themselves()
    {
        Begin(network: true);
        Assert.Equal("not_enabled", Seen.GetBlockReason());
        Break();
        Assert.Equal(1, calls);

        BeginWithFilms();
        Assert.Null(Seen.GetBlockReason());
        Player.Settings.SetAsPayer();  // paid for a life in a lost level, which the purchase history doesn't contain
        Assert.Equal("not_enabled", Seen.GetBlockReason());
        Player.Settings.payer = false;
        Config.CampaignTargetingKillSwitch = true;
        Assert.Null(Seen.GetBlockReason());
        Attribute("(not set)");
        Assert.Equal("not_enabled", Seen.GetBlockReason());
        Attribute("Another");
        Assert.Null(Seen.GetBlockReason());
        Config.CampaignTargetingKillSwitch = false;
        Assert.Equal("not_enabled", Seen.GetBlockReason());
        Config.CampaignNames = [" ANOTHER "];
        Assert.Null(Seen.GetBlockReason());

        static void Attribute(string campaign) => AttributionManager.Instance.ApplyServerAttribution(
            new Dictionary<string, string> { ["afServerCampaign"] = campaign });
    }

    [Fact]
    public void The_rules_are_asked_in_their_order()
    {
        BeginWithFilms();
        Player.Settings.installTimestamp = Util.DateNow.AddDays(-3).Ticks;
        var slot = Config.DayOnePlusSessions!;
        Player.LastPassedLevel = 3;
        (Config.MinLevel, Config.CooldownAfterRewarded) = (5, 90);
        (slot.DailyCap, slot.SessionCap, slot.Cooldown) = (3, 2, 60);
        Expect("min_level");
        Player.LastPassedLevel = 4;
        Seen.RegisterRewardedAdClosed();
        Expect("rewarded_cooldown");
        Now += TimeSpan.FromSeconds(91);
        Expect(null);
        Seen.OnAdShown(AdPlacement.interstitialLevelPassed);
        Expect("cooldown");
        Seen.OnAdShown(AdPlacement.interstitialLevelPassed);
        Expect("session_cap");
        ComeBack();
        Expect("cooldown");
        Seen.OnAdShown(AdPlacement.interstitialLevelPassed);
        Expect("daily_cap");
        Now += UntilTomorrow;
        Expect(null);
        Config.DayOnePlusSessions = null;
        Expect("no_slot");

        static void Expect(string? reason) => Assert.Equal(reason, Seen.GetBlockReason());
    }

    /// <summary>A player who only looks away for a moment continues the same session.</summary>
    [Fact]
    public void The_first_day_has_sittings_of_its_own()
    {
        BeginWithFilms();
        Player.Settings.installTimestamp = Util.DateNow.Ticks;
        Config.SessionResumeGraceSeconds = 400;
        Assert.Equal((1, PacingSlot.DayZeroFirstSession), (Seen.sessionsToday, Seen.GetRules()!.When));
        ComeBack(after: 350);
        Assert.Equal(1, Seen.sessionsToday);
        App.SetFocus(false);
        Now += TimeSpan.FromSeconds(401);
        App.Slept += 401;
        App.SetFocus(true);
        Assert.Equal((2, PacingSlot.DayZeroOtherSessions), (Seen.sessionsToday, Seen.GetRules()!.When));
        Now += UntilTomorrow;
        Assert.Equal(PacingSlot.DayOnePlusSessions, Seen.GetRules()!.When);
    }

    [Fact]
    public void It_comes_after_so_many_levels_of_a_kind()
    {
        BeginWithFilms();
        Config.DayZeroFirstSession = Config.DayOnePlusSessions = new() { LevelPassLimit = 2 };
        Assert.Equal([false, false, true, true], Enumerable.Range(0, 4).Select(_ => Ads.RegisterPassedLevel()));
        Assert.True(Ads.RegisterFailedLevel());
        Seen.OnAdShown(AdPlacement.interstitialLevelPassed);
        Assert.Equal((0, 1), (Seen.levelsPassedSinceAd, Seen.levelsFailedSinceAd));
    }

    /// <summary>
    /// The value of the player's first film, the hours since then, and the rules that must be found for them.
    /// </summary>
    [Theory]
    [InlineData(null, 1, "all")]
    [InlineData(4.9f, 1, "low")]
    [InlineData(5f, 1, "high")]
    [InlineData(5f, 50, "all")]
    public void A_test_may_set_the_pace_by_what_a_film_is_worth(float? worth, int hours, string found)
    {
        var test = new InterstitialTestConfig
        {
            Configs =
            [
                null!, new() { MaxEcpm = 5, MinLevel = 1 }, new() { MinEcpm = 5, ActiveHours = 48, MinLevel = 2 },
                new() { MinLevel = 3 },
            ],
        };
        var range = test.FindRange(worth is { } ecpm ? new() { ECPM = ecpm } : null, Now, Now.AddHours(hours));
        Assert.Equal(found, new[] { "", "low", "high", "all" }[range!.MinLevel]);
    }

    [Fact]
    public void Whoever_has_seen_one_may_buy_that_there_are_no_more()
    {
        StartOnMap(20);
        BeginWithFilms();
        Config.DefaultRemoveAdsOffers = [new() { ProductId = "nap_low_1", Rewards = [new(Consumable.Coin, 7)] }];
        var offer = EventsManager.Get<RemoveAdsController>();
        Assert.True(offer.IsOnMap);
        Assert.Contains(ShopOffers.Instance.Now(), one => one.opens == PopupType.RemoveAds);
        Assert.True(Host.RunUntil(() =>  // the offer also opens once by itself, after other popups
        {
            if (PopupManager.Instance.IsPopupOpened(PopupType.RemoveAds)) return true;
            PopupManager.Instance.HideAllPopups();
            Game.TryRunNext();
            return false;
        }));
        Host.Run(1);
        int coins = Coins;
        Host.Tap(Button("buy")!);
        Host.Run(1);
        Host.Tap(Button("pay")!);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Reward)));
        Host.Run(1.5f);
        Assert.Equal((coins + 7, false, "not_enabled"), (Coins, offer.IsOnMap, Seen.GetBlockReason()));
        Assert.True(Seen.removeAdsPopupShown);
    }

    /// <summary>
    /// The purchase is completed after a restart, when the popup that sold it is gone. The product contains nothing but
    /// the end of the films.
    /// </summary>
    [Fact]
    public void What_was_paid_for_without_films_is_never_lost()
    {
        BeginWithFilms();
        var shop = PurchaseController.Instance;
        shop.StartInit();
        RemoteConfigController.Instance.Init();
        shop.ProcessPurchase(new(new("nap_t1_1", "", "Z 1", 1, "ZIM") { transactionID = "1" }));
        Assert.Equal((true, "not_enabled"), (Player.IsPayer(), Seen.GetBlockReason()));
    }
}
