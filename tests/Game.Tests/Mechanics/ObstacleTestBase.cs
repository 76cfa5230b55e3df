/// <summary>The base of tests that play small boards with obstacles.</summary>
public abstract class ObstacleTestBase : GameTestBase
{
    protected static readonly string[] FullRows = ["#####", "#####", "#####", "#####", "#####"];

    protected static LevelStats Stats => Game.levelStats;

    /// <summary>Starts a level with these rows, after the first parameter has put obstacles on them.</summary>
    protected RobotHand Play(Action<LevelModel> addObstacles, params string[] rows)
    {
        var level = RobotHand.Level(3, rows);
        addObstacles(level);
        return RobotHand.StartLevel(Host, model: level);
    }
}
