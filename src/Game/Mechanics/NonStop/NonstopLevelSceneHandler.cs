namespace Zimoweave;

/// <summary>
/// The rules of the non-stop board: solved lines score and disappear, the other cells slide into the gap, and new cells
/// enter from the far edge. The run ends with the last life. <see cref="NonstopSea"/> shows the surroundings.
/// </summary>
public sealed class NonstopLevelSceneHandler : Owner
{
    private const float SlideTime = .51f;

    private readonly TileManager board;
    private readonly NonStop rules;
    private readonly List<PairHolder> solvedPairHolders = [];
    /// <summary>The lines solved since the chance for filled cells was last reduced.</summary>
    private int solveCounter;

    public EndlessTimer timer { get; }
    /// <summary>How many of the new cells have to be filled, in percent.</summary>
    public int chanceForFill { get; private set; }
    /// <summary>True while solved lines disappear and other cells slide.</summary>
    public bool isInMovement { get; private set; }

    /// <summary>Raised when these cells disappear with their lines.</summary>
    public readonly Signal<IReadOnlyList<TileStack>> Cleared = new();
    /// <summary>
    /// Raised when the remaining cells slide to new places, with the time that this takes, in seconds.
    /// </summary>
    public readonly Signal<IReadOnlyList<(Vector2Int From, Vector2Int To)>, float> SlideStarted = new();
    /// <summary>Raised when all cells have reached their places. These cells are new.</summary>
    public readonly Signal<IReadOnlyList<TileStack>> Refilled = new();
    /// <summary>Raised with the new score of the run.</summary>
    public static Signal<int> OnScored => Events<NonstopLevelSceneHandler>.Get<Signal<int>>();

    public NonstopLevelSceneHandler(TileManager board, NonStop rules)
    {
        this.board = board;
        this.rules = rules;
        chanceForFill = rules.MaxChanceForFill;
        timer = Own(new EndlessTimer(rules, () => (isInMovement && !board.IsLineBegun)
            || !TileManager.boardReadyToPlay || Player.Tutorials.Showing != null));
        Listen(GameManager.OnEnterLevelAnimationFinished, timer.TimerStart);
        Listen(TileManager.OnIngameTutorialFinished, timer.TimerStart);
        Listen(TileManager.endlessMoveEnded, BeginMove);
    }

    /// <summary>Returns the points for solving this many lines in one move.</summary>
    public static int LinesScore(int lineCount) => 10 * lineCount * lineCount;

    /// <summary>
    /// Notes a complete line, which disappears when the move is over. The more lines the player has solved, the fewer
    /// of the new cells have to be filled.
    /// </summary>
    public void AddSolvedLines(PairHolder line)
    {
        solvedPairHolders.Add(line);
        solveCounter++;
        if (solveCounter < rules.NumberOfSolvesPerDecrease || chanceForFill <= rules.MinChanceForFill) return;
        solveCounter = 0;
        chanceForFill -= rules.DecreaseMultiplier;
    }

    private void BeginMove()
    {
        if (isInMovement) return;
        DebugLogger.Log(LoggingTopic.Events, "Endless BeginMove() method");
        if (solvedPairHolders.Count == 0) return;
        isInMovement = true;
        Start(MoveTiles());
    }

    private Steps MoveTiles()
    {
        if (board.tileSelection.IsMarking) timer.TimerStart();  // the player has already begun the next line
        while (board.tileSelection.IsMarking) yield return null;  // the block would drop the marked line
        using var inputBlock = BlockInput("lines leave");
        yield return Wait.Layout;
        if (board.dragActive) timer.TimerStart();  // the press that begins the next line has ended the last move
        // More lines may be finished by cells that are crossed automatically, by a booster, or by a drag that the
        // player has already begun. Until a booster or a drag is done, the cells must stay where the player aims.
        while (Game.boosterInUse || board.dragActive) yield return Wait.Layout;
        Game.endlessScore += LinesScore(solvedPairHolders.Count);
        OnScored.Raise(Game.endlessScore);
        ClearSolvedLines();
        SlideOtherCells();
        yield return Wait.Seconds(SlideTime);

        solvedPairHolders.Clear();
        TileManager.boardReadyToPlay = false;  // so that cells solved before don't play their sound again
        Refill();
        board.AdjustBoard();
        TileManager.boardReadyToPlay = true;
        isInMovement = false;
        Player.Tutorials.Showing?.AdvanceHeldStep();
    }

    private void ClearSolvedLines()
    {
        foreach (var cell in solvedPairHolders.SelectMany(line => line.GetMyTileStacks()))
            cell.CurrentTile!.MarkForDeath();
        Cleared.Raise([.. Tiles.Where(tile => tile.markedForDeath).Select(tile => tile.tileStack)]);
    }

    private void SlideOtherCells()
    {
        foreach (var line in OrderSolvedLines()) Shift(line);
        AudioManager.Instance.PlaySound(AudioType.NonStopZimo_RowColumnClear);
        var moves = Tiles.Where(tile => tile.move).Select(tile => (tile.tileStack.TileIndex, tile.myCurrentPosition));
        SlideStarted.Raise([.. moves], SlideTime);
    }

    private IEnumerable<TileNonstop> Tiles => board.Cells.Select(cell => (TileNonstop)cell.CurrentTile!);

    private static ShiftDirection GetDirection(PairHolder line, int size) =>
        Util.DirectionToShift(line.IsRow, size, line.MyIndex);

    private static bool IsBackwards(ShiftDirection direction) =>
        direction is ShiftDirection.Left or ShiftDirection.Down;

    /// <summary>
    /// Returns the solved lines, columns first. In each half of the board they are ordered from the middle outwards.
    /// </summary>
    private IEnumerable<PairHolder> OrderSolvedLines() =>
        solvedPairHolders.OrderBy(line => GetDirection(line, board.GridSize.x))
        .ThenBy(line => IsBackwards(GetDirection(line, board.GridSize.x)) ? -line.MyIndex : line.MyIndex);

    /// <summary>Moves all cells beyond a solved line one step towards it.</summary>
    private void Shift(PairHolder line)
    {
        var direction = GetDirection(line, board.GridSize.x);
        foreach (var cell in board.Cells)
        {
            int index = line.IsRow ? cell.TileIndex.x : cell.TileIndex.y;
            bool isBeyondLine = IsBackwards(direction) ? index > line.MyIndex : index < line.MyIndex;
            if (isBeyondLine) cell.CurrentTile!.CalculateMovement(direction);
        }
    }

    /// <summary>
    /// Fills the board again. Cells that have moved keep their solution and their state; empty places get new cells.
    /// </summary>
    private void Refill()
    {
        Dictionary<Vector2Int, (TileState State, bool ShouldBeFilled)> keptCells = [];
        foreach (var tile in Tiles)
            if (!tile.markedForDeath)
                keptCells[tile.myCurrentPosition] = (tile.tileStack.State, tile.tileStack.ShouldBeFilled);
        List<TileStack> newCells = [];
        foreach (var cell in board.Cells)
        {
            if (!keptCells.TryGetValue(cell.TileIndex, out var content))
            {
                content = (TileState.Default, App.Current.Random.Next(100) < chanceForFill);
                newCells.Add(cell);
            }
            var tile = TileManager.MakeTile(TileType.TileNonstop);
            tile.Init(cell);
            cell.InjectPreloadedTile(content.State, tile, TileType.TileNonstop, content.ShouldBeFilled);
        }
        Refilled.Raise(newCells);
    }
}
