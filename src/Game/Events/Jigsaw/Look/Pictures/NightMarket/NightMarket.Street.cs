/*
 * Paints the foreground of the night market: the street with its visitors, and the pool, the tent
 * and the fruit stall along the lower edge. DrawStreet calls DrawPavement and DrawCourier itself,
 * the first before the visitors and the second after most of them, so that all of them stand on
 * the pavement. The pool, the tent and the fruit stall are methods of their own in picture
 * coordinates. DrawThief alone paints around its own origin and needs a caller that places it.
 */
namespace Zimoweave;

/// <summary>The street in front of the stalls, with the visitors and those who sell on the ground.</summary>
public sealed partial class NightMarket
{
    private void DrawStreet(ClayPen c)
    {
        // Soft light falls on the ground beneath the three stalls: 330, 985 and 1660 are close to
        // the middles of their counters. It comes before the pavement, so the chalk lies over it.
        foreach (var (x, colour) in new[] { (330, gold), (985, new(0xFF6FE3E0)), (1660, pink) })
            c.Blur(Oval(x, 1120, 300, 70), 40, colour.Fade(.5f));
        DrawPavement(c);
        // The noodle runs from the cook's ladle over all roofs, to the raccoon.
        var noodle = Curve(V(428, 790), V(560, 660), V(650, 440), V(840, 352), V(1080, 350), V(1250, 330));
        // The same curve is painted twice. The darker one is wider, 18 against 14, and 5 units
        // lower, so it shows as a shaded underside. The stalls must already be there, or their
        // awnings would cover the noodle.
        c.Line(noodle.Moved(0, 5), 18, new(0xFFE8A548));
        c.Line(noodle, 14, cream);
        c.Animal("dog-face", 110, 1440, 300, blue, new(0xFFD9A06B), V(-38, -50), V(40, -58), () => c.Apron(cream));
        c.Icon("cooking", 236, 1296, 120, shadow: 0);
        c.Animal("pig-face", 760, 1390, 290, leaf, pink, V(-30, -36), V(32, -46), () => c.Scarf(gold));
        c.Icon("bubble-tea", 862, 1290, 110, shadow: 0);
        c.Animal("fox", 960, 1420, 300, new(0xFFEB5A8C), new(0xFFFF9645), V(-34, -40), V(34, -26), () =>
            c.Buttons(gold));
        DrawCourier(c);
        c.Icons("duck 1640,1400,170 baby-chick 1768,1410,92 baby-chick 1846,1396,84 baby-chick 1920,1412,88");
        foreach (var (x, y, paper) in new[] { (1722f, 1250f, red), (1806f, 1256f, gold), (1880f, 1240f, teal),
            (1956f, 1256f, pink) })
            c.Lantern(x, y, 56, paper);
    }

    /// <summary>Draws a hopscotch in chalk, the moon in a puddle, and things that fell from the tables.</summary>
    private static void DrawPavement(ClayPen c)
    {
        for (int i = 0; i < 5; i++)
        {
            var box = RoundRect(1500 + i * 92, 1146 + i % 2 * 12, 82, 62, 8);
            // The colours are picked by i, so the list must keep one for each of the five boxes.
            // Boxes are 82 wide at a step of 92, which leaves gaps of 10, and the odd ones sit 12
            // units lower.
            c.Flat(box, new[] { pink, gold, teal, cream, blue }[i].Fade(.75f));
            c.Line(box, 7, cream);
        }
        c.Shape(Oval(570, 1180, 120, 44), new(0xFF5C7BEA), 10);
        // The moon comes after the puddle, or its reflection would be hidden.
        c.Icons("full-moon 560,1206,64 star 620,1200,40 frog 500,1176,70", shadow: 0);
        c.Icons("""
            shrimp 330,1200,80
            fish 420,1180,76,30
            dove 1130,1230,90
            dove 1210,1200,80
            cookie 1180,1250,44
            maple-leaf 90,1130,70
            umbrella 590,1470,130,20
            candy 1570,1460,70
            rat 1100,1470,80
            ticket 280,1500,80,12
            coin 1480,1300,60
            """);
    }

    /// <summary>Draws the panda, who delivers a leaning tower of boxes.</summary>
    private static void DrawCourier(ClayPen c)
    {
        c.Animal("panda", 1290, 1440, 270, new(0xFF4C62D8), new(0xFF4B4470), V(-40, -34), V(30, -22), () =>
            c.Scarf(red));
        // The scooter covers the lower part of the panda, who therefore seems to ride it.
        c.Icon("motor-scooter", 1270, 1480, 300);
        // Each box is 68 units above the last, while two sines shift and tilt it. Box 0 stands at
        // (1392, 1366) without tilt; box 1 at about (1412, 1298) with a tilt of 6. The term i * 5
        // makes the tower lean to the right. There is no chance in it, so every drawing gives the
        // same tower.
        for (int i = 0; i < 6; i++)
            c.DrawTilted(1392 + 16 * MathF.Sin(i * 1.3f) + i * 5, 1366 - i * 68, 7 * MathF.Sin(i * 2.1f),
                () => c.Icon("takeout-box", 0, 0, 108, shadow: 0));
    }

    /// <summary>
    /// The coordinates are relative to the cat at (0, 0). The string comes before the fish, so they
    /// hang over it.
    /// </summary>
    private static void DrawThief(ClayPen c)
    {
        c.Icon("cat", 0, 0, 210);
        c.Line(Curve(V(-80, -98), V(0, -170), V(110, -120), V(170, -60)), 6, cream);
        c.Icons("fish -30,-104,84,30 fish 50,-94,84,60 fish 130,-56,84,80", shadow: 0);
    }

