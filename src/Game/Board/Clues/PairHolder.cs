namespace Zimoweave;

/// <summary>
/// The clue strip of a row or a column: its numbers, which grey from both ends of the line inward as their runs are
/// found, and the cells that are still open.
/// </summary>
public sealed partial class PairHolder
{
    private readonly TileManager board;
    private readonly List<PairText> textPairs = [];
    private readonly List<Vector2Int> lineTiles = [];
    private readonly List<Vector2Int> myLineTiles;

    public int MyIndex { get; }
    public bool IsRow { get; }
    public IReadOnlyList<PairText> TextPairs => textPairs;
    /// <summary>Cells still open, in line order. Those outside the puzzle never belong to it.</summary>
    public IReadOnlyList<Vector2Int> LineTiles => lineTiles;
    public IReadOnlyList<Vector2Int> MyLineTiles => myLineTiles;
    /// <summary>Cells solved, in percent.</summary>
    public float completedPercentage { get; private set; }
    public int amountOfNonDefaultTiles { get; private set; }
    /// <summary>Chosen by the line lock.</summary>
    public bool isLocked;
    public bool isHighlighted { get; private set; }
    /// <summary>Lessons keep strips hidden at first.</summary>
    public bool IsShowing { get; private set; } = !Game.IsTutorial;
    /// <summary>It answers taps.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Numbers, highlight or covers look different now.</summary>
    public readonly Signal Changed = new();
    /// <summary>The last of its numbers is found.</summary>
    public readonly Signal Found = new();
    /// <summary>It draws the eye: its last open cell is being solved, or it holds the lock on a pressed cell.</summary>
    public readonly Signal Pulsed = new();

    /// <param name="line">The row counted from the bottom, or the column.</param>
    public PairHolder(TileManager board, int line, bool isRow)
    {
        (this.board, MyIndex, IsRow) = (board, line, isRow);
        ReadLine();
        myLineTiles = [.. lineTiles];
    }

    private void ReadLine()
    {
        List<Vector2Int> run = [];
        foreach (var cell in GetMyTileVectors())
        {
            int value = board.loadedLevel.levelPattern[board.GridSize.x - 1 - cell.x, cell.y];
            if (value != -1) lineTiles.Add(cell);
            if (value == 1) run.Add(cell);
            else if (run.Count > 0) run = Close(run);
        }
        if (run.Count > 0) Close(run);
    }

    private List<Vector2Int> Close(List<Vector2Int> run)
    {
        AddChild(run);
        return [];
    }

    private void AddChild(List<Vector2Int> run)
    {
        if (!textPairs.Any(known => known.TileIndexes.Contains(run[0]))) textPairs.Add(new PairText(run));
    }

    /// <summary>A line without filled cells says so.</summary>
    public void SpawnZeroText()
    {
        if (myLineTiles.Count == 0 || myLineTiles.Any(cell => board[cell].ShouldBeFilled)) return;
        textPairs.Add(new PairText([]));
    }

    /// <summary>The non-stop board has moved its cells: the line is read anew.</summary>
    public void Refresh()
    {
        textPairs.Clear();
        lineTiles.Clear();
        List<Vector2Int> run = [];
        foreach (var cell in GetMyTileStacks())
        {
            if (cell.State == TileState.Default) lineTiles.Add(cell.TileIndex);
            if (cell.ShouldBeFilled) run.Add(cell.TileIndex);
            else if (run.Count > 0) run = Close(run);
        }
        if (run.Count > 0) Close(run);
        SpawnZeroText();
        GreyFound();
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
    public void PlayHighlight() => Highlight(true);
    public void StopHightlight() => Highlight(false);

    private void Highlight(bool on)
    {
        isHighlighted = on;
        Changed.Raise();
    }

    // ---- what others ask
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
