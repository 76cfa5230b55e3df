using SkiaSharp;

namespace LevelMaker;

/// <summary>Gives every cell of a puzzle the colour that the icon has at the same place.</summary>
static class Painter
{
    private static readonly Lab night = Tone(0xFF1F2460), slate = Tone(0xFF3A4468), forest = Tone(0xFF0F4A3A),
        rust = Tone(0xFF7A2418);
    private static Lab Tone(uint colour) => Lab.From(new SKColor(colour));

    public static SKColor[] Paint(Stencil drawing, Icon icon, Crop crop, bool[] black)
    {
        int n = crop.N;
        int[] colour = [.. Enumerable.Range(0, n * n).Select(i => ColourUnder(drawing, icon, crop[i], black[i]))];

        // Some lines can hardly be told from the cells beside them. If that holds for more than a quarter of a colour's
        // filled cells, all filled cells of that colour get darker.
        var lines = new int[icon.Palette.Length];
        var hidden = new int[icon.Palette.Length];
        for (int i = 0; i < n * n; i++)
        {
            if (!black[i]) continue;
            lines[colour[i]]++;
            var tone = icon.Tones[colour[i]];
            if (Puzzle.Neighbours(i, n)
                .Any(j => !black[j] && colour[j] != 0 && icon.Tones[colour[j]].DistanceTo(tone) < 0.13f))
                hidden[colour[i]]++;
        }
        return [.. colour.Select((k, i) => k == 0 ? default
            : black[i] && hidden[k] > lines[k] * 0.25f ? Darker(icon.Tones[k], n >= 15 ? 0.46f : 0.36f).ToColor()
            : icon.Tones[k].ToColor())];
    }

    /// <summary>
    /// Returns a darker shade, mixed with a dark colour that suits it, as a painter would. Just darkening would turn
    /// yellow into olive.
    /// </summary>
    private static Lab Darker(Lab tone, float share)
    {
        bool grey = MathF.Sqrt(tone.A * tone.A + tone.B * tone.B) < 0.035f;
        return tone.Towards(grey ? slate : tone.B < -0.03f ? night : tone.A < -0.06f ? forest : rust, share);
    }

    /// <summary>Returns the most frequent colour under a cell, or 0 where the cell shows the background.</summary>
    private static int ColourUnder(Stencil drawing, Icon icon, SKRectI cell, bool black)
    {
        if (!black && (drawing.Share(Stencil.Outside, cell) > 0.5f || IsHole(drawing, icon, cell))) return 0;
        // Counts pixels of the cell's own kind (black or white) first, so that an eye gets the colour of the eye and
        // not of the face.
        byte mine = black ? Stencil.Black : Stencil.White;
        var count = new int[icon.Palette.Length];
        for (int grow = 0; grow < 106; grow += 6)
        {
            for (int y = cell.Top - grow; y < cell.Bottom + grow; y += 2)
                for (int x = cell.Left - grow; x < cell.Right + grow; x += 2)
                {
                    bool inside = (uint)x < Areas.Side && (uint)y < Areas.Side;
                    if (grow == 0 && inside && drawing.Label[y * Areas.Side + x] != mine) continue;
                    count[ColourAt(drawing, icon, x, y)]++;
                }
            count[0] = 0;
            if (count.Any(c => c > 0)) break;
        }
        return Array.IndexOf(count, count.Max());
    }

    /// <summary>Returns the icon's colour at a point of the drawing. The two may differ in size.</summary>
    private static int ColourAt(Stencil drawing, Icon icon, int x, int y)
    {
        int u = (int)(icon.Box.Left + (x - drawing.Box.Left) * (icon.Box.Width / (float)drawing.Box.Width));
        int v = (int)(icon.Box.Top + (y - drawing.Box.Top) * (icon.Box.Height / (float)drawing.Box.Height));
        return (uint)u < Areas.Side && (uint)v < Areas.Side ? icon.Label[v * Areas.Side + u] : 0;
    }

    private static bool IsHole(Stencil drawing, Icon icon, SKRectI cell)
    {
        (int open, int all) = (0, 0);
        for (int y = cell.Top; y < cell.Bottom; y += 2)
            for (int x = cell.Left; x < cell.Right; x += 2, all++)
                if (ColourAt(drawing, icon, x, y) == 0) open++;
        return open > all * (drawing.FromColours ? 0.55f : 0.95f);
    }
}
