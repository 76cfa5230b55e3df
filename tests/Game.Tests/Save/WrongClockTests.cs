/*
 * Sets the computer's clock, Now, to wrong times, with or without a restart of the game, and
 * checks what the player still has when it is right again. Util.DateUtcNow is the time the game
 * believes in, which may differ from Now. Many tests build a rich save with StartInDecember, which
 * uses Wait and Earn, and compare the texts of Owned from before and after. A change of Now is
 * usually followed by Visit, because that is where events, prizes, quests and boosters are checked
 * against the time. Restart loads the save again, so records that a test changes by hand are saved
 * first.
 */
using Zimoweave.LocalServices;

/// <summary>The computer's clock was ahead or behind for a while, and was put right.</summary>
public sealed class WrongClockTests : WorldTest
{
    private static CoinMultiplierAdData Twice => Player.AdsSave.CoinMultiplierAdData;

    /// <summary>The server answers a push, and says what time it is there.</summary>
    private void Hear()
    {
        // The coin is only an occasion for a push; the run after it lets the answer arrive.
        Wallet.Increase(Consumable.Coin, 1, "test", "test");
        Host.Run(1);
    }

    /// <summary>
    /// An offer, a coin multiplier and the pause of an ad are started under the advanced clock, so
    /// their times lie up to daysAhead in the future once the clock is right. The test requires
    /// that they then last no longer than if they had been started today.
    /// </summary>
    [Theory]
    [InlineData(1), InlineData(9), InlineData(365 * 73)]
    public void Nothing_that_was_done_meanwhile_lasts_longer_than_it_should(int daysAhead)
    {
        StartOnMap(61);
        var today = Now;
        int purse = World.Shop.Purse;
        Now = Now.AddDays(daysAhead);
        Player.DailyOfferSave.SetupNewOffer();
        Player.DailyOfferSave.OfferPurchased();
        Twice.StartMultiplier();
        var film = AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!;
        film.Rest(30);
        // The purse follows the clock both ways: nine days ahead add nine times GainADay, and
        // after the return it holds the old amount again.
        Assert.Equal(purse + daysAhead * PlayStore.GainADay, World.Shop.Purse);
        Hear();

        Now = today;
        Restart();
        Assert.Equal(purse, World.Shop.Purse);
        // The server was already heard under the wrong clock. This second answer has to replace
        // the time learned from the first one.
        Hear();
        Assert.InRange((Player.GetServerTime() - Now).TotalMinutes, -1, 1);         // else the calendar is locked
        // A multiplier that still counted from the advanced clock would have about nine days left
        // in the second row, far outside this range.
        Assert.InRange(Twice.GetRemainingTime.TotalDays, -1, 1);
        // The extra minute makes sure that a whole day is over, as the offer has to be available
        // again by then.
        Now = today.AddDays(1).AddMinutes(1);
        Player.DailyOfferSave.CheckForDailyOffer();
        Assert.Equal(DailyOfferSave.State.Available, Player.DailyOfferSave.state);
        // Only the upper limit matters, the 30 that were given to Rest. A pause that has ended may
        // be negative by any amount, hence the huge lower limit.
        Assert.InRange(AdsController.Instance.GetAdPlacement<AdFreeEnergy>()!.Pause!.Value.TotalMinutes, -1e9, 30);
    }

    /// <summary>
    /// These properties fetch the record at each access. A record kept in a variable across a
    /// Restart would be the one from before it.
    /// </summary>
    private static ZimoClubPlayerData Ticket => SaveSystem.GetData<ZimoClubVIPBundlePlayerData>();
    private static SeasonPassPlayerData Season => Of<SeasonPassController>().PlayerData;
    private static StormEventPlayerData Storm => Of<StormEventController>().PlayerData;
    private static TreasureChestPlayerData Chest => Of<TreasureChestController>().PlayerData;
    private static AdventCalendarController Calendar => Of<AdventCalendarController>();
    private static T Of<T>() where T : LiveEvent => EventsManager.Get<T>();

