using SkiaSharp;

namespace LevelMaker;

/// <summary>Start and length, in pixels, of a grid along one side of a drawing.</summary>
readonly record struct Span(float At, float Size);

/// <summary>A grid of N × N cells laid over a drawing.</summary>
readonly record struct Crop(int N, Span X, Span Y)
{
    /// <summary>The pixels under a cell.</summary>
    public SKRectI this[int cell] =>
        new(Edge(X, cell % N), Edge(Y, cell / N), Edge(X, cell % N + 1), Edge(Y, cell / N + 1));
    private int Edge(Span span, int i) => (int)(span.At + span.Size * i / N + 0.5f);
    public float CellArea => X.Size * Y.Size / N / N;

    /// <summary>
    /// Returns positions and sizes to try for the grid. They differ by part of a cell, so that in some of them the
    /// edges of the drawing meet grid lines. The drawing is stretched by a quarter at most, unless it has to fill the
    /// whole board.
    /// </summary>
    public static (List<Span> X, List<Span> Y) Ways(int n, SKRectI box, float? axis, bool fill = false)
    {
        (float width, float height) = (box.Width, box.Height);
        float Cover(float mine, float other) =>
            fill || mine >= other * 0.78f ? n : MathF.Max(n - 4, MathF.Round(n * mine / other * 1.2f));
        return (Ways(n, Cover(width, height), width, box.Left, axis),
            Ways(n, Cover(height, width), height, box.Top, null));
    }

    private static List<Span> Ways(int n, float covered, float length, float start, float? axis)
    {
        List<Span> all = [];
        float middle = axis ?? start + length / 2;
        foreach (float more in new[] { 0, 0.12f, -0.12f, 0.24f, -0.24f, 0.36f, 0.5f, 0.65f })
        {
            float cell = length / (covered + more), size = cell * n, slack = Math.Abs(more) / 2 + 0.1f;
            if (axis != null)
            {
                all.Add(new(middle - size / 2, size));
                continue;
            }
            float half = ((int)covered - n) % 2 != 0 ? cell / 2 : 0;
            foreach (float shift in new[] { 0, -0.34f, 0.34f, -0.67f, 0.67f, -1, 1 })
                all.Add(new(middle - size / 2 + shift * slack * cell + half, size));
        }
        return all;
    }
}
