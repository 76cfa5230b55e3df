using System.Text.RegularExpressions;

/// <summary>
/// README.md and the pages in docs name code and files. This test finds names that are gone, so that recipes go on
/// working.
/// </summary>
public sealed partial class DocsTests
{
    private static readonly string root = Path.GetFullPath(Path.Combine(Files.FindAssets(), ".."));
    private static readonly string[] folders = ["assets", "bench", "docs", "src", "tests", "tools"];

    [Fact]
    public void Pages_name_only_code_and_files_that_exist()
    {
        var files = folders.SelectMany(folder => FindFiles(Path.Combine(root, folder)))
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/')).ToList();
        var names = files.SelectMany(file => file.Split('/', '.')).ToHashSet();
        foreach (string file in files.Where(file => Path.GetExtension(file) is ".cs" or ".json" or ".txt"))
            names.UnionWith(Word().Matches(Comment().Replace(Read(file), "")).Select(word => word.Value));

        List<string> missing = [];
        string[] pages = ["README.md", .. files.Where(file => file.StartsWith("docs/") && file.EndsWith(".md"))];
        foreach (string page in pages)
            foreach (string code in Code().Matches(Read(page)).Select(code => code.Value))
            {
                var paths = FilePath().Matches(code).Select(path => path.Value);
                missing.AddRange(paths.Where(path => !files.Exists(file => Contains(file, path))).Select(Describe));
                var words = CodeName().Matches(code).Select(name => name.Value);
                missing.AddRange(words.Where(name => !names.Contains(name)).Select(Describe));

                string Describe(string name) => $"{page} names {name}, which doesn't exist, in {code}";
            }
        Assert.True(missing.Count == 0, string.Join("\n", missing));
    }

    private static IEnumerable<string> FindFiles(string folder) => Directory.EnumerateFiles(folder).Concat(
        Directory.EnumerateDirectories(folder).Where(inner => Path.GetFileName(inner) is not ("bin" or "obj"))
            .SelectMany(FindFiles));

    private static string Read(string file) => File.ReadAllText(Path.Combine(root, file));

    /// <summary>True if the path is the end of the file's path, or that of a folder in which the file is.</summary>
    private static bool Contains(string file, string path) => $"/{file}/".Contains($"/{path}/");

    [GeneratedRegex("```.*?```|`[^`]+`", RegexOptions.Singleline)] private static partial Regex Code();
    /// <summary>A path from the root or from a folder of the code, if it contains no placeholder.</summary>
    [GeneratedRegex(@"\b(?>(?:(?:assets|bench|docs|src|tests|tools|[A-Z]\w+)/)+[\w.-]*\w|[\w.]+\.cs\b)(?!<)")]
    private static partial Regex FilePath();
    /// <summary>A name with small and capital letters. Others may be ordinary words or placeholders.</summary>
    [GeneratedRegex(@"\b(?=\w*[a-z])[a-z]*[A-Z]\w+")] private static partial Regex CodeName();
    [GeneratedRegex(@"\w+")] private static partial Regex Word();
    [GeneratedRegex("//.*")] private static partial Regex Comment();
}
