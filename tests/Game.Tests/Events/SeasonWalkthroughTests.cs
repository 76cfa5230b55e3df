/// <summary>Goes through whole seasons by touches, with the game's own calendar.</summary>
public sealed class SeasonWalkthroughTests : WorldTestBase
{
    /// <summary>
    /// The controller is looked up anew at each use, so code that follows KillAndRestart reads the
    /// restarted game and not a reference kept from before it.
    /// </summary>
    private static SeasonPassController Pass => EventsManager.Get<SeasonPassController>();
    private static SeasonPassPlayerData Data => Pass.PlayerData;
    private static PopupType PopupInFront => PopupManager.Instance.GetCurrentPopupType();

    private static SeasonalCollectionEventController Sweets => EventsManager.Get<SeasonalCollectionEventController>();

    private void Begin()
    {
        // The value itself is dropped. The property is read before the clock jumps by 30 days, so
        // that the purse has this time to fill and BuyIn can pay from it later.
        _ = World.Shop.AvailableMoney;
        Now += TimeSpan.FromDays(30);  // meanwhile the purse of play money fills
        StartOnMap(level: 60);
        // The walks expect one known popup after the other, so onboarding, the rating request, the
        // daily quests and the hot streak are settled before the map opens with its events.
        Player.Settings.onboardingCompleted = true;
        PopupQueue.Instance.SetCooldown("rate_us");
        Player.DailyQuests.day = 9;
        HotStreakController.Instance.MarkEncountered();
    }

