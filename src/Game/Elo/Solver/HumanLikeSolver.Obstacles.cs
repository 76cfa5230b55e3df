namespace Zimoweave;

/// <summary>
/// The obstacles that do not move: covers, soap, bubbles and shells, and how solved cells clear them.
/// </summary>
public static partial class HumanLikeSolver
{
    private sealed partial class Board
    {
        private readonly int[] coverLayers, coveredCellsInLine;
        /// <summary>For each covered cell, the neighbours that still remove a layer when they are solved.</summary>
        private readonly Dictionary<int, HashSet<int>> clearingNeighbours = [];
        private bool[] hasSoap;
        private readonly bool[] hasBubble;

        private IEnumerable<int> Neighbours(int cell)
        {
            if (cell >= width) yield return cell - width;
            if (cell + width < solution.Length) yield return cell + width;
            if (cell % width > 0) yield return cell - 1;
            if (cell % width < width - 1) yield return cell + 1;
        }

        /// <summary>True if the cell can't be solved before a cover, the slime or the bee has left it.</summary>
        private bool IsHardLocked(int cell) => coverLayers[cell] > 0 || hasSlime[cell] || cell == bee;
        private bool IsCellLocked(int cell) => IsHardLocked(cell) || hasSoap[cell];
        /// <summary>
        /// True if the player can see the line's clue. Each covered cell hides the clues of its row and its column.
        /// </summary>
        private bool IsLineReadable(int line) => coveredCellsInLine[line] == 0;
        private List<int> FindCells(Func<int, bool> condition) =>
            [.. Enumerable.Range(0, solution.Length).Where(condition)];

        public void PlaceCovers(int[][]? grid)
        {
            foreach (var (cell, layers) in ReadMarks(grid).Where(marked => marked.Value > 0))
            {
                coverLayers[cell] = layers;
                clearingNeighbours[cell] = [.. Neighbours(cell).Where(n => !IsKnown(n))];
                coveredCellsInLine[RowOf(cell)]++;
                coveredCellsInLine[ColumnOf(cell)]++;
                result.CoverCells++;
                result.CoverLayers += layers;
            }
            result.CoverLinesAtStart = coveredCellsInLine.Count(covered => covered > 0);
        }

        public void PlaceSoap(int[][]? grid)
        {
            foreach (var (cell, _) in ReadMarks(grid).Where(marked => marked.Value == 1 && !IsKnown(marked.Cell)))
            {
                hasSoap[cell] = true;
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
                hasBubble[cell] = true;
                result.Bubbles++;
            }
        }

        private List<int> Shuffle(List<int> cells) => [.. cells.OrderBy(_ => random.Next())];

        /// <summary>Removes the locked cells from those that a line could solve.</summary>
        private ulong WithoutLocked(int line, ulong certain, bool isCounted)
        {
            for (int position = 0; position < LineLength(line); position++)
            {
                int cell = CellAt(line, position);
                if (!IsSet(certain, position) || !IsHardLocked(cell)) continue;
                certain &= ~(1UL << position);
                if (isCounted && coverLayers[cell] == 0 && hasSlime[cell]) result.SlimeBlocked++;
            }
            return certain;
        }

        /// <summary>
        /// Returns the cells that can be filled in. A soaped cell can only be solved next to a cell that is already
        /// known, or that is solved in the same step.
        /// </summary>
        private ulong FindReachable(int line, ulong certain)
        {
            ulong reachable = known[line];
            for (int position = 0; position < LineLength(line); position++)
                if (IsSet(certain, position) && !hasSoap[CellAt(line, position)]) reachable |= 1UL << position;
            for (int position = 1; position < LineLength(line); position++) ReachFrom(position - 1, position);
            for (int position = LineLength(line) - 2; position >= 0; position--) ReachFrom(position + 1, position);
            return reachable;

            void ReachFrom(int neighbour, int position)
            {
                if (IsSet(certain, position) && IsSet(reachable, neighbour)) reachable |= 1UL << position;
            }
        }

        private void RemoveSoap(int cell)
        {
            if (!hasSoap[cell]) return;
            hasSoap[cell] = false;
            result.SoapCleared++;
        }

        private void LetObstaclesReact(int line, List<int> solvedPositions, List<int> changedLines)
        {
            foreach (int position in solvedPositions)
            {
                int cell = CellAt(line, position);
                ClearAround(cell, changedLines);
                PopBubble(cell, changedLines);
            }
            foreach (int position in solvedPositions) ShrinkSlime(CellAt(line, position));
            WalkSlime();
            MoveBee();
            TickSpider();
            foreach (int position in solvedPositions)
            {
                if (!IsSet(filled[line], position)) continue;
                CrossIfFinished(line, changedLines);
                CrossIfFinished(CrossingLine(line, position), changedLines);
            }
        }

        private void ClearAround(int cell, List<int> changedLines)
        {
            ClearCovers(cell, changedLines);
            foreach (int neighbour in Neighbours(cell)) RemoveSoap(neighbour);
        }

        private void ClearCovers(int cell, List<int> changedLines)
        {
            if (result.CoverCells == 0) return;
            foreach (int neighbour in Neighbours(cell))
            {
                if (coverLayers[neighbour] == 0 || !clearingNeighbours[neighbour].Remove(cell)) continue;
                result.CoverLayersCleared++;
                coverLayers[neighbour]--;
                if (coverLayers[neighbour] > 0) continue;
                result.CoversCleared++;
                Uncover(RowOf(neighbour), changedLines);
                Uncover(ColumnOf(neighbour), changedLines);
            }
        }

        private void Uncover(int line, List<int> changedLines)
        {
            coveredCellsInLine[line]--;
            if (coveredCellsInLine[line] > 0) return;
            changedLines.Add(line);
            CrossIfFinished(line, changedLines);
        }

        private void PopBubble(int cell, List<int> changedLines)
        {
            if (!hasBubble[cell]) return;
            hasBubble[cell] = false;
            foreach (int freed in Shuffle(FindCells(c => !IsKnown(c) && !IsCellLocked(c))).Take(BubblePayload))
            {
                if (IsKnown(freed)) continue;  // already solved, because the previous cell opened a cover
                SolveCell(freed, solution[freed]);
                ShrinkSlime(freed);
                result.BubbleCellsFreed++;
                changedLines.AddRange([RowOf(freed), ColumnOf(freed)]);
                ClearAround(freed, changedLines);
            }
        }

        /// <summary>Crosses out the rest of a line once all its filled cells are found, as the game does.</summary>
        private void CrossIfFinished(int line, List<int> changedLines)
        {
            if (!autoFills || isWormLevel || clues[line].Runs.Length == 0 || !IsLineReadable(line)) return;
            if (BitOperations.PopCount(filled[line]) != clues[line].Sum) return;
            var positionsToCross = Enumerable.Range(0, LineLength(line))
                .Where(p => !IsKnown(CellAt(line, p)) && !IsHardLocked(CellAt(line, p))).ToList();
            if (positionsToCross.Count == 0) return;
            foreach (int position in positionsToCross)
            {
                int cell = CellAt(line, position);
                if (IsKnown(cell)) continue;
                RemoveSoap(cell);
                SolveCell(cell, isFilled: false);
                result.AutoFilledCells++;
                ShrinkSlime(cell);
                changedLines.Add(CrossingLine(line, position));
                ClearCovers(cell, changedLines);
            }
            result.AutoFills++;
            changedLines.Add(line);
        }
    }
}
