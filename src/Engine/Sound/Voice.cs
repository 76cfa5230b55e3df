namespace Engine;

/// <summary>
/// A clip that is being played. Changes of the volume, pauses and the end take 5 ms, so that nothing clicks. So does
/// the start of a loop, because loops begin in the middle of their own last notes.
/// </summary>
public sealed class Voice
{
    /// <summary>How much the volume may change with each audio frame: from silent to full in 5 ms.</summary>
    private const float MaxVolumeStep = 1 / (.005f * Sound.Rate);

    private readonly SoundClip clip;
    private readonly SoundGroup group;
    private readonly bool loop;
    private volatile bool isStopped, isOver;
    /// <summary>The next frame of the clip: one sample for the left and one for the right.</summary>
    private int position;
    /// <summary>Null until the voice is first heard.</summary>
    private float? currentVolume;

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
    public bool IsPaused { get; set; }
    public bool Ended => isOver || isStopped;

    public void Stop() => isStopped = true;

    /// <summary>True if nothing more will be heard. Ended is already true while a stopped sound fades out.</summary>
    internal bool IsOver => isOver;

    /// <summary>Adds the next samples, left and right in turn. Called on the thread of the sound device.</summary>
    internal void Mix(Span<float> samples)
    {
        clip.Decode();
        float targetVolume = isStopped || IsPaused ? 0 : Volume * group.Level;
        float volume = currentVolume ?? (loop ? 0 : targetVolume);
        for (int i = 0; i < samples.Length; i += 2)
        {
            volume += Math.Clamp(targetVolume - volume, -MaxVolumeStep, MaxVolumeStep);
            if (volume == 0 && (isStopped || IsPaused)) break;
            if (position >= clip.FrameCount && loop) position = 0;
            if (position >= clip.DecodedFrames) break;  // the end, or not decoded yet
            var (left, right) = clip[position];
            position++;
            samples[i] += left * volume;
            samples[i + 1] += right * volume;
        }
        currentVolume = volume;
        isOver = isStopped && volume == 0 || position >= clip.FrameCount && !loop;
    }

    /// <summary>Moves on by so many frames of the clip, without a sound device.</summary>
    internal void Skip(int frames)
    {
        if (!IsPaused) position += frames;
        if (loop) position %= clip.FrameCount;
        isOver = isStopped || position >= clip.FrameCount;
    }
}
