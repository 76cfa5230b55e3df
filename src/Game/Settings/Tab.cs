namespace Zimoweave;

/// <summary>The tab of a page in a popup. The chosen tab lies on top.</summary>
public sealed class Tab : ZimoButton
{
    private readonly Label label;
    public readonly Icon Icon;

    public Tab(string icon, string text, Action onTap)
    {
        Size = Length.Fill;
        Radius = 38;
        Padding = (20, 0);
        Layout = Layout.Row(14);
        Icon = new Icon(icon, 60);
        label = new Label(text) { FontSize = 48 };
        Children = [Icon, label];
        SetOnClickEvent(onTap);
    }

    public bool IsChosen
    {
        get;
        set
        {
            if (value && !field && IsVisible) SpeechBubbleManager.DismissTips();  // the tips belong to the page before
            field = value;
            Touchable = !value;
            Fill = value ? Palette.Paper : null;
            Shadow = value ? 8 : 0;
            label.Colour = value ? Palette.Ink : Palette.Soft;
        }
    }
}