    /// <summary>In December the calendar and the season run, first with a storm and then with the chests.</summary>
    private void StartInDecember(int day, int away = 0, DateTime? first = null)
    {
        // Goes back by the six days of Wait and by the absence, so that the clock ends on the
        // wanted day. With day 10 and away 30 the game begins on 4 November, jumps to 4 December
        // and reaches 10 December in Wait.
        var begin = new DateTime(2026, 12, day, 12, 0, 0, DateTimeKind.Utc).AddDays(-6 - away);
        Now = first ?? begin;
        Begin(Files.PassingFolder());
        StartOnMap(120);
        Now = begin.AddDays(away);
        // With a wrong first clock the game is started a second time, now under the right one,
        // before anything is earned.
        if (first != null) Restart();
        Player.LastPassedLevel = 120;
        Wait(6);
        Ask(Web.GetLiveEvents());
        Earn();
        Assert.True(Calendar.isEventActive && Of<SeasonPassController>().isEventActive);
        // Makes sure that the save holds what the tests are about: the storm on day 10, the chests
        // on day 20. Day 15 itself would demand that neither runs.
        Assert.Equal((day > 15, day < 15),
            (Of<TreasureChestController>().isEventActive, Of<StormEventController>().isEventActive));
        Assert.Equal(4, EventsManager.ZimoClubController.GetEnabledZimoClubControllers().Count);
    }

    /// <summary>What only time takes: bought, won and solved.</summary>
    private void Earn()
    {
        // The visit comes first, so that events and tickets have been checked against the present
        // time before their records are filled below.
        Visit();
        var club = EventsManager.ZimoClubController;
        foreach (var ticket in club.GetEnabledZimoClubControllers()) club.Activate(ticket, new(ticket.Bundle!));
        (Season.SeasonPassPurchased, Season.SeasonPassPoints) = (true, 57);
        Storm.energyCollected = 5;
        Of<TreasureChestController>().Choose(isSolo: true);
        // Outside the chest event there may be no scores yet, and [^1] on an empty list would
        // throw.
        if (Chest.chestScores.Count > 0) Chest.chestScores[^1] = 1;
        Calendar.OpenDoor(Calendar.CurrentDay);
        // The row stands at 29 with today's prize taken, so another visit today adds nothing and
        // tomorrow's makes it 30.
        var prize = Player.DailyPrize;
        (prize.streak, prize.LastClaimedDate, prize.currentPrizeAvailable) = (29, Util.Day, false);
        Player.DailyQuests.Init();
        Player.DailyQuests.Quests!.ForEach(quest => quest.Reach(quest.requiredScore));
        Wallet.GiveBoosterEffect(new(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel,
            new TimeLimitedBoosterEffect { duration = 60, count = 2 }), "test", "test", 0, "test");
        // The values above were partly set directly in the records. They are saved here so that a
        // Restart in a test finds them.
        SaveSystem.SaveAll(saveOnline: false);
        Host.Run(1);
    }

    /// <summary>
    /// Describes each thing by a text that contains its state, such as the end of a ticket or the
    /// points of the pass. Tests look at before.Except(Owned()), so a changed or missing text
    /// counts as a loss and a new one doesn't. A welcome pack that appears later does no harm
    /// either, since the empty text it replaces joins to nothing.
    /// </summary>
    private static string[] Owned()
    {
        bool hasFreeShovels = BoosterEffect.AnyBoosterEffects()
            && BoosterEffect.HasBoosterEffectLocalUses(Consumable.BoosterShovel);
        var (quests, pack) = (Player.DailyQuests, Player.WelcomePackSave);
        var tickets = EventsManager.ZimoClubController.GetEnabledZimoClubControllers().Select(one =>
            $"{one.Design} until {one.PlayerData.BundleResetDate:s}, open {one.PlayerData.IsBundleActive}");
        var runs = EventsManager.Instance.All.Where(one => one.isEventActive && one.Name != EventName.DailyOffer);
        return
        [
            .. tickets, .. runs.Select(one => $"{one.Name} {one.Record?.version} {one.State}"),
            $"pass {Season.SeasonPassPurchased}, points {Season.SeasonPassPoints}, energy {Storm.energyCollected}",
            $"chest {Chest.currentChestDay}: {string.Join(' ', Chest.chestScores)}",
            $"door {Calendar.CurrentDay}: {Calendar.GetDoorState(Calendar.CurrentDay)}",
            $"row {Math.Min(29, Player.DailyPrize.streak)}", $"free shovels {hasFreeShovels}",
            $"solved {quests.GetSolvedQuests}, gifts wait {quests.HasAnyCompletedUnclaimedQuest}",
            pack.ShownInUi ? $"welcome {pack.CurrentPack?.name} {pack.ExpirationDate:s}" : "",
        ];
    }

