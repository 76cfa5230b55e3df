using Zimoweave.LocalServices;

/// <summary>
/// A player who comes back to a window gets everything that was played on another machine. These tests call that the
/// news.
/// </summary>
public sealed class ComingBackTests : MachinesTest
{
    [Fact]
    public void Two_windows_that_are_played_in_turn_keep_what_each_has_earned()
    {
        var one = Play(level: 61, coins: 300);
        string id = Player.UniqueID!;
        var other = all.Add(id).Start();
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
    /// The quests open only after the news, because they may have been paid on the other machine. The shop opens at
    /// once.
    /// </summary>
    [Fact]
    public void Who_comes_back_and_clicks_on_the_shop_is_there_at_once()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        other.Turn().Earn(5);
        one.Lag = 1;
        one.Here.Host.App.SetFocus(true);
        BottomButton[] bar = [.. one.Host.App.Root.All<BottomButton>()];
        foreach (var door in new[] { bar[^2], bar[0] })                         // the quests, and then the shop
        {
            one.Host.Tap(door);
            all.Run(.2f);
            bool isThere = one.Here.Host.App.Root.Find<PopupBase>() != null;
            Assert.Equal((door == bar[0], door != bar[0]), (isThere, one.Host.App.IsAnswerDue));
        }
        Assert.NotNull(one.Host.App.Root.Find<ShopPopup>());
    }

