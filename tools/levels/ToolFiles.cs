namespace LevelMaker;

/// <summary>The folders of the tool's lists and of the game's assets.</summary>
static class ToolFiles
{
    public static readonly string Assets = Engine.Files.FindAssets();
    public static readonly string Folder = Path.Combine(Path.GetDirectoryName(Assets)!, "tools/levels");

    /// <summary>Reads the lines of a list, without empty lines and comments (which begin with a semicolon).</summary>
    public static IEnumerable<string> Read(string list) =>
        File.ReadLines(Path.Combine(Folder, "subjects", list)).Select(l => l.Trim())
            .Where(l => l.Length > 0 && l[0] != ';');
}
