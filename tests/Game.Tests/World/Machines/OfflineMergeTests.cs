/// <summary>One machine had no connection while the other was played. Both count.</summary>
public sealed class OfflineMergeTests : MachinesTestBase
{
    /// <summary>
    /// On two computers both windows keep the focus, and neither has been idle for long. So the games can't tell when
    /// the player changes.
    /// </summary>
    /// <param name="isLeftOpen">A popup delays the first newer data, and then there is more.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void Switching_between_two_devices_within_a_minute_loses_no_coins(bool isLeftOpen)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        second.SwitchTo();
        int startCoins = Coins;
        Player.Stats.AddStat(Consumable.Energy, 1);
        WebServiceController.Instance.Upload(Player.Stats);
        first.MakeCurrent();
        if (isLeftOpen) PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        foreach (var (machine, coins) in new[] { (first, 1), (second, 10), (first, 200), (second, 5), (first, 7) })
        {
            machine.MakeCurrent();
            machine.App.Input.Wheel(default, 0);
            machine.Earn(coins);
            machines.Run(20);
        }
        second.SwitchTo();  // a popup may have delayed newer data here, too
        Assert.Equal((startCoins + 223, startCoins + 223), (CoinsOf(first), CoinsOf(second)));
    }

    /// <summary>Each machine has sent its coins before those of the other have arrived.</summary>
    [Fact]
    public void Coins_earned_on_two_devices_at_once_are_added_up()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        second.SwitchTo();
        int startCoins = Coins;
        first.ReplyDelay = second.ReplyDelay = 2;
        first.Earn(10);
        second.Earn(5);
        machines.Run(20);
        Assert.Equal((startCoins + 15, startCoins + 15), (CoinsOf(first), CoinsOf(second)));
    }

    private static int CoinsOf(Machine machine)
    {
        machine.SwitchTo();
        return Coins;
    }

    /// <summary>
    /// The game gives up a save after ten seconds. A connection that stood still may deliver it later.
    /// </summary>
    [Fact]
    public void A_wallet_save_that_arrives_late_takes_no_coins_back()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        int startCoins = Coins;
        bool isFirst = true;
        first.OnRequest = path =>
        {
            bool isPurse = path == "core/savePlayerStash";
            first.ReplyDelay = isPurse && isFirst ? 40 : 0;
            isFirst &= !isPurse;
        };
        first.Earn(10);
        machines.Run(11);
        first.SwitchTo().Earn(500);
        machines.Run(20);
        second.SwitchTo().Earn(7);
        foreach (var machine in new[] { first, second })
        {
            machine.SwitchTo();
            Assert.Equal(startCoins + 517, Coins);
        }
    }

    /// <summary>The server's answer may be older than a save that is still on its way.</summary>
    [Fact]
    public void Coins_are_kept_if_the_player_returns_while_they_are_being_sent()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        second.Earn(10);
        int startCoins = Coins;
        first.SwitchTo();
        first.OnRequest = path =>
            first.ReplyDelay = path switch { "core/savePlayerStash" => 2, "core/checkDataDeletion" => 3, _ => 0 };
        Player.Currencies.Increase(Consumable.Coin, 500, "test", "test");
        machines.Run(.1f);
        first.MakeCurrent().App.SetFocus(false);
        first.App.SetFocus(true);
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal(startCoins + 500, Coins);
    }

    /// <summary>
    /// Both machines begin in the same state. One goes on without a connection, and the other one with it.
    /// </summary>
    /// <param name="check">Checks what must hold on both machines in the end.</param>
    /// <param name="unanswered">Something that still reached the server before that, but got no answer.</param>
    private void PlayApart(Action before, Action offline, Action elsewhere, Action check, Action? unanswered = null)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        before();
        machines.Run(2);
        second.SwitchTo();
        first.MakeCurrent();
        if (unanswered != null)
        {
            first.FaultFor = path => path.Contains("save") ? Fault.Unheard : Fault.None;
            unanswered();
            machines.Run(11);
            first.MakeCurrent().FaultFor = _ => Fault.None;
        }
        Device.Instance.IsOnline = () => false;
        offline();
        second.SwitchTo();
        elsewhere();
        first.MakeCurrent();
        Device.Instance.IsOnline = () => true;
        foreach (var machine in new[] { first, second, first, second }) machine.SwitchTo();
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            check();
        }
    }

    /// <summary>For example on a train, while somebody has played a little at home.</summary>
    [Fact]
    public void Progress_made_offline_counts_even_if_another_device_was_played()
    {
        PlayApart(before: () => PlayFor(10), offline: () => PlayFor(130), elsewhere: () => PlayFor(40), check: () =>
        {
            Assert.All(Records(), record => Assert.Equal(($"{record}", 130), ($"{record}", record.RunProgress)));
            Assert.Equal(130, Player.Achievements.Stats[(int)CustomStat.RegularTiles]);
            Assert.All(Player.DailyQuests.Quests!, quest => Assert.True(quest.completed));
            Assert.Equal((73, 13), (Player.GetCurrentLevel(), Player.Levels.hotStreakLevelsPassedCount));
            // more than the level up to which energy comes back by itself
            Assert.Equal(110 + 30 + 120, Player.Currencies.EnergyLevel);
        });

        static SaveData[] Records() =>
        [
            Data<SeasonPassPlayerData>(), Data<RaceEventPlayerData>(), Data<VedarudoPlayerData>(),
            Data<RavudadePlayerData>(), Data<ZoruzaDoduPlayerData>(), Player.WeeklyLeaderboard,
        ];

        static void PlayFor(int points)
        {
            Data<SeasonPassPlayerData>().SeasonPassPoints = Data<RaceEventPlayerData>().highScore = points;
            Data<VedarudoPlayerData>().CurrentScore = Data<RavudadePlayerData>().totalScore = points;
            Data<ZoruzaDoduPlayerData>().Progress = Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = points;
            foreach (var record in Records())
            {
                if (record is PlayerEventData run)
                {
                    run.version = 7;
                    run.ended = false;
                }
                record.Save();
            }
            Player.Currencies.Set(Consumable.Energy, 100 + points);
            Player.Achievements.Stats[(int)CustomStat.RegularTiles] = points;
            if (points == 130) Player.DailyQuests.Quests!.ForEach(quest => quest.RaiseScoreTo(quest.requiredScore));
            Player.SetLevelAndChapter(61 + points / 10, false);
            Game.LastLevelCompleted = 60 + points / 10;
            Player.Levels.hotStreakLevelsPassedCount = points / 10;
            WebServiceController.Instance.Upload(
                Player.Achievements, Player.DailyQuests, Player.Levels, Player.Chapters);
        }
    }

    /// <summary>For example a refill that was paid for, while a level was begun on the other machine.</summary>
    /// <param name="regained">The energy that comes back on both machines meanwhile. It counts only once.</param>
    [Theory, InlineData(25, 0), InlineData(25, 10), InlineData(120, 0)]
    public void Energy_won_offline_is_kept_if_another_device_has_spent_some(int before, int regained)
    {
        PlayApart(before: () => Player.Currencies.Set(Consumable.Energy, before),
            offline: () =>
            {
                machines.Now = machines.Now.AddSeconds(regained * ConfigVariables.EnergyPeriod + 1);
                Assert.Equal(before + regained, Player.Currencies.EnergyLevel);
                Player.Currencies.Increase(Consumable.Energy, 100, "test", "test");
            },
            elsewhere: () => Player.Currencies.Decrease(Consumable.Energy, 15, "test", "test"),
            check: () => Assert.Equal(before + regained + 100 - 15, Player.Currencies.EnergyLevel));
    }

    /// <summary>
    /// On the other machine the player only looked at the event meanwhile. That changes its record, but must not undo
    /// the loss.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_lost_level_stays_lost_whichever_device_was_offline(bool isLostOffline)
    {
        var (offline, elsewhere) = isLostOffline ? (3, 7) : (7, 3);
        PlayApart(before: () => SetWins(7), offline: () => SetWins(offline), elsewhere: () => SetWins(elsewhere),
            check: () => Assert.Equal((3, 3), (Rocket.Progress, StreakQuest.score)));
    }

    /// <summary>On the other machine a level was begun and left. That counts as a try, but isn't a win.</summary>
    [Fact]
    public void A_streak_lost_offline_stays_lost_if_another_device_was_played()
    {
        PlayApart(before: () => Set(streak: 7, tries: 1), offline: () => Set(streak: 0, tries: 1),
            elsewhere: () => Set(streak: 7, tries: 2),
            check: () => Assert.Equal(0, Player.Levels.hotStreakLevelsPassedCount));

        static void Set(int streak, int tries)
        {
            Player.Levels.hotStreakLevelsPassedCount = streak;
            Player.Levels.currentLevelTries = tries;
            WebServiceController.Instance.Upload(Player.Levels);
        }
    }

    /// <summary>
    /// The server knows of the first lost level, but its answer got lost. So this machine doesn't know that the server
    /// knows.
    /// </summary>
    [Fact]
    public void A_lost_level_stays_lost_after_an_earlier_save_got_no_reply()
    {
        PlayApart(before: () => SetWins(7), unanswered: () => SetWins(5), offline: () => SetWins(3),
            elsewhere: () => SetWins(5), check: () => Assert.Equal((3, 3), (Rocket.Progress, StreakQuest.score)));
    }

    private static void SetWins(int wins)
    {
        Rocket.version = 7;
        Rocket.ended = false;
        Rocket.Progress = wins;
        StreakQuest.counter = QuestCounterType.Streak;
        StreakQuest.requiredScore = 10;
        StreakQuest.score = wins;
        Rocket.ShownProgress++;
        StreakQuest.userShown = !StreakQuest.userShown;
        Rocket.Save();
        WebServiceController.Instance.Upload(Player.DailyQuests);
    }

    private static ZoruzaDoduPlayerData Rocket => SaveSystem.GetData<ZoruzaDoduPlayerData>();
    private static DailyQuestState StreakQuest => Player.DailyQuests.Quests![2];

    /// <summary>
    /// A row of wins, points of a round and a payment don't bring the player further in their event. They must stay all
    /// the same.
    /// </summary>
    [Fact]
    public void Offline_changes_are_kept_if_events_were_only_viewed_on_another_device()
    {
        PlayApart(before: () => SetValues(1), offline: () => SetValues(2), elsewhere: ViewEvents,
            check: () => Assert.Equal((2, 2, 2, 2, 2),
                (Data<RaceEventPlayerData>().currentScore, Data<RushHourPlayerData>().Score,
                    Data<JigsawPlayerData>().duplicates, Data<RavudadePlayerData>().petLives,
                    Data<EloSystemPlayerData>().Wins)));

        static void SetValues(int value)
        {
            Save(Data<RaceEventPlayerData>(), race => race.currentScore = value);
            Save(Data<RushHourPlayerData>(), rush => rush.Score = value);
            Save(Data<JigsawPlayerData>(), jigsaw => jigsaw.duplicates = value);
            Save(Data<RavudadePlayerData>(), pet => pet.secondChances = pet.petLives = value);
            Save(Data<EloSystemPlayerData>(), rating => rating.Wins = value);
        }

        static void ViewEvents()
        {
            foreach (string kind in (string[])["RaceEvent", "RushHour", "Jigsaw", "Ravudade", "EloSystem"])
                Save(EventRecords.Of(kind), run => run.justActivated = true);
            Save(Data<RavudadePlayerData>(), pet => pet.petLives = 0);
        }
    }

    [Fact]
    public void Event_rewards_claimed_offline_are_neither_repeated_nor_lost()
    {
        PlayApart(before: () => Save(Data<EndlessEventPlayerData>(), endless => endless.startingTickets = 3),
            offline: () =>
            {
                Save(Data<EndlessEventPlayerData>(), endless => endless.startingTickets = 0);
                Save(Data<DavurezizEzirPlayerData>(), climb => climb.CollectReward(0, 0, []));
                Save(Data<SeasonPassPlayerData>(), pass => pass.BaseTiersPaid = pass.StoryProgressPoints = 1);
                Save(Data<VedarudoPlayerData>(), dice => dice.SubmittedScore = 7);
                Save(Data<SeasonalCollectionEventPlayerData>(), sweets => sweets.RecordGrant("one", default, 2));
            },
            elsewhere: () =>
            {
                Save(Data<EndlessEventPlayerData>(), endless => endless.score = 9);
                Save(Data<DavurezizEzirPlayerData>(), climb => climb.progress = 9);
                Save(Data<SeasonPassPlayerData>(), pass => pass.SeasonPassPoints = 9);
                Save(Data<VedarudoPlayerData>(), dice => dice.DiceRolls = 9);
                Save(Data<SeasonalCollectionEventPlayerData>(),
                    sweets => sweets.RecordGrant("other", CollectionSourceId.lava_event, 6));
            },
            check: () => Assert.Equal((0, 1, 1, 7, 8), (Data<EndlessEventPlayerData>().startingTickets,
                Data<DavurezizEzirPlayerData>().collectedRewards.Count,
                Data<SeasonPassPlayerData>().StoryProgressPoints, Data<VedarudoPlayerData>().SubmittedScore,
                Data<SeasonalCollectionEventPlayerData>().TotalTokens)));
    }

    [Fact]
    public void Two_devices_with_different_prize_streaks_give_one_prize_per_day()
    {
        PlayApart(before: () => Begin(4), offline: () => Player.DailyPrize.Claim(), elsewhere: () => Begin(5),
            check: () => Assert.Equal((5, false), (Player.DailyPrize.streak, Player.DailyPrize.currentPrizeAvailable)));

        void Begin(int day)
        {
            var prize = Player.DailyPrize;
            (prize.streak, prize.currentPrizeAvailable, prize.LastClaimedDate) = (day, true, Util.Day.AddDays(-1));
            prize.Save();
            WebServiceController.Instance.Upload(prize);
        }
    }

    /// <summary>The player missed a day on both machines, so the row of prizes is at its first day again.</summary>
    [Theory, InlineData(1), InlineData(5)]
    public void Two_devices_with_restarted_prize_streaks_give_one_prize_per_day(int daysApart)
    {
        PlayApart(before: () => Claim(20), offline: () => Claim(0), elsewhere: () => Claim(daysApart), check: () =>
        {
            Player.DailyPrize.Init();
            Assert.False(Player.DailyPrize.currentPrizeAvailable);
        });

        void Claim(int daysAgo)
        {
            var prize = Player.DailyPrize;
            (prize.streak, prize.currentPrizeAvailable, prize.LastClaimedDate) = (1, false, Util.Day.AddDays(-daysAgo));
            prize.Save();
            WebServiceController.Instance.Upload(prize);
        }
    }

    /// <summary>
    /// The jello that is left at the end of a run is taken away on both machines. That must count only once.
    /// </summary>
    [Fact]
    public void Jello_of_a_new_run_is_kept_if_the_last_run_ended_offline()
    {
        PlayApart(before: () => Save(Data<ZimodokuEventPlayerData>(), _ => Earn(50)), offline: Blocks.EndEvent,
            elsewhere: () =>
            {
                Blocks.EndEvent();
                Save(Data<ZimodokuEventPlayerData>(), run => run.version++);
                Earn(10);
            },
            check: () => Assert.Equal(10, ZimodokuEventController.Jello));

        static void Earn(int jello) => Player.Currencies.Increase(Consumable.ZimodokuJello, jello, "test", "test");
    }

    private static ZimodokuEventController Blocks => EventsManager.Get<ZimodokuEventController>();

    /// <summary>
    /// Each machine has opened another link. When both are opened again later, they pay nothing more.
    /// </summary>
    [Fact]
    public void Reward_links_opened_on_two_devices_pay_once_each()
    {
        int startCoins = 0;
        PlayApart(before: () => startCoins = Coins, offline: () => Open("one"), elsewhere: () => Open("other"),
            check: () =>
            {
                Open("one");
                Open("other");
                Assert.Equal(startCoins + 20, Coins);
            });

        static void Open(string path) =>
            AttributionManager.Instance.SimulateDeepLink(new() { ["path"] = path, ["Coin"] = "10" });
    }

    [Fact]
    public void Free_uses_of_a_club_ticket_spent_offline_stay_spent()
    {
        PlayApart(before: () => SetFreeUses(3, 3), offline: () => SetFreeUses(2, 3),
            elsewhere: () => SetFreeUses(3, 1), check: () => Assert.Equal((2, 1),
                (Ticket.PerkSet.FreeRocketBoosterPerkAmount, Ticket.PerkSet.FreeAdSkipPerkAmount)));

        void SetFreeUses(int rockets, int adSkips)
        {
            (Ticket.IsActive, Ticket.BundleResetDate) = (true, machines.Now.Date.AddDays(9));
            Ticket.PerkSet = new() { FreeRocketBoosterPerkAmount = rockets, FreeAdSkipPerkAmount = adSkips };
            Ticket.Save();
        }
    }

    private static ZimoClubVIPBundlePlayerData Ticket => Data<ZimoClubVIPBundlePlayerData>();
    private static T Data<T>() where T : SaveData, new() => SaveSystem.GetData<T>();

    /// <summary>Changes the record in a run that no calendar has.</summary>
    private static void Save<T>(T run, Action<T> change) where T : PlayerEventData
    {
        run.version = 1007;
        run.ended = false;
        change(run);
        run.Save();
    }
}
