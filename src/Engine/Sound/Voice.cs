namespace Engine;

/// <summary>
/// A clip that is being played. Changes of the volume, pauses and the end take 5 ms, so that nothing clicks. So does
/// the start of a loop, because loops begin in the middle of their own last notes.
/// </summary>
public sealed class Voice
{
    private const float Step = 1 / (.005f * Sound.Rate);

    private readonly SoundClip clip;
    private readonly SoundGroup group;
    private readonly bool loop;
    private volatile bool stopped, ended;
    private int position;
    private float? level;

    internal Voice(SoundClip clip, SoundGroup group, bool loop)
    {
        this.clip = clip;
        this.group = group;
        this.loop = loop;
    }

    public string Name => clip.Name;
    /// <summary>The length of the clip, in seconds.</summary>
    public float Length => clip.Seconds;
    public float Volume { get; set; } = 1;
    public bool Paused { get; set; }
    public bool Ended => ended || stopped;

    public void Stop() => stopped = true;

    internal bool IsOver => ended;

    internal void Mix(Span<float> into)
    {
        clip.Decode();
        float target = stopped || Paused ? 0 : Volume * group.Level;
        float now = level ?? (loop ? 0 : target);
        for (int i = 0; i < into.Length; i += 2)
        {
            now += Math.Clamp(target - now, -Step, Step);
            if (now == 0 && (stopped || Paused)) break;
            if (position >= clip.Frames && loop) position = 0;
            if (position >= clip.Ready) break;                      // the end, or not decoded yet
            var (left, right) = clip[position++];
            into[i] += left * now;
            into[i + 1] += right * now;
        }
        level = now;
        ended = stopped && now == 0 || position >= clip.Frames && !loop;
    }

    internal void Skip(int frames)
    {
        if (!Paused) position += frames;
        if (loop) position %= clip.Frames;
        ended = stopped || position >= clip.Frames;
    }
}
