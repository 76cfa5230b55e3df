/*
 * Draws a paper ticket with an icon as its child. The constructor picks the paper and the icon by
 * the colour number, and Paint draws all the rest in a fixed space of 200 by 104, scaled to the
 * real width.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A ticket with a stub to tear off. The player's own is golden and carries their portrait.</summary>
public sealed class RaffleTicket : Node
{
    private const float Wide = 200, High = 104;
    private static readonly Color[] papers =
        [Palette.Coral, new(0xFF5FB4F5), Palette.Leaf, new(0xFFB48CF5), new(0xFFFF9DBB)];
    private readonly Color paper;

    /// <param name="colour">Any number: it chooses one. Below 0: the player's own.</param>
    public RaffleTicket(int colour, float width = Wide)
    {
        // The test for negative numbers comes first because their remainder could be a negative
        // index. Others wrap around: 7 gives papers[2].
        paper = colour < 0 ? new(0xFFFFC93C) : papers[colour % papers.Length];
        (Width, Height, Touchable) = (width, width * High / Wide, false);
        var (face, size) = colour < 0 ? (GameConstants.GetAvatarIcon(Player.PlayerAvatar), .36f) : ("star", .24f);
        // The anchor .36 is x = 72 of 200, the middle of the pale field that Paint draws from 22
        // to 122.
        Add(new Icon(face, width * size) { Anchor = new(.36f, .5f), Pivot = Place.Center });
    }

    protected override object? PaintKey => paper;
    protected override void Paint(Pen pen)
    {
        pen.Canvas.Save();
        pen.Canvas.Scale(Extent.X / Wide);
        var clay = new Clay(pen, Light.Noon);
        // Five holes on each side edge, at heights from 12 to 92. Their centres lie on the edge,
        // so each cuts out a half circle.
        var holes = Enumerable.Range(0, 10).Select(i => Disc(V(i % 2 * Wide, 12 + i / 2 * 20), 6.5f));
        using var sheet = Slab(0, 0, Wide, High, 12).Without(Union(holes));
        clay.Blur(sheet.Moved(0, 6), 6, Light.Noon.Shade.Fade(.3f));
        clay.Form(sheet, paper, 9);
        clay.Flat(Slab(22, 16, 100, High - 32, 10), Palette.Paper.Fade(.82f));
        clay.Dashes(Zigzag(V(140, 8), V(140, High - 6)), 5, Palette.Paper.Fade(.9f), 8, 8);
        foreach (float y in (float[])[34, 52, 70]) clay.Line(V(156, y), V(178, y), 7, Palette.Paper.Fade(.75f));
        pen.Canvas.Restore();
    }
}
