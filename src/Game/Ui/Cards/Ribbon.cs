using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A cloth band with folded ends, for titles. In a card it lies over the upper edge.</summary>
public class Ribbon : Node
{
    private const float Drop = 30, Back = 44, Over = 62, Notch = 34;
    /// <summary>
    /// A title that would have to shrink below the first factor gets two lines instead, with letters smaller by the
    /// second factor.
    /// </summary>
    private const float Small = .7f, OfTwo = .7f, Letters = 84;
    public readonly Label Title;
    private Length fitted;

    public Tone Tone { get; set { field = value; Title?.OutlineColor = value.Rim; Repaint(); } } = Tone.Blue;

    public Ribbon(string text, float width = 720)
    {
        Width = width;
        Height = 146;
        Padding = new(36, 0, 36, 4);
        Loose = true;
        Anchor = Place.Top;
        Pivot = Place.Center;
        Offset = new(0, 10);
        Title = Add(new Label(text)
        {
            FontSize = Letters, Weight = 800, Color = Palette.Paper, OutlineColor = Tone.Rim, OutlineWidth = 6,
        });
    }

    protected override void OnArranged()
    {
        if (fitted != Width && Title.MaxLines > 1)
        {
            Title.MaxLines = 1;
            Title.FontSize = Letters;
        }
        fitted = Width;
        if (Title.MaxLines == 1 && Title.FontScale < Small)
            (Title.MaxLines, Title.FontSize) = (2, Title.FontSize * OfTwo);
    }

    protected override object? PaintKey => Tone;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        pen.Shadow(new Rect(0, 22, w, h + 20), 30, 24, Palette.Shade);
        End(pen, x => x);
        End(pen, x => w - x);
        pen.Box(new Rect(0, 0, w, h), 22, Tone.Face);
        pen.Box(new Rect(14, 9, w - 14, h * .42f), 16, new Color(0x30FFFFFF));
    }

    private void End(Pen pen, Func<float, float> x)
    {
        float h = ActualSize.Y;
        using var tail = Polygon(4, V(x(Back), Drop), V(x(-Over), Drop), V(x(-Over + Notch), Drop + h / 2),
            V(x(-Over), Drop + h), V(x(Back), Drop + h));
        using var fold = Polygon(1, V(x(0), h - 12), V(x(Back), h - 12), V(x(Back), Drop + h));
        pen.Path(tail, Tone.Tail);
        pen.Path(fold, Tone.Fold);
    }
}
