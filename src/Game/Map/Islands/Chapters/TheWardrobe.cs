/*
 * Supplies the Island base class with one map chapter: colours, three terraces, a path, scenery,
 * five mission spots and moving parts. Terraces, path and scenery share the island's coordinates,
 * with y growing downward. The methods that MakeSpots passes to Still and Moving draw round an
 * origin of their own instead, so heights above the ground are negative. Within a spot, parts are
 * listed from back to front. The class declares only read-only fields, get-only properties and
 * methods, so it keeps no state that changes.
 */
namespace Zimoweave;

/// <summary>Chapter "The Wardrobe": three quilted cushions, pins and pompoms, and a tower that is a hat.</summary>
public sealed class TheWardrobe : Island
{
    private static readonly Color
        satin = new(0xFFE9C9F7), silk = new(0xFFF3D5F6), velvet = new(0xFFFADCF0), pleat = new(0xFFC6A4EC),
        cream = new(0xFFFFF4FA), rose = new(0xFFF56FA8), lilac = new(0xFFB79BF5), gold = new(0xFFFFCB5C),
        mint = new(0xFF8FDDC8), night = new(0xFF5B4A86);

    public override TimeOfDay TimeOfDay => TimesOfDay.Candy;
    protected override Color PathColour => cream;

    /// <summary>
    /// From the lowest and largest oval to the highest and smallest, each overlapping the one
    /// before: y runs from 485 to 1365, then 425 to 905, then 280 to 560. Stairs, path and spots
    /// have their own numbers and must be moved along with a terrace.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: satin, Wall: pleat, Drip: 22, Oval(540, 925, 485, 440))
        {
            Pattern = TerracePatterns.Quilt(cream), Studs = Pleat, StudSpacing = 34,
        },
        new(Height: 58, Top: silk, Wall: pleat, Drip: 22, Oval(590, 665, 400, 240))
        {
            Pattern = TerracePatterns.Quilt(cream), Studs = Pleat, StudSpacing = 34,
        },
        new(Height: 84, Top: velvet, Wall: pleat, Drip: 22, Oval(660, 420, 235, 140))
        {
            Pattern = TerracePatterns.Quilt(cream), Studs = Pleat, StudSpacing = 34,
        },
    ];

    /// <summary>
    /// Static because the initializer of Terraces refers to it, and an initializer cannot use
    /// instance methods. The line ends 40 below the edge, within even the lowest terrace's height
    /// of 46.
    /// </summary>
    private static void Pleat(ClayPen c, Vector2 position, int i) =>
        c.Line(position + V(0, 18), position + V(0, 40), 5, pleat.Darker().Fade(.35f));

    protected override Vector2[] PathPoints { get; } = Points(
        "400,1306 520,1276 620,1235 640,1155 560,1100 450,1065 405,990 455,925 490,850 600,825 695,790 " +
        "700,715 610,680 560,625 600,555 640,505");

    protected override void DrawScenery(ClayPen c)
    {
        // Stairs stand where the path crosses a front edge. At x 600 the top oval ends near y 555,
        // and at x 464 the middle one ends near 893, so both begin about 10 inside.
        c.Stairs(600, 546, 90, 94, cream);
        c.Stairs(464, 882, 66, 94, cream);
        c.Lolly(480, 400, 130, lilac);
        c.Lolly(850, 415, 150, rose);
        c.Lolly(250, 590, 150, rose);
        c.Lolly(330, 545, 120, mint);
        c.Lolly(955, 610, 140, lilac);
        c.Lolly(100, 880, 150, lilac);
        c.Lolly(975, 900, 160, rose);
        c.Lolly(1005, 985, 110, mint);
        foreach (var position in Points("560,990 760,960 520,1190 800,880 380,620"))
            Button(c, position.X, position.Y, 22, position.X < 600 ? gold : rose);
        c.Icon("ribbon", 700, 1300, 80);
        c.Icon("sunglasses", 345, 940, 60, shadow: 20);
    }

    /// <summary>
    /// The darker ball, 5 lower, shows as the button's thickness, so it must come first. With
    /// radius 22 the two holes lie about 6 to either side of the middle.
    /// </summary>
    private static void Button(ClayPen c, float x, float y, float radius, Color colour)
    {
        c.Ball(x, y + 5, radius, radius * .62f, colour.Darker(), 4);
        c.Ball(x, y, radius, radius * .62f, colour, 6);
        foreach (int side in new[] { -1, 1 })
            c.Flat(Oval(x + side * radius * .28f, y, radius * .13f, radius * .1f), colour.Darker().Darker());
    }

    protected override MissionSpot[] MakeSpots() =>
    [
        new(225, 1130, 300, 240, Still(Sewing), Moving(116, -148, Moves.Spin(2.4f), HandWheel)),
        new(845, 1135, 310, 240, [Still(ClothesRail), .. Clothes()]),
        new(285, 800, 240, 290, Still(BootHouse)) { PartsWhenSolved = [Smoke(0), Smoke(.5f)] },
        new(870, 755, 240, 210, Still(JewelBox))
        {
            PartsWhenSolved = [Glitter(-60, -150, 0), Glitter(10, -190, .4f), Glitter(70, -140, .7f)],
        },
        new(675, 462, 330, 350, Still(Brim), Moving(0, -150, Moves.Peek(104, 6, .1f), Rabbit), Still(Hat))
        {
            SignPosition = V(76, 44), PartsWhenSolved = [Glitter(-120, -250, 0), Glitter(125, -230, .5f)],
        },
    ];

    private void Sewing(ClayPen c)
    {
        c.Shadow(0, 140);
        c.Shape(Polygon(10, V(-146, -46), V(-60, -52), V(-40, -8), V(-150, 2)), gold.Lighter(), 8);
        // Drawn before the arm, whose top is at -182, so that the arm hides the spool's foot at
        // -168.
        Spool(c, 6, -168, 64, gold);
        c.Block(44, -176, 62, 150, 18, rose, 14);
        c.Block(-104, -182, 206, 60, 28, rose, 14);
        c.Block(-102, -150, 46, 72, 12, rose, 10);
        // The needle hangs from the middle of the head (-102 + 46 / 2 = -79), starts 2 inside it
        // and ends at -46, the top of the bed.
        c.Line(V(-79, -80), V(-79, -46), 6, Materials.White);
        c.Block(-122, -46, 250, 46, 14, cream.Darker(), 12);
        c.Block(-122, -46, 250, 13, 6, cream, 5);
        c.Icon("heart-suit", 0, -134, 36, shadow: 0);
        c.Icon("scissors", -104, 22, 70);
        Button(c, 110, 18, 22, mint);
    }

    private void HandWheel(ClayPen c)
    {
        c.Ball(0, 0, 27, 27, lilac, 9);
        c.Ball(0, 0, 10, 10, gold, 4);
        // The only shape off the centre, so it marks the turning of the wheel.
        c.Dot(V(0, -17), 4.5f, cream);
    }

    private static void Spool(ClayPen c, float x, float y, float size, Color thread) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 42);
        c.Ball(0, -8, 40, 14, Materials.Plank, 6);
        c.Block(-30, -92, 60, 84, 12, thread, 12);
        // The ends of the arcs go from y -80 to -20 and their middles sag 10 lower. The last
        // middle is at -10, just above the thread's lower end at -8; a seventh turn would fall
        // outside.
        for (int turn = 0; turn < 6; turn++)
            c.Line(Arc(V(-29, -80 + turn * 12), V(0, -70 + turn * 12), V(29, -80 + turn * 12)), 2.6f,
                thread.Darker().Fade(.7f));
        c.Ball(0, -96, 40, 14, Materials.Plank, 6);
        c.Flat(Oval(0, -97, 10, 4), Materials.Bark);
    });

    private void ClothesRail(ClayPen c)
    {
        foreach (int side in new[] { -130, 130 })
        {
            c.DrawAt(side, 0, 100, () => c.Shadow(0, 30));
            c.Block(side - 7, -222, 14, 222, 7, gold);
            c.Block(side - 34, -12, 68, 14, 7, gold);
        }
        c.Block(-140, -226, 280, 14, 7, gold);
    }

    /// <summary>
    /// Hangers at x -82, 0 and 82 fit between the posts at -130 and 130. Their origin at y -214
    /// lies inside the rail, so they swing from it, and the growing phase keeps them out of step.
    /// </summary>
    private IEnumerable<PicturePart> Clothes() => new[] { "coat", "dress", "kimono" }.Select((name, i) =>
        Moving(-82 + 82 * i, -214, Moves.Sway(.06f, 3.4f, i * .3f), c =>
        {
            c.Line(Polyline(V(-24, 20), V(0, 2), V(24, 20)), 5, Materials.Wood);
            c.Icon(name, 0, 138, 132, shadow: 0);
        }));

    /// <summary>A boot as a house, as in the nursery rhyme.</summary>
    private void BootHouse(ClayPen c)
    {
        c.Icon("womans-boot", 10, 6, 256, shadow: 42);
        c.Block(32, -296, 24, 54, 5, lilac.Darker());
        c.Roof(-14, -222, 200, lilac);
        c.Window(-8, -176, 46, Materials.Lamp);
        c.Door(-38, -14, 68);
        c.Window(52, -46, 34, Materials.Lamp);
    }

    /// <summary>
    /// Painted from back to front: open lid, lining, jewels, then the box, which hides what lies
    /// below its rim at y -100.
    /// </summary>
    private void JewelBox(ClayPen c)
    {
        c.Shadow(0, 116);
        c.Shape(Polygon(14, V(-96, -96), V(-84, -186), V(84, -186), V(96, -96)), lilac.Darker(), 12);
        c.Shape(Polygon(10, V(-80, -100), V(-72, -172), V(72, -172), V(80, -100)), rose.Lighter(), 10);
        c.Icon("crown", -44, -78, 96, shadow: 0);
        c.Icon("gem-stone", 44, -76, 92, shadow: 0);
        c.Icon("ring", 0, -80, 74, shadow: 0);
        c.Block(-100, -100, 200, 100, 18, lilac, 14);
        c.Block(-100, -100, 200, 16, 8, gold, 5);
        c.Ball(0, -64, 17, 20, gold, 6);
    }

    /// <summary>
    /// The back of the hat, with its dark inside. It must be listed before the rabbit, and Hat
    /// after it; otherwise the rabbit would not sit between the two.
    /// </summary>
    private void Brim(ClayPen c)
    {
        c.Shadow(0, 170);
        c.Ball(0, -16, 166, 40, night, 12);
        c.Ball(0, -244, 112, 28, night.Lighter(), 8);
        c.Ball(0, -241, 98, 21, night.Darker().Darker(), 6);
    }

    /// <summary>
    /// The front of the hat. Its upper edge is cut out in the middle, so that the rabbit can look out.
    /// </summary>
    private void Hat(ClayPen c)
    {
        // The cut goes down to y -222 in the middle and leaves 8 of the edge at each corner. The
        // dark oval in Brim reaches -220, so it fills the gap behind.
        var tower = Polygon(12, V(-112, -246), V(112, -246), V(92, -18), V(-92, -18)).Without(Oval(0, -246, 104, 24));
        c.Shape(tower, night, 20);
        // The band's corners follow the slanting sides: the tower is about 98 wide to each side at
        // y -92 and 93 at -34.
        c.Shape(Polygon(8, V(-98, -92), V(98, -92), V(93, -34), V(-93, -34)), rose, 10);
        c.Icon("ribbon", 62, -24, 96, shadow: 0);
        foreach (int x in new[] { -50, 0, 50 }) c.Window(x, -160, 40, Materials.Lamp);
        c.Door(-18, -8, 76);
    }

    private void Rabbit(ClayPen c) => c.Icon("rabbit-face", 0, 26, 130, shadow: 0);
    private PicturePart Glitter(float x, float y, float phase) =>
        Moving(x, y, Moves.Twinkle(2.2f, phase), c => c.Icon("sparkles", 0, 0, 54, shadow: 0));
    /// <summary>
    /// Starts above the middle of the boot's chimney, which spans x 32 to 56 and has its top at
    /// -296. Move both together.
    /// </summary>
    private PicturePart Smoke(float phase) =>
        Moving(44, -302, Moves.Rise(80, 4, phase), c => c.Ball(0, 0, 15, 13, cream, 6));

    /// <summary>
    /// These use the island's coordinates. The slipper and the swan, at y 1440, float below the
    /// lowest terrace, whose oval ends at 1365 and whose height is 46.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.55f),
        Moving(170, 240, Moves.Bob(14, 8), c => c.AirBalloon(150, lilac, gold)),
        Moving(900, 1440, Moves.Bob(5, 3.4f), Slipper),
        Moving(80, 1440, Moves.Bob(5, 4), c => c.Afloat("swan", 110)),
        Moving(520, 1010, Moves.Orbit(90, 34, 9), c => c.Icon("butterfly", 0, 0, 52, shadow: 0)),
        .. WideScreenExtras(rose, cream, c => c.Lolly(10, -6, 200, rose)),
    ];

    /// <summary>A lost slipper, afloat on the sea.</summary>
    private void Slipper(ClayPen c) => c.Afloat("high-heeled-shoe", 120);
}
