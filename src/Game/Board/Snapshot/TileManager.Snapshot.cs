namespace Zimoweave;

/// <summary>
/// Keeps the board stored after every move, and puts a stored one back: a level that was left, or whose game was
/// killed, goes on where it stood.
/// </summary>
public sealed partial class TileManager
{
    /// <summary>The one that is played here. When it has ended, or another has begun, nothing is stored.</summary>
    private readonly string attempt = Game.gameID;
    private bool snapshotSetupDone, resuming, telling, snapshotWaits;

    /// <summary>
    /// The cells of a board that was left are being put back: nobody wins before the lives are back, too.
    /// </summary>
    public bool IsPuttingBack => resuming;

    private static SnapshotSave Snapshots => SaveSystem.GetData<SnapshotSave>();

    /// <summary>The board as it was stored last.</summary>
    public RegularSnapshot RegularSnapshot => Snapshots.RegularSnapshot ??= new();

    private static bool KeepsSnapshots =>
        Game.Mode.IsPatient && !Game.IsTutorial && Player.ContinueLevelKillSwitch == 0;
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

    // ---- storing
    public void TryCreateRegularSnapshot()
    {
        if (telling) snapshotWaits = true;
        else if (snapshotSetupDone && !resuming) CreateRegularSnapshot();
    }

    /// <summary>
    /// A cell is solved, and what lies round it answers. The board is stored when all have answered, not in between:
    /// ice that missed its neighbour would never thaw.
    /// </summary>
    internal void TellSolved(TileStack cell)
    {
        bool isOuter = !telling;
        telling = true;
        TileStack.OnTileSolved.Raise(cell.TileIndex);
        if (!isOuter) return;
        telling = false;
        if (snapshotWaits || cell.State == TileState.Incorrect) TryCreateRegularSnapshot();
        snapshotWaits = false;
    }

    private void CreateRegularSnapshot()
    {
        if (!KeepsSnapshots || attempt == "" || attempt != Game.gameID) return;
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
        foreach (var thing in EventThings) thing.AddToSnapshot(snapshot);
        snapshot.canBeShown = true;
        Snapshots.OverrideRegularSnapshot(snapshot);
        Snapshots.Save();
    }

    /// <summary>The level has been paid for, and the game is left before its board has come.</summary>
    internal static void StoreUnseen()
    {
        if (!KeepsSnapshots) return;
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        board.End();
    }

    private void SnapshotOnAppExit()
    {
        if (!RegularSnapshot.bossAttackPending) onSnapshotTaken.Raise();
        SaveSystem.ForceFlaggedSaves();
    }

    // ---- putting back
    /// <summary>Before the board is built: its obstacles lie where they lay.</summary>
    private void ContinueLevel()
    {
        if (!IsResumed) return;
        var (snapshot, level) = (RegularSnapshot, loadedLevel);
        Player.CurrentLevelTries = snapshot.currentLevelTries;
        (bossesKilled, Game.isLevelAltered) = (snapshot.bossesKilled, true);
        level.hedgePattern = Grid(snapshot.newHedgePositions.Select(at => (at, 1)));
        level.frostPattern = Grid(snapshot.newFrostPositions.Select(frost => (frost.frostPosition, frost.frostLayer)));
        level.soapPattern = Grid(snapshot.soapTiles.Select(at => (at, 1)));
        level.slimePattern = Grid(snapshot.slimePositions.Select(slime => (slime.slimePosition, slime.slimePart)));
        level.shells = level.shells?.Where(shell => !HasFailed(shell)).ToArray();
        level.bees = snapshot.beePositions.Count == 0
            ? null : [.. snapshot.beePositions.Select(bee => new[] { bee.x, bee.y })];

        bool HasFailed(int[][] shell) =>
            snapshot.failedShellTiles.Any(cell => LevelModel.ContainsTilePosition(shell, cell));
    }

    /// <summary>A grid of the level's size; none when nothing lies on it.</summary>
    private int[,]? Grid(IEnumerable<(Vector2Int At, int Value)> values)
    {
        int[,]? grid = null;
        var (rows, columns) = (loadedLevel.levelPattern.GetLength(0), loadedLevel.levelPattern.GetLength(1));
        foreach (var (at, value) in values)
        {
            if (at.x < 0 || at.x >= rows || at.y < 0 || at.y >= columns) continue;
            grid ??= new int[rows, columns];
            grid[at.x, at.y] = value;
        }
        return grid;
    }

    /// <summary>
    /// When the board has entered: its cells are settled as they were, then the lives and the statistics.
    /// </summary>
    private void SetupContinueLevel()
    {
        if (IsResumed) PutBack(RegularSnapshot);
        snapshotSetupDone = true;
    }

    private void PutBack(RegularSnapshot snapshot)
    {
        StreakController.Instance.InjectValues(snapshot.levelsPassedCount);
        resuming = true;
        foreach (var cell in snapshot.completedTiles)
            if (IsTileValid(cell)) this[cell].ForceSolveAll();
            else Log.Error($"{snapshot.incorrectTiles.Count}\n{snapshot.completedTiles.Count}\n"
                + $"Index that is out of bounds{cell}\n{Game.currentLevel}");
        foreach (var cell in snapshot.incorrectTiles.Where(IsTileValid))
        {
            this[cell].FreeFrom(TileType.TileShell);            // it had opened: the mistake was made beneath it
            (this[cell].CurrentTile as TileDefault)?.SetToIncorrectState();
        }
        solvedInOneMove.Clear();
        Game.levelStats = snapshot.levelStats;      // the last, because settling cells counts them
        while (Game.livesCount > snapshot.livesCount) Game.LoseLifeWithoutAnimation();
        resuming = false;
        BonusElementUi.UpdateStats.Raise();

        ZimoSceneManager.Instance.transitionType = ZimoSceneManager.TransitionType.normal;
        Game.NotifyLevelContinued();
        snapshot.snapshotUsed = false;
        Snapshots.Save();
        Game.CheckForEndgame();
    }
}
