using SkiaSharp;

namespace LevelMaker;

/// <summary>Gives every cell of a puzzle the colour that the icon has at the same place.</summary>
static class PuzzleColours
{
    private static readonly OkLab night = MakeLab(0xFF1F2460), slate = MakeLab(0xFF3A4468),
        forest = MakeLab(0xFF0F4A3A), rust = MakeLab(0xFF7A2418);
    private static OkLab MakeLab(uint colour) => OkLab.From(new SKColor(colour));

    public static SKColor[] Choose(Stencil drawing, Icon icon, CellGrid grid, bool[] isBlack)
    {
        int n = grid.N;
        int[] colours = [.. Enumerable.Range(0, n * n).Select(i => FindCellColour(drawing, icon, grid[i], isBlack[i]))];

        // Some lines can hardly be told from the cells beside them. If that holds for more than a quarter of a colour's
        // filled cells, all filled cells of that colour get darker.
        var filledCells = new int[icon.Palette.Length];
        var hardToSee = new int[icon.Palette.Length];
        for (int i = 0; i < n * n; i++)
        {
            if (!isBlack[i]) continue;
            filledCells[colours[i]]++;
            var tone = icon.Tones[colours[i]];
            if (Puzzle.Neighbours(i, n)
                .Any(j => !isBlack[j] && colours[j] != 0 && icon.Tones[colours[j]].DistanceTo(tone) < 0.13f))
                hardToSee[colours[i]]++;
        }
        float darkening = n >= 15 ? 0.46f : 0.36f;
        return [.. colours.Select(ColourCell)];

        SKColor ColourCell(int colour, int cell)
        {
            if (colour == 0) return default;
            var tone = icon.Tones[colour];
            bool isDarker = isBlack[cell] && hardToSee[colour] > filledCells[colour] * 0.25f;
            return (isDarker ? Darken(tone, darkening) : tone).ToColor();
        }
    }

    /// <summary>
    /// Returns a darker shade, mixed with a dark colour that suits it, as a painter would. Just darkening would turn
    /// yellow into olive.
    /// </summary>
    private static OkLab Darken(OkLab tone, float share)
    {
        bool isGrey = MathF.Sqrt(tone.A * tone.A + tone.B * tone.B) < 0.035f;
        return tone.Towards(isGrey ? slate : tone.B < -0.03f ? night : tone.A < -0.06f ? forest : rust, share);
    }

    /// <summary>Returns the most frequent colour under a cell, or 0 where the cell shows the background.</summary>
    private static int FindCellColour(Stencil drawing, Icon icon, SKRectI cell, bool isBlack)
    {
        if (!isBlack && (drawing.Share(Stencil.Outside, cell) > 0.5f || IsHole(drawing, icon, cell))) return 0;
        // Counts pixels of the cell's own kind (black or white) first, so that an eye gets the colour of the eye and
        // not of the face.
        byte kind = isBlack ? Stencil.Black : Stencil.White;
        var pixelCounts = new int[icon.Palette.Length];
        for (int margin = 0; margin < 106; margin += 6)
        {
            for (int y = cell.Top - margin; y < cell.Bottom + margin; y += 2)
                for (int x = cell.Left - margin; x < cell.Right + margin; x += 2)
                {
                    bool isInside = (uint)x < LabelledPicture.Side && (uint)y < LabelledPicture.Side;
                    if (margin == 0 && isInside && drawing.Label[y * LabelledPicture.Side + x] != kind) continue;
                    pixelCounts[GetColour(drawing, icon, x, y)]++;
                }
            pixelCounts[0] = 0;
            if (pixelCounts.Any(c => c > 0)) break;
        }
        return Array.IndexOf(pixelCounts, pixelCounts.Max());
    }

    /// <summary>Returns the icon's colour at a point of the drawing. The two may differ in size.</summary>
    private static int GetColour(Stencil drawing, Icon icon, int x, int y)
    {
        int iconX = (int)(icon.Box.Left + (x - drawing.Box.Left) * (icon.Box.Width / (float)drawing.Box.Width));
        int iconY = (int)(icon.Box.Top + (y - drawing.Box.Top) * (icon.Box.Height / (float)drawing.Box.Height));
        return (uint)iconX < LabelledPicture.Side && (uint)iconY < LabelledPicture.Side
            ? icon.Label[iconY * LabelledPicture.Side + iconX] : 0;
    }

    private static bool IsHole(Stencil drawing, Icon icon, SKRectI cell)
    {
        (int holePixels, int allPixels) = (0, 0);
        for (int y = cell.Top; y < cell.Bottom; y += 2)
            for (int x = cell.Left; x < cell.Right; x += 2, allPixels++)
                if (GetColour(drawing, icon, x, y) == 0) holePixels++;
        return holePixels > allPixels * (drawing.FromColours ? 0.55f : 0.95f);
    }
}
