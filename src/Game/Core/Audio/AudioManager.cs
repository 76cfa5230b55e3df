namespace Zimoweave;

/// <summary>Plays the game's effects. What the player has muted stays silent over restarts.</summary>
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
        (Sound.Music.Muted, Sound.Effects.Muted) = (isMusicMuted, isSfxMuted);
        Sound.Music.Decibels = Volume(MUSIC_VOL_KEY);
        Sound.Effects.Decibels = Volume(SFX_VOL_KEY);
        Listen(SceneBase.onSceneChange, OnSceneChanged);
        Listen(GameManager.OnEnterLevelAnimationFinished, OnLevelStart);
        Start(PrepareEffects());
    }

    private static float Volume(string key)
    {
        if (!Preferences.Current.Has(key)) Preferences.Current.Set(key, 0.0);
        return (float)Preferences.Current.GetFloat(key);
    }

    /// <summary>Decodes the effects one after the other while the first scene is looked at.</summary>
    private Steps PrepareEffects()
    {
        yield return Wait.RealSeconds(1);
        foreach (var type in Enum.GetValues<AudioType>())
        {
            if (type < AudioType.GAMEPLAY_TileFilledCorrect || LoadSound(type) is not { } data) continue;
            foreach (string clip in data.clips.DefaultIfEmpty(data.clip)) Sound.Prepare(clip);
            yield return null;
        }
    }

    public void SetMusicMute(bool muteState, bool saveSettings) =>
        Mute(Sound.Music, muteState, saveSettings ? MUSIC_MUTE_KEY : null);
    public void SetSFXMute(bool muteState, bool saveSettings) =>
        Mute(Sound.Effects, muteState, saveSettings ? SFX_MUTE_KEY : null);

    private static void Mute(SoundGroup group, bool mute, string? key)
    {
        group.Muted = mute;
        if (key == null) return;
        Preferences.Current.Set(key, mute ? 1 : 0);
        Preferences.Current.CommitSoon();
    }

    /// <summary>The data of a type, one copy for the app: changes to it last until the end.</summary>
    public SoundsData? LoadSound(AudioType type) =>
        soundsCache.TryGetValue(type, out var known) ? known : soundsCache[type] = SoundsData.Read(type);

    public void PlaySound(AudioType type, float fadeTime = 0, float delay = 0) =>
        PlaySoundWithIndex(type, -1, fadeTime, delay);

    /// <summary>One of the clips of a type: the first is 0. Beyond the last there is silence.</summary>
    public void PlaySoundWithIndex(AudioType type, int audioClipIndex, float fadeTime = 0, float delay = 0)
    {
        if (!isSfxMuted) PlaySoundWithData(LoadSound(type), audioClipIndex, fadeTime, delay);
    }

    public void PlaySoundWithData(SoundsData? data, int audioClipIndex = -1, float fadeTime = 0, float delay = 0)
    {
        if (isSfxMuted || data == null || audioClipIndex >= data.clips.Length) return;
        string clip = audioClipIndex < 0 ? data.clip : data.clips[audioClipIndex];
        if (delay <= 0) PlayEffect(data, clip, fadeTime);
        else Start(Later());

        Steps Later()
        {
            yield return Wait.Seconds(delay);
            PlayEffect(data, clip, fadeTime);
        }
    }

    // The same clip never overlaps itself: the old one fades in no time while the new one begins.
    private void PlayEffect(SoundsData data, string clip, float fadeTime)
    {
        effects.GetValueOrDefault(clip)?.Stop();
        float volume = data.DesiredVolume * data.Ease(App.Current.RealTime);
        if (Sound.Play(clip, Sound.Effects, fadeTime > 0 ? 0 : volume, data.loop) is not { } voice) return;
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
