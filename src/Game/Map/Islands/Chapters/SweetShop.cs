/*
 * Builds a tiered island with layered walls and sprinkled tops, and supplies its path, scenery,
 * five mission spots and moving parts. The overrides hand Island fixed data or callbacks that draw
 * on a ClayPen, and the private methods draw one picture each around a local origin. Effects that
 * move, such as smoke and candle flames, are separate parts whose offsets repeat numbers from the
 * still picture under them, so both must be changed together. LandmarkCharacterOffset is not
 * overridden, so the value from Island applies.
 */
namespace Zimoweave;

/// <summary>Chapter "Sweet Shop": an iced cake in the evening sun, with a river of cocoa.</summary>
public sealed class SweetShop : Island
{
    private static readonly Color
        icing = new(0xFFFFD3E2), glaze = new(0xFFFFDDE6), frosting = new(0xFFFFE8E4), sponge = new(0xFFEBB884),
        cream = new(0xFFFFF6E6), rose = new(0xFFFF8FB1), mint = new(0xFF8FDDB8), cocoa = new(0xFF9C6244),
        lemon = new(0xFFFFD66B), sky = new(0xFF8FB6F7), biscuit = new(0xFFDD9A5E);

    /// <summary>
    /// Needs the colours above it to be initialised first, since static fields run in written
    /// order. All three terraces refer to this same array, so changing an element would alter each
    /// wall.
    /// </summary>
    private static readonly Color[] layers = [sponge, cream, sponge, rose, sponge];

    public override TimeOfDay TimeOfDay => TimesOfDay.Dusk;
    protected override Color PathColour => cream;

