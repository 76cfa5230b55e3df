/*
 * Builds an island of traffic for the Island base class: terraces, a path, scenery with a railway,
 * five mission spots and moving extras. The rails are part of the scenery in map coordinates,
 * while the train is a part of the station spot in local units, so the two agree only through
 * matching numbers. Drawing methods treat y 0 as the ground and negative y as up, and rely on call
 * order for what covers what. Lights, vehicles and other things that move are separate parts
 * beside the still drawings.
 */
namespace Zimoweave;

/// <summary>Chapter "On the Road": noon, a bus stop, a helicopter, and a train that comes by again and again.</summary>
public sealed class OnTheRoad : Island
{
    private static readonly Color
        verge = new(0xFFA9DE8C), field = new(0xFFB4E592), hill = new(0xFFC2EB98), kerb = new(0xFFC3CCE2),
        tar = new(0xFF8C98BC), pale = new(0xFFEDF1FA), leaf = new(0xFF5FC48A), amber = new(0xFFFFC25C),
        red = new(0xFFF4605F), blue = new(0xFF5B9BF5), cream = new(0xFFFFF3E0);

    public override TimeOfDay TimeOfDay => TimesOfDay.Noon;
    protected override Color PathColour => pale;

    /// <summary>
    /// An offset to the left of 256 units, more than the 190 given to the station's shadow and the
    /// 120 given to the train's Wander.
    /// </summary>
    protected override Vector2 LandmarkCharacterOffset => V(-256, 30);

