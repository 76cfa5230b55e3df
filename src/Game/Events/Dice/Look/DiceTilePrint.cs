namespace Zimoweave;

/// <summary>The colours of a tile and what is printed on it: an icon and a number.</summary>
internal static class DiceTilePrint
{
    private const float PlateHeight = 60;
    private static readonly Color ink = new(0xFF40306E);

    public static Color Colour(this DiceTileKind kind) => kind switch
    {
        DiceTileKind.Start => new(0xFFFFC845),
        DiceTileKind.Gift => new(0xFFFF8DA6),
        DiceTileKind.Bank => new(0xFF58CFA0),
        _ => new(0xFFAECBFF),
    };

    public static Color Edge(this DiceTileKind kind) => kind switch
    {
        DiceTileKind.Start => new(0xFFD98A28),
        DiceTileKind.Gift => new(0xFFC9506F),
        DiceTileKind.Bank => new(0xFF2F9677),
        _ => new(0xFF7389CF),
    };

    private static string? IconOf(DiceTileKind kind) => kind switch
    {
        DiceTileKind.Start => "chequered-flag",
        DiceTileKind.Gift => "wrapped-gift",
        DiceTileKind.Bank => "bank",
        _ => null,
    };

    /// <summary>Draws the tile's icon and the plate with the number. (0, 0) is the tile's middle.</summary>
    /// <param name="number">0 for no number. The icon is then larger.</param>
    public static void Draw(ClayPen c, DiceTileKind kind, int number)
    {
        var icon = IconOf(kind);
        if (number <= 0)
        {
            if (icon != null) c.Icon(icon, 0, 50, 116, shadow: 0);
            return;
        }
        if (icon != null) c.Icon(icon, 0, 12, 88, shadow: 0);
        const float bottom = DiceTile.FullHeight / 2 - 10, middle = bottom - PlateHeight / 2;
        c.Flat(RoundRect(12 - DiceTile.FullWidth / 2, bottom - PlateHeight, DiceTile.FullWidth - 24, PlateHeight, 20),
            SKColors.White.Fade(.92f));
        DrawGem(c, -34, middle, 42);
        using var font = new SKFont(App.Current.Assets.Font("Baloo2-800"), 62);
        var digits = font.GetTextPath(number.ToString(), new SKPoint());
        c.Flat(digits.Moved(28 - digits.Bounds.MidX, middle - digits.Bounds.MidY), ink);
    }

    /// <summary>Draws a gem. Gems are the points of this game.</summary>
    public static void DrawGem(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        c.Flat(Polygon(8, V(-30, -42), V(30, -42), V(54, -12), V(0, 50), V(-54, -12)), new(0xFF2E9BE8));
        c.Flat(Polygon(3, V(-30, -40), V(30, -40), V(50, -12), V(-50, -12)), new(0xFF8BDCFF));
        c.Flat(Polygon(2, V(-20, -12), V(20, -12), V(0, 42)), new(0xFF5BBEFA));
        c.Flat(Polygon(2, V(-26, -38), V(-2, -38), V(-18, -14), V(-44, -14)), SKColors.White.Fade(.8f));
    });
}
