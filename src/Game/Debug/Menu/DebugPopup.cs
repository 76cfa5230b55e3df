using TextAlignment = Topten.RichTextKit.TextAlignment;

namespace Zimoweave;

/// <summary>Tells what a row has found out. It lies over the menu.</summary>
public sealed class DebugPopup : ScreenCover
{
    public DebugPopup(string title, string description)
    {
        Lift = Layers.Testers + 1;
        Add(new Card
        {
            Width = 960, Padding = 40, Layout = Layout.Column(24), Children =
            [
                new Label(title) { FontSize = 52, Weight = 800, Plain = true },
                new Scroll
                {
                    Width = Length.Fill, Height = 1100,
                    Children = [new Label(description) { FontSize = 30, Lines = 0, Plain = true, Width = Length.Fill,
                        Align = TextAlignment.Left }],
                },
                new BigButton("OK", Remove) { Name = "ok" },
            ],
        });
    }
}