    /// <summary>
    /// From the lowest terrace to the highest; the top one starts at x 190 and ends at 960, wide
    /// enough for the rails between 215 and 940.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 44, Top: verge, Wall: kerb, Drip: 20, Blob(
            "120,640 300,500 540,440 800,450 970,560 1030,760 1010,980 1020,1180 900,1320 690,1365 480,1330 " +
            "300,1365 130,1280 60,1100 80,860")),
        new(Height: 58, Top: field, Wall: kerb, Drip: 20, Blob(
            "140,600 300,470 560,420 820,440 960,560 1000,720 940,850 780,900 580,880 400,900 220,920 110,830 90,700")),
        new(Height: 80, Top: hill, Wall: kerb, Drip: 20, Blob(
            "190,430 330,330 600,290 850,325 960,420 920,510 760,560 540,570 320,550 205,500")),
    ];

    /// <summary>
    /// Ends at 600,505, just in front of the track, whose middle is at y 492. The stairs in
    /// DrawScenery stand at the terrace edges near 610,555 and between 665,920 and 655,850.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "840,1310 720,1275 560,1270 420,1235 385,1150 470,1090 600,1065 675,1000 665,920 655,850 560,815 " +
        "440,800 390,730 475,685 590,680 640,620 610,555 600,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(613, 560, 86, 96, pale);
        c.Stairs(660, 882, 64, 96, pale);
        c.RoundTree(300, 385, 130, leaf);
        c.RoundTree(880, 390, 140, leaf, amber);
        // Comes after the two trees behind the track and before the trees and bushes in front of
        // it.
        Rails(c);
        c.RoundTree(130, 640, 130, leaf);
        c.Bush(330, 640, 70, leaf);
        c.Bush(760, 640, 76, leaf);
        c.RoundTree(985, 690, 130, amber);
        c.RoundTree(80, 980, 130, amber);
        c.RoundTree(1000, 960, 150, leaf);
        c.Bush(540, 990, 66, leaf);
        c.Icon("construction", 318, 1330, 80);
        c.Icon("bicycle", 560, 1180, 84);
        c.Icon("triangular-flag", 920, 1290, 70);
        c.Tufts("330,1040 800,1030 760,1190 520,750 800,850 370,530", 34, leaf);
        c.Flowers("300,950 860,920 620,1330 720,720", 36, cream);
    }

    /// <summary>
    /// The sleepers are drawn before the rails, which lie on them. Both rails are copies of one
    /// arc, moved 7 units up and down, so they stay 14 apart in y along the curve. The station spot
    /// has y 450 and its train 40 more, which gives 490, close to the middle of the arc at 590,492.
    /// Moving the arc or the spot means adjusting the other.
    /// </summary>
    private static void Rails(ClayPen c)
    {
        var track = Arc(V(215, 478), V(590, 492), V(940, 468));
        c.Dashes(track, 30, Materials.Bark, 9, 13);
        foreach (int rail in new[] { -7, 7 }) c.Line(track.Moved(0, rail), 4.5f, tar.Lighter());
    }

    /// <summary>
    /// Helicopter and train are passed to the constructor beside the still drawing, while scooter,
    /// taxi and fire station light are set in PartsWhenSolved.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(205, 1185, 310, 220, Still(PetrolStation))
        {
            PartsWhenSolved = [Moving(-20, 34, Moves.Wander(60, 8), c => c.Icon("motor-scooter", 0, 0, 76))],
        },
        new(870, 1150, 290, 220, Still(BusStop))
        {
            PartsWhenSolved = [Moving(-10, 62, Moves.Shuttle(320, 9), c => c.Icon("taxi", 0, 0, 104))],
        },
        new(220, 800, 280, 240, Still(FireStation))
        {
            PartsWhenSolved = [Moving(93, -262, Moves.Twinkle(1.1f), c => c.Ball(0, 0, 15, 15, red, 5))],
        },
        new(850, 790, 270, 220, Still(Helipad),
            Moving(0, -34, Moves.Bob(16, 4), c => c.Icon("helicopter", 0, 0, 190, shadow: 0))),
        new(590, 450, 400, 340, Still(Station), Moving(0, 40, Moves.Wander(120, 16), Train))
        {
            SignPosition = V(-112, 82),
        },
    ];

    private void PetrolStation(ClayPen c)
    {
        c.Shadow(0, 150);
        c.Ball(0, 0, 150, 26, tar.Lighter(), 6);
        // Posts first, then pump and car, and the roof last. Its pale strip covers -176 to -164
        // and so hides the tops of the posts at -170.
        foreach (int x in new[] { -112, 112 }) c.Block(x - 8, -170, 16, 170, 6, pale);
        c.Icon("fuel-pump", -58, 2, 118, shadow: 0);
        c.Icon("automobile", 46, 12, 136, shadow: 0);
        c.Block(-150, -206, 300, 44, 14, red, 10);
        c.Block(-150, -176, 300, 12, 6, pale, 4);
        c.Ball(0, -190, 26, 26, amber, 8);
    }

    private void BusStop(ClayPen c)
    {
        // The traffic light is drawn before the bus and stands behind it; the stop sign comes
        // after and stands in front.
        c.Icon("vertical-traffic-light", 112, 4, 130, shadow: 18);
        c.Icon("bus", -20, 0, 230, shadow: 46);
        c.Block(-140, -150, 9, 150, 4, tar);
        c.Ball(-136, -166, 30, 30, blue, 9);
        c.Block(-150, -174, 28, 16, 5, pale, 4);
    }

    private void FireStation(ClayPen c)
    {
        c.Shadow(0, 140);
        // The tower is 70 wide from 58, so its middle is 93. Roof, window and amber ball use that
        // number, and so does the blinking light in MakeSpots; change them together.
        c.Block(58, -232, 70, 232, 8, red, 14);
        c.Roof(93, -222, 96, tar);
        c.Window(93, -160, 36);
        // The hall ends at x 70 and the tower begins at 58, so the hall, drawn later, covers 12
        // units of it and leaves no gap.
        c.Block(-130, -142, 200, 142, 8, red, 16);
        c.Block(-140, -156, 220, 24, 8, pale, 7);
        c.Block(-108, -108, 160, 108, 12, tar, 10);
        c.Icon("fire-engine", -26, 12, 168, shadow: 0);
        c.Ball(93, -96, 20, 20, amber, 6);
    }

    private void Helipad(ClayPen c)
    {
        c.Ball(0, -20, 128, 44, tar, 10);
        c.Line(Oval(0, -23, 104, 33), 6, pale);
        // Three strokes form an H. Its bar at y -23 is halfway between -36 and -10 and is also the
        // centre of the ring.
        c.Line(V(-20, -36), V(-20, -10), 9, pale);
        c.Line(V(20, -36), V(20, -10), 9, pale);
        c.Line(V(-20, -23), V(20, -23), 9, pale);
        c.Block(116, -130, 7, 124, 3, pale);
        c.Shape(Polygon(5, V(120, -130), V(170, -118), V(170, -106), V(120, -98)), red, 6);
    }

    private void Station(ClayPen c)
    {
        c.Shadow(0, 190);
        // The cottages come before the tower, so the tower stands in front where they meet.
        c.Cottage(-120, 0, 150, cream, blue);
        c.Cottage(120, 0, 150, cream, blue);
        c.Block(-50, -236, 100, 236, 8, cream, 14);
        c.Roof(0, -226, 140, red);
        c.Ball(0, -186, 36, 36, Materials.White, 9);
        // The hands are fixed: the long one is 22 units and points straight up, the short one is
        // about 16 and points right and slightly down. The clock shows shortly before four.
        c.Line(V(0, -186), V(0, -208), 6, tar.Darker());
        c.Line(V(0, -186), V(15, -180), 6, tar.Darker());
        c.Window(-22, -112, 32);
        c.Window(22, -112, 32);
        c.Door(0, 0, 76);
        c.Line(V(0, -282), V(0, -320), 5, Materials.Bark);
        c.Shape(Polygon(4, V(0, -322), V(40, -309), V(0, -296)), amber, 6);
    }

    private void Train(ClayPen c)
    {
        c.Icon("locomotive", -74, 0, 118, shadow: 0);  // the icon faces left
        // The wagons follow on the right. They are 72 wide around x 22 and 104, so they cover -14
        // to 58 and 68 to 140, with 10 units between them. The wheels come after the bodies and
        // reach 1 unit below the ground line.
        foreach (var (x, colour) in new[] { (22, amber), (104, red) })
        {
            c.Block(x - 36, -58, 72, 46, 10, colour, 9);
            c.Block(x - 24, -50, 48, 18, 6, Materials.Glass, 5);
            foreach (int wheel in new[] { -20, 20 }) c.Ball(x + wheel, -9, 10, 10, tar.Darker(), 4);
        }
    }

    /// <summary>
    /// Gulls are nodes of their own and need no Moving around them. The boat and the ring have y
    /// 1480, in front of the land.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.7f),
        Moving(560, 160, Moves.Drift(2000, 34, .3f), c => c.Icon("airplane", 0, 0, 110, shadow: 0)),
        Moving(170, 1480, Moves.Bob(6, 4), c => c.Afloat("speedboat", 140)),
        Moving(500, 1480, Moves.Bob(4, 3.6f), c => c.Afloat("ring-buoy", 74)),
        new Gull(900, 250, 120), new Gull(170, 260, 110),
        .. WideScreenExtras(red, pale, c => c.RoundTree(10, -6, 200, leaf)),
    ];
}
