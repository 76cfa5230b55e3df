/*
 * Builds an underwater town from a fixed scene and a set of animated pieces. DrawStaticParts
 * paints the water and light first, then the surface, school, whale bus and kelp forest, then the
 * sand, and last the scenes that stand on the sand. MakeMovingParts adds the dancers, the mirror
 * ball and other creatures, and MakeFinalParts adds rising bubbles and coloured glows. All methods
 * share the static palette below, and moving pieces are drawn around their own origin.
 */
namespace Zimoweave;

/// <summary>
/// A reef as a town: the whale is the bus, the crab cuts hair, the shark has come to tea, and in the cave they dance.
/// </summary>
public sealed partial class Reef : JigsawPicture
{
    /// <summary>
    /// These colours are used throughout the class, in the fixed scene as well as in the moving
    /// parts, so a change to one shows in many places.
    /// </summary>
    private static readonly Color
        water = new(0xFF5FD8E4), deep = new(0xFF2670C8), coral = new(0xFFFF6B6F), orange = new(0xFFFF9C45),
        yellow = new(0xFFFFD04F), pink = new(0xFFFF92C0), violet = new(0xFF8B63E0), night = new(0xFF35247E),
        kelp = new(0xFF3DB06A), lime = new(0xFFA5DC55), sand = new(0xFFFBDD9B), wood = new(0xFFB9764A),
        cream = new(0xFFFFF5E0), navy = new(0xFF27407F);

    /// <summary>
    /// The order sets the depth. The water reaches down to y 1300 while the sand's edge lies
    /// between about 1180 and 1240, so the sand overlaps it without a gap, and the sand must come
    /// before the barber, wreck and cave or it would cover their feet.
    /// </summary>
    protected override void DrawStaticParts(ClayPen c)
    {
        c.Waves(RoundRect(0, 0, 2000, 1300), new(0xFF8CEBEA), deep, 150);
        // Each ray slants to the left and widens on its way down: for x = 760 it goes from 760 to
        // 850 at the top and from 430 to 630 at y 700. At an opacity of .16 the waves still show
        // through.
        foreach (int x in new[] { 760, 980, 1220 })
            c.Flat(Polygon(4, V(x, -10), V(x + 90, -10), V(x - 130, 700), V(x - 330, 700)), SKColors.White.Fade(.16f));
        DrawSurface(c);
        DrawSchool(c);
        DrawBus(c);
        DrawForest(c);
        c.Shape(Blob("-80,1230 300,1180 700,1240 1050,1190 1400,1240 1740,1190 2080,1230 2080,2080 -80,2080"),
            sand, 26);
        DrawBarber(c);
        DrawWreck(c);
        DrawCave(c);
        DrawBedroom(c);
        DrawTeaParty(c);
        DrawHouses(c);
    }

    /// <summary>Draws the surface of the water from below, with the legs of those who float there.</summary>
    private static void DrawSurface(ClayPen c)
    {
        c.Line(Curve(V(-20, 30), V(260, 10), V(560, 34), V(860, 8), V(1160, 34), V(1500, 10)), 14,
            SKColors.White.Fade(.85f));
        // Each float gets its two legs first, so that the body, which reaches down to y 68, hides
        // where they begin at 40. The factor side mirrors them: at x 600 one runs through 576, 580
        // and 556, the other through 624, 620 and 644.
        foreach (var (x, colour) in new[] { (600f, yellow), (770f, cream), (1120f, pink), (1300f, orange) })
        {
            foreach (int side in new[] { -1, 1 })
                c.Line(Curve(V(x + side * 24, 40), V(x + side * 20, 84), V(x + side * 44, 100)), 13, orange.Darker());
            c.Shape(Oval(x, 20, 84, 48), colour, 14);
        }
        c.Icons("""
            ring-buoy 960,64,150
            fishing-pole 1420,170,130
            bubbles 560,660,120
            bubbles 1280,560,110
            shrimp 1290,690,110
            tropical-fish 700,600,110
            fish 790,680,90
            fish 880,610,80
            """, shadow: 0);
        // The sign of the bus stop.
        c.Shape(RoundRect(1372, 560, 16, 260, 8), cream, 6);
        // The disc is drawn after the pole and centred on its top end, which it covers.
        c.Shape(Disc(V(1380, 560), 48), yellow, 12);
        c.Icon("whale", 1380, 596, 74, shadow: 0);
    }

