using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// A black and white drawing; the player fills what is black. Each pixel is labelled as outside, black, or white inside
/// the figure.
/// </summary>
sealed class Stencil : LabelledPicture
{
    public const byte Outside = 0, Black = 1, White = 2;
    /// <summary>True if the drawing was made from the coloured icon itself, so that the two match exactly.</summary>
    public readonly bool FromColours;
    private readonly List<(byte Kind, int[] Pixels)> spots;

    private Stencil(byte[] label, SKRectI box, bool fromColours) : base(label, 3, box, mirrorReach: 4) =>
        (FromColours, spots) = (fromColours, FindSpots(label));

    /// <summary>Loads the high contrast version that the icon's own artists drew; null if there is none.</summary>
    /// <param name="extraWidth">How many pixels to add around its lines.</param>
    public static Stencil? Load(string name, int extraWidth = 0)
    {
        if (IconSet.Open("fluent-emoji-high-contrast").Render(name, Side) is not { } pixels) return null;
        var isBlack = pixels.Select(p => p.Alpha > 127).ToArray();
        return From(extraWidth > 0 ? Thicken(isBlack, extraWidth) : isBlack);
    }

    /// <summary>
    /// Makes a drawing of black pixels. What they enclose, or what belongs to the figure, becomes white; all the rest
    /// is outside. Null if nothing is drawn.
    /// </summary>
    public static Stencil? From(bool[] isBlack, byte[]? figure = null, bool fromColours = false)
    {
        bool Drawn(int i) => isBlack[i] || figure != null && figure[i] != 0;
        var label = new byte[isBlack.Length];
        var box = new SKRectI(Side, Side, 0, 0);
        for (int i = 0; i < isBlack.Length; i++)
        {
            label[i] = isBlack[i] ? Black : White;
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
    /// Flood fill: calls <paramref name="onReached"/> for all open cells of a square grid that are connected with the
    /// given ones.
    /// </summary>
    public static void Flood(int side, IEnumerable<int> starts, Func<int, bool> isOpen, Action<int> onReached)
    {
        var unvisited = new Stack<int>();
        foreach (int i in starts) Visit(i);
        while (unvisited.TryPop(out int i))
        {
            if (i % side > 0) Visit(i - 1);
            if (i % side < side - 1) Visit(i + 1);
            if (i >= side) Visit(i - side);
            if (i < side * (side - 1)) Visit(i + side);
        }
        void Visit(int i)
        {
            if (!isOpen(i)) return;
            onReached(i);
            unvisited.Push(i);
        }
    }

    private static bool[] Thicken(bool[] isBlack, int extraWidth)
    {
        var neighbourOffsets = (
            from y in Enumerable.Range(-extraWidth, 2 * extraWidth + 1)
            from x in Enumerable.Range(-extraWidth, 2 * extraWidth + 1)
            where x * x + y * y <= extraWidth * extraWidth + 1
            select y * Side + x).ToArray();
        var isThick = (bool[])isBlack.Clone();
        for (int y = extraWidth; y < Side - extraWidth; y++)
            for (int x = extraWidth; x < Side - extraWidth; x++)
            {
                int i = y * Side + x;
                if (!isBlack[i] || isBlack[i - 1] && isBlack[i + 1] && isBlack[i - Side] && isBlack[i + Side]) continue;
                foreach (int offset in neighbourOffsets) isThick[i + offset] = true;
            }
        return isThick;
    }

    /// <summary>Finds all connected areas of black, and of white inside the figure, the smallest first.</summary>
    private static List<(byte, int[])> FindSpots(byte[] label)
    {
        var isVisited = new bool[label.Length];
        List<(byte Kind, int[] Pixels)> spots = [];
        for (int start = 0; start < label.Length; start++)
        {
            if (isVisited[start] || label[start] == Outside) continue;
            byte kind = label[start];
            List<int> pixels = [];
            Flood(Side, [start], i => !isVisited[i] && label[i] == kind, i => { isVisited[i] = true; pixels.Add(i); });
            if (pixels.Count > 20) spots.Add((kind, [.. pixels]));
        }
        return [.. spots.OrderBy(spot => spot.Pixels.Length)];
    }

    /// <summary>
    /// Gives small spots such as eyes, buttons and windows a cell of their own, if they are between a quarter of a cell
    /// and four cells large. Returns the share of such spots that the puzzle shows.
    /// </summary>
    public float KeepSpots(CellGrid grid, bool[] isBlack, bool isMirrored)
    {
        (int keptSpots, int allSpots) = (0, 0);
        HashSet<int> takenCells = [];
        foreach (var (kind, pixels) in spots)
        {
            if (pixels.Length < grid.CellArea * 0.22f) continue;
            if (pixels.Length > grid.CellArea * 4 || allSpots > 14) break;
            var pixelsByCell = CountPixelsByCell(grid, pixels);
            if (pixelsByCell.Count == 0) continue;
            allSpots++;
            bool isBlackSpot = kind == Black;
            var (cell, mostPixels) = pixelsByCell.MaxBy(u => u.Value);
            if (pixelsByCell.Any(entry => isBlack[entry.Key] == isBlackSpot && entry.Value > grid.CellArea * 0.2f))
            {
                keptSpots++;
                takenCells.Add(cell);
                continue;
            }
            if (mostPixels < grid.CellArea * 0.2f || takenCells.Contains(cell)) continue;
            foreach (int shownCell in isMirrored ? new[] { cell, Mirror(cell, grid.N) } : [cell])
            {
                isBlack[shownCell] = isBlackSpot;
                takenCells.Add(shownCell);
            }
            keptSpots++;
        }
        return allSpots == 0 ? 1 : keptSpots / (float)allSpots;
    }

    private static Dictionary<int, int> CountPixelsByCell(CellGrid grid, int[] pixels)
    {
        Dictionary<int, int> pixelsByCell = [];
        foreach (int pixel in pixels)
        {
            int column = (int)((pixel % Side - grid.X.Start) * grid.N / grid.X.Size);
            int row = (int)((pixel / Side - grid.Y.Start) * grid.N / grid.Y.Size);
            if (column < 0 || row < 0 || column >= grid.N || row >= grid.N) continue;
            int cell = row * grid.N + column;
            pixelsByCell[cell] = pixelsByCell.GetValueOrDefault(cell) + 1;
        }
        return pixelsByCell;
    }

    public static int Mirror(int cell, int n) => cell / n * n + n - 1 - cell % n;
}
