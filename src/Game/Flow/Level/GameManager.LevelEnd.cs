namespace Zimoweave;

/// <summary>
/// How an attempt ends, and who hears of it in which order. Nothing is written to the disk between the last move and
/// the coins: a killed game has either recorded the win, or finds the board as it stood before.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>Levels that pay coins when they are passed.</summary>
    public static readonly List<GameMode> CoinEarningModes =
        [.. Enum.GetValues<GameMode>().Where(mode => LevelMode.Of(mode).PaysCoins)];

    private bool endHasBegun;

    /// <summary>Ends the attempt, once.</summary>
    public void EndGame(bool isSuccess, Action? onFinish = null)
    {
        if (gameEndInProgress || endHasBegun) return;
        if (isSuccess && tileManager?.GoToNextLayer() == true) return;
        endHasBegun = true;
        InputBlockerController.BlockInput("default", BlockerType.Ui);       // nobody leaves or buys anything now
        if (isSuccess) KeepFailContext = false;
        if (levelStats.Mode.EndsAtOnce) levelStats.Mode.Settle(EndSpecialLevel);
        else
        {
            if (tileManager != null) tileManager.endCoroutineAlreadyCalled = true;
            Start(EndGameC(isSuccess, onFinish));
        }
        BoosterEffect.ResetBoosterEffectLocalUses();
    }

    /// <summary>
    /// The player gives up and goes to the map. The screen is covered at once: nobody sees the lost board again while
    /// the end is recorded.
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

    /// <summary>After moves, and after a continue: is the board done?</summary>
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
            unwritten = SaveSystem.Hold(this, "end of a level");
            CloseAttempt(isSuccess);
            yield return Wait.Seconds(.5f);
        }
        finally                     // a player who leaves the game meanwhile has played the level all the same
        {
            if (unwritten == null)
            {
                unwritten = SaveSystem.Hold(this, "end of a level");
                CloseAttempt(isSuccess);
            }
            RecordAttempt(isSuccess);
            unwritten.End();
        }
        onFinish?.Invoke();
        DebugLogger.Log(LoggingTopic.GamePlay, "EndGameCoroutine finished!");
    }

    /// <summary>Its board may still stand for a while: it isn't stored any more.</summary>
    private void ForgetAttempt()
    {
        SnapshotReset();
        gameID = "";
    }

    /// <summary>Fills the attempt's record, and lets live events, quests and streaks count it.</summary>
    private void CloseAttempt(bool isSuccess)
    {
        gameEndInProgress = true;
        ForgetAttempt();
        levelStats.passed = isSuccess;
        if (isSuccess && levelStats.Mode.MovesOn) playerInfo.LastPassedLevel = levelStats.levelNumber;
        if (isSuccess) playerInfo.SegmentationSave.RecordLevelCompletion();
        if (!IsTutorial && levelStats.Mode.MovesOn) SubmitEloResult(isSuccess);

        OnLevelOver.Raise(levelStats);
        levelStats.WorkOutPay(livesCount);
        OnBeforeEndGameFeatures.Raise(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        playerInfo.AddLevelStats(levelStats);
        CheckForMapInteraction(levelStats.levelNumber, isSuccess && levelStats.Mode.MovesOn);
        PauseGame(true);
    }

    /// <summary>The win is shown, and everything that it means is recorded in the same moment.</summary>
    private void RecordAttempt(bool isSuccess)
    {
        OnEndGame.Raise(levelStats);
        OnAfterEndGame.Raise(levelStats);
        if (isSuccess && !IsTutorial)
        {
            if (levelStats.Mode.MovesOn) RecordPass();
            if (levelStats.Mode.PaysCoins) PayLevel();
        }
        playerInfo.TimedLevels.CountLevel(levelStats);
        Server.Changed(playerInfo.DailyQuests, playerInfo.Achievements);
        if (isSuccess) Server.Changed(playerInfo.WeeklyLeaderboard);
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
        Server.Changed(playerInfo.Levels, playerInfo.Chapters, playerInfo.Tutorials);
        playerInfo.FunnelsSave.AddFinishLevel(levelStats.levelNumber);
        if (ConfigVariables.MilestoneAnalyticsLevels.Contains(levelStats.levelNumber))
            BackendSdkController.SendEvent($"level_{levelStats.levelNumber}_played");
    }

    /// <summary>The block puzzle and duels end in one moment, and pay by their own rules.</summary>
    private void EndSpecialLevel()
    {
        gameEndInProgress = true;
        playerInfo.AddLevelStats(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        PauseGame(true);
        OnEndGame.Raise(levelStats);
        Server.Changed(playerInfo.DailyQuests, playerInfo.Achievements, playerInfo.WeeklyLeaderboard);
        new LevelPlayedEvent(levelStats).Send();
        LevelModel = null;
        LoadNextLevelModel();
        InputBlockerController.UnblockInput("default", BlockerType.Ui);
        gameEndInProgress = endHasBegun = false;
    }

    /// <summary>The player leaves the level.</summary>
    public void LevelQuit()
    {
        if (IsTutorial)                                 // the level hasn't begun: nothing hangs on it
        {
            levelStats.failReason = "quit";
            new LevelPlayedEvent(levelStats, manualQuit: true).Send();
            playerInfo.Tutorials.QuitTutorials();
            return;
        }
        KeepFailContext = false;
        tileManager?.endCoroutineAlreadyCalled = true;      // jelly that still flies doesn't win it any more
        ForgetAttempt();
        if (levelStats.IsMode(GameMode.Timed)) playerInfo.TimedLevels.ResetTimedCounter();
        Server.Changed(playerInfo.DailyQuests, playerInfo.Achievements, playerInfo.WeeklyLeaderboard);
        levelStats.failReason = "quit";
        new LevelPlayedEvent(levelStats, manualQuit: true).Send();
        NotifyLevelOver(levelStats);
        OnLevelQuit.Raise(levelStats);
        playerInfo.Tutorials.QuitTutorials();
    }

    private static EloSystemController Elo => EloSystemController.Instance;

    /// <summary>The result says how strong the player is, and by that the next level is chosen.</summary>
    public void SubmitEloResult(bool isSuccess, LevelStats? stats = null)
    {
        stats ??= levelStats;
        Elo.SubmitLevelResult(isSuccess, stats);
        if (stats.levelId >= 1)
            (stats.playerEloAfter, stats.eloMultiplier, stats.eloGameMode) =
                (Elo.PlayerElo, Elo.EloMultiplier, Elo.EloGameMode);
    }

    public void SubmitEloLoss()
    {
        if (!IsTutorial && levelStats.Mode.MovesOn) SubmitEloResult(false);
    }
}