    /// <summary>The player comes twice a day.</summary>
    private void Wait(int days)
    {
        // Two steps make a day, so Wait(6) moves the clock twelve times by half a day. The coin
        // causes a push to the server at each step.
        for (int half = 0; half < 2 * days; half++)
        {
            Now = Now.AddDays(.5);
            Wallet.Increase(Consumable.Coin, 1, "test", "test");
            Host.Run(.1f);
        }
    }

    /// <summary>The map is visited, and everything looks what time it is.</summary>
    private void Visit()
    {
        Host.Run(1);
        // A closed popup may be followed by another, so the game runs on after each round. Nine
        // rounds at most keep the loop finite.
        for (int i = 0; i < 9 && PopupManager.Instance.IsAnyPopupOpened(); i++)
        {
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
        }
        // These checks compare their records with the present time. Without them a new value of
        // Now could go unnoticed until a later step.
        MapChecks.CheckForEvents();
        Player.DailyPrize.Init();
        Player.DailyQuests.Init();
        BoosterEffect.RefreshBoosterEffects();
        Host.Run(1);
    }

    /// <summary>
    /// Each offset is tried on both December days and with four orders of starts. The four share
    /// one save and one list from the beginning, so damage done by an earlier order still shows in
    /// a later one.
    /// </summary>
    [Theory]
    [InlineData(-365 * 20), InlineData(-40), InlineData(-3), InlineData(-1), InlineData(-.25), InlineData(-.1)]
    [InlineData(.2), InlineData(.9), InlineData(1), InlineData(3), InlineData(25), InlineData(40), InlineData(365 * 20)]
    public void Nothing_is_lost_by_a_clock_that_was_wrong(double days)
    {
        // Day 10 has the storm and day 20 the chests, so both events are covered.
        foreach (int day in new[] { 10, 20 })
        {
            StartInDecember(day);
            string[] before = Owned();
            var today = Now;
            foreach (var (startsWrong, startsRight) in
                new[] { (false, false), (true, true), (true, false), (false, true) })
            {
                Now = today.AddDays(days);
                if (startsWrong) Restart();
                Visit();
                Now = today;
                if (startsRight) Restart();
                Visit();
                // The two flags are equal on both sides by design; they only make a failure tell
                // which order of starts caused it.
                Assert.Equal((startsWrong, startsRight, ""),
                    (startsWrong, startsRight, string.Join(" + ", before.Except(Owned()))));
            }
        }
    }

    /// <summary>First with a clock that is wrong by so many days, then with the right one.</summary>
    private void StartUpdated(DateTime today, int days)
    {
        // The callers have just changed the preferences. They have to be committed before the
        // folder is copied, or the copy would lack that change.
        Preferences.Current.Commit();
        string folder = CopyOf(App.DataFolder);
        Now = today.AddDays(days);
        Begin(folder);
        StartOnMap();
        Visit();
        Now = today;
        Restart();
        Visit();
    }

