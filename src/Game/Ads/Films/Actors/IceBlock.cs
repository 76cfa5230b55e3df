/*
 * Draws the block in two layers, so that a character placed between Back and Front looks enclosed.
 * Both have their origin at the middle of the bottom edge, and the block reaches up to -height.
 * The cracks are hidden children of Front until ShowCracks reveals them.
 */
namespace Zimoweave;

/// <summary>A block of clear ice. It has a back and a front, so that a character can stand inside.</summary>
internal sealed class IceBlock
{
    private static readonly string[] cracks =
    [
        "0,0 40,-20 58,-70 96,-84", "0,0 50,24 72,70 120,92 130,140", "0,0 64,-4 110,10 168,-24 240,-10",
    ];

    public readonly PicturePart Back, Front;

    public IceBlock(float width, float height)
    {
        Back = new PicturePart(0, 0, Light.Noon, c =>
        {
            c.Shadow(0, width * .56f, .3f);
            c.Block(-width / 2, -height, width, height, 44, new(0xFFBFEBFF), 20);
        });
        Front = new PicturePart(0, 0, Light.Noon, c => DrawPane(c, width, height));
        // Added in the order of the paths, because ShowCracks finds them by their index in Front.
        foreach (string crack in cracks)
            Front.Add(new PicturePart(0, 0, Light.Noon, c => DrawCrack(c, crack, height)) { Opacity = 0 });
    }

    private static void DrawPane(ClayPen c, float width, float height)
    {
        var face = RoundRect(-width / 2, -height, width, height, 44);
        c.Gradient(face, new Color(0x30E8FAFF), new Color(0x5084CDF6));
        c.Line(face.Scaled(.97f), 9, SKColors.White.Fade(.75f));
        for (int i = 0; i < 2; i++)  // reflections
            c.Line(V(-width * .36f + i * 34, -height * .62f), V(-width * .18f + i * 34, -height * .88f), 15 - 6 * i,
                SKColors.White.Fade(.8f));
    }

    private static void DrawCrack(ClayPen c, string path, float height)
    {
        // The paths are offsets from this point. At a height of 400 it is (-128, -208); x ignores
        // the width, so the block must be wider than 256 to contain it.
        var start = V(-128, -height * .52f);
        c.Line(Polyline([.. Points(path).Select(offset => start + offset)]), 9, SKColors.White);
    }

    /// <summary>
    /// Reveals the first cracks and hides none, so a smaller count later changes nothing. The count
    /// must not exceed the 3 paths.
    /// </summary>
    public void ShowCracks(int count)
    {
        for (int i = 0; i < count; i++) Front.Children[i].Opacity = 1;
    }
}
