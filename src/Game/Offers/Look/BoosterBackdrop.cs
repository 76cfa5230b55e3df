/*
 * Paints one of three scenes, chosen by the booster, in coordinates where a picture of standard
 * height runs from 0 to 640. PaintPart shifts the canvas by Rise and then hands over to one scene
 * method. Each scene lays down its sky or wall first and covers the lower edge with soil, clouds
 * or a floor, so the order of drawing matters. SkyAbove and GroundBelow stretch the outer layers
 * to the edges of a higher picture, while the things between them keep their places.
 */
namespace Zimoweave;

/// <summary>
/// The background that belongs to a booster: a garden bed for the shovel, the night sky for the rocket, a half-painted
/// wall for the paint roller.
/// </summary>
internal sealed class BoosterBackdrop(Consumable booster) : Panorama
{
    /// <summary>
    /// An unlisted booster gets the meadow here and the garden bed in PaintPart, so a new case
    /// belongs in both switches.
    /// </summary>
    public static CardColours ColoursOf(Consumable booster) => booster switch
    {
        Consumable.BoosterRocket => CardColours.Night,
        Consumable.BoosterPaint => CardColours.Ice,
        _ => CardColours.Meadow,
    };

    /// <summary>The height of the picture in a card. In a higher one, the scene stands in the middle.</summary>
    public const float StandardHeight = 640;

    protected override object? PaintKey => booster;
    protected override void PaintPart(ClayPen c)
    {
        // In a picture 800 high, Rise is 80: the scene's 0 lands 80 below the top edge, and its
        // 640 lands 80 above the bottom.
        c.Canvas.Translate(0, Rise);
        switch (booster)
        {
            case Consumable.BoosterRocket: DrawNightSky(c); break;
            case Consumable.BoosterPaint: DrawHalfPaintedWall(c); break;
            default: DrawGardenBed(c); break;
        }
    }

    /// <summary>How much of the picture lies above the scene, and as much below it.</summary>
    private float Rise => (ActualSize.Y - StandardHeight) / 2;

    private SKPath SkyAbove(float y) => RoundRect(0, -Rise, PartWidth, y + Rise);
    /// <summary>
    /// The height is chosen so that the shape ends 40 below the picture's bottom edge, whatever y
    /// is.
    /// </summary>
    private SKPath GroundBelow(float y) => RoundRect(-80, y, PartWidth + 160, StandardHeight + Rise + 40 - y);

    private void DrawGardenBed(ClayPen c)
    {
        Color soil = new(0xFFB4764A);
        c.Gradient(SkyAbove(600), new(0xFF7FD0F5), new(0xFFD6F3F0), new(0xFFFFF4D2));
        c.Cloud(170, Palette.Paper, V(150, 110));
        c.Cloud(130, Palette.Paper, V(690, 70));
        for (int i = 0; i < 11; i++)  // a fence
            c.Shape(Polygon(8, V(i * 84 - 30, 190), V(i * 84 + 2, 160), V(i * 84 + 34, 190), V(i * 84 + 34, 420),
                V(i * 84 - 30, 420)), new(0xFFFFFAF0), 8, fall: .25f);
        c.Shape(RoundRect(-20, 250, 900, 26, 10), new(0xFFFFF3DC), 6);
        DrawBed(0, soil);
        c.Shape(Blob(V(200, 470), V(270, 410), V(340, 440), V(380, 500), V(190, 510)), soil.Lighter(), 12);  // a heap
        c.Flat(Oval(350, 462, 84, 26), soil.Darker().Darker());  // the hole beside it
        DrawPlants((76, 470, 130, "seedling"), (168, 436, 90, "seedling"), (700, 430, 90, "seedling"),
            (750, 478, 140, "carrot"));
        DrawBed(150, soil.Mix(soil.Darker(), .15f));
        DrawPlants((150, 604, 150, "carrot"), (330, 622, 140, "seedling"), (540, 612, 150, "carrot"),
            (724, 606, 140, "seedling"));
        // This bed begins near 696, so it shows only in a picture higher than the standard.
        DrawBed(330, soil.Mix(soil.Darker(), .3f));
        DrawPlants((90, 820, 190, "seedling"), (290, 800, 200, "carrot"), (500, 812, 190, "seedling"),
            (716, 816, 200, "carrot"));

        void DrawBed(float y, Color colour) => c.Shape(Blob(V(-60, y + 420), V(160, y + 370), V(420, y + 392),
            V(680, y + 366), V(900, y + 420), V(900, y + 1400), V(-60, y + 1400)), colour, 20, fall: .1f);

        void DrawPlants(params (float X, float Y, float Size, string Icon)[] plants)
        {
            foreach (var (x, y, size, icon) in plants) c.Icon(icon, x, y, size, shadow: 20);
        }
    }

