using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>A sound file, decoded on another thread. It may be played from the first samples on.</summary>
internal sealed class SoundClip(string name, string path)
{
    private short[] samples = [];
    private volatile int ready;
    private Task? decoding;

    public string Name => name;
    /// <summary>Pairs of samples, left and right.</summary>
    public readonly int Frames = CountFrames(path);
    public float Seconds => Frames / (float)Sound.Rate;
    /// <summary>So many of them can be heard.</summary>
    public int Ready => ready;
    public (float Left, float Right) this[int frame] => (samples[2 * frame] / 32768f, samples[2 * frame + 1] / 32768f);

    public Task Decode() => decoding ??= Task.Run(() =>
    {
        samples = new short[Frames * 2];
        Log.Guard(Read, name);
        ready = Frames;                                       // a broken file is silent from there on
    });

    private void Read()
    {
        using var file = new VorbisReader(path);
        if ((file.SampleRate, file.Channels) != (Sound.Rate, 2))
            throw new NotSupportedException($"{path} isn't stereo at 44100 Hz");
        var part = new float[8192];
        for (int at = 0; at < samples.Length;)
        {
            int count = Math.Min(file.ReadSamples(part), samples.Length - at);
            if (count == 0) return;
            for (int i = 0; i < count; i++) samples[at + i] = (short)(Math.Clamp(part[i], -1, 1) * 32767);
            at += count;
            ready = at / 2;
        }
    }

    /// <summary>The last page of the file tells the length: no need to decode it.</summary>
    private static int CountFrames(string path)
    {
        using var file = File.OpenRead(path);
        file.Seek(-Math.Min(file.Length, 65536), SeekOrigin.End);
        var end = new byte[65536];
        int read = file.ReadAtLeast(end, end.Length, throwOnEndOfStream: false);
        int page = end.AsSpan(0, read).LastIndexOf("OggS"u8);
        return page < 0 ? 0 : (int)BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(page + 6));
    }
}
