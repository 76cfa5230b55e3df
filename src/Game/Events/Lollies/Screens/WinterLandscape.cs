/*
 * Paints sky, sun, two layers of snow and scattered dots, in proportions that follow the size of
 * the node. ShowsThings chooses between two scenes: distant trees on the horizon, or an igloo, a
 * snowman, a sled and nearer trees around the middle. Paint works from back to front, and its
 * helpers place everything relative to snowTop, so a change of that value moves the whole scene.
 */
namespace Zimoweave;

/// <summary>The snowy landscape behind the player's own drawer.</summary>
public sealed class WinterLandscape : Node
{
    private const float MinHeightWithThings = 800;
    private readonly float coveredHeight;

    /// <param name="coveredHeight">The height at the bottom that something else covers in a wide window. The igloo and
    /// other things stand above it.</param>
    public WinterLandscape(float coveredHeight = 0)
    {
        this.coveredHeight = coveredHeight;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>
    /// True if there is room for an igloo and other things, because the snow fills a wide window or a high picture
    /// beside a text.
    /// </summary>
    private bool ShowsThings => Up<PictureWindow>() is { IsBesideText: true } && ActualSize.Y > MinHeightWithThings;

    /// <summary>
    /// Paint depends on both values besides the size. Another input has to join them here, or an
    /// outdated picture could stay.
    /// </summary>
    protected override object? PaintKey => (coveredHeight, ShowsThings);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        // With things, the snow begins at 42% of the height, but at least 155 above the covered
        // part: a height of 1000 with 500 covered gives min(420, 345) = 345. Otherwise it begins
        // at 36%, and at most 210 from the top.
        float snowTop = ShowsThings ? MathF.Min(h * .42f, h - coveredHeight - 155) : MathF.Min(210, h * .36f);
        var sun = V(PictureWindow.IsEnlarged(w) ? w / 2 + 300 : w - 120, snowTop * .45f);
        pen.Box(new Rect(0, 0, w, h), 0, new Fill(new(0xFF5F9FF0), new(0xFFBFE0FF), new(0xFFE9F6FF)));
        var c = new ClayPen(pen, Light.Noon);
        c.Blur(Disc(sun, 66), 28, new Color(0xB0FFF3B0));
        c.Shape(Disc(sun, 44), Palette.Sun, 10);
        c.Shape(Curve(V(-40, h), V(-40, snowTop - 40), V(w * .2f, snowTop - 84), V(w * .44f, snowTop - 36),
            V(w * .7f, snowTop - 66), V(w + 40, snowTop - 20), V(w + 40, h)), new(0xFFD3E9FF), 14, fall: .15f);
        // The trees come before the nearer snow, which then covers whatever reaches below its
        // edge.
        if (!ShowsThings) DrawDistantTrees(c, w, snowTop);
        c.Shape(Curve(V(-40, h + 40), V(-40, snowTop - 12), V(w * .3f, snowTop - 24), V(w * .7f, snowTop - 8),
            V(w + 40, snowTop - 26), V(w + 40, h + 40)), new(0xFFDCEBFF), 16, fall: .15f);
        // The remainders scatter the dots without a random source, so they keep their places at
        // each repaint. For a width of 1000 and a snowTop of 210, dot 10 lies at (370, 110).
        for (int i = 0; i < 26; i++) c.Dot(V(i * 137 % w, i * 53 % snowTop), 3 + i % 3, Palette.Paper.Fade(.8f));
        if (ShowsThings) DrawThings(c, w / 2, snowTop);
    }

    private static void DrawDistantTrees(ClayPen c, float width, float snowTop)
    {
        foreach (var (x, up, size) in (ReadOnlySpan<(float, float, float)>)
            [(.08f, 44, 120), (.17f, 34, 84), (.60f, 28, 130), (.71f, 22, 92), (.94f, 14, 84)])
            c.Icon("evergreen-tree", width * x, snowTop - up + 20, size, shadow: 0);
    }

    private static void DrawThings(ClayPen c, float middle, float snowTop)
    {
        // Here x is a distance from the middle, not a share of the width as in DrawDistantTrees,
        // so the group keeps its shape in wider windows.
        foreach (var (x, down, size) in (ReadOnlySpan<(float, float, float)>)
            [(-385, 40, 210), (-300, 84, 240), (400, 60, 230)])
            c.Icon("evergreen-tree", middle + x, snowTop + down, size);
        DrawIgloo(c, V(middle + 210, snowTop + 96));
        c.Icon("snowman", middle - 120, snowTop + 130, 190);
        c.Icon("sled", middle + 20, snowTop + 148, 96);
    }

    private static void DrawIgloo(ClayPen c, Vector2 foot)
    {
        Color ice = new(0xFFF4FAFF), joint = new(0xFFBBD6F5);
        // The rectangle ends at the foot, so only the upper half of the disc remains as the dome.
        using var dome = Disc(foot, 150).Within(RoundRect(foot.X - 200, foot.Y - 200, 400, 200));
        c.Blur(Oval(foot.X, foot.Y, 170, 22), 12, Light.Noon.Shade.Fade(.25f));
        c.Shape(dome, ice, 18, fall: .3f);
        c.DrawInside(dome, () =>
        {
            for (int row = 1; row < 4; row++)
            {
                float y = foot.Y - row * 40;
                c.Line(Arc(V(foot.X - 160, y), V(foot.X, y - 10), V(foot.X + 160, y)), 4, joint);
                // Odd rows begin half a block further right, at -128 instead of -160, so that the
                // upright joints alternate as in brickwork.
                for (float x = row % 2 * 32 - 160; x < 160; x += 64)
                    c.Line(V(foot.X + x, y), V(foot.X + x, y + 40), 4, joint);
            }
        });
        // The entrance comes after the joints, so that it covers those behind it.
        c.Shape(RoundRect(foot.X - 66, foot.Y - 92, 132, 92, 62), ice, 12, fall: .3f);
        c.Flat(RoundRect(foot.X - 44, foot.Y - 70, 88, 70, 44), new(0xFF5C86C8));
    }
}
