/*
 * Finds the best way to cut a drawing into n by n black and white cells. Each grid placement is
 * ranked by how cleanly its cells separate black from white, and the best placements become
 * attempts at five thresholds, scored by likeness to the drawing. Attempts are then taken from the
 * highest score down, and a puzzle that gets stuck is repaired by flipping a few cells. The first
 * attempt that passes the checks on fullness, solvability and fair lines is painted and returned.
 */
namespace LevelMaker;

/// <summary>
/// Turns a black and white drawing into a puzzle: lays the grid over the drawing in many ways, and keeps the solvable
/// puzzle that looks most like the drawing.
/// </summary>
static class Inker
{
    /// <summary>
    /// Share and Least stay with the cells because MakeSolvable prices a flip by how far a cell's
    /// share lies from the threshold. It changes Black in place.
    /// </summary>
    private sealed record Attempt(Crop Crop, float[] Share, bool[] Black, float Least, float Score);

    /// <summary>
    /// The cells come from the drawing, while the model, if given, only serves to score likeness. A
    /// repair lowers the score after sorting, so the result can score less than an attempt further
    /// down the list.
    /// </summary>
    public static Puzzle? Ink(Stencil drawing, Icon icon, int n, Stencil? model = null, bool fill = false)
    {
        bool mirrored = drawing.Symmetry > 0.93f;
        var (xs, ys) = Crop.Ways(n, drawing.Box, mirrored ? drawing.Axis : null, fill);
        var crops = from x in xs from y in ys select new Crop(n, x, y);
        var tries = crops.OrderByDescending(crop => MeasureClarity(drawing, crop)).Take(fill ? 60 : 24)
            .SelectMany(crop => MakeAttempts(drawing, model ?? drawing, crop, mirrored))
            .OrderByDescending(t => t.Score);
        foreach (var found in tries)
        {
            var rows = ToRows(found.Black, n);
            if (Puzzle.Fullness(rows) is < 0.2 or > 0.85) continue;
            float score = found.Score;
            if (LineLogic.CountRounds(rows, out _) == 0 && !MakeSolvable(rows, found, mirrored, ref score)) continue;
            if (Puzzle.HasFairLines(rows))
                return new Puzzle(rows, Painter.Paint(drawing, icon, found.Crop, found.Black), score);
        }
        return null;
    }

    /// <summary>
    /// Sums as long because bit 31 would not fit the checked sum of int.
    /// </summary>
    private static uint[] ToRows(bool[] black, int n) =>
        [.. Enumerable.Range(0, n).Select(r => (uint)Enumerable.Range(0, n).Sum(c => black[r * n + c] ? 1L << c : 0))];

    /// <summary>
    /// A cell that is all black or all white adds 1, a half covered one only 0.5.
    /// </summary>
    private static float MeasureClarity(Stencil drawing, Crop crop) =>
        Enumerable.Range(0, crop.N * crop.N)
            .Sum(i => drawing.Share(Stencil.Black, crop[i]) is var b ? Math.Max(b, 1 - b) : 0);

    private static IEnumerable<Attempt> MakeAttempts(Stencil drawing, Stencil model, Crop crop, bool mirrored)
    {
        float[] Shares(byte kind)
        {
            float[] plain = [.. Enumerable.Range(0, crop.N * crop.N).Select(i => drawing.Share(kind, crop[i]))];
            // Averaging each cell with its mirror image puts both on the same side of every
            // threshold, so the board starts out symmetrical.
            return !mirrored ? plain : [.. plain.Select((s, i) => (s + plain[Stencil.Mirror(i, crop.N)]) / 2)];
        }
        (float[] share, float[] inside) = (Shares(Stencil.Black), Shares(Stencil.White));
        foreach (float least in new[] { 0.5f, 0.45f, 0.4f, 0.55f, 0.6f })
        {
            bool[] black = [.. share.Select(s => s >= least)];
            float kept = drawing.KeepSpots(crop, black, mirrored);
            // Two leaks on a 10 x 10 board cost 0.03.
            float leaks = CountLeaks(crop.N, black, inside) * 1.5f / (crop.N * crop.N);
            yield return new Attempt(crop, share, black, least,
                MeasureLikeness(model, crop, black) - leaks - (1 - kept) * 0.06f);
        }
    }

