/*
 * Composes a winter fair at dusk from a fixed scene, a turning Ferris wheel and other animated
 * pieces. DrawStaticParts works from the sky through the mountains, wheel stand and tent to a
 * sheet of snow, and then sets the paths, rides and animals on it. MakeMovingParts supplies what
 * the fixed scene leaves out, such as the wheel's rim and cabins and the carousel's horses, and
 * MakeFinalParts adds sparkles, steam and sparks. The wheel's hub at 340, 330 and several other
 * positions appear in both halves and must agree.
 */
namespace Zimoweave;

/// <summary>
/// A fair in the snow: a snowman warms himself at the fire, and the polar bear is the only one who can't skate.
/// </summary>
public sealed partial class SnowFair : JigsawPicture
{
    private static readonly Color
        snow = new(0xFFF7F8FF), shade = new(0xFFCFDBFA), dusk = new(0xFF4B57B8), rose = new(0xFFFFA6A8),
        red = new(0xFFF0505A), gold = new(0xFFFFC947), blue = new(0xFF4F92F0), ice = new(0xFFA6E4F8),
        pine = new(0xFF2F9A6B), mint = new(0xFF86E0BE), violet = new(0xFF9A7BEF), pink = new(0xFFFF8DBB),
        wood = new(0xFFB9754A), cream = new(0xFFFFF3DA);

    public override Light Light { get; } = new(new(0xFFFFF0C8), new(0xFF4C4AB0));

    protected override void DrawStaticParts(ClayPen c)
    {
        c.Gradient(RoundRect(0, 0, 2000, 800), new(0xFF3D3F9E), dusk, new(0xFFB277C8), rose, new(0xFFFFD7A8));
        foreach (var position in Points("60,60 620,60 700,190 900,70 1130,60 1240,170 1330,60 40,250 1950,60"))
            c.Icon("star", position.X, position.Y, 44, shadow: 0);
        // The northern lights.
        foreach (var (y, colour) in new[] { (150, mint), (230, pink) })
            c.Blur(Curve(V(560, y + 60), V(900, y - 60), V(1240, y + 30), V(1560, y - 80)).Thickened(64, line: true),
                20, colour.Fade(.5f));
        // The moon comes before the icons because Santa Claus, at the same x, flies across it.
        c.Shape(Disc(V(1420, 170), 84), cream, 16);
        c.Firework(780, 190, 100, gold, pink);
        c.Icons("""
            snowflake 640,330,90
            snowflake 1080,190,100
            santa-claus 1420,222,110
            snowflake 1960,340,80
            comet 1890,200,120
            balloon 690,420,120
            """, shadow: 0);
        DrawMountains(c);
        DrawFerrisWheel(c);
        DrawTent(c);
        // The snow's upper edge lies between about y 680 and 740, while the mountains and the tent
        // reach down to 800. It has to follow them to bury their straight lower edges, and come
        // before all that stands on the snow.
        c.Shape(Blob("-80,720 260,680 640,740 1000,690 1400,740 1760,690 2080,730 2080,2080 -80,2080"), snow, 30);
        DrawPaths(c);
        // The string of bulbs starts beyond the left edge and ends at 1760, 130, beside the tip of
        // the tent's roof at 1740, 130.
        c.Bulbs(Curve(V(-20, 20), V(340, 40), V(720, 10), V(1100, 40), V(1440, 12), V(1760, 130)), 60, 15, gold, red,
            mint, pink);
        DrawCarousel(c);
        DrawCocoaHut(c);
        DrawTree(c);
        DrawRink(c);
        DrawFire(c);
        DrawSleds(c);
    }

