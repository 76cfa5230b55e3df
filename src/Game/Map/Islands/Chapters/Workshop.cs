/*
 * Supplies the Island base class with a chapter built of desk things: three boarded terraces, a
 * path, scenery, five mission spots and moving parts. Pencil is the shared piece: it serves as a
 * tree in the scenery, fills the pot and is handed to WideScreenExtras. Still pictures and their
 * moving pieces are separate parts of a spot, listed from back to front, so a gear or the lamp's
 * head must fit the position that its still picture expects. Only the moving parts depend on time;
 * the class itself stores nothing that changes.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Workshop and Desk": boards and rulers in a clear morning, pencils for pines, and a lamp on top.
/// </summary>
public sealed class Workshop : Island
{
    private static readonly Color
        board = new(0xFFF3D8A4), maple = new(0xFFF8E2B4), birch = new(0xFFFCEBC8), oak = new(0xFFD9A271),
        cream = new(0xFFFFFAEE), green = new(0xFF7CC48C), blue = new(0xFF6FA8EE), red = new(0xFFF47C6C),
        yellow = new(0xFFFFCF5A), steel = new(0xFFB4C0DA);

    public override TimeOfDay TimeOfDay => TimesOfDay.Mist;
    protected override Color PathColour => cream;

    /// <summary>
    /// Listed from the lowest terrace to the highest. Mark is static because this initializer
    /// refers to it. With studs 26 apart, its longer marks, at i = 0, 5, 10 and so on, come every
    /// 130.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: board, Wall: oak, Drip: 0, Polygon(110,
            V(70, 560), V(960, 480), V(1030, 1290), V(560, 1385), V(50, 1300)))
            { Pattern = TerracePatterns.Boards(oak, 92), Studs = Mark, StudSpacing = 26 },
        new(Height: 58, Top: maple, Wall: oak, Drip: 0, Polygon(80, V(120, 480), V(920, 420), V(985, 875), V(130, 930)))
            { Pattern = TerracePatterns.Boards(oak, 74), Studs = Mark, StudSpacing = 26 },
        new(Height: 84, Top: birch, Wall: oak, Drip: 0, Polygon(64, V(180, 310), V(650, 280), V(690, 555), V(190, 590)))
            { Pattern = TerracePatterns.Boards(oak, 60), Studs = Mark, StudSpacing = 26 },
    ];

    /// <summary>Draws a mark of a ruler on a terrace's edge; every fifth mark is longer.</summary>
    private static void Mark(ClayPen c, Vector2 position, int i) =>
        c.Line(position + V(0, 6), position + V(0, i % 5 == 0 ? 32 : 20), 3.5f, oak.Darker().Darker().Fade(.55f));

    /// <summary>
    /// The path climbs from y 1318 to 505 and crosses the front edges of the two upper terraces
    /// where DrawScenery puts the stairs, near (658, 888) and (484, 566). Change them together.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "820,1318 700,1272 560,1262 430,1230 400,1140 500,1085 620,1060 685,990 660,915 635,855 530,820 420,790 " +
        "400,705 480,655 485,575 450,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(484, 566, 90, 96, cream);
        c.Stairs(658, 888, 66, 96, cream);
        Pencil(c, 225, 440, 170, blue);
        Pencil(c, 290, 415, 130, yellow);
        Pencil(c, 655, 420, 160, red);
        Pencil(c, 800, 530, 180, green);
        Pencil(c, 870, 560, 140, yellow);
        Pencil(c, 150, 650, 150, red);
        Pencil(c, 80, 960, 160, green);
        Pencil(c, 990, 960, 170, blue);
        Pencil(c, 930, 930, 120, red);
        c.Icon("paperclip", 555, 990, 70, shadow: 20);
        c.Icon("magnet", 300, 1290, 84);
        c.Icon("light-bulb", 740, 700, 66);
        c.Icon("clipboard", 545, 1180, 84);
        c.Icon("magnifying-glass-tilted-left", 760, 1010, 74, shadow: 20);
    }

    /// <summary>
    /// Stands on (0, 0) with its tip at y -104; DrawAt places and sizes it. The painted body comes
    /// after the wooden cone and covers its base by 2. The lead is 4 wide to each side at y -93,
    /// where the cone measures about 4.5, so it stays inside the wood.
    /// </summary>
    private static void Pencil(ClayPen c, float x, float y, float size, Color paint) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 20);
        c.Shape(Polygon(2, V(-13, -72), V(0, -104), V(13, -72)), Materials.Plank.Lighter(), 5);
        c.Flat(Polygon(1, V(-4, -93), V(0, -104), V(4, -93)), paint.Darker().Darker());
        c.Block(-14, -74, 28, 74, 3, paint, 7);
        c.Block(-5, -74, 10, 70, 1, paint.Lighter(), 3);
        c.Block(-15, -16, 30, 9, 2, steel, 3);
        c.Block(-14, -8, 28, 11, 5, new(0xFFFF9FB0), 4);
    });

    /// <summary>
    /// The gears' times follow their radii, so that their rims move equally fast: 9 * 44 / 62 is
    /// about 6.4, and 9 * 38 / 62 about 5.5. The minus sign turns both smaller gears against the
    /// large one. A gear with a new radius needs a new time.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(215, 1180, 290, 230, Still(Toolbox))
        {
            PartsWhenSolved = [Moving(-60, 34, Moves.Wander(40, 7), c => c.Icon("lady-beetle", 0, 0, 46))],
        },
        new(875, 1175, 240, 270, Still(Pot))
        {
            PartsWhenSolved = [Moving(0, -270, Moves.Orbit(70, 26, 6), c => c.Icon("butterfly", 0, 0, 50, shadow: 0))],
        },
        new(240, 810, 270, 250, [Still(GearCase), Gear(-62, -96, 62, 9, red, 0), Gear(48, -66, 44, -6.4f, blue, .5f),
            Gear(40, -168, 38, -5.5f, yellow, .3f)]),
        new(840, 800, 300, 250, Still(BookHouse))
        {
            PartsWhenSolved = [Moving(-112, 10, Moves.Wander(26, 6), c => c.Icon("mouse", 0, 0, 60))],
        },
        new(430, 462, 340, 360, Still(LampFoot), Moving(48, -252, Moves.Sway(.09f, 7), LampHead))
        {
            SignPosition = V(-94, 44),
            PartsWhenSolved =
            [
                Moving(120, -110, Moves.Orbit(50, 26, 4), c => c.Icon("butterfly", 0, 0, 46, shadow: 0)),
            ],
        },
    ];

    /// <summary>
    /// The tools come first, so that the box covers their lower ends.
    /// </summary>
    private void Toolbox(ClayPen c)
    {
        c.Icon("hammer", 84, -96, 130, shadow: 0);
        c.Icon("wrench", -60, -110, 112, shadow: 0);
        c.Icon("toolbox", 0, 10, 240);
    }

    /// <summary>
    /// The pencils are painted before the pot and stand at y -20, so its front hides them up to the
    /// rim and only their upper parts show.
    /// </summary>
    private void Pot(ClayPen c)
    {
        foreach (var (x, height, paint) in new[] { (-52, 250, blue), (0, 280, yellow), (50, 236, green) })
            Pencil(c, x, -20, height, paint);
        c.Shadow(0, 96);
        c.Shape(Polygon(16, V(-92, -132), V(92, -132), V(78, 0), V(-78, 0)), red, 16);
        c.Block(-96, -140, 192, 22, 10, red.Lighter(), 7);
        c.Icon("star", 0, -28, 70, shadow: 0);
    }

    private void GearCase(ClayPen c)
    {
        c.Shadow(0, 130);
        c.Block(-126, -210, 252, 210, 16, new(0xFF8FA2CC), 14);
        c.Block(-108, -192, 216, 174, 10, new(0xFF6679AC), 10);
        c.Block(-136, -226, 272, 26, 10, steel, 8);
    }

    /// <param name="seconds">The time for one turn. If negative, the wheel turns the other way.</param>
    private PicturePart Gear(float x, float y, float radius, float seconds, Color paint, float phase) =>
        Moving(x, y, t => Moves.Spin(seconds)(t + phase), c =>
        {
            // Eight discs spaced evenly on the circle of the full radius. For radius 62 each has
            // radius 12.4 and reaches from 49.6 to 74.4, while the body ends at 55.8, so teeth and
            // body overlap and join.
            var teeth = Enumerable.Range(0, 8).Select(i =>
            {
                var position = OvalPoint(i / 8f, radius, radius);
                return Disc(position, radius * .2f);
            });
            // Joined into one outline before it is shaped, so the teeth have no seams; the hole is
            // cut last, through the whole. The phase above is added to the time in seconds, so it
            // shifts the starting angle.
            c.Shape(Union([Disc(default, radius * .9f), .. teeth]).Without(Disc(default, radius * .26f)), paint,
                radius * .2f);
        });

    /// <summary>An open book that stands like a tent and serves as a house, with a pile of books beside it.</summary>
    private void BookHouse(ClayPen c)
    {
        // Each book is 34 high and stands on the one before. The pages begin 8 inside the cover on
        // the left and end 2 beyond it on the right, so the left side looks like the spine. The
        // halves are integer divisions: an odd width would lose half a unit.
        foreach (var (y, width, paint) in new[] { (0, 120, blue), (-34, 104, yellow), (-68, 112, green) })
        {
            c.Block(92 - width / 2, y - 34, width, 34, 7, paint, 7);
            c.Block(100 - width / 2, y - 26, width - 6, 17, 4, cream, 4);
        }
        c.Icon("globe-showing-europe-africa", 92, -100, 92, shadow: 0);
        c.Gable(-40, 0, 230, cream, red);
        // Here line is the height of a line of print. Lines get shorter towards the ridge, round x
        // -40: from -70 to -10 at y -104, but only from -54 to -26 at -136.
        foreach (int line in new[] { -104, -120, -136 })
            c.Line(V(-70 - (line + 104) * .5f, line), V(-10 + (line + 104) * .5f, line), 4, steel);
        c.Door(-40, 0, 80);
    }

    private void LampFoot(ClayPen c)
    {
        // the light of the lamp, then its shadow and its arm
        c.Flat(Polygon(30, V(40, -200), V(96, -220), V(190, 6), V(10, 12)), Materials.Lamp.Lighter().Fade(.38f));
        c.Blur(Oval(100, 4, 96, 22), 12, Materials.Lamp.Fade(.7f));
        c.DrawAt(-60, 0, 100, () => c.Shadow(0, 90));
        // A wide dark line, then a narrower light one moved 2 up and left, make the arm look
        // round. The balls after them hide its bend and its foot.
        c.Line(Polyline(V(-60, -20), V(-112, -150), V(44, -254)), 22, steel.Darker());
        c.Line(Polyline(V(-62, -22), V(-114, -152), V(42, -256)), 13, steel.Lighter());
        c.Ball(-112, -150, 19, 19, yellow, 7);
        c.Ball(-60, -12, 84, 22, blue, 9);
        c.Ball(-60, -22, 40, 14, blue.Lighter(), 7);
    }

    /// <summary>
    /// Drawn round the joint at the end of the arm, so it sways about that point while the light,
    /// part of LampFoot, stays still. The bulb comes first and reaches y 66; the shade ends near 45
    /// there, so only the bulb's lower part shows.
    /// </summary>
    private void LampHead(ClayPen c)
    {
        c.Ball(38, 40, 34, 26, Materials.Lamp, 8);
        c.Shape(Polygon(14, V(-26, -44), V(22, -56), V(104, 22), V(-30, 68)), blue, 16);
        c.Ball(0, -4, 15, 15, yellow, 6);
    }

    /// <summary>
    /// Boat and bucket float at y 1465 and 1470, in front of the lowest terrace, whose furthest
    /// corner is at 1385 and whose height is 46.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.8f),
        Moving(880, 250, Moves.Drift(700, 40, .5f), c => c.Icon("airplane", 0, 0, 90, shadow: 0)),
        Moving(180, 1465, Moves.Bob(6, 3.6f), PaperBoat),
        Moving(900, 1470, Moves.Bob(5, 4), c => c.Afloat("bucket", 90)),
        .. WideScreenExtras(blue, cream, c => Pencil(c, 10, -6, 200, green)),
    ];

    /// <summary>
    /// The sail is painted before the hull, which covers its lower corners: at x 30 the hull's edge
    /// is at y -36 and the sail ends at -30.
    /// </summary>
    private void PaperBoat(ClayPen c)
    {
        c.Ripple(74);
        c.Shape(Polygon(4, V(-20, -30), V(4, -96), V(30, -30)), cream.Darker(), 8);
        c.Shape(Polygon(4, V(-78, -52), V(0, -26), V(78, -52), V(40, 6), V(-40, 6)), cream, 8);
    }
}
