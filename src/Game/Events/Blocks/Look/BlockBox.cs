namespace Zimoweave;

/// <summary>
/// The open toy box with its 9 x 9 cells in nine squares. It only draws the blocks and knows no rules. Row 0 is at the
/// bottom.
/// </summary>
public sealed class BlockBox : Node
{
    public const int GridSize = 9;
    /// <summary>Seconds between two blocks that turn into sweets.</summary>
    public const float MeltInterval = .05f;
    /// <summary>The width of the wooden frame, and the height of its front side, which is seen below it.</summary>
    public const float FrameWidth = 34, LipHeight = 30;
    public const float FullWidth = GridSize * Block.CellSize + 2 * FrameWidth, FullHeight = FullWidth + LipHeight;

    private readonly Block?[,] blocks = new Block?[GridSize, GridSize];
    private readonly Node blockArea;
    private readonly BlockLight light = new();

    public BlockBox()
    {
        Width = FullWidth;
        Height = FullHeight;
        blockArea = new Node
        {
            Anchor = Place.TopLeft, Offset = V(FrameWidth, FrameWidth),
            Size = GridSize * Block.CellSize,
        };
        Children = [new BlockBoxWood(), blockArea, light];
    }

    private static Vector2 PositionOf(int row, int column) => V(column, GridSize - 1 - row) * Block.CellSize;

    /// <summary>The middle of a cell on the screen.</summary>
    public Vector2 CenterOf(int row, int column) =>
        blockArea.ToScreen(PositionOf(row, column) + V(Block.CellSize, Block.CellSize) / 2);

    /// <summary>
    /// The cell under a point of the screen. The point may lie outside the board, and then so does the cell.
    /// </summary>
    public (int Row, int Column) CellAt(Vector2 point)
    {
        var position = blockArea.ToLocal(point) / Block.CellSize;
        return (GridSize - 1 - (int)MathF.Floor(position.Y), (int)MathF.Floor(position.X));
    }

    /// <summary>Puts a block into a cell.</summary>
    /// <param name="knocks">True if the block gives a little, as if it had been knocked in.</param>
    public void Put(int row, int column, BlockKind kind, bool knocks = false)
    {
        Take(row, column)?.Remove();
        var block = blockArea.Add(new Block(kind) { Offset = PositionOf(row, column) });
        blocks[row, column] = block;
        if (knocks) block.Pulse(.22f, growth: -.09f, swings: 2);
    }

    public void Clear()
    {
        for (int row = 0; row < GridSize; row++)
            for (int column = 0; column < GridSize; column++) Take(row, column)?.Remove();
    }

    /// <summary>Frees a cell, and returns the block that lay there.</summary>
    private Block? Take(int row, int column)
    {
        var block = blocks[row, column];
        blocks[row, column] = null;
        return block;
    }

    /// <summary>
    /// Lights up the cells on which the shape in the player's hand would lie. Without cells the light goes out.
    /// </summary>
    public void Hint(BlockKind kind, params IEnumerable<(int Row, int Column)> cells) =>
        light.Hint(kind.Colour(), cells.Select(cell => PositionOf(cell.Row, cell.Column)));

    /// <summary>Makes the lines glow that the shape would fill, before the player lets go of it.</summary>
    public void Glow(params IEnumerable<(int Row, int Column)> cells) =>
        light.Glow(cells.Select(cell => PositionOf(cell.Row, cell.Column)));

    /// <summary>
    /// Turns one block after another into a sweet that flies to the given point. The cells are free at once, so the
    /// player can go on without waiting.
    /// </summary>
    /// <param name="onEaten">Called with the number of each sweet when it arrives.</param>
    public void Melt(IEnumerable<(int Row, int Column)> cells, Func<Vector2> getTarget, Action<int> onEaten)
    {
        int i = 0;
        foreach (var (row, column) in cells)
        {
            if (Take(row, column) is not { } block) continue;
            CandyFlight.Start(this, block, getTarget, i, onEaten, delay: i * MeltInterval);
            i++;
        }
    }
}
