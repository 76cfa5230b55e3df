/*
 * Gives the pillow, the jetty and the island one size and one way to be painted. Paint lays a glow
 * and a shadow on the lava and then calls DrawGround, in which each kind adds only its own shape.
 * The size comes from LavaEventPillowObject, and most outlines are worked out from it.
 */
namespace Zimoweave;

/// <summary>The base of everything in the lake on which the crowd can stand, with its shadow on the lava.</summary>
public abstract class LavaGround : ClayPicture
{
    protected const float FullWidth = LavaEventPillowObject.FullWidth, FullHeight = LavaEventPillowObject.FullHeight;
    private static readonly Color glow = new(0x90FFF0A0), shade = new(0x80B03A30);

    protected LavaGround()
    {
        Width = FullWidth;
        Height = FullHeight;
    }

    protected abstract void DrawGround(ClayPen clay);

    protected override bool CanAppearLate => true;
    /// <summary>
    /// Sealed, so that a new kind of ground can't leave out the shadow or paint it over its own
    /// shape.
    /// </summary>
    protected sealed override void Paint(ClayPen clay)
    {
        // The glow is the larger oval and is painted first, so it stays visible as a bright rim
        // round the shade.
        clay.Blur(Oval(FullWidth / 2, FullHeight * .62f, FullWidth * .54f, FullHeight * .52f), 22, glow);
        clay.Blur(Oval(FullWidth / 2, FullHeight * .7f, FullWidth * .48f, FullHeight * .44f), 14, shade);
        DrawGround(clay);
    }
}

public sealed class LavaPillow(Color colour) : LavaGround
{
    /// <summary>
    /// The colour is the one value in DrawGround that differs from pillow to pillow, so it is
    /// enough as a key.
    /// </summary>
    protected override object? PaintKey => colour;

    /// <summary>
    /// Eight points run clockwise from the upper left, and drop moves them all down. At 26 the
    /// lowest point lies exactly at FullHeight, so a larger drop would leave the node.
    /// </summary>
    private static SKPath CushionOutline(float drop) => Blob(
        V(44, 40 + drop), V(FullWidth / 2, 10 + drop), V(FullWidth - 44, 40 + drop),
        V(FullWidth - 6, FullHeight / 2 + drop),
        V(FullWidth - 40, FullHeight - 60 + drop), V(FullWidth / 2, FullHeight - 26 + drop),
        V(40, FullHeight - 60 + drop), V(6, FullHeight / 2 + drop));

    protected override void DrawGround(ClayPen clay)
    {
        // The darker copy, 26 units lower, shows below the bright one as the thickness of the
        // cushion. It has to be painted first.
        clay.Shape(CushionOutline(26), colour.Darker(), 30);
        clay.Shape(CushionOutline(0), colour, 44, .8f, .3f);
        clay.Dashes(CushionOutline(0).Scaled(.9f), 6, Palette.Paper.Fade(.75f), 18, 20);
    }
}

/// <summary>The jetty on which the crowd gathers before the first jump.</summary>
public sealed class LavaJetty : LavaGround
{
    private static readonly Color wood = new(0xFFD99A5B), rope = new(0xFF9A6236);

    protected override void DrawGround(ClayPen clay)
    {
        // Planks of 140 at steps of 144 leave gaps of 4 and end at 870. Odd ones are lighter and
        // lie 10 units lower.
        for (int i = 0; i < 6; i++)
            clay.Block(10 + i * 144, 20 + i % 2 * 10, 140, FullHeight - 40, 26, i % 2 == 0 ? wood : wood.Lighter(), 14);
        foreach (float y in (float[])[84, FullHeight - 90]) clay.Line(V(40, y), V(FullWidth - 40, y + 8), 14, rope);
    }
}

/// <summary>The island with the treasure, behind the last pillow.</summary>
public sealed class LavaIsland : LavaGround
{
    private static readonly Color sand = new(0xFFFFDFA8);

    protected override void DrawGround(ClayPen clay)
    {
        clay.Shape(Oval(FullWidth / 2, FullHeight * .6f, FullWidth * .48f, FullHeight * .4f), sand, 34, fall: .25f);
        clay.Icon("palm-tree", FullWidth * .22f, FullHeight * .5f, 420);
        clay.Icon("palm-tree", FullWidth * .8f, FullHeight * .46f, 340);
        // The chest's own (0, 0) lands here, on the sand, and it is painted last so that it stands
        // before the palms.
        clay.DrawAt(FullWidth * .5f, FullHeight * .68f, 118, () => LavaChest.Draw(clay));
    }
}
