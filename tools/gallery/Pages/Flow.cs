/*
 * Stages the game from its splash screen through levels won, lost, paused and left. Most pictures
 * go through PlayInLevel, which finds and starts a level, runs an action in it, lets time pass and
 * then takes any further steps. The actions act on shared state such as Game, Stakes and the
 * streak controllers, so they depend on the level being loaded first. The small helpers below
 * prepare a loss, a streak or an empty energy store, and Show opens a popup at once.
 */
namespace Zimoweave.Gallery;

/// <summary>The way from the start of the game to the board and back.</summary>
public sealed class Flow : Page
{
    /// <summary>A support desk that never answers. It only makes the game show its support screens.</summary>
    private sealed class NoAnswer : ISupportDesk
    {
        public void SetListener(ZimoSupportEventsListener listener) { }
        public void Login(IReadOnlyDictionary<string, string> user) { }
        public void RequestUnreadCount() { }
        public void ShowConversation(IReadOnlyDictionary<string, object> config) { }
        public void ShowFAQs(IReadOnlyDictionary<string, object> config) { }
    }

    public Flow()
    {
        Play("splash", host =>
        {
            Player.AcceptTC();
            ZimoweaveGame.Start(host.App);
            host.Run(.5f);
        });
        Play("asked for skill", host =>
        {
            Player.AcceptTC();
            ZimoweaveGame.Start(host.App);
            // A very short run lets the start take effect, and the popup then comes while the
            // splash is still there.
            host.Run(.05f);
            PopupManager.Instance.ShowPopupNow(PopupType.EloPrompt);
            host.Run(.5f);
        });
        PlayInLevel("won", 12, () => Game.EndGame(true), 3.5f);
        PlayInLevel("won worms", 92, () => Game.EndGame(true), 3.5f);
        PlayInLevel("won several boards", 112, () =>
        {
            // Moves on from the first board before the win, so the level ends on a later one.
            Game.tileManager!.multilayerComponent!.LoadNextMultilayerLevel();
            Game.EndGame(true);
        }, 3.5f);
        PlayInLevel("won the last level", 406, () => Game.EndGame(true), 3.5f);
        PlayInLevel("last level", 406, () => { }, 3.5f);
        PlayInLevel("won with extras", 61, () =>
        {
            // The counts are written before EndGame, so that the win finds them in the stats of
            // the level.
            var stats = Game.levelStats;
            stats.beeSavedInLevel = 2;
            stats.rewardedShellSolved = 1;
            stats.slimesSolvedInLevel = 1;
            Game.EndGame(true);
        }, 5);
        PlayInLevel("won, and a flame lights", 61, () =>
        {
            // One level short of two full steps, so that this win completes the second. With a
            // step of 3 the count is 5, and the win makes it 6.
            StreakController.Instance.LevelsPassedCount =
                2 * HotStreakController.Instance.configData.streakLevelStep - 1;
            Game.EndGame(true);
        }, 5);
        PlayInLevel("won in motion", 12, () => Game.EndGame(true), 2.4f);
        // The continue button exists only after the win has played, so it is pressed in the next
        // steps, after 3.5 seconds, and the picture follows .4 later.
        PlayInLevel("won and coins fly", 12, () => Game.EndGame(true), 3.5f, host =>
        {
            host.Tap(host.App.Root.Find<Button>("continue")!);
            host.Run(.4f);
        });
        PlayInLevel("lost", 42, () => { SolveSome(); LoseAll(); }, 2.5f);
        PlayInLevel("lost early", 12, LoseAll, 4.5f);
        PlayInLevel("lost with a free life", 42, () =>
        {
            // The free life must be in the purse before the last life is lost, because the popup
            // of the loss offers it.
            Player.Currencies.Increase(Consumable.FreeExtraLives, 1, "", "");
            LoseAll();
        }, 4.5f);
        PlayInLevel("lost with a streak", 61, LoseStreak, 4.5f);
        PlayInLevel("lost with a streak and more", 61, LoseStreak, 4.5f, host =>
        {
            host.Tap(host.App.Root.Find<LevelFailedPopup>()!.Find<QuietButton>()!);
            host.Run(1);
        });
        PlayInLevel("level hard", LevelFeatures.Hard, () => { });
        PlayInLevel("level without mistakes", LevelFeatures.Bomb, () => { });
        PlayInLevel("covered", 12, () => ZimoSceneManager.Instance.PopBlockLoader(true));
        // This picture and the next start the same change of scene and differ in the moment: .27
        // catches the cover on its way, .8 the new scene behind it.
        PlayInLevel("scene changes", 12, () => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect),
            0.27f);
        PlayInLevel("scene uncovered", 12, () => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect),
            0.8f);
        PlayInLevel("options of a level", 12, () => App.Current.Root.Find<InGameOptionsUi>()!.OpenOptions());
        PlayInLevel("options with help", 12, () =>
        {
            // The desk has to be in place before the options open, since they show the help entry
            // by it.
            ExternalServices.Instance.SupportDesk = new NoAnswer();
            App.Current.Root.Find<InGameOptionsUi>()!.OpenOptions();
        });
        PlayInLevel("paused", 12, () => Show(PopupType.GamePause));
        PlayInLevel("paused where much is at stake", 61, () => { RiskAllStakes(); Show(PopupType.GamePause); }, 2.5f);
        PlayInLevel("lost and again", 12, () =>
        {
            // With no lives left the pause popup takes the form for trying again.
            Game.livesCount = 0;
            Show(PopupType.GamePause);
        });
        PlayInLevel("lost and again for less energy", 42, () =>
        {
            ConfigVariables.EnergyABTestGroup = 1;
            // The reduced price is set before the popup opens, so that the popup shows it.
            Player.Currencies.SetEnergyReduceExpiration(ConfigVariables.EnergyAdReduceDuration);
            Game.livesCount = 0;
            Show(PopupType.GamePause);
        });
        PlayInLevel("before level easy", 12, () => Show(PopupType.LevelPlay));
        PlayInLevel("before level hard", LevelFeatures.Hard, () => Show(PopupType.LevelPlay));
        PlayInLevel("before level boss", LevelFeatures.HedgeBoss, () => Show(PopupType.LevelPlay));
        PlayInLevel("no energy", 12, SpendEnergy);
        PlayInLevel("no energy after the wait", 12, SpendEnergy, nextSteps: host =>
        {
            // Kept in a variable, because a clock that asked host.App.Clock() for its own time
            // would call itself without end.
            var later = host.App.Clock().AddHours(1);
            host.App.Clock = () => later;
            host.Run(1);
        });
        PlayInLevel("lost other form", 12, () => Show(PopupType.LevelFailedNew, new LevelFailedParam(null, null)));
        PlayInLevel("lost and sure", 61, () =>
        {
            RiskAllStakes();
            Show(PopupType.LevelFailedConfirm, new LevelFailedParam(null, null));
        }, 2.5f);
        PlayInLevel("time is up", 42, () => Show(PopupType.TimeIsUp, new TimeIsUpParam(() => { })));
        PlayInLevel("time is up with a streak", 61, () =>
        {
            RiskStreak();
            Show(PopupType.TimeIsUp, new TimeIsUpParam(() => { }));
        }, 4.5f);
        PlayInLevel("small info", 12, () => Show(PopupType.Info, new InfoParam("no_internet")));
        PlayInLevel("small no more levels", 12, () => Show(PopupType.NoMoreLevels));
        PlayInLevel("welcome back", 12, () =>
        {
            // The popup continues from a saved snapshot, so one has to be made before it is shown.
            Game.tileManager!.TryCreateRegularSnapshot();
            Show(PopupType.ContinueLevel);
        });
        PlayInLevel("welcome back to much at stake", 61, () =>
        {
            // The stakes come first so that the snapshot holds the changed stats. The counter of
            // tries is then raised in the snapshot and not in the running game.
            RiskAllStakes();
            Game.tileManager!.TryCreateRegularSnapshot();
            SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.levelStats.continueLevelTries++;
            Show(PopupType.ContinueLevel);
        }, 2.5f);
        PlayInLevel("leaving", 12, () => Show(PopupType.GameQuit));
    }

    private static void Show(PopupType type, object? param = null) => PopupManager.Instance.ShowPopupNow(type, param);

    /// <summary>
    /// A level allows three mistakes, so three lives are taken. The caller must have prepared
    /// streaks, free lives and solved cells by then, as the loss follows at once.
    /// </summary>
    private static void LoseAll()
    {
        for (int i = 0; i < 3; i++) Game.LoseLife(new(0, 0));
    }

    /// <summary>
    /// The streak has to be at stake before the lives go, or the loss would have nothing to show
    /// for it.
    /// </summary>
    private static void LoseStreak()
    {
        RiskStreak();
        LoseAll();
    }

    /// <summary>
    /// Sets a streak of 6 levels, two saved bees and a leaderboard stake. CheckActive goes first,
    /// so that it does not run over the count set here.
    /// </summary>
    private static void RiskStreak()
    {
        HotStreakController.Instance.CheckActive();
        StreakController.Instance.LevelsPassedCount = 6;
        Game.levelStats.beeSavedInLevel = 2;
        Stakes.Instance.Add(StakeKind.Leaderboard, () => new("trophy", "30"));
    }

    /// <summary>Puts much at stake in this level: a streak, the dice game, the season pass and the cones.</summary>
    private static void RiskAllStakes()
    {
        RiskStreak();
        // The loop variables are new in each round, so every stored function keeps its own icon
        // and amount, although it is called later.
        foreach (var (kind, icon, amount) in ((StakeKind, string, int)[])[(StakeKind.Dice, "game-die", 9),
            (StakeKind.DicePoints, VedarudoController.PointsIcon, 45), (StakeKind.SeasonPass, "beach-coin", 120),
            (StakeKind.Cones, "ice-cream-cone", 24)])
            Stakes.Instance.Add(kind, () => Stake.Of(icon, amount));
        // This stake has no amount. It carries a function that makes a streak display instead of a
        // text.
        Stakes.Instance.Add(StakeKind.ConeStreak,
            () => new("ice-cream-cone", "") { MakeStreak = () => new([1, 2, 3, 4, 5], 3) });
    }

    private static void SolveSome()
    {
        // The cells are copied into an array, so that changing their state cannot disturb the walk
        // over them.
        var cells = Game.tileManager!.Cells.ToArray();
        // Multiplying comes before dividing, as 5 / 6 alone would be 0 in whole numbers. Of 81
        // cells, 405 / 6 gives 67 solved ones.
        foreach (var cell in cells.Take(cells.Length * 5 / 6)) cell.State = TileState.Correct;
    }

    /// <summary>
    /// Takes the energy before the popup opens, so that it is shown to a player who really lacks
    /// it.
    /// </summary>
    private static void SpendEnergy()
    {
        Player.Currencies.Decrease(Consumable.Energy, 81, "", "");
        Show(PopupType.NoEnergy);
    }

    /// <summary>Adds a picture of something that happens during a level.</summary>
    private void PlayInLevel(string name, LevelChoice level, Action action, float seconds = 1.5f,
        Action<HeadlessHost>? nextSteps = null) => Play(name, host =>
    {
        int number = level.Find();
        Player.SetLevelAndChapter(number, false);
        // Levels are numbered from 1 for the player but from 0 here, so level 12 is started as 11.
        Game.StartLevel(number - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        host.Run(1.5f);
        // Runs after 1.5 seconds in the scene, when the board that the actions reach through Game
        // is there.
        action();
        host.Run(seconds);
        nextSteps?.Invoke(host);
    });
}
