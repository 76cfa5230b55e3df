namespace Zimoweave;

/// <summary>The landscape behind every screen that has no background picture of its own.</summary>
public class Backdrop : Node
{
    public readonly Scenery Scenery;

    /// <summary>True to leave out the things in the foreground, which would stick out from behind buttons.</summary>
    public bool IsBare { get; set { if (Change(ref field, value)) RepaintSoon(); } }

    /// <summary>How far down the sky reaches, on a screen without a board. 0: the usual height above a board.</summary>
    public float Horizon { get; init; }

    /// <summary>
    /// The width that a card at the right leaves visible: landmarks are placed within it. 0: nothing is hidden.
    /// </summary>
    public float VisibleWidth { get; set { if (Change(ref field, value)) Repaint(); } }

    /// <summary>True if several figures stand on the board, not only Zimo: near things would then distract.</summary>
    public bool IsCrowded { get; init; }

    /// <summary>True if the nodes in front may be shown before the landscape has been painted.</summary>
    public bool AppearsLate { get; init; }

    public Backdrop(Scenery? scenery = null)
    {
        Size = Length.Fill;
        Scenery = scenery ?? CosmeticLoader.GetThemePreview(CosmeticsSave.Default);
    }

    protected override bool IsPaintThreadSafe => true;
    protected override bool KeepsImage => true;
    protected override bool CanAppearLate => AppearsLate;
    protected override bool StretchesImage => true;
    protected override object? PaintKey => (Scenery, IsBare, IsCrowded, Horizon, VisibleWidth);
    protected override void Paint(Pen pen)
    {
        var size = pen.Size;
        var area = new Rect(0, 0, size.X, size.Y);
        pen.ReportArea(area);  // without this, things that reach over the edges would make the image larger
        pen.Canvas.ClipRect(area);
        float horizon = HorizonAboveBoard(size);
        var foreground = IsCrowded ? Foreground.Crowd : Foreground.Board;
        if (Horizon > 0)
        {
            horizon = Horizon;
            foreground = Foreground.None;
        }
        Landscape.Paint(pen.Canvas, Scenery, size, horizon, IsBare, foreground, VisibleWidth);
    }

    /// <summary>
    /// Returns the height that is visible above a board. On a tablet it is less, because the board begins further up.
    /// </summary>
    private static float HorizonAboveBoard(Vector2 size) =>
        size.X > WindowShape.Tablet ? 370 : 480 + .62f * MathF.Max(0, size.Y - 1920);
}
