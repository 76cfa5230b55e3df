using System.Numerics;

namespace Zimoweave.LocalServices;

/// <summary>
/// The board of a duel, with its rules. Only this class knows the picture: a player is shown the clues and the settled
/// cells, which are filled or crossed for good. Lines are numbered: first the rows, from the bottom, then the columns.
/// The cells of a line are the bits of a number.
/// </summary>
public sealed class DuelBoard
{
    private readonly int rows, columns;
    private readonly ulong[] picture, settled;

    /// <summary>The clues of each line: the lengths of its groups of full cells.</summary>
    public IReadOnlyList<int[]> Clues { get; }

    /// <param name="pattern">The picture as level files have it: the first row is the top one.</param>
    public DuelBoard(int[,] pattern)
    {
        rows = pattern.GetLength(0);
        columns = pattern.GetLength(1);
        picture = new ulong[rows + columns];
        settled = new ulong[rows + columns];
        for (int x = 0; x < rows; x++)
            for (int y = 0; y < columns; y++)
                if (pattern[rows - 1 - x, y] == 1) AddCell(picture, new(x, y));
        Clues = [.. picture.Select(FindClue)];
    }

    // ---- lines

    public int Length(int line) => line < rows ? columns : rows;
    public ulong AllCells(int line) => ulong.MaxValue >> (64 - Length(line));
    public ulong SettledCells(int line) => settled[line];
    /// <summary>The settled cells of a line that are full.</summary>
    public ulong FilledCells(int line) => settled[line] & picture[line];
    public int LinesDone => settled.Where((cells, line) => cells == AllCells(line)).Count();

    // ---- cells: x is the row, y the column

    public Vector2Int Cell(int line, int position) => line < rows ? new(line, position) : new(position, line - rows);
    private (int Row, int Column) LinesOf(Vector2Int cell) => (cell.x, rows + cell.y);
    public bool Has(Vector2Int cell) => cell.x >= 0 && cell.x < rows && cell.y >= 0 && cell.y < columns;
    public bool IsSettled(Vector2Int cell) => (settled[cell.x] >> cell.y & 1) != 0;

    public IEnumerable<Vector2Int> OpenCells
    {
        get
        {
            for (int x = 0; x < rows; x++)
                for (int y = 0; y < columns; y++)
                    if (!IsSettled(new(x, y))) yield return new(x, y);
        }
    }

    public bool IsDone => !picture.Where((cells, line) => (cells & ~settled[line]) != 0).Any();
    public bool IsUntouched => Array.TrueForAll(settled, cells => cells == 0);

    /// <summary>Settles a cell, even if the player was wrong about it. Returns false in that case.</summary>
    public bool Play(Vector2Int cell, bool fills)
    {
        Settle(cell);
        bool isFull = (picture[cell.x] >> cell.y & 1) != 0;
        return isFull == fills;
    }

    /// <summary>
    /// Settles a cell. When all full cells of a line are found, the others are crossed automatically.
    /// </summary>
    public void Settle(Vector2Int cell)
    {
        if (!Has(cell)) return;
        AddCell(settled, cell);
        var (row, column) = LinesOf(cell);
        foreach (int line in new[] { row, column })
        {
            bool isSolved = (picture[line] & ~settled[line]) == 0;
            if (!isSolved) continue;
            ulong openCells = AllCells(line) & ~settled[line];
            for (int position = 0; position < Length(line); position++)
                if ((openCells >> position & 1) != 0) AddCell(settled, Cell(line, position));
        }
    }

    private void AddCell(ulong[] lines, Vector2Int cell)
    {
        var (row, column) = LinesOf(cell);
        lines[row] |= 1UL << cell.y;
        lines[column] |= 1UL << cell.x;
    }

    private static int[] FindClue(ulong cells)
    {
        List<int> groups = [];
        while (cells != 0)
        {
            cells >>= BitOperations.TrailingZeroCount(cells);
            int length = BitOperations.TrailingZeroCount(~cells);
            groups.Add(length);
            cells >>= length;
        }
        return [.. groups];
    }
}
