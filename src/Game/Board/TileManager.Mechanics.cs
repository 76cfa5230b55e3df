namespace Zimoweave;

/// <summary>Where obstacles, bosses and live events come onto the board.</summary>
public sealed partial class TileManager
{
    public int bossesKilled;
    private readonly List<Owner> boardObjects = [];
    public SlimeObject? Slime { get; private set; }
    public WormBoard? wormsBoard { get; private set; }
    public readonly List<ShellBoardObject> Shells = [];
    public readonly List<EventOnBoard> EventThings = [];

    public bool IsConeReservedTile(Vector2Int cell) => EventThings.Exists(thing => thing.HasConeAt(cell));
    /// <summary>A live event needs it: creatures and the hedge boss keep off.</summary>
    public bool IsKeptFree(Vector2Int cell) =>
        IsConeReservedTile(cell) || EventThings.Exists(thing => thing.IsLightTile(cell));

    /// <summary>All worms are found: wrong presses no longer count.</summary>
    public bool IsLastWormDone() => wormsBoard?.LastWormCondition == true;
    public void CheckWormsDone() => wormsBoard?.CheckForWorms();

    /// <summary>What lies on a cell, from the top down.</summary>
    private IEnumerable<TileType> GetObstacles(Vector2Int cell, int row, int column)
    {
        var level = loadedLevel;
        if (Has(level.frostPattern)) yield return TileType.TileFrost;
        if (Has(level.slimePattern)) yield return TileType.TileSlime;
        if (LevelModel.ContainsTilePosition(level.shells, cell)) yield return TileType.TileShell;
        if (LevelModel.ContainsTilePosition(level.bees, cell)) yield return TileType.TileBee;
        if (level.hedgePattern?[row, column] == 1) yield return TileType.TileHedge;
        if (level.soapPattern?[row, column] == 1) yield return TileType.TileSoap;
        bool Has(int[,]? pattern) => pattern != null && pattern[row, column] != 0;
    }

    private bool boardSettled;
    /// <summary>The board has entered, with the cells of a resumed level in place.</summary>
    public readonly Signal Settled = new();

    /// <summary>
    /// Obstacles answer cells that are solved: from the end of the board's entry, when a resumed board has its cells
    /// back, and in the lessons about them.
    /// </summary>
    public bool ObstaclesAnswer(params ReadOnlySpan<TutorialType> lessons) =>
        boardSettled || lessons.Contains(Game.currentTutorial);

    /// <summary>Soap cells that are still covered.</summary>
    public int unsolvedSoaptiles;

    /// <summary>What belongs to several cells or none, when all cells stand.</summary>
    private void MakeMechanics()
    {
        BubbleSetup(Game.currentTutorial == TutorialType.Bubble ? [new(1, 3), new(3, 2)] : []);
        if (PlayedLevelType == LevelType.Worm) wormsBoard = Put(new WormBoard(this));
        SetHedgePairHolders();
        foreach (var shell in loadedLevel.shells ?? [])
            Shells.Add(Put(new ShellBoardObject(this, shell.Select(at => new Vector2Int(at[0], at[1])))));
        if (loadedLevel.slimePattern is { } slime) Slime = Put(new SlimeObject(this, ReadSlime(slime)));
        unsolvedSoaptiles = loadedLevel.GetSoapTilesCount();
        SetFrostPairHolders();
        MakeNextBoss();
        MakeBees();
        foreach (var one in EventsManager.Instance.All)
            Log.Guard(() => { if (one.PutOnBoard(this) is { } thing) EventThings.Add(Put(thing)); }, one.Name);
    }

    /// <summary>Something that lies on the board and goes with it.</summary>
    private T Put<T>(T thing) where T : Owner
    {
        boardObjects.Add(thing);
        return Own(thing);
    }

    private void ClearMechanics()
    {
        if (theBoss != null) RegularSnapshot.ForgetBoss();
        bossesKilled = 0;
        foreach (var thing in boardObjects) thing.End();
        boardObjects.Clear();
        Shells.Clear();
        EventThings.Clear();
        (Slime, wormsBoard, theBoss) = (null, null, null);
    }

    /// <summary>The cells of the slime in the order of their numbers, head first.</summary>
    private List<Vector2Int> ReadSlime(int[,] pattern)
    {
        int PartAt(TileStack cell) => pattern[cell.GetMatrixIndex().x, cell.GetMatrixIndex().y];
        return [.. Cells.Where(cell => PartAt(cell) > 0).OrderBy(PartAt).Select(cell => cell.TileIndex)];
    }

    /// <summary>Covers the strips of lines that show a hedge. Called again when a boss has thrown some.</summary>
    public void SetHedgePairHolders()
    {
        foreach (var strip in pairHolders) strip.ActivateHedgeCover();
    }

    public void SetFrostPairHolders()
    {
        foreach (var strip in pairHolders) strip.ActivateFrostCover();
    }
}