    /// <summary>Earlier versions didn't watch it.</summary>
    [Theory, InlineData(-365), InlineData(21)]
    public void Nor_if_it_was_wrong_at_the_first_start_after_an_update(int days)
    {
        StartInDecember(10);
        var (today, before) = (Now, Owned());
        // Without this entry the next start has no record of the clock to compare the wrong time
        // with.
        Preferences.Current.Delete(nameof(SteadyClock));
        StartUpdated(today, days);
        Assert.Equal("", string.Join(" + ", before.Except(Owned())));
    }

    /// <summary>Versions that kept other facts about the clock: it was behind then, right, or ahead.</summary>
    [Theory, InlineData(-300), InlineData(0), InlineData(21)]
    public void Nor_with_what_an_earlier_version_knew_of_it(int days)
    {
        StartInDecember(10);
        var (today, before) = (Now, Owned());
        // Builds the record from the sign of days. For -300 it says that the clock was last seen
        // today and is 300 days behind; for 21 it was seen 21 days from now and is behind by 0.
        // The doubled braces insert values, while single ones belong to the JSON.
        Preferences.Current.Set(nameof(SteadyClock), $$"""
            {"Seen":"{{today.AddDays(Math.Max(0, days)):s}}Z","Leaps":["21.00:00:00"],
            "Behind":"{{-Math.Min(0, days)}}.00:00:00","BehindSince":"{{today.AddDays(-2):s}}Z"}
            """);
        StartUpdated(today, days);
        // Besides the things, the believed time has to be exactly today, so the facts in the old
        // record may not leave a lasting shift.
        Assert.Equal((today, ""), (Util.DateUtcNow, string.Join(" + ", before.Except(Owned()))));
    }

    /// <summary>An empty battery: it is so at every start, and put right a little later.</summary>
    [Theory, InlineData(1970), InlineData(2000), InlineData(2020), InlineData(2027)]
    public void Nor_if_it_was_wrong_at_the_very_first_start(int year)
    {
        // The game itself is set in December 2026, so 2027 is a clock that is ahead and the other
        // years are clocks that are behind.
        var wrong = new DateTime(year, 12, 4, 0, 1, 0, DateTimeKind.Utc);
        StartInDecember(10, first: wrong);
        var (today, before) = (Now, Owned());
        for (int start = 1; start <= 3; start++)
        {
            Now = wrong;
            Restart();
            Visit();
            // The clock is put right while the game runs, without a restart, so the second visit
            // has to repair what the first one saw.
            Now = today;
            Visit();
            Assert.Equal((start, ""), (start, string.Join(" + ", before.Except(Owned()))));
        }
        // The first start in 2027 lies after today, which could otherwise give a negative number
        // of days.
        Assert.True(Player.DaysSinceInstall >= 0);
    }

    [Theory, InlineData(-365), InlineData(-20), InlineData(-1.1), InlineData(2)]
    public void A_row_of_prizes_outlasts_a_day_in_doubt(double days)
    {
        StartOnMap(120);
        var today = Now;
        for (int day = 0; day <= 6; day++)
        {
            // Only the visit of day 5 is shifted. With -1.1 it happens at day 3.9, and with 2 at
            // day 7, so that day 6 afterwards seems to lie in the past.
            Now = today.AddDays(day == 5 ? day + days : day);
            Restart();
            Visit();
            Player.DailyPrize.Claim();
            Host.Run(1);
        }
        // Seven visits give 7 at best. One less is accepted, because the shifted visit may not
        // count as a day of its own.
        Assert.InRange(Player.DailyPrize.streak, 6, 7);
    }

    /// <summary>A time server corrects it by minutes, and the player stays away: that is no doubt.</summary>
    [Theory, InlineData(1), InlineData(3), InlineData(30), InlineData(182)]
    public void A_right_clock_gives_and_takes_nothing(int away)
    {
        StartOnMap(120);
        for (int day = 1; day <= 4; day++)
        {
            Player.DailyPrize.Claim();
            Host.Run(1);
            Now = Now.AddMinutes(-3);
            Host.Run(1);
            Now = Now.AddDays(day < 4 ? 1 : away);
            Restart();
            Visit();
        }
        // Each of the four days is claimed at the top of the loop. If only one more day passes,
        // the row goes on to 5; after a longer absence it begins again at 1. The believed time
        // equals Now in both cases.
        Assert.Equal((Now, away == 1 ? 5 : 1), (Util.DateUtcNow, Player.DailyPrize.streak));
    }

