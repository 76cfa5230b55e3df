using System.Globalization;
using System.Text.RegularExpressions;
using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// Text that wraps to the available width. Understands the tags &lt;size=60&gt;, &lt;color=#RRGGBB&gt; and
/// &lt;icon=coin&gt;; a label with IsPlainText shows them as they are written.
/// </summary>
public partial class Label : Node
{
    /// <summary>The height of a line, as a part of the font's own: Baloo's is 1.6 em, ours 1.1 em.</summary>
    private const float LineHeight = 1.1f / 1.6f;
    /// <summary>
    /// Limits for the letters of a text, the letters of a line, and the size of a letter: each of them fills a screen.
    /// More would take minutes to lay out.
    /// </summary>
    private const int MaxLetters = 1500, MaxLineLetters = 150, MaxFontSize = 500;

    /// <summary>The size of an icon in the text, and the width of a space, as parts of the font size.</summary>
    private const float IconSize = 1.05f, SpaceWidth = .2f;
    /// <summary>Which part of an icon lies above the line on which the letters stand.</summary>
    private const float IconHeightOverBaseline = .82f;

    // Hinting, which is on by default, would tear the overlapping strokes of Baloo apart.
    private static readonly TextPaintOptions paintOptions = new()
    {
        Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None, SubpixelPositioning = true,
    };

    /// <summary>The text as it is laid out; null if it must be laid out anew.</summary>
    private TextBlock? block;
    private readonly List<InlineIcon> icons = [];

    /// <param name="Index">The number of the character that keeps the place for the icon.</param>
    private readonly record struct InlineIcon(string Name, int Index, float Size);

    public Label(string text = "") => Text = text;

    public string Text { get; set => Set(ref field, value); } = "";
    public float FontSize { get; set => Set(ref field, value); } = 44;
    public Color Colour { get; set => Set(ref field, value); } = new(0xFF33415F);
    public int Weight { get; set => Set(ref field, value); } = 700;
    public TextAlignment Align { get; set => Set(ref field, value); } = TextAlignment.Center;
    /// <summary>The largest number of lines: the letters shrink until the text fits. 0 allows any number.</summary>
    public int MaxLines { get; set => Set(ref field, value); } = 1;
    public Color OutlineColour { get; set => Set(ref field, value); }
    public float OutlineWidth { get; set => Set(ref field, value); }
    /// <summary>True for texts that players have typed: tags in them have no effect.</summary>
    public bool IsPlainText;
    /// <summary>
    /// The smallest font size to which letters shrink. A single line that is still too long then ends in "…".
    /// </summary>
    public float MinFontSize { get; set => Set(ref field, value); }

