using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// Shows the whole campaign at a glance: how hard and how large each level is, how many hearts it has, and its
/// obstacles.
/// </summary>
static class CurveSheet
{
    private const int Step = 8, Left = 90, Height = 330, Top = 1650, Row = 13;
    private static readonly LevelFeatures[] things =
    [
        .. Obstacles.All.Select(kind => kind.Feature), LevelFeatures.Worm, LevelFeatures.TwoLives, LevelFeatures.Bomb,
    ];
    private static readonly Dictionary<int, SKColor> sizes =
        new() { [5] = new(0xFF3FB950), [10] = new(0xFF2F7FE8), [15] = new(0xFFD23C77) };

    public static void Print(List<Entry> levels)
    {
        foreach (var (i, entry) in levels.Index())
            Console.WriteLine(string.Join('\t', i + 1, entry.Level.levelPattern.GetLength(0), entry.Rating,
                entry.Level.lives == 0 ? 3 : entry.Level.lives, entry.Level.levelName,
                string.Join(' ', FeaturesOf(entry))));
    }

    private static IEnumerable<LevelFeatures> FeaturesOf(Entry entry) =>
        things.Where(entry.Level.GetLevelFeatures().Contains)
            .Concat(entry.Layers.Length > 0 ? [LevelFeatures.Multilayer] : []);

    /// <summary>
    /// Draws a chart with one bar for each level. The height is the rating, the colour is the size of the board, and
    /// the marks below show what the level has.
    /// </summary>
    public static void Save(string path, List<Entry> levels)
    {
        const int perLine = 205;
        int lines = (levels.Count + perLine - 1) / perLine, height = Height + (things.Length + 3) * Row;
        using var surface = SKSurface.Create(new SKImageInfo(Left + perLine * Step + 10, lines * height));
        surface.Canvas.Clear(SKColors.White);
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(Workshop.Assets, "fonts/Baloo2-600.ttf")), 12);
        using var paint = new SKPaint { IsAntialias = true };
        void Fill(float x, float y, float width, float tall, SKColor colour)
        {
            paint.Color = colour;
            surface.Canvas.DrawRect(x, y, width, tall, paint);
        }
        void Write(string text, float x, float y)
        {
            paint.Color = SKColors.Black;
            surface.Canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
        }

        for (int line = 0; line < lines; line++)
        {
            int floor = line * height + Height;
            for (int rating = 0; rating < Top; rating += 250)
            {
                Fill(Left, floor - HeightOf(rating), perLine * Step, 1, new(0xFFD8DCE6));
                Write($"{rating}", Left - 32, floor - HeightOf(rating) + 4);
            }
            foreach (var (row, thing) in things.Index()) Write($"{thing}", 4, floor + (row + 3) * Row - 2);
            foreach (var (i, entry) in levels.Index().Skip(line * perLine).Take(perLine))
            {
                float x = Left + i % perLine * Step;
                Fill(x, floor - HeightOf(entry.Rating), Step - 1, HeightOf(entry.Rating),
                    sizes[entry.Level.levelPattern.GetLength(0)]);
                if ((i + 1) % 10 == 0) Write($"{i + 1}", x - 6, floor + Row);
                var features = FeaturesOf(entry).ToList();
                foreach (var (row, thing) in things.Index())
                    Fill(x, floor + (row + 2) * Row, Step - 1, Row - 2,
                        features.Contains(thing) ? new(0xFF3A3247) : new(0xFFF0F1F5));
            }
        }
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var picture = surface.Snapshot();
        File.WriteAllBytes(path, picture.Encode(SKEncodedImageFormat.Png, 90).ToArray());
    }

    private static float HeightOf(int rating) => rating * (Height - 20f) / Top;
}
