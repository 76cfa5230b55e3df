namespace Zimoweave;

/// <summary>
/// The background that belongs to a booster: a garden bed for the shovel, the night sky for the rocket, a half-painted
/// wall for the paint roller.
/// </summary>
internal sealed class BoosterBackdrop(Consumable booster) : Panorama
{
    public static Color ClothColour(Consumable booster) => booster switch
    {
        Consumable.BoosterRocket => new(0xFF6C7BF2), Consumable.BoosterPaint => new(0xFF4FB4F2), _ => new(0xFF74C24E),
    };

    public static CardColours ColoursOf(Consumable booster) => booster switch
    {
        Consumable.BoosterRocket => CardColours.Night,
        Consumable.BoosterPaint => CardColours.Ice,
        _ => CardColours.Meadow,
    };

    protected override object? PaintKey => booster;
    protected override void PaintPart(ClayPen c)
    {
        switch (booster)
        {
            case Consumable.BoosterRocket: DrawNightSky(c); break;
            case Consumable.BoosterPaint: DrawHalfPaintedWall(c); break;
            default: DrawGardenBed(c); break;
        }
    }

    private void DrawGardenBed(ClayPen c)
    {
        Color soil = new(0xFFB4764A);
        c.Gradient(RoundRect(0, 0, PartWidth, 600), new(0xFF7FD0F5), new(0xFFD6F3F0), new(0xFFFFF4D2));
        for (int i = 0; i < 11; i++)  // a fence
            c.Shape(Polygon(8, V(i * 84 - 30, 190), V(i * 84 + 2, 160), V(i * 84 + 34, 190), V(i * 84 + 34, 420),
                V(i * 84 - 30, 420)), new(0xFFFFFAF0), 8, fall: .25f);
        c.Shape(RoundRect(-20, 250, 900, 26, 10), new(0xFFFFF3DC), 6);
        c.Shape(Blob(V(-60, 420), V(160, 370), V(420, 392), V(680, 366), V(900, 420), V(900, 640), V(-60, 640)),
            soil, 20);
        c.Shape(Blob(V(200, 470), V(270, 410), V(340, 440), V(380, 500), V(190, 510)), soil.Lighter(), 12);  // a heap
        c.Flat(Oval(350, 462, 84, 26), soil.Darker().Darker());  // the hole beside it
        foreach (var (x, y, size, icon) in ((float, float, float, string)[])[(76, 470, 130, "seedling"),
            (168, 436, 90, "seedling"), (700, 430, 90, "seedling"), (776, 478, 140, "carrot")])
            c.Icon(icon, x, y, size, shadow: 20);
    }

    private void DrawNightSky(ClayPen c)
    {
        c.Gradient(RoundRect(0, 0, PartWidth, 600), new(0xFF30267E), new(0xFF6A50C8), new(0xFFD58BE0));
        for (int i = 0; i < 40; i++) c.Dot(V(i * 211 % 840, i * 97 % 470), 2 + i % 3 * 1.7f, new(0xE0FFF3C8));
        if (IsMiddle)
        {
            c.Icon("ringed-planet", 128, 250, 170, shadow: 0);
            c.Icon("full-moon", 720, 210, 110, shadow: 0);
        }
        foreach (var (x, y, r) in ((float, float, float)[])[(120, 500, 90), (250, 520, 110), (390, 500, 96),
            (520, 520, 112), (660, 500, 96), (780, 520, 110)])
            c.Shape(Disc(V(x, y), r), new(0xFFF2E6FF), 18, fall: .3f);
    }

    private void DrawHalfPaintedWall(ClayPen c)
    {
        c.Gradient(RoundRect(0, 0, PartWidth, 600), new(0xFFFFF3DC), new(0xFFFFE3BE));
        Color[] bands = [Palette.Coral, Palette.Sun, Palette.Leaf];
        foreach (var (i, band) in bands.Index())
        {
            float y = 96 + i * 118;
            using var paint = Blob(V(-60, y), V(280, y - 4), V(640 - i * 70, y + 2), V(676 - i * 60, y + 30),
                V(630 - i * 70, y + 62), V(668 - i * 66, y + 88), V(600 - i * 60, y + 108), V(200, y + 110),
                V(-60, y + 108));
            c.Shape(paint, band.Mix(Palette.Paper, .18f), 10, fall: .25f);
        }
        c.Shape(RoundRect(-10, 462, 860, 60), Palette.Paper, 10);
        c.Icon("bucket", 96, 536, 150);
        c.Icon("artist-palette", 748, 536, 130);
    }
}
