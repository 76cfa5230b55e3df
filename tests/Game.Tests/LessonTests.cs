/*
 * Opens a level and lets a robot player follow the lessons until the picture is solved. Open
 * prepares the saved state and returns only when the board can be played. Robot then starts
 * playing, and the host runs until the expected lesson state comes or its time limit is over.
 */
using Engine;
using Xunit;
using Zimoweave;

/// <summary>The lessons as a player goes through them, with a hand that only does what is shown.</summary>
public class LessonTests
{
    private readonly HeadlessHost host = new(new App(Files.FindAssets(), seed: 1));

    private static GameManager Game => GameManager.Instance;
    private static TutorialSave Lessons => Game.playerInfo.Tutorials;

    private void Open(int level)
    {
        Lessons.Init();
        // Levels count from zero here, so level 1 is stored and started as 0.
        Game.playerInfo.Levels.currentLevel = level - 1;
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    private static RobotPlayer Robot()
    {
        var robot = App.One<RobotPlayer>();
        robot.Pause = .1f;
        robot.Play();
        return robot;
    }

    [Fact]
    public void Who_only_follows_the_hand_solves_the_first_picture()
    {
        Open(1);
        var board = Game.tileManager!;
        bool seen = false;
        // Listens before the robot starts, so that the reveal can't be missed.
        Game.Listen(board.PictogramRevealed, _ => seen = true);
        Robot();
        Assert.True(host.RunUntil(() => Lessons.IsTutorialFinished(TutorialType.Intro), 60), $"step {Lessons.Showing?.stepCounter}");
        Assert.True(seen);
        Assert.Equal((100, 0), (board.PercentOfTableSolved(), Game.levelStats.mistakesMade));
        Assert.True(host.RunUntil(() => Game.currentTutorial == TutorialType.Cross, 10));
    }
}
