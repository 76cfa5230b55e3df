using System.Text.RegularExpressions;

namespace Zimoweave.Art;

/// <summary>
/// Finds the icons that the game shows large, and that therefore need a second, larger file: the pictures that won
/// levels reveal across the whole board, and avatars, which are given as presents. Further ones have a plus in
/// icons.txt.
/// </summary>
internal static partial class LargePictures
{
    /// <summary>
    /// The side in pixels, and the WebP quality. The quality can be low, because these icons have soft colours and are
    /// shown on a plain background.
    /// </summary>
    public const int Side = 720, Quality = 72;

    public static string[] FindIn(string assets)
    {
        string iconTable = File.ReadAllText(Path.Combine(assets, "settings", "LevelIcons.txt"));
        var iconsByLevelName = TextTable.Read(iconTable).Texts;
        return [.. Directory.EnumerateFiles(assets, "*.json", SearchOption.AllDirectories)
            .SelectMany(file => LevelName().Matches(File.ReadAllText(file)).Select(match => match.Groups[1].Value))
            .Select(name => iconsByLevelName.GetValueOrDefault(name) ?? name.Replace('_', '-'))
            .Concat(LotteryMode.Prizes).Concat(FindAvatars(assets)).Distinct().Order()];
    }

    private static IEnumerable<string> FindAvatars(string assets) =>
        AvatarIcon().Matches(File.ReadAllText(Path.Combine(assets, "Cosmetics", "AvatarList.json")))
            .Select(match => match.Groups[1].Value);

    [GeneratedRegex("\"levelName\": *\"([^\"]+)\"")] private static partial Regex LevelName();
    [GeneratedRegex("\"icon\": *\"([^\"]+)\"")] private static partial Regex AvatarIcon();
}
