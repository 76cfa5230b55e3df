namespace Zimoweave;

public static partial class HumanLikeSolver
{
    /// <summary>
    /// The state of one solve. Lines are numbered: first all rows, then all columns. The cells of a line are the bits
    /// of a ulong, with the first cell in the lowest bit.
    /// </summary>
    private sealed partial class Board
    {
        private readonly int height, width;
        private readonly Result result = new();
        private readonly bool isWormLevel, autoFills;
        private readonly Random random;
        private readonly bool[] solution;
        private ulong[] known, filled;  // one bit mask for each line
        private int unknownCount, fillsLeft;
        /// <summary>True while a value is tried out. Webs don't hinder that.</summary>
        private bool isProbing;

        private readonly Clue[] clues;
        private ulong[][] placements;  // every arrangement of a line's runs that is still possible
        private readonly bool[] isLineDone;

        private readonly record struct Clue(int[] Runs, int Sum, int LongestRun, bool HasOnePlacement);

        public Board(int[][] pattern, int[][]? presolved, int seed, bool isWormLevel, bool autoFills)
        {
            height = pattern.Length;
            width = pattern[0].Length;
            this.isWormLevel = isWormLevel;
            this.autoFills = autoFills;
            random = new Random(seed);
            solution = [.. pattern.SelectMany(row => row.Select(value => value > 0))];
            unknownCount = solution.Length;
            fillsLeft = solution.Count(isFilled => isFilled);
            int lineCount = height + width;
            known = new ulong[lineCount];
            filled = new ulong[lineCount];
            isLineDone = new bool[lineCount];
            coveredCellsInLine = new int[lineCount];
            coverLayers = new int[solution.Length];
            hasSoap = new bool[solution.Length];
            hasBubble = new bool[solution.Length];
            hasSlime = new bool[solution.Length];

            foreach (var (cell, _) in ReadMarks(presolved))
            {
                SolveCell(cell, solution[cell]);
                result.PresolvedCells++;
            }

            clues = [.. Enumerable.Range(0, lineCount).Select(ReadClue)];
            result.ClueGroupsPerLine = clues.Average(clue => Math.Max(1, clue.Runs.Length));
            for (int line = 0; line < lineCount; line++) CheckRules(line);
            placements = [.. Enumerable.Range(0, lineCount)
                .Select(line => ListPlacements(clues[line].Runs, LineLength(line)).ToArray())];
        }

        private int LineLength(int line) => line < height ? width : height;
        private int CellAt(int line, int position) =>
            line < height ? line * width + position : position * width + line - height;
        private int CrossingLine(int line, int position) => line < height ? height + position : position;
        private int RowOf(int cell) => cell / width;
        private int ColumnOf(int cell) => height + cell % width;
        private ulong All(int line) => ulong.MaxValue >> (64 - LineLength(line));
        private bool IsBorder(int line) =>
            line == 0 || line == height - 1 || line == height || line == height + width - 1;

        private static bool IsSet(ulong cells, int position) => (cells >> position & 1) != 0;
        private bool IsKnown(int cell) => IsSet(known[RowOf(cell)], cell % width);
        private bool IsLineKnown(int line) => known[line] == All(line);
        private bool HasKnownEnd(int line) => IsSet(known[line], 0) || IsSet(known[line], LineLength(line) - 1);
        /// <summary>The number of cells that must still be solved. In worm levels only filled cells count.</summary>
        private int Remaining => isWormLevel ? fillsLeft : unknownCount;

        /// <summary>Marks a cell as known in its row and its column. The caller updates the counters.</summary>
        private void MarkKnown(int cell, bool isFilled)
        {
            int row = cell / width, column = cell % width;
            known[row] |= 1UL << column;
            known[height + column] |= 1UL << row;
            if (!isFilled) return;
            filled[row] |= 1UL << column;
            filled[height + column] |= 1UL << row;
        }

        private void SolveCell(int cell, bool isFilled)
        {
            MarkKnown(cell, isFilled);
            unknownCount--;
            if (isFilled) fillsLeft--;
        }

