namespace Zimoweave;

/// <summary>The text of a popup, on as many lines as it needs.</summary>
public sealed class PopupText : Label
{
    public PopupText(string text) : base(text)
    {
        FontSize = 54;
        MaxLines = 0;
        Width = 760;
    }
}
