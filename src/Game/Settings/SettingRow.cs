/*
 * Lays out icon, name and switch in one row and gives the caller's callback to the switch; the row
 * itself stores no setting.
 */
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

    /// <summary>
    /// The audio manager stores whether music is muted, the opposite of what the switch shows, so
    /// the value is negated both ways: switching on calls SetMusicMute with false.
    /// </summary>
    public static SettingRow MakeMusicRow() =>
        new("musical-notes", "music", !Audio.isMusicMuted, isOn => Audio.SetMusicMute(!isOn, true));
    public static SettingRow MakeSoundRow() =>
        new("speaker-high-volume", "sound", !Audio.isSfxMuted, isOn => Audio.SetSFXMute(!isOn, true));
}
