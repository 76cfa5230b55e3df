/*
 * Paints the part of the pet's room that is in view, with a small rim around it. Show sets the
 * node's place, size and top; Paint then moves the canvas and lets PetWall draw the room.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The visible part of the wall and the floor in the pet's room.</summary>
internal sealed class PetChamber : Node
{
    private const float More = 6;
    private readonly PetHour hour;
    private float top;

    public PetChamber(PetHour hour) => (this.hour, Anchor, Touchable) = (hour, Place.TopLeft, false);

    public void Show(Rect seen)
    {
        seen.Inflate(More, More);
        // This comparison needs the old top, so it comes before the assignment. A new size alone
        // asks for no repaint here.
        if (top != seen.Top) RepaintSoon();
        (Width, Height, Offset, top) = (seen.Width, seen.Height, V(seen.Left, seen.Top), seen.Top);
    }

    protected override object? PaintKey => (hour, top);
    protected override bool PaintsAnywhere => true;
    protected override bool ComesAgain => true;
    protected override bool Stretches => true;
    protected override void Paint(Pen pen)
    {
        float half = pen.Room.X / 2;
        pen.Canvas.ClipRect(new(0, 0, pen.Room.X, pen.Room.Y));
        pen.Canvas.Translate(half, -top);
        PetWall.Draw(new Clay(pen, Light.Noon), hour, half > PetWall.Half ? PetWall.HalfHall : PetWall.Half);
    }
}
