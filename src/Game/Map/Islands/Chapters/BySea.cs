/*
 * Describes a seaside island as shapes and drawing calls, which the base class obtains through
 * overrides. Terraces, path, scenery and the free moving parts use the island's coordinates, while
 * the methods handed to a spot or a moving part draw round its own origin. Four of the five spots
 * keep their moving parts in PartsWhenSolved; the wheel passes its rim and cabins together with
 * its stand.
 */
namespace Zimoweave;

/// <summary>Chapter "By the Sea": noon, white sand, a lighthouse, and a big wheel on the hill.</summary>
public sealed class BySea : Island
{
    /// <summary>
    /// These must stay static, because the initializer of Terraces reads them and C# lets no
    /// instance initializer use instance fields.
    /// </summary>
    private static readonly Color
        sand = new(0xFFFFEBC2), wet = new(0xFFF3CF98), cliff = new(0xFFF2CDA4), stone = new(0xFFD5CDE0),
        grass = new(0xFF93DD70), hill = new(0xFFA6DB6D), leaf = new(0xFF6FCB62), blade = new(0xFF5DBB5C),
        coral = new(0xFFFF7D6B), blue = new(0xFF5B9BF5), yellow = new(0xFFFFD25E), cream = new(0xFFFFF1D8);

    public override TimeOfDay TimeOfDay => TimesOfDay.Noon;
    protected override Color PathColour => new(0xFFFFF8E4);
    public override Vector2 Landing => V(430, 1505);

