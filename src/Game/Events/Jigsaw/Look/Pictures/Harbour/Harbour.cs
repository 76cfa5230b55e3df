/*
 * Composes the harbour scene from sky to pier and lists what moves in it. DrawStaticParts fixes
 * the depth: sky, headland, sea, town, nearer sea, quay, ships, sea floor and pier are painted in
 * turn, and a later one covers an earlier one. MakeMovingParts adds the parts that rest on the
 * pieces and move in the complete picture, and MakeFinalParts adds the beacon and the smoke that
 * only the complete picture has. Several of these parts are tied by their coordinates to still
 * things, such as the crane, the lighthouse and the funnel.
 */
namespace Zimoweave;

/// <summary>
/// A harbour at noon: two anglers have caught the same boot, and the crane unloads a polar bear who won't leave his
/// bath.
/// </summary>
public sealed partial class Harbour : JigsawPicture
{
    private static readonly Color
        sky = new(0xFF7CCBF8), sea = new(0xFF4FD0D8), deep = new(0xFF1D6FC0), coral = new(0xFFFF6F5E),
        cream = new(0xFFFFF3DC), yellow = new(0xFFFFCB45), navy = new(0xFF2B4C9B), mint = new(0xFF7FDDB0),
        lilac = new(0xFFB79CF2), stone = new(0xFFC9BFD6), pink = new(0xFFFFA0C4),
        wood = new(0xFFC98A55), leaf = new(0xFF74C95C);

    protected override void DrawStaticParts(ClayPen c)
    {
        c.Gradient(RoundRect(0, 0, 2000, 700), sky, new(0xFFC7EEFA), new(0xFFFFE9C4));
        c.Icons("sun-with-face 1150,260,180", shadow: 0);
        foreach (var (x, y, size) in new[] { (150f, 130f, 250f), (820f, 90f, 210f), (1480f, 150f, 240f) })
            c.Cloud(size, Materials.White, V(x, y));
        // AirBalloon takes no position, so the canvas itself is moved. Without the Restore
        // everything painted afterwards would be shifted by (470, 130).
        c.Canvas.Save();
        c.Canvas.Translate(470, 130);
        c.AirBalloon(210, coral, yellow);
        c.Canvas.Restore();
        DrawAir(c);
        DrawHeadland(c);
        // The sea starts at y = 690, 10 units above the end of the sky, and covers the foot of the
        // headland.
        c.Waves(RoundRect(0, 690, 2000, 930), sea, new(0xFF2FA3DC), 120);
        DrawTown(c);
        // A second sea from y = 840 covers the foot of the town's hill. Both seas end at y = 1620,
        // where the water of the sea floor already lies over them.
        c.Waves(RoundRect(0, 840, 2000, 780), sea, new(0xFF2FA3DC), 120);
        DrawQuay(c);
        DrawSteamer(c);
        DrawCrane(c);
        DrawSmallBoats(c);
        DrawSeaFloor(c);
        DrawPier(c);
    }

    /// <summary>Draws everything in the air. The little plane pulls a banner with hearts.</summary>
    private static void DrawAir(ClayPen c)
    {
        // The banner ends near x = 1360, where the tow line to the plane begins. The hearts need
        // the banner beneath them.
        c.Shape(Blob("980,330 1080,306 1210,340 1340,310 1360,380 1220,410 1080,380 980,400"), pink, 12);
        c.Icons("red-heart 1040,388,64 two-hearts 1160,400,70 red-heart 1280,386,64", shadow: 0);
        c.Line(V(1360, 346), V(1422, 330), 5, navy);
        c.Icons("""
            small-airplane 1480,390,160
            kite 940,190,150
            parachute 1370,240,170
            kite 1660,340,130,40
            parachute 690,250,120
            """, shadow: 0);
        // The three lengths of bunting meet at (520, 10) and (1240, 4) and run past both sides of
        // the picture, so they look like one string.
        c.Bunting(V(-20, 6), V(520, 10), 34, 62, coral, cream, yellow, navy);
        c.Bunting(V(520, 10), V(1240, 4), 44, 62, mint, cream, pink, coral);
        c.Bunting(V(1240, 4), V(2020, 10), 40, 62, yellow, cream, coral, lilac);
    }

    private void DrawHeadland(ClayPen c)
    {
        c.Shape(Blob("1440,640 1600,520 1790,470 2060,500 2060,900 1440,900"), leaf, 26);
        c.Shape(Blob("1560,800 1700,700 1860,690 2060,720 2060,930 1560,930"), stone, 22);
        // The glow in MakeFinalParts is placed at (1800, 170) to sit on this tower, so the two
        // must be moved together.
        c.Lighthouse(1800, 560, 490, coral);
        c.RoundTree(1940, 580, 170, new(0xFF4FAE5C), coral);
        c.Cottage(1650, 580, 150, cream, navy);
        c.Icons("""
            bird 1960,330,90
            cloud 1950,240,130
            ewe 1720,690,92
            goat 1930,700,110
            ewe 1840,680,80
            palm-tree 1590,690,110
            """);
    }

