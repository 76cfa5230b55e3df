namespace Zimoweave;

/// <summary>Plays the game's effects and music. Remembers what the player has muted, even after a restart.</summary>
public sealed partial class AudioManager : PersistentSingleton<AudioManager>
{
    private const string MUSIC_MUTE_KEY = "MusicMute", MUSIC_VOL_KEY = "MusicVolume";
    private const string SFX_MUTE_KEY = "SfxMute", SFX_VOL_KEY = "SoundVolume";

    private readonly Dictionary<AudioType, SoundsData?> soundsCache = [];
    private readonly Dictionary<string, Voice> effects = [];

    private static Sound Sound => App.Current.Sound;

    public bool isMusicMuted => Preferences.Current.GetInt(MUSIC_MUTE_KEY) == 1;
    public bool isSfxMuted => Preferences.Current.GetInt(SFX_MUTE_KEY) == 1;

    protected override void OnInstanceSet()
    {
        Sound.Music.IsMuted = isMusicMuted;
        Sound.Effects.IsMuted = isSfxMuted;
        Sound.Music.Decibels = ReadVolume(MUSIC_VOL_KEY);
        Sound.Effects.Decibels = ReadVolume(SFX_VOL_KEY);
        Listen(SceneBase.onSceneChange, OnSceneChanged);
        Listen(GameManager.OnEnterLevelAnimationFinished, OnLevelStart);
        Start(PrepareEffects());
    }

    /// <summary>Returns a stored volume in decibels. 0 is the full volume, and the default.</summary>
    private static float ReadVolume(string key)
    {
        if (!Preferences.Current.Has(key)) Preferences.Current.Set(key, 0.0);
        return (float)Preferences.Current.GetFloat(key);
    }

    /// <summary>Decodes all effects, one after the other, while the player looks at the first scene.</summary>
    private Steps PrepareEffects()
    {
        yield return Wait.RealSeconds(1);
        foreach (var type in Enum.GetValues<AudioType>())
        {
            if (type < SoundsData.FirstEffect || LoadSound(type) is not { } sound) continue;
            foreach (string clip in sound.clips.DefaultIfEmpty(sound.clip)) Sound.Prepare(clip);
            yield return null;
        }
    }

    public void SetMusicMute(bool muteState, bool saveSettings) =>
        Mute(Sound.Music, muteState, saveSettings ? MUSIC_MUTE_KEY : null);
    public void SetSFXMute(bool muteState, bool saveSettings) =>
        Mute(Sound.Effects, muteState, saveSettings ? SFX_MUTE_KEY : null);

    private static void Mute(SoundGroup group, bool mute, string? key)
    {
        group.IsMuted = mute;
        if (key == null) return;
        Preferences.Current.Set(key, mute ? 1 : 0);
        Preferences.Current.CommitSoon();
    }

    /// <summary>Returns the settings of a sound. The app has one copy of them: changes last until it ends.</summary>
    public SoundsData? LoadSound(AudioType type)
    {
        if (soundsCache.TryGetValue(type, out var cached)) return cached;
        var sound = SoundsData.Read(type);
        soundsCache[type] = sound;
        return sound;
    }

    public void PlaySound(AudioType type, float fadeTime = 0, float delay = 0) =>
        PlaySoundWithIndex(type, -1, fadeTime, delay);

    /// <summary>Plays one of the variants of a sound; the first is 0. Beyond the last one, nothing is heard.</summary>
    public void PlaySoundWithIndex(AudioType type, int audioClipIndex, float fadeTime = 0, float delay = 0)
    {
        if (!isSfxMuted) PlaySoundWithData(LoadSound(type), audioClipIndex, fadeTime, delay);
    }

    /// <summary>Plays a sound with these settings. With an index below 0, plays its main file.</summary>
    public void PlaySoundWithData(SoundsData? sound, int audioClipIndex = -1, float fadeTime = 0, float delay = 0)
    {
        if (isSfxMuted || sound == null || audioClipIndex >= sound.clips.Length) return;
        string clip = audioClipIndex < 0 ? sound.clip : sound.clips[audioClipIndex];
        if (delay <= 0) PlayEffect(sound, clip, fadeTime);
        else Start(Later());

        Steps Later()
        {
            yield return Wait.Seconds(delay);
            PlayEffect(sound, clip, fadeTime);
        }
    }

    // The same clip never overlaps itself: if it starts again, the old one is stopped.
    private void PlayEffect(SoundsData sound, string clip, float fadeTime)
    {
        effects.GetValueOrDefault(clip)?.Stop();
        float volume = sound.DesiredVolume * sound.GetRepeatVolume(App.Current.RealTime);
        if (Sound.Play(clip, Sound.Effects, fadeTime > 0 ? 0 : volume, sound.loop) is not { } voice) return;
        effects[clip] = voice;
        if (fadeTime > 0) Fade(voice, volume, fadeTime);
        LowerMusic(voice.Length);
    }

    private Tween Fade(Voice voice, float target, float seconds)
    {
        float from = voice.Volume;
        return Tween(seconds, t => voice.Volume = from + (target - from) * t, Ease.Linear);
    }
}
