/// <summary>Video ads between levels: who sees them, how often, and what ends them.</summary>
public sealed class InterstitialTests : AdTestBase
{
    private static AdInterstitial Interstitials => AdsController.Interstitials;
    private static InterstitialAdConfig Config => Player.EventConfigData.InterstitialAdConfig!;

    /// <summary>
    /// StartAds has to come first, because it loads the event config that Config reads. With its
    /// rules alone GetBlockReason still says "not_enabled"; the debug row is what lifts that.
    /// </summary>
    private void EnableInterstitials()
    {
        StartAds(usesNetwork: true);
        AdDebugRows.EnableInterstitialsForTesting();
    }

    /// <summary>The number of times that the game was told to go on after the last interstitial.</summary>
    private int calls;

    /// <summary>
    /// Without an outcome this returns right after the request, so a test can leave the video ad
    /// open or expect that none appears. With an outcome the announcing popup must be open at once,
    /// and the network's button for that outcome is tapped. The counter starts again at zero, so a
    /// test reads the calls of the latest request only.
    /// </summary>
    private void ShowInterstitial(AdOutcome? outcome = null)
    {
        calls = 0;
        Ads.TryShowInterstitialWithAdBreak(AdPlacement.interstitialLevelPassed, () => calls++);
        if (outcome is not { } expectedOutcome) return;
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.AdBreak));
        EndAd(expectedOutcome);
    }

    [Fact]
    public void An_interstitial_after_a_win_accepts_taps_and_the_continue_button_follows()
    {
        EnableInterstitials();
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        // A count this high keeps a limit on won levels from holding the video ad back, so this
        // win brings one.
        Interstitials.levelsPassedSinceAd = 99;
        Game.EndGame(true);
        EndAd(AdOutcome.Seen);
        // Scale 1 means that the button has finished growing. A win screen that stays stuck behind
        // the closed video ad would run into the five seconds.
        Assert.True(Host.RunUntil(() => Button("continue") is { IsVisible: true, Scale: 1 }, 5));
    }

    [Theory]
    [InlineData(AdOutcome.Seen, 10)]
    // the network lets the player close the video ad at this point, so it counts as seen
    [InlineData(AdOutcome.ClosedEarly, 10)]
    [InlineData(AdOutcome.CannotBeShown, 0)]
    [InlineData(AdOutcome.NeverEnds, 0)]
    public void An_interstitial_is_announced_pays_coins_and_never_blocks_the_game(AdOutcome outcome, int coins)
    {
        EnableInterstitials();
        ShowInterstitial(outcome);
        // A video ad that never ends is given up after a timeout, and 64 seconds are enough to
        // pass it. The other outcomes report back by themselves, so two seconds do.
        Host.Run(outcome == AdOutcome.NeverEnds ? 64 : 2);
        Assert.Equal((coins, 1, false), (Coins, calls, PopupManager.Instance.IsAnyPopupOpened()));
        // 10 coins give 1 and 0 coins give 0: a showing that paid nothing must not use up the
        // daily limit.
        Assert.Equal(coins / 10, Interstitials.dailyAdsShown);
        // A second showing has to work after each of the outcomes. The helper has reset the
        // counter, so 1 is again the right number of calls.
        ShowInterstitial(AdOutcome.Seen);
        Host.Run(2);
        Assert.Equal((coins + 10, 1), (Coins, calls));
    }

    /// <summary>
    /// After the timeout the game has gone on, but the network's video ad is still there to be
    /// ended. Its late end adds the 10 coins and must not tell the game to go on a second time, so
    /// the calls stay at 1.
    /// </summary>
    [Fact]
    public void An_interstitial_that_ends_after_the_timeout_still_pays_its_coins()
    {
        EnableInterstitials();
        ShowInterstitial();
        Host.Run(64);
        Assert.Equal((0, 1), (Coins, calls));
        EndAd(AdOutcome.Seen);
        Assert.Equal((10, 1), (Coins, calls));
    }

    [Fact]
    public void The_next_interstitial_is_requested_again_until_the_ad_network_answers()
    {
        EnableInterstitials();
        ShowInterstitial(AdOutcome.NeverEnds);
        // Switched off only after the first video ad has begun, so that this one could still be
        // loaded. The request for its successor is the one that gets no answer, through the
        // timeout and the wait before a retry.
        Network.AnswersRequests = false;
        Host.Run(64 + (float)AdServiceOptimizer.InterstitialLoadRetrySeconds);
        Network.AnswersRequests = true;
        // No outcome is given here, because the helper would then insist on an open popup. The
        // second that follows gives the network time to answer.
        ShowInterstitial();  // no video ad is ready yet, so the game asks for one again
        Host.Run(1);
        ShowInterstitial(AdOutcome.Seen);
        Assert.Equal(10, Coins);
    }

    /// <summary>
    /// The world that comes with the game sends no rules for these video ads, so nobody sees any there.
    /// </summary>
    [Fact]
    public void Payers_and_players_without_an_ad_campaign_see_no_interstitials()
    {
        StartAds(usesNetwork: true);
        Assert.Equal("not_enabled", Interstitials.GetBlockReason());
        ShowInterstitial();
        // The callback has run without a step of the host: a blocked video ad lets the game go on
        // within the same call.
        Assert.Equal(1, calls);

        EnableInterstitials();
        Assert.Null(Interstitials.GetBlockReason());
        Player.Settings.SetAsPayer();  // paid for a life in a lost level, which the purchase history doesn't contain
        Assert.Equal("not_enabled", Interstitials.GetBlockReason());
        // Undone by hand, so that the campaign alone decides the reasons below.
        Player.Settings.payer = false;
        Config.CampaignTargetingKillSwitch = true;
        Assert.Null(Interstitials.GetBlockReason());
        SetCampaign("(not set)");
        Assert.Equal("not_enabled", Interstitials.GetBlockReason());
        // With the switch on, "Another" is enough although no list names it, while "(not set)"
        // counts as no campaign. With the switch off the name has to be in CampaignNames. The
        // entry " ANOTHER " matches, so case and outer spaces make no difference.
        SetCampaign("Another");
        Assert.Null(Interstitials.GetBlockReason());
        Config.CampaignTargetingKillSwitch = false;
        Assert.Equal("not_enabled", Interstitials.GetBlockReason());
        Config.CampaignNames = [" ANOTHER "];
        Assert.Null(Interstitials.GetBlockReason());

        static void SetCampaign(string campaign) => AttributionManager.Instance.ApplyServerAttribution(
            new Dictionary<string, string> { ["afServerCampaign"] = campaign });
    }

    /// <summary>
    /// Each step leaves the earlier reasons settled and adds one more, so the expected text also
    /// shows which rule wins when several apply. Both caps win over a cooldown that is still
    /// running.
    /// </summary>
    [Fact]
    public void Interstitials_are_blocked_by_level_cooldown_and_limits_in_a_fixed_order()
    {
        EnableInterstitials();
        // Three days after the installation the rules of DayOnePlusSessions apply, which are the
        // ones changed here.
        Player.Settings.installTimestamp = Util.DateNow.AddDays(-3).Ticks;
        var pacing = Config.DayOnePlusSessions!;
        Player.LastPassedLevel = 3;
        Config.MinLevel = 5;
        Config.CooldownAfterRewarded = 90;
        pacing.DailyCap = 3;
        pacing.SessionCap = 2;
        pacing.Cooldown = 60;
        ExpectBlockReason("min_level");
        // The level that comes next is what counts: after level 3 it is 4, below the minimum of 5,
        // and after level 4 it is 5, which is enough.
        Player.LastPassedLevel = 4;
        Interstitials.RegisterRewardedAdClosed();
        ExpectBlockReason("rewarded_cooldown");
        Now += TimeSpan.FromSeconds(91);
        ExpectBlockReason(null);
        Interstitials.OnAdShown(AdPlacement.interstitialLevelPassed);
        ExpectBlockReason("cooldown");
        Interstitials.OnAdShown(AdPlacement.interstitialLevelPassed);
        ExpectBlockReason("session_cap");
        // A new session clears the count behind the session cap but not the cooldown. The next
        // showing is then the third of the day and reaches the daily cap of 3, though only the
        // first of its session.
        ComeBack();
        ExpectBlockReason("cooldown");
        Interstitials.OnAdShown(AdPlacement.interstitialLevelPassed);
        ExpectBlockReason("daily_cap");
        Now += UntilTomorrow;
        ExpectBlockReason(null);
        Config.DayOnePlusSessions = null;
        ExpectBlockReason("no_slot");

        static void ExpectBlockReason(string? reason) => Assert.Equal(reason, Interstitials.GetBlockReason());
    }

    /// <summary>A player who only looks away for a moment continues the same session.</summary>
    [Fact]
    public void Interstitial_rules_depend_on_the_day_and_session_since_the_installation()
    {
        EnableInterstitials();
        Player.Settings.installTimestamp = Util.DateNow.Ticks;
        // With a grace of 400 seconds, an absence of 350 continues session 1 and one of 401 starts
        // session 2.
        Config.SessionResumeGraceSeconds = 400;
        Assert.Equal((1, PacingSlot.DayZeroFirstSession),
            (Interstitials.sessionsToday, Interstitials.GetRules()!.Phase));
        ComeBack(secondsAway: 350);
        Assert.Equal(1, Interstitials.sessionsToday);
        App.SetFocus(false);
        Now += TimeSpan.FromSeconds(401);
        App.DeviceSleepTime += 401;
        App.SetFocus(true);
        Assert.Equal((2, PacingSlot.DayZeroOtherSessions),
            (Interstitials.sessionsToday, Interstitials.GetRules()!.Phase));
        // The phase changes without a new session, so it follows the date at the moment of the
        // call.
        Now += UntilTomorrow;
        Assert.Equal(PacingSlot.DayOnePlusSessions, Interstitials.GetRules()!.Phase);
    }

    [Fact]
    public void An_interstitial_is_due_after_a_set_number_of_won_or_lost_levels()
    {
        EnableInterstitials();
        // The same limit for both slots, so the result is the same on the day of the installation
        // and on later days.
        Config.DayZeroFirstSession = Config.DayOnePlusSessions = new() { LevelPassLimit = 2 };
        // With a limit of 2 the first two wins are free, and from the third on a video ad is due
        // until one is shown.
        Assert.Equal([false, false, true, true], Enumerable.Range(0, 4).Select(_ => Ads.RegisterPassedLevel()));
        Assert.True(Ads.RegisterFailedLevel());
        // The placement decides which counter is cleared. This one belongs to won levels, so the
        // lost level still counts.
        Interstitials.OnAdShown(AdPlacement.interstitialLevelPassed);
        Assert.Equal((0, 1), (Interstitials.levelsPassedSinceAd, Interstitials.levelsFailedSinceAd));
    }

    /// <summary>
    /// The value of the player's first video ad, the hours since then, and the rules that must be found for them.
    /// </summary>
    [Theory]
    [InlineData(null, 1, "all")]
    [InlineData(4.9f, 1, "low")]
    [InlineData(5f, 1, "high")]
    [InlineData(5f, 50, "all")]
    public void Interstitial_rules_of_an_AB_test_depend_on_the_value_of_the_first_video_ad(float? firstAdValue,
        int hours, string expectedRules)
    {
        // The minimum level only serves as a mark of the entry that was found. The null entry has
        // to be skipped. A value of 4.9 is below 5 and finds "low"; 5 itself finds "high", as the
        // upper bound is exclusive and the lower one inclusive. After 50 hours the 48 active hours
        // are over, so the search goes on to "all", as it does without a value.
        var test = new InterstitialTestConfig
        {
            Configs =
            [
                null!, new() { MaxEcpm = 5, MinLevel = 1 }, new() { MinEcpm = 5, ActiveHours = 48, MinLevel = 2 },
                new() { MinLevel = 3 },
            ],
        };
        var range = test.FindRange(firstAdValue is { } ecpm ? new() { ECPM = ecpm } : null, Now, Now.AddHours(hours));
        Assert.Equal(expectedRules, new[] { "", "low", "high", "all" }[range!.MinLevel]);
    }

    [Fact]
    public void The_remove_ads_offer_opens_by_itself_and_its_purchase_ends_interstitials()
    {
        StartOnMap(20);
        EnableInterstitials();
        Config.DefaultRemoveAdsOffers = [new() { ProductId = "nap_low_1", Rewards = [new(Consumable.Coin, 7)] }];
        var offer = EventsManager.Get<RemoveAdsController>();
        Assert.True(offer.IsOnMap);
        Assert.Contains(ShopOffers.Instance.GetLines(), offerLine => offerLine.popup == PopupType.RemoveAds);
        // The condition does the work itself: it closes whatever else has opened and lets the game
        // run its next step, until the offer's turn comes.
        Assert.True(Host.RunUntil(() =>  // the offer also opens once by itself, after other popups
        {
            if (PopupManager.Instance.IsPopupOpened(PopupType.RemoveAds)) return true;
            PopupManager.Instance.HideAllPopups();
            Game.TryRunNext();
            return false;
        }));
        Host.Run(1);
        // Read only now, so that coins from popups that were closed before don't count as part of
        // the purchase.
        int coins = Coins;
        Host.Tap(Button("buy")!);
        Host.Run(1);
        Host.Tap(Button("pay")!);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Reward)));
        Host.Run(1.5f);
        Assert.Equal((coins + 7, false, "not_enabled"), (Coins, offer.IsOnMap, Interstitials.GetBlockReason()));
        Assert.True(Interstitials.removeAdsPopupShown);
    }

    /// <summary>
    /// The purchase is completed after a restart, when the popup that sold it is gone. The product contains nothing but
    /// the end of the video ads.
    /// </summary>
    [Fact]
    public void A_pending_purchase_of_ad_removal_is_completed_after_a_restart()
    {
        EnableInterstitials();
        var shop = PurchaseController.Instance;
        shop.StartInit();
        RemoteConfigController.Instance.Init();
        // The purchase arrives while no popup is open, so the handling of the product itself must
        // make the player a payer and end the video ads.
        shop.ProcessPurchase(new(new("nap_t1_1", "", "Z 1", 1, "ZIM") { transactionID = "1" }));
        Assert.Equal((true, "not_enabled"), (Player.IsPayer(), Interstitials.GetBlockReason()));
    }
}
