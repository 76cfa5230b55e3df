namespace Zimoweave;

/// <summary>
/// One line of text that rides along a curve, each letter leaning with the slope: for banners and cheers.
/// </summary>
public sealed class TextCurveShape : Node
{
    private const float SlopeStep = 0.01f;

    private readonly record struct Letter(string Text, SKFont Font, float Width);

    public string Text { get; private init; }
    public float FontSize { get; init; } = 90;
    public Color Colour { get; init; } = Palette.Paper;
    public Color OutlineColour { get; init; } = Palette.Ink;
    public float OutlineWidth { get; init; } = 6;
    /// <summary>
    /// The height of the line at each point of its width (0 to 1), before it is multiplied by CurveScale. By default
    /// the line has two arches.
    /// </summary>
    public Curve VertexCurve { get; init; } = Ease.Keys((0, 0, 0), (.25f, 2, 0), (.5f, 0, 0), (.75f, 2, 0), (1, 0, 0));
    public float CurveScale { get; init; }

    public TextCurveShape(string text) => Text = text;

    private Letter[] Letters => field ??= [.. Text.EnumerateRunes().Select(rune => MakeLetter(rune.ToString()))];
    public float TextWidth => Letters.Sum(letter => letter.Width);

    /// <summary>
    /// Finds the first of the game's fonts that has this letter, because no single font has all of them.
    /// </summary>
    private Letter MakeLetter(string text)
    {
        var assets = App.Current.Assets;
        var fonts = assets.ScriptOrder.Select(script => $"Round{script}-800").Prepend("Baloo2-800")
            .Select(name => new SKFont(assets.Font(name), FontSize) { Subpixel = true, Hinting = SKFontHinting.None });
        var font = fonts.FirstOrDefault(font => font.ContainsGlyphs(text)) ?? fonts.First();
        return new(text, font, font.MeasureText(text));
    }

    protected override Vector2 MeasureContent(Vector2 available) => new(TextWidth, FontSize * 1.2f);

    protected override void Paint(Pen pen)
    {
        using var outlinePaint = new SKPaint
        {
            IsAntialias = true, Color = OutlineColour, Style = SKPaintStyle.Stroke, StrokeWidth = OutlineWidth * 2,
            StrokeJoin = SKStrokeJoin.Round,
        };
        using var facePaint = new SKPaint { IsAntialias = true, Color = Colour };
        float width = TextWidth, left = (ActualSize.X - width) / 2;
        pen.ReportArea(new Rect(left, 0, left + width, ActualSize.Y), MathF.Abs(CurveScale) * 3 + FontSize);
        foreach (var paint in new[] { outlinePaint, facePaint })
        {
            float x = left;
            foreach (var (letter, font, letterWidth) in Letters)
            {
                float fraction = (x - left + letterWidth / 2) / width;
                float height = VertexCurve(fraction) * CurveScale;
                float slope = VertexCurve(fraction + SlopeStep) * CurveScale - height;
                pen.Canvas.Save();
                pen.Canvas.Translate(x + letterWidth / 2, FontSize - height);
                pen.Canvas.RotateRadians(-MathF.Atan2(slope, SlopeStep * width));
                pen.Canvas.DrawText(letter, -letterWidth / 2, 0, SKTextAlign.Left, font, paint);
                pen.Canvas.Restore();
                x += letterWidth;
            }
        }
    }
}