    /// <summary>Draws the paths through the snow, and the animals on them.</summary>
    private static void DrawPaths(ClayPen c)
    {
        // The small drifts are scattered by remainders, the same way each time. For i = 8, x is 30
        // + 2168 % 1960 = 238 and y is 780 + 1304 % 600 = 884.
        for (int i = 0; i < 24; i++)
        {
            float x = 30 + i * 271 % 1960, y = 780 + i * 163 % 600;
            c.Line(Arc(V(x, y), V(x + 50, y - 26), V(x + 110, y)), 9, shade);
        }
        Color cobble = new(0xFFB4C6F4), darkCobble = new(0xFFC9B2EE);
        c.Cobbles(Blob("-80,1390 300,1360 700,1410 1040,1400 1400,1330 2080,1320 2080,1400 1440,1430 1100,1530 " +
            "700,1540 300,1440 -80,1470"), cobble, darkCobble, 60);
        c.Cobbles(Blob("660,800 760,820 790,1000 740,1200 760,1420 660,1420 650,1200 690,1000"), cobble, darkCobble,
            52);
        c.Animal("koala", 880, 1550, 150, red, new(0xFF9AA0B4), V(-32, -60), V(28, -30), () => c.Scarf(gold));
        // This list leaves out shadow: 0, so these figures get the default shadow on the snow,
        // unlike the icons in the sky.
        c.Icons("""
            duck 90,1440,110
            baby-chick 180,1440,60
            baby-chick 236,1446,60
            poodle 420,1460,120
            ewe 610,1500,120
            dog 1330,1430,120
            admission-tickets 110,770,130
            penguin 722,940,110
            rabbit 1290,860,110
            cow 1120,1530,130
            postbox 1040,1530,100
            llama 1330,1010,150
            goose 730,1090,110
            """);
    }

    private static void DrawMountains(ClayPen c)
    {
        c.Shape(Polygon(40, V(620, 800), V(900, 190), V(1060, 430), V(1180, 270), V(1480, 800)), new(0xFF7C8FE0), 30);
        // The snow on both peaks and on the slope for skiing.
        c.Shape(Polygon(26, V(800, 420), V(900, 200), V(1000, 380), V(930, 350), V(890, 430), V(850, 370)), snow, 14);
        c.Shape(Polygon(22, V(1090, 410), V(1180, 280), V(1280, 440), V(1200, 390), V(1150, 440)), snow, 12);
        c.Shape(Polygon(30, V(760, 760), V(930, 470), V(1010, 480), V(1180, 780)), snow, 16);
        c.Icons("""
            penguin 930,590,110,14
            skis 860,660,110
            goat 1080,520,100
            triangular-flag 924,262,110
            camping 1230,620,140
            chipmunk 670,740,100
            penguin 1010,700,120,-10
            aerial-tramway 1050,300,150
            moose 1340,700,150
            """, shadow: 0);
        c.Icons("hut 690,590,150", shadow: 0);
        // AirBalloon takes no position, so the canvas is shifted to 1500, 330 for it. Restore must
        // follow, or everything drawn later would be shifted as well.
        c.Canvas.Save();
        c.Canvas.Translate(1500, 330);
        c.AirBalloon(130, gold, red);
        c.Canvas.Restore();
        foreach (var (x, size) in new[] { (700f, 190f), (1130f, 170f), (1250f, 200f) }) c.Pine(x, 760, size, pine);
    }

    private static void DrawFerrisWheel(ClayPen c)
    {
        // Only the stand and a glow are fixed; the rim and the cabins turn, so they are made in
        // MakeMovingParts. The glow is centred on the hub that they use.
        c.WheelStand(340, 800, 840);
        c.Blur(Oval(340, 330, 280, 280), 40, gold.Fade(.3f));
    }

