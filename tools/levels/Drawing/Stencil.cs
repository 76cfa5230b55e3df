using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// A black and white drawing; the player fills what is black. Each pixel is labelled as outside, black, or white inside
/// the figure.
/// </summary>
sealed class Stencil : Areas
{
    public const byte Outside = 0, Black = 1, White = 2;
    /// <summary>True if the drawing was made from the coloured icon itself, so that the two match exactly.</summary>
    public readonly bool FromColours;
    private readonly List<(byte Kind, int[] Pixels)> spots;

    private Stencil(byte[] label, SKRectI box, bool fromColours) : base(label, 3, box, mirrorReach: 4) =>
        (FromColours, spots) = (fromColours, FindSpots(label));

    /// <summary>Loads the high contrast version that the icon's own artists drew; null if there is none.</summary>
    /// <param name="thicker">How many pixels to add around its lines.</param>
    public static Stencil? Load(string name, int thicker = 0)
    {
        if (IconSet.Open("fluent-emoji-high-contrast").Render(name, Side) is not { } pixels) return null;
        var black = pixels.Select(p => p.Alpha > 127).ToArray();
        return From(thicker > 0 ? Thicken(black, thicker) : black);
    }

    /// <summary>
    /// Makes a drawing of black pixels. What they enclose, or what belongs to the figure, becomes white; all the rest
    /// is outside. Null if nothing is drawn.
    /// </summary>
    public static Stencil? From(bool[] black, byte[]? figure = null, bool fromColours = false)
    {
        bool Drawn(int i) => black[i] || figure != null && figure[i] != 0;
        var label = new byte[black.Length];
        var box = new SKRectI(Side, Side, 0, 0);
        for (int i = 0; i < black.Length; i++)
        {
            label[i] = black[i] ? Black : White;
            if (!Drawn(i)) continue;
            (int x, int y) = (i % Side, i / Side);
            box = new(Math.Min(box.Left, x), Math.Min(box.Top, y), Math.Max(box.Right, x + 1),
                Math.Max(box.Bottom, y + 1));
        }
        if (box.Right == 0) return null;

        var border = Enumerable.Range(0, Side)
            .SelectMany(i => new[] { i, (Side - 1) * Side + i, i * Side, i * Side + Side - 1 });
        Flood(Side, border, i => label[i] == White && !Drawn(i), i => label[i] = Outside);
        return new Stencil(label, box, fromColours);
    }

    /// <summary>
    /// Flood fill: calls <paramref name="take"/> for all open cells of a square grid that are connected with the given
    /// ones.
    /// </summary>
    public static void Flood(int side, IEnumerable<int> from, Func<int, bool> isOpen, Action<int> take)
    {
        var todo = new Stack<int>();
        foreach (int i in from) Visit(i);
        while (todo.TryPop(out int i))
        {
            if (i % side > 0) Visit(i - 1);
            if (i % side < side - 1) Visit(i + 1);
            if (i >= side) Visit(i - side);
            if (i < side * (side - 1)) Visit(i + side);
        }
        void Visit(int i)
        {
            if (!isOpen(i)) return;
            take(i);
            todo.Push(i);
        }
    }

    private static bool[] Thicken(bool[] black, int reach)
    {
        var near = (from y in Enumerable.Range(-reach, 2 * reach + 1)
                    from x in Enumerable.Range(-reach, 2 * reach + 1)
                    where x * x + y * y <= reach * reach + 1
                    select y * Side + x).ToArray();
        var thick = (bool[])black.Clone();
        for (int y = reach; y < Side - reach; y++)
            for (int x = reach; x < Side - reach; x++)
            {
                int i = y * Side + x;
                if (!black[i] || black[i - 1] && black[i + 1] && black[i - Side] && black[i + Side]) continue;
                foreach (int d in near) thick[i + d] = true;
            }
        return thick;
    }

    /// <summary>Finds all connected areas of black, and of white inside the figure, the smallest first.</summary>
    private static List<(byte, int[])> FindSpots(byte[] label)
    {
        var seen = new bool[label.Length];
        List<(byte Kind, int[] Pixels)> all = [];
        for (int start = 0; start < label.Length; start++)
        {
            if (seen[start] || label[start] == Outside) continue;
            byte kind = label[start];
            List<int> pixels = [];
            Flood(Side, [start], i => !seen[i] && label[i] == kind, i => { seen[i] = true; pixels.Add(i); });
            if (pixels.Count > 20) all.Add((kind, [.. pixels]));
        }
        return [.. all.OrderBy(spot => spot.Pixels.Length)];
    }

    /// <summary>
    /// Gives small spots such as eyes, buttons and windows a cell of their own, if they are between a quarter of a cell
    /// and four cells large. Returns the share of such spots that the puzzle shows.
    /// </summary>
    public float KeepSpots(Crop crop, bool[] black, bool mirrored)
    {
        (int kept, int all) = (0, 0);
        HashSet<int> taken = [];
        foreach (var (kind, pixels) in spots)
        {
            if (pixels.Length < crop.CellArea * 0.22f) continue;
            if (pixels.Length > crop.CellArea * 4 || all > 14) break;
            var under = CellsUnder(crop, pixels);
            if (under.Count == 0) continue;
            all++;
            bool wanted = kind == Black;
            var (cell, most) = under.MaxBy(u => u.Value);
            if (under.Any(u => black[u.Key] == wanted && u.Value > crop.CellArea * 0.2f))
                { kept++; taken.Add(cell); continue; }
            if (most < crop.CellArea * 0.2f || taken.Contains(cell)) continue;
            foreach (int each in mirrored ? new[] { cell, Mirror(cell, crop.N) } : [cell])
            {
                black[each] = wanted;
                taken.Add(each);
            }
            kept++;
        }
        return all == 0 ? 1 : kept / (float)all;
    }

    private static Dictionary<int, int> CellsUnder(Crop crop, int[] pixels)
    {
        Dictionary<int, int> under = [];
        foreach (int pixel in pixels)
        {
            int column = (int)((pixel % Side - crop.X.At) * crop.N / crop.X.Size);
            int row = (int)((pixel / Side - crop.Y.At) * crop.N / crop.Y.Size);
            if (column < 0 || row < 0 || column >= crop.N || row >= crop.N) continue;
            int cell = row * crop.N + column;
            under[cell] = under.GetValueOrDefault(cell) + 1;
        }
        return under;
    }

    public static int Mirror(int cell, int n) => cell / n * n + n - 1 - cell % n;
}
