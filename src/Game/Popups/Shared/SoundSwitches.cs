/*
 * Builds two switches that read the mute flags once, on creation, and pass each change to
 * AudioManager.
 */
namespace Zimoweave;

/// <summary>Music and sounds, on and off.</summary>
public sealed class SoundSwitches : Node
{
    public SoundSwitches()
    {
        var audio = AudioManager.Instance;
        Layout = Layout.Row(28);
        // The switches mean "on" but AudioManager stores "muted", hence the negations.
        Children =
        [
            new Icon("musical-notes", 76), new ZimoToggle(!audio.isMusicMuted, on => audio.SetMusicMute(!on, true)),
            new Node { Width = 20 },
            new Icon("speaker-high-volume", 76), new ZimoToggle(!audio.isSfxMuted, on => audio.SetSFXMute(!on, true)),
        ];
    }
}
