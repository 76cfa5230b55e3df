/*
 * Keeps the tables of a font in memory as byte arrays, keyed by their four-letter tags. The
 * constructor cuts them out of a file; callers then replace, remove or edit them, and saving lays
 * out a new file with fresh offsets and checksums. Numbers are big-endian throughout.
 */
using System.Buffers.Binary;
using System.Text;

namespace Zimoweave.Art;

/// <summary>Reads and writes the tables of a TrueType font file, by their names.</summary>
internal sealed class FontFile
{
    /// <summary>
    /// Ordinal order matters: saving writes the directory in this order, and the format wants it
    /// sorted by tag.
    /// </summary>
    private readonly SortedDictionary<string, byte[]> tables = new(StringComparer.Ordinal);

    /// <summary>
    /// Hands out the stored array itself, so edits made in it with Put16 are saved too. Reading an
    /// absent table throws.
    /// </summary>
    public byte[] this[string table] { get => tables[table]; set => tables[table] = value; }
    public void Remove(string table) => tables.Remove(table);

    public FontFile(string path)
    {
        byte[] file = File.ReadAllBytes(path);
        for (int i = 0, n = Get16(file, 4); i < n; i++)
        {
            // An entry has 16 bytes: tag, checksum, offset, length. The old checksum is skipped,
            // as saving computes its own.
            var entry = file.AsSpan(12 + 16 * i);
            int offset = (int)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]);
            int length = (int)BinaryPrimitives.ReadUInt32BigEndian(entry[12..]);
            tables[Encoding.ASCII.GetString(entry[..4])] = file[offset..(offset + length)];
        }
    }

    public void Save(string path)
    {
        int count = tables.Count, log2Count = (int)Math.Log2(count), offset = 12 + 16 * count;
        byte[] file = new byte[offset + tables.Values.Sum(table => PadLength(table.Length))];
        Put16(file, 0, 1);
        Put16(file, 4, count);
        // These three fields serve binary search. For 10 tables they are 128, 3 and 32.
        Put16(file, 6, 16 << log2Count);
        Put16(file, 8, log2Count);
        Put16(file, 10, 16 * count - (16 << log2Count));
        var entry = file.AsSpan(12);
        foreach (var (name, data) in tables)
        {
            data.CopyTo(file, offset);
            Encoding.ASCII.GetBytes(name, entry);
            // The checksum includes the zero padding, while the length written below leaves it
            // out.
            BinaryPrimitives.WriteUInt32BigEndian(entry[4..], Checksum(file.AsSpan(offset, PadLength(data.Length))));
            BinaryPrimitives.WriteUInt32BigEndian(entry[8..], (uint)offset);
            BinaryPrimitives.WriteUInt32BigEndian(entry[12..], (uint)data.Length);
            entry = entry[16..];
            offset += PadLength(data.Length);
        }
        File.WriteAllBytes(path, file);
    }

    private static uint Checksum(ReadOnlySpan<byte> words)
    {
        uint sum = 0;
        // Needs a length divisible by four, or the last read throws.
        for (; words.Length > 0; words = words[4..]) sum += BinaryPrimitives.ReadUInt32BigEndian(words);
        return sum;
    }

    /// <summary>
    /// Rounds up to a multiple of four: 5 gives 8, and 8 stays 8.
    /// </summary>
    private static int PadLength(int length) => (length + 3) / 4 * 4;

    public static int Get16(byte[] data, int offset) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(offset));
    public static void Put16(byte[] data, int offset, int value) =>
        BinaryPrimitives.WriteUInt16BigEndian(data.AsSpan(offset), (ushort)value);
}
