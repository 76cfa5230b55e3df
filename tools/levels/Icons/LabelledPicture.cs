using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// A square drawing in which every pixel has a label; label 0 is the outside. Counts the pixels of a label in any
/// rectangle at once, from sums made beforehand.
/// </summary>
class LabelledPicture
{
    public const int Side = 256;
    public readonly byte[] Label;
    public readonly SKRectI Box;
    /// <summary>The share of pixels that equal their mirror image, and the position of the mirror axis.</summary>
    public readonly float Symmetry, Axis;
    private readonly int[][] sums;

    public LabelledPicture(byte[] label, int labelCount, SKRectI box, int mirrorReach)
    {
        Label = label;
        Box = box;
        (Symmetry, Axis) = FindMirror(mirrorReach);
        sums = [.. Enumerable.Range(0, labelCount).Select(SumLabel)];
    }

    private int[] SumLabel(int kind)
    {
        var sum = new int[(Side + 1) * (Side + 1)];
        for (int y = 0; y < Side; y++)
            for (int x = 0, rowSum = 0; x < Side; x++)
            {
                if (Label[y * Side + x] == kind) rowSum++;
                sum[(y + 1) * (Side + 1) + x + 1] = sum[y * (Side + 1) + x + 1] + rowSum;
            }
        return sum;
    }

    private (float Symmetry, float Axis) FindMirror(int reach)
    {
        var best = (Symmetry: 0f, Axis: 0f);
        int middle = Box.Left + Box.Right - 1;  // twice the position, because the axis may lie between two pixels
        for (int doubleAxis = middle - reach; doubleAxis <= middle + reach; doubleAxis++)
        {
            (int samePixels, int allPixels) = (0, 0);
            for (int y = Box.Top; y < Box.Bottom; y += 2)
                for (int x = Box.Left; x < Box.Right; x += 2)
                {
                    int mirrored = doubleAxis - x;
                    allPixels++;
                    if ((uint)mirrored < Side && Label[y * Side + mirrored] == Label[y * Side + x]) samePixels++;
                }
            float symmetry = samePixels / (float)allPixels;
            if (symmetry > best.Symmetry) best = (symmetry, (doubleAxis + 1) / 2f);
        }
        return best;
    }

    public int Count(int kind, SKRectI area)
    {
        int x0 = Math.Clamp(area.Left, 0, Side), x1 = Math.Clamp(area.Right, 0, Side);
        int y0 = Math.Clamp(area.Top, 0, Side), y1 = Math.Clamp(area.Bottom, 0, Side);
        var sum = sums[kind];
        return sum[y1 * (Side + 1) + x1] - sum[y0 * (Side + 1) + x1] - sum[y1 * (Side + 1) + x0]
            + sum[y0 * (Side + 1) + x0];
    }

    public float Share(int kind, SKRectI area) => Count(kind, area) / (float)Math.Max(1, area.Width * area.Height);
}
