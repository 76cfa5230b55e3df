namespace Zimoweave;

/// <summary>How an attempt at a level begins.</summary>
public sealed partial class GameManager
{
    /// <summary>Starts a level of the campaign. The index is the number of the level less one.</summary>
    public void StartLevel(int levelIndex)
    {
        LoadNextLevelModel();
        SetupTutorial();
        BeginAttempt(levelIndex + 1);
        levelStats.replay = playerInfo.IsLevelPlayed(levelStats.levelNumber);
        AddPlayerToStats();
        (chapter, mission) = (playerInfo.Chapters.GetCurrentChapterNumber(),
            playerInfo.Chapters.GetCurrentMissionNumber());
        SetLastLevelPlayed(levelStats.levelNumber, levelStats.gameMode);
        DressLevel();
        if (levelIndex >= 0)
        {
            const UserStateEvent.UserStateTriggerType trigger = UserStateEvent.UserStateTriggerType.LevelStarted;
            new UserStateEvent(trigger, AnalyticGroupUsageType.CreateNewGroup).Send();
            new UserStateEventCollector(trigger, AnalyticGroupUsageType.CreateNewGroup).Send();
        }
        if (IsTutorial) return;
        if (levelIndex == 0) new EnterLevelOneEvent().Send();
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        if (!isResumed) PayForLevel();
        Server.Changed(playerInfo.Levels);
        playerInfo.SegmentationSave.AddWinRateLevelTry(levelIndex);
        if (isResumed) return;
        new LevelStartedEvent(levelStats).Send();
        OnLevelStarted.Raise(levelStats);
    }

    /// <summary>The next level wears what is lent to the player, if that suits it. Its card shows the same.</summary>
    public void DressLevel()
    {
        playerInfo.CosmeticsSave.TakeOffTrialCosmetics();
        if (EventsManager.Get<SeasonPassController>().UseTrialCosmetics) playerInfo.CosmeticsSave.SetTrialCosmetics();
    }

    private void PayForLevel()
    {
        Start(PayWithBoard());
        if (!IsEnergyOnHold)
        {
            int cost = GetLevelCost(LevelModel);
            playerInfo.Currencies.Decrease(Consumable.Energy, cost, "level_map_try", "level_play_popup");
            playerInfo.AddStat(Consumable.Energy, cost);
        }
        playerInfo.CurrentLevelTries++;
        BoosterEffect.ResetBoosterEffectLocalUses();
    }

    /// <summary>
    /// The energy, or a ticket, is gone on the disk only when the board that it buys is there, too. Who leaves the game
    /// before it is seen finds it at the next start, if it is one that waits.
    /// </summary>
    private Steps PayWithBoard()
    {
        using var hold = SaveSystem.Hold(this, "level start");
        var before = tileManager;
        double latest = App.Current.RealTime + 5;
        bool isLeft = true;
        try
        {
            yield return Wait.Until(() =>
                (tileManager is { HasBegun: true } board && board != before) || App.Current.RealTime > latest);
            isLeft = false;
        }
        finally
        {
            if (isLeft) Log.Guard(TileManager.StoreUnseen, "a board that nobody has seen");
        }
    }

    /// <summary>Every kind of level calls it: whatever an attempt has of its own begins anew here.</summary>
    private void BeginAttempt(int number, int? lives = null)
    {
        playerInfo.CosmeticsSave.TakeOffTrialCosmetics();
        gameID = Guid.NewGuid().ToString();
        (inputMode, isInputModeLocked) = (InputMode.Fill, false);
        livesCount = lives ?? (LevelModel!.lives == 0 ? 3 : LevelModel.lives);
        levelStats = NewStats(LevelModel!, number);
    }

    /// <summary>For a tutorial that has none of its own: one cell to fill.</summary>
    private static readonly TextAsset tutorialLevel = new("Level 0",
        """{"levelName": "Level 0","levelPattern": [[0,0,0,0,0],[0,0,1,0,0],[0,0,0,0,0],[0,0,0,0,0],[0,0,0,0,0]]}""");

