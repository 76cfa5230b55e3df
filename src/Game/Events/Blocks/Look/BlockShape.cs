using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A shape of several blocks that the player drags into the toy box. It is small in the tray and grows in the hand.
/// </summary>
public sealed class BlockShape : Draggable
{
    /// <summary>The scale of a shape in the tray, and the greatest length that it may have there.</summary>
    private const float Small = .58f, Longest = 276;

    private readonly Camera view;
    private readonly Node shade;
    private readonly Rect room;

    /// <param name="cells">The cells that the shape covers. Row 0 is at the bottom.</param>
    public BlockShape(BlockDye dye, params (int Row, int Column)[] cells)
    {
        Dye = dye;
        Cells = cells;
        Width = 320;
        Height = 320;
        PickUpSound = AudioType.GAMEPLAY_ZimodokuShapePickup;
        int rows = cells.Max(c => c.Row) + 1, columns = cells.Max(c => c.Column) + 1;
        room = new Rect(0, 0, columns * Block.Cell, rows * Block.Cell);
        shade = new Node { Anchor = Place.TopLeft, Width = room.Width, Height = room.Height };
        foreach (var cell in cells) shade.Add(new BlockShade { Offset = At(cell, rows) });
        view = Add(new Camera
        {
            Width = Length.Fill, Height = Length.Fill, Touchable = false, Target = V(room.MidX, room.MidY),
            Children = [shade, .. cells.Select(cell => new Block(dye) { Offset = At(cell, rows) })],
        });
        Show(0, 0);
    }

    public BlockDye Dye { get; }
    public IReadOnlyList<(int Row, int Column)> Cells { get; }

    private static Vector2 At((int Row, int Column) cell, int rows) =>
        V(cell.Column, rows - 1 - cell.Row) * Block.Cell;

    private float Larger => Up<BlockTray>()?.Scale ?? 1;

    /// <summary>
    /// The way on the screen from the middle of the shape to the middle of its lowest left cell, which tells the board
    /// where the shape lies.
    /// </summary>
    public Vector2 CornerOffset => V(Block.Cell - room.Width, room.Height - Block.Cell) / 2 * Larger;

    /// <summary>
    /// How far the middle of the shape is above the finger. Its lower edge is one cell above the finger, so that the
    /// player sees all of it.
    /// </summary>
    public override float High => (Block.Cell + room.Height / 2) * Larger;

    /// <summary>
    /// The point at which the player holds the shape. A press beside the shape holds it at its nearest edge.
    /// </summary>
    protected override Vector2 InHand(Vector2 point)
    {
        var reach = V(room.Width, room.Height) / 2 * Larger;
        return Vector2.Clamp(point / view.Zoom, -reach, reach);
    }

    /// <summary>True if the shape fits nowhere on the board. It is drawn pale then.</summary>
    public bool IsUseless
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            view.Tween(.2f, t => view.Opacity = value ? 1 - .5f * t : .5f + .5f * t);
        }
    }

    protected override void Show(float height, float away)
    {
        float small = MathF.Min(Small, Longest / MathF.Max(room.Width, room.Height));
        view.Zoom = small + (1 - small) * away;
        shade.Translation = V(10 + 16 * height, 10 + 54 * height);
        shade.Opacity = .75f - .35f * height;
    }
}

/// <summary>The shadow of one block, so soft that it merges with the shadows of its neighbours.</summary>
public sealed class BlockShade : ClayPicture
{
    public BlockShade()
    {
        Width = Block.Cell;
        Height = Block.Cell;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override void Paint(ClayPen c) =>
        c.Blur(RoundRect(6, 6, Block.Cell - 12, Block.Cell - 12, 20), 9, new Color(0xFF8A5A50).Fade(.42f));
}
