namespace Zimoweave;

/// <summary>
/// The champions raffle. After the last level of the map, old levels come back, rotated and with changing difficulty:
/// from easy to hard and back again. The raffle ends when the map gets new levels.
/// </summary>
public sealed class ChampionsLotteryController : PersistentSingleton<ChampionsLotteryController>
{
    /// <summary>The values of the server's switch for the raffle. 0: it runs as usual.</summary>
    private const int SwitchEnding = 1, SwitchOff = 2;

    private static ChampionsLotteryPlayerData Data => Player.ChampionsLotteryPlayerData;

    public EventState State { get; private set; }
    /// <summary>True while won levels count for the raffle.</summary>
    public bool isEventActive { get; private set; }

    public bool IsInProgress => State == EventState.InProgress;
    public bool IsEnding => State == EventState.Ending;
    public bool IsUnavailable => State == EventState.Unavailable;

    /// <summary>
    /// Starts, continues or ends the raffle. Called at the start of the game and at every visit to the map.
    /// </summary>
    public void RefreshState()
    {
        LogLottery("RefreshStart");
        if (ConfigVariables.LotteryKillswitch == SwitchEnding) Finish();
        else if (ConfigVariables.LotteryKillswitch == SwitchOff) KillEvent();
        else
        {
            Player.Chapters.ResolveChapterProgress();
            if (!Game.LastLevelReached) GoBackToCampaign();
            else if (Data.Ended) Init();
            else ContinueRaffle();
        }
        LogLottery("RefreshEnd");
    }

    /// <summary>Ends the raffle, because the map has levels for the player.</summary>
    private void GoBackToCampaign()
    {
        State = EventState.Unavailable;
        Data.Ended = true;
        Uninitialize();
        Player.Chapters.ResolveChapterProgress();  // a new chapter can open now
        Game.ReloadNextLevel();
        Data.SaveOnline();
        ChapterObject.refreshExternalUi.Raise();
    }

    /// <summary>Starts the raffle, because the player has passed the last level of the map.</summary>
    public void Init()
    {
        Data.Ended = false;
        SetupForNewLevelGeneration();
        ContinueRaffle();
        LogLottery("Init");
    }

    private void ContinueRaffle()
    {
        State = EventState.InProgress;
        ActivateEvent();
        Game.LoadNextLevelModel();
        ChapterObject.refreshExternalUi.Raise();
    }

    protected override void OnInstanceSet() => Listen(GameManager.OnAfterEndGame, OnAfterEndGame);

    public void ActivateEvent() => isEventActive = true;
    /// <summary>Stops counting won levels for the raffle.</summary>
    public void Uninitialize() => isEventActive = false;

    private void OnAfterEndGame(LevelStats stats)
    {
        if (!isEventActive || Game.IsTutorial || !stats.passed || !stats.IsMode(GameMode.ChampionsLottery)) return;
        SetupForNewLevelGeneration();
        Player.CurrentLevelTries = 0;
        WebServiceController.Instance.Upload(Player.Levels);
    }

    /// <summary>Prepares the next level: it is drawn when it is loaded, with the next difficulty.</summary>
    public void SetupForNewLevelGeneration()
    {
        Data.CurrentLevel = 0;
        Data.CurrentRotation = App.Current.Random.Next(4);
        Data.CurrentDifficultyIndex++;
        Data.Save();
    }

    /// <summary>
    /// Prepares a new level after the game was installed again. The server knows that the raffle was running, but not
    /// the level.
    /// </summary>
    public void RegenerateAfterReinstall()
    {
        SetupForNewLevelGeneration();
        LogLottery("Regenerate");
    }

    /// <summary>Discards the drawn level if this version of the game no longer has it.</summary>
    public void CheckLevelValidity()
    {
        if (Data.CurrentLevel == 0) return;
        if (TextAsset.Load(Game.GetRegularLevelPath(Data.CurrentLevel) + Data.CurrentLevel) != null) return;
        Log.Error("Raffle level is invalid, resetting to 0");
        Data.CurrentLevel = 0;
    }

    /// <summary>Stops serving the raffle's levels.</summary>
    public void Finish()
    {
        State = EventState.Ending;
        ChapterObject.refreshExternalUi.Raise();
    }

    /// <summary>Ends the raffle at once, because the server has turned it off.</summary>
    public void KillEvent()
    {
        State = EventState.Unavailable;
        Data.Ended = true;
        Data.Save();
        Uninitialize();
        Game.ReloadNextLevel();
        ChapterObject.refreshExternalUi.Raise();
    }

    internal static void LogLottery(string text) => DebugLogger.Log(LoggingTopic.Events, $"""
        ======={text}=======
        Ended {Data.Ended}
        CurrentLevel {Data.CurrentLevel}
        CurrentDifficulty {Data.CurrentDifficultyIndex}

        """);
}
