namespace Zimoweave;

/// <summary>The music: one piece at a time, chosen by the scene, and a little softer while an effect sounds.</summary>
public sealed partial class AudioManager
{
    /// <summary>By how many percent an effect turns the music down.</summary>
    internal float musicVolumeDownPercentageOnSoundPlay = 7;
    private const float FadeOutSeconds = 0.5f;

    private Voice? music;
    private Tween? fadeTween, loweringTween;
    private bool musicStopped, musicVolumeDecreased;
    /// <summary>The volume of the music before it was turned down, in decibels.</summary>
    private float originalMusicVolume;
    /// <summary>When the longest effect ends, in seconds since the start.</summary>
    private double decreasedSoundEndTime;

    /// <summary>
    /// True if this piece is playing and hasn't been stopped. Also true if the player has muted the music.
    /// </summary>
    public bool MusicClipIsPlaying(string clipName) =>
        music is { Ended: false, Volume: > 0 } && !musicStopped && music.Name == clipName;

    /// <summary>Replaces the current piece by another one. If it is the same, it just goes on.</summary>
    public void PlayMusic(AudioType type, float fadeTime = 0, float delay = 0)
    {
        if (LoadSound(type) is { } sound) Start(Change());

        Steps Change()
        {
            if (delay > 0) yield return Wait.Seconds(delay);
            if (MusicClipIsPlaying(sound.clip)) yield break;
            fadeTween?.End();
            var previousMusic = music;
            float volume = sound.DesiredVolume;
            music = Sound.Play(sound.clip, Sound.Music, fadeTime > 0 ? 0 : volume, sound.loop);
            musicStopped = false;
            if (music != null && fadeTime > 0) fadeTween = Fade(music, volume, fadeTime);
            if (previousMusic == null) yield break;
            yield return Fade(previousMusic, 0, FadeOutSeconds);
            previousMusic.Stop();
        }
    }

    /// <summary>Fades the music out. It goes on silently.</summary>
    public void StopMusic(float fadeOutTime = 0, float delay = 0)
    {
        Start(Silence());

        Steps Silence()
        {
            if (delay > 0) yield return Wait.Seconds(delay);
            if (music == null) yield break;
            musicStopped = true;
            fadeTween?.End();
            fadeTween = Fade(music, 0, fadeOutTime);
        }
    }

    internal bool IsMusicPaused => music is { IsPaused: true };
    /// <summary>Pauses the music, or lets it go on.</summary>
    public void PuseMusic(bool pause)
    {
        if (music != null) music.IsPaused = pause;
    }

    /// <summary>Turns the music down at once, and slowly up again until the longest effect has ended.</summary>
    private void LowerMusic(float seconds)
    {
        double end = App.Current.RealTime + seconds;
        if (isMusicMuted || end <= decreasedSoundEndTime) return;
        decreasedSoundEndTime = end;
        loweringTween?.End();
        float from = Sound.Music.Decibels;
        if (!musicVolumeDecreased)
        {
            musicVolumeDecreased = true;
            originalMusicVolume = from;
            from += (SoundGroup.Silence - from) * musicVolumeDownPercentageOnSoundPlay / 100;
        }
        loweringTween = Tween(seconds, t =>
        {
            Sound.Music.Decibels = from + (originalMusicVolume - from) * t;
            if (t >= 1) musicVolumeDecreased = false;
        }, Ease.Linear);
    }

    private void OnSceneChanged(Scenes scene)
    {
        if (scene == Scenes.LevelSelect) PlayMusic(AudioType.MUSIC_Map);
        if (scene == Scenes.GameSceneZimodoku) PlayMusic(AudioType.MUSIC_Zimodoku);
        if (scene == Scenes.GameScene) PlayLevelMusic();
    }

    private void OnLevelStart()
    {
        if (!Game.IsZimodokuMode) PlayLevelMusic();
    }

    /// <summary>
    /// If there are several pieces for a kind of level, the next one comes after each win. The level's number would not
    /// do: it stays the same in the raffle.
    /// </summary>
    private void PlayLevelMusic()
    {
        var type = Game.Mode.Music;
        if (LoadSound(type) is { clips: { Length: > 0 } pieces } sound)
            sound.clip = pieces[(Player.Stats.LifetimeStats?.levelsPassed ?? 0) % pieces.Length];
        PlayMusic(type);
    }
}