    /// <summary>It seemed to be over, and nobody had won anything.</summary>
    [Theory, InlineData(3), InlineData(30)]
    public void A_ranked_event_goes_on_and_its_tickets_with_it(int ahead)
    {
        // The event depends on the date and on the player's progress, so the day, an install time
        // 40 days back, and level 120 are set before the map is started.
        Now = new(2026, 3, 22, 12, 0, 0, DateTimeKind.Utc);
        Begin(Files.PassingFolder());
        (Player.Settings.installTimestamp, Player.LastPassedLevel) = (Now.AddDays(-40).Ticks, 120);
        Player.Settings.onboardingCompleted = true;
        StartOnMap(120);
        Visit();
        Assert.True(Of<EndlessEventController>().isEventActive);
        Wallet.Increase(Consumable.Ticket, 9, "test", "test");
        var (today, tickets) = (Now, Wallet.Get(Consumable.Ticket));
        Now = today.AddDays(ahead);
        Restart();
        Visit();
        // Confirms that the tickets were really taken away under the wrong clock; otherwise their
        // return below would prove nothing.
        Assert.Equal(0, Wallet.Get(Consumable.Ticket));
        Now = today;
        Restart();
        Visit();
        Assert.True(Of<EndlessEventController>().isEventActive && Wallet.Get(Consumable.Ticket) >= tickets);
    }

    /// <summary>For some days the player comes once a day, and then the clock is put right.</summary>
    [Theory, InlineData(5), InlineData(30), InlineData(2000)]
    public void What_was_won_while_it_was_ahead_is_added(int ahead)
    {
        StartInDecember(10);
        var today = Now;
        for (int day = 1; day <= 3; day++)
        {
            Now = today.AddDays(ahead + day);
            Restart();
            Visit();
            Player.DailyPrize.Claim();                                  // if the map hasn't given it already
            Season.SeasonPassPoints += 10;
            // The points were changed directly in the record, and the next round begins with a
            // Restart, so they are saved here.
            Season.Save();
            Host.Run(1);
        }
        int coins = Coins;
        Now = today.AddDays(4);
        Restart();
        Visit();
        // The row began at 29. Three visits under the wrong clock make it 32, and today's visit,
        // four days after the start, makes it 33.
        Assert.Equal((Now, 33), (Util.DateUtcNow, Player.DailyPrize.streak));
        Assert.True(Ticket.IsBundleActive && Season is { SeasonPassPurchased: true, ended: false } && Coins >= coins);
        // The 57 points from before have to remain. Of the three times 10 points won meanwhile,
        // any part may be counted, but not more.
        Assert.InRange(Season.SeasonPassPoints, 57, 57 + 3 * 10);
    }

    /// <summary>Nobody can tell an absence from a clock that was put on: it costs nothing either way.</summary>
    [Theory, InlineData(365, 0), InlineData(365, 200), InlineData(30, 10), InlineData(21, 2)]
    public void Who_was_away_has_all_that_they_earn_then(int away, int behind)
    {
        StartInDecember(10, away);
        string[] before = Owned();
        var today = Now;
        // After the absence the believed time has to be the clock's own again, even though the
        // clock jumped by up to a year.
        Assert.Equal(today, Util.DateUtcNow);
        // With 0 days behind the clock stays right, so that row tests the absence and the restarts
        // alone.
        Now = today.AddDays(-behind);
        Restart();
        Visit();
        SaveSystem.SaveAll(saveOnline: false);                          // as they were read on that day
        Host.Run(1);
        Now = today;
        Restart();
        Visit();
        Assert.Equal((today, ""), (Util.DateUtcNow, string.Join(" + ", before.Except(Owned()))));
    }

