using SkiaSharp;

namespace LevelMaker;

/// <summary>Start and length, in pixels, of a grid along one side of a drawing.</summary>
readonly record struct GridSpan(float Start, float Size);

/// <summary>A grid of N × N cells laid over a drawing.</summary>
readonly record struct CellGrid(int N, GridSpan X, GridSpan Y)
{
    /// <summary>The pixels under a cell.</summary>
    public SKRectI this[int cell] =>
        new(Edge(X, cell % N), Edge(Y, cell / N), Edge(X, cell % N + 1), Edge(Y, cell / N + 1));
    private int Edge(GridSpan span, int i) => (int)(span.Start + span.Size * i / N + 0.5f);
    public float CellArea => X.Size * Y.Size / N / N;

    /// <summary>
    /// Returns positions and sizes to try for the grid. They differ by part of a cell, so that in some of them the
    /// edges of the drawing meet grid lines. The drawing is stretched by a quarter at most, unless it has to fill the
    /// whole board.
    /// </summary>
    public static (List<GridSpan> X, List<GridSpan> Y) ListPlacements(int n, SKRectI box, float? axis,
        bool fillsBoard = false)
    {
        (float width, float height) = (box.Width, box.Height);
        float Cover(float length, float other) =>
            fillsBoard || length >= other * 0.78f ? n : MathF.Max(n - 4, MathF.Round(n * length / other * 1.2f));
        return (ListPlacements(n, Cover(width, height), width, box.Left, axis),
            ListPlacements(n, Cover(height, width), height, box.Top, null));
    }

    private static List<GridSpan> ListPlacements(int n, float coveredCells, float length, float start, float? axis)
    {
        List<GridSpan> spans = [];
        float middle = axis ?? start + length / 2;
        foreach (float margin in new[] { 0, 0.12f, -0.12f, 0.24f, -0.24f, 0.36f, 0.5f, 0.65f })
        {
            float cell = length / (coveredCells + margin), size = cell * n, slack = Math.Abs(margin) / 2 + 0.1f;
            if (axis != null)
            {
                spans.Add(new(middle - size / 2, size));
                continue;
            }
            float halfCell = ((int)coveredCells - n) % 2 != 0 ? cell / 2 : 0;
            foreach (float shift in new[] { 0, -0.34f, 0.34f, -0.67f, 0.67f, -1, 1 })
                spans.Add(new(middle - size / 2 + shift * slack * cell + halfCell, size));
        }
        return spans;
    }
}
