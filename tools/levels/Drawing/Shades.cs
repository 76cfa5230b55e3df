namespace LevelMaker;

/// <summary>
/// Turns a coloured icon into a black and white drawing by filling whole colours. Chooses the colours whose edges show
/// the most of the picture.
/// </summary>
static class Shades
{
    public static Stencil? Draw(Icon icon, int n)
    {
        var cells = Sample(icon, n);
        if (ChooseColours(icon, cells, n) is not { } colours) return null;
        var filled = new bool[icon.Palette.Length];
        foreach (byte colour in cells) filled[colour] |= colour != 0 && (colours >> colour & 1) != 0;
        return Stencil.From([.. icon.Label.Select(k => k != 0 && filled[k])], icon.Label, fromColours: true);
    }

    /// <summary>
    /// Returns one colour for each cell. Places the grid so that each cell covers as little as possible of other
    /// colours.
    /// </summary>
    private static byte[] Sample(Icon icon, int n)
    {
        bool mirrored = icon.Symmetry > 0.955f;
        var (xs, ys) = Crop.Ways(n, icon.Box, mirrored ? icon.Axis : null);
        var crop = new Crop(n, xs[0], ys[0]);
        for (int sweep = 0; sweep < 2; sweep++)
        {
            crop = xs.Select(x => crop with { X = x }).MaxBy(c => MeasurePurity(icon, c));
            crop = ys.Select(y => crop with { Y = y }).MaxBy(c => MeasurePurity(icon, c));
        }
        var weight = WeighColours(icon);
        var cells = new byte[n * n];
        var cover = new float[n * n];
        for (int i = 0; i < cells.Length; i++)
        {
            var under = crop[i];
            int all = Math.Max(1, under.Width * under.Height), outside = all - CountDrawn(icon, under);
            int colour = outside > all - outside ? 0 : Colours(icon).MaxBy(k => icon.Count(k, under) * weight[k]);
            cells[i] = (byte)colour;
            cover[i] = (colour == 0 ? outside : icon.Count(colour, under)) / (float)all;
        }
        if (mirrored)
            for (int i = 0; i < cells.Length; i++)
                if (Stencil.Mirror(i, n) is var other && other > i)
                    cells[i] = cells[other] = cover[i] >= cover[other] ? cells[i] : cells[other];
        return cells;
    }

    private static IEnumerable<int> Colours(Icon icon) => Enumerable.Range(1, icon.Palette.Length - 1);
    private static int CountDrawn(Icon icon, SkiaSharp.SKRectI r) => Colours(icon).Sum(k => icon.Count(k, r));

    private static float MeasurePurity(Icon icon, Crop crop)
    {
        float pure = 0;
        for (int i = 0; i < crop.N * crop.N; i++)
        {
            var under = crop[i];
            int all = Math.Max(1, under.Width * under.Height), most = 0, drawn = 0;
            foreach (int k in Colours(icon))
            {
                int count = icon.Count(k, under);
                drawn += count;
                most = Math.Max(most, count);
            }
            pure += (float)Math.Max(most, all - drawn) / all;
        }
        return pure;
    }

    /// <summary>
    /// Returns a weight for each colour. Small areas of a strong colour, such as eyes, count more than the large areas
    /// around them.
    /// </summary>
    private static float[] WeighColours(Icon icon)
    {
        var area = new int[icon.Palette.Length];
        foreach (byte k in icon.Label) area[k]++;
        float drawn = icon.Label.Length - area[0];
        return [.. icon.Tones.Select((tone, k) => k == 0 ? 1 : 1 + (1 - MathF.Sqrt(area[k] / drawn))
            * Math.Clamp(1.4f * Colours(icon).Where(j => j != k)
                .Sum(j => area[j] / drawn * tone.DistanceTo(icon.Tones[j])), 0, 0.7f))];
    }

    /// <summary>Returns the colours to fill, one bit each; null if none of them fill 25 to 80 % of the board.</summary>
    private static uint? ChooseColours(Icon icon, byte[] cells, int n)
    {
        var edges = MeasureEdges(icon, cells, n);
        int[] used = [.. cells.Distinct().Where(k => k != 0).Select(k => (int)k)];
        (uint Colours, float Shown)? best = null;
        for (int choice = 1; choice < 1 << used.Length; choice++)
        {
            uint colours = 0;
            for (int j = 0; j < used.Length; j++)
                if ((choice >> j & 1) != 0) colours |= 1u << used[j];
            float shown = 0;
            for (int a = 0; a < icon.Palette.Length; a++)
                for (int b = 0; b < a; b++)
                    if ((colours >> a & 1) != (colours >> b & 1)) shown += edges[a, b];
            double full = cells.Count(k => (colours >> k & 1) != 0) / (double)cells.Length;
            if (full is >= 0.25 and <= 0.8 && (best == null || shown > best.Value.Shown)) best = (colours, shown);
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
