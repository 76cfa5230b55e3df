/*
 * Turns a rendered icon into a picture whose pixels carry the number of their nearest main colour.
 * Load gets the pixels from IconSet, lets FindColours pick a palette from the solid ones, and
 * labels each solid pixel; the base class then uses the labels for its sums and its mirror test. A
 * label is also the index into Palette and Tones, so their order must stay the same.
 */
using SkiaSharp;

namespace LevelMaker;

/// <summary>A coloured icon, reduced to its main colours, at most nine. Colour 0 is the outside.</summary>
sealed class Icon : LabelledPicture
{
    private const int MaxColours = 9;
    private const float SameColourDistance = 0.075f;
    public readonly SKColor[] Palette;
    public readonly OkLab[] Tones;

    private Icon(byte[] label, OkLab[] colours, SKRectI box) : base(label, colours.Length + 1, box, mirrorReach: 8)
    {
        Palette = [default, .. colours.Select(c => c.ToColor())];
        Tones = [.. Palette.Select(OkLab.From)];
    }

    public static Icon? Load(string set, string name)
    {
        if (IconSet.Open(set).Render(name, Side) is not { } pixels || pixels.Count(p => p.Alpha >= 128) < 200)
            return null;
        var tones = pixels.Select(OkLab.From).ToArray();
        var palette = FindColours(pixels, tones);
        var label = new byte[pixels.Length];
        // Starts inside out, so that the first solid pixel sets all four sides. The check for 200
        // solid pixels makes sure that there is one.
        var box = new SKRectI(Side, Side, 0, 0);
        for (int i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].Alpha < 128) continue;
            label[i] = (byte)(Array.IndexOf(palette, palette.MinBy(p => tones[i].DistanceTo(p))) + 1);
            (int x, int y) = (i % Side, i / Side);
            box = new(Math.Min(box.Left, x), Math.Min(box.Top, y), Math.Max(box.Right, x + 1),
                Math.Max(box.Bottom, y + 1));
        }
        return new Icon(label, palette, box);
    }

    /// <summary>Returns the main colours, the most frequent first. Similar colours are merged.</summary>
    private static OkLab[] FindColours(SKColor[] pixels, OkLab[] tones)
    {
        var bins = new Dictionary<int, (int Count, float L, float A, float B)>();
        for (int i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].Alpha < 128) continue;
            // Five bits of each channel form the key: reds 200 to 207 share the value 25, and 208
            // begins 26.
            int key = pixels[i].Red >> 3 << 10 | pixels[i].Green >> 3 << 5 | pixels[i].Blue >> 3;
            var (count, l, a, b) = bins.GetValueOrDefault(key);
            bins[key] = (count + 1, l + tones[i].L, a + tones[i].A, b + tones[i].B);
        }
        List<(OkLab Colour, int Count)> found = [];
        foreach (var (count, l, a, b) in bins.Values.OrderByDescending(bin => bin.Count))
        {
            var colour = new OkLab(l / count, a / count, b / count);
            // MinBy throws on an empty sequence of numbers, so -1 stands in when no colour is near
            // enough.
            int nearest =
                Enumerable.Range(0, found.Count).Where(k => colour.DistanceTo(found[k].Colour) < SameColourDistance)
                .DefaultIfEmpty(-1).MinBy(k => k < 0 ? 0 : colour.DistanceTo(found[k].Colour));
            if (nearest < 0)
            {
                found.Add((colour, count));
                continue;
            }
            var (oldColour, oldCount) = found[nearest];
            // The mean is weighted by pixels: 100 pixels that join 300 move the colour a quarter
            // of the way.
            found[nearest] = (oldColour.Towards(colour, count / (float)(oldCount + count)), oldCount + count);
        }
        int solidPixels = bins.Values.Sum(bin => bin.Count);
        // Sorted again, because merging changes the counts. Of 25,000 solid pixels, a colour needs
        // more than 100 to stay.
        return [.. found.Where(entry => entry.Count > solidPixels * 0.004f).OrderByDescending(entry => entry.Count)
            .Take(MaxColours).Select(entry => entry.Colour)];
    }
}
