using Cell = (int Row, int Column);

namespace Zimoweave;

/// <summary>
/// The rules of the block puzzle. Full rows, columns and squares are cleared. The more of them are cleared at once, the
/// more points each cell brings. This class draws nothing, so a program can play thousands of games with it.
/// </summary>
public sealed class ZimodokuBoard
{
    public const int GridSize = 9, SquareSize = 3;

    /// <summary>All rows, then all columns, then all squares. They are cleared in this order.</summary>
    private static readonly Cell[][] lines =
    [
        .. MakeNine(row => MakeNine(column => (row, column))), .. MakeNine(column => MakeNine(row => (row, column))),
        .. MakeNine(square => MakeNine(index => CellOfSquare(square, index))),
    ];

    /// <summary>All cells, row by row, beginning at the lower left.</summary>
    public static IEnumerable<Cell> Cells => lines.Take(GridSize).SelectMany(row => row);

    private readonly bool[,] filled = new bool[GridSize, GridSize];
    /// <summary>
    /// In the tutorial: the only cell on which the block can be laid. Null if it can be laid anywhere.
    /// </summary>
    private Cell? allowedCell;

    public ZimodokuBoard(Random random) => Shapes = new(this, random);

    /// <summary>The shapes in the tray.</summary>
    public ShapeShifter Shapes { get; }
    public int CurrentScore { get; private set; }
    /// <summary>True during the tutorial: nothing scores, and an empty tray stays empty.</summary>
    public bool IsTutorial { get; private set; }
    /// <summary>True if there are shapes in the tray, but none of them fits on the board.</summary>
    public bool IsLost => Shapes.activeShapes.Count > 0 && !Shapes.CheckPossibleMoves();

    private static T[] MakeNine<T>(Func<int, T> make) => [.. Enumerable.Range(0, GridSize).Select(make)];

    private static Cell CellOfSquare(int square, int index)
    {
        int firstRow = square / SquareSize * SquareSize, firstColumn = square % SquareSize * SquareSize;
        return (firstRow + index / SquareSize, firstColumn + index % SquareSize);
    }

    // ---- where a shape fits
    public bool IsFilled(Cell cell) => filled[cell.Row, cell.Column];

    public bool CanBePlacedOn(ZimodokuShape shape, int row, int column)
    {
        if (row < 0 || column < 0 || row + shape.rows > GridSize || column + shape.columns > GridSize) return false;
        foreach (var cell in shape.Cells)
            if (filled[row + cell.Row, column + cell.Column]) return false;
        return allowedCell == null || allowedCell == (row, column);
    }

    public bool CanBePlaced(ZimodokuShape shape)
    {
        for (int row = 0; row <= GridSize - shape.rows; row++)
            for (int column = 0; column <= GridSize - shape.columns; column++)
                if (CanBePlacedOn(shape, row, column)) return true;
        return false;
    }

    /// <summary>Returns all cells of the lines that would be full if the shape lay on this cell.</summary>
    public Cell[] CheckPossibleSolve(ZimodokuShape shape, int row, int column)
    {
        Cell[] shapeCells = [.. shape.CellsAt(row, column)];
        return [.. lines.Where(line => Array.TrueForAll(line, cell => IsFilled(cell) || shapeCells.Contains(cell)))
            .SelectMany(line => line).Distinct()];
    }

    // ---- a move
    /// <summary>
    /// The result of a move: the cells that were cleared, and the number of lines that were full at once.
    /// </summary>
    /// <param name="gain">All points that the move has brought.</param>
    public sealed record Move(Cell[] solvedTiles, int combo, int gain);

    /// <summary>
    /// Lays a shape from the tray on the board, and clears the lines that are full then. If the tray is empty, the next
    /// three shapes are dealt before the lines are cleared: they are chosen for the board that the player saw.
    /// </summary>
    public Move Place(ZimodokuShape shape, int row, int column)
    {
        if (!CanBePlacedOn(shape, row, column)) throw new ArgumentException($"Nothing fits on {row}, {column}");
        int oldScore = CurrentScore;
        foreach (var cell in shape.CellsAt(row, column)) filled[cell.Row, cell.Column] = true;
        AddPoints(shape.numberOfBlocks);
        Shapes.Take(shape, IsTutorial);
        var fullLines = lines.Where(line => Array.TrueForAll(line, IsFilled)).ToArray();
        Cell[] solved = [.. fullLines.SelectMany(line => line).Distinct()];
        foreach (var cell in solved) filled[cell.Row, cell.Column] = false;
        AddPoints(solved.Length * (fullLines.Length + 1));
        return new(solved, fullLines.Length, CurrentScore - oldScore);
    }

    private void AddPoints(int points)
    {
        if (!IsTutorial) CurrentScore += points;
    }

    // ---- for the tutorial
    /// <summary>
    /// Prepares one step of the tutorial: a board with some filled cells, and a single block in the tray.
    /// </summary>
    /// <param name="allowedCell">The cell on which the block has to be laid. Null if the player may choose.</param>
    public void SetUpTutorial(IEnumerable<Cell> cells, Cell? allowedCell)
    {
        IsTutorial = true;
        this.allowedCell = allowedCell;
        Shapes.Deal(0);
        Array.Clear(filled);
        foreach (var (row, column) in cells) filled[row, column] = true;
    }

    // ---- a game
    /// <summary>Begins a game: an empty board, and the first three shapes.</summary>
    public void Begin()
    {
        Array.Clear(filled);
        IsTutorial = false;
        allowedCell = null;
        CurrentScore = 0;
        Shapes.RemakeAllShapes();
    }
}
