/*
 * Paints an ice cream from shapes whose sizes follow from how far it has melted. Melted rounds to
 * one of six looks and repaints only when the look changes; Paint then lets Cone or Lolly draw the
 * body, and that one ends with Face. They draw in fixed numbers, with y = 0 at the foot and
 * negative y above it, and only Stand is given the node's size.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Ice cream in a cone or on a stick. It is glad as long as it is fresh, and sinks as it melts.
/// </summary>
public sealed class IceCream : Node
{
    /// <summary>So many pictures lead from fresh to nearly gone.</summary>
    private const int Looks = 6;
    private static readonly Color waffle = new(0xFFF0B25E), line = new(0xFFC9803A), wood = new(0xFFF2CF96),
        ink = new(0xFF5B3A52);
    /// <summary>
    /// The constructor's number is taken modulo this length: the cell (7, 7) gives 7 * 3 + 7 = 28
    /// in IceCreamsOnBoard.Draw, and 28 % 3 = 1 chooses the second.
    /// </summary>
    private static readonly Color[] flavours = [new(0xFFFF9DBB), new(0xFF8FDDB5), new(0xFFC3A3F5)];

    private readonly bool onStick;
    private readonly Color flavour;
    private int look;

    /// <param name="flavour">Any number: it chooses one.</param>
    public IceCream(float size, int flavour, float melted = 0, bool onStick = false)
    {
        (this.onStick, this.flavour) = (onStick, flavours[flavour % flavours.Length]);
        (Width, Height, Origin, Touchable) = (size, size, Place.Bottom, false);
        // Goes through the setter, so it is rounded too. Below .1 the look stays 0 and nothing is
        // repainted.
        Melted = melted;
    }

    /// <summary>0: fresh, 1: nearly gone.</summary>
    public float Melted
    {
        // Gives back the rounded value, not the one that was set: after .55 it reads .6.
        get => look / (Looks - 1f);
        set
        {
            // Values outside 0 to 1 are clamped first, so look stays within 0 to 5. For .55, 2.75
            // rounds to 3.
            int next = (int)MathF.Round(Math.Clamp(value, 0, 1) * (Looks - 1));
            if (next == look) return;
            look = next;
            Repaint();
        }
    }

    /// <summary>
    /// Holds what Paint reads beside the size; a new field that changes the picture belongs here
    /// too.
    /// </summary>
    protected override object PaintKey => (onStick, flavour, look);

    protected override void Paint(Pen pen)
    {
        var clay = new Clay(pen, Light.Noon);
        clay.Stand(Extent.X / 2, Extent.Y * .97f, Extent.Y, () =>
        {
            if (onStick) Lolly(clay);
            else Cone(clay);
        });
    }

    private void Cone(Clay clay)
    {
        float left = 1 - Melted, top = -48 - 34 * left;
        clay.Canvas.Save();
        clay.Canvas.Scale(1.3f, 1);
        if (Melted > .4f) clay.Flat(Oval(0, -2, 10 + 16 * Melted, 4.5f), flavour.Fade(.9f));
        using var cone = Cut(5, V(-21, -46), V(21, -46), V(0, 0));
        clay.Form(cone, waffle, 5);
        clay.Inside(cone, () =>
        {
            foreach (float x in (float[])[-26, -13, 0, 13, 26])
            {
                clay.Line(V(x - 14, -48), V(x + 14, 0), 2, line.Fade(.7f));
                clay.Line(V(x + 14, -48), V(x - 14, 0), 2, line.Fade(.7f));
            }
        });
        List<SKPath> parts = [Oval(0, -50, 27, 13)];
        foreach (var (x, run) in (ReadOnlySpan<(float, float)>)[(-18, 14), (-3, 26), (10, 16)])
            parts.Add(Slab(x, -50, 9, 8 + Melted * run, 4.5f));
        // Melted comes in steps of .2, so the tip is there only at look 0, the upper scoop up to
        // look 1 and the lower one up to look 3. After that only the rim and its drips are left.
        if (left > .3f) parts.Add(Oval(0, -50 - 15 * left, 23, 14));
        if (left > .6f) parts.Add(Oval(0, -50 - 28 * left, 15, 11));
        if (left > .9f) parts.Add(Cut(3, V(-7, -84), V(3, -96), V(8, -83)));
        clay.Form(Union(parts), flavour, 7);
        clay.Canvas.Restore();
        // Drawn after Restore, so that the widening by 1.3 doesn't stretch the eyes. From look 4
        // on the face stays at -50, because the scoops that carried it are gone.
        Face(clay, Melted > .7f ? -50 : top + (left > .9f ? 22 : 14));
    }

    private void Lolly(Clay clay)
    {
        clay.Block(-5, -32, 10, 32, 5, wood, 3);
        // The top sinks while the lower edge stays at -26: fresh, tall is 62 and top -92; at the
        // end they are 22 and -52.
        float tall = 62 - 40 * Melted, top = -92 + 62 - tall;
        if (Melted > .3f) clay.Flat(Oval(0, -2, 8 + 18 * Melted, 4.5f), flavour.Fade(.9f));
        using var body = Union([Cut(20, V(-24, top), V(24, top), V(24, -26), V(-24, -26)),
            Slab(-22, -34, 10, 12 + 14 * Melted, 5), Slab(9, -34, 10, 10 + 20 * Melted, 5)]);
        clay.Form(body, flavour, 7);
        Face(clay, top + tall * .55f);
    }

    /// <summary>Two eyes and a mouth: up as long as all is well.</summary>
    private void Face(Clay clay, float y)
    {
        foreach (float x in (float[])[-10, 10]) clay.Dot(V(x, y), 3.8f, ink);
        // Positive bends the middle of the mouth down into a smile, negative up: 4.5 when fresh,
        // .9 at look 2, -.9 at look 3 and -4.5 at the end.
        float bend = 4.5f - 9 * Melted;
        clay.Line(Bow(V(-4, y + 6 - bend / 4), V(0, y + 6 + bend), V(4, y + 6 - bend / 4)), 2.4f, ink);
    }
}
