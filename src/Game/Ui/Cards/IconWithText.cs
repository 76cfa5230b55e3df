namespace Zimoweave;

/// <summary>An icon with an amount that can be read back. For 0 it shows no number.</summary>
public class IconWithText(string icon = "coin", float size = 84) : UiIcon(icon, size)
{
    public int count { get; private set; }

    public new void SetIcon(string icon, int count)
    {
        SetImage(icon);
        SetText(count);
    }

    public void SetText(int count)
    {
        this.count = count;
        if (count < 1) SetTextUnformatted("");
        else SetText(Numbers.Format(count));
    }

    /// <summary>Shows a text without the "x". The amount stays as it is.</summary>
    public void SetTextUnformatted(string text) => iconText.Text = text;
    public void ToggleVisibility(bool isVisible) => ToggleVisibility(isVisible, isVisible);
}
