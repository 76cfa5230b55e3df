/*
 * Paints a PNG contact sheet with ten levels in each row. Save places the levels from left to
 * right and from top to bottom, and passes each board to DrawCells twice: once with colours from
 * GetCellColour, and once with those of the level's image, if it has one. DrawCells knows only the
 * geometry and asks a callback for each colour, so both drawings share the same grid.
 */
using SkiaSharp;

namespace LevelMaker;

/// <summary>Draws an overview of levels: each with its solution and obstacles, and the finished picture.</summary>
static class Sheet
{
    /// <summary>
    /// Width holds two boards of 56 pixels, the gap of 4 between them and 10 before the next level,
    /// 126 in all. The 18 extra pixels of Height make room for the name.
    /// </summary>
    private const int Columns = 10, Side = 56, Width = Side * 2 + 14, Height = Side + 18;
    private static readonly SKColor filledColour = new(0xFF4D7CFE), emptyColour = new(0xFFE9EEF8),
        textColour = new(0xFF303A52);
    /// <summary>
    /// An obstacle that is missing here is drawn in red, so that it stands out.
    /// </summary>
    private static readonly Dictionary<TileType, SKColor> obstacles = new()
    {
        [TileType.TileHedge] = new(0xFF2E9E4F), [TileType.TileFrost] = new(0xFF7FD6F2),
        [TileType.TileSoap] = new(0xFFF59BD0), [TileType.TileSlime] = new(0xFF9BD532),
        [TileType.TileShell] = new(0xFFF3AD61), [TileType.TileBee] = new(0xFFFCD53F),
    };

    public static void Save(string path, IReadOnlyList<(string Name, LevelModel Level)> levels)
    {
        int rows = (levels.Count + Columns - 1) / Columns;
        using var surface = SKSurface.Create(new SKImageInfo(Columns * Width + 6, rows * Height + 6));
        surface.Canvas.Clear(SKColors.White);
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(ToolFiles.Assets, "fonts/Baloo2-600.ttf")), 11);
        using var text = new SKPaint { IsAntialias = true, Color = textColour };
        for (int i = 0; i < levels.Count; i++)
        {
            // Level i = 12 lands in column 2 of row 1, at x = 258 and y = 78.
            var (name, level) = levels[i];
            (float x, float y) = (i % Columns * Width + 6, i / Columns * Height + 4);
            surface.Canvas.DrawText(name, x, y + Side + 11, SKTextAlign.Left, font, text);
            DrawCells(surface.Canvas, level, x, y, (row, column) => GetCellColour(level, row, column));
            if (level.levelImage is { } image)
                DrawCells(surface.Canvas, level, x + Side + 4, y, (row, column) => image[row, column]);
        }
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var picture = surface.Snapshot();
        File.WriteAllBytes(path, picture.Encode(SKEncodedImageFormat.Png, 90).ToArray());
    }

    /// <summary>
    /// The first obstacle of a cell hides the others and the fill; only a cell without obstacles
    /// shows whether it is filled.
    /// </summary>
    private static SKColor GetCellColour(LevelModel level, int row, int column) =>
        level.GetObstacles(row, column).Select(obstacle => obstacles.GetValueOrDefault(obstacle, SKColors.Red))
            .FirstOrDefault(level.levelPattern[row, column] > 0 ? filledColour : emptyColour);

    private static void DrawCells(
        SKCanvas canvas, LevelModel level, float left, float top, Func<int, int, SKColor> colour)
    {
        // The board must be square, since the row count serves for both directions.
        int n = level.levelPattern.GetLength(0);
        using var paint = new SKPaint();
        for (int row = 0; row < n; row++)
            for (int column = 0; column < n; column++)
            {
                paint.Color = colour(row, column);
                // The offsets are whole-number divisions, so for n = 10 the edges fall at 0, 5,
                // 11, 16 and so on up to 56. Neighbours compute their common edge alike, which
                // leaves no gaps although the cells differ by a pixel.
                canvas.DrawRect(new SKRect(left + column * Side / n, top + row * Side / n,
                    left + (column + 1) * Side / n, top + (row + 1) * Side / n), paint);
            }
    }
}
