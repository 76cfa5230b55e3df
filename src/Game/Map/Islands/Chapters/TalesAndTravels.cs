/*
 * Builds an island with a low base and two hills, and supplies its path, scenery, five mission
 * spots and moving parts. Island receives fixed data from the property overrides, and callbacks
 * that draw on a ClayPen from MakeSpots and MakeMovingParts. DrawScenery works in island
 * coordinates, while the private methods draw around the origin of their spot or part. Small
 * helpers such as Glitter and Flag return a ready part, so the same effect can be placed several
 * times with other offsets. Later drawing covers earlier drawing, and many shapes rely on that to
 * hide their ends.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Tales and Travels": two hills in the dusk, a bridge between them, and a dragon on its round.
/// </summary>
public sealed class TalesAndTravels : Island
{
    private static readonly Color
        moss = new(0xFF8FD6B4), meadow = new(0xFF9CDEBC), hill = new(0xFFAAE6C4), rock = new(0xFFBFA9EA),
        pearl = new(0xFFFDEEF6), leaf = new(0xFF5DB8A8), rose = new(0xFFF59CC6), violet = new(0xFF8F7FE8),
        gold = new(0xFFFFCB5C), red = new(0xFFF0687A), stone = new(0xFFDCD3F4);

    public override TimeOfDay TimeOfDay => TimesOfDay.Dusk;
    protected override Color PathColour => pearl;

    protected override Vector2 LandmarkCharacterOffset => V(100, 104);

    /// <summary>
    /// The base comes first, then the left hill and the higher right one. Those two outlines do not
    /// touch: the left one reaches x = 515 and the right one starts at 580, a gap that the bridge
    /// in DrawScenery spans.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: moss, Wall: rock, Drip: 22, Blob(
            "120,740 240,560 480,500 760,520 960,620 1025,800 990,970 1030,1150 920,1300 720,1350 520,1340 " +
            "330,1380 150,1310 55,1150 90,960 60,840")),
        new(Height: 74, Top: meadow, Wall: rock, Drip: 22, Blob(
            "75,720 110,570 240,470 400,450 510,540 515,690 450,840 310,915 160,885 80,810")),
        new(Height: 140, Top: hill, Wall: rock, Drip: 24, Blob(
            "585,430 690,310 850,270 980,350 1010,480 950,600 800,650 660,610 580,530"))
        {
            StudSpacing = 60,
        },
    ];

    /// <summary>
    /// Goes up the left hill by the stairs near (365, 880), then crosses to the right hill between
    /// (460, 620) and (640, 550), close to the line of the bridge.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "600,1335 480,1290 405,1215 450,1130 580,1100 670,1040 640,955 520,945 420,950 365,880 390,790 420,700 " +
        "460,620 540,575 640,550 750,540");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(372, 888, 80, 92, pearl);
        // Both ends lie inside a hill's outline, at x = 486 and x = 622, so the bridge rests on
        // ground at each side. Move it together with the path and the terraces.
        c.Bridge(V(486, 604), V(622, 556), 84, 16);
        c.Pine(640, 440, 150, leaf);
        c.Pine(960, 420, 170, rose);
        c.Pine(985, 500, 130, leaf);
        c.Pine(120, 640, 150, rose);
        c.Pine(400, 540, 150, leaf);
        c.Pine(545, 760, 140, leaf);
        c.Pine(590, 800, 110, rose);
        c.Pine(85, 1010, 150, leaf);
        c.Pine(1010, 1020, 130, rose);
        c.Icon("old-key", 560, 1200, 60, shadow: 20);
        c.Icon("scroll", 700, 1270, 66);
        c.Icon("mushroom", 560, 1020, 54);
        c.Rock(330, 1010, 60, rock);
        c.Tufts("300,840 760,1000 620,1210 470,1010 900,560 240,1000", 34, leaf);
        c.Flowers("540,870 760,1300 320,1300", 38, rose);
    }

    /// <summary>
    /// In the third spot the dragon's face is listed between Hollow and Gold. Painted in that
    /// order, it appears in front of the cave but behind the treasure. The castle's flags stand on
    /// its tower tops, where y is the tower's base minus its height: -4 - 236 = -240 and -60 - 292
    /// = -352.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(215, 1195, 290, 250, Still(PirateShip))
        {
            PartsWhenSolved = [Moving(92, -96, Moves.Bob(4, 2.6f), c => c.Icon("parrot", 0, 0, 74, shadow: 0))],
        },
        new(865, 1235, 280, 220, Still(Spring)) { PartsWhenSolved = [Glitter(-90, -190, 0), Glitter(100, -170, .5f)] },
        new(835, 925, 280, 210, Still(Hollow),
            Moving(-24, -2, Moves.Peek(14, 5), c => c.Icon("dragon-face", 0, 0, 112, shadow: 0)), Still(Gold)),
        new(235, 730, 230, 320, Still(WizardTower))
        {
            PartsWhenSolved = [Glitter(-70, -250, .2f), Glitter(70, -290, .7f)],
        },
        new(800, 492, 380, 380, [Still(Castle), Flag(-112, -240), Flag(112, -240), Flag(0, -352)])
        {
            SignPosition = V(-64, 108),
        },
    ];

    /// <summary>
    /// The phase sets where in the twinkle a sparkle begins; callers give each of a pair a
    /// different one so that they do not flash together.
    /// </summary>
    private PicturePart Glitter(float x, float y, float phase) =>
        Moving(x, y, Moves.Twinkle(2.2f, phase), c => c.Icon("sparkles", 0, 0, 54, shadow: 0));

    private void PirateShip(ClayPen c)
    {
        c.Shadow(0, 140);
        // The mast reaches down to y = -46, past the upper edge of the hull, which is drawn later
        // and covers its foot.
        c.Block(-16, -246, 12, 200, 5, Materials.Bark);
        c.Shape(Polygon(10, V(-92, -206), V(74, -206), V(88, -104), V(-106, -104)), pearl, 14);
        c.Icon("skull", -10, -112, 80, shadow: 0);
        // The straight side at x = -4 touches the right edge of the mast, so the pennant looks
        // fastened to it.
        c.Shape(Polygon(4, V(-4, -250), V(56, -236), V(-4, -218)), red, 6);
        c.Shape(Polygon(16, V(-146, -86), V(-66, -74), V(70, -74), V(140, -100), V(104, 4), V(-92, 4)),
            Materials.Wood, 16);
        c.Line(Curve(V(-136, -62), V(-60, -50), V(66, -50), V(128, -70)), 9, gold);
        foreach (int x in new[] { -62, 0, 62 }) c.Ball(x, -24, 14, 14, new(0xFF6B4A5E), 5);
    }

    private void Spring(ClayPen c)
    {
        // Four arcs form a rainbow from the outside in. Nine points from .5 to 1 cover half a turn
        // with both ends included, so each arc is complete. The half widths shrink by 18 while the
        // line is 19 wide, so neighbouring bands meet at the sides.
        foreach (var (halfWidth, colour) in new[] { (116, red), (98, gold), (80, leaf), (62, violet) })
            c.Line(Curve([.. Enumerable.Range(0, 9).Select(i =>
                V(-6, -52) + OvalPoint(.5f + i / 16f, halfWidth, halfWidth * 1.15f))]), 19, colour.Lighter());
        // Pond and unicorn come after the rainbow so that they stand in front of it.
        c.Pond(-52, -6, 190, stone);
        c.Icon("lotus", -96, 12, 46, shadow: 0);
        Unicorn(c, 52, 4);
    }

    private static void Unicorn(ClayPen c, float x, float y) => c.DrawAt(x, y, 100, () =>
    {
        Color coat = new(0xFFEBDDFF);
        c.Shadow(6, 62);
        c.Shape(Blob("62,-70 96,-66 104,-30 92,0 84,-24 70,-44"), violet.Lighter(), 9);
        // The far legs are darker and end at y = 0. The next pair is lighter and ends 4 lower,
        // which makes it look nearer. The body drawn afterwards hides the tops of all four.
        foreach (int leg in new[] { -34, 34 }) c.Block(leg, -44, 17, 44, 8, coat.Darker(), 6);
        foreach (int leg in new[] { -16, 52 }) c.Block(leg, -46, 18, 50, 8, coat, 6);
        c.Shape(Blob("-42,-66 -20,-92 30,-90 70,-80 76,-46 40,-34 -24,-34 -44,-44"), coat, 14);
        c.Icon("unicorn", -34, -52, 112, shadow: 0);
    });

    private void Hollow(ClayPen c) => c.Cave(0, 0, 268, rock);

    /// <summary>
    /// Stays to the right of the dragon, from x = 34 to 134, so that the heap does not cover its
    /// face.
    /// </summary>
    private void Gold(ClayPen c)
    {
        c.Shape(Blob("34,6 52,-24 84,-40 116,-22 134,8 84,14"), gold, 9);
        c.Icon("coin", 62, 10, 44, shadow: 0);
        c.Icon("coin", 108, 14, 50, shadow: 0);
        c.Icon("gem-stone", 86, -24, 42, shadow: 0);
    }

    private void WizardTower(ClayPen c)
    {
        c.Tower(0, 0, 310, 20, stone, violet);
        // The smaller tower is drawn second and so stands in front of the main one, whose wall it
        // partly covers.
        c.Tower(62, 0, 190, 17, stone, rose);
        c.Door(-6, 2, 74);
        c.Window(-4, -150, 44, Materials.Lamp);
        c.Window(62, -76, 30, Materials.Lamp);
        // Uses the same text format of x,y pairs as PathPoints, here relative to the spot.
        foreach (var position in Points("-8,-268 18,-240 -24,-238")) c.Dot(position, 5, gold);
        c.Icon("person-mage", -74, 14, 92);
    }

    private void Castle(ClayPen c)
    {
        // All three towers are drawn before the wall. The wall spans y from -130 to 4, so it hides
        // their feet, including the middle tower's base at -60.
        c.Tower(-112, -4, 236, 20, stone, rose);
        c.Tower(112, -4, 236, 20, stone, rose);
        c.Tower(0, -60, 292, 18, stone, violet);
        c.Block(-118, -130, 236, 134, 8, stone.Lighter(), 16);
        // Draws six battlements, from x = -110 to x = 70, each 22 wide with gaps of 14. They reach
        // 10 units below the wall's upper edge at -130, so no line of background shows between
        // them.
        for (int x = -110; x < 100; x += 36) c.Block(x, -150, 22, 30, 5, stone.Lighter(), 5);
        c.Block(-34, -92, 68, 96, 34, Materials.Wood, 12);
        foreach (int x in new[] { -74, 74 }) c.Window(x, -72, 38, Materials.Lamp);
        c.Window(0, -178, 40, Materials.Lamp);
        foreach (int x in new[] { -112, 112 }) c.Window(x, -150, 28, Materials.Lamp);
    }

    /// <summary>
    /// The origin is the tower top. The pole starts 8 units below it, so its foot stays on the roof
    /// while the flag sways.
    /// </summary>
    private PicturePart Flag(float x, float y) => Moving(x, y, Moves.Sway(.08f, 2.6f, x), c =>
    {
        c.Line(V(0, 8), V(0, -34), 5, Materials.Bark);
        c.Shape(Polygon(4, V(1, -34), V(42, -23), V(1, -10)), gold, 6);
    });

    /// <summary>
    /// The dragon circles (420, 330) with radii 240 and 60, so it ranges over x from 180 to 660 and
    /// y from 270 to 390. The ship and the swan lie beyond the front edge of the base.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.85f),
        Moving(420, 330, Moves.Orbit(240, 60, 22), c => c.Icon("dragon", 0, 0, 150, shadow: 0)),
        Moving(180, 1490, Moves.Bob(6, 3.8f), c => c.Afloat("ship", 130)),
        Moving(960, 1450, Moves.Bob(5, 4), c => c.Afloat("swan", 100)),
        Moving(540, 960, Moves.Twinkle(3), c => c.Dot(default, 6, Materials.Lamp)),
        .. WideScreenExtras(violet, gold, c => c.Pine(10, -6, 200, rose)),
    ];
}
