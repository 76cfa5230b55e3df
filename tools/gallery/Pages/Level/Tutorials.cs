/*
 * Pictures tutorials step by step, with a robot doing the player's moves. FollowTutorial is the
 * common path: it starts a tutorial through the given action, runs the robot until stepCounter
 * reaches the wanted step, stops it and lets the screen settle. PlayTutorialTo supplies the action
 * for a tutorial that belongs to a level, StartReplay the one for the replay, and the constructor
 * passes its own for Lives and NonStop. PlayEachStep turns such a call into numbered pictures.
 */
namespace Zimoweave.Gallery;

/// <summary>Every step of every tutorial, at the moment when the pointing hand has appeared.</summary>
public sealed class Tutorials : Page
{
    /// <summary>
    /// Each count has to match the steps the robot can reach, or an error is logged after the limit
    /// of 60. Tutorials with a start of their own, such as Lives, are played separately in the
    /// constructor.
    /// </summary>
    private static readonly (TutorialType Lesson, int Steps)[] tutorials =
    [
        (TutorialType.Intro, 7), (TutorialType.Cross, 7), (TutorialType.First10X10, 7), (TutorialType.Lock, 2),
        (TutorialType.BoosterShovel, 2), (TutorialType.BoosterRockets, 2), (TutorialType.BoosterPaint, 2),
        (TutorialType.Hedge, 2), (TutorialType.Frost, 2), (TutorialType.Soap, 3), (TutorialType.Bubble, 3),
        (TutorialType.Slime, 4), (TutorialType.Shell, 5), (TutorialType.SaveTheBee, 5), (TutorialType.Worm, 3),
        (TutorialType.HedgeBoss, 3), (TutorialType.IceBoss, 4), (TutorialType.SpiderBoss, 7),
        (TutorialType.NoMistake, 1), (TutorialType.TwoLives, 1),
    ];

    public Tutorials()
    {
        foreach (var (tutorial, steps) in tutorials)
            PlayEachStep($"lesson {tutorial}", steps, (host, step) => PlayTutorialTo(host, tutorial, step));
        PlayEachStep("lesson MultipleNumbers", 7, (host, step) => FollowTutorial(host, step, StartReplay));
        foreach (float seconds in new[] { .2f, .32f, .45f })
            Play($"lesson goes on to the next board {seconds}", host =>
            {
                FollowTutorial(host, 5, StartReplay);
                host.Run(3);
                // First throws if no spotlight is visible and touchable by now, so the 3 before it
                // must be long enough for one to appear.
                host.Tap(host.App.Root.All<SpotlightImage>()
                    .First(spotlight => spotlight is { IsVisible: true, Touchable: true }));
                host.Run(seconds);
            });
        PlayEachStep("lesson Lives", 3, (host, step) => FollowTutorial(host, step, () =>
        {
            // All tutorials count as completed, so that the one set by name below is what shows on
            // level 14.
            Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
            Player.Tutorials.Init();
            Player.Tutorials.SetInstance("Lives");
            ShowLevel(14);
        }));
        PlayEachStep("lesson NonStop", 4, (host, step) => FollowTutorial(host, step, () =>
        {
            Game.StartEndlessLevel();
            ZimoSceneManager.Instance.Load(Scenes.GameScene);
        }));
        foreach (float seconds in new[] { 1.2f, 3 })
            Play($"lesson BoosterShovel digs {seconds}", host =>
            {
                PlayTutorialTo(host, TutorialType.BoosterShovel, 2);
                host.Click(host.App.Root.Find<BoardView>()!.CellToScreen(new(2, 2)));
                host.Run(seconds);
            });
        Play("lesson mistake", host =>
        {
            PlayTutorialTo(host, TutorialType.Cross, 6);
            var view = host.App.Root.Find<BoardView>()!;
            host.Click(view.CellToScreen(new(2, 0)));
            host.Run(1);
        });
        Play("lesson asks before it is skipped", host =>
        {
            FollowTutorial(host, 2, StartReplay);
            SkipConfirmationMessage.ShowMessageConfirmation();
            host.Run(1);
        });
        ShowPopup("replay lessons", PopupType.ReplayTutorials);
    }

    private static void StartReplay()
    {
        Game.StartTutorialReplayLevel(Tutorial.Load(TutorialType.MultipleNumbers)!);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
    }

    private void PlayEachStep(string name, int steps, Action<HeadlessHost, int> show)
    {
        // A foreach variable is new in each pass, so the lambdas can hold it without a copy.
        foreach (int step in Enumerable.Range(1, steps)) Play($"{name} {step}", host => show(host, step));
    }

    internal static void PlayTutorialTo(HeadlessHost host, TutorialType tutorial, int step, int? level = null) =>
        FollowTutorial(host, step, () =>
        {
            var playerTutorials = Player.Tutorials;
            playerTutorials.CompletedTutorialsIds =
                [.. Enum.GetValues<TutorialType>().Where(other => other != tutorial)];
            // FollowTutorial has already called Init, but the completed list has changed since, so
            // it is called again.
            playerTutorials.Init();
            // Without a given level the tutorial's row in the config decides; a tutorial that has
            // no row there needs the level argument.
            ShowLevel(level ?? playerTutorials.GetConfig().Find(row => row.tutorialType == tutorial)!.level);
        });

    /// <summary>Lets a robot follow a tutorial up to a step.</summary>
    private static void FollowTutorial(HeadlessHost host, int step, Action startTutorial)
    {
        Player.Tutorials.Init();
        startTutorial();
        var robot = App.Get<RobotPlayer>();
        robot.MoveInterval = .1f;
        robot.Play();
        // A hang is logged but does not end the steps: the picture then shows the place where the
        // robot got stuck.
        if (!host.RunUntil(() => Player.Tutorials.Showing?.stepCounter == step, 60))
            Log.Error($"It hangs before {step}");
        robot.End();
        host.App.Input.Send(TouchPhase.Release, host.App.Input.Pointer);  // ends the robot's last move
        host.Run(2.9f);
    }
}
