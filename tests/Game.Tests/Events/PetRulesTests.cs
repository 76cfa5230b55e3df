/*
 * Runs the pet event through its controller: Begin announces a run with its tasks and prizes,
 * levels or direct calls fill the tasks, and Data shows what was stored. Time passes only when the
 * clock is moved, and a new day, a lost heart or the next run is mostly applied by the UpdateRun
 * call that follows, so the order of these steps matters. An egg must hatch before hearts can be
 * lost; many cases set isHatched directly to skip that. The later cases open the popups and the
 * map, and check that they agree with the stored state when a day or the event ends while they are
 * open.
 */
using Newtonsoft.Json.Linq;
using Care = Zimoweave.RavudadeQuestType;

/// <summary>The rules for the pet's days, tasks and prices.</summary>
public sealed class PetRulesTests : EventTestBase
{
    private static RavudadeController Event => Event<RavudadeController>();
    /// <summary>
    /// Read from the controller on each use, so it gives the new record after a restart. Writing to
    /// its fields changes the event's own state.
    /// </summary>
    private static RavudadePlayerData Data => Event.PlayerData;

    /// <summary>
    /// Builds a task as the server sends it. The class is named by text in $type, so any kind can
    /// be asked for, even one that doesn't exist.
    /// </summary>
    private static JObject Task(Care care, string kind, int amount, int currency = 0) => JObject.Parse($$"""
        { "QuestType": {{(int)care}}, "RequiredType":
            { "$type": "Server.Quests.{{kind}}, Server", "RequiredScore": {{amount}}, "currency": {{currency}} } }
        """);

    private static JObject Day(params JObject[] quests) => new() { ["quests"] = new JArray(quests) };

    /// <summary>
    /// Two days of tasks. The second has no cleaning task, and its playing task is of an unknown
    /// kind, for which the game puts in a CurrencyQuest.
    /// </summary>
    private static readonly JObject[] days =
    [
        Day(Task(Care.Feed, "SquareFillQuest", 100), Task(Care.Play, "CoinGainQuest", 50),
            Task(Care.Clean, "CurrencyQuest", 4, (int)Consumable.BoosterRocket)),
        Day(Task(Care.Feed, "CrossFillQuest", 100), Task(Care.Play, "NoQuestThatThereIs", 7)),
    ];

    /// <summary>
    /// Announces a run of 168 hours, one week, for a player at level 40 with all tutorials done.
    /// Milestones are given as points: the default pays 50 coins at 1 and at 9, and one act of care
    /// brings one point. Another version stands for the next pet, while the same version announces
    /// the same run again.
    /// </summary>
    private void Begin(JObject[]? quests = null, int[]? milestones = null, int pet = 0, int level = 0, int version = 1,
        int sinceInstall = 0)
    {
        Player.SetLevelAndChapter(40, false);
        Player.Settings.onboardingCompleted = true;
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        var config = Config(version, 96, new
        {
            petType = pet, Duration = 168, offerCost = 150, renameCost = 100, questsPerMilestone = quests ?? days,
            milestones = (milestones ?? [1, 9]).ToDictionary(p => p, p => new[] { new { type = Coin, amount = 50 } }),
        });
        var conditions = config["CustomConditions"]!;
        // The required level is compared with the player's 40. With 5 teaser levels, a requirement
        // of 44 is near enough to show the egg, and 50 is not.
        conditions["RequiredLevel"] = level;
        conditions["TeaserLevelsBefore"] = 5;
        conditions["RequiredDaysSinceInstall"] = sinceInstall;
        Announce(EventName.Ravudade, config);
    }

    /// <summary>
    /// Ends a level with fixed numbers: 30 filled cells, 20 crosses, 5 gold and a streak of 3. The
    /// sums checked later are built from these.
    /// </summary>
    private static void FinishLevel(bool passed = true) => GameManager.OnAfterEndGame.Raise(new LevelStats
    {
        passed = passed, movesFillMade = 30, movesCrossMade = 20, goldEarnedInLevel = 5, hotStreakAmount = 3,
    });

