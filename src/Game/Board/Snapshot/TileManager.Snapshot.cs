namespace Zimoweave;

/// <summary>
/// Saves the board after every move and restores it, so that a level can be continued after the player has left it or
/// the game was killed.
/// </summary>
public sealed partial class TileManager
{
    /// <summary>
    /// The id of the attempt that is played on this board; empty if no level was started. When it has ended or another
    /// one has begun, this board saves nothing more.
    /// </summary>
    private readonly string attemptId = Game.gameID;
    /// <summary>
    /// True once the board has entered and a resumed one is restored. Only from then on, changes are saved.
    /// </summary>
    private bool snapshotSetupDone;

    /// <summary>
    /// True while the cells of a saved board are restored. The level can't be won during that time, because its lives
    /// are restored after the cells.
    /// </summary>
    public bool IsRestoring { get; private set; }

    private static SnapshotSave Snapshots => SaveSystem.GetData<SnapshotSave>();

    /// <summary>The state of the board that was saved last.</summary>
    public RegularSnapshot RegularSnapshot => Snapshots.RegularSnapshot ??= new();

    private static bool KeepsSnapshots =>
        Game.Mode.CanBeResumed && !Game.IsTutorial && Player.ContinueLevelKillSwitch == 0;
    public bool IsResumed => KeepsSnapshots && RegularSnapshot.snapshotUsed;

    private void SetSnapshotListeners()
    {
        if (!KeepsSnapshots) return;
        Listen(GameManager.OnEnterLevelAnimationFinished, SetupContinueLevel);
        Listen(onSnapshotTaken, TryCreateRegularSnapshot);
        Listen(AnyBoosterUsed, TryCreateRegularSnapshot);
        Listen(GameManager.OnMistakeMade, TryCreateRegularSnapshot);
        Listen(moveEnded, TryCreateRegularSnapshot);
        Listen(App.Current.FocusChanged, hasFocus => { if (!hasFocus) SnapshotOnAppExit(); });
        Listen(App.Current.Quitting, SnapshotOnAppExit);
        if (!IsResumed) CreateRegularSnapshot();
    }

    // ---- saving
    /// <summary>
    /// Saves the board. While a solved cell is being announced, this waits until everything has reacted.
    /// </summary>
    public void TryCreateRegularSnapshot()
    {
        if (isNotifying) isSnapshotPending = true;
        else if (snapshotSetupDone && !IsRestoring) CreateRegularSnapshot();
    }

    private void CreateRegularSnapshot()
    {
        if (!KeepsSnapshots || attemptId == "" || attemptId != Game.gameID) return;
        var snapshot = new RegularSnapshot
        {
            currentSnapshotLevel = Game.currentLevel,
            snapshotContentLevel = Game.CurrentContentLevel,
            currentLevelTries = Player.CurrentLevelTries,
            levelsPassedCount = StreakController.Instance.LevelsPassedCount,
            livesCount = Game.livesCount,
            levelStats = Game.levelStats,
            isWithoutLayers = Player.PlaysWithoutLayers,
            isBossDead = bossesKilled > 0,
            bossesKilled = bossesKilled,
            bonusLevelElements = Game.levelStats.ExtraCoins,
            adFreeLifeWatched = Game.levelStats.extraLivesAd > 0
                || AdsController.Instance.GetAdPlacement<AdFreeLife>()?.CanBeShown(Game.gameID) == false,
        };
        foreach (var cell in Cells)
            if (cell.CurrentTile is { CanBeSnapshot: true } tile) tile.AddToSnapshot(snapshot);
        snapshot.jellyTargets = [.. jellyTargets];
        snapshot.HandleNonTileSave(RegularSnapshot);
        foreach (var eventObject in EventObjects) eventObject.AddToSnapshot(snapshot);
        snapshot.canBeShown = true;
        Snapshots.OverrideRegularSnapshot(snapshot);
        Snapshots.Save();
    }

    /// <summary>
    /// Saves the board of a level that was paid for if the game is closed before the board has appeared.
    /// </summary>
    internal static void SaveUnseenBoard()
    {
        if (!KeepsSnapshots) return;
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        board.End();
    }

    /// <summary>
    /// Saves the board when the player leaves the game. During a boss's attack, the board that was saved before it
    /// stays, so that the attack is repeated.
    /// </summary>
    private void SnapshotOnAppExit()
    {
        if (!RegularSnapshot.bossAttackPending) onSnapshotTaken.Raise();
        SaveSystem.WriteFlagged();
    }

    // ---- restoring
    /// <summary>Puts the saved obstacles into the level before the board is built.</summary>
    private void ContinueLevel()
    {
        if (!IsResumed) return;
        Player.CurrentLevelTries = RegularSnapshot.currentLevelTries;
        bossesKilled = RegularSnapshot.bossesKilled;
        Game.isLevelAltered = true;
        RegularSnapshot.RestoreObstacles(loadedLevel);
    }

    /// <summary>Restores a saved board when its entry animation is over.</summary>
    private void SetupContinueLevel()
    {
        if (IsResumed) SetupContinueLevel(RegularSnapshot);
        snapshotSetupDone = true;
    }

    private void SetupContinueLevel(RegularSnapshot snapshot)
    {
        var streak = StreakController.Instance;
        // The streak may have grown since then: on another device, or by the support team.
        streak.InjectValues(Math.Max(snapshot.levelsPassedCount, streak.LevelsPassedCount));
        IsRestoring = true;
        RestoreCells(snapshot);
        Game.levelStats = snapshot.levelStats;  // after the cells, because restoring them changes the statistics
        while (Game.livesCount > snapshot.livesCount) Game.LoseLifeWithoutAnimation();
        IsRestoring = false;
        BonusElementUi.UpdateStats.Raise();

        ZimoSceneManager.Instance.transitionType = ZimoSceneManager.TransitionType.normal;
        Game.NotifyLevelContinued();
        snapshot.snapshotUsed = false;
        Snapshots.Save();
        Game.CheckForEndgame();
    }

    private void RestoreCells(RegularSnapshot snapshot)
    {
        foreach (var cell in snapshot.completedTiles)
        {
            if (IsTileValid(cell)) this[cell].ForceSolveAll();
            else Log.Error($"{snapshot.incorrectTiles.Count}\n{snapshot.completedTiles.Count}\n"
                + $"Index that is out of bounds{cell}\n{Game.currentLevel}");
        }
        foreach (var cell in snapshot.incorrectTiles.Where(IsTileValid))
        {
            this[cell].RemoveCreature(TileType.TileShell);  // the shell had opened, and the mistake was made beneath it
            (this[cell].CurrentTile as TileDefault)?.SetToIncorrectState();
        }
        solvedInOneMove.Clear();
    }
}
