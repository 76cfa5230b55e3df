public class LevelEndTests : GameTestBase
{
    private readonly List<string> signals = [];

    private sealed class Listener : Owner;
    private readonly Listener listener = new();

    [Fact]
    public void Level_end_signals_keep_their_order_even_if_a_listener_throws()
    {
        RobotHand.StartLevel(Host, 5);
        int coinsBefore = Coins;
        void RecordSignal(Signal<LevelStats> signal, string name) =>
            listener.Listen(signal, _ =>
            {
                signals.Add(name + (Game.currentLevel == 5 ? " late" : ""));
                throw new("listener");
            });
        RecordSignal(GameManager.OnAfterEndGame, "after");
        RecordSignal(GameManager.OnEndGame, "end");
        RecordSignal(GameManager.OnBeforeEndGameCore, "core");
        RecordSignal(GameManager.OnBeforeEndGameFeatures, "features");
        RecordSignal(GameManager.OnLevelOver, "over");
        Game.EndGame(true);
        Game.EndGame(true);  // as if the last cell were solved twice at the same moment
        Host.Run(2);
        Assert.Equal(["over", "features", "core", "end", "after"], signals);
        Assert.Equal(5, Game.currentLevel);
        Assert.Equal(coinsBefore + 3, Coins);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
    }

    [Fact]
    public void A_lost_level_pays_nothing_and_can_be_won_afterwards()
    {
        RobotHand.StartLevel(Host, 5);
        int coinsBefore = Coins;
        Game.EndGame(false);
        Host.Run(2);
        Assert.Equal((4, coinsBefore), (Game.currentLevel, Coins));
        Game.EndGame(true);
        Host.Run(2);
        Assert.Equal((5, coinsBefore + 3), (Game.currentLevel, Coins));
    }

    /// <summary>
    /// The player has left the level, and before the map opens a bubble's jelly lands on the last cell.
    /// </summary>
    [Fact]
    public void A_level_that_was_quit_cannot_be_won_any_more()
    {
        var hand = RobotHand.StartLevel(Host, 5, RobotHand.Level(3, "#.", ".."));
        int coinsBefore = Coins;
        Game.LevelQuit();
        hand.Board.SolveTile(1, 0);
        Host.Run(2);
        Assert.Equal((4, coinsBefore), (Game.currentLevel, Coins));
    }

    [Theory, InlineData(0, 0), InlineData(1, 1)]
    public void The_popup_about_a_win_shows_coins_only_if_there_are_some(int coinsPerLife, int expectedTiles)
    {
        ConfigVariables.CoinsGainedPerLifeSaved = coinsPerLife;
        RobotHand.StartLevel(Host, 5);
        Game.EndGame(true);
        Assert.True(Host.RunUntil(() => App.Root.Find<PlayNextLevelPopup>() != null));
        Assert.Equal(expectedTiles, App.Root.All<RewardTile>().Count(tile => tile.Active));
    }

    [Fact]
    public void Resizing_the_window_does_not_repeat_the_win_celebration()
    {
        RobotHand.StartLevel(Host, 5);
        Game.EndGame(true);
        Assert.True(Host.RunUntil(() => App.Root.Find<PlayNextLevelPopup>() != null));
        Host.Run(3);
        foreach (int width in (int[])[1440, 450])
        {
            App.Resize(width, 900);
            Host.Run(.1f);
            Assert.Equal(1, App.Root.All<Celebration>().Single(celebration => celebration.IsVisible).Scale);
        }
    }

    [Theory, InlineData(.3f), InlineData(.6f), InlineData(1.2f)]
    public void The_win_popup_shows_all_progress_after_another_popup_has_covered_it(float secondsBeforeCovered)
    {
        EventTestBase.BeginForYears(EventName.RaceEvent);
        HotStreakController.Instance.CheckActive();
        Player.SetLevelAndChapter(60, showUpgradeAnimation: false);
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Host.RunUntil(() => TileManager.boardReadyToPlay);
        Game.EndGame(true);
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.PlayNextLevel)));
        Host.Run(secondsBeforeCovered);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(5);
        var popup = App.Root.Find<PlayNextLevelPopup>()!;
        Assert.Equal((1, 1), (popup.Find<EventSection>()!.Opacity, popup.Find<Button>("continue")!.Scale));
        Assert.Contains("4 / 5", popup.Find<MissionSection>()!.All<Label>().Select(label => label.Text));
        var streak = popup.Find<HotStreakProgressBar>()!;
        Assert.Contains("1", streak.All<Label>().Select(label => label.Text));
        Assert.NotNull(streak.Find<HotStreakPoint>());  // also after a win that lights no new point
    }

    [Theory]
    [InlineData(0.05f, true)]
    [InlineData(0.4f, true)]
    [InlineData(0.4f, false)]
    public void A_level_end_is_saved_completely_or_not_at_all(float secondsAfterEnd, bool quits)
    {
        RobotHand.StartLevel(Host, 5);
        int coinsBefore = Coins;
        SaveSystem.ForceFlaggedSaves();
        Game.EndGame(true);
        Host.Run(secondsAfterEnd);
        if (quits) QuitAndRestart(); else KillAndRestart();
        Assert.Equal(quits ? (5, coinsBefore + 3) : (4, coinsBefore), (Game.currentLevel, Coins));
    }

    /// <summary>
    /// A killed game starts with what is on the disk. From one visit of the map to the next, the disk must hold only
    /// these states.
    /// </summary>
    [Fact]
    public void A_kill_at_any_moment_leaves_level_coins_and_energy_consistent()
    {
        Player.AcceptTC();
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Player.SetLevelAndChapter(60, showUpgradeAnimation: false);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        App.Get<RobotPlayer>().Play();
        SaveSystem.ForceFlaggedSaves();
        var stateBefore = ReadState();
        var storedStates = new List<(int Level, int Coins, int Energy, bool Board)>();
        byte[] lastFile = [];
        Assert.True(Host.RunUntil(() =>
        {
            Preferences.Current.Commit();
            byte[] file = [.. Directory.GetFiles(App.DataFolder, "*.db").Order().SelectMany(File.ReadAllBytes)];
            if (!file.SequenceEqual(lastFile)) storedStates.Add(ReadStateAfterKill());
            lastFile = file;
            Host.Step();  // makes this game the current one again
            return Game.currentLevel > stateBefore.Level && ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect);
        }, 60));
        var stateAfter = ReadState();
        Assert.Equal(stateBefore.Level + 1, stateAfter.Level);
        Assert.Equal([stateBefore, stateBefore with { Energy = stateAfter.Energy, Board = true }, stateAfter],
            storedStates.Distinct());
    }

    private static (int Level, int Coins, int Energy, bool Board) ReadState()
    {
        bool hasBoard = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { canBeShown: true };
        return (Game.currentLevel, Coins, Wallet.EnergyLevel, hasBoard);
    }

    private (int Level, int Coins, int Energy, bool Board) ReadStateAfterKill()
    {
        string copy = CopyFolder(App.DataFolder);
        using var next = new HeadlessHost(new App(Files.FindAssets(), seed: 1, dataFolder: copy));
        return ReadState();
    }
}
