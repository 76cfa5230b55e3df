/*
 * Presents the finished levels in list order, where a level's number is its index plus one. Print
 * writes them to the console as rows separated by tabs, and Save paints them into a PNG; neither
 * needs the other, but both take their obstacle marks from FeaturesOf. Save wraps the chart into
 * bands of 205 levels, and each band has its own rating scale above a baseline and its own rows of
 * marks below it.
 */
using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// Shows the whole campaign at a glance: how hard and how large each level is, how many hearts it has, and its
/// obstacles.
/// </summary>
static class CurveSheet
{
    private const int BarWidth = 8, Left = 90, ChartHeight = 330, MaxRating = 1650, RowHeight = 13;
    /// <summary>
    /// The order here sets the order of the mark rows in the chart and of the names in the
    /// printout. A longer list makes each band taller, because Save derives the height from its
    /// length.
    /// </summary>
    private static readonly LevelFeatures[] shownFeatures =
    [
        .. Obstacles.All.Select(kind => kind.Feature), LevelFeatures.Worm, LevelFeatures.TwoLives, LevelFeatures.Bomb,
    ];
    /// <summary>
    /// The key is the number of rows of the board. Save looks it up directly, so a level of another
    /// size throws until it gets a colour here.
    /// </summary>
    private static readonly Dictionary<int, SKColor> sizes =
        new() { [5] = new(0xFF3FB950), [10] = new(0xFF2F7FE8), [15] = new(0xFFD23C77) };

    public static void Print(List<FinishedLevel> levels)
    {
        // A lives value of 0 means that the level sets none, and is printed as 3.
        foreach (var (i, entry) in levels.Index())
            Console.WriteLine(string.Join('\t', i + 1, entry.Level.levelPattern.GetLength(0), entry.Rating,
                entry.Level.lives == 0 ? 3 : entry.Level.lives, entry.Level.levelName,
                string.Join(' ', FeaturesOf(entry))));
    }

    /// <summary>
    /// Multilayer comes from the entry's layers, not from the level's own features, and is added
    /// last.
    /// </summary>
    private static IEnumerable<LevelFeatures> FeaturesOf(FinishedLevel entry) =>
        shownFeatures.Where(entry.Level.GetLevelFeatures().Contains)
            .Concat(entry.Layers.Length > 0 ? [LevelFeatures.Multilayer] : []);

    /// <summary>
    /// Draws a chart with one bar for each level. The height is the rating, the colour is the size of the board, and
    /// the marks below show what the level has.
    /// </summary>
    public static void Save(string path, List<FinishedLevel> levels)
    {
        const int perLine = 205;
        // Rounds up, so 206 levels need two bands. Besides the features, the three extra rows hold
        // the level numbers and some space.
        int lines = (levels.Count + perLine - 1) / perLine,
            height = ChartHeight + (shownFeatures.Length + 3) * RowHeight;
        using var surface = SKSurface.Create(new SKImageInfo(Left + perLine * BarWidth + 10, lines * height));
        surface.Canvas.Clear(SKColors.White);
        using var font = new SKFont(SKTypeface.FromFile(Path.Combine(ToolFiles.Assets, "fonts/Baloo2-600.ttf")), 12);
        using var paint = new SKPaint { IsAntialias = true };
        void Fill(float x, float y, float width, float height, SKColor colour)
        {
            paint.Color = colour;
            surface.Canvas.DrawRect(x, y, width, height, paint);
        }
        void Write(string text, float x, float y)
        {
            paint.Color = SKColors.Black;
            surface.Canvas.DrawText(text, x, y, SKTextAlign.Left, font, paint);
        }

        for (int line = 0; line < lines; line++)
        {
            int baseline = line * height + ChartHeight;
            for (int rating = 0; rating < MaxRating; rating += 250)
            {
                Fill(Left, baseline - HeightOf(rating), perLine * BarWidth, 1, new(0xFFD8DCE6));
                Write($"{rating}", Left - 32, baseline - HeightOf(rating) + 4);
            }
            foreach (var (row, feature) in shownFeatures.Index())
                Write($"{feature}", 4, baseline + (row + 3) * RowHeight - 2);
            // Index comes before Skip, so i still counts from the start of the campaign: level 207
            // has i = 206 and stands in column 1 of the second band.
            foreach (var (i, entry) in levels.Index().Skip(line * perLine).Take(perLine))
            {
                float x = Left + i % perLine * BarWidth;
                Fill(x, baseline - HeightOf(entry.Rating), BarWidth - 1, HeightOf(entry.Rating),
                    sizes[entry.Level.levelPattern.GetLength(0)]);
                if ((i + 1) % 10 == 0) Write($"{i + 1}", x - 6, baseline + RowHeight);
                var features = FeaturesOf(entry).ToList();
                foreach (var (row, feature) in shownFeatures.Index())
                    Fill(x, baseline + (row + 2) * RowHeight, BarWidth - 1, RowHeight - 2,
                        features.Contains(feature) ? new(0xFF3A3247) : new(0xFFF0F1F5));
            }
        }
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var picture = surface.Snapshot();
        File.WriteAllBytes(path, picture.Encode(SKEncodedImageFormat.Png, 90).ToArray());
    }

    /// <summary>
    /// A rating of 1650 becomes 310 pixels, which leaves 20 free at the top of the band; 825
    /// becomes 155. Nothing is clamped, so MaxRating must cover the highest rating.
    /// </summary>
    private static float HeightOf(int rating) => rating * (ChartHeight - 20f) / MaxRating;
}
