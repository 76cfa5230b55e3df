using System.Numerics;

public class MapTests : GameTest
{
    private PlayLevelButtonUi PlayButton => App.Root.Find<PlayLevelButtonUi>()!;

    private void OpenMap(int nextLevel, bool isMissionReady = false)
    {
        Player.SetLevelAndChapter(nextLevel, isMissionReady);
        Player.Settings.claimedInstagramFollowReward = true;  // so that no popup asks for it
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
    }

    /// <summary>Waits for the popup, and taps "continue" as soon as that button reacts.</summary>
    private void TapContinue(PopupType popup)
    {
        ZimoButton? Button() => PopupManager.Instance.RetrievePopupBaseByType(popup)?.Find<ZimoButton>("continue");
        bool IsButtonReady() => Button() is { IsVisible: true } && !App.Input.Blocks.Any();
        Assert.True(Host.RunUntil(IsButtonReady, 15), $"{popup} never came");
        Host.Run(.5f);
        Host.Tap(Button()!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(popup), 5), $"{popup} stays");
    }

    [Fact]
    public void The_last_mission_of_a_chapter_pays_once_and_Zimo_sails_on()
    {
        OpenMap(32, isMissionReady: true);
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        int coins = Coins, chaptersPassed = 0;
        App.Listen(GameManager.OnChapterPassed, () => chaptersPassed++);
        Host.Tap(PlayButton);
        Host.Tap(PlayButton);
        // paid at once, so that a player who leaves during the show has it, too
        Assert.Equal((coins + 300, 1), (Coins, chaptersPassed));
        TapContinue(PopupType.MissionCompleted);
        TapContinue(PopupType.Reward);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 30));
        Host.Run(3);
        var map = LevelsController.Instance!;
        Assert.Equal((2, 25), (map.currentChapter!.ChapterNumber, map.Find<Island>()!.Levels));
        Assert.Single(map.All<Island>());
        Assert.Empty(App.Input.Blocks);
        Assert.Equal((coins + 300, 1), (Coins, chaptersPassed));
    }

    [Fact]
    public void The_next_mission_icon_flies_into_the_progress_bar_before_play_goes_on()
    {
        OpenMap(12, isMissionReady: true);
        Host.Tap(PlayButton);
        TapContinue(PopupType.MissionCompleted);
        TapContinue(PopupType.Reward);
        var bar = App.Root.Find<MissionProgressUi>()!;
        bool IsInBar() => bar.Bounds.Contains(bar.Find<PlaceIcon>()!.Center);
        Assert.True(Host.RunUntil(() => !IsInBar(), 3));
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 10));
        Assert.True(IsInBar());
    }

    /// <summary>The harbour lies lower than all other places, so its name is the first to leave the window.</summary>
    [Fact]
    public void The_name_of_a_completed_place_fits_into_a_wide_window()
    {
        App.Resize(1366, 768);
        OpenMap(237, isMissionReady: true);
        Host.Tap(PlayButton);
        Assert.True(Host.RunUntil(() => App.Root.Find<PlaceName>() != null, 8));
        Host.Run(.5f);
        Assert.True(App.Root.Find<PlaceName>()!.Find<Ribbon>()!.Bounds.Bottom < App.ScreenSize.Y);
    }

    [Fact]
    public void The_mission_bar_counts_a_won_level_only_after_the_map_has_appeared()
    {
        OpenMap(40);
        string ReadMissionBar() => App.Root.Find<MissionProgressUi>()!.Find<Label>()!.Text;
        string textBefore = ReadMissionBar();
        Player.SetLevelAndChapter(41, false);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.SceneChangeInProgress));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress));
        Assert.Equal(textBefore, ReadMissionBar());
        Assert.True(Host.RunUntil(() => ReadMissionBar() != textBefore, 2));
    }

    [Fact]
    public void Zimo_looks_out_for_new_islands_after_the_last_place()
    {
        OpenMap(Game.maxLevel + 1, isMissionReady: true);
        Host.Tap(PlayButton);
        Assert.True(Host.RunUntil(
            () => App.Root.Find<MissionCompletedPopup>() is { popuper.IsTransitioning: false }, 15));
        var popup = App.Root.Find<MissionCompletedPopup>()!;
        Assert.True(popup.Find<Ribbon>()!.IsVisible);
        Host.Tap(popup.Find<ZimoButton>("continue")!);
        Assert.NotNull(popup.Find<LookoutPicture>());
        Assert.Null(popup.All<Ribbon>().FirstOrDefault(ribbon => ribbon.IsVisible));
        TapContinue(PopupType.MissionCompleted);
    }

    [Fact]
    public void A_mission_that_is_ready_can_be_solved_from_another_island()
    {
        OpenMap(37, isMissionReady: true);
        LevelsController.Instance!.GoToChapter(1);
        Host.Run(.5f);
        Host.Tap(PlayButton);
        Host.Run(.5f);
        Assert.Equal((2, true), (LevelsController.Instance.currentChapter!.ChapterNumber,
            Player.Chapters.GetChapter(2)!.missions[0].solved));
    }

    [Fact]
    public void The_play_button_shows_the_coin_doubler_while_it_runs()
    {
        Player.AdsSave.Init();
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        OpenMap(40);
        bool ShowsDoubler() =>
            PlayButton.All<Badge>().Any(badge => badge is { IsVisible: true } && badge.Text.StartsWith("x2"));
        Assert.True(ShowsDoubler());
        Now = Player.AdsSave.CoinMultiplierAdData.LastDatePlayed.ToUniversalTime().AddSeconds(1);
        Host.Run(1.5f);
        Assert.False(ShowsDoubler());
    }

    [Fact]
    public void Zimo_comments_correctly_on_finished_current_and_future_places()
    {
        List<string> messages = [];
        App.Listen(SpeechBubbleManager.newBubbleSpawn, (_, text) => messages.Add(text));
        OpenMap(34);
        foreach (int chapter in (int[])[1, 2])
        {
            LevelsController.Instance!.GoToChapter(chapter);
            Host.Run(.5f);
            foreach (var spot in LevelsController.Instance.Find<Island>()!.Spots.Take(3)) spot.OnTap!();
        }
        Host.Tap(App.Root.Find<MissionProgressUi>()!);
        string[] expected =
        [
            CommentAfter(0), CommentAfter(1), CommentAfter(2), Text.Chapters("chapter_2_mission_0_comments"),
            Text.Chapters("next_stop"), Text.Chapters("i_go_later"),
            Text.Chapters("pictures_needed", ("place", "Kennel"), ("count", 3)),
        ];
        Assert.Equal(expected, messages);

        static string CommentAfter(int mission) => Text.Chapters($"chapter_1_mission_{mission}_post_mission_comments");
    }

    /// <summary>
    /// A player who went on playing during Zimo's first words hears the explanation after the next level.
    /// </summary>
    [Theory, InlineData(7, "first_mission", 5), InlineData(8, "pictures_needed", 4)]
    public void Zimo_tells_a_new_player_what_pictures_are_for(int nextLevel, string key, int count)
    {
        List<string> messages = [];
        App.Listen(SpeechBubbleManager.newBubbleSpawn, (_, text) => messages.Add(text));
        OpenMap(nextLevel);
        Assert.True(Host.RunUntil(() => messages.Count > 0, 5));
        Assert.Equal([Text.Chapters(key, ("place", "Rose Arch"), ("count", count))], messages);
    }

    [Fact]
    public void Zimo_stays_silent_while_a_reward_popup_is_open()
    {
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["rewards"] = """[{"type":10,"amount":5}]""" });
        OpenMap(8);
        Host.Run(3);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        Assert.Empty(App.Root.All<SpeechBubble>());
        TapContinue(PopupType.Reward);
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 3));
    }

    /// <summary>A closed page is removed at once. Only a picture of it slides out.</summary>
    [Fact]
    public void Zimo_stays_silent_until_a_closing_page_has_slid_away()
    {
        App.Resize(1440, 900);
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        OpenMap(7);
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        Host.Run(2);
        Host.PaintUntilDone();
        PopupManager.Instance.CloseAllPopups();
        Host.Step(3);
        Assert.NotNull(App.Root.Find<PopupSnapshot>());
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 3));
        Assert.Null(App.Root.Find<PopupSnapshot>());
    }

    /// <summary>The finger was already down when the popup came.</summary>
    [Fact]
    public void Zimo_stays_silent_if_a_popup_opens_while_a_finger_is_down()
    {
        OpenMap(14);
        var spot = App.Root.All<Spot>().First();
        Touch(Phase.Press);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Touch(Phase.Release);
        Assert.Empty(App.Root.All<SpeechBubble>());
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Touch(Phase.Press);
        Touch(Phase.Release);
        Assert.Single(App.Root.All<SpeechBubble>());

        void Touch(Phase phase)
        {
            App.Input.Send(phase, spot.ToScreen(new(0, -60)));
            Host.Step();
        }
    }

    [Fact]
    public void Zimo_stays_silent_while_a_level_is_loading()
    {
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["rewards"] = """[{"type":10,"amount":5}]""" });
        OpenMap(8);
        Host.Run(3);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        PopupManager.Instance.CloseAllPopups();
        Assert.False(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 1));
    }

    [Fact]
    public void A_locked_island_shows_the_level_at_which_it_opens()
    {
        OpenMap(24);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var secondIsland = App.Root.All<ChapterSegment>().Single(segment => segment.chapterNumber == 2);
        string expectedText = Text.Misc("unlocks_at_level_number", ("NUMBER", 32));
        Assert.Contains(secondIsland.All<Label>(), label => label.Text == expectedText);
        Host.Tap(secondIsland.Find<ZimoButton>()!);
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Chapters));
    }

    [Fact]
    public void The_mouse_pointer_is_a_hand_only_over_clickable_things()
    {
        OpenMap(24);
        var bar = App.Root.All<BottomButton>().ToArray();
        // no hand on the map's own button, because the player is there already
        Assert.Equal([true, true, true, false, true, true], bar.Select(IsHandOn));
        Assert.True(bar[^1].IsLocked);  // a click on a locked button tells when it opens
        Assert.False(IsHandOn(App.Root.Find<ProfileImageButtonUi>()!));
        var energy = App.Root.Find<EnergyUiIndicator>()!;
        Assert.False(IsHandOn(energy));
        Wallet.Decrease(Consumable.Energy, 20, "test", "test");
        Assert.True(IsHandOn(energy));

        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        Assert.Equal([true, false], App.Root.All<ChapterSegment>().Where(segment => segment.chapterNumber is 1 or 2)
            .OrderBy(segment => segment.chapterNumber)
            .Select(segment => IsHandOn(segment.Find<ZimoButton>()!)));
        Assert.False(IsHandOn(bar[2]));
    }

    [Theory, InlineData(3, "Opens at level 57"), InlineData(40, null)]
    public void A_click_on_a_distant_island_opens_the_island_list_once_it_is_unlocked(int level, string? tip)
    {
        App.Resize(1440, 900);
        OpenMap(level);
        var island = App.Root.Find<NeighbourIslands>()!.All<Spot>().Last();
        Assert.True(IsHandOn(island));
        Host.Tap(island);
        Host.Run(1);
        Assert.Equal(tip == null, PopupManager.Instance.IsPopupOpened(PopupType.Chapters));
        Assert.Equal(tip, App.Root.Find<ToolTipBubble>()?.Find<Label>()!.Text);
    }

    [Fact]
    public void The_island_list_keeps_its_scroll_position_under_another_popup()
    {
        OpenMap(24);
        var popups = PopupManager.Instance;
        popups.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var list = App.Root.Find<ChaptersPopup>()!.Find<Scroll>()!;
        float scrollPosition = list.NormalizedPosition = .4f;
        popups.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        popups.ClosePopupByType(PopupType.Info);
        Host.Run(2);
        Assert.Equal(scrollPosition, list.NormalizedPosition, .02f);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(960, 1280)]
    [InlineData(958, 1040)]
    [InlineData(1600, 900)]
    [InlineData(1440, 900)]
    public void The_island_list_shows_three_islands_in_every_window_size(int width, int height)
    {
        OpenMap(24);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(1);
        App.Resize(width, height);
        Host.Run(.5f);
        var screen = App.Root.Bounds;
        screen.Inflate(3, 3);  // room for rounding to whole pixels
        Assert.All(App.Root.All<ChapterSegment>().Where(segment => segment.chapterNumber <= 3),
            segment => Assert.True(screen.Contains(segment.Find<Camera>()!.Bounds)));
    }

    [Fact]
    public void The_hand_points_at_the_play_button_after_the_first_quests_were_shown()
    {
        RobotHand.StartLevel(Host, 6);
        Game.EndGame(true);
        Host.Run(2);
        PopupManager.Instance.HideAllPopups();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.False(Host.RunUntil(IsPointedAt, 3));
        Assert.Equal(PopupType.ShowQuests, PopupManager.Instance.TypeInFront);
        CloseMapPopups();
        Assert.True(IsPointedAt());

        bool IsPointedAt() => App.Root.Find<PlayLevelButtonUi>()?.All<Icon>()
            .Any(icon => icon is { IsVisible: true, IconName: "backhand-index-pointing-up" }) == true;
    }

    [Fact]
    public void A_pressed_island_in_the_list_shrinks_only_a_little()
    {
        OpenMap(24);
        App.Resize(1440, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var island = App.Root.All<ChapterSegment>().Single(one => one.chapterNumber == 1).Find<Camera>()!;
        float widthBefore = island.Bounds.Width;
        App.Input.Send(Phase.Press, island.Center);
        Host.Run(.3f);
        Assert.InRange(island.Bounds.Width / widthBefore, .9f, .97f);
    }

    [Theory]
    [InlineData(450, 975)]
    [InlineData(960, 1280)]
    [InlineData(840, 1000)]
    [InlineData(958, 1040)]
    [InlineData(1100, 900)]
    [InlineData(1126, 960)]
    [InlineData(1440, 900)]
    public void Map_controls_overlap_neither_each_other_nor_a_place(int width, int height)
    {
        OpenMap(40);
        App.Resize(width, height);
        Host.Run(.2f);
        Node[] controls =
        [
            App.Root.All<ChapterTitle>().Single(name => name.IsVisible), PlayButton, App.Root.Find<BottomBar>()!,
            App.Root.Find<MissionProgressUi>()!, App.Root.Find<EnergyUiIndicator>()!,
        ];
        var places = App.Root.Find<Island>()!.Spots.Select(place => place.ScreenArea).ToArray();
        Assert.All(controls, tool => Assert.True(App.Root.Bounds.Contains(tool.Bounds), $"{tool} isn't seen whole"));
        for (int i = 0; i < controls.Length; i++)
        {
            var others = controls[(i + 1)..].Select(other => other.Bounds).Concat(places);
            Assert.DoesNotContain(others, controls[i].Bounds.IntersectsWith);
        }
    }

    [Fact]
    public void Popups_wait_until_the_map_has_shown_the_won_level()
    {
        OpenMap(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        PopupQueue.Instance.Show("facebook_like", () => true);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        var island = App.Root.Find<Island>()!;
        Assert.True(Host.RunUntil(() => island.Stones.DoneCount == 24, 3));
        Assert.False(ZimoSceneManager.Instance.SceneChangeInProgress);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike), 3));
    }

    [Fact]
    public void A_new_island_is_seen_before_popups_cover_it()
    {
        OpenMap(24);
        Player.SetLevelAndChapter(40, showUpgradeAnimation: false);
        PopupQueue.Instance.Show("facebook_like", () => true);
        Game.mapState = SelectLevelState.ChapterAnimations;
        var map = LevelsController.Instance!;
        var animation = map.Start(map.SailToNextChapter());
        Assert.True(Host.RunUntil(() => animation.Ended));
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike), 3));
    }

    /// <summary>Zimo already stands there, beside the landmark.</summary>
    [Fact]
    public void Zimo_does_not_move_when_the_last_level_of_an_island_is_won()
    {
        OpenMap(31);
        Player.SetLevelAndChapter(32, showUpgradeAnimation: true);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        var zimo = App.Root.Find<AvatarHelper>()!;
        var positionBefore = zimo.Center;
        Assert.False(Host.RunUntil(() => Vector2.Distance(positionBefore, zimo.Center) > 5, 3));
    }

    /// <summary>The game started with the stored level, so the player hasn't seen the map yet.</summary>
    [Fact]
    public void The_map_also_animates_the_win_of_a_resumed_level()
    {
        Player.SetLevelAndChapter(41, false);
        int scoreBefore = Player.Chapters.GetCurrentMission()!.score;
        SaveSystem.GetData<SnapshotSave>().OverrideRegularSnapshot(
            new() { snapshotUsed = true, currentSnapshotLevel = Game.currentLevel });
        Assert.Equal(Scenes.GameScene, StartUp.Destination());
        Player.AddOrUpdateLevelInfo(41, Player.Chapters.GetCurrentMissionNumber());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        var bar = App.Root.Find<MissionProgressUi>()!;
        Assert.StartsWith($"{scoreBefore} /", bar.Find<Label>()!.Text);
        Assert.True(Host.RunUntil(() => bar.Find<Label>()!.Text.StartsWith($"{scoreBefore + 1} /"), 5));
    }

    [Theory, InlineData(false), InlineData(true), InlineData(true, true)]
    public void An_early_tap_on_play_is_kept_unless_a_popup_leads_elsewhere(
        bool isDue, bool leadsElsewhere = false)
    {
        OpenMap(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        PopupQueue.Instance.Show("facebook_like", () => isDue);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Tap(PlayButton);
        Host.Tap(PlayButton);
        Host.Run(2);
        Assert.Equal(isDue, PopupManager.Instance.IsPopupOpened(PopupType.SocialLike));
        if (leadsElsewhere) PopupQueue.Instance.ClearQueue();
        PopupManager.Instance.ClosePopupByType(PopupType.SocialLike);
        Host.Run(1);
        var openPopups = PopupManager.Instance.popupStack.popupList.Select(popup => popup.type);
        Assert.Equal(leadsElsewhere ? [] : [PopupType.LevelPlay], openPopups);
    }

    [Fact]
    public void Opening_another_popup_cancels_an_early_tap_on_play()
    {
        OpenMap(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Tap(PlayButton);
        Host.Tap(App.Root.Find<SettingsCorner>()!);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void An_early_tap_on_play_does_not_speed_up_the_place_animation()
    {
        OpenMap(24);
        while (!Game.SolveMissionMode)
            Player.AddOrUpdateLevelInfo(Game.currentLevel + 1, Player.Chapters.GetCurrentMissionNumber());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Run(.3f);
        Host.Tap(PlayButton);
        Assert.True(Host.RunUntil(() => App.Input.Blocks.Contains("mission comes alive"), 3));
        Assert.Equal(1, App.TimeScale);
    }

    [Fact]
    public void A_place_pays_once_however_often_it_is_tapped()
    {
        OpenMap(12, isMissionReady: true);
        int missionsPassed = 0;
        Game.Listen(GameManager.OnMissionPassed, () => missionsPassed++);
        var place = LevelsController.Instance!.currentChapter!.GetChapterObjectCurrentMission()!;
        place.SolvePuzzle();
        place.SolvePuzzle();
        Assert.Equal(1, missionsPassed);
    }

    /// <summary>The second tap isn't finished yet when the popup of the first one comes.</summary>
    [Fact]
    public void A_double_tap_on_play_opens_only_one_popup()
    {
        OpenMap(24);
        App.Input.Send(Phase.Press, PlayButton.Center);
        Host.Step();
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
        App.Input.Send(Phase.Release, PlayButton.Center);
        Host.Run(1);
        PopupManager.Instance.popupStack.Front!.Close();
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void Only_the_last_of_several_quickly_tapped_screens_opens()
    {
        OpenMap(60);
        var bar = App.Root.Find<BottomBar>()!;
        foreach (string icon in (string[])["shopping-bags", "world-map", "sunflower", "scroll", "trophy"])
        {
            Host.Tap(bar.All<BottomButton>().Single(button => button.Icon.IconName == icon));
            if (icon == "shopping-bags") Host.Run(1);
        }
        Host.Run(2);
        var openPopups = PopupManager.Instance.popupStack.popupList.Select(popup => popup.type);
        Assert.Equal([PopupType.ShowLeaderboardsStart], openPopups);
    }

    [Fact]
    public void The_bottom_bar_stays_visible_over_screens_opened_from_it()
    {
        OpenMap(60);
        var bar = App.Root.Find<BottomBar>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        Assert.NotEqual(0, bar.Translation.Y);
        PopupManager.Instance.ClosePopupByType(PopupType.Shop);
        Host.Run(1);
        Host.Tap(bar.Find<BottomButton>()!);
        Host.Run(1);
        Assert.Equal((true, 0), (PopupManager.Instance.IsPopupOpened(PopupType.Shop), bar.Translation.Y));
    }

    [Theory, InlineData(.1f), InlineData(.3f)]
    public void Repeated_taps_on_play_do_not_close_the_popup_they_opened(float pause)
    {
        OpenMap(2);
        // this place lies beside the popup's card
        var playCenter = PlayButton.Center;
        List<bool> wasOpen = [];
        for (float time = 0; time < 3; time += pause)
        {
            Host.Click(playCenter);
            Host.Run(pause);
            wasOpen.Add(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
        }
        Assert.DoesNotContain(false, wasOpen);
        Host.Run(1);
        Host.Click(playCenter);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
    }

    [Theory, InlineData("shopping-bags"), InlineData("sunflower"), InlineData("world-map"), InlineData("scroll")]
    public void Screens_opened_from_the_bottom_bar_are_left_by_it_and_have_no_close_button(string icon)
    {
        OpenMap(60);
        Player.DailyPrize.Claim();  // an unclaimed prize would be shown again
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        var popup = OpenScreen();
        Assert.DoesNotContain(popup.All<Button>(), button => button is { Name: "close", IsVisible: true });
        Host.Tap(FindButton("desert-island"));
        Assert.True(Host.RunUntil(() => popup.Ended, 1));
        if (icon == "world-map") return;  // this screen has nothing beside it
        popup = OpenScreen();
        Host.Click(new Vector2(4, App.ScreenSize.Y / 2));
        Assert.True(Host.RunUntil(() => popup.Ended, 1));

        BottomButton FindButton(string icon) =>
            App.Root.All<BottomButton>().Single(button => button.Icon.IconName == icon);

        PopupBase OpenScreen()
        {
            Host.Tap(FindButton(icon));
            Assert.True(Host.RunUntil(() => PopupManager.Instance.popupStack.Front is { canBeClosed: true } open
                && IsReady(open), 20));
            return PopupManager.Instance.popupStack.Front!;
        }
    }

    /// <summary>The clicks hit Zimo, or something painted at the left edge.</summary>
    [Theory]
    [InlineData(PopupType.Shop, false)]
    [InlineData(PopupType.Shop, true)]
    [InlineData(PopupType.DailyPrize, true)]
    [InlineData(PopupType.ShowQuests, false)]
    [InlineData(PopupType.ShowQuests, true)]
    public void Clicks_on_decorations_beside_a_popup_do_not_close_it(PopupType screen, bool isZimo)
    {
        App.Resize(1440, 900);
        OpenMap(60);
        Player.DailyPrize.Claim();
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.ShowPopupNow(screen, BottomButton.FromBar);
        Host.Run(3);
        var popup = PopupManager.Instance.popupStack.Front!;
        Host.Click(isZimo ? popup.Find<Zimo>()!.Center : App.ScreenSize * new Vector2(.03f, .7f));
        Host.Run(1);
        Assert.False(popup.Ended);
        Host.Click(App.ScreenSize * new Vector2(.03f, .02f));  // a click on the sky or on the wall
        Assert.True(Host.RunUntil(() => popup.Ended, 1));
    }

    [Theory, InlineData(8, false), InlineData(17, true)]
    public void The_daily_prize_button_is_hidden_until_it_is_unlocked(int nextLevel, bool isShown)
    {
        OpenMap(nextLevel);
        Assert.Equal(isShown, App.Root.All<BottomButton>().Any(button => button.Icon.IconName == "sunflower"));
    }

    /// <summary>The game may be closed after the level, before the map has come.</summary>
    [Fact]
    public void Introductions_due_after_a_level_stay_due_until_they_were_seen()
    {
        Game.CheckForMapInteraction(ConfigVariables.OnboardingAccountSyncUnlock, isPassed: true);
        Game.CheckForMapInteraction(ConfigVariables.LevelsBeforeAvatars, isPassed: true);
        Assert.Equal((true, true), ReadDueIntroductions());
        Device.Instance.IsOnline = () => false;
        // this only says that there is no network, so the popup stays due
        new InteractionShowAccountSyncPopupLater().Run();
        Assert.Equal((true, true), ReadDueIntroductions());
        new InteractionShowAccountSyncPopupLater().Run();
        Player.Tutorials.Complete(TutorialType.Avatar);
        Assert.Equal((false, false), ReadDueIntroductions());

        (bool Account, bool Avatar) ReadDueIntroductions()
        {
            Host.Step();
            KillAndRestart();
            MapChecks.CheckFeatures();
            return (Game.ContainsMapInteractionType(typeof(InteractionShowAccountSyncPopupLater)),
                Game.ContainsMapInteractionType(typeof(InteractionAvatarTutorial)));
        }
    }

    private sealed class LeadingToLevel : ZimoInteraction
    {
        public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.Info, new InfoParam("ok"),
            onHideCallback: () =>
            {
                PlayLevelButtonUi.PlayNextLevel();
                Game.RunMapInteractionQueue();
            });
    }

    [Fact]
    public void A_popup_can_lead_to_the_next_level_if_the_queued_popups_are_not_due()
    {
        OpenMap(24);
        Game.AddMapInteraction(new LeadingToLevel { priority = 1000 });
        PopupQueue.Instance.Show("facebook_like", () => false);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Info)));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
    }

    [Fact]
    public void The_energy_popup_leads_to_the_level_once_energy_has_come_back()
    {
        Now = DateTime.UtcNow;
        OpenMap(24);
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        Now += TimeSpan.FromMinutes(4);
        Host.Run(1);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
    }

    [Fact]
    public void A_tutorial_on_the_map_comes_before_the_level_popup()
    {
        OpenMap(30);
        Game.AddMapInteraction(new LeadingToLevel { priority = 1000 });
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Info)));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(6);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(App.Root.Find<AvatarTutorial>() is { IsVisible: true });
    }

    /// <summary>This happens when the player has just bought looks on the map.</summary>
    [Fact]
    public void A_waiting_tutorial_starts_when_the_player_taps_play()
    {
        OpenMap(30);
        Assert.True(Host.RunUntil(() => Game.IsPlayersTurn));
        Player.Settings.avatarLessonWaits = true;
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        Host.Tap(PlayButton);
        Host.Run(1);
        Assert.True(App.Root.Find<AvatarTutorial>() is { IsVisible: true });
        Assert.False(Player.Settings.avatarLessonWaits);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    private sealed class LeadingToQuests : ZimoInteraction
    {
        /// <summary>When this popup closes, it opens its event, while the map already runs what waits there.</summary>
        public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.Info, new InfoParam("ok"),
            onHideCallback: () =>
            {
                PopupManager.Instance.ShowPopupNow(PopupType.ShowQuests);
                Game.RunMapInteractionQueue();
            });
    }

    [Fact]
    public void Queued_popups_open_one_at_a_time_and_the_level_popup_opens_once_at_the_end()
    {
        OpenMap(24);
        var popups = PopupManager.Instance;
        Game.AddMapInteraction(new LeadingToQuests { priority = 1000 });
        Game.AddMapInteraction(new LeadingToLevel { priority = 900 });
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        foreach (var next in (PopupType[])[PopupType.Info, PopupType.ShowQuests, PopupType.Info])
        {
            Assert.True(Host.RunUntil(() => popups.GetCurrentPopupType() == next), $"{next} never came");
            Host.Run(1);
            Assert.Equal((1, SelectLevelState.AutoshowPopups), (popups.popupStack.Count, Game.mapState));
            PlayLevelButtonUi.PlayNextLevel();
            popups.ClosePopupByType(next);
        }
        Host.Run(2);
        Assert.Equal([PopupType.LevelPlay], popups.popupStack.popupList.Select(popup => popup.type));
    }

    [Fact]
    public void Leaving_the_map_during_a_mission_animation_loses_and_blocks_nothing()
    {
        OpenMap(12, isMissionReady: true);
        Host.Tap(PlayButton);
        Host.Run(1);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Assert.Empty(App.Input.Blocks);
        Assert.Equal((1, SelectLevelState.Player), (Player.Chapters.GetCurrentMissionNumber(), Game.mapState));
    }

    [Fact]
    public void A_mission_without_a_message_goes_on_to_its_reward()
    {
        OpenMap(12, isMissionReady: true);
        Player.ChapterModelCache[1].missions[0].endMissionMessages.Clear();
        Host.Tap(PlayButton);
        TapContinue(PopupType.Reward);
    }

    [Theory]
    [InlineData(99, 5, 39, 3)]
    [InlineData(0, 5, 31, 0)]
    [InlineData(2, 3, 39, 3)]
    [InlineData(2, 7, 39, 3)]
    public void A_saved_chapter_without_matching_content_is_rebuilt_from_the_level(
        int number, int missions, int passed, int score)
    {
        Player.SetLevelAndChapter(passed + 1, false);
        var chapter = Player.Chapters.currentChapter!;
        chapter.number = number;
        chapter.missions =
            [.. Enumerable.Range(0, missions).Select(i => new MissionState { number = i, maxScore = 5 })];
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(3);
        Assert.Equal((passed, 2, score), (Game.currentLevel, LevelsController.Instance!.currentChapter!.ChapterNumber,
            Player.Chapters.GetCurrentMission()!.score));
    }
}