    private static void DrawSchool(ClayPen c)
    {
        // The blackboard.
        c.Shape(RoundRect(50, 70, 470, 300, 22), wood, 18);
        c.Shape(RoundRect(76, 96, 418, 248, 12), new(0xFF2C7A62), 12);
        c.Icons("fish 150,220,90 plus 232,206,56 fish 310,220,90 red-heart 440,222,84", shadow: 0);
        c.Line(V(110, 270), V(300, 270), 9, cream.Fade(.8f));
        c.Line(V(110, 304), V(240, 304), 9, cream.Fade(.8f));
        c.Icons("blowfish 590,330,200 graduation-cap 590,190,130", shadow: 0);
        // The pupils behind their desks.
        for (int row = 0; row < 2; row++)
            for (int i = 0; i < 4; i++)
            {
                // The second row is shifted 46 to the right and 116 down, so its pupils look out
                // between those in front of them. The last one lands at x 616, y 606.
                float x = 96 + i * 158 + row * 46, y = 490 + row * 116;
                c.Icon((row + i) % 2 == 0 ? "tropical-fish" : "fish", x, y, 108, shadow: 0);
                // The desk follows its pupil to cover the lower edge of the icon. Desks change
                // colour by column only, while the pupils alternate by row and column.
                c.Shape(RoundRect(x - 54, y - 14, 108, 26, 9), i % 2 == 0 ? yellow : orange, 8);
            }
    }

    /// <summary>Draws the whale that is the bus, with a window for each passenger.</summary>
    private static void DrawBus(ClayPen c)
    {
        var whale = Blob("700,330 760,170 960,90 1180,120 1330,240 1440,210 1490,110 1540,60 1560,150 1500,270 " +
            "1380,390 1180,470 900,470 740,430");
        c.Shape(whale, new(0xFF4C8DF2), 40);
        // The belly's outline reaches well beyond the whale, and drawing it inside the whale's own
        // path cuts it off exactly at the body's edge.
        c.DrawInside(whale, () => c.Shape(Blob("660,400 900,430 1200,410 1400,330 1420,560 660,560"), cream, 18));
        string[] faces = ["frog", "mouse-face", "duck", "cat-face"];
        for (int i = 0; i < 4; i++)
        {
            // The sine lifts the middle windows into a shallow arch: their heights are 262, about
            // 252, about 251 and about 260.
            var position = V(910 + i * 108, 262 - MathF.Sin(i) * 12);
            c.Shape(Disc(position, 50), yellow, 10);
            c.Shape(Disc(position, 39), navy, 8);
            // The passenger is clipped to the same radius as the dark glass, so it can't spill
            // over the yellow frame, which is 11 units wide.
            c.DrawInside(Disc(position, 39), () => c.Icon(faces[i], position.X, position.Y + 40, 78, shadow: 0));
        }
        // The whale's eye, mouth, fin and spots.
        c.Shape(Disc(V(790, 318), 27), SKColors.White, 7);
        // The pupil sits 6 left of and 4 below the middle of the eye, so the whale looks the way
        // it swims.
        c.Dot(V(784, 322), 14, navy);
        c.Line(Arc(V(716, 384), V(770, 420), V(850, 396)), 10, navy);
        c.Shape(Blob("980,420 1080,430 1060,530 960,560"), new(0xFF2F6AD0), 16);
        foreach (var position in Points("850,180 1340,300 1400,260 1440,220 1020,130 1130,140 1240,370 780,230"))
            c.Shape(Disc(position, 15), new(0xFF8DBBFF), 5);
        c.Icons("bus 1290,180,90", shadow: 0);
    }

