namespace Zimoweave;

/// <summary>Starts an attempt at a non-stop level.</summary>
public sealed partial class GameManager
{
    private const int EndlessLevelCount = 9;

    public NonStop NonStop { get; private set; } = new();
    /// <summary>The full time for a line, in seconds. <see cref="EndlessTimer"/> holds the time that is left.</summary>
    public float endlessTimer;
    public int endlessScore, previousEndlessHighscore;
    /// <summary>Nothing reads it.</summary>
    public bool timerStarted;

    /// <summary>
    /// Starts one of the layouts, chosen at random. The live event takes the price of the run, not this method.
    /// </summary>
    public void StartEndlessLevel(NonStop? rules = null)
    {
        NonStop = rules ?? new();
        int number = App.Current.Random.Next(EndlessLevelCount) + 1;
        LevelModel = new LevelModel();
        LevelModel.Setup(TextAsset.Load("EndlessLevels/EndlessLevel" + number)!, GameMode.NonStopZimo);
        loadedModelNumber = 0;  // makes sure that the next level of the campaign is loaded again
        Player.Tutorials.CheckAndSetupCurrentTutorials(LevelModel);
        BeginAttempt(number: 0, NonStop.LivesInLevel);
        previousEndlessHighscore = SaveSystem.GetData<EndlessEventPlayerData>().score;
        endlessScore = 0;
        endlessTimer = NonStop.Timer;
        SetLastLevelPlayed(number, GameMode.NonStopZimo);
        new LevelStartedEvent(levelStats).Send();
        Start(DelaySavingForBoard());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
    }
}
