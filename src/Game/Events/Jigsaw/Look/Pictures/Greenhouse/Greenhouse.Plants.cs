/*
 * Draws what stands along the glass, from left to right: the jungle, the biting flower in its pot,
 * and the wall of orchids. The walls of the last two meet at x 1330, and the jungle runs 10 units
 * into the flower's wall. DrawLeaf serves both the jungle and the flower. The flower's head has a
 * method of its own that draws around a local origin, so it can be placed and moved apart from the
 * stalk.
 */
namespace Zimoweave;

/// <summary>The plants along the glass: the jungle, the flower that bites, and the orchids.</summary>
public sealed partial class Greenhouse
{
    private void DrawJungle(ClayPen c)
    {
        c.Shape(Blob("-80,520 120,440 340,500 520,460 700,560 690,1140 -80,1140"), jungle, 24);
        Color[] greens = [lime, leaf, jungle];
        // The remainders scatter the leaves in a fixed pattern that looks random. Leaf 1 gets x
        // 116, y 620 + 330 = 950 and a tilt of -13 degrees; the tilts stay between -60 and 56.
        for (int i = 0; i < 9; i++)
            DrawLeaf(c, 40 + i * 76, 620 + i * 7 % 4 * 110, 250, -60 + i * 47 % 130, greens[i % 3]);
        // The blooms are set by hand at 890, 240 above the foot of the plumes at 1130, so a plume
        // of another size needs another height here.
        foreach (var (x, colour, bloom) in new[] { (250f, lime, magenta), (450f, leaf, yellow), (640f, lime, clay) })
        {
            c.Plume(x, 1130, 230, colour);
            c.Shape(Disc(V(x, 890), 24), bloom, 9);
        }
        c.Palm(130, 1090, 520, 14);
        c.Icon("tiger-face", 610, 990, 130, shadow: 0);
        // These two leaves come after the tiger, so that it peers out from behind them.
        DrawLeaf(c, 690, 1110, 260, -36, leaf);
        DrawLeaf(c, 560, 1120, 200, 30, lime);
        c.Icons("""
            sloth 380,700,230
            parrot 210,800,170
            monkey 520,1010,220
            hibiscus 90,620,120
            hibiscus 620,800,130
            banana 430,840,110
            pineapple 300,1040,140
            coconut 90,1080,100
            hibiscus 400,1010,100
            """, shadow: 0);
    }

    /// <summary>
    /// Draws one leaf that grows from the point (x, y). The outline has its foot at the origin and
    /// its tip at (0, -100), so the tilt turns it around the foot, and 0 degrees points straight
    /// up.
    /// </summary>
    private static void DrawLeaf(ClayPen c, float x, float y, float size, float degrees, Color colour) =>
        c.DrawTilted(x, y, degrees, () => c.DrawAt(0, 0, size, () =>
    {
        c.Shape(Blob("0,0 26,-30 24,-72 0,-100 -24,-72 -26,-30"), colour, 9);
        // The midrib stops short of foot and tip. Four pairs of side veins branch off it at
        // heights 22, 40, 58 and 76, each mirrored by the sign of side.
        c.Line(V(0, -4), V(0, -90), 3, colour.Lighter());
        for (int up = 22; up < 80; up += 18)
            foreach (int side in new[] { -1, 1 })
                c.Line(V(0, -up), V(side * 17, -up - 13), 2.4f, colour.Lighter().Fade(.8f));
    }));

    private void DrawOrchids(ClayPen c)
    {
        c.Bricks(RoundRect(1330, 470, 690, 660), new(0xFFC7A4F5), 110, 110, 0, new(0xFFDCC6FB), 5);
        c.Shape(RoundRect(1350, 470, 640, 66, 20), violet, 12);  // the board with the prizes
        c.Icons("ribbon 1400,530,64 trophy 1480,530,64 ribbon 1640,530,64 1st-place-medal 1740,530,64 ribbon " +
            "1830,530,64", shadow: 0);
        c.Shelf(1350, 660, 640, cream, "hyacinth lotus cherry-blossom", 5, 128);
        c.Shelf(1350, 860, 640, cream, "tulip potted-plant white-flower rose", 5, 136);
        c.Shelf(1350, 1060, 640, cream, "cactus blossom sunflower mushroom", 5, 136);
        // The cat's y of 862 belongs to the middle shelf at 860 and must follow it. This list
        // comes last, so its icons stand in front of the plants.
        c.Icons("""
            black-cat 1690,862,150
            potted-plant 1836,960,120,68
            lady-beetle 1400,1104,64
            nest-with-eggs 1930,520,110
            """, shadow: 0);
    }

