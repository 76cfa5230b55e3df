/*
 * Arranges groups of pictures in a grid of equal cells, each with a caption above its pictures,
 * and writes the grid as a PNG file. The overload for files only decodes them and hands the images
 * to the other one, which measures all groups before it draws any. The images belong to that
 * method from then on: a caller must not use them afterwards.
 */
namespace Zimoweave.Gallery;

/// <summary>Draws many pictures side by side into one, with their names.</summary>
internal static class Sheet
{
    private const int Gap = 12, LineHeight = 20;

    /// <summary>Draws pictures from files.</summary>
    public static void Draw(string path, int height, int maxColumns,
        IEnumerable<(string Name, string[] Pictures)> states) =>
        Draw(path, height, maxColumns,
            states.Select(state => (state.Name, state.Pictures.Select(SKImage.FromEncodedData).ToArray())));

    /// <summary>Draws groups of pictures, and disposes them. A name may have several lines.</summary>
    public static void Draw(string path, int height, int maxColumns,
        IEnumerable<(string Name, SKImage[] Images)> states)
    {
        // The query is run once here; running it again for each measurement would decode the files
        // anew.
        var groups = states.ToArray();
        // Without groups no file is written, and Max below would throw.
        if (groups.Length == 0) return;
        int captionHeight = groups.Max(group => group.Name.Split('\n').Length) * LineHeight + 6;
        // The widest group sets the width of all cells. Two pictures of 450x975 at height 500 are
        // 230 wide each, which gives 2 * (230 + 12) + 12 = 496.
        int cellWidth = groups.Max(group => group.Images.Sum(image => Width(image) + Gap)) + Gap,
            cellHeight = height + captionHeight + Gap;
        // Rounds the rows up: 5 groups in 2 columns need 3 rows.
        int columns = Math.Min(maxColumns, groups.Length), rows = (groups.Length + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * cellWidth, rows * cellHeight));
        using var font = new SKFont(SKTypeface.Default, 17);
        var soft = new SKSamplingOptions(SKCubicResampler.Mitchell);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.Clear(new SKColor(0xFF2B3450));
        for (int i = 0; i < groups.Length; i++)
        {
            float x = i % columns * cellWidth, y = i / columns * cellHeight;
            surface.Canvas.Save();
            // Cuts off a name that is wider than its cell; Restore lifts this again before the
            // pictures are drawn.
            surface.Canvas.ClipRect(SKRect.Create(x, y, cellWidth - Gap, captionHeight));
            foreach (var (line, text) in groups[i].Name.Split('\n').Index())
                surface.Canvas.DrawText(text, x, y + (line + 1) * LineHeight, SKTextAlign.Left, font, ink);
            surface.Canvas.Restore();
            foreach (var image in groups[i].Images)
            {
                surface.Canvas.DrawImage(image, SKRect.Create(x, y + captionHeight, Width(image), height), soft);
                x += Width(image) + Gap;
                image.Dispose();
            }
        }
        using var sheet = surface.Snapshot();
        using var data = sheet.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(path, data.ToArray());

        // Multiplies first, because the integer division 450 / 975 alone would give 0.
        int Width(SKImage image) => image.Width * height / image.Height;
    }
}
