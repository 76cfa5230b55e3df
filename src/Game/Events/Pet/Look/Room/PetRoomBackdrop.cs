using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The visible part of the wall and the floor in the pet's room.</summary>
internal sealed class PetRoomBackdrop : Node
{
    private const float More = 6;
    private readonly PetHour hour;
    private float top;

    public PetRoomBackdrop(PetHour hour)
    {
        this.hour = hour;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    public void Show(Rect seen)
    {
        seen.Inflate(More, More);
        if (top != seen.Top) RepaintSoon();
        Width = seen.Width;
        Height = seen.Height;
        Offset = V(seen.Left, seen.Top);
        top = seen.Top;
    }

    protected override object? PaintKey => (hour, top);
    protected override bool IsPaintThreadSafe => true;
    protected override bool KeepsImage => true;
    protected override bool StretchesImage => true;
    protected override void Paint(Pen pen)
    {
        float half = pen.Size.X / 2;
        pen.Canvas.ClipRect(new(0, 0, pen.Size.X, pen.Size.Y));
        pen.Canvas.Translate(half, -top);
        PetRoomPainting.Draw(new ClayPen(pen, Light.Noon), hour,
            half > PetRoomPainting.Half ? PetRoomPainting.HalfHall : PetRoomPainting.Half);
    }
}
