/// <summary>Follows a film from the tap on its button to the reward that reaches its counter.</summary>
public sealed class AdRoadTests : AdTest
{
    /// <summary>
    /// The second gives the popup time to open before a caller looks for its button.
    /// </summary>
    private void OpenNoEnergy()
    {
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
    }

    [Fact]
    public void A_lost_level_goes_on_for_a_film_once()
    {
        Begin();
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Wallet.Increase(Consumable.FreeExtraLives, 1, "test", "test");
        Lose();
        Assert.NotNull(Watch);  // the film is offered even if the player has a free extra life
        // Goes on with the free extra life, not with the film, which stays available for the next
        // loss.
        Host.Tap(Button("continue")!);
        Host.Run(3);
        Lose();
        See();
        Host.Run(1);
        // Two continues lie behind the player, but only the film counts as an extra life by ad.
        Assert.Equal((1, 1), (Game.livesCount, Game.levelStats.extraLivesAd));
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // saved, so that a restart gives no second film
        Assert.True(SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.adFreeLifeWatched);
        Lose();
        // Passes if the button is missing and also if it is there but hidden.
        Assert.False(Watch is { Shown: true });

        // Takes lives until none is left, however many there were, and waits until the popup
        // offers to go on.
        void Lose()
        {
            while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
            Assert.True(Host.RunUntil(() => Button("continue") != null));
            Host.Run(1);
        }
    }

    [Fact]
    public void A_film_pays_three_times_in_a_sitting_and_what_it_pays_is_never_lost()
    {
        Begin();
        // Energy starts at 100, so 10 is left, and the three films raise it by 20 each to 30, 50
        // and 70.
        Wallet.Decrease(Consumable.Energy, 90, "test", "test");
        for (int seen = 1; seen <= 3; seen++)
        {
            OpenNoEnergy();
            See();
            Assert.Equal(10 + 20 * seen, Wallet.EnergyLevel);
        }
        OpenNoEnergy();
        Assert.False(Watch!.Interactable);
        KillAndStart();
        // Nothing is saved by hand before the kill, so the energy and the count of films must have
        // been saved when they were paid.
        Assert.Equal((70, 3), (Wallet.EnergyLevel, SaveSystem.GetData<AdFreeEnergy>().dailyAdsShown));
        Begin();                                                            // a new session
        OpenNoEnergy();
        // The clock hasn't moved to another day, so it was the limit of the session that had
        // turned the button off.
        Assert.True(Watch!.Interactable);
    }

