using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// A drawing in black and white: what is black will be filled. Its labels are outside, black, and white inside.
/// </summary>
sealed class Stencil : Areas
{
    public const byte Outside = 0, Black = 1, White = 2;
    /// <summary>Made from the coloured drawing itself, so both lie exactly on each other.</summary>
    public readonly bool FromColours;
    private readonly List<(byte Kind, int[] Pixels)> spots;

    private Stencil(byte[] label, SKRectI box, bool fromColours) : base(label, 3, box, mirrorReach: 4) =>
        (FromColours, spots) = (fromColours, FindSpots(label));

    /// <summary>The bold drawing that the icons' own artists made, its lines thickened by some pixels.</summary>
    public static Stencil? Load(string name, int thicker = 0)
    {
        if (IconSet.Open("fluent-emoji-high-contrast").Render(name, Side) is not { } pixels) return null;
        var black = pixels.Select(p => p.Alpha > 127).ToArray();
        return From(thicker > 0 ? Thicken(black, thicker) : black);
    }

    /// <summary>Takes black pixels as lines; white is what they enclose, or what belongs to the figure.</summary>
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

    /// <summary>Spreads from some cells of a square grid over all that are open.</summary>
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

    /// <summary>Each patch of black, or of white inside, the small ones first.</summary>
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
    /// Eyes, buttons, windows: a spot of a quarter of a cell to four cells gets a cell of its own. Gives the share of
    /// spots kept.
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
