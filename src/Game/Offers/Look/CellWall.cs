using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A wall of soft cells, lighter where the light falls.</summary>
public sealed class CellWall(Color above, Color below) : ClayPicture
{
    private const float CellSize = 84;

    protected override object? PaintKey => (above, below);
    protected override void Paint(ClayPen clay)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        clay.Gradient(RoundRect(0, 0, w, h), above, below);
        int number = 0;
        for (float y = -30; y < h; y += CellSize)
            for (float x = -42; x < w; x += CellSize)
            {
                number++;
                float noise = number * 7919 % 97 / 97f;              // looks random, but is the same in each painting
                clay.Flat(RoundRect(x + 4, y + 4, CellSize - 8, CellSize - 8, 20),
                    Palette.Paper.Fade(.05f + .13f * noise));
            }
        clay.Blur(Disc(V(w / 2, h * .36f), w * .3f), w * .12f, Palette.Paper.Fade(.42f));
    }
}
