/*
 * Builds an island out of tableware by giving the Island base class terraces, a path, scenery,
 * mission spots and moving parts. The terraces carry their own surface drawing through Pattern
 * callbacks, one of them the local Rim method. The spots combine still drawings with moving parts,
 * and four of the five share the Steam helper, whose start positions must match shapes drawn in
 * other methods. Inside those methods y 0 is the ground and negative y is up, and later calls
 * paint over earlier ones.
 */
namespace Zimoweave;

/// <summary>
/// Chapter "Kitchen Table": a checked cloth in the evening sun, a plate, a board, and a teapot that is a house.
/// </summary>
public sealed class KitchenTable : Island
{
    private static readonly Color
        linen = new(0xFFFFF0D2), china = new(0xFFF6F8FF), wood = new(0xFFEFC48E), coral = new(0xFFFF9F8C),
        cream = new(0xFFFFFDF6), red = new(0xFFF2695C), blue = new(0xFF7FA8EE),
        amber = new(0xFFFFB45A), brick = new(0xFFE9A27E);

    public override TimeOfDay TimeOfDay => TimesOfDay.Honey;
    protected override Color PathColour => new(0xFFFFE2B0);

    /// <summary>
    /// Cloth, plate and board, from the lowest up. The plate's oval spans x 100 to 980 and the
    /// board's 315 to 805, and the board reaches back to y 283, beyond the plate's far edge at 462.
    /// Only the cloth has a drip; an empty Studs callback draws nothing on the wall.
    /// </summary>
    protected override Terrace[] Terraces { get; } =
    [
        new(Height: 46, Top: linen, Wall: coral, Drip: 24, Polygon(230,
            V(60, 480), V(1020, 480), V(1040, 1365), V(40, 1365)))
            { Pattern = TerracePatterns.Checks(red, 62), Studs = (_, _, _) => { } },  // a smooth wall
        new(Height: 40, Top: china, Wall: blue, Drip: 0, Oval(540, 690, 440, 228))
            { Layers = [china, blue, china], Pattern = Rim },
        new(Height: 84, Top: wood, Wall: brick, Drip: 0, Oval(560, 425, 245, 142))
        {
            Pattern = TerracePatterns.Boards(brick.Darker(), 46), Studs = (_, _, _) => { },
        },
    ];

    /// <summary>Blue lines round a plate.</summary>
    private static void Rim(ClayPen c, SKPath top)
    {
        // The lines are scaled copies of the outline passed in, so they follow the plate if its
        // oval changes. With a half width of 440 they lie at about 418 and 400.
        c.Line(top.Scaled(.95f), 7, blue.Fade(.8f));
        c.Line(top.Scaled(.91f), 3, blue.Fade(.8f));
        c.Blur(top.Scaled(.80f), 8, blue.Fade(.10f));
    }

    /// <summary>
    /// Leads from the front of the cloth to 565,505, just before the teapot spot at 560,470. It
    /// crosses the terrace edges near 590,560 and between 570,925 and 530,870, where DrawScenery
    /// places the stairs.
    /// </summary>
    protected override Vector2[] PathPoints { get; } = Points(
        "540,1330 430,1290 400,1200 500,1142 620,1120 685,1050 625,985 570,925 530,870 430,835 410,755 500,712 " +
        "620,700 655,630 590,560 565,505");

    protected override void DrawScenery(ClayPen c)
    {
        c.Stairs(598, 552, 92, 92, cream);
        c.Stairs(562, 905, 50, 92, cream);
        c.Icon("broccoli", 370, 450, 130);
        c.Icon("broccoli", 770, 440, 150);
        c.Icon("herb", 730, 500, 60);
        c.Icon("broccoli", 150, 620, 140);
        c.Icon("broccoli", 960, 640, 150);
        c.Icon("broccoli", 75, 960, 130);
        c.Icon("broccoli", 1000, 1000, 140);
        c.Icon("fork-and-knife", 790, 1010, 100, shadow: 20);
        c.Icon("tomato", 300, 980, 70);
        c.Icon("lemon", 540, 1040, 60);
        c.Icon("garlic", 280, 1300, 66);
        c.Icon("carrot", 700, 1290, 74);
        c.Icon("pea-pod", 560, 1220, 62, shadow: 20);
        Shaker(c, 700, 1210, 90);
    }

