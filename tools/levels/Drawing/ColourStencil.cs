namespace LevelMaker;

/// <summary>
/// Turns a coloured icon into a black and white drawing by filling whole colours. Chooses the colours whose edges show
/// the most of the picture.
/// </summary>
static class ColourStencil
{
    public static Stencil? Draw(Icon icon, int n)
    {
        var cells = SampleColours(icon, n);
        if (ChooseColours(icon, cells, n) is not { } colours) return null;
        var isFilled = new bool[icon.Palette.Length];
        foreach (byte colour in cells) isFilled[colour] |= colour != 0 && (colours >> colour & 1) != 0;
        return Stencil.From([.. icon.Label.Select(k => k != 0 && isFilled[k])], icon.Label, fromColours: true);
    }

    /// <summary>
    /// Returns one colour for each cell. Places the grid so that each cell covers as little as possible of other
    /// colours.
    /// </summary>
    private static byte[] SampleColours(Icon icon, int n)
    {
        bool isMirrored = icon.Symmetry > 0.955f;
        var (horizontalSpans, verticalSpans) = CellGrid.ListPlacements(n, icon.Box, isMirrored ? icon.Axis : null);
        var grid = new CellGrid(n, horizontalSpans[0], verticalSpans[0]);
        for (int pass = 0; pass < 2; pass++)
        {
            grid = horizontalSpans.Select(x => grid with { X = x }).MaxBy(c => MeasurePurity(icon, c));
            grid = verticalSpans.Select(y => grid with { Y = y }).MaxBy(c => MeasurePurity(icon, c));
        }
        var weights = WeighColours(icon);
        var cells = new byte[n * n];
        var coverage = new float[n * n];
        for (int i = 0; i < cells.Length; i++)
        {
            var area = grid[i];
            int allPixels = Math.Max(1, area.Width * area.Height), outsidePixels = allPixels - CountDrawn(icon, area);
            int colour = outsidePixels > allPixels - outsidePixels ? 0
                : ListColours(icon).MaxBy(k => icon.Count(k, area) * weights[k]);
            cells[i] = (byte)colour;
            coverage[i] = (colour == 0 ? outsidePixels : icon.Count(colour, area)) / (float)allPixels;
        }
        if (isMirrored)
            for (int i = 0; i < cells.Length; i++)
                if (Stencil.Mirror(i, n) is var other && other > i)
                    cells[i] = cells[other] = coverage[i] >= coverage[other] ? cells[i] : cells[other];
        return cells;
    }

    private static IEnumerable<int> ListColours(Icon icon) => Enumerable.Range(1, icon.Palette.Length - 1);
    private static int CountDrawn(Icon icon, SkiaSharp.SKRectI r) => ListColours(icon).Sum(k => icon.Count(k, r));

    private static float MeasurePurity(Icon icon, CellGrid grid)
    {
        float purity = 0;
        for (int i = 0; i < grid.N * grid.N; i++)
        {
            var area = grid[i];
            int allPixels = Math.Max(1, area.Width * area.Height), mostFrequent = 0, drawnPixels = 0;
            foreach (int k in ListColours(icon))
            {
                int count = icon.Count(k, area);
                drawnPixels += count;
                mostFrequent = Math.Max(mostFrequent, count);
            }
            purity += (float)Math.Max(mostFrequent, allPixels - drawnPixels) / allPixels;
        }
        return purity;
    }

    /// <summary>
    /// Returns a weight for each colour. Small areas of a strong colour, such as eyes, count more than the large areas
    /// around them.
    /// </summary>
    private static float[] WeighColours(Icon icon)
    {
        var pixelCounts = new int[icon.Palette.Length];
        foreach (byte k in icon.Label) pixelCounts[k]++;
        float drawnPixels = icon.Label.Length - pixelCounts[0];
        return [.. icon.Tones.Select((tone, k) => k == 0 ? 1 : 1 + (1 - MathF.Sqrt(pixelCounts[k] / drawnPixels))
            * Math.Clamp(1.4f * ListColours(icon).Where(j => j != k)
                .Sum(j => pixelCounts[j] / drawnPixels * tone.DistanceTo(icon.Tones[j])), 0, 0.7f))];
    }

    /// <summary>Returns the colours to fill, one bit each; null if none of them fill 25 to 80 % of the board.</summary>
    private static uint? ChooseColours(Icon icon, byte[] cells, int n)
    {
        var edges = MeasureEdges(icon, cells, n);
        int[] usedColours = [.. cells.Distinct().Where(k => k != 0).Select(k => (int)k)];
        (uint Colours, float Shown)? best = null;
        for (int choice = 1; choice < 1 << usedColours.Length; choice++)
        {
            uint colours = 0;
            for (int j = 0; j < usedColours.Length; j++)
                if ((choice >> j & 1) != 0) colours |= 1u << usedColours[j];
            float shownEdges = 0;
            for (int a = 0; a < icon.Palette.Length; a++)
                for (int b = 0; b < a; b++)
                    if ((colours >> a & 1) != (colours >> b & 1)) shownEdges += edges[a, b];
            double fullness = cells.Count(k => (colours >> k & 1) != 0) / (double)cells.Length;
            if (fullness is < 0.25 or > 0.8) continue;
            if (best == null || shownEdges > best.Value.Shown) best = (colours, shownEdges);
        }
        return best?.Colours;
    }

    /// <summary>Returns how long the edge between each two colours is, weighted by their contrast.</summary>
    private static float[,] MeasureEdges(Icon icon, byte[] cells, int n)
    {
        var edges = new float[icon.Palette.Length, icon.Palette.Length];
        for (int i = 0; i < n * n; i++)
        {
            Meet(cells[i], i % n + 1 < n ? cells[i + 1] : 0);
            Meet(cells[i], i / n + 1 < n ? cells[i + n] : 0);
            if (i % n == 0) Meet(cells[i], 0);
            if (i / n == 0) Meet(cells[i], 0);
        }
        return edges;

        void Meet(int a, int b)
        {
            if (a == b) return;
            float contrast = a == 0 || b == 0 ? 0.45f : Math.Min(0.6f, icon.Tones[a].DistanceTo(icon.Tones[b]));
            edges[a, b] += contrast;
            edges[b, a] += contrast;
        }
    }
}
