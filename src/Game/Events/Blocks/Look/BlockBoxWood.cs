/*
 * Paints the toy box from back to front: shadow, front side, frame, floor, hollows, and last the
 * lines between the nine squares. Later layers cover parts of earlier ones, so the order of the
 * calls matters. The measures come from BlockBox and Block, which keeps the hollows under the
 * blocks.
 */
namespace Zimoweave;

/// <summary>The wood of the toy box: a painted frame, and a hollow for each cell.</summary>
internal sealed class BlockBoxWood : ClayPicture
{
    private static readonly Color paint = new(0xFF49B9B2), floor = new(0xFFEBD0A8);
    private static readonly Color pale = new(0xFFFFF8EA), warm = new(0xFFFBE9CD);

    protected override void Paint(ClayPen c)
    {
        const float width = BlockBox.FullWidth, frame = BlockBox.FrameWidth, cell = Block.CellSize;
        const float inner = width - 2 * frame;
        c.Blur(RoundRect(14, 40, width - 10, width + 10, 60), 26, new Color(0xFF9A5B3C).Fade(.5f));
        // Ends at 20 + 1040 + 10 = 1070, the box's FullHeight, so 30 stay visible below the frame.
        c.Shape(RoundRect(0, 20, width, width + 10, 56), paint.Darker(), 20);
        c.Shape(RoundRect(0, 0, width, width, 56), paint, 14, .8f, .25f);
        foreach (var nail in (Vector2[])[V(19, 19), V(width - 19, 19), V(19, width - 19), V(width - 19, width - 19)])
            c.Shape(Disc(nail, 8), new(0xFFFFDF9A), 4);
        c.Flat(RoundRect(frame - 5, frame - 5, inner + 10, inner + 10, 26), new(0xFF2C8A93));
        c.Flat(RoundRect(frame, frame, inner, inner, 22), floor);
        for (int row = 0; row < BlockBox.GridSize; row++)
            for (int column = 0; column < BlockBox.GridSize; column++)
            {
                // The squares alternate like a chessboard: row 4, column 7 gives 1 + 2 = 3, which
                // is odd, so warm.
                var ground = (row / 3 + column / 3) % 2 == 0 ? pale : warm;
                DrawHollow(c, frame + column * cell, frame + row * cell, ground);
            }
        c.DrawInside(RoundRect(frame, frame, inner, inner, 22), () =>  // the frame's shadow
            c.Line(Polyline(V(frame - 8, width), V(frame - 8, frame - 6), V(width, frame - 6)), 22, new(0x30A06A3A)));
        for (int third = 1; third < 3; third++)
        {
            // Three cells are 324 wide, so the lines lie at 358 and 682.
            float position = frame + third * 3 * cell;
            c.Line(V(position, frame + 8), V(position, width - frame - 8), 7, new(0xFFC99A63));
            c.Line(V(frame + 8, position), V(width - frame - 8, position), 7, new(0xFFC99A63));
        }
    }

    private static void DrawHollow(ClayPen c, float x, float y, Color ground)
    {
        var hollow = RoundRect(x + 4, y + 4, Block.CellSize - 8, Block.CellSize - 8, 17);
        c.Flat(hollow, ground);
        // Clipped and moved right and down, the line shades mainly the top and left edges.
        c.DrawInside(hollow, () => c.Line(hollow.Moved(1.5f, 3), 7, new Color(0xFFD9AE7C).Fade(.35f)));
    }
}
