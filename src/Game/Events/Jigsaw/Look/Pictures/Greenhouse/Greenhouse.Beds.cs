/*
 * Draws the ground of the greenhouse: the race track across the full width, and below it the
 * desert on the left, the pond in the middle and the beds on the right. The methods keep no state
 * and only paint at fixed coordinates. Neighbouring grounds overlap by a few units, so the order
 * in which they are called decides which one covers the seam. Within each method the ground comes
 * first, then whatever lies or lives on it.
 */
namespace Zimoweave;

/// <summary>The floor: the snails' great race, the desert, the pond, and the beds.</summary>
public sealed partial class Greenhouse
{
    private void DrawSnailRace(ClayPen c)
    {
        // The cobbles reach down to 1490, while the pond's tiles start at 1426 and the beds at
        // 1420. The track therefore has to be painted before them, or it would cover their upper
        // edges.
        c.Cobbles(RoundRect(-10, 1110, 2020, 380), new(0xFFFFC9A0), new(0xFFF29B78), 62);
        // The lanes are 78 high and 96 apart, which leaves 18 units of cobbles between them. The
        // finish line below is 10 rows of 29, from 1120 to 1410, and so spans all three lanes, the
        // last of which ends at 1406. Other lane heights need other rows.
        foreach (var (y, lane) in new[] { (1136, new Color(0xFFE9583F)), (1232, new(0xFF3F9BEA)),
            (1328, new(0xFF8A63D8)) })
        {
            c.Shape(RoundRect(20, y, 1950, 78, 24), lane, 10);
            c.Dashes(Polyline(V(60, y + 39), V(1700, y + 39)), 8, cream.Fade(.7f), 40, 40);
        }
        // The two strings share the point at x 1000 and so read as one, which ends at the finish
        // line.
        c.Bunting(V(20, 1120), V(1000, 1120), 12, 44, yellow, cream, magenta);
        c.Bunting(V(1000, 1120), V(1740, 1120), 12, 44, lime, cream, blue);
        // The chequered finish line.
        for (int row = 0; row < 10; row++)
            for (int column = 0; column < 2; column++)
                c.Flat(RoundRect(1740 + column * 30, 1120 + row * 29, 30, 29),
                    (row + column) % 2 == 0 ? SKColors.White : new(0xFF3A3358));
        c.Icons("""
            maple-leaf 420,1204,80
            banana 860,1300,80
            rosette 1170,1300,80
            kiwi-fruit 500,1300,70
            mushroom 520,1210,84
            red-apple 1290,1300,70
            droplet 1000,1210,70
            hedgehog 1480,1400,120
            sweat-droplets 190,1250,70
            crown 640,1292,60
            strawberry 1180,1396,70
            cookie 760,1396,64
            shamrock 300,1200,70
            """, shadow: 0);
        // The y of each racer lies near the lower edge of its lane: the snail's 1216 goes with
        // 1214, the turtle's 1400 with 1406. They have to move with the lanes.
        c.Icons("""
            snail 1120,1216,150
            turtle 960,1400,140
            zzz 1040,1310,80
            worm 420,1390,110
            lady-beetle 800,1220,80
            ant 90,1390,80
            beetle 1330,1390,90
            chequered-flag 1880,1260,160
            trophy 1890,1408,130
            megaphone 1600,1220,110
            leafy-green 1450,1240,90
            """, shadow: 0);
    }

