namespace Zimoweave;

/// <summary>A warm light round a complete part of the picture, with a short flash over it.</summary>
internal sealed class JigsawGlow : Node
{
    private readonly Node flash;

    public JigsawGlow(SKPath outline, float cell)
    {
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
        Opacity = 0;
        flash = new Part(0, 0, Light.Noon, c => c.Flat(outline, new(0xFFFFF8D8)));
        Children =
        [
            flash,
            new Part(0, 0, Light.Noon, c =>
            {
                using var ring = outline.Thickened(cell * .22f, line: true);
                c.Blur(ring, cell * .1f, Palette.Sun);
                c.Line(outline, cell * .09f, new(0xFFFFF3B0));
            }),
        ];
    }

    /// <param name="t">The progress: 0 is when the light begins, 1 when it has gone out.</param>
    public void Show(float t)
    {
        Opacity = MathF.Min(1, MathF.Min(t / .15f, (1 - t) / .25f));
        flash.Opacity = .65f * MathF.Pow(1 - t, 2);
    }
}
