namespace Zimoweave;

/// <summary>Only words: for what one may do, but is not asked to.</summary>
public class QuietButton : ZimoButton
{
    public readonly Label buttonText;

    public QuietButton(string text, Action? tap = null)
    {
        (Width, Height) = (700, 90);
        buttonText = Add(new Label(text) { FontSize = 50, Color = Palette.Soft });
        SetOnClickEvent(tap);
    }
}
