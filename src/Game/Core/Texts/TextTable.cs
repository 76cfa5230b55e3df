namespace Zimoweave;

/// <summary>
/// One table of texts in one language: lines "key = text", where \n breaks a line. Lines that begin with # are remarks.
/// </summary>
public sealed class TextTable
{
    private readonly Dictionary<string, string> texts = [];
    /// <summary>Keys that occur twice in the file; the last one counts.</summary>
    public readonly List<string> Duplicates = [];

    public IReadOnlyDictionary<string, string> Texts => texts;

    public static TextTable Read(string? file)
    {
        var table = new TextTable();
        foreach (string line in (file ?? "").Split('\n'))
        {
            int separatorIndex = line.IndexOf('=');
            if (separatorIndex < 1 || line[0] == '#') continue;
            string key = line[..separatorIndex].Trim();
            if (table.texts.ContainsKey(key)) table.Duplicates.Add(key);
            table.texts[key] = line[(separatorIndex + 1)..].Trim().Replace("\\n", "\n");
        }
        return table;
    }
}
