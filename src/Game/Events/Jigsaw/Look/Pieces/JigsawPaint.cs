using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Paints pieces of cardboard. A loose piece is thick and lit from the upper left; a piece in its place is flat, with a
/// fine seam.
/// </summary>
internal static class JigsawPaint
{
    private static readonly Color pulp = new(0xFFE7CDA4), glue = new(0xFFB08A62), foot = new(0xFF7E5C48),
        night = new(0xFF2A2158), gold = new(0xFFFFC93C);

    public static void Loose(ClayPen c, SKPath shape, SKShader face, float cell, bool isGolden)
    {
        float thick = cell * .075f;
        Color[] layers = isGolden
            ? [new(0xFFB36A16), new(0xFFF2A93B), new(0xFFD98A22), new(0xFFFFD76A)]
            : [foot, pulp, glue, pulp.Lighter()];
        for (int i = 0; i < layers.Length; i++) c.Flat(shape.Moved(0, thick * (1 - i / 4f)), layers[i]);
        DrawPrint(c, shape, face);
        c.Inside(shape, () =>
        {
            if (isGolden) DrawGoldFoil(c, shape, cell);
            c.InnerEdge(shape, V(-cell * .012f, -cell * .022f), cell * .02f, night.Fade(.55f));
            c.InnerEdge(shape, V(cell * .012f, cell * .02f), cell * .012f, SKColors.White.Fade(.85f));
        });
    }

    public static void DrawPlacedPiece(ClayPen c, SKPath shape, SKShader face, float cell, bool isGolden)
    {
        DrawPrint(c, shape, face);
        c.Inside(shape, () =>
        {
            if (isGolden) DrawGoldFoil(c, shape, cell * .6f);
            c.Line(shape.Moved(cell * .008f, cell * .012f), cell * .02f, SKColors.White.Fade(.4f));
            c.Line(shape, cell * .022f, night.Fade(.42f));
        });
    }

    /// <summary>
    /// Draws the place of a missing piece, pressed into the board. A star marks the place of a golden piece.
    /// </summary>
    public static void DrawEmptyPlace(ClayPen c, SKPath shape, Color paper, float cell, bool isGolden)
    {
        c.Flat(shape, paper);
        c.Inside(shape, () =>
        {
            c.InnerEdge(shape, V(cell * .02f, cell * .04f), cell * .035f, new Color(0xFF6A5AA8).Fade(.4f));
            c.Line(shape, cell * .022f, SKColors.White.Fade(.7f));
            if (isGolden) c.Flat(Star(cell * .19f).Moved(shape.Bounds.MidX, shape.Bounds.MidY), gold.Fade(.8f));
        });
    }

    private static void DrawPrint(ClayPen c, SKPath shape, SKShader face)
    {
        using var fill = new SKPaint { IsAntialias = true, Shader = face };
        c.Canvas.DrawPath(shape, fill);
    }

    /// <summary>Draws a golden band along the edge of a piece, with a gleam that runs diagonally.</summary>
    private static void DrawGoldFoil(ClayPen c, SKPath shape, float cell)
    {
        var r = shape.Bounds;
        Color[] gleam = [new(0xFFFFF6C0), gold, new(0xFFE8912A), new(0xFFFFE27A), new(0xFFFFFBE0), gold,
            new(0xFFD97E1E)];
        using var shader = SKShader.CreateLinearGradient(new(r.Left, r.Top), new(r.Right, r.Bottom), gleam,
            SKShaderTileMode.Clamp);
        using var band = new SKPaint { IsAntialias = true, Shader = shader, Style = SKPaintStyle.Stroke,
            StrokeWidth = cell * .15f, StrokeJoin = SKStrokeJoin.Round };
        using var line = new SKPaint { IsAntialias = true, Color = new(0xA0A04E10), Style = SKPaintStyle.Stroke,
            StrokeWidth = cell * .185f, StrokeJoin = SKStrokeJoin.Round };
        c.Canvas.DrawPath(shape, line);
        c.Canvas.DrawPath(shape, band);
    }
}
