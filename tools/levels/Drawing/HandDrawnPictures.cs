using SkiaSharp;

namespace LevelMaker;

/// <summary>Reads drawn.txt: pictures drawn by hand as text, for boards too small to sample an icon.</summary>
static class HandDrawnPictures
{
    private static readonly Dictionary<char, uint> palette = new()
    {
        ['r'] = 0xFFF8312F, ['o'] = 0xFFFF822D, ['y'] = 0xFFFCD53F, ['g'] = 0xFF3FB950, ['b'] = 0xFF2F7FE8,
        ['c'] = 0xFF3FC8F5, ['p'] = 0xFFFF6DC6, ['v'] = 0xFF8D65C5, ['n'] = 0xFF8B5E46, ['t'] = 0xFFF3AD61,
        ['k'] = 0xFF3A3247, ['w'] = 0xFFFFFFFF, ['e'] = 0xFF9AA3B5,
        // shades for lines around an area of nearly the same colour
        ['m'] = 0xFFB3203A, ['f'] = 0xFF1D7D46, ['d'] = 0xFFE0890C, ['u'] = 0xFF2450A8, ['q'] = 0xFFC9379B,
        ['s'] = 0xFF68718A, ['h'] = 0xFFFDEBD2, ['a'] = 0xFF6A48A8,
    };

    /// <summary>
    /// Reads lines of the form "icon|rows". A capital letter is a cell to fill, a small letter is a coloured cell that
    /// stays empty, and a dot is background.
    /// </summary>
    public static IEnumerable<(string Name, Puzzle Puzzle)> Read()
    {
        foreach (string line in ToolFiles.Read("drawn.txt"))
        {
            if (line.Split('|') is not [var name, var drawing])
                throw new FormatException("drawn.txt: " + line);
            string[] rows = drawing.Split(' ');
            if (rows.Any(row => row.Length != rows.Length))
                throw new FormatException($"drawn.txt: {name} is not square");
            uint[] filled = [.. rows.Select(row => (uint)row.Select((c, i) => char.IsUpper(c) ? 1 << i : 0).Sum())];
            SKColor[] colours = [.. rows.SelectMany(r => r)
                .Select(c => c == '.' ? default : new SKColor(palette[char.ToLower(c)]))];
            yield return (name, new Puzzle(filled, colours, 1));
        }
    }
}
