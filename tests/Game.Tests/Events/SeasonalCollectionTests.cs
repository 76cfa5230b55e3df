/*
 * Checks how a season of sweets adds its tokens to the prizes of other events, counts them and
 * turns a full jar into an avatar. A test announces a season with Begin or SeasonConfig, lets
 * other events run beside it, and then pays through the wallet or through an event's own
 * controller. The event name, reason and version of a payment decide which source it belongs to
 * and whether that run has paid already. Results are read from the player's record, the coins, the
 * prizes and the popups. Clock, wallet and saves are shared by these steps, so the order of
 * announcing, paying, advancing time and updating a run is part of what is tested.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// A season of sweets, with which players earn an avatar. Every event may pay sweets, and none has code for it.
/// </summary>
public sealed class SeasonalCollectionTests : EventTestBase
{
    /// <summary>
    /// The number of the avatar that the default season gives. It is looked for among the player's
    /// avatars and, as an amount, in the reward popup.
    /// </summary>
    private const int Token = (int)Consumable.CollectionToken, Prize = 109;

    private static SeasonalCollectionEventController Season => Event<SeasonalCollectionEventController>();
    private static SeasonalCollectionEventPlayerData Data => Season.PlayerData;

    /// <summary>
    /// Builds a season with a target of 80 sweets, which lasts 500 hours and can be opened for 24
    /// more. Without sources of its own it has a single one, which pays 6 sweets per run of the
    /// lava event.
    /// </summary>
    private JObject SeasonConfig(int version = 1, double hours = 500, object[]? sources = null,
        object? extraFields = null)
    {
        var config = Config(version, hours, new
        {
            TokensForReward = 80, FinalReward = new { type = 51, amount = Prize }, ScreenOpenHoursAfterEnd = 24,
            CoinsPerCandyWhenDone = 5, DoubleRewardsEnabled = true,
            Sources = sources ?? [new { EventName = "lava_event", Payouts = new { lava_event = 6 } }],
        });
        // Merged last, so these fields win over the defaults. Json.NET joins arrays when it merges
        // them, so other sources belong in their own parameter: here they would be added to the
        // default one instead of replacing it.
        config.Merge(JObject.FromObject(extraFields ?? new { }));
        return config;
    }

    /// <summary>
    /// No arguments give an empty array, which is turned into null so that the default source
    /// applies. A second call announces version 1 again and therefore continues the same season.
    /// </summary>
    private void Begin(params object[] sources) =>
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(sources: sources.Length > 0 ? sources : null));

    /// <summary>
    /// The sequence gives 8 sweets for the first place, 4 for the second and none for the third. A
    /// maximum of 0 means that the season sets no limit for the race.
    /// </summary>
    private static object RaceSource(int max = 0) => new
    {
        EventName = "race_event", SeasonMax = max, PayoutSequence = new { reward_race_event_end = new[] { 8, 4 } },
    };

    /// <summary>
    /// The race itself offers 50 coins for each of three places and no sweets, so sweets found in
    /// its prizes have been added by the season.
    /// </summary>
    private void BeginRace(int version = 1) => Announce(EventName.RaceEvent, Config(version, 50, new
    {
        rankRewards = Enumerable.Range(1, 3).Select(rank =>
            new { RequiredRank = rank, Rewards = new[] { new { type = Coin, amount = 50 } } }),
    }));

    /// <summary>
    /// Writes the three prizes as one text, for example "50+8s 50+4s 50": a plain number is an
    /// amount of coins, and one with an s is a reward of another type, here sweets.
    /// </summary>
    private static string RacePrizes => string.Join(" ", Enumerable.Range(1, 3).Select(rank =>
        string.Join("+", Event<RaceEventController>().PrizeAt(rank)!.Select(r => r.type == Consumable.Coin
            ? $"{r.amount}" : $"{r.amount}s"))));

    /// <summary>
    /// Pays a single coin in the name of an event, and the season adds sweets if name and reason
    /// fit a source. Another version stands for another run, which may pay again. The coin counts
    /// in Coins, so tests that compare coins have to allow for it.
    /// </summary>
    private static void Pay(string name, string reason, int version = 1) =>
        Wallet.Increase([new(Consumable.Coin, 1)], reason, "test", eventName: name, eventVersion: version);

    [Fact]
    public void Sweets_are_added_to_other_events_prizes_and_become_coins_at_the_limit()
    {
        Begin(RaceSource(max: 8));
        BeginRace();
        Assert.Equal("50+8s 50+4s 50", RacePrizes);
        // This list is taken while the race still has sweets to give, and it is paid twice
        // unchanged. The limit must therefore hold at the payment and not only when prizes are put
        // together.
        var firstPrize = Event<RaceEventController>().PrizeAt(1)!;
        for (int times = 0; times < 2; times++)
            Wallet.Increase(firstPrize, "reward_race_event_end", "test", eventName: "race_event", eventVersion: 1);
        // the race may pay 8 sweets in all, so the second payment brings only coins
        Assert.Equal((8, 100), (Data.TotalTokens, Coins));
        // With the limit reached, the update puts coins in the place of sweets at 5 for each: 50 +
        // 8 × 5 = 90 and 50 + 4 × 5 = 70. The third place never had sweets and stays at 50.
        Event<RaceEventController>().UpdateRun();
        Assert.Equal("90 70 50", RacePrizes);
    }

    /// <summary>
    /// The race is checked before the season, and may pay its prize at once. The season is over after 500 hours, but
    /// late prizes still count for a day.
    /// </summary>
    [Theory, InlineData(0), InlineData(501)]
    public void Prizes_have_their_sweets_from_the_first_check_after_a_restart_on(int hours)
    {
        Begin(RaceSource());
        BeginRace();
        // 501 hours are past the end of the season and of the race, but within the 24 hours in
        // which the season still takes prizes.
        Now = Now.AddHours(hours);
        QuitAndRestart();
        // The records are loaded, but only the race gets its update. Its prizes must have their
        // sweets although the season hasn't been updated since the restart.
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.EnsureLoaded();
        Event<RaceEventController>().UpdateRun();
        Assert.Equal("50+8s 50+4s 50", RacePrizes);
    }

    /// <summary>
    /// Some runs, such as the last one of the season, pay more sweets. The sweets in the prize and those for its reason
    /// are one payment, not two.
    /// </summary>
    [Fact]
    public void Sweets_in_a_prize_and_sweets_for_its_reason_are_not_paid_twice()
    {
        // Both old_1 and won_1 end in 1, and the first place has to show the 8 of won_1. The
        // finale names only won_1, so the second place keeps its 4.
        Begin(new
        {
            EventName = "race_event", Payouts = new { old_1 = 3, won_1 = 8, won_2 = 4 },
            FinalePayouts = new { won_1 = 20 },
        });
        BeginRace();
        Assert.Equal("50+8s 50+4s 50", RacePrizes);
        Wallet.Increase(Event<RaceEventController>().PrizeAt(1)!, "won_1", "test", eventName: "race_event",
            eventVersion: 1);
        // The finale amount of 20 takes the place of the 8 in the prize. Adding both would give
        // 28, and paying the prize as it is would give 8.
        Assert.Equal((20, 50), (Data.TotalTokens, Coins));
        // The popup has to show the 20 sweets that were paid. The amounts are sorted first, so the
        // order of the icons doesn't matter.
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, Event<RaceEventController>().PrizeAt(1)!.ToArray());
        Host.Run(1);
        Assert.Equal([50, 20], App.Root.Find<RewardPopup>()!.All<RewardIcon>().Select(icon => icon.ammount).Order()
            .Reverse());
    }

    /// <summary>
    /// The sweets for a place are found by its number, those of a milestone by the reason of its payment.
    /// </summary>
    [Fact]
    public void The_ice_cream_event_pays_sweets_for_ranks_and_for_milestones()
    {
        // The key of the sequence is no reason of a payment here, and the first place still finds
        // its 4 as the first entry. The milestone finds its 2 by a key that ends in its index, 0.
        Begin(new
        {
            EventName = "zodede_dariduri", Payouts = new { reward_zodede_dariduri_milestone_0 = 2 },
            PayoutSequence = new { places = new[] { 4, 3 } },
        });
        var prize = new[] { new { type = Coin, amount = 50 } };
        Announce(EventName.ZodedeDariduri, Config(1, 50, new
        {
            MilestoneRewards = new[] { new { Tokens = 5, Rewards = prize } },
            PlacementRewardsRequiredRank = new[] { new { RequiredRank = 1, Rewards = prize } },
        }));
        var iceCreams = Event<ZodedeDariduriEventController>();
        Assert.Equal([50, 4], iceCreams.PrizeAt(1)!.Select(reward => reward.amount));
        Assert.Equal([50, 2], iceCreams.GetMilestonePrize(0).Select(reward => reward.amount));
        // the coins aren't hidden in a gift
        Assert.Equal(["coin", "lollipop"], new PrizeTile(iceCreams.GetMilestonePrize(0)).All<Icon>()
            .Where(icon => icon.Active).Select(icon => icon.IconName));
        // Five ice creams reach the only milestone exactly. Claiming it goes through the event's
        // own payment, so this also checks that the real reason fits the key in the season's
        // source.
        iceCreams.PlayerData.iceCreamsCollected = 5;
        iceCreams.ClaimMilestones();
        Assert.Equal(2, Data.TotalTokens);
    }

    /// <summary>Sweets are counted, and wait until a configuration names a prize.</summary>
    [Fact]
    public void A_season_without_a_prize_runs_all_the_same()
    {
        // A target of 0 means that there is nothing to reach, and not that the jar is already
        // full: the 6 sweets are counted and shown, but no avatar is unlocked.
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(extraFields: new { TokensForReward = 0 }));
        Pay("lava_event", "lava_event", 1);
        Season.Open();
        Host.Run(4);
        Assert.Equal((6, 6, false), (Data.TotalTokens, Data.TokensShown, Data.AvatarUnlocked));
        // This time the target of 10 is passed with 12 sweets, but the prize is of a type that a
        // season can't give. The two payments brought one coin each, so a remainder of 0 shows
        // that the 109 coins weren't paid out either.
        object wrong = new { TokensForReward = 10, FinalReward = new { type = Coin, amount = Prize } };
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(extraFields: wrong));
        Pay("lava_event", "lava_event", 2);
        Assert.Equal((12, false, 0), (Data.TotalTokens, Data.AvatarUnlocked, Coins - 2));
        // The 12 sweets are compared with the target again when a valid configuration arrives, so
        // the avatar is unlocked without another payment.
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(extraFields: new { TokensForReward = 10 }));
        Assert.True(Data.AvatarUnlocked);
    }

    [Fact]
    public void Sweets_are_paid_once_per_run_by_reason_or_by_a_sequence()
    {
        // The key get_won has to fit payments whose reason is just won.
        Begin(new { EventName = "lava_event", Payouts = new { lava_event = 6 } },
            new { EventName = "rush_hour", PayoutSequence = new { get_won = new[] { 3, 2 } } });
        Assert.Equal(6, SeasonalCollectionEventGrantService.PreviewPayout("lava_event", 1, "lava_event"));
        // Only the first payment counts. The second repeats the same run, the third has a reason
        // without an amount, and the fourth comes from an event that is no source.
        Pay("lava_event", "lava_event");
        Pay("lava_event", "lava_event");
        Pay("lava_event", "other");
        Pay("nobody", "lava_event");
        Assert.Equal(6, Data.TotalTokens);
        Assert.Equal(0, SeasonalCollectionEventGrantService.PreviewPayout("lava_event", 1, "lava_event"));
        // Three runs take the entries of the sequence in turn: 3, then 2, then nothing because it
        // has ended. With the 6 from before this makes 11.
        for (int run = 1; run < 4; run++) Pay("rush_hour", "won", run);
        Assert.Equal(11, Data.TotalTokens);
    }

    [Fact]
    public void Enough_sweets_unlock_the_avatar_once()
    {
        // With a target of 80, one run is too little and the second reaches 100. The third run
        // adds nothing, because a finished jar takes no more sweets.
        Begin(new { EventName = "lava_event", Payouts = new { lava_event = 50 } });
        Pay("lava_event", "lava_event", 1);
        Assert.False(Data.AvatarUnlocked);
        Pay("lava_event", "lava_event", 2);
        Pay("lava_event", "lava_event", 3);
        Host.Run(.1f);
        // The avatar is already the player's, but its popup hasn't been shown. That the popup is
        // still due must survive the restart.
        KillAndRestart();
        Season.UpdateRun();
        Assert.Equal((100, true, true), (Data.TotalTokens, Data.AvatarUnlocked, Season.IsRewardPopupPending));
        Assert.Contains((AvatarType)Prize, Player.CosmeticsSave.avatarSave);
        // the server changes the prize, but too late for this player
        object other = new { FinalReward = new { type = 51, amount = Prize + 1 } };
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(extraFields: other));
        Season.Open();
        Host.Run(.5f);
        // closes the popup before its show has reached the prize
        App.Root.Find<SeasonalCollectionEventPopup>()!.Close();
        // Closing the jar early must not cost the player the popup. It names avatar 109, which was
        // unlocked, and not 110 from the newer configuration, and the season leaves only after it.
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null));
        Assert.Equal(Prize, App.Root.Find<RewardPopup>()!.Find<RewardIcon>()!.ammount);
        Assert.Equal((EventState.Unavailable, false), (Season.State, Season.IsRewardPopupPending));
    }

    /// <summary>Each tower brings its sweets once in a run of the event, but its coins with each climb.</summary>
    [Fact]
    public void A_submarine_tower_shows_and_pays_its_sweets_only_once_per_run()
    {
        // Only the first streak of each tower has an entry, and the test climbs just the first
        // tower, so at most 2 sweets can be paid.
        Begin(new
        {
            EventName = "submarine_rise", Payouts = new
            {
                reward_submarine_milestone_1_streak_1 = 2, reward_submarine_milestone_2_streak_2 = 2,
            },
        });
        Announce(EventName.DavurezizEzir, Config(1, 50, new
        {
            rewardsMilestones = new[] { 1, 2 },
            allRewards = Enumerable.Repeat(new[] { new { type = Coin, amount = 100 } }, 3),
        }));
        var submarine = Event<DavurezizEzirEventController>();
        // The first climb shows and pays 2 sweets, the second none. The losses at the end of each
        // round throw the player back, so that the same tower is climbed again in the same run.
        foreach (int sweets in (int[])[2, 0])
        {
            Win();
            Assert.Equal(sweets,
                submarine.GetPackageRewards(0).Find(reward => reward.type == Consumable.CollectionToken).amount);
            // What the package shows before it is opened must be exactly what collecting it pays,
            // in both rounds.
            Assert.Equal(submarine.GetPackageRewards(0), submarine.CollectReward(0));
            Lose(2);
        }
        Assert.Equal(2, Data.TotalTokens);
    }

    [Fact]
    public void Sweets_paid_before_a_season_begins_are_added_later_except_for_the_first_one()
    {
        // The required level of 500 keeps the player out, so no season has begun when run 9 pays.
        // With no earlier season to remember it for, this payment is lost.
        var first = SeasonConfig();
        first["CustomConditions"]!["RequiredLevel"] = 500;
        Announce(EventName.SeasonalCollectionEvent, first);
        Pay("lava_event", "lava_event", 9);
        Begin();
        Assert.Equal((1, 0), (Data.version, Data.TotalTokens));
        Host.Run(.1f);
        KillAndRestart();
        // The season is known from the save but hasn't been updated since the restart. The payment
        // is kept, and UpdateRun adds its 6 sweets afterwards.
        Pay("lava_event", "lava_event");  // before the player has looked at the map
        Assert.Equal(0, Data.TotalTokens);
        Season.UpdateRun();
        Assert.Equal(6, Data.TotalTokens);

        // The second season is announced but closed to this player, so the record stays at version
        // 1 while run 7 pays. Once the season opens, the old total is dropped and the waiting 6
        // are added. The equal numbers are thus different sweets.
        var next = SeasonConfig(2);
        next["CustomConditions"]!["RequiredLevel"] = 500;
        Announce(EventName.SeasonalCollectionEvent, next);
        Pay("lava_event", "lava_event", 7);  // the player isn't far enough yet
        Assert.Equal((1, 6), (Data.version, Data.TotalTokens));
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(2));
        Assert.Equal((2, 6), (Data.version, Data.TotalTokens));
    }

    [Fact]
    public void Double_sweets_are_sold_once_and_survive_an_older_server_copy()
    {
        Begin(RaceSource(), new { EventName = "lava_event", SeasonMax = 10, Payouts = new { lava_event = 6 } });
        BeginRace();
        Pay("lava_event", "lava_event", 1);
        // A copy from before the purchase, with 6 sweets and no doubling. It is merged at the end
        // as if a server had kept it.
        string olderCopy = Data.WriteForServer();
        Assert.True(Season.CanBuy && Season.CanDeliver(SeasonalCollectionEventController.DoubleRewardsProductId));
        // The prizes of the race double at once, without an update: 8 becomes 16 and 4 becomes 8.
        // A second delivery is refused, as the offer is sold once per season.
        Season.Deliver(new("t", SeasonalCollectionEventController.DoubleRewardsProductId, [], 0, ""));
        Assert.Equal("50+16s 50+8s 50", RacePrizes);
        Assert.False(Season.CanDeliver(SeasonalCollectionEventController.DoubleRewardsProductId));
        // 12 would be due, but only 4 of the event's 10 sweets are left, which are doubled to 8
        Pay("lava_event", "lava_event", 2);
        // The 6 sweets paid before the purchase aren't doubled afterwards, so the total is 6 + 8.
        // The limit of 10 counts sweets before doubling.
        Assert.Equal(14, Data.TotalTokens);
        // Merging keeps the higher total and the purchase, so an older copy can't take away either
        // of them.
        Data.MergeServerCopy(olderCopy);
        Assert.Equal((14, true), (Data.TotalTokens, Data.DoubleRewards));
    }

    /// <summary>The season ends before the store has answered, or while the player still looks at the offer.</summary>
    [Fact]
    public void Double_sweets_bought_after_the_season_count_for_the_next_one()
    {
        const string Product = SeasonalCollectionEventController.DoubleRewardsProductId;
        PurchaseController.Instance.StartInit();
        RemoteConfigController.Instance.Init();
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonalCollectionEventDoubleOffer);
        Host.Run(2);
        SaveSystem.GetData<PurchasesSave>().RememberShown(Product, new(Product, []));
        // One hour past the end of the season, the offer has to close by itself although the
        // player did nothing.
        AdvanceTime(TimeSpan.FromHours(501));
        Assert.Null(App.Root.Find<SeasonalCollectionEventDoubleOfferPopup>());
        // The store answers only now. A season that is ending doesn't take the doubling, and the
        // purchase must not be lost because of that.
        PurchaseController.Instance.ProcessPurchase(
            new(new(Product, "", "Z 1", 1, "ZIM") { transactionID = "t" }));
        Assert.Equal((EventState.Ending, false), (Season.State, Data.DoubleRewards));
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(version: 2));
        // The purchase controller starts again after season 2 has been announced, and the purchase
        // that found no season before is then delivered to version 2.
        PurchaseController.Instance.StartInit();
        Assert.Equal((2, true), (Data.version, Data.DoubleRewards));
    }

    /// <summary>
    /// The season pass is the last event that would pay sweets, and it can't begin in its last three days.
    /// </summary>
    [Theory, InlineData(44, false), InlineData(100, true)]
    public void A_season_begins_only_while_something_pays_its_sweets(int hours, bool isExpected)
    {
        // The pass is announced first, so that the season can judge its only source when it
        // begins. With 44 hours left the pass is inside its last 72 and stays closed, and the
        // season with it. With 100 hours left both begin.
        Announce(EventName.SeasonPass, Config(1, hours, CalendarConfig(EventName.SeasonPass)));
        Begin(new { EventName = "season_pass", Payouts = new { reward_season_pass = 6 } });
        Assert.Equal((isExpected, isExpected), (Event<SeasonPassController>().IsInProgress, Season.IsInProgress));
        Assert.Equal(isExpected ? CollectionSourceState.Live : CollectionSourceState.Ended,
            Season.GetRows().Single().State);
    }

    /// <summary>
    /// After the season the jar can be looked at for one more day. Events of that day belong to the next season.
    /// </summary>
    [Theory, InlineData(-1, CollectionSourceState.Locked), InlineData(1, CollectionSourceState.Ended)]
    public void A_source_that_never_ran_is_marked_as_ended_once_the_season_is_over(int hoursAfter,
        CollectionSourceState state)
    {
        // The rush hour is never announced. At 499 hours it might still come, so its row is
        // locked, and at 501 it can't count for this season any more. The season counts as active
        // in both cases, as its jar stays open until hour 524.
        Begin(new { EventName = "rush_hour", Payouts = new { reward_rush_hour = 6 } });
        AdvanceTime(TimeSpan.FromHours(500 + hoursAfter));
        Assert.Equal((true, state), (Season.isEventActive, Season.GetRows().Single().State));
    }

    [Fact]
    public void Double_sweets_are_sold_only_while_an_event_still_pays_sweets()
    {
        // The race ends after 50 hours and the season after 500. At 51 hours the season still
        // runs, but doubling would bring nothing more, so it is no longer offered.
        BeginRace();
        Begin(RaceSource());
        Assert.True(Season.CanBuy);
        AdvanceTime(TimeSpan.FromHours(51));
        Season.UpdateRun();
        Assert.Equal((true, false), (Season.IsInProgress, Season.CanBuy));
    }

    /// <summary>
    /// The storm lasts two days for each player, counted from their first visit, even if the calendar has ended it.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_source_counts_as_live_until_the_players_own_run_of_it_has_ended(bool beganBeforeSeason)
    {
        // The calendar ends the storm after 10 hours, while the player's own run lasts 48. The 20
        // hours therefore lie between both ends, once before the season begins and once during it.
        Announce(EventName.AfterTheStorm, Config(1, 10, CalendarConfig(EventName.AfterTheStorm)));
        if (beganBeforeSeason) AdvanceTime(TimeSpan.FromHours(20));
        Begin(new { EventName = "after_the_storm", Payouts = new { reward_after_the_storm_chest_01 = 1 } },
            new { EventName = "lava_event", Payouts = new { lava_event = 6 } });
        if (!beganBeforeSeason) AdvanceTime(TimeSpan.FromHours(20));
        var row = Season.GetRows().First();
        Assert.Equal(CollectionSourceId.after_the_storm, row.Source.EventName);
        // The end shown in the row is that of the player's run, not the earlier one from the
        // calendar.
        Assert.Equal((CollectionSourceState.Live, Event<StormEventController>().EndTime), (row.State, row.LiveEnd));
        // 20 + 30 = 50 hours are now more than the two days of the player's run.
        AdvanceTime(TimeSpan.FromHours(30));
        Assert.NotEqual(CollectionSourceState.Live, Season.GetRows().Last().State);
    }

    /// <summary>The event begins for the player with their next visit of the map.</summary>
    [Fact]
    public void An_event_that_has_begun_counts_as_live_before_the_player_visits_the_map()
    {
        // The race starts one hour after it is announced, and two hours pass. No update of its run
        // follows, so the row has to go by the dates of the configuration.
        var race = Config(1, 50, CalendarConfig(EventName.RaceEvent));
        race["CustomConditions"]!["DateStart"] = Util.DateUtcNow.AddHours(1);
        Announce(EventName.RaceEvent, race);
        Begin(RaceSource());
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.Equal((CollectionSourceState.Live, true), (Season.GetRows().Single().State, Season.CanBuy));
    }

    [Fact]
    public void A_row_never_exceeds_its_sources_limit_and_shows_the_next_runs_date()
    {
        // The run still to come stands before one that has just ended, so the row has to choose by
        // date and not by position.
        var run = new { DateStart = Now.AddDays(3), DateEnd = Now.AddDays(5) };
        Begin(new { EventName = "lava_event", SeasonMax = 10, Payouts = new { lava_event = 6 } },
            new { EventName = "chain_offer", Payouts = new { won = 6 }, Runs = new[] { run,
                new { DateStart = Now.AddMinutes(-30), DateEnd = Now.AddMinutes(-10) } } });
        // 30 sweets are far more than the source may pay, and the row must stop at "10/10". The
        // date is expected in local time and capitals, as the row writes it.
        SeasonalCollectionEventGrantService.DebugGrant(CollectionSourceId.lava_event, 30);
        Season.Open();
        Host.Run(6);
        string[] texts = [.. App.Root.All<SeasonalCollectionEventRowUi>().SelectMany(row => row.All<Label>())
            .Select(label => label.Text)];
        Assert.Contains("10/10", texts);
        Assert.Contains($"{run.DateStart.ToLocalTime():MMM d}".ToUpperInvariant(), texts);
    }

    [Fact]
    public void Rows_of_an_open_list_do_not_lead_to_events_that_have_ended()
    {
        Begin();
        Announce(EventName.LavaEvent, Config(1, 2, CalendarConfig(EventName.LavaEvent)));
        Season.Open();
        Host.Run(4);
        var seasonRow = App.Root.Find<SeasonalCollectionEventRowUi>()!;
        // The list of events lies over the sweets popup, so rows of both lists exist at the same
        // time and were built while the lava event was running.
        PopupManager.Instance.ShowPopupNow(PopupType.WhatsOn, showOverCurrentPopup: true);
        Host.Run(2);
        var eventListRow = App.Root.Find<WhatsOnRow>($"{EventName.LavaEvent}")!;
        Assert.True(seasonRow.IsEnabled && Event<LavaEventController>().IsOnMap);
        // The lava event lasts 2 hours, so after 3 it is over beneath both open lists.
        AdvanceTime(TimeSpan.FromHours(3));
        foreach (var row in (ZimoButton[])[eventListRow, seasonRow])
        {
            // The handler is called directly, so a tap counts even on a row that already looks
            // disabled. Neither row may open the lava event, and the player ends up at the sweets
            // popup both times.
            row.OnTap!();
            Host.Run(2);
            Assert.Equal(PopupType.SeasonalCollectionEvent, PopupManager.Instance.GetCurrentPopupType());
        }
        Assert.False(seasonRow.IsEnabled);
        Assert.Contains(App.Root.Find<SeasonalCollectionEventList>()!.All<Label>(),
            label => label.IsVisible && label.Text == Text.LiveOps("collection_ended"));
        var offer = App.Root.Find<SeasonalCollectionEventPopup>()!.Find<BigButton>("double")!;
        Assert.True(offer.IsVisible);
        // Now the season has ended as well, and its popup is still open. The offer has to
        // disappear without the popup being opened anew.
        AdvanceTime(TimeSpan.FromHours(500));
        Assert.False(offer.IsVisible);
    }

    [Fact]
    public void Prizes_paid_within_a_day_after_the_season_still_count()
    {
        Begin();
        // The lava event takes its settings from the game's calendar but lasts 499 hours, so it
        // ends just before the season and its prize falls into the day after.
        Announce(EventName.LavaEvent, Config(1, 499, JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == "LavaEvent")["config"]!));
        AdvanceTime(TimeSpan.FromHours(501));
        Season.UpdateRun();
        Assert.Equal((EventState.Ending, false), (Season.State, Season.ShouldShowOffer));
        // Hour 501 lies within the 24 hours of grace, so the payment counts while the season is
        // ending. At hour 525 the grace is over, and the update closes the record.
        Pay("lava_event", "lava_event");
        Assert.Equal(6, Data.TotalTokens);
        AdvanceTime(TimeSpan.FromHours(24));
        Season.UpdateRun();
        Assert.Equal((EventState.Unavailable, true), (Season.State, Data.ended));
    }

    [Fact]
    public void A_soft_kill_lets_the_season_collect_last_prizes_but_starts_no_new_one()
    {
        Begin();
        Announce(EventName.LavaEvent, Config(1, 2, JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == "LavaEvent")["config"]!));
        // The same version is announced again with the switch set. The season goes straight to its
        // ending state, but its record stays open for prizes that are still on their way.
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(extraFields: new { KillSwitch = KillType.Soft }));
        Assert.Equal((EventState.Ending, false), (Season.State, Data.ended));
        AdvanceTime(TimeSpan.FromHours(3));
        // The lava event ended after 2 hours and pays in the third, and its 6 sweets are still
        // added.
        Pay("lava_event", "lava_event");
        Assert.Equal(6, Data.TotalTokens);
        Announce(EventName.SeasonalCollectionEvent,
            SeasonConfig(version: 2, extraFields: new { KillSwitch = KillType.Soft }));
        // Version 2 comes with the switch already set, so it is never entered: the record keeps
        // version 1, and no season is available.
        Assert.Equal((1, EventState.Unavailable), (Data.version, Season.State));
    }

    [Fact]
    public void A_season_stopped_by_a_hard_kill_can_resume_with_the_players_sweets()
    {
        Begin();
        Pay("lava_event", "lava_event");
        // Unlike the soft switch, this one makes the season unavailable at once. The record isn't
        // emptied, so announcing the same version without the switch brings back the 6 sweets.
        Announce(EventName.SeasonalCollectionEvent, SeasonConfig(extraFields: new { KillSwitch = KillType.Hard }));
        Assert.Equal(EventState.Unavailable, Season.State);
        Begin();
        Assert.Equal((EventState.InProgress, 6), (Season.State, Data.TotalTokens));
    }

    [Fact]
    public void A_prize_with_sweets_of_its_own_gets_no_others()
    {
        Begin(RaceSource());
        // The first place pays 50 sweets itself, so its share of 8 is left out. The second place
        // still gets the 4 that belong to its rank, and doesn't move up to the 8.
        Announce(EventName.RaceEvent, Config(1, 50, new
        {
            rankRewards = new[] { Token, Coin, Coin }.Select((type, i) =>
                new { RequiredRank = i + 1, Rewards = new[] { new { type, amount = 50 } } }),
        }));
        Assert.Equal("50s 50+4s 50", RacePrizes);
    }

    [Fact]
    public void Each_mistake_in_a_seasons_configuration_is_logged_once()
    {
        // Lines logged before this test would spoil the counts below.
        Log.RecentLines.Clear();
        // The sources hold the mistakes: a counter that doesn't suit the rush hour, a race without
        // amounts that also limits its runs, and payouts of 6 + 9 = 15, which can't reach the
        // target of 80.
        Begin(new { EventName = "lava_event", Payouts = new { tier_1 = 6 } }, new { EventName = "storm" },
            new { EventName = "rush_hour", PayoutCounter = "place", AnalyticsName = "rush", Payouts = new { won = 9 } },
            new { EventName = "race_event", PaysOnlyFromRunsStartedInSeason = true });
        // A further update, and a second payment with the same unknown reason, must not repeat a
        // line that was logged already.
        Season.UpdateRun();
        Pay("lava_event", "tier_2");
        Pay("lava_event", "tier_2");
        Pay("lava_event", "other");
        string[] parts = ["rush_hour is counted in places", "race_event is a source this season but carries no amounts",
            "race_event only pays from a run", "add up to 15 tokens", "lava_event paid with reason 'tier_2'"];
        Assert.All(parts, part => Assert.Single(Log.RecentLines, line => line.Contains(part)));
        // Five lines in all. The payment with the reason "other" and the source named "storm"
        // therefore add no line of this kind.
        Assert.Equal(parts.Length, Log.RecentLines.Count(line => line.Contains("config v1")));
    }

    [Fact]
    public void The_reward_popup_shows_the_number_of_sweets_that_were_really_paid()
    {
        Begin(RaceSource(max: 5));
        // The payment asks for 8 sweets, but the race may give only 5. The popup receives the 8 as
        // well and has to correct the number to what was paid.
        Wallet.Increase([new(Consumable.CollectionToken, 8)], "reward_race_event_end", "test", eventName: "race_event",
            eventVersion: 1);
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new Reward[] { new(Consumable.CollectionToken, 8) });
        Host.Run(1);
        Assert.Equal(5, App.Root.Find<RewardPopup>()!.Find<RewardIcon>()!.ammount);
    }

    /// <summary>
    /// The amounts in the order in which the popup holds its icons.
    /// </summary>
    private int[] ShownAmounts => [.. App.Root.Find<RewardPopup>()!.All<RewardIcon>().Select(icon => icon.ammount)];

    /// <summary>The prizes are paid at the same moment, but shown one after the other.</summary>
    [Fact]
    public void Each_of_several_prizes_paid_at_once_shows_only_its_own_sweets()
    {
        Begin(new { EventName = "zimodoku", Payouts = new { reward_zimodoku_tier1 = 1, reward_zimodoku_tier2 = 2 } });
        Announce(EventName.Zimodoku, Config(1, 50, new
        {
            Prizes = new[] { 10, 20, 99 }.Select(points =>
                new { RequiredRank = points, Rewards = new[] { new { type = Coin, amount = points } } }),
        }));
        var zimodoku = Event<ZimodokuEventController>();
        // A score of 30 reaches the prizes at 10 and 20 points but not the one at 99. Both are
        // paid in one call, each with the sweets of its own tier.
        zimodoku.PlayerData.score = 30;
        Assert.Equal([[10, 1], [20, 2]],
            zimodoku.TryCollectRewards("test").Select(prize => prize.Select(reward => reward.amount).ToArray()));
        // This prize has no sweets of its own, and those just paid for the two tiers must not turn
        // up in it.
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new Reward[] { new(Consumable.Coin, 7) });
        Host.Run(1);
        Assert.Equal([7], ShownAmounts);
    }

    /// <summary>
    /// When the safe is shown, the player already has all sweets of this event, so safes now hold coins in their place.
    /// </summary>
    [Fact]
    public void A_rocket_safe_opened_later_still_shows_the_sweets_that_it_paid()
    {
        Begin(new { EventName = "rocket_rise", SeasonMax = 1, Payouts = new { reward_rocket_rise_bronze_0 = 1 } });
        Announce(EventName.ZoruzaDodu, Config(1, 50, new
        {
            rewardsMilestones = new[] { 1, 5 }, milestoneTiers = new[] { 0, 1 },
            milestoneRewards = Enumerable.Repeat(new[] { new { type = Coin, amount = 100 } }, 2),
        }));
        // One win reaches the first milestone and pays its only sweet, which uses up the limit of
        // 1. The safe isn't opened before the restart.
        Win();
        Host.Run(1);
        KillAndRestart();
        Season.UpdateRun();
        var rocket = Event<ZoruzaDoduEventController>();
        rocket.UpdateRun();
        // The sweet has been replaced by 5 coins, which are added to the 100 that were there, so
        // the safe now holds a single reward of 105.
        Assert.Equal(105, Assert.Single(rocket.EventData!.milestoneRewards[0]).amount);
        // Otherwise the first opening would show the event's explanation before the safe.
        rocket.ShowInfoPopupOnFirstOpen = false;
        rocket.Open();
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 20));
        // The popup shows what was paid with the win, 100 coins and 1 sweet, and not the present
        // content of 105 coins.
        Assert.Equal([100, 1], ShownAmounts);
    }

    /// <summary>
    /// The season of the game's own calendar: the events that pay sweets exist, and their names and reasons are known,
    /// also to analytics.
    /// </summary>
    [Fact]
    public void All_events_that_pay_sweets_in_the_calendar_are_known()
    {
        // Cleared so that the check of the log below sees only what this configuration causes.
        Log.RecentLines.Clear();
        var line = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == "SeasonalCollectionEvent");
        Announce(EventName.SeasonalCollectionEvent, Config(1, 500, line["config"]!));
        // A source with a name that the game doesn't know is read as unknown, so equal counts mean
        // that each name in the calendar was recognised.
        Assert.Equal(line["config"]!["Sources"]!.Count(),
            Season.EventData!.Sources.Count(source => source.EventName != CollectionSourceId.unknown));
        Assert.All(Season.EventData.Sources, source => Assert.NotEmpty(source.AmountsInOrder));
        Assert.DoesNotContain(Season.EventData.Sources, source => source is { Kind.Counter: "", NameInReports: null });
        Assert.DoesNotContain(Log.RecentLines, line => line.Contains("SeasonalCollectionEvent config"));
        // The first value of the enum is left out. The name of each other source must be among the
        // English texts, or a row would have nothing to show.
        Assert.All(Enum.GetValues<CollectionSourceId>().Skip(1), id => Assert.Contains(CollectionSourceKind.Of(id).Name,
            LanguageController.Instance.Table(Language.English, LocalizationTable.LiveOps).Texts.Values));
    }

    /// <summary>A box on this board holds the prizes of several places.</summary>
    [Theory, InlineData(1), InlineData(3), InlineData(10)]
    public void A_rank_in_the_non_stop_event_pays_the_sweets_of_its_prize_box(int place)
    {
        // Without a connection the ranking consists of the entries made here, which the rank below
        // depends on.
        World.Line.FaultFor = _ => Fault.NoConnection;
        Announce(EventName.SeasonalCollectionEvent, Config(1, 500, CalendarConfig(EventName.SeasonalCollectionEvent)));
        Announce(EventName.NonStop, Config(1, 50, CalendarConfig(EventName.NonStop)));
        var endless = Event<EndlessEventController>();
        endless.PlayerData.CheckUpdateScore(9000);
        // Each rival has more than the player's 9000 points, so their number decides the rank. For
        // place 3 there are two, with 9001 and 9002, and for place 1 there is none.
        for (int rival = 1; rival < place; rival++)
            endless.Leaderboard.AddOrUpdateEntry(new() { ID = $"{rival}", score = 9000 + rival });
        Assert.Equal(place, endless.Leaderboard.GetPlayerRank());
        var prize = endless.PrizeAt(place)!;
        Wallet.Increase(prize, "reward_nonstop_leaderboard", "test", eventName: "nonstop_zimo", eventVersion: 1);
        // The sweets shown in the prize and those added by the payment have to be the same amount,
        // also for a place inside a box that covers several.
        Assert.Equal(prize.Find(reward => reward.type == Consumable.CollectionToken)!.amount, Data.TotalTokens);
    }

    [Fact]
    public void Debug_actions_start_fill_and_end_a_test_season()
    {
        // The test season brings its own configuration and a version of 9999, so nothing has to be
        // announced first.
        SeasonalCollectionEventDebugActions.StartTestSeason();
        Assert.Equal((EventState.InProgress, 9999), (Season.State, Data.version));
        Assert.Equal("radiz_ivadure season_pass seasonal_calendar jigsaw zimodoku race_event",
            string.Join(" ", Season.GetRows().Select(row => row.Source.EventName)));
        // Repeating a grant and asking for a negative amount must leave a total of 50.
        SeasonalCollectionEventDebugActions.TestDuplicateGrant();
        SeasonalCollectionEventDebugActions.GrantTokens("-4");
        Assert.Equal(50, Data.TotalTokens);
        // With the 50 from before, 950 more are enough to fill the jar. Only then is the avatar
        // there to be worn.
        SeasonalCollectionEventDebugActions.GrantTokens("950");
        SeasonalCollectionEventDebugActions.EquipRewardAvatar();
        Assert.Equal((true, 146), (Data.AvatarUnlocked, Player.PlayerAvatar));
        // Closing takes the season to its ending state, not straight to unavailable, so late
        // prizes can still be tried out.
        SeasonalCollectionEventDebugActions.CloseSeason();
        Assert.Equal(EventState.Ending, Season.State);
    }
}
