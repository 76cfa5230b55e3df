using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The visible part of the wall and the floor in the pet's room.</summary>
internal sealed class PetRoomBackdrop : Node
{
    private const float Margin = 6;
    private readonly PetRoomColours colours;
    private float top;

    public PetRoomBackdrop(PetRoomColours hour)
    {
        this.colours = hour;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    public void Show(Rect seen)
    {
        seen.Inflate(Margin, Margin);
        if (top != seen.Top) RepaintSoon();
        Width = seen.Width;
        Height = seen.Height;
        Offset = V(seen.Left, seen.Top);
        top = seen.Top;
    }

    protected override object? PaintKey => (colours, top);
    protected override bool IsPaintThreadSafe => true;
    protected override bool KeepsImage => true;
    protected override bool StretchesImage => true;
    protected override void Paint(Pen pen)
    {
        float half = pen.Size.X / 2;
        pen.Canvas.ClipRect(new(0, 0, pen.Size.X, pen.Size.Y));
        pen.Canvas.Translate(half, -top);
        PetRoomPainting.Draw(new ClayPen(pen, Light.Noon), colours,
            half > PetRoomPainting.TabletHalfWidth ? PetRoomPainting.MaxHalfWidth : PetRoomPainting.TabletHalfWidth);
    }
}
