namespace Zimoweave;

/// <summary>The creatures that move on the board during the solve: slime, a bee, and a spider with its webs.</summary>
public static partial class HumanLikeSolver
{
    private sealed partial class Board
    {
        private readonly List<int> slime = [];  // head first
        private readonly bool[] hasSlime;
        private int bee = -1, beeCameFrom = -1;  // cells; -1: none
        private int websLeft, webMovesLeft;
        private int minMovesBetweenWebs, maxMovesBetweenWebs, movesBetweenWebs, movesSinceWeb = 1;

        private bool IsWebActive => webMovesLeft > 0;
        private bool IsFree(int cell) => !IsKnown(cell) && !IsHardLocked(cell);
        private List<int> FreeNeighbours(int cell) => [.. Neighbours(cell).Where(IsFree)];
        private List<int> SoapFreeNeighbours(int cell) => FreeNeighbours(cell).FindAll(step => !hasSoap[step]);
        private int PickRandom(List<int> cells) => cells[random.Next(cells.Count)];

        /// <summary>Places the slime. Its cells are numbered from the head, which is 1.</summary>
        public void PlaceSlime(int[][]? grid)
        {
            var cellByNumber = new SortedDictionary<int, int>();
            foreach (var (cell, number) in ReadMarks(grid))
                if (number > 0) cellByNumber[number] = cell;
            foreach (int cell in cellByNumber.Values)
            {
                if (IsKnown(cell)) continue;
                slime.Add(cell);
                hasSlime[cell] = true;
            }
            result.SlimeCells = slime.Count;
        }

        /// <summary>Removes the slime's last cells: one for each of its cells beside the solved one.</summary>
        private void ShrinkSlime(int cell)
        {
            int touchedCells = Neighbours(cell).Count(neighbour => hasSlime[neighbour]);
            for (int i = 0; i < touchedCells && slime.Count > 0; i++)
            {
                hasSlime[slime[^1]] = false;
                slime.RemoveAt(slime.Count - 1);
                result.SlimeShrinks++;
            }
        }

        private void WalkSlime()
        {
            if (slime.Count == 0) return;
            var targets = SoapFreeNeighbours(slime[0]);
            if (targets.Count == 0)
            {
                targets = SoapFreeNeighbours(slime[^1]);
                if (targets.Count == 0) return;
                slime.Reverse();
            }
            int head = PickRandom(targets);
            hasSlime[slime[^1]] = false;
            slime.RemoveAt(slime.Count - 1);
            slime.Insert(0, head);
            hasSlime[head] = true;
            result.SlimeMoves++;
        }

        public void PlaceBee(int row, int column)
        {
            if (!IsOnBoard(row, column) || IsKnown(row * width + column)) return;
            bee = row * width + column;
            result.Bees = 1;
        }

        private bool IsOnBoard(int row, int column) => row >= 0 && column >= 0 && row < height && column < width;

        /// <summary>Returns how many cells lie between a cell and the nearest edge.</summary>
        private int EdgeDistance(int cell)
        {
            int row = cell / width, column = cell % width;
            return Math.Min(Math.Min(row, height - 1 - row), Math.Min(column, width - 1 - column));
        }

        /// <summary>
        /// Moves the bee by one cell, if possible towards an edge that it can see. A bee that reaches an edge escapes.
        /// </summary>
        private void MoveBee()
        {
            if (bee < 0) return;
            var targets = FreeNeighbours(bee);
            if (targets.Count == 0)
            {
                result.BeeTrapped = true;
                bee = -1;
                return;
            }
            result.BeeMoves++;
            if (targets.Count > 1) targets.Remove(beeCameFrom);
            if (targets.Exists(step => EdgeDistance(step) == 0))
            {
                EscapeBee();
                return;
            }

            var candidates = targets.FindAll(step => !hasSoap[step] && FreeNeighbours(step).Count > 0);
            if (candidates.Count == 0) return;
            int target = PickRandom(candidates);
            if (candidates.Count > 1 && candidates.FindAll(SeesEdge) is { Count: > 0 } seeingEdge)
            {
                int nearest = seeingEdge.Min(EdgeDistance);
                seeingEdge = seeingEdge.FindAll(step => EdgeDistance(step) == nearest);
                target = seeingEdge.Count > 1 ? PickRandom(seeingEdge) : seeingEdge[0];
            }
            beeCameFrom = bee;
            bee = target;
        }

        /// <summary>Lets the bee escape at the border. It returns on a random inner cell.</summary>
        private void EscapeBee()
        {
            result.BeeEscapes++;
            var innerCells = FindCells(cell =>
                IsFree(cell) && EdgeDistance(cell) > 0 && FreeNeighbours(cell).Count > 0);
            beeCameFrom = -1;
            bee = innerCells.Count == 0 ? -1 : PickRandom(innerCells);
        }

        /// <summary>True if the way to an edge is free in one of the four directions.</summary>
        private bool SeesEdge(int cell) =>
            SeesEdge(cell, 1, 0) || SeesEdge(cell, -1, 0) || SeesEdge(cell, 0, 1) || SeesEdge(cell, 0, -1);

        private bool SeesEdge(int cell, int down, int right)
        {
            int row = cell / width + down, column = cell % width + right;
            while (IsOnBoard(row, column))
            {
                int seenCell = row * width + column;
                if (!IsFree(seenCell) || hasSoap[seenCell]) return false;
                row += down;
                column += right;
            }
            return true;
        }

        /// <param name="lives">The number of webs that the spider can spin.</param>
        /// <param name="castMoves">The least and the greatest number of moves from one web to the next.</param>
        public void PlaceSpider(int lives, int[]? castMoves)
        {
            if (lives <= 0 || castMoves is not [> 0, ..]) return;
            websLeft = lives;
            minMovesBetweenWebs = castMoves[0];
            maxMovesBetweenWebs = Math.Max(castMoves[0], castMoves.Length > 1 ? castMoves[1] : 0);
            ChooseNextWebMove();
        }

        private void ChooseNextWebMove()
        {
            movesBetweenWebs = minMovesBetweenWebs;
            if (minMovesBetweenWebs != maxMovesBetweenWebs)
                movesBetweenWebs = random.Next(minMovesBetweenWebs, maxMovesBetweenWebs + 1);
        }

        private void TickSpider()
        {
            if (websLeft == 0 && !IsWebActive) return;
            // As in the game, the spider gives up when there is hardly anything left to cross.
            if (FindCells(cell => IsFree(cell) && !solution[cell]).Count <= 2)
            {
                KillSpider();
                return;
            }
            movesSinceWeb++;
            if (IsWebActive)
            {
                result.SpiderWebMoves++;
                webMovesLeft--;
                if (webMovesLeft > 0) return;
                movesSinceWeb = 0;
                ChooseNextWebMove();
                if (websLeft == 0) KillSpider();
            }
            else if (movesSinceWeb > movesBetweenWebs)
            {
                websLeft--;
                webMovesLeft = WebMovesToClear;
                result.SpiderWebs++;
            }
        }

        private void KillSpider()
        {
            websLeft = 0;
            webMovesLeft = 0;
            result.SpiderKilled = true;
        }
    }
}
