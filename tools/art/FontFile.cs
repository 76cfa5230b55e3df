using System.Buffers.Binary;
using System.Text;

namespace Zimoweave.Art;

/// <summary>Reads and writes the tables of a TrueType font file, by their names.</summary>
internal sealed class FontFile
{
    private readonly SortedDictionary<string, byte[]> tables = new(StringComparer.Ordinal);

    public byte[] this[string table] { get => tables[table]; set => tables[table] = value; }
    public void Remove(string table) => tables.Remove(table);

    public FontFile(string path)
    {
        byte[] all = File.ReadAllBytes(path);
        for (int i = 0, n = Get16(all, 4); i < n; i++)
        {
            var entry = all.AsSpan(12 + 16 * i);
            int at = (int)BinaryPrimitives.ReadUInt32BigEndian(entry[8..]);
            int length = (int)BinaryPrimitives.ReadUInt32BigEndian(entry[12..]);
            tables[Encoding.ASCII.GetString(entry[..4])] = all[at..(at + length)];
        }
    }

    public void Save(string path)
    {
        int count = tables.Count, power = (int)Math.Log2(count), at = 12 + 16 * count;
        byte[] all = new byte[at + tables.Values.Sum(table => PadLength(table.Length))];
        Put16(all, 0, 1);
        Put16(all, 4, count);
        Put16(all, 6, 16 << power);
        Put16(all, 8, power);
        Put16(all, 10, 16 * count - (16 << power));
        var entry = all.AsSpan(12);
        foreach (var (name, data) in tables)
        {
            data.CopyTo(all, at);
            Encoding.ASCII.GetBytes(name, entry);
            BinaryPrimitives.WriteUInt32BigEndian(entry[4..], Checksum(all.AsSpan(at, PadLength(data.Length))));
            BinaryPrimitives.WriteUInt32BigEndian(entry[8..], (uint)at);
            BinaryPrimitives.WriteUInt32BigEndian(entry[12..], (uint)data.Length);
            entry = entry[16..];
            at += PadLength(data.Length);
        }
        File.WriteAllBytes(path, all);
    }

    private static uint Checksum(ReadOnlySpan<byte> words)
    {
        uint sum = 0;
        for (; words.Length > 0; words = words[4..]) sum += BinaryPrimitives.ReadUInt32BigEndian(words);
        return sum;
    }

    private static int PadLength(int length) => (length + 3) / 4 * 4;

    public static int Get16(byte[] data, int at) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at));
    public static void Put16(byte[] data, int at, int value) =>
        BinaryPrimitives.WriteUInt16BigEndian(data.AsSpan(at), (ushort)value);
}
