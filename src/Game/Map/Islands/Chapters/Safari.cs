/*
 * Describes one island of the map as data and drawing callbacks: terraces, a path, fixed scenery,
 * five mission spots and a set of moving parts. The class keeps no changing state; it fills in
 * members that Island declares. DrawScenery paints straight onto a ClayPen in island coordinates,
 * while MakeSpots and MakeMovingParts return parts that wrap the private drawing methods. Those
 * methods draw around a local origin with negative y pointing up, so a whole picture moves when
 * its spot or part gets another position. Within a drawing, later calls cover earlier ones, so the
 * order of statements is the depth order.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Safari": red rocks in bands, flat-topped trees, water holes, and an old baobab over it all.
/// </summary>
public sealed class Safari : Island
{
    private static readonly Color
        savanna = new(0xFFF6CF7C), plain = new(0xFFF9D88A), mesa = new(0xFFFCE29C), rust = new(0xFFE79E78),
        sand = new(0xFFFFE0A8), cream = new(0xFFFFF1D6), leaf = new(0xFF8CC46A), orange = new(0xFFFF9A5C),
        khaki = new(0xFFD9B36C), red = new(0xFFE8735A), blade = new(0xFFD9A94E);

    /// <summary>
    /// Must stay below the colours: static fields are initialised in the order they are written, so
    /// an array placed above them would pick up unset values. The upper two terraces share this one
    /// array.
    /// </summary>
    private static readonly Color[] bands = [sand, rust, rust.Lighter(), rust, red.Lighter()];

    public override TimeOfDay TimeOfDay => TimesOfDay.Honey;
    protected override Color PathColour => cream;
    protected override Vector2 LandmarkCharacterOffset => V(152, 40);

    /// <summary>
    /// Listed from low to high (34, 66, 100), with each outline overlapping the one before it. The
    /// initialiser runs once per instance, unlike the =&gt; properties above, which are evaluated
    /// on each read.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 34, Top: savanna, Wall: sand, Drip: 0, Blob(
            "130,640 320,500 560,440 800,470 960,590 1015,770 985,960 1025,1140 920,1290 700,1350 470,1365 " +
            "260,1345 110,1250 55,1060 90,860")),
        new(Height: 66, Top: plain, Wall: rust, Drip: 0, Polygon(90,
            V(120, 560), V(420, 425), V(870, 440), V(1005, 640), V(930, 885), V(620, 910), V(330, 930), V(80, 800)))
            { Layers = bands },
        new(Height: 100, Top: mesa, Wall: rust, Drip: 0, Polygon(70,
            V(450, 350), V(640, 270), V(890, 290), V(970, 430), V(880, 555), V(600, 585), V(430, 490)))
            { Layers = bands },
    ];

    /// <summary>
    /// Runs from the front edge up to (690, 510), just in front of the landmark spot at (690, 470).
    /// It crosses the front edges of the two upper terraces where DrawScenery puts the stairs, so
    /// move path, terraces and stairs together.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "700,1325 560,1292 430,1245 405,1155 515,1095 640,1070 690,1000 620,935 560,875 450,845 400,775 470,708 " +
        "590,700 675,655 660,580 690,510");

    protected override void DrawScenery(ClayPen c)
    {
        // Sits on the front edge of the top terrace, next to the path point (660, 580); the second
        // flight does the same for the middle terrace near (590, 898).
        c.Stairs(662, 568, 106, 94, cream);
        c.Stairs(590, 898, 72, 94, cream);
        Acacia(c, 500, 440, 150);
        Acacia(c, 930, 430, 160);
        Acacia(c, 290, 560, 190);
        Acacia(c, 965, 640, 150);
        Acacia(c, 95, 990, 170);
        Acacia(c, 1000, 1010, 150);
        c.Icon("cactus", 340, 990, 90);
        c.Icon("zebra", 560, 1210, 110);
        c.Rock(300, 1300, 60, rust);
        c.Rock(880, 1320, 50, rust);
        c.Rock(160, 660, 60, rust);
        c.Tufts("360,660 800,920 540,1000 340,1170 760,1230 760,540 520,780 200,1000", 40, blade);
    }

    /// <summary>A tree with a flat top.</summary>
    private static void Acacia(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 40);
        // Both branches are drawn before the leaves so that their tips, at (-22, -64) and (26,
        // -70), end hidden inside the two crowns.
        c.Line(Curve(V(0, 0), V(-3, -34), V(-22, -64)), 9, Materials.Bark);
        c.Line(Curve(V(-2, -30), V(8, -52), V(26, -70)), 7, Materials.Bark);
        // The right crown is mixed 30 percent towards a lighter green and drawn first, so the
        // darker left crown overlaps it and the two stay distinct. Union merges the pieces of a
        // crown into one outline, which avoids a seam between them.
        c.Shape(Union([Oval(20, -80, 34, 11), RoundRect(0, -82, 44, 12, 6)]), leaf.Mix(leaf.Lighter(), .3f), 7);
        c.Shape(Union([Oval(-18, -70, 42, 13), Oval(-8, -78, 28, 12)]), leaf, 8);
    });

    /// <summary>
    /// A method rather than a property initialiser, because C# does not let an initialiser refer to
    /// instance methods such as Camp. Coordinates given to Moving are relative to the spot, and the
    /// picture inside is drawn around (0, 0) again.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(215, 1185, 300, 190, Still(Camp))
        {
            SignPosition = V(64, 54),
            PartsWhenSolved = [Moving(-20, 30, Moves.Sway(.1f, 1.2f), c => c.Icon("fire", 0, 0, 56, shadow: 0))],
        },
        new(870, 1195, 280, 200, Still(Lagoon), Moving(-52, -28, Moves.Bob(3, 3), Flamingo),
            Moving(46, -8, Moves.Bob(3, 3.7f), Flamingo)),
        new(225, 805, 290, 200, Still(WaterHole)) { PartsWhenSolved = [Drop(0), Drop(.33f), Drop(.66f)] },
        new(860, 805, 280, 240, Still(LionRock))
        {
            PartsWhenSolved = [Moving(96, -130, Moves.Orbit(50, 22, 6), c => c.Icon("butterfly", 0, 0, 46, shadow: 0))],
        },
        new(690, 470, 430, 370, Still(Baobab), Moving(88, -196, Moves.Sway(.2f, 2.8f), Monkey))
        {
            SignPosition = V(-112, 44),
        },
    ];

    private void Camp(ClayPen c)
    {
        c.Tent(-60, 0, 180, khaki);
        c.Icon("pickup-truck", 76, 14, 150);
        c.Line(V(-146, -2), V(-146, -166), 6, Materials.Wood);
        // The straight edge at x = -144 lies within the pole, which covers -149 to -143, so no gap
        // shows between pole and pennant.
        c.Shape(Polygon(4, V(-144, -166), V(-96, -150), V(-144, -134)), orange, 6);
    }

    private void Lagoon(ClayPen c) => c.Pond(0, -30, 270, sand);
    private void Flamingo(ClayPen c) => c.Icon("flamingo", 0, 0, 136, shadow: 0);

    private void WaterHole(ClayPen c)
    {
        // The pond comes first so that both animals stand in front of the water.
        c.Pond(10, -20, 280, sand);
        c.Icon("elephant", -4, -4, 186, shadow: 0);
        c.Icon("rhinoceros", 104, 20, 84);
    }

    /// <summary>
    /// MakeSpots asks for three of these with phases 0, .33 and .66. They share place and speed, so
    /// only the phase keeps them from rising as a single drop.
    /// </summary>
    private PicturePart Drop(float phase) =>
        Moving(-96, -120, Moves.Rise(80, 1.8f, phase), c => c.Icon("sweat-droplets", 0, 0, 42, shadow: 0));

    private void LionRock(ClayPen c)
    {
        c.Shadow(0, 140);
        c.Shape(Polygon(22, V(-132, 8), V(-120, -34), V(-40, -52), V(70, -46), V(134, -22), V(130, 8)), rust, 18);
        // The lion's origin at y = -38 is a little below the rock's upper edge, which runs from
        // -52 to -46 there, so the body rests on the rock instead of floating over it.
        Lion(c, -18, -38);
        c.Icon("leopard", 104, 22, 84, shadow: 0);
    }

    /// <summary>A lion that lies on the rock.</summary>
    private static void Lion(ClayPen c, float x, float y) => c.DrawAt(x, y, 136, () =>
    {
        Color coat = new(0xFFFFC774), mane = new(0xFFC9763F), dark = new(0xFF6B4650);
        // The tail goes first and its tuft next, so the body covers the place where the tail
        // begins.
        c.Line(Curve(V(70, -12), V(104, -16), V(112, -44)), 9, coat.Darker());
        c.Ball(112, -48, 12, 12, mane, 5);
        c.Shape(Blob("-34,2 -30,-44 20,-54 70,-36 84,-4 70,6 -20,8"), coat, 12);
        foreach (int paw in new[] { -52, -14 }) c.Block(paw, -8, 34, 24, 11, coat.Lighter(), 6);
        // Eleven discs of radius 17 stand on a ring of radius 36 and a larger disc fills the
        // middle. Neighbouring centres are about 20 apart, less than the 34 of a disc's width, so
        // the union has a wavy rim without holes. Dividing by 11 keeps the last disc from landing
        // on the first.
        c.Shape(Union(Enumerable.Range(0, 11).Select(i =>
            Disc(V(-26, -56) + OvalPoint(i / 11f, 36, 36), 17)).Append(Disc(V(-26, -56), 36))), mane, 11);
        // Ears, eyes and nose are mirrored around x = -26, the centre of the mane; the face drawn
        // next covers the lower edge of the ears.
        foreach (int ear in new[] { -52, 0 }) c.Ball(ear, -86, 12, 12, coat, 5);
        c.Ball(-26, -54, 35, 32, coat, 9);
        c.Ball(-26, -41, 18, 13, coat.Lighter().Mix(SKColors.White, .4f), 4);
        foreach (int eye in new[] { -41, -11 }) c.Dot(V(eye, -58), 4.6f, dark);
        c.Flat(Polygon(3, V(-33, -50), V(-19, -50), V(-26, -42)), dark);
    });

    private void Baobab(ClayPen c)
    {
        c.Shadow(0, 130);
        // Each branch is bent by scaling its end point: for x = -130 it runs from -26 through -65
        // to -130. The narrow start lies inside the trunk, which is drawn afterwards and hides it.
        foreach (var (x, y) in new[] { (-130, -236), (-66, -290), (14, -306), (88, -280), (142, -220) })
            c.Line(Curve(V(x * .2f, -130), V(x * .5f, -190), V(x, y)), 26,
                Materials.Bark.Lighter().Mix(Materials.Plank, .6f));
        c.Shape(Blob("-78,4 -64,-60 -62,-130 -40,-196 40,-196 62,-130 64,-60 82,4 0,-4"), Materials.Plank, 20);
        // Each crown is centred close to a branch tip from the list above, so change both lists
        // together. The middle crown comes last and overlaps its neighbours. A half width of 54
        // gives a main oval about 24 high from its centre, plus a smaller one shifted up and to
        // the left.
        foreach (var (x, y, halfWidth) in new[] { (-132, -236, 54), (146, -222, 52), (-70, -292, 62), (92, -288, 60),
            (12, -314, 66) })
        {
            c.Shape(Union([Oval(x, y, halfWidth, halfWidth * .44f),
                Oval(x - halfWidth * .2f, y - halfWidth * .26f, halfWidth * .62f, halfWidth * .4f)]), leaf, 12);
        }
        c.Block(-24, -96, 46, 62, 22, new(0xFF7A5468), 8);
        c.Icon("giraffe", -142, 12, 214);
        c.Icon("parrot", 46, -290, 60, shadow: 0);
    }

    private void Monkey(ClayPen c)
    {
        c.Line(V(0, -60), V(0, 30), 5, leaf.Darker());
        c.Icon("monkey", 6, 92, 86, shadow: 0);
    }

    /// <summary>
    /// These positions are in island coordinates. The turtle and the boat have y values beyond the
    /// lowest terrace edge at 1365, which puts them off the shore.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        Moving(560, -30, Moves.Drift(2600, 260, .7f), c => c.Cloud(240, TimeOfDay.Cloud)),
        Moving(200, 260, Moves.Bob(16, 9), c => c.AirBalloon(170, red, sand)),
        Moving(160, 1480, Moves.Bob(5, 3.6f), c => c.Afloat("turtle", 90)),
        Moving(940, 1460, Moves.Bob(6, 4), c => c.Boat(140, khaki, cream)),
        Moving(760, 1010, Moves.Wander(40, 11), c => c.Icon("peacock", 0, 0, 90)),
        .. WideScreenExtras(orange, cream, c => Acacia(c, 10, -6, 210)),
    ];
}
