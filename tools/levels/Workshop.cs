namespace LevelMaker;

/// <summary>Where the tool's lists and the game's files lie.</summary>
static class Workshop
{
    public static readonly string Assets = Engine.Files.FindAssets();
    public static readonly string Folder = Path.Combine(Path.GetDirectoryName(Assets)!, "tools/levels");

    /// <summary>The lines of a list, without remarks.</summary>
    public static IEnumerable<string> Read(string list) =>
        File.ReadLines(Path.Combine(Folder, "subjects", list)).Select(l => l.Trim())
            .Where(l => l.Length > 0 && l[0] != ';');
}