    private static void Shaker(ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        // The cap reaches from -96 to -66 and the glass begins at -70, so they overlap by 4 units
        // and show no gap. The holes come last because they lie on the cap.
        c.Shadow(0, 32);
        c.Shape(Polygon(8, V(-20, -70), V(20, -70), V(28, 0), V(-28, 0)), Materials.Glass.Lighter(), 8);
        c.Block(-23, -96, 46, 30, 12, new(0xFFB4C0DA), 7);
        foreach (int hole in new[] { -8, 0, 8 }) c.Flat(Disc(V(hole, -86), 2.2f), new(0xFF6679AC));
    });

    /// <summary>
    /// Moving parts given straight to the constructor, such as the teapot's lid, are kept apart
    /// from those in PartsWhenSolved.
    /// </summary>
    protected override MissionSpot[] MakeSpots() =>
    [
        new(215, 1185, 270, 220, Still(Soup))
        {
            PartsWhenSolved = [Steam(-30, -190, 0), Steam(10, -196, .35f), Steam(50, -190, .7f)],
        },
        new(875, 1200, 290, 260, Still(Oven)) { PartsWhenSolved = [Steam(62, -270, 0), Steam(62, -270, .5f)] },
        new(265, 790, 240, 220, Still(Burger))
        {
            PartsWhenSolved = [Steam(20, -170, 0), Steam(-30, -166, .5f)],
        },
        new(815, 800, 230, 200, Still(Cheese))
        {
            PartsWhenSolved = [Moving(-96, 14, Moves.Wander(30, 5), c => c.Icon("mouse", 0, 0, 74))],
        },
        new(560, 470, 400, 350, Still(Teapot), Moving(-6, -232, Moves.Bob(5, 2.2f), Lid))
        {
            // The steam starts at the mouth of the spout, between the points -170,-214 and
            // -204,-206 of its outline in Teapot. The three puffs share that position and differ
            // only in phase.
            SignPosition = V(-104, 44),
            PartsWhenSolved = [Steam(-190, -214, 0), Steam(-190, -214, .35f), Steam(-190, -214, .7f)],
        },
    ];

    /// <summary>
    /// The phase spreads puffs over the rising cycle: callers use 0 and .5 for two, or 0, .35 and
    /// .7 for three. Puffs with equal position and phase would move as one.
    /// </summary>
    private PicturePart Steam(float x, float y, float phase) =>
        Moving(x, y, Moves.Rise(100, 4, phase), c => c.Ball(0, 0, 18, 16, SKColors.White, 6));

    private void Soup(ClayPen c) => c.Icon("pot-of-food", 0, 12, 262, shadow: 44);

    private void Oven(ClayPen c)
    {
        c.Shadow(0, 140);
        // The chimney is drawn before the dome, which hides its foot. Its cap is centred on x 63,
        // and MakeSpots starts the steam at 62, so they belong together.
        c.Block(42, -268, 42, 90, 8, brick.Darker());
        c.Block(36, -276, 54, 18, 7, red);
        c.Shape(Blob("-126,0 -130,-90 -88,-178 0,-212 88,-178 130,-90 126,0 0,6"), brick, 18);
        // Lays nine bricks in an arch over the mouth. The angle runs from .5 to 1, half a turn:
        // brick 0 is at the left, -76,-86, brick 4 at the top, 0,-170, and brick 8 at the right,
        // 76,-86. Even bricks are cream, so both ends match. Dividing by 16f matters, as
        // whole-number division would give 0 for each brick.
        for (int i = 0; i < 9; i++)
        {
            var position = V(0, -86) + OvalPoint(.5f + i / 16f, 76, 84);
            c.Block(position.X - 16, position.Y - 12, 32, 24, 7, i % 2 == 0 ? cream : coral, 5);
        }
        // Drawn after the arch, so the mouth covers the inner edges of the bricks; glow and fire
        // then go on top of it.
        c.Block(-62, -124, 124, 118, 56, new(0xFF6B4A5E), 12);
        c.Blur(Oval(0, -36, 50, 30), 12, amber.Fade(.8f));
        c.Icon("fire", -14, -12, 74, shadow: 0);
        // The ledge spans y -16 to 8 and hides the lower edge of the mouth, which ends at -6.
        c.Block(-140, -16, 280, 24, 10, cream.Darker(), 7);
        c.Icon("pizza", 76, 20, 100, shadow: 0);
    }

    private void Burger(ClayPen c)
    {
        c.Ball(0, -4, 122, 28, Materials.White, 7);
        // The stick goes in before the hamburger, which covers its lower end; the pennant is fixed
        // to its upper end at the same x, -8.
        c.Line(V(-8, -140), V(-8, -226), 9, Materials.Wood);
        c.Icon("hamburger", -8, 2, 206, shadow: 0);
        c.Shape(Polygon(4, V(-8, -228), V(38, -214), V(-8, -198)), red, 6);
        c.Icon("french-fries", 88, 12, 84, shadow: 0);
    }

    private void Cheese(ClayPen c)
    {
        c.Icon("cheese-wedge", 0, 10, 236, shadow: 42);
        c.Door(-22, 2, 62);
        c.Window(60, -50, 34, Materials.Glass);
    }

    private void Teapot(ClayPen c)
    {
        c.Shadow(0, 150);
        // Handle and spout come before the body, which hides where they join. The handle is drawn
        // twice: a dark stroke 30 wide, then a red one 20 wide and slightly higher, which leaves a
        // shaded lower edge.
        c.Line(Curve(V(112, -190), V(186, -186), V(184, -92), V(104, -62)), 30, red.Darker());
        c.Line(Curve(V(112, -194), V(182, -188), V(180, -96), V(104, -66)), 20, red);
        c.Shape(Blob("-100,-110 -150,-150 -170,-214 -204,-206 -188,-120 -150,-62 -90,-50"), red, 14);
        c.Shape(Blob("0,-234 96,-214 138,-130 108,-36 60,0 -60,0 -108,-36 -138,-130 -96,-214"), red, 26);
        c.Block(-64, -8, 128, 16, 8, red.Darker(), 5);
        c.Door(0, -4, 96);
        foreach (int side in new[] { -1, 1 }) c.Window(side * 72, -116, 50, Materials.Lamp);
        // The square term bends the row of dots along the round body: the inner dots at 20 have y
        // -192.4, the outer ones at 60 have -179.6.
        foreach (int dot in new[] { -60, -20, 20, 60 }) c.Dot(V(dot, -186 - 8 + dot * dot * .004f), 8, cream);
    }

    /// <summary>
    /// Drawn around its own origin, because MakeSpots places it at -6,-232, the height of the pot's
    /// top, and bobs it as a separate part. The balls go from the brim up to the knob, so each one
    /// overlaps the one below.
    /// </summary>
    private void Lid(ClayPen c)
    {
        c.Ball(0, 0, 76, 20, red.Lighter(), 8);
        c.Ball(0, -12, 54, 16, red, 8);
        c.Ball(0, -36, 18, 16, amber, 6);
    }

    /// <summary>
    /// Bowl and boat have y 1480 and more, in front of the cloth, whose corner points end at 1365.
    /// </summary>
    protected override Node[] MakeMovingParts() =>
    [
        .. Clouds(.6f),
        Moving(170, 1490, Moves.Bob(5, 3.6f), c => c.Afloat("bowl-with-spoon", 110)),
        Moving(930, 1480, Moves.Bob(6, 4), c => c.Boat(140, amber, coral)),
        Moving(480, 1010, Moves.Orbit(70, 26, 6), c => c.Icon("honeybee", 0, 0, 44, shadow: 0)),
        .. WideScreenExtras(blue, cream, c => c.Icon("broccoli", 10, -6, 200)),
    ];
}
