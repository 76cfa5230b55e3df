/*
 * Builds a woodland island for the base class Island out of fixed points, colours and drawing
 * methods. Terraces, path and scenery make up the ground; MakeSpots adds the pictures of the
 * missions, and MakeMovingParts the waterfall, clouds, fireflies and animals. Where a figure moves
 * within a picture, the spot is split into layers: a still back, the figure, and in the hollow
 * tree and the den a still front. Glow draws the fireflies both in a spot and across the island.
 * Their scattered places are worked out from an index, not drawn at random, so they are the same
 * each time.
 */
namespace Zimoweave;

/// <summary>Chapter "Forest Friends": a misty wood with a waterfall, lanterns in a tree house, and fireflies.</summary>
public sealed class ForestFriends : Island
{
    private static readonly Color
        moss = new(0xFF84C97E), glade = new(0xFF93D387), hill = new(0xFFA4DC92), earth = new(0xFFC7A684),
        trail = new(0xFFF3E9CC), fir = new(0xFF4FAF86), leaf = new(0xFF7CC46A), red = new(0xFFF0695F),
        cream = new(0xFFFFF8E8), lantern = new(0xFFFFD564), stone = new(0xFFB9C4C4), bark = new(0xFFAD7A56);

    public override TimeOfDay TimeOfDay => TimesOfDay.Mist;
    protected override Color PathColour => trail;