    private void DrawNightSky(ClayPen c)
    {
        c.Gradient(SkyAbove(600), new(0xFF30267E), new(0xFF6A50C8), new(0xFFD58BE0));
        // The remainders scatter the stars but give the same sky in each painting: star 5 has x =
        // 1055 % 840 = 215, y = 485 % 670 - 200 = 285 and radius 5.4.
        for (int i = 0; i < 50; i++) c.Dot(V(i * 211 % 840, i * 97 % 670 - 200), 2 + i % 3 * 1.7f, new(0xE0FFF3C8));
        if (IsMiddle)
        {
            c.Icon("ringed-planet", 128, 250, 170, shadow: 0);
            c.Icon("full-moon", 720, 210, 110, shadow: 0);
        }
        Color cloud = new(0xFFF2E6FF);
        for (int row = 0; row < 4; row++)
        {
            // Gives 500, 610, 760 and 950. The last two banks lie below 640 and serve higher
            // pictures.
            float top = 500 + row * (90 + row * 20);
            var colour = cloud.Mix(new(0xFFB59AF0), row * .2f);
            // Odd rows shift their discs by 70, half the spacing, so the humps of neighbouring
            // rows alternate.
            using var bank = Union([GroundBelow(top),
                .. Enumerable.Range(0, 7).Select(i => Disc(V(i * 140 + row % 2 * 70, top + i * 53 % 3 * 10), 92))]);
            c.Shape(bank, colour, 18, fall: .2f);
        }
    }

    private void DrawHalfPaintedWall(ClayPen c)
    {
        c.Gradient(SkyAbove(600), new(0xFFFFF3DC), new(0xFFFFE3BE));
        Color[] bands = [Palette.Coral, Palette.Sun, Palette.Leaf];
        foreach (var (i, band) in bands.Index())
        {
            // The bands start at 96, 214 and 332, and each ends further left than the one above.
            float y = 96 + i * 118;
            using var paint = Blob(V(-60, y), V(280, y - 4), V(640 - i * 70, y + 2), V(676 - i * 60, y + 30),
                V(630 - i * 70, y + 62), V(668 - i * 66, y + 88), V(600 - i * 60, y + 108), V(200, y + 110),
                V(-60, y + 108));
            c.Shape(paint, band.Mix(Palette.Paper, .18f), 10, fall: .25f);
        }
        c.Shape(GroundBelow(516), new(0xFFE0A873), 10, fall: .2f);
        for (int row = 0; row < 8; row++)  // the joints of the floorboards
            c.Line(V(-10, 560 + row * (40 + row * 12)), V(PartWidth + 10, 560 + row * (40 + row * 12)), 5,
                new(0xFFC98D58));
        // Drawn after the floor, so that it hides the floor's upper edge at 516.
        c.Shape(RoundRect(-10, 462, 860, 60), Palette.Paper, 10);
        if (!IsMiddle) return;
        c.Icon("bucket", 96, 586, 170);
        c.Icon("artist-palette", 748, 596, 150);
    }
}
