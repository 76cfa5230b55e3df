/*
 * Prepares an attempt at a campaign level and charges for it. StartLevel loads the level, sets up
 * a tutorial if one is due, fills levelStats and then takes one of three ways: a tutorial returns
 * before any payment, a resumed board isn't charged again, and a fresh attempt pays and is
 * announced. Saving is held while the paid attempt waits for its board. OnStartGame then lifts the
 * pause and runs the tutorial or notes the level as entered.
 */
namespace Zimoweave;

/// <summary>How an attempt at a level begins.</summary>
public sealed partial class GameManager
{
    /// <summary>Starts a level of the campaign. The index is the number of the level less one.</summary>
    public void StartLevel(int levelIndex)
    {
        // The order matters: the statistics are read from the loaded LevelModel, and the next call
        // reads the level number from those statistics.
        SetupLevel();
        SetupLevelStats(levelIndex);
        SetLastLevelPlayed(levelStats.levelNumber, levelStats.gameMode);
        playerInfo.CosmeticsSave.SetTrialCosmetics();
        if (levelIndex >= 0)
            new UserStateEvent(UserStateEvent.UserStateTriggerType.LevelStarted, AnalyticGroupUsageType.CreateNewGroup).Send();
        if (IsTutorial)
        {
            bonusLevelElements = 0;
            return;
        }
        if (levelIndex == 0) new EnterLevelOneEvent().Send();
        bool isResumed = SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true };
        if (!isResumed) PayForLevel();
        Server.Request(Server.SavePlayerProgress(levels: true));
        // A resumed attempt isn't announced again, and it keeps its bonusLevelElements instead of
        // starting from 0.
        if (isResumed) return;
        new LevelStartedEvent(levelStats).Send();
        OnLevelStarted.Raise(levelStats);
        bonusLevelElements = 0;
    }

    /// <summary>
    /// While energy is on hold nothing is deducted, but the try still counts and the boosters'
    /// local uses are still reset.
    /// </summary>
    private void PayForLevel()
    {
        // Comes before the deduction, because the hold is meant to cover it.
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

    /// <summary>The energy is gone on the disk only when the board that it buys is there, too.</summary>
    private Steps PayWithBoard()
    {
        using var hold = SaveSystem.Hold(this, "level start");
        // The previous level's board may still be here and has already begun, so only a different
        // board ends the wait.
        var before = tileManager;
        // Limits the wait, so that a board that never begins can't hold up saving for good.
        double latest = App.Current.RealTime + 5;
        yield return Wait.Until(() =>
            (tileManager is { HasBegun: true } board && board != before) || App.Current.RealTime > latest);
    }

    private void SetupLevel()
    {
        LoadNextLevelModel();
        BeginAttempt();
        (chapter, mission) = (playerInfo.Chapters.GetCurrentChapterNumber(),
            playerInfo.Chapters.GetCurrentMissionNumber());
    }

    private void BeginAttempt()
    {
        gameID = Guid.NewGuid().ToString();
        levelStartTime = Util.DateNow;
        (inputMode, isInputModeLocked) = (InputMode.Fill, false);
        SetupTutorial();
        // A level that gives 0 lives gets 3; one that gives 5 gets 5.
        livesCount = LevelModel!.lives == 0 ? 3 : LevelModel.lives;
    }

    /// <summary>For a tutorial that has none of its own: one cell to fill.</summary>
    private static readonly TextAsset tutorialLevel = new("Level 0",
        """{"levelName": "Level 0","levelPattern": [[0,0,0,0,0],[0,0,1,0,0],[0,0,0,0,0],[0,0,0,0,0],[0,0,0,0,0]]}""");

    private void SetupTutorial()
    {
        playerInfo.Tutorials.CheckAndSetupCurrentTutorials(LevelModel!);
        // Only meaningful after the check above, which decides whether a tutorial is due.
        if (!IsTutorial) return;
        TutorialModel = new LevelModel();
        TutorialModel.Setup(playerInfo.Tutorials.GetCurrentTutorial()?.FirstLevel ?? tutorialLevel, GameMode.Regular);
    }

    /// <summary>
    /// Index 0 becomes level number 1. The grid size is the number of rows in the pattern.
    /// </summary>
    private void SetupLevelStats(int levelIndex)
    {
        var level = LevelModel!;
        levelStats = new LevelStats
        {
            levelNumber = levelIndex + 1,
            replay = playerInfo.IsLevelPlayed(levelIndex + 1),
            levelVersion = level.levelVersion,
            levelType = level.levelType,
            difficulty = level.difficulty,
            gameMode = level.gameMode,
            timeStarted = Util.DateNow.Ticks.ToString(),
            gridSize = level.levelPattern.GetLength(0),
            noMistakeLevel = level.IsNoMistake,
            numberOfLives = level.lives,
            hedgesInLevel = level.GetHedgeCount(),
            wormsInLevel = level.GetWormsCount(),
            frostTilesInLevel = level.GetFrostTileCount(),
            frostLayersInLevel = level.GetFrostLayerCount(),
            slimeTilesInLevel = level.GetSlimesCount(),
            bubblesInLevel = level.randomBubbles,
            beesInLevel = level.GetNumberOfBees(),
            soapTilesInLevel = level.GetSoapTilesCount(),
            bossName = level.GetBossName(),
            bossHealthRemaining = level.GetBossMaxLives(),
            levelFeatures = level.GetLevelFeatures(),
        };
    }

    /// <summary>The energy that an attempt at this level takes.</summary>
    public int GetLevelCost(LevelModel? level = null)
    {
        // In this group the level's difficulty plays no part; only the player's reduced energy
        // changes the price.
        if (ConfigVariables.EnergyABTestGroup == 1)
            return playerInfo.Currencies.IsReducedEnergy ? ConfigVariables.EnergyCostReduced
                : ConfigVariables.EnergyCostFull;
        // Without an argument the current level counts; if there is none either, the normal price
        // applies.
        return (level ?? LevelModel)?.IsHardLevel == true ? ConfigVariables.EnergyCostPerHardLevel
            : ConfigVariables.EnergyCostPerLevel;
    }

    /// <summary>The board has entered: the player may begin.</summary>
    public void OnStartGame()
    {
        // Takes back only the requested pause: the board stays blocked while a HoldPause lease is
        // open.
        PauseGame(false);
        if (IsTutorial) playerInfo.Tutorials.RunCurrentTutorial();
        else playerInfo.FunnelsSave.AddEnterLevel(levelStats.levelNumber);
    }
}
