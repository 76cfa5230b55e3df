namespace Engine;

/// <summary>
/// Puts the children into equal cells, as large as the largest child. If the last child is alone in its row and its
/// width is Fill, it takes the whole row.
/// </summary>
internal sealed class GridLayout(int columns, float gap) : Layout
{
    private Vector2 MeasureCell(Node node, Vector2 available)
    {
        var cell = Vector2.Zero;
        var cellSpace = new Vector2((available.X - gap * (columns - 1)) / columns, available.Y);
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            var size = child.Measure(cellSpace);
            cell = Vector2.Max(cell, child.Width.Fills ? new Vector2(cellSpace.X, size.Y) : size);
        }
        return cell;
    }

    internal override Vector2 Measure(Node node, Vector2 available)
    {
        var cell = MeasureCell(node, available);
        int count = node.Children.Count(c => c.IsInFlow), rows = (count + columns - 1) / columns;
        return new Vector2(columns * (cell.X + gap) - gap, MathF.Max(0, rows * (cell.Y + gap) - gap));
    }

    internal override void Arrange(Node node, Rect area)
    {
        var cell = MeasureCell(node, new Vector2(area.Width, area.Height));
        int i = 0, last = node.Children.Count(child => child.IsInFlow) - 1;
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            float x = area.Left + i % columns * (cell.X + gap), y = area.Top + i / columns * (cell.Y + gap);
            bool isAlone = i == last && i % columns == 0;
            float width = isAlone && child.Width.Fills ? columns * (cell.X + gap) - gap : cell.X;
            PlaceChild(child, Rect.Create(x, y, width, cell.Y), child.DesiredSize);
            i++;
        }
    }
}
