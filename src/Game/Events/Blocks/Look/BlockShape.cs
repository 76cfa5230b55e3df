using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Some blocks as one piece, with a little weight. It lies small in the tray, and grows in the hand.</summary>
public sealed class BlockShape : Dragged
{
    /// <summary>So small it lies in the tray, and a long one no longer than that.</summary>
    private const float Small = .58f, Longest = 276;

    private readonly Camera view;
    private readonly Node shade;
    private readonly Rect room;

    /// <param name="cells">Row 0 lies at the bottom.</param>
    public BlockShape(BlockDye dye, params (int Row, int Column)[] cells)
    {
        (Dye, Cells, Width, Height) = (dye, cells, 320, 320);
        Taken = AudioType.GAMEPLAY_ZimodokuShapePickup;
        int rows = cells.Max(c => c.Row) + 1, columns = cells.Max(c => c.Column) + 1;
        room = new Rect(0, 0, columns * Block.Cell, rows * Block.Cell);
        shade = new Node { Anchor = Place.TopLeft, Width = room.Width, Height = room.Height };
        foreach (var cell in cells) shade.Add(new BlockShade { Offset = At(cell, rows) });
        view = Add(new Camera
        {
            Width = Length.Fill, Height = Length.Fill, Touchable = false, Look = V(room.MidX, room.MidY),
            Children = [shade, .. cells.Select(cell => new Block(dye) { Offset = At(cell, rows) })],
        });
        Show(0, 0);
    }

    public BlockDye Dye { get; }
    public IReadOnlyList<(int Row, int Column)> Cells { get; }

    private static Vector2 At((int Row, int Column) cell, int rows) =>
        V(cell.Column, rows - 1 - cell.Row) * Block.Cell;

    private float Larger => Up<BlockTray>()?.Scale ?? 1;

    /// <summary>On the screen, from its middle to that of its lowest left cell: from there the board counts.</summary>
    public Vector2 Corner => V(Block.Cell - room.Width, room.Height - Block.Cell) / 2 * Larger;

    /// <summary>Its lowest row hangs a cell above the finger.</summary>
    public override float High => (Block.Cell + room.Height / 2) * Larger;

    /// <summary>Whoever took it beside its blocks holds it by the nearest one.</summary>
    protected override Vector2 InHand(Vector2 point)
    {
        var reach = V(room.Width, room.Height) / 2 * Larger;
        return Vector2.Clamp(point / view.Zoom, -reach, reach);
    }

    /// <summary>It fits nowhere now: it is pale.</summary>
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
        (shade.Shift, shade.Opacity) = (V(10 + 16 * height, 10 + 54 * height), .75f - .35f * height);
    }
}

/// <summary>The shadow of one block, soft enough to flow into the next.</summary>
public sealed class BlockShade : ClayPicture
{
    public BlockShade() => (Width, Height, Anchor, Touchable) = (Block.Cell, Block.Cell, Place.TopLeft, false);

    protected override void Paint(Clay c) =>
        c.Blur(Slab(6, 6, Block.Cell - 12, Block.Cell - 12, 20), 9, new Color(0xFF8A5A50).Fade(.42f));
}