    private void DrawDesert(ClayPen c)
    {
        // The outline runs on to -80 and 2080, so that its left and lower borders fall outside the
        // picture and only the top and the right side show.
        c.Shape(Blob("-80,1440 200,1400 480,1440 660,1420 680,1700 660,2080 -80,2080"), sand, 24);
        // Waves in the sand.
        foreach (int y in new[] { 1560, 1700, 1850, 1960 })
            c.Line(Curve(V(-20, y), V(180, y - 22), V(360, y + 10), V(660, y - 14)), 9,
                new Color(0xFFF2B95C).Fade(.7f));
        c.Icons("cactus 110,1640,260 cactus 560,1600,220 cactus 330,1530,130", shadow: 0);
        // The lizard's striped towel.
        c.Shape(Polygon(18, V(210, 1740), V(600, 1700), V(640, 1850), V(250, 1890)), blue, 12);
        // The stripes follow the slant of the towel, 9 units up for each 90 to the right. They are
        // not clipped, so their ends must stay within the polygon above.
        for (int i = 0; i < 4; i++) c.Line(V(270 + i * 90, 1742 - i * 9), V(310 + i * 90, 1878 - i * 9), 20, cream);
        c.Icons("""
            lizard 430,1850,220
            sunglasses 366,1746,84
            tropical-drink 170,1830,120
            scorpion 90,1950,120
            rock 250,1990,130
            bone 420,1960,90
            spiral-shell 470,1670,80
            bucket 60,1880,90
            cactus 580,1980,170
            """);
        c.Parasol(120, 1780, 220, magenta);
    }

    private void DrawPond(ClayPen c)
    {
        c.Bricks(RoundRect(664, 1426, 680, 600), new(0xFFB9D9C4), 84, 84, .5f, new(0xFFA5CDB8));
        c.Shape(Oval(1000, 1730, 340, 262), new(0xFF8FA6C8), 22);
        // The water is smaller than its bank and sits 14 units higher, so the bank shows 20 units
        // at the back but 48 at the front, which gives the pond depth.
        c.Waves(Oval(1000, 1716, 304, 228), new(0xFF6FE0E6), new(0xFF2C86D8), 96);
        c.Icons("""
            fountain 1000,1720,260
            lotus 830,1770,130
            lotus 1180,1800,130
            swan 1190,1700,140
            tropical-fish 870,1880,110
            fish 1080,1900,110
            frog 790,1660,100
            flamingo 1290,1560,180
            duck 1030,1830,110
            sailboat 960,1930,110
            dove 1290,1950,90
            frog 1270,1990,110
            goose 720,1540,140
            lotus 960,1570,90
            """, shadow: 0);
        // The stones around the pond.
        for (int i = 0; i < 9; i++)
        {
            // Nine stones stand at equal steps around the bank, turned by .06 so that none sits at
            // the starting point of the oval. They come after the animals and cover whatever
            // reaches over the rim.
            var position = V(1000, 1730) + OvalPoint(i / 9f + .06f, 332, 256);
            c.Shape(Oval(position.X, position.Y, 56, 34), i % 2 == 0 ? new(0xFFD9D2EA) : new(0xFFB7B2D6), 12);
        }
    }

    private void DrawBeds(ClayPen c)
    {
        c.Shape(RoundRect(1340, 1420, 690, 600, 30), new(0xFFC9854F), 18);
        for (int row = 0; row < 4; row++)
        {
            // The rows start at 1456, 1598, 1740 and 1882. Each is 122 high, so 20 units of the
            // frame show between two of them.
            float y = 1456 + row * 142;
            c.Shape(RoundRect(1366, y, 660, 122, 40), soil, 18);
            c.Shape(RoundRect(1380, y + 14, 640, 30, 15), soil.Lighter().Mix(soil, .6f), 8);
        }
        // One call for each row of soil, with a y 102 to 108 below the row's top, such as 1560 for
        // the row at 1456. A change to the row spacing must be repeated here.
        c.Icons("tomato 1430,1560,110 tomato 1530,1560,110 strawberry 1640,1556,110 strawberry 1736,1560,110");
        c.Icons("broccoli 1430,1700,120 chestnut 1540,1700,90 onion 1650,1700,120");
        c.Row("carrot", 1600, 1846, 4, 104, 110);
        c.Icons("eggplant 1440,1990,120 leafy-green 1560,1990,120 bell-pepper 1670,1990,120 watermelon 1780,1996,130");
        // The rabbit follows the vegetables, so it stands in front of those it overlaps.
        c.Animal("rabbit-face", 1830, 1720, 280, blue, SKColors.White, V(-44, -20), V(30, -44), () =>
            c.Buttons(yellow));
        c.Icons("mouse 1450,1850,130 hedgehog 1900,1980,170 ear-of-corn 1950,1570,170 shovel 1950,1840,130", shadow: 0);
    }
}
