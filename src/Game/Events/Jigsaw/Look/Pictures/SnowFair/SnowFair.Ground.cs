/*
 * Draws the foreground of the fair in three scenes: a skating rink on the left, a campfire in the
 * middle and a sledding slope with a toy railway on the right. Each method starts with a patch of
 * ground or a glow and then adds figures in order of depth, with tools and small props after the
 * animals that use them. The figures share coordinates with their props, such as the pig, its
 * stick and the sausage, so these move as a group.
 */
namespace Zimoweave;

/// <summary>On the snow: the rink, the fire, and the sleds.</summary>
public sealed partial class SnowFair
{
    private void DrawRink(ClayPen c)
    {
        // The shaded oval is larger than the ice and sits 14 lower, so the bank of snow shows 24
        // units at the back and 52 at the front, as if seen from above.
        c.Shape(Oval(310, 1690, 380, 300), shade, 24);
        c.Shape(Oval(310, 1676, 340, 262), ice, 16, .9f);
        c.Bunting(V(20, 1500), V(600, 1500), -20, 48, gold, red, violet);
        // Traces of skates.
        foreach (var (x, y, half) in new[] { (250, 1600, 120), (380, 1750, 160), (180, 1800, 90) })
            c.Line(Oval(x, y, half, half * .4f), 6, SKColors.White.Fade(.8f));
        c.Shape(Oval(470, 1800, 84, 44), blue, 10);  // the seal's hole in the ice
        c.Icons("""
            seal 470,1810,150
            curling-stone 120,1780,110
            ice-skate 60,1930,110
            penguin 420,1580,130
            swan 560,1660,130
            """, shadow: 0);
        // The polar bear has fallen over.
        c.DrawTilted(250, 1800, -96, () => c.Animal("polar-bear", 0, 0, 250, red, snow, V(-40, -56), V(40, -56), () =>
            c.Scarf(gold)));
        c.Icons("""
            fish 200,1690,90
            hedgehog 60,1560,110
            bucket 330,1830,80
            dizzy 30,1660,90
            star 90,1640,60
            star 20,1760,56
            penguin 300,1960,140
            rabbit 560,1960,150
            """, shadow: 0);
    }

    /// <summary>
    /// Draws the fire and the snowman who warms himself at it. He is in good spirits, though he drips.
    /// </summary>
    private void DrawFire(ClayPen c)
    {
        c.Blur(Oval(1000, 1760, 330, 200), 50, new Color(0xFFFFA64D).Fade(.75f));
        // The ring of stones around the fire.
        for (int i = 0; i < 9; i++)
        {
            // The stones divide the full oval into nine: i / 9f runs from 0 to 8/9 and stops short
            // of 1, which would put a stone on the first. It must be a float division, or they
            // would pile up at one point.
            var position = V(1000, 1800) + OvalPoint(i / 9f, 120, 46);
            c.Shape(Oval(position.X, position.Y, 34, 26), new(0xFF8F8FB8), 9);
        }
        c.Icons("""
            deer 640,1680,150
            wood 1000,1810,170
            fire 1000,1790,230
            snowman-without-snow 800,1800,270
            droplet 720,1840,70
            droplet 860,1850,60
            """, shadow: 0);
        c.Animal("pig-face", 1200, 1810, 240, violet, pink, V(-44, -30), V(30, -30), () => c.Scarf(gold));
        // The stick is drawn over the pig, and its far end at 1030, 1690 disappears under the
        // sausage, which comes next at the same x.
        c.Line(V(1096, 1742), V(1030, 1690), 8, wood);  // the pig's stick for the sausage
        c.Icons("""
            hot-dog 1030,1716,84
            guitar 1290,1830,130
            hedgehog 900,1960,150
            hot-beverage 1060,1960,110
            accordion 1190,1970,140
            banjo 720,1970,130
            """, shadow: 0);
    }

    private void DrawSleds(ClayPen c)
    {
        c.Shape(Blob("1380,1420 1640,1360 2080,1400 2080,1720 1700,1690 1400,1640"), shade, 24);
        c.Bunting(V(1390, 1400), V(2010, 1380), 16, 46, red, gold, blue);
        c.Pine(1590, 1530, 130, pine);
        c.Pine(1800, 1540, 120, pine);
        // This nearer snow goes over the slope and in front of the trees, but before the sleds and
        // the railway, which stand on it.
        c.Shape(Blob("1340,1700 1700,1740 2080,1760 2080,2080 1340,2080"), new(0xFFFFD9E4), 24);
        DrawSled("tiger-face", 1480, 1570, blue);
        DrawSled("rabbit-face", 1700, 1590, pink);
        DrawSled("lion", 1900, 1630, pine);
        // The rails and sleepers of a small railway.
        foreach (int y in new[] { 1900, 1940 }) c.Line(V(1340, y), V(2020, y), 10, wood.Darker());
        // The sleepers lean 10 units to the left and reach 10 beyond both rails. The last starts
        // at x 2010, just inside the rails' end at 2020.
        for (int i = 0; i < 14; i++) c.Line(V(1360 + i * 50, 1890), V(1350 + i * 50, 1950), 12, wood);
        c.Icons("""
            locomotive 1460,1920,210
            christmas-tree 1690,1850,130
            railway-car 1860,1920,190
            snowman 1390,1760,150
            goose 1960,1780,110
            """, shadow: 0);
        // The waggon with the presents.
        c.Shape(RoundRect(1580, 1830, 170, 84, 14), red, 14);
        c.Row("wrapped-gift", 1618, 1844, 3, 48, 84);
        // The wheels are centred at y 1918, 4 below the waggon's lower edge, so about half of each
        // shows beneath it.
        foreach (int x in new[] { 1616, 1712 }) c.Shape(Disc(V(x, 1918), 24), gold, 8);

        // The sled comes after its rider and 34 lower, so it covers the animal's feet. Both are
        // placed from the same x and y.
        void DrawSled(string animal, float x, float y, Color coat)
        {
            c.Animal(animal, x, y, 190, coat, cream, V(-40, -62), V(40, -62), () => c.Scarf(gold));
            c.Icon("sled", x, y + 34, 190);
        }
    }
}
