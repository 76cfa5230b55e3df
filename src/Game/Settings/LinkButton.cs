namespace Zimoweave;

/// <summary>A small text that opens a page in the browser.</summary>
public sealed class LinkButton : ZimoButton
{
    public LinkButton(string key, Action onTap)
    {
        Height = 70;
        Padding = (12, 0);
        Add(new Label(Text.Misc(key)) { FontSize = 36, Colour = Palette.Soft });
        SetOnClickEvent(onTap);
    }
}
