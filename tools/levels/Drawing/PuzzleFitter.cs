/*
 * Searches for a puzzle by ranking first and testing afterwards. Fit ranks grid placements by
 * contrast, MakeAttempts turns the best ones into black and white cells at five thresholds and
 * scores them, and Fit tests the attempts from the highest score down until one passes. Meanwhile
 * a puzzle exists twice, as a bool per cell in the attempt and as a bit per cell in the rows, and
 * MakeSolvable has to change both together. In a symmetrical drawing, cells change in mirror
 * pairs.
 */
namespace LevelMaker;

/// <summary>
/// Turns a black and white drawing into a puzzle: lays the grid over the drawing in many ways, and keeps the solvable
/// puzzle that looks most like the drawing.
/// </summary>
static class PuzzleFitter
{
    /// <summary>
    /// The five attempts of a grid share one BlackShares array, so it must stay unchanged. IsBlack
    /// belongs to one attempt, which lets MakeSolvable flip its cells in place.
    /// </summary>
    private sealed record Attempt(CellGrid Grid, float[] BlackShares, bool[] IsBlack, float Threshold, float Score);

    public static Puzzle? Fit(Stencil drawing, Icon icon, int n, Stencil? originalDrawing = null,
        bool fillsBoard = false)
    {
        bool isMirrored = drawing.Symmetry > 0.93f;
        // With an axis, the grid is centred on it, which leaves 8 horizontal spans instead of 56.
        var (horizontalSpans, verticalSpans) =
            CellGrid.ListPlacements(n, drawing.Box, isMirrored ? drawing.Axis : null, fillsBoard);
        var grids = from x in horizontalSpans from y in verticalSpans select new CellGrid(n, x, y);
        // Contrast is the cheap sieve before the costly scoring. Sorting by score needs all
        // attempts, up to 24 * 5 or 60 * 5, before the first is tested.
        var attempts = grids.OrderByDescending(grid => MeasureContrast(drawing, grid)).Take(fillsBoard ? 60 : 24)
            .SelectMany(grid => MakeAttempts(drawing, originalDrawing ?? drawing, grid, isMirrored))
            .OrderByDescending(attempt => attempt.Score);
        foreach (var attempt in attempts)
        {
            var rows = ToRows(attempt.IsBlack, n);
            if (Puzzle.Fullness(rows) is < 0.2 or > 0.85) continue;
            float score = attempt.Score;
            bool isSolvable = LineLogic.CountRounds(rows, out _) > 0
                || MakeSolvable(rows, attempt, isMirrored, ref score);
            if (!isSolvable) continue;
            // Comes after MakeSolvable because flips can split or join runs.
            if (Puzzle.HasFairLines(rows))
                return new Puzzle(rows, PuzzleColours.Choose(drawing, icon, attempt.Grid, attempt.IsBlack), score);
        }
        return null;
    }

    /// <summary>
    /// Bit c of a row is column c: black cells in columns 0 and 2 give 5. Summing as long keeps bit
    /// 31 from overflowing an int.
    /// </summary>
    private static uint[] ToRows(bool[] isBlack, int n) =>
        [.. Enumerable.Range(0, n)
            .Select(r => (uint)Enumerable.Range(0, n).Sum(c => isBlack[r * n + c] ? 1L << c : 0))];

    /// <summary>
    /// A cell that is all black or has no black adds 1, a half black one 0.5, so grids whose lines
    /// follow the drawing's edges rank highest.
    /// </summary>
    private static float MeasureContrast(Stencil drawing, CellGrid grid) =>
        Enumerable.Range(0, grid.N * grid.N)
            .Sum(i => drawing.Share(Stencil.Black, grid[i]) is var b ? Math.Max(b, 1 - b) : 0);

    private static IEnumerable<Attempt> MakeAttempts(Stencil drawing, Stencil originalDrawing, CellGrid grid,
        bool isMirrored)
    {
        float[] Shares(byte kind)
        {
            float[] shares = [.. Enumerable.Range(0, grid.N * grid.N).Select(i => drawing.Share(kind, grid[i]))];
            // Mirror cells get their average, so a threshold treats both alike: 0.8 and 0.4 become
            // 0.6 twice.
            return !isMirrored ? shares : [.. shares.Select((s, i) => (s + shares[Stencil.Mirror(i, grid.N)]) / 2)];
        }
        (float[] blackShares, float[] whiteShares) = (Shares(Stencil.Black), Shares(Stencil.White));
        foreach (float threshold in new[] { 0.5f, 0.45f, 0.4f, 0.55f, 0.6f })
        {
            bool[] isBlack = [.. blackShares.Select(s => s >= threshold)];
            // Has to run before leaks and likeness are measured, because it changes isBlack.
            float keptSpots = drawing.KeepSpots(grid, isBlack, isMirrored);
            // With n = 15, three leaks cost 3 * 1.5 / 225 = 0.02.
            float leaks = CountLeaks(grid.N, isBlack, whiteShares) * 1.5f / (grid.N * grid.N);
            yield return new Attempt(grid, blackShares, isBlack, threshold,
                MeasureLikeness(originalDrawing, grid, isBlack) - leaks - (1 - keptSpots) * 0.06f);
        }
    }

