namespace Zimoweave;

/// <summary>How an attempt ends, and who hears of it in which order.</summary>
public sealed partial class GameManager
{
    /// <summary>Ends the attempt, once.</summary>
    public void EndGame(bool isSuccess, Action? onFinish = null)
    {
        if (gameEndInProgress) return;
        if (tileManager != null) tileManager.endCoroutineAlreadyCalled = true;
        Start(EndGameC(isSuccess, onFinish));
    }

    /// <summary>After a continue or a booster: is the board done?</summary>
    public void CheckForEndgame()
    {
        if (IsTutorial || tileManager is not { endCoroutineAlreadyCalled: false } board) return;
        if (board.PlayedLevelType == LevelType.Worm) board.CheckWormsDone();
        else if (board.CheckGameDone())
        {
            board.RevealPictogram();
            EndGame(true);
        }
    }

    /// <summary>
    /// What the attempt changes reaches the disk at once: a game killed meanwhile goes on with the full board, one that
    /// is left in time keeps the result.
    /// </summary>
    private Steps EndGameC(bool isSuccess, Action? onFinish)
    {
        if (isSuccess) tileManager?.TryCreateRegularSnapshot();
        yield return Wait.Seconds(.15f);
        using var hold = SaveSystem.Hold(this, "level end");
        using var result = this.Lease("level result", () => Record(isSuccess));
        SnapshotReset();
        gameEndInProgress = true;
        InputBlockerController.BlockInput("default", BlockerType.Ui);

        levelStats.passed = isSuccess;
        if (levelStats.gameMode is GameMode.Regular or GameMode.ChampionsLottery or GameMode.Timed)
            levelStats.goldEarnedInLevel = bonusLevelElements + GetPointsFromLivesRemaining();
        OnLevelOver.Raise(levelStats);
        OnBeforeEndGameFeatures.Raise(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        PauseGame(true);
        yield return Wait.Seconds(.5f);

        OnEndGame.Raise(levelStats);
        OnAfterEndGame.Raise(levelStats);
        result.Dispose();

        InputBlockerController.UnblockInput("default", BlockerType.Ui);
        gameEndInProgress = false;
        onFinish?.Invoke();
        DebugLogger.Log(LoggingTopic.GamePlay, "EndGameCoroutine finished!");
    }

    private void Record(bool isSuccess)
    {
        SnapshotReset();
        if (isSuccess && !IsTutorial) RecordPass();
        bonusLevelElements = 0;
    }

    private void RecordPass()
    {
        if (levelStats.IsMode(GameMode.Regular))
        {
            playerInfo.Levels.AddPassedLevel(levelStats.levelNumber);
            playerInfo.Levels.Save();
        }
        if (levelStats.gameMode is GameMode.Regular or GameMode.ChampionsLottery)
            playerInfo.Currencies.Increase([new Reward(Consumable.Coin, levelStats.goldEarnedInLevel)], "level_map_pass_level", "level_completed");
    }

    /// <summary>The coins for lives that are left.</summary>
    public int GetPointsFromLivesRemaining() => livesCount * ConfigVariables.CoinsGainedPerLifeSaved;

    /// <summary>The player leaves the level.</summary>
    public void LevelQuit()
    {
        SnapshotReset();
        levelStats.failReason = "quit";
        NotifyLevelOver();
    }
}
