/*
 * Paints a filled cell in layers: a rounded box in the set's colours, a pale strip near its top,
 * then a translucent emblem in the middle. The constructor turns texts into the fill and the
 * emblem, which Paint only reads. MakeOutline describes emblems around (0, 0), so Paint can fit
 * them to any cell.
 */
namespace Zimoweave;

/// <summary>The look of the board's filled cells: their colours, and the emblem on them.</summary>
public sealed class TileSet
{
    /// <summary>
    /// The constructor parses these names from text, so renaming one breaks the sets that use it. A
    /// name without a case in MakeOutline paints no emblem.
    /// </summary>
    private enum Emblem { None, Heart, Star, Leaf, Drop, Dot, Shell, Note, Porthole, Flower, Moon, Pyramid }

    private readonly Emblem emblem;
    public string id { get; }
    public Fill Fill { get; }

    /// <param name="colours">The colours from top to bottom.</param>
    public TileSet(string id, string[] colours, string? emblem)
    {
        this.id = id;
        // An unknown name, or one in another case, makes Enum.Parse throw.
        this.emblem = emblem == null ? Emblem.None : Enum.Parse<Emblem>(emblem);
        Fill = new Fill([.. colours.Select(Color.Parse)]);
    }

    public void Paint(Pen pen, Rect cell)
    {
        pen.Box(cell, cell.Width * .18f, Fill);
        pen.Box(new Rect(cell.Left + 7, cell.Top + 5, cell.Right - 7, cell.Top + cell.Height * .36f), 8,
            new Color(0x34FFFFFF));
        using var outline = MakeOutline(emblem);
        // In a cell 78 wide the factor is about 21, so an outline two units wide covers about 42,
        // or 54% of the cell.
        using var placed = outline?.Scaled(cell.Width * .27f).Moved(cell.MidX, cell.MidY);
        if (placed != null) pen.Path(placed, new Color(0x66FFFFFF));
    }

    private static Vector2 StarPoint(int i)
    {
        // Even points are tips at 1.1 and odd ones notches at .5, so ten points give five tips.
        float radius = i % 2 == 0 ? 1.1f : .5f;
        return OvalPoint(i / 10f - .25f, radius, radius);
    }

    private static SKPath MakeShell()
    {
        Vector2[] rim = [.. Enumerable.Range(0, 5).Select(i => V(0, .5f) + OvalPoint(.55f + i * .1f, .85f, 1.15f))];
        var fan = Union([Polygon(.08f, [V(-.22f, 1), .. rim, V(.22f, 1)]), .. rim.Select(point => Disc(point, .27f))]);
        // Cuts four grooves between the five rim points; the factor 1.3 carries each beyond the
        // midpoint of its two neighbours.
        return fan.Without(Union(Enumerable.Range(0, 4).Select(i =>
            Polyline(V(0, .75f), (rim[i] + rim[i + 1]) / 2 * 1.3f).Thickened(.09f, line: true))));
    }

    /// <summary>Returns the outline of an emblem, about two units wide and centred at (0, 0).</summary>
    private static SKPath? MakeOutline(Emblem emblem) => emblem switch
    {
        Emblem.Heart => Build(b =>
        {
            b.MoveTo(0, .95f);
            b.CubicTo(-1.9f, -.25f, -.75f, -1.45f, 0, -.45f);
            b.CubicTo(.75f, -1.45f, 1.9f, -.25f, 0, .95f);
        }),
        Emblem.Star => Polygon(.12f, [.. Enumerable.Range(0, 10).Select(StarPoint)]),
        Emblem.Leaf => Build(b =>
        {
            b.MoveTo(-.8f, .8f);
            b.CubicTo(-1, -.5f, 0, -1, .9f, -.9f);
            b.CubicTo(1, 0, .5f, 1, -.8f, .8f);
        }),
        Emblem.Drop => Build(b =>
        {
            b.MoveTo(0, -1.1f);
            b.CubicTo(.5f, -.4f, .85f, 0, .8f, .35f);
            b.CubicTo(.7f, 1.25f, -.7f, 1.25f, -.8f, .35f);
            // Mirrors the first curve in x and ends at its start, which closes the drop.
            b.CubicTo(-.85f, 0, -.5f, -.4f, 0, -1.1f);
        }),
        Emblem.Dot => Disc(default, .62f),
        Emblem.Shell => MakeShell(),
        Emblem.Note => Union([Oval(-.34f, .68f, .46f, .34f), RoundRect(-.06f, -1.05f, .2f, 1.75f, .08f),
            Polygon(.05f, V(.1f, -1.05f), V(.85f, -.45f), V(.62f, .1f), V(.1f, -.45f))]),
        Emblem.Porthole => Disc(default, .92f).Without(Disc(default, .5f)),
        Emblem.Flower => Union(Enumerable.Range(0, 6).Select(i => Disc(OvalPoint(i / 6f, .58f, .58f), .38f)))
            .Without(Disc(default, .24f)),
        Emblem.Moon => Disc(default, .95f).Without(Disc(V(.46f, -.2f), .74f)),
        Emblem.Pyramid =>
            Polygon(.1f, V(0, -.85f), V(1.05f, .8f), V(-1.05f, .8f)).Without(RoundRect(-2, .02f, 4, .14f, 0)),
        _ => null,
    };
}