    /// <summary>
    /// An older version of the game noted the ghost avatar as claimed, but didn't give it. The player gets it now.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_ghost_avatar_noted_as_claimed_is_given_once_if_it_is_missing(bool isNoted)
    {
        Begin();
        Data.ghostAvatarClaimed = isNoted;
        Event.UpdateRun();
        // The second call shows that the avatar isn't given again.
        Event.UpdateRun();
        Assert.Equal(isNoted ? 1 : 0,
            Player.CosmeticsSave.avatarSave.Count(avatar => avatar == AvatarType.AvatarRavudadeGhost));
    }

    [Theory]
    [InlineData(0, 2, 0)]
    [InlineData(2, 0, 0)]
    [InlineData(2, 2, 5)]
    public void The_event_does_not_begin_without_tasks_or_prizes_or_with_an_unknown_pet(int lists, int prizes, int pet)
    {
        // The cases in turn have no tasks, no prizes, and a pet type that the game doesn't know.
        // Each alone keeps the event from starting.
        Begin(days[..lists], [.. Enumerable.Range(1, prizes)], pet);
        Assert.Equal(EventState.Unavailable, Event.State);
    }

    [Theory]
    [InlineData(44, 0, true)]
    [InlineData(50, 0, false)]
    // too soon after the installation: the egg would disappear again with the last missing level
    [InlineData(44, 2, false)]
    public void The_egg_appears_on_the_map_a_few_levels_before_the_event_unlocks(int level, int daysSinceInstall,
        bool isSeen)
    {
        Begin(level: level, sinceInstall: daysSinceInstall);
        Assert.Equal((EventState.Unavailable, isSeen), (Event.State, Event.IsOnMap));
        if (!isSeen) return;
        // The event needs level 44, and the text names the one before it.
        Assert.Equal("Level 43", Event.WaitingText);
        // While the event is locked, opening it shows only the introduction, and closing that
        // leads back to the map.
        Event.Open();
        Host.Run(1);
        Host.Tap(App.Root.Find<RavudadeIntroPopup>()!.Find<BigButton>("close")!);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void Levels_count_only_after_the_first_visit_and_coins_of_a_quit_level_do_not()
    {
        Begin();
        // This level counts for nothing, as the pet hasn't been visited yet. Spent boosters count
        // even so, but just the kind that the task names: 3 rockets, and none of the paint.
        FinishLevel();
        GameManager.OnConsumableSpent.Raise(Consumable.BoosterRocket, -3);
        GameManager.OnConsumableSpent.Raise(Consumable.BoosterPaint, -3);
        Assert.Equal((0, 0, 3), (Data.feedQuestScore, Data.playQuestScore, Data.cleanQuestScore));
        Event.Open();
        FinishLevel();
        FinishLevel(passed: false);
        Game.levelStats = new LevelStats { movesFillMade = 7, goldEarnedInLevel = 100 };
        Game.LevelQuit();
        // Filled cells count from all three levels: 30 passed, 30 failed and 7 quit make 67. Coins
        // come from the passed level alone, its 5 gold and the streak's 3; the 100 of the quit
        // level are lost.
        Assert.Equal((67, 8), (Data.feedQuestScore, Data.playQuestScore));
    }

    /// <summary>The stored record names the classes of its tasks, and the tasks are made from these names.</summary>
    [Fact]
    public void Tasks_survive_a_restart_after_which_speed_ups_have_their_lowest_price()
    {
        Begin(milestones: [1, 9]);
        Event.Open();
        // One milestone passed selects the second day's list when the day advances.
        Data.milestonesPassed = 1;
        Event.AdvanceQuestsDay();
        Assert.Equal(("CrossFillQuest", "CurrencyQuest"),
            (Data.currentFeedQuest!.RequiredType.GetType().Name, Data.currentPlayQuest!.RequiredType.GetType().Name));
        Event.IncreaseQuestScore(Care.Feed, 40);
        // 40 of 100 are done, so 60 hundredths of the full price remain: 600 of 1000 here, and 300
        // of 500 after the restart.
        Assert.Equal(600, Event.GetSpeedUpPrice(Care.Feed));
        Begin(milestones: [1, 9, 10]);  // the same run is announced again, as when a season adds to its prizes
        Assert.Equal(600, Event.GetSpeedUpPrice(Care.Feed));
        Host.Run(.1f);
        KillAndRestart();
        World = Zimoweave.LocalServices.LocalServer.Open();
        // Begin isn't called again, so the tasks and their progress have to come from the saved
        // record.
        Event.UpdateRun();
        Assert.Equal(("CrossFillQuest", 100, 40), (Data.currentFeedQuest!.RequiredType.GetType().Name,
            Data.currentFeedQuest.RequiredType.RequiredScore, Data.feedQuestScore));
        Assert.Equal(300, Event.GetSpeedUpPrice(Care.Feed));
    }

    /// <summary>
    /// The price is the full price times the share that is left: 500 * 12 / 15 = 400. A third of
    /// 500 is rounded to 167, and a finished task costs nothing.
    /// </summary>
    [Theory]
    [InlineData(500, 12, 15, 400)]
    [InlineData(1000, 60, 100, 600)]
    [InlineData(500, 1, 3, 167)]
    [InlineData(500, 0, 15, 0)]
    public void The_speed_up_price_depends_on_how_much_of_the_task_is_left(int fullPrice, int amountLeft, int amount,
        int price) => Assert.Equal(price, RavudadeController.CalculateSpeedUpCost(fullPrice, amountLeft, amount));

    // ---- days
    [Theory]
    [InlineData("2026-03-07 23:59+0", "2026-03-09 00:01+0", 2, 2)]
    [InlineData("2026-03-07 20:00+0", "2026-03-08 01:00+0", 1, 1)]
    [InlineData("2026-03-07 10:00-8", "2026-03-09 00:30+1", 2, 1)]  // a journey to the east: at home it is still Sunday
    [InlineData("2026-03-08 01:00+1", "2026-03-07 20:00-8", 0, 0)]  // a journey to the west: it is Saturday again
    // a journey to the west: Sunday begins a second time, with new tasks
    [InlineData("2026-03-08 01:00+9", "2026-03-08 09:00-8", 1, 1)]
    [InlineData("2026-03-09 12:00+0", "2026-03-07 12:00+0", -2, -2)]
    public void Travelling_across_time_zones_costs_the_pet_no_extra_night(string from, string to, int nights,
        int minNights)
    {
        // The first 16 characters are the local date and time, and the rest is the offset from UTC
        // in whole hours, with its sign.
        DateTimeOffset ParseTime(string text) =>
            new(DateTime.Parse(text[..16]), TimeSpan.FromHours(int.Parse(text[16..])));
        // The first count fits the midnights passed on the clock of the place of arrival, and the
        // second the smaller count of the two places. From 10:00-8 on the 7th to 00:30+1 on the
        // 9th, the new clock shows two midnights. On the old clock the arrival is at 15:30 on the
        // 8th, which makes one.
        Assert.Equal(nights, PetCalendar.CountNights(ParseTime(from), ParseTime(to)));
        Assert.Equal(minNights, PetCalendar.CountMinNights(ParseTime(from), ParseTime(to)));
    }

    [Fact]
    public void Setting_the_clock_back_costs_no_heart_and_new_tasks_still_come_tomorrow()
    {
        Begin();
        AdvanceTime(TimeSpan.FromHours(30));
        Event.UpdateRun();
        Event.IncreaseQuestScore(Care.Feed, 100);
        Event.CareFor(Care.Feed);
        int hearts = Data.petLives;
        // Goes back to the day before the pet was fed. The check there must neither take a heart
        // nor reset the finished task.
        AdvanceTime(TimeSpan.FromHours(-24));
        Event.UpdateRun();
        Assert.Equal((hearts, 100, false), (Data.petLives, Data.feedQuestScore, Event.currentPet.isHungry));
        // This is the same moment at which the pet was fed, but one day after the clock was set
        // back, so it counts as tomorrow: new tasks and a hungry pet, with no heart lost.
        AdvanceTime(TimeSpan.FromHours(24));
        Event.UpdateRun();
        Assert.Equal((hearts, 0, true), (Data.petLives, Data.feedQuestScore, Event.currentPet.isHungry));
    }

    [Fact]
    public void A_pet_can_lose_hearts_only_after_its_egg_has_hatched()
    {
        // UpdateRun has to follow the change of the clock, as it is what takes the hearts for the
        // days gone by.
        void PassDays(int days)
        {
            AdvanceTime(TimeSpan.FromDays(days));
            Event.UpdateRun();
        }

        Begin();
        // Four days would be enough to lose all three hearts, but the egg is still closed.
        PassDays(4);
        Assert.Equal((3, false), (Data.petLives, Data.petDead));
        Event.Open();
        Assert.True(Host.RunUntil(() => Data.isHatched));
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Event.currentPet.isHungry);
        // Each day without food costs a heart: three become two, and two more days take the rest.
        PassDays(1);
        Assert.Equal(2, Data.petLives);
        PassDays(2);
        Assert.True(Data.petDead);
    }

