using System.Numerics;
using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// A finished puzzle: the cells that the player fills, and the colours of the picture that appears then. Transparent
/// cells are background.
/// </summary>
sealed record Puzzle(uint[] Rows, SKColor[] Colours, float Likeness)
{
    private static readonly SKColor[] lightBackgrounds =
        [new(0xFFCDE7FB), new(0xFFD2F2DC), new(0xFFFFEDC9), new(0xFFFFDDE3), new(0xFFE4DCFA)];
    private static readonly SKColor[] deepBackgrounds = [new(0xFF5B78C7), new(0xFF4E9C8C)];

    public int N => Rows.Length;
    public bool IsFilled(int cell) => (Rows[cell / N] >> cell % N & 1) != 0;
    public static double Fullness(uint[] rows) =>
        rows.Sum(BitOperations.PopCount) / (double)(rows.Length * rows.Length);

    /// <summary>True if each row and column has one to six runs: something to fill, and room for its clue.</summary>
    public static bool HasFairLines(uint[] rows) =>
        rows.Concat(LineLogic.GetColumns(rows))
            .All(line => LineLogic.ReadClue(line, rows.Length).Length is >= 1 and <= 6);

    /// <summary>
    /// Returns the picture with a background colour from which the edge of the figure stands out: a light colour, or a
    /// deep one behind pale figures.
    /// </summary>
    public SKColor[] GetFinishedPicture()
    {
        var edgeTones = Enumerable.Range(0, N * N)
            .Where(i => Colours[i].Alpha != 0 && Neighbours(i).Any(j => Colours[j].Alpha == 0))
            .Select(i => OkLab.From(Colours[i])).ToList();
        bool hasLightEdge = edgeTones.Count(tone => tone.L > 0.88f) > edgeTones.Count * 0.4f;
        var candidates = hasLightEdge ? deepBackgrounds : lightBackgrounds;
        var background = edgeTones.Count == 0 ? lightBackgrounds[0] : candidates.MaxBy(Clearness);
        return [.. Colours.Select(c => c.Alpha == 0 ? background : c)];

        float Clearness(SKColor background)
        {
            var tone = OkLab.From(background);
            var distances = edgeTones.Select(e => Math.Min(0.45f, e.DistanceTo(tone))).Order().ToArray();
            return distances.Take(distances.Length / 3 + 1).Average() * 2 + distances.Average()
                + (background == lightBackgrounds[0] ? 0.1f : 0);
        }
    }

    private IEnumerable<int> Neighbours(int cell) => Neighbours(cell, N);

    public static IEnumerable<int> Neighbours(int cell, int n)
    {
        if (cell >= n) yield return cell - n;
        if (cell < n * (n - 1)) yield return cell + n;
        if (cell % n > 0) yield return cell - 1;
        if (cell % n < n - 1) yield return cell + 1;
    }
}
