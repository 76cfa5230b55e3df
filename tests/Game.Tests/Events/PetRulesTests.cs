using Newtonsoft.Json.Linq;
using Care = Zimoweave.RavudadeQuestType;

/// <summary>The rules for the pet's days, tasks and prices.</summary>
public sealed class PetRulesTests : EventTest
{
    private static RavudadeController Event => Event<RavudadeController>();
    private static RavudadePlayerData Data => Event.PlayerData;

    private static JObject Task(Care care, string kind, int amount, int currency = 0) => JObject.Parse($$"""
        { "QuestType": {{(int)care}}, "RequiredType":
            { "$type": "Server.Quests.{{kind}}, Server", "RequiredScore": {{amount}}, "currency": {{currency}} } }
        """);

    private static JObject Day(params JObject[] quests) => new() { ["quests"] = new JArray(quests) };

    private static readonly JObject[] days =
    [
        Day(Task(Care.Feed, "SquareFillQuest", 100), Task(Care.Play, "CoinGainQuest", 50),
            Task(Care.Clean, "CurrencyQuest", 4, (int)Consumable.BoosterRocket)),
        Day(Task(Care.Feed, "CrossFillQuest", 100), Task(Care.Play, "NoQuestThatThereIs", 7)),
    ];

    private void Begin(JObject[]? quests = null, int[]? prizes = null, int pet = 0, int level = 0, int version = 1,
        int sinceInstall = 0)
    {
        Player.SetLevelAndChapter(40, false);
        Player.Settings.onboardingCompleted = true;
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        var config = Config(version, 96, new
        {
            petType = pet, Duration = 168, offerCost = 150, renameCost = 100, questsPerMilestone = quests ?? days,
            milestones = (prizes ?? [1, 9]).ToDictionary(p => p, p => new[] { new { type = Coin, amount = 50 } }),
        });
        var conditions = config["CustomConditions"]!;
        (conditions["RequiredLevel"], conditions["TeaserLevelsBefore"]) = (level, 5);
        conditions["RequiredDaysSinceInstall"] = sinceInstall;
        Announce(EventName.Ravudade, config);
    }

    private static void Level(bool passed = true) => GameManager.OnAfterEndGame.Raise(new LevelStats
    {
        passed = passed, movesFillMade = 30, movesCrossMade = 20, goldEarnedInLevel = 5, hotStreakAmount = 3,
    });

    /// <summary>
    /// An older version of the game noted the ghost avatar as claimed, but didn't give it. The player gets it now.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_ghost_that_was_claimed_is_there(bool isNoted)
    {
        Begin();
        Data.ghostAvatarClaimed = isNoted;
        Event.Check();
        Event.Check();
        Assert.Equal(isNoted ? 1 : 0,
            Player.CosmeticsSave.avatarSave.Count(avatar => avatar == AvatarType.AvatarRavudadeGhost));
    }

    [Theory]
    [InlineData(0, 2, 0)]
    [InlineData(2, 0, 0)]
    [InlineData(2, 2, 5)]
    public void What_can_not_be_played_is_refused(int lists, int prizes, int pet)
    {
        Begin(days[..lists], [.. Enumerable.Range(1, prizes)], pet);
        Assert.Equal(EventState.Unavailable, Event.State);
    }