    [Fact]
    public void The_last_tasks_stay_when_no_new_ones_are_left_and_the_pet_keeps_growing()
    {
        // One list of tasks but three milestones, so the second and third day have no tasks of
        // their own.
        Begin(days[..1], milestones: [1, 2, 3]);
        Data.isHatched = true;
        // 100 is enough for all three tasks, which ask for 100, 50 and 4.
        foreach (var care in Enum.GetValues<Care>()) Event.IncreaseQuestScore(care, 100);
        Event.CareFor(Care.Feed);
        for (int day = 2; day <= 3; day++)
        {
            AdvanceTime(TimeSpan.FromDays(1));
            Event.UpdateRun();
            // The old task stays done instead of starting again, so the pet can be fed at once and
            // passes one milestone a day without losing a heart.
            Assert.True(Data.IsQuestCompleted(Care.Feed));
            Assert.Equal(Util.Today.AddDays(1), Event.DayEndTime?.ToLocalTime());
            Event.CareFor(Care.Feed);
            Assert.Equal((day, 3), (Data.milestonesPassed, Data.petLives));
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_map_of_a_game_left_open_shows_that_the_pet_has_died(bool isPopupOpen)
    {
        StartOnFreeMap(60);
        Begin(level: 60);
        Data.isHatched = true;
        if (isPopupOpen) PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // Sets the clock without calling UpdateRun. The open game has to notice the lost days by
        // itself once there is input, also behind a popup.
        Now = Now.AddDays(4);
        // A wheel turn of zero scrolls nothing but still counts as input.
        App.Input.Wheel(default, 0);  // the player is back
        Assert.True(Host.RunUntil(() => Data.petDead, 3));
    }

    [Fact]
    public void A_fully_grown_pet_loses_no_hearts()
    {
        // With a single milestone, the first meal claims every prize and the pet is fully grown,
        // though lists of tasks are left.
        Begin(quests: [.. days, .. days], milestones: [1]);
        Event.CareFor(Care.Feed);
        Assert.True(Data.allRewardsClaimed);
        AdvanceTime(TimeSpan.FromDays(5));
        Event.UpdateRun();
        Assert.Equal((3, false), (Data.petLives, Data.petDead));
    }

    /// <summary>After the end of the event, nobody can feed the pet any more.</summary>
    [Theory, InlineData(100, 1), InlineData(20, 0)]
    public void The_player_is_called_to_a_hungry_pet_only_until_the_event_ends(double hoursLeft, int reminders)
    {
        Begin(quests: [.. days, .. days]);
        Data.isHatched = true;
        Event.CareFor(Care.Feed);
        // The pet is fed at this very moment. With 100 hours left it gets hungry again in time for
        // a call; with 20 left no call is planned.
        Now = Event.RunEndTime.AddHours(-hoursLeft);
        Data.lastFed = PetCalendar.Now;
        Assert.Equal(reminders, Event.Reminders.Count(reminder => reminder.Id >= 29 && reminder.Time != null));
    }

    /// <summary>After the end, a pet can only get care that was already earned.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_is_called_to_a_hungry_pet_that_can_no_longer_be_fed(bool isMealEarned)
    {
        // Seven in the morning leaves room to move on two hours within the same day. Past
        // midnight, new tasks would wipe out the earned meal.
        Now = Now.Date.AddHours(7);
        Begin();
        Data.isHatched = true;
        // The run lasts 168 hours, so this start leaves one hour until its end.
        Data.startTime = Now.AddHours(1 - 168);
        if (isMealEarned) Event.IncreaseQuestScore(Care.Feed, 100);
        Assert.True(Event.IsInProgress && Event.currentPet.isHungry);
        // The pet is hungry now, but no reminder may be planned for a time when it can't be fed.
        Assert.DoesNotContain(Event.Reminders, reminder => reminder.Time > Now);
        var button = App.Root.Add(new RavudadeButton());
        Assert.True(ShowsNeed());

        // One hour past the end. The button now shows a need only if the meal was earned before.
        Now = Now.AddHours(2);
        Event.UpdateRun();
        Host.Run(1);
        Assert.Equal(EventState.Ending, Event.State);
        Assert.Equal(isMealEarned, ShowsNeed());

        // Runs the game for up to two seconds until the icon is seen, so false means that it
        // stayed away all that time.
        bool ShowsNeed() => Host.RunUntil(() => button.Find<CareIcon>() is { IsVisible: true }, 2);
    }

    // ---- the screen
    private static PopupType PopupInFront => PopupManager.Instance.GetCurrentPopupType();

    /// <summary>Opens the home of a hungry pet. Enough levels were played to feed it.</summary>
    private void OpenHungryPet()
    {
        Begin();
        Data.isHatched = true;
        // Fills the feeding task but doesn't feed: the meal waits until TapFeed. No point or prize
        // has been given yet.
        Event.IncreaseQuestScore(Care.Feed, 100);
        Event.Open();
        Host.Run(2);
    }

    private void TapFeed() => Host.Tap(App.Root.Find<QuestBarElement>("Feed")!);

    [Fact]
    public void A_kill_while_the_pet_eats_loses_only_the_animation()
    {
        OpenHungryPet();
        TapFeed();
        // Half a second is in the middle of the meal.
        Host.Run(.5f);
        KillAndRestart();
        // The point, the milestone and its 50 coins are stored as soon as the player taps, before
        // the animation ends. The new age follows from them.
        Assert.Equal((1, 1, 50), (Data.totalScore, Data.milestonesPassed, Coins));
        Assert.Equal(PetAge.Teen, Data.Age);
    }

    [Fact]
    public void A_pet_that_has_eaten_is_not_called_hungry_while_it_gets_its_gift()
    {
        OpenHungryPet();
        var meal = App.Root.Find<QuestBarElement>("Feed")!;
        TapFeed();
        // While the pet is still eating, the bar keeps its old state. It must have changed by the
        // time the gift covers the screen.
        Assert.Equal(PrizeState.Ready, meal.State);
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.Reward));
        Assert.Equal(PrizeState.Taken, meal.State);
    }

