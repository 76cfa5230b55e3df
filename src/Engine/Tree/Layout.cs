namespace Engine;

/// <summary>How a node lays out its children.</summary>
public abstract class Layout
{
    /// <summary>Each child lies at its own anchor.</summary>
    public static readonly Layout Anchored = new AnchorLayout();
    /// <summary>Children side by side. Vertically each one lies at its own anchor.</summary>
    /// <param name="gap">The space between two children, in units.</param>
    /// <param name="spread">Where the children stand if there is space left: 0 at the start, 0.5 in the middle, 1 at
    /// the end.</param>
    public static Layout Row(float gap = 0, float spread = .5f) => new LineLayout(false, gap, spread);
    /// <summary>A row that begins at the right edge: the first child is the rightmost one.</summary>
    public static Layout RowFromRight(float gap = 0) => new LineLayout(false, gap, 0, isReversed: true);
    /// <summary>Children one below the other. Horizontally each one lies at its own anchor.</summary>
    public static Layout Column(float gap = 0, float spread = .5f) => new LineLayout(true, gap, spread);
    /// <summary>Equal cells in so many columns.</summary>
    public static Layout Grid(int columns, float gap = 0) => new GridLayout(columns, gap);
    /// <summary>Children side by side in centred lines, as many in each as fit.</summary>
    public static Layout Wrap(float gap = 0) => new WrapLayout(gap);
    /// <summary>
    /// For pages of which one is shown at a time. There is always room for the highest, so that turning pages moves
    /// nothing else. A page whose height is Fill isn't counted.
    /// </summary>
    public static readonly Layout Pages = new PagesLayout();

    /// <summary>Returns the size that the children want together.</summary>
    internal abstract Vector2 Measure(Node node, Vector2 available);
    /// <summary>Gives each child its place.</summary>
    internal abstract void Arrange(Node node, Rect area);

    /// <summary>Lays a child at its anchor.</summary>
    internal static void PlaceChild(Node child, Rect area, Vector2 measuredSize)
    {
        var available = new Vector2(area.Width, area.Height);
        var size = new Vector2(
            child.Width.GetFinalLength(available.X, measuredSize.X),
            child.Height.GetFinalLength(available.Y, measuredSize.Y));
        var pivot = child.Pivot ?? child.Anchor;
        var position = new Vector2(area.Left, area.Top) + child.Anchor * available - pivot * size;
        child.Arrange(position + child.Offset, size);
    }
}

internal class AnchorLayout : Layout
{
    internal override Vector2 Measure(Node node, Vector2 available)
    {
        var largest = Vector2.Zero;
        foreach (var child in node.Children)
            if (child.IsInFlow) largest = Vector2.Max(largest, child.Measure(available));
        return largest;
    }

    internal override void Arrange(Node node, Rect area)
    {
        foreach (var child in node.Children)
            if (child.IsInFlow) PlaceChild(child, area, child.Measure(new Vector2(area.Width, area.Height)));
    }
}

internal sealed class PagesLayout : AnchorLayout
{
    internal override Vector2 Measure(Node node, Vector2 available)
    {
        var largest = Vector2.Zero;
        foreach (var page in node.Children)
        {
            if (page.IgnoresLayout) continue;
            var size = page.Measure(available);
            if (page.Height.Fills) size.Y = 0;
            largest = Vector2.Max(largest, size);
        }
        return largest;
    }
}
