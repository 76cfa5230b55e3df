namespace Zimoweave;

/// <summary>Puts obstacles, bosses and the objects of live events on the board.</summary>
public sealed partial class TileManager
{
    private readonly List<BoardObject> boardObjects = [];
    private bool boardSettled;
    public int bossesKilled;
    /// <summary>The number of cells that are still covered with soap.</summary>
    public int unsolvedSoaptiles;

    /// <summary>All objects that belong to this board. Later ones are drawn above earlier ones.</summary>
    public IReadOnlyList<BoardObject> Objects => boardObjects;
    public SlimeObject? Slime => boardObjects.OfType<SlimeObject>().FirstOrDefault();
    public List<ShellBoardObject> Shells => [.. boardObjects.OfType<ShellBoardObject>()];
    public WormBoard? wormsBoard { get; private set; }
    public readonly List<EventOnBoard> EventObjects = [];

    /// <summary>Raised when the board has entered and the cells of a resumed level are restored.</summary>
    public readonly Signal Settled = new();

    /// <summary>Creates everything that spans several cells or belongs to none. Called when all cells exist.</summary>
    private void MakeMechanics()
    {
        List<Vector2Int> tutorialBubbles = [new(1, 3), new(3, 2)];
        BubbleSetup(Game.currentTutorial == TutorialType.Bubble ? tutorialBubbles : []);
        if (PlayedLevelType == LevelType.Worm) wormsBoard = AddObject(new WormBoard(this));
        SetHedgePairHolders();
        foreach (var positions in loadedLevel.shells ?? [])
        {
            var cells = positions.Select(position => new Vector2Int(position[0], position[1]));
            AddObject(new ShellBoardObject(this, cells));
        }
        if (loadedLevel.slimePattern is { } slime) AddObject(new SlimeObject(this, ReadSlime(slime)));
        unsolvedSoaptiles = loadedLevel.GetSoapTilesCount();
        SetFrostPairHolders();
        MakeNextBoss();
        MakeBees();
        foreach (var liveEvent in EventsManager.Instance.All)
            Log.Guard(() => AddEventObject(liveEvent), liveEvent.Name);
    }

    private void AddEventObject(LiveEvent liveEvent)
    {
        if (liveEvent.PutOnBoard(this) is { } eventObject) EventObjects.Add(AddObject(eventObject));
    }

    /// <summary>Registers an object that ends when the board is cleared.</summary>
    private T AddObject<T>(T boardObject) where T : BoardObject
    {
        boardObjects.Add(boardObject);
        return Own(boardObject);
    }

    private void ClearMechanics()
    {
        if (theBoss != null) RegularSnapshot.ForgetBoss();
        bossesKilled = 0;
        foreach (var boardObject in boardObjects) boardObject.End();
        boardObjects.Clear();
        EventObjects.Clear();
        wormsBoard = null;
        theBoss = null;
    }

    /// <summary>Returns the cells of the slime in the order of their numbers, head first.</summary>
    private List<Vector2Int> ReadSlime(int[,] pattern)
    {
        int NumberOf(TileStack cell) => pattern[cell.GetMatrixIndex().x, cell.GetMatrixIndex().y];
        return [.. Cells.Where(cell => NumberOf(cell) > 0).OrderBy(NumberOf).Select(cell => cell.TileIndex)];
    }

    /// <summary>
    /// Covers the clue strips of all lines that contain a hedge. Called again when a boss has thrown new hedges.
    /// </summary>
    public void SetHedgePairHolders()
    {
        foreach (var strip in pairHolders) strip.ActivateHedgeCover();
    }

    /// <summary>Covers the clue strips of all lines that contain ice.</summary>
    public void SetFrostPairHolders()
    {
        foreach (var strip in pairHolders) strip.ActivateFrostCover();
    }

    // ---- queries
    /// <summary>
    /// True if obstacles react to solved cells. In a level they begin to do so after the board's entry, when the cells
    /// of a resumed board have been restored. On the board of a tutorial they react only in the given tutorials.
    /// </summary>
    public bool ObstaclesReact(params ReadOnlySpan<TutorialType> tutorials) =>
        boardSettled || tutorials.Contains(Game.currentTutorial);

    /// <summary>True if an ice-cream cone of a live event lies on this cell.</summary>
    public bool IsConeReservedTile(Vector2Int cell) => EventObjects.Exists(eventObject => eventObject.HasConeAt(cell));
    /// <summary>True if a live event uses this cell. Creatures and the hedge boss must not enter it.</summary>
    public bool IsReservedByEvent(Vector2Int cell) =>
        IsConeReservedTile(cell) || EventObjects.Exists(eventObject => eventObject.IsLightTile(cell));

    /// <summary>True when all worms are found. Wrong presses then cost nothing.</summary>
    public bool IsLastWormDone() => wormsBoard?.LastWormCondition == true;
    /// <summary>Ends the level if all worms are found.</summary>
    public void CheckWormsDone() => wormsBoard?.CheckForWorms();
}
