/*
 * Paints the vessels of the harbour and the crane that unloads them. DrawStaticParts calls
 * DrawSteamer, DrawCrane and DrawSmallBoats in this order, so the crane stands in front of the
 * ship. DrawCraneLoad is not among these calls: MakeMovingParts passes it on as the drawing of a
 * swaying part, so it paints around its own origin instead of in picture coordinates. DrawBoat is
 * the shared pattern for the three rowers.
 */
namespace Zimoweave;

/// <summary>The steamer, the crane in front of it, and the small boats.</summary>
public sealed partial class Harbour
{
    private void DrawSteamer(ClayPen c)
    {
        // The strings of bulbs end at the sides of the funnel, x = 1250 and x = 1400. They come
        // first, so the cap of the funnel covers their ends.
        c.Bulbs(Arc(V(960, 690), V(1130, 560), V(1250, 424)), 44, 11, yellow, coral, mint);
        c.Bulbs(Arc(V(1400, 424), V(1560, 560), V(1780, 690)), 44, 11, yellow, coral, mint);
        // The funnel.
        c.Shape(RoundRect(1250, 430, 150, 190, 14), yellow, 18);
        c.Shape(RoundRect(1250, 470, 150, 50, 6), coral, 10);
        c.Shape(RoundRect(1240, 418, 170, 30, 12), navy, 8);
        // The two upper decks, with a passenger behind each porthole.
        c.Shape(RoundRect(1080, 590, 560, 120, 20), cream, 16);
        // Every storey overlaps the one above by 20 units: this deck starts at y = 690 while the
        // upper one ends at 710, and the hull starts at 800 while this one ends at 820.
        c.Shape(RoundRect(1000, 690, 740, 130, 20), Materials.White, 16);
        for (int i = 0; i < 5; i++) c.Window(1140 + i * 108, 650, 66, i % 2 == 0 ? sky : yellow);
        // The loop below reads one name for each of its six portholes, so the list must not be
        // shorter than the loop.
        string[] faces = ["tiger-face", "rabbit-face", "panda", "frog", "monkey-face", "mouse-face"];
        for (int i = 0; i < 6; i++)
        {
            c.Shape(Disc(V(1066 + i * 120, 756), 48), yellow.Darker(), 8);
            c.Shape(Disc(V(1066 + i * 120, 756), 39), navy, 8);
            // The face is cut off at the glass by DrawInside. The action reads the loop variable
            // i, which all rounds share, so it has to run before the round ends; after the loop i
            // would be 6, beyond the last face.
            c.DrawInside(Disc(V(1066 + i * 120, 756), 39), () => c.Icon(faces[i], 1066 + i * 120, 796, 76, shadow: 0));
        }
        c.Animal("lion", 1160, 600, 170, navy, yellow, V(-34, -60), V(30, -30), () => c.Buttons(yellow));
        c.Animal("unicorn", 1530, 600, 170, coral, Materials.White, V(-30, -30), V(38, -66));
        var hull = Polygon(26, V(880, 800), V(1900, 800), V(1780, 1070), V(1000, 1070));
        c.Shape(hull, coral, 28);
        // The stripes are plain rectangles from x = 860 to 1960, wider than the hull. Clipping
        // them to the hull gives them its slanted ends, so they follow if the hull is reshaped.
        c.DrawInside(hull, () =>
        {
            c.Shape(RoundRect(860, 990, 1100, 100), navy, 14);
            c.Shape(RoundRect(860, 800, 1100, 34), cream, 8);
        });
        c.Shape(RoundRect(1010, 872, 250, 96, 30), cream, 12);
        c.Icons("""
            whale 1080,964,104
            red-heart 1180,952,70
            anchor 1790,986,130
            ring-buoy 1350,960,110
            ladder 1480,1010,180
            ring-buoy 1610,960,110
            """, shadow: 0);
        // The bunting comes after the hull and its stripes, because it hangs in front of them.
        c.Bunting(V(905, 838), V(1880, 838), 16, 52, yellow, mint, lilac, cream, sky);
        c.Line(Arc(V(1000, 1074), V(1400, 1100), V(1790, 1074)), 12, Materials.White.Fade(.8f));
    }