    /// <summary>The first enter only selects the film's button; the second one presses it.</summary>
    [Fact]
    public void Who_goes_on_by_enter_without_energy_is_led_to_the_film()
    {
        Begin();
        Wallet.Decrease(Consumable.Energy, 100, "test", "test");
        OpenNoEnergy();
        Host.Press(Key.Enter);
        Host.Run(1);
        // The first press must neither close the popup nor give energy.
        Assert.Equal((true, 0), (PopupManager.Instance.IsAnyPopupOpened(), Wallet.EnergyLevel));
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => App.Root.Find<FilmTheatre>() != null, 3));
    }

    /// <summary>
    /// A live event that never ends and lets the player skip films. Its 5 skips are more than the
    /// three taps of the test, so a second change of quest wouldn't fail for lack of skips but show
    /// up in SkipsLeft.
    /// </summary>
    private sealed class Spares() : LiveEvent((EventName)900, "spares", ""), ISparesFilms
    {
        public int SkipsLeft { get; private set; } = 5;
        public void UseSkip() => SkipsLeft--;
        public override DateTime Ends => DateTime.MaxValue;
        public override void Check() { }
        protected override void OnEnabled(Owner run) { }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_quick_finger_gets_one_other_quest_for_one_film(bool isSpared)
    {
        Begin();
        Player.SetLevelAndChapter(60, false);
        var (quests, club) = (Player.DailyQuests, new Spares());
        if (isSpared) EventsManager.Instance.Add(club);
        // Comes after the event has been added, and the day is set only afterwards.
        quests.Init();
        // a later day, because the quests of the first days are the same for everybody
        (quests.day, quests.ShowDailyQuestTutorial) = (40, false);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
        Host.Run(3);
        // A copy, so that it still holds the old quests after the change.
        DailyQuestState[] before = [.. quests.Quests!];
        // Button and place are remembered before the first tap, because that tap may remove or
        // replace the button.
        var (button, place) = (Button("change")!, Button("change")!.Center);
        for (int tap = 0; tap < 3; tap++)
        {
            // calls the button directly, because a network's film may be slow to cover it
            if (!isSpared) button.OnTap!();
            else
            {
                // Touches the place rather than the button, so that quick taps hit whatever is
                // there by then.
                Host.Drag(place);
                Host.Run(.08f);
            }
        }
        Assert.Equal(isSpared ? 0 : 1, App.Root.All<FilmTheatre>().Count());
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        Host.Run(1);
        // Without the event in the game its skips stay at 5; with it, three taps use up just one.
        Assert.Equal(isSpared ? 4 : 5, club.SkipsLeft);
        // Exactly one of the old quests is gone, and the next check wants the list on the screen
        // to show the new ones in the same order.
        Assert.Single(before.Except(quests.Quests!));
        Assert.Equal(quests.Quests!, App.Root.All<QuestItem>().Select(item => item.Quest));
        Assert.Equal(Offer<AdSwitchQuest>().IsReady, Button("change") != null);  // no button is left that does nothing
    }

    [Fact]
    public void The_film_for_energy_says_when_it_comes_back()
    {
        Begin();
        Wallet.Decrease(Consumable.Energy, 90, "test", "test");
        // Only the cooldown is set, so no daily or session limit can be what turns the button off.
        Offer<AdFreeEnergy>().ApplyConfig(new() { Cooldown = 15 }, isNews: true);
        OpenNoEnergy();
        See();
        OpenNoEnergy();
        Assert.Equal((true, false), (Watch!.Shown, Watch.Interactable));
        // The full 15 minutes are still shown, because the clock stands still while the popup
        // opens.
        Assert.Equal("15m 0s", Watch.buttonText.Text);
        Now += TimeSpan.FromMinutes(16);
        // The popup stays open, so the button has to notice the end of the pause by itself.
        Host.Run(1);
        Assert.Equal((true, Text.Misc("watch_ad")), (Watch.Interactable, Watch.buttonText.Text));
    }

    [Fact]
    public void While_a_film_doubles_the_coins_no_other_is_offered()
    {
        Begin();
        Player.AdsSave.Init();
        var (film, coins) = (Offer<AdMultiplier>(), Player.AdsSave.CoinMultiplierAdData);
        // The reward is what starts the multiplier, so it becomes active only when the film has
        // paid.
        film.ShowAd(coins.StartMultiplier, () => { });
        Assert.True(Host.RunUntil(() => coins.IsMultiplierActive, 20));
        Assert.False(film.IsReady);
        // One second past the end, so that the test doesn't hang on the exact moment.
        Now += coins.GetRemainingTime + TimeSpan.FromSeconds(1);
        Assert.True(film.IsReady);
    }

    /// <summary>
    /// Escape asks first whether to leave: enter there means to stay, and only "go" ends the film.
    /// The player who leaves loses nothing, since the film doesn't count towards the daily limit.
    /// </summary>
    [Fact]
    public void Who_leaves_before_the_end_gets_nothing_and_may_try_again()
    {
        Begin();
        AudioManager.Instance.PlayMusic(AudioType.MUSIC_Map);
        OpenNoEnergy();
        int energy = Wallet.EnergyLevel;
        Host.Tap(Watch!);
        Assert.True(AudioManager.Instance.IsMusicPaused);
        Host.Run(.2f);
        Host.Press(Key.Escape);                                 // the way out is there from the first moment
        Host.Run(1);
        Host.Press(Key.Enter);                                  // chooses to stay
        Host.Run(1);
        Assert.Null(App.Root.Find<LeaveCard>());
        Host.Press(Key.Escape);
        Host.Run(3);
        // The popup below the film is still open, so the presses of escape didn't reach it.
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.NoEnergy));
        Host.Tap(Button("go")!);
        Assert.True(Host.RunUntil(() => Theatre == null));
        Assert.Equal((energy, 0, false, true), (Wallet.EnergyLevel, Offer<AdFreeEnergy>().dailyAdsShown,
            AudioManager.Instance.IsMusicPaused, Watch!.Interactable));
        See();
        Assert.Equal(energy + 20, Wallet.EnergyLevel);
    }

    [Fact]
    public void The_shop_has_free_coins_once_a_day_and_says_when_there_are_more()
    {
        StartOnMap(20);
        int before = Coins;
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        App.Root.Find<Scroll>()!.Position = 1;
        See();
        Assert.Equal(before + 100, Coins);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        // The reward covers the shop, so all popups are closed and the shop is opened anew to see
        // its button after the film.
        PopupManager.Instance.HideAllPopups();

        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        // The time shown runs to the next day, so it is the daily limit that keeps the button off.
        Assert.Equal((false, Util.TimeSpanToString(UntilTomorrow)), (Watch!.Interactable, Watch.buttonText.Text));
        Now += UntilTomorrow;
        // The shop isn't opened again; the button turns itself on after the change of day.
        Host.Run(1);
        Assert.True(Watch.Interactable);
    }

    [Fact]
    public void A_button_that_stays_counts_the_pause_down_and_works_again()
    {
        Begin();
        int given = 0;
        Offer<AdClashStreak>().ApplyConfig(new() { DailyCap = 5, Cooldown = 30 }, true);
        // Stands on the root and not in a popup, so the same button lives through both films and
        // the pause between them.
        App.Root.Add(new AdButton(Offer<AdClashStreak>(), "here", () => given++) { CountsPause = true });
        Host.Run(1);
        See();
        Assert.Equal((1, false, Util.TimeSpanToString(TimeSpan.FromMinutes(30))),
            (given, Watch!.Interactable, Watch.buttonText.Text));
        // One minute past the cooldown of 30, with 4 of the 5 films of the day left.
        Now += TimeSpan.FromMinutes(31);
        Host.Run(1);
        See();
        Assert.Equal(2, given);
    }

    /// <summary>
    /// Without a network some films can't be offered at all. The buttons of the others stay active, and a tap on them
    /// says that the network is missing.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_button_goes_off_and_on_with_the_network_and_has_no_pause_to_count_down(bool needsNetwork)
    {
        Begin();
        Device.Instance.IsOnline = () => false;
        AdPlacementBase offer = needsNetwork ? Offer<AdFreeZimodokuJello>() : Offer<AdFreeEnergy>();
        App.Root.Add(new AdButton(offer, "here", () => { }) { CountsPause = needsNetwork, Stays = true });
        // Goes through both changes, from offline to online and back, with one and the same
        // button.
        foreach (bool isOnline in (bool[])[false, true, false])
        {
            Device.Instance.IsOnline = () => isOnline;
            Host.Run(1);
            // Offline both buttons are grey, but the one for energy can still be tapped. The text
            // stays the same even where the button counts pauses, because a missing network has no
            // known end.
            Assert.Equal((isOnline ? Tone.Green : Tone.Grey, isOnline || !needsNetwork, Text.Misc("watch_ad")),
                (Watch!.Tone, Watch.Interactable, Watch.buttonText.Text));
        }
    }

    [Fact]
    public void Gifts_come_twice_for_a_film_where_somebody_gives_them()
    {
        Begin();
        int given = 0;
        // The callback named again is what makes the popup offer a film; the second popup below
        // has none and so no button.
        PopupManager.Instance.ShowPopupNow(PopupType.Reward,
            new RewardParam([new(Consumable.Coin, 300), new(Consumable.BoosterShovel, 2)]) { again = () => given++ });
        Host.Run(4);
        See();
        // The gifts were given once more, and the button is gone, so they can't be doubled twice.
        Assert.Equal((1, false), (given, Watch is { Shown: true }));
        // The icons show both rounds together: 300 coins become 600 and 2 shovels become 4.
        Assert.Equal([600, 4], App.Root.All<RewardIcon>().Select(icon => icon.ammount));
        Host.Tap(Button("continue")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, new RewardParam([new(Consumable.Coin, 300)]));
        Host.Run(4);
        Assert.Null(Watch);
    }

    /// <summary>
    /// The tracker gets all events of one showing as a group. The collector's events of films stand alone.
    /// </summary>
    [Fact]
    public void Analytics_hears_of_each_showing()
    {
        Begin();
        var heard = new List<string>();
        // Listens only from here on and keeps just the events of films and of the wallet, so
        // others can't disturb the exact list below.
        App.Root.Listen(AnalyticsController.Instance.OnSendEvent, (sent, group) =>
        {
            if (sent.Name.StartsWith("ad_") || sent.Name == "currency_change")
                heard.Add($"{sent.Name} {sent.Sinks} {(group == null ? "alone" : "grouped")}");
        });
        OpenNoEnergy();
        See();
        // The order matters too: the reward's currency change lies between start and end and
        // belongs to the group.
        Assert.Equal(["ad_started Collector alone", "ad_started Tracker grouped", "currency_change Both grouped",
            "ad_watched Collector alone", "ad_watched Tracker grouped"], heard);
    }

    [Fact]
    public void A_streak_pays_twice_for_a_while()
    {
        Begin();
        ConfigVariables.CoinMultiplierEnabled = true;
        Player.AdsSave.Init();
        HotStreakController.Instance.DbData =
            new() { streakBaseCoinValue = 3, streakLevelStep = 2, streakLevelRewards = [4, 8] };
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Game.EndGame(true);
        // Waits for the button's full size, so that the tap doesn't come while it is still
        // growing.
        Assert.True(Host.RunUntil(() => Watch is { Shown: true, Scale: 1 }));
        // Read before the film, because the expected sum is built from both.
        int before = Coins, streak = Game.levelStats.hotStreakAmount;
        Host.Tap(Watch!);
        Assert.True(Host.RunUntil(() => Theatre == null, 20));
        // The film pays the streak's coins a second time at once and turns the bonus on.
        Assert.Equal((before + streak, true), (Coins, HotStreakController.Instance.BonusAdActivated));
        // The bonus runs by the clock, and after 21 minutes it must be over.
        Now += TimeSpan.FromMinutes(21);
        Assert.False(HotStreakController.Instance.BonusAdActivated);
    }
}
