namespace Zimoweave;

/// <summary>Builds the board of a level: cells, clue strips and obstacles.</summary>
public sealed partial class TileManager
{
    private readonly List<PairHolder> pairHolders = [];
    public HelperController? helper { get; private set; }
    public IReadOnlyList<PairHolder> PairHolders => pairHolders;

    /// <summary>
    /// The name of an icon that is shown instead of the level's own picture, or null. Raffle levels need one, because
    /// they are earlier levels turned round.
    /// </summary>
    public string? StockPicture { get; private set; }

    /// <summary>Returns the clue strip of a row (counted from the bottom) or of a column.</summary>
    public PairHolder GetPairHolder(int index, bool isRow) =>
        pairHolders.First(strip => strip.IsRow == isRow && strip.MyIndex == index);

    private void MakeBoard()
    {
        DebugLogger.Log(LoggingTopic.GamePlay, "Make board");
        tiles = new TileStack[GridSize.x, GridSize.y];
        // The order of the clue strips decides at which of several equal lines a hint points.
        pairHolders.Add(new PairHolder(this, 0, isRow: false));
        for (int x = GridSize.x - 1; x >= 0; x--) pairHolders.Add(new PairHolder(this, x, isRow: true));
        for (int y = 1; y < GridSize.y; y++) pairHolders.Add(new PairHolder(this, y, isRow: false));
        Listen(TileStack.OnTileSolved, NotifyPairHolders);

        for (int x = 0; x < GridSize.x; x++)
            for (int y = 0; y < GridSize.y; y++) tiles[x, y] = new TileStack(this, new(x, y));
        foreach (var cell in Cells) FillCell(cell);

        MakeMechanics();
        MakeSolution();
        StockPicture = Game.levelStats.Mode.StockPicture;
        foreach (var strip in pairHolders)
        {
            strip.SetAmountOfNonDefaultTiles();
            strip.SpawnZeroText();
        }
        helper = Game.Mode.HasHelper ? new HelperController(this) : null;
        if (Game.Mode.HasBoardSound) AudioManager.Instance.PlaySound(AudioType.NonStopZimo_BoardSetup);
        Built.Raise();
        InputBlockerController.UnblockInput("creating_board");
    }

    private void FillCell(TileStack cell)
    {
        int row = cell.GetMatrixIndex().x, column = cell.GetMatrixIndex().y;
        foreach (var type in loadedLevel.GetObstacles(row, column))
            cell.AddToStack(type);
        cell.AddToStack(PlayedLevelType switch
        {
            LevelType.Worm => TileType.TileWorm,
            LevelType.Endless => TileType.TileNonstop,
            _ => TileType.TileDefault,
        });
        int value = loadedLevel.levelPattern[row, column];
        cell.SetupTile(value == -1 ? TileState.Incorrect : TileState.Default, value == 1, isLocked: false);
    }

    private void NotifyPairHolders(Vector2Int cell)
    {
        foreach (var strip in pairHolders) strip.OnTileSolved(cell);
    }

    /// <summary>Creates a new layer of a cell.</summary>
    public static Tile MakeTile(TileType type) => (Tile)Activator.CreateInstance(GetTileTemplate(type))!;

    /// <summary>
    /// Returns the class of a layer, which has the name of the type. Worm cells share the class of plain cells.
    /// </summary>
    private static Type GetTileTemplate(TileType type)
    {
        if (type == TileType.TileWorm) type = TileType.TileDefault;
        return typeof(Tile).Assembly.GetType("Zimoweave." + type, throwOnError: true)!;
    }
}
