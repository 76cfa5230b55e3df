using System.Buffers.Binary;

namespace Zimoweave.Art;

/// <summary>
/// Merges the strokes of each letter of a font into one outline. The fonts come with strokes that overlap, and small
/// text would show a dark seam wherever they do.
/// </summary>
internal static class FontOutlines
{
    private readonly record struct Dot(int X, int Y, bool OnCurve);

    public static void Merge(string path)
    {
        var file = new FontFile(path);
        int units = FontFile.Get16(file["head"], 18), letters = FontFile.Get16(file["maxp"], 4);
        using var face = SKTypeface.FromFile(path);
        using var font = new SKFont(face, units)
        {
            Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true,
        };
        var shapes = new MemoryStream();
        byte[] places = new byte[4 * (letters + 1)];
        int mostDots = 0, mostLines = 0;
        for (int letter = 0; letter < letters; letter++)
        {
            BinaryPrimitives.WriteUInt32BigEndian(places.AsSpan(4 * letter), (uint)shapes.Length);
            var outline = OutlineOf(font, (ushort)letter);
            if (outline.Count == 0) continue;
            mostDots = Math.Max(mostDots, outline.Sum(l => l.Count));
            mostLines = Math.Max(mostLines, outline.Count);
            shapes.Write(ToBytes(outline));
        }
        BinaryPrimitives.WriteUInt32BigEndian(places.AsSpan(4 * letters), (uint)shapes.Length);
        file["glyf"] = shapes.ToArray();
        file["loca"] = places;
        FontFile.Put16(file["head"], 50, 1);
        FontFile.Put16(file["maxp"], 6, mostDots);
        FontFile.Put16(file["maxp"], 8, mostLines);
        foreach (string hints in (string[])["fpgm", "prep", "cvt ", "DSIG"]) file.Remove(hints);
        file.Save(path);
    }

    private static List<List<Dot>> OutlineOf(SKFont font, ushort letter)
    {
        using var path = font.GetGlyphPath(letter);
        if (path == null || path.IsEmpty) return [];
        using var merged = path.Simplify() ?? path;
        using var wound = merged.ToWinding() ?? merged;
        List<List<Dot>> lines = [];
        using var steps = wound.CreateRawIterator();
        var p = new SKPoint[4];
        for (SKPathVerb verb; (verb = steps.Next(p)) != SKPathVerb.Done;)
        {
            if (verb == SKPathVerb.Move) lines.Add([At(p[0], true)]);
            else if (verb == SKPathVerb.Line) Add(p[1], true);
            else if (verb is SKPathVerb.Quad or SKPathVerb.Conic)
            {
                Add(p[1], false);
                Add(p[2], true);
            }
            else if (verb == SKPathVerb.Cubic) throw new InvalidDataException("This font's curves have two handles.");
        }
        foreach (var line in lines)
            if (line.Count > 1 && line[0] == line[^1]) line.RemoveAt(line.Count - 1);
        lines.RemoveAll(line => line.Count < 3);
        return lines;

        static Dot At(SKPoint point, bool onCurve) =>
            new((int)MathF.Round(point.X), (int)MathF.Round(-point.Y), onCurve);
        void Add(SKPoint point, bool onCurve)
        {
            var dot = At(point, onCurve);
            if (lines[^1][^1] != dot) lines[^1].Add(dot);
        }
    }

    /// <summary>
    /// Returns a letter as the "glyf" table of a font stores it: the bounding box, the end of each line, and the steps
    /// from point to point.
    /// </summary>
    private static byte[] ToBytes(List<List<Dot>> outline)
    {
        Dot[] dots = [.. outline.SelectMany(line => line)];
        List<byte> to = [];
        Put(outline.Count);
        Put(dots.Min(d => d.X));
        Put(dots.Min(d => d.Y));
        Put(dots.Max(d => d.X));
        Put(dots.Max(d => d.Y));
        int end = -1;
        foreach (var line in outline) Put(end += line.Count);
        Put(0);
        foreach (var dot in dots) to.Add(dot.OnCurve ? (byte)1 : (byte)0);
        for (int i = 0; i < dots.Length; i++) Put(dots[i].X - (i == 0 ? 0 : dots[i - 1].X));
        for (int i = 0; i < dots.Length; i++) Put(dots[i].Y - (i == 0 ? 0 : dots[i - 1].Y));
        while (to.Count % 4 != 0) to.Add(0);
        return [.. to];

        void Put(int value)
        {
            to.Add((byte)(value >> 8));
            to.Add((byte)value);
        }
    }
}
