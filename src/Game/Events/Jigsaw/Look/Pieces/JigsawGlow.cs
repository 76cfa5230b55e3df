namespace Zimoweave;

/// <summary>Warm light round a finished part, and a flash that goes over it.</summary>
internal sealed class JigsawGlow : Node
{
    private readonly Node flash;

    public JigsawGlow(SKPath outline, float cell)
    {
        (Width, Height, Touchable, Opacity) = (Length.Fill, Length.Fill, false, 0);
        flash = new Part(0, 0, Light.Noon, c => c.Flat(outline, new(0xFFFFF8D8)));
        Children =
        [
            flash,
            new Part(0, 0, Light.Noon, c =>
            {
                using var ring = outline.Thick(cell * .22f, line: true);
                c.Blur(ring, cell * .1f, Palette.Sun);
                c.Line(outline, cell * .09f, new(0xFFFFF3B0));
            }),
        ];
    }

    /// <param name="t">0: it begins to shine; 1: it is dark again.</param>
    public void Show(float t)
    {
        Opacity = MathF.Min(1, MathF.Min(t / .15f, (1 - t) / .25f));
        flash.Opacity = .65f * MathF.Pow(1 - t, 2);
    }
}
