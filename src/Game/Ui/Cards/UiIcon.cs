namespace Zimoweave;

/// <summary>An icon with a text beside it, usually an amount such as "x3".</summary>
public class UiIcon : Node
{
    public readonly Icon iconImage;
    public readonly Label iconText;
    /// <summary>True to write an "x" before the text.</summary>
    public bool xMark = true;

    public UiIcon(string icon = "coin", float size = 84)
    {
        Layout = Layout.Row(size * .1f);
        iconImage = new Icon(icon, size);
        iconText = new Label { FontSize = size * .6f, Weight = 800 };
        Children = [iconImage, iconText];
    }

    /// <summary>Moves the icon across the screen.</summary>
    public ItemLerper3 iconMover => field ??= new ItemLerper3(this);

    public bool visible => iconImage.Active;

    public void SetText(string text) => iconText.Text = xMark ? "x" + text : text;
    public void SetImage(string icon) => iconImage.IconName = icon;
    public void SetAvatar(int avatarId) => SetImage(GameConstants.GetAvatarIcon(avatarId));

    public void SetIcon(Consumable consumable, int amount) =>
        SetIcon(GameConstants.GetIconFor(consumable, amount), amount);
    public void SetIcon(string icon, int amount) => SetIcon(icon, Numbers.Format(amount));

    /// <summary>Changes the icon and the text. Null leaves either as it is.</summary>
    public void SetIcon(string? icon, string? text)
    {
        if (icon != null) SetImage(icon);
        if (text != null) SetText(text);
    }

    /// <summary>
    /// Shows a reward. For a booster that is free for a limited time, shows the minutes instead of an amount.
    /// </summary>
    public void SetIcon(Reward reward)
    {
        (string icon, string text) = reward.GetIconAndText();
        SetImage(icon);
        if (reward.type == Consumable.TimeLimitedBooster) iconText.Text = text;
        else SetText(text);
    }

    /// <summary>Shows (true) or hides (false) the icon and the text.</summary>
    public void ToggleVisibility(bool image, bool text)
    {
        iconImage.Active = image;
        iconText.Active = text;
    }

    public void Blink() => iconImage.Flash();
}
