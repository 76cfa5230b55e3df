/*
 * Strokes a rounded outline round an area, whole or growing along its edge. SetUp places and sizes
 * the node, then Draw strokes the share held in drawnFraction. The frame removes itself when
 * OnRemoveAllCircleObjects is raised.
 */
namespace Zimoweave;

/// <summary>A frame round cells or anything else. When animated, it is drawn one side after the other.</summary>
public sealed class TileFrameHelper : Node
{
    private const float Gap = 5, CornerRadius = 26, LineWidth = 11, SecondsPerSide = .1f;
    /// <summary>
    /// Runs from 0 to 1; it starts at 1 so that a frame set up without animation is whole.
    /// </summary>
    private float drawnFraction = 1;

    public Color FrameColor
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = Palette.Sun;

    public TileFrameHelper()
    {
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override void OnEnter() =>
        Listen(RemoveAllCircleObjectsTutorialAction.OnRemoveAllCircleObjects, Remove);

    /// <param name="area">The area to frame, in the units of the parent.</param>
    public void SetUp(Rect area, bool animateLine = false)
    {
        // Widens each side by 5: an area 100 wide gives a frame 110 wide.
        area.Inflate(Gap, Gap);
        Offset = new(area.Left, area.Top);
        Width = area.Width;
        Height = area.Height;
        if (animateLine)
            Tween(4 * SecondsPerSide, t =>
            {
                drawnFraction = t;
                Redraw();
            }, Ease.Linear);
    }

    protected override void Draw(Pen pen)
    {
        using var frame = Outlines.Build(path =>
            path.AddRoundRect(new Rect(0, 0, ActualSize.X, ActualSize.Y), CornerRadius, CornerRadius));
        using var measure = new SKPathMeasure(frame);
        // Cuts the outline by length: .2 s into the .4 s linear tween the fraction is .5, so half
        // is stroked.
        using var drawnPart = Outlines.Build(path => measure.GetSegment(0, measure.Length * drawnFraction, path, true));
        pen.ReportArea(new Rect(0, 0, ActualSize.X, ActualSize.Y), LineWidth);
        using var line = new SKPaint
        {
            IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeCap = SKStrokeCap.Round,
            StrokeWidth = LineWidth, Color = FrameColor,
        };
        pen.Canvas.DrawPath(drawnPart, line);
    }
}
