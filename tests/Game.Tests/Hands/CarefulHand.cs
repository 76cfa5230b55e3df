/// <summary>
/// Plays a board like a careful person: this robot knows only the clues and solved cells that can be seen, and touches
/// a cell only when the clues leave no doubt about it.
/// </summary>
public sealed class CarefulHand
{
    private readonly HeadlessHost host;
    private readonly TileManager board;
    private readonly Random random;
    private readonly (PairHolder Strip, ulong[] Arrangements)[] lines;
    private readonly Dictionary<Vector2Int, bool> knownCells = [];

    /// <summary>Forgets after each move what the clues have told, like a player who left and came back.</summary>
    public bool IsForgetful { get; init; }
    /// <summary>Plays each cell as a move of its own.</summary>
    public bool TapsCells { get; init; }
    /// <summary>Fills cells only when there are none to cross, and chooses among the certain ones by chance.</summary>
    public bool CrossesFirst { get; init; }

    /// <summary>
    /// True if the clues alone didn't suffice at least once. The robot then had to assume a cell, and follow that to a
    /// contradiction.
    /// </summary>
    public bool HadToGuess { get; private set; }

    /// <param name="seed">With another number the robot looks at the lines in another order, and so finds other cells
    /// first.</param>
    public CarefulHand(HeadlessHost host, TileManager board, int seed = 0)
    {
        this.host = host;
        this.board = board;
        random = new Random(seed);
        lines = [.. board.PairHolders.Select(strip => (strip, ListArrangements(strip)))];
        if (seed > 0) random.Shuffle(lines);
    }

    /// <summary>
    /// Plays until the level has ended, at most so many moves. Returns null, or why the robot couldn't go on: for
    /// example because no cell is certain.
    /// </summary>
    public string? Play(int moves = int.MaxValue)
    {
        for (int i = 0; i < moves && !IsOver; i++)
        {
            if (!host.RunUntil(() => IsOver || !InputBlockerController.IsInputBlocked(BlockerType.Board), 15))
                return "the board stays blocked";
            // Ice or a hedge may just be disappearing from a clue, so the robot looks for a second before it guesses.
            host.RunUntil(() => IsOver || NextMove(mayGuess: false) != null, 1);
            if (IsOver) break;
            if (NextMove() is not { } move)
            {
                bool somethingWasOnItsWay = host.RunUntil(() => IsOver || NextMove() != null, 3);
                if (somethingWasOnItsWay) continue;
                return DescribeStuck();
            }
            bool isCrossing = Game.inputMode == InputMode.Cross;
            if (move.Fills == isCrossing) Game.ToggleInputMode();
            board.playerInput.PressCell(move.From, crosses: !move.Fills);
            if (!TapsCells) board.playerInput.DragTo(move.To);
            board.playerInput.MouseRelesed();
            host.RunUntil(() => !board.dragActive, 2);
            if (board.Cells.FirstOrDefault(cell => cell.State == TileState.Incorrect) is { } wrong)
                return $"{wrong.TileIndex} was a mistake";
            if (Game.livesCount < 1) return "no life is left";
        }
        return null;
    }

    private bool IsOver => board.endCoroutineAlreadyCalled;

    private sealed record Move(Vector2Int From, Vector2Int To, bool Fills);

    /// <summary>
    /// Returns the best stroke over cells that are certain. Cells beside a bee come first. While a web holds the
    /// switch, only crosses are possible.
    /// </summary>
    private Move? NextMove(bool mayGuess = true)
    {
        if (IsForgetful) knownCells.Clear();
        foreach (var cell in board.Cells)
            if (cell.IsSolved()) knownCells[cell.TileIndex] = cell.ShouldBeFilled;
        do
        {
            if (FindBestStroke(cell => IsForgetful || !WashesBeeFree(cell)) is { } move) return move;
        }
        while (DeduceCells(knownCells) == true || mayGuess && GuessCell());
        return FindBestStroke(_ => true);
    }

    private Move? FindBestStroke(Func<Vector2Int, bool> isAllowed) =>
        ListStrokes(isAllowed).OrderByDescending(stroke => CrossesFirst && stroke.Move?.Fills == false)
            .ThenByDescending(stroke => CrossesFirst ? random.Next() : stroke.Worth).FirstOrDefault().Move;

    /// <summary>
    /// True if this cell would wash the soap off around a caught bee. A bee in soap can't fly away, so this soap comes
    /// last.
    /// </summary>
    private bool WashesBeeFree(Vector2Int cell)
    {
        var soap = NeighboursOf(cell).Where(neighbour => board[neighbour].IsCurrentTileType(TileType.TileSoap))
            .ToArray();
        return board.Bees.Exists(bee =>
            IsCaught(bee) && soap.Any(neighbour => AreNeighbours(neighbour, bee.beePosition)));
    }

    private bool IsCaught(BeeBoardObject bee) => !bee.IsGone
        && NeighboursOf(bee.beePosition)
        .TrueForAll(neighbour => board[neighbour].IsSolved() || board[neighbour].IsBlockerTileType());

    /// <summary>The worth of a cell: 1, and 20 more for each bee beside it.</summary>
    private int WorthOf(Vector2Int cell) =>
        1 + 20 * board.Bees.Count(bee => !bee.IsGone && AreNeighbours(bee.beePosition, cell));

