/*
 * Builds a toy island for the Island base class, with one palette of five brick colours shared by
 * the terrace walls and the castle. BrickWall makes a drawing callback for each terrace, while
 * Wall stacks larger bricks for the castle. The merry-go-round is split into turntable, horses and
 * canopy, because the horses must be drawn between the other two. Drawing methods use local units
 * with the ground at y 0 and up as negative, and later calls paint over earlier ones.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Play Time": a lawn on building bricks, kites in the sky, a merry-go-round and a castle of bricks.
/// </summary>
public sealed class PlayTime : Island
{
    private static readonly Color
        lime = new(0xFFCDE86E), lawn = new(0xFFD6EE7C), hill = new(0xFFE0F38C), orange = new(0xFFFFB27C),
        cream = new(0xFFFFF6DC), red = new(0xFFFF7F7A), blue = new(0xFF6FA4F8), yellow = new(0xFFFFD25E),
        green = new(0xFF6CCB7A), lilac = new(0xFFB79BF5);

    /// <summary>
    /// Must stay below the colours: static fields are set in the order of the text, and higher up
    /// this array would be filled with default values. Wall counts on five entries through its % 5,
    /// while BrickWall uses the array's length.
    /// </summary>
    private static readonly Color[] bricks = [red, yellow, blue, green, orange];

    public override TimeOfDay TimeOfDay => TimesOfDay.Candy;
    protected override Color PathColour => cream;

    /// <summary>
    /// The height is written twice for each terrace, because the callback is not told it; keep
    /// Height and the BrickWall argument equal. Bricks are 48 wide at a spacing of 45, so
    /// neighbours overlap by 3 units and leave no gap.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 48, Top: lime, Wall: orange, Drip: 0, Blob(
            "160,640 320,500 560,440 800,460 960,600 1010,780 980,960 1020,1130 930,1290 720,1340 540,1380 " +
            "330,1345 150,1300 70,1120 110,940 70,780")) { Studs = BrickWall(48), StudSpacing = 45 },
        new(Height: 60, Top: lawn, Wall: orange, Drip: 0, Blob(
            "130,720 160,580 340,460 600,420 830,440 960,560 980,720 920,850 760,920 560,890 380,885 210,860"))
            { Studs = BrickWall(60), StudSpacing = 45 },
        new(Height: 86, Top: hill, Wall: orange, Drip: 0, Blob(
            "430,420 540,310 720,270 880,310 945,420 890,530 740,585 570,565 450,510"))
            { Studs = BrickWall(86), StudSpacing = 45 },
    ];

    /// <summary>Returns a function that draws a wall of toy bricks, in one to three rows.</summary>
    private static Action<ClayPen, Vector2, int> BrickWall(float height) => (c, position, i) =>
    {
        // The cast rounds down: heights 48, 60 and 86 give 1, 2 and 3 rows. A height under 26
        // would give no rows and draw nothing.
        int rows = (int)(height / 26);
        // The rows share the height plus 4 units, so the lowest reaches slightly past the wall's
        // foot. The three terraces get bricks 52, 32 and 30 high.
        float brickHeight = (height + 4) / rows;
        // Odd rows move 12 units to the right, so that the joints do not line up. The colour moves
        // on by one per stud and by two per row: stud 4 in row 1 gives 6 % 5 = 1, yellow. The stud
        // number must not be negative, or the index would be too.
        for (int row = 0; row < rows; row++)
            c.Block(position.X - 24 + row % 2 * 12, position.Y + row * brickHeight, 48, brickHeight, 6,
                bricks[(i + row * 2) % bricks.Length], 7);
    };

    /// <summary>
    /// Climbs from 300,1318 to 680,510, before the castle spot at 690,460. The stairs in
    /// DrawScenery stand close to its points 635,585 and 450,865.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "300,1318 420,1272 540,1242 635,1180 630,1095 530,1050 425,1010 420,935 450,865 550,818 660,795 " +
        "700,725 610,690 565,635 635,585 680,510");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(640, 570, 90, 96, cream);
        c.Stairs(438, 872, 66, 96, cream);
        c.Lolly(470, 430, 140, red);
        c.Lolly(910, 440, 160, green);
        c.RoundTree(360, 510, 150, green, yellow);
        c.RoundTree(250, 560, 140, green, red);
        c.Lolly(965, 640, 130, lilac);
        c.RoundTree(95, 960, 130, green, yellow);
        c.Lolly(1000, 990, 150, red);
        c.Icon("game-die", 480, 1160, 66);
        c.Icon("yo-yo", 770, 1290, 74);
        c.Icon("puzzle-piece", 300, 985, 70);
        c.Icon("bowling", 800, 960, 76);
        c.Tufts("560,980 340,1180 640,1300 800,880 350,700 820,540", 34, green);
        c.Flowers("720,1120 520,760 900,560", 38, red);
        c.Flowers("350,1070 760,640 690,980", 38, cream);
    }

    /// <summary>
    /// The order of parts is their layering. For the merry-go-round this puts the horses over the
    /// turntable and its pole, and the canopy over the horses.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(205, 1180, 280, 170, Still(Goal),
            Moving(20, 22, Moves.Wander(70, 5), c => c.Icon("soccer-ball", 0, 0, 64))),
        new(855, 1190, 290, 240, Still(Picnic),
            Moving(-104, -70, Moves.Sway(.08f, 4), c => c.Icon("balloon", 14, 0, 150, shadow: 0))),
        new(240, 810, 270, 260, Still(Slide))
        {
            PartsWhenSolved =
            [
                Moving(-70, -150, Moves.Peek(22, 4), c => c.Icon("front-facing-baby-chick", 0, 0, 58, shadow: 0)),
            ],
        },
        new(865, 805, 260, 280, [Still(Turntable), .. Horses(), Still(Canopy)]),
        new(690, 460, 360, 350, Still(Castle))
        {
            SignPosition = V(104, 44),
            PartsWhenSolved = [Flag(-118, -318, red), Flag(118, -318, blue), Flag(0, -236, yellow)],
        },
    ];

    private void Goal(ClayPen c)
    {
        c.Shadow(0, 130);
        // The strings are 22 apart and their lower ends are moved out by 6 percent, from 110 to
        // 116.6, so the net widens towards the ground.
        for (int x = -110; x <= 110; x += 22) c.Line(V(x, -136), V(x * 1.06f, -4), 2.4f, Materials.White.Fade(.9f));
        for (int y = -120; y < 0; y += 22) c.Line(V(-114, y), V(114, y), 2.4f, Materials.White.Fade(.9f));
        // The frame comes after the net and covers its loose ends: the cross strings stop at 114,
        // inside the posts, which cover 110 to 126.
        foreach (int side in new[] { -118, 118 }) c.Block(side - 8, -146, 16, 150, 8, Materials.White, 6);
        c.Block(-126, -152, 252, 17, 8, Materials.White, 6);
    }

    private void Picnic(ClayPen c)
    {
        var rug = Polygon(14, V(-130, -34), V(104, -40), V(140, 18), V(-104, 26));
        c.Shape(rug, red, 6);
        // The stripes run past the rug and are trimmed to it. Both directions are half
        // transparent, so the cream is stronger where they cross, which makes the checks.
        c.DrawInside(rug, () =>
        {
            for (int i = -3; i < 4; i++) c.Line(V(i * 42 - 8, -50), V(i * 42 + 12, 40), 16, cream.Fade(.5f));
            foreach (int y in new[] { -26, 4 }) c.Line(V(-150, y), V(150, y), 13, cream.Fade(.5f));
        });
        c.Icon("teddy-bear", 4, 4, 210);
        c.Icon("basket", 100, 14, 84);
    }

    private void Slide(ClayPen c)
    {
        c.Shadow(0, 130);
        foreach (int x in new[] { -104, -38 }) c.Block(x - 7, -196, 14, 198, 6, blue);
        // Six rungs, from y -24 up to -144. Their ends at -100 and -42 lie on the two posts.
        for (int step = 1; step < 7; step++) c.Line(V(-100, -24 * step), V(-42, -24 * step), 8, yellow);
        // One curve serves shade, chute and inner surface, so a change here moves all three. The
        // shade is 12 units lower and drawn first, and the narrow light strip goes last.
        var chute = Curve(V(-40, -150), V(10, -128), V(52, -60), V(124, -16));
        c.Line(chute.Moved(0, 12), 52, red.Darker());
        c.Shape(chute.Thickened(50, line: true), red, 12);
        c.Shape(chute.Moved(0, -3).Thickened(26, line: true), red.Lighter(), 5);
        c.Roof(-71, -190, 116, yellow);
    }

    private void Turntable(ClayPen c)
    {
        c.Shadow(0, 130);
        c.Ball(0, -14, 126, 34, lilac, 10);
        c.Ball(0, -24, 118, 29, cream, 6);
        c.Block(-9, -210, 18, 190, 8, yellow);
    }

    /// <summary>
    /// The three horses share one orbit and start a third of a cycle apart. The f in 3f matters:
    /// whole-number division would give phase 0 for all, and they would ride as one.
    /// </summary>
    private IEnumerable<PicturePart> Horses() => Enumerable.Range(0, 3).Select(i =>
        Moving(0, -28, Moves.Orbit(78, 10, 12, i / 3f), c => c.Icon("carousel-horse", 0, 0, 104, shadow: 0)));

    private void Canopy(ClayPen c)
    {
        var roof = Blob("0,-282 52,-232 132,-190 126,-158 66,-146 0,-142 -66,-146 -126,-158 -132,-190 -52,-232");
        c.Shape(roof, red, 16);
        c.DrawInside(roof, () =>
        {
            // The wedges begin at -290, above the roof's tip at -282, and are trimmed to the roof,
            // so they fill it right up to the point.
            foreach (int side in new[] { -1, 1 })
                c.Shape(Polygon(4, V(0, -290), V(side * 34, -136), V(side * 84, -136)), cream, 8);
        });
        // The beads follow the hem: -150 in the middle and -168 at x 114 on either side.
        for (int i = -3; i <= 3; i++) c.Ball(i * 38, -150 - 2 * i * i, 9, 9, yellow, 4);
        c.Ball(0, -284, 12, 12, yellow, 5);
    }

    private void Castle(ClayPen c)
    {
        c.Shadow(0, 170);
        // The middle wall covers x -96 to 96 and is 4 x 44 = 176 high. The towers, 264 high, are
        // drawn after it and overlap it by 24 units on each side, so they stand in front. The last
        // argument starts their colours at different places.
        Wall(c, -96, 4, 4, 0);
        Wall(c, -168, 2, 6, 1);
        Wall(c, 72, 2, 6, 3);
        c.Block(-34, -84, 68, 84, 34, new(0xFF6B5A8E), 10);
        foreach (int side in new[] { -1, 1 }) c.Window(side * 120, -150, 40, Materials.Lamp);
    }

    /// <summary>A wall of toy bricks, drawn from the lowest row up. The top row has knobs.</summary>
    private static void Wall(ClayPen c, float left, int columns, int rows, int firstColour)
    {
        // Row 0 is the lowest, with its upper edge at -44, and row 5 reaches -264. Colours move by
        // one per column and two per row, so bricks side by side or directly above each other
        // differ; row 1, column 2 with firstColour 0 gives 4, orange.
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
            {
                float x = left + column * 48, y = -44 * (row + 1);
                // The knob is drawn before its brick, which hides the lowest 6 of its 18 units, so
                // 12 stand out.
                if (row == rows - 1) c.Block(x + 12, y - 12, 24, 18, 6, bricks[(row + column + firstColour) % 5], 4);
                c.Block(x, y, 48, 44, 6, bricks[(row * 2 + column + firstColour) % 5], 9);
            }
    }

    /// <summary>
    /// The pole runs from 44 below the origin to 30 above it, and the cloth is fixed at its upper
    /// end, so both swing around a point on the pole.
    /// </summary>
    private PicturePart Flag(float x, float y, Color cloth) => Moving(x, y, Moves.Sway(.07f, 2.4f, x), c =>
    {
        c.Line(V(0, 44), V(0, -30), 6, Materials.Wood);
        c.Shape(Polygon(5, V(2, -30), V(52, -16), V(2, 0)), cloth, 7);
    });

    /// <summary>
    /// The kites have y 300 and less, above the land; sailboat and seal have 1450 and more, in
    /// front of it.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.05f),
        Moving(200, 300, Moves.Bob(22, 6), c => c.Icon("kite", 0, 0, 170, shadow: 0)),
        Moving(985, 220, Moves.Bob(16, 5), c => c.Icon("kite", 0, 0, 110, shadow: 0)),
        Moving(930, 1450, Moves.Bob(6, 3.4f), c => c.Afloat("sailboat", 140)),
        Moving(560, 1490, Moves.Bob(5, 4), c => c.Afloat("seal", 110)),
        .. WideScreenExtras(red, yellow, c => c.Lolly(10, -6, 200, blue)),
    ];
}
