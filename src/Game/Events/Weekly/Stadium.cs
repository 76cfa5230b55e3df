namespace Zimoweave;

/// <summary>
/// The stadium behind the podium of the weekly leaderboard. Each spectator is a small coloured square.
/// </summary>
public sealed class Stadium : ClayPicture
{
    private const float SpectatorSize = 26;
    /// <summary>The height of the map's bottom bar, which covers part of the grass in a wide window.</summary>
    public const float BottomBarHeight = 100;

    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, grass = h - (PictureWindow.IsEnlarged(w) ? 96 + BottomBarHeight : 96);
        c.Gradient(RoundRect(0, 0, w, h), new(0xFF4FA9F5), new(0xFFA9DCFF), new(0xFFE6F6FF));
        // Two masts with floodlights.
        foreach (int side in (int[])[-1, 1])
        {
            float x = w / 2 + side * 350;
            c.Blur(Disc(V(x, 54), 70), 24, new Color(0xB0FFFFE0));
            c.Line(V(x, 60), V(x + side * 12, 200), 12, new(0xFF5C6FB8));
            c.Block(x - 52, 22, 104, 62, 14, new(0xFF5C6FB8), 8);
            for (int i = 0; i < 6; i++) c.Dot(V(x - 32 + i % 3 * 32, 40 + i / 3 * 26), 10, new(0xFFFFF7C4));
        }
        using var stands = Polygon(30, V(-60, 92), V(w * .22f, 128), V(w * .78f, 128), V(w + 60, 92), V(w + 60, h),
            V(-60, h));
        c.Shape(stands, new(0xFF6D86D8), 16);
        c.DrawInside(stands, () =>
        {
            for (int row = 0; row * SpectatorSize < h; row++)
                for (int i = 0; i * SpectatorSize < w + SpectatorSize; i++)
                {
                    int spectator = (i * 7 + row * 13 + i * row) % 17;
                    var colour = spectator < 5 ? Palette.Confetti[spectator] : new Color(0xFF8FA6EA);
                    float x = i * SpectatorSize - row % 2 * SpectatorSize / 2;
                    float y = 142 + row * SpectatorSize - 30 * MathF.Pow(2 * x / w - 1, 2);
                    c.Flat(RoundRect(x, y, SpectatorSize - 5, SpectatorSize - 5, 7),
                        colour.Fade(spectator < 5 ? .95f : .6f));
                }
        });
        // The grass with its stripes.
        c.Shape(RoundRect(-40, grass, w + 80, 200, 8), new(0xFF6CCB74), 12, fall: .2f);
        for (int i = 0; i < 6; i++)
            c.Flat(Polygon(1, V(w / 2 + (i * 2 - 6) * 80, grass + 8), V(w / 2 + (i * 2 - 5) * 80, grass + 8),
                V(w / 2 + (i * 2 - 5) * 104, h), V(w / 2 + (i * 2 - 6) * 104, h)), new Color(0x30FFFFFF));
    }
}
