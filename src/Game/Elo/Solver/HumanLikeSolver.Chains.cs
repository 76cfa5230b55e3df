namespace Zimoweave;

/// <summary>
/// Works through the lines in the order that a player would: an opening sweep, then chains of deductions, and trying
/// out values when nothing else helps.
/// </summary>
public static partial class HumanLikeSolver
{
    private sealed partial class Board
    {
        public Result Run()
        {
            for (int line = 0; line < clues.Length; line++) Prune(line);
            SweepOpening();
            while (Remaining > 0)
                if (!RunChain())
                {
                    result.NeedsGuessing = true;
                    break;
                }

            result.UnsolvedCells = Remaining;
            result.Solved = Remaining == 0 && result.Problems.Count == 0;
            result.ChainRestarts = Math.Max(0, result.Footholds - 1);
            result.Grid = [.. Enumerable.Range(0, height).Select(ReadRow)];
            return result;
        }

        /// <summary>
        /// True if a cell that can be played now is certain. Cells beneath obstacles may help to find it: the player
        /// can't play them, but knows what they hold.
        /// </summary>
        public bool HasCertainCell()
        {
            bool hasLearned = true;
            while (hasLearned)
            {
                hasLearned = false;
                foreach (int line in OpenLines.ToArray())
                {
                    Prune(line);
                    var (certain, filledInAll) = FindCertain(line);
                    ulong playable = WithoutLocked(line, certain, isCounted: false);
                    if ((playable & FindReachable(line, playable)) != 0) return true;
                    for (int position = 0; position < LineLength(line); position++)
                        if (IsSet(certain, position)) MarkKnown(CellAt(line, position), IsSet(filledInAll, position));
                    hasLearned |= certain != 0;
                }
            }
            return false;
        }

        private int[] ReadRow(int row)
        {
            int[] cells = new int[width];
            for (int column = 0; column < width; column++)
            {
                cells[column] = IsSet(filled[row], column) ? 1 : 0;
                if (!IsSet(known[row], column)) cells[column] = -1;
            }
            return cells;
        }

        /// <summary>Returns how hard it is to see what a line gives away.</summary>
        private Technique TierOf(int line)
        {
            if (clues[line].HasOnePlacement || placements[line].Length == 1) return Technique.Forced;
            return HasKnownEnd(line) ? Technique.Edge : Technique.Overlap;
        }

        /// <summary>
        /// Sorts lines by what a player looks at first: only one arrangement left, few and long runs, near an edge or
        /// known cells.
        /// </summary>
        private IEnumerable<int> RankLines(IEnumerable<int> lines) => lines.OrderBy(RankOf);

        private (int, int, int, int, int) RankOf(int line)
        {
            var clue = clues[line];
            int lastPosition = LineLength(line) - 1;
            int edgeScore = 2 * CountKnown(0) + 2 * CountKnown(lastPosition);
            if (lastPosition >= 2) edgeScore += CountKnown(1) + CountKnown(lastPosition - 1);
            if (IsBorder(line)) edgeScore += 2;
            bool isSettled = placements[line].Length == 1 && !clue.HasOnePlacement;
            return (isSettled ? 0 : 1, clue.Runs.Length, -clue.LongestRun, -edgeScore, placements[line].Length);

            int CountKnown(int position) => IsSet(known[line], position) ? 1 : 0;
        }

        private IEnumerable<int> OpenLines => Enumerable.Range(0, clues.Length).Where(IsOpen);
        private bool IsOpen(int line) => !IsLineKnown(line) && IsLineReadable(line);

        private void CountFoothold(int line, bool isAtEdge)
        {
            result.Footholds++;
            if (clues[line].HasOnePlacement) result.TrueFootholds++;
            if (isAtEdge) result.EdgeStarts++;
        }

        private void CloseChain(int length)
        {
            result.ChainLengths.Add(length);
            if (length <= 2) result.FalseStarts++;
        }

        /// <summary>
        /// Begins with the lines whose single run is longer than half the line, because their middle cells are certain.
        /// </summary>
        private void SweepOpening()
        {
            int length = 0;
            while (SweepOnce(ref length)) { }
            result.OpeningLength = length;
            if (length > 0) CloseChain(length);
        }

        private bool SweepOnce(ref int length)
        {
            var candidates = OpenLines.Where(l => clues[l].Runs is [var run] && LineLength(l) < 2 * run);
            foreach (int line in RankLines(candidates).ToList())
            {
                var tier = TierOf(line);
                bool isAtEdge = IsBorder(line) || HasKnownEnd(line);
                if (SolveLine(line, isCounted: true) is not { Count: > 0 } solvedPositions) continue;
                if (length == 0) CountFoothold(line, isAtEdge);
                result.OpeningCells += solvedPositions.Count;
                RecordDeduction(line, tier, solvedPositions, ref length);
                return true;
            }
            return false;
        }

