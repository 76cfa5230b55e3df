namespace Zimoweave;

/// <summary>
/// Cuts a board into pieces. Neighbours share an edge, and a seed decides the place, the width and the lean of its tab.
/// These numbers are spread evenly, so that no two edges are alike, and no two pieces.
/// </summary>
public sealed class JigsawCutter
{
    private readonly int columns;
    private readonly Vector2[][] horizontalEdges, verticalEdges;

    public JigsawCutter(int columns, int seed)
    {
        this.columns = columns;
        int edgeCount = columns * (columns - 1);
        horizontalEdges = MakeEdges(firstIndex: 0);
        verticalEdges = MakeEdges(firstIndex: edgeCount);

        Vector2[][] MakeEdges(int firstIndex) =>
            [.. Enumerable.Range(firstIndex, edgeCount).Select(index => MakeEdge(index, seed))];
    }

    /// <summary>
    /// Returns the outline of a piece. (0, 0) is the upper left corner of the piece's cell, and row 0 is the top row
    /// here.
    /// </summary>
    public SKPath GetOutline(int column, int row, float cellSize) => Build(path =>
    {
        path.MoveTo(0, 0);
        var top = row == 0 ? null : horizontalEdges[(row - 1) * columns + column];
        var right = column == columns - 1 ? null : verticalEdges[row * (columns - 1) + column];
        var bottom = row == columns - 1 ? null : horizontalEdges[row * columns + column];
        var left = column == 0 ? null : verticalEdges[row * (columns - 1) + column - 1];
        AddEdge(path, top, p => V(p.X, p.Y) * cellSize, isReversed: false);
        AddEdge(path, right, p => V(1 + p.Y, p.X) * cellSize, isReversed: false);
        AddEdge(path, bottom, p => V(p.X, 1 + p.Y) * cellSize, isReversed: true);
        AddEdge(path, left, p => V(p.Y, p.X) * cellSize, isReversed: true);
        path.Close();
    });

    /// <summary>Returns the curve of an edge with its tab, from (0, 0) to (1, 0).</summary>
    private static Vector2[] MakeEdge(int index, int seed)
    {
        // With steps of these lengths, no tab comes close to the place, width and lean of an earlier one.
        float Spread(double step) => (float)((seed * .377 + (index + 1) * step) % 1);
        float tabPosition = .38f + .24f * Spread(.8191725), tabWidth = .098f + .035f * Spread(.6710436);
        float lean = .09f * (Spread(.5497005) - .5f), tabHeight = .2f + .05f * Spread(.4142136);
        uint hash = (uint)((index + 1) * 0x9E3779B1 + seed * 0x85EBCA6B);
        int side = (hash >> 15 & 1) == 0 ? 1 : -1;
        // The curve runs along the edge, up one side of the tab and down the other.
        return MakeSmoothCurve(
            V(0, 0),
            GetPoint(-.2f, -.014f),
            GetPoint(-tabWidth * .52f, .03f),
            GetPoint(lean - tabWidth, tabHeight * .5f),
            GetPoint(lean * 1.2f - tabWidth * .68f, tabHeight * .88f),
            GetPoint(lean * 1.3f, tabHeight),
            GetPoint(lean * 1.2f + tabWidth * .68f, tabHeight * .88f),
            GetPoint(lean + tabWidth, tabHeight * .5f),
            GetPoint(tabWidth * .52f, .03f),
            GetPoint(.2f, -.014f),
            V(1, 0));

        Vector2 GetPoint(float along, float up) => V(tabPosition + along, up * side);
    }

    /// <summary>
    /// Returns a curve through all points, in the form that <see cref="AddEdge"/> needs: two control points and an end
    /// point for each part.
    /// </summary>
    private static Vector2[] MakeSmoothCurve(params Vector2[] points)
    {
        List<Vector2> curve = [points[0]];
        for (int i = 0; i < points.Length - 1; i++)
        {
            Vector2 start = points[i], end = points[i + 1];
            Vector2 previous = points[Math.Max(0, i - 1)], next = points[Math.Min(points.Length - 1, i + 2)];
            curve.Add(start + (end - previous) / 6);
            curve.Add(end - (next - start) / 6);
            curve.Add(end);
        }
        return [.. curve];
    }

    /// <summary>Adds an edge to the outline. Without a tab, at the rim of the board, the edge is straight.</summary>
    private static void AddEdge(SKPathBuilder path, Vector2[]? edge, Func<Vector2, Vector2> transform, bool isReversed)
    {
        Vector2[] points = [.. (edge ?? [V(0, 0), V(.3f, 0), V(.7f, 0), V(1, 0)]).Select(transform)];
        if (isReversed) Array.Reverse(points);
        for (int i = 1; i < points.Length; i += 3)
            path.CubicTo(ToSkia(points[i]), ToSkia(points[i + 1]), ToSkia(points[i + 2]));

        static SKPoint ToSkia(Vector2 point) => new(point.X, point.Y);
    }
}
