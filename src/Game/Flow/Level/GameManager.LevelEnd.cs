namespace Zimoweave;

/// <summary>
/// Ends attempts, and raises the events for that in a fixed order. Nothing is saved between the last move and the
/// payment of the coins: if the game is killed, either the win is recorded or the board is as it was before.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>The game modes that pay coins for a passed level.</summary>
    public static readonly List<GameMode> CoinEarningModes =
        [.. Enum.GetValues<GameMode>().Where(mode => LevelMode.Of(mode).PaysCoins)];

    private bool endHasBegun;

    /// <summary>Ends the current attempt. Further calls are ignored until the end is recorded.</summary>
    public void EndGame(bool isSuccess, Action? onFinish = null)
    {
        if (gameEndInProgress || endHasBegun) return;
        if (isSuccess && tileManager?.GoToNextLayer() == true) return;
        endHasBegun = true;
        InputBlockerController.BlockInput("default", BlockerType.Ui);       // nothing can be left or bought now
        if (isSuccess) KeepFailContext = false;
        if (levelStats.Mode.EndsAtOnce) levelStats.Mode.RecordEnd(EndSpecialLevel);
        else
        {
            if (tileManager != null) tileManager.endCoroutineAlreadyCalled = true;
            Start(EndGameC(isSuccess, onFinish));
        }
        BoosterEffect.ResetBoosterEffectLocalUses();
    }

    /// <summary>
    /// Gives up a lost level and goes to the map. The screen is covered at once, so that the lost board isn't seen
    /// again while the end is recorded.
    /// </summary>
    public void LeaveLostLevel(Action? recorded = null)
    {
        if (gameEndInProgress || endHasBegun) return;
        var scenes = ZimoSceneManager.Instance;
        scenes.Start(scenes.Cover());
        EndGame(false, () =>
        {
            recorded?.Invoke();
            scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        });
    }

    /// <summary>Ends the level if the board is done. Called after moves and after a continue.</summary>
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

    private Steps EndGameC(bool isSuccess, Action? onFinish)
    {
        if (isSuccess) tileManager?.TryCreateRegularSnapshot();
        Lease? unwritten = null;
        try
        {
            yield return Wait.Seconds(.15f);
            unwritten = SaveSystem.DelaySaving(this, "end of a level");
            CloseAttempt(isSuccess);
            yield return Wait.Seconds(.5f);
        }
        finally                     // the level counts even if the player quits the game meanwhile
        {
            if (unwritten == null)
            {
                unwritten = SaveSystem.DelaySaving(this, "end of a level");
                CloseAttempt(isSuccess);
            }
            RecordAttempt(isSuccess);
            unwritten.End();
        }
        onFinish?.Invoke();
        DebugLogger.Log(LoggingTopic.GamePlay, "EndGameCoroutine finished!");
    }

    /// <summary>
    /// Deletes the saved board and the attempt's id. The board may stay visible for a while, but isn't saved any more.
    /// </summary>
    private void ForgetAttempt()
    {
        SnapshotReset();
        gameID = "";
    }

    /// <summary>Completes the attempt's record, and lets live events, quests and streaks count it.</summary>
    private void CloseAttempt(bool isSuccess)
    {
        gameEndInProgress = true;
        ForgetAttempt();
        levelStats.passed = isSuccess;
        if (isSuccess && levelStats.Mode.AdvancesMap) playerInfo.LastPassedLevel = levelStats.levelNumber;
        if (isSuccess) playerInfo.SegmentationSave.RecordLevelCompletion();
        if (!IsTutorial && levelStats.Mode.AdvancesMap) SubmitEloResult(isSuccess);

        OnLevelOver.Raise(levelStats);
        levelStats.CalculatePay(livesCount);
        OnBeforeEndGameFeatures.Raise(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        playerInfo.AddLevelStats(levelStats);
        CheckForMapInteraction(levelStats.levelNumber, isSuccess && levelStats.Mode.AdvancesMap);
        PauseGame(true);
    }

    /// <summary>Shows the win and records everything that it brings, both in the same frame.</summary>
    private void RecordAttempt(bool isSuccess)
    {
        OnEndGame.Raise(levelStats);
        OnAfterEndGame.Raise(levelStats);
        if (isSuccess && !IsTutorial)
        {
            if (levelStats.Mode.AdvancesMap) RecordPass();
            if (levelStats.Mode.PaysCoins) PayLevel();
        }
        playerInfo.TimedLevels.CountLevel(levelStats);
        Server.Upload(playerInfo.DailyQuests, playerInfo.Achievements);
        if (isSuccess) Server.Upload(playerInfo.WeeklyLeaderboard);
        playerInfo.DailyWinStreak.Sync();
        new LevelPlayedEvent(levelStats).Send();
        InputBlockerController.UnblockInput("default", BlockerType.Ui);
        gameEndInProgress = endHasBegun = false;
    }

    private void RecordPass()
    {
        LastLevelCompleted = levelStats.levelNumber;
        playerInfo.AddOrUpdateLevelInfo(levelStats.levelNumber, mission);
        playerInfo.CurrentLevelTries = 0;
        Server.Upload(playerInfo.Levels, playerInfo.Chapters, playerInfo.Tutorials);
        playerInfo.FunnelsSave.AddFinishLevel(levelStats.levelNumber);
        if (ConfigVariables.MilestoneAnalyticsLevels.Contains(levelStats.levelNumber))
            BackendSdkController.SendEvent($"level_{levelStats.levelNumber}_played");
    }

    /// <summary>Ends a block puzzle or a duel. These are recorded in one step and pay by their own rules.</summary>
    private void EndSpecialLevel()
    {
        gameEndInProgress = true;
        playerInfo.AddLevelStats(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        PauseGame(true);
        OnEndGame.Raise(levelStats);
        Server.Upload(playerInfo.DailyQuests, playerInfo.Achievements, playerInfo.WeeklyLeaderboard);
        new LevelPlayedEvent(levelStats).Send();
        LevelModel = null;
        LoadNextLevelModel();
        InputBlockerController.UnblockInput("default", BlockerType.Ui);
        gameEndInProgress = endHasBegun = false;
    }

    /// <summary>Called when the player leaves the level.</summary>
    public void LevelQuit()
    {
        if (IsTutorial)                                 // the level itself hasn't begun, so nothing is lost
        {
            levelStats.failReason = "quit";
            new LevelPlayedEvent(levelStats, manualQuit: true).Send();
            playerInfo.Tutorials.QuitTutorials();
            return;
        }
        KeepFailContext = false;
        tileManager?.endCoroutineAlreadyCalled = true;      // jelly that is still flying can't win the level any more
        ForgetAttempt();
        if (levelStats.IsMode(GameMode.Timed)) playerInfo.TimedLevels.ResetTimedCounter();
        Server.Upload(playerInfo.DailyQuests, playerInfo.Achievements, playerInfo.WeeklyLeaderboard);
        levelStats.failReason = "quit";
        new LevelPlayedEvent(levelStats, manualQuit: true).Send();
        NotifyLevelOver(levelStats);
        OnLevelQuit.Raise(levelStats);
        playerInfo.Tutorials.QuitTutorials();
    }

    private static EloSystemController Elo => EloSystemController.Instance;

    /// <summary>Reports the result to the skill rating, by which the next level is chosen.</summary>
    public void SubmitEloResult(bool isSuccess, LevelStats? stats = null)
    {
        stats ??= levelStats;
        Elo.SubmitLevelResult(isSuccess, stats);
        if (stats.levelId < 1) return;
        stats.playerEloAfter = Elo.PlayerElo;
        stats.eloMultiplier = Elo.EloMultiplier;
        stats.eloGameMode = Elo.EloGameMode;
    }

    public void SubmitEloLoss()
    {
        if (!IsTutorial && levelStats.Mode.AdvancesMap) SubmitEloResult(false);
    }
}
