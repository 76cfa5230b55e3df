namespace Zimoweave;

/// <summary>
/// The cones in a level. The player takes a cone by solving its cell. After a move that takes none, all cones melt a
/// little. Cones that are gone are replaced, as long as there are free cells.
/// </summary>
public sealed class ZodedeDariduriReworkTileController : IceCreamsOnBoard
{
    private readonly ZodedeDariduriReworkController rules;
    /// <summary>The cones on the board.</summary>
    private readonly List<ZodedeDariduriReworkTileData> tiles = [];
    private int collectedThisMoveCount;
    /// <summary>True if the booster that is being used runs for a limited time.</summary>
    private bool fromTimeLimitedBooster;

    private ZodedeDariduriRework Config => rules.EventData!;
    private ZodedeDariduriReworkLiveOpsData Statistics => rules.LevelStatistics;
    public override int Points => rules.CurrentLevelPoints;
    public override IEnumerable<IceCreamOnCell> IceCreams =>
        tiles.Select(cone => new IceCreamOnCell(cone.tilePosition, MeltedAt(cone.state)));

    public ZodedeDariduriReworkTileController(TileManager board, ZodedeDariduriReworkController rules) : base(board)
    {
        this.rules = rules;
        bool hasCones = LeaderboardOfflinePolicy.LeaderboardActionsAllowed;
        if (board.IsResumed)
        {
            var snapshot = board.RegularSnapshot;
            rules.CurrentLevelPoints = snapshot.zodedeDariduriReworkLevelPoints;
            rules.LevelStatistics = snapshot.zodedeDariduriReworkLiveOpsData ?? new();
            tiles.AddRange(snapshot.zodedeDariduriReworkTileData.Where(cone =>
                hasCones && board.IsTileValid(cone.tilePosition)));
        }
        else if (!board.HasBegun)
        {
            rules.CurrentLevelPoints = 0;
            rules.LevelStatistics = new();
        }
        if (IsTutorial) tiles.AddRange(TutorialCells.Select(cell => new ZodedeDariduriReworkTileData(cell, 0)));
        else if (hasCones && tiles.Count == 0) TopUpCones();
        Listen(TileStack.OnTileSolved, OnTileSolved);
        Listen(TileManager.MoveEnded, _ => OnMoveEnded());
        Listen(TileManager.TimeLimitedBoosterUsed, _ => fromTimeLimitedBooster = true);
        Listen(TileManager.AnyBoosterUsed, OnBoosterUsed);
        Listen(GameManager.OnLifeLost, (_, cell) => OnConeWrongGuess(cell));
    }

    public override bool HasConeAt(Vector2Int cell) => tiles.Exists(cone => cone.tilePosition == cell);

    // ---- taking
    private void OnTileSolved(Vector2Int cell)
    {
        int index = tiles.FindIndex(cone => cone.tilePosition == cell);
        if (index < 0 || Board.IsRestoring || Board[cell].State != TileState.Correct) return;
        var cone = tiles[index];
        tiles.RemoveAt(index);
        if (LeaderboardOfflinePolicy.LeaderboardActionsAllowed) CollectCone(cone);
        TopUpCones();
        Changed.Raise();
    }

    private void CollectCone(ZodedeDariduriReworkTileData cone)
    {
        int points = Config.GetPointsForMeltState(cone.state);
        rules.CurrentLevelPoints += points;
        Statistics.conesCollected++;
        collectedThisMoveCount++;
        if (cone.state == 0) Statistics.pointsState1 += points;
        else if (cone.state == 1) Statistics.pointsState2 += points;
        else Statistics.pointsState3 += points;
        Taken.Raise(cone.tilePosition, points, MeltedAt(cone.state));
    }

    private float MeltedAt(int state) => (float)state / Math.Max(1, Config.MeltStates - 1);

    private void OnConeWrongGuess(Vector2Int cell)
    {
        if (!HasConeAt(cell)) return;
        Statistics.coneWrongGuess++;
        Changed.Raise();
    }

    // ---- melting
    private void OnMoveEnded()
    {
        if (LeaderboardOfflinePolicy.LeaderboardActionsAllowed) TopUpCones();
        Statistics.collectedRegular += collectedThisMoveCount;
        EndMove();
    }

    private void OnBoosterUsed()
    {
        if (fromTimeLimitedBooster) Statistics.collectedTimed += collectedThisMoveCount;
        else Statistics.collectedBoosters += collectedThisMoveCount;
        EndMove();
        fromTimeLimitedBooster = false;
    }

    private void EndMove()
    {
        if (collectedThisMoveCount == 0) DegradeCones();
        collectedThisMoveCount = 0;
        Changed.Raise();
    }

    /// <summary>Lets all cones melt a little. A new cone takes the place of each one that is gone.</summary>
    private void DegradeCones()
    {
        foreach (var cone in tiles.ToArray())
        {
            int index = tiles.IndexOf(cone);
            if (cone.state < Config.MeltStates - 1) tiles[index] = cone with { state = cone.state + 1 };
            else
            {
                tiles.RemoveAt(index);
                TopUpCones(excluded: cone.tilePosition);
            }
        }
    }

    // ---- new cones
    /// <summary>Adds cones until there are as many as there should be.</summary>
    /// <param name="excluded">The cell on which a cone has just melted. The first new cone avoids it.</param>
    private void TopUpCones(Vector2Int? excluded = null)
    {
        int wantedCount = IsTutorial ? TutorialCells.Length : Config.GetActiveConesOnGrid(Board.GridSize.x);
        for (int missing = wantedCount - tiles.Count; missing > 0; missing--)
        {
            if (PickSpawnPosition(excluded) is not { } cell) return;
            tiles.Add(new(cell, 0));
            excluded = null;
        }
    }

    /// <summary>
    /// Returns a free cell for a new cone. If possible, there is no other cone in the same row or column.
    /// </summary>
    private Vector2Int? PickSpawnPosition(Vector2Int? excluded)
    {
        var freeCells = GetFreeCells().Where(cell => cell != excluded).ToArray();
        if (freeCells.Length == 0) return null;
        int bestIndex = Array.FindIndex(freeCells, cell =>
            !tiles.Exists(cone => cone.tilePosition.x == cell.x || cone.tilePosition.y == cell.y));
        return freeCells[Math.Max(0, bestIndex)];
    }

    // ---- cones that tutorials place
    public void TriggerTutorialSpawnCone(Vector2Int cell)
    {
        if (!Board.IsTileValid(cell))
            Log.Error($"ZodedeDariduriReworkTileController: tutorial cone position {cell} is out of bounds "
                + $"({Board.GridSize.x}x{Board.GridSize.y}).");
        else if (!HasConeAt(cell)) tiles.Add(new(cell, 0));
        Changed.Raise();
    }

    public void RemoveTutorialCone(Vector2Int cell)
    {
        tiles.RemoveAll(cone => cone.tilePosition == cell);
        Changed.Raise();
    }

    public override void AddToSnapshot(RegularSnapshot snapshot)
    {
        snapshot.zodedeDariduriReworkLevelPoints = Points;
        snapshot.zodedeDariduriReworkTileData = [.. tiles];
        snapshot.zodedeDariduriReworkLiveOpsData = Statistics;
    }
}
