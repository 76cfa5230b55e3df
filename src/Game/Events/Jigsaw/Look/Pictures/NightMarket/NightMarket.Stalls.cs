/*
 * Paints three market stalls from one pattern. DrawStall owns the structure and the order of the
 * layers, and the stall methods hand it their place, their colours and two actions. The first
 * action, inside, runs between the back wall and the counter; the second, onTop, runs between the
 * counter and the awning. Both actions paint in picture coordinates, not relative to the stall, so
 * changing x alone would leave sellers and goods behind.
 */
namespace Zimoweave;

/// <summary>The three stalls behind the street.</summary>
public sealed partial class NightMarket
{
    /// <summary>
    /// Draws a stall: the posts and the back wall, the seller inside, the counter with the goods, and the awning.
    /// </summary>
    private static void DrawStall(ClayPen c, float x, float width, Color cloth, Color stripe, Color wall, Color front,
        Action inside, Action onTop)
    {
        // The wall reaches y = 890, 10 units below the top of the counter front, which closes the
        // gap.
        c.Planks(RoundRect(x + 20, 560, width - 40, 330), wall, 62, upright: true);
        inside();
        // The posts run from y = 540 to 866, so the awning hides their tops and the counter top at
        // 858 their feet.
        foreach (float post in new[] { x + 4, x + width - 30 }) c.Shape(RoundRect(post, 540, 26, 330, 8), wood, 8);
        c.Shape(RoundRect(x, 880, width, 210, 16), front, 16);
        // The step is a quarter of the width less 28. For a width of 610 it is 145.5, with panels
        // at x + 22, 167.5, 313 and 458.5; the next, at 604, is past the limit of 550. The widths
        // 590 and 636 give four panels as well.
        for (float panel = x + 22; panel < x + width - 60; panel += (width - 28) / 4)
            c.Shape(RoundRect(panel, 926, (width - 28) / 4 - 18, 136, 14), front.Lighter().Mix(front, .45f), 12);
        c.Shape(RoundRect(x - 12, 858, width + 24, 50, 16), wood.Lighter(), 12);
        onTop();
        // The awning comes last, because it hangs in front of the posts, the wall and whatever the
        // actions have painted.
        c.Awning(x - 14, 496, width + 28, 96, cloth, stripe);
    }

    private void DrawNoodleStall(ClayPen c) => DrawStall(c, 24, 610, red, cream, wall: new(0xFF9C3B54),
        front: new(0xFFE0683C), inside: () =>
    {
        c.Shelf(60, 716, 170, wood, "teacup-without-handle bowl-with-spoon", 2, 84);
        c.Shelf(452, 716, 160, wood, "takeout-box rice-ball", 2, 84);
        // The bear reaches down to y = 960, below the counter top at 858, so the counter cuts him
        // off and he seems to stand behind it.
        c.Animal("bear", 300, 960, 290, cream, new(0xFF8A5540), V(-36, -40), V(44, -58), () => c.Apron(red));
        c.CooksHat(300, 700, 130);
    }, onTop: () =>
    {
        c.Icons("""
            pot-of-food 444,900,164
            steaming-bowl 120,896,150
            steaming-bowl 564,896,130
            dumpling 222,904,80
            dango 330,904,86,12
            """);
        // This second list decorates the front of the counter, roughly one thing to a panel, while
        // the first stands on top.
        c.Icons("""
            red-paper-lantern 92,1060,110
            rice-ball 244,1052,96
            fish-cake-with-swirl 396,1050,96
            oden 548,1052,96
            """, shadow: 0);
    });

    private void DrawFishStall(ClayPen c) => DrawStall(c, 690, 590, teal, cream, wall: new(0xFF1D6E93),
        front: new(0xFF2E86C8), inside: () =>
    {
        c.Icons("squid 770,760,140 fish 1195,730,120,90 lobster 1200,860,130", shadow: 0);
        // The octopus's four upper arms.
        foreach (var (hand, side) in new[] { (V(800, 800), -1), (V(860, 690), -1), (V(1120, 690), 1),
            (V(1170, 790), 1) })
            c.Shape(Curve(V(985 + side * 60, 840), V(985 + side * 110, 850), hand + V(-side * 40, 40), hand)
                .Thickened(34, true), new(0xFFFF7C62), 12);
        // The body follows the arms and covers their roots, which start 60 units to either side of
        // its middle at x = 985.
        c.Icon("octopus", 985, 890, 250, shadow: 0);
        c.CooksHat(985, 690, 130);
        // The shrimp and the fish lie near the hands at (1120, 690) and (860, 690), so they move
        // with those points.
        c.Icons("shrimp 1122,716,100,20 tropical-fish 852,716,104,-20", shadow: 0);
    }, onTop: () =>
    {
        // Ice under the fish.
        for (int i = 0; i < 13; i++) c.Shape(RoundRect(700 + i * 44, 846 + i % 2 * 10, 50, 40, 10), new(0xFFD8F6FF), 8);
        // The 13 blocks of ice cover x = 700 to 1278, nearly the whole counter, and come first so
        // that the fish lie on them.
        c.Icons("fish 775,884,120,-8 sushi 905,892,104 blowfish 1030,888,112 fish 1150,884,120,8 crab 1246,868,100");
        c.Icons("""
            spiral-shell 770,1056,100
            oyster 912,1056,104
            anchor 1054,1056,100
            fishing-pole 1196,1056,104
            """, shadow: 0);
    });

    private void DrawSweetStall(ClayPen c) => DrawStall(c, 1340, 636, pink, new(0xFFFFF3A8), wall: new(0xFFC85FA0),
        front: new(0xFFFFB13D), inside: () =>
    {
        c.Shelf(1376, 716, 190, cream, "jar candy jar", 3, 78);
        c.Shelf(1790, 716, 160, cream, "cupcake custard", 2, 84);
        // Both sellers reach down to y = 950 and are cut off by the counter; the hamster is
        // painted later and lies in front where the two meet.
        c.Animal("rabbit-face", 1590, 950, 290, new(0xFF8C7BF0), SKColors.White, V(-34, -44), V(38, -50),
            () => c.Apron(cream));
        c.Animal("hamster", 1790, 950, 250, leaf, new(0xFFFFB46B), V(-34, -60), V(26, -42), () => c.Buttons(cream));
    }, onTop: () =>
    {
        c.Icons("shortcake 1400,896,120 doughnut 1496,900,84 birthday-cake 1692,896,120 lollipop 1600,912,84");
        c.Icons("""
            shaved-ice 1920,900,120
            cookie 1420,1054,104
            candy 1570,1050,104
            pretzel 1722,1056,104
            ice-cream 1876,1058,104
            """, shadow: 0);
    });
}