    /// <summary>Whose second system takes the local time for that of Greenwich, and who plays on both.</summary>
    [Theory, InlineData(7), InlineData(-7), InlineData(12)]
    public void Two_systems_on_one_machine_take_nothing(int hours)
    {
        StartInDecember(20);
        // Earn has already solved today's quests, so the set begins with today.
        var (today, row, solved) = (Now, 29, new HashSet<DateTime> { Util.Day });
        for (int start = 1; start <= 12; start++)
        {
            // The steps of 10 and 14 hours make one day for two starts, so the twelve starts cover
            // six days. Only odd starts use the shifted clock: with 7 hours the first one is at
            // 22:00 but reads 05:00 of the next day.
            today = today.AddHours(start % 2 == 0 ? 14 : 10);
            Now = today.AddHours(start % 2 * hours);
            Restart();
            Visit();
            Player.DailyPrize.Claim();
            Assert.True(Player.DailyPrize.streak >= row, $"{start}: {row} {Player.DailyPrize.streak}");
            row = Player.DailyPrize.streak;
            var quests = Player.DailyQuests;
            // A day that was solved before has to show its three quests solved again, and a new
            // day has to begin with unsolved ones. The start number only helps to read a failure.
            Assert.Equal((start, solved.Contains(Util.Day)), (start, quests.GetSolvedQuests == 3));
            quests.Quests!.ForEach(quest => quest.Reach(quest.requiredScore));
            // Takes the day that the quests themselves carry, so that the set follows the game's
            // own count of days.
            solved.Add(quests.lastDailyQuest);
            quests.Save();
            Host.Run(1);
            Assert.True(Season is { SeasonPassPurchased: true, ended: false });
            Assert.True(Ticket.IsBundleActive);
            // The game has to follow the clock of the system that runs at the moment, to within
            // six minutes.
            Assert.InRange((Util.DateUtcNow - Now).TotalHours, -.1, .1);
        }
        // Six days after a row of 29 make 35. One more is accepted because a shifted clock can
        // already read the next day.
        Assert.InRange(row, 35, 36);
    }

    /// <summary>The days go by all the same, and the row of prizes with them.</summary>
    [Theory, InlineData(-365 * 20), InlineData(-40)]
    public void A_clock_that_is_behind_for_weeks_stops_nothing(int days)
    {
        StartOnMap(120);
        Wait(30);
        Earn();
        var ends = Ticket.BundleResetDate;
        Now = Now.AddDays(days);
        Visit();
        // Earn left the row at 29, so the first new day has to give 30 and the twentieth 49. The
        // streak is read before Claim is called, as the parts of the tuple are evaluated from left
        // to right.
        for (int day = 30; day < 50; day++)
        {
            Now = Now.AddDays(1);
            Player.DailyPrize.Init();
            Assert.Equal((day, true), (Player.DailyPrize.streak, Player.DailyPrize.Claim() != null));
            Host.Run(1);
        }
        // Takes back the whole shift but keeps the twenty days that went by. The row and the end
        // of the ticket have to be the same as without the shift.
        Now = Now.AddDays(-days);
        Player.DailyPrize.Init();
        Assert.Equal((49, ends), (Player.DailyPrize.streak, Ticket.BundleResetDate));
        Assert.Equal(Now, Util.DateUtcNow);
    }

    /// <summary>It was ahead when the game was new: what stays for a month is right.</summary>
    [Fact]
    public void The_game_comes_back_to_a_clock_that_stays()
    {
        StartOnMap(120);
        Wait(3);
        Now = Now.AddDays(-30);
        // The jump back is not believed at once. Only after the clock has run on for 31 days does
        // the game take it for the right one.
        Assert.NotEqual(Now, Util.DateUtcNow);
        Wait(31);
        Assert.Equal(Now, Util.DateUtcNow);
    }

