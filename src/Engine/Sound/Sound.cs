namespace Engine;

/// <summary>
/// Everything one hears: clips of assets/sounds, mixed on the device's own thread. Without a device they run on in
/// silence, with the frames.
/// </summary>
public sealed class Sound : Owner
{
    public const int Rate = 44100;
    private const float LongestKept = 20;
    private const int LongestList = 1000;
    /// <summary>Samples in which too loud a sum is turned down, 1.5 ms: at once would click.</summary>
    private const int Sudden = 128;
    /// <summary>How much comes or goes with a sample where the window comes or goes: all of it in 0.3 s.</summary>
    private const float Approach = 1 / (.3f * Rate);

    private readonly Assets assets;
    private readonly List<Voice> voices = [];
    private readonly Dictionary<string, WeakReference<SoundClip>> clips = [];
    private readonly List<SoundClip> kept = [];
    private float limit = 1, nearness = 1;

    public readonly SoundGroup Music = new(), Effects = new();

    /// <summary>A device takes the sound; else the frames move it on.</summary>
    internal volatile bool HasDevice;
    /// <summary>The window was put away: nothing is heard, and all of it goes on meanwhile.</summary>
    public volatile bool IsAway;
    /// <summary>What was played without a device, the newest last.</summary>
    public List<string> Played { get; } = [];

    public Sound()
    {
        var app = App.Current;
        assets = app.Assets;
        Listen(app.FrameEnd, _ => { if (!HasDevice) Skip((int)(app.RealDelta * Rate)); });
    }

    /// <summary>Starts a clip; null when there is no such file.</summary>
    public Voice? Play(string name, SoundGroup group, float volume = 1, bool loop = false)
    {
        if (Load(name) is not { } clip) return null;
        if (!HasDevice)
        {
            if (Played.Count >= LongestList) Played.RemoveRange(0, LongestList / 2);
            Played.Add(name);
        }
        var voice = new Voice(clip, group, loop) { Volume = volume };
        lock (voices) voices.Add(voice);
        return voice;
    }

    public bool Has(string name) => assets.Has($"sounds/{name}.ogg");

    /// <summary>Decodes ahead, so that the first time sounds as prompt as the second.</summary>
    public void Prepare(string name)
    {
        if (HasDevice) Load(name)?.Decode();
    }

    // Short clips stay; a piece of music goes when nobody plays it any more.
    internal SoundClip? Load(string name)
    {
        if (clips.TryGetValue(name, out var known) && known.TryGetTarget(out var clip)) return clip;
        if (!Has(name) || (clip = new SoundClip(name, assets.PathOf($"sounds/{name}.ogg"))).Frames == 0)
        {
            Log.Warn($"There is no sound {name}");
            return null;
        }
        clips[name] = new WeakReference<SoundClip>(clip);
        if (clip.Seconds < LongestKept) kept.Add(clip);
        return clip;
    }

    /// <summary>The next samples, left and right in turn. Called on the device's thread.</summary>
    internal void Mix(Span<float> into)
    {
        into.Clear();
        lock (voices)
        {
            foreach (var voice in voices) voice.Mix(into);
            voices.RemoveAll(static v => v.Over);
        }
        Limit(into);
        if (IsAway || nearness < 1) ComeOrGo(into);
    }

    /// <summary>With the window: softly, and from where it would be by then.</summary>
    private void ComeOrGo(Span<float> into)
    {
        for (int i = 0; i < into.Length; i++)
        {
            if (i % 2 == 0) nearness = Math.Clamp(nearness + (IsAway ? -Approach : Approach), 0, 1);
            into[i] *= nearness;
        }
    }

    /// <summary>Many at once grow softer together instead of crackling, and come back slowly.</summary>
    private void Limit(Span<float> into)
    {
        float peak = 1, from = limit;
        foreach (float sample in into) peak = MathF.Max(peak, MathF.Abs(sample));
        limit = MathF.Min(limit + .02f, 1 / peak);
        if (from == 1 && limit == 1) return;
        int way = limit < from ? Math.Min(into.Length, Sudden) : into.Length;
        for (int i = 0; i < into.Length; i++)
            into[i] = Math.Clamp(into[i] * (i < way ? from + (limit - from) * i / way : limit), -1, 1);
    }

    private void Skip(int frames)
    {
        lock (voices)
        {
            foreach (var voice in voices) voice.Skip(frames);
            voices.RemoveAll(static v => v.Over);
        }
    }
}
