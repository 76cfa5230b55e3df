/*
 * Rewrites a font file in place so that each glyph is stored as one plain outline. Merge asks Skia
 * for the path of every glyph, ReadOutline unites its strokes and rounds it to integer points, and
 * ToBytes encodes these for the "glyf" table. Before saving, Merge must bring "loca", "head" and
 * "maxp" in line with the new data, because readers find and size the glyphs through them.
 */
using System.Buffers.Binary;

namespace Zimoweave.Art;

/// <summary>
/// Merges the strokes of each letter of a font into one outline. The fonts come with strokes that overlap, and small
/// text would show a dark seam wherever they do.
/// </summary>
internal static class FontOutlines
{
    private readonly record struct OutlinePoint(int X, int Y, bool IsOnCurve);

    public static void Merge(string path)
    {
        var file = new FontFile(path);
        int unitsPerEm = FontFile.Get16(file["head"], 18), glyphCount = FontFile.Get16(file["maxp"], 4);
        using var face = SKTypeface.FromFile(path);
        // At a size of one em, a path unit equals a font unit, so the unhinted coordinates can go
        // back into the font unscaled.
        using var font = new SKFont(face, unitsPerEm)
        {
            Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true,
        };
        var glyphData = new MemoryStream();
        byte[] glyphOffsets = new byte[4 * (glyphCount + 1)];
        int maxPoints = 0, maxContours = 0;
        for (int glyph = 0; glyph < glyphCount; glyph++)
        {
            // A glyph without an outline writes no bytes, so its offset equals the next one, which
            // marks it as empty. ToBytes pads to multiples of four, which keeps the offsets
            // aligned.
            BinaryPrimitives.WriteUInt32BigEndian(glyphOffsets.AsSpan(4 * glyph), (uint)glyphData.Length);
            var outline = ReadOutline(font, (ushort)glyph);
            if (outline.Count == 0) continue;
            maxPoints = Math.Max(maxPoints, outline.Sum(contour => contour.Count));
            maxContours = Math.Max(maxContours, outline.Count);
            glyphData.Write(ToBytes(outline));
        }
        BinaryPrimitives.WriteUInt32BigEndian(glyphOffsets.AsSpan(4 * glyphCount), (uint)glyphData.Length);
        file["glyf"] = glyphData.ToArray();
        file["loca"] = glyphOffsets;
        // Declares the four-byte offsets written above; with 0, readers would expect two-byte
        // entries in "loca".
        FontFile.Put16(file["head"], 50, 1);
        FontFile.Put16(file["maxp"], 6, maxPoints);
        FontFile.Put16(file["maxp"], 8, maxContours);
        // The new glyphs carry no instructions that would need the shared hinting tables, and a
        // signature no longer matches changed tables.
        foreach (string hints in (string[])["fpgm", "prep", "cvt ", "DSIG"]) file.Remove(hints);
        file.Save(path);
    }

    private static List<List<OutlinePoint>> ReadOutline(SKFont font, ushort glyph)
    {
        using var path = font.GetGlyphPath(glyph);
        if (path == null || path.IsEmpty) return [];
        using var merged = path.Simplify() ?? path;
        // Simplify yields an even-odd path, but TrueType fills by winding direction. Without this
        // step, the hole of an "o" could fill up.
        using var outline = merged.ToWinding() ?? merged;
        List<List<OutlinePoint>> contours = [];
        using var segments = outline.CreateRawIterator();
        var points = new SKPoint[4];
        for (SKPathVerb verb; (verb = segments.Next(points)) != SKPathVerb.Done;)
        {
            if (verb == SKPathVerb.Move) contours.Add([MakePoint(points[0], true)]);
            else if (verb == SKPathVerb.Line) Add(points[1], true);
            else if (verb is SKPathVerb.Quad or SKPathVerb.Conic)
            {
                Add(points[1], false);
                Add(points[2], true);
            }
            else if (verb == SKPathVerb.Cubic) throw new InvalidDataException("This font's curves have two handles.");
        }
        foreach (var contour in contours)
            if (contour.Count > 1 && contour[0] == contour[^1]) contour.RemoveAt(contour.Count - 1);
        // Fewer than three points enclose no area. If nothing remains, Merge skips the glyph, so
        // ToBytes gets no empty list, on which Min would throw.
        contours.RemoveAll(contour => contour.Count < 3);
        return contours;

        // Skia's Y grows downwards and the font's upwards, hence the minus sign.
        static OutlinePoint MakePoint(SKPoint point, bool isOnCurve) =>
            new((int)MathF.Round(point.X), (int)MathF.Round(-point.Y), isOnCurve);
        void Add(SKPoint point, bool isOnCurve)
        {
            var outlinePoint = MakePoint(point, isOnCurve);
            if (contours[^1][^1] != outlinePoint) contours[^1].Add(outlinePoint);
        }
    }

    /// <summary>
    /// Returns a letter as the "glyf" table of a font stores it: the bounding box, the end of each contour, and the
    /// steps from point to point.
    /// </summary>
    private static byte[] ToBytes(List<List<OutlinePoint>> outline)
    {
        OutlinePoint[] points = [.. outline.SelectMany(contour => contour)];
        List<byte> bytes = [];
        Put(outline.Count);
        Put(points.Min(point => point.X));
        Put(points.Min(point => point.Y));
        Put(points.Max(point => point.X));
        Put(points.Max(point => point.Y));
        int lastPoint = -1;
        foreach (var contour in outline)
        {
            lastPoint += contour.Count;
            Put(lastPoint);
        }
        Put(0);
        // Bit 0 marks a point on the curve. The other bits stay 0, so readers expect a two-byte
        // step for each X and Y.
        foreach (var point in points) bytes.Add(point.IsOnCurve ? (byte)1 : (byte)0);
        // Steps run on across contours: X values 100, 250, 240 are stored as 100, 150, -10.
        for (int i = 0; i < points.Length; i++) Put(points[i].X - (i == 0 ? 0 : points[i - 1].X));
        for (int i = 0; i < points.Length; i++) Put(points[i].Y - (i == 0 ? 0 : points[i - 1].Y));
        while (bytes.Count % 4 != 0) bytes.Add(0);
        return [.. bytes];

        void Put(int value)
        {
            bytes.Add((byte)(value >> 8));
            bytes.Add((byte)value);
        }
    }
}
