/*
 * Describes a fruit-themed island to the base class Island, with terraces whose walls look like
 * cut melon. The outline of the lowest terrace, the path round the bay and the animals and fruit
 * afloat in it depend on one another, so they must be changed together. MakeSpots combines still
 * drawings with moving parts, and the helpers Bee and Smoke take a phase so that several copies do
 * not move in step. Many fruit shapes are ovals cut in half by a rectangle or filled with lines
 * that are clipped to their outline.
 */
namespace Zimoweave;

/// <summary>Chapter "Fruit Basket": a melon island round a quiet bay in the morning, with pips in its walls.</summary>
public sealed class FruitBasket : Island
{
    private static readonly Color
        meadow = new(0xFFB7E56E), lawn = new(0xFFC2EA7A), hill = new(0xFFCFF088), flesh = new(0xFFFF8587),
        rind = new(0xFFF4FBD8), cream = new(0xFFFFF6DC), leaf = new(0xFF5FC873), orange = new(0xFFFFB347),
        red = new(0xFFF55F6E), soil = new(0xFFB98058), green = new(0xFF46B368), yellow = new(0xFFFFD75E);

    /// <summary>
    /// Must stay below the colours: static fields are initialised in the order of the text, so
    /// further up it would copy rind and flesh before they are set. The terraces share this one
    /// array, so a change to an element would reach them all.
    /// </summary>
    private static readonly Color[] slice = [rind, flesh, flesh, flesh];

    public override TimeOfDay TimeOfDay => TimesOfDay.Morning;
    protected override Color PathColour => cream;

