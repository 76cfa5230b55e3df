using System.Numerics;

namespace Zimoweave.LocalServices;

/// <summary>
/// Cells that are filled or crossed in one move, and the seconds that it takes to find and draw them.
/// </summary>
public sealed record Stroke(IReadOnlyList<Vector2Int> Cells, bool Fills, double Seconds);

/// <summary>
/// Thinks like a person who sees only the clues and the settled cells: reads one line after the other, the easy ones
/// first, and remembers what it has found.
/// </summary>
public sealed class DuelMind(DuelBoard board, DuelHabits habits, Random chance)
{
    private const double ReactionSeconds = .9, SecondsPerCell = .08, HurrySeconds = 3;

    private readonly ulong[][] arrangements =
        [.. board.Clues.Select((runs, line) => FindArrangements(runs, board.Length(line)).ToArray())];
    // a line's settled cells when it was last read
    private readonly ulong?[] readCells = new ulong?[board.Clues.Count];
    private readonly Dictionary<Vector2Int, bool> foundCells = [];

    /// <summary>Reads some lines during the opponent's turn, with half an eye on the board.</summary>
    public void Watch(double seconds)
    {
        double left = seconds * habits.Attention;
        while (left > 0 && NextLine() is { } line) left -= ReadLine(line);
    }

    /// <summary>Returns the next stroke, or null if it finds none in the seconds that are left.</summary>
    public Stroke? Next(double left, bool mustPlay)
    {
        double spent = ReactionSeconds * (.7 + .6 * chance.NextDouble());
        bool crosses = chance.NextDouble() < habits.Crosses;
        var best = FindLongestStroke(crosses);
        int looks = habits.Looks;                           // how many more lines to read once there is a stroke
        while (spent < left - HurrySeconds)
        {
            if (best != null && looks <= 0) break;
            if (best != null) looks--;
            if (NextLine() is not { } line) break;
            spent += ReadLine(line);
            best = FindLongestStroke(crosses);
        }
        best ??= FindLongestStroke(crosses: true);
        if (best == null && !mustPlay) return null;
        var (cells, fills) = best ?? Guess();
        if (chance.NextDouble() < habits.Slips) cells = Overshoot(cells);
        return new(cells, fills, Math.Min(spent + SecondsPerCell * cells.Count, left - .2));
    }

    // ---- reading
    private int? NextLine()
    {
        var open = Enumerable.Range(0, arrangements.Length)
            .Where(line => readCells[line] != board.Settled(line) && board.Settled(line) != board.All(line)).ToArray();
        foreach (int line in open)
        {
            ulong settled = board.Settled(line), filled = board.Filled(line);
            arrangements[line] = Array.FindAll(arrangements[line], way => (way & settled) == filled);
        }
        return open.Length == 0 ? null : open.MinBy(line => arrangements[line].Length * (.5 + 2 * chance.NextDouble()));
    }

    /// <summary>
    /// Finds the cells on which all possible arrangements of a line agree. Returns the seconds that it took.
    /// </summary>
    private double ReadLine(int line)
    {
        (ulong always, ulong ever) = (ulong.MaxValue, 0);
        foreach (ulong way in arrangements[line])
        {
            always = always & way;
            ever = ever | way;
        }
        readCells[line] = board.Settled(line);
        for (ulong sure = (always | ~ever) & board.All(line) & ~board.Settled(line); sure != 0; sure &= sure - 1)
        {
            int position = BitOperations.TrailingZeroCount(sure);
            foundCells[board.Cell(line, position)] = (always >> position & 1) != 0;
        }
        return habits.Pace * (1 + Math.Log2(arrangements[line].Length)) * (.7 + .6 * chance.NextDouble());
    }

    /// <summary>Returns every possible way to place the groups of a line.</summary>
    private static IEnumerable<ulong> FindArrangements(int[] runs, int length, int from = 0)
    {
        if (runs is not [var run, .. var others])
        {
            yield return 0;
            yield break;
        }
        for (int at = from; at + run <= length; at++)
        {
            ulong cells = ((1UL << run) - 1) << at;
            foreach (ulong rest in FindArrangements(others, length, at + run + 1)) yield return cells | rest;
        }
    }

    // ---- strokes
    private (List<Vector2Int> Cells, bool Fills)? FindLongestStroke(bool crosses)
    {
        List<Vector2Int>? best = null;
        foreach (bool fills in new[] { true, false })
            for (int line = 0; line < arrangements.Length && (fills || crosses); line++)
            {
                List<Vector2Int> stroke = [];
                for (int position = 0; position <= board.Length(line); position++)
                {
                    var cell = board.Cell(line, position);
                    bool isOver = position == board.Length(line);
                    if (!isOver && board.IsSettled(cell)) continue;
                    if (!isOver && foundCells.TryGetValue(cell, out bool full) && full == fills)
                    {
                        stroke.Add(cell);
                        continue;
                    }
                    if (stroke.Count > (best?.Count ?? 0)) best = stroke;
                    stroke = [];
                }
            }
        return best == null ? null : (best, foundCells[best[0]]);
    }

    /// <summary>Used if nothing is certain: returns the cell that is most likely full.</summary>
    private (List<Vector2Int> Cells, bool Fills) Guess()
    {
        var open = from line in Enumerable.Range(0, arrangements.Length)
                   from position in Enumerable.Range(0, board.Length(line))
                   let cell = board.Cell(line, position)
                   where !board.IsSettled(cell)
                   select (cell, Share: arrangements[line].Average(way => (double)(way >> position & 1)));
        return ([open.MaxBy(place => place.Share).cell], true);
    }

    /// <summary>Adds the next cell to a stroke, as if the finger hadn't stopped in time.</summary>
    private List<Vector2Int> Overshoot(List<Vector2Int> cells)
    {
        bool isRow = cells.Count > 1 ? cells[0].x == cells[1].x : chance.Next(2) == 0;
        var step = isRow ? new Vector2Int(0, 1) : new Vector2Int(1, 0);
        if (Beyond(cells[^1] + step) is { } after) return [.. cells, after];
        if (Beyond(cells[0] - step) is { } before) return [.. cells.AsEnumerable().Reverse(), before];
        return cells;

        Vector2Int? Beyond(Vector2Int cell) => board.Has(cell) && !board.IsSettled(cell) ? cell : null;
    }
}
