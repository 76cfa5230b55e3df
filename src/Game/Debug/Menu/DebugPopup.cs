using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>Shows the result of a row as text. It lies over the menu, and stays when the menu closes.</summary>
public sealed class DebugPopup : ScreenCover
{
    /// <param name="description">A line that begins with &lt;b&gt; is a heading.</param>
    public DebugPopup(string title, string description)
    {
        OverlayOrder = ScreenLayers.DebugTools + 1;
        Add(new Card
        {
            Width = 1000, Padding = 36, Layout = Layout.Column(24), Children =
            [
                new Label(title) { FontSize = 46, Weight = 800, IsPlainText = true },
                new Scroll
                {
                    Width = Length.Fill, Height = 1100, Children =
                    [
                        new Node
                        {
                            Width = Length.Fill, Layout = Layout.Column(),
                            Children = [.. description.TrimEnd().Split('\n').Select(MakeLine)],
                        },
                    ],
                },
                new BigButton("OK", Remove) { Name = "ok" },
            ],
        });
    }

    private static Label MakeLine(string text) => new(text == "" ? " " : text.Replace("<b>", "").Replace("</b>", ""))
    {
        FontSize = 29, Weight = text.StartsWith("<b>", StringComparison.Ordinal) ? 800 : 500, MaxLines = 0,
        IsPlainText = true, Width = Length.Fill, Align = TextAlignment.Left,
    };
}