    /// <summary>
    /// Returns how much the puzzle looks like the drawing from a distance: blurs both a little and correlates them (1
    /// is equal).
    /// </summary>
    private static float MeasureLikeness(Stencil model, Crop crop, bool[] black)
    {
        // Compares three by three samples per cell. With n = 10, sample 95 is row 3, column 5 of
        // 30, which belongs to cell 11.
        int n = crop.N, fine = n * 3;
        var cells = crop with { N = fine };
        var a = Blur([.. Enumerable.Range(0, fine * fine).Select(i => model.Share(Stencil.Black, cells[i]))], fine);
        var b = Blur([.. Enumerable.Range(0, fine * fine)
            .Select(i => black[i / fine / 3 * n + i % fine / 3] ? 1f : 0)], fine);
        (float meanA, float meanB, float ab, float aa, float bb) = (a.Average(), b.Average(), 0, 1e-6f, 1e-6f);
        // The tiny starting values of aa and bb keep an all-white board from dividing by zero; it
        // scores 0.
        for (int i = 0; i < a.Length; i++)
        {
            (float u, float v) = (a[i] - meanA, b[i] - meanB);
            ab = ab + u * v;
            aa = aa + u * u;
            bb = bb + v * v;
        }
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
            // Dividing by 9 even at the border treats everything beyond the picture as white.
            blurred[i] = sum / 9;
        }
        return blurred;
    }

    /// <summary>Counts the cells inside the drawing that the outside can reach through a gap in an outline.</summary>
    private static int CountLeaks(int n, bool[] black, float[] inside)
    {
        int leaks = 0;
        var seen = new bool[n * n];
        int[] border = [.. Enumerable.Range(0, n).SelectMany(k => new[] { k, (n - 1) * n + k, k * n, k * n + n - 1 })];
        leaks += border.Count(i => !black[i] && inside[i] >= 0.5f);
        // Starts only from border cells outside the drawing. The visit has to set seen, since the
        // test reads it to turn away cells already visited.
        Stencil.Flood(n, border.Where(i => inside[i] < 0.5f), i => !seen[i] && !black[i], i =>
        {
            seen[i] = true;
            if (inside[i] > 0.5f) leaks++;
        });
        return leaks;
    }

    /// <summary>
    /// Makes a puzzle solvable by line logic: flips up to five cells that were nearly black or nearly white anyway.
    /// False if that isn't enough.
    /// </summary>
    private static bool MakeSolvable(uint[] rows, Attempt found, bool mirrored, ref float score)
    {
        // Each turn keeps the flip that leaves the fewest open cells, or the cheapest among those
        // that leave none. On failure the earlier flips remain in rows and Black, so the caller
        // must drop the attempt.
        int n = rows.Length;
        for (int turn = 0; turn < 5; turn++)
        {
            LineLogic.CountRounds(rows, out var stuck);
            (int at, int leastOpen, float leastCost) = (-1, LineLogic.CountOpen(stuck), 9);
            for (int i = 0; i < n * n; i++)
            {
                // Only open cells are tried. On a mirrored board the left half and middle column
                // suffice, as Flip changes the partner too.
                if ((stuck[i / n] >> (i % n) & 1) == 0 || mirrored && i % n > (n - 1) / 2) continue;
                float cost = Math.Abs(found.Share[i] - found.Least);
                if (cost > 0.38f) continue;
                Flip(i);
                LineLogic.CountRounds(rows, out var open);
                // Flipping again undoes the trial.
                Flip(i);
                int left = LineLogic.CountOpen(open);
                if (left == 0 ? leastOpen != 0 || cost < leastCost : left < leastOpen)
                {
                    at = i;
                    leastOpen = left;
                    leastCost = cost;
                }
            }
            if (at < 0) return false;
            Flip(at);
            // A flip with cost 0.1 on a 10 x 10 board takes off 0.004.
            score -= leastCost * 2 / (n * n) + 0.002f;
            if (leastOpen == 0) return true;
        }
        return false;

        void Flip(int cell)
        {
            One(cell);
            // A cell in the middle column is its own mirror image, and a second flip would undo
            // the first.
            if (mirrored && Stencil.Mirror(cell, n) is var other && other != cell) One(other);
        }
        void One(int cell)
        {
            // Black and rows must change together: the solver reads rows, the painter reads Black.
            found.Black[cell] = !found.Black[cell];
            rows[cell / n] ^= 1u << cell % n;
        }
    }
}
