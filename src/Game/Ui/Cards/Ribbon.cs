namespace Zimoweave;

/// <summary>A cloth band with folded ends, for titles. In a card it lies over the upper edge.</summary>
public class Ribbon : Node
{
    private const float TailDrop = 30, FoldWidth = 44, TailWidth = 62, NotchDepth = 34, TitleFontSize = 84;
    /// <summary>A title that would have to shrink more than this gets two lines instead.</summary>
    private const float MinTitleScale = .7f;
    /// <summary>How much smaller the letters are in two lines.</summary>
    private const float TwoLineScale = .7f;

    public readonly Label Title;
    private Length fittedWidth;

    public Tone Tone
    {
        get;
        set
        {
            field = value;
            Title?.OutlineColour = value.Rim;
            Repaint();
        }
    } = Tone.Blue;

    public Ribbon(string text, float width = 720)
    {
        Width = width;
        Height = 146;
        Padding = new(36, 0, 36, 4);
        IgnoresLayout = true;
        Anchor = Place.Top;
        Pivot = Place.Center;
        Offset = new(0, 10);
        Title = Add(new Label(text)
        {
            FontSize = TitleFontSize, Weight = 800, Colour = Palette.Paper, OutlineColour = Tone.Rim, OutlineWidth = 6,
        });
    }

    protected override void OnArranged()
    {
        if (fittedWidth != Width && Title.MaxLines > 1)
        {
            Title.MaxLines = 1;
            Title.FontSize = TitleFontSize;
        }
        fittedWidth = Width;
        if (Title.MaxLines == 1 && Title.FontScale < MinTitleScale)
        {
            Title.MaxLines = 2;
            Title.FontSize *= TwoLineScale;
        }
    }

    protected override object? PaintKey => Tone;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        pen.Shadow(new Rect(0, 22, w, h + 20), 30, 24, Palette.Shade);
        DrawEnd(pen, x => x);
        DrawEnd(pen, x => w - x);
        pen.Box(new Rect(0, 0, w, h), 22, Tone.Face);
        pen.Box(new Rect(14, 9, w - 14, h * .42f), 16, new Color(0x30FFFFFF));
    }

    /// <param name="toX">Converts the distance from the end of the ribbon to an x.</param>
    private void DrawEnd(Pen pen, Func<float, float> toX)
    {
        float h = ActualSize.Y;
        using var tail = Polygon(4, V(toX(FoldWidth), TailDrop), V(toX(-TailWidth), TailDrop),
            V(toX(-TailWidth + NotchDepth), TailDrop + h / 2), V(toX(-TailWidth), TailDrop + h),
            V(toX(FoldWidth), TailDrop + h));
        using var fold = Polygon(1, V(toX(0), h - 12), V(toX(FoldWidth), h - 12), V(toX(FoldWidth), TailDrop + h));
        pen.Path(tail, Tone.Tail);
        pen.Path(fold, Tone.Fold);
    }
}