    /// <summary>
    /// Goes from the lowest and widest tier to the highest. The tiers use the same four sprinkle
    /// colours, in a different order each time.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 48, Top: icing, Wall: sponge, Drip: 26, Blob(
            "140,640 300,500 520,440 760,460 950,560 1010,740 990,900 1030,1060 960,1200 800,1262 640,1340 " +
            "430,1380 220,1330 70,1200 60,1000 90,820"))
            { Layers = layers, Pattern = TerracePatterns.Sprinkles(rose, mint, lemon, sky) },
        new(Height: 60, Top: glaze, Wall: sponge, Drip: 26, Blob(
            "150,610 320,470 560,430 800,460 950,570 980,720 900,840 720,880 520,900 330,940 170,900 90,780"))
            { Layers = layers, Pattern = TerracePatterns.Sprinkles(rose, lemon, mint, sky) },
        new(Height: 86, Top: frosting, Wall: sponge, Drip: 26, Blob(
            "190,420 300,310 470,270 640,305 720,420 660,525 510,575 330,565 210,510"))
            { Layers = layers, Pattern = TerracePatterns.Sprinkles(rose, sky, lemon, mint) },
    ];

    /// <summary>
    /// Climbs from the front edge to (465, 505), just in front of the cake's spot. It meets the two
    /// flights of stairs near (435, 925) and (480, 555), so shift them with it.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "470,1345 480,1262 590,1225 680,1180 695,1100 610,1055 500,1050 425,1000 435,925 470,860 580,830 " +
        "690,800 700,725 610,690 510,680 470,610 480,555 465,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(478, 566, 90, 96, cream);
        c.Stairs(436, 908, 66, 96, cream);
        c.Lolly(255, 430, 140, mint);
        c.Lolly(660, 430, 160, rose);
        c.Lolly(800, 560, 170, lemon);
        c.Lolly(880, 590, 130, mint);
        c.Lolly(140, 660, 140, rose);
        c.Lolly(985, 1010, 130, lemon);
        c.Lolly(90, 1090, 150, mint);
        Cane(c, 350, 640, 130);
        Cane(c, 340, 1285, 120);
        Cane(c, 755, 985, 120);
        Cane(c, 560, 980, 100);
        c.Icon("cookie", 355, 1325, 64);
        c.Icon("candy", 735, 1262, 66);
        c.Icon("cherries", 610, 590, 64);
    }

    private static void Cane(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        // One centre line serves both the cream body and the red dashes, so the stripes follow the
        // hook whatever its shape. The dashes are 13 wide against 14 for the body, which keeps
        // them inside its edge.
        var cane = Curve(V(0, 0), V(0, -70), V(10, -90), V(28, -92), V(38, -76));
        c.Shadow(0, 24);
        c.Shape(cane.Thickened(14, line: true), cream, 6);
        c.Dashes(cane, 13, new(0xFFF26A7E), 9, 11);
    });

    /// <summary>
    /// The smoke over Gingerbread starts at (86, -232), the top of its chimney, and the swan starts
    /// at (0, -66), the middle of the doughnut's water. Different phases keep puffs from one source
    /// apart.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(225, 1190, 290, 290, Still(Cart))
        {
            PartsWhenSolved = [Moving(96, 26, Moves.Wander(26, 6), c => c.Icon("baby-chick", 0, 0, 56))],
        },
        new(870, 1130, 290, 270, Still(Gingerbread)) { PartsWhenSolved = [Smoke(86, -232, 0), Smoke(86, -232, .5f)] },
        new(230, 800, 280, 170, Still(Doughnut))
        {
            PartsWhenSolved = [Moving(0, -66, Moves.Wander(40, 8), c => c.Icon("swan", 0, 0, 84, shadow: 0))],
        },
        new(865, 770, 240, 220, Still(Mug))
        {
            PartsWhenSolved = [Smoke(-30, -200, 0), Smoke(20, -206, .35f), Smoke(50, -200, .7f)],
        },
        new(455, 465, 340, 350, [Still(Cake), .. Candles()]) { SignPosition = V(-104, 44) },
    ];

    private void Cart(ClayPen c)
    {
        // The parasol is drawn first so that the counter stands in front of its pole.
        c.Parasol(10, 0, 290, rose);
        c.Block(-100, -112, 200, 78, 14, cream, 12);
        // Draws five stripes, at -92, -52, -12, 28 and 68. The last one ends at 88, inside the
        // counter's right edge at 100, and the lemon top drawn next covers the upper ends.
        for (int stripe = -92; stripe < 90; stripe += 40) c.Block(stripe, -106, 20, 66, 6, mint, 5);
        c.Block(-110, -122, 220, 18, 9, lemon, 6);
        foreach (int x in new[] { -66, 0, 66 }) c.Icon("soft-ice-cream", x, -116, 84, shadow: 0);
        foreach (int x in new[] { -62, 62 })
        {
            c.Ball(x, -20, 27, 27, cocoa, 8);
            c.Ball(x, -20, 11, 11, lemon, 4);
        }
    }

    private void Gingerbread(ClayPen c)
    {
        // The chimney is drawn before the house so that the roof hides its lower end.
        c.Block(70, -232, 34, 80, 6, biscuit.Darker());
        c.Gable(0, 0, 270, biscuit, cream);
        c.Door(0, 0, 84);
        foreach (int side in new[] { -1, 1 }) c.Window(side * 70, -84, 48, Materials.Lamp);
        c.Icon("heart-suit", 0, -136, 56, shadow: 0);
        Color[] drops = [rose, mint, lemon, sky];
        // Sweets run down both roof slopes, from (±14, -258) to (±122, -154). There are five per
        // side but four colours, so the remainder makes the last one rose again.
        for (int i = 0; i < 5; i++)
            foreach (int side in new[] { -1, 1 }) c.Ball(side * (14 + i * 27), -258 + i * 26, 10, 9, drops[i % 4], 4);
    }

    /// <summary>A doughnut with water in its hole: a pool for small guests.</summary>
    private void Doughnut(ClayPen c)
    {
        c.DrawAt(0, -50, 100, () => c.Shadow(0, 150, .3f));
        // Dough, icing, dark hole and water are stacked in this order, each smaller than the one
        // before, so a rim of every layer stays visible.
        c.Ball(0, -56, 138, 68, biscuit, 22);
        c.Shape(Oval(0, -72, 130, 60), rose, 16);
        c.Ball(0, -72, 66, 27, biscuit.Darker(), 6);
        c.Ball(0, -66, 60, 21, Materials.Water, 6);
        Color[] sprinkles = [cream, lemon, mint, sky];
        for (int i = 0; i < 16; i++)
        {
            // Sprinkles are centred on a ring of 98 by 44, which lies between the hole and the
            // edge of the icing. Each is turned .3 of a turn further than the last, so neighbours
            // point in different directions. The line runs half a length both ways from the
            // centre, giving 12 to 16 units in all.
            Vector2 position = V(0, -74) + OvalPoint(i / 16f, 98, 44), halfLength = OvalPoint(i * .3f, 8, 6);
            c.Line(position - halfLength, position + halfLength, 7, sprinkles[i % 4]);
        }
    }

    private void Mug(ClayPen c)
    {
        c.Shadow(0, 100);
        // The handle is drawn twice, wide and dark and then narrower and a little higher, which
        // leaves a shaded lower edge. The mug's body follows and hides both ends.
        c.Line(Curve(V(78, -130), V(124, -120), V(122, -66), V(76, -50)), 24, sky.Darker());
        c.Line(Curve(V(78, -133), V(122, -122), V(120, -70), V(76, -54)), 17, sky);
        c.Shape(Blob("-92,-160 92,-160 88,-70 62,-6 0,2 -62,-6 -88,-70"), sky, 18);
        c.Ball(0, -160, 92, 26, cream, 8);
        c.Ball(0, -157, 80, 19, cocoa, 6);
        foreach (var (x, y) in new[] { (-36, -168), (8, -162), (44, -168) })
            c.Block(x - 18, y - 16, 36, 26, 9, cream, 7);
        c.Icon("heart-suit", 0, -50, 66, shadow: 0);
    }

    private void Cake(ClayPen c)
    {
        c.Shadow(0, 170);
        c.Ball(0, -8, 168, 30, Materials.White, 8);
        // Tiers go from bottom to top, and each overlaps the one below by 6 units: the first ends
        // at -12 - 92 = -104 and the second starts at -98. Keep that overlap when changing a
        // height, or a gap opens.
        foreach (var (halfWidth, bottom, height, colour) in new[] { (138, -12, 92, cream), (100, -98, 80, rose),
            (64, -172, 66, cream) })
        {
            var layer = RoundRect(-halfWidth, bottom - height, halfWidth * 2, height);
            c.Shape(Union([layer, Oval(0, bottom, halfWidth, halfWidth * .17f)]), colour, 16);
            // Inside this loop the name glaze means the list of paths and hides the colour field
            // of the same name.
            var glaze = new List<SKPath> { Oval(0, bottom - height, halfWidth + 5, halfWidth * .19f) };
            // Nine drips are spread so that the first starts 4 units outside the left edge and the
            // last ends 4 outside the right: for a half width of 138 they cover -142 to 142. The
            // sine makes them 7 to 33 long, and adding halfWidth gives each tier its own pattern,
            // the same at every drawing.
            for (int i = 0; i <= 8; i++)
                glaze.Add(RoundRect(-halfWidth - 4 + i * (halfWidth * 2 - 16) / 8f, bottom - height, 24,
                    20 + 13 * MathF.Sin(i * 2.2f + halfWidth), 12));
            // The icing switches to cream on the rose tier, where rose would not stand out.
            c.Shape(Union(glaze), colour == rose ? cream : rose, 8);
        }
        foreach (int x in new[] { -84, -28, 28, 84 }) c.Icon("strawberry", x, -92, 42, shadow: 0);
        c.Door(0, -8, 58);
        foreach (int x in new[] { -72, 72 }) c.Window(x, -46, 36, Materials.Lamp);
        // Candles repeats the positions -30, 0 and 30 and puts its flames at y = -282, just under
        // the candle tops at -284. Change them together.
        foreach (int x in new[] { -30, 0, 30 }) c.Block(x - 6, -284, 12, 44, 5, x == 0 ? sky : mint, 4);
    }

    /// <summary>
    /// Flames are separate parts so that they can sway while the candles stand still. The glow is
    /// drawn before the flame so that it stays behind it, and the phase differs by .37 per candle
    /// to keep them out of step.
    /// </summary>
    private IEnumerable<PicturePart> Candles() => new[] { -30, 0, 30 }.Select((x, i) =>
        Moving(x, -282, Moves.Sway(.16f, 1.3f, i * .37f), c =>
        {
            c.Blur(Oval(0, -14, 24, 26), 9, Materials.Lamp.Fade(.6f));
            c.Icon("fire", 0, 2, 34, shadow: 0);
        }));

    private PicturePart Smoke(float x, float y, float phase) =>
        Moving(x, y, Moves.Rise(90, 4.4f, phase), c => c.Ball(0, 0, 16, 14, cream, 6));

    /// <summary>
    /// The two dots insert the elements of Clouds and WideScreenExtras one by one, so the result is
    /// a single flat array with the parts written here.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.35f),
        Moving(900, 230, Moves.Bob(12, 8), c => c.Icon("balloon", 0, 0, 110, shadow: 0)),
        Moving(120, 1470, Moves.Bob(5, 3.4f), c => c.Afloat("shortcake", 110)),
        Moving(930, 1440, Moves.Bob(6, 4), c => c.Boat(150, cocoa, rose)),
        Moving(600, 960, Moves.Orbit(80, 30, 7), c => c.Icon("honeybee", 0, 0, 46, shadow: 0)),
        .. WideScreenExtras(rose, cream, c => c.Lolly(10, -6, 200, mint)),
    ];
}
