/// <summary>Levels against the clock.</summary>
public class TimedLevelTests : GameTestBase
{
    private static TimedLevelsSave Save => Player.TimedLevels;
    /// <summary>
    /// Null until a timed level is open, so it may only be read after Play.
    /// </summary>
    private static TimedLevelObject Clock => Game.timedLevelObject!;
    private static bool IsOpen(PopupType type) => PopupManager.Instance.IsPopupOpened(type);

    /// <summary>Opens a timed level, or this board in its place, and waits until the clock runs.</summary>
    private RobotHand Play(LevelModel? board = null)
    {
        Save.lastLevelPlayed = 1;
        Game.LoadTimedLevelModel();
        // The board replaces the loaded model before the scene is loaded, because the scene builds
        // its board from the model.
        if (board != null) Game.LevelModel = board;
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        // The clock drops in, flies to its place and counts down before the time starts to run.
        Host.Run(TimedLevelObject.DropTime + TimedLevelObject.FlightTime + TimedLevelObject.CountdownTime);
        return new RobotHand(Host) { Board = Game.tileManager! };
    }

    /// <summary>
    /// With unlock level 119 and interval 20, the first timed level is due once level 120 is
    /// passed, and the next after 20 more wins. Lost levels and timed levels don't count: 19 wins,
    /// a loss and a timed win are not enough, and one more win is.
    /// </summary>
    [Fact]
    public void Timed_levels_come_at_their_interval_and_do_not_repeat_within_a_round()
    {
        new TimedLevelData(119, 20, TimedLevelKillswitch: false).Apply();
        void Pass(int level, GameMode mode = GameMode.Regular, bool passed = true)
        {
            Player.Levels.currentLevel = level;
            Save.CountLevel(new LevelStats { gameMode = mode, passed = passed });
        }
        Pass(119);
        Assert.False(Save.TimeForATimedLevel());
        Pass(120);
        Assert.True(Save.TimeForATimedLevel());
        Save.ResetTimedCounter();
        for (int i = 0; i < 19; i++) Pass(121 + i);
        Pass(140, passed: false);
        Pass(140, GameMode.Timed);
        Assert.False(Save.TimeForATimedLevel());
        Pass(140);
        Assert.True(Save.TimeForATimedLevel());

        // These settings name no interval. Even so, at least one usual level has to be won in
        // between.
        ServerSettings.Apply(new() { ["timedLevel"] = """{ "TimedLevelUnlock": 119 }""" });
        Save.ResetTimedCounter();
        // one timed level after the other would leave no room for usual levels
        Assert.False(Save.TimeForATimedLevel());
        Pass(141);
        Assert.True(Save.TimeForATimedLevel());

        List<int> all = TimedModelList.Load(), round = [];
        // One more turn than there are levels reaches into the next round. GetUnplayedLevel
        // repeats its answer until LevelStarted, so asking twice must not use up a level.
        for (int i = 0; i <= all.Count; i++)
        {
            round.Add(Save.GetUnplayedLevel());
            Assert.Equal(round[^1], Save.GetUnplayedLevel());
            Save.LevelStarted();
        }
        // The first round holds each level once, in any order. The last two entries are the end of
        // that round and the start of the next, which must differ.
        Assert.Equal(all, round.Take(all.Count).Order());
        Assert.NotEqual(round[^2], round[^1]);
    }

