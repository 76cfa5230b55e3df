namespace Zimoweave;

/// <summary>
/// A shape of several blocks that the player drags into the toy box. It is small in the tray and grows in the hand.
/// </summary>
public sealed class BlockShape : Draggable
{
    /// <summary>The scale of a shape in the tray, and the greatest length that it may have there.</summary>
    private const float TrayScale = .58f, MaxTrayLength = 276;

    private readonly Camera camera;
    private readonly Node blockShadows;
    private readonly Rect shapeArea;

    /// <param name="cells">The cells that the shape covers. Row 0 is at the bottom.</param>
    public BlockShape(BlockKind kind, params (int Row, int Column)[] cells)
    {
        Kind = kind;
        Cells = cells;
        Size = 320;
        PickUpSound = AudioType.GAMEPLAY_ZimodokuShapePickup;
        int rows = cells.Max(cell => cell.Row) + 1, columns = cells.Max(cell => cell.Column) + 1;
        shapeArea = new Rect(0, 0, columns * Block.CellSize, rows * Block.CellSize);
        blockShadows = new Node { Anchor = Place.TopLeft, Width = shapeArea.Width, Height = shapeArea.Height };
        foreach (var cell in cells) blockShadows.Add(new BlockShadow { Offset = PositionOf(cell, rows) });
        camera = Add(new Camera
        {
            Size = Length.Fill, Touchable = false, Target = V(shapeArea.MidX, shapeArea.MidY),
            Children = [blockShadows, .. cells.Select(cell => new Block(kind) { Offset = PositionOf(cell, rows) })],
        });
        Show(0, 0);
    }

    public BlockKind Kind { get; }
    public IReadOnlyList<(int Row, int Column)> Cells { get; }

    private static Vector2 PositionOf((int Row, int Column) cell, int rows) =>
        V(cell.Column, rows - 1 - cell.Row) * Block.CellSize;

    private float TableScale => Up<BlockTray>()?.Scale ?? 1;

    /// <summary>
    /// The distance on the screen from the middle of the shape to the middle of its lowest left cell, which tells the
    /// board where the shape lies.
    /// </summary>
    public Vector2 CornerOffset =>
        V(Block.CellSize - shapeArea.Width, shapeArea.Height - Block.CellSize) / 2 * TableScale;

    /// <summary>
    /// How far the middle of the shape is above the finger. Its lower edge is one cell above the finger, so that the
    /// player sees all of it.
    /// </summary>
    public override float HeightAboveFinger => (Block.CellSize + shapeArea.Height / 2) * TableScale;

    /// <summary>
    /// The point at which the player holds the shape. A press beside the shape holds it at its nearest edge.
    /// </summary>
    protected override Vector2 ToDragged(Vector2 point)
    {
        var halfSize = V(shapeArea.Width, shapeArea.Height) / 2 * TableScale;
        return Vector2.Clamp(point / camera.Zoom, -halfSize, halfSize);
    }

    /// <summary>True if the shape fits nowhere on the board. It is drawn pale then.</summary>
    public bool IsUseless
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            camera.Tween(.2f, t => camera.Opacity = value ? 1 - .5f * t : .5f + .5f * t);
        }
    }

    protected override void Show(float height, float away)
    {
        float trayScale = MathF.Min(TrayScale, MaxTrayLength / MathF.Max(shapeArea.Width, shapeArea.Height));
        camera.Zoom = trayScale + (1 - trayScale) * away;
        blockShadows.Translation = V(10 + 16 * height, 10 + 54 * height);
        blockShadows.Opacity = .75f - .35f * height;
    }
}

/// <summary>The shadow of one block, so soft that it merges with the shadows of its neighbours.</summary>
public sealed class BlockShadow : ClayPicture
{
    public BlockShadow()
    {
        Size = Block.CellSize;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override void Paint(ClayPen c) =>
        c.Blur(RoundRect(6, 6, Block.CellSize - 12, Block.CellSize - 12, 20), 9, new Color(0xFF8A5A50).Fade(.42f));
}
