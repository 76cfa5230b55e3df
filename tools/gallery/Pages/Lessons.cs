/*
 * Plays two tutorials with a robot and pictures seven steps of each. Open marks the other
 * tutorials as completed, starts level 0 and stops the robot once the wanted step shows.
 */
namespace Zimoweave.Gallery;

/// <summary>Every step of the lessons, when its hand has come.</summary>
public sealed class Lessons : Page
{
    public Lessons()
    {
        foreach (var type in new[] { TutorialType.Intro, TutorialType.Cross })
            for (int step = 1; step <= 7; step++)
            {
                // The loop has one step variable for all passes, so a lambda run after it would
                // read 8 without this copy.
                int until = step;
                Play($"lesson {type} {step}", host => Open(host, type, until));
            }
    }

    private static void Open(HeadlessHost host, TutorialType type, int step)
    {
        var game = GameManager.Instance;
        game.playerInfo.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(other => other != type)];
        game.playerInfo.Tutorials.Init();
        game.StartLevel(0);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        var robot = App.One<RobotPlayer>();
        robot.Pause = .1f;
        robot.Play();
        host.RunUntil(() => game.playerInfo.Tutorials.Showing?.stepCounter == step, 60);
        robot.End();
        host.Run(1.9f);
    }
}
