/*
 * Draws the lower half of the kitchen: the floor, the laid table and the scene in front of it.
 * DrawStaticParts calls these after the walls and furniture, so the floor covers the feet of the
 * range and the fridge. DrawTable lays the cloth, then calls DrawDough and DrawCake, and puts the
 * loose food on top. All coordinates are fixed picture units, and the colours come from the
 * palette that the whole class shares.
 */
namespace Zimoweave;

/// <summary>The long table with the food for the feast, and the mice and the cat below it.</summary>
public sealed partial class BigKitchen
{
    /// <summary>
    /// Starts at 1150, ten units above the lower end of the walls at 1160, so no gap can show
    /// between them.
    /// </summary>
    private static void DrawFloor(ClayPen c) =>
        c.Bricks(RoundRect(-10, 1150, 2020, 870), new(0xFFE9805C), 134, 88, 0, new(0xFFFFE0B8), 5);

    private void DrawTable(ClayPen c)
    {
        // The legs begin at 1500, well above the cloth's lower edge at 1610. They are drawn first,
        // so the cloth hides where they end.
        foreach (int leg in new[] { 130, 1680 }) c.Shape(RoundRect(leg, 1500, 70, 330, 18), wood.Darker(), 16);
        c.Blur(RoundRect(60, 1560, 1880, 90, 30), 30, navy.Fade(.5f));
        // The back edge (90 to 1910) is narrower than the front (10 to 1990), which gives the
        // table depth. From 1470 down to 1610 the cloth hangs straight.
        var cloth = Polygon(20, V(90, 1330), V(1910, 1330), V(1990, 1470), V(1990, 1610), V(10, 1610), V(10, 1470));
        c.Shape(cloth, yellow, 20);
        // The stripes run past the cloth and are cut to its outline here. They are translucent, so
        // the squares where two cross come out darker, which makes the check.
        c.DrawInside(cloth, () =>
        {
            for (int x = 0; x < 2000; x += 120) c.Flat(RoundRect(x, 1320, 60, 300), red.Fade(.35f));
            for (int y = 1340; y < 1620; y += 100) c.Flat(RoundRect(0, y, 2000, 50), red.Fade(.35f));
        });
        // The scalloped edge of the tablecloth.
        for (int i = 0; i < 17; i++) c.Shape(Disc(V(60 + i * 118, 1612), 40), i % 2 == 0 ? cream : yellow, 9);
        // The dough and the cake need the finished cloth and its scallops beneath them, and they
        // come before the icons, so that food may overlap them.
        DrawDough(c);
        DrawCake(c);
        c.Icons("""
            spaghetti 730,1460,170
            pancakes 1500,1470,190
            watermelon 1640,1390,110
            glass-of-milk 1320,1410,110
            sandwich 1330,1530,130
            strawberry 860,1560,90
            pizza 580,1550,130
            butter 700,1580,100
            waffle 1690,1560,150
            cupcake 1850,1470,140
            tropical-drink 1760,1400,110
            cherries 1560,1580,80
            teapot 1910,1590,120
            """);
    }

