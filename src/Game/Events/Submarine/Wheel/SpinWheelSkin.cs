/*
 * Paints the wheel in layers: the rim's disc, the fields, a dot at each edge between them, and a
 * hub with a star over the fields' tips. Load chooses the index into skinVariants that the
 * constructor takes. SubmarineWheel lays its packages over the fields, so both have to count them
 * from the top.
 */
namespace Zimoweave;

/// <summary>
/// The picture of a wheel with eight fields. The higher the tower, the finer its wheel; the last wheel is golden.
/// </summary>
public sealed class SpinWheelSkin : ClayPicture
{
    public const int FieldCount = 8;
    /// <summary>
    /// Load gives skin 0 to tower 0 and then one skin to two towers each: 1 and 2 get 1, 5 and 6
    /// get 3. The last tower, or a number outside 0 to 6, gets this one.
    /// </summary>
    private const int GoldSkin = 4;

    private static readonly (Color Rim, Color EvenField, Color OddField)[] skinVariants =
    [
        (new(0xFFE9A35B), new(0xFFFFE9C4), new(0xFF9CDDF2)), (Palette.Leaf, new(0xFFFFF6D8), new(0xFFA9E8B4)),
        (Palette.Sea, new(0xFFFFFFFF), new(0xFFA9CDFF)), (Palette.Grape, new(0xFFFFF3D9), new(0xFFCDB9FF)),
        (new(0xFFFFB52E), new(0xFFFFF8DC), new(0xFFFFD873)),
    ];

    private readonly int skin;

    public SpinWheelSkin(int skin, float size)
    {
        this.skin = skin;
        Size = size;
    }

    /// <summary>Returns the look of a tower's wheel.</summary>
    public static int Load(int tower, bool isLast) => !isLast && tower is >= 0 and < 7 ? (tower + 1) / 2 : GoldSkin;

    protected override object? PaintKey => skin;
    protected override void Paint(ClayPen clay)
    {
        var (rim, evenField, oddField) = skinVariants[skin];
        var middle = ActualSize / 2;
        float radius = ActualSize.X / 2;
        clay.Shape(Disc(middle, radius), rim, radius * .12f);
        for (int i = 0; i < FieldCount; i++)
        {
            using var field = MakeFieldOutline(middle, radius * .88f, i);
            clay.Flat(field, i % 2 == 0 ? evenField : oddField);
        }
        // No quarter turn is subtracted here: it equals two whole fields, so the dots fall on the
        // edges anyway.
        for (int i = 0; i < FieldCount; i++)
            clay.Dot(middle + OvalPoint((i + .5f) / FieldCount, radius, radius) * .94f, radius * .035f, Palette.Paper);
        clay.Shape(Disc(middle, radius * .17f), rim, radius * .05f);
        clay.Icon("star", middle.X, middle.Y + radius * .1f, radius * .22f, shadow: 0);
    }

    private static SKPath MakeFieldOutline(Vector2 middle, float radius, int number) => Build(path =>
    {
        const int Steps = 8;
        var points = new SKPoint[Steps + 2];
        points[0] = new(middle.X, middle.Y);
        for (int i = 0; i <= Steps; i++)
        {
            // Field 0 runs from -.3125 to -.1875 of a turn, so its middle is at -.25, the top.
            float turn = (number - .5f + (float)i / Steps) / FieldCount - .25f;
            var point = middle + OvalPoint(turn, radius, radius);
            points[i + 1] = new(point.X, point.Y);
        }
        path.AddPoly(points, true);
    });
}
