namespace Zimoweave.LocalServices;

/// <summary>
/// Cells that are filled or crossed in one move, and the seconds that it takes to find and draw them.
/// </summary>
public sealed record DuelStroke(IReadOnlyList<Vector2Int> Cells, bool Fills, double Seconds);

/// <summary>
/// Thinks like a person who sees only the clues and the settled cells: reads one line after the other, the easy ones
/// first, and remembers what it has found.
/// </summary>
public sealed class DuelMind(DuelBoard board, DuelHabits habits, Random random)
{
    private const double ReactionSeconds = .9, SecondsPerCell = .08;
    /// <summary>With fewer seconds left than this, it reads no more lines.</summary>
    private const double HurrySeconds = 3;

    /// <summary>
    /// For each line, all ways to place the groups of full cells that are still possible. An arrangement is a number
    /// whose bits are the full cells.
    /// </summary>
    private readonly ulong[][] arrangements =
        [.. board.Clues.Select((clue, line) => FindArrangements(clue, board.Length(line)).ToArray())];
    /// <summary>The settled cells of each line when it was last read.</summary>
    private readonly ulong?[] readCells = new ulong?[board.Clues.Count];
    /// <summary>The cells that are certain: true if they are full.</summary>
    private readonly Dictionary<Vector2Int, bool> foundCells = [];

    /// <summary>Reads some lines during the opponent's turn, with half an eye on the board.</summary>
    public void Watch(double seconds)
    {
        double secondsLeft = seconds * habits.Attention;
        while (secondsLeft > 0 && ChooseLine() is { } line) secondsLeft -= ReadLine(line);
    }

    /// <summary>
    /// Returns the next stroke, or null if none is found in the seconds that are left. If mustPlay is true, returns a
    /// guess instead of null.
    /// </summary>
    public DuelStroke? Next(double secondsLeft, bool mustPlay)
    {
        double spent = ReactionSeconds * Vary();
        bool crosses = random.NextDouble() < habits.CrossChance;
        var stroke = FindLongestStroke(crosses);
        int extraLines = habits.ExtraLines;
        while (spent < secondsLeft - HurrySeconds)
        {
            if (stroke != null && extraLines <= 0) break;
            if (stroke != null) extraLines--;
            if (ChooseLine() is not { } line) break;
            spent += ReadLine(line);
            stroke = FindLongestStroke(crosses);
        }
        stroke ??= FindLongestStroke(crosses: true);
        if (stroke == null && !mustPlay) return null;
        var (cells, fills) = stroke ?? Guess();
        if (random.NextDouble() < habits.SlipChance) cells = Overshoot(cells);
        double seconds = spent + SecondsPerCell * cells.Count;
        return new(cells, fills, Math.Min(seconds, secondsLeft - .2));
    }

    private double Vary() => .7 + .6 * random.NextDouble();

    // ---- reading

    /// <summary>
    /// Returns the line to read next, most likely an easy one. Null if nothing has changed since all of them were read.
    /// </summary>
    private int? ChooseLine()
    {
        int? easiest = null;
        double leastEffort = double.MaxValue;
        for (int line = 0; line < arrangements.Length; line++)
        {
            ulong settled = board.SettledCells(line), filled = board.FilledCells(line);
            if (readCells[line] == settled || settled == board.AllCells(line)) continue;
            arrangements[line] = Array.FindAll(arrangements[line], cells => (cells & settled) == filled);
            double effort = arrangements[line].Length * (.5 + 2 * random.NextDouble());
            if (effort >= leastEffort) continue;
            leastEffort = effort;
            easiest = line;
        }
        return easiest;
    }

    /// <summary>
    /// Finds the cells on which all possible arrangements of a line agree. Returns the seconds that it took.
    /// </summary>
    private double ReadLine(int line)
    {
        ulong alwaysFull = ulong.MaxValue, sometimesFull = 0;
        foreach (ulong cells in arrangements[line])
        {
            alwaysFull &= cells;
            sometimesFull |= cells;
        }
        readCells[line] = board.SettledCells(line);
        ulong certain = (alwaysFull | ~sometimesFull) & ~board.SettledCells(line);
        for (int position = 0; position < board.Length(line); position++)
            if (Contains(certain, position)) foundCells[board.Cell(line, position)] = Contains(alwaysFull, position);
        return habits.SecondsPerLine * (1 + Math.Log2(arrangements[line].Length)) * Vary();
    }

    private static bool Contains(ulong cells, int position) => (cells >> position & 1) != 0;

    /// <summary>Returns every possible way to place the groups of a line.</summary>
    private static IEnumerable<ulong> FindArrangements(int[] clue, int length, int start = 0)
    {
        if (clue is not [var group, .. var otherGroups])
        {
            yield return 0;
            yield break;
        }
        for (int position = start; position + group <= length; position++)
        {
            ulong cells = ((1UL << group) - 1) << position;
            foreach (ulong otherCells in FindArrangements(otherGroups, length, position + group + 1))
                yield return cells | otherCells;
        }
    }

    // ---- strokes

    private (List<Vector2Int> Cells, bool Fills)? FindLongestStroke(bool crosses)
    {
        List<Vector2Int> longest = [];
        bool fillsLongest = true;
        foreach (bool fills in crosses ? new[] { true, false } : [true])
            for (int line = 0; line < arrangements.Length; line++)
            {
                var stroke = FindLongestStroke(line, fills);
                if (stroke.Count <= longest.Count) continue;
                longest = stroke;
                fillsLongest = fills;
            }
        return longest.Count == 0 ? null : (longest, fillsLongest);
    }

    /// <summary>
    /// Returns the most cells of a line that can be filled, or crossed, in one move. Settled cells in between don't end
    /// a stroke.
    /// </summary>
    private List<Vector2Int> FindLongestStroke(int line, bool fills)
    {
        List<Vector2Int> longest = [], stroke = [];
        for (int position = 0; position < board.Length(line); position++)
        {
            var cell = board.Cell(line, position);
            if (board.IsSettled(cell)) continue;
            bool canPlay = foundCells.TryGetValue(cell, out bool isFull) && isFull == fills;
            if (!canPlay) stroke = [];
            else stroke.Add(cell);
            if (stroke.Count > longest.Count) longest = stroke;
        }
        return longest;
    }

    /// <summary>Used if nothing is certain: returns the cell that is most likely full.</summary>
    private (List<Vector2Int> Cells, bool Fills) Guess()
    {
        Vector2Int likeliest = default;
        double highestShare = -1;
        for (int line = 0; line < arrangements.Length; line++)
            for (int position = 0; position < board.Length(line); position++)
            {
                var cell = board.Cell(line, position);
                if (board.IsSettled(cell)) continue;
                double share = arrangements[line].Average(cells => Contains(cells, position) ? 1.0 : 0);
                if (share <= highestShare) continue;
                highestShare = share;
                likeliest = cell;
            }
        return ([likeliest], true);
    }

    /// <summary>Adds the next cell to a stroke, as if the finger hadn't stopped in time.</summary>
    private List<Vector2Int> Overshoot(List<Vector2Int> cells)
    {
        bool isRow = cells.Count > 1 ? cells[0].x == cells[1].x : random.Next(2) == 0;
        var step = isRow ? new Vector2Int(0, 1) : new Vector2Int(1, 0);
        var after = cells[^1] + step;
        if (IsOpen(after)) return [.. cells, after];
        var before = cells[0] - step;
        if (IsOpen(before)) return [.. cells.AsEnumerable().Reverse(), before];
        return cells;
    }

    private bool IsOpen(Vector2Int cell) => board.Has(cell) && !board.IsSettled(cell);
}
