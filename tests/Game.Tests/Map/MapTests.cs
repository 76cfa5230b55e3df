/// <summary>The map with its places and missions.</summary>
public sealed class MapTests : MapTestBase
{
    [Fact]
    public void The_last_mission_of_a_chapter_pays_once_and_Zimo_sails_on()
    {
        // With 31 levels won the next one belongs to chapter 2, as the rebuilt chapter at the end
        // of this class shows. The ready mission keeps the map on chapter 1 until its last place
        // has come alive.
        OpenMap(32, isMissionReady: true);
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        int coins = Coins, chaptersPassed = 0;
        App.Listen(GameManager.OnChapterPassed, () => chaptersPassed++);
        Host.Tap(PlayButton);
        // The second tap hits a mission that is already being solved. It must add neither another
        // 300 coins nor a second signal.
        Host.Tap(PlayButton);
        // paid at once, so that a player who leaves during the show has it, too
        Assert.Equal((coins + 300, 1), (Coins, chaptersPassed));
        TapContinue(PopupType.MissionCompleted);
        TapContinue(PopupType.Reward);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 30));
        // The extra seconds give a late payment or an input block that was left behind the time to
        // show up in the checks below.
        Host.Run(3);
        var map = LevelsController.Instance!;
        // Number and island are compared together, so a new chapter number over the old island
        // would fail.
        Assert.Equal((2, 25), (map.currentChapter!.ChapterNumber, map.Find<Island>()!.Levels));
        Assert.Single(map.All<Island>());
        Assert.Empty(App.Input.BlockReasons);
        // These are the same values as right after the taps, so neither the popups nor the voyage
        // paid again.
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
        // The centre of the icon decides, so the icon counts as outside once its middle has left
        // the bar, even if its edge still touches it.
        bool IsInBar() => bar.Bounds.Contains(bar.Find<PlaceIcon>()!.Center);
        // The icon has to be seen outside first. Without this wait, an icon that sat in the bar
        // from the start would pass the last check without any flight.
        Assert.True(Host.RunUntil(() => !IsInBar(), 3));
        Assert.Equal(SelectLevelState.ChapterAnimations, Game.mapState);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 10));
        Assert.True(IsInBar());
    }

    [Fact]
    public void The_play_button_stays_away_between_a_place_and_a_popup_that_is_due()
    {
        OpenMap(12, isMissionReady: true);
        // The condition returns true whenever it is asked, so this popup is due as soon as the map
        // lets popups come.
        PopupQueue.Instance.Show("facebook_like", () => true);
        Host.Tap(PlayButton);
        TapContinue(PopupType.MissionCompleted);
        TapContinue(PopupType.Reward);
        // The button hides below the lower edge of the screen. It counts as seen once its top
        // rises above that edge.
        bool IsPlayButtonSeen() => PlayButton.Bounds.Top < App.ScreenSize.Y;
        bool IsNextPopupOpen() => PopupManager.Instance.IsPopupOpened(PopupType.SocialLike);
        // The wait ends with whichever comes first, and the next line tells which it was. If
        // neither comes within the time, the test fails here.
        Assert.True(Host.RunUntil(() => IsNextPopupOpen() || IsPlayButtonSeen(), 5));
        Assert.False(IsPlayButtonSeen());
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Host.RunUntil(IsPlayButtonSeen, 3));
    }

    /// <summary>The harbour lies lower than all other places, so its name is the first to leave the window.</summary>
    [Fact]
    public void The_name_of_a_completed_place_fits_into_a_wide_window()
    {
        App.Resize(1366, 768);
        // The mission that is ready at this level is the harbour, the worst case for a window that
        // is only 768 high.
        OpenMap(237, isMissionReady: true);
        Host.Tap(PlayButton);
        Assert.True(Host.RunUntil(() => App.Root.Find<PlaceName>() != null, 8));
        Host.Run(.5f);
        // Y grows downwards, so the ribbon is whole only if its bottom is smaller than the height
        // of the screen.
        Assert.True(App.Root.Find<PlaceName>()!.Find<Ribbon>()!.Bounds.Bottom < App.ScreenSize.Y);
    }

    [Fact]
    public void The_mission_bar_counts_a_won_level_only_after_the_map_has_appeared()
    {
        OpenMap(40);
        string ReadMissionBar() => App.Root.Find<MissionProgressUi>()!.Find<Label>()!.Text;
        string textBefore = ReadMissionBar();
        // The progress is raised while the old map is still open. The new map therefore finds the
        // higher number already stored and has to show the old one on purpose.
        Player.SetLevelAndChapter(41, false);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        // The change has to be seen running before its end is awaited. Otherwise the next wait
        // could succeed at once, before the change has begun.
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
        // The pattern is false both while there is no popup and while it still moves, so the tap
        // below meets a button that stands still.
        Assert.True(Host.RunUntil(
            () => App.Root.Find<MissionCompletedPopup>() is { popuper.IsTransitioning: false }, 15));
        var popup = App.Root.Find<MissionCompletedPopup>()!;
        Assert.True(popup.Find<Ribbon>()!.IsVisible);
        // This first "continue" doesn't close the popup but turns it to the lookout picture. The
        // second one, in TapContinue, closes it.
        Host.Tap(popup.Find<ZimoButton>("continue")!);
        Assert.NotNull(popup.Find<LookoutPicture>());
        // A hidden ribbon may stay in the tree, so visibility is checked and not existence.
        Assert.Null(popup.All<Ribbon>().FirstOrDefault(ribbon => ribbon.IsVisible));
        TapContinue(PopupType.MissionCompleted);
    }

    [Fact]
    public void A_mission_that_is_ready_can_be_solved_from_another_island()
    {
        // Chapter 1 takes 31 levels. The 36 won here are five more, which completes mission 0 of
        // chapter 2.
        OpenMap(37, isMissionReady: true);
        LevelsController.Instance!.GoToChapter(1);
        Host.Run(.5f);
        Host.Tap(PlayButton);
        Host.Run(.5f);
        // One tap has to do both: lead back from island 1 to island 2, and solve the mission
        // there.
        Assert.Equal((2, true), (LevelsController.Instance.currentChapter!.ChapterNumber,
            Player.Chapters.GetChapter(2)!.missions[0].solved));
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
        // The same indicator is asked before and after energy is spent, so it has to become
        // clickable without the map being loaded again.
        Wallet.Decrease(Consumable.Energy, 20, "test", "test");
        Assert.True(IsHandOn(energy));

        PopupManager.Instance.ShowPopupNow(PopupType.Chapters);
        Host.Run(2);
        // Level 24 still lies in chapter 1, so chapter 2 can't be visited yet. Sorting makes the
        // expected pair independent of the order in the tree.
        Assert.Equal([true, false], App.Root.All<ChapterSegment>().Where(segment => segment.chapterNumber is 1 or 2)
            .OrderBy(segment => segment.chapterNumber)
            .Select(segment => IsHandOn(segment.Find<ZimoButton>()!)));
        // This button had a hand in the list above. It loses it because the popup now lies over
        // it.
        Assert.False(IsHandOn(bar[2]));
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
        // The window changes only after the map is open, so the test covers a new layout of a
        // running map.
        App.Resize(width, height);
        Host.Run(.2f);
        Node[] controls =
        [
            App.Root.All<ChapterTitle>().Single(name => name.IsVisible), PlayButton, App.Root.Find<BottomBar>()!,
            App.Root.Find<MissionProgressUi>()!, App.Root.Find<EnergyUiIndicator>()!,
        ];
        var places = App.Root.Find<Island>()!.Spots.Select(place => place.ScreenArea).ToArray();
        Assert.All(controls, control =>
            Assert.True(App.Root.Bounds.Contains(control.Bounds), $"{control} isn't seen whole"));
        for (int i = 0; i < controls.Length; i++)
        {
            // Overlap is mutual, so each control is compared only with those after it, and with
            // the places. The first meets four controls, the last one only places.
            var others = controls[(i + 1)..].Select(other => other.Bounds).Concat(places);
            Assert.DoesNotContain(others, controls[i].Bounds.IntersectsWith);
        }
    }

    [Fact]
    public void What_is_due_on_the_map_waits_until_the_last_cell_of_a_place_has_fallen()
    {
        OpenMap(40);
        Player.SetLevelAndChapter(41, false);
        ReturnToMap();
        int landed = 0;
        // ReturnToMap comes back when the map begins to show its news, so the counter is in place
        // before the cells fall.
        LevelsController.Instance!.CurrentSpot!.OnCellLanded = _ => landed++;
        Assert.True(Host.RunUntil(() => GameManager.IsMapAtRest, 10));
        int landedBefore = landed;
        // A cell that was still on its way when the map claimed to be at rest would raise the
        // count now.
        Host.Run(2);
        // Without this check the test would also pass if no cell fell, because 0 equals 0.
        Assert.True(landedBefore > 0);
        Assert.Equal(landedBefore, landed);
    }

    [Fact]
    public void A_click_before_the_map_can_be_seen_does_not_speed_up_its_news()
    {
        OpenMap(40);
        Player.SetLevelAndChapter(41, false);
        ReturnToMap();
        // This makes sure that the click below comes while the map is still hidden. Later it would
        // be an ordinary click on the map.
        Assert.True(App.IsCovered);
        Host.Click(App.ScreenSize / 2);
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress, 3));
        Assert.Equal(1, App.TimeScale);
    }

    /// <summary>Zimo already stands there, beside the landmark.</summary>
    [Fact]
    public void Zimo_does_not_move_when_the_last_level_of_an_island_is_won()
    {
        OpenMap(31);
        // Winning level 31 completes chapter 1, so the map returns with its last place ready.
        Player.SetLevelAndChapter(32, showUpgradeAnimation: true);
        ReturnToMap();
        var zimo = App.Root.Find<AvatarHelper>()!;
        var positionBefore = zimo.Center;
        // The wait is expected to run out: for three seconds Zimo may not get farther than 5 from
        // where he stood.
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
        // This proves the setup: with the snapshot of a running level the game starts in that
        // level and passes the map by.
        Assert.Equal(Scenes.GameScene, StartUp.Destination());
        Player.AddOrUpdateLevelInfo(41, Player.Chapters.GetCurrentMissionNumber());
        ReturnToMap();
        var bar = App.Root.Find<MissionProgressUi>()!;
        // The win is already stored here, yet the bar has to begin with the old score, so that the
        // player sees it rise.
        Assert.StartsWith($"{scoreBefore} /", bar.Find<Label>()!.Text);
        Assert.True(Host.RunUntil(() => bar.Find<Label>()!.Text.StartsWith($"{scoreBefore + 1} /"), 5));
    }

    [Fact]
    public void A_place_pays_once_however_often_it_is_tapped()
    {
        OpenMap(12, isMissionReady: true);
        int missionsPassed = 0;
        Game.Listen(GameManager.OnMissionPassed, () => missionsPassed++);
        var place = LevelsController.Instance!.currentChapter!.GetChapterObjectCurrentMission()!;
        // The place is solved directly rather than through the play button, so nothing but the
        // place itself can stop the second call.
        place.SolvePuzzle();
        place.SolvePuzzle();
        Assert.Equal(1, missionsPassed);
    }

    [Fact]
    public void The_purse_does_not_count_the_coins_of_a_place_before_they_are_given()
    {
        OpenMap(12, isMissionReady: true);
        string ReadPurse() => App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!.Text;
        string textBefore = ReadPurse();
        Host.Tap(PlayButton);
        // The coins are in the wallet right after the tap, but the text may not change during the
        // first second.
        Assert.False(Host.RunUntil(() => ReadPurse() != textBefore, 1));
    }

    [Fact]
    public void Leaving_the_map_during_a_mission_animation_loses_and_blocks_nothing()
    {
        OpenMap(12, isMissionReady: true);
        Host.Tap(PlayButton);
        Host.Run(1);
        // The map is loaded anew one second into the animation, which therefore can't reach its
        // own end and tidy up there.
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Assert.Empty(App.Input.BlockReasons);
        // Mission 1 is the current one, so mission 0 stayed solved although its animation was cut
        // off.
        Assert.Equal((1, SelectLevelState.Player), (Player.Chapters.GetCurrentMissionNumber(), Game.mapState));
    }

    [Fact]
    public void A_mission_without_a_message_goes_on_to_its_reward()
    {
        OpenMap(12, isMissionReady: true);
        Player.ChapterModelCache[1].missions[0].endMissionMessages.Clear();
        Host.Tap(PlayButton);
        // No MissionCompleted popup is closed before this, so the reward has to come by itself.
        TapContinue(PopupType.Reward);
    }

    /// <summary>
    /// The numbers 99 and 0 don't fit the level, and neither do 3 or 7 missions in chapter 2. With
    /// 39 levels won, 31 belong to chapter 1 and 5 to the first mission of chapter 2, which leaves
    /// a score of 39 - 31 - 5 = 3.
    /// </summary>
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
        // These missions get no score, so the 3 that is expected below can only come from the
        // level.
        chapter.missions =
            [.. Enumerable.Range(0, missions).Select(i => new MissionState { number = i, maxScore = 5 })];
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(3);
        Assert.Equal((passed, 2, score), (Game.currentLevel, LevelsController.Instance!.currentChapter!.ChapterNumber,
            Player.Chapters.GetCurrentMission()!.score));
    }
}
