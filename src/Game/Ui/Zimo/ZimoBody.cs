/*
 * Paints each part in its own coordinates, with the joint at (0, 0) and y growing downwards, so a
 * caller can turn the part around that point. Zimo hands these methods to its puppet parts and
 * ZimoFigure draws still pictures with them, so a changed outline shows in both. The methods share
 * only the colours, and within each one later shapes cover earlier ones.
 */
namespace Zimoweave;

/// <summary>
/// Draws the parts of Zimo, each around its joint. Of parts that come in pairs, this is the right one.
/// </summary>
internal static class ZimoBody
{
    private static readonly Color fur = new(0xFFFFF3E2), limb = new(0xFFFFB27F), plume = new(0xFFFF9F78);
    private static readonly Color violet = new(0xFF8E7BF5), honey = new(0xFFFFC65A), blush = new(0x99FF8F92);

    public static void Wing(ClayPen c)
    {
        SKPath lower = Blob("6,6 70,0 126,44 98,98 40,84");
        SKPath upper = Blob("0,10 44,-66 130,-112 198,-78 190,0 116,42 40,36");
        c.Shape(lower, honey, 14, .6f, .3f);
        c.Shape(upper, violet, 18, .6f, .3f);
        c.HeartOfCells(V(135, -33), 18, fur);
    }

    public static void Foot(ClayPen c) => c.Shape(Oval(0, 0, 24, 14), limb, 7);
    public static void Arm(ClayPen c) => c.Shape(Blob("-12,-4 0,-13 13,0 17,36 4,58 -12,40"), limb, 9);

    public static void Belly(ClayPen c)
    {
        var belly = Blob("0,-130 48,-104 60,-46 36,-4 -36,-4 -60,-46 -48,-104");
        c.Shape(belly, fur, 18);
        foreach (int stripe in new[] { -44, -24 })
            c.Line(Arc(V(-34, stripe), V(0, stripe + 18), V(34, stripe)), 7, limb.Fade(.6f));
        // Painted after the belly, so that the row of tufts covers its upper edge.
        foreach (var tuft in Points("-60,-111 -40,-104 -20,-100 0,-98 20,-100 40,-104 60,-111"))
            c.Shape(Oval(tuft.X, tuft.Y, 19, 21), SKColors.White.Mix(fur, .4f), 8);
    }

    /// <summary>Draws a feeler: a soft leaf with a stalk and barbs, like a feather.</summary>
    public static void Feeler(ClayPen c)
    {
        var leaf = Blob("8,-24 4,-62 30,-108 72,-124 92,-104 70,-66 30,-30");
        // The stalk starts 14 units below the joint. On the head, that is (34, -114), inside the
        // skull, which is painted after the feelers and hides the end while they turn.
        SKPath stalk = Arc(V(0, 14), V(2, -14), V(14, -36)), rib = Arc(V(14, -34), V(28, -78), V(70, -106));
        var barb = plume.Darker().Fade(.4f);
        c.Line(stalk, 10, plume.Darker());
        c.Shape(leaf, plume, 12);
        c.Line(rib, 5, barb);
        foreach (var position in Points("20,-52 31,-72 46,-89"))
        {
            c.Line(Arc(position, position + V(-4, -10), position + V(-1, -18)), 4, barb);
            c.Line(Arc(position, position + V(12, 2), position + V(20, -3)), 4, barb);
        }
    }

    public static void Head(ClayPen c)
    {
        var skull = Blob("0,-148 66,-134 106,-78 100,-22 62,10 0,20 -62,10 -100,-22 -106,-78 -66,-134");
        var curl = Blob("-26,-138 -14,-160 12,-172 30,-158 14,-152 20,-138");
        var rightWhiskers = Blob("88,-52 112,-44 124,-26 106,-18 110,-4 84,-4");
        // Mirrors rightWhiskers: x is negated and the points run in reverse, so both outlines go
        // the same way round. Change both together.
        var leftWhiskers = Blob("-88,-52 -84,-4 -110,-4 -106,-18 -124,-26 -112,-44");
        // Joined first, so that the clay shading follows one common outline without seams.
        c.Shape(Union([skull, curl, leftWhiskers, rightWhiskers]), fur, 26);
        foreach (int cheek in new[] { -70, 70 }) c.Blur(Oval(cheek, -24, 20, 12), 7, blush);
    }
}