        /// <summary>
        /// Returns the cells of a grid that are not 0, row by row. The grid may be null, or smaller than the board.
        /// </summary>
        private IEnumerable<(int Cell, int Value)> ReadMarks(int[][]? grid)
        {
            for (int row = 0; row < Math.Min(height, grid?.Length ?? 0); row++)
                for (int column = 0; column < Math.Min(width, grid![row]?.Length ?? 0); column++)
                    if (grid[row][column] != 0) yield return (row * width + column, grid[row][column]);
        }

        private Clue ReadClue(int line)
        {
            List<int> runs = [];
            bool isInRun = false;
            for (int position = 0; position < LineLength(line); position++)
            {
                bool isFilled = solution[CellAt(line, position)];
                if (isFilled && isInRun) runs[^1]++;
                else if (isFilled) runs.Add(1);
                isInRun = isFilled;
            }
            int sum = runs.Sum();
            bool hasOnePlacement = runs.Count == 0 || sum + runs.Count - 1 == LineLength(line);
            return new Clue([.. runs], sum, runs.Count == 0 ? 0 : runs.Max(), hasOnePlacement);
        }

        /// <summary>Notes if a line is empty, or has too many runs for a good level.</summary>
        private void CheckRules(int line)
        {
            string name = line < height ? $"Row {line}" : $"Col {line - height}";
            int groups = clues[line].Runs.Length;
            if (groups == 0) result.Problems.Add(name + ": empty");
            if (groups > MaxRunsPerLine) result.Problems.Add($"{name}: {groups} groups");
        }

        /// <summary>Returns every possible arrangement of a line's runs, the leftmost first.</summary>
        private static IEnumerable<ulong> ListPlacements(int[] runs, int length, int from = 0, int index = 0)
        {
            if (index == runs.Length)
            {
                yield return 0;
                yield break;
            }
            int restLength = runs[index..].Sum() + runs.Length - index - 1;
            for (int start = from; start + restLength <= length; start++)
            {
                ulong run = (ulong.MaxValue >> (64 - runs[index])) << start;
                foreach (ulong others in ListPlacements(runs, length, start + runs[index] + 1, index + 1))
                    yield return run | others;
            }
        }

        /// <summary>Drops the arrangements that contradict the known cells.</summary>
        private void Prune(int line)
        {
            var all = placements[line];
            if (Array.Exists(all, p => (p & known[line]) != filled[line]))
                placements[line] = Array.FindAll(all, p => (p & known[line]) == filled[line]);
        }

        /// <summary>
        /// Returns the unknown cells on which all arrangements of a line agree, and those that are filled in all of
        /// them.
        /// </summary>
        private (ulong Certain, ulong FilledInAll) FindCertain(int line)
        {
            if (placements[line].Length == 0) return default;
            ulong filledInAll = ulong.MaxValue, filledInAny = 0;
            foreach (ulong placement in placements[line])
            {
                filledInAll &= placement;
                filledInAny |= placement;
            }
            return ((filledInAll | ~filledInAny) & All(line) & ~known[line], filledInAll);
        }

        /// <summary>
        /// Fills in the cells on which all arrangements of a line agree, as far as obstacles allow it, and returns
        /// their positions.
        /// </summary>
        /// <param name="isCounted">True if the step belongs to the statistics; false while a value is tried
        /// out.</param>
        private List<int> SolveLine(int line, bool isCounted)
        {
            if (isCounted) result.Moves += placements[line].Length;
            var (certain, filledInAll) = FindCertain(line);
            if (certain == 0) return [];

            certain = WithoutLocked(line, certain, isCounted);
            ulong reachable = FindReachable(line, certain);
            List<int> solvedPositions = [];
            for (int position = 0; position < LineLength(line); position++)
            {
                if (!IsSet(certain, position)) continue;
                int cell = CellAt(line, position);
                bool isFilled = IsSet(filledInAll, position);
                if (!IsSet(reachable, position))
                {
                    if (isCounted) result.SoapBlocked++;
                }
                else if (isFilled && IsWebActive && !isProbing)
                {
                    if (isCounted) result.SpiderBlocked++;
                }
                else
                {
                    RemoveSoap(cell);
                    SolveCell(cell, isFilled);
                    solvedPositions.Add(position);
                }
            }
            return solvedPositions;
        }
    }
}