    /// <summary>Draws the dough, which flows over the bowl and the edge of the table, and smiles.</summary>
    private void DrawDough(ClayPen c)
    {
        // The bowl goes first so that the dough can cover its rim. The longest run of dough starts
        // at 1390 and is 250 long; it ends at 1640, below the cloth's edge at 1610.
        c.Shape(Polygon(30, V(170, 1390), V(520, 1390), V(460, 1540), V(230, 1540)), blue, 22);  // the bowl
        // The dough runs over the edge of the bowl.
        c.Shape(Union([Oval(345, 1310, 200, 130), Oval(230, 1390, 110, 76), Oval(470, 1390, 100, 70),
            RoundRect(130, 1390, 90, 250, 45), RoundRect(232, 1400, 70, 120, 35), RoundRect(470, 1390, 76, 190, 38)]),
            dough, 28);
        // The eyes mirror around x 345, at 279 and 411, but both pupils move 6 right and 6 down,
        // so that they look the same way.
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Disc(V(345 + side * 66, 1290), 26), SKColors.White, 7);
            c.Dot(V(351 + side * 66, 1296), 14, navy);
        }
        c.Line(Arc(V(300, 1350), V(345, 1396), V(392, 1350)), 12, new(0xFFB06A3C));
        foreach (int side in new[] { -1, 1 }) c.Blur(Oval(345 + side * 116, 1336, 30, 18), 9, pink);
        // Nothing clips these spots, so each position must lie on the dough's outline built above;
        // a stray one would land on the bowl or the cloth.
        foreach (var position in Points(
            "210,1290 250,1230 420,1210 500,1300 178,1420 500,1420 172,1540 176,1600 506,1520 330,1216"))
            c.Shape(Oval(position.X, position.Y, 15, 12), plum, 5);
        c.Icons("crown 345,1204,130", shadow: 0);
        c.Animal("pig-face", 640, 1430, 250, green, pink, V(-46, -50), V(30, -30), () => c.Apron(cream));
    }

    private void DrawCake(ClayPen c)
    {
        c.Shape(Oval(1080, 1500, 230, 44), Materials.White, 12);
        // The tiers go from the bottom up. Each is 112 high but starts only 110 or 104 above the
        // last, so it overlaps the tier below and leaves no gap.
        foreach (var (half, y, colour, icing) in new[] { (190f, 1390f, pink, cream), (142f, 1280f, cream, red),
            (94f, 1176f, mint, pink) })
        {
            c.Shape(RoundRect(1080 - half, y, half * 2, 112, 22), colour, 16);
            // Each drip of icing is 38 wide, and the count is rounded down so that none passes the
            // right edge: a half width of 142 gives 7 drips over 266 of 284 units. The lengths
            // repeat as 40, 52 and 64.
            for (int i = 0; i < (int)(half / 19); i++)
                c.Shape(RoundRect(1080 - half + i * 38, y - 8, 38, 40 + i * 7 % 3 * 12, 19), icing, 7);
        }
        c.Row("strawberry", 930, 1404, 5, 76, 66);
        c.Row("cherries", 990, 1292, 3, 88, 66);
        c.Icons("candle 1080,1182,110 star 1000,1470,60 star 1080,1474,60 star 1160,1470,60", shadow: 0);
        c.Animal("rabbit-face", 1370, 1370, 260, plum, SKColors.White, V(-46, -60), V(30, -30), () =>
            c.Buttons(yellow));
    }

    /// <summary>
    /// Runs last of the static parts, so it may cover the floor and the table legs. The carpet also
    /// lies under the moving cheese and mice that MakeMovingParts places at (470, 1906).
    /// </summary>
    private void DrawThieves(ClayPen c)
    {
        // The striped carpet.
        c.Shape(RoundRect(400, 1846, 880, 150, 20), blue, 14);
        for (int i = 0; i < 8; i++) c.Shape(RoundRect(430 + i * 106, 1862, 60, 118, 12), i % 2 == 0 ? cream : pink, 8);
        c.Icons("""
            paw-prints 1330,1780,80
            paw-prints 1210,1850,70
            paw-prints 250,1930,80
            thong-sandal 60,1880,100
            lady-beetle 360,1700,60
            bowl-with-spoon 1010,1760,120
            candy 1740,1990,80
            red-apple 470,1750,80
            """, shadow: 0);
        // The house of the mice.
        c.Shape(RoundRect(1766, 1700, 180, 190, 20), mint, 14);
        // The doorway is centred on x 1856, like the roof and the mouse in it, so the three must
        // move together.
        c.Shape(RoundRect(1800, 1760, 112, 130, 56), new(0xFF5A3358), 10);
        c.Roof(1856, 1722, 250, plum);
        c.Icons("""
            mouse-face 1856,1880,120
            cheese-wedge 700,1950,110
            mouse 760,1990,96
            cheese-wedge 910,1930,90
            mouse 950,1960,100
            cheese-wedge 1130,1966,104
            mouse 1190,1990,96
            """, shadow: 0);
        c.Shape(Oval(1440, 1890, 190, 70), plum, 18);  // the cat's cushion
        c.SleepingCat(1440, 1900, 260, new(0xFFFFA652));
        // This list is separate because the shadow setting holds for a whole call: these icons
        // keep the default shadow, while those above switch it off.
        c.Icons("""
            zzz 1540,1730,100
            dog 290,1790,230
            bone 140,1960,120
            yarn 1640,1970,110
            basket 880,1800,170
            carrot 840,1740,90
            leafy-green 920,1730,90
            bread 1130,1780,130
            egg 660,1790,80
            egg 590,1800,80
            rat 1900,1980,110
            cookie 1330,1980,80
            broom 90,1800,190
            bucket 1590,1800,110
            """);
    }
}
