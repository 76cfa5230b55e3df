/*
 * Paints the lowest part of the harbour: the water with the life on its floor, and the pier that
 * stands in it. DrawStaticParts calls DrawSeaFloor first and DrawPier straight after it, so that
 * the legs and the deck lie over the water. Both use picture coordinates and the colours shared by
 * the class. The octopus is no part of this; it is a moving part, laid over the finished scene.
 */
namespace Zimoweave;

/// <summary>The pier with its anglers, and what lies beneath it.</summary>
public sealed partial class Harbour
{
    private void DrawSeaFloor(ClayPen c)
    {
        // The wavy top edge lies around y = 1550, while the sides and the bottom run 80 units past
        // the picture.
        var water = Blob("-80,1560 200,1530 520,1570 860,1530 1240,1570 1620,1530 2080,1570 2080,2080 -80,2080");
        c.Gradient(water, new(0xFF2B95DC), deep, new(0xFF2A4FA8));
        // This strokes the whole outline, but only the top edge falls inside the picture, where it
        // looks like foam.
        c.Line(water, 14, Materials.White.Fade(.7f));
        // The sand comes after the water and before the plants, the rock and the animals, which
        // would otherwise vanish behind it.
        c.Shape(Blob("-60,1900 240,1850 560,1910 900,1860 1280,1900 1640,1850 2060,1890 2060,2060 -60,2060"),
            new(0xFFF5D58E), 20);
        foreach (var (x, colour) in new[] { (90f, coral), (640f, lilac), (1180f, mint), (1700f, coral) })
            c.Plume(x, 1930, 190, colour);
        // Beams of light in the water.
        foreach (int x in new[] { 200, 760, 1300 })
            c.Flat(Polygon(4, V(x, 1560), V(x + 110, 1560), V(x + 10, 1990), V(x - 170, 1990)),
                SKColors.White.Fade(.13f));
        // A rock with a door, and the letter for whoever lives there.
        c.Shape(Blob("840,1900 900,1790 1040,1760 1140,1850 1160,1920"), new(0xFF7F8FD0), 18);
        // The door needs the rock beneath it, so the rock is painted first.
        c.Icons("door 1000,1900,130 envelope 560,1850,90,-20", shadow: 0);
        c.Icons("""
            treasure-chest 1620,1900,190
            crab 420,1960,130
            lobster 1240,1880,100
            fish 1500,1660,90
            tropical-fish 1250,1650,90
            anchor 240,1930,190,14
            spiral-shell 780,1980,110
            oyster 1060,1980,110
            turtle 900,1760,170
            tropical-fish 330,1700,120
            fish 540,1740,110
            blowfish 700,1690,110
            fish 1130,1720,120
            squid 1840,1780,150
            lobster 1900,1980,130
            tropical-fish 1650,1680,100
            coral 1330,1960,140
            jellyfish 90,1740,130
            """, shadow: 0);
    }

    private void DrawPier(ClayPen c)
    {
        // Six legs stand 360 units apart. They run from y = 1500 to 1710: the beam painted below
        // covers their tops, and their feet end under water.
        foreach (float leg in new[] { 60f, 420f, 780f, 1140f, 1500f, 1860f })
            c.Shape(RoundRect(leg, 1500, 50, 210, 14), wood.Darker(), 14);
        c.Blur(RoundRect(0, 1560, 2000, 40), 20, navy.Fade(.6f));
        c.Planks(RoundRect(-10, 1420, 2020, 80), new(0xFFE8B67E), 40);
        // The beam starts at y = 1494, 6 units above the lower edge of the planks, so no gap opens
        // between them.
        c.Shape(RoundRect(-20, 1494, 2040, 40, 10), wood, 12);
        // The anglers at x = 300 and x = 1130 are equally far from x = 715, the axis on which the
        // rods and the boot are built. Moving one of them means moving that axis too.
        c.Animal("bear", 300, 1470, 270, yellow, new(0xFF8A5540), V(-24, -34), V(36, -42), () => c.Scarf(coral));
        c.Animal("cat-face", 1130, 1470, 260, new(0xFF58B0F0), new(0xFFFFC73E), V(-36, -42), V(24, -34), () =>
            c.Scarf(navy));
        // Both rods bend towards the one boot.
        foreach (int side in new[] { -1, 1 })
        {
            // The value of side mirrors the rod: for -1 it runs from x = 395 to its tip at 585,
            // for 1 from 1035 to 845.
            c.Line(Arc(V(715 + side * 320, 1380), V(715 + side * 250, 1270), V(715 + side * 130, 1290)), 12,
                wood.Darker());
            // The line starts exactly at the tip of the rod and ends 18 units beside the middle of
            // the boot, which is painted afterwards.
            c.Line(V(715 + side * 130, 1290), V(715 + side * 18, 1370), 4, Materials.White);
        }
        c.Icons("womans-boot 715,1420,120 bucket 470,1470,110 fish 486,1420,80,-70 bucket 930,1470,100", shadow: 0);
        c.Crate(20, 1350, 150, 110, mint, "lobster crab", 3, 84);
        c.Crate(1290, 1360, 170, 110, coral, "fish tropical-fish", 3, 84);
        c.Barrel(1540, 1480, 130);
        // The parrot shares x = 1540 with the barrel and sits 100 units higher, on its lid.
        c.Icons("parrot 1540,1380,110 black-cat 1690,1470,150 fish 1760,1470,84");
        c.Animal("frog", 1880, 1480, 230, coral, leaf, V(-40, -60), V(30, -30), () => c.Buttons(cream));
    }
}
