namespace Zimoweave;

/// <summary>
/// Deals the shapes of the block puzzle, three at a time. They get larger as the score grows. When the tray is empty,
/// at least one of the next three shapes fits on the board.
/// </summary>
public sealed class ShapeShifter(ZimodokuBoard board, Random random)
{
    /// <summary>The number of shapes that are dealt together.</summary>
    public const int Count = 3;

    /// <summary>
    /// The chance of a shape to have one, two … five blocks, in percent. Each of the three shapes of a deal uses a
    /// table of its own; which table comes first is chosen at random. The rows of a table stand for the score: below
    /// 100, below 200, or higher.
    /// </summary>
    private static readonly int[][][] percentages =
    [
        [[25, 25, 25, 25, 0], [0, 30, 30, 40, 0], [0, 0, 0, 50, 50]],
        [[0, 25, 50, 25, 0], [0, 20, 20, 40, 20], [0, 0, 0, 50, 50]],
        [[0, 0, 40, 40, 20], [0, 0, 0, 50, 50], [0, 0, 0, 0, 100]],
    ];

    private readonly List<ZimodokuShape> shapes = [];

    /// <summary>The shapes in the tray, in the order in which they were dealt.</summary>
    public IReadOnlyList<ZimodokuShape> activeShapes => shapes;

    /// <summary>Replaces everything in the tray by three random shapes, or by three of the same kind.</summary>
    /// <param name="shapeIndex">The id of the shape to deal three times, or -1 for random shapes.</param>
    public void RemakeAllShapes(int shapeIndex = -1)
    {
        shapes.Clear();
        int first = random.Next(Count);
        for (int i = 0; i < Count; i++)
            if (shapeIndex < 0) CreateRandomShape((first + i) % Count);
            else CreateNewShape(shapeIndex);
    }

    /// <summary>Replaces everything in the tray by a single shape.</summary>
    internal void Deal(int shapeIndex)
    {
        shapes.Clear();
        CreateNewShape(shapeIndex);
    }

    /// <summary>Adds a shape to the tray, in a random rotation.</summary>
    private void CreateNewShape(int shapeIndex)
    {
        var shape = ZimodokuShape.All[shapeIndex];
        shapes.Add(shape.RotateShape(random.Next(shape.possibleRotation)));
    }

    /// <summary>
    /// Takes a shape out of the tray, because it was laid on the board. After the last one the next three are dealt,
    /// except in the tutorial.
    /// </summary>
    internal void Take(ZimodokuShape shape, bool isTutorial)
    {
        shapes.Remove(shape);
        if (shapes.Count > 0 || isTutorial) return;
        int first = random.Next(Count);
        CreateRandomShape(first);
        CreateRandomShape((first + 1) % Count);
        if (CheckPossibleMoves()) CreateRandomShape((first + 2) % Count);
        else CreateValidMoveShape((first + 2) % Count);
    }

    /// <summary>True if at least one shape in the tray fits on the board.</summary>
    public bool CheckPossibleMoves() => shapes.Exists(board.CanBePlaced);

    private void CreateRandomShape(int table) =>
        CreateNewShape(PickRandom(FindCandidates(PickBlockCount(table))).shapeId);

    /// <summary>
    /// Adds a shape that fits on the board without being turned. It has as many blocks as the table says, or fewer if
    /// no such shape fits.
    /// </summary>
    private void CreateValidMoveShape(int table)
    {
        for (int blocks = PickBlockCount(table); blocks > 1; blocks--)
        {
            var fitting = FindCandidates(blocks).Where(board.CanBePlaced).ToList();
            if (fitting.Count == 0) continue;
            shapes.Add(PickRandom(fitting));
            return;
        }
        shapes.Add(ZimodokuShape.All[0]);
    }

    private ZimodokuShape PickRandom(List<ZimodokuShape> candidates) => candidates[random.Next(candidates.Count)];

    private List<ZimodokuShape> FindCandidates(int blocks) => [.. ZimodokuShape.All.Where(shape =>
        shape.numberOfBlocks == blocks && !shapes.Exists(other => other.shapeId == shape.shapeId))];

    /// <summary>Chooses at random how many blocks a shape has.</summary>
    /// <param name="table">The index of the table in <see cref="percentages"/>.</param>
    private int PickBlockCount(int table)
    {
        int scoreLevel = board.CurrentScore switch { < 100 => 0, < 200 => 1, _ => 2 };
        int[] chances = percentages[table][scoreLevel];
        int remaining = random.Next(100), blocks = 0;
        while (remaining >= 0)
        {
            remaining -= chances[blocks];
            blocks++;
        }
        return blocks;
    }
}
