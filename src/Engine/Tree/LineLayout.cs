namespace Engine;

/// <summary>
/// Lays out a row or a column. Children of a fixed size are measured first; those with Fill share the space that is
/// left.
/// </summary>
internal sealed class LineLayout(bool down, float gap, float spread, bool backwards = false) : Layout
{
    private float Main(Vector2 v) => down ? v.Y : v.X;
    private float Cross(Vector2 v) => down ? v.X : v.Y;
    private Vector2 FromAxes(float main, float cross) => down ? new(cross, main) : new(main, cross);
    private Length Main(Node child) => down ? child.Height : child.Width;
    private Length Cross(Node child) => down ? child.Width : child.Height;

    private (float Used, float Share) MeasureFixed(Node node, Vector2 available)
    {
        float used = -gap;
        int fills = 0;
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            used += gap;
            if (Main(child).Fills) fills++;
            else used += Main(child.Measure(FromAxes(MathF.Max(0, Main(available) - used), Cross(available))));
        }
        return (used, fills == 0 ? 0 : MathF.Max(0, Main(available) - used) / fills);
    }

    private Vector2 SizeOf(Node child, float share, Vector2 available) =>
        Main(child).Fills ? child.Measure(FromAxes(share, Cross(available))) : child.DesiredSize;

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
        var available = new Vector2(area.Width, area.Height);
        var (used, share) = MeasureFixed(node, available);
        float offset = share > 0 ? 0 : spread * MathF.Max(0, Main(available) - used);
        float availableCross = Cross(available);
        Node? previous = null;
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            var measuredSize = SizeOf(child, share, available);
            float main = Main(child).Fills ? share : Main(measuredSize);
            float cross = Cross(child).GetFinalLength(availableCross, Cross(measuredSize));
            float mainStart = backwards ? Main(available) - offset - main : offset;
            var start = new Vector2(area.Left, area.Top) + FromAxes(mainStart, Cross(child.Anchor) * (availableCross - cross));
            float previousEnd = previous == null ? Main(start) : Main(previous.Corner);
            child.Arrange(start + child.Offset, FromAxes(main, cross),
                node.AnimatesLayout ? FromAxes(previousEnd - main / 2, Cross(start)) : null);
            offset = offset + main + gap;
            previous = child;
        }
    }
}