    /// <summary>How much the letters have shrunk: 1 is the wanted size, 0.5 half of it.</summary>
    public float FontScale => block == null ? 1 : fontScale;
    /// <summary>True if a word is still broken in the middle, although the letters have shrunk.</summary>
    public bool HasBrokenWord => block != null && BreaksWord();

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        block = null;
        InvalidateLayout();
        Repaint();
    }

    /// <summary>
    /// Reads the tables that the text library needs for its first text, which takes a while. Can be called early, on
    /// any thread.
    /// </summary>
    /// <returns>The width of a letter. Nobody needs it, but measuring it reads the tables.</returns>
    public static float WarmUp()
    {
        var text = new TextBlock { FontMapper = TextFonts.Of(App.Current.Assets) };
        text.AddText("a", new Style());
        return text.MeasuredWidth;
    }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        if (!TryKeepLayout(available.X)) FitText(available.X);
        float width = MathF.Min(available.X, MathF.Ceiling(block!.MeasuredWidth + 1));
        return new Vector2(width, block.LineCount == 0 ? 0 : block.MeasuredHeight);
    }

    protected override void Paint(Pen pen)
    {
        if (Text.Length == 0) return;
        if (block == null) FitText(ActualSize.X);
        float left = Left, top = (ActualSize.Y - block!.MeasuredHeight) / 2;
        float right = MathF.Max(ActualSize.X, left + block.MeasuredWidth);
        var area = new Rect(MathF.Min(0, left), top, right, top + block.MeasuredHeight);
        pen.ReportArea(area, FontSize * .3f + OutlineWidth);
        block.Paint(pen.Canvas, new SKPoint(left, top), paintOptions);
        foreach (var icon in icons)
        {
            var run = block.FontRuns[block.FindFontRunForCodePointIndex(icon.Index)];
            float baseline = top + run.Line.YCoord + run.Line.BaseLine;
            float iconTop = baseline - icon.Size * IconHeightOverBaseline;
            pen.Icon(icon.Name, Rect.Create(left + run.XCoord, iconTop, icon.Size, icon.Size));
        }
    }

    /// <summary>
    /// The left edge of the text. The label may have become narrower or wider since the text was laid out.
    /// </summary>
    private float Left => (ActualSize.X - blockWidth) * Align switch
    {
        TextAlignment.Center => .5f,
        TextAlignment.Right => 1,
        _ => 0,
    };

    /// <summary>Returns where the text cursor stands after so many characters.</summary>
    internal float GetCaretX(int characters)
    {
        float left = Left;  // lays out a new text first
        var caret = new CaretPosition(Text[..characters].EnumerateRunes().Count());
        return block == null ? 0 : left + block.GetCaretInfo(caret).CaretXCoord;
    }

    // ---- from the text with its tags to a block of the text library

    private void BuildBlock(float availableWidth)
    {
        block = new TextBlock
        {
            FontMapper = TextFonts.Of(App.Current.Assets), Alignment = Align,
            MaxWidth = float.IsFinite(availableWidth) ? availableWidth : null, MaxLines = IsTruncated ? 1 : null,
        };
        Fill(block);
    }

    private void Fill(TextBlock target)
    {
        string text = LimitText();
        icons.Clear();
        float size = FontSize;
        var colour = Colour;
        int characterCount = 0, start = 0;
        foreach (Match tag in Tag().Matches(IsPlainText ? "" : text))
        {
            AddText(text[start..tag.Index]);
            start = tag.Index + tag.Length;
            string value = tag.Groups[2].Value;
            switch (tag.Groups[1].Value)
            {
                case "size" when float.TryParse(value, CultureInfo.InvariantCulture, out float newSize):
                    size = Math.Clamp(newSize, 0, MaxFontSize);
                    break;
                case "color" when Color.TryParse(value, out var newColour): colour = newColour; break;
                case "/size": size = FontSize; break;
                case "/color": colour = Colour; break;
                case "icon": AddIcon(value); break;
            }
        }
        AddText(text[start..]);

        void AddText(string part)
        {
            if (part.Length == 0) return;
            if (!IsPlainText) part = LineBreaks.AddJoiners(part, breaksAtPauses);
            target.AddText(part, StyleOf(0));
            characterCount += part.EnumerateRunes().Count();
        }

        void AddIcon(string name)  // a no-break space, as wide as the icon
        {
            float iconSize = size * fontScale * IconSize;
            icons.Add(new InlineIcon(name, characterCount, iconSize));
            characterCount++;
            target.AddText("\u00A0", StyleOf(iconSize - size * fontScale * SpaceWidth));
        }

        Style StyleOf(float spacing) => new()
        {
            FontFamily = "Baloo", FontWeight = Weight, FontSize = size * fontScale, TextColor = colour,
            LetterSpacing = spacing, LineHeight = LineHeight, HaloColor = OutlineColour, HaloWidth = OutlineWidth,
        };
    }

    private string LimitText()
    {
        // Only names have a MinFontSize, and they take a single line.
        int maxLength = MinFontSize > 0 ? MaxLineLetters : MaxLetters;
        if (Text.Length <= maxLength) return Text;
        if (char.IsHighSurrogate(Text[maxLength - 1])) maxLength--;  // an emoji is never cut in two
        return Text[..maxLength] + "…";
    }

    [GeneratedRegex("<(/?size|/?color|icon)=?([^>]*)>")]
    private static partial Regex Tag();
}