    [Theory]
    [InlineData(44, 0, true)]
    [InlineData(50, 0, false)]
    // too soon after the installation: the egg would disappear again with the last missing level
    [InlineData(44, 2, false)]
    public void Who_has_nearly_come_far_enough_sees_the_egg_already(int level, int sinceInstall, bool isSeen)
    {
        Begin(level: level, sinceInstall: sinceInstall);
        Assert.Equal((EventState.Unavailable, isSeen), (Event.State, Event.IsOnMap));
        if (!isSeen) return;
        Assert.Equal("Level 43", Event.Awaits);
        Event.Open();
        Host.Run(1);
        Host.Tap(App.Root.Find<RavudadeIntroPopup>()!.Find<BigButton>("close")!);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void Levels_count_once_the_player_has_been_there_and_a_level_that_was_left_gives_no_coins()
    {
        Begin();
        Level();
        GameManager.OnConsumableSpent.Raise(Consumable.BoosterRocket, -3);
        GameManager.OnConsumableSpent.Raise(Consumable.BoosterPaint, -3);
        Assert.Equal((0, 0, 3), (Data.feedQuestScore, Data.playQuestScore, Data.cleanQuestScore));
        Event.Open();
        Level();
        Level(passed: false);
        Game.levelStats = new LevelStats { movesFillMade = 7, goldEarnedInLevel = 100 };
        Game.LevelQuit();
        Assert.Equal((67, 8), (Data.feedQuestScore, Data.playQuestScore));
    }

    /// <summary>The stored record names the classes of its tasks, and the tasks are made from these names.</summary>
    [Fact]
    public void A_day_with_its_tasks_outlasts_a_restart_and_a_speed_up_then_costs_the_least()
    {
        Begin(prizes: [1, 9]);
        Event.Open();
        Data.milestonesPassed = 1;
        Event.AdvanceQuestsDay();
        Assert.Equal(("CrossFillQuest", "CurrencyQuest"),
            (Data.currentFeedQuest!.RequiredType.GetType().Name, Data.currentPlayQuest!.RequiredType.GetType().Name));
        Event.IncreaseQuestScore(Care.Feed, 40);
        Assert.Equal(600, Event.SpeedUpPrice(Care.Feed));
        Begin(prizes: [1, 9, 10]);  // the same run is announced again, as when a season adds to its prizes
        Assert.Equal(600, Event.SpeedUpPrice(Care.Feed));
        Host.Run(.1f);
        KillAndStart();
        World = Zimoweave.LocalServices.World.Open();
        Event.Check();
        Assert.Equal(("CrossFillQuest", 100, 40), (Data.currentFeedQuest!.RequiredType.GetType().Name,
            Data.currentFeedQuest.RequiredType.RequiredScore, Data.feedQuestScore));
        Assert.Equal(300, Event.SpeedUpPrice(Care.Feed));
    }

    [Theory]
    [InlineData(500, 12, 15, 400)]
    [InlineData(1000, 60, 100, 600)]
    [InlineData(500, 1, 3, 167)]
    [InlineData(500, 0, 15, 0)]
    public void What_is_left_of_a_task_is_paid(int full, int left, int all, int price) =>
        Assert.Equal(price, RavudadeController.CalculateSpeedUpCost(full, left, all));

    // ---- days
    [Theory]
    [InlineData("2026-03-07 23:59+0", "2026-03-09 00:01+0", 2, 2)]
    [InlineData("2026-03-07 20:00+0", "2026-03-08 01:00+0", 1, 1)]
    [InlineData("2026-03-07 10:00-8", "2026-03-09 00:30+1", 2, 1)]  // a journey to the east: at home it is still Sunday
    [InlineData("2026-03-08 01:00+1", "2026-03-07 20:00-8", 0, 0)]  // a journey to the west: it is Saturday again
    // a journey to the west: Sunday begins a second time, with new tasks
    [InlineData("2026-03-08 01:00+9", "2026-03-08 09:00-8", 1, 1)]
    [InlineData("2026-03-09 12:00+0", "2026-03-07 12:00+0", -2, -2)]
    public void A_journey_takes_no_night_from_a_pet(string from, string to, int nights, int sure)
    {
        DateTimeOffset At(string text) => new(DateTime.Parse(text[..16]), TimeSpan.FromHours(int.Parse(text[16..])));
        Assert.Equal(nights, PetCalendar.Nights(At(from), At(to)));
        Assert.Equal(sure, PetCalendar.SureNights(At(from), At(to)));
    }

    [Fact]
    public void A_clock_that_was_set_back_costs_no_heart_and_tomorrow_there_are_new_tasks()
    {
        Begin();
        Pass(TimeSpan.FromHours(30));
        Event.IncreaseQuestScore(Care.Feed, 100);
        Event.CareFor(Care.Feed);
        int hearts = Data.petLives;
        Pass(TimeSpan.FromHours(-24));
        Event.Check();
        Assert.Equal((hearts, 100, false), (Data.petLives, Data.feedQuestScore, Event.currentPet.isHungry));
        Pass(TimeSpan.FromHours(24));
        Event.Check();
        Assert.Equal((hearts, 0, true), (Data.petLives, Data.feedQuestScore, Event.currentPet.isHungry));
    }

    [Fact]
    public void An_egg_that_nobody_opens_loses_nothing_and_its_pet_starves_from_then_on()
    {
        void Days(int days)
        {
            Pass(TimeSpan.FromDays(days));
            Event.Check();
        }

        Begin();
        Days(4);
        Assert.Equal((3, false), (Data.petLives, Data.petDead));
        Event.Open();
        Assert.True(Host.RunUntil(() => Data.isHatched));
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Event.currentPet.isHungry);
        Days(1);
        Assert.Equal(2, Data.petLives);
        Days(2);
        Assert.True(Data.petDead);
    }

