using System.Numerics;

namespace LevelMaker;

/// <summary>
/// Solves puzzles by looking at one row or column at a time. If that finishes a puzzle, it has exactly one solution.
/// Must be fast, because thousands of puzzles are tried for one picture. A row is a number; its lowest bit is the
/// first cell.
/// </summary>
static class LineLogic
{
    public static int[] ReadClue(uint line, int n)
    {
        List<int> runs = [];
        for (int i = 0, run = 0; i <= n; i++)
            if ((line >> i & 1) != 0) run++;
            else if (run > 0)
            {
                runs.Add(run);
                run = 0;
            }
        return [.. runs];
    }

    public static uint[] GetColumns(uint[] rows)
    {
        var columns = new uint[rows.Length];
        for (int r = 0; r < rows.Length; r++)
            for (int c = 0; c < rows.Length; c++) columns[c] |= (rows[r] >> c & 1) << r;
        return columns;
    }

    /// <summary>Counts the rounds (all rows, then all columns) that solve the puzzle; 0 if it gets stuck.</summary>
    /// <param name="openCells">The cells that are still unknown at the end, without the locked ones.</param>
    /// <param name="locked">Cells that never become known.</param>
    public static int CountRounds(uint[] rows, out uint[] openCells, uint[]? locked = null)
    {
        int n = rows.Length;
        uint allCells = (1u << n) - 1;
        var clues = rows.Concat(GetColumns(rows)).Select(line => ReadClue(line, n)).ToArray();
        var lockedCells = locked == null ? new uint[2 * n] : [.. locked, .. GetColumns(locked)];
        var full = new uint[2 * n];  // known cells of each line: rows first, then columns
        var empty = new uint[2 * n];
        for (int round = 1; ; round++)
        {
            bool hasProgress = false;
            for (int line = 0; line < 2 * n; line++) hasProgress |= Step(line);
            openCells = [.. Enumerable.Range(0, n).Select(r => allCells & ~(full[r] | empty[r] | lockedCells[r]))];
            if (Array.TrueForAll(openCells, cells => cells == 0)) return round;
            if (!hasProgress) return 0;
        }

        bool Step(int line)
        {
            if ((full[line] | empty[line]) == allCells) return false;
            var (newFull, newEmpty) = Deduce(clues[line], n, full[line], empty[line]);
            newFull &= ~full[line] & ~lockedCells[line];
            newEmpty &= ~empty[line] & ~lockedCells[line];
            if ((newFull | newEmpty) == 0) return false;
            full[line] |= newFull;
            empty[line] |= newEmpty;
            int firstCrossingLine = line < n ? n : 0;
            for (int j = 0; j < n; j++)
            {
                full[firstCrossingLine + j] |= (newFull >> j & 1) << line % n;
                empty[firstCrossingLine + j] |= (newEmpty >> j & 1) << line % n;
            }
            return true;
        }
    }

    /// <summary>
    /// Counts the cells that the clues give away on an empty board. If there are few, players don't find a place to
    /// begin.
    /// </summary>
    public static int CountFirstCells(uint[] rows)
    {
        uint[] Certain(uint[] lines) =>
            [.. lines.Select(line => Deduce(ReadClue(line, lines.Length), lines.Length, 0, 0))
            .Select(cells => cells.Full | cells.Empty)];
        uint[] certainInRows = Certain(rows), certainInColumns = GetColumns(Certain(GetColumns(rows)));
        return CountOpen([.. certainInRows.Zip(certainInColumns, (inRow, inColumn) => inRow | inColumn)]);
    }

    /// <summary>Returns the cells that are equal in all arrangements that fit the clue and the known cells.</summary>
    private static (uint Full, uint Empty) Deduce(int[] clue, int n, uint full, uint empty)
    {
        // An extra empty cell behind the line makes sure that every run is followed by an empty cell. Positions are the
        // bits 0 to n + 1.
        int runs = clue.Length;
        uint notFull = ~full & ((2u << n) - 1);
        Span<uint> before = stackalloc uint[runs + 1], after = stackalloc uint[runs + 1], fits = stackalloc uint[runs];
        for (int k = 0; k < runs; k++)
        {
            fits[k] = notFull >> clue[k];
            for (int j = 0; j < clue[k]; j++) fits[k] &= ~(empty >> j);
        }
        before[0] = SpreadUp(1, notFull);
        for (int k = 0; k < runs; k++) before[k + 1] = SpreadUp((before[k] & fits[k]) << (clue[k] + 1), notFull);
        after[runs] = SpreadDown(2u << n, notFull);
        for (int k = runs - 1; k >= 0; k--) after[k] = SpreadDown(after[k + 1] >> (clue[k] + 1) & fits[k], notFull);
        (uint canFull, uint canEmpty) = (0, 0);
        for (int k = 0; k <= runs; k++)
        {
            canEmpty |= before[k] & notFull & after[k] >> 1;
            if (k == runs) break;
            uint starts = before[k] & fits[k] & after[k + 1] >> (clue[k] + 1);
            canEmpty |= starts << clue[k];
            for (int j = 0; j < clue[k]; j++) canFull |= starts << j;
        }
        uint all = (1u << n) - 1;
        return (all & ~canEmpty, all & ~canFull);
    }

    private static uint SpreadUp(uint positions, uint free)
    {
        for (uint next; (next = positions | (positions & free) << 1) != positions;) positions = next;
        return positions;
    }

    private static uint SpreadDown(uint positions, uint free)
    {
        for (uint next; (next = positions | positions >> 1 & free) != positions;) positions = next;
        return positions;
    }

    public static int CountOpen(uint[] open) => open.Sum(BitOperations.PopCount);
}
