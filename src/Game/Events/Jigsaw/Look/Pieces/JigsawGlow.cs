namespace Zimoweave;

/// <summary>A warm light round a complete segment of the picture, with a short flash over it.</summary>
internal sealed class JigsawGlow : Node
{
    private readonly Node flash;

    public JigsawGlow(SKPath outline, float cellSize)
    {
        Size = Length.Fill;
        Touchable = false;
        Opacity = 0;
        flash = new PicturePart(0, 0, Light.Noon, c => c.Flat(outline, new(0xFFFFF8D8)));
        Children =
        [
            flash,
            new PicturePart(0, 0, Light.Noon, c =>
            {
                using var band = outline.Thickened(cellSize * .22f, line: true);
                c.Blur(band, cellSize * .1f, Palette.Sun);
                c.Line(outline, cellSize * .09f, new(0xFFFFF3B0));
            }),
        ];
    }

    /// <param name="progress">0 when the light begins, 1 when it has gone out.</param>
    public void Show(float progress)
    {
        Opacity = MathF.Min(1, MathF.Min(progress / .15f, (1 - progress) / .25f));
        flash.Opacity = .65f * MathF.Pow(1 - progress, 2);
    }
}
