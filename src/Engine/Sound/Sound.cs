namespace Engine;

/// <summary>
/// Plays all sounds: clips from assets/sounds, mixed on the thread of the sound device. Without a device they go on
/// silently, with each frame of the game.
/// </summary>
public sealed class Sound : Owner
{
    /// <summary>
    /// Audio frames per second. An audio frame is one sample for the left and one for the right.
    /// </summary>
    public const int Rate = 44100;
    /// <summary>Clips that are shorter than this stay in memory.</summary>
    private const float MaxKeptSeconds = 20;
    private const int MaxPlayedNames = 1000;
    /// <summary>
    /// The number of samples, left and right together, over which the volume falls when the sum of all sounds is too
    /// loud: 64 audio frames, or 1.5 ms. A sudden change would click.
    /// </summary>
    private const int LimiterSamples = 128;
    /// <summary>
    /// How much the volume changes with each audio frame when the window is hidden or shown again: from silent to full
    /// in 0.3 s.
    /// </summary>
    private const float FadeStep = 1 / (.3f * Rate);

    private readonly Assets assets;
    private readonly List<Voice> voices = [];
    private readonly Dictionary<string, WeakReference<SoundClip>> clips = [];
    private readonly List<SoundClip> keptClips = [];
    /// <summary>The volume, from 0 to 1, to which loud sounds are turned down (see Limit).</summary>
    private float limit = 1;
    /// <summary>The volume, from 0 to 1, that fades out while the window is hidden.</summary>
    private float windowVolume = 1;

    public readonly SoundGroup Music = new(), Effects = new();

    /// <summary>True if a sound device takes the samples. If not, each frame of the game moves all sounds on.</summary>
    internal volatile bool HasDevice;
    /// <summary>True while the window is hidden: nothing is heard, but all sounds go on.</summary>
    public volatile bool IsWindowHidden;
    /// <summary>The names of the clips that were played without a device, newest last.</summary>
    public List<string> Played { get; } = [];

    public Sound()
    {
        var app = App.Current;
        assets = app.Assets;
        Listen(app.FrameEnd, seconds => { if (!HasDevice) Skip((int)(seconds * Rate)); });
    }

    /// <summary>Starts a clip. Returns null if there is no such file.</summary>
    public Voice? Play(string name, SoundGroup group, float volume = 1, bool loop = false)
    {
        if (Load(name) is not { } clip) return null;
        if (!HasDevice)
        {
            if (Played.Count >= MaxPlayedNames) Played.RemoveRange(0, MaxPlayedNames / 2);
            Played.Add(name);
        }
        var voice = new Voice(clip, group, loop) { Volume = volume };
        lock (voices) voices.Add(voice);
        return voice;
    }

    public bool Has(string name) => assets.Has($"sounds/{name}.ogg");

    /// <summary>Decodes a clip in advance, so that it starts without delay even the first time.</summary>
    public void Prepare(string name)
    {
        if (HasDevice) Load(name)?.Decode();
    }

    /// <summary>
    /// Returns a clip, or null if there is no such file. Short clips stay in memory; a piece of music is freed when
    /// nobody plays it any more.
    /// </summary>
    internal SoundClip? Load(string name)
    {
        if (clips.TryGetValue(name, out var known) && known.TryGetTarget(out var clip)) return clip;
        clip = Has(name) ? new SoundClip(name, assets.PathOf($"sounds/{name}.ogg")) : null;
        if (clip == null || clip.FrameCount == 0)
        {
            Log.Warn($"There is no sound {name}");
            return null;
        }
        clips[name] = new WeakReference<SoundClip>(clip);
        if (clip.Seconds < MaxKeptSeconds) keptClips.Add(clip);
        return clip;
    }

    /// <summary>Writes the next samples, left and right in turn. Called on the thread of the sound device.</summary>
    internal void Mix(Span<float> samples)
    {
        samples.Clear();
        lock (voices)
        {
            foreach (var voice in voices) voice.Mix(samples);
            voices.RemoveAll(static v => v.IsOver);
        }
        Limit(samples);
        if (IsWindowHidden || windowVolume < 1) FadeWithWindow(samples);
    }

    /// <summary>Fades the sound out when the window is hidden, and in when it is shown again.</summary>
    private void FadeWithWindow(Span<float> samples)
    {
        for (int i = 0; i < samples.Length; i++)
        {
            if (i % 2 == 0) windowVolume = Math.Clamp(windowVolume + (IsWindowHidden ? -FadeStep : FadeStep), 0, 1);
            samples[i] *= windowVolume;
        }
    }

    /// <summary>
    /// Turns everything down together when many sounds at once are too loud, because they would crackle, and slowly up
    /// again afterwards.
    /// </summary>
    private void Limit(Span<float> samples)
    {
        float oldLimit = limit, peak = 1;
        foreach (float sample in samples) peak = MathF.Max(peak, MathF.Abs(sample));
        limit = MathF.Min(limit + .02f, 1 / peak);
        if (oldLimit == 1 && limit == 1) return;
        int fadeLength = limit < oldLimit ? Math.Min(samples.Length, LimiterSamples) : samples.Length;
        for (int i = 0; i < samples.Length; i++)
        {
            float volume = i < fadeLength ? oldLimit + (limit - oldLimit) * i / fadeLength : limit;
            samples[i] = Math.Clamp(samples[i] * volume, -1, 1);
        }
    }

    /// <summary>Moves all sounds on without a sound device.</summary>
    private void Skip(int audioFrames)
    {
        lock (voices)
        {
            foreach (var voice in voices) voice.Skip(audioFrames);
            voices.RemoveAll(static v => v.IsOver);
        }
    }
}
