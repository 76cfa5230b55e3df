/// <summary>A small board with something on it.</summary>
public abstract class ObstacleTest : GameTest
{
    protected static readonly string[] Full = ["#####", "#####", "#####", "#####", "#####"];

    protected static LevelStats Stats => Game.levelStats;

    /// <summary>Plays a level of these rows, after something was laid on them.</summary>
    protected RobotHand Play(Action<LevelModel> lay, params string[] rows)
    {
        var level = RobotHand.Level(3, rows);
        lay(level);
        return RobotHand.Play(Host, model: level);
    }
}
