namespace Zimoweave.Gallery;

/// <summary>Draws many pictures side by side into one, with their names.</summary>
internal static class Sheet
{
    private const int Gap = 12, Caption = 26;

    public static void Draw(string path, int height, int maxColumns,
        IEnumerable<(string Name, string[] Pictures)> states)
    {
        var groups = states
            .Select(state => (state.Name, Images: state.Pictures.Select(SKImage.FromEncodedData).ToArray())).ToArray();
        if (groups.Length == 0) return;
        int cellWidth = groups.Max(group => group.Images.Sum(image => Width(image) + Gap)) + Gap,
            cellHeight = height + Caption + Gap;
        int columns = Math.Min(maxColumns, groups.Length), rows = (groups.Length + columns - 1) / columns;
        using var surface = SKSurface.Create(new SKImageInfo(columns * cellWidth, rows * cellHeight));
        using var font = new SKFont(SKTypeface.Default, 17);
        var soft = new SKSamplingOptions(SKCubicResampler.Mitchell);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        surface.Canvas.Clear(new SKColor(0xFF2B3450));
        for (int i = 0; i < groups.Length; i++)
        {
            float x = i % columns * cellWidth, y = i / columns * cellHeight;
            surface.Canvas.DrawText(groups[i].Name, x, y + 20, SKTextAlign.Left, font, ink);
            foreach (var image in groups[i].Images)
            {
                surface.Canvas.DrawImage(image, SKRect.Create(x, y + Caption, Width(image), height), soft);
                x += Width(image) + Gap;
                image.Dispose();
            }
        }
        using var sheet = surface.Snapshot();
        using var data = sheet.Encode(SKEncodedImageFormat.Png, 90);
        File.WriteAllBytes(path, data.ToArray());

        int Width(SKImage image) => image.Width * height / image.Height;
    }
}