    private void SetupTutorial()
    {
        playerInfo.Tutorials.CheckAndSetupCurrentTutorials(LevelModel!);
        if (IsTutorial) SetupTutorialModel();
    }

    private void SetupTutorialModel()
    {
        TutorialModel = new LevelModel();
        TutorialModel.Setup(playerInfo.Tutorials.GetCurrentTutorial()?.FirstLevel ?? tutorialLevel, GameMode.Regular);
    }

    /// <summary>How strong the player is, and which boosters are free.</summary>
    private void AddPlayerToStats()
    {
        if (Elo.ServedLevel >= 1 && levelStats.Mode.MovesOn)
            (levelStats.levelId, levelStats.levelElo, levelStats.playerEloBefore) =
                (Elo.ServedLevel, Elo.ServedLevelElo, Elo.PlayerElo);
        else Elo.FillSpikeModeStats(levelStats, loadedModelNumber);
        levelStats.limitedTimePaintUsed = FreeUses(Consumable.BoosterPaint);
        levelStats.limitedTimeRocketUsed = FreeUses(Consumable.BoosterRocket);
        levelStats.limitedTimeShovelUsed = FreeUses(Consumable.BoosterShovel);

        // -1: it can't be used freely
        static int FreeUses(Consumable booster) => BoosterEffect.HasBoosterEffectLocalUses(booster) ? 0 : -1;
    }

    /// <summary>The record of an attempt that begins now, with what lies on its boards.</summary>
    private LevelStats NewStats(LevelModel level, int number)
    {
        bool layered = level.levelType == LevelType.Multilayered;
        List<LevelModel> boards = layered ? MultilayerComponent.LoadLayers(CurrentContentLevel) : [level];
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
            layerAmount = layered ? boards.Count : 0,
            hedgesInLevel = boards.Sum(board => board.GetHedgeCount()),
            wormsInLevel = boards.Sum(board => board.GetWormsCount()),
            frostTilesInLevel = boards.Sum(board => board.GetFrostTileCount()),
            frostLayersInLevel = boards.Sum(board => board.GetFrostLayerCount()),
            slimeTilesInLevel = boards.Sum(board => board.GetSlimesCount()),
            bubblesInLevel = boards.Sum(board => board.randomBubbles),
            beesInLevel = boards.Sum(board => board.GetNumberOfBees()),
            soapTilesInLevel = boards.Sum(board => board.GetSoapTilesCount()),
            bossName = layered ? null : level.GetBossName(),
            bossHealthRemaining = layered ? 0 : level.GetBossMaxLives(),
            levelFeatures = [.. boards.SelectMany(board => board.GetLevelFeatures())],
        };
        foreach (var board in boards) BossStats.Awaits(stats, board);
        return stats;
    }

    /// <summary>The energy that an attempt at this level takes: never more than comes back by itself.</summary>
    public int GetLevelCost(LevelModel? level = null)
    {
        bool isHard = (level ?? LevelModel)?.IsHardLevel == true;
        int cost = ConfigVariables.EnergyABTestGroup != 1
            ? isHard ? ConfigVariables.EnergyCostPerHardLevel : ConfigVariables.EnergyCostPerLevel
            : playerInfo.Currencies.IsReducedEnergy ? ConfigVariables.EnergyCostReduced
            : ConfigVariables.EnergyCostFull;
        return Math.Min(cost, ConfigVariables.MaximumEnergy);
    }

    /// <summary>The board has entered: the player may begin.</summary>
    public void OnStartGame()
    {
        PauseGame(false);
        if (IsTutorial) playerInfo.Tutorials.RunCurrentTutorial();
        else playerInfo.FunnelsSave.AddEnterLevel(levelStats.levelNumber);
    }
}
