using NVorbis;
using OggVorbisEncoder;

namespace Sounds.Studio;

/// <summary>Saves and reads OGG Vorbis. The same sound always gives the same bytes.</summary>
public static class OggFile
{
    // The encoder drops its first 1,024 samples and blurs both ends of a sound. So it gets extra samples at both ends,
    // and the file says where the sound itself ends.
    private const int SkippedSamples = 1024, ExtraSamples = 4096;

    /// <summary>
    /// Saves a sound. The extra samples around a loop are taken from the loop itself; otherwise people would hear where
    /// it begins again.
    /// </summary>
    public static void Save(Sound sound, string path, float quality, bool loops)
    {
        var padded = new Sound(SkippedSamples + sound.Length + ExtraSamples);
        for (int i = 0; i < padded.Length; i++)
        {
            int position = i - SkippedSamples;
            if (!loops && (position < 0 || position >= sound.Length))
                continue;
            position = (position + sound.Length) % sound.Length;
            (padded.Left[i], padded.Right[i]) = (sound.Left[position], sound.Right[position]);
        }
        using var file = File.Create(path);
        Encode(padded, sound.Length, file, VorbisInfo.InitVariableBitRate(2, Sound.Rate, quality));
    }

    private static void Encode(Sound sound, int length, Stream file, VorbisInfo info)
    {
        var stream = new OggStream(serialNumber: 1);
        stream.PacketIn(HeaderPacketBuilder.BuildInfoPacket(info));
        stream.PacketIn(HeaderPacketBuilder.BuildCommentsPacket(new Comments()));
        stream.PacketIn(HeaderPacketBuilder.BuildBooksPacket(info));
        Write(stream, file, force: true);

        var state = ProcessingState.Create(info);
        state.WriteData(sound.Sides, sound.Length);
        for (bool isLast = false; !isLast && state.PacketOut(out var packet);)
        {
            isLast = packet.GranulePosition >= length;
            stream.PacketIn(isLast ? new OggPacket(packet.PacketData, true, length, packet.PacketNumber) : packet);
            Write(stream, file, force: isLast);
        }
    }

    private static void Write(OggStream stream, Stream file, bool force)
    {
        while (stream.PageOut(out var page, force))
        {
            file.Write(page.Header);
            file.Write(page.Body);
        }
    }

    public static Sound Read(string path)
    {
        using var reader = new VorbisReader(path);
        var samples = new float[reader.TotalSamples * 2];
        for (int position = 0, count; (count = reader.ReadSamples(samples.AsSpan(position))) > 0;)
            position += count;
        var sound = new Sound(samples.Length / 2);
        for (int i = 0; i < sound.Length; i++)
            (sound.Left[i], sound.Right[i]) = (samples[2 * i], samples[2 * i + 1]);
        return sound;
    }
}
