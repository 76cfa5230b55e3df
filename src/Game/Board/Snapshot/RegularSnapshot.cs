namespace Zimoweave;

/// <summary>The saved state of a board that was left in the middle of its level.</summary>
public abstract class BaseSnapshot
{
    public int livesCount;
    public LevelStats levelStats = new();
}

// These two only keep their places in the save file, because such levels can't be continued.
public sealed class NonStopSnapshot : BaseSnapshot;
public sealed class ZimodokuSnapshot : BaseSnapshot;

/// <summary>
/// The state of the current level after the last move. Positions on the board count rows from the bottom; positions in
/// grids are rows and columns of the level file.
/// </summary>
public sealed partial class RegularSnapshot : BaseSnapshot
{
    /// <summary>A part of the slime. The parts are numbered from 1 at the head.</summary>
    public record struct SlimePosition(Vector2Int slimePosition, int slimePart);
    /// <summary>A frozen cell, with the number of its ice layers.</summary>
    public record struct FrostPosition(Vector2Int frostPosition, int frostLayer);

    // ---- positions on the board
    public List<Vector2Int> completedTiles = [], incorrectTiles = [];
    public List<Vector2Int> bubblePositions = [], beePositions = [];
    /// <summary>The cells of broken shells.</summary>
    public List<Vector2Int> failedShellTiles = [];

    /// <summary>Cells that a burst bubble was about to solve.</summary>
    public List<Vector2Int> jellyTargets = [];

    // ---- positions in the grids of the level file
    public List<SlimePosition> slimePositions = [];
    /// <summary>All hedges that are left, not only those that a boss has thrown.</summary>
    public List<Vector2Int> newHedgePositions = [];
    /// <summary>All ice that is left, not only that of a boss.</summary>
    public List<FrostPosition> newFrostPositions = [];
    public List<Vector2Int> soapTiles = [];

    public int currentLevelTries;
    /// <summary>The coins for what the player has freed on this board.</summary>
    public int bonusLevelElements;
    /// <summary>The number of passed levels when this one was begun, and the number of this level's file.</summary>
    public int currentSnapshotLevel, snapshotContentLevel;
    /// <summary>The length of the player's winning streak.</summary>
    public int levelsPassedCount;
    /// <summary>True if the player can't get another life for an advert on this board.</summary>
    public bool adFreeLifeWatched;
    /// <summary>
    /// True from the moment when the player chooses to continue this level until its board is restored.
    /// </summary>
    public bool snapshotUsed;
    /// <summary>True if the next start may offer to continue this level.</summary>
    public bool canBeShown;

    // ---- bosses
    public bool isBossDead, iceBossInitialThrowDone;
    /// <summary>True during an attack. If the game ends then, the attack is repeated.</summary>
    public bool bossAttackPending;
    public int bossesKilled;
    /// <summary>
    /// The moves until the spider's web tears (0: there is none), and the webs that the spider has left.
    /// </summary>
    public int webMoves, cobwebs;
    public int hedgeBossLives, iceBossLives;
    /// <summary>
    /// The moves or solved cells since the boss's last attack, and the number that triggers the next one.
    /// </summary>
    public int bossAmountOfMoves, bossAttackThreshold, bossAmountOfTiles, bossTileThreshold;

    // ---- layers and live events
    public int layersCompleted;
    /// <summary>
    /// The honey and the jars of the honey harvest, and the lollies, that were collected on this board.
    /// </summary>
    public int ftlScore, jarScore, iceCreamsCollectedInLevel;
    /// <summary>True if the player has seen all layers pass by.</summary>
    public bool allMllLayersLoaded;
    /// <summary>True if a level of several boards was played as a single board, which is another puzzle.</summary>
    public bool isWithoutLayers;

    /// <summary>Replaces the obstacles of the level file with those that were left on the board.</summary>
    public void RestoreObstacles(LevelModel level)
    {
        level.hedgePattern = CreateGrid(newHedgePositions.Select(position => (position, 1)));
        level.frostPattern = CreateGrid(newFrostPositions.Select(frost => (frost.frostPosition, frost.frostLayer)));
        level.soapPattern = CreateGrid(soapTiles.Select(position => (position, 1)));
        level.slimePattern = CreateGrid(slimePositions.Select(slime => (slime.slimePosition, slime.slimePart)));
        level.shells = level.shells?.Where(shell => !HasFailed(shell)).ToArray();
        level.bees = beePositions.Count == 0 ? null : [.. beePositions.Select(bee => new[] { bee.x, bee.y })];

        bool HasFailed(int[][] shell) =>
            failedShellTiles.Exists(cell => LevelModel.ContainsTilePosition(shell, cell));

        int[,]? CreateGrid(IEnumerable<(Vector2Int Position, int Value)> values)
        {
            int[,]? grid = null;
            int rows = level.levelPattern.GetLength(0), columns = level.levelPattern.GetLength(1);
            foreach (var (position, value) in values)
            {
                if (position.x < 0 || position.x >= rows || position.y < 0 || position.y >= columns) continue;
                grid ??= new int[rows, columns];
                grid[position.x, position.y] = value;
            }
            return grid;
        }
    }

    /// <summary>Resets everything about the boss, so that the next one begins anew.</summary>
    public void ForgetBoss()
    {
        bossAttackPending = false;
        iceBossInitialThrowDone = false;
        bossAmountOfMoves = 0;
        bossAttackThreshold = 0;
        bossAmountOfTiles = 0;
        bossTileThreshold = 0;
        webMoves = 0;
        cobwebs = 0;
        hedgeBossLives = 0;
        iceBossLives = 0;
    }

    /// <summary>Copies from the last saved state what isn't saved by the cells.</summary>
    public void HandleNonTileSave(RegularSnapshot lastSnapshot)
    {
        failedShellTiles = lastSnapshot.failedShellTiles;
        layersCompleted = lastSnapshot.layersCompleted;
        allMllLayersLoaded = lastSnapshot.allMllLayersLoaded;
        hedgeBossLives = lastSnapshot.hedgeBossLives;
        iceBossLives = lastSnapshot.iceBossLives;
        webMoves = lastSnapshot.webMoves;
        cobwebs = lastSnapshot.cobwebs;
        bossAmountOfMoves = lastSnapshot.bossAmountOfMoves;
        bossAttackThreshold = lastSnapshot.bossAttackThreshold;
        bossAmountOfTiles = lastSnapshot.bossAmountOfTiles;
        bossTileThreshold = lastSnapshot.bossTileThreshold;
        iceBossInitialThrowDone = lastSnapshot.iceBossInitialThrowDone;
        bossAttackPending = lastSnapshot.bossAttackPending;
        slimePositions = lastSnapshot.slimePositions;
        adFreeLifeWatched |= lastSnapshot.adFreeLifeWatched;
    }
}
