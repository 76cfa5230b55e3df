namespace Zimoweave;

/// <summary>Draws the things in the story of the beach: a heart of cells in two halves, bottles, and a boat.</summary>
public static class BeachStoryThings
{
    private const int HeartColumns = 8;
    /// <summary>The width of a column, and the height of a row. The whole heart is 100 units wide.</summary>
    private const float CellSize = 100f / HeartColumns;
    /// <summary>The space between two cells.</summary>
    private const float CellGap = 1.5f;
    /// <summary>How far cells reach over each other in the outline, so that they join into one shape.</summary>
    private const float CellOverlap = .1f;
    private static readonly string[] heartRows =
        [" ##  ## ", "########", "########", " ###### ", "  ####  ", "   ##   "];
    /// <summary>How many cells of each row belong to the left half.</summary>
    private static readonly int[] leftHalfCells = [4, 5, 3, 4, 5, 4];
    private static readonly Color ruby = new(0xFFFF5C7C), red = new(0xFFFF6F6B);

    public enum HeartHalf { Left, Right, Both }

    /// <summary>Draws the heart, or one half of it, around (x, y). The whole heart is eight cells wide.</summary>
    public static void HeartOfCells(this ClayPen c, float x, float y, float size, HeartHalf half) =>
        c.DrawAt(x, y, size, () =>
        {
            const float side = CellSize - CellGap;
            foreach (var corner in GetHeartCells(half))
                c.Shape(RoundRect(corner.X + CellGap / 2, corner.Y + CellGap / 2, side, side, 3), ruby, 2.6f);
        });

    /// <summary>Draws the outline of a half that is missing.</summary>
    public static void EmptyHeart(this ClayPen c, float x, float y, float size, HeartHalf half) =>
        c.DrawAt(x, y, size, () =>
        {
            const float side = CellSize + 2 * CellOverlap;
            var cells = GetHeartCells(half).Select(corner =>
                RoundRect(corner.X - CellOverlap, corner.Y - CellOverlap, side, side));
            c.Dashes(Union(cells), 1.7f, ruby.Fade(.8f), 3.2f, 3.6f);
        });

    /// <summary>Returns the upper left corners of the cells.</summary>
    private static IEnumerable<Vector2> GetHeartCells(HeartHalf half)
    {
        for (int row = 0; row < heartRows.Length; row++)
            for (int column = 0; column < HeartColumns; column++)
            {
                if (heartRows[row][column] == ' ') continue;
                var halfOfCell = column < leftHalfCells[row] ? HeartHalf.Left : HeartHalf.Right;
                if (half == HeartHalf.Both || half == halfOfCell)
                    yield return V((column - HeartColumns / 2f) * CellSize, (row - heartRows.Length / 2f) * CellSize);
            }
    }

    /// <summary>Draws a bottle on its side, with its neck to the right and a letter inside.</summary>
    public static void Bottle(this ClayPen c, float x, float y, float size, float angle, Color glow) =>
        c.DrawAt(x, y, size, () =>
        {
            c.Canvas.RotateRadians(angle);
            Color glass = new(0xFFA9F0DC);
            var neck = Polygon(7, V(0, -16), V(30, -7), V(30, 7), V(0, 16));
            var body = Union([RoundRect(-50, -17, 66, 34, 15), neck]);
            c.Blur(Oval(-16, 0, 52, 34), 13, glow.Fade(.85f));
            c.Shape(RoundRect(26, -7.5f, 15, 15, 4), new(0xFFC98B5A), 4);
            c.Flat(body, glass.Fade(.55f));
            c.Shape(RoundRect(-40, -9, 42, 18, 6), new(0xFFFFE7B5), 5);
            c.Shape(RoundRect(-23, -10, 7, 20, 2), ruby, 2);
            c.Line(body, 2.6f, glass.Lighter());
            c.Line(V(-38, -11), V(2, -11), 4, SKColors.White.Fade(.85f));
            c.Shape(RoundRect(20, -9, 8, 18, 3.5f), glass.Darker(), 3);
        });

    /// <summary>Draws the boat: a toy bucket under a parasol, with room for four.</summary>
    /// <param name="crew">Draws the crew, which stands behind the rim of the bucket.</param>
    public static void BucketBoat(this ClayPen c, float x, float y, float size, Action crew) =>
        c.DrawAt(x, y, size, () =>
        {
            Color blue = new(0xFF4E9BFF), sun = new(0xFFFFC94D);
            SKPath bucket = Polygon(9, V(-50, -40), V(50, -40), V(38, 12), V(-38, 12)),
                rim = RoundRect(-54, -46, 108, 11, 5.5f);
            c.Parasol(3, -36, 92, red);
            crew();
            c.Shape(bucket, blue, 12);
            c.DrawInside(bucket, () => c.Shape(RoundRect(-60, -24, 120, 13), sun, 4));
            c.Shape(rim, blue.Lighter(), 4);
        });
}
