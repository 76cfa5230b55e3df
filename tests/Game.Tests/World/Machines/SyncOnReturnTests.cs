/// <summary>
/// The game of a player who comes back to a window loads what was saved on another machine meanwhile: the newer data.
/// </summary>
public sealed class SyncOnReturnTests : MachinesTestBase
{
    [Fact]
    public void Coins_of_two_devices_played_in_turn_add_up()
    {
        var first = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var second = machines.Add(id).Start();
        int startCoins = Coins;
        Assert.Equal(60, Player.GetCurrentLevel());
        second.Earn(9000);
        first.SwitchTo().Earn(5);
        Assert.Equal(startCoins + 9005, Coins);
        second.SwitchTo().Earn(5);
        Assert.Equal(startCoins + 9010, Coins);
        first.Open();
        Assert.Equal(startCoins + 9010, Coins);
    }

    /// <summary>
    /// The quests open only after the newer data has arrived, because they may have been paid on the other machine. The
    /// shop opens at once.
    /// </summary>
    [Fact]
    public void The_shop_opens_during_a_sync_but_the_quests_wait_for_its_end()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().App.SetFocus(false);
        second.SwitchTo().Earn(5);
        first.ReplyDelay = 1;
        first.MakeCurrent().App.SetFocus(true);
        BottomButton[] bar = [.. first.App.Root.All<BottomButton>()];
        foreach (var button in new[] { bar[^2], bar[0] })  // the quests, and then the shop
        {
            first.Host.Tap(button);
            machines.Run(.2f);
            bool isThere = first.MakeCurrent().App.Root.Find<PopupBase>() != null;
            Assert.Equal((button == bar[0], button != bar[0]), (isThere, first.App.ShowsBusyPointer));
        }
        Assert.NotNull(first.App.Root.Find<ShopPopup>());
    }

    /// <summary>
    /// The event that the player had clicked first doesn't open over the settings, and the mouse pointer no longer
    /// looks busy.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Opening_the_settings_during_a_sync_cancels_the_earlier_click(bool hasNewerData)
    {
        var first = StartWithEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().App.SetFocus(false);
        if (hasNewerData) second.SwitchTo().Earn(5);
        first.ReplyDelay = .6f;
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<EventButton>()!);
        machines.Run(.2f);
        Assert.True(first.MakeCurrent().App.ShowsBusyPointer);
        first.Host.Tap(first.App.Root.Find<SettingsButton>()!);
        machines.Run(5);
        first.MakeCurrent();
        Assert.IsType<SettingsPopup>(PopupManager.Instance.popupStack.Front);
        Assert.False(first.App.ShowsBusyPointer);
    }

    /// <summary>
    /// Newer data loads the map again. What the player had clicked opens there, after everything that is due.
    /// </summary>
    /// <param name="isShown">The player had left while the map was showing what is due, and closes that first.</param>
    [Theory]
    [InlineData(PopupType.WelcomePack), InlineData(PopupType.ShowLeaderboardsStart), InlineData(PopupType.LevelPlay)]
    [InlineData(PopupType.ShowLeaderboards, 7), InlineData(PopupType.LevelPlay, 0, true)]
    public void A_click_made_before_the_sync_opens_its_popup_afterwards(
        PopupType clicked, int pointsElsewhere = 0, bool isShown = false)
    {
        var first = StartWithEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        if (isShown)
        {
            Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            Assert.True(machines.RunUntil(() => first.MakeCurrent().App.Root.Find<PopupBase>() != null));
        }
        first.App.SetFocus(false);
        second.SwitchTo();
        Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = pointsElsewhere;
        WebServiceController.Instance.Upload(Player.WeeklyLeaderboard);
        second.Earn(5);
        int coins = Coins;
        first.ReplyDelay = .5f;
        first.MakeCurrent().App.SetFocus(true);
        PopupManager.Instance.CloseAllPopups();
        Assert.True(machines.RunUntil(() => first.MakeCurrent().App.Root.Find<PopupBase>() == null));
        var root = first.App.Root;
        first.Host.Tap(clicked == PopupType.LevelPlay ? root.Find<PlayLevelButtonUi>()!
            : clicked == PopupType.WelcomePack ? root.Find<EventButton>()! : root.All<BottomButton>().Last());
        Assert.True(machines.RunUntil(() =>
        {
            first.MakeCurrent();
            if (PopupManager.Instance.TypeInFront != clicked) PopupManager.Instance.CloseAllPopups();
            return PopupManager.Instance.IsPopupOpened(clicked);
        }));
        Assert.Equal(coins, Coins);
    }

    /// <summary>
    /// Something that is due on the new map may lead on to a level, as an unfinished duel does. What the player had
    /// clicked must not open there.
    /// </summary>
    [Fact]
    public void A_click_made_before_the_sync_opens_no_popup_over_a_level()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().App.SetFocus(false);
        second.SwitchTo().Earn(5);
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<PlayLevelButtonUi>()!);
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Assert.True(machines.RunUntil(() => first.MakeCurrent().App.Root.Find<PopupBase>() != null));
        Game.StartLevel(60);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal((Scenes.GameScene, PopupType.None),
            (ZimoSceneManager.Instance.GetActiveScene(), PopupManager.Instance.TypeInFront));
    }

    public enum Return { FromSleep, BeforeTheNetwork, AfterAnOutage, AmidAnOutage }

    /// <summary>The player comes back and earns something before the server has sent the newer data.</summary>
    [Theory]
    [InlineData(Return.FromSleep), InlineData(Return.BeforeTheNetwork)]
    [InlineData(Return.AfterAnOutage), InlineData(Return.AmidAnOutage)]
    public void Coins_earned_before_the_sync_do_not_overwrite_those_of_another_device(Return situation)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        int startCoins = Coins;
        first.SwitchTo();
        bool isOnline = situation != Return.AfterAnOutage;
        Device.Instance.IsOnline = () => isOnline;
        first.Earn(1);
        if (situation != Return.FromSleep) first.App.SetFocus(false);
        second.SwitchTo().Earn(500);
        first.MakeCurrent();
        isOnline = situation != Return.BeforeTheNetwork;
        if (situation == Return.AmidAnOutage) first.FaultFor = _ => Fault.NoConnection;
        if (situation == Return.FromSleep) first.App.DeviceSleepTime += 3600;
        else first.App.SetFocus(true);
        machines.Run(situation == Return.AmidAnOutage ? 1 : 0);
        first.MakeCurrent().App.Input.Wheel(default, 0);
        isOnline = true;
        first.FaultFor = _ => Fault.None;
        if (situation != Return.AmidAnOutage) Gain(10);
        else
        {
            first.OnRequest = path => { if (path == "core/getLoadLastUpdates" && Coins == startCoins + 1) Gain(10); };
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        }
        machines.Run(3);
        foreach (var machine in new[] { first, second, first, second }) Assert.NotNull(machine.SwitchTo());
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            Assert.Equal(startCoins + 511, Coins);
        }

        static void Gain(int coins) => Player.Currencies.Increase(Consumable.Coin, coins, "test", "test");
    }

    /// <summary>
    /// The letter that was clicked opens only when the mailbox is seen again. Until then the pointer must not look
    /// busy.
    /// </summary>
    [Fact]
    public void The_busy_pointer_ends_when_the_shop_covers_a_waiting_letter()
    {
        var first = StartAccount(level: 61, coins: 300);
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        first.ReplyDelay = 1;
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!);
        Assert.True(first.MakeCurrent().App.ShowsBusyPointer);
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        machines.Run(1);
        Assert.False(first.App.ShowsBusyPointer);
    }

    /// <summary>
    /// After an outage a machine sends everything at once. It must not take that for newer data of another machine.
    /// </summary>
    [Fact]
    public void Unsent_data_is_sent_with_the_next_screen_after_an_outage()
    {
        var first = StartAccount(level: 61, coins: 300);
        machines.Run(5);
        first.MakeCurrent();
        var web = WebServiceController.Instance;
        web.lockWebRequest = true;
        Player.Stats.AddStat(Consumable.Energy, 1);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        machines.Run(5);
        Assert.Equal((false, false), (web.lockWebRequest, web.offlineMode));
    }

    /// <summary>
    /// Something may change in a window while the player is at another machine: an event may end, for example. The
    /// window doesn't save that, because everything that the player did there was already sent when they left.
    /// </summary>
    [Fact]
    public void An_unattended_window_does_not_overwrite_progress_of_another_device()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        int startCoins = Coins;
        first.SwitchTo().Earn(5);
        machines.Run(70);
        second.SwitchTo();
        Score(7);
        first.MakeCurrent();
        Score(0);
        first.Kill();
        second.Open();
        Assert.Equal((7, startCoins + 5), (SaveSystem.GetData<RaceEventPlayerData>().highScore, Coins));

        void Score(int score)
        {
            var race = SaveSystem.GetData<RaceEventPlayerData>();
            race.highScore = score;
            race.Save();
            machines.Run(1);
        }
    }

    /// <summary>
    /// A player who turns to another window takes the focus away at once. One who goes to another room doesn't.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Quest_and_streak_progress_reaches_the_other_device(bool isCovered)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        var quest = Player.DailyQuests.Quests!.First(quest => !quest.completed);
        Player.DailyQuests.AddScore(quest.name, 1);
        StreakController.Instance.ForceSetStreak(4, LevelOverContext.LevelPassed);
        machines.Run(4);
        first.ReplyDelay = second.ReplyDelay = .3f;
        if (isCovered) first.MakeCurrent().App.SetFocus(false);
        else machines.Run(70);
        second.SwitchTo();
        Assert.Equal((quest.score, 4), (Player.DailyQuests.FindQuests(quest.name)[0].score,
            StreakController.Instance.LevelsPassedCount));
    }

    /// <summary>A player who comes back during a level first plays it to its end.</summary>
    [Fact]
    public void The_map_after_a_level_shows_the_progress_of_another_device_at_once()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        int startCoins = Coins;
        first.MakeCurrent();
        Game.StartLevel(60);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        machines.Run(5);
        first.MakeCurrent().App.SetFocus(false);
        PlayOn(second);
        first.MakeCurrent().App.SetFocus(true);
        machines.Run(3);
        first.MakeCurrent();
        Assert.Equal((60, startCoins), (Player.GetCurrentLevel(), Coins));
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(machines.RunUntil(() => first.MakeCurrent().App.Root.Find<SceneSelectLevel>() != null));
        Assert.Equal((70, startCoins + 500), (Player.GetCurrentLevel(), Coins));
    }

    /// <param name="hasLeftovers">Something couldn't be sent before.</param>
    /// <param name="isLocked">No call to the server has got through before.</param>
    /// <param name="isPopupOpen">The popup before that level was left open.</param>
    [Theory, InlineData(.3f), InlineData(1.5f), InlineData(1.5f, true), InlineData(1.5f, true, true)]
    [InlineData(.3f, false, false, true)]
    public void A_level_won_on_another_device_is_not_offered_again_on_return(
        float lag, bool hasLeftovers = false, bool isLocked = false, bool isPopupOpen = false)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        if (isPopupOpen) PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        PlayOn(second);
        first.ReplyDelay = lag;
        first.MakeCurrent();
        WebServiceController.Instance.offlineMode = hasLeftovers;
        WebServiceController.Instance.lockWebRequest = isLocked;
        first.App.SetFocus(true);
        var popup = first.App.Root.Find<LevelPlayPopup>();
        first.Host.Tap(popup?.Find<BigButton>("play") ?? (Node)first.App.Root.Find<PlayLevelButtonUi>()!);
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal(70, Player.GetCurrentLevel());
    }

    private void PlayOn(Machine machine)
    {
        machine.SwitchTo().Earn(500);
        Player.SetLevelAndChapter(71, false);
        Game.LastLevelCompleted = 70;
        WebServiceController.Instance.Upload(Player.Levels, Player.Chapters);
        machines.Run(1);
    }

    /// <summary>A laptop wakes up some seconds before its network does, and the player stays on the map.</summary>
    [Fact]
    public void The_sync_runs_as_soon_as_the_network_is_back()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        int startCoins = Coins;
        first.SwitchTo().App.SetFocus(false);
        second.SwitchTo().Earn(500);
        first.MakeCurrent();
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        first.App.SetFocus(true);
        machines.Run(5);
        isOnline = true;
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal(startCoins + 500, Coins);
    }

    /// <summary>
    /// The newer data has already arrived, and waits until the popup is closed. The server only has to say whether
    /// there is more.
    /// </summary>
    [Fact]
    public void Downloaded_progress_is_applied_soon_after_a_blocking_popup_closes()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        int startCoins = Coins;
        first.SwitchTo().App.SetFocus(false);
        second.SwitchTo().Earn(500);
        first.MakeCurrent();
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        first.ReplyDelay = 1.5f;
        first.App.SetFocus(true);
        machines.Run(5);
        first.MakeCurrent();
        Assert.Equal(startCoins, Coins);
        PopupManager.Instance.CloseAllPopups();
        machines.Run(2.8f);
        first.MakeCurrent();
        Assert.Equal(startCoins + 500, Coins);
    }

    /// <summary>The event may pay something as soon as it opens, so it has to wait for the newer data.</summary>
    [Theory, InlineData(PopupType.SeasonalCollectionEvent, "rocket_rise"), InlineData(PopupType.WhatsOn, "ZoruzaDodu")]
    public void An_event_opened_from_a_list_waits_for_the_sync(PopupType list, string row)
    {
        var first = StartWithEvents(new(2026, 5, 31, 12, 0, 0, DateTimeKind.Utc));
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        MapChecks.CheckForEvents();
        PopupManager.Instance.ShowPopupNow(list);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        second.SwitchTo().Earn(77);
        int coins = Coins;
        first.MakeCurrent().App.SetFocus(true);
        machines.Run(3);
        first.MakeCurrent();
        first.Host.Tap(PopupManager.Instance.popupStack.Front!.Find<ZimoButton>(row)!);
        machines.Run(5);
        first.MakeCurrent();
        Assert.Equal(coins, Coins);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ZoruzaDoduProgress));
    }

    /// <summary>The mailbox closes for newer data, and opens again if there is still an unread letter.</summary>
    /// <param name="isPlaceDone">A place on the map waits to come alive, which must not delay the mailbox.</param>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void The_mailbox_opens_again_after_a_sync_if_a_letter_is_unread(bool isRead, bool isPlaceDone)
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        var place = Player.Chapters.GetCurrentMission()!;
        if (isPlaceDone) place.score = place.maxScore;
        WebServiceController.Instance.Upload(Player.Chapters);
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        second.SwitchTo().Earn(77);
        while (isRead && Player.MessagePlayerSave.GetActiveMessages.FirstOrDefault() is { } letter)
            Player.MessagePlayerSave.ClaimMessageReward(letter);
        int coins = Coins;
        machines.Run(1);
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!);
        machines.Run(5);
        first.MakeCurrent();
        Assert.Equal(!isRead, PopupManager.Instance.IsPopupOpened(PopupType.InGameMessages));
        Assert.Equal(coins, Coins);
    }

    /// <summary>
    /// The game loads newer data only when no popup is open. By then the other machine may have saved more.
    /// </summary>
    [Fact]
    public void Switching_devices_while_a_popup_delays_the_sync_loses_nothing()
    {
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        int startCoins = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        first.SwitchTo();
        Player.Settings.playerName = "Ada";
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("playerName"));
        machines.Run(1);
        RefocusWindow(second);
        first.SwitchTo().Earn(100);
        RefocusWindow(second).Earn(10);
        foreach (var machine in (Machine[])[second, first])
        {
            machine.SwitchTo();
            Assert.Equal((startCoins + 110, "Ada"), (Coins, Player.Settings.playerName));
        }

        Machine RefocusWindow(Machine machine)
        {
            machine.MakeCurrent().App.SetFocus(false);
            machine.App.SetFocus(true);
            machines.Run(1);
            return machine.MakeCurrent();
        }
    }

    /// <summary>
    /// The server answers all requests except the one that asks for newer data, so the game keeps sending that.
    /// </summary>
    [Fact]
    public void A_silent_server_delays_the_player_only_once_per_return()
    {
        var first = StartAccount(level: 61, coins: 300).SwitchTo();
        first.FaultFor = path => path == "core/getLoadLastUpdates" ? Fault.Silence : Fault.None;
        Assert.InRange(ComeBack(), 3.1f, 3.4f);
        Assert.InRange(ComeBack(), 3.1f, 3.4f);

        float ComeBack()
        {
            first.App.SetFocus(false);
            first.App.SetFocus(true);
            int frames = 0;
            machines.RunUntil(() =>
            {
                if (WebServiceController.Instance.MayPay() != PayAnswer.Yes) frames++;
                return false;
            }, 80);
            return frames / 60f;
        }
    }

    /// <summary>
    /// The server can be reached, but the request for newer data fails each time. The player stays on the map.
    /// </summary>
    [Fact]
    public void Failing_sync_requests_stop_after_a_minute()
    {
        var first = StartAccount(level: 61, coins: 300).SwitchTo();
        first.FaultFor = path => path == "core/getLoadLastUpdates" ? Fault.NoConnection : Fault.None;
        int requests = 0;
        first.OnRequest = _ => requests++;
        first.App.SetFocus(false);
        first.App.SetFocus(true);
        StayOnMap();
        int before = requests;
        StayOnMap();
        Assert.Equal(before, requests);

        void StayOnMap()
        {
            for (int i = 0; i < 7; i++)
            {
                machines.Run(10);
                first.MakeCurrent().App.Input.Wheel(default, 0);
            }
        }
    }
}
