/*
 * Paints a crowded night street on a field about 2000 units wide and high, with the origin at the
 * top left. DrawStaticParts lays down the fixed scene from back to front, so a later call covers
 * what an earlier one drew at the same place. MakeMovingParts and MakeFinalParts return pieces
 * that carry their own position, motion and drawing callback, and the callback draws around 0, 0
 * rather than in picture coordinates. Some of these pieces repeat positions from the fixed scene,
 * so the two must be changed together.
 */
namespace Zimoweave;

/// <summary>
/// A night market: the black cat has stolen the string of fishes, and the cook's noodle is so long that a mouse walks
/// on it.
/// </summary>
public sealed partial class NightMarket : JigsawPicture
{
    private static readonly Color
        night = new(0xFF2E2C7A), dusk = new(0xFF8A3F9E), glow = new(0xFFFF8A6E), red = new(0xFFF2524F),
        cream = new(0xFFFFF0D2), teal = new(0xFF22B5AE), pink = new(0xFFFF7FB0), gold = new(0xFFFFC846),
        wood = new(0xFFB8713F), leaf = new(0xFF5DBD5E), blue = new(0xFF3E7FEA);

    public override Light Light { get; } = new(new(0xFFFFE9A8), new(0xFF3D2A8C));

    /// <summary>
    /// Neighbouring layers overlap so that no gap shows: the sky ends at y 620 and the bricks start
    /// at 600, then end at 1040 where the cobbles have begun at 1030. The garlands come after the
    /// stalls, to hang in front of them, and each starts 10 units left of where the last one ended.
    /// </summary>
    protected override void DrawStaticParts(ClayPen c)
    {
        DrawSky(c);
        DrawTown(c);
        c.Bricks(RoundRect(0, 600, 2000, 440), new(0xFFB5566B), 74, 44);
        c.Cobbles(RoundRect(0, 1030, 2000, 1000), new(0xFFA070C0), new(0xFF6A7BD8), 92);
        DrawNoodleStall(c);
        DrawFishStall(c);
        DrawSweetStall(c);
        c.Garland(V(-30, 380), V(700, 400), 46, 92, gold, red, pink, teal, gold, red);
        c.Garland(V(690, 400), V(1340, 380), 50, 92, blue, gold, leaf, gold, pink);
        c.Garland(V(1330, 380), V(2030, 350), 52, 92, red, teal, gold, pink, blue, gold);
        DrawStreet(c);
        DrawGoldfishPool(c);
        DrawFortuneTeller(c);
        DrawFruitStall(c);
    }

    private void DrawSky(ClayPen c)
    {
        c.Gradient(RoundRect(0, 0, 2000, 620), night, new(0xFF5A3AA6), dusk, glow);
        // The moon and its craters.
        c.Blur(Oval(1580, 170, 230, 220), 60, gold.Fade(.45f));
        c.Shape(Oval(1580, 170, 142, 142), new(0xFFFFE9A0), 24);
        foreach (var (x, y, half) in new[] { (1530, 130, 26), (1630, 110, 16), (1620, 215, 34), (1530, 225, 17) })
            c.Shape(Oval(x, y, half, half * .9f), new(0xFFF6CF7C), 6);
        c.Firework(250, 165, 165, gold, pink);
        c.Firework(690, 120, 128, new(0xFF7DEBFF), new(0xFFB99CFF));
        c.Firework(1270, 110, 96, new(0xFFFFF3B0), leaf);
        foreach (var position in Points(
            "60,60 470,50 505,240 880,60 1010,40 1120,220 1400,60 1770,60 1940,120 80,300 830,250"))
            c.Icon("star", position.X, position.Y + 24, 46, shadow: 0);
        foreach (var (x, y, size) in new[] { (470f, 330f, 190f), (1790f, 250f, 230f), (1060f, 190f, 170f),
            (500f, 150f, 150f) })
            c.Cloud(size, new Color(0xFFB27BD8), V(x, y));
        c.Icons("""
            kite 870,180,170
            kite 1900,210,150,30
            balloon 1400,280,120
            bat 480,90,90
            bat 1120,90,80
            bat 1760,130,90
            """, shadow: 0);
        c.Bulbs(Curve(V(-20, 20), V(300, 34), V(700, 6), V(1100, 30), V(1500, 4), V(2020, 40)), 62, 15, gold, pink,
            teal, red);
    }