    private void DrawForest(ClayPen c)
    {
        c.Shape(Blob("1440,-60 1560,40 1500,300 1560,620 2080,660 2080,-60"), new(0xFF2E9C7C), 24);
        for (int i = 0; i < 7; i++)
        {
            float x = 1570 + i * 70;
            // A bare curve has no area to fill, so it is thickened into a band 34 wide before it
            // is shaped. Both ends lie out of sight, above the picture and behind the turtle's
            // surroundings at y 700.
            var stalk = Curve(V(x, 700), V(x + 36, 520), V(x - 30, 330), V(x + 26, 140), V(x - 6, -20));
            c.Shape(stalk.Thickened(34, line: true), i % 2 == 0 ? kelp : lime, 10);
        }
        // The turtle is a taxi, with a chequered sign above its passengers.
        c.Icon("turtle", 1740, 440, 330, shadow: 0);
        c.Shape(RoundRect(1660, 200, 150, 62, 14), yellow, 10);
        // The squares alternate between y 212 and 231 while x moves on by 22, so they touch only
        // at their corners. They end at x 1804, inside the sign's edge at 1810.
        for (int i = 0; i < 6; i++) c.Flat(RoundRect(1672 + i * 22, 212 + i % 2 * 19, 22, 19), navy);
        c.Icons("""
            hamster 1700,300,96
            rabbit-face 1792,300,96
            lobster 1490,560,150
            coral 1530,330,110
            snail 1920,600,120
            shrimp 1580,180,120
            tropical-fish 1900,140,120
            """, shadow: 0);
    }

    /// <summary>
    /// The lobster and the squid have equal timing but opposite distances, 26 and -26, so they
    /// dance as mirror images. The mirror ball's icon is lowered by 70, about half its size, to
    /// turn about its own middle.
    /// </summary>
    public override IEnumerable<PicturePart> MakeMovingParts() =>
    [
        MakeMovingPart(1670, 820, Moves.Spin(14), c => c.Icon("mirror-ball", 0, 70, 150, shadow: 0)),
        MakeMovingPart(1560, 1120, Moves.Wander(26, 2.4f), c => c.Icon("lobster", 0, 0, 190, shadow: 0)),
        MakeMovingPart(1790, 1140, Moves.Wander(-26, 2.4f), c => c.Icon("squid", 0, 0, 190, shadow: 0)),
        MakeMovingPart(1080, 940, Moves.Bob(8, 3), c => c.Icon("octopus", 0, 0, 210, shadow: 0)),
        // Zimo, who hides in an air bubble.
        MakeMovingPart(1190, 640, Moves.Bob(12, 4), c =>
        {
            c.Zimo(0, 34, 110, ZimoPose.Stand);
            // The pale disc, rim and glint are laid over Zimo, so that he is seen through the
            // bubble.
            c.Flat(Disc(default, 78), SKColors.White.Fade(.22f));
            c.Line(Disc(default, 78), 7, SKColors.White.Fade(.85f));
            c.Line(Curve(V(-52, -24), V(-40, -44), V(-20, -56)), 10, SKColors.White);
        }),
        MakeMovingPart(620, 720, Moves.Orbit(50, 20, 8), c => c.Icon("jellyfish", 0, 0, 150, shadow: 0)),
    ];

    /// <summary>
    /// The phase i * .37f % 1 gives 0, .37, .74, .11, .48 and .85, so the bubbles don't rise in a
    /// row. The four glows lie in the dance cave, a quarter of a cycle apart.
    /// </summary>
    public override IEnumerable<PicturePart> MakeFinalParts() =>
    [
        .. Enumerable.Range(0, 6).Select(i => MakeMovingPart(180 + i * 330, 1300, Moves.Rise(900, 7, i * .37f % 1),
            c => c.Shape(Disc(default, 24), SKColors.White.Fade(.5f), 9))),
        .. new[] { yellow, pink, lime, water }.Select((colour, i) => MakeMovingPart(1480 + i * 130, 960 + i % 2 * 90,
            Moves.Twinkle(1.4f, i / 4f), c => c.Blur(Disc(default, 60), 20, colour.Fade(.8f)))),
    ];
}