    [Fact]
    public void Where_there_are_no_more_tasks_those_of_the_last_day_stay_and_the_pet_goes_on_growing()
    {
        Begin(days[..1], prizes: [1, 2, 3]);
        Data.isHatched = true;
        foreach (var care in Enum.GetValues<Care>()) Event.IncreaseQuestScore(care, 100);
        Event.CareFor(Care.Feed);
        for (int day = 2; day <= 3; day++)
        {
            Pass(TimeSpan.FromDays(1));
            Event.Check();
            Assert.True(Data.IsQuestCompleted(Care.Feed));
            Assert.Equal(Now.Date.AddDays(1), Event.DayEnds);
            Event.CareFor(Care.Feed);
            Assert.Equal((day, 3), (Data.milestonesPassed, Data.petLives));
        }
    }

    [Fact]
    public void A_grown_pet_starves_on_no_list()
    {
        Begin(quests: [.. days, .. days], prizes: [1]);
        Event.CareFor(Care.Feed);
        Assert.True(Data.allRewardsClaimed);
        Pass(TimeSpan.FromDays(5));
        Event.Check();
        Assert.Equal((3, false), (Data.petLives, Data.petDead));
    }

    // ---- the screen
    private static PopupType Front => PopupManager.Instance.GetCurrentPopupType();

    /// <summary>Opens the home of a hungry pet. Enough levels were played to feed it.</summary>
    private void SeeHungryPet()
    {
        Begin();
        Data.isHatched = true;
        Event.IncreaseQuestScore(Care.Feed, 100);
        Event.Open();
        Host.Run(2);
    }

    private void TapFeed() => Host.Tap(App.Root.Find<QuestBarElement>("Feed")!);

    [Fact]
    public void Who_is_killed_while_it_eats_has_lost_only_the_show()
    {
        SeeHungryPet();
        TapFeed();
        Host.Run(.5f);
        KillAndStart();
        Assert.Equal((1, 1, 50), (Data.totalScore, Data.milestonesPassed, Coins));
        Assert.Equal(PetAge.Teen, Data.Age);
    }

