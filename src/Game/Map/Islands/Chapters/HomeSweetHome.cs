/*
 * Describes one island as data and drawing code that the Island base class takes through
 * overrides. Terraces and PathPoints are built once per instance by their initialisers, while
 * MakeSpots and MakeMovingParts build new parts on each call. The private methods draw around a
 * local origin at ground level, with negative y pointing up, and Still or Moving wraps them into
 * parts for a mission spot. Scenery, path and spots use the large map coordinates instead. Within
 * a method the order of calls is the layering, since later shapes paint over earlier ones.
 */
namespace Zimoweave;

/// <summary>Chapter "Home Sweet Home": late sun on a lawn, washing in the wind, and a house with lit windows.</summary>
public sealed class HomeSweetHome : Island
{
    private static readonly Color
        lawn = new(0xFFBFE27C), meadow = new(0xFFCBE883), hill = new(0xFFD6EC8C), brick = new(0xFFF2C39A),
        cream = new(0xFFFFF3DC), leaf = new(0xFF86CC5E), amber = new(0xFFFFC25C), tile = new(0xFFF0785A),
        blue = new(0xFF6C9DF0), rose = new(0xFFFF9A9E);

    public override TimeOfDay TimeOfDay => TimesOfDay.Honey;
    protected override Color PathColour => cream;

