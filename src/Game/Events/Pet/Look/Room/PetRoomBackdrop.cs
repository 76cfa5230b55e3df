/*
 * Holds a node over the visible part of the room and has PetRoomPainter fill it. ShowArea takes
 * the area and remembers its top edge, which Paint needs to find the right section of the room.
 */
namespace Zimoweave;

/// <summary>The visible part of the wall and the floor in the pet's room.</summary>
internal sealed class PetRoomBackdrop : Node
{
    private const float Margin = 6;
    private readonly PetRoomColours colours;
    private float top;

    public PetRoomBackdrop(PetRoomColours colours)
    {
        this.colours = colours;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    public void ShowArea(Rect visibleArea)
    {
        visibleArea.Inflate(Margin, Margin);
        // The old top must be compared before it is overwritten below.
        if (top != visibleArea.Top) RepaintSoon();
        Width = visibleArea.Width;
        Height = visibleArea.Height;
        Offset = V(visibleArea.Left, visibleArea.Top);
        top = visibleArea.Top;
    }

    protected override object? PaintKey => (colours, top);
    protected override bool IsPaintThreadSafe => true;
    protected override bool KeepsImage => true;
    protected override bool StretchesImage => true;
    protected override void Paint(Pen pen)
    {
        float halfWidth = pen.Size.X / 2;
        pen.Canvas.ClipRect(new(0, 0, pen.Size.X, pen.Size.Y));
        // Puts the room's x = 0 in the middle of the node. With top at -1376, the wall's upper
        // edge at -1370 lands on y = 6.
        pen.Canvas.Translate(halfWidth, -top);
        bool isWide = halfWidth > PetRoomPainter.TabletHalfWidth;
        PetRoomPainter.Draw(new ClayPen(pen, Light.Noon), colours,
            isWide ? PetRoomPainter.MaxHalfWidth : PetRoomPainter.TabletHalfWidth);
    }
}
