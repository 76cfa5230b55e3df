/// <summary>
/// Plays a board like a careful person: this robot knows only the clues and solved cells that can be seen, and touches
/// a cell only when the clues leave no doubt about it.
/// </summary>
public sealed class CarefulHand
{
    private readonly HeadlessHost host;
    private readonly TileManager board;
    private readonly Random chance;
    private readonly (PairHolder Strip, ulong[] Ways)[] lines;
    private readonly Dictionary<Vector2Int, bool> known = [];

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
    public bool HadToTry { get; private set; }

    /// <param name="habit">With another number the robot looks at the lines in another order, and so finds other cells
    /// first.</param>
    public CarefulHand(HeadlessHost host, TileManager board, int habit = 0)
    {
        this.host = host;
        this.board = board;
        chance = new Random(habit);
        lines = [.. board.PairHolders.Select(strip => (strip, ListWays(strip)))];
        if (habit > 0) chance.Shuffle(lines);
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
            if (IsOver) break;
            if (NextMove() is not { } move)
            {
                bool somethingWasOnItsWay = host.RunUntil(() => IsOver || NextMove() != null, 3);
                if (somethingWasOnItsWay) continue;
                return DescribeStuck();
            }
            if (move.Fills == (Game.inputMode == InputMode.Cross)) Game.ToggleInputMode();
            board.playerInput.PressCell(move.From, crosses: !move.Fills);
            if (!TapsCells) board.playerInput.DragTo(move.To);
            board.playerInput.Release();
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
    private Move? NextMove()
    {
        if (IsForgetful) known.Clear();
        foreach (var cell in board.Cells.Where(cell => cell.IsSolved())) known[cell.TileIndex] = cell.ShouldBeFilled;
        do
            if (Best(cell => IsForgetful || !WashesBeeFree(cell)) is { } move) return move;
        while (DeduceCells(known) == true || TryCell());
        return Best(_ => true);
    }

    private Move? Best(Func<Vector2Int, bool> wanted) =>
        ListStrokes(wanted).OrderByDescending(stroke => CrossesFirst && stroke.Move?.Fills == false)
            .ThenByDescending(stroke => CrossesFirst ? chance.Next() : stroke.Worth).FirstOrDefault().Move;

    /// <summary>
    /// True if this cell would wash the soap off around a caught bee. A bee in soap can't fly away, so this soap comes
    /// last.
    /// </summary>
    private bool WashesBeeFree(Vector2Int cell)
    {
        var soap = Near(cell).Where(near => board[near].IsCurrentTileType(TileType.TileSoap)).ToArray();
        return board.Bees.Exists(bee => IsCaught(bee) && soap.Any(near => AreNeighbours(near, bee.beePosition)));
    }

    private bool IsCaught(BeeBoardObject bee) => !bee.IsGone
        && Near(bee.beePosition).TrueForAll(near => board[near].IsSolved() || board[near].IsBlockerTileType());

    /// <summary>The worth of a cell: 1, and 20 more for each bee beside it.</summary>
    private int WorthOf(Vector2Int cell) =>
        1 + 20 * board.Bees.Count(bee => !bee.IsGone && AreNeighbours(bee.beePosition, cell));

    private bool IsOpen(Vector2Int cell) => board.IsTileValid(cell)
        && board[cell] is { State: TileState.Default } tile
        && (tile.IsInteractableType() || tile.IsCurrentTileType(TileType.TileNonstop));

    private static List<Vector2Int> Near(Vector2Int cell) => Util.GetNearTiles(cell, false, true, true);

    private IEnumerable<(Move? Move, int Worth)> ListStrokes(Func<Vector2Int, bool> wanted)
    {
        foreach (var (strip, _) in lines)
            foreach (bool fills in Game.isInputModeLocked ? [false] : new[] { true, false })
            {
                Vector2Int? from = null, to = null;
                int worth = 0;
                foreach (var cell in strip.GetMyTileVectors().Append(new(-1, -1)))
                {
                    bool open = IsOpen(cell) && known.TryGetValue(cell, out bool full) && full == fills && wanted(cell);
                    if (open)
                    {
                        from = from ?? cell;
                        to = cell;
                        worth = worth + WorthOf(cell);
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
        int before = cells.Count;
        foreach (var (strip, ways) in lines)
        {
            if (strip.Covers.Count > 0) continue;
            Vector2Int[] line = [.. strip.GetMyTileVectors()];
            ulong full = 0, empty = 0, always = ulong.MaxValue, ever = 0;
            for (int i = 0; i < line.Length; i++)
            {
                if (!cells.TryGetValue(line[i], out bool fills)) continue;
                if (fills) full |= 1UL << i;
                else empty |= 1UL << i;
            }
            foreach (ulong way in ways)
                if ((way & full) == full && (way & empty) == 0)
                {
                    always = always & way;
                    ever = ever | way;
                }
            if (always == ulong.MaxValue) return null;
            for (int i = 0; i < line.Length; i++)
                if ((always >> i & 1) == 1 || (ever >> i & 1) == 0) cells[line[i]] = (always >> i & 1) == 1;
        }
        return cells.Count > before;
    }

    /// <summary>
    /// Assumes a cell and follows that until a line can't be fulfilled. Then the opposite is certain.
    /// </summary>
    private bool TryCell()
    {
        foreach (var cell in board.Cells.Select(cell => cell.TileIndex).Where(cell => !known.ContainsKey(cell)))
            foreach (bool fills in new[] { true, false })
            {
                Dictionary<Vector2Int, bool> assumed = new(known) { [cell] = fills };
                bool? learns = true;
                while (learns == true) learns = DeduceCells(assumed);
                if (learns != null) continue;
                HadToTry |= Best(_ => true) == null;
                known[cell] = !fills;
                return true;
            }
        return false;
    }

    private static ulong[] ListWays(PairHolder strip)
    {
        int[] runs = [.. strip.TextPairs.Select(number => number.GetNumber()).Where(length => length > 0)];
        int length = strip.GetMyTileVectors().Count();
        return [.. Place(0, 0)];

        IEnumerable<ulong> Place(int run, int from)
        {
            if (run == runs.Length) return [0];
            return Enumerable.Range(from, Math.Max(0, length - runs[run] - from + 1)).SelectMany(at =>
                Place(run + 1, at + runs[run] + 1).Select(rest => rest | ((1UL << runs[run]) - 1) << at));
        }
    }

    private string DescribeStuck()
    {
        var left = board.Cells.Where(cell => !cell.IsSolved()).ToArray();
        var kinds = left.GroupBy(cell => cell.GetCurrentTileType()).Select(kind => $"{kind.Count()} {kind.Key}");
        int covered = board.PairHolders.Count(strip => strip.Covers.Count > 0);
        return $"nothing is certain: {left.Length} cells left ({string.Join(", ", kinds)}),"
            + $" {covered} clues covered, switch {(Game.isInputModeLocked ? "held" : "free")}";
    }
}