    private void DrawGoldfishPool(ClayPen c)
    {
        c.Planks(RoundRect(-10, 1520, 660, 490), new(0xFF2F65C8), 70);
        c.Blur(Oval(320, 1800, 320, 150), 22, night.Fade(.6f));
        c.Shape(Oval(318, 1770, 306, 172), new(0xFFFF7D5C), 24);
        // The water is smaller than the rim and its centre is 14 units higher, so the rim shows
        // wider in front than behind, which gives the pool its depth.
        c.Waves(Oval(318, 1756, 270, 140), new(0xFF7DE6F2), new(0xFF2F9FE0), 84);
        c.Icons("""
            tropical-fish 180,1790,112
            fish 300,1730,90
            blowfish 420,1840,96
            turtle 330,1856,92
            tropical-fish 470,1750,88
            """, shadow: 0);
        c.Animal("koala", 96, 1720, 250, gold, new(0xFF9AA0B4), V(-20, -50), V(42, -30), () => c.Scarf(red));
        // The koala's net.
        c.Line(V(200, 1650), V(262, 1720), 12, wood);
        // The net lies over the end of its handle at (262, 1720); move both together.
        c.Shape(Oval(282, 1738, 40, 26), cream, 6);
        // The frog and the koala come after the pool, so they sit in front of its rim.
        c.Animal("frog", 560, 1700, 230, red, leaf, V(-44, -34), V(30, -20), () => c.Buttons(cream));
        c.Icons("bucket 70,1980,130 ring-buoy 230,1992,110 yo-yo 400,1990,100 teddy-bear 550,1990,140");
    }

    private void DrawFortuneTeller(ClayPen c)
    {
        // The tent, with its striped top.
        c.Shape(Polygon(24, V(1000, 1440), V(1350, 1640), V(1370, 2040), V(630, 2040), V(650, 1640)),
            new(0xFF6A3CB8), 26);
        // The four stripes share their tip at (1000, 1446) and fan out to bases of 80 units, 170
        // apart. The first base starts at x = 700, the last ends at 1290.
        for (int i = 0; i < 4; i++)
            c.Shape(Polygon(8, V(1000, 1446), V(700 + i * 170, 1640), V(780 + i * 170, 1640)),
                i % 2 == 0 ? gold : pink, 12);
        c.Bulbs(Polyline(V(660, 1640), V(1000, 1462), V(1340, 1640)), 48, 14, gold, cream, pink);
        c.Icons("crescent-moon 716,1800,110 star 1290,1780,80 gem-stone 1290,1870,80 red-heart 716,1690,70", shadow: 0);
        // The dark inside, with stars and the fortune teller.
        c.Shape(Blob("820,1690 1000,1620 1180,1690 1210,2040 790,2040"), new(0xFF2B1C66), 14);
        // The stars come after the dark opening and before the owl, who covers any that lie behind
        // her.
        foreach (var position in Points("860,1720 1140,1716 850,1830 1160,1840 1000,1664"))
            c.Icon("star", position.X, position.Y, 44, shadow: 0);
        c.Icon("owl", 1000, 1850, 210, shadow: 0);
        // The table; the crystal ball on it glows when the picture is complete.
        c.Shape(Blob("800,1850 1000,1820 1200,1850 1240,1990 760,1990"), new(0xFFD8407E), 18);
        // Six gold discs trim the table from x = 800 to 1200.
        for (int i = 0; i < 6; i++) c.Shape(Disc(V(800 + i * 80, 1968), 16), gold, 6);
        c.Icons("candle 850,1900,110 nesting-dolls 1160,1908,110 teapot 706,1960,130 folding-hand-fan 1304,1960,130");
    }

    private void DrawFruitStall(ClayPen c)
    {
        c.Planks(RoundRect(1360, 1540, 660, 480), new(0xFF3E9A62), 66);
        // The posts come before the crates and the awning: the crates cover parts of them below,
        // and the awning their tops.
        c.Shape(RoundRect(1400, 1500, 18, 400, 8), wood, 6);
        c.Shape(RoundRect(1940, 1500, 18, 400, 8), wood, 6);
        // The animals stand at about the height of the upper crates' edge, y = 1730, and come
        // first, so the crates are in front of them.
        c.Icon("sloth", 1500, 1700, 200, shadow: 0);
        c.Icon("monkey", 1830, 1716, 210, shadow: 0);
        c.Icon("banana", 1712, 1650, 110, shadow: 0);
        // The crates form three columns with a step of 214, which leaves gaps of 14 units, and two
        // rows with a step of 160. The lower row follows the upper one, so its fruit lies in
        // front.
        c.Crate(1376, 1730, 200, 130, wood, "tangerine", 4, 84);
        c.Crate(1590, 1730, 200, 130, new(0xFFE08A3C), "red-apple green-apple", 4, 84);
        c.Crate(1804, 1730, 200, 130, wood, "pineapple", 3, 104);
        c.Crate(1376, 1890, 200, 130, new(0xFFE08A3C), "eggplant", 3, 96);
        c.Crate(1590, 1890, 200, 130, wood, "watermelon", 3, 104);
        c.Crate(1804, 1890, 200, 130, new(0xFFE08A3C), "strawberry cherries", 4, 84);
        c.Awning(1370, 1480, 640, 60, new(0xFFFF9A3D), leaf);
    }
}
