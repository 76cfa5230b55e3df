namespace Zimoweave;

/// <summary>How far the end of a level is.</summary>
public enum LevelEnd
{
    /// <summary>The level is being played, or no lives are left and the player may still continue it.</summary>
    None,
    /// <summary>The level is won, or finally lost. A moment later, that is recorded.</summary>
    Decided,
    /// <summary>The attempt is being counted and paid.</summary>
    Recording,
    /// <summary>
    /// Nothing more happens on the board. It stays visible until the next layer, another level or the map replaces it.
    /// </summary>
    Over,
}

/// <summary>
/// Ends attempts, and raises the events for that in a fixed order. The win and its coins are saved together. If the
/// game is killed before that, the solved board is still saved, and the level is won again when it is resumed.
/// </summary>
public sealed partial class GameManager
{
    /// <summary>The game modes that pay coins for a passed level.</summary>
    public static readonly List<GameMode> CoinEarningModes =
        [.. Enum.GetValues<GameMode>().Where(mode => LevelMode.Of(mode).PaysCoins)];

    public LevelEnd LevelEnd { get; internal set; }
    /// <summary>True while the end of a level is being recorded.</summary>
    public bool gameEndInProgress => LevelEnd == LevelEnd.Recording;
    /// <summary>True from the moment when a level is won or lost until that is recorded.</summary>
    private bool IsEnding => LevelEnd is LevelEnd.Decided or LevelEnd.Recording;

    /// <summary>
    /// Ends the current attempt, or continues with its next layer if a layer was won. Further calls are ignored until
    /// the end is recorded.
    /// </summary>
    /// <param name="onFinish">Called when the end is recorded, except in block puzzles and duels.</param>
    public void EndGame(bool isSuccess, Action? onFinish = null)
    {
        if (IsEnding) return;
        if (isSuccess && tileManager?.GoToNextLayer() == true) return;
        LevelEnd = LevelEnd.Decided;
        InputBlockerController.BlockInput("default", BlockerType.Ui);  // nothing can be left or bought now
        if (isSuccess) KeepFailContext = false;
        if (levelStats.Mode.EndsAtOnce) levelStats.Mode.RecordEnd(EndSpecialLevel);
        else Start(EndGameC(isSuccess, onFinish));
        BoosterEffect.ResetBoosterEffectLocalUses();
    }

    /// <summary>
    /// Gives up a lost level and goes to the map. The screen is covered at once, so that the lost board isn't seen
    /// again while the end is recorded.
    /// </summary>
    public void LeaveLostLevel(Action? onRecorded = null)
    {
        if (IsEnding) return;
        OnLeavingLevel.Raise(true);
        var scenes = ZimoSceneManager.Instance;
        scenes.Start(scenes.Cover());
        EndGame(false, () =>
        {
            onRecorded?.Invoke();
            scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        });
    }

    /// <summary>
    /// Wins the level if the board is done. Called when a row is finished, and after everything else that may complete
    /// the board.
    /// </summary>
    public void CheckForEndgame()
    {
        if (IsTutorial || tileManager is not { IsInPlay: true } board) return;
        if (LevelEnd == LevelEnd.Over) return;  // the last cells of a duel may arrive after its end
        if (board.PlayedLevelType == LevelType.Worm) board.CheckWormsDone();
        else if (board.CheckGameDone())
        {
            board.RevealPictogram();
            EndGame(true);
        }
    }

