namespace Zimoweave;

/// <summary>Starts attempts at levels.</summary>
public sealed partial class GameManager
{
    /// <summary>The board for tutorials that have none of their own, with one cell to fill.</summary>
    private static readonly TextAsset tutorialLevel = new("Level 0",
        """{"levelName": "Level 0","levelPattern": [[0,0,0,0,0],[0,0,1,0,0],[0,0,0,0,0],[0,0,0,0,0],[0,0,0,0,0]]}""");

    /// <summary>
    /// Starts a level of the campaign. The index is the level's number minus one; -1 is the first tutorial, which comes
    /// before level 1.
    /// </summary>
    public void StartLevel(int levelIndex)
    {
        LoadNextLevelModel();
        SetupTutorial();
        BeginAttempt(levelIndex + 1);

        levelStats.replay = Player.IsLevelPlayed(levelStats.levelNumber);
        AddPlayerToStats();
        chapter = Player.Chapters.GetCurrentChapterNumber();
        mission = Player.Chapters.GetCurrentMissionNumber();
        SetLastLevelPlayed(levelStats.levelNumber, levelStats.gameMode);
        ApplyTrialCosmetics();
        if (levelIndex >= 0) ReportUserState();
        if (IsTutorial) return;

        if (levelIndex == 0) new EnterLevelOneEvent().Send();
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        if (!isResumed) PayForLevel();
        Server.Upload(Player.Levels);
        Player.SegmentationSave.AddWinRateLevelTry(levelIndex);
        if (isResumed) return;
        new LevelStartedEvent(levelStats).Send();
        OnLevelStarted.Raise(levelStats);
    }

    private static void ReportUserState()
    {
        const UserStateEvent.UserStateTriggerType trigger = UserStateEvent.UserStateTriggerType.LevelStarted;
        new UserStateEvent(trigger, AnalyticGroupUsageType.CreateNewGroup).Send();
        new UserStateEventCollector(trigger, AnalyticGroupUsageType.CreateNewGroup).Send();
    }

    /// <summary>
    /// Puts on the cosmetics that the player may try out in the next level. The level's card shows the same.
    /// </summary>
    public void ApplyTrialCosmetics()
    {
        Player.CosmeticsSave.RemoveTrialCosmetics();
        if (EventsManager.Get<SeasonPassController>().UseTrialCosmetics) Player.CosmeticsSave.SetTrialCosmetics();
    }

    private void PayForLevel()
    {
        Start(DelaySavingForBoard());
        if (!IsEnergyOnHold)
        {
            int cost = GetLevelCost(LevelModel);
            Player.Currencies.Decrease(Consumable.Energy, cost, "level_map_try", "level_play_popup");
            Player.AddStat(Consumable.Energy, cost);
        }
        Player.CurrentLevelTries++;
        BoosterEffect.ResetBoosterEffectLocalUses();
    }

    /// <summary>
    /// Delays saving until the new board exists, so that the energy or ticket is never lost without it. If the player
    /// quits the game before that, the board is saved all the same, and can be continued at the next start if its mode
    /// allows that.
    /// </summary>
    private Steps DelaySavingForBoard()
    {
        using var delayedSaving = SaveSystem.DelaySaving(this, "level start");
        var oldBoard = tileManager;
        bool isGameClosing = true;
        try
        {
            yield return Wait.Until(() => tileManager is { HasBegun: true } board && board != oldBoard, maxSeconds: 5);
            isGameClosing = false;
        }
        finally
        {
            if (isGameClosing) Log.Guard(TileManager.SaveUnseenBoard, "a board that nobody has seen");
        }
    }

    /// <summary>Resets everything that belongs to a single attempt. Every kind of level calls this.</summary>
    private void BeginAttempt(int number, int? lives = null)
    {
        Player.CosmeticsSave.RemoveTrialCosmetics();
        gameID = Guid.NewGuid().ToString();
        inputMode = InputMode.Fill;
        isInputModeLocked = false;
        // Only a level without a file, such as a block puzzle, has 0 lives here.
        int levelLives = LevelModel!.lives == 0 ? 3 : LevelModel.lives;
        livesCount = lives ?? levelLives;
        levelStats = CreateStats(LevelModel, number);
    }

