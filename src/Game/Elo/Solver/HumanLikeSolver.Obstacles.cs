namespace Zimoweave;

/// <summary>
/// The obstacles that do not move: covers, soap, bubbles and shells, and how solved cells clear them.
/// </summary>
public static partial class HumanLikeSolver
{
    private sealed partial class Board
    {
        private readonly int[] coverLayers, coverInLine;
        /// <summary>For each covered cell, the neighbours that still remove a layer when they are solved.</summary>
        private readonly Dictionary<int, HashSet<int>> coverFree = [];
        private bool[] soaped;
        private readonly bool[] bubbled;

        private IEnumerable<int> Neighbours(int cell)
        {
            if (cell >= width) yield return cell - width;
            if (cell + width < solution.Length) yield return cell + width;
            if (cell % width > 0) yield return cell - 1;
            if (cell % width < width - 1) yield return cell + 1;
        }

        private bool IsHardLocked(int cell) => coverLayers[cell] > 0 || slimed[cell] || cell == bee;
        private bool IsCellLocked(int cell) => IsHardLocked(cell) || soaped[cell];
        private bool IsLineReadable(int line) => coverInLine[line] == 0;
        private List<int> FindCells(Func<int, bool> wanted) => [.. Enumerable.Range(0, solution.Length).Where(wanted)];

        public void PlaceCovers(int[][]? grid)
        {
            foreach (var (cell, layers) in ReadMarks(grid).Where(marked => marked.Value > 0))
            {
                coverLayers[cell] = layers;
                coverFree[cell] = [.. Neighbours(cell).Where(n => !IsKnown(n))];
                coverInLine[RowOf(cell)]++;
                coverInLine[ColumnOf(cell)]++;
                result.CoverCells++;
                result.CoverLayers += layers;
            }
            result.CoverLinesAtStart = coverInLine.Count(covered => covered > 0);
        }

        public void PlaceSoap(int[][]? grid)
        {
            foreach (var (cell, _) in ReadMarks(grid).Where(marked => marked.Value == 1 && !IsKnown(marked.Cell)))
            {
                soaped[cell] = true;
                result.SoapCells++;
            }
        }

        /// <summary>Counts the shells. The solver treats all shells as open, so they never lock a cell.</summary>
        public void PlaceShells(int[][]? grid)
        {
            var groups = ReadMarks(grid).Select(marked => marked.Value).Where(group => group > 0).ToList();
            result.ShellCells = groups.Count;
            result.Shells = groups.Distinct().Count();
        }

        public void PlaceBubbles(int count)
        {
            foreach (int cell in Shuffle(FindCells(c => !IsKnown(c) && !IsCellLocked(c))).Take(Math.Max(0, count)))
            {
                bubbled[cell] = true;
                result.Bubbles++;
            }
        }

        private List<int> Shuffle(List<int> cells) => [.. cells.OrderBy(_ => random.Next())];

        /// <summary>Removes the locked cells from those that a line could solve.</summary>
        private ulong WithoutLocked(int line, ulong open, bool counting)
        {
            for (int position = 0; position < LineLength(line); position++)
            {
                int cell = CellAt(line, position);
                if ((open >> position & 1) == 0 || !IsHardLocked(cell)) continue;
                open &= ~(1UL << position);
                if (counting && coverLayers[cell] == 0 && slimed[cell]) result.SlimeBlocked++;
            }
            return open;
        }

        /// <summary>
        /// Returns the cells that can be filled in. A soaped cell can only be solved next to a cell that is already
        /// known, or that is solved in the same step.
        /// </summary>
        private ulong FindReachable(int line, ulong open)
        {
            ulong reachable = known[line];
            for (int position = 0; position < LineLength(line); position++)
                if ((open >> position & 1) != 0 && !soaped[CellAt(line, position)]) reachable |= 1UL << position;
            for (int position = 1; position < LineLength(line); position++) Join(position, position - 1);
            for (int position = LineLength(line) - 2; position >= 0; position--) Join(position, position + 1);
            return reachable;

            void Join(int position, int beside)
            {
                if ((open >> position & 1) != 0 && (reachable >> beside & 1) != 0) reachable |= 1UL << position;
            }
        }

        private void RemoveSoap(int cell)
        {
            if (!soaped[cell]) return;
            soaped[cell] = false;
            result.SoapCleared++;
        }

        private void LetObstaclesReact(int line, List<int> written, List<int> disturbed)
        {
            foreach (int position in written)
            {
                int cell = CellAt(line, position);
                ClearAround(cell, disturbed);
                PopBubble(cell, disturbed);
            }
            foreach (int position in written) ShrinkSlime(CellAt(line, position));
            WalkSlime();
            MoveBee();
            TickSpider();
            foreach (int position in written)
            {
                if ((filled[line] >> position & 1) == 0) continue;
                CrossIfFinished(line, disturbed);
                CrossIfFinished(CrossingLine(line, position), disturbed);
            }
        }

        private void ClearAround(int cell, List<int> disturbed)
        {
            ClearCovers(cell, disturbed);
            foreach (int neighbour in Neighbours(cell)) RemoveSoap(neighbour);
        }

        private void ClearCovers(int cell, List<int> disturbed)
        {
            if (result.CoverCells == 0) return;
            foreach (int neighbour in Neighbours(cell))
            {
                if (coverLayers[neighbour] == 0 || !coverFree[neighbour].Remove(cell)) continue;
                result.CoverLayersCleared++;
                coverLayers[neighbour]--;
                if (coverLayers[neighbour] > 0) continue;
                result.CoversCleared++;
                Uncover(RowOf(neighbour), disturbed);
                Uncover(ColumnOf(neighbour), disturbed);
            }
        }

        private void Uncover(int line, List<int> disturbed)
        {
            coverInLine[line]--;
            if (coverInLine[line] > 0) return;
            disturbed.Add(line);
            CrossIfFinished(line, disturbed);
        }

        private void PopBubble(int cell, List<int> disturbed)
        {
            if (!bubbled[cell]) return;
            bubbled[cell] = false;
            foreach (int freed in Shuffle(FindCells(c => !IsKnown(c) && !IsCellLocked(c))).Take(BubblePayload))
            {
                if (IsKnown(freed)) continue;           // already solved, because the previous cell opened a cover
                SolveCell(freed, solution[freed]);
                ShrinkSlime(freed);
                result.BubbleCellsFreed++;
                disturbed.AddRange([RowOf(freed), ColumnOf(freed)]);
                ClearAround(freed, disturbed);
            }
        }

        /// <summary>Crosses out the rest of a line once all its filled cells are found, as the game does.</summary>
        private void CrossIfFinished(int line, List<int> disturbed)
        {
            if (!autoFill || wormLevel || clues[line].Runs.Length == 0 || !IsLineReadable(line)) return;
            if (System.Numerics.BitOperations.PopCount(filled[line]) != clues[line].Sum) return;
            var rest = Enumerable.Range(0, LineLength(line))
                .Where(p => !IsKnown(CellAt(line, p)) && !IsHardLocked(CellAt(line, p))).ToList();
            if (rest.Count == 0) return;
            foreach (int position in rest)
            {
                int cell = CellAt(line, position);
                if (IsKnown(cell)) continue;
                RemoveSoap(cell);
                SolveCell(cell, full: false);
                result.AutoFilledCells++;
                ShrinkSlime(cell);
                disturbed.Add(CrossingLine(line, position));
                ClearCovers(cell, disturbed);
            }
            result.AutoFills++;
            disturbed.Add(line);
        }
    }
}
