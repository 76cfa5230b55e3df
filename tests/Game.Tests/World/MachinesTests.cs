/*
 * Plays one account on several simulated machines, or moves between accounts, and checks that
 * progress, coins and payments are neither lost nor counted twice. Statics such as Player, Game
 * and the controllers stand for the machine that is current, so a test picks one with Turn or Here
 * before it reads or changes anything. Play makes an account with its first machine, and Add with
 * that account's id makes a further machine for it. Nothing travels by itself: Run lets time pass
 * for requests and answers, while Lag, Trouble and Device.IsOnline disturb them. PlayApart holds
 * the common course for tests in which both machines change the same data while one has no
 * network.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Zimoweave.LocalServices;

/// <summary>One player on several machines, or with several accounts: nothing that was earned gets lost.</summary>
public sealed class MachinesTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so machines, accounts and clock
    /// start afresh and nothing carries over from one case to the next.
    /// </summary>
    private readonly Machine.Shared all = new();

    /// <summary>
    /// Read through the static Player, so the number is that of the current machine at the moment
    /// of the call. Store it in a local before turning to another machine if the two are to be
    /// compared.
    /// </summary>
    private static int Coins => Player.Currencies.Get(Consumable.Coin);
    private static int Rockets => Player.Currencies.Get(Consumable.BoosterRocket);

    /// <summary>A machine on which somebody has come that far.</summary>
    private Machine Play(int level, int coins)
    {
        // Add comes first because it makes the new machine current: the level below must go into
        // its Player, not into that of an earlier machine. Start follows only when the level is
        // set, so the game begins with it.
        var machine = all.Add();
        Player.SetLevelAndChapter(level, false);
        // The level passed in is the next one to play, so the last completed one is one lower.
        // With 61 this is 60, which is also what GetCurrentLevel gives in the tests.
        Game.LastLevelCompleted = level - 1;
        machine.Start().Earn(coins);
        return machine;
    }

    /// <summary>The same, with the live events of that day.</summary>
    private Machine PlayEvents(DateTime now)
    {
        // The clock is set before the game starts, so that the account is made and its events are
        // looked up on the same day.
        all.Now = now;
        var machine = Play(level: 61, coins: 300);
        (Player.Settings.onboardingCompleted, Player.Settings.installTimestamp) = (true, now.AddDays(-20).Ticks);
        Player.Settings.Save();
        // The events come as an answer of the server. The second that follows lets it arrive, so
        // callers can use the event controllers at once.
        WebServiceController.Instance.Request(WebServiceController.Instance.GetLiveEvents());
        all.Run(1);
        return machine;
    }

    /// <summary>Whatever the current game pays for such reasons.</summary>
    private static void HearOfPay(string part, Action<string> paid) =>
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (sent, _) =>
        {
            // Many events carry no reason, and then this is null. The type is tested first in the
            // next condition, so Contains runs only for currency changes, which must have a
            // reason. The listener hangs on the current machine's controller, hence a test with
            // two machines calls this once on each.
            string? reason = sent.Parameters.FirstOrDefault(one => one.Name == "reason").Value as string;
            if (sent is CurrencyChangeEvent && reason!.Contains(part)) paid(reason);
        });

    /// <summary>
    /// Asks the server directly, past all machines, and so shows what is stored there rather than
    /// what a game holds in memory. The two dollar signs make single braces literal: for the id abc
    /// the body is {"id":"abc"}.
    /// </summary>
    private JObject Kept(string id, string call) => JObject.Parse(all.Answer("core/" + call, $$"""{"id":"{{id}}"}"""));

    /// <summary>
    /// The sum shows that each window loads the other's coins before it adds its own: 9000, then
    /// 9000 + 5, then 9005 + 5. If a window added to its old number instead, the 9000 would be gone
    /// after the first change of windows.
    /// </summary>
    [Fact]
    public void Two_windows_that_are_played_in_turn_keep_what_each_has_earned()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        // Measured, not taken to be 300, since starting the game may itself pay something. The
        // same is done throughout: expectations are differences from such a number.
        int begin = Coins;
        Assert.Equal(60, Player.GetCurrentLevel());
        other.Earn(9000);
        one.Turn().Earn(5);
        Assert.Equal(begin + 9005, Coins);
        other.Turn().Earn(5);
        Assert.Equal(begin + 9010, Coins);
        one.Open();
        Assert.Equal(begin + 9010, Coins);
    }

    /// <summary>
    /// FromSleep keeps the focus and only lets the sleeping time grow. BeforeTheNetwork finds the
    /// device offline on return. AfterAnOutage earns its first coin offline, so that coin is still
    /// unsent. AmidAnOutage has a device that calls itself online while its requests fail.
    /// </summary>
    public enum Return { FromSleep, BeforeTheNetwork, AfterAnOutage, AmidAnOutage }

    /// <summary>Whoever comes back earns something before the server has told what it has.</summary>
    [Theory]
    [InlineData(Return.FromSleep), InlineData(Return.BeforeTheNetwork)]
    [InlineData(Return.AfterAnOutage), InlineData(Return.AmidAnOutage)]
    public void Who_comes_back_writes_nothing_over_what_the_other_machine_has_earned(Return how)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.Turn();
        bool isOnline = how != Return.AfterAnOutage;
        // The lambda reads the local variable each time it is asked, so a later assignment to
        // isOnline switches the network without setting a new delegate. It belongs to the machine
        // that is current here, so the other one stays online.
        Device.Instance.IsOnline = () => isOnline;
        one.Earn(1);
        if (how != Return.FromSleep) one.Host.App.SetFocus(false);
        other.Turn().Earn(500);
        _ = one.Here;
        isOnline = how != Return.BeforeTheNetwork;
        if (how == Return.AmidAnOutage) one.Trouble = _ => Fault.NoConnection;
        if (how == Return.FromSleep) one.Host.App.Slept += 3600;
        else one.Host.App.SetFocus(true);
        // Only amid an outage does time pass here, so that requests really fail before the line is
        // restored. In the other cases the player acts in the same moment in which they come back.
        all.Run(how == Return.AmidAnOutage ? 1 : 0);
        // Turning the wheel tells the game that somebody is at this window again. Focus alone
        // isn't enough after a sleep, where no focus event comes.
        one.Here.Host.App.Input.Wheel(default, 0);
        (isOnline, one.Trouble) = (true, _ => Fault.None);
        if (how != Return.AmidAnOutage) Gain(10);
        else
        {
            // Earns the ten coins just when the request for newer data goes out, so they fall
            // between question and answer. The test for begin + 1 lets this happen once:
            // afterwards the machine has begin + 11, and a repeated request adds nothing.
            one.Asked = path => { if (path == "core/getLoadLastUpdates" && Coins == begin + 1) Gain(10); };
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        }
        all.Run(3);
        // Two rounds are needed. In the first, each machine can send what only it has; in the
        // second, the one that went first can fetch what the other sent after it.
        foreach (var machine in new[] { one, other, one, other }) Assert.NotNull(machine.Turn());
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            // 511 is the 1 coin from before leaving, the 500 of the other machine and the 10
            // earned on return. A missing part tells which of the three was overwritten.
            Assert.Equal(begin + 511, Coins);
        }

        static void Gain(int coins) => Player.Currencies.Increase(Consumable.Coin, coins, "test", "test");
    }

    /// <summary>From the same state one machine goes on without a line, and the other one with it.</summary>
    /// <param name="then">Holds on both in the end.</param>
    /// <param name="unheard">Before that it still reached the server, but no answer came back.</param>
    private void PlayApart(Action before, Action offline, Action elsewhere, Action then, Action? unheard = null)
    {
        // Both machines first get the same state from before. Then offline runs on the first
        // machine without a network and elsewhere on the second with one, so neither sees the
        // other's change. Last the network returns, both take turns, and then must hold on both.
        // The callbacks work on the current machine, which is chosen for them here.
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        before();
        all.Run(2);
        // The second machine fetches the common state now. Without this turn it would begin from
        // older data, and its later change would look larger than it is.
        other.Turn();
        _ = one.Here;
        if (unheard != null)
        {
            // Only calls with save in their path are disturbed. The server stores them but the
            // machine hears nothing, so the two disagree about what was last agreed on, which is
            // the case that unheard is for.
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
        // Must follow one.Here, because Device.Instance is that of the current machine, and the
        // second machine has been current since its own change.
        Device.Instance.IsOnline = () => true;
        // The first turn of the offline machine brings its changes together with those on the
        // server. The second round carries the result to both, whichever has written last.
        foreach (var machine in new[] { one, other, one, other }) machine.Turn();
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            then();
        }
    }

    /// <summary>On a train, say, while somebody has played a little at home.</summary>
    [Fact]
    public void An_evening_without_a_line_counts_though_the_other_machine_was_played_meanwhile()
    {
        // Event records take the further value, 130 rather than 40. The level follows the same
        // rule: 61 + 130 / 10 is 74 as the next level, so 73 is completed, and the streak is 130 /
        // 10 = 13. Only the energy, a currency, adds up what both have gained.
        PlayApart(before: () => PlayFor(10), offline: () => PlayFor(130), elsewhere: () => PlayFor(40), then: () =>
        {
            // The record's name stands on both sides of the comparison, so a failure says which
            // record is wrong and not only which number.
            Assert.All(Records(), record => Assert.Equal(($"{record}", 130), ($"{record}", record.Reached)));
            Assert.Equal(130, Player.Achievements.Stats[(int)CustomStat.RegularTiles]);
            Assert.All(Player.DailyQuests.Quests!, quest => Assert.True(quest.completed));
            Assert.Equal((73, 13), (Player.GetCurrentLevel(), Player.Levels.hotStreakLevelsPassedCount));
            // Both start from 100 + 10 = 110. Offline it becomes 230, a gain of 120, and elsewhere
            // 140, a gain of 30. The gains are added to the common start, giving 260, whereas
            // adding up the totals would count the 110 twice.
            Assert.Equal(110 + 30 + 120, Player.Currencies.EnergyLevel);        // more than comes by itself
        });

        // A method and not a stored array, because the records belong to the current machine. It
        // has to be called again after every change of machine.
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
                // Both machines write the same version, so their records count as the same run and
                // can be brought together. The weekly board is in the list too, but the type test
                // lets only event records have a version.
                if (record is PlayerEventData run) (run.version, run.ended) = (7, false);
                record.Save();
            }
            Player.Currencies.Set(Consumable.Energy, 100 + points);
            Player.Achievements.Stats[(int)CustomStat.RegularTiles] = points;
            // Quests are completed only in the offline part, which alone passes 130. When all are
            // completed on both machines in the end, that can have come only from there.
            if (points == 130) Player.DailyQuests.Quests!.ForEach(quest => quest.Reach(quest.requiredScore));
            Player.SetLevelAndChapter(61 + points / 10, false);
            (Game.LastLevelCompleted, Player.Levels.hotStreakLevelsPassedCount) = (60 + points / 10, points / 10);
            WebServiceController.Instance.Changed(
                Player.Achievements, Player.DailyQuests, Player.Levels, Player.Chapters);
        }
    }

    /// <summary>On the other machine the player only looked at it meanwhile. That changes records, too.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_lost_level_stays_lost_whichever_machine_had_no_line(bool isLostWithoutLine)
    {
        // Both start with 7 wins. One machine falls to 3 and the other keeps 7, in either order,
        // and 3 must remain. Taking the larger value would bring the lost wins back; what counts
        // is which side has moved away from the common 7.
        var (offline, elsewhere) = isLostWithoutLine ? (3, 7) : (7, 3);
        PlayApart(before: () => Stand(7), offline: () => Stand(offline), elsewhere: () => Stand(elsewhere),
            then: () => Assert.Equal((3, 3), (Rocket.Progress, Row.score)));
    }

    /// <summary>A level was begun on the other machine, and left: it has tries, but no win.</summary>
    [Fact]
    public void A_lost_streak_stays_lost_though_the_other_machine_was_played()
    {
        // Elsewhere only the tries change, from 1 to 2, while the streak is still the common 7.
        // Offline the streak falls to 0, which is the only change to it, so it must stay 0
        // although the other record was written as well.
        PlayApart(before: () => Set(streak: 7, tries: 1), offline: () => Set(streak: 0, tries: 1),
            elsewhere: () => Set(streak: 7, tries: 2),
            then: () => Assert.Equal(0, Player.Levels.hotStreakLevelsPassedCount));

        static void Set(int streak, int tries)
        {
            (Player.Levels.hotStreakLevelsPassedCount, Player.Levels.currentLevelTries) = (streak, tries);
            WebServiceController.Instance.Changed(Player.Levels);
        }
    }

    /// <summary>The server knows of the first lost level, and this machine doesn't know that it does.</summary>
    [Fact]
    public void A_lost_level_stays_lost_though_no_answer_came_to_the_one_before()
    {
        // The server already has 5, but the first machine still takes 7 for the last agreed value,
        // as no answer came. It then falls to 3, and the 5 it finds on the server must not be
        // taken for a newer result of the other machine.
        PlayApart(before: () => Stand(7), unheard: () => Stand(5), offline: () => Stand(3), elsewhere: () => Stand(5),
            then: () => Assert.Equal((3, 3), (Rocket.Progress, Row.score)));
    }

    /// <summary>
    /// Sets the same number of wins in an event and in a quest, so that both kinds of record are
    /// tried at once. The required score of 10 is above all numbers used here, so the quest isn't
    /// completed on the way.
    /// </summary>
    private static void Stand(int wins)
    {
        (Rocket.version, Rocket.ended, Rocket.Progress) = (7, false, wins);
        (Row.counter, Row.requiredScore, Row.score) = (QuestCounterType.Streak, 10, wins);
        // This and the flipped flag below change the records even where the number of wins stays
        // the same. So the machine that merely looked also has something to send, and the two
        // versions really meet.
        Rocket.ShownProgress++;
        Row.userShown = !Row.userShown;
        Rocket.Save();
        WebServiceController.Instance.Changed(Player.DailyQuests);
    }

    private static ZoruzaDoduPlayerData Rocket => SaveSystem.GetData<ZoruzaDoduPlayerData>();
    /// <summary>
    /// Looked up anew on each use, as the list belongs to the current machine. The account must
    /// have at least three quests.
    /// </summary>
    private static DailyQuestState Row => Player.DailyQuests.Quests![2];

    /// <summary>A row of wins, points of a round, a payment: nothing of it leads further in its event.</summary>
    [Fact]
    public void What_was_done_without_a_line_stays_though_the_other_machine_was_looked_at()
    {
        // The five values go from 1 to 2 offline, while elsewhere the same records are written for
        // other reasons. None of them marks progress in its event, so a rule that keeps only the
        // record that is further along would drop them; all must end at 2.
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
            // The one value that changes on both sides: 1 becomes 2 offline and 0 here. Offline
            // secondChances rises along with it, here it stays 1, and the 2 must win.
            Save(Data<RavudadePlayerData>(), pet => pet.petLives = 0);
        }
    }

    /// <summary>
    /// The first machine takes rewards, while the second gets further in the same events with 9
    /// points each. The further record must not bring the 3 tickets back or forget the reward and
    /// the story point that were already given. The tokens of both count, 2 + 6 = 8.
    /// </summary>
    [Fact]
    public void What_one_machine_has_had_comes_neither_twice_nor_never_where_the_other_was_further()
    {
        PlayApart(before: () => Save(Data<EndlessEventPlayerData>(), endless => endless.startingTickets = 3),
            offline: () =>
            {
                Save(Data<EndlessEventPlayerData>(), endless => endless.startingTickets = 0);
                Save(Data<DavurezizEzirPlayerData>(), climb => climb.CollectReward(0, 0, []));
                // One assignment sets both fields to 1: the tier counts as paid, and the point is
                // what it has paid. They have to stay together, otherwise the tier could pay again
                // or its point be missing.
                Save(Data<SeasonPassPlayerData>(), pass => pass.BaseTiersPaid = pass.StoryProgressPoints = 1);
                // The two grants have different keys, "one" here and "other" on the second
                // machine. They are thus separate gains that add up, not the same one told twice.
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

    /// <summary>
    /// Offline the prize is claimed on day 4, and elsewhere the row already stands at 5 with the
    /// prize still open. The result takes the 5 from one side and the claim from the other; the
    /// longer row alone would offer the day's prize again.
    /// </summary>
    [Fact]
    public void A_day_has_one_prize_though_one_machine_counts_more_days()
    {
        PlayApart(before: () => Begin(4), offline: () => Player.DailyPrize.Claim(), elsewhere: () => Begin(5),
            then: () => Assert.Equal((5, false), (Player.DailyPrize.streak, Player.DailyPrize.currentPrizeAvailable)));

        // Puts the last claim on the day before, so that today's prize is open on the machine that
        // calls it. The claim made offline is then the only one for today.
        void Begin(int day)
        {
            var prize = Player.DailyPrize;
            (prize.streak, prize.currentPrizeAvailable, prize.LastClaimedDate) = (day, true, all.Now.Date.AddDays(-1));
            prize.Save();
            WebServiceController.Instance.Changed(prize);
        }
    }

    /// <summary>The row was missed on both machines, and is at its first day again.</summary>
    [Theory, InlineData(1), InlineData(5)]
    public void A_day_has_one_prize_though_both_machines_began_anew(int daysApart)
    {
        // Every claim here leaves the row at 1, so the count can't tell which record is newer.
        // Only the date can: the offline one is of today, and the other is one or five days old.
        // Today's must win.
        PlayApart(before: () => Claim(20), offline: () => Claim(0), elsewhere: () => Claim(daysApart), then: () =>
        {
            // Works out again from the merged date whether a prize is due. Without this call only
            // the stored flag would be tested, and a wrong date could still open the prize later.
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

    /// <summary>The rest of a run's jello goes on both machines, but only once.</summary>
    [Fact]
    public void Jello_of_a_new_run_stays_though_the_last_one_ended_without_a_line()
    {
        // Both begin with 50 and both end that run, which takes the 50 away on each. Adding up all
        // changes would give 50 - 50 - 50 + 10 = -40. The removal must count once, and the 10 of
        // the new run stay.
        PlayApart(before: () => Save(Data<ZimodokuEventPlayerData>(), _ => Earn(50)), offline: Blocks.EndEvent,
            elsewhere: () =>
            {
                Blocks.EndEvent();
                // Save has just set the version to 1007, so this makes it 1008: a new run, to
                // which the jello earned next belongs.
                Save(Data<ZimodokuEventPlayerData>(), run => run.version++);
                Earn(10);
            },
            then: () => Assert.Equal(10, ZimodokuEventController.Jello));

        static void Earn(int jello) => Player.Currencies.Increase(Consumable.ZimodokuJello, jello, "test", "test");
    }

    private static ZimodokuEventController Blocks => EventsManager.Get<ZimodokuEventController>();

    /// <summary>Both were without a line when they were opened.</summary>
    [Fact]
    public void A_link_pays_once_though_another_was_opened_on_the_other_machine()
    {
        // Declared outside the callbacks, because before sets it on the first machine and then
        // reads it on both.
        int begin = 0;
        PlayApart(before: () => begin = Coins, offline: () => Open("one"), elsewhere: () => Open("other"), then: () =>
        {
            // Each machine opens both links again, its own and the one opened on the other. Since
            // both have been paid by now, with 10 coins each, the sum must stay at 20; a link
            // remembered on only one machine would pay again here.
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
        // From 3 and 3, one machine uses a rocket and the other two of the skips. Each number is
        // merged by itself to give 2 and 1. Taking either record as a whole would give back what
        // was used on the other machine.
        PlayApart(before: () => Use(3, 3), offline: () => Use(2, 3), elsewhere: () => Use(3, 1), then: () =>
            Assert.Equal((2, 1), (Ticket.PerkSet.FreeRocketBoosterPerkAmount, Ticket.PerkSet.FreeAdSkipPerkAmount)));

        // The reset date is the same on both machines, so both talk about the same period of the
        // ticket. A later date would stand for a new period with uses of its own.
        void Use(int rockets, int films)
        {
            (Ticket.IsActive, Ticket.BundleResetDate) = (true, all.Now.Date.AddDays(9));
            Ticket.PerkSet = new() { FreeRocketBoosterPerkAmount = rockets, FreeAdSkipPerkAmount = films };
            Ticket.Save();
        }
    }

    private static ZimoClubVIPBundlePlayerData Ticket => Data<ZimoClubVIPBundlePlayerData>();

    private static T Data<T>() where T : SaveData, new() => SaveSystem.GetData<T>();

    /// <summary>In a run that no calendar has.</summary>
    private static void Save<T>(T run, Action<T> change) where T : PlayerEventData
    {
        (run.version, run.ended) = (1007, false);
        // The change comes after version and ended have been set, so that it may alter them: the
        // jello test raises the version here to begin a new run.
        change(run);
        run.Save();
    }

    /// <summary>Whoever goes to another window leaves this one at once, but not whoever goes to another room.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void What_was_counted_on_the_map_is_known_on_the_other_machine(bool isCovered)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        // This object belongs to the first machine and keeps its score after the turn. The
        // comparison at the end is therefore between the two machines, not of a value with itself.
        var quest = Player.DailyQuests.Quests!.First(quest => !quest.completed);
        Player.DailyQuests.AddScore(quest.name, 1);
        StreakController.Instance.ForceSetStreak(4, LevelOverContext.LevelPassed);
        all.Run(1);
        if (isCovered) one.Here.Host.App.SetFocus(false);
        // When the focus is lost, one second must be enough to send everything. Without that event
        // the game has to notice by the lack of input that nobody is there, so 70 seconds pass
        // before the other machine is used.
        all.Run(isCovered ? 1 : 70);
        other.Turn();
        Assert.Equal((quest.score, 4), (Player.DailyQuests.FindQuests(quest.name)[0].score,
            StreakController.Instance.LevelsPassedCount));
    }

    /// <summary>When something was written last doesn't tell what time it is: the clock here isn't wrong.</summary>
    [Fact]
    public void A_rush_hour_that_was_won_pays_also_after_a_visit_on_another_machine()
    {
        var one = PlayEvents(new(2026, 4, 24, 12, 0, 0, DateTimeKind.Utc));     // a Friday
        var rush = EventsManager.RushHourController;
        rush.Check();
        Assert.True(rush.StartTournament());
        // The score is saved while the tournament runs, and the window closes before the payment.
        // The other machine then opens and closes, so the account was last written there. The
        // payment must still come when the first machine opens 40 minutes later.
        rush.PlayerData.Score = 999;
        rush.PlayerData.Save();
        (string id, int begin) = (Player.UniqueID!, Coins);
        all.Run(2);
        one.Close();
        all.Add(id).Start().Close();
        (all.Now, one.Lag) = (all.Now.AddMinutes(40), .1f);
        one.Open();
        EventsManager.RushHourController.Settle();                              // if its popup hasn't done it
        Assert.Equal(begin + 140, Coins);
    }

    /// <summary>Its popup pays, and may have done so on the other machine.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void What_falls_due_in_a_window_that_was_left_waits_for_the_player(bool isOnline)
    {
        var one = Play(level: 61, coins: 300).Turn();
        Device.Instance.IsOnline = () => isOnline;
        // No focus is lost here: the window counts as left merely because there is no input for 70
        // seconds. So this holds for a player who has walked away from an open window, with or
        // without a network.
        all.Run(70);
        _ = one.Here;
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Game.ShowWhatIsDue();
        all.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // The only thing that changes between the two checks is this input. It shows that the
        // interaction was kept and not dropped while nobody was there.
        one.Here.Host.App.Input.Wheel(default, 0);
        all.Run(2);
        _ = one.Here;
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ShowQuests));
    }

    /// <summary>Whoever came back amid a level plays it to its end.</summary>
    [Fact]
    public void The_map_after_a_level_knows_at_once_what_was_played_elsewhere()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        _ = one.Here;
        Game.StartLevel(60);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        all.Run(5);
        one.Here.Host.App.SetFocus(false);
        PlayOn(other);
        one.Here.Host.App.SetFocus(true);
        all.Run(3);
        _ = one.Here;
        // The newer data has had three seconds to arrive, but a level is running, so neither the
        // level number nor the coins may change under the player yet.
        Assert.Equal((60, begin), (Player.GetCurrentLevel(), Coins));
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        // Stops as soon as the map's scene is there and lets no further time pass. The check below
        // thus fails if the map first shows the old progress and corrects it a moment later.
        Assert.True(all.RunUntil(() => one.Here.Host.App.Root.Find<SceneSelectLevel>() != null));
        Assert.Equal((70, begin + 500), (Player.GetCurrentLevel(), Coins));
    }

    /// <summary>The next level brings a safe of the rocket, and a milestone of the flower fest.</summary>
    /// <param name="lag">Of each answer to the machine on which it was left open.</param>
    /// <param name="after">So long after the player is back it is won there.</param>
    [Theory, InlineData(true, 0, 0), InlineData(true, 0, 3), InlineData(true, 1.5f, 1), InlineData(false, 1.5f, 0)]
    [InlineData(true, 2.7f, .7f)]
    public void What_a_level_reaches_is_paid_once_though_it_was_left_open(bool isWonElsewhere, float lag, float after)
    {
        // Both events are put one point short of their first milestone, so a single win reaches
        // both. The level is then open on both machines. If it is won on the first one too, the
        // second win finds the milestones already paid and must add nothing.
        var one = PlayEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        MapChecks.CheckForEvents();
        Fest.PlayerData.Score = Fest.Milestones[0].ScoreRequired - 1;
        Fest.PlayerData.Save();
        Flight.PlayerData.Progress = Flight.EventData!.rewardsMilestones[0] - 1;
        Flight.PlayerData.Save();
        all.Run(1);
        // One list for both machines, as Begin adds a listener on each. A milestone that is paid
        // on each machine would thus appear twice.
        List<string> paid = [];
        var other = all.Add(Player.UniqueID!).Start();
        Begin(other);
        other.Host.App.SetFocus(false);
        Begin(one.Turn());
        if (isWonElsewhere) Win(one);
        one.Host.App.SetFocus(false);
        _ = other.Here;
        other.Lag = lag;
        other.Host.App.SetFocus(true);
        all.Run(after);
        Win(other);
        // Sorted first, because it doesn't matter which of the two events pays earlier. The exact
        // list rules out a missing payment as well as a double one.
        Assert.Equal(["get_reward_flower_fest_milestone_1", "get_reward_rocket_rise_bronze_0"], paid.Order());
        Assert.Equal((1, 1), (Fest.PlayerData.ClaimedMilestones, Flight.PlayerData.ClaimedMilestones));

        void Begin(Machine machine)
        {
            _ = machine.Here;
            SaveSystem.GetData<ZimoClubSave>().SetTutorialSeen();
            HearOfPay("reward_flower", paid.Add);
            HearOfPay("reward_rocket", paid.Add);
            Game.StartLevel(60);
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
            all.Run(5);
        }

        // The level's end only records the win. The change to the map follows, since that is where
        // the events get to pay, and time passes for it before the result is read.
        void Win(Machine machine)
        {
            _ = machine.Here;
            Game.EndGame(true);
            all.Run(1);
            _ = machine.Here;
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            all.Run(5);
            machine.Rest();
        }
    }

    private static RadiviRozoEventController Fest => EventsManager.Get<RadiviRozoEventController>();
    private static ZoruzaDoduEventController Flight => EventsManager.Get<ZoruzaDoduEventController>();

    /// <param name="hasLeftovers">Something couldn't be sent before.</param>
    /// <param name="isLocked">No call had got through before.</param>
    [Theory, InlineData(.3f), InlineData(1.5f), InlineData(1.5f, true), InlineData(1.5f, true, true)]
    public void Who_comes_back_and_plays_at_once_gets_no_level_that_was_won_elsewhere(
        float lag, bool hasLeftovers = false, bool isLocked = false)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        PlayOn(other);
        one.Lag = lag;
        // The controller is the current machine's, so this one has to be chosen before the two
        // flags are set. They must also be set before the focus returns, as that is when the
        // requests begin.
        _ = one.Here;
        (WebServiceController.Instance.offlineMode, WebServiceController.Instance.lockWebRequest) =
            (hasLeftovers, isLocked);
        one.Host.App.SetFocus(true);
        // Tapped with no time in between, while the old level is still on the button and the
        // answer is still on its way. The click must wait for the data, so that the player ends up
        // with 70 completed levels and not 60.
        one.Host.Tap(one.Host.App.Root.Find<PlayLevelButtonUi>()!);
        all.Run(8);
        _ = one.Here;
        Assert.Equal(70, Player.GetCurrentLevel());
    }

    /// <summary>They are there already: the server only says whether it has later ones.</summary>
    [Fact]
    public void News_that_waited_for_a_popup_come_soon_after_it_also_from_a_slow_server()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.Turn().Host.App.SetFocus(false);
        other.Turn().Earn(500);
        _ = one.Here;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        one.Lag = 1.5f;
        one.Host.App.SetFocus(true);
        // Long enough for answers that take 1.5 seconds, so the newer data is there by now. The
        // unchanged coins show that the open popup holds it back.
        all.Run(5);
        _ = one.Here;
        Assert.Equal(begin, Coins);
        PopupManager.Instance.CloseAllPopups();
        // One answer takes 1.5 seconds and two in a row would take 3. So 2.8 seconds allow a
        // single question to the server after the popup closes, but not a second download.
        all.Run(2.8f);
        _ = one.Here;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>
    /// Wins ten levels and 500 coins on the given machine: 71 is the next level and 70 the last
    /// completed one. The last second sends this, and the machine is still current on return, so
    /// callers must choose theirs again.
    /// </summary>
    private void PlayOn(Machine machine)
    {
        machine.Turn().Earn(500);
        Player.SetLevelAndChapter(71, false);
        Game.LastLevelCompleted = 70;
        WebServiceController.Instance.Changed(Player.Levels, Player.Chapters);
        all.Run(1);
    }

    /// <summary>A laptop wakes up some seconds before its network does, and the player stays on the map.</summary>
    [Fact]
    public void Who_comes_back_before_the_network_gets_the_news_without_a_new_screen()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.Turn().Host.App.SetFocus(false);
        other.Turn().Earn(500);
        _ = one.Here;
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        one.Host.App.SetFocus(true);
        all.Run(5);
        // From here on there is neither input nor a new screen nor a change of focus. The game has
        // to notice by itself that the network is back.
        isOnline = true;
        all.Run(8);
        _ = one.Here;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>A laptop's network comes while the harvest's end is shown: that keeps the news waiting.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_place_is_paid_once_also_to_who_comes_back_before_the_news(bool isPaidElsewhere)
    {
        var one = PlayHarvest();
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        int begin = Coins;
        // The harvest is over after this day, so its place is due. Depending on the case it is
        // paid on the other machine now, or only when this one is back and online.
        all.Now = all.Now.AddHours(24);
        if (isPaidElsewhere)
        {
            other.Turn();
            Harvest.Check();
            Harvest.Finish();
            all.Run(2);
        }
        _ = one.Here;
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        one.Host.App.SetFocus(true);
        all.Run(4);
        _ = one.Here;
        // Still offline, the machine believes that the place is unpaid and shows the end. It must
        // not pay yet, since it can't know what the other machine has done. The network returns
        // while this popup is open.
        Harvest.Check();
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        all.Run(2);
        isOnline = true;
        all.Run(5);
        one.Host.Tap(one.Here.Host.App.Root.Find<RadizIvadurePopup>()!.Find<Button>("way on")!);        // try again
        all.Run(12);
        _ = one.Here;
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.RadizIvadure));
        one.Turn();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        one.Rest();
        one.Turn();
        // The 1350 coins must come exactly once in both cases, whether this machine has paid them
        // or has fetched them from the other.
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>The player has the first place.</summary>
    private Machine PlayHarvest()
    {
        // The score is saved and sent within the second at the end, so a machine added afterwards
        // begins with the same place.
        var one = PlayEvents(new(2026, 5, 19, 19, 0, 0, DateTimeKind.Utc));
        Harvest.Check();
        Harvest.PlayerData.score = 5000;
        Harvest.PlayerData.Save();
        all.Run(1);
        return one;
    }

    [Fact]
    public void A_board_that_was_left_open_pays_nobody_when_its_time_is_up()
    {
        var one = PlayHarvest();
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        all.Run(5);
        one.Here.Host.App.SetFocus(false);
        int begin = Coins;
        all.Now = all.Now.AddHours(24);
        // The time runs out while the board is open and the window has no focus. The check that
        // follows wants no payment here, as the player may be collecting it on the other machine,
        // which then happens.
        all.Run(15);
        _ = one.Here;
        Assert.Equal(begin, Coins);
        other.Turn();
        Harvest.Check();
        Harvest.Finish();
        all.Run(2);
        one.Here.Host.App.SetFocus(true);
        all.Run(8);
        one.Turn();
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>Nobody can leave the gifts of a storm without picking one.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Gifts_that_were_left_open_pay_once(bool isPickedElsewhere)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Storm.Check();
        // Exactly the amount that the first cloud asks for, so one set of gifts is due and no
        // second one.
        Storm.PlayerData.energyCollected = Storm.EventData!.Clouds[0].Amount;
        Storm.PlayerData.Save();
        PopupManager.Instance.ShowPopupNow(PopupType.StormEvent);
        all.Run(5);
        one.Here.Host.App.SetFocus(false);
        int begin = Coins;
        other.Turn();
        if (isPickedElsewhere) Assert.NotEmpty(Storm.Claim());
        all.Run(2);
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<RewardPackage>()!);                         // the click that wakes the window
        all.Run(12);
        _ = one.Here;
        // The first tap may pick the gift, or be lost because newer data loads the map again. Only
        // in the second case is a package still there, and then the player picks once more;
        // tapping regardless would fail where none is left.
        if (one.Host.App.Root.Find<RewardPackage>() is { } again) one.Host.Tap(again);  // there was news: they come again
        all.Run(5);
        one.Turn();
        Assert.Equal(1, Storm.PlayerData.cloudsCollected);
        // The lower bound shows that a gift was paid at all. As one gift is worth at least 100
        // coins here, two would give 200 or more and miss the range.
        Assert.InRange(Coins - begin, 100, 140);
    }

    /// <summary>Nor the sea, while a wheel waits.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_wheel_that_was_left_open_turns_once(bool isTurnedElsewhere)
    {
        var one = PlayEvents(new(2026, 5, 25, 12, 0, 0, DateTimeKind.Utc));
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Climb.Check();
        Climb.ShowInfoPopupOnFirstOpen = false;
        Climb.PlayerData.progress = Climb.EventData!.rewardsMilestones[0];
        Climb.PlayerData.Save();
        PopupManager.Instance.ShowPopupNow(PopupType.DavurezizEzirProgress);
        all.Run(8);
        one.Here.Host.App.SetFocus(false);
        // Collects machines and not payments, so several payments of one spin count as one. The
        // single entry at the end means that only one of the two machines has paid.
        HashSet<Machine> paid = [];
        foreach (var machine in new[] { other, one })
        {
            _ = machine.Here;
            HearOfPay("reward_submarine", _ => paid.Add(machine));
        }
        other.Turn();
        if (isTurnedElsewhere) Assert.NotNull(Climb.CollectReward(0));
        all.Run(2);
        one.Here.Host.App.SetFocus(true);
        Spin();
        // The first spin may have been cut short by newer data. It is repeated only if the popup
        // is still open and a prize is still waiting, which isn't so when the wheel was turned
        // elsewhere.
        if (one.Here.Host.App.Root.Find<DavurezizEzirProgressPopup>() != null && Climb.HasPrize) Spin();    // again
        one.Turn();
        Assert.Single(Climb.PlayerData.collectedRewards);
        Assert.Single(paid);

        void Spin()
        {
            foreach (string button in (string[])["wheel0", "spin"])
            {
                one.Host.Tap(one.Here.Host.App.Root.Find<Button>(button)!);
                all.Run(button == "wheel0" ? 2 : 12);
            }
        }
    }

    private static DavurezizEzirEventController Climb => EventsManager.Get<DavurezizEzirEventController>();

    /// <summary>
    /// The week ends while the window is left, and the other machine pays the place. The first one
    /// then returns offline and shows the old board. Once online it has to find that all is paid,
    /// and go over to the new week.
    /// </summary>
    [Fact]
    public void A_place_of_the_week_is_paid_once_too()
    {
        all.Now = new(2026, 5, 22, 19, 0, 0, DateTimeKind.Utc);
        var one = Play(level: 61, coins: 300);
        Weekly.Check();
        // Raises the event for a won level directly, which gives points for the board without
        // playing 90 levels.
        for (int i = 0; i < 90; i++)
            GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
        all.Run(2);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        all.Now = all.Now.AddDays(4);
        other.Turn();
        Weekly.Finish();
        all.Run(2);
        _ = other.Here;
        // Taken after the payment on the other machine, so it is already the final number.
        // Anything that the first machine paid in addition would show as a difference.
        int coins = Coins;
        _ = one.Here;
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        one.Host.App.SetFocus(true);
        all.Run(4);
        _ = one.Here;
        Weekly.Check();
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        all.Run(2);
        isOnline = true;
        all.Run(5);
        one.Host.Tap(one.Here.Host.App.Root.Find<ShowLeaderboardsPopup>()!.Find<Button>("way on")!);    // try again
        all.Run(12);
        _ = one.Here;
        PopupManager.Instance.CloseAllPopups();
        one.Turn();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        one.Rest();
        one.Turn();
        Assert.Equal((coins, EventState.InProgress), (Coins, Weekly.State));
    }

    /// <summary>The last one is paid first: points were won in it on the other machine.</summary>
    [Fact]
    public void A_new_week_that_was_begun_without_a_line_goes_on_when_the_last_one_is_paid()
    {
        all.Now = new(2026, 5, 22, 19, 0, 0, DateTimeKind.Utc);
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Device.Instance.IsOnline = () => false;
        other.Turn();
        int begin = Coins;
        // These wins are known only to the second machine and the server, as the first one is
        // offline. It begins the new week without knowing that a payment for the old one is due.
        Win(90);
        all.Run(2);
        other.Here.Host.App.SetFocus(false);
        all.Now = all.Now.AddDays(4);
        one.Turn();
        Win(20);
        // Read before the network returns. The points of the new week must survive the payment for
        // the old one unchanged, and the later check that they are above zero makes sure that
        // there was something to lose.
        int points = Player.WeeklyLeaderboard.GetPlayerScore;
        Device.Instance.IsOnline = () => true;
        one.Turn();
        Weekly.Finish();                                                        // if its popup hasn't done it
        all.Run(2);
        Assert.True(points > 0);
        foreach (var machine in new[] { one, other })
        {
            machine.Turn();
            Assert.Equal((points, begin + 520), (Player.WeeklyLeaderboard.GetPlayerScore, Coins));
            machine.Host.App.SetFocus(false);
        }

        static void Win(int levels)
        {
            for (int i = 0; i < levels; i++)
                GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
        }
    }

    private static WeeklyLeaderboardController Weekly => EventsManager.Get<WeeklyLeaderboardController>();
    private static StormEventController Storm => EventsManager.Get<StormEventController>();
    private static RadizIvadureController Harvest => EventsManager.Get<RadizIvadureController>();

    /// <summary>All other calls are answered, so that the game keeps asking for its news.</summary>
    [Fact]
    public void A_server_that_keeps_silent_about_its_news_is_waited_for_once()
    {
        var one = Play(level: 61, coins: 300).Turn();
        // Only the request for newer data gets no answer; other calls go through, so the server
        // doesn't look unreachable and the question is asked again and again.
        one.Trouble = path => path == "core/getLoadLastUpdates" ? Fault.Silence : Fault.None;
        Assert.InRange(ComeBack(), 3.1f, 3.4f);
        Assert.InRange(ComeBack(), 3.1f, 3.4f);

        float ComeBack()
        {
            one.Host.App.SetFocus(false);
            one.Host.App.SetFocus(true);
            int frames = 0;
            // The condition returns false on purpose, so that the whole time runs and also later
            // waits are counted. Frames are counted at 60 a second: about 3.1 to 3.4 seconds mean
            // one wait. The second call shows that a new return waits again, but no longer than
            // the first.
            all.RunUntil(() =>
            {
                if (WebServiceController.Instance.MayBringNews) frames++;
                return false;
            }, 80);
            return frames / 60f;
        }
    }

    /// <summary>What another machine has written comes only when the map is free, and by then there is more.</summary>
    [Fact]
    public void While_a_popup_keeps_news_waiting_the_player_may_go_to_and_fro()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        // The second machine was started last and is current, so the popup opens there. It stays
        // open while the player goes back and forth, and keeps that machine from taking over the
        // newer data.
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        one.Turn();
        Player.Settings.playerName = "Ada";
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("playerName"));
        all.Run(1);
        Look(other);
        one.Turn().Earn(100);
        // These 10 coins are earned on top of old data, while the name and the 100 coins of the
        // other machine are still waiting. In the end both must have 100 + 10 and the name.
        Look(other).Earn(10);
        foreach (var machine in (Machine[])[other, one])
        {
            machine.Turn();
            Assert.Equal((begin + 110, "Ada"), (Coins, Player.Settings.playerName));
        }

        Machine Look(Machine machine)
        {
            machine.Here.Host.App.SetFocus(false);
            machine.Host.App.SetFocus(true);
            all.Run(1);
            return machine.Here;
        }
    }

    [Fact]
    public void After_an_outage_an_idle_window_takes_nothing_back()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        int begin = Coins;
        one.Trouble = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        // Earns nothing, so the number of coins is the old one, and the rocket added next is all
        // that can't be sent. When the line is back, the rocket must arrive without the old number
        // of coins replacing the 9000.
        one.Earn(0);
        Player.Currencies.Increase(Consumable.BoosterRocket, 1, "test", "test");
        all.Run(1);
        other.Earn(9000);
        one.Trouble = _ => Fault.None;
        _ = one.Here;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        all.Run(5);
        one.Rest();
        Assert.Equal((begin + 9000, 1), (Coins, Rockets));
        other.Open();
        Assert.Equal((begin + 9000, 1), (Coins, Rockets));
    }

    [Fact]
    public void Boosters_that_are_free_for_a_time_come_together_after_an_outage()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Trouble = path => path.Contains("save") ? Fault.NoConnection : Fault.None;
        // The rocket stays unsent because saving fails, while the paint booster reaches the server
        // from the other machine. Both are entries of the same list, so keeping only one version
        // of it would lose one of them.
        Free(Consumable.BoosterRocket);
        other.Turn();
        Free(Consumable.BoosterPaint);
        one.Trouble = _ => Fault.None;
        foreach (var machine in new[] { one, other, one, other })
        {
            machine.Turn();
            // Only the machine with unsent data changes its screen, as that gives it the occasion
            // to send after the outage.
            if (machine == one) ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            all.Run(5);
            machine.Rest();
        }
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            Assert.Equal([Consumable.BoosterRocket, Consumable.BoosterPaint],
                Player.Currencies.BoosterEffects.Select(effect => effect.BoosterId));
        }

        void Free(Consumable booster)
        {
            var effect = new TimeLimitedBoosterEffect { count = 1, duration = 60 };
            Player.Currencies.Increase([new(Consumable.TimeLimitedBooster, 1, JsonConvert.SerializeObject(
                new BoosterEffect(BoosterEffectType.TimeLimitedBooster, booster, effect)))], "test", "test");
            all.Run(1);
        }
    }

    /// <summary>
    /// An event may end there while the player is at another machine. What they did before they left has been sent.
    /// </summary>
    [Fact]
    public void A_window_at_which_nobody_is_writes_nothing_over_what_is_won_elsewhere()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.Turn().Earn(5);
        // After 70 seconds without input the window counts as left. What was earned just before
        // must have been sent by then, which the 5 coins confirm at the end.
        all.Run(70);
        other.Turn();
        Score(7);
        _ = one.Here;
        // A change in the window that was left, with a lower score than the 7 won elsewhere. If
        // the window sent it, the other machine would load 0 when it opens.
        Score(0);
        one.Kill();
        other.Open();
        Assert.Equal((7, begin + 5), (SaveSystem.GetData<RaceEventPlayerData>().highScore, Coins));

        void Score(int score)
        {
            var race = SaveSystem.GetData<RaceEventPlayerData>();
            race.highScore = score;
            race.Save();
            all.Run(1);
        }
    }

    /// <summary>It waits for the player's touch on both, and pays once.</summary>
    [Fact]
    public void A_place_that_came_alive_elsewhere_waits_no_longer()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        _ = one.Here;
        var place = Player.Chapters.GetCurrentMission()!;
        (place.unlocked, place.score) = (true, place.maxScore);
        Player.Chapters.SaveOnline();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        all.Run(5);
        _ = one.Here;
        // Makes sure that the place is really waiting for a touch on the first machine. Otherwise
        // the rest could succeed without having tried anything.
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        Look(other);
        // Found again by its number, since the place from above belongs to the first machine.
        // Changing that object would leave the second machine's chapter as it was.
        Player.Chapters.GetCurrentChapter()!.missions[place.number].solved = true;
        Player.Chapters.SaveOnline();
        all.Run(1);
        Look(one);
        Assert.True(Player.Chapters.GetCurrentChapter()!.missions[place.number].solved);

        void Look(Machine machine)
        {
            _ = machine.Here;
            // An open popup would hold back the newer data, and the loss and return of the focus
            // below would then have no effect on the map.
            PopupManager.Instance.CloseAllPopups();
            machine.Host.App.SetFocus(false);
            machine.Host.App.SetFocus(true);
            all.Run(5);
            _ = machine.Here;
        }
    }

    /// <summary>On one machine it was filled, and maybe claimed, without a line.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_place_is_neither_lost_nor_paid_again_though_the_other_machine_was_played(bool isClaimed)
    {
        // Level 63 means 62 completed. Offline four more are won, which gives 66. Where the other
        // machine wins four as well, they are the same levels, so the result is again 66 and not
        // 70.
        var one = Play(level: 63, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Device.Instance.IsOnline = () => false;
        Pass(4);
        if (isClaimed) Player.Chapters.GetCurrentMission()!.solved = true;
        Player.Chapters.SaveOnline();
        other.Turn();
        Pass(isClaimed ? 4 : 1);
        all.Run(1);
        _ = one.Here;
        Device.Instance.IsOnline = () => true;
        // Leaving and returning makes the game compare its data with the server now that the
        // network is back.
        one.Host.App.SetFocus(false);
        one.Host.App.SetFocus(true);
        all.Run(5);
        _ = one.Here;
        var place = Player.Chapters.currentChapter!.missions[1];
        Assert.Equal((66, 5, isClaimed), (Player.GetCurrentLevel(), place.score, place.solved));
    }

    /// <summary>
    /// Raises the last completed level first and then records it, so with 62 completed and a count
    /// of 4 it enters 63 to 66. All count for the mission with index 1, which is the one that the
    /// test looks at. The records are sent once, after the last level.
    /// </summary>
    private static void Pass(int levels)
    {
        for (int i = 0; i < levels; i++)
        {
            Game.LastLevelCompleted++;
            Player.AddOrUpdateLevelInfo(Game.LastLevelCompleted, mission: 1);
        }
        WebServiceController.Instance.Changed(Player.Levels, Player.Chapters);
    }

    [Fact]
    public void An_event_begins_also_where_its_level_was_reached_on_another_machine()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        // The condition looks at the current machine each time it is asked, so the same object
        // gives false and later true. It needs level 63 to be the next one: 60 completed levels
        // aren't enough, and two more make 62.
        var asked = new ZimoEventConditions { RequiredLevel = 63 };
        _ = one.Here;
        Assert.False(asked.LevelAvailable);
        other.Turn();
        Pass(2);
        all.Run(1);
        one.Turn();
        Assert.True(asked.LevelAvailable);
    }

    /// <summary>As long as they are open, no others begin: who changes machines would never meet one again.</summary>
    [Fact]
    public void A_new_player_s_first_events_go_on_on_another_machine()
    {
        _ = Play(level: 61, coins: 300);
        OnboardingEvents.CheckOnboardingEventStart(60);
        var race = EventsManager.Get<RaceEventController>();
        Assert.True(race.IsInProgress);
        // Kept to compare with the new machine. Events that were merely started again there would
        // be in progress as well, but would have a later end.
        var end = race.Ends;
        all.Run(1);
        all.Add(Player.UniqueID!).Start();
        // Fetched again, because the controller from above belongs to the first machine and would
        // show only its own state.
        race = EventsManager.Get<RaceEventController>();
        Assert.Equal((true, end, true), (race.IsInProgress, race.Ends, race.PlayerData.onboarding));
        Assert.True(EventsManager.Get<LavaEventController>().IsInProgress);
    }

    /// <summary>What an earlier account was on is still known here, and long over.</summary>
    [Fact]
    public void A_new_player_s_first_events_go_on_where_an_earlier_account_has_had_its_own()
    {
        var old = Play(level: 61, coins: 300);
        OnboardingEvents.CheckOnboardingEventStart(60);
        all.Run(1);
        old.Close();
        // Nine days later the first account's events are over, while the records of them are still
        // on the old machine. The second account begins its own now, so its end is a different
        // one.
        all.Now = all.Now.AddDays(9);
        _ = Play(level: 61, coins: 300);
        string chosen = Player.UniqueID!;
        OnboardingEvents.CheckOnboardingEventStart(60);
        var end = EventsManager.Get<RaceEventController>().Ends;
        all.Run(1);
        _ = old.Open().Here;
        // The old machine takes over the second account. Its events must be those of that account,
        // running and with the same end, and not the finished ones that were stored here before.
        Player.SwitchAccount(chosen, "");
        all.Run(10);
        _ = old.Rest();
        Assert.Equal(chosen, Player.UniqueID);
        var race = EventsManager.Get<RaceEventController>();
        Assert.Equal((true, end), (race.IsInProgress, race.Ends));
        Assert.True(EventsManager.Get<LavaEventController>().IsInProgress);
    }

    /// <summary>The player says on one machine with which account to go on; the other is the refused one's.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Machines_of_a_refused_account_get_the_chosen_one_and_bring_nothing_into_it(bool isKilled)
    {
        var one = Play(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        Player.Settings.CollectDeepLinkReward("its gift");
        string refused = Player.UniqueID!;
        var second = all.Add(refused).Start();
        _ = Play(level: 21, coins: 50);
        string chosen = Player.UniqueID!;
        // Offers all accounts but the one that asks, so the sync popup has the second account to
        // choose from.
        all.World.OtherAccounts = id => all.World.Accounts.Where(other => other != id);
        int kept = Coins;

        _ = one.Here;
        PopupManager.Instance.ShowPopupNow(PopupType.AccountSync);
        // Signs in, picks the right one of the two accounts and confirms. If the game is to be
        // killed, the last button is left out and the window is opened anew instead, so the choice
        // must already be stored by then.
        foreach (string button in (string[])["sign_in", "right", "confirm", .. isKilled ? [] : new[] { "ok" }])
        {
            all.Run(2);
            one.Host.Tap(one.Here.Host.App.Root.Find<Button>(button)!);
        }
        all.Run(2);
        if (isKilled) one.Open();
        else all.Run(20);
        foreach (var machine in (Machine[])[one.Rest(), second.Open()])
        {
            _ = machine.Here;
            // Both machines must show only the chosen account: 20 completed levels, its own coins
            // and none of the 7 rockets. The second machine never saw the popup and learns of the
            // choice when it opens.
            Assert.Equal((chosen, 20, kept, 0), (Player.UniqueID, Player.GetCurrentLevel(), Coins, Rockets));
            Assert.DoesNotContain("its gift", Player.Settings.collectedDeepLinks ?? []);
        }
        Assert.Equal(kept, (int)Kept(chosen, "loadPlayerStash")["Coin"]!);
        // The refused account isn't emptied by the choice: the server still has its progress with
        // level 60.
        Assert.Contains("\"60\"", (string)Kept(refused, "loadPlayerProgress")["levels"]!);
    }

    [Fact]
    public void Who_plays_on_after_a_deletion_has_everything_on_every_machine()
    {
        var one = Play(level: 61, coins: 300);
        Player.Currencies.Increase(Consumable.BoosterRocket, 7, "test", "test");
        all.Run(1);
        var (id, before) = (Player.UniqueID!, Coins);
        var second = all.Add(id).Start();
        _ = one.Here;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        all.Run(1);
        second.Close();
        one.Close();
        all.Now = all.Now.AddDays(2);
        int own = 0;
        foreach (var machine in (Machine[])[second, one])
        {
            machine.Open();
            // Overwritten in each round, so the first machine's prize remains. Both get the same
            // amount, which lets the later sum use it for the other machine: coins already
            // contains one prize, and own adds the second.
            own = Coins - before;                                           // each has a prize of the day
            Assert.Equal((2, 60, 7), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets));
        }
        Assert.Single(Kept(id, "getLoadLastUpdates"));                     // what was deleted stays deleted
        _ = one.Here;
        int coins = Coins;
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);         // a lesson before it is no level yet
        // Starting a level is what ends the deletion: the flag goes from 2 to 0, and the machine
        // sends what it still has. Until then the data is only on the machines.
        Game.StartLevel(60);
        all.Run(8);                                     // without a board the payment waits for a while
        second.Open();
        Assert.Equal((0, 60, 7, coins + own), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
        coins = Coins;
        // This machine has nothing of its own, so all it shows comes from the server. It proves
        // that the account is completely there again.
        all.Add(id).Start();
        Assert.Equal((0, 60, 7, coins), (Player.DeleteFlag, Player.GetCurrentLevel(), Rockets, Coins));
    }

    /// <summary>The first one has told the server everything again, or has tried to.</summary>
    [Theory]
    [InlineData(Fault.None), InlineData(Fault.NoConnection), InlineData(Fault.Silence), InlineData(Fault.Unheard)]
    public void Who_plays_on_on_both_machines_after_a_deletion_keeps_what_each_has_earned(Fault fault)
    {
        var one = Play(level: 61, coins: 300);
        var second = all.Add(Player.UniqueID!).Start();
        _ = one.Here;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        all.Run(1);
        int coins = Coins;
        second.Close();
        one.Close();
        all.Now = all.Now.AddDays(2);
        foreach (var machine in (Machine[])[one, second])
        {
            machine.Open();
            // Only the first machine is disturbed, and only while it sends everything again. The
            // second one then meets a server that has all, nothing, or something that the first
            // machine doesn't know has arrived.
            machine.Trouble = path => machine == one && path.Contains("forceSave") ? fault : Fault.None;
            Player.Tutorials.Complete(TutorialType.TrialCosmetics);
            Game.StartLevel(60);
            all.Run(8);
            machine.Earn(500);
            all.Run(10);
            machine.Trouble = _ => Fault.None;
        }
        foreach (var machine in new[] { one, second, one, second }) machine.Turn();
        foreach (var machine in new[] { one, second })
        {
            _ = machine.Here;
            // Both have earned 500, and neither may replace the other's: 1000 in all, with up to
            // 40 more for the prizes.
            Assert.InRange(Coins, coins + 1000, coins + 1040);              // and a prize of the day, or each its own
        }
    }

    /// <summary>Also what hasn't changed since.</summary>
    [Fact]
    public void Who_plays_on_after_a_deletion_tells_the_server_everything()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        all.Run(1);
        one.Close();
        all.Now = all.Now.AddDays(2);
        one.Open();
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);
        Game.StartLevel(60);
        all.Run(8);
        // The install time hasn't changed since the deletion. A machine that sent only its changes
        // would leave it out, so finding it shows that the whole account was sent.
        Assert.NotNull(Kept(id, "loadPlayerSettings")["installTimestamp"]);
    }

    /// <summary>Nor does a look back into the window, a call that fails, or a change of mind that comes too late.</summary>
    [Fact]
    public void A_window_that_stays_open_brings_nothing_back_that_was_deleted()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(1));
        all.Run(1);
        all.Now = all.Now.AddDays(2);
        one.Trouble = path => path.Contains("Deletion") ? Fault.NoConnection : Fault.None;
        one.Turn();
        one.Trouble = _ => Fault.None;
        // Two rounds, because the request to take the deletion back stands at the end of the
        // first. The second one shows that it no longer helps, and that earning coins doesn't
        // bring the account back either.
        for (int turn = 0; turn < 2; turn++)
        {
            one.Turn().Earn(5);
            Assert.Equal((2, 60), (Player.DeleteFlag, Player.GetCurrentLevel()));
            Assert.Single(Kept(id, "getLoadLastUpdates"));
            WebServiceController.Instance.Request(WebServiceController.Instance.RequestDataDeletion(0));
            all.Run(1);
        }
    }

    [Fact]
    public void A_level_that_support_has_lowered_stays_so_and_no_other_is_lost()
    {
        var one = Play(level: 81, coins: 0);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
        // Changes the account on the server, past both machines, which still hold 80 completed
        // levels. A rule that keeps the highest level would undo this as soon as one of them
        // opens.
        all.World.Change(id, "forceSetProgress", "40");
        one.Open();
        all.Run(10);
        one.Rest();
        Assert.Equal(40, Player.GetCurrentLevel());
        other.Open();
        Assert.Equal((40, 40), (Player.GetCurrentLevel(), Game.LastLevelCompleted));
        // Opened once more after the other machine, to see that the 80 stored there hasn't been
        // sent back to the server.
        one.Open();
        Assert.Equal(40, Player.GetCurrentLevel());
    }

    /// <summary>
    /// The other one was quicker, and has written its own over it. Each machine then has everything, and neither tells
    /// the other again and again.
    /// </summary>
    [Fact]
    public void What_only_one_machine_has_reaches_the_other_although_that_one_has_written_last()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        // The two looks are fixed at once by ToArray. A query left open would be evaluated again
        // later, when the player has them, and would then give different ones.
        var (ticket, looks) = (all.Now.AddDays(40), AvatarConfig.All.Where(look => !Has(look)).Take(2).ToArray());
        foreach (var (machine, look) in new[] { one, other }.Zip(looks))
        {
            _ = machine.Here;
            Player.CosmeticsSave.AddAvatars([look], 0, "test", "test");
            var club = SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
            // Only the first machine sets the date, but both save the record, and the second does
            // so later. The date must survive although the last writer didn't have it.
            if (machine == one) club.BundleResetDate = ticket;
            club.Save();
            all.Run(1);
        }
        List<string> told = [];
        for (int turn = 0; turn < 3; turn++)
            foreach (var machine in new[] { one, other })
            {
                // Counts saves only in the third round. By then both machines should have
                // everything, so a save would mean that they keep correcting each other. After the
                // loop turn is 3, and later calls aren't counted.
                machine.Asked = path => { if (turn == 2 && path.Contains("save")) told.Add(path); };
                machine.Turn();
            }
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            Assert.All(looks, look => Assert.True(Has(look)));
            Assert.Equal(ticket, SaveSystem.GetData<ZimoClubVIPBundlePlayerData>().BundleResetDate);
        }
        Assert.Empty(told);

        static bool Has(Avatar look) => Player.CosmeticsSave.avatarSave.Contains(look.avatarType);
    }

    /// <summary>The map is there before the account is.</summary>
    [Fact]
    public void On_a_slow_line_a_new_machine_gets_the_account_as_if_it_had_been_there_in_time()
    {
        _ = Play(level: 61, coins: 300);
        // With no energy left there is room for it to grow, and the quests below count just that.
        // Both are used at the end to see whether the loaded account is really alive on the new
        // machine.
        Player.Currencies.Set(Consumable.Energy, 0);
        foreach (var quest in Player.DailyQuests.Quests!) quest.type = DailyQuestType.EnergyGain;
        WebServiceController.Instance.Changed(Player.DailyQuests);
        all.Run(1);
        string id = Player.UniqueID!;
        int coins = Coins;
        var other = all.Add(id);
        // Answers take so long that the game starts its map without the account. The 30 seconds
        // that follow leave time for it to arrive and to be taken over.
        other.Lag = 6;
        other.Start();
        all.Run(30);
        other.Rest();
        Assert.Equal((60, coins), (Player.GetCurrentLevel(), Coins));
        Assert.True(ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect));
        int energy = Player.Currencies.EnergyLevel;
        // An hour must raise the energy and count for a quest. Right numbers alone wouldn't show
        // that the running game uses the account that came late.
        all.Now = all.Now.AddHours(1);
        all.Run(1);
        _ = other.Here;
        Assert.True(Player.Currencies.EnergyLevel > energy);
        Assert.Contains(Player.DailyQuests.Quests!, quest => quest.score > 0);
    }

    /// <summary>Who has a group in a test keeps it, also when the game is installed anew.</summary>
    [Fact]
    public void A_new_machine_joins_no_test_a_second_time()
    {
        _ = Play(level: 61, coins: 0);
        Player.UserAbTestGroup = new() { ["mine"] = 3 };
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("userAbTestGroup"));
        all.Run(1);
        string id = Player.UniqueID!;
        var other = all.Add(id);
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("installTimestamp"));
        Dictionary<string, int>? known = null;
        // Copies the groups when the first of the two calls goes out. Other calls leave known at
        // null, and once it is set it stays. The group must be there at that moment already, and
        // not only after the start has ended.
        other.Asked = path => known ??= path == "core/saveABTestsData" || path == "core/checkDataDeletion"
            ? new(Player.UserAbTestGroup ?? []) : null;
        other.Start();
        Assert.Equal(3, known!["mine"]);
    }

    public void Dispose() => all.Dispose();
}