    private void DrawCrane(ClayPen c)
    {
        // Six crossed braces of 84 units are stacked upwards: the lowest starts at y = 800 and the
        // highest ends at 296, at the height of the arm.
        for (int i = 0; i < 6; i++)
        {
            float y = 800 - i * 84;
            c.Line(Polyline(V(560, y), V(640, y - 84), V(560, y - 84), V(640, y)), 10, yellow.Darker());
        }
        // The mast, the cables, the arm with its counterweight, and the cab.
        foreach (float leg in new[] { 548f, 628f }) c.Shape(RoundRect(leg, 300, 22, 510, 6), yellow, 8);
        c.Line(Polyline(V(470, 300), V(600, 200), V(900, 300)), 9, navy);
        c.Shape(RoundRect(440, 290, 500, 36, 10), yellow, 10);
        c.Shape(RoundRect(440, 300, 90, 90, 12), navy, 12);
        c.Shape(RoundRect(540, 330, 120, 110, 18), coral, 12);
        c.Icon("monkey-face", 600, 428, 92, shadow: 0);
        // The rope ends at y = 480, 10 units below the origin of the load at (846, 470), so that
        // no gap shows at the joint. Its x must match that of the load in MakeMovingParts.
        c.Line(V(846, 320), V(846, 480), 8, navy);  // the rope
    }

    /// <summary>
    /// The origin is the point where the load hangs from the rope. The bear is painted before the
    /// tub, which hides his lower half, and the rim covers the ends of the ropes at y = 150.
    /// </summary>
    private void DrawCraneLoad(ClayPen c)
    {
        c.Line(Polyline(V(-110, 150), V(0, 0), V(110, 150)), 8, navy);
        c.Icons("polar-bear 10,170,170 bubbles -60,170,110 bubbles 80,166,90", shadow: 0);
        // The bathtub.
        c.Shape(Blob("-150,140 0,150 150,140 130,230 90,262 -90,262 -130,230"), Materials.White, 18);
        c.Shape(RoundRect(-164, 128, 328, 32, 16), new(0xFFFFA9C4), 10);
        c.Icons("duck 124,140,70 sweat-droplets -90,340,80 sweat-droplets 60,350,80", shadow: 0);
    }

    private void DrawSmallBoats(ClayPen c)
    {
        DrawBoat(c, 720, 1230, 300, yellow, "otter");
        DrawBoat(c, 1320, 1250, 260, lilac, "penguin");
        DrawBoat(c, 1700, 1270, 330, mint, "flamingo");
        // The floats under the seal and the dog.
        c.Shape(Blob("930,1262 1010,1210 1090,1262 1060,1300 960,1300"), coral, 14);
        // The dog follows in the list below and so stands on this float. The seal is a moving part
        // at (1010, 1262), painted after all still things; its float stays where it is.
        c.Shape(Blob("1850,1126 1930,1112 2010,1126 1940,1150"), yellow, 10);
        c.Icons("""
            duck 60,1060,100
            baby-chick 140,1062,56
            baby-chick 196,1068,56
            dolphin 1810,1130,120
            dog 1930,1130,130
            ring-buoy 1950,960,110
            dove 1950,890,90
            goose 560,1080,100
            submarine 1500,1190,130
            shark 900,1180,120
            bubbles 1960,1230,90
            ring-buoy 1010,1160,80
            turtle 470,1310,110
            fish 560,1340,80,-30
            jellyfish 1560,1330,90
            """, shadow: 0);
    }

    /// <summary>
    /// The boat is described once in small units around its own point, with the hull from -50 to
    /// 50. DrawAt applies the place and the width, so the same numbers serve widths of 260, 300 and
    /// 330.
    /// </summary>
    private static void DrawBoat(ClayPen c, float x, float y, float width, Color paint, string crew) =>
        c.DrawAt(x, y, width, () =>
    {
        c.Ripple(50);
        c.Icon(crew, 0, -14, 62, shadow: 0);
        // The hull comes after the crew and hides the lower part of the animal, which then seems
        // to sit inside.
        c.Shape(Polygon(8, V(-50, -24), V(50, -24), V(36, 8), V(-36, 8)), paint, 9);
        c.Shape(RoundRect(-53, -28, 106, 9, 4), Materials.White, 4);
    });
}
