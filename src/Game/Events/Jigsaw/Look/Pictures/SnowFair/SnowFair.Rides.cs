/*
 * Draws the middle ground of the fair: a carousel without its horses, a decorated tree and a hut
 * that sells cocoa. The parts are stacked from the back wall to the roof, and loops place the
 * panels, stripes, baubles and icicles by simple steps. The carousel leaves room for three horses
 * that MakeMovingParts adds, and MakeFinalParts puts sparkles on the tree and steam at the hut, so
 * moving any of these scenes means moving those parts too.
 */
namespace Zimoweave;

/// <summary>Carousel, tree and the hut with hot cocoa.</summary>
public sealed partial class SnowFair
{
    private void DrawCarousel(ClayPen c)
    {
        // The back wall with its panels.
        c.Shape(RoundRect(30, 960, 600, 260, 20), new(0xFFB45AA8), 18);
        for (int i = 0; i < 5; i++)
            c.Shape(RoundRect(60 + i * 116, 990, 84, 170, 42), i % 2 == 0 ? violet.Lighter() : pink, 12);
        // The floor, the poles and the striped roof; the horses are drawn separately.
        c.Shape(Oval(330, 1236, 330, 62), gold, 18);
        c.Shape(Oval(330, 1216, 310, 46), cream, 10);
        // The gaps between the poles have their middles near x 148, 336 and 520, and the moving
        // horses stand at 150, 330 and 510.
        foreach (int pole in new[] { 44, 236, 420, 604 }) c.Shape(RoundRect(pole, 940, 16, 290, 8), gold, 6);
        c.Awning(4, 880, 652, 72, pink, cream);
        c.Shape(Polygon(10, V(330, 740), V(610, 890), V(50, 890)), violet, 20);
        for (int i = 0; i < 7; i++) c.Shape(Disc(V(70 + i * 87, 890), 17), gold, 7);
        // The stripes spread from tips 20 apart to feet 108 apart. A negative odd i leaves a
        // remainder of -1, so the colour is chosen by comparing with 0, which works on both sides
        // of the middle.
        for (int i = -2; i <= 2; i++)
            c.Shape(Polygon(6, V(330 + i * 20, 760), V(322 + i * 108, 884), V(362 + i * 108, 884)),
                i % 2 == 0 ? gold : pink, 9);
        c.Icons("crown 330,772,120 dove 90,850,90 cat 580,850,100", shadow: 0);
    }

    private void DrawTree(ClayPen c)
    {
        c.Shape(RoundRect(965, 1300, 80, 100, 10), wood, 12);
        for (int tier = 0; tier < 4; tier++)
        {
            // Each tier is 250 high but stands only 148 above the last, so it covers the tip of
            // the one below. The half width shrinks from 260 to 110 and the foot rises from 1340
            // to 896.
            float half = 260 - tier * 50, foot = 1340 - tier * 148;
            c.Shape(Polygon(26, V(1004, foot - 250), V(1004 + half, foot), V(1004 - half, foot)),
                pine.Mix(mint, .12f * tier), 24);
            for (int i = 0; i < 6 - tier; i++)
            {
                // The first and last bauble lie at .72 of the half width on either side, with 5 -
                // tier gaps between them. The lowest tier has six, from x 816.8 to 1191.2, and the
                // top one three. With the tier at 5 the divisor would be 0.
                float x = 1004 - half * .72f + i * half * 1.44f / (5 - tier);
                c.Shape(Disc(V(x, foot - 22 - i % 2 * 26), 24), new[] { red, gold, blue, pink, violet }[(i + tier) % 5],
                    8);
            }
        }
        c.Icons("""
            glowing-star 1004,810,170
            owl 1004,1120,110
            wrapped-gift 800,1400,130
            wrapped-gift 1190,1400,120
            teddy-bear 1090,1410,110
            drum 900,1410,110
            ladder 1230,1330,200
            """, shadow: 0);
        c.Animal("fox", 1240, 1170, 210, blue, new(0xFFFF9645), V(-40, -60), V(28, -30), () => c.Scarf(gold));
        c.Animal("mouse-face", 712, 1370, 200, red, shade, V(-30, -56), V(34, -62), () => c.Scarf(mint));
    }

    private void DrawCocoaHut(ClayPen c)
    {
        c.Planks(RoundRect(1380, 900, 620, 400), new(0xFF9C5A44), 54);
        c.Shelf(1410, 1040, 170, cream, "jar cookie", 2, 84);
        c.Shelf(1810, 1040, 170, cream, "candle honey-pot", 2, 84);
        // The bear must come before the counter, which then hides its lower half.
        c.Animal("bear", 1690, 1210, 310, mint, new(0xFF8A5540), V(-38, -40), V(38, -52), () => c.Apron(red));
        // The counter.
        c.Shape(RoundRect(1364, 1130, 650, 180, 16), new(0xFFE8824A), 18);
        // The panels have their middles at x 1454, 1610, 1766 and 1922, the same x values as the
        // four sweets listed in the lower row below.
        for (int i = 0; i < 4; i++) c.Shape(RoundRect(1386 + i * 156, 1180, 136, 110, 16), gold, 12);
        c.Shape(RoundRect(1354, 1112, 670, 44, 14), cream, 10);
        c.Icons("""
            hot-beverage 1440,1142,130
            waffle 1570,1142,120
            hot-beverage 1800,1142,120
            pretzel 1920,1142,120
            candy 1454,1284,90
            doughnut 1610,1284,90
            chestnut 1766,1284,90
            cupcake 1922,1284,90
            """, shadow: 0);
        // Snow and icicles on the roof.
        c.Shape(Blob("1320,900 1400,800 1700,770 1980,800 2060,900 2040,950 1340,950"), snow, 22);
        // Each tip hangs midway between its two upper corners. The remainder makes the lengths
        // uneven but fixed: it adds 0, 13, 26, 9, 22, 5, 18 and 1 to the tip's y of 990.
        for (int i = 0; i < 8; i++)
            c.Shape(Polygon(6, V(1350 + i * 86, 930), V(1384 + i * 86, 930), V(1367 + i * 86, 990 + i * 13 % 30)),
                ice, 6);
        c.Bulbs(Curve(V(1340, 900), V(1500, 870), V(1700, 856), V(1900, 870), V(2040, 900)), 50, 15, red, gold, mint);
        c.Shape(RoundRect(1600, 720, 70, 110, 8), red, 12);  // the chimney
        c.Shape(RoundRect(1590, 706, 90, 30, 12), snow, 8);
        c.Icons("cat 1480,826,140 bird 1770,806,90 snowman-without-snow 1900,846,150", shadow: 0);
    }
}
