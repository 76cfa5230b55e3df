namespace Zimoweave;

/// <summary>A button that is only text, for actions that are allowed but not encouraged.</summary>
public class QuietButton : ZimoButton
{
    public readonly Label buttonText;

    public QuietButton(string text, Action? onTap = null)
    {
        Width = 700;
        Height = 90;
        buttonText = Add(new Label(text) { FontSize = 50, Colour = Palette.Soft });
        SetOnClickEvent(onTap);
    }
}