    private void SetupTutorial()
    {
        Player.Tutorials.CheckAndSetupCurrentTutorials(LevelModel!);
        if (IsTutorial) SetupTutorialModel();
    }

    private void SetupTutorialModel()
    {
        TutorialModel = new LevelModel();
        TutorialModel.Setup(Player.Tutorials.GetCurrentTutorial()?.FirstLevel ?? tutorialLevel, GameMode.Regular);
    }

    /// <summary>Adds the player's skill rating and the free boosters to the attempt's record.</summary>
    private void AddPlayerToStats()
    {
        if (Elo.ServedLevel >= 1 && levelStats.Mode.AdvancesMap)
        {
            levelStats.levelId = Elo.ServedLevel;
            levelStats.levelElo = Elo.ServedLevelElo;
            levelStats.playerEloBefore = Elo.PlayerElo;
        }
        else Elo.FillSpikeModeStats(levelStats, loadedModelNumber);
        levelStats.limitedTimePaintUsed = FreeUses(Consumable.BoosterPaint);
        levelStats.limitedTimeRocketUsed = FreeUses(Consumable.BoosterRocket);
        levelStats.limitedTimeShovelUsed = FreeUses(Consumable.BoosterShovel);

        // Returns the number of free uses so far, or -1 if the booster isn't free in this level.
        static int FreeUses(Consumable booster) => BoosterEffect.HasBoosterEffectLocalUses(booster) ? 0 : -1;
    }

    /// <summary>Creates the record of a new attempt, with everything that lies on its boards.</summary>
    private LevelStats CreateStats(LevelModel level, int number)
    {
        bool hasLayers = level.levelType == LevelType.Multilayered;
        List<LevelModel> boards = hasLayers ? MultilayerComponent.LoadLayers(CurrentContentLevel) : [level];
        var stats = new LevelStats
        {
            levelNumber = number,
            levelVersion = level.levelVersion,
            levelType = level.levelType,
            difficulty = level.difficulty,
            gameMode = level.gameMode,
            timeStarted = Util.DateNow.Ticks.ToString(),
            gridSize = level.levelPattern.GetLength(0),
            noMistakeLevel = level.IsNoMistake,
            numberOfLives = level.lives,
            layerAmount = hasLayers ? boards.Count : 0,
            hedgesInLevel = boards.Sum(board => board.GetHedgeCount()),
            wormsInLevel = boards.Sum(board => board.GetWormsCount()),
            frostTilesInLevel = boards.Sum(board => board.GetFrostTileCount()),
            frostLayersInLevel = boards.Sum(board => board.GetFrostLayerCount()),
            slimeTilesInLevel = boards.Sum(board => board.GetSlimesCount()),
            bubblesInLevel = boards.Sum(board => board.randomBubbles),
            beesInLevel = boards.Sum(board => board.GetNumberOfBees()),
            soapTilesInLevel = boards.Sum(board => board.GetSoapTilesCount()),
            bossName = hasLayers ? null : level.GetBossName(),
            bossHealthRemaining = hasLayers ? 0 : level.GetBossMaxLives(),
            levelFeatures = [.. boards.SelectMany(board => board.GetLevelFeatures())],
        };
        foreach (var board in boards) BossStats.RecordBoss(stats, board);
        return stats;
    }

    /// <summary>
    /// Returns the energy that an attempt at this level costs. It is never more than the maximum that comes back by
    /// itself.
    /// </summary>
    public int GetLevelCost(LevelModel? level = null) =>
        Math.Min(GetCostWithoutLimit(level ?? LevelModel), ConfigVariables.MaximumEnergy);

    private int GetCostWithoutLimit(LevelModel? level)
    {
        if (ConfigVariables.EnergyABTestGroup == 1)
        {
            bool isReduced = Player.Currencies.IsReducedEnergy;
            return isReduced ? ConfigVariables.EnergyCostReduced : ConfigVariables.EnergyCostFull;
        }
        return level?.IsHardLevel == true ? ConfigVariables.EnergyCostPerHardLevel : ConfigVariables.EnergyCostPerLevel;
    }

    /// <summary>Lets the player begin. Called when the board's entry animation is over.</summary>
    public void OnStartGame()
    {
        PauseGame(false);
        if (IsTutorial) Player.Tutorials.RunCurrentTutorial();
        else Player.FunnelsSave.AddEnterLevel(levelStats.levelNumber);
    }
}
