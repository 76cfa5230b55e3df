/*
 * Describes one island of the map for the base class Island: colours, three stacked terraces, a
 * path, fixed scenery, mission spots and moving parts. Terraces and PathPoints are built once per
 * instance, while DrawScenery, MakeSpots and MakeMovingParts supply the rest when they are called.
 * Terraces, path and scenery share the island's coordinates, where y grows downwards, so a change
 * to one often needs a change to the others. The methods behind the spots draw round the spot's
 * own point instead, with the ground near y 0 and negative y above it.
 */
namespace Zimoweave;

/// <summary>Chapter "Farmyard": ploughed fields in the late sun, a red barn and a wind wheel.</summary>
public sealed class Farmyard : Island
{
    /// <summary>
    /// Static, because the initialiser of Terraces uses these colours and may not refer to instance
    /// members of the object being built.
    /// </summary>
    private static readonly Color
        wheat = new(0xFFF4DC7C), pasture = new(0xFFBFE07A), hill = new(0xFFCDE888), clayey = new(0xFFDDAA78),
        cream = new(0xFFFFF4DC), leaf = new(0xFF9AD05E), red = new(0xFFE8644F), orange = new(0xFFFF9F5B),
        straw = new(0xFFFFD25E), blue = new(0xFF7FB2F0), soil = new(0xFFD09A5C);

    public override TimeOfDay TimeOfDay => TimesOfDay.Honey;
    protected override Color PathColour => cream;

