namespace Engine;

/// <summary>
/// Lays out a row or a column. Children of a fixed size are measured first; those with Fill share the space that is
/// left. "Main" is the direction in which the children follow each other, "cross" the other one.
/// </summary>
internal sealed class LineLayout(bool isVertical, float gap, float spread, bool isReversed = false) : Layout
{
    private float Main(Vector2 v) => isVertical ? v.Y : v.X;
    private float Cross(Vector2 v) => isVertical ? v.X : v.Y;
    private Length Main(Node child) => isVertical ? child.Height : child.Width;
    private Length Cross(Node child) => isVertical ? child.Width : child.Height;
    private Vector2 FromAxes(float main, float cross) => isVertical ? new(cross, main) : new(main, cross);

    internal override Vector2 Measure(Node node, Vector2 available)
    {
        var (used, share) = MeasureFixed(node, available);
        float cross = 0, main = MathF.Max(0, used);
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            var size = SizeOf(child, share, available);
            cross = MathF.Max(cross, Cross(size));
            if (Main(child).Fills) main += Main(size);
        }
        return FromAxes(main, cross);
    }

    internal override void Arrange(Node node, Rect area)
    {
        var origin = new Vector2(area.Left, area.Top);
        var available = new Vector2(area.Width, area.Height);
        var (used, share) = MeasureFixed(node, available);
        float offset = share > 0 ? 0 : spread * MathF.Max(0, Main(available) - used);
        Node? previous = null;
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            var measured = SizeOf(child, share, available);
            float main = Main(child).Fills ? share : Main(measured);
            float cross = Cross(child).GetFinalLength(Cross(available), Cross(measured));
            float mainStart = isReversed ? Main(available) - offset - main : offset;
            float crossStart = Cross(child.Anchor) * (Cross(available) - cross);
            var position = origin + FromAxes(mainStart, crossStart);
            Vector2? growthStart = null;
            if (node.AnimatesLayout)
            {
                // A new child grows out of its middle, which at first lies where the previous child ends.
                float previousEnd = previous == null ? Main(position) : Main(previous.Corner);
                growthStart = FromAxes(previousEnd - main / 2, Cross(position));
            }
            child.Arrange(position + child.Offset, FromAxes(main, cross), growthStart);
            offset = offset + main + gap;
            previous = child;
        }
        if (previous != null && !isReversed) node.ReachAround(FromAxes(Main(previous.Corner), 0));
    }

    /// <summary>
    /// Measures the children without Fill. Returns the space that they and all gaps take, and the share of each child
    /// with Fill.
    /// </summary>
    private (float Used, float Share) MeasureFixed(Node node, Vector2 available)
    {
        float used = -gap;  // there is no gap before the first child
        int fillCount = 0;
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            used += gap;
            if (Main(child).Fills)
            {
                fillCount++;
                continue;
            }
            var space = FromAxes(MathF.Max(0, Main(available) - used), Cross(available));
            used += Main(child.Measure(space));
        }
        float remaining = MathF.Max(0, Main(available) - used);
        return (used, fillCount == 0 ? 0 : remaining / fillCount);
    }

    private Vector2 SizeOf(Node child, float share, Vector2 available) =>
        Main(child).Fills ? child.Measure(FromAxes(share, Cross(available))) : child.DesiredSize;
}