    /// <summary>
    /// Lowest terrace first, with front edges at y 1378, 925 and 580. The second outline passes
    /// (910,860) and (740,905), and the waterfall at x 776 hangs on that stretch of its edge.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: moss, Wall: earth, Drip: 26, Blob(
            "140,650 300,500 540,435 790,450 960,570 1025,760 995,950 1030,1140 930,1300 740,1350 560,1340 " +
            "380,1378 190,1325 60,1180 85,980 55,800")),
        new(Height: 60, Top: glade, Wall: earth, Drip: 26, Blob(
            "160,590 330,460 570,420 810,445 960,570 985,720 910,860 740,905 560,885 360,925 190,880 95,770 100,670")),
        new(Height: 88, Top: hill, Wall: earth, Drip: 26, Blob(
            "250,420 370,310 560,270 730,310 800,420 740,530 580,580 400,570 280,510")),
    ];

    /// <summary>
    /// Ends at (530,505), in front of the tree house's spot at (530,465). The stairs in DrawScenery
    /// stand where these points climb a terrace, near (535,565) and between (415,940) and
    /// (465,870).
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "310,1325 430,1285 560,1248 650,1180 640,1095 530,1060 430,1020 415,940 465,870 560,832 665,805 700,735 " +
        "620,690 520,670 495,610 535,565 530,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(520, 566, 92, 94, trail);
        c.Stairs(440, 890, 68, 94, trail);
        c.Pine(310, 440, 170, fir);
        c.Pine(375, 405, 130, fir);
        c.Pine(730, 430, 180, fir);
        c.Pine(780, 470, 120, leaf);
        c.Pine(840, 540, 190, fir);
        c.Pine(930, 590, 170, leaf);
        c.Pine(230, 560, 180, fir);
        c.Pine(140, 640, 160, leaf);
        c.Pine(360, 620, 110, fir);
        // The basin of the waterfall that MakeMovingParts adds at the same x of 776, higher up at
        // y 880. Move one and the water misses the pond.
        c.Pond(776, 985, 150, stone);
        c.Pine(80, 960, 190, fir);
        c.Pine(1005, 1010, 190, fir);
        c.Pine(940, 985, 130, leaf);
        c.Pine(330, 1010, 120, leaf);
        c.Icon("mushroom", 545, 1170, 64);
        c.Icon("brown-mushroom", 500, 1180, 46);
        c.Icon("hedgehog", 660, 1290, 84);
        c.Icon("wood", 800, 1310, 70);
        c.Icon("brown-mushroom", 790, 640, 54);
        c.Tufts("330,830 600,760 560,990 340,1180 720,1240 650,540 860,890 470,1240", 38, fir);
        c.Flowers("800,880 370,700 600,1010", 36, cream);
    }

    /// <summary>
    /// The parts of a spot are painted in the order given. In the den, Honey comes after the bear,
    /// so the pot and the bush stand in front of it. The camp fire is a part of its own at x -50,
    /// where Camp crosses its two logs.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(205, 1195, 260, 250, Still(MushroomHouse))
        {
            // Both puffs start at the mouth of the chimney in MushroomHouse: its left edge 50 plus
            // half its width of 28 gives x 64, and its top is y -226. The .5f puts the second puff
            // half a cycle behind; without it the two would coincide and look like one.
            PartsWhenSolved =
            [
                Moving(64, -226, Moves.Rise(80, 4), Smoke),
                Moving(64, -226, Moves.Rise(80, 4, .5f), Smoke),
            ],
        },
        new(870, 1205, 280, 190, Still(Camp),
            Moving(-50, 8, Moves.Sway(.09f, 1.1f), c => c.Icon("fire", 0, 0, 90, shadow: 0))),
        new(235, 805, 240, 290, Still(Hollow),
            Moving(2, -92, Moves.Peek(18, 5), c => c.Icon("owl", 0, 0, 86, shadow: 0)), Still(Perch)),
        new(860, 800, 260, 200, Still(Den),
            Moving(0, 12, Moves.Peek(14, 6, .3f), c => c.Icon("bear", 0, 0, 106, shadow: 0)), Still(Honey)),
        new(530, 465, 420, 370, Still(TreeHouse))
        {
            SignPosition = V(-112, 44), PartsWhenSolved = [.. Enumerable.Range(0, 5).Select(Firefly)],
        },
    ];

    private void Smoke(ClayPen c) => c.Ball(0, 0, 14, 12, cream, 5);
    /// <summary>
    /// Spreads the fireflies evenly in x and unevenly in y. The product is taken before the
    /// remainder: for i = 3, 201 % 170 is 31, which gives (82, -121). The height stays between -90
    /// and -259 for any i from 0 up, and i * .31f keeps the lights from twinkling in step.
    /// </summary>
    private PicturePart Firefly(int i) =>
        Moving(-170 + i * 84, -90 - i * 67 % 170, Moves.Twinkle(2.6f, i * .31f), Glow);

    /// <summary>
    /// The blurred disc goes first as a halo, and the small sharp dot on top of it makes the core.
    /// Here default is the point (0, 0).
    /// </summary>
    private void Glow(ClayPen c)
    {
        c.Blur(Disc(default, 14), 8, lantern.Fade(.9f));
        c.Dot(default, 6, cream);
    }

    /// <summary>
    /// Drawn from back to front: the cap comes after the chimney and the stem, so it hides the
    /// chimney's foot and the top of the stem.
    /// </summary>
    private void MushroomHouse(ClayPen c)
    {
        c.Shadow(0, 110);
        c.Block(50, -226, 28, 60, 6, stone);
        c.Shape(Blob("-66,4 -60,-60 -50,-124 50,-124 60,-60 66,4 0,8"), cream, 16);
        var cap = Blob("0,-244 70,-222 118,-166 124,-116 60,-98 0,-94 -60,-98 -124,-116 -118,-166 -70,-222");
        c.Shape(cap, red, 22);
        c.DrawInside(cap, () =>
        {
            // These are the spots on the cap, and DrawInside keeps them within its outline.
            foreach (var position in Points("-70,-150 -10,-204 34,-140 88,-166 -104,-118 0,-112"))
                c.Ball(position.X, position.Y, 19, 15, cream, 5);
        });
        c.Door(-12, 4, 82);
        c.Window(38, -48, 34, lantern);
        c.Icon("chipmunk", -96, 14, 78);
    }

    private void Camp(ClayPen c)
    {
        c.Tent(62, -10, 190, leaf.Mix(lantern, .35f));
        c.Blur(Oval(-50, 2, 90, 30), 14, lantern.Fade(.6f));
        // The two logs mirror each other about x -50 and cross at (-50, 6), right under the fire.
        foreach (int side in new[] { -1, 1 }) c.Line(V(-50 - side * 40, 16), V(-50 + side * 40, -4), 17, bark);
        c.Icon("wood", -124, 18, 66);
    }

    /// <summary>The trunk of the hollow tree. The owl looks out between it and the front.</summary>
    private void Hollow(ClayPen c)
    {
        c.Shadow(0, 100);
        // The boughs start inside the trunk and are drawn before it, so their lower ends are
        // hidden. Perch later covers the upper ends with leaves, so its clumps have to stay near
        // (-96, -236) and (88, -250).
        foreach (var (x, y) in new[] { (-96, -236), (88, -250) })
            c.Line(Curve(V(0, -150), V(x * .5f, -200), V(x, y)), 24, bark.Darker());
        c.Shape(Blob("-88,6 -62,-50 -58,-130 -66,-226 -20,-206 22,-230 64,-212 58,-130 64,-50 92,6 0,-2"), bark, 20);
        // The dark hole reaches from y -176 to -68. The owl sits in front of it, and the perch,
        // from -84 to -42, covers the lower rim.
        c.Ball(2, -122, 46, 54, new(0xFF5C4258), 10);
    }

    /// <summary>The front of the hollow tree: a perch for the owl, the leaves, and a hedgehog.</summary>
    private void Perch(ClayPen c)
    {
        c.Shape(Blob("-50,-70 0,-84 54,-70 46,-48 0,-42 -44,-48"), bark, 8);
        // A clump is three ovals joined into one shape, so no inner edges show. The side ovals sit
        // .4 of halfWidth off the middle and are .6 wide to each side, which together gives the
        // full halfWidth: 50 means x - 50 to x + 50.
        foreach (var (x, y, halfWidth) in new[] { (-96, -244, 50), (92, -256, 54), (-10, -252, 60) })
            c.Shape(Union([Oval(x - halfWidth * .4f, y, halfWidth * .6f, halfWidth * .44f),
                Oval(x + halfWidth * .4f, y, halfWidth * .6f, halfWidth * .44f),
                Oval(x, y - halfWidth * .3f, halfWidth * .6f, halfWidth * .5f)]), leaf, 12);
        c.Icon("hedgehog", 78, 14, 74);
    }

    private void Den(ClayPen c)
    {
        c.Cave(0, 0, 250, stone);
        foreach (var (x, y, halfWidth) in new[] { (-62, -166, 44), (14, -196, 56), (84, -150, 40) })
            c.Ball(x, y, halfWidth, halfWidth * .36f, leaf, 8);
    }

    private void Honey(ClayPen c)
    {
        c.Icon("honey-pot", 92, 14, 80);
        c.Bush(-104, 10, 60, leaf);
    }

    /// <summary>
    /// Boughs, crown, trunk, huts and ladder are painted in that order, each over the one before.
    /// The huts stand at y -126 and -170, just below the tops of their platforms at -128 and -172,
    /// so no gap shows.
    /// </summary>
    private void TreeHouse(ClayPen c)
    {
        c.Shadow(0, 120);
        foreach (var (x, y) in new[] { (-130, -220), (136, -214) })
            c.Line(Curve(V(0, -90), V(x * .6f, -130), V(x, y)), 30, bark.Darker());
        c.Shape(Union([Oval(-124, -240, 82, 62), Oval(126, -236, 84, 62), Oval(-50, -296, 88, 66),
            Oval(56, -300, 92, 66), Oval(0, -236, 130, 70)]), fir.Mix(leaf, .5f), 24);
        c.Shape(Blob("-74,6 -48,-60 -44,-160 -30,-230 30,-230 44,-160 48,-60 78,6 0,-4"), bark, 20);
        c.Block(-152, -128, 130, 16, 6, Materials.Plank);
        c.Gable(-92, -126, 104, cream, red);
        c.Door(-92, -126, 44);
        c.Block(18, -172, 136, 16, 6, Materials.Plank);
        c.Gable(88, -170, 112, lantern.Lighter(), fir);
        c.Window(88, -202, 34, lantern);
        c.Door(0, 0, 82);
        // Six rungs, from y -16 up to -111. The rails drawn afterwards cover their ends and reach
        // -118, which is within the left platform that spans -128 to -112.
        for (int rung = 0; rung < 6; rung++)
            c.Line(V(-124, -16 - rung * 19), V(-88, -16 - rung * 19), 7, Materials.Plank);
        foreach (int rail in new[] { -124, -88 }) c.Line(V(rail, 0), V(rail, -118), 6, Materials.Wood);
        // Each point is the middle of a lantern, and its cord goes up 26 units. For (148, -130)
        // the cord ends at y -156, exactly the underside of the right platform.
        foreach (var position in Points("-30,-190 24,-140 148,-130"))
        {
            c.Line(position - V(0, 26), position, 3, Materials.Bark);
            c.Ball(position.X, position.Y, 11, 13, lantern, 5);
        }
    }

    /// <summary>
    /// The remainders keep the fireflies within x 120 to 979 and y 660 to 1259. The first five step
    /// on by (173, 131); the sixth wraps in both directions, since 865 % 860 is 5 and 655 % 600 is
    /// 55, and lands at (125, 715).
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        new Waterfall(776, 880, 72, 88),
        .. Clouds(.15f),
        .. Enumerable.Range(0, 6).Select(i =>
            Moving(120 + i * 173 % 860, 660 + i * 131 % 600, Moves.Twinkle(3, i * .27f), Glow)),
        Moving(560, 930, Moves.Wander(40, 12), c => c.Icon("deer", 0, 0, 104)),
        Moving(480, 1490, Moves.Bob(5, 3.6f), c => c.Afloat("beaver", 110)),
        Moving(950, 1460, Moves.Bob(6, 4), c => c.Boat(130, bark, leaf)),
        .. WideScreenExtras(bark, leaf, c => c.Pine(10, -6, 220, fir)),
    ];
}
