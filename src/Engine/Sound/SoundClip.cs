using System.Buffers.Binary;
using NVorbis;

namespace Engine;

/// <summary>
/// A sound file. It is decoded on another thread, and can be played as soon as its first second is ready. With less, a
/// busy computer would interrupt music that has just begun.
/// </summary>
internal sealed class SoundClip(string name, string path)
{
    private const int MinSamples = 2 * Sound.Rate;
    private short[] samples = [];
    private volatile int decodedFrames;
    private Task? decoding;

    public string Name => name;
    /// <summary>The length in frames; a frame is one sample for the left and one for the right.</summary>
    public readonly int FrameCount = CountFrames(path);
    public float Seconds => FrameCount / (float)Sound.Rate;
    /// <summary>The number of frames that are decoded and can be played.</summary>
    public int DecodedFrames => decodedFrames;
    public (float Left, float Right) this[int frame] => (samples[2 * frame] / 32768f, samples[2 * frame + 1] / 32768f);

    public Task Decode() => decoding ??= Task.Run(() =>
    {
        samples = new short[FrameCount * 2];
        Log.Guard(Read, name);
        decodedFrames = FrameCount;  // the rest of a broken file is silent
    });

    private void Read()
    {
        using var file = new VorbisReader(path);
        if ((file.SampleRate, file.Channels) != (Sound.Rate, 2))
            throw new NotSupportedException($"{path} isn't stereo at 44100 Hz");
        var buffer = new float[8192];
        int position = 0;
        while (position < samples.Length)
        {
            int count = Math.Min(file.ReadSamples(buffer), samples.Length - position);
            if (count == 0) return;
            for (int i = 0; i < count; i++) samples[position + i] = (short)(Math.Clamp(buffer[i], -1, 1) * 32767);
            position += count;
            if (position >= MinSamples) decodedFrames = position / 2;
        }
    }

    /// <summary>Reads the length from the last page of the file, without decoding it.</summary>
    private static int CountFrames(string path)
    {
        const int maxPageSize = 65536, lengthOffset = 6;
        using var file = File.OpenRead(path);
        file.Seek(-Math.Min(file.Length, maxPageSize), SeekOrigin.End);
        var end = new byte[maxPageSize];
        int byteCount = file.ReadAtLeast(end, end.Length, throwOnEndOfStream: false);
        int pageStart = end.AsSpan(0, byteCount).LastIndexOf("OggS"u8);
        return pageStart < 0 ? 0 : (int)BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(pageStart + lengthOffset));
    }
}