    /// <summary>Opens the map with no events but these.</summary>
    private static void OpenMapWith(params LiveEvent[] liveEvents)
    {
        // Each other event loses its saved run first, if it has one, and then its announced
        // configurations. Only then does UpdateRun look at it, so it finds neither an old run to
        // continue nor a new one to begin.
        foreach (var other in EventsManager.Instance.All.Except(liveEvents))
        {
            if (RecordNames.TypeOf(other.Kind) is { } type && SaveSystem.RecordOf(type) is PlayerEventData record)
                record.ended = true;
            EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [other.Kind] = [] });
            other.UpdateRun();
        }
        // Popups and map interactions that came up so far are dropped before the wanted events are
        // updated. What TryRunNext starts afterwards therefore comes from these events.
        PopupManager.Instance.HideAllPopups();
        Game.ClearMapInteractions();
        foreach (var liveEvent in liveEvents) liveEvent.UpdateRun();
        Game.TryRunNext();
    }

    private void Tap(PopupType popup, string button)
    {
        // Gives null while another popup is in front or a transition still runs, and the wait
        // below goes on. For example, a tap on "play" of LevelPlay waits until the popup before it
        // has gone.
        Button? FindButton() => PopupInFront != popup || PopupManager.TransitionsInProgress > 0 ? null
            : PopupManager.Instance.RetrievePopupBaseByType(popup)?.Find<Button>(button);
        Assert.True(Host.RunUntil(
            () => FindButton() is { IsVisible: true, Scale: > .9f } && !App.Input.BlockReasons.Any(), 30),
            $"{button} on {popup}, but {PopupInFront}");
        // The button is looked up once more after the short pause, since the popup may have
        // changed its content meanwhile. The longer run after the tap gives its consequences time
        // to appear before the caller checks them.
        Host.Run(.3f);
        Host.Tap(FindButton()!);
        Host.Run(2);
    }

    /// <summary>Taps through Zimo's explanations until this popup opens.</summary>
    private void TapThroughLesson(PopupType nextPopup)
    {
        // Gives up after 12 clicks without failing by itself. If the expected popup hasn't come by
        // then, the next Tap on it reports which popup is in front instead.
        for (int words = 0; words < 12 && PopupInFront != nextPopup; words++)
        {
            Host.Run(1.5f);
            Host.Click(new Vector2(540, 300));
        }
    }

    /// <summary>
    /// The level must have been started already, as the wait for its board fails after 30. Ending
    /// the game before the board is ready would skip the normal way into a level.
    /// </summary>
    private void WinLevel()
    {
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay, 30));
        Game.EndGame(true);  // wins the level, whatever obstacles it has
    }

    /// <summary>
    /// The payment card is searched from the root of the app and not in the popup, because it is a
    /// separate element that appears only after the tap on "buy". Needs the purse that Begin has
    /// filled.
    /// </summary>
    private void BuyIn(PopupType popup)
    {
        Tap(popup, "buy");
        Host.Run(.5f);
        Host.Tap(App.Root.Find<PlayMoneyCard>()!.Find<Button>("pay")!);
    }

    /// <summary>
    /// Both tutorials are switched off, as they would stand between the taps. The popups of the map
    /// are hidden too, so that the pass opened by hand is the one that leads to the quests.
    /// </summary>
    [Fact]
    public void The_play_button_in_the_quests_opens_the_level_and_not_the_pass_again()
    {
        Begin();
        Player.Tutorials.Complete(TutorialType.SeasonPass);
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        OpenMapWith(Pass);
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.ShowPopupNow(PopupType.SeasonPass);
        Tap(PopupType.SeasonPass, "quests");
        Tap(PopupType.ShowQuests, "play");
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.LevelPlay, 8), $"{PopupInFront}");
    }

    [Fact]
    public void A_season_can_be_played_by_taps_from_its_first_popup_to_the_next_season()
    {
        Begin();
        OpenMapWith(Pass);
        Player.Tutorials.Complete(TutorialType.TrialCosmetics);

        Tap(PopupType.SeasonPassStart, "continue");
        TapThroughLesson(nextPopup: PopupType.Reward);  // the first points open the first tier
        Tap(PopupType.Reward, "continue");
        // The lesson alone brings these 100 points, and the tier they open is already paid when
        // its reward popup is closed.
        Assert.Equal((100, 1), (Pass.Points, Data.BaseTiersPaid));
        TapThroughLesson(nextPopup: PopupType.SeasonPassPurchase);
        Tap(PopupType.SeasonPassPurchase, "close");
        Tap(PopupType.SeasonPass, "play");
        Assert.True(Player.IsTutorialCompleted(TutorialType.SeasonPass));

        for (int wins = 1; wins <= 2; wins++)
        {
            Tap(PopupType.LevelPlay, "play");
            // Given while the second level is still open, so the next visit to the ladder finds
            // these points and those of the win together.
            if (wins == 2) Pass.GiveDirectCurrency(180, "test", "quests and other levels");
            WinLevel();
            Tap(PopupType.PlayNextLevel, "SeasonPass");  // the season's button beside the result leads to the ladder
            // After the first win the ladder leads straight to the next level. After the second
            // one the number of prizes isn't fixed here: the loop takes each reward popup until
            // none has come for 8.
            if (wins == 1) Tap(PopupType.SeasonPass, "play");
            else while (Host.RunUntil(() => PopupInFront == PopupType.Reward, 8)) Tap(PopupType.Reward, "continue");
        }
        // 100 points from the lesson, 180 given directly and 30 that came with the two wins make
        // 310. They reach the second tier, and nothing is left to pay.
        Assert.Equal((310, 2, 0), (Pass.Points, Data.BaseTiersPaid, Pass.TiersToPay));

        Tap(PopupType.SeasonPass, "pass");
        BuyIn(PopupType.SeasonPassPurchase);
        Tap(PopupType.Reward, "continue");  // the prizes of the pass for tiers that were already reached
        Assert.Equal((true, 2), (Data.SeasonPassPurchased, Data.PremiumTiersPaid));
        Tap(PopupType.Cosmetics, "close");  // one of the prizes can be worn, so the wardrobe has opened
        Tap(PopupType.SeasonPass, "close");
        Host.Tap(App.Root.Find<PlayLevelButtonUi>()!);  // the won levels have also finished a place on the map
        Tap(PopupType.MissionCompleted, "continue");
        Tap(PopupType.Reward, "continue");
        Assert.Contains(App.Root.Find<EnergyUiIndicator>()!.All<Label>(), label => label.Text.EndsWith("/150"));

        // The server's time must follow the clock before the calendar is asked for again, and the
        // map must open after that. Until the goodbye is tapped away, the record keeps the version
        // of the old season.
        int version = Data.version;
        Now += TimeSpan.FromDays(23);
        Player.UpdateServerTime(Now);
        SendRequest(Web.GetLiveEvents());
        OpenMapWith(Pass);
        Assert.Equal((version, EventState.Ending), (Data.version, Pass.State));
        Tap(PopupType.SeasonPassStart, "continue");  // the old season says goodbye, and the next one has already begun
        Tap(PopupType.SeasonPassStart, "close");
        // Points and the bought pass belong to one version only, so the new season starts with 0
        // points and without the pass.
        Assert.Equal((version + 4, 0, false), (Data.version, Pass.Points, Data.SeasonPassPurchased));
        PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
        Tap(PopupType.LevelPlay, "play");
        WinLevel();
        Assert.True(Host.RunUntil(() => Pass.Points > 0, 2));
    }

    /// <summary>
    /// Runs once with a point earned since the last visit and once without, as the ladder has
    /// something new to show only in the first case.
    /// </summary>
    [Theory, InlineData(0), InlineData(1)]
    public void A_season_that_ends_while_its_popup_is_open_says_goodbye_when_it_closes(int newPoints)
    {
        Begin();
        Player.Tutorials.Complete(TutorialType.SeasonPass);
        OpenMapWith(Pass);
        Tap(PopupType.SeasonPassStart, "close");
        // The pass is opened only when the map has come to rest at the player, so no other
        // interaction competes with it.
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 9));
        if (newPoints > 0) Pass.GiveDirectCurrency(newPoints, "test", "test");
        Pass.Open();
        Host.Run(4);
        // The season runs out beneath the open popup. Nothing may replace the popup before the
        // player closes it, and the same tap must then bring the goodbye.
        Now += TimeSpan.FromDays(30);
        Player.UpdateServerTime(Now);
        Tap(PopupType.SeasonPass, "close");
        Assert.Equal((EventState.Ending, PopupType.SeasonPassStart), (Pass.State, PopupInFront));
    }

    [Fact]
    public void A_player_can_collect_sweets_by_taps_until_the_avatar_is_won()
    {
        Begin();
        Player.Tutorials.Complete(TutorialType.SeasonPass);
        OpenMapWith(Sweets);
        Tap(PopupType.SeasonalCollectionEventStart, "continue");
        Tap(PopupType.SeasonalCollectionEvent, "double");
        BuyIn(PopupType.SeasonalCollectionEventDoubleOffer);
        // The purchase is delivered some time after the payment, so its effect is awaited and not
        // read at once.
        Assert.True(Host.RunUntil(() => Sweets.PlayerData.DoubleRewards, 5));
        Tap(PopupType.SeasonalCollectionEvent, "close");
        GiveSweets(30);
        Sweets.Open();
        Host.Run(.7f);
        var popup = App.Root.Find<SeasonalCollectionEventPopup>()!;
        Host.Tap(popup.Find<Button>("info")!);
        Host.Tap(popup.closeButton!);  // while the sweets still fly, this tap only closes the popup
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // The closed show leaves its count somewhere below 30, and the next opening has to carry
        // it on to the full 30. That number also shows that a direct grant isn't doubled, although
        // the offer has been bought.
        Assert.InRange(Sweets.PlayerData.TokensShown, 0, 29);
        Sweets.Open();
        Host.Run(4);
        Assert.Equal(30, Sweets.PlayerData.TokensShown);
        Tap(PopupType.SeasonalCollectionEvent, "close");

        // Brings the total exactly to the target. The game is killed before the jar has opened, so
        // the prize has to come from the saved state.
        GiveSweets(Sweets.EventData!.TokensForReward - 30);
        Host.Run(.1f);
        KillAndRestart();
        StartOnMap();  // the jar opens by itself and shows its prize
        Tap(PopupType.Reward, "continue");
        Tap(PopupType.SeasonalCollectionEvent, "close");
        Assert.Equal((false, true), (Sweets.IsOnMap, Sweets.PlayerData.ended));

        // The reason contains the amount, so calls with different amounts differ in their reason
        // although event and run are the same.
        static void GiveSweets(int sweets) =>
            SeasonalCollectionEventGrantService.TryGrant("race_event", 1, $"test {sweets}", sweets);
    }

    [Fact]
    public void The_last_missing_sweet_opens_the_jar_as_soon_as_no_other_popup_is_open()
    {
        Begin();
        OpenMapWith(Sweets);
        Tap(PopupType.SeasonalCollectionEventStart, "close");
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // One grant of the whole target completes the jar while the settings are open. They must
        // stay in front, and closing them must be enough to bring the jar, without a tap.
        SeasonalCollectionEventGrantService.TryGrant("race_event", 1, "test", Sweets.EventData!.TokensForReward);
        Host.Run(1);
        Assert.Equal(PopupType.Settings, PopupInFront);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.SeasonalCollectionEvent, 3));
    }

    [Fact]
    public void A_row_below_the_sweets_jar_opens_the_event_that_pays_the_sweets()
    {
        Begin();
        Player.Tutorials.Complete(TutorialType.SeasonPass);
        OpenMapWith(Sweets, Pass);
        // Both events may have put their own popups up when the map opened. These are cleared so
        // that the jar is the first popup of the walk.
        PopupManager.Instance.HideAllPopups();
        Game.ClearMapInteractions();
        Sweets.Open();
        // The button of a row bears the name of its source, while the button that leads back from
        // the pass bears the kind of the sweets event.
        Tap(PopupType.SeasonalCollectionEvent, "season_pass");
        Assert.Equal(PopupType.SeasonPass, PopupInFront);
        Tap(PopupType.SeasonPass, "SeasonalCollectionEvent");
        Assert.Equal(PopupType.SeasonalCollectionEvent, PopupInFront);
    }
}
