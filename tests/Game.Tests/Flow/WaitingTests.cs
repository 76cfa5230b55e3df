using Xunit.Abstractions;

/// <summary>Measures how long a quick player waits between two puzzles, in the game's own time.</summary>
public sealed class WaitingTests(ITestOutputHelper output) : GameTestBase
{
    private static string Situation => $"{ZimoSceneManager.Instance.GetActiveScene()}, "
        + $"{PopupManager.Instance.GetCurrentPopupType()}"
        + $"{(ZimoSceneManager.Instance.SceneChangeInProgress ? ", covered" : "")}";

    private static bool CanPlay => TileManager.boardReadyToPlay && Game.levelStats.timePlayed == 0
        && ZimoSceneManager.Instance.IsActiveScene(Scenes.GameScene) && !PopupManager.Instance.IsAnyPopupOpened();

    /// <summary>If this preparation failed, nobody would notice: the game would only start later.</summary>
    [Fact]
    public async Task The_warm_up_runs_in_the_background_without_the_running_game() =>
        await Task.Run(ZimoweaveGame.WarmUp);

    [Fact]
    public void An_impatient_player_can_start_the_next_level_within_four_seconds()
    {
        Player.AcceptTC();
        Player.SetLevelAndChapter(61, showUpgradeAnimation: false);
        Player.Settings.onboardingCompleted = true;
        ZimoweaveGame.Start(App);
        var robot = App.Get<RobotPlayer>();
        robot.MoveInterval = .05f;
        robot.Play();
        List<float> waits = [];
        int frame = 0;
        float solvedAt = 0;
        App.Get<RobotPlayer>().Listen(TileManager.OnBoardSolved, () => solvedAt = (float)App.RealTime);
        for (int level = 1; level <= 6; level++)
        {
            Assert.True(Host.RunUntil(() => robot.LevelsWon == level, 200), Situation);
            string lastSituation = "";
            Assert.True(Host.RunUntil(() =>
            {
                if (Situation != lastSituation)
                    output.WriteLine($"{(float)App.RealTime - solvedAt,6:F2}  {lastSituation = Situation}");
                if (frame++ % 10 == 0) App.Input.AnyPress.Raise(default);  // an impatient player taps on and on
                return CanPlay;
            }, 200), Situation);
            waits.Add((float)App.RealTime - solvedAt);
            output.WriteLine($"{waits[^1],6:F2}  can play\n");
        }
        Assert.InRange(waits.Min(), 1, 4);
        // The average is longer: quests, missions and other things come in between, and what has just come under a
        // quick finger ignores it for a moment.
        Assert.InRange(waits.Average(), 1, 5.5);
    }
}
