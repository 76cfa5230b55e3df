using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Half of the screen, cut along a stair of cells.</summary>
internal sealed class DuelHalf : ClayPicture
{
    private const int Steps = 12;
    private readonly DuelSide side;

    public DuelHalf(DuelSide side) => this.side = side;

    protected override object? PaintKey => side;
    protected override void Paint(Clay c)
    {
        float w = Extent.X, h = Extent.Y, cell = w / Steps;
        var half = Slab(-20, -20, w + 40, h + 40);
        if (side == DuelSide.Mine) half = half.Within(Below(w, h, cell));
        c.Fall(half, side == DuelSide.Mine ? [new(0xFF8FD3FF), new(0xFF63AEFB), new(0xFF5590F5)]
            : [new(0xFFFF8E62), new(0xFFFFAA52), new(0xFFFFCF74)]);
        c.Inside(half, () =>
        {
            var random = new Random(8 + (int)side);
            for (int row = 0; row * cell < h; row++)                            // cells that light up here and there
                for (int i = 0; i < Steps; i++)
                    if (random.NextSingle() is var lit and < .3f)
                        c.Flat(Slab(i * cell + 4, row * cell + 4, cell - 8, cell - 8, 18),
                            SKColors.White.Fade(lit * .5f));
            var middle = side == DuelSide.Mine ? V(w * .36f, h * .735f) : V(w * .64f, h * .26f);
            c.Blur(Disc(middle, w * .32f), w * .11f, SKColors.White.Fade(.75f));
        });
        if (side != DuelSide.Mine) return;
        c.Line(half, 16, SKColors.White);
    }

    private static SKPath Below(float w, float h, float cell) => Build(b =>
    {
        float y = MathF.Round(h / 2 / cell + 2.5f) * cell;
        b.MoveTo(-40, h + 60);
        b.LineTo(-40, y);
        for (int i = 0; i < Steps; i++)
        {
            float x = i * cell + cell;
            b.LineTo(x, y);
            if (i % 2 == 0 || i == Steps - 1) y -= cell;
            b.LineTo(x, y);
        }
        b.LineTo(w + 40, y);
        b.LineTo(w + 40, h + 60);
        b.Close();
    });
}