    /// <summary>
    /// Listed from the lowest terrace to the highest; the front edge moves back each time, with a
    /// largest y of 1372, then 925, then 575. An outline is a string of x,y pairs parted by spaces,
    /// so a piece continued with + must end in a space. Without it, 500,1372 and 300,1340 would run
    /// together as 500,1372300,1340.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: wheat, Wall: clayey, Drip: 22, Blob(
            "150,620 330,490 560,435 790,455 950,560 1020,740 985,930 1025,1130 900,1290 700,1345 500,1372 " +
            "300,1340 120,1270 55,1090 95,900 75,750")) { Pattern = TerracePatterns.Furrows(soil, 44) },
        new(Height: 58, Top: pasture, Wall: clayey, Drip: 24, Blob(
            "150,590 340,465 570,420 800,445 950,555 990,700 930,850 770,915 570,895 380,925 200,890 100,780 100,680")),
        new(Height: 84, Top: hill, Wall: clayey, Drip: 24, Blob(
            "200,420 320,310 500,275 670,310 740,420 690,525 540,575 360,570 225,510")),
    ];

    /// <summary>
    /// Ends at (480,505), just below the barn's spot at (465,462). On the way it climbs the two
    /// upper terraces, near (500,570) and between (450,945) and (500,885).
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "390,1322 520,1298 640,1258 675,1170 580,1110 460,1085 405,1015 450,945 500,885 600,838 690,790 660,705 " +
        "540,690 490,630 500,570 480,505");

    protected override void DrawScenery(ClayPen c)
    {
        // Both flights stand where the path meets the front edge of a terrace. If the path or an
        // outline moves, they have to move with it.
        c.Stairs(500, 562, 88, 96, cream);
        c.Stairs(488, 888, 66, 96, cream);
        c.RoundTree(250, 440, 150, leaf, red);
        c.RoundTree(715, 440, 140, leaf, orange);
        c.RoundTree(840, 540, 160, leaf, red);
        c.RoundTree(920, 590, 140, leaf);
        c.RoundTree(130, 640, 130, leaf, orange);
        c.RoundTree(80, 980, 140, leaf, red);
        c.RoundTree(1000, 980, 140, leaf, orange);
        Scarecrow(c, 560, 1040, 130);
        c.Icon("ear-of-corn", 300, 1000, 70);
        c.Icon("ear-of-corn", 240, 1020, 60);
        c.Icon("carrot", 780, 1010, 62);
        c.Icon("jack-o-lantern", 700, 1010, 54);
        Wallow(c, 520, 1212);
        c.Icon("dog", 575, 772, 96);
        c.Fence(296, 1318, 3, 52);
        c.Barrel(760, 1300, 66);
        c.Tufts("360,700 800,650 560,780 330,900 620,540 870,870", 34, leaf.Darker());
        c.Flowers("600,620 400,800 780,890", 38, red);
    }

    /// <summary>
    /// DrawAt puts the origin at (x, y), so the shapes use small local numbers. The mud comes first
    /// because later shapes cover earlier ones.
    /// </summary>
    private static void Wallow(ClayPen c, float x, float y) => c.DrawAt(x, y, 100, () =>
    {
        c.Flat(Blob("-84,2 -40,-20 30,-22 82,-4 56,18 -30,20"), soil.Darker().Fade(.6f));
        c.Icon("pig", 0, 4, 104, shadow: 0);
    });

    /// <summary>
    /// The foot of the post is the origin: a block is given by left, top, width and height, so the
    /// post starts at y -70 and ends at 0.
    /// </summary>
    private static void Scarecrow(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 22);
        c.Block(-4, -70, 8, 70, 3, Materials.Wood, 3);
        c.Block(-42, -58, 84, 8, 4, Materials.Wood, 3);
        // The shirt hides the middle of the crossbar. The bar reaches 42 to each side and the
        // shirt 28, so 14 units of arm stick out.
        c.Shape(Polygon(5, V(-28, -62), V(28, -62), V(22, -24), V(-22, -24)), blue, 6);
        c.Ball(0, -76, 15, 15, straw, 5);
        // The brim covers y -94 to -82 and so hides the top of the head, which reaches -91. The
        // crown ends at -87, inside the brim, and leaves no gap.
        c.Ball(0, -88, 26, 6, soil, 3);
        c.Block(-13, -104, 26, 17, 6, soil, 4);
        foreach (int eye in new[] { -5, 5 }) c.Dot(V(eye, -77), 2, new(0xFF6B4A5E));
    });

    /// <summary>
    /// The first two numbers place a spot on the island, and the positions of its parts count from
    /// there. The wind wheel is a part of its own so that it can spin while the barn stands still.
    /// Its position (152, -262) is the top of the mast in Barn, so change both together.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(870, 1185, 270, 230, Still(HenHouse))
        {
            PartsWhenSolved = [Moving(-96, 26, Moves.Wander(30, 5), c => c.Icon("front-facing-baby-chick", 0, 0, 54))],
        },
        new(215, 1190, 280, 160, Still(Pond),
            Moving(-6, -26, Moves.Wander(26, 8), c => c.Icon("duck", 0, 0, 104, shadow: 0)))
        {
            PartsWhenSolved = [Moving(70, 2, Moves.Wander(22, 7), c => c.Icon("baby-chick", 0, 0, 46, shadow: 0))],
        },
        new(855, 805, 290, 190, Still(Meadow))
        {
            PartsWhenSolved = [Moving(10, -150, Moves.Orbit(90, 26, 8), c => c.Icon("butterfly", 0, 0, 46, shadow: 0))],
        },
        new(240, 805, 280, 200, Still(Hay), Moving(56, 22, Moves.Wander(30, 9), c => c.Icon("tractor", 0, 0, 150))),
        new(465, 462, 400, 350, Still(Barn), Moving(152, -262, Moves.Spin(9), Vanes)) { SignPosition = V(-94, 44) },
    ];

    /// <summary>
    /// The legs are drawn before the house, which stands 40 units above the ground and covers their
    /// upper ends at y -50.
    /// </summary>
    private void HenHouse(ClayPen c)
    {
        foreach (int leg in new[] { -74, 64 }) c.Block(leg, -50, 12, 52, 4, Materials.Wood);
        c.Shadow(0, 110);
        c.Gable(0, -40, 200, orange, red);
        c.Block(-26, -112, 52, 74, 26, new(0xFF6B4A5E), 8);
        c.Shape(Polygon(4, V(-24, -42), V(24, -42), V(64, 10), V(12, 10)), Materials.Plank, 6);
        // The rungs follow the slant of the ramp: each lies 12 lower, starts 11 further right and
        // ends 9 further right. The first runs from x -10 to 32 at y -32, the last from 23 to 59
        // at y 4.
        for (int rung = 0; rung < 4; rung++)
            c.Line(V(-10 + rung * 11, -32 + rung * 12), V(32 + rung * 9, -32 + rung * 12), 4, Materials.Bark);
        c.Icon("rooster", 92, 14, 110);
    }

    private void Pond(ClayPen c)
    {
        c.Pond(0, -34, 270, clayey.Lighter());
        foreach (var position in Points("-116,-40 -100,-52 112,-46")) c.Cattail(position.X, position.Y, 100, leaf);
        c.Icon("lotus", 70, -56, 52, shadow: 0);
    }

    private void Meadow(ClayPen c)
    {
        c.Fence(-130, -46, 7, 74);
        c.Icon("ewe", 78, -2, 116);
        c.Icon("cow", -48, 12, 170);
    }

    private void Hay(ClayPen c)
    {
        // The third bale rests on the other two, whose tops are at y -66 and -72, so it must stay
        // last in the list to be painted over them.
        foreach (var (x, y) in new[] { (-88, -4), (-30, -10), (-60, -62) })
        {
            // Shadow is given no y, so DrawAt first moves the origin to the foot of the bale.
            c.DrawAt(x, y, 100, () => c.Shadow(0, 36));
            c.Block(x - 36, y - 62, 84, 62, 30, straw.Darker(), 10);
            c.Ball(x - 8, y - 31, 30, 31, straw, 8);
            c.Line(Oval(x - 8, y - 31, 18, 19), 3.5f, straw.Darker());
            c.Line(Oval(x - 8, y - 31, 7, 8), 3.5f, straw.Darker());
        }
    }

    private void Barn(ClayPen c)
    {
        c.Line(V(152, 0), V(152, -262), 9, Materials.Wood);
        foreach (int side in new[] { -1, 1 }) c.Line(V(152 + side * 34, 2), V(152, -200), 7, Materials.Wood);
        c.Block(-178, -216, 72, 216, 20, cream.Darker(), 14);
        c.Ball(-142, -214, 38, 34, blue, 12);
        c.Shadow(-10, 150);
        var front =
            Polygon(6, V(-118, 0), V(-118, -138), V(-82, -210), V(0, -252), V(82, -210), V(118, -138), V(118, 0));
        c.Shape(front, red, 20);
        c.DrawInside(front, () =>
        {
            // The boards start at y -260, above the slope of the roof, and DrawInside cuts them
            // off at the outline of the front. Steps of 24 from -96 give nine boards, the last at
            // 96.
            for (int x = -96; x < 118; x += 24) c.Line(V(x, -260), V(x, 0), 3, red.Darker().Fade(.4f));
        });
        c.Line(Polyline(V(-132, -134), V(-90, -216), V(0, -262), V(90, -216), V(132, -134)), 20, cream);
        c.Block(-58, -112, 116, 112, 6, cream, 8);
        foreach (int side in new[] { -1, 1 })
        {
            // The middle of a door leaf is at side * 27. The left leaf spans x -50 to -4 and the
            // right one 4 to 50, which leaves a gap of 8 between them and 8 of the cream frame
            // beside each.
            c.Block(side * 27 - 23, -104, 46, 104, 3, red.Darker(), 6);
            c.Line(V(side * 27 - 21, -100), V(side * 27 + 21, -4), 7, cream);
            c.Line(V(side * 27 + 21, -100), V(side * 27 - 21, -4), 7, cream);
        }
        c.Ball(0, -172, 30, 30, cream, 8);
        c.Ball(0, -172, 20, 20, new(0xFF6B4A5E), 6);
        c.Ball(0, -162, 17, 9, straw, 4);
    }

    /// <summary>
    /// Drawn round (0, 0), the part's own position, so that the wheel turns about its hub and not
    /// beside the mast.
    /// </summary>
    private void Vanes(ClayPen c)
    {
        for (int i = 0; i < 8; i++)
        {
            // A blade widens from the hub to radius 62, from .03 of a turn before i / 8 to .045
            // after it. That makes it .075 wide and leaves .05 free before the next. The number of
            // blades is even, so cream and blue alternate all the way round.
            Vector2 inner = OvalPoint(i / 8f, 12, 12), a = OvalPoint(i / 8f - .03f, 62, 62),
                b = OvalPoint(i / 8f + .045f, 62, 62);
            c.Shape(Polygon(4, inner, a, b), i % 2 == 0 ? cream : blue, 5);
        }
        c.Ball(0, 0, 12, 12, straw, 5);
    }

    /// <summary>
    /// These positions are island coordinates again. The goose at y 1470 and the boat at 1430 lie
    /// beyond the lowest terrace, whose outline ends at 1372, so they float on open water.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.3f),
        Moving(66, 1470, Moves.Bob(5, 3.4f), c => c.Afloat("goose", 110)),
        Moving(960, 1430, Moves.Bob(6, 4), c => c.Boat(140, red, cream)),
        Moving(560, 230, Moves.Drift(1500, 70, .8f), c => c.Icon("dove", 0, 0, 70, shadow: 0)),
        Moving(600, 950, Moves.Orbit(80, 26, 7), c => c.Icon("butterfly", 0, 0, 48, shadow: 0)),
        .. WideScreenExtras(red, cream, c => c.RoundTree(10, -6, 200, leaf, red)),
    ];
}
