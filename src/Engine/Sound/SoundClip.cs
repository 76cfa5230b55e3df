using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>
/// A sound file. It is decoded on another thread, and can be played as soon as its first samples are ready.
/// </summary>
internal sealed class SoundClip(string name, string path)
{
    private short[] samples = [];
    private volatile int ready;
    private Task? decoding;

    public string Name => name;
    /// <summary>The length in frames; a frame is one sample for the left and one for the right.</summary>
    public readonly int Frames = CountFrames(path);
    public float Seconds => Frames / (float)Sound.Rate;
    /// <summary>The number of frames that are decoded and can be played.</summary>
    public int Ready => ready;
    public (float Left, float Right) this[int frame] => (samples[2 * frame] / 32768f, samples[2 * frame + 1] / 32768f);

    public Task Decode() => decoding ??= Task.Run(() =>
    {
        samples = new short[Frames * 2];
        Log.Guard(Read, name);
        ready = Frames;                                       // the rest of a broken file is silent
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

    /// <summary>Reads the length from the last page of the file, without decoding it.</summary>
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
