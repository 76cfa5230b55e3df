namespace Engine;

/// <summary>
/// Puts the children side by side, like the words of a centred text: a child that doesn't fit into a line begins the
/// next one.
/// </summary>
internal sealed class WrapLayout(float gap) : Layout
{
    /// <summary>Widths are rounded to whole pixels, so a line may be a little too wide for its node.</summary>
    private const float Tolerance = 2;

    private sealed class Line
    {
        public readonly List<Node> Children = [];
        public Vector2 Size;
    }

    internal override Vector2 Measure(Node node, Vector2 available)
    {
        var lines = FindLines(node, available);
        float height = lines.Sum(line => line.Size.Y) + gap * Math.Max(0, lines.Count - 1);
        return new(lines.Select(line => line.Size.X).DefaultIfEmpty().Max(), height);
    }

    internal override void Arrange(Node node, Rect area)
    {
        float y = area.Top;
        foreach (var line in FindLines(node, new(area.Width, area.Height)))
        {
            float x = area.MidX - line.Size.X / 2;
            foreach (var child in line.Children)
            {
                float width = child.DesiredSize.X;
                PlaceChild(child, Rect.Create(x, y, width, line.Size.Y), child.DesiredSize);
                x += width + gap;
            }
            y += line.Size.Y + gap;
        }
    }

    private List<Line> FindLines(Node node, Vector2 available)
    {
        List<Line> lines = [];
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            var size = child.Measure(available);
            if (lines.Count == 0 || lines[^1].Size.X + gap + size.X > available.X + Tolerance) lines.Add(new());
            var line = lines[^1];
            float width = line.Children.Count == 0 ? size.X : line.Size.X + gap + size.X;
            line.Size = new(width, MathF.Max(line.Size.Y, size.Y));
            line.Children.Add(child);
        }
        return lines;
    }
}