    [Fact]
    public void At_midnight_it_may_finish_its_dinner()
    {
        SeeHungryPet();
        TapFeed();
        Host.Run(.5f);
        Now = Now.Date.AddDays(1).AddSeconds(1);
        Host.Run(2);
        Assert.Equal(PopupType.Ravudade, Front);
        Assert.True(Host.RunUntil(() =>
        {
            if (App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") is { Shown: true } next) Host.Tap(next);
            return !PopupManager.Instance.IsAnyPopupOpened();
        }, 30));
        Event.Check();
        Assert.Equal(0, Data.feedQuestScore);
    }

    [Fact]
    public void After_the_end_one_sees_it_once_more_and_gives_what_was_earned()
    {
        SeeHungryPet();
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Game.ClearMapInteractions();
        Pass(TimeSpan.FromDays(9));
        Assert.False(Game.HasMapInteraction());  // the map doesn't lead players to a pet whose time is up
        Begin(version: 2);
        Assert.Equal((EventState.Ending, 3, 1), (Event.State, Data.petLives, Data.version));
        // if the next pet waits, the map does lead there
        Assert.Equal("ravudade", Game.MapInteractionQueue.PeekNext()?.Kind);
        Player.Tutorials.CompletedTutorialsIds = [TutorialType.RavudadeHatching];
        Event.Open();
        Host.Run(3);
        Assert.Equal((PopupType.Ravudade, EventState.Unavailable), (Front, Event.State));
        Assert.Null(App.Root.Find<PetLesson>());                        // the lesson has nothing left to teach
        TapFeed();
        Assert.Equal((1, 1), (Data.totalScore, Data.milestonesPassed));
        Event.Check();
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
        Pass(TimeSpan.FromDays(5));
        Begin(version: 2);
        Assert.Equal((EventState.InProgress, 1), (Event.State, Data.version));
        Pass(TimeSpan.FromDays(2));
        Event.Check();
        Assert.Equal((EventState.InProgress, 2), (Event.State, Data.version));
    }

    /// <summary>
    /// The map shows beside the pet's button how a task fills up. A finished task opens the pet's home.
    /// </summary>
    [Theory]
    [InlineData(100, PopupType.Ravudade)]
    [InlineData(60, PopupType.None)]
    public void The_map_leads_to_it_when_a_task_is_done(int cells, PopupType shown)
    {
        Begin();
        (Data.isHatched, Data.justActivated) = (true, false);
        SaveSystem.GetData<RavudadeQuestShowSave>().isDailyPopupShown = true;
        Event.IncreaseQuestScore(Care.Feed, cells);
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        bool isFilling = false;
        Assert.True(Host.RunUntil(() =>
        {
            isFilling |= App.Root.Find<PetTaskStrip>() != null;
            if (Front is not (PopupType.None or PopupType.Ravudade)) PopupManager.Instance.CloseAllPopups();
            return Front == PopupType.Ravudade || Game.mapState == SelectLevelState.Player;
        }, 20));
        Host.Run(.5f);
        Assert.Equal(shown, Front);
        Assert.True(isFilling || App.Root.Find<PetTaskStrip>() != null);
    }

    /// <summary>A grown pet needs nothing, so the map doesn't show what levels would have brought it.</summary>
    [Fact]
    public void Nothing_fills_up_for_a_grown_pet()
    {
        Begin();
        (Data.isHatched, Data.justActivated, Data.allRewardsClaimed, Data.milestonesPassed) = (true, false, true, 2);
        Event.IncreaseQuestScore(Care.Feed, 60);
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseWhatWaits();
        Assert.False(Host.RunUntil(() => App.Root.Find<PetTaskStrip>() != null, 3));
    }

    [Fact]
    public void Who_wants_to_play_on_waits_for_no_task_to_fill_up()
    {
        Begin();
        (Data.isHatched, Data.justActivated) = (true, false);
        foreach (var care in Enum.GetValues<Care>()) Event.IncreaseQuestScore(care, 100);
        Game.ClearMapInteractions();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => App.Root.Find<PetTaskStrip>() != null, 20));
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        Host.Run(.5f);
        Assert.Equal(PopupType.Ravudade, Front);
        Host.Run(3);
        Assert.Null(App.Root.Find<PetTaskStrip>());
    }

    /// <summary>
    /// The map tells of these things one after the other. A visit that the player makes unasked doesn't count as told.
    /// </summary>
    [Fact]
    public void The_map_tells_once_of_a_task_of_its_last_heart_and_of_the_first_progress()
    {
        string Tells()
        {
            Game.ClearMapInteractions();
            Event.Check();
            if (Game.MapInteractionQueue.PeekNext() is not { } next) return "";
            Game.MapInteractionQueue.RunNext();
            Host.Run(2);
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
            return $"{next.Kind} {next.GetPriority()}";
        }

        Begin();
        Assert.Equal("ravudade_start 30", Tells());
        (Data.isHatched, Data.petLives) = (true, 1);
        Event.Open();
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Event.IncreaseQuestScore(Care.Feed, 100);
        Data.previousFeedQuestScore = 100;                              // the player has seen this progress on the map
        Assert.Equal(["ravudade 101", "ravudade_last_chance 30", "ravudade 101", ""],
            Enumerable.Range(0, 4).Select(_ => Tells()));
        Data.petDead = true;
        Assert.Equal(["ravudade_last_chance 30", ""], Enumerable.Range(0, 2).Select(_ => Tells()));
    }

    /// <summary>
    /// The event is checked when a level ends, and again when the map opens. The level's tasks are counted in between.
    /// </summary>
    [Fact]
    public void A_level_that_completes_a_task_leads_to_it_once_also_when_it_needs_help()
    {
        Begin();
        (Data.isHatched, Data.justActivated, Data.petLives) = (true, false, 1);
        Game.ClearMapInteractions();
        Event.Check();
        Event.IncreaseQuestScore(Care.Feed, 100);
        Event.Check();
        Assert.Equal((true, false), (Game.ContainsMapInteractionType("ravudade"),
            Game.ContainsMapInteractionType("ravudade_last_chance")));
    }

    [Theory]
    [InlineData(PopupType.RavudadeLastChance, "save", null)]
    [InlineData(PopupType.RavudadeRename, "", "Milo")]
    [InlineData(PopupType.RavudadeSpeedUpConfirmation, "pay", Care.Play)]
    public void Nothing_is_sold_for_a_pet_whose_time_is_up(PopupType offer, string button, object? param)
    {
        SeeHungryPet();
        (Data.petLives, Data.petRenamedForFree) = (1, true);
        Wallet.Increase(Consumable.Coin, 5000, "test", "test");
        PopupManager.Instance.ShowPopupNow(offer, param, showOverCurrentPopup: true);
        Host.Run(1);
        var card = PopupManager.Instance.RetrievePopupBaseByType(offer)!;
        Assert.Contains(card.All<PriceButton>(), price => price.Name == button || button == "");
        Pass(TimeSpan.FromDays(9));
        Assert.Empty(card.All<PriceButton>());
        Host.Tap(card.Find<BigButton>("finish")!);
        Host.Run(1);
        Assert.Equal((PopupType.Ravudade, 5000), (Front, Coins));
    }

    /// <summary>
    /// The pet dies while the offer to save it is still open. Calling it back costs twice the price that is shown, so
    /// the old button must not sell anything.
    /// </summary>
    [Fact]
    public void A_pet_that_goes_under_its_last_chance_costs_nothing()
    {
        SeeHungryPet();
        Data.petLives = 1;
        Wallet.Increase(Consumable.Coin, 5000, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.RavudadeLastChance, showOverCurrentPopup: true);
        Host.Run(1);
        Pass(TimeSpan.FromDays(2));
        Event.Check();
        Host.Tap(PopupManager.Instance.RetrievePopupBaseByType(PopupType.RavudadeLastChance)!.Find<PriceButton>()!);
        Host.Run(1);
        Assert.Equal((true, 5000), (Data.petDead, Coins));
        Assert.Null(PopupManager.Instance.RetrievePopupBaseByType(PopupType.RavudadeLastChance));
    }

    /// <summary>
    /// The question stays open over midnight. The coins then pay for a task of the new day, at the same price.
    /// </summary>
    [Fact]
    public void Over_midnight_coins_pay_for_the_task_of_the_new_day()
    {
        SeeHungryPet();
        Wallet.Increase(Consumable.Coin, 5000, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.RavudadeSpeedUpConfirmation, Care.Play,
            showOverCurrentPopup: true);
        Host.Run(1);
        Now = Now.Date.AddDays(1).AddMinutes(1);
        Host.Tap(App.Root.Find<RavudadeSpeedUpConfirmationPopup>()!.Find<BigButton>("pay")!);
        Host.Run(3);
        Event.Check();
        Assert.Equal((4500, true, 0), (Coins, Data.IsQuestCompleted(Care.Play), Data.feedQuestScore));
    }

    [Fact]
    public void What_was_typed_stands_in_texts_as_it_is()
    {
        Begin();
        const string typed = "<size=9>Mi<icon=coin>";
        Event.NamePet(typed);
        var inText = App.Root.Add(new Label((string)Event.Named.Item2!));
        Assert.Equal(App.Root.Add(new Label(typed) { Plain = true }).Extent.X, inText.Extent.X, 1f);
    }
}
