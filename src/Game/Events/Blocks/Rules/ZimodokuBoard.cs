using Cell = (int Row, int Column);

namespace Zimoweave;

/// <summary>
/// The rules of the block puzzle. Rows, columns and squares that are full are cleared, and a cell is worth more the
/// more of them there are. The board has no screen: a program can play thousands of games on it.
/// </summary>
public sealed class ZimodokuBoard
{
    public const int GridSize = 9, Segment = 3;

    /// <summary>All rows, then all columns, then all squares: in this order they are cleared.</summary>
    private static readonly Cell[][] lines =
    [
        .. Nine(row => Nine(column => (row, column))), .. Nine(column => Nine(row => (row, column))),
        .. Nine(square => Nine(cell =>
            (square / Segment * Segment + cell / Segment, square % Segment * Segment + cell % Segment))),
    ];

    /// <summary>From the lower left one on, row by row.</summary>
    public static IEnumerable<Cell> Cells => lines.Take(GridSize).SelectMany(row => row);

    private readonly bool[,] filled = new bool[GridSize, GridSize];
    /// <summary>In a lesson, the only cell on which something can be laid.</summary>
    private Cell? only;

    public ZimodokuBoard(Random random) => Shapes = new(this, random);

    /// <summary>The tray.</summary>
    public ShapeShifter Shapes { get; }
    public int CurrentScore { get; private set; }
    /// <summary>Nothing scores, and an empty tray stays empty.</summary>
    public bool IsTutorial { get; private set; }
    /// <summary>The tray isn't empty, and nothing of it fits.</summary>
    public bool IsLost => Shapes.activeShapes.Count > 0 && !Shapes.CheckPossibleMoves();

    private static T[] Nine<T>(Func<int, T> make) => [.. Enumerable.Range(0, GridSize).Select(make)];

    // ---- where a shape fits
    public bool IsFilled(Cell cell) => filled[cell.Row, cell.Column];

    public bool CanBePlacedOn(ZimodokuShape shape, int row, int column)
    {
        if (row < 0 || column < 0 || row + shape.rows > GridSize || column + shape.columns > GridSize) return false;
        foreach (var cell in shape.Cells)
            if (filled[row + cell.Row, column + cell.Column]) return false;
        return only == null || only == (row, column);
    }

    public bool CanBePlaced(ZimodokuShape shape)
    {
        for (int row = 0; row <= GridSize - shape.rows; row++)
            for (int column = 0; column <= GridSize - shape.columns; column++)
                if (CanBePlacedOn(shape, row, column)) return true;
        return false;
    }

    /// <summary>All cells of the lines that would be full if the shape lay there.</summary>
    public Cell[] CheckPossibleSolve(ZimodokuShape shape, int row, int column)
    {
        Cell[] more = [.. shape.At(row, column)];
        return [.. lines.Where(line => Array.TrueForAll(line, cell => IsFilled(cell) || more.Contains(cell)))
            .SelectMany(line => line).Distinct()];
    }

    // ---- a move
    /// <summary>What a move has cleared, cell by cell, and so many lines at once.</summary>
    /// <param name="gain">What it was worth in all.</param>
    public sealed record Move(Cell[] solvedTiles, int combo, int gain);

    /// <summary>
    /// Lays a shape of the tray. The next three are dealt before the lines go: they are chosen by what the player saw.
    /// </summary>
    public Move Place(ZimodokuShape shape, int row, int column)
    {
        if (!CanBePlacedOn(shape, row, column)) throw new ArgumentException($"Nothing fits on {row}, {column}");
        int before = CurrentScore;
        foreach (var (r, c) in shape.At(row, column)) filled[r, c] = true;
        Score(shape.numberOfBlocks);
        Shapes.Take(shape, IsTutorial);
        var full = lines.Where(line => Array.TrueForAll(line, IsFilled)).ToArray();
        Cell[] solved = [.. full.SelectMany(line => line).Distinct()];
        foreach (var (r, c) in solved) filled[r, c] = false;
        Score(solved.Length * (full.Length + 1));
        return new(solved, full.Length, CurrentScore - before);
    }

    private void Score(int points)
    {
        if (!IsTutorial) CurrentScore += points;
    }

    // ---- for the lesson
    /// <summary>Some cells are filled, one block is to be laid: there, or wherever one likes.</summary>
    public void Teach(IEnumerable<Cell> cells, Cell? only)
    {
        (IsTutorial, this.only) = (true, only);
        Shapes.Deal(0);
        Array.Clear(filled);
        foreach (var (row, column) in cells) filled[row, column] = true;
    }

    // ---- a game
    /// <summary>An empty board, and the first three shapes.</summary>
    public void Begin()
    {
        Array.Clear(filled);
        (IsTutorial, only, CurrentScore) = (false, null, 0);
        Shapes.RemakeAllShapes();
    }
}
