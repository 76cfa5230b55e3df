namespace Zimoweave;

/// <summary>
/// Deals three shapes at a time: larger ones as the points grow. As long as something larger than one block fits, an
/// empty tray is never filled with shapes of which none does.
/// </summary>
public sealed class ShapeShifter(ZimodokuBoard board, Random random)
{
    public const int Count = 3;

    /// <summary>
    /// How often a shape has one, two … five blocks, in percent: by its place in the deal, and by the points: below
    /// 100, below 200, and from there on.
    /// </summary>
    private static readonly int[][][] percentages =
    [
        [[25, 25, 25, 25, 0], [0, 30, 30, 40, 0], [0, 0, 0, 50, 50]],
        [[0, 25, 50, 25, 0], [0, 20, 20, 40, 20], [0, 0, 0, 50, 50]],
        [[0, 0, 40, 40, 20], [0, 0, 0, 50, 50], [0, 0, 0, 0, 100]],
    ];

    private readonly List<ZimodokuShape> shapes = [];

    /// <summary>What lies in the tray, in the order of the deal.</summary>
    public IReadOnlyList<ZimodokuShape> activeShapes => shapes;

    /// <summary>Three new shapes, whatever lies there; or three times the same one.</summary>
    public void RemakeAllShapes(int shapeIndex = -1)
    {
        shapes.Clear();
        int first = random.Next(Count);
        for (int i = 0; i < Count; i++)
            if (shapeIndex < 0) CreateRandomShape((first + i) % Count);
            else CreateNewShape(shapeIndex);
    }

    /// <summary>One alone.</summary>
    internal void Deal(int index)
    {
        shapes.Clear();
        CreateNewShape(index);
    }

    /// <summary>In any of its turns.</summary>
    private void CreateNewShape(int index)
    {
        var shape = ZimodokuShape.All[index];
        shapes.Add(shape.RotateShape(random.Next(shape.possibleRotation)));
    }

    /// <summary>It was laid. Whoever laid the last one gets three more.</summary>
    internal void Take(ZimodokuShape shape, bool isLesson)
    {
        shapes.Remove(shape);
        if (shapes.Count > 0 || isLesson) return;
        int first = random.Next(Count);
        CreateRandomShape(first);
        CreateRandomShape((first + 1) % Count);
        if (CheckPossibleMoves()) CreateRandomShape((first + 2) % Count);
        else CreateValidMoveShape((first + 2) % Count);
    }

    public bool CheckPossibleMoves() => shapes.Exists(board.CanBePlaced);

    private void CreateRandomShape(int position) => CreateNewShape(Any(Candidates(Blocks(position))).shapeId);

    /// <summary>The largest that still fits, as it lies.</summary>
    private void CreateValidMoveShape(int position)
    {
        for (int blocks = Blocks(position); blocks > 1; blocks--)
            if (Candidates(blocks).Where(board.CanBePlaced).ToList() is { Count: > 0 } fit)
            {
                shapes.Add(Any(fit));
                return;
            }
        shapes.Add(ZimodokuShape.All[0]);
    }

    private ZimodokuShape Any(List<ZimodokuShape> among) => among[random.Next(among.Count)];

    private List<ZimodokuShape> Candidates(int blocks) => [.. ZimodokuShape.All.Where(shape =>
        shape.numberOfBlocks == blocks && !shapes.Exists(other => other.shapeId == shape.shapeId))];

    private int Blocks(int position)
    {
        int band = board.CurrentScore switch { < 100 => 0, < 200 => 1, _ => 2 }, blocks = 0;
        for (int left = random.Next(100); left >= 0; blocks++) left -= percentages[position][band][blocks];
        return blocks;
    }
}
