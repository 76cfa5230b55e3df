/*
 * Draws the lower third of the reef as three scenes side by side: beds on the left, a tea table in
 * the middle and shell houses on the right. Each scene starts with a Blob as its own patch of
 * ground, which runs past the picture's lower edge, and then stacks furniture and icons on it from
 * back to front. The patches overlap a little at their sides, so the scene drawn later wins there.
 * DrawHouses hands the repeated work to DrawShellHouse.
 */
namespace Zimoweave;

/// <summary>The ground of the reef: the bedroom, the shark's tea party, and the street of shells.</summary>
public sealed partial class Reef
{
    private void DrawBedroom(ClayPen c)
    {
        c.Shape(Blob("-80,1420 180,1370 480,1390 650,1470 640,2080 -80,2080"), orange, 30);
        // The remainders scatter the dots in a fixed pattern, so the picture comes out the same
        // each time. For i = 7, x is 30 + 679 % 600 = 109, y is 1440 + 427 = 1867 and the radius
        // is 15 + 7 = 22.
        for (int i = 0; i < 26; i++)
            c.Shape(Disc(V(30 + i * 97 % 600, 1440 + i * 61 % 560), 15 + i % 3 * 7), i % 2 == 0 ? yellow : coral, 7);
        // Three beds, each with a pillow, a sleeper and a blanket.
        for (int i = 0; i < 3; i++)
        {
            // The beds stand at x 40, 230 and 420, with the middle one 130 lower. Being 170 wide,
            // they keep 20 units between them.
            float x = 40 + i * 190, y = 1600 + i % 2 * 130;
            c.Shape(RoundRect(x, y - 90, 170, 110, 30), wood, 14);
            c.Shape(RoundRect(x + 20, y - 70, 130, 70, 26), cream, 12);
            c.Icon(new[] { "oyster", "shrimp", "crab" }[i], x + 85, y + 10, 130, shadow: 0);
            // The blanket comes after the sleeper, to cover what lies below y - 6. The arrays of
            // sleepers and blankets need one entry for each bed.
            c.Shape(RoundRect(x, y - 6, 170, 130, 24), new[] { pink, water, lime }[i], 16);
            for (int k = 0; k < 3; k++) c.Shape(Disc(V(x + 40 + k * 46, y + 56), 13), cream, 5);
        }
        c.Icons("""
            zzz 190,1450,100
            star 60,1520,70
            star 330,1440,70
            star 560,1440,70
            jellyfish 330,1570,100
            fish 320,1960,90
            candy 560,1800,70
            alarm-clock 560,1580,120
            candle 250,1900,120
            teddy-bear 90,1960,140
            socks 420,1970,130
            crescent-moon 420,1500,100
            open-book 580,1930,130
            """, shadow: 0);
    }

    private void DrawTeaParty(ClayPen c)
    {
        c.Shape(Blob("670,1480 860,1390 1140,1380 1330,1470 1350,2080 650,2080"), new(0xFF35B5B0), 26);
        foreach (var (x, y) in new[] { (720, 1560), (1290, 1580), (740, 1960), (1270, 1970) })
            c.Plume(x, y + 40, 150, lime);
        c.Bunting(V(690, 1450), V(1000, 1410), 40, 50, coral, cream, yellow);
        c.Bunting(V(1000, 1410), V(1330, 1450), 40, 50, coral, cream, yellow);
        // The shark comes before the table, so that the cloth lies in front of it, while its
        // napkin must be drawn later to lie on top.
        c.Icon("shark", 1000, 1690, 420, shadow: 0);
        // The table with its striped cloth.
        c.Shape(Polygon(12, V(770, 1700), V(1230, 1700), V(1290, 1880), V(710, 1880)), coral, 18);
        // The stripes fan out with the cloth: they are 76 apart at the top but 92 at the hem. The
        // first runs from x 790 down to 756, the last from 1170 out to 1216.
        for (int i = 0; i < 6; i++)
            c.Shape(Polygon(6, V(790 + i * 76, 1706), V(828 + i * 76, 1706), V(806 + i * 92, 1876),
                V(756 + i * 92, 1876)), cream, 8);
        c.Icons("""
            teapot 1000,1776,150
            cupcake 870,1790,100
            shortcake 1130,1790,110
            teacup-without-handle 800,1850,90
            doughnut 930,1850,80
            cookie 1080,1850,80
            teacup-without-handle 1200,1850,90
            tropical-fish 700,1780,130
            fish 1310,1790,130
            turtle 860,1990,140
            snail 1130,1990,130
            """, shadow: 0);
        // The shark's napkin.
        c.Shape(Polygon(12, V(868, 1468), V(990, 1486), V(916, 1580)), SKColors.White, 8);
        foreach (int dot in new[] { 900, 934 }) c.Dot(V(dot, 1502), 8, coral);
    }

    /// <summary>Draws a street of shells, each with a door and a window.</summary>
    private void DrawHouses(ClayPen c)
    {
        c.Shape(Blob("1370,1420 1560,1360 1800,1380 2080,1340 2080,2080 1380,2080"), new(0xFFC9A8F2), 28);
        c.Bulbs(Curve(V(1380, 1440), V(1540, 1490), V(1700, 1420), V(1860, 1480), V(2020, 1400)), 54, 15, coral, yellow,
            water);
        c.Icons("jellyfish 1610,1560,90 tropical-fish 1840,1560,100", shadow: 0);
        c.Cobbles(Blob("1380,1700 1600,1680 1800,1700 2080,1660 2080,1790 1380,1810"), cream, yellow, 56);
        DrawShellHouse(c, 1500, 1680, 100, pink);
        DrawShellHouse(c, 1730, 1670, 120, water);
        DrawShellHouse(c, 1930, 1650, 90, yellow);
        DrawShellHouse(c, 1520, 1970, 110, lime);
        DrawShellHouse(c, 1900, 1970, 110, coral);
        c.Icons("""
            crab 1650,1800,120
            crab 1790,1810,100
            luggage 1720,1810,90
            key 1880,1790,80
            postbox 1400,1800,110
            lobster 1710,1980,150
            spiral-shell 1980,1800,110
            """, shadow: 0);
    }

    /// <summary>
    /// Sizes are fractions of half, the shell's half width, and y is near the ground: with y 1680
    /// and half 100 the shell spans 1508 to 1692. The coils go from the largest, 51 wide to each
    /// side, to the smallest, 17, because the reverse order would bury the small ones.
    /// </summary>
    private static void DrawShellHouse(ClayPen c, float x, float y, float half, Color roof)
    {
        c.Shape(Oval(x, y - half * .8f, half, half * .92f), roof, 20);
        // The coils of the shell.
        for (int turn = 3; turn > 0; turn--)
            c.Shape(Oval(x + half * (.1f + .08f * turn), y - half * (1.28f - .1f * turn), half * .17f * turn,
                half * .15f * turn), turn % 2 == 0 ? roof : roof.Lighter(), half * .06f);
        c.Door(x - half * .35f, y, half * .72f);
        c.Window(x + half * .42f, y - half * .42f, half * .5f, yellow);
    }
}
