using Zimoweave.LocalServices;

/// <summary>
/// A player who comes back to a window gets everything that was played on another machine. These tests call that the
/// news.
/// </summary>
public sealed class SyncOnReturnTests : MachinesTest
{
    [Fact]
    public void Coins_of_two_devices_played_in_turn_add_up()
    {
        var one = StartAccount(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = machines.Add(id).Start();
        int begin = Coins;
        Assert.Equal(60, Player.GetCurrentLevel());
        other.Earn(9000);
        one.SwitchTo().Earn(5);
        Assert.Equal(begin + 9005, Coins);
        other.SwitchTo().Earn(5);
        Assert.Equal(begin + 9010, Coins);
        one.Open();
        Assert.Equal(begin + 9010, Coins);
    }

    /// <summary>
    /// The quests open only after the news, because they may have been paid on the other machine. The shop opens at
    /// once.
    /// </summary>
    [Fact]
    public void The_shop_opens_during_a_sync_but_the_quests_wait_for_its_end()
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        one.SwitchTo().Host.App.SetFocus(false);
        other.SwitchTo().Earn(5);
        one.Lag = 1;
        one.AsCurrent.Host.App.SetFocus(true);
        BottomButton[] bar = [.. one.Host.App.Root.All<BottomButton>()];
        foreach (var door in new[] { bar[^2], bar[0] })                         // the quests, and then the shop
        {
            one.Host.Tap(door);
            machines.Run(.2f);
            bool isThere = one.AsCurrent.Host.App.Root.Find<PopupBase>() != null;
            Assert.Equal((door == bar[0], door != bar[0]), (isThere, one.Host.App.ShowsBusyPointer));
        }
        Assert.NotNull(one.Host.App.Root.Find<ShopPopup>());
    }

