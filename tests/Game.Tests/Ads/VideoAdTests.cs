/// <summary>Follows a video ad from the tap on its button to the reward that reaches its counter.</summary>
public sealed class VideoAdTests : AdTestBase
{
    private void OpenNoEnergyPopup()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
    }

    [Fact]
    public void A_lost_level_can_be_continued_by_video_ad_only_once()
    {
        StartAds();
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        // The free life pays for the first continuation, so the one video ad of the level is still
        // to be had after the second loss.
        Wallet.Increase(Consumable.FreeExtraLives, 1, "test", "test");
        Lose();
        Assert.NotNull(WatchButton);  // the video ad is offered even if the player has a free extra life
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Lose();
        WatchAd();
        Host.Run(1);
        // Only the second continuation counts as one by video ad; the first, paid with the free
        // life, isn't in extraLivesAd.
        Assert.Equal((1, 1), (Game.livesCount, Game.levelStats.extraLivesAd));
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // saved, so that a restart gives no second video ad
        Assert.True(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.adFreeLifeWatched);
        Lose();
        // The pattern accepts a missing button as well as a hidden one.
        Assert.False(WatchButton is { IsVisible: true });

        // Takes the lives one by one until none is left, then waits for the popup that offers to
        // continue. The extra second lets its buttons settle before they are checked or tapped.
        void Lose()
        {
            while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
            Assert.True(Host.RunUntil(() => Button("continue") != null));
            Host.Run(1);
        }
    }

    /// <summary>
    /// The energy starts at 100, so 10 are left and the three video ads bring it to 30, 50 and 70.
    /// The fourth popup still has the button, but disabled.
    /// </summary>
    [Fact]
    public void The_energy_ad_pays_three_times_per_session_and_its_rewards_survive_a_kill()
    {
        StartAds();
        Wallet.Decrease(Consumable.Energy, 90, "test", "test");
        for (int adsWatched = 1; adsWatched <= 3; adsWatched++)
        {
            OpenNoEnergyPopup();
            WatchAd();
            Assert.Equal(10 + 20 * adsWatched, Wallet.EnergyLevel);
        }
        OpenNoEnergyPopup();
        Assert.False(WatchButton!.IsEnabled);
        KillAndRestart();
        // Both values are read after the restart, so the energy and the count of video ads must
        // have been saved by then. If only the energy had been, a restart would give the player
        // further video ads.
        Assert.Equal((70, 3), (Wallet.EnergyLevel, SaveSystem.GetData<AdFreeEnergy>().dailyAdsShown));
        // The limit belongs to the session: the button works again although three showings of the
        // same day are on record.
        StartAds();  // a new session
        OpenNoEnergyPopup();
        Assert.True(WatchButton!.IsEnabled);
    }

    /// <summary>The first enter only selects the video ad's button; the second one presses it.</summary>
    [Fact]
    public void Pressing_enter_twice_in_the_no_energy_popup_starts_the_video_ad()
    {
        StartAds();
        Wallet.Decrease(Consumable.Energy, 100, "test", "test");
        OpenNoEnergyPopup();
        Host.Press(Key.Enter);
        Host.Run(1);
        // The popup is still open and nothing has been paid, so the first key press neither closed
        // it nor started the reward.
        Assert.Equal((true, 0), (PopupManager.Instance.IsAnyPopupOpened(), Wallet.EnergyLevel));
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => App.Root.Find<FilmTheatre>() != null, 3));
    }

    /// <summary>
    /// A running event that never ends and lets the player skip five video ads. UseSkip lowers the
    /// number that the test reads afterwards, so a skip used twice would show.
    /// </summary>
    private sealed class AdSkippingEvent() : LiveEvent((EventName)900, "spares", ""), IAdSkipPerk
    {
        public int SkipsLeft { get; private set; } = 5;
        public void UseSkip() => SkipsLeft--;
        public override DateTime EndTime => DateTime.MaxValue;
        public override void UpdateRun() { }
        protected override void OnEnabled(Owner subscriptions) { }
    }

    /// <summary>
    /// Three quick taps must count as one, both when a film is shown and when a skip replaces it.
    /// Without a film nothing covers the button, so there the later taps could reach it again.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Repeated_taps_on_the_change_quest_button_use_one_ad_and_change_one_quest(bool hasAdSkips)
    {
        StartAds();
        Player.SetLevelAndChapter(60, false);
        var (quests, skippingEvent) = (Player.DailyQuests, new AdSkippingEvent());
        if (hasAdSkips) EventsManager.Instance.Add(skippingEvent);
        quests.Init();
        // a later day, because the quests of the first days are the same for everybody
        quests.day = 40;
        quests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(3);
        DailyQuestState[] questsBefore = [.. quests.Quests!];
        // The centre is kept because the button may be gone or replaced after the first tap. The
        // later clicks still go to the same place on the screen, like those of an impatient
        // player.
        var (button, buttonCenter) = (Button("change")!, Button("change")!.Center);
        for (int tap = 0; tap < 3; tap++)
        {
            // calls the button directly, because a network's video ad may be slow to cover it
            if (!hasAdSkips) button.OnTap!();
            else
            {
                Host.Click(buttonCenter);
                Host.Run(.08f);
            }
        }
        Assert.Equal(hasAdSkips ? 0 : 1, App.Root.All<FilmTheatre>().Count());
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        Host.Run(1);
        // One of the five skips is used, or none if a film was watched.
        Assert.Equal(hasAdSkips ? 4 : 5, skippingEvent.SkipsLeft);
        // Exactly one of the old quests is missing from the new list, so the others have stayed.
        Assert.Single(questsBefore.Except(quests.Quests!));
        // The popup must show the new quests in the order of the saved state, without being opened
        // again.
        Assert.Equal(quests.Quests!, App.Root.All<QuestItem>().Select(item => item.Quest));
        // no button is left that does nothing
        Assert.Equal(Placement<AdSwitchQuest>().IsReady, Button("change") != null);
    }

    /// <summary>
    /// The quests of a day that is over stay only until their last reward is claimed. A new one among them would be
    /// gone as soon as the popup closes.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void No_ad_is_offered_to_change_a_quest_of_yesterday(bool isOpenAtMidnight)
    {
        StartAds();
        // Noon on a fixed day, so that midnight is well ahead whenever the test runs.
        Now = new(2026, 3, 10, 12, 0, 0, DateTimeKind.Utc);
        Player.SetLevelAndChapter(60, false);
        var quests = Player.DailyQuests;
        quests.Init();
        quests.day = 40;
        quests.ShowDailyQuestTutorial = false;
        // One completed reward that nobody has claimed is what keeps these quests alive beyond
        // midnight. Without it there would be no popup of yesterday's quests to check.
        quests.AddScore(quests.Quests![0].name, 1);
        Assert.True(quests.HasAnyCompletedUnclaimedQuest);
        // Midnight can pass in two ways: with the popup open, which then has to remove its button
        // by itself, or before the popup is built. In the first case the button is checked
        // beforehand, so its absence later means something.
        if (isOpenAtMidnight)
        {
            OpenQuests();
            Assert.NotNull(Button("change"));
            Now += UntilTomorrow + TimeSpan.FromSeconds(1);
            Host.Run(2);
        }
        else
        {
            Now += UntilTomorrow;
            OpenQuests();
        }
        Assert.Null(Button("change"));
        // The reward must still be there to claim; only the change of a quest is withdrawn.
        Assert.NotNull(Button("claim"));

        void OpenQuests()
        {
            PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
            Host.Run(3);
        }
    }

    [Fact]
    public void The_energy_ad_button_counts_down_to_the_next_ad()
    {
        StartAds();
        Wallet.Decrease(Consumable.Energy, 90, "test", "test");
        // The cooldown is in minutes: 15 is shown as "15m 0s", and 16 minutes later the button has
        // its usual text again.
        Placement<AdFreeEnergy>().ApplyConfig(new() { Cooldown = 15 }, resetsCounts: true);
        OpenNoEnergyPopup();
        WatchAd();
        OpenNoEnergyPopup();
        Assert.Equal((true, false), (WatchButton!.IsVisible, WatchButton.IsEnabled));
        Assert.Equal("15m 0s", WatchButton.buttonText.Text);
        Now += TimeSpan.FromMinutes(16);
        Host.Run(1);
        Assert.Equal((true, Text.Misc("watch_ad")), (WatchButton.IsEnabled, WatchButton.buttonText.Text));
    }

    [Fact]
    public void The_coin_multiplier_ad_is_not_offered_while_the_multiplier_is_active()
    {
        StartAds();
        Player.AdsSave.Init();
        var (multiplierAd, multiplier) = (Placement<AdMultiplier>(), Player.AdsSave.CoinMultiplierAdData);
        // Shown without a button. The reward callback is what starts the multiplier, so it becomes
        // active only after the film.
        multiplierAd.ShowAd(multiplier.StartMultiplier, () => { });
        Assert.True(Host.RunUntil(() => multiplier.IsMultiplierActive, 20));
        Assert.False(multiplierAd.IsReady);
        // One second beyond the remaining time, so that the multiplier is certainly over and the
        // placement is ready again.
        Now += multiplier.GetRemainingTime + TimeSpan.FromSeconds(1);
        Assert.True(multiplierAd.IsReady);
    }

    [Fact]
    public void Leaving_a_video_ad_early_pays_nothing_and_lets_the_player_try_again()
    {
        StartAds();
        // Music has to be playing, or there would be nothing for the film to pause and resume.
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);
        OpenNoEnergyPopup();
        int energy = Wallet.EnergyLevel;
        Host.Tap(WatchButton!);
        Assert.True(AudioManager.Instance.IsMusicPaused);
        Host.Run(.2f);
        // Escape opens the leave question, and enter picks the answer to stay. The second escape
        // asks again, and this time the player goes.
        Host.Press(Key.Escape);  // the way out is there from the first moment
        Host.Run(1);
        Host.Press(Key.Enter);  // chooses to stay
        Host.Run(1);
        Assert.Null(App.Root.Find<LeaveCard>());
        Host.Press(Key.Escape);
        Host.Run(3);
        // The popup below must not have taken the escape key for itself, or the player would come
        // back to nothing.
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.NoEnergy));
        Host.Tap(Button("go")!);
        Assert.True(Host.RunUntil(() => Theatre == null));
        // An unfinished film leaves the energy, the count of showings and the button as they were,
        // and the music plays again. That is why the next attempt can pay the full 20.
        Assert.Equal((energy, 0, false, true), (Wallet.EnergyLevel, Placement<AdFreeEnergy>().dailyAdsShown,
            AudioManager.Instance.IsMusicPaused, WatchButton!.IsEnabled));
        WatchAd();
        Assert.Equal(energy + 20, Wallet.EnergyLevel);
    }

    [Fact]
    public void The_free_coins_ad_in_the_shop_pays_once_a_day_and_counts_down_to_the_next()
    {
        StartOnMap(20);
        int coinsBefore = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        // Scrolls the shop so that the button of the free coins can be tapped.
        App.Root.Find<Scroll>()!.NormalizedPosition = 1;
        WatchAd();
        Assert.Equal(coinsBefore + 100, Coins);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        // The reward popup has to go first, so that the shop is opened afresh and shows the state
        // after the payment.
        PopupManager.Instance.HideAllPopups();

        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        // With one video ad a day the wait ends at the player's midnight, not 24 hours after the
        // showing.
        Assert.Equal((false, Util.TimeSpanToString(UntilTomorrow)),
            (WatchButton!.IsEnabled, WatchButton.buttonText.Text));
        Now += UntilTomorrow;
        Host.Run(1);
        Assert.True(WatchButton.IsEnabled);
    }

    [Fact]
    public void An_ad_button_counts_its_cooldown_down_and_works_again_afterwards()
    {
        StartAds();
        int rewardsGiven = 0;
        // A cap of 5 leaves room for the second showing, so only the cooldown of 30 minutes can
        // disable the button.
        Placement<AdClashStreak>().ApplyConfig(new() { DailyCap = 5, Cooldown = 30 }, true);
        // The button stands alone in the tree, without a popup, and its callback merely counts the
        // rewards.
        App.Root.Add(new AdButton(Placement<AdClashStreak>(), "here", () => rewardsGiven++) { ShowsCountdown = true });
        Host.Run(1);
        WatchAd();
        Assert.Equal((1, false, Util.TimeSpanToString(TimeSpan.FromMinutes(30))),
            (rewardsGiven, WatchButton!.IsEnabled, WatchButton.buttonText.Text));
        Now += TimeSpan.FromMinutes(31);
        Host.Run(1);
        WatchAd();
        Assert.Equal(2, rewardsGiven);
    }

    /// <summary>
    /// Without a network some video ads can't be offered at all. The buttons of the others stay active, and a tap on
    /// them says that the network is missing.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void An_ad_button_turns_grey_without_a_connection_and_shows_no_countdown(bool needsNetwork)
    {
        StartAds();
        Device.Instance.IsOnline = () => false;
        AdPlacementBase placement = needsNetwork ? Placement<AdFreeZimodokuJello>() : Placement<AdFreeEnergy>();
        App.Root.Add(new AdButton(placement, "here", () => { }) { ShowsCountdown = needsNetwork, StaysVisible = true });
        // Both changes are checked on the same button: it has to turn green when the connection
        // comes and grey again when it goes.
        foreach (bool isOnline in (bool[])[false, true, false])
        {
            Device.Instance.IsOnline = () => isOnline;
            Host.Run(1);
            // Colour and use are separate. Offline both buttons are grey, but only the one that
            // needs the network is disabled. Its text stays the usual one even though it may show
            // a countdown, since nobody can tell when the connection returns.
            Assert.Equal((isOnline ? Tone.Green : Tone.Grey, isOnline || !needsNetwork, Text.Misc("watch_ad")),
                (WatchButton!.Tone, WatchButton.IsEnabled, WatchButton.buttonText.Text));
        }
    }

    [Fact]
    public void Rewards_can_be_doubled_by_video_ad_only_in_popups_that_offer_it()
    {
        StartAds();
        int rewardsGiven = 0;
        // The callback giveAgain is what makes the popup offer the video ad. The same popup
        // without it, further down, has no such button.
        PopupManager.Instance.ShowPopupNow(PopupType.Reward,
            new RewardParam([new(Consumable.Coin, 300), new(Consumable.BoosterShovel, 2)])
                { giveAgain = () => rewardsGiven++ });
        Host.Run(4);
        WatchAd();
        Assert.Equal((1, false), (rewardsGiven, WatchButton is { IsVisible: true }));
        // The icons show the doubled amounts, 300 to 600 and 2 to 4, while the callback has run
        // once. The offer is gone, so the rewards can't be doubled twice.
        Assert.Equal([600, 4], App.Root.All<RewardIcon>().Select(icon => icon.ammount));
        Host.Tap(Button("continue")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam([new(Consumable.Coin, 300)]));
        Host.Run(4);
        Assert.Null(WatchButton);
    }

    /// <summary>The offer appears a moment after the button with which the player goes on.</summary>
    [Fact]
    public void The_offer_to_double_rewards_stays_away_if_the_player_goes_on_at_once()
    {
        StartAds();
        PopupManager.Instance.ShowPopupNow(PopupType.Reward,
            new RewardParam([new(Consumable.Coin, 300)]) { giveAgain = () => { } });
        Assert.True(Host.RunUntil(() => Button("continue") is { IsVisible: true }));
        Host.Tap(Button("continue")!);
        // RunUntil returns false only when the time is up, so the offer must not be seen at any
        // step of that second. Scale and opacity are part of the test because a button that is
        // still invisible to the player doesn't count.
        Assert.False(Host.RunUntil(() => WatchButton is { IsVisible: true, Scale: > 0, Opacity: > 0 }, 1));
    }

    /// <summary>
    /// The tracker gets all events of one showing as a group. The collector's events of video ads stand alone.
    /// </summary>
    [Fact]
    public void Analytics_reports_the_start_the_reward_and_the_end_of_each_video_ad()
    {
        StartAds();
        var reportedEvents = new List<string>();
        // Listening starts after StartAds, so the events of the start-up aren't recorded. The
        // filter leaves those of the video ad and of the payment.
        App.Root.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, group) =>
        {
            if (!analyticsEvent.Name.StartsWith("ad_") && analyticsEvent.Name != "currency_change") return;
            string groupText = group == null ? "alone" : "grouped";
            reportedEvents.Add($"{analyticsEvent.Name} {analyticsEvent.Sinks} {groupText}");
        });
        OpenNoEnergyPopup();
        WatchAd();
        // The order matters too: the payment is reported between the start and the end of the
        // showing, and each of those two goes out once per receiver.
        Assert.Equal(["ad_started Collector alone", "ad_started Tracker grouped", "currency_change Both grouped",
            "ad_watched Collector alone", "ad_watched Tracker grouped"], reportedEvents);
    }

    [Fact]
    public void A_video_ad_pays_the_hot_streak_again_and_starts_a_temporary_bonus()
    {
        StartAds();
        ConfigVariables.CoinMultiplierEnabled = true;
        Player.AdsSave.Init();
        HotStreakController.Instance.DbData =
            new() { streakBaseCoinValue = 3, streakLevelStep = 2, streakLevelRewards = [4, 8] };
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Game.EndGame(true);
        // The button has to be fully grown before the tap.
        Assert.True(Host.RunUntil(() => WatchButton is { IsVisible: true, Scale: 1 }));
        // Read after the win has been paid, so that the difference is the video ad's share alone:
        // the streak's coins once more.
        int coinsBefore = Coins, streak = Game.levelStats.hotStreakAmount;
        Host.Tap(WatchButton!);
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        Assert.Equal((coinsBefore + streak, true), (Coins, HotStreakController.Instance.BonusAdActivated));
        // The bonus has run out after 21 minutes by the game's clock, without another film or a
        // new level.
        Now += TimeSpan.FromMinutes(21);
        Assert.False(HotStreakController.Instance.BonusAdActivated);
    }
}
