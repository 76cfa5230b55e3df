using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The foyer in which the box office stands: green wallpaper with fans, and warm light from above.</summary>
public sealed class ClubFoyer : ClayPicture
{
    private static readonly Color high = new(0xFF2E8FA8), low = new(0xFF57C3B4), line = new(0xFFBFF3E4);

    protected override bool CanComeLate => true;
    protected override void Paint(Clay c)
    {
        float w = Extent.X, h = Extent.Y;
        c.Fall(Slab(-20, -20, w + 40, h + 40), high, low, high);
        for (int row = 0; row < h / 66 + 2; row++)
            for (int i = -1; i < w / 132 + 1; i++)
                for (int ring = 1; ring <= 3; ring++)
                {
                    var at = V(w / 2 % 132 + i * 132 + row % 2 * 66, row * 66);
                    c.Line(Bow(at + V(-20 * ring, 0), at + V(0, -38 * ring), at + V(20 * ring, 0)), 4, line.Fade(.13f));
                }
        c.Blur(Oval(w / 2, 300, 520, 420), 130, new Color(0xFFE9FFD8).Fade(.4f));
    }
}