    /// <summary>Draws the roofs and lit windows behind the stalls.</summary>
    private void DrawTown(ClayPen c)
    {
        // The houses end at y 660 or 670, below the top of the brick wall at 600. The wall is
        // drawn later and hides their lower edges.
        DrawHouse(c, -20, 300, 230, 360, new(0xFF5B63C9), red);
        DrawHouse(c, 210, 350, 200, 320, new(0xFFB0529B), gold);
        c.Pagoda(940, 520, teal);
        DrawHouse(c, 560, 330, 210, 340, new(0xFF3F8FB8), new(0xFFFF8F5A));
        DrawHouse(c, 1150, 360, 230, 300, new(0xFFD86A6A), new(0xFF5B4CC0));
        c.Pagoda(1480, 540, red);
        DrawHouse(c, 1690, 340, 320, 330, new(0xFF4C9E8C), pink);
        c.Icons("black-cat 650,262,90 carp-streamer 1905,330,190");
        c.Animal("raccoon", 1262, 384, 150, gold, new(0xFF7A7F96), V(-34, -56), V(24, -30));
    }

    private static void DrawHouse(ClayPen c, float x, float y, float width, float height, Color wall, Color roof)
    {
        c.Shape(RoundRect(x, y, width, height, 8), wall, 14);
        // The two windows sit at 28% and 72% of the width, evenly about the middle. A house at x
        // -20 with width 230 gets them at 44.4 and 145.6, and its roof, 285.2 wide, juts out 27.6
        // on either side.
        for (int i = 0; i < 2; i++)
            c.Window(x + width * (.28f + .44f * i), y + 66, 62, i == 0 ? Materials.Lamp : new(0xFFFF9F6B));
        c.Roof(x + width / 2, y + 14, width * 1.24f, roof);
    }

    /// <summary>
    /// Zimo's place at 1062, 172 lies on the cloud that DrawSky puts at 1060, 190, so move both
    /// together.
    /// </summary>
    public override IEnumerable<PicturePart> MakeMovingParts() =>
    [
        MakeMovingPart(1010, 350, Moves.Wander(60, 9), c => c.Icon("mouse", 0, 0, 92, shadow: 0)),
        MakeHiddenZimo(1062, 172, 104),
        MakeMovingPart(430, 1420, Moves.Wander(46, 5), DrawThief),
        MakeMovingPart(1890, 1190, Moves.Sway(.1f, 3), c => c.Icon("balloon", 0, 60, 130, shadow: 0)),
        MakeMovingPart(1000, 1850, Moves.Twinkle(3), c => c.Icon("crystal-ball", 0, 60, 150, shadow: 0)),
    ];

    /// <summary>
    /// The phases i / 3f are 0, 0.33 and 0.67, which spreads the puffs and bursts over the cycle;
    /// whole-number division would make them move as one. The bursts sit on the three fireworks of
    /// DrawSky and are larger, 190, 160 and 130 against 165, 128 and 96.
    /// </summary>
    public override IEnumerable<PicturePart> MakeFinalParts() =>
    [
        // Steam above the noodles, and fireworks.
        .. Enumerable.Range(0, 3).Select(i => MakeMovingPart(330, 800, Moves.Rise(220, 4, i / 3f),
            c => c.Shape(Disc(default, 26), cream.Fade(.8f), 9))),
        .. new[] { V(250, 165), V(690, 120), V(1270, 110) }.Select((position, i) =>
            MakeMovingPart(position.X, position.Y, Moves.Twinkle(2, i / 3f),
                c => c.Firework(0, 0, 190 - 30 * i, cream, gold))),
    ];
}
