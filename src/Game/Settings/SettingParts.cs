using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>One setting, with its name and its switch.</summary>
public sealed class SettingRow : Box
{
    public readonly ZimoToggle Toggle;

    public SettingRow(string icon, string key, bool isOn, Action<bool> onChanged)
    {
        Width = Length.Fill;
        Height = 124;
        Radius = 38;
        Fill = Palette.Paper;
        Padding = new(28, 0, 26, 0);
        Layout = Layout.Row(26);
        Children =
        [
            new Icon(icon, 76),
            new Label(Text.Misc(key)) { Width = Length.Fill, FontSize = 50, Align = TextAlignment.Left },
            Toggle = new ZimoToggle(isOn, onChanged),
        ];
    }

    private static AudioManager Audio => AudioManager.Instance;
    public static SettingRow Music() =>
        new("musical-notes", "music", !Audio.isMusicMuted, isOn => Audio.SetMusicMute(!isOn, true));
    public static SettingRow Sounds() =>
        new("speaker-high-volume", "sound", !Audio.isSfxMuted, isOn => Audio.SetSFXMute(!isOn, true));
}

/// <summary>The tab of a page in a popup. The chosen tab lies on top.</summary>
public sealed class Tab : ZimoButton
{
    private readonly Label label;
    public readonly Icon Icon;

    public Tab(string icon, string text, Action onTap)
    {
        Width = Length.Fill;
        Height = Length.Fill;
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
            if (value && !field && IsVisible) SpeechBubbleManager.DismissTips();   // the tips belong to the page before
            field = value;
            Touchable = !value;
            Fill = value ? Palette.Paper : null;
            Shadow = value ? 8 : 0;
            label.Color = value ? Palette.Ink : Palette.Soft;
        }
    }
}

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

/// <summary>A small text that opens a page in the browser.</summary>
public sealed class LinkButton : ZimoButton
{
    public LinkButton(string key, Action onTap)
    {
        Height = 70;
        Padding = (12, 0);
        Add(new Label(Text.Misc(key)) { FontSize = 36, Color = Palette.Soft });
        SetOnClickEvent(onTap);
    }
}
