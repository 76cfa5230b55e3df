/*
 * Both passes get the common cell size from MeasureCell: Measure turns it into a total size, and
 * Arrange measures again for the final area, then fills the rows from left to right. Children that
 * aren't in flow take no cell. The column count is a divisor, so it must be at least 1.
 */
namespace Engine;

/// <summary>
/// Puts the children into equal cells, as large as the largest child. If the last child is alone in its row and its
/// width is Fill, it takes the whole row.
/// </summary>
internal sealed class GridLayout(int columns, float gap) : Layout
{
    internal override Vector2 Measure(Node node, Vector2 available)
    {
        var cell = MeasureCell(node, available);
        // Rounds up: 7 children in 3 columns give (7 + 2) / 3 = 3 rows.
        int rows = (CountChildren(node) + columns - 1) / columns;
        // Without children, rows is 0 and the height would be -gap.
        return new Vector2(WidthOfRow(cell), MathF.Max(0, rows * (cell.Y + gap) - gap));
    }

    internal override void Arrange(Node node, Rect area)
    {
        var cell = MeasureCell(node, new Vector2(area.Width, area.Height));
        int i = 0, last = CountChildren(node) - 1;
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            float x = area.Left + i % columns * (cell.X + gap), y = area.Top + i / columns * (cell.Y + gap);
            // With 7 children in 3 columns, the last has i = 6, and 6 % 3 = 0.
            bool isAlone = i == last && i % columns == 0;
            float width = isAlone && child.Width.Fills ? WidthOfRow(cell) : cell.X;
            PlaceChild(child, Rect.Create(x, y, width, cell.Y), child.DesiredSize);
            i++;
        }
    }

    private Vector2 MeasureCell(Node node, Vector2 available)
    {
        var largest = Vector2.Zero;
        var cellSpace = new Vector2((available.X - gap * (columns - 1)) / columns, available.Y);
        foreach (var child in node.Children)
        {
            if (!child.IsInFlow) continue;
            var size = child.Measure(cellSpace);
            // A child with Fill makes all columns share the full width.
            if (child.Width.Fills) size.X = cellSpace.X;
            largest = Vector2.Max(largest, size);
        }
        return largest;
    }

    private static int CountChildren(Node node) => node.Children.Count(child => child.IsInFlow);
    private float WidthOfRow(Vector2 cell) => columns * (cell.X + gap) - gap;
}