    /// <summary>
    /// Lowest terrace first. In the first outline, the points from 690,1330 by way of 560,1170 to
    /// 410,1310 turn inwards and form the bay. An initialiser may not use instance members, so
    /// slice and Pip have to be static.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 50, Top: meadow, Wall: flesh, Drip: 0, Blob(
            "120,640 300,500 540,440 780,455 960,560 1020,760 1000,980 1035,1160 940,1320 800,1375 690,1330 650,1220 " +
            "560,1170 450,1200 410,1310 290,1385 130,1330 50,1160 90,960 60,800"))
            { Layers = slice, Studs = Pip, StudSpacing = 46 },
        new(Height: 60, Top: lawn, Wall: flesh, Drip: 0, Blob(
            "150,600 320,470 560,430 800,450 960,570 985,720 920,850 760,905 560,885 380,910 210,890 110,770"))
            { Layers = slice, Studs = Pip, StudSpacing = 46 },
        new(Height: 86, Top: hill, Wall: flesh, Drip: 0, Blob(
            "380,420 500,310 680,275 840,315 910,420 850,530 700,580 530,565 400,510"))
            { Layers = slice, Studs = Pip, StudSpacing = 46 },
    ];

    /// <summary>
    /// Draws one pip for the place and index handed in. Even pips sit 28 below the place and odd
    /// ones 36, as i % 2 is taken before the product with 8, so the row zigzags.
    /// </summary>
    private static void Pip(ClayPen c, Vector2 position, int i) =>
        c.Shape(Oval(position.X, position.Y + 28 + i % 2 * 8, 5, 8), new(0xFF6A4150), 2);

    /// <summary>
    /// Starts to the right of the bay, passes behind it at about y 1085 and ends at (645,505), in
    /// front of the pavilion's spot at (645,465).
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "760,1330 735,1240 725,1150 640,1088 520,1082 415,1060 395,985 470,930 505,870 600,828 700,795 705,715 " +
        "610,685 555,630 610,565 645,505");

    protected override void DrawScenery(ClayPen c)
    {
        // The stairs bridge the terrace edges on the path, near (610,565) and between (470,930)
        // and (505,870).
        c.Stairs(602, 560, 90, 96, cream);
        c.Stairs(494, 884, 66, 96, cream);
        c.RoundTree(430, 430, 150, leaf, red);
        c.RoundTree(870, 435, 160, leaf, orange);
        c.RoundTree(300, 555, 160, leaf, yellow);
        c.RoundTree(950, 630, 150, leaf, red);
        c.RoundTree(100, 700, 130, leaf, orange);
        c.RoundTree(80, 1000, 140, leaf, red);
        c.RoundTree(1005, 960, 150, leaf, yellow);
        c.Icon("grapes", 800, 990, 80);
        c.Icon("pear", 310, 1000, 64);
        c.Icon("green-apple", 560, 1010, 56);
        c.Icon("peach", 818, 1345, 58);
        c.Icon("kiwi-fruit", 330, 1310, 60);
        c.Icon("blueberries", 830, 590, 64);
        c.Tufts("370,690 800,720 640,990 900,1050 340,1150 760,540", 34, leaf);
        c.Flowers("560,760 330,930 780,900", 38, cream);
    }

    /// <summary>
    /// The cherries hang from (0, -204), the underside of the beam in SwingFrame, and are drawn 152
    /// below that point. They therefore swing from the beam like a pendulum instead of rocking
    /// about their own middle.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(895, 1210, 240, 270, Still(JuiceBar))
        {
            PartsWhenSolved = [Moving(84, -190, Moves.Bob(4, 2.4f), c => c.Icon("parrot", 0, 0, 70, shadow: 0))],
        },
        new(215, 1200, 290, 190, Still(Patch)) { PartsWhenSolved = [Bee(-40, -130, 0), Bee(60, -110, .4f)] },
        new(250, 810, 210, 300, Still(Pineapple)) { PartsWhenSolved = [Smoke(0), Smoke(.5f)] },
        new(865, 805, 260, 250, Still(SwingFrame),
            Moving(0, -204, Moves.Sway(.14f, 3.2f), c => c.Icon("cherries", 0, 152, 168, shadow: 0))),
        new(645, 465, 370, 340, Still(Pavilion))
        {
            SignPosition = V(112, 44), PartsWhenSolved = [Bee(-110, -280, .1f), Bee(130, -250, .5f), Bee(10, -90, .8f)],
        },
    ];

    private PicturePart Bee(float x, float y, float phase) =>
        Moving(x, y, Moves.Orbit(50, 24, 4.4f, phase), c => c.Icon("honeybee", 0, 0, 48, shadow: 0));

    private void Patch(ClayPen c)
    {
        // The rows go from back to front. The far one is narrower but still centred: for -88, the
        // left edge is -131.2 and the width 262.4. The plants shift left by a quarter of the row's
        // distance, so at -88 they stand at x -110, -22 and 66.
        foreach (int row in new[] { -88, -44, 0 })
        {
            c.Shape(RoundRect(-140 - row * .1f, row - 20, 280 + row * .2f, 34, 17), soil, 8);
            for (int i = -1; i <= 1; i++) c.Icon("strawberry", i * 88 + row * .25f, row + 2, 82, shadow: 0);
        }
    }

    private void JuiceBar(ClayPen c)
    {
        c.Shadow(0, 120);
        foreach (int x in new[] { -88, 88 }) c.Block(x - 7, -170, 14, 170, 6, cream);
        // The glasses come before the counter, whose top plate from y -102 to -82 hides their feet
        // at -84.
        c.Icon("tropical-drink", -42, -84, 88, shadow: 0);
        c.Icon("tropical-drink", 40, -84, 88, shadow: 0);
        c.Block(-104, -92, 208, 92, 14, orange, 14);
        c.Block(-112, -102, 224, 20, 9, cream, 6);
        c.Icon("tangerine", 0, -12, 66, shadow: 0);
        // The rectangle ends at y -280 + 116 = -164, the middle of the oval, so the upper half is
        // left. This local slice hides the static field of the same name within the method.
        var slice = Oval(0, -164, 126, 104).Within(RoundRect(-140, -280, 280, 116));
        c.Shape(slice, orange, 14);
        var fruit = Oval(0, -164, 106, 86).Within(RoundRect(-140, -280, 280, 116));
        c.Shape(fruit, cream, 6);
        for (int i = 0; i < 5; i++)
        {
            // Five segments fill the upper half, from .51 to .99 of a turn, each .08 wide with .02
            // between them. The sum a + b is twice the point midway between them, so the factor
            // .06 moves the tip .12 of the way outwards and keeps the tips from meeting at the
            // hub.
            Vector2 a = OvalPoint(.51f + i * .1f, 96, 76), b = OvalPoint(.59f + i * .1f, 96, 76), hub = V(0, -170);
            c.Shape(Polygon(8, hub + (a + b) * .06f, hub + a, hub + b), yellow.Mix(orange, .5f), 6);
        }
    }

    private void Pineapple(ClayPen c)
    {
        c.Shadow(0, 90);
        // The leaves start at y -186 and are drawn first, so the body, which reaches up to -204,
        // covers their roots. The tallest leaf is last and lies over the others.
        foreach (var (x, y) in new[] { (-64, -262), (64, -262), (-34, -296), (34, -296), (0, -312) })
            c.Shape(Blob(V(-14, -186), V(x * .7f - 10, -236), V(x, y), V(x * .6f + 12, -226), V(14, -186)), leaf, 8);
        var body = Oval(0, -100, 92, 104);
        c.Shape(body, yellow, 20);
        c.DrawInside(body, () =>
        {
            // Two sets of slanting lines cross at mid-height, at x i * 40, and form diamonds. They
            // run well past the body, so that its corners are filled too, and DrawInside trims
            // them.
            for (int i = -5; i < 6; i++)
                foreach (int side in new[] { -1, 1 })
                    c.Line(V(i * 40 - side * 110, -210), V(i * 40 + side * 110, 10), 4, orange.Darker().Fade(.55f));
        });
        c.Door(0, 2, 84);
        foreach (int side in new[] { -1, 1 }) c.Window(side * 46, -122, 42, Materials.Lamp);
    }

    private PicturePart Smoke(float phase) =>
        Moving(0, -300, Moves.Rise(70, 4, phase), c => c.Ball(0, 0, 14, 12, cream, 5));

    /// <summary>A swing on which two cherries sit.</summary>
    private void SwingFrame(ClayPen c)
    {
        c.Shadow(0, 130);
        foreach (int side in new[] { -1, 1 })
        {
            c.Line(V(side * 104, -212), V(side * 128, -2), 15, Materials.Wood);
            c.Line(V(side * 104, -212), V(side * 84, -8), 13, Materials.Wood.Darker());
        }
        c.Block(-122, -224, 244, 20, 9, Materials.Plank, 7);
        foreach (int x in new[] { -96, -60, 62, 98 }) c.Ball(x, -224, 20, 13, leaf, 6);
    }

    /// <summary>Half a melon on four posts.</summary>
    private void Pavilion(ClayPen c)
    {
        c.Shadow(0, 170);
        c.Ball(0, -10, 166, 34, cream, 9);
        c.Ball(0, -18, 148, 27, rind, 5);
        // The inner posts are 12 longer and end at y -4 instead of -16, because the round floor
        // comes further forward in the middle. Their tops at -150 vanish behind the melon.
        foreach (int x in new[] { -118, -42, 42, 118 })
            c.Block(x - 10, -150, 20, MathF.Abs(x) > 100 ? 134 : 146, 8, cream, 7);
        c.Icon("basket", 0, -2, 92, shadow: 0);
        // The rectangle ends at y -146, the centre of the oval, and leaves a dome. The cut face is
        // painted over that straight edge later.
        var dome = Oval(0, -146, 168, 176).Within(RoundRect(-190, -330, 380, 184));
        c.Shape(dome, green, 22);
        c.DrawInside(dome, () =>
        {
            // The stripes start together at (0, -330), just above the dome's top at -322, and fan
            // out to x -140 and 140 near the rim.
            foreach (int stripe in new[] { -2, -1, 0, 1, 2 })
                c.Line(Curve(V(0, -330), V(stripe * 44, -280), V(stripe * 70, -150)), 17, green.Lighter().Fade(.9f));
        });
        c.Shape(Oval(0, -146, 170, 30), rind, 6);
        c.Shape(Oval(0, -143, 154, 23), flesh, 8);
        // Nine pips, 28 apart from x -112 to 112. The sine makes their height look irregular but
        // keeps it within 9 of y -142, so they stay on the flesh even near its narrow ends.
        for (int i = 0; i < 9; i++) c.Flat(Oval(-112 + i * 28, -142 + 9 * MathF.Sin(i * 2.2f), 4, 6), new(0xFF6A4150));
        c.Icon("cherries", 8, -312, 64, shadow: 0);
    }

    /// <summary>
    /// The lemon at (560,1360) and the turtle at (500,1290) float inside the bay of the lowest
    /// terrace. If that outline changes, check that they are still on water.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.45f),
        Moving(560, 1360, Moves.Bob(5, 3.4f), c => c.Afloat("lemon", 70)),
        Moving(500, 1290, Moves.Wander(24, 9), c => c.Afloat("turtle", 90)),
        Moving(130, 1490, Moves.Bob(5, 4), c => c.Afloat("coconut", 80)),
        Moving(960, 1470, Moves.Bob(6, 4), c => c.Boat(140, red, rind)),
        Moving(950, 190, Moves.Bob(12, 8), c => c.AirBalloon(110, orange, yellow)),
        .. WideScreenExtras(orange, cream, c => c.RoundTree(10, -6, 200, leaf, orange)),
    ];
}
