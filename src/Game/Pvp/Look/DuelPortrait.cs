/*
 * Paints a portrait frame with one of three contents: an avatar's icon, a plain figure for nobody
 * yet, or nothing. The constructor settles the content from the avatar number, and Paint hands it
 * to Draw. For a beaten player, Paint sends the same drawing through a pale colour filter and then
 * lays a cross over it.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A player's avatar in a frame of the side's colour: a large cell that one looks into.</summary>
public sealed class DuelPortrait : ClayPicture
{
    /// <summary>A frame for others to fill.</summary>
    internal const int Empty = -1;

    /// <summary>
    /// An avatar number above 0 gives an icon name, 0 a marker for the nobody figure, and a
    /// negative one such as Empty gives null, which leaves the view bare.
    /// </summary>
    private readonly string? face;
    private readonly DuelSide side;

    /// <param name="avatar">0: nobody yet.</param>
    public DuelPortrait(int avatar, DuelSide side, float size)
    {
        (face, this.side) = (avatar > 0 ? GameConstants.GetAvatarIcon(avatar) : avatar == 0 ? "" : null, side);
        (Width, Height, Touchable) = (size, size, false);
    }

    /// <summary>Without colours, and crossed out.</summary>
    public bool IsBeaten { get; init; }

    protected override object? PaintKey => (face, side, IsBeaten);
    protected override void Paint(Clay c) => c.Stand(Extent.X / 2, Extent.Y / 2, Extent.X, () =>
    {
        if (!IsBeaten)
        {
            Draw(c, face, side);
            return;
        }
        // Each colour row mixes red, green and blue in similar shares, which takes out most of the
        // hue, and the fifth numbers lift black to .06, .06 and .1.
        using var pale = SKColorFilter.CreateColorMatrix(
            [.4f, .45f, .2f, 0, .06f, .38f, .45f, .2f, 0, .06f, .42f, .47f, .3f, 0, .1f, 0, 0, 0, 1, 0]);
        using var layer = new SKPaint { ColorFilter = pale };
        c.Canvas.SaveLayer(layer);
        Draw(c, face, side);
        // Restore applies the filter to the finished layer, so the cross must come after it to
        // keep its coral.
        c.Canvas.Restore();
        var bar = Slab(26, 0, 14, 60, 7);
        var cross = Union([bar.Turned(.78f), bar.Turned(-.78f)]);
        c.Line(cross, 9, SKColors.White);
        c.Form(cross, Palette.Coral, 5, .8f);
    });

    /// <summary>100 units wide, round (0, 0).</summary>
    private static void Draw(Clay c, string? face, DuelSide side)
    {
        var colour = side.Colour();
        // This base ends at 50 and the form over it at 44, so 6 units stay visible as a lower
        // edge.
        c.Flat(Slab(-50, -43, 100, 93, 31), colour.Deep().Mix(Light.Noon.Shade, .3f));
        c.Form(Slab(-50, -50, 100, 94, 31), colour, 8, .95f, .3f);
        var view = Slab(-39.5f, -40, 79, 74, 22);
        c.Flat(view.Moved(0, 2), SKColors.White.Fade(.5f));
        c.Fall(view, colour.Mix(SKColors.White, .62f), colour.Mix(SKColors.White, .9f));
        c.Inside(view, () =>
        {
            c.Line(view.Moved(1, 3), 7, colour.Deep().Fade(.28f));                      // the frame's shadow
            if (face == "") Nobody(c, colour);
            else if (face != null) c.Icon(face, 0, 30, 62, 36);
        });
    }

    private static void Nobody(Clay c, Color colour)
    {
        var pale = colour.Mix(SKColors.White, .35f);
        c.Form(Oval(0, 40, 31, 24), pale, 5);
        c.Form(Disc(V(0, -6), 19), pale, 5);
    }
}
