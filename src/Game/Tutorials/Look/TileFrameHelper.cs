namespace Zimoweave;

/// <summary>A frame around cells or around anything else.</summary>
public sealed class TileFrameHelper : Node
{
    private const float Gap = 5, Corner = 26, Thick = 11;

    public Color FrameColor { get; set { field = value; Redraw(); } } = Palette.Sun;

    public TileFrameHelper() => (Anchor, Touchable) = (Place.TopLeft, false);

    protected override void OnEnter() =>
        Listen(RemoveAllCircleObjectsTutorialAction.OnRemoveAllCircleObjects, Remove);

    /// <param name="area">In the units of the parent.</param>
    public void SetUp(Rect area)
    {
        area.Inflate(Gap, Gap);
        (Offset, Width, Height) = (new(area.Left, area.Top), area.Width, area.Height);
    }

    protected override void Draw(Pen pen)
    {
        var area = new Rect(0, 0, Extent.X, Extent.Y);
        pen.Use(area, Thick);
        using var line = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = Thick, Color = FrameColor,
        };
        pen.Canvas.DrawRoundRect(area, Corner, Corner, line);
    }
}
