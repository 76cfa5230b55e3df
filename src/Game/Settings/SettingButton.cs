using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>A button that leads from the settings to something else. Two of them stand in a row.</summary>
public sealed class SettingButton : ZimoButton
{
    public SettingButton(string icon, string key, Action onTap)
    {
        Width = Length.Fill;
        Height = 132;
        Radius = 44;
        Fill = Palette.Mist;
        Padding = new(22, 0, 14, 0);
        Layout = Layout.Row(16);
        Children =
        [
            new Icon(icon, 74),
            new Label(Text.Misc(key)) { Width = Length.Fill, FontSize = 42, MaxLines = 2, Align = TextAlignment.Left },
        ];
        SetOnClickEvent(onTap);
    }
}