    [Fact]
    public void The_pet_finishes_its_meal_even_if_midnight_passes()
    {
        OpenHungryPet();
        TapFeed();
        Host.Run(.5f);
        // Midnight passes during the meal. The pet's home has to stay open and must not be reset
        // under the animation.
        Now += UntilTomorrow + TimeSpan.FromSeconds(1);
        Host.Run(2);
        Assert.Equal(PopupType.Ravudade, PopupInFront);
        // Taps through the gifts until no popup is left, as their number isn't fixed here.
        Assert.True(Host.RunUntil(() =>
        {
            if (App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") is { IsVisible: true } next) Host.Tap(next);
            return !PopupManager.Instance.IsAnyPopupOpened();
        }, 30));
        // Only now does the new day take effect and clear the feeding score.
        Event.UpdateRun();
        Assert.Equal(0, Data.feedQuestScore);
    }

    [Fact]
    public void The_pet_can_be_visited_once_after_the_end_to_use_finished_tasks()
    {
        OpenHungryPet();
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Game.ClearMapInteractions();
        // Two days after the week is over, with a finished meal still waiting.
        AdvanceTime(TimeSpan.FromDays(9));
        Assert.False(Game.HasMapInteraction());  // the map doesn't lead players to a pet whose time is up
        // The next run is announced, but the old one keeps its place and its three hearts until
        // the player has had a chance to use the meal.
        Begin(version: 2);
        Assert.Equal((EventState.Ending, 3, 1), (Event.State, Data.petLives, Data.version));
        // if the next pet waits, the map does lead there
        Assert.Equal("ravudade", Game.MapInteractionQueue.PeekNext()?.Kind);
        // Takes away all finished tutorials but one, so that the pet's tutorial would otherwise be
        // free to start.
        Player.Tutorials.CompletedTutorialsIds = [TutorialType.RavudadeHatching];
        Event.Open();
        Host.Run(3);
        // The one visit is used up by opening the home: the event is already unavailable, yet the
        // open popup still lets the player feed the pet.
        Assert.Equal((PopupType.Ravudade, EventState.Unavailable), (PopupInFront, Event.State));
        Assert.Null(App.Root.Find<PetTutorial>());  // the tutorial has nothing left to teach
        TapFeed();
        Assert.Equal((1, 1), (Data.totalScore, Data.milestonesPassed));
        // The next pet moves in only at this check, after the meal has been counted.
        Event.UpdateRun();
        Assert.Equal((EventState.InProgress, 2), (Event.State, Data.version));
    }

    /// <summary>
    /// The next pet may come early: an update may bring another calendar, and a pet's week lasts longer than the days
    /// on which it can begin.
    /// </summary>
    [Fact]
    public void A_pet_has_its_week_also_when_the_next_one_comes_early()
    {
        Begin();
        // Five of the seven days have passed, so the first pet keeps its place. The two days that
        // follow complete its week and let version 2 begin.
        AdvanceTime(TimeSpan.FromDays(5));
        Begin(version: 2);
        Assert.Equal((EventState.InProgress, 1), (Event.State, Data.version));
        AdvanceTime(TimeSpan.FromDays(2));
        Event.UpdateRun();
        Assert.Equal((EventState.InProgress, 2), (Event.State, Data.version));
    }

    /// <summary>
    /// The map shows beside the pet's button how a task fills up. A finished task opens the pet's home.
    /// </summary>
    [Theory]
    [InlineData(100, PopupType.Ravudade)]
    [InlineData(60, PopupType.None)]
    public void The_map_opens_the_pets_home_when_a_task_is_done(int cells, PopupType shown)
    {
        Begin();
        Data.isHatched = true;
        // This flag and the next keep the event's other announcements from taking the place of
        // what is checked here.
        Data.justActivated = false;
        SaveSystem.GetData<RavudadeQuestShowSave>().isDailyPopupShown = true;
        Event.IncreaseQuestScore(Care.Feed, cells);
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        bool isFilling = false;
        Assert.True(Host.RunUntil(() =>
        {
            // The strip can come and go before the loop ends, so having seen it once is
            // remembered.
            isFilling |= App.Root.Find<PetTaskStrip>() != null;
            if (PopupInFront is not (PopupType.None or PopupType.Ravudade)) PopupManager.Instance.CloseAllPopups();
            // Stops at the pet's home, or when the map is handed to the player. With 60 of 100
            // done, only the second may happen.
            return PopupInFront == PopupType.Ravudade || Game.mapState == SelectLevelState.Player;
        }, 20));
        Host.Run(.5f);
        Assert.Equal(shown, PopupInFront);
        Assert.True(isFilling || App.Root.Find<PetTaskStrip>() != null);
    }

    /// <summary>A grown pet needs nothing, so the map doesn't show what levels would have brought it.</summary>
    [Fact]
    public void The_map_shows_no_task_progress_for_a_grown_pet()
    {
        Begin();
        Data.isHatched = true;
        Data.justActivated = false;
        // This is what marks the pet as grown. The 60 points added below would otherwise be shown
        // as progress.
        Data.allRewardsClaimed = true;
        Data.milestonesPassed = 2;
        Event.IncreaseQuestScore(Care.Feed, 60);
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        Assert.False(Host.RunUntil(() => App.Root.Find<PetTaskStrip>() != null, 3));
    }

    [Fact]
    public void Pressing_play_skips_the_animation_of_the_task_progress_on_the_map()
    {
        Begin();
        Data.isHatched = true;
        Data.justActivated = false;
        // All three tasks are done, so the strip has three of them to show.
        foreach (var care in Enum.GetValues<Care>()) Event.IncreaseQuestScore(care, 100);
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => App.Root.Find<PetTaskStrip>() != null, 20));
        // The same signal as the play button. The home must be open half a second later, without
        // waiting for the rest of the strip.
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        Host.Run(.5f);
        Assert.Equal(PopupType.Ravudade, PopupInFront);
        Host.Run(3);
        Assert.Null(App.Root.Find<PetTaskStrip>());
    }

    /// <summary>
    /// The map tells of these things one after the other. A visit that the player makes unasked doesn't count as told.
    /// </summary>
    [Fact]
    public void The_map_reports_a_done_task_the_last_heart_and_first_progress_once_each()
    {
        // Empties the queue, lets the event report again, and runs the first report. It returns
        // kind and priority, or an empty string if there was nothing to tell. Because the queue
        // starts empty, a report that appears again was really made again.
        string ShowNextPopup()
        {
            Game.ClearMapInteractions();
            Event.UpdateRun();
            if (Game.MapInteractionQueue.PeekNext() is not { } next) return "";
            Game.MapInteractionQueue.RunNext();
            Host.Run(2);
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
            return $"{next.Kind} {next.GetPriority()}";
        }

        Begin();
        Assert.Equal("ravudade_start 30", ShowNextPopup());
        Data.isHatched = true;
        Data.petLives = 1;
        // A visit by the player's own choice, made with one heart left. The last chance must still
        // be reported below.
        Event.Open();
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Event.IncreaseQuestScore(Care.Feed, 100);
        Data.previousFeedQuestScore = 100;  // the player has seen this progress on the map
        // The done task comes first, then the last heart, then the pet's home once more, and the
        // fourth call finds nothing.
        Assert.Equal(["ravudade 101", "ravudade_last_chance 30", "ravudade 101", ""],
            Enumerable.Range(0, 4).Select(_ => ShowNextPopup()));
        // Death is news of its own, so the last chance is offered once more, and then no longer.
        Data.petDead = true;
        Assert.Equal(["ravudade_last_chance 30", ""], Enumerable.Range(0, 2).Select(_ => ShowNextPopup()));
    }

    /// <summary>
    /// The event is checked when a level ends, and again when the map opens. The level's tasks are counted in between.
    /// </summary>
    [Fact]
    public void A_done_task_opens_the_pets_home_once_and_not_also_the_last_chance_offer()
    {
        Begin();
        Data.isHatched = true;
        Data.justActivated = false;
        Data.petLives = 1;
        Game.ClearMapInteractions();
        // First check, as at the end of a level: the pet has one heart and no task is done yet.
        Event.UpdateRun();
        Event.IncreaseQuestScore(Care.Feed, 100);
        // The second check finds the task done. The map must now lead to the pet's home and no
        // longer to the offer as well.
        Event.UpdateRun();
        Assert.Equal((true, false), (Game.ContainsMapInteractionType("ravudade"),
            Game.ContainsMapInteractionType("ravudade_last_chance")));
    }

    [Theory]
    [InlineData(PopupType.RavudadeLastChance, "save", null)]
    [InlineData(PopupType.RavudadeRename, "", "Milo")]
    [InlineData(PopupType.RavudadeSpeedUpConfirmation, "pay", Care.Play)]
    public void Nothing_is_sold_for_a_pet_whose_time_is_up(PopupType offer, string button, object? param)
    {
        OpenHungryPet();
        Data.petLives = 1;
        // The free change of name is used up, so the rename popup has to show a price.
        Data.petRenamedForFree = true;
        Wallet.Increase(Consumable.Coin, 5000, "test", "test");
        PopupManager.Instance.ShowPopupNow(offer, param, showOverCurrentPopup: true);
        Host.Run(1);
        var popup = PopupManager.Instance.RetrievePopupBaseByType(offer)!;
        // Makes sure that something was for sale before the end; otherwise the empty list below
        // would prove nothing. The rename case accepts a button of any name.
        Assert.Contains(popup.All<PriceButton>(), price => price.Name == button || button == "");
        // Past the end of the week, the open popup has to take its prices away and offer only a
        // way back to the pet.
        AdvanceTime(TimeSpan.FromDays(9));
        Assert.Empty(popup.All<PriceButton>());
        Host.Tap(popup.Find<BigButton>("finish")!);
        Host.Run(1);
        Assert.Equal((PopupType.Ravudade, 5000), (PopupInFront, Coins));
    }

    /// <summary>
    /// The pet dies while the offer to save it is still open. Calling it back costs twice the price that is shown, so
    /// the old button must not sell anything.
    /// </summary>
    [Fact]
    public void The_last_chance_offer_sells_nothing_after_the_pet_has_died()
    {
        OpenHungryPet();
        Data.petLives = 1;
        Wallet.Increase(Consumable.Coin, 5000, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.RavudadeLastChance, showOverCurrentPopup: true);
        Host.Run(1);
        // The meal was earned but never given, so two days take the last heart while the offer is
        // open.
        AdvanceTime(TimeSpan.FromDays(2));
        Event.UpdateRun();
        // Taps the button of the old offer. No coin may go, and the offer has to be closed.
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.RavudadeLastChance)!.Find<PriceButton>()!);
        Host.Run(1);
        Assert.Equal((true, 5000), (Data.petDead, Coins));
        Assert.Null(PopupManager.Instance.RetrievePopupBaseByType(PopupType.RavudadeLastChance));
    }

    /// <summary>
    /// The question stays open over midnight. The coins then pay for a task of the new day, at the same price.
    /// </summary>
    [Fact]
    public void A_speed_up_bought_after_midnight_counts_for_the_new_days_task()
    {
        OpenHungryPet();
        Wallet.Increase(Consumable.Coin, 5000, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.RavudadeSpeedUpConfirmation, Care.Play,
            showOverCurrentPopup: true);
        Host.Run(1);
        // UpdateRun isn't called before the tap, so the purchase itself meets the new day.
        Now += UntilTomorrow + TimeSpan.FromMinutes(1);
        Host.Tap(App.Root.Find<RavudadeSpeedUpConfirmationPopup>()!.Find<BigButton>("pay")!);
        Host.Run(3);
        Event.UpdateRun();
        // Nothing of the task was done, so it costs the full 500. The feeding score of 0 shows
        // that the new day has begun, and the paid task is still done in it.
        Assert.Equal((4500, true, 0), (Coins, Data.IsQuestCompleted(Care.Play), Data.feedQuestScore));
    }

    [Fact]
    public void A_pet_name_that_contains_markup_is_shown_as_it_was_typed()
    {
        Begin();
        // One tag would change the size, and the other would put in a picture.
        const string typedName = "<size=9>Mi<icon=coin>";
        Event.NamePet(typedName);
        var label = App.Root.Add(new Label((string)Event.NameVariable.Item2!));
        // A plain label draws every character as it is. Equal widths, to within 1, show that the
        // tags in the name were printed and not carried out.
        Assert.Equal(App.Root.Add(new Label(typedName) { IsPlainText = true }).ActualSize.X, label.ActualSize.X, 1f);
    }
}
