using Zimoweave.LocalServices;

/// <summary>One machine had no connection while the other was played. Both count.</summary>
public sealed class PlayedApartTests : MachinesTest
{
    /// <summary>
    /// On two computers both windows keep the focus, and neither has been idle for long. So the games can't tell when
    /// the player changes.
    /// </summary>
    /// <param name="isLeftOpen">A popup keeps the first news waiting, and then there is more.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_goes_to_and_fro_within_a_minute_loses_nothing(bool isLeftOpen)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        other.Turn();
        int begin = Coins;
        Player.Stats.AddStat(Consumable.Energy, 1);
        WebServiceController.Instance.Changed(Player.Stats);
        _ = one.Here;
        if (isLeftOpen) PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        foreach (var (machine, coins) in new[] { (one, 1), (other, 10), (one, 200), (other, 5), (one, 7) })
        {
            _ = machine.Here;
            machine.Host.App.Input.Wheel(default, 0);
            machine.Earn(coins);
            all.Run(20);
        }
        other.Turn();                                           // a popup may have kept the news waiting here, too
        Assert.Equal((begin + 223, begin + 223), (CoinsOf(one), CoinsOf(other)));
    }

    /// <summary>Each machine has sent its coins before those of the other have arrived.</summary>
    [Fact]
    public void Who_earns_on_both_at_once_loses_nothing()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        other.Turn();
        int begin = Coins;
        one.Lag = other.Lag = 2;
        one.Earn(10);
        other.Earn(5);
        all.Run(20);
        Assert.Equal((begin + 15, begin + 15), (CoinsOf(one), CoinsOf(other)));
    }

    private static int CoinsOf(Machine machine)
    {
        _ = machine.Turn();
        return Coins;
    }

    /// <summary>
    /// The game gives up a save after ten seconds. A connection that stood still may deliver it later.
    /// </summary>
    [Fact]
    public void A_purse_that_reaches_the_server_after_a_later_one_takes_nothing_back()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        int begin = Coins;
        bool isFirst = true;
        one.Asked = path =>
        {
            bool isPurse = path == "core/savePlayerStash";
            one.Lag = isPurse && isFirst ? 40 : 0;
            isFirst &= !isPurse;
        };
        one.Earn(10);
        all.Run(11);
        one.Turn().Earn(500);
        all.Run(20);
        other.Turn().Earn(7);
        foreach (var machine in new[] { one, other })
        {
            machine.Turn();
            Assert.Equal(begin + 517, Coins);
        }
    }

    /// <summary>The server's answer may be older than a save that is still on its way.</summary>
    [Fact]
    public void Who_comes_back_while_a_purse_is_on_its_way_keeps_it()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        other.Earn(10);
        int begin = Coins;
        one.Turn();
        one.Asked = path => one.Lag = path switch { "core/savePlayerStash" => 2, "core/checkDataDeletion" => 3, _ => 0 };
        Player.Currencies.Increase(Consumable.Coin, 500, "test", "test");
        all.Run(.1f);
        one.Here.Host.App.SetFocus(false);
        one.Host.App.SetFocus(true);
        all.Run(8);
        _ = one.Here;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>
    /// Both machines begin in the same state. One goes on without a connection, and the other one with it.
    /// </summary>
    /// <param name="then">Checks what must hold on both machines in the end.</param>
    /// <param name="unheard">Something that still reached the server before that, but got no answer.</param>
    private void PlayApart(Action before, Action offline, Action elsewhere, Action then, Action? unheard = null)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        before();
        all.Run(2);
        other.Turn();
        _ = one.Here;
        if (unheard != null)
        {
            one.Trouble = path => path.Contains("save") ? Fault.Unheard : Fault.None;
            unheard();
            all.Run(11);
            one.Here.Trouble = _ => Fault.None;
        }
        Device.Instance.IsOnline = () => false;
        offline();
        other.Turn();
        elsewhere();
        _ = one.Here;
        Device.Instance.IsOnline = () => true;
        foreach (var machine in new[] { one, other, one, other }) machine.Turn();
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            then();
        }
    }

    /// <summary>For example on a train, while somebody has played a little at home.</summary>
    [Fact]
    public void An_evening_without_a_line_counts_though_the_other_machine_was_played_meanwhile()
    {
        PlayApart(before: () => PlayFor(10), offline: () => PlayFor(130), elsewhere: () => PlayFor(40), then: () =>
        {
            Assert.All(Records(), record => Assert.Equal(($"{record}", 130), ($"{record}", record.Reached)));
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
                if (record is PlayerEventData run) (run.version, run.ended) = (7, false);
                record.Save();
            }
            Player.Currencies.Set(Consumable.Energy, 100 + points);
            Player.Achievements.Stats[(int)CustomStat.RegularTiles] = points;
            if (points == 130) Player.DailyQuests.Quests!.ForEach(quest => quest.Reach(quest.requiredScore));
            Player.SetLevelAndChapter(61 + points / 10, false);
            (Game.LastLevelCompleted, Player.Levels.hotStreakLevelsPassedCount) = (60 + points / 10, points / 10);
            WebServiceController.Instance.Changed(
                Player.Achievements, Player.DailyQuests, Player.Levels, Player.Chapters);
        }
    }

    /// <summary>For example a refill that was paid for, while a level was begun on the other machine.</summary>
    /// <param name="byTime">The energy that comes back on both machines meanwhile. It counts only once.</param>
    [Theory, InlineData(25, 0), InlineData(25, 10), InlineData(120, 0)]
    public void Energy_that_was_won_stays_though_the_other_machine_has_spent_some(int before, int byTime)
    {
        PlayApart(before: () => Player.Currencies.Set(Consumable.Energy, before),
            offline: () =>
            {
                all.Now = all.Now.AddSeconds(byTime * ConfigVariables.EnergyPeriod + 1);
                Assert.Equal(before + byTime, Player.Currencies.EnergyLevel);
                Player.Currencies.Increase(Consumable.Energy, 100, "test", "test");
            },
            elsewhere: () => Player.Currencies.Decrease(Consumable.Energy, 15, "test", "test"),
            then: () => Assert.Equal(before + byTime + 100 - 15, Player.Currencies.EnergyLevel));
    }

    /// <summary>
    /// On the other machine the player only looked at the event meanwhile. That changes its record, but must not undo
    /// the loss.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_lost_level_stays_lost_whichever_machine_had_no_line(bool isLostWithoutLine)
    {
        var (offline, elsewhere) = isLostWithoutLine ? (3, 7) : (7, 3);
        PlayApart(before: () => Stand(7), offline: () => Stand(offline), elsewhere: () => Stand(elsewhere),
            then: () => Assert.Equal((3, 3), (Rocket.Progress, Row.score)));
    }

    /// <summary>On the other machine a level was begun and left. That counts as a try, but isn't a win.</summary>
    [Fact]
    public void A_lost_streak_stays_lost_though_the_other_machine_was_played()
    {
        PlayApart(before: () => Set(streak: 7, tries: 1), offline: () => Set(streak: 0, tries: 1),
            elsewhere: () => Set(streak: 7, tries: 2),
            then: () => Assert.Equal(0, Player.Levels.hotStreakLevelsPassedCount));

        static void Set(int streak, int tries)
        {
            (Player.Levels.hotStreakLevelsPassedCount, Player.Levels.currentLevelTries) = (streak, tries);
            WebServiceController.Instance.Changed(Player.Levels);
        }
    }

    /// <summary>
    /// The server knows of the first lost level, but its answer got lost. So this machine doesn't know that the server
    /// knows.
    /// </summary>
    [Fact]
    public void A_lost_level_stays_lost_though_no_answer_came_to_the_one_before()
    {
        PlayApart(before: () => Stand(7), unheard: () => Stand(5), offline: () => Stand(3), elsewhere: () => Stand(5),
            then: () => Assert.Equal((3, 3), (Rocket.Progress, Row.score)));
    }

    private static void Stand(int wins)
    {
        (Rocket.version, Rocket.ended, Rocket.Progress) = (7, false, wins);
        (Row.counter, Row.requiredScore, Row.score) = (QuestCounterType.Streak, 10, wins);
        Rocket.ShownProgress++;
        Row.userShown = !Row.userShown;
        Rocket.Save();
        WebServiceController.Instance.Changed(Player.DailyQuests);
    }

    private static ZoruzaDoduPlayerData Rocket => SaveSystem.GetData<ZoruzaDoduPlayerData>();
    private static DailyQuestState Row => Player.DailyQuests.Quests![2];

    /// <summary>
    /// A row of wins, points of a round and a payment don't bring the player further in their event. They must stay all
    /// the same.
    /// </summary>
    [Fact]
    public void What_was_done_without_a_line_stays_though_the_other_machine_was_looked_at()
    {
        PlayApart(before: () => Do(1), offline: () => Do(2), elsewhere: Look, then: () => Assert.Equal((2, 2, 2, 2, 2),
            (Data<RaceEventPlayerData>().currentScore, Data<RushHourPlayerData>().Score,
                Data<JigsawPlayerData>().duplicates, Data<RavudadePlayerData>().petLives,
                Data<EloSystemPlayerData>().Wins)));

        static void Do(int times)
        {
            Save(Data<RaceEventPlayerData>(), race => race.currentScore = times);
            Save(Data<RushHourPlayerData>(), rush => rush.Score = times);
            Save(Data<JigsawPlayerData>(), jigsaw => jigsaw.duplicates = times);
            Save(Data<RavudadePlayerData>(), pet => pet.secondChances = pet.petLives = times);
            Save(Data<EloSystemPlayerData>(), rating => rating.Wins = times);
        }

        static void Look()
        {
            foreach (string kind in (string[])["RaceEvent", "RushHour", "Jigsaw", "Ravudade", "EloSystem"])
                Save(EventRecords.Of(kind), run => run.justActivated = true);
            Save(Data<RavudadePlayerData>(), pet => pet.petLives = 0);
        }
    }

    [Fact]
    public void What_one_machine_has_had_comes_neither_twice_nor_never_where_the_other_was_further()
    {
        PlayApart(before: () => Save(Data<EndlessEventPlayerData>(), endless => endless.startingTickets = 3),
            offline: () =>
            {
                Save(Data<EndlessEventPlayerData>(), endless => endless.startingTickets = 0);
                Save(Data<DavurezizEzirPlayerData>(), climb => climb.CollectReward(0, 0, []));
                Save(Data<SeasonPassPlayerData>(), pass => pass.BaseTiersPaid = pass.StoryProgressPoints = 1);
                Save(Data<SeasonalCollectionEventPlayerData>(), sweets => sweets.RecordGrant("one", default, 2));
            },
            elsewhere: () =>
            {
                Save(Data<EndlessEventPlayerData>(), endless => endless.score = 9);
                Save(Data<DavurezizEzirPlayerData>(), climb => climb.progress = 9);
                Save(Data<SeasonPassPlayerData>(), pass => pass.SeasonPassPoints = 9);
                Save(Data<SeasonalCollectionEventPlayerData>(),
                    sweets => sweets.RecordGrant("other", CollectionSourceId.lava_event, 6));
            },
            then: () => Assert.Equal((0, 1, 1, 8), (Data<EndlessEventPlayerData>().startingTickets,
                Data<DavurezizEzirPlayerData>().collectedRewards.Count,
                Data<SeasonPassPlayerData>().StoryProgressPoints,
                Data<SeasonalCollectionEventPlayerData>().TotalTokens)));
    }

    [Fact]
    public void A_day_has_one_prize_though_one_machine_counts_more_days()
    {
        PlayApart(before: () => Begin(4), offline: () => Player.DailyPrize.Claim(), elsewhere: () => Begin(5),
            then: () => Assert.Equal((5, false), (Player.DailyPrize.streak, Player.DailyPrize.currentPrizeAvailable)));

        void Begin(int day)
        {
            var prize = Player.DailyPrize;
            (prize.streak, prize.currentPrizeAvailable, prize.LastClaimedDate) = (day, true, all.Now.Date.AddDays(-1));
            prize.Save();
            WebServiceController.Instance.Changed(prize);
        }
    }

    /// <summary>The player missed a day on both machines, so the row of prizes is at its first day again.</summary>
    [Theory, InlineData(1), InlineData(5)]
    public void A_day_has_one_prize_though_both_machines_began_anew(int daysApart)
    {
        PlayApart(before: () => Claim(20), offline: () => Claim(0), elsewhere: () => Claim(daysApart), then: () =>
        {
            Player.DailyPrize.Init();
            Assert.False(Player.DailyPrize.currentPrizeAvailable);
        });

        void Claim(int daysAgo)
        {
            var prize = Player.DailyPrize;
            (prize.streak, prize.currentPrizeAvailable, prize.LastClaimedDate) =
                (1, false, all.Now.Date.AddDays(-daysAgo));
            prize.Save();
            WebServiceController.Instance.Changed(prize);
        }
    }

    /// <summary>
    /// The jello that is left at the end of a run is taken away on both machines. That must count only once.
    /// </summary>
    [Fact]
    public void Jello_of_a_new_run_stays_though_the_last_one_ended_without_a_line()
    {
        PlayApart(before: () => Save(Data<ZimodokuEventPlayerData>(), _ => Earn(50)), offline: Blocks.EndEvent,
            elsewhere: () =>
            {
                Blocks.EndEvent();
                Save(Data<ZimodokuEventPlayerData>(), run => run.version++);
                Earn(10);
            },
            then: () => Assert.Equal(10, ZimodokuEventController.Jello));

        static void Earn(int jello) => Player.Currencies.Increase(Consumable.ZimodokuJello, jello, "test", "test");
    }

    private static ZimodokuEventController Blocks => EventsManager.Get<ZimodokuEventController>();

    /// <summary>
    /// Each machine has opened another link. When both are opened again later, they pay nothing more.
    /// </summary>
    [Fact]
    public void A_link_pays_once_though_another_was_opened_on_the_other_machine()
    {
        int begin = 0;
        PlayApart(before: () => begin = Coins, offline: () => Open("one"), elsewhere: () => Open("other"), then: () =>
        {
            Open("one");
            Open("other");
            Assert.Equal(begin + 20, Coins);
        });

        static void Open(string path) =>
            AttributionManager.Instance.SimulateDeepLink(new() { ["path"] = path, ["Coin"] = "10" });
    }

    [Fact]
    public void Free_uses_of_a_ticket_that_were_spent_without_a_line_stay_spent()
    {
        PlayApart(before: () => Use(3, 3), offline: () => Use(2, 3), elsewhere: () => Use(3, 1), then: () =>
            Assert.Equal((2, 1), (Ticket.PerkSet.FreeRocketBoosterPerkAmount, Ticket.PerkSet.FreeAdSkipPerkAmount)));

        void Use(int rockets, int films)
        {
            (Ticket.IsActive, Ticket.BundleResetDate) = (true, all.Now.Date.AddDays(9));
            Ticket.PerkSet = new() { FreeRocketBoosterPerkAmount = rockets, FreeAdSkipPerkAmount = films };
            Ticket.Save();
        }
    }

    private static ZimoClubVIPBundlePlayerData Ticket => Data<ZimoClubVIPBundlePlayerData>();
    private static T Data<T>() where T : SaveData, new() => SaveSystem.GetData<T>();

    /// <summary>Changes the record in a run that no calendar has.</summary>
    private static void Save<T>(T run, Action<T> change) where T : PlayerEventData
    {
        (run.version, run.ended) = (1007, false);
        change(run);
        run.Save();
    }
}
