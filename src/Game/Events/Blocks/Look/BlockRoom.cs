namespace Zimoweave;

/// <summary>
/// The background of the block puzzle: a nursery in the morning, with a window, bunting, and the table on which the toy
/// box stands.
/// </summary>
/// <param name="tableHeight">The height of the visible part of the table. Null in the game itself, where the toy box
/// decides.</param>
internal sealed class BlockRoom(float? tableHeight = null) : ClayPicture
{
    private static readonly Color wood = new(0xFFFFD9A3), grain = new(0xFFEDB87A), frame = new(0xFFFFFAF0);
    private static readonly Color wall = new(0xFFC3B4F3), paper = new(0xFFDCCFFB), dusk = new(0xFF7F6BC9);
    private static readonly Color[] flags = [new(0xFFFF8A80), new(0xFFFFC95C), new(0xFF7AD3A0), new(0xFF6FB4FA)];
    /// <summary>
    /// The toys on the table. x counts from the left edge of the window, or from the right edge if it is negative. y
    /// counts from the far edge of the table.
    /// </summary>
    private static readonly (string Icon, float X, float Y, float Size)[] toys =
    [
        ("teddy-bear", 100, 110, 190), ("soccer-ball", 86, 560, 120), ("locomotive", -98, 120, 180),
        ("nesting-dolls", -92, 700, 150), ("yo-yo", 96, 1080, 110),
    ];

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => tableHeight;
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        float tableTop = tableHeight is { } height ? h - height : BlockTable.GetBoxTop(h) - 36;
        c.Gradient(RoundRect(-20, -20, w + 40, tableTop + 40), wall, paper, new(0xFFF3E2F2));
        DrawWallpaper(c, w / 2);
        DrawWindow(c, w / 2, tableTop);
        float sag = MathF.Min(180, tableTop * .3f) / 2;
        c.Bunting(V(0, 12), V(w / 2, 12), sag, 68, flags);
        c.Bunting(V(w / 2, 12), V(w, 12), sag, 68, flags);
        c.Shape(Disc(V(w / 2, 12), 15), flags[1], 6);
        DrawTable(c, w, h, tableTop);
        if (w > WindowShape.Tablet) DrawToys(c, w, tableTop);
    }

    /// <summary>Draws a pattern of little crosses.</summary>
    private static void DrawWallpaper(ClayPen c, float middle)
    {
        for (int row = 0; row < 10; row++)
            for (int column = 0; column < 20; column++)
                c.DrawAt(middle + (column - 9.5f) * 92, 40 + row * 92 + column % 2 * 46, 100, () =>
                {
                    var cross = Union([RoundRect(-12, -4, 24, 8, 3), RoundRect(-4, -12, 8, 24, 3)]);
                    c.Flat(cross, SKColors.White.Fade(.26f));
                });
    }

    private static void DrawWindow(ClayPen c, float middle, float sill)
    {
        float halfWidth = 330, top = MathF.Max(24, sill - 590), radius = MathF.Min(halfWidth, sill - top);
        c.Blur(MakeOpening(34).Moved(10, 18), 18, dusk.Fade(.35f));
        c.Shape(MakeOpening(32), frame, 14, fall: .2f);
        var view = MakeOpening(0);
        c.Gradient(view, new(0xFF5DB8F3), new(0xFFA6E0FB), new(0xFFF2F8DC));
        c.DrawInside(view, () =>
        {
            c.Blur(Disc(V(middle - 190, top + 150), 70), 30, new Color(0xFFFFF3B0).Fade(.9f));
            c.Dot(V(middle - 190, top + 150), 46, new(0xFFFFF0A0));
            c.Cloud(180, SKColors.White, V(middle + 210, top + 200));
            if (sill - top > 420) c.Cloud(126, SKColors.White, V(middle - 250, sill - 190));
            c.Shape(Oval(middle - 240, sill + 30, 300, 130), new(0xFFA5DD9A), 16, fall: .2f);
            c.Shape(Oval(middle + 250, sill + 40, 320, 110), new(0xFF7CCB8B), 16, fall: .2f);
            c.Line(view.Moved(4, 8), 18, new Color(0xFF3F7FB8).Fade(.22f));
        });
        c.Shape(RoundRect(middle - halfWidth - 74, sill - 26, 2 * halfWidth + 148, 40, 14), frame, 8);

        SKPath MakeOpening(float margin)
        {
            var area = new Rect(middle - halfWidth - margin, top - margin, middle + halfWidth + margin, sill + 400);
            return Build(b => b.AddRoundRect(area, radius + margin, radius + margin))
                .Within(RoundRect(0, -60, middle * 2, sill + 60));
        }
    }

    /// <summary>
    /// Draws toys beside the toy box, if the window is wider than a phone. In a wide window the tray lies on the right,
    /// so all toys stand on the left.
    /// </summary>
    private static void DrawToys(ClayPen c, float w, float tableTop)
    {
        bool isWide = w > 2000;
        foreach (var (icon, x, y, size) in toys)
            if (x > 0 || !isWide) c.Icon(icon, (x + w) % w, tableTop + y, size);
    }

    private static void DrawTable(ClayPen c, float w, float h, float tableTop)
    {
        c.Blur(RoundRect(-40, tableTop - 14, w + 80, 30), 12, dusk.Fade(.4f));
        c.Gradient(RoundRect(-20, tableTop, w + 40, h - tableTop + 40), new(0xFFFFE7C2), wood, wood.Mix(grain, .45f));
        c.Flat(RoundRect(-20, tableTop, w + 40, 9), SKColors.White.Fade(.6f));
        var random = new Random(5);
        for (float y = tableTop; y < h; y += 236)
        {
            c.Line(V(-20, y), V(w + 20, y), 5, grain.Fade(.7f));
            c.Line(V(-20, y + 5), V(w + 20, y + 5), 3, SKColors.White.Fade(.35f));
            for (int i = 0; i < 7; i++)
            {
                float x = random.NextSingle() * w, grainY = y + 30 + random.NextSingle() * 180;
                float halfWidth = 60 + 130 * random.NextSingle();
                c.Line(Arc(V(x - halfWidth, grainY), V(x, grainY + 14), V(x + halfWidth, grainY)), 4, grain.Fade(.28f));
            }
        }
    }
}