    /// <summary>
    /// Records the end of a level: first what others count and what the level pays, half a second later the progress.
    /// </summary>
    private Steps EndGameC(bool isSuccess, Action? onFinish)
    {
        if (isSuccess) tileManager?.TryCreateRegularSnapshot();
        Lease? delayedSaving = null;
        try
        {
            yield return Wait.Seconds(.15f);
            CloseAndDelaySaving();
            yield return Wait.Seconds(.5f);
        }
        finally  // the level counts even if the player quits the game meanwhile
        {
            if (delayedSaving == null) CloseAndDelaySaving();
            RecordAttempt(isSuccess);
            delayedSaving!.End();
        }
        onFinish?.Invoke();
        DebugLogger.Log(LoggingTopic.GamePlay, "EndGameCoroutine finished!");

        void CloseAndDelaySaving()
        {
            delayedSaving = SaveSystem.DelaySaving(this, "end of a level");
            CloseAttempt(isSuccess);
        }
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
        LevelEnd = LevelEnd.Recording;
        ForgetAttempt();
        levelStats.passed = isSuccess;
        if (isSuccess && levelStats.Mode.AdvancesMap) Player.LastPassedLevel = levelStats.levelNumber;
        if (isSuccess) Player.SegmentationSave.RecordLevelCompletion();
        if (!IsTutorial && levelStats.Mode.AdvancesMap) SubmitEloResult(isSuccess);

        OnLevelOver.Raise(levelStats);
        levelStats.CalculatePay(livesCount);
        OnBeforeEndGameFeatures.Raise(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        Player.AddLevelStats(levelStats);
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
            if (levelStats.Mode.PaysCoins) LevelPayment.Instance.DistributeLevelCompletionRewards();
        }
        Player.TimedLevels.CountLevel(levelStats);
        Server.Upload(Player.DailyQuests, Player.Achievements);
        if (isSuccess) Server.Upload(Player.WeeklyLeaderboard);
        Player.DailyWinStreak.Sync();
        new LevelPlayedEvent(levelStats).Send();
        InputBlockerController.UnblockInput("default", BlockerType.Ui);
        if (gameEndInProgress) LevelEnd = LevelEnd.Over;  // not if the next level's board is already there
    }

    private void RecordPass()
    {
        LastLevelCompleted = levelStats.levelNumber;
        Player.AddOrUpdateLevelInfo(levelStats.levelNumber, mission);
        Player.CurrentLevelTries = 0;
        Server.Upload(Player.Levels, Player.Chapters, Player.Tutorials);
        Player.FunnelsSave.AddFinishLevel(levelStats.levelNumber);
        if (ConfigVariables.MilestoneAnalyticsLevels.Contains(levelStats.levelNumber))
            BackendSdkController.SendEvent($"level_{levelStats.levelNumber}_played");
    }

    /// <summary>Ends a block puzzle or a duel. These are recorded in one step and pay by their own rules.</summary>
    private void EndSpecialLevel()
    {
        LevelEnd = LevelEnd.Recording;
        Player.AddLevelStats(levelStats);
        OnBeforeEndGameCore.Raise(levelStats);
        PauseGame(true);
        OnEndGame.Raise(levelStats);
        Server.Upload(Player.DailyQuests, Player.Achievements, Player.WeeklyLeaderboard);
        new LevelPlayedEvent(levelStats).Send();
        LevelModel = null;
        LoadNextLevelModel();
        InputBlockerController.UnblockInput("default", BlockerType.Ui);
        LevelEnd = LevelEnd.Over;
    }

    /// <summary>
    /// Leaves a level that is still being played, so that it counts as lost. The caller leads to the map. The rating
    /// comes before LevelQuit, which reports the new one.
    /// </summary>
    public void LeaveLevel()
    {
        OnLeavingLevel.Raise(false);
        SubmitEloLoss();
        LevelQuit();
        TileManager.OnLevelQuitEvent.Raise(false);
    }

    /// <summary>Records that the player has left the level.</summary>
    public void LevelQuit()
    {
        if (IsTutorial)  // the level itself hasn't begun, so nothing is lost
        {
            levelStats.failReason = "quit";
            new LevelPlayedEvent(levelStats, manualQuit: true).Send();
            Player.Tutorials.QuitTutorials();
            return;
        }
        KeepFailContext = false;
        LevelEnd = LevelEnd.Over;  // jelly that is still flying can't win the level any more
        ForgetAttempt();
        BoosterEffect.ResetBoosterEffectLocalUses();
        if (levelStats.IsMode(GameMode.Timed)) Player.TimedLevels.ResetTimedCounter();
        Server.Upload(Player.DailyQuests, Player.Achievements, Player.WeeklyLeaderboard);
        levelStats.failReason = "quit";
        new LevelPlayedEvent(levelStats, manualQuit: true).Send();
        NotifyLevelOver(levelStats);
        OnLevelQuit.Raise(levelStats);
        Player.Tutorials.QuitTutorials();
    }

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
