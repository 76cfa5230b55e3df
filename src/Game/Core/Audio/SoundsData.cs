namespace Zimoweave;

/// <summary>How one type of sound is played.</summary>
public sealed class SoundsData
{
    public AudioType audioType;
    /// <summary>The file that is played when no index is given.</summary>
    public string clip = "";
    /// <summary>The files by index; none when there is only one.</summary>
    public string[] clips = [];
    public float volume = 1;
    /// <summary>Width of the random spread, so that repeats don't sound like a machine.</summary>
    public float volumeVariance = 0.1f;
    public bool loop;

    /// <summary>None for an unknown type. What has no file is an error of the assets.</summary>
    public static SoundsData? Read(AudioType type)
    {
        if (type == AudioType.None || !Enum.IsDefined(type)) return null;
        var sound = App.Current.Sound;
        string[] clips = [.. Enumerable.Range(1, 99).Select(i => $"{type}-{i}").TakeWhile(sound.Has)];
        bool isMusic = type < AudioType.GAMEPLAY_TileFilledCorrect;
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
    /// Notes of a scale that follow one another quickly are softer: together they would be three times as loud as one.
    /// </summary>
    internal float Ease(double now)
    {
        const double calm = .15, softest = .4;
        double since = now - played;
        played = now;
        return clips.Length < 2 ? 1 : (float)Math.Clamp(Math.Sqrt(since / calm), softest, 1);
    }
    private double played = -1;
}