    /// <summary>
    /// A tutorial was due when a non-stop run began, which has no room for tutorials. Neither has the timed level that
    /// follows.
    /// </summary>
    [Fact]
    public void No_tutorial_starts_in_a_timed_level()
    {
        // Only the Lock tutorial is left open, so it is the one that could start here.
        var lessons = Player.Tutorials;
        lessons.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(type => type != TutorialType.Lock)];
        lessons.Init();
        Player.Levels.currentLevel = 130;
        Game.StartEndlessLevel();
        Play();
        Assert.Equal((false, null), (Game.IsTutorial, lessons.Showing));
    }

    [Fact]
    public void The_clock_stops_in_pauses_and_extra_time_never_exceeds_the_full_time()
    {
        Play();
        int time = Clock.time;
        App.IsHidden = true;
        Host.Run(5);
        Assert.Equal(time, Clock.time);
        App.IsHidden = false;
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(5);
        // One second may still pass on the clock before the popup stops it.
        Assert.InRange(Clock.time, time - 1, time);
        PopupManager.Instance.ClosePopupByType(PopupType.GamePause);
        Host.Run(12);
        Assert.InRange(Clock.time, time - 13, time - 9);
        // Only about ten seconds are missing here, fewer than a new life brings, so the clock must
        // stop at its full time.
        GameManager.OnTimedLevelLifeRewind.Raise();
        Assert.Equal(Clock.initTime, Clock.time);

        Assert.True(Host.RunUntil(() => IsOpen(PopupType.TimeIsUp), Clock.time + 10));
        // Three ticks belong to the countdown before the start and ten to the last seconds.
        Assert.Equal(3 + 10, App.Sound.Played.Count(name => name == "Duel_Tick"));  // before the start and at the end
        Assert.Equal("GAMEPLAY_EndLevelFail", App.Sound.Played[^1]);
        Host.Run(1);
        // The free life pays for the continue button.
        Wallet.Increase(Consumable.FreeExtraLives, 1, "test", "test");
        Host.Tap(App.Current.Root.Find<TimeIsUpPopup>()!.Find<BigButton>("continue")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        // The clock starts again from 30, and up to two seconds may pass while the popup closes.
        Assert.InRange(Clock.time, 28, 30);
    }

    /// <summary>
    /// After 7 seconds fewer than 30 are missing, so the gain is cut to what fills the clock. After
    /// 40 the whole gain fits. The button must announce the right number in both cases.
    /// </summary>
    [Theory, InlineData(7), InlineData(40)]
    public void A_new_life_brings_as_many_seconds_as_its_button_says(int secondsPlayed)
    {
        Play();
        Host.Run(secondsPlayed);
        PopupManager.Instance.ShowPopupNow(PopupType.LevelFailed, new LevelFailedParam(null, null, isTimedLevel: true));
        Host.Run(1);
        // Read while the popup holds the clock, so the difference afterwards comes from the new
        // life alone.
        int time = Clock.time;
        string badge = App.Root.Find<TimeButtonCornerWidget>()!.Find<Label>()!.Text;
        GameManager.OnTimedLevelLifeRewind.Raise();
        Assert.Equal($"+{Clock.time - time}", badge);
    }

    [Fact]
    public void A_timed_level_pauses_and_hides_its_board_when_the_window_loses_the_focus()
    {
        Play();
        var (board, gear) = (App.Root.Find<BoardView>()!, App.Root.Find<InGameOptionsUi>()!);
        App.SetFocus(false);
        Host.Run(.5f);
        // Read after the half second in which the board fades out, so that the next five seconds
        // must leave it unchanged.
        int time = Clock.time;
        Host.Run(5);
        Assert.Equal((true, 0, time), (gear.isOpen, board.Opacity, Clock.time));

        App.SetFocus(true);
        // Escape first closes the options that the lost focus opened, then opens the pause popup,
        // then closes it. The board must be hidden exactly while one of them is open.
        Host.Press(Key.Escape);
        Host.Run(.5f);
        Assert.Equal((false, 1), (gear.isOpen, board.Opacity));

        Host.Press(Key.Escape);
        Host.Run(.5f);
        Assert.Equal((true, 0), (IsOpen(PopupType.GamePause), board.Opacity));
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Equal((false, 1), (IsOpen(PopupType.GamePause), board.Opacity));
    }

    /// <summary>The button of a booster that the player doesn't have leads to its offer.</summary>
    [Fact]
    public void The_clock_stops_and_the_board_is_hidden_while_a_booster_is_bought()
    {
        Play();
        // Without a shovel in the wallet, activating the booster opens its offer.
        Wallet.Set(Consumable.BoosterShovel, 0);
        var board = App.Root.Find<BoardView>()!;
        Game.tileManager!.ActivateBooster(Consumable.BoosterShovel);
        Host.Run(1);
        int time = Clock.time;
        Host.Run(5);
        Assert.Equal((true, 0, time), (IsOpen(PopupType.BuyBoosterInGame), board.Opacity, Clock.time));
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.Equal((false, 1), (IsOpen(PopupType.BuyBoosterInGame), board.Opacity));
    }

    [Fact]
    public void The_time_is_up_popup_shows_the_streak_and_the_gift_at_stake()
    {
        Play();
        // Only the tulip is put at stake here; the gift has to come from the timed level itself.
        Stakes.Instance.Add(StakeKind.FlowerStreak, () => new("tulip", "5") { IsStreak = true });
        PopupManager.Instance.ShowPopupNow(PopupType.TimeIsUp, new TimeIsUpParam(() => { }));
        var seen = WaitForPopup<TimeIsUpPopup>().All<Icon>().Select(icon => icon.IconName);
        Assert.All(["tulip", "wrapped-gift"], picture => Assert.Contains(picture, seen));
    }

    [Fact]
    public void The_back_key_leaves_a_lost_timed_level_without_confirmation()
    {
        Play();
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        WaitForPopup<LevelFailedPopup>();
        PopupManager.Instance.CloseLastPopup();
        // Waits for either outcome, so that an unwanted confirmation fails in the check below
        // instead of as a timeout.
        Assert.True(Host.RunUntil(() =>
            IsOpen(PopupType.TimedLevelQuit) || ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
        Assert.Equal((false, "life"), (IsOpen(PopupType.TimedLevelQuit), Game.levelStats.failReason));
    }

    [Fact]
    public void A_timed_level_with_an_obstacle_can_be_won_and_pays_its_prize_once()
    {
        // This model takes the place of the loaded one, so it has to carry the timed mode itself.
        var board = RobotHand.Level(3, "###", "#.#", "###");
        (board.gameMode, board.hedgePattern) = (GameMode.Timed, RobotHand.Pattern("...", "..1", "..."));
        var hand = Play(board);
        int level = Game.currentLevel;
        hand.Solve();
        Host.Run(1);
        // The hedge keeps the first pass from finishing the board, so a second one follows a
        // moment later.
        hand.Solve();
        Assert.True(Host.RunUntil(() => IsOpen(PopupType.Reward)));
        // Single fails on no effect as well as on a second one, which would mean that the prize
        // was paid twice.
        Assert.Equal(15, Assert.Single(Wallet.BoosterEffects).GetTimeLimitedBoosterEffect().duration);
        // A timed level stands outside the usual count, so winning it must not move the player on.
        Assert.Equal((true, level), (Game.levelStats.passed, Game.currentLevel));
        Assert.False(IsOpen(PopupType.TimeIsUp));
    }

    /// <summary>"While the timer runs, you get a free tool in every level", also after one that was given up.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tool_that_is_free_for_a_while_is_free_again_after_a_level_that_was_left(bool isKilled)
    {
        Player.SetLevelAndChapter(140, showUpgradeAnimation: false);
        // The effect allows one free shovel in each level while it lasts. The shovel below uses it
        // up for level 139, and the next level has to offer it again.
        var limits = new TimeLimitedBoosterEffect { count = 1, duration = 60 };
        Wallet.GiveBoosterEffect(new(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel, limits),
            "test", "", 0, "test");
        var hand = RobotHand.StartLevel(Host, 139);
        hand.Board.UseShovelBooster(new(0, 0));
        Host.Run(2);
        Assert.False(Game.IsFreeBooster(Consumable.BoosterShovel));
        // The level is left in two ways: the app is killed and the saved level given up, or the
        // player leaves it normally.
        if (isKilled)
        {
            KillAndRestart();
            Game.GiveUpSavedLevel();
        }
        else Game.LeaveLevel();
        Play();
        Assert.True(Game.IsFreeBooster(Consumable.BoosterShovel));
    }

    [Fact]
    public void A_solved_timed_level_shows_its_own_picture_before_the_prize()
    {
        Play().Solve();
        Assert.True(Host.RunUntil(() => App.Root.Find<BoardView>()!.All<Icon>().Any(IsFound)));
        Assert.False(IsOpen(PopupType.Reward));  // the picture is seen before the prize box covers it
        // The condition also acts: it taps each continue button that appears on the way and
        // returns false until the last popup is there.
        Assert.True(Host.RunUntil(() =>
        {
            if (App.Root.Find<PlayNextLevelPopup>() != null) return true;
            if (App.Root.Find<BigButton>("continue") is { IsVisible: true } next) Host.Tap(next);
            return false;
        }));
        Assert.Contains(App.Root.Find<PlayNextLevelPopup>()!.All<Icon>(), IsFound);

        // Scale 1 leaves out a picture that is still growing.
        static bool IsFound(Icon icon) => icon is { IconName: "stopwatch", Scale: 1 };
    }
}
