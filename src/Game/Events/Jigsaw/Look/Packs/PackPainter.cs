namespace Zimoweave;

/// <summary>
/// Draws packs and other icons of the jigsaw in a square of 320 units. There are three kinds of packs: a plain one of
/// paper, a red one, and one with a heart.
/// </summary>
public static class PackPainter
{
    private sealed record PackColours(Color Foil, Color Seal, Color Emblem);

    private static readonly Color gold = new(0xFFFFC846), pink = new(0xFFFF6F91);

    private static PackColours GetColours(Consumable kind) => kind switch
    {
        Consumable.jigsaw_pack_rare => new(new(0xFFF4524F), new(0xFFFF8A7A), gold),
        Consumable.jigsaw_pack_epic => new(new(0xFF8A63F0), gold, pink),
        _ => new(new(0xFFEDC694), new(0xFFF9E2BE), new(0xFF2FB3AE)),
    };

    public static void Draw(ClayPen c, Consumable kind)
    {
        c.Blur(Oval(160, 304, 104, 9), 7, Light.Noon.Shade.Fade(.35f));
        DrawBody(c, kind);
        DrawStrip(c, kind);
    }

    /// <summary>Draws a pack without the strip that is torn off.</summary>
    public static void DrawBody(ClayPen c, Consumable kind)
    {
        var colours = GetColours(kind);
        var pouch = Build(p =>
        {
            p.MoveTo(52, 60);
            p.LineTo(268, 60);
            p.CubicTo(280, 130, 280, 210, 268, 282);
            p.LineTo(52, 282);
            p.CubicTo(40, 210, 40, 130, 52, 60);
            p.Close();
        });
        c.Shape(pouch, colours.Foil, 20);
        c.DrawInside(pouch, () =>
        {
            DrawGleam(70, width: 26, opacity: .34f);
            DrawGleam(108, width: 9, opacity: .28f);
            DrawGleam(246, width: 12, opacity: .16f);
        });
        DrawSeal(c, 276, 30, colours.Seal, isUp: false);
        if (kind == Consumable.jigsaw_pack_epic) DrawHeart(c, colours);
        else c.Shape(MakePieceOutline(V(160, 172), 104), colours.Emblem, 15);

        void DrawGleam(float x, float width, float opacity) =>
            c.Flat(Polygon(1, V(x + 26, 40), V(x + 26 + width, 40), V(x - 20 + width, 300), V(x - 20, 300)),
                SKColors.White.Fade(opacity));
    }

    /// <summary>Draws the strip that is torn off.</summary>
    public static void DrawStrip(ClayPen c, Consumable kind) => DrawSeal(c, 34, 32, GetColours(kind).Seal, isUp: true);

    private static void DrawHeart(ClayPen c, PackColours colours)
    {
        c.Shape(Heart(74).Moved(160, 170), gold, 14);
        c.Shape(Heart(60).Moved(160, 170), colours.Emblem, 16);
        c.HeartOfCells(V(160, 168), 15, Palette.Cream, flat: true);
    }

    /// <summary>Draws the pressed edge of a pack, which has teeth on its outer side.</summary>
    private static void DrawSeal(ClayPen c, float top, float height, Color colour, bool isUp)
    {
        const int Teeth = 15;
        const float Left = 42, Width = 236, Step = Width / Teeth;
        float straightY = isUp ? top + height : top;
        float jaggedY = isUp ? top : top + height;
        float toothHeight = isUp ? -9 : 9;
        Vector2[] jaggedEdge = [.. Enumerable.Range(0, Teeth * 2 + 1).Select(i =>
            V(Left + i * Step / 2, i % 2 == 0 ? jaggedY : jaggedY + toothHeight))];
        var band = Polygon(2, [V(Left, straightY), .. jaggedEdge, V(Left + Width, straightY)]);
        c.Shape(band, colour, 8);
        for (int i = 1; i < 4; i++)
        {
            float y = top + height * i / 4;
            c.Line(V(Left + 8, y), V(Left + Width - 8, y), 2.5f, colour.Darker().Fade(.45f));
        }
    }

    /// <summary>Returns the outline of a piece with two tabs and two hollows.</summary>
    private static SKPath MakePieceOutline(Vector2 middle, float size)
    {
        float half = size / 2, tabRadius = size * .19f;
        float tabDistance = size * .6f, hollowDistance = tabDistance * .66f;
        var body = RoundRect(middle.X - half, middle.Y - half, size, size, size * .1f);
        return Union([body, Disc(middle - V(0, tabDistance), tabRadius), Disc(middle + V(tabDistance, 0), tabRadius)])
            .Without(Disc(middle + V(0, hollowDistance), tabRadius))
            .Without(Disc(middle - V(hollowDistance, 0), tabRadius));
    }

    /// <summary>Draws a joker: a piece that fits everywhere, with Zimo's heart on it.</summary>
    public static void DrawJoker(ClayPen c)
    {
        c.Blur(Oval(160, 306, 70, 9), 8, Light.Noon.Shade.Fade(.35f));
        var middle = V(160, 154);
        var piece = Union([RoundRect(72, 66, 176, 176, 26),
            .. Enumerable.Range(0, 4).Select(i => Disc(middle + OvalPoint(i / 4f, 108, 108), 36))]);
        c.Shape(piece.Moved(0, 16), new(0xFFD98A22), 10);
        c.Shape(piece, gold, 18);
        c.Shape(piece.Scaled(.89f), new(0xFF8E6CF0), 18);
        c.HeartOfCells(middle, 27, Palette.Cream);
    }

    /// <summary>Draws the icon of the barter corner: a stall with a pack on its counter.</summary>
    public static void DrawStall(ClayPen c)
    {
        c.Blur(Oval(160, 300, 130, 12), 8, Light.Noon.Shade.Fade(.35f));
        foreach (int x in (int[])[42, 258]) c.Shape(RoundRect(x, 90, 20, 200, 6), new(0xFFB8713F), 7);
        c.Shape(RoundRect(34, 206, 252, 90, 16), new(0xFFE9A35B), 14);
        c.Canvas.Save();
        c.Canvas.Translate(92, 74);
        c.Canvas.Scale(.43f);
        DrawBody(c, Consumable.jigsaw_pack_epic);
        DrawStrip(c, Consumable.jigsaw_pack_epic);
        c.Canvas.Restore();
        c.Shape(RoundRect(24, 198, 272, 26, 10), new(0xFFF3BC7C), 8);
        c.Awning(14, 26, 292, 62, new(0xFFF2625F), Palette.Cream);
    }

    /// <summary>Draws the icon for duplicates: two pieces that are alike.</summary>
    public static void DrawDuplicates(ClayPen c)
    {
        c.Shape(MakePieceOutline(V(186, 128), 148), new(0xFF4FC3D9), 16);
        var front = MakePieceOutline(V(126, 194), 148);
        c.Blur(front.Moved(4, 10), 8, Light.Noon.Shade.Fade(.5f));
        c.Shape(front, new(0xFF7ADCEB), 16);
    }
}
