/*
 * Builds an island from three separate oval terraces, joined by glowing steps, and supplies its
 * path, scenery, five mission spots and moving parts. Members declared by Island are filled with
 * fixed data or with callbacks that draw on a ClayPen. DrawScenery uses island coordinates, while
 * the methods behind the spots draw around their own origin. Several pictures are split over parts
 * that must line up: Orrery draws the track that Planets follow, and Tower, Rocket and Smoke
 * together form the launch site.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Sky and Space": three moons that hang over the night sea, and a rocket that is ready to go.
/// </summary>
public sealed class SkyAndSpace : Island
{
    private static readonly Color
        moon = new(0xFFDCD5F8), dust = new(0xFFE6E0FC), silver = new(0xFFF0ECFF), rock = new(0xFF9F95E4),
        white = new(0xFFFFFFFF), blue = new(0xFF7FA8FF), gold = new(0xFFFFC95E), coral = new(0xFFFF8585),
        mint = new(0xFF8FE6D0), night = new(0xFF4A4596);

    public override TimeOfDay TimeOfDay => TimesOfDay.Night;
    protected override Color PathColour => white;

    protected override Vector2 LandmarkCharacterOffset => V(100, 104);

    /// <summary>
    /// Each Craters pattern receives the same colour as its terrace's Top, so change the two
    /// together. The ovals do not join up, and DrawScenery bridges the gaps between them with
    /// floating steps.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 90, Top: moon, Wall: rock, Drip: 0, Oval(540, 1045, 488, 290))
            { Pattern = TerracePatterns.Craters(moon), FootInset = .16f },
        new(Height: 110, Top: dust, Wall: rock, Drip: 0, Oval(275, 620, 235, 135))
            { Pattern = TerracePatterns.Craters(dust), FootInset = .4f },
        new(Height: 120, Top: silver, Wall: rock, Drip: 0, Oval(765, 465, 262, 142))
            { Pattern = TerracePatterns.Craters(silver), FootInset = .4f },
    ];

    /// <summary>
    /// The points follow the floating steps between the moons: the stretch through (348, 800) uses
    /// the first row and the one from (470, 600) to (570, 560) the second.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "560,1315 440,1272 405,1180 500,1118 620,1100 680,1025 620,950 500,930 405,880 348,800 344,715 394,650 " +
        "470,600 570,560 660,545 745,520");

    protected override void DrawScenery(ClayPen c)
    {
        // Five steps go from (336, 745) down to (372, 845), linking the left moon to the large
        // one. Each is nearer to the viewer than the last, so it is painted over it. The next loop
        // makes four steps from (452, 618) up to (572, 561), towards the right moon.
        for (int step = 0; step < 5; step++) FloatingStep(c, 336 + step * 9, 745 + step * 25, 96);
        for (int step = 0; step < 4; step++) FloatingStep(c, 452 + step * 40, 618 - step * 19, 78);
        c.Lolly(560, 455, 120, blue);
        c.Lolly(985, 450, 140, gold);
        c.Lolly(110, 600, 130, mint);
        c.Lolly(455, 570, 100, coral);
        c.Lolly(110, 980, 140, blue);
        c.Lolly(985, 1080, 130, coral);
        c.Lolly(560, 860, 120, gold);
        c.Icon("robot", 545, 1215, 74);
        c.Icon("star", 300, 940, 60);
        c.Icon("crossed-flags", 720, 1250, 64);
        c.Rock(650, 850, 54, rock);
    }

    /// <summary>A floating step that glows.</summary>
    private static void FloatingStep(ClayPen c, float x, float y, float width)
    {
        // The glow must be drawn before the block. It reaches down to y + 20 while the block ends
        // at y + 12, so light shows mainly below the step.
        c.Blur(RoundRect(x - width / 2, y - 4, width, 24, 12), 9, blue.Fade(.7f));
        c.Block(x - width / 2, y - 10, width, 22, 11, white, 6);
    }

    /// <summary>
    /// The last spot lists Tower, then Rocket, then Smoke. This relies on parts being painted in
    /// list order: the bobbing rocket passes in front of the tower and its foot stays behind the
    /// still smoke.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(215, 1175, 280, 230, Still(Observatory))
        {
            PartsWhenSolved = [Moving(70, -250, Moves.Twinkle(2.4f), c => c.Icon("glowing-star", 0, 0, 62, shadow: 0))],
        },
        new(870, 1190, 260, 230, Still(LandingPad),
            Moving(0, -36, Moves.Bob(14, 3.6f), c => c.Icon("flying-saucer", 0, 0, 210, shadow: 0)))
        {
            PartsWhenSolved = [Moving(96, 18, Moves.Wander(16, 6), c => c.Icon("alien", 0, 0, 72))],
        },
        new(835, 905, 290, 190, Still(SpaceBase))
        {
            PartsWhenSolved = [Moving(-120, 14, Moves.Wander(22, 8), c => c.Icon("astronaut", 0, 0, 82))],
        },
        new(235, 632, 250, 270, [Still(Orrery), .. Planets()]) { SignPosition = V(5, 44) },
        new(770, 500, 330, 400, Still(Tower), Moving(14, -40, Moves.Bob(7, 5), Rocket), Still(Smoke))
        {
            SignPosition = V(-52, 104),
        },
    ];

    private void Observatory(ClayPen c)
    {
        c.Shadow(0, 130);
        c.Block(-106, -84, 212, 84, 10, white, 14);
        // Only the upper half of the oval is kept. It spans y from -194 to 26, and the rectangle
        // cuts it off at -82, two units below the top of the wall. The gold band drawn later, from
        // -94 to -76, hides that seam.
        c.Shape(Oval(0, -84, 104, 110).Within(RoundRect(-110, -200, 220, 118)), blue, 18);
        c.Shape(Polygon(8, V(12, -84), V(30, -190), V(66, -172), V(62, -84)), night, 8);
        c.Icon("telescope", 66, -66, 140, shadow: 0);
        c.Block(-114, -94, 228, 18, 8, gold, 6);
        c.Door(-54, 0, 62);
        foreach (int x in new[] { 10, 64 }) c.Window(x, -38, 34, Materials.Lamp);
    }

    private void LandingPad(ClayPen c)
    {
        c.Ball(0, -14, 122, 40, night, 10);
        c.Line(Oval(0, -17, 98, 29), 6, mint);
        // Eight lamps, an eighth of a turn apart, lie between the mint ring (98 by 29) and the rim
        // of the pad (122 by 40). The .06 offset turns the ring so that lamps sit beside its far
        // left and right ends, not on them.
        for (int i = 0; i < 8; i++) c.Dot(V(0, -16) + OvalPoint(i / 8f + .06f, 112, 34), 6, gold);
    }

    private void SpaceBase(ClayPen c)
    {
        c.Greenhouse(-20, 0, 210);
        c.Icon("satellite-antenna", 104, 8, 130);
    }

    private void Orrery(ClayPen c)
    {
        c.Shadow(0, 80);
        c.Ball(0, -8, 76, 22, night, 8);
        c.Block(-8, -120, 16, 112, 6, gold);
        // The radii 104 and 30 are repeated in the Orbit call in Planets; change both or the
        // planets leave their track.
        c.Line(Oval(0, -150, 104, 30), 4, white.Fade(.8f));
        c.Icon("sun-with-face", 0, -100, 116, shadow: 0);
    }

    private IEnumerable<PicturePart> Planets()
    {
        (string Icon, int Size)[] planets = [("globe-showing-americas", 58), ("ringed-planet", 74),
            ("full-moon-face", 44)];
        // The phase i / 3f gives 0, 1/3 and 2/3, which spreads the three planets evenly. The f
        // matters, because integer division would give 0 for all three. A fourth planet also needs
        // a new divisor.
        return planets.Select((planet, i) =>
            Moving(0, -128, Moves.Orbit(104, 30, 14, i / 3f), c => c.Icon(planet.Icon, 0, 4, planet.Size, shadow: 0)));
    }

    private void Tower(ClayPen c)
    {
        c.Shadow(0, 150);
        c.Ball(0, -8, 150, 34, night, 9);
        c.Ball(0, -18, 130, 27, rock, 6);
        // The posts are centred on x = -122 and -78, and the braces below run between nearly the
        // same positions.
        foreach (int x in new[] { -122, -78 }) c.Block(x - 6, -300, 12, 290, 4, coral, 5);
        // Runs for y = -40, -90, -140, -190 and -240. The highest diagonal ends at -284, still
        // below the top of the posts at -300.
        for (int y = -40; y > -290; y -= 50)
        {
            c.Line(V(-120, y), V(-80, y - 44), 6, coral.Lighter());
            c.Line(V(-120, y), V(-80, y), 6, coral);
        }
        c.Block(-84, -250, 60, 14, 6, gold, 5);
        c.Ball(-100, -306, 11, 11, gold, 5);
    }

    /// <summary>Draws the rocket upright. The icon itself is tilted by 45 degrees.</summary>
    private void Rocket(ClayPen c)
    {
        // Moves the origin to the turning point before rotating. In the reverse order the shift
        // would follow the turned axes and end near (-106, -106) instead of (0, -150). Nothing
        // restores the canvas here, so anything drawn after the icon in this method is turned as
        // well.
        c.Canvas.Translate(0, -150);
        c.Canvas.RotateDegrees(-45);
        c.Icon("rocket", 0, 138, 300, shadow: 0);
    }

    /// <summary>
    /// Kept apart from Rocket so that the puffs stay on the ground while the rocket bobs.
    /// </summary>
    private void Smoke(ClayPen c)
    {
        foreach (var (x, y, halfWidth) in new[] { (-52, -10, 34), (78, -8, 36), (-8, -2, 40), (38, 2, 34) })
            c.Ball(x, y, halfWidth, halfWidth * .66f, white, 9);
    }

    /// <summary>
    /// The sixteen stars get their places from remainders, not random numbers, so the sky is the
    /// same each time. For i = 4, x is 40 + 1324 % 1000 = 364 and y is 20 + 388 % 330 = 78. Size
    /// and twinkle period repeat every three stars, while the phase grows by .37 per star to keep
    /// them out of step.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Enumerable.Range(0, 16).Select(i =>
            Moving(40 + i * 331 % 1000, 20 + i * 97 % 330, Moves.Twinkle(2.4f + i % 3, i * .37f),
            c => c.Dot(default, 4 + i % 3, white))),
        Moving(160, 190, Moves.Bob(8, 12), c => c.Icon("crescent-moon", 0, 0, 130, shadow: 0)),
        Moving(540, 240, Moves.Shuttle(-1300, 17), c => c.Icon("comet", 0, 0, 90, shadow: 0)),
        Moving(470, 330, Moves.Bob(14, 10), c => c.Icon("satellite", 0, 0, 90, shadow: 0)),
        Moving(170, 1470, Moves.Bob(5, 4), c => c.Boat(130, gold, white)),
        Moving(930, 1460, Moves.Bob(5, 3.4f), c => c.Afloat("whale", 120)),
        .. WideScreenExtras(blue, gold, c => c.Lolly(10, -6, 200, gold)),
    ];
}
