namespace Zimoweave;

/// <summary>Why a clue strip is lit. Several reasons may hold at the same time.</summary>
[Flags]
public enum StripHighlight
{
    None = 0,
    /// <summary>The player has locked the line.</summary>
    Locked = 1,
    /// <summary>The player marks cells that are played afterwards, and the last of them lies in this line.</summary>
    Marked = 2,
    /// <summary>The selected paint roller can be used on the line.</summary>
    PaintTarget = 4,
    /// <summary>A hint points at cells of the line.</summary>
    Hint = 8,
    /// <summary>Zimo explains a mistake with the numbers of the line.</summary>
    Explanation = 16,
}

/// <summary>
/// The clue strip of a row or column, and the cells of that line that are still open. The numbers turn grey from both
/// ends of the line inward, as their runs are found.
/// </summary>
public sealed partial class PairHolder
{
    private readonly TileManager board;
    private readonly List<PairText> textPairs = [];
    /// <summary>The cells of the line that are still open.</summary>
    private readonly List<Vector2Int> lineTiles = [];
    /// <summary>All cells of the line.</summary>
    private readonly List<Vector2Int> myLineTiles;
    private StripHighlight highlights;

    public int MyIndex { get; }
    public bool IsRow { get; }
    public IReadOnlyList<PairText> TextPairs => textPairs;
    /// <summary>The cells that are still open, in line order. Cells outside the puzzle are never included.</summary>
    public IReadOnlyList<Vector2Int> OpenTiles => lineTiles;
    public IReadOnlyList<Vector2Int> AllTiles => myLineTiles;
    /// <summary>The percentage of solved cells.</summary>
    public float completedPercentage { get; private set; }
    /// <summary>The number of cells that began with an obstacle on top.</summary>
    public int amountOfNonDefaultTiles { get; private set; }
    /// <summary>True if the player has locked this line.</summary>
    public bool isLocked => IsHighlightedFor(StripHighlight.Locked);
    public bool isHighlighted => highlights != StripHighlight.None;
    /// <summary>False while a tutorial still hides this strip.</summary>
    public bool IsShowing { get; private set; } = !Game.IsTutorial;
    /// <summary>True if the strip reacts to taps.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Raised when the strip has to be redrawn.</summary>
    public readonly Signal Changed = new();
    /// <summary>Raised when all runs of the line are found.</summary>
    public readonly Signal AllNumbersFound = new();
    /// <summary>
    /// Raised when the strip should pulse: its line is finished, or the player has pressed a cell that is greyed out
    /// because this line is locked.
    /// </summary>
    public readonly Signal Pulsed = new();

    /// <param name="index">The number of the row, counted from the bottom, or of the column.</param>
    public PairHolder(TileManager board, int index, bool isRow)
    {
        this.board = board;
        MyIndex = index;
        IsRow = isRow;
        ReadNumbers();
        myLineTiles = [.. lineTiles];
    }

    private void ReadNumbers()
    {
        lineTiles.AddRange(GetMyTileVectors().Where(cell => GetSolution(cell) != -1));
        AddNumbers(cell => GetSolution(cell) == 1);
    }

    /// <summary>Returns the cell's value in <see cref="LevelModel.levelPattern"/>.</summary>
    private int GetSolution(Vector2Int cell) =>
        board.loadedLevel.levelPattern[board.GridSize.x - 1 - cell.x, cell.y];

    /// <summary>Adds a number for each run of filled cells.</summary>
    private void AddNumbers(Func<Vector2Int, bool> isFilled)
    {
        List<Vector2Int> run = [];
        foreach (var cell in GetMyTileVectors())
        {
            if (isFilled(cell))
            {
                run.Add(cell);
            }
            else if (run.Count > 0)
            {
                AddChild(run);
                run = [];
            }
        }
        if (run.Count > 0) AddChild(run);
    }

    /// <summary>Adds the number of a run.</summary>
    private void AddChild(List<Vector2Int> run) => textPairs.Add(new PairText(run));

    /// <summary>Adds a zero to the clues if the line has no filled cells.</summary>
    public void SpawnZeroText()
    {
        if (myLineTiles.Count == 0 || myLineTiles.Any(cell => board[cell].ShouldBeFilled)) return;
        textPairs.Add(new PairText([]));
    }

    /// <summary>Reads the line again after a non-stop board has moved its cells.</summary>
    public void Refresh()
    {
        textPairs.Clear();
        lineTiles.Clear();
        lineTiles.AddRange(GetMyTileVectors().Where(cell => board[cell].State == TileState.Default));
        AddNumbers(cell => board[cell].ShouldBeFilled);
        SpawnZeroText();
        GreyOutFoundNumbers();
    }

    public void SetAmountOfNonDefaultTiles() =>
        amountOfNonDefaultTiles = GetMyTileStacks().Count(cell => !cell.IsDefaultBasedType());

    public void Show(bool show)
    {
        if (IsShowing == show) return;
        IsShowing = show;
        Changed.Raise();
    }

    // ---- highlight
    public void PlayHighlight(StripHighlight reason) => SetHighlights(highlights | reason);
    /// <summary>Ends this reason for the highlight. The strip stays lit as long as another one holds.</summary>
    public void StopHightlight(StripHighlight reason) => SetHighlights(highlights & ~reason);
    public bool IsHighlightedFor(StripHighlight reason) => highlights.HasFlag(reason);

    private void SetHighlights(StripHighlight value)
    {
        if (highlights == value) return;
        highlights = value;
        Changed.Raise();
    }

    // ---- queries
    public IEnumerable<Vector2Int> GetMyTileVectors() => IsRow
        ? Enumerable.Range(0, board.GridSize.y).Select(y => new Vector2Int(MyIndex, y))
        : Enumerable.Range(0, board.GridSize.x).Select(x => new Vector2Int(board.GridSize.x - 1 - x, MyIndex));

    public IEnumerable<TileStack> GetMyTileStacks() => GetMyTileVectors().Select(cell => board[cell]);
    public List<TileStack> GetPairTextTiles(PairText number) => [.. number.TileIndexes.Select(cell => board[cell])];
    public int GetNumbersCount() => textPairs.Count;
    public int GetFilledTilesCount() => textPairs.Sum(number => number.GetNumber());
    public bool IsAllSolved() => textPairs.All(number => number.isSolved);
    public bool HaveFrostTile() => CountOpen(TileType.TileFrost) > 0;
    public bool HaveHedgeTile() => CountOpen(TileType.TileHedge) > 0;
    internal int CountOpen(TileType type) => lineTiles.Count(cell => board[cell].IsCurrentTileType(type));
}