    /// <summary>
    /// The event that the player had clicked first doesn't open over the settings, and the mouse pointer no longer
    /// looks busy.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Opening_the_settings_during_a_sync_cancels_the_earlier_click(bool isNews)
    {
        var one = StartWithEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        var other = machines.Add(Player.UniqueID!).Start();
        one.SwitchTo().Host.App.SetFocus(false);
        if (isNews) other.SwitchTo().Earn(5);
        one.Lag = .6f;
        one.AsCurrent.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<EventButton>()!);
        machines.Run(.2f);
        Assert.True(one.AsCurrent.Host.App.ShowsBusyPointer);
        one.Host.Tap(one.Host.App.Root.Find<SettingsCorner>()!);
        machines.Run(5);
        _ = one.AsCurrent;
        Assert.IsType<SettingsPopup>(PopupManager.Instance.popupStack.Front);
        Assert.False(one.Host.App.ShowsBusyPointer);
    }

    /// <summary>
    /// The news loads the map again. What the player had clicked opens there, after everything that is due.
    /// </summary>
    /// <param name="isShown">The player had left while the map was showing what is due, and closes that first.</param>
    [Theory]
    [InlineData(PopupType.WelcomePack), InlineData(PopupType.ShowLeaderboardsStart), InlineData(PopupType.LevelPlay)]
    [InlineData(PopupType.ShowLeaderboards, 7), InlineData(PopupType.LevelPlay, 0, true)]
    public void A_click_made_before_the_sync_opens_its_popup_afterwards(
        PopupType clicked, int pointsElsewhere = 0, bool isShown = false)
    {
        var one = StartWithEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        var other = machines.Add(Player.UniqueID!).Start();
        _ = one.SwitchTo();
        if (isShown)
        {
            Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            Assert.True(machines.RunUntil(() => one.AsCurrent.Host.App.Root.Find<PopupBase>() != null));
        }
        one.Host.App.SetFocus(false);
        _ = other.SwitchTo();
        Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = pointsElsewhere;
        WebServiceController.Instance.Upload(Player.WeeklyLeaderboard);
        other.Earn(5);
        int coins = Coins;
        one.Lag = .5f;
        one.AsCurrent.Host.App.SetFocus(true);
        PopupManager.Instance.CloseAllPopups();
        Assert.True(machines.RunUntil(() => one.AsCurrent.Host.App.Root.Find<PopupBase>() == null));
        var root = one.Host.App.Root;
        one.Host.Tap(clicked == PopupType.LevelPlay ? root.Find<PlayLevelButtonUi>()!
            : clicked == PopupType.WelcomePack ? root.Find<EventButton>()! : root.All<BottomButton>().Last());
        Assert.True(machines.RunUntil(() =>
        {
            _ = one.AsCurrent;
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
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        one.SwitchTo().Host.App.SetFocus(false);
        other.SwitchTo().Earn(5);
        one.AsCurrent.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<PlayLevelButtonUi>()!);
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Assert.True(machines.RunUntil(() => one.AsCurrent.Host.App.Root.Find<PopupBase>() != null));
        Game.StartLevel(60);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        machines.Run(8);
        _ = one.AsCurrent;
        Assert.Equal((Scenes.GameScene, PopupType.None),
            (ZimoSceneManager.Instance.GetActiveScene(), PopupManager.Instance.TypeInFront));
    }

    public enum Return { FromSleep, BeforeTheNetwork, AfterAnOutage, AmidAnOutage }

    /// <summary>The player comes back and earns something before the server has sent the news.</summary>
    [Theory]
    [InlineData(Return.FromSleep), InlineData(Return.BeforeTheNetwork)]
    [InlineData(Return.AfterAnOutage), InlineData(Return.AmidAnOutage)]
    public void Coins_earned_before_the_sync_do_not_overwrite_those_of_another_device(Return how)
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.SwitchTo();
        bool isOnline = how != Return.AfterAnOutage;
        Device.Instance.IsOnline = () => isOnline;
        one.Earn(1);
        if (how != Return.FromSleep) one.Host.App.SetFocus(false);
        other.SwitchTo().Earn(500);
        _ = one.AsCurrent;
        isOnline = how != Return.BeforeTheNetwork;
        if (how == Return.AmidAnOutage) one.FaultFor = _ => Fault.NoConnection;
        if (how == Return.FromSleep) one.Host.App.DeviceSleepTime += 3600;
        else one.Host.App.SetFocus(true);
        machines.Run(how == Return.AmidAnOutage ? 1 : 0);
        one.AsCurrent.Host.App.Input.Wheel(default, 0);
        isOnline = true;
        one.FaultFor = _ => Fault.None;
        if (how != Return.AmidAnOutage) Gain(10);
        else
        {
            one.OnRequest = path => { if (path == "core/getLoadLastUpdates" && Coins == begin + 1) Gain(10); };
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        }
        machines.Run(3);
        foreach (var machine in new[] { one, other, one, other }) Assert.NotNull(machine.SwitchTo());
        foreach (var machine in new[] { one, other })
        {
            _ = machine.AsCurrent;
            Assert.Equal(begin + 511, Coins);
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
        var one = StartAccount(level: 61, coins: 300);
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        machines.Run(2);
        one.AsCurrent.Host.App.SetFocus(false);
        one.Lag = 1;
        one.AsCurrent.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!);
        Assert.True(one.AsCurrent.Host.App.ShowsBusyPointer);
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        machines.Run(1);
        Assert.False(one.Host.App.ShowsBusyPointer);
    }

    /// <summary>After an outage a machine sends everything at once. It must not take that for news.</summary>
    [Fact]
    public void Unsent_data_is_sent_with_the_next_screen_after_an_outage()
    {
        var one = StartAccount(level: 61, coins: 300);
        machines.Run(5);
        _ = one.AsCurrent;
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
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.SwitchTo().Earn(5);
        machines.Run(70);
        other.SwitchTo();
        Score(7);
        _ = one.AsCurrent;
        Score(0);
        one.Kill();
        other.Open();
        Assert.Equal((7, begin + 5), (SaveSystem.GetData<RaceEventPlayerData>().highScore, Coins));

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
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        one.SwitchTo();
        var quest = Player.DailyQuests.Quests!.First(quest => !quest.completed);
        Player.DailyQuests.AddScore(quest.name, 1);
        StreakController.Instance.ForceSetStreak(4, LevelOverContext.LevelPassed);
        machines.Run(4);
        one.Lag = other.Lag = .3f;
        if (isCovered) one.AsCurrent.Host.App.SetFocus(false);
        else machines.Run(70);
        other.SwitchTo();
        Assert.Equal((quest.score, 4), (Player.DailyQuests.FindQuests(quest.name)[0].score,
            StreakController.Instance.LevelsPassedCount));
    }

    /// <summary>A player who comes back during a level first plays it to its end.</summary>
    [Fact]
    public void The_map_after_a_level_shows_the_progress_of_another_device_at_once()
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        int begin = Coins;
        _ = one.AsCurrent;
        Game.StartLevel(60);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        machines.Run(5);
        one.AsCurrent.Host.App.SetFocus(false);
        PlayOn(other);
        one.AsCurrent.Host.App.SetFocus(true);
        machines.Run(3);
        _ = one.AsCurrent;
        Assert.Equal((60, begin), (Player.GetCurrentLevel(), Coins));
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(machines.RunUntil(() => one.AsCurrent.Host.App.Root.Find<SceneSelectLevel>() != null));
        Assert.Equal((70, begin + 500), (Player.GetCurrentLevel(), Coins));
    }

    /// <param name="hasLeftovers">Something couldn't be sent before.</param>
    /// <param name="isLocked">No call to the server has got through before.</param>
    [Theory, InlineData(.3f), InlineData(1.5f), InlineData(1.5f, true), InlineData(1.5f, true, true)]
    public void A_level_won_on_another_device_is_not_offered_again_on_return(
        float lag, bool hasLeftovers = false, bool isLocked = false)
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        one.SwitchTo().Host.App.SetFocus(false);
        PlayOn(other);
        one.Lag = lag;
        _ = one.AsCurrent;
        WebServiceController.Instance.offlineMode = hasLeftovers;
        WebServiceController.Instance.lockWebRequest = isLocked;
        one.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<PlayLevelButtonUi>()!);
        machines.Run(8);
        _ = one.AsCurrent;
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
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.SwitchTo().Host.App.SetFocus(false);
        other.SwitchTo().Earn(500);
        _ = one.AsCurrent;
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        one.Host.App.SetFocus(true);
        machines.Run(5);
        isOnline = true;
        machines.Run(8);
        _ = one.AsCurrent;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>
    /// The news has already arrived, and waits until the popup is closed. The server only has to say whether there is
    /// more.
    /// </summary>
    [Fact]
    public void Downloaded_progress_is_applied_soon_after_a_blocking_popup_closes()
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.SwitchTo().Host.App.SetFocus(false);
        other.SwitchTo().Earn(500);
        _ = one.AsCurrent;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        one.Lag = 1.5f;
        one.Host.App.SetFocus(true);
        machines.Run(5);
        _ = one.AsCurrent;
        Assert.Equal(begin, Coins);
        PopupManager.Instance.CloseAllPopups();
        machines.Run(2.8f);
        _ = one.AsCurrent;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>The event may pay something as soon as it opens, so it has to wait for the news.</summary>
    [Theory, InlineData(PopupType.SeasonalCollectionEvent, "rocket_rise"), InlineData(PopupType.WhatsOn, "ZoruzaDodu")]
    public void An_event_opened_from_a_list_waits_for_the_sync(PopupType list, string row)
    {
        var one = StartWithEvents(new(2026, 5, 31, 12, 0, 0, DateTimeKind.Utc));
        var other = machines.Add(Player.UniqueID!).Start();
        one.SwitchTo();
        MapChecks.CheckForEvents();
        PopupManager.Instance.ShowPopupNow(list);
        machines.Run(2);
        one.AsCurrent.Host.App.SetFocus(false);
        other.SwitchTo().Earn(77);
        int coins = Coins;
        one.AsCurrent.Host.App.SetFocus(true);
        machines.Run(3);
        _ = one.AsCurrent;
        one.Host.Tap(PopupManager.Instance.popupStack.Front!.Find<ZimoButton>(row)!);
        machines.Run(5);
        _ = one.AsCurrent;
        Assert.Equal(coins, Coins);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ZoruzaDoduProgress));
    }

    /// <summary>The mailbox closes for the news, and opens again if there is still an unread letter.</summary>
    /// <param name="isPlaceDone">A place on the map waits to come alive, which must not delay the mailbox.</param>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void The_mailbox_opens_again_after_a_sync_if_a_letter_is_unread(bool isRead, bool isPlaceDone)
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        _ = one.SwitchTo();
        var place = Player.Chapters.GetCurrentMission()!;
        if (isPlaceDone) place.score = place.maxScore;
        WebServiceController.Instance.Upload(Player.Chapters);
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        machines.Run(2);
        one.AsCurrent.Host.App.SetFocus(false);
        other.SwitchTo().Earn(77);
        while (isRead && Player.MessagePlayerSave.GetActiveMessages.FirstOrDefault() is { } letter)
            Player.MessagePlayerSave.ClaimMessageReward(letter);
        int coins = Coins;
        machines.Run(1);
        one.AsCurrent.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!);
        machines.Run(5);
        _ = one.AsCurrent;
        Assert.Equal(!isRead, PopupManager.Instance.IsPopupOpened(PopupType.InGameMessages));
        Assert.Equal(coins, Coins);
    }

    /// <summary>
    /// The game takes in the news only when no popup is open. By then the other machine may have saved more.
    /// </summary>
    [Fact]
    public void Switching_devices_while_a_popup_delays_the_sync_loses_nothing()
    {
        var one = StartAccount(level: 61, coins: 300);
        var other = machines.Add(Player.UniqueID!).Start();
        int begin = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        one.SwitchTo();
        Player.Settings.playerName = "Ada";
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("playerName"));
        machines.Run(1);
        Look(other);
        one.SwitchTo().Earn(100);
        Look(other).Earn(10);
        foreach (var machine in (Machine[])[other, one])
        {
            machine.SwitchTo();
            Assert.Equal((begin + 110, "Ada"), (Coins, Player.Settings.playerName));
        }

        Machine Look(Machine machine)
        {
            machine.AsCurrent.Host.App.SetFocus(false);
            machine.Host.App.SetFocus(true);
            machines.Run(1);
            return machine.AsCurrent;
        }
    }

    /// <summary>The server answers all calls except the one for the news, so the game keeps asking for that.</summary>
    [Fact]
    public void A_silent_server_delays_the_player_only_once_per_return()
    {
        var one = StartAccount(level: 61, coins: 300).SwitchTo();
        one.FaultFor = path => path == "core/getLoadLastUpdates" ? Fault.Silence : Fault.None;
        Assert.InRange(ComeBack(), 3.1f, 3.4f);
        Assert.InRange(ComeBack(), 3.1f, 3.4f);

        float ComeBack()
        {
            one.Host.App.SetFocus(false);
            one.Host.App.SetFocus(true);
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
    /// The server can be reached, but the call for the news fails each time. The player stays on the map.
    /// </summary>
    [Fact]
    public void Failing_sync_requests_stop_after_a_minute()
    {
        var one = StartAccount(level: 61, coins: 300).SwitchTo();
        one.FaultFor = path => path == "core/getLoadLastUpdates" ? Fault.NoConnection : Fault.None;
        int asked = 0;
        one.OnRequest = _ => asked++;
        one.Host.App.SetFocus(false);
        one.Host.App.SetFocus(true);
        Stay();
        int before = asked;
        Stay();
        Assert.Equal(before, asked);

        void Stay()
        {
            for (int i = 0; i < 7; i++)
            {
                machines.Run(10);
                one.AsCurrent.Host.App.Input.Wheel(default, 0);
            }
        }
    }
}
