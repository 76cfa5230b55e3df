using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace LevelMaker;

/// <summary>Writes the game's files in a form that people can read, and that gives small diffs.</summary>
static partial class LevelWriter
{
    private static string PreparePath(string path)
    {
        string file = Path.Combine(ToolFiles.Assets, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        return file;
    }

    public static void Write(string path, object record) =>
        File.WriteAllText(PreparePath(path + ".json"), Compact(JsonConvert.SerializeObject(record, Formatting.Indented))
            + "\n");

    /// <summary>Writes a level. Some kinds of levels add keys of their own.</summary>
    public static void Write(string path, LevelModel level, params (string Key, object Value)[] extraValues) =>
        File.WriteAllText(PreparePath(path + ".json"), ToText(level, extraValues));

    /// <summary>Returns the text of a level's file, without keys for things that the level doesn't have.</summary>
    public static string ToText(LevelModel level, params (string Key, object Value)[] extraValues)
    {
        List<string> lines = [];
        void Add(string key, string value) => lines.Add($"  \"{key}\": {value}");
        void AddValue(string key, object? value)
        {
            if (value != null) Add(key, JsonConvert.SerializeObject(value));
        }
        void AddGrid<T>(string key, T[,]? grid, Func<T, string> format)
        {
            if (grid != null) Add(key, FormatRows(grid, format));
        }
        static string Number(int value) => value.ToString();

        AddValue("levelName", level.levelName);
        AddValue("levelVersion", level.levelVersion);
        AddValue("difficulty", level.difficulty);
        if (level.levelType == LevelType.Multilayered) AddValue("levelType", level.levelType);
        if (level.lives > 0) AddValue("lives", level.lives);
        foreach (var (key, value) in extraValues) AddValue(key, value);
        if (level.worms == null) AddGrid("levelPattern", level.levelPattern, Number);
        AddValue("worms", level.worms);
        AddGrid("wormsPattern", level.wormsPattern, Number);
        if (level.randomBubbles > 0) AddValue("randomBubbles", level.randomBubbles);
        foreach (var (name, grid) in level.GetObstacleGrids()) AddGrid(name, grid, Number);
        AddValue("shells", level.shells);
        AddValue("bees", level.bees);
        AddValue("bosses", level.bosses);
        AddGrid("levelImage", level.levelImage, c => $$"""{"r":{{c.Red}},"g":{{c.Green}},"b":{{c.Blue}},"a":255}""");
        return "{\n" + string.Join(",\n", lines) + "\n}\n";
    }

    private static string FormatRows<T>(T[,] grid, Func<T, string> cell)
    {
        var rows = Enumerable.Range(0, grid.GetLength(0)).Select(row =>
            "    [" + string.Join(",", Enumerable.Range(0, grid.GetLength(1))
                .Select(column => cell(grid[row, column]))) + "]");
        return "[\n" + string.Join(",\n", rows) + "\n  ]";
    }

    /// <summary>Writes a table of lines "key = text" again. The comments of the old file stay, at its head.</summary>
    public static void WriteTable(string path, IEnumerable<(string Key, string Text)> texts)
    {
        string file = PreparePath(path);
        var comments = File.Exists(file) ? File.ReadAllLines(file).Where(line => line.StartsWith('#')) : [];
        var lines = texts.Distinct().OrderBy(text => text.Key, StringComparer.Ordinal)
            .Select(text => $"{text.Key} = {text.Text}");
        File.WriteAllLines(file, [.. comments, .. lines]);
    }

    /// <summary>Puts each list of numbers on one line, so that it is easy to read.</summary>
    private static string Compact(string json) =>
        ListOfNumbers().Replace(json, list => Whitespace().Replace(list.Value, " "));

    [GeneratedRegex(@"\[\s*\d[\d,\s]*\]")] private static partial Regex ListOfNumbers();
    [GeneratedRegex(@"\s+")] private static partial Regex Whitespace();
}