    /// <summary>
    /// Listed from the lowest and widest to the highest and narrowest: the outline points span
    /// about 985, 900 and 470 units in x. Stairs, path and spots repeat map positions on these
    /// outlines, so reshaping a terrace means checking them too.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 44, Top: lawn, Wall: brick, Drip: 24, Blob(
            "200,560 380,470 540,440 720,455 900,540 1020,720 1000,920 1035,1110 950,1270 760,1360 560,1345 " +
            "380,1375 170,1320 50,1160 85,960 55,760 100,640")),
        new(Height: 58, Top: meadow, Wall: brick, Drip: 24, Blob(
            "170,600 330,470 540,420 760,455 930,570 985,720 930,860 760,905 560,890 380,930 200,890 95,780 105,680")),
        new(Height: 84, Top: hill, Wall: brick, Drip: 24, Blob(
            "310,430 420,310 550,275 690,305 780,420 740,530 590,580 440,570 335,510")),
    ];

    /// <summary>
    /// Runs from the front edge at 690,1322 up to 560,510, just in front of the house spot at
    /// 550,462.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "690,1322 560,1300 440,1262 405,1170 500,1110 608,1085 655,1015 620,950 580,880 480,840 400,780 430,705 " +
        "540,700 600,640 575,570 560,510");

    protected override void DrawScenery(ClayPen c)
    {
        // Both stairs sit where the path changes terrace: this one by path point 575,570, the next
        // between 620,950 and 580,880. Move stairs and path together.
        c.Stairs(580, 566, 88, 96, cream);
        c.Stairs(598, 888, 64, 96, cream);
        c.RoundTree(355, 445, 150, leaf, amber);
        c.RoundTree(745, 450, 165, amber);
        c.RoundTree(150, 600, 160, leaf, tile);
        c.RoundTree(945, 620, 170, amber);
        c.Bush(300, 600, 76, leaf);
        c.Bush(790, 580, 84, leaf);
        c.RoundTree(90, 1010, 150, amber);
        c.RoundTree(1000, 1010, 150, leaf, amber);
        c.Bush(500, 1010, 74, leaf);
        c.Icon("closed-mailbox-with-raised-flag", 800, 1305, 100);
        c.Fence(252, 1336, 3, 60);
        c.Tufts("330,860 700,850 560,1190 860,1240 380,520 690,540 170,920", 34, leaf.Darker());
        c.Flowers("720,640 320,1010 930,900 480,1330", 38, rose);
        c.Flowers("660,800 760,1000 600,1230 160,690", 38, cream);
    }

    /// <summary>
    /// The spots go from the front of the island to the back, and the house comes last. The first
    /// two numbers are map positions; positions inside the parts are relative to them.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(230, 1190, 290, 220, Still(Kennel))
        {
            PartsWhenSolved = [Moving(85, 20, Moves.Wander(34, 5), c => c.Icon("dog", 0, 0, 120))],
        },
        new(850, 1175, 340, 230, [Still(WashingLine), .. Washing()]),
        new(215, 800, 280, 230, Still(Bath)) { PartsWhenSolved = [Bubbles(0), Bubbles(.4f), Bubbles(.7f)] },
        new(845, 800, 300, 250, Still(LivingRoom))
        {
            PartsWhenSolved = [Moving(-120, 16, Moves.Wander(20, 9), c => c.Icon("cat", 0, 0, 84))],
        },
        new(550, 462, 400, 350, Still(Home))
        {
            SignPosition = V(-104, 44), PartsWhenSolved = [Smoke(0), Smoke(.35f), Smoke(.7f)],
        },
    ];

    private void Kennel(ClayPen c)
    {
        c.Gable(-20, 0, 210, blue.Lighter(), tile);
        c.Block(-62, -86, 84, 86, 40, new(0xFF6B5A8E), 10);
        c.Icon("bone", -70, 26, 54);
    }

    private void WashingLine(ClayPen c)
    {
        // Post and crossbar are centred on side by starting half their width to the left: 7 for
        // the 14 wide post, 30 for the 60 wide bar. The post starts at -204 and is 204 high, so it
        // ends on the ground.
        foreach (int side in new[] { -150, 150 })
        {
            c.DrawAt(side, 0, 100, () => c.Shadow(0, 26));
            c.Block(side - 7, -204, 14, 204, 6, Materials.Wood);
            c.Block(side - 30, -206, 60, 12, 5, Materials.Wood);
        }
        // The ends at y -198 lie inside the crossbars, which cover -206 to -194, and the middle
        // sags to -170.
        c.Line(Arc(V(-150, -198), V(0, -170), V(150, -198)), 4, Materials.White);
    }

    /// <summary>
    /// Yields one part per garment, so that the clothes can swing separately. The caller spreads
    /// them after the still part, which puts them in front of the line.
    /// </summary>
    private IEnumerable<PicturePart> Washing()
    {
        (string Name, int Size)[] clothes = [("t-shirt", 104), ("dress", 120), ("socks", 84)];
        // The index gives x positions -94, 0 and 94 and phases 0, .3 and .6, so neighbours do not
        // swing in step. Lowering the icon by .94 of its size, 97.76 for the shirt, makes it hang
        // from the swinging point instead of standing on it.
        return clothes.Select((cloth, i) => Moving(-94 + 94 * i, -188, Moves.Sway(.09f, 2.6f, i * .3f), c =>
            c.Icon(cloth.Name, 0, cloth.Size * .94f, cloth.Size, shadow: 0)));
    }

    private void Bath(ClayPen c)
    {
        c.Shadow(0, 110);
        c.Icon("bathtub", 0, 8, 260, shadow: 0);
        c.Icon("duck", 92, 22, 66);
    }

    /// <summary>
    /// The phase sets both the start in the cycle and the place over the bath: 0, .4 and .7 give x
    /// -60, -8 and 31.
    /// </summary>
    private PicturePart Bubbles(float phase) =>
        Moving(-60 + 130 * phase, -150, Moves.Rise(150, 4.5f, phase), c => c.Icon("bubbles", 0, 0, 56, shadow: 0));

    private void LivingRoom(ClayPen c)
    {
        c.Ball(0, 8, 150, 40, rose, 8);
        c.Line(Oval(0, 6, 126, 30), 6, cream);
        c.Icon("couch-and-lamp", 6, 6, 240, shadow: 0);
    }

    private void Home(ClayPen c)
    {
        // The chimney comes first so that the roofs drawn after it can cover its foot.
        c.Block(82, -322, 40, 110, 6, tile.Darker());
        c.Block(76, -330, 52, 18, 6, tile);
        // The wing uses the local units of this DrawAt, where the wall is 100 wide, while the
        // windows below use the units of the spot. Numbers cannot be carried from one to the other
        // unchanged.
        c.DrawAt(0, 0, 300, () =>
        {
            c.Shadow(0, 62);
            c.Block(-50, -60, 100, 60, 4, cream, 9);
            c.Roof(0, -52, 126, tile);
        });
        c.Gable(-62, 6, 176, cream, tile);
        c.Door(-62, 6, 74);
        c.Window(-62, -104, 36, Materials.Lamp);
        c.Window(50, -78, 56, Materials.Lamp);
        c.Window(114, -78, 44, Materials.Lamp);
        foreach (int pot in new[] { 30, 90, 138 }) c.Bush(pot, 8, 44, leaf);
        c.Icon("potted-plant", -148, 12, 70);
    }

    /// <summary>
    /// Starts above the middle of the chimney cap, which is 76 + 52 / 2 = 102, and 6 units over its
    /// top at -330. If Home moves the chimney, this must follow.
    /// </summary>
    private PicturePart Smoke(float phase) =>
        Moving(102, -336, Moves.Rise(110, 5, phase), c => c.Ball(0, 0, 20, 17, SKColors.White, 6));

    /// <summary>
    /// The floating things have y from 1455 to 1495, in front of the lowest terrace, whose outline
    /// points end at 1375.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.2f),
        Moving(930, 1455, Moves.Bob(5, 3.4f), c => c.Afloat("otter", 120)),
        Moving(1010, 1495, Moves.Bob(4, 2.9f), c => c.Afloat("baby-chick", 60)),
        Moving(150, 1480, Moves.Bob(7, 4), c => c.Boat(150, tile, cream)),
        Moving(720, 960, Moves.Orbit(70, 34, 8), c => c.Icon("butterfly", 0, 0, 52, shadow: 0)),
        .. WideScreenExtras(blue, cream, c => c.RoundTree(10, -6, 200, amber)),
    ];
}
