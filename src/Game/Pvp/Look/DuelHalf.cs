namespace Zimoweave;

/// <summary>
/// The half of the screen that belongs to one player, divided along a staircase of cells. The player's own half is at
/// the bottom, or at the left in a wide window. The opponent's picture fills the screen; the player's half lies over
/// it.
/// </summary>
internal sealed class DuelHalf : ClayPicture
{
    private const int StepCount = 12;
    private readonly DuelSide side;

    public DuelHalf(DuelSide side) => this.side = side;

    protected override object? PaintKey => side;
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, cell = MathF.Min(w, h) / StepCount;
        bool isWide = ActualSize.IsWide();
        var half = RoundRect(-20, -20, w + 40, h + 40);
        if (side == DuelSide.Mine) half = half.Within(isWide ? MakeLeftHalf(w, h, cell) : MakeLowerHalf(w, h, cell));
        c.Gradient(half, side == DuelSide.Mine ? [new(0xFF8FD3FF), new(0xFF63AEFB), new(0xFF5590F5)]
            : [new(0xFFFF8E62), new(0xFFFFAA52), new(0xFFFFCF74)]);
        c.DrawInside(half, () =>
        {
            DrawBrightCells(c, w, h, cell);
            var glowCentre = isWide ? V(w * .25f, h * .5f) : V(w * .36f, h * .735f);
            if (side == DuelSide.Rival) glowCentre = isWide ? V(w * .75f, h * .5f) : V(w * .64f, h * .26f);
            c.Blur(Disc(glowCentre, cell * 3.84f), cell * 1.32f, SKColors.White.Fade(.75f));
        });
        if (side == DuelSide.Mine) c.Line(half, 16, SKColors.White);
    }

    /// <summary>Draws single cells that are a little brighter than the ground, here and there.</summary>
    private void DrawBrightCells(ClayPen c, float w, float h, float cell)
    {
        var random = new Random(8 + (int)side);
        for (int row = 0; row * cell < h; row++)
            for (int column = 0; column * cell < w - 1; column++)
            {
                float brightness = random.NextSingle();
                if (brightness < .3f)
                    c.Flat(RoundRect(column * cell + 4, row * cell + 4, cell - 8, cell - 8, 18),
                        SKColors.White.Fade(brightness * .5f));
            }
    }

    /// <summary>Returns the player's half in a wide window: the lower half, turned by 90 degrees.</summary>
    private static SKPath MakeLeftHalf(float w, float h, float cell) =>
        MakeLowerHalf(h, w, cell).Transformed(new SKMatrix(0, -1, w, -1, 0, h, 0, 0, 1));

    private static SKPath MakeLowerHalf(float w, float h, float cell) => Build(b =>
    {
        float y = MathF.Round(h / 2 / cell + 2.5f) * cell;
        b.MoveTo(-40, h + 60);
        b.LineTo(-40, y);
        for (int i = 0; i < StepCount; i++)
        {
            float x = i * cell + cell;
            b.LineTo(x, y);
            if (i % 2 == 0 || i == StepCount - 1) y -= cell;
            b.LineTo(x, y);
        }
        b.LineTo(w + 40, y);
        b.LineTo(w + 40, h + 60);
        b.Close();
    });
}
