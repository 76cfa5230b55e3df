using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Thrown when a level file can't be played. The message tells why.</summary>
public sealed class LevelFileException(string file, string reason, Exception? inner = null)
    : Exception($"{file}: {reason}", inner);

/// <summary>Reads level files and refuses those with errors.</summary>
public static class LevelFile
{
    private const int MaxLives = 99;

    private static readonly JsonSerializerSettings jsonSettings = new() { Converters = { new PixelConverter() } };

    public static LevelModel Read(TextAsset asset)
    {
        LevelModel? level;
        try { level = JsonConvert.DeserializeObject<LevelModel>(asset.Text, jsonSettings); }
        catch (Exception e) { throw new LevelFileException(asset.Name, "can't be read: " + e.Message, e); }
        if (level == null) throw new LevelFileException(asset.Name, "is empty");
        if (FindError(level) is { } reason) throw new LevelFileException(asset.Name, reason);
        return level;
    }

    /// <summary>Returns the version of a level without reading the rest of it.</summary>
    public static string? VersionOf(TextAsset asset) =>
        Regex.Match(asset.Text, "(?<=\"levelVersion\": *\")[^\"]+") is { Success: true } version ? version.Value : null;

    /// <summary>Returns what is wrong with a level, or null if nothing is.</summary>
    public static string? FindError(LevelModel level)
    {
        var lives = (level.bosses ?? []).Select(boss => boss?.lives ?? 0).Append(level.lives);
        if (lives.Any(count => count is < 0 or > MaxLives))
            return $"has more than {MaxLives} lives, or less than none";
        if (level.worms is { Length: > 0 } && level.wormsPattern == null) return "has worms but no wormsPattern";
        // In worm levels, wormsPattern takes the place of levelPattern.
        Array? board = level.worms != null && level.wormsPattern != null ? level.wormsPattern : level.levelPattern;
        if (board is not { Length: > 0 }) return "has no levelPattern";
        int rows = board.GetLength(0), columns = board.GetLength(1);

        foreach (var (name, grid) in GetGrids(level))
            if (grid != null && (grid.GetLength(0) != rows || grid.GetLength(1) != columns))
                return $"{name} is {grid.GetLength(0)} × {grid.GetLength(1)}, but the board is {rows} × {columns}";

        foreach (var (name, cells) in GetPositions(level))
            foreach (var cell in cells)
            {
                bool isOnBoard = cell is [>= 0 and var row, >= 0 and var column] && row < rows && column < columns;
                if (!isOnBoard) return $"{name} names a cell outside the board: [{string.Join(", ", cell ?? [])}]";
            }
        return null;
    }

    private static IEnumerable<(string, Array?)> GetGrids(LevelModel level) =>
    [
        ("levelImage", level.levelImage), ("wormsPattern", level.wormsPattern), .. level.GetObstacleGrids(),
    ];

    private static IEnumerable<(string, IEnumerable<int[]>)> GetPositions(LevelModel level) =>
    [
        ("bees", level.bees ?? []), ("shells", (level.shells ?? []).SelectMany(shell => shell ?? [])),
    ];

    /// <summary>
    /// Reads and writes a colour as an object with the bytes r, g, b and a. When reading, a is ignored, because the
    /// pictures of levels are opaque.
    /// </summary>
    private sealed class PixelConverter : JsonConverter<Color>
    {
        private record struct Pixel(byte R, byte G, byte B, byte A);

        public override Color ReadJson(JsonReader reader, Type type, Color old, bool hasOld, JsonSerializer json)
        {
            var pixel = json.Deserialize<Pixel>(reader);
            return new Color(pixel.R, pixel.G, pixel.B);
        }

        public override void WriteJson(JsonWriter writer, Color colour, JsonSerializer json) =>
            writer.WriteRawValue(
                $$"""{"r":{{colour.Red}},"g":{{colour.Green}},"b":{{colour.Blue}},"a":{{colour.Alpha}}}""");
    }
}
