using System.Numerics;

public class MapTests : GameTest
{
    private PlayLevelButtonUi Play => App.Root.Find<PlayLevelButtonUi>()!;

    private void Visit(int nextLevel, bool ready = false)
    {
        Player.SetLevelAndChapter(nextLevel, ready);
        Player.Settings.claimedInstagramFollowReward = true;       // so that no popup asks for it
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
    }

    /// <summary>Waits for the popup, and taps "continue" as soon as that button reacts.</summary>
    private void Continue(PopupType popup)
    {
        ZimoButton? Button() => PopupManager.Instance.RetrievePopupBaseByType(popup)?.Find<ZimoButton>("continue");
        bool Answers() => Button() is { Shown: true } && !App.Input.Blocks.Any();
        Assert.True(Host.RunUntil(Answers, 15), $"{popup} never came");
        Host.Run(.5f);
        Host.Tap(Button()!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(popup), 5), $"{popup} stays");
    }

    [Fact]
    public void The_last_mission_comes_alive_pays_once_and_Zimo_sails_on()
    {
        Visit(32, ready: true);
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        int coins = Coins, chaptersPassed = 0;
        App.Listen(GameManager.OnChapterPassed, () => chaptersPassed++);
        Host.Tap(Play);
        Host.Tap(Play);
        // paid at once, so that a player who leaves during the show has it, too
        Assert.Equal((coins + 300, 1), (Coins, chaptersPassed));
        Continue(PopupType.MissionCompleted);
        Continue(PopupType.Reward);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 30));
        Host.Run(3);
        var map = LevelsController.Instance!;
        Assert.Equal((2, 25), (map.currentChapter!.ChapterNumber, map.Find<Island>()!.Levels));
        Assert.Single(map.All<Island>());
        Assert.Empty(App.Input.Blocks);
        Assert.Equal((coins + 300, 1), (Coins, chaptersPassed));
    }

    [Fact]
    public void The_next_place_flies_into_the_bar_before_the_map_goes_on()
    {
        Visit(12, ready: true);
        Host.Tap(Play);
        Continue(PopupType.MissionCompleted);
        Continue(PopupType.Reward);
        var bar = App.Root.Find<MissionProgressUi>()!;
        bool IsInBar() => bar.Bounds.Contains(bar.Find<PlaceIcon>()!.Center);
        Assert.True(Host.RunUntil(() => !IsInBar(), 3));
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 10));
        Assert.True(IsInBar());
    }

    /// <summary>The harbour lies lower than all other places, so its name is the first to leave the window.</summary>
    [Fact]
    public void In_a_wide_window_the_name_of_a_place_that_comes_alive_is_seen_whole()
    {
        App.Resize(1366, 768);
        Visit(237, ready: true);
        Host.Tap(Play);
        Assert.True(Host.RunUntil(() => App.Root.Find<PlaceName>() != null, 8));
        Host.Run(.5f);
        Assert.True(App.Root.Find<PlaceName>()!.Find<Ribbon>()!.Bounds.Bottom < App.Extent.Y);
    }

    [Fact]
    public void A_won_level_is_counted_in_the_bar_before_the_players_eyes()
    {
        Visit(40);
        string Told() => App.Root.Find<MissionProgressUi>()!.Find<Label>()!.Text;
        string before = Told();
        Player.SetLevelAndChapter(41, false);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.SceneChangeInProgress));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress));
        Assert.Equal(before, Told());
        Assert.True(Host.RunUntil(() => Told() != before, 2));
    }

    [Fact]
    public void After_the_last_place_Zimo_looks_out_for_new_islands()
    {
        Visit(Game.maxLevel + 1, ready: true);
        Host.Tap(Play);
        Assert.True(Host.RunUntil(() => App.Root.Find<MissionCompletedPopup>() is { popuper.IsTransitioning: false }, 15));
        var popup = App.Root.Find<MissionCompletedPopup>()!;
        Assert.True(popup.Find<Ribbon>()!.Shown);
        Host.Tap(popup.Find<ZimoButton>("continue")!);
        Assert.NotNull(popup.Find<LookoutPicture>());
        Assert.Null(popup.All<Ribbon>().FirstOrDefault(ribbon => ribbon.Shown));
        Continue(PopupType.MissionCompleted);
    }

    [Fact]
    public void A_mission_that_is_ready_can_be_solved_from_another_island()
    {
        Visit(37, ready: true);
        LevelsController.Instance!.GoToChapter(1);
        Host.Run(.5f);
        Host.Tap(Play);
        Host.Run(.5f);
        Assert.Equal((2, true), (LevelsController.Instance.currentChapter!.ChapterNumber,
            Player.Chapters.GetChapter(2)!.missions[0].solved));
    }

    [Fact]
    public void The_play_button_says_for_how_long_levels_pay_more()
    {
        Player.AdsSave.Init();
        Player.AdsSave.CoinMultiplierAdData.StartMultiplier();
        Visit(40);
        bool SaysMore() => Play.All<Badge>().Any(badge => badge is { Shown: true } && badge.Text.StartsWith("x2"));
        Assert.True(SaysMore());
        Now = Player.AdsSave.CoinMultiplierAdData.LastDatePlayed.ToUniversalTime().AddSeconds(1);
        Host.Run(1.5f);
        Assert.False(SaysMore());
    }

    [Fact]
    public void Zimo_knows_which_places_are_finished()
    {
        List<string> said = [];
        App.Listen(SpeechBubbleManager.newBubbleSpawn, (_, text) => said.Add(text));
        Visit(34);
        foreach (int chapter in (int[])[1, 2])
        {
            LevelsController.Instance!.GoToChapter(chapter);
            Host.Run(.5f);
            foreach (var spot in LevelsController.Instance.Find<Island>()!.Spots.Take(3)) spot.OnTap!();
        }
        Host.Tap(App.Root.Find<MissionProgressUi>()!);
        string[] expected = [Past(0), Past(1), Past(2), Text.Chapters("chapter_2_mission_0_comments"),
            Text.Chapters("next_stop"), Text.Chapters("i_go_later"),
            Text.Chapters("pictures_needed", ("place", "Kennel"), ("count", 3))];
        Assert.Equal(expected, said);

        static string Past(int mission) => Text.Chapters($"chapter_1_mission_{mission}_post_mission_comments");
    }

    /// <summary>
    /// A player who went on playing during Zimo's first words hears the explanation after the next level.
    /// </summary>
    [Theory, InlineData(7, "first_mission", 5), InlineData(8, "pictures_needed", 4)]
    public void Zimo_tells_a_new_player_what_pictures_are_for(int nextLevel, string key, int count)
    {
        List<string> said = [];
        App.Listen(SpeechBubbleManager.newBubbleSpawn, (_, text) => said.Add(text));
        Visit(nextLevel);
        Assert.True(Host.RunUntil(() => said.Count > 0, 5));
        Assert.Equal([Text.Chapters(key, ("place", "Rose Arch"), ("count", count))], said);
    }

    [Fact]
    public void Zimo_says_nothing_over_a_gift_that_waits_on_the_map()
    {
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["rewards"] = """[{"type":10,"amount":5}]""" });
        Visit(8);
        Host.Run(3);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        Assert.Empty(App.Root.All<SpeechBubble>());
        Continue(PopupType.Reward);
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 3));
    }

    /// <summary>A closed page is removed at once. Only a picture of it slides out.</summary>
    [Fact]
    public void Zimo_says_nothing_over_a_page_that_still_slides_away()
    {
        App.Resize(1440, 900);
        Game.AddMapInteraction(new InteractionShowDailyQuestsLater());
        Visit(7);
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        Host.Run(2);
        Host.PaintAll();
        PopupManager.Instance.CloseAllPopups();
        Host.Step(3);
        Assert.NotNull(App.Root.Find<PopupTrace>());
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 3));
        Assert.Null(App.Root.Find<PopupTrace>());
    }

    /// <summary>The finger was already down when the popup came.</summary>
    [Fact]
    public void Zimo_says_nothing_over_a_popup_that_has_come_beneath_a_finger()
    {
        Visit(14);
        var place = App.Root.All<Spot>().First();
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
            App.Input.Send(phase, place.ToScreen(new(0, -60)));
            Host.Step();
        }
    }

    [Fact]
    public void Zimo_says_nothing_to_who_is_on_their_way_to_a_level()
    {
        Game.SetSupportToolChanges(new Dictionary<string, string> { ["rewards"] = """[{"type":10,"amount":5}]""" });
        Visit(8);
        Host.Run(3);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        PopupManager.Instance.CloseAllPopups();
        Assert.False(Host.RunUntil(() => App.Root.Find<SpeechBubble>() != null, 1));
    }

    [Fact]
    public void An_island_that_is_still_locked_tells_when_it_opens()
    {
        Visit(24);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var next = App.Root.All<ChapterSegment>().Single(one => one.chapterNumber == 2);
        string opens = Text.Misc("unlocks_at_level_number", ("NUMBER", 32));
        Assert.Contains(next.All<Label>(), label => label.Text == opens);
        Host.Tap(next.Find<ZimoButton>()!);
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Chapters));
    }

    [Fact]
    public void The_mouse_shows_a_hand_only_where_a_click_has_an_answer()
    {
        Visit(24);
        var bar = App.Root.All<BottomButton>().ToArray();
        // no hand on the map's own button, because the player is there already
        Assert.Equal([true, true, true, false, true, true], bar.Select(IsHandOn));
        Assert.True(bar[^1].IsLocked);  // a click on a locked button tells when it opens
        Assert.False(IsHandOn(App.Root.Find<ProfileImageButtonUi>()!));
        var energy = App.Root.Find<EnergyUiIndicator>()!;
        Assert.False(IsHandOn(energy));
        Player.Currencies.Decrease(Consumable.Energy, 20, "test", "test");
        Assert.True(IsHandOn(energy));

        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        Assert.Equal([true, false], App.Root.All<ChapterSegment>().Where(one => one.chapterNumber is 1 or 2)
            .OrderBy(one => one.chapterNumber).Select(one => IsHandOn(one.Find<ZimoButton>()!)));
        Assert.False(IsHandOn(bar[2]));
    }

    [Theory, InlineData(3, "Opens at level 57"), InlineData(40, null)]
    public void An_island_out_at_sea_leads_to_the_list_of_islands_once_that_is_open(int level, string? tip)
    {
        App.Resize(1440, 900);
        Visit(level);
        var island = App.Root.Find<Neighbours>()!.All<Spot>().Last();
        Assert.True(IsHandOn(island));
        Host.Tap(island);
        Host.Run(1);
        Assert.Equal((tip == null, tip),
            (PopupManager.Instance.IsPopupOpened(PopupType.Chapters), App.Root.Find<ToolTipBubble>()?.Find<Label>()!.Text));
    }

    [Fact]
    public void The_list_of_islands_stays_where_one_was_when_another_popup_comes_and_goes()
    {
        Visit(24);
        var popups = PopupManager.Instance;
        popups.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var list = App.Root.Find<ChaptersPopup>()!.Find<Scroll>()!;
        float at = list.Position = .4f;
        popups.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        popups.ClosePopupByType(PopupType.Info);
        Host.Run(2);
        Assert.Equal(at, list.Position, .02f);
    }

    [Theory]
    [InlineData(720, 1280)]
    [InlineData(960, 1280)]
    [InlineData(958, 1040)]
    [InlineData(1600, 900)]
    [InlineData(1440, 900)]
    public void Three_islands_are_seen_in_every_window_also_in_one_that_has_just_grown(int width, int height)
    {
        Visit(24);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(1);
        App.Resize(width, height);
        Host.Run(.5f);
        var screen = App.Root.Bounds;
        screen.Inflate(3, 3);                                   // room for rounding to whole pixels
        Assert.All(App.Root.All<ChapterSegment>().Where(one => one.chapterNumber <= 3),
            one => Assert.True(screen.Contains(one.Find<Camera>()!.Bounds)));
    }

    [Fact]
    public void The_hand_points_at_the_next_level_when_the_first_quests_have_been_seen()
    {
        RobotHand.Play(Host, 6);
        Game.EndGame(true);
        Host.Run(2);
        PopupManager.Instance.HideAllPopups();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Assert.False(Host.RunUntil(IsPointedAt, 3));
        Assert.Equal(PopupType.ShowQuests, PopupManager.Instance.TypeInFront);
        CloseWhatWaits();
        Assert.True(IsPointedAt());

        bool IsPointedAt() => App.Root.Find<PlayLevelButtonUi>()?.All<Icon>()
            .Any(icon => icon is { Shown: true, Picture: "backhand-index-pointing-up" }) == true;
    }

    [Fact]
    public void An_island_of_the_list_dips_only_a_little_beneath_the_finger()
    {
        Visit(24);
        App.Resize(1440, 900);
        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        var island = App.Root.All<ChapterSegment>().Single(one => one.chapterNumber == 1).Find<Camera>()!;
        float wide = island.Bounds.Width;
        App.Input.Send(Phase.Press, island.Center);
        Host.Run(.3f);
        Assert.InRange(island.Bounds.Width / wide, .9f, .97f);
    }

    [Theory]
    [InlineData(450, 975)]
    [InlineData(960, 1280)]
    [InlineData(840, 1000)]
    [InlineData(958, 1040)]
    [InlineData(1100, 900)]
    [InlineData(1126, 960)]
    [InlineData(1440, 900)]
    public void Name_way_on_and_doors_cover_neither_each_other_nor_a_place(int width, int height)
    {
        Visit(40);
        App.Resize(width, height);
        Host.Run(.2f);
        Node[] tools = [App.Root.All<ChapterTitle>().Single(name => name.Shown), Play, App.Root.Find<BottomBar>()!,
            App.Root.Find<MissionProgressUi>()!, App.Root.Find<EnergyUiIndicator>()!];
        var places = App.Root.Find<Island>()!.Spots.Select(place => place.Seen).ToArray();
        Assert.All(tools, tool => Assert.True(App.Root.Bounds.Contains(tool.Bounds), $"{tool} isn't seen whole"));
        for (int i = 0; i < tools.Length; i++)
        {
            var others = tools[(i + 1)..].Select(other => other.Bounds).Concat(places);
            Assert.DoesNotContain(others, tools[i].Bounds.IntersectsWith);
        }
    }

    [Fact]
    public void A_won_level_arrives_when_the_map_is_seen_and_popups_wait_for_it()
    {
        Visit(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        PopupQueue.Instance.Show("facebook_like", () => true);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        var island = App.Root.Find<Island>()!;
        Assert.True(Host.RunUntil(() => island.Stones.Done == 24, 3));
        Assert.False(ZimoSceneManager.Instance.SceneChangeInProgress);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike), 3));
    }

    [Fact]
    public void A_new_island_is_seen_before_popups_cover_it()
    {
        Visit(24);
        Player.SetLevelAndChapter(40, showUpgradeAnimation: false);
        PopupQueue.Instance.Show("facebook_like", () => true);
        Game.mapState = SelectLevelState.ChapterAnimations;
        var map = LevelsController.Instance!;
        var sail = map.Start(map.SailToNextChapter());
        Assert.True(Host.RunUntil(() => sail.Ended));
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike), 3));
    }

    /// <summary>Zimo already stands there, beside the landmark.</summary>
    [Fact]
    public void Zimo_stays_where_it_stands_when_the_last_level_of_an_island_arrives()
    {
        Visit(31);
        Player.SetLevelAndChapter(32, showUpgradeAnimation: true);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        var zimo = App.Root.Find<AvatarHelper>()!;
        var before = zimo.Center;
        Assert.False(Host.RunUntil(() => Vector2.Distance(before, zimo.Center) > 5, 3));
    }

    /// <summary>The game started with the stored level, so the player hasn't seen the map yet.</summary>
    [Fact]
    public void What_a_level_wins_that_was_gone_on_with_arrives_as_well()
    {
        Player.SetLevelAndChapter(41, false);
        int before = Player.Chapters.GetCurrentMission()!.score;
        SaveSystem.GetData<SnapshotSave>().OverrideRegularSnapshot(
            new() { snapshotUsed = true, currentSnapshotLevel = Game.currentLevel });
        Assert.Equal(Scenes.GameScene, StartUp.Destination());
        Player.AddOrUpdateLevelInfo(41, Player.Chapters.GetCurrentMissionNumber());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        var bar = App.Root.Find<MissionProgressUi>()!;
        Assert.StartsWith($"{before} /", bar.Find<Label>()!.Text);
        Assert.True(Host.RunUntil(() => bar.Find<Label>()!.Text.StartsWith($"{before + 1} /"), 5));
    }

    [Theory, InlineData(false), InlineData(true), InlineData(true, true)]
    public void A_tap_on_play_while_the_map_arrives_holds_unless_a_popup_leads_elsewhere(
        bool isDue, bool leadsElsewhere = false)
    {
        Visit(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        PopupQueue.Instance.Show("facebook_like", () => isDue);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Tap(Play);
        Host.Tap(Play);
        Host.Run(2);
        Assert.Equal(isDue, PopupManager.Instance.IsPopupOpened(PopupType.SocialLike));
        if (leadsElsewhere) PopupQueue.Instance.ClearQueue();
        PopupManager.Instance.ClosePopupByType(PopupType.SocialLike);
        Host.Run(1);
        var open = PopupManager.Instance.popupStack.popupList.Select(popup => popup.type);
        Assert.Equal(leadsElsewhere ? [] : [PopupType.LevelPlay], open);
    }

    [Fact]
    public void Who_opens_something_else_while_the_map_arrives_is_offered_no_level_afterwards()
    {
        Visit(24);
        Player.AddOrUpdateLevelInfo(24, Player.Chapters.GetCurrentMissionNumber());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Tap(Play);
        Host.Tap(App.Root.Find<SettingsCorner>()!);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void A_place_that_is_asked_for_while_the_map_arrives_does_not_come_alive_in_a_hurry()
    {
        Visit(24);
        while (!Game.SolveMissionMode)
            Player.AddOrUpdateLevelInfo(Game.currentLevel + 1, Player.Chapters.GetCurrentMissionNumber());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => LevelsController.Instance?.currentChapter is { IsArriving: true }, 3));
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Host.Run(.3f);
        Host.Tap(Play);
        Assert.True(Host.RunUntil(() => App.Input.Blocks.Contains("mission comes alive"), 3));
        Assert.Equal(1, App.TimeScale);
    }

    [Fact]
    public void A_place_pays_once_however_often_it_is_tapped()
    {
        Visit(12, ready: true);
        int passed = 0;
        Game.Listen(GameManager.OnMissionPassed, () => passed++);
        var place = LevelsController.Instance!.currentChapter!.GetChapterObjectCurrentMission()!;
        place.SolvePuzzle();
        place.SolvePuzzle();
        Assert.Equal(1, passed);
    }

    /// <summary>The second tap isn't finished yet when the popup of the first one comes.</summary>
    [Fact]
    public void Who_taps_play_twice_closes_one_popup()
    {
        Visit(24);
        App.Input.Send(Phase.Press, Play.Center);
        Host.Step();
        PlayLevelButtonUi.TriggerCurrentFlow.Raise();
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
        App.Input.Send(Phase.Release, Play.Center);
        Host.Run(1);
        PopupManager.Instance.popupStack.Front!.Close();
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void Of_the_screens_that_are_asked_for_in_haste_the_last_one_opens()
    {
        Visit(60);
        var bar = App.Root.Find<BottomBar>()!;
        foreach (string icon in (string[])["shopping-bags", "world-map", "sunflower", "scroll", "trophy"])
        {
            Host.Tap(bar.All<BottomButton>().Single(button => button.Icon.Picture == icon));
            if (icon == "shopping-bags") Host.Run(1);
        }
        Host.Run(2);
        var open = PopupManager.Instance.popupStack.popupList.Select(popup => popup.type);
        Assert.Equal([PopupType.ShowLeaderboardsStart], open);
    }

    [Fact]
    public void The_bar_stays_over_the_screens_to_which_it_has_led()
    {
        Visit(60);
        var bar = App.Root.Find<BottomBar>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.Shop);
        Host.Run(1);
        Assert.NotEqual(0, bar.Shift.Y);
        PopupManager.Instance.ClosePopupByType(PopupType.Shop);
        Host.Run(1);
        Host.Tap(bar.Find<BottomButton>()!);
        Host.Run(1);
        Assert.Equal((true, 0), (PopupManager.Instance.IsPopupOpened(PopupType.Shop), bar.Shift.Y));
    }

    [Theory, InlineData(.1f), InlineData(.3f)]
    public void Who_taps_the_button_again_and_again_keeps_the_popup_that_it_opens(float pause)
    {
        Visit(2);
        var place = Play.Center;                                            // this place lies beside the popup's card
        List<bool> seen = [];
        for (float time = 0; time < 3; time += pause)
        {
            Host.Drag(place);
            Host.Run(pause);
            seen.Add(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
        }
        Assert.DoesNotContain(false, seen);
        Host.Run(1);
        Host.Drag(place);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
    }

    [Theory, InlineData("shopping-bags"), InlineData("sunflower"), InlineData("world-map"), InlineData("scroll")]
    public void From_a_screen_to_which_the_bar_has_led_it_leads_away_again_so_there_is_no_cross(string icon)
    {
        Visit(60);
        Player.DailyPrize.Claim();                                          // an unclaimed prize would be shown again
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        var screen = Open();
        Assert.DoesNotContain(screen.All<Button>(), button => button is { Name: "close", Shown: true });
        Host.Tap(Door("desert-island"));
        Assert.True(Host.RunUntil(() => screen.Ended, 1));
        if (icon == "world-map") return;                                    // this screen has nothing beside it
        screen = Open();
        Host.Drag(new Vector2(4, App.Extent.Y / 2));
        Assert.True(Host.RunUntil(() => screen.Ended, 1));

        BottomButton Door(string icon) => App.Root.All<BottomButton>().Single(button => button.Icon.Picture == icon);

        PopupBase Open()
        {
            Host.Tap(Door(icon));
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
    public void In_a_wide_window_a_click_on_what_stands_beside_the_card_does_not_close_it(PopupType screen, bool isZimo)
    {
        App.Resize(1440, 900);
        Visit(60);
        Player.DailyPrize.Claim();
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.ShowPopupNow(screen, BottomButton.FromHere);
        Host.Run(3);
        var popup = PopupManager.Instance.popupStack.Front!;
        Host.Drag(isZimo ? popup.Find<Zimo>()!.Center : App.Extent * new Vector2(.03f, .7f));
        Host.Run(1);
        Assert.False(popup.Ended);
        Host.Drag(App.Extent * new Vector2(.03f, .02f));                    // a click on the sky or on the wall
        Assert.True(Host.RunUntil(() => popup.Ended, 1));
    }

    [Theory, InlineData(8, false), InlineData(17, true)]
    public void Nobody_sees_the_daily_prize_before_it_is_unlocked(int nextLevel, bool isThere)
    {
        Visit(nextLevel);
        Assert.Equal(isThere, App.Root.All<BottomButton>().Any(button => button.Icon.Picture == "sunflower"));
    }

    /// <summary>The game may be closed after the level, before the map has come.</summary>
    [Fact]
    public void What_comes_after_one_level_is_due_until_it_was_seen()
    {
        Game.CheckForMapInteraction(ConfigVariables.OnboardingAccountSyncUnlock, isPassed: true);
        Game.CheckForMapInteraction(ConfigVariables.LevelsBeforeAvatars, isPassed: true);
        Assert.Equal((true, true), Due());
        Device.Instance.IsOnline = () => false;
        // this only says that there is no network, so the popup stays due
        new InteractionShowAccountSyncPopupLater().Run();
        Assert.Equal((true, true), Due());
        new InteractionShowAccountSyncPopupLater().Run();
        Player.Tutorials.Complete(TutorialType.Avatar);
        Assert.Equal((false, false), Due());

        (bool Account, bool Looks) Due()
        {
            Host.Step();
            KillAndStart();
            MapChecks.CheckFeatures();
            return (Game.ContainsMapInteractionType(typeof(InteractionShowAccountSyncPopupLater)),
                Game.ContainsMapInteractionType(typeof(InteractionAvatarTutorial)));
        }
    }

    private sealed class Question : ZimoInteraction
    {
        public override void Run() => PopupManager.Instance.ShowPopupLater(PopupType.Info, new InfoParam("ok"),
            onHideCallback: () =>
            {
                PlayLevelButtonUi.PlayOn();
                Game.RunMapInteractionQueue();
            });
    }

    [Fact]
    public void A_popup_leads_to_the_next_level_when_what_waits_behind_it_is_needless()
    {
        Visit(24);
        Game.AddMapInteraction(new Question { priority = 1000 });
        PopupQueue.Instance.Show("facebook_like", () => false);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Info)));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
    }

    [Fact]
    public void Who_has_waited_for_energy_is_led_past_all_prices_to_the_level()
    {
        Now = DateTime.UtcNow;
        Visit(24);
        Wallet.Decrease(Consumable.Energy, 86, "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.NoEnergy);
        Host.Run(1);
        Now += TimeSpan.FromMinutes(4);
        Host.Run(1);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay), 2));
    }

    [Fact]
    public void A_lesson_on_the_map_is_not_covered_by_the_level_that_a_popup_leads_to()
    {
        Visit(30);
        Game.AddMapInteraction(new Question { priority = 1000 });
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.Info)));
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        Host.Run(6);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(App.Root.Find<AvatarLesson>() is { Shown: true });
    }

    /// <summary>This happens when the player has just bought looks on the map.</summary>
    [Fact]
    public void A_lesson_that_waits_comes_in_place_of_the_next_level()
    {
        Visit(30);
        Assert.True(Host.RunUntil(() => Game.IsPlayersTurn));
        Player.Settings.avatarLessonWaits = true;
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        Host.Tap(Play);
        Host.Run(1);
        Assert.True(App.Root.Find<AvatarLesson>() is { Shown: true });
        Assert.False(Player.Settings.avatarLessonWaits);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    private sealed class Introduction : ZimoInteraction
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
    public void What_a_popup_leads_to_is_closed_before_the_next_is_chosen_and_who_wants_to_play_twice_plays_once()
    {
        Visit(24);
        var popups = PopupManager.Instance;
        Game.AddMapInteraction(new Introduction { priority = 1000 });
        Game.AddMapInteraction(new Question { priority = 900 });
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        foreach (var next in (PopupType[])[PopupType.Info, PopupType.ShowQuests, PopupType.Info])
        {
            Assert.True(Host.RunUntil(() => popups.GetCurrentPopupType() == next), $"{next} never came");
            Host.Run(1);
            Assert.Equal((1, SelectLevelState.AutoshowPopups), (popups.popupStack.Count, Game.mapState));
            PlayLevelButtonUi.PlayOn();
            popups.ClosePopupByType(next);
        }
        Host.Run(2);
        Assert.Equal([PopupType.LevelPlay], popups.popupStack.popupList.Select(popup => popup.type));
    }

    [Fact]
    public void Leaving_in_the_middle_of_the_show_loses_nothing_and_blocks_nothing()
    {
        Visit(12, ready: true);
        Host.Tap(Play);
        Host.Run(1);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Assert.Empty(App.Input.Blocks);
        Assert.Equal((1, SelectLevelState.Player), (Player.Chapters.GetCurrentMissionNumber(), Game.mapState));
    }

    [Fact]
    public void A_mission_without_a_message_goes_on_to_its_reward()
    {
        Visit(12, ready: true);
        Player.ChapterModelCache[1].missions[0].endMissionMessages.Clear();
        Host.Tap(Play);
        Continue(PopupType.Reward);
    }

    [Theory]
    [InlineData(99, 5, 39, 3)]
    [InlineData(0, 5, 31, 0)]
    [InlineData(2, 3, 39, 3)]
    [InlineData(2, 7, 39, 3)]
    public void A_chapter_for_which_there_is_no_content_begins_anew_at_the_players_level(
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