    private bool IsOpen(Vector2Int cell) => board.IsTileValid(cell)
        && board[cell] is { State: TileState.Default } tile
        && (tile.IsInteractableType() || tile.IsCurrentTileType(TileType.TileNonstop));

    private static List<Vector2Int> NeighboursOf(Vector2Int cell) => Util.GetNearTiles(cell, false, true, true);

    private IEnumerable<(Move? Move, int Worth)> ListStrokes(Func<Vector2Int, bool> isAllowed)
    {
        foreach (var (strip, _) in lines)
            foreach (bool fills in Game.isInputModeLocked ? [false] : new[] { true, false })
            {
                Vector2Int? from = null, to = null;
                int worth = 0;
                foreach (var cell in strip.GetMyTileVectors().Append(new(-1, -1)))
                {
                    bool isPlayable = IsOpen(cell) && knownCells.TryGetValue(cell, out bool isFilled)
                        && isFilled == fills && isAllowed(cell);
                    if (isPlayable)
                    {
                        from ??= cell;
                        to = cell;
                        worth += WorthOf(cell);
                    }
                    else if (from != null && !board.IsTileCompleted(cell) || !board.IsTileValid(cell))
                    {
                        if (from is { } first) yield return (new Move(first, to!.Value, fills), worth);
                        from = null;
                        worth = 0;
                    }
                }
            }
    }

    private static bool AreNeighbours(Vector2Int a, Vector2Int b) => Math.Abs(a.x - b.x) + Math.Abs(a.y - b.y) == 1;

    /// <summary>
    /// Works out cells from all lines whose numbers can be read. Returns true if that has settled any cell, false if
    /// there is nothing to learn, and null if a line can't be fulfilled any more.
    /// </summary>
    private bool? DeduceCells(Dictionary<Vector2Int, bool> cells)
    {
        int knownBefore = cells.Count;
        foreach (var (strip, arrangements) in lines)
        {
            if (strip.Covers.Count > 0) continue;
            Vector2Int[] lineCells = [.. strip.GetMyTileVectors()];
            ulong knownFilled = 0, knownEmpty = 0, filledInAll = ulong.MaxValue, filledInAny = 0;
            for (int i = 0; i < lineCells.Length; i++)
            {
                if (!cells.TryGetValue(lineCells[i], out bool fills)) continue;
                if (fills) knownFilled |= 1UL << i;
                else knownEmpty |= 1UL << i;
            }
            foreach (ulong arrangement in arrangements)
                if ((arrangement & knownFilled) == knownFilled && (arrangement & knownEmpty) == 0)
                {
                    filledInAll &= arrangement;
                    filledInAny |= arrangement;
                }
            if (filledInAll == ulong.MaxValue) return null;
            for (int i = 0; i < lineCells.Length; i++)
            {
                bool isAlwaysFilled = (filledInAll >> i & 1) == 1;
                bool isNeverFilled = (filledInAny >> i & 1) == 0;
                if (isAlwaysFilled || isNeverFilled) cells[lineCells[i]] = isAlwaysFilled;
            }
        }
        return cells.Count > knownBefore;
    }

    /// <summary>
    /// Assumes a cell and follows that until a line can't be fulfilled. Then the opposite is certain.
    /// </summary>
    private bool GuessCell()
    {
        foreach (var cell in board.Cells.Select(cell => cell.TileIndex).Where(cell => !knownCells.ContainsKey(cell)))
            foreach (bool fills in new[] { true, false })
            {
                Dictionary<Vector2Int, bool> assumed = new(knownCells) { [cell] = fills };
                bool? hasLearned = true;
                while (hasLearned == true) hasLearned = DeduceCells(assumed);
                if (hasLearned != null) continue;
                HadToGuess |= FindBestStroke(_ => true) == null;
                knownCells[cell] = !fills;
                return true;
            }
        return false;
    }

    /// <summary>
    /// Returns all ways to fill a line so that it fits its numbers. Bit 0 of each is set if the first cell is filled.
    /// </summary>
    private static ulong[] ListArrangements(PairHolder strip)
    {
        int[] runs = [.. strip.TextPairs.Select(number => number.GetNumber()).Where(length => length > 0)];
        int length = strip.GetMyTileVectors().Count();
        return [.. Place(0, 0)];

        IEnumerable<ulong> Place(int run, int from)
        {
            if (run == runs.Length) return [0];
            ulong filled = (1UL << runs[run]) - 1;
            int starts = Math.Max(0, length - runs[run] - from + 1);
            return Enumerable.Range(from, starts).SelectMany(start =>
                Place(run + 1, start + runs[run] + 1).Select(otherRuns => otherRuns | filled << start));
        }
    }

    private string DescribeStuck()
    {
        var unsolved = board.Cells.Where(cell => !cell.IsSolved()).ToArray();
        var kinds = unsolved.GroupBy(cell => cell.GetCurrentTileType()).Select(kind => $"{kind.Count()} {kind.Key}");
        int covered = board.PairHolders.Count(strip => strip.Covers.Count > 0);
        return $"nothing is certain: {unsolved.Length} cells left ({string.Join(", ", kinds)}),"
            + $" {covered} clues covered, switch {(Game.isInputModeLocked ? "held" : "free")}";
    }
}
