namespace Zimoweave;

/// <summary>
/// After the last level of the map old ones return: from easy to hard and back, and turned, so that no evening repeats
/// another. New levels of the map end it.
/// </summary>
public sealed class ChampionsLotteryController : PersistentSingleton<ChampionsLotteryController>
{
    private static ChampionsLotteryPlayerData Data => Player.ChampionsLotteryPlayerData;

    public EventState State { get; private set; }
    /// <summary>It counts won levels.</summary>
    public bool isEventActive { get; private set; }

    public bool IsInProgress => State == EventState.InProgress;
    public bool IsEnding => State == EventState.Ending;
    public bool IsUnavailable => State == EventState.Unavailable;

    /// <summary>At the start and at every visit of the map: does it run?</summary>
    public void RefreshState()
    {
        LogLottery("RefreshStart");
        if (ConfigVariables.LotteryKillswitch == 1) Finish();
        else if (ConfigVariables.LotteryKillswitch == 2) KillEvent();
        else
        {
            Player.Chapters.ResolveChapterProgress();
            if (!Game.LastLevelReached) GoBackToCampaign();
            else if (Data.Ended) Init();
            else GoOn();
        }
        LogLottery("RefreshEnd");
    }

    private void GoBackToCampaign()
    {
        (State, Data.Ended) = (EventState.Unavailable, true);
        Uninitialize();
        Player.Chapters.ResolveChapterProgress();          // a new chapter can open now
        Game.ReloadNextLevel();
        Data.SaveOnline();
        ChapterObject.refreshExternalUi.Raise();
    }

    public void Init()
    {
        Data.Ended = false;
        SetupForNewLevelGeneration();
        GoOn();
        LogLottery("Init");
    }

    private void GoOn()
    {
        State = EventState.InProgress;
        ActivateEvent();
        Game.LoadNextLevelModel();
        ChapterObject.refreshExternalUi.Raise();
    }

    protected override void OnInstanceSet() => Listen(GameManager.OnAfterEndGame, OnAfterEndGame);

    public void ActivateEvent() => isEventActive = true;
    public void Uninitialize() => isEventActive = false;

    private void OnAfterEndGame(LevelStats stats)
    {
        if (!isEventActive || Game.IsTutorial || !stats.passed || !stats.IsMode(GameMode.ChampionsLottery)) return;
        SetupForNewLevelGeneration();
        Player.CurrentLevelTries = 0;
        WebServiceController.Instance.Changed(Player.Levels);
    }

    /// <summary>The next loading draws another level, of the next difficulty.</summary>
    public void SetupForNewLevelGeneration()
    {
        Data.CurrentLevel = 0;
        Data.CurrentRotation = App.Current.Random.Next(4);
        Data.CurrentDifficultyIndex++;
        Data.Save();
    }

    /// <summary>The server knows that it ran; which level was up is lost.</summary>
    public void RegenerateAfterReinstall()
    {
        SetupForNewLevelGeneration();
        LogLottery("Regenerate");
    }

    /// <summary>A level that a new version of the game no longer has is replaced.</summary>
    public void CheckLevelValidity()
    {
        if (Data.CurrentLevel == 0) return;
        if (TextAsset.Load(Game.GetRegularLevelPath(Data.CurrentLevel) + Data.CurrentLevel) != null) return;
        Log.Error("Raffle level is invalid, resetting to 0");
        Data.CurrentLevel = 0;
    }

    /// <summary>Its levels are no longer served.</summary>
    public void Finish()
    {
        State = EventState.Ending;
        ChapterObject.refreshExternalUi.Raise();
    }

    public void KillEvent()
    {
        (State, Data.Ended) = (EventState.Unavailable, true);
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