    /// <summary>
    /// Draws the stalk, the leaves and the pot of the flower that bites. Its head is drawn separately, because it
    /// moves.
    /// </summary>
    private void DrawBitingFlower(ClayPen c)
    {
        c.Bricks(RoundRect(690, 466, 640, 660), new(0xFFFFC07A), 92, 92, 0, new(0xFFFFDCA4), 5);
        // The stalk, with its light side.
        c.Line(Curve(V(1000, 1050), V(930, 950), V(1040, 860), V(1000, 760)), 62, leaf.Darker());
        // The same curve again, narrower and 8 units to the left. It leaves 6 units of the dark
        // stroke on the left and 22 on the right, which makes the stalk look round.
        c.Line(Curve(V(992, 1050), V(922, 950), V(1032, 860), V(992, 760)), 34, leaf.Lighter());
        DrawLeaf(c, 980, 1000, 240, -68, leaf);
        DrawLeaf(c, 1010, 1000, 240, 66, lime);
        // The pot.
        c.Shape(Polygon(16, V(880, 1000), V(1120, 1000), V(1080, 1140), V(920, 1140)), blue, 20);
        c.Shape(RoundRect(862, 980, 276, 52, 18), blue.Lighter(), 12);
        c.Animal("frog", 784, 1130, 270, yellow, lime, V(-38, -66), V(38, -66), () => c.Apron(blue));
        c.Animal("hamster", 1236, 1130, 240, magenta, new(0xFFFFB46B), V(-40, -50), V(28, -30), () => c.Apron(cream));
        c.Icons("""
            bucket 1140,1060,80
            gloves 1262,600,110
            scissors 750,600,110
            mantelpiece-clock 1262,800,130
            sun-with-face 756,780,110
            """, shadow: 0);
    }

    /// <summary>
    /// The petals turn around (0, -50), the centre of the face, and reach from 94 to 246 units out.
    /// The face is painted after them and hides their inner ends.
    /// </summary>
    private static void DrawBitingFlowerHead(ClayPen c)
    {
        // The petals, the face, and the open mouth.
        for (int i = 0; i < 8; i++)
            c.DrawTilted(0, -50, i * 45 + 22, () => c.Shape(Oval(0, -170, 54, 76), magenta.Lighter(), 14));
        c.Shape(Oval(0, -50, 172, 156), magenta, 26);
        c.Shape(Blob("-130,-40 0,-96 130,-40 90,46 0,70 -90,46"), new(0xFF7A1E5C), 18);
        // The upper and lower teeth.
        for (int i = -2; i <= 2; i++)
        {
            // The square of i bends both rows alike to the left and right. The middle tips are at
            // -26 and 14, which leaves the mouth open by 40 units, while the outer tips at -2 and
            // 2 almost meet in the corners.
            c.Shape(Polygon(5, V(i * 46 - 20, -74 + i * i * 7), V(i * 46 + 20, -74 + i * i * 7),
                V(i * 46, -26 + i * i * 6)), cream, 6);
            c.Shape(Polygon(5, V(i * 40 - 17, 56 - i * i * 5), V(i * 40, 14 - i * i * 3),
                V(i * 40 + 17, 56 - i * i * 5)), cream, 6);
        }
        // The hat is drawn after the teeth, so it lies in front of them in the open mouth.
        c.DrawTilted(40, 30, 16, () => c.Icon("womans-hat", 0, 0, 140, shadow: 0));
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Disc(V(side * 62, -142), 34), SKColors.White, 8);
            // Pupil and gleam are shifted by the same amount in both eyes and not mirrored, so
            // that the eyes look in one direction.
            c.Dot(V(side * 62 + 8, -136), 17, new(0xFF3A2B5C));
            c.Dot(V(side * 62 + 2, -144), 6, SKColors.White);
        }
    }
}
