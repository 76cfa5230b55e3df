/*
 * Draws a jigsaw cell in three states: as a loose piece, as a placed piece and as the empty place
 * of a missing one. Both piece methods fill the outline with the print first, then lay gold foil
 * and edge lines over it through DrawInside. Nothing is kept between calls, and lengths are
 * fractions of the cell size, so the look holds at any scale.
 */
namespace Zimoweave;

/// <summary>
/// Paints pieces of cardboard. A loose piece is thick and lit from the upper left; a piece in its place is flat, with a
/// fine seam.
/// </summary>
internal static class JigsawPiecePainter
{
    private static readonly Color cardboard = new(0xFFE7CDA4), glue = new(0xFFB08A62), underside = new(0xFF7E5C48),
        seam = new(0xFF2A2158), gold = new(0xFFFFC93C);

    public static void DrawLoosePiece(ClayPen c, SKPath outline, SKShader print, float cellSize, bool isGolden)
    {
        float thickness = cellSize * .075f;
        Color[] layers = isGolden
            ? [new(0xFFB36A16), new(0xFFF2A93B), new(0xFFD98A22), new(0xFFFFD76A)]
            : [underside, cardboard, glue, cardboard.Lighter()];
        // Stacks the layers from the bottom up, so each leaves only a lower strip of the one
        // before in view. With a cell of 200 the thickness is 15 and the offsets are 15, 11.25,
        // 7.5 and 3.75; the print then lies on top at 0. The divisor must match the four colours
        // in either list.
        for (int i = 0; i < layers.Length; i++) c.Flat(outline.Moved(0, thickness * (1 - i / 4f)), layers[i]);
        DrawPrint(c, outline, print);
        c.DrawInside(outline, () =>
        {
            if (isGolden) DrawGoldFoil(c, outline, cellSize);
            // The dark and the white edge have opposite offsets, which gives the piece a shaded
            // and a lit side.
            c.InnerEdge(outline, V(-cellSize * .012f, -cellSize * .022f), cellSize * .02f, seam.Fade(.55f));
            c.InnerEdge(outline, V(cellSize * .012f, cellSize * .02f), cellSize * .012f, SKColors.White.Fade(.85f));
        });
    }

    public static void DrawPlacedPiece(ClayPen c, SKPath outline, SKShader print, float cellSize, bool isGolden)
    {
        DrawPrint(c, outline, print);
        c.DrawInside(outline, () =>
        {
            // The foil takes its stroke widths from the size passed in, so .6 narrows the band
            // from .15 to .09 of a cell.
            if (isGolden) DrawGoldFoil(c, outline, cellSize * .6f);
            c.Line(outline.Moved(cellSize * .008f, cellSize * .012f), cellSize * .02f, SKColors.White.Fade(.4f));
            c.Line(outline, cellSize * .022f, seam.Fade(.42f));
        });
    }

    /// <summary>
    /// Draws the place of a missing piece, pressed into the board. A star marks the place of a golden piece.
    /// </summary>
    public static void DrawEmptyPlace(ClayPen c, SKPath outline, Color paper, float cellSize, bool isGolden)
    {
        c.Flat(outline, paper);
        c.DrawInside(outline, () =>
        {
            c.InnerEdge(outline, V(cellSize * .02f, cellSize * .04f), cellSize * .035f,
                new Color(0xFF6A5AA8).Fade(.4f));
            c.Line(outline, cellSize * .022f, SKColors.White.Fade(.7f));
            // The star is centred on the bounds of the outline, tabs included, so a tab on one
            // side only shifts it that way.
            if (isGolden) c.Flat(Star(cellSize * .19f).Moved(outline.Bounds.MidX, outline.Bounds.MidY), gold.Fade(.8f));
        });
    }

    private static void DrawPrint(ClayPen c, SKPath outline, SKShader print)
    {
        // The shader belongs to the caller, who disposes of it after drawing; only the paint is
        // released here.
        using var fill = new SKPaint { IsAntialias = true, Shader = print };
        c.Canvas.DrawPath(outline, fill);
    }

    /// <summary>Draws a golden band along the edge of a piece, with a gleam that runs diagonally.</summary>
    private static void DrawGoldFoil(ClayPen c, SKPath outline, float cellSize)
    {
        var bounds = outline.Bounds;
        Color[] gradient =
            [new(0xFFFFF6C0), gold, new(0xFFE8912A), new(0xFFFFE27A), new(0xFFFFFBE0), gold, new(0xFFD97E1E)];
        using var shader = SKShader.CreateLinearGradient(new(bounds.Left, bounds.Top),
            new(bounds.Right, bounds.Bottom), gradient, SKShaderTileMode.Clamp);
        using var band = new SKPaint
        {
            IsAntialias = true, Shader = shader, Style = SKPaintStyle.Stroke, StrokeWidth = cellSize * .15f,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var rim = new SKPaint
        {
            IsAntialias = true, Color = new(0xA0A04E10), Style = SKPaintStyle.Stroke, StrokeWidth = cellSize * .185f,
            StrokeJoin = SKStrokeJoin.Round,
        };
        // The rim must come first, as the band covers its middle. At a size of 200 they are 37 and
        // 30 wide, so 3.5 of the rim shows on either side.
        c.Canvas.DrawPath(outline, rim);
        c.Canvas.DrawPath(outline, band);
    }
}
