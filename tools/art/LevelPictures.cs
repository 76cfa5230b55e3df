using System.Text.RegularExpressions;

namespace Zimoweave.Art;

/// <summary>
/// Which icons won levels reveal: those are seen across the whole board, so there is a large one of each.
/// </summary>
internal static partial class LevelPictures
{
    /// <summary>They lie before a clear sky, and soft colours need little room.</summary>
    public const int Side = 720, Quality = 72;

    public static string[] In(string assets)
    {
        var others = TextTable.Read(File.ReadAllText(Path.Combine(assets, "settings", "LevelIcons.txt"))).Texts;
        return [.. Directory.EnumerateFiles(assets, "*.json", SearchOption.AllDirectories)
            .SelectMany(file => LevelName().Matches(File.ReadAllText(file)).Select(match => match.Groups[1].Value))
            .Select(name => others.GetValueOrDefault(name) ?? name.Replace('_', '-'))
            .Concat(LotteryMode.Prizes).Append(TimedMode.Prize).Distinct().Order()];
    }

    [GeneratedRegex("\"levelName\": *\"([^\"]+)\"")] private static partial Regex LevelName();
}
