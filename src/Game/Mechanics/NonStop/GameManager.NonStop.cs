namespace Zimoweave;

/// <summary>How an attempt at a non-stop level begins.</summary>
public sealed partial class GameManager
{
    private const int EndlessLayouts = 9;

    public NonStop NonStop { get; private set; } = new();

    /// <summary>Opens one of the layouts. What a run costs is up to the event.</summary>
    public void StartEndlessLevel(NonStop? rules = null)
    {
        NonStop = rules ?? new();
        int number = App.Current.Random.Next(EndlessLayouts) + 1;
        LevelModel = new LevelModel();
        LevelModel.Setup(TextAsset.Load("EndlessLevels/EndlessLevel" + number)!, GameMode.NonStopZimo);
        loadedModelNumber = 0;                          // the next level of the campaign is loaded anew
        playerInfo.Tutorials.CheckAndSetupCurrentTutorials(LevelModel);
        BeginAttempt(number: 0, NonStop.LivesInLevel);
        previousEndlessHighscore = SaveSystem.GetData<EndlessEventPlayerData>().score;
        (endlessScore, endlessTimer) = (0, NonStop.Timer);
        SetLastLevelPlayed(number, GameMode.NonStopZimo);
        new LevelStartedEvent(levelStats).Send();
        Start(PayWithBoard());
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
    }
}
