namespace Zimoweave;

/// <summary>The settings with which a sound is played.</summary>
public sealed class SoundsData
{
    /// <summary>All types before this one are music.</summary>
    internal const AudioType FirstEffect = AudioType.GAMEPLAY_TileFilledCorrect;

    public AudioType audioType;
    /// <summary>The file that is played when no index is given.</summary>
    public string clip = "";
    /// <summary>The files of all variants, by index. Empty if there is only one file.</summary>
    public string[] clips = [];
    public float volume = 1;
    /// <summary>
    /// The range within which the volume varies at random, so that repeated sounds don't seem mechanical. With 0.1, a
    /// sound is up to 5 percent softer or louder.
    /// </summary>
    public float volumeVariance = 0.1f;
    public bool loop;

    private double lastPlayed = -1;

    /// <summary>
    /// Returns the settings of a sound, or null for an unknown one. If its file is missing, that is a mistake in the
    /// assets.
    /// </summary>
    public static SoundsData? Read(AudioType type)
    {
        if (type == AudioType.None || !Enum.IsDefined(type)) return null;
        var sound = App.Current.Sound;
        string[] clips = [.. Enumerable.Range(1, 99).Select(i => $"{type}-{i}").TakeWhile(sound.Has)];
        bool isMusic = type < FirstEffect;
        return new SoundsData
        {
            audioType = type,
            clip = clips.Length > 0 ? clips[0] : type.ToString(),
            clips = clips,
            volumeVariance = isMusic ? 0 : 0.1f,
            loop = isMusic,
        };
    }

    public float DesiredVolume => volume * (1 + volumeVariance * (App.Current.Random.NextSingle() - 0.5f));

    /// <summary>
    /// Returns the volume, from 0 to 1, for a sound that is played now. The notes of a scale are softer when they
    /// follow one another quickly, because together they would be three times as loud as a single one.
    /// </summary>
    internal float GetRepeatVolume(double now)
    {
        const double fullVolumePause = .15, minVolume = .4;
        double secondsSinceLast = now - lastPlayed;
        lastPlayed = now;
        if (clips.Length < 2) return 1;
        return (float)Math.Clamp(Math.Sqrt(secondsSinceLast / fullVolumePause), minVolume, 1);
    }
}
