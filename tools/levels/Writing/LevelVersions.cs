namespace LevelMaker;

/// <summary>
/// Raises the version of each level that changes. The game resumes an unfinished board only if the level still has the
/// same version. New colours alone don't count, because the old board still fits them.
/// </summary>
static class LevelVersions
{
    private const string Levels = "Levels/Islands";
    private static readonly Dictionary<string, string> oldTexts = [];

    /// <summary>Keeps the old texts for comparison. Must be called before the files are replaced.</summary>
    public static void ReadOldTexts()
    {
        string folder = Path.Combine(ToolFiles.Assets, Levels);
        foreach (string file in Directory.GetFiles(folder, "*.json", SearchOption.AllDirectories))
            oldTexts[Levels + file[folder.Length..^".json".Length]] = File.ReadAllText(file);
    }

    /// <summary>Writes a level, and also its boards if it has several.</summary>
    public static void Write(int number, LevelModel level, params LevelModel[] layers)
    {
        (string Path, LevelModel Board)[] files = [($"{Levels}/Level{number}", level),
            .. layers.Select((layer, i) => ($"{Levels}/MultilayeredLevels/{number}/{i + 1}", layer))];
        SetVersion(files[0].Path, level,
            () => files.Any(file => HasChanged(file.Path, LevelWriter.ToText(file.Board))));
        string boards = Path.Combine(ToolFiles.Assets, Levels, $"MultilayeredLevels/{number}");
        if (Directory.Exists(boards)) Directory.Delete(boards, recursive: true);
        foreach (var (path, board) in files) LevelWriter.Write(path, board);
    }

    /// <summary>Writes a level of one board. Some kinds of levels add keys of their own.</summary>
    public static void Write(string path, LevelModel level, params (string Key, object Value)[] extraValues)
    {
        SetVersion(path, level, () => HasChanged(path, LevelWriter.ToText(level, extraValues)));
        LevelWriter.Write(path, level, extraValues);
    }

    private static bool HasChanged(string path, string text) =>
        !oldTexts.TryGetValue(path, out string? oldText) || WithoutColours(oldText) != WithoutColours(text);

    /// <summary>Cuts off the colours of the picture, which stand at the end of the file.</summary>
    private static string WithoutColours(string text) => text.Split("\"levelImage\"")[0];

    private static void SetVersion(string path, LevelModel level, Func<bool> hasChanged)
    {
        if (!oldTexts.TryGetValue(path, out string? text)) return;
        level.levelVersion = LevelFile.VersionOf(new TextAsset(path, text)) ?? "1";
        if (hasChanged()) level.levelVersion = $"{int.Parse(level.levelVersion) + 1}";
    }
}