    /// <summary>
    /// Ordered from the lowest terrace, at 24, to the highest, at 84. The outlines share
    /// coordinates with PathPoints and DrawScenery, so a changed edge also affects the stairs,
    /// trees and path near it.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 24, Top: sand, Wall: wet, Drip: 0, Blob(
            "150,560 330,440 540,400 760,420 970,540 1020,740 1000,940 1030,1130 930,1290 740,1370 540,1360 " +
            "360,1410 170,1330 60,1160 90,960 50,760")),
        new(Height: 56, Top: grass, Wall: cliff, Drip: 26, Blob(
            "130,640 230,520 400,440 600,400 800,430 930,550 965,710 900,840 740,890 560,920 380,985 220,975 " +
            "120,880 95,760")),
        new(Height: 84, Top: hill, Wall: cliff, Drip: 26, Blob(
            "185,420 320,310 500,270 650,305 725,420 670,530 520,575 340,570 215,510")),
    ];

    /// <summary>
    /// Runs from the shore near the harbour up to the wheel. It crosses the terrace edges near
    /// (605, 905) and (482, 566), where DrawScenery puts the stairs, so move both together.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "872,1300 800,1262 640,1285 480,1270 400,1200 430,1110 540,1045 600,960 650,880 " +
        "720,820 640,760 530,780 440,850 405,770 460,690 480,600 450,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(482, 566, 86, 96, cream);
        c.Stairs(605, 905, 62, 96, cream);
        c.RoundTree(245, 450, 150, leaf);
        c.RoundTree(655, 430, 170, leaf);
        c.Bush(700, 470, 80, leaf);
        c.Bush(295, 500, 64, leaf);
        c.RoundTree(120, 650, 130, leaf);
        c.Bush(640, 690, 90, leaf);
        c.Palm(945, 690, 200, 8);
        c.Bush(700, 720, 70, leaf.Darker());
        c.Palm(125, 1120, 230, 10);
        c.Palm(955, 1140, 200, -10);
        c.Rock(1000, 1160, 76, stone);
        c.Rock(80, 1150, 84, stone);
        c.Tufts("250,935 500,870 850,850 590,800 590,530 350,530", 34, blade);
        c.Flowers("215,930 900,830 620,520 560,850", 36, coral);
        c.Flowers("470,880 760,880 270,540", 36, cream);
        c.Icon("coral", 850, 1130, 70);
        c.Icon("spiral-shell", 560, 1190, 50);
        c.Icon("spiral-shell", 170, 1310, 40);
    }

    /// <summary>
    /// Positions inside a spot count from the spot: the harbour's boat at (-205, 14) lands at (665,
    /// 1529) on the island. The harbour must stay first, because MakeSpot gives mission 0 a harbour
    /// picture of its own.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(870, 1515, 300, 280, Still(Harbour))
        {
            SignPosition = V(0, -96),
            PartsWhenSolved = [Moving(-205, 14, Moves.Bob(5, 3.2f), c => c.Boat(200, coral, yellow))],
        },
        new(230, 1180, 360, 260, Still(Beach))
        {
            SignPosition = V(-50, 50),
            PartsWhenSolved = [Moving(70, 100, Moves.Wander(50, 7), c => c.Icon("crab", 0, 0, 80))],
        },
        new(864, 780, 250, 410, Still(Headland)) { PartsWhenSolved = [new Gull(0, -330, 110), new Gull(30, -220, 90)] },
        new(215, 815, 360, 250, Still(Village)) { PartsWhenSolved = [Smoke(0), Smoke(.5f)] },
        new(450, 450, 360, 370, [Still(c => c.WheelStand(0, 0, 330)), Rim(), .. Cabins()])
        {
            SignPosition = V(-112, 44),
        },
    ];

    /// <summary>
    /// Draws the harbour with some water and the boat close by, because its separate picture has no sea.
    /// </summary>
    public override MissionSpot MakeSpot(int mission) => mission > 0 ? base.MakeSpot(mission)
        : new(0, 0, 300, 200, Still(Basin), Moving(-56, 8, Moves.Bob(4, 3.2f), c => c.Boat(150, coral, yellow)));

    /// <summary>
    /// A tighter harbour for the separate picture, 200 high instead of 280: the pier shrinks from
    /// 92 to 68 and the boat from 200 to 150. The pond comes first, so that the barrel and pier are
    /// painted over it.
    /// </summary>
    private void Basin(ClayPen c)
    {
        c.Pond(0, -14, 270, cream);
        c.Barrel(4, -64, 62);
        c.Pier(76, -156, 68);
    }

    private void Harbour(ClayPen c)
    {
        c.Pier(0, -188, 92);
        c.Barrel(96, -214, 66);
    }

    private void Beach(ClayPen c)
    {
        c.Parasol(-40, 0, 240, coral);
        c.Sandcastle(80, 10, 120);
    }

    private void Headland(ClayPen c)
    {
        c.Rock(80, 6, 96, stone);
        c.Lighthouse(0, 0, 410, coral);
        c.Rock(-78, 10, 76, stone);
    }

    private void Village(ClayPen c)
    {
        c.Cottage(-70, -40, 150, cream, blue);
        c.Cottage(72, 0, 164, new(0xFFFFDCC8), coral);
    }

    /// <summary>
    /// Village uses two puffs with phases 0 and .5, half a cycle apart, so that they don't rise
    /// together. They start above the right cottage; move them with it.
    /// </summary>
    private PicturePart Smoke(float phase) =>
        Moving(110, -172, Moves.Rise(90, 4, phase), c => c.Shape(Oval(0, 0, 17, 15), cream, 6));
    /// <summary>
    /// Kept apart from the still stand so that it can spin. The centre (0, -186), the 126 and the
    /// 24 are repeated in Cabins; change them together, or the cabins leave the rim.
    /// </summary>
    private PicturePart Rim() => Moving(0, -186, Moves.Spin(24), c => c.WheelRim(126, blue));
    /// <summary>
    /// Eight cabins start an eighth of the cycle apart, from 0 to .875. They orbit as separate
    /// parts, because cabins drawn in the rim would turn over with it. Four colours repeat, so
    /// cabins 0 and 4, which face each other, are both coral.
    /// </summary>
    private IEnumerable<PicturePart> Cabins() => Enumerable.Range(0, 8).Select(i =>
        Moving(0, -186, Moves.Orbit(126, 126, 24, i / 8f), c =>
            c.Cabin(46, new[] { coral, yellow, leaf, blue }[i % 4])));

    /// <summary>
    /// These parts belong to no mission spot, so they don't depend on PartsWhenSolved.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.25f),
        Moving(540, 190, Moves.Drift(1800, 260, .88f), c => c.Boat(56, blue, SKColors.White)),
        Moving(700, 1170, Moves.Wander(46, 14), c => c.Icon("turtle", 0, 0, 100)),
        Moving(120, 1520, Moves.Bob(9, 4), c => c.Afloat("spouting-whale", 150)),
        // This islet and the next boat are seen on wide screens only.
        Moving(-230, 980, Moves.Bob(0, 9), Islet),
        Moving(1330, 820, Moves.Bob(6, 4), c => c.Boat(190, blue, coral)),
        new Gull(820, 250, 160), new Gull(180, 210, 120), new Gull(960, 420, 100),
    ];

    /// <summary>
    /// Drawn round (0, 0) and placed by its moving part at x -230, well left of the terraces, whose
    /// outlines begin at x 50.
    /// </summary>
    private void Islet(ClayPen c)
    {
        c.Ripple(140);
        c.Shape(Oval(0, 0, 130, 40), sand, 12);
        c.Palm(10, -6, 220);
    }
}