    /// <summary>
    /// Returns how much the puzzle looks like the drawing from a distance: blurs both a little and correlates them (1
    /// is equal).
    /// </summary>
    private static float MeasureLikeness(Stencil originalDrawing, CellGrid grid, bool[] isBlack)
    {
        int n = grid.N, fineSize = n * 3;
        var fineGrid = grid with { N = fineSize };
        var a = Blur([.. Enumerable.Range(0, fineSize * fineSize)
            .Select(i => originalDrawing.Share(Stencil.Black, fineGrid[i]))], fineSize);
        // Each cell becomes 3 × 3 fine ones. With n = 15, fine cell 100 is in row 2, column 10, so
        // it belongs to cell 3.
        var b = Blur([.. Enumerable.Range(0, fineSize * fineSize)
            .Select(i => isBlack[i / fineSize / 3 * n + i % fineSize / 3] ? 1f : 0)], fineSize);
        (float meanA, float meanB, float ab, float aa, float bb) = (a.Average(), b.Average(), 0, 1e-6f, 1e-6f);
        for (int i = 0; i < a.Length; i++)
        {
            (float u, float v) = (a[i] - meanA, b[i] - meanB);
            ab = ab + u * v;
            aa = aa + u * u;
            bb = bb + v * v;
        }
        // The tiny start values of aa and bb give an empty puzzle 0 instead of NaN.
        return ab / MathF.Sqrt(aa * bb);
    }

    private static float[] Blur(float[] picture, int side)
    {
        var blurred = new float[picture.Length];
        for (int i = 0; i < picture.Length; i++)
        {
            float sum = 0;
            for (int row = Math.Max(0, i / side - 1); row <= Math.Min(side - 1, i / side + 1); row++)
                for (int column = Math.Max(0, i % side - 1); column <= Math.Min(side - 1, i % side + 1); column++)
                    sum += picture[row * side + column];
            // Divides by 9 at the border too, so whatever lies beyond it counts as white.
            blurred[i] = sum / 9;
        }
        return blurred;
    }

    /// <summary>Counts the cells inside the drawing that the outside can reach through a gap in an outline.</summary>
    private static int CountLeaks(int n, bool[] isBlack, float[] whiteShares)
    {
        int leaks = 0;
        var isReached = new bool[n * n];
        int[] border = [.. Enumerable.Range(0, n).SelectMany(k => new[] { k, (n - 1) * n + k, k * n, k * n + n - 1 })];
        // Inside cells on the border have no outline before them, so they count without a flood.
        leaks += border.Count(i => !isBlack[i] && whiteShares[i] >= 0.5f);
        Stencil.Flood(n, border.Where(i => whiteShares[i] < 0.5f), i => !isReached[i] && !isBlack[i], i =>
        {
            // Also closes the cell for isOpen; otherwise the flood would never end.
            isReached[i] = true;
            if (whiteShares[i] > 0.5f) leaks++;
        });
        return leaks;
    }

    /// <summary>
    /// Makes a puzzle solvable by line logic: flips up to five cells that were nearly black or nearly white anyway.
    /// False if that isn't enough.
    /// </summary>
    private static bool MakeSolvable(uint[] rows, Attempt attempt, bool isMirrored, ref float score)
    {
        int n = rows.Length;
        for (int flip = 0; flip < 5; flip++)
        {
            LineLogic.CountRounds(rows, out var stuck);
            (int bestCell, int leastOpen, float leastCost) = (-1, LineLogic.CountOpen(stuck), 9);
            for (int i = 0; i < n * n; i++)
            {
                // Only undecided cells are worth a flip. If mirrored, the left half and middle
                // column suffice, since Flip changes the partner too.
                if ((stuck[i / n] >> (i % n) & 1) == 0 || isMirrored && i % n > (n - 1) / 2) continue;
                float cost = Math.Abs(attempt.BlackShares[i] - attempt.Threshold);
                if (cost > 0.38f) continue;
                Flip(i);
                LineLogic.CountRounds(rows, out var open);
                Flip(i);
                int openCount = LineLogic.CountOpen(open);
                // A flip that solves the puzzle beats one that doesn't, and the cheapest of those
                // wins. Otherwise the fewest open cells decide, which must be fewer than before.
                if (openCount == 0 ? leastOpen != 0 || cost < leastCost : openCount < leastOpen)
                {
                    bestCell = i;
                    leastOpen = openCount;
                    leastCost = cost;
                }
            }
            if (bestCell < 0) return false;
            Flip(bestCell);
            // With n = 15 and a cost of 0.1, a flip takes 0.2 / 225 + 0.002, about 0.003.
            score -= leastCost * 2 / (n * n) + 0.002f;
            if (leastOpen == 0) return true;
        }
        return false;

        void Flip(int cell)
        {
            One(cell);
            // The middle column of an odd grid mirrors onto itself; a second flip would undo the
            // first.
            if (isMirrored && Stencil.Mirror(cell, n) is var other && other != cell) One(other);
        }
        void One(int cell)
        {
            attempt.IsBlack[cell] = !attempt.IsBlack[cell];
            rows[cell / n] ^= 1u << cell % n;
        }
    }
}
