/*
 * Drives lessons with a robot and pictures them step by step. Follow prepares the player's list of
 * completed lessons, shows the level and lets the robot play until the wanted step. The
 * constructor calls it for each row of the table and, for a few pictures, touches the board
 * afterwards.
 */
namespace Zimoweave.Gallery;

/// <summary>Every step of every lesson, when its hand has come.</summary>
public sealed class Lessons : Page
{
    /// <summary>
    /// Steps is the number of pictures made for a lesson: (Soap, 3) gives steps 1 to 3. With a
    /// number above what the lesson reaches, the robot runs into the limit of 60 and an error is
    /// logged.
    /// </summary>
    private static readonly (TutorialType Lesson, int Steps)[] lessons =
    [
        (TutorialType.Intro, 7), (TutorialType.Cross, 7), (TutorialType.Lock, 2),
        (TutorialType.BoosterShovel, 2), (TutorialType.BoosterRockets, 2), (TutorialType.BoosterPaint, 2),
        (TutorialType.Hedge, 2), (TutorialType.Frost, 2), (TutorialType.Soap, 3), (TutorialType.Bubble, 2),
        (TutorialType.Slime, 4), (TutorialType.Shell, 5), (TutorialType.SaveTheBee, 5), (TutorialType.Worm, 3),
        (TutorialType.HedgeBoss, 3), (TutorialType.IceBoss, 3), (TutorialType.SpiderBoss, 7),
        (TutorialType.NoMistake, 1), (TutorialType.TwoLives, 1),
    ];

    public Lessons()
    {
        foreach (var (lesson, steps) in lessons)
            for (int step = 1; step <= steps; step++)
            {
                // Copied because the lambdas would otherwise share the loop's variable, which ends
                // at steps + 1.
                int until = step;
                Play($"lesson {lesson} {step}", host => Follow(host, lesson, until));
            }
        foreach (float after in new[] { 1.2f, 3 })
            Play($"lesson BoosterShovel digs {after}", host =>
            {
                Follow(host, TutorialType.BoosterShovel, 2);
                host.Drag(host.App.Root.Find<BoardView>()!.OnScreen(new(2, 2)));
                host.Run(after);
            });
        Play("lesson mistake", host =>
        {
            Follow(host, TutorialType.Cross, 6);
            var view = host.App.Root.Find<BoardView>()!;
            host.Drag(view.OnScreen(new(2, 0)));
            host.Run(1);
        });
    }

    internal static void Follow(HeadlessHost host, TutorialType lesson, int step, int? level = null)
    {
        var lessons = Player.Tutorials;
        // Just the wanted lesson is left out of the completed ones, so that no other takes its
        // place.
        lessons.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(other => other != lesson)];
        lessons.Init();
        ShowLevel(level ?? lessons.GetConfig().Find(row => row.tutorialType == lesson)!.level);
        var robot = App.One<RobotPlayer>();
        robot.Pause = .1f;
        robot.Play();
        if (!host.RunUntil(() => lessons.Showing?.stepCounter == step, 60)) Log.Error($"{lesson} hangs before {step}");
        robot.End();
        host.Run(2.9f);
    }
}
