using System.Text.RegularExpressions;

namespace Zimoweave.Art;

/// <summary>
/// Which icons are seen large: what won levels reveal, across the whole board, and avatars, which come as gifts. Others
/// carry a plus in the list.
/// </summary>
internal static partial class LargePictures
{
    /// <summary>They lie before a clear sky, and soft colours need little room.</summary>
    public const int Side = 720, Quality = 72;

    public static string[] In(string assets)
    {
        var others = TextTable.Read(File.ReadAllText(Path.Combine(assets, "settings", "LevelIcons.txt"))).Texts;
        return [.. Directory.EnumerateFiles(assets, "*.json", SearchOption.AllDirectories)
            .SelectMany(file => LevelName().Matches(File.ReadAllText(file)).Select(match => match.Groups[1].Value))
            .Select(name => others.GetValueOrDefault(name) ?? name.Replace('_', '-'))
            .Concat(LotteryMode.Prizes).Concat(Avatars(assets)).Distinct().Order()];
    }

    private static IEnumerable<string> Avatars(string assets) =>
        AvatarIcon().Matches(File.ReadAllText(Path.Combine(assets, "Cosmetics", "AvatarList.json")))
            .Select(match => match.Groups[1].Value);

    [GeneratedRegex("\"levelName\": *\"([^\"]+)\"")] private static partial Regex LevelName();
    [GeneratedRegex("\"icon\": *\"([^\"]+)\"")] private static partial Regex AvatarIcon();
}