    /// <summary>Draws the town: rows of narrow houses, each in its own colour.</summary>
    private void DrawTown(ClayPen c)
    {
        Color[] walls = [yellow, coral, mint, new(0xFFFFA9C4), sky, lilac, cream, new(0xFFFFA458)];
        c.Shape(Blob("-60,360 160,250 420,270 700,420 900,640 900,900 -60,900"), leaf, 24);
        c.Icon("church", 250, 350, 210);
        // The rows have 4, 5 and 6 houses and step down by 150 units. The lower rows are painted
        // later and stand in front.
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 4 + row; i++)
            {
                // This number only picks colours and may repeat: the last house of row 0 and the
                // first of row 1 are both 3.
                int own = row * 3 + i;
                // Odd rows shift 40 units to the left, so the houses do not line up. Houses are
                // 168 wide at a step of 150 and overlap by 18. For own = 11 the colours are
                // walls[3] and walls[5]. For own = 2 both indices are 2, and only Darker keeps the
                // two colours apart.
                c.Gable(70 + i * 150 + row % 2 * -40, 480 + row * 150, 168, walls[own % 8],
                    walls[(own * 3 + 4) % 8].Darker());
                // As row * 3 drops out of own % 3, the lamps burn in columns 0 and 3 of every row.
                c.Window(70 + i * 150 + row % 2 * -40, 440 + row * 150, 42, own % 3 == 0 ? Materials.Lamp : default);
                c.Door(92 + i * 150 + row % 2 * -40, 480 + row * 150, 46);
            }
        c.Icons("cat 410,352,84 deciduous-tree 640,470,130 potted-plant 20,640,70 bicycle 700,790,110");
    }

    private void DrawQuay(ClayPen c)
    {
        c.Bricks(RoundRect(-10, 850, 830, 130), stone, 96, 46);
        // The planks end at y = 862 and so cover the top 12 units of the bricks.
        c.Planks(RoundRect(-10, 800, 850, 62), new(0xFFE3BE93), 32);
        c.Animal("pig-face", 90, 850, 190, navy, new(0xFFFF9DB4), V(-34, -50), V(30, -30), () => c.Buttons(yellow));
        c.Animal("cow-face", 230, 850, 200, coral, cream, V(-30, -30), V(38, -62), () => c.Scarf(yellow));
        // The bottom of the crate, 770 + 90 = 860, lies on the planks.
        c.Crate(320, 770, 150, 90, wood, "fish", 3, 74);
        c.Crate(480, 770, 150, 90, mint, "lemon tangerine", 3, 66);
        c.Barrel(680, 860, 96);
        c.Icons("ring-buoy 60,978,100 anchor 400,984,110 ring-buoy 740,978,100", shadow: 0);
    }

    /// <summary>
    /// The load must hang at the end of the crane's rope at x = 846. The three doves get 7, 8 and 9
    /// as the last number of their orbits, so they do not circle in step.
    /// </summary>
    public override IEnumerable<PicturePart> MakeMovingParts() =>
    [
        MakeMovingPart(846, 470, Moves.Sway(.06f, 5), DrawCraneLoad),
        MakeHiddenZimo(1652, 486, 110),
        MakeMovingPart(330, 1180, Moves.Bob(8, 4), c => c.Boat(300, navy, yellow)),
        MakeMovingPart(1010, 1262, Moves.Bob(7, 3), c => c.Icon("seal", 0, 0, 170, shadow: 0)),
        MakeMovingPart(1420, 1760, Moves.Wander(50, 9), c => c.Icon("octopus", 0, 0, 250, shadow: 0)),
        .. new[] { V(1060, 160), V(700, 420), V(1560, 190) }.Select((position, i) =>
            MakeMovingPart(position.X, position.Y, Moves.Orbit(46, 20, 7 + i),
                c => c.Icon("dove", 0, 0, 110, shadow: 0))),
    ];

    /// <summary>
    /// The smoke leaves the funnel, which spans x = 1250 to 1400. Its four puffs have the phases 0,
    /// .25, .5 and .75, so they follow one another; i / 4 in integers would give 0 for all.
    /// </summary>
    public override IEnumerable<PicturePart> MakeFinalParts() =>
    [
        MakeMovingPart(1800, 170, Moves.Twinkle(3), c => c.Blur(Oval(0, 0, 150, 110), 40, yellow.Fade(.8f))),
        .. Enumerable.Range(0, 4).Select(i => MakeMovingPart(1330, 470, Moves.Rise(330, 6, i / 4f),
            c => c.Shape(Disc(default, 40), Materials.White, 12))),
    ];
}