    /// <summary>
    /// The event that the player had clicked first doesn't open over the settings, and the mouse pointer no longer
    /// looks busy.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Who_comes_back_and_turns_to_the_settings_stays_there(bool isNews)
    {
        var one = PlayEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        if (isNews) other.Turn().Earn(5);
        one.Lag = .6f;
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<EventButton>()!);
        all.Run(.2f);
        Assert.True(one.Here.Host.App.IsAnswerDue);
        one.Host.Tap(one.Host.App.Root.Find<SettingsCorner>()!);
        all.Run(5);
        _ = one.Here;
        Assert.IsType<SettingsPopup>(PopupManager.Instance.popupStack.Front);
        Assert.False(one.Host.App.IsAnswerDue);
    }

    /// <summary>
    /// The news loads the map again. What the player had clicked opens there, after everything that is due.
    /// </summary>
    /// <param name="isShown">The player had left while the map was showing what is due, and closes that first.</param>
    [Theory]
    [InlineData(PopupType.WelcomePack), InlineData(PopupType.ShowLeaderboardsStart), InlineData(PopupType.LevelPlay)]
    [InlineData(PopupType.ShowLeaderboards, 7), InlineData(PopupType.LevelPlay, 0, true)]
    public void Who_comes_back_and_clicks_at_once_is_there_after_the_news(
        PopupType clicked, int pointsElsewhere = 0, bool isShown = false)
    {
        var one = PlayEvents(new(2026, 5, 29, 12, 0, 0, DateTimeKind.Utc));
        var other = all.Add(Player.UniqueID!).Start();
        _ = one.Turn();
        if (isShown)
        {
            Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
            Assert.True(all.RunUntil(() => one.Here.Host.App.Root.Find<PopupBase>() != null));
        }
        one.Host.App.SetFocus(false);
        _ = other.Turn();
        Player.WeeklyLeaderboard.WeeklyPlayerStats.Score = pointsElsewhere;
        WebServiceController.Instance.Changed(Player.WeeklyLeaderboard);
        other.Earn(5);
        int coins = Coins;
        one.Lag = .5f;
        one.Here.Host.App.SetFocus(true);
        PopupManager.Instance.CloseAllPopups();
        Assert.True(all.RunUntil(() => one.Here.Host.App.Root.Find<PopupBase>() == null));
        var root = one.Host.App.Root;
        one.Host.Tap(clicked == PopupType.LevelPlay ? root.Find<PlayLevelButtonUi>()!
            : clicked == PopupType.WelcomePack ? root.Find<EventButton>()! : root.All<BottomButton>().Last());
        Assert.True(all.RunUntil(() =>
        {
            _ = one.Here;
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
    public void What_was_clicked_before_the_news_does_not_come_over_a_level()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        other.Turn().Earn(5);
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<PlayLevelButtonUi>()!);
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Assert.True(all.RunUntil(() => one.Here.Host.App.Root.Find<PopupBase>() != null));
        Game.StartLevel(60);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        all.Run(8);
        _ = one.Here;
        Assert.Equal((Scenes.GameScene, PopupType.None),
            (ZimoSceneManager.Instance.GetActiveScene(), PopupManager.Instance.TypeInFront));
    }

    public enum Return { FromSleep, BeforeTheNetwork, AfterAnOutage, AmidAnOutage }

    /// <summary>The player comes back and earns something before the server has sent the news.</summary>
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
        Device.Instance.IsOnline = () => isOnline;
        one.Earn(1);
        if (how != Return.FromSleep) one.Host.App.SetFocus(false);
        other.Turn().Earn(500);
        _ = one.Here;
        isOnline = how != Return.BeforeTheNetwork;
        if (how == Return.AmidAnOutage) one.Trouble = _ => Fault.NoConnection;
        if (how == Return.FromSleep) one.Host.App.Slept += 3600;
        else one.Host.App.SetFocus(true);
        all.Run(how == Return.AmidAnOutage ? 1 : 0);
        one.Here.Host.App.Input.Wheel(default, 0);
        (isOnline, one.Trouble) = (true, _ => Fault.None);
        if (how != Return.AmidAnOutage) Gain(10);
        else
        {
            one.Asked = path => { if (path == "core/getLoadLastUpdates" && Coins == begin + 1) Gain(10); };
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        }
        all.Run(3);
        foreach (var machine in new[] { one, other, one, other }) Assert.NotNull(machine.Turn());
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            Assert.Equal(begin + 511, Coins);
        }

        static void Gain(int coins) => Player.Currencies.Increase(Consumable.Coin, coins, "test", "test");
    }

    /// <summary>
    /// The letter that was clicked opens only when the mailbox is seen again. Until then the pointer must not look
    /// busy.
    /// </summary>
    [Fact]
    public void Who_opens_the_shop_over_a_letter_that_waits_has_their_pointer_back()
    {
        var one = Play(level: 61, coins: 300);
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        all.Run(2);
        one.Here.Host.App.SetFocus(false);
        one.Lag = 1;
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!);
        Assert.True(one.Here.Host.App.IsAnswerDue);
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        all.Run(1);
        Assert.False(one.Host.App.IsAnswerDue);
    }

    /// <summary>After an outage a machine sends everything at once. It must not take that for news.</summary>
    [Fact]
    public void After_an_outage_the_next_screen_brings_all_in_step()
    {
        var one = Play(level: 61, coins: 300);
        all.Run(5);
        _ = one.Here;
        var web = WebServiceController.Instance;
        web.lockWebRequest = true;
        Player.Stats.AddStat(Consumable.Energy, 1);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        all.Run(5);
        Assert.Equal((false, false), (web.lockWebRequest, web.offlineMode));
    }

    /// <summary>
    /// Something may change in a window while the player is at another machine: an event may end, for example. The
    /// window doesn't save that, because everything that the player did there was already sent when they left.
    /// </summary>
    [Fact]
    public void A_window_at_which_nobody_is_writes_nothing_over_what_is_won_elsewhere()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        one.Turn().Earn(5);
        all.Run(70);
        other.Turn();
        Score(7);
        _ = one.Here;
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

    /// <summary>
    /// A player who turns to another window takes the focus away at once. One who goes to another room doesn't.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void What_was_counted_on_the_map_is_known_on_the_other_machine(bool isCovered)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        var quest = Player.DailyQuests.Quests!.First(quest => !quest.completed);
        Player.DailyQuests.AddScore(quest.name, 1);
        StreakController.Instance.ForceSetStreak(4, LevelOverContext.LevelPassed);
        all.Run(4);
        one.Lag = other.Lag = .3f;
        if (isCovered) one.Here.Host.App.SetFocus(false);
        else all.Run(70);
        other.Turn();
        Assert.Equal((quest.score, 4), (Player.DailyQuests.FindQuests(quest.name)[0].score,
            StreakController.Instance.LevelsPassedCount));
    }

    /// <summary>A player who comes back during a level first plays it to its end.</summary>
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
        Assert.Equal((60, begin), (Player.GetCurrentLevel(), Coins));
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(all.RunUntil(() => one.Here.Host.App.Root.Find<SceneSelectLevel>() != null));
        Assert.Equal((70, begin + 500), (Player.GetCurrentLevel(), Coins));
    }

    /// <param name="hasLeftovers">Something couldn't be sent before.</param>
    /// <param name="isLocked">No call to the server has got through before.</param>
    [Theory, InlineData(.3f), InlineData(1.5f), InlineData(1.5f, true), InlineData(1.5f, true, true)]
    public void Who_comes_back_and_plays_at_once_gets_no_level_that_was_won_elsewhere(
        float lag, bool hasLeftovers = false, bool isLocked = false)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        PlayOn(other);
        one.Lag = lag;
        _ = one.Here;
        (WebServiceController.Instance.offlineMode, WebServiceController.Instance.lockWebRequest) =
            (hasLeftovers, isLocked);
        one.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<PlayLevelButtonUi>()!);
        all.Run(8);
        _ = one.Here;
        Assert.Equal(70, Player.GetCurrentLevel());
    }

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
        isOnline = true;
        all.Run(8);
        _ = one.Here;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>
    /// The news has already arrived, and waits until the popup is closed. The server only has to say whether there is
    /// more.
    /// </summary>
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
        all.Run(5);
        _ = one.Here;
        Assert.Equal(begin, Coins);
        PopupManager.Instance.CloseAllPopups();
        all.Run(2.8f);
        _ = one.Here;
        Assert.Equal(begin + 500, Coins);
    }

    /// <summary>The event may pay something as soon as it opens, so it has to wait for the news.</summary>
    [Theory, InlineData(PopupType.SeasonalCollectionEvent, "rocket_rise"), InlineData(PopupType.WhatsOn, "ZoruzaDodu")]
    public void An_event_that_is_opened_from_a_list_comes_after_the_news(PopupType list, string row)
    {
        var one = PlayEvents(new(2026, 5, 31, 12, 0, 0, DateTimeKind.Utc));
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        MapChecks.CheckForEvents();
        PopupManager.Instance.ShowPopupNow(list);
        all.Run(2);
        one.Here.Host.App.SetFocus(false);
        other.Turn().Earn(77);
        int coins = Coins;
        one.Here.Host.App.SetFocus(true);
        all.Run(3);
        _ = one.Here;
        one.Host.Tap(PopupManager.Instance.popupStack.Front!.Find<ZimoButton>(row)!);
        all.Run(5);
        _ = one.Here;
        Assert.Equal(coins, Coins);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ZoruzaDoduProgress));
    }

    /// <summary>The mailbox closes for the news, and opens again if there is still an unread letter.</summary>
    /// <param name="isPlaceDone">A place on the map waits to come alive, which must not delay the mailbox.</param>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void Who_opens_a_letter_while_there_is_news_finds_the_mailbox_again(bool isRead, bool isPlaceDone)
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        _ = one.Turn();
        var place = Player.Chapters.GetCurrentMission()!;
        if (isPlaceDone) place.score = place.maxScore;
        WebServiceController.Instance.Changed(Player.Chapters);
        PopupManager.Instance.ShowPopupNow(PopupType.InGameMessages);
        all.Run(2);
        one.Here.Host.App.SetFocus(false);
        other.Turn().Earn(77);
        while (isRead && Player.MessagePlayerSave.GetActiveMessages.FirstOrDefault() is { } letter)
            Player.MessagePlayerSave.ClaimMessageReward(letter);
        int coins = Coins;
        all.Run(1);
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<InGameMessagesPopup>()!.Find<Scroll>()!.Find<ZimoButton>()!);
        all.Run(5);
        _ = one.Here;
        Assert.Equal(!isRead, PopupManager.Instance.IsPopupOpened(PopupType.InGameMessages));
        Assert.Equal(coins, Coins);
    }

    /// <summary>
    /// The game takes in the news only when no popup is open. By then the other machine may have saved more.
    /// </summary>
    [Fact]
    public void While_a_popup_keeps_news_waiting_the_player_may_go_to_and_fro()
    {
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        int begin = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        one.Turn();
        Player.Settings.playerName = "Ada";
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("playerName"));
        all.Run(1);
        Look(other);
        one.Turn().Earn(100);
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

    /// <summary>The server answers all calls except the one for the news, so the game keeps asking for that.</summary>
    [Fact]
    public void A_server_that_keeps_silent_about_its_news_is_waited_for_once()
    {
        var one = Play(level: 61, coins: 300).Turn();
        one.Trouble = path => path == "core/getLoadLastUpdates" ? Fault.Silence : Fault.None;
        Assert.InRange(ComeBack(), 3.1f, 3.4f);
        Assert.InRange(ComeBack(), 3.1f, 3.4f);

        float ComeBack()
        {
            one.Host.App.SetFocus(false);
            one.Host.App.SetFocus(true);
            int frames = 0;
            all.RunUntil(() =>
            {
                if (WebServiceController.Instance.MayBringNews) frames++;
                return false;
            }, 80);
            return frames / 60f;
        }
    }

    /// <summary>
    /// The server can be reached, but the call for the news fails each time. The player stays on the map.
    /// </summary>
    [Fact]
    public void A_server_that_has_lost_the_news_is_left_in_peace_after_a_minute()
    {
        var one = Play(level: 61, coins: 300).Turn();
        one.Trouble = path => path == "core/getLoadLastUpdates" ? Fault.NoConnection : Fault.None;
        int asked = 0;
        one.Asked = _ => asked++;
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
                all.Run(10);
                one.Here.Host.App.Input.Wheel(default, 0);
            }
        }
    }
}