    /// <summary>Whoever puts the clock on, again and again, gets from a ticket what was bought, only earlier.</summary>
    [Fact]
    public void A_ticket_is_filled_no_more_often_than_was_bought()
    {
        StartOnMap(120);
        Wait(3);
        Earn();
        // The number of rockets is read before the loop uses them up, since it is the measure for
        // one filling.
        var (today, uses, each) = (Now, 0, Ticket.PerkSet[Consumable.BoosterRocket]);
        int stubs = Ticket.PerkResetDatesList.Count - 1;
        for (int leap = 0; leap < 60; leap++)
        {
            // Even turns return to today, and odd ones leap ahead by 4 to 22 days: turn 1 by 10,
            // turn 3 by 4, turn 5 by 18. The changing order tries to reach the same refill dates
            // again and again.
            Now = today.AddDays(leap % 2 * (3 + leap * 7 % 20));
            EventsManager.ZimoClubController.Check();
            // Uses up what the ticket holds at this moment, so that any later refill adds to uses.
            for (; Ticket.IsBundleActive && Ticket.PerkSet[Consumable.BoosterRocket] > 0; uses++)
                Ticket.PerkSet[Consumable.BoosterRocket]--;
            Ticket.Save();
            Host.Run(.1f);
        }
        // At least the first filling has to be usable, and sixty leaps may not yield more than one
        // filling for each counted reset date.
        Assert.InRange(uses, each, each * stubs);
    }

    /// <summary>The first one seemed to have run out.</summary>
    [Fact]
    public void Two_tickets_that_were_paid_for_last_for_both()
    {
        StartInDecember(10);
        var (club, today, days) = (EventsManager.ZimoClubController, Now, (Ticket.BundleResetDate - Now).TotalDays);
        Now = today.AddDays(25);
        Visit();
        Assert.False(Ticket.IsBundleActive);
        var ticket = club.GetEnabledZimoClubControllers().Find(one => one.PlayerData == Ticket)!;
        club.Activate(ticket, new(ticket.Bundle!));
        Host.Run(1);
        Now = today;
        Visit();
        // The second ticket has to add its full time to the first, and not start from the day on
        // which it was bought. One day of tolerance is left.
        Assert.Equal(2 * days, (Ticket.BundleResetDate - Now).TotalDays, 1d);
    }

    [Fact]
    public void A_gift_that_was_had_early_does_not_come_again()
    {
        Now = new(2026, 10, 31, 12, 0, 0, DateTimeKind.Utc);            // a Saturday; the gift comes on Sunday
        Begin(Files.PassingFolder());
        StartOnMap(120);
        Wait(1);
        // Wait(1) ended at noon on Sunday; half a day less is 00:00 UTC of that Sunday. Odd turns
        // then go 1.1 days ahead, to 02:24 on Monday.
        Now = Now.AddDays(-.5);
        var gift = Of<FreeGiftEventController>();
        var (today, gifts) = (Now, 0);
        for (int turn = 0; turn < 9; turn++)
        {
            Now = today.AddDays(turn % 2 * 1.1);
            Visit();
            int shovels = Wallet.Get(Consumable.BoosterShovel);
            gift.Claim();
            // Counts gifts by the growth in shovels, so a repeated gift would push the sum over
            // nine turns above 1.
            gifts += Wallet.Get(Consumable.BoosterShovel) - shovels;
        }
        Assert.Equal(1, gifts);
    }

    [Fact]
    public void A_server_that_stands_elsewhere_settles_it()
    {
        StartOnMap(120);
        Wait(3);
        Now = Now.AddDays(-30);
        // The server contradicts the clock and the game has to follow the server. When the server
        // later names the same time as the clock, the clock is believed at once, without the month
        // of waiting.
        Player.UpdateServerTime(Now.AddDays(31));
        Assert.Equal(Now.AddDays(31), Util.DateUtcNow);
        Player.UpdateServerTime(Now);
        Assert.Equal(Now, Util.DateUtcNow);
    }
}