        /// <summary>
        /// Finds a line that gives something away, and follows what it leads to. Returns false if there is no such
        /// line.
        /// </summary>
        private bool RunChain()
        {
            if (FindFoothold() is not { } foothold) return false;
            CountFoothold(foothold.Line, IsBorder(foothold.Line) || HasKnownEnd(foothold.Line));
            int length = 0;
            Deduction? next = foothold;
            while (next is { } found)
            {
                var changedLines = RecordDeduction(found.Line, found.Tier, found.SolvedPositions, ref length);
                next = FindDeduction(changedLines, isSearch: false);
            }
            CloseChain(length);
            return true;
        }

        private readonly record struct Deduction(int Line, Technique Tier, List<int> SolvedPositions);

        private Deduction? FindDeduction(IEnumerable<int> lines, bool isSearch)
        {
            foreach (int line in RankLines(lines).ToList())
            {
                if (isSearch) result.SearchEffort++;
                var tier = TierOf(line);
                if (SolveLine(line, isCounted: true) is { Count: > 0 } solvedPositions)
                    return new Deduction(line, tier, solvedPositions);
            }
            return null;
        }

        private Deduction? FindFoothold() => FindDeduction(OpenLines, isSearch: true) ?? Probe();

        /// <summary>Tries both values of the cells beside known ones; a contradiction settles the cell.</summary>
        private Deduction? Probe()
        {
            for (int cell = 0; cell < solution.Length; cell++)
            {
                if (IsKnown(cell) || IsCellLocked(cell) || !Neighbours(cell).Any(IsKnown)) continue;
                foreach (bool isFilled in new[] { false, true })
                {
                    if (result.Probes >= ProbeBudget)
                    {
                        result.ProbeBudgetExhausted = true;
                        return null;
                    }
                    result.Probes++;
                    if (!Contradicts(cell, isFilled)) continue;
                    SolveCell(cell, !isFilled);
                    return new Deduction(RowOf(cell), Technique.CrossRef, [cell % width]);
                }
            }
            return null;
        }

        /// <summary>
        /// True if assuming this value for a cell leads to a contradiction. Restores the board afterwards.
        /// </summary>
        private bool Contradicts(int cell, bool isFilled)
        {
            var savedState = (known, filled, placements, hasSoap, unknownCount, fillsLeft, result.SoapCleared);
            known = [.. known];
            filled = [.. filled];
            placements = [.. placements];
            hasSoap = [.. hasSoap];
            isProbing = true;
            SolveCell(cell, isFilled);
            bool hasContradiction = !StaysPossible(RowOf(cell), ColumnOf(cell));
            isProbing = false;
            (known, filled, placements, hasSoap, unknownCount, fillsLeft, result.SoapCleared) = savedState;
            return hasContradiction;
        }

        private bool StaysPossible(int row, int column)
        {
            var linesToCheck = new Queue<int>([row, column]);
            while (linesToCheck.TryDequeue(out int line))
            {
                if (!IsLineReadable(line)) continue;
                Prune(line);
                if (placements[line].Length == 0) return false;
                foreach (int position in SolveLine(line, isCounted: false))
                    linesToCheck.Enqueue(CrossingLine(line, position));
            }
            return true;
        }

        /// <summary>
        /// Records a deduction, lets the obstacles react, and returns the lines that may now reveal more cells.
        /// </summary>
        private List<int> RecordDeduction(int line, Technique tier, List<int> solvedPositions, ref int chainLength)
        {
            chainLength++;
            result.TierUses[(int)tier]++;
            result.Gestures++;
            result.Deductions++;
            result.CellsWritten += solvedPositions.Count;
            bool isThin = solvedPositions.Count == 1;
            bool isEarly = solution.Length - unknownCount - solvedPositions.Count < MopUpThreshold * solution.Length;
            if (isThin) result.ThinDeductions++;
            if (isEarly) result.EarlyDeductions++;
            if (isEarly && isThin) result.EarlyThinDeductions++;

            List<int> changedLines = [.. solvedPositions.Select(position => CrossingLine(line, position)), line];
            LetObstaclesReact(line, solvedPositions, changedLines);
            NoteSolvedLines();
            changedLines = [.. changedLines.Distinct()];
            foreach (int changedLine in changedLines) Prune(changedLine);
            return changedLines.FindAll(IsOpen);
        }

        private void NoteSolvedLines()
        {
            for (int line = 0; line < clues.Length; line++)
            {
                if (isLineDone[line] || !IsLineKnown(line)) continue;
                isLineDone[line] = true;
                result.LineSolveGestures.Add(result.Gestures);
            }
        }
    }
}
