/*
 * Paints in layers, each over the last: a flat cloth, translucent vertical and horizontal stripes
 * that look strongest where they cross, and one radial gradient that warms the middle and darkens
 * the edges.
 */
namespace Zimoweave;

/// <summary>The background of the jigsaw: a chequered tablecloth under an evening lamp.</summary>
public sealed class JigsawTable : ClayPicture
{
    private const float SquareSize = 90;
    private static readonly Color cloth = new(0xFF2BA59B), check = new(0xFF5CC7BA), lamp = new(0xFFFFF3C0);

    protected override void Paint(ClayPen clay)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        clay.Flat(RoundRect(0, 0, w, h), cloth);
        // Starts at or left of the edge, so that one stripe begins exactly at the middle: for w =
        // 1000, x runs -40, 140, 320, 500.
        for (float x = w / 2 % (2 * SquareSize) - 2 * SquareSize; x < w; x += 2 * SquareSize)
            clay.Flat(RoundRect(x, 0, SquareSize, h), check.Fade(.35f));
        for (float y = 0; y < h; y += 2 * SquareSize) clay.Flat(RoundRect(0, y, w, SquareSize), check.Fade(.35f));
        bool isBesideCard = PictureWindow.IsEnlarged(w) && Up<PictureWindow>() != null;
        float lampX = w * (isBesideCard ? .5f : .4f);
        using var shader = SKShader.CreateRadialGradient(new(lampX, h * .38f), h * .62f,
            [lamp.Fade(.34f), lamp.Fade(0), new Color(0xFF0E3A5C).Fade(.42f)], [0, .55f, 1], SKShaderTileMode.Clamp);
        using var light = new SKPaint { Shader = shader, IsDither = true };
        clay.Canvas.DrawRect(0, 0, w, h, light);
    }
}
