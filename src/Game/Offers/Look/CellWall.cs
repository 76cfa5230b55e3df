namespace Zimoweave;

/// <summary>A wall of soft cells, lighter where the light falls.</summary>
public sealed class CellWall(Color topColour, Color bottomColour) : ClayPicture
{
    private const float CellSize = 84;

    protected override object? PaintKey => (topColour, bottomColour);
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        c.Gradient(RoundRect(0, 0, w, h), topColour, bottomColour);
        int number = 0;
        for (float y = -30; y < h; y += CellSize)
            for (float x = -42; x < w; x += CellSize)
            {
                number++;
                float noise = number * 7919 % 97 / 97f;  // looks random, but is the same in each painting
                c.Flat(RoundRect(x + 4, y + 4, CellSize - 8, CellSize - 8, 20),
                    Palette.Paper.Fade(.05f + .13f * noise));
            }
        c.Blur(Disc(V(w / 2, h * .36f), w * .3f), w * .12f, Palette.Paper.Fade(.42f));
    }
}