    private static void DrawTent(ClayPen c)
    {
        // The striped wall and the striped roof.
        c.Shape(Polygon(14, V(1500, 420), V(1980, 420), V(2020, 800), V(1460, 800)), cream, 20);
        // The red stripes widen from 60 at the top to 74 at the ground and are set further apart
        // there, 140 instead of 124, to follow the slanting sides of the wall.
        for (int i = 0; i < 4; i++)
            c.Shape(Polygon(8, V(1500 + i * 124, 420), V(1560 + i * 124, 420), V(1540 + i * 140, 800),
                V(1466 + i * 140, 800)), red, 14);
        c.Shape(Polygon(12, V(1740, 130), V(2030, 440), V(1450, 440)), red, 24);
        // The three cream stripes meet in one point just below the roof's tip and are 80 wide at
        // the foot, with 80 of red between them.
        for (int i = 0; i < 3; i++)
            c.Shape(Polygon(8, V(1740, 140), V(1560 + i * 160, 436), V(1640 + i * 160, 436)), cream, 12);
        // The scallops are 72 wide and only 66 apart, so they overlap and hide the seam where the
        // roof meets the wall.
        for (int i = 0; i < 9; i++) c.Shape(Oval(1480 + i * 66, 440, 36, 40), i % 2 == 0 ? gold : blue, 9);
        c.Shape(Blob("1650,560 1740,500 1830,560 1860,800 1620,800"), new(0xFF5B2C6E), 14);  // the entrance
        c.Icons("elephant 1740,790,200 triangular-flag 1770,150,130", shadow: 0);
    }

    /// <summary>
    /// The rim and the cabins share the hub, the radius 240 and the time 40, so the cabins keep
    /// their places on the rim; change these values together. The eight indexes give phases of
    /// index / 8f, so cabin 2 is a quarter turn from cabin 0. The horses differ in timing, 2.4, 2.7
    /// and 3, and so drift out of step.
    /// </summary>
    public override IEnumerable<PicturePart> MakeMovingParts() =>
    [
        MakeMovingPart(340, 330, Moves.Spin(40), c => c.WheelRim(240, blue)),
        MakeCabin(0, "fox", red), MakeCabin(1, "panda", gold), MakeCabin(2, "rabbit-face", mint),
        MakeCabin(3, "pig-face", violet), MakeCabin(4, "frog", pink), MakeCabin(5, "koala", gold),
        MakeCabin(6, "cow-face", red), MakeCabin(7, "cat-face", mint),
        .. Enumerable.Range(0, 3).Select(i => MakeMovingPart(150 + i * 180, 1200, Moves.Bob(16, 2.4f + i * .3f),
            c => c.Icon(i == 1 ? "unicorn" : "carousel-horse", 0, 0, 190, shadow: 0))),
        MakeHiddenZimo(1184, 298, 110),
        MakeMovingPart(230, 1600, Moves.Wander(60, 7), c => c.Icon("penguin", 0, 0, 150)),
    ];

    /// <summary>Returns one of the eight cabins of the Ferris wheel, with an animal in it.</summary>
    private PicturePart MakeCabin(int index, string animal, Color colour) =>
        MakeMovingPart(340, 330, Moves.Orbit(240, 240, 40, index / 8f), c =>
        {
            // The animal is drawn after the cabin, to be seen in front of it.
            c.Cabin(108, colour);
            c.Icon(animal, 0, 62, 62, shadow: 0);
        });

    /// <summary>
    /// The sparkles zigzag down the tree at x 900, 973, 1046, 1119, 932 and 1005, while y grows by
    /// 62 each time. The other two groups are steam over the hut's counter and sparks above the
    /// fire, three pieces each, a third of a cycle apart.
    /// </summary>
    public override IEnumerable<PicturePart> MakeFinalParts() =>
    [
        .. Enumerable.Range(0, 6).Select(i => MakeMovingPart(900 + i * 73 % 260, 900 + i * 62,
            Moves.Twinkle(1.6f, i / 6f), c => c.Blur(Disc(default, 36), 12, gold.Fade(.9f)))),
        .. Enumerable.Range(0, 3).Select(i => MakeMovingPart(1580, 1000, Moves.Rise(200, 4, i / 3f),
            c => c.Shape(Disc(default, 26), cream.Fade(.8f), 9))),
        .. Enumerable.Range(0, 3).Select(i => MakeMovingPart(1000, 1640, Moves.Rise(240, 3, i / 3f),
            c => c.Dot(default, 9, gold))),
    ];
}
