namespace Zimoweave;

/// <summary>The creatures that move on the board during the solve: slime, a bee, and a spider with its webs.</summary>
public static partial class HumanLikeSolver
{
    private sealed partial class Board
    {
        private readonly List<int> slime = [];      // head first
        private readonly bool[] slimed;
        private int bee = -1, beeCameFrom = -1;
        private int cobwebs, webMovesLeft, castMin, castMax, castEveryMove, movesCounter = 1;

        private bool WebActive => webMovesLeft > 0;
        private bool IsFree(int cell) => !IsKnown(cell) && !IsHardLocked(cell);
        private List<int> FreeNeighbours(int cell) => [.. Neighbours(cell).Where(IsFree)];
        private List<int> SoapFreeNeighbours(int cell) => FreeNeighbours(cell).FindAll(step => !soaped[step]);
        private int PickRandom(List<int> cells) => cells[random.Next(cells.Count)];

        public void PlaceSlime(int[][]? grid)
        {
            var body = ReadMarks(grid).Where(marked => marked.Value > 0).GroupBy(marked => marked.Value)
                .OrderBy(part => part.Key);
            foreach (int cell in body.Select(part => part.Last().Cell).Where(cell => !IsKnown(cell)))
            {
                slime.Add(cell);
                slimed[cell] = true;
            }
            result.SlimeCells = slime.Count;
        }

        private void ShrinkSlime(int cell)
        {
            for (int touched = Neighbours(cell).Count(n => slimed[n]); touched > 0 && slime.Count > 0; touched--)
            {
                slimed[slime[^1]] = false;
                slime.RemoveAt(slime.Count - 1);
                result.SlimeShrinks++;
            }
        }

        private void WalkSlime()
        {
            if (slime.Count == 0) return;
            var steps = SoapFreeNeighbours(slime[0]);
            if (steps.Count == 0)
            {
                steps = SoapFreeNeighbours(slime[^1]);
                if (steps.Count == 0) return;
                slime.Reverse();
            }
            int head = PickRandom(steps);
            slimed[slime[^1]] = false;
            slime.RemoveAt(slime.Count - 1);
            slime.Insert(0, head);
            slimed[head] = true;
            result.SlimeMoves++;
        }

        public void PlaceBee(int row, int column)
        {
            if (row < 0 || column < 0 || row >= height || column >= width || IsKnown(row * width + column)) return;
            bee = row * width + column;
            result.Bees = 1;
        }

        /// <summary>How many cells lie between a cell and the nearest edge.</summary>
        private int EdgeDistance(int cell)
        {
            (int row, int column) = (cell / width, cell % width);
            return Math.Min(Math.Min(row, height - 1 - row), Math.Min(column, width - 1 - column));
        }

        private void MoveBee()
        {
            if (bee < 0) return;
            var steps = FreeNeighbours(bee);
            if (steps.Count == 0)
            {
                result.BeeTrapped = true;
                bee = -1;
                return;
            }
            result.BeeMoves++;
            if (steps.Count > 1) steps.Remove(beeCameFrom);
            if (steps.Exists(step => EdgeDistance(step) == 0))
            {
                EscapeBee();
                return;
            }

            var candidates = steps.FindAll(step => !soaped[step] && FreeNeighbours(step).Count > 0);
            if (candidates.Count == 0) return;
            int to = PickRandom(candidates);
            if (candidates.Count > 1 && candidates.FindAll(SeesEdge) is { Count: > 0 } seeing)
            {
                int nearest = seeing.Min(EdgeDistance);
                seeing = seeing.FindAll(step => EdgeDistance(step) == nearest);
                to = seeing.Count > 1 ? PickRandom(seeing) : seeing[0];
            }
            beeCameFrom = bee;
            bee = to;
        }

        /// <summary>Lets the bee escape at the border. It returns on a random inner cell.</summary>
        private void EscapeBee()
        {
            result.BeeEscapes++;
            var inside = FindCells(cell => IsFree(cell) && EdgeDistance(cell) > 0 && FreeNeighbours(cell).Count > 0);
            beeCameFrom = -1;
            bee = inside.Count == 0 ? -1 : PickRandom(inside);
        }

        private bool SeesEdge(int cell)
        {
            foreach (var (down, right) in new[] { (1, 0), (-1, 0), (0, 1), (0, -1) })
                for (int row = cell / width + down, column = cell % width + right; ; row += down, column += right)
                {
                    if (row < 0 || column < 0 || row >= height || column >= width) return true;
                    int at = row * width + column;
                    if (!IsFree(at) || soaped[at]) break;
                }
            return false;
        }

        public void PlaceSpider(int lives, int[]? castMoves)
        {
            if (lives <= 0 || castMoves is not [> 0, ..]) return;
            cobwebs = lives;
            castMin = castMoves[0];
            castMax = Math.Max(castMoves[0], castMoves.Length > 1 ? castMoves[1] : 0);
            DrawNextCast();
        }

        private void DrawNextCast() =>
            castEveryMove = castMin == castMax ? castMin : random.Next(castMin, castMax + 1);

        private void TickSpider()
        {
            if (cobwebs == 0 && !WebActive) return;
            if (FindCells(cell => IsFree(cell) && !solution[cell]).Count <= 2)
            {
                KillSpider();
                return;
            }
            movesCounter++;
            if (WebActive)
            {
                result.SpiderWebMoves++;
                webMovesLeft--;
                if (webMovesLeft > 0) return;
                movesCounter = 0;
                DrawNextCast();
                if (cobwebs == 0) KillSpider();
            }
            else if (movesCounter > castEveryMove)
            {
                cobwebs--;
                webMovesLeft = WebMovesToClear;
                result.SpiderWebs++;
            }
        }

        private void KillSpider()
        {
            cobwebs = 0;
            webMovesLeft = 0;
            result.SpiderKilled = true;
        }
    }
}
