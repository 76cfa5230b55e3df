using System.Globalization;

namespace Zimoweave;

/// <summary>The boards of duels, by number. Number 0 belongs to the tutorial, and is never drawn at random.</summary>
public static class DuelBoards
{
    public const string TutorialBoard = "0";

    /// <summary>Returns the board's number, or -1 if the name isn't one.</summary>
    private static int ParseNumber(string? name) =>
        int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : -1;
    private static string GetPath(int number) => $"ZimoClash/ClashLevel{number}";

    public static TextAsset? Load(string name) => TextAsset.Load(GetPath(ParseNumber(name)));

    /// <summary>
    /// True if a duel can be played on this board. The name may come from another player, so it has to be checked.
    /// </summary>
    public static bool IsPlayable(string? name) =>
        ParseNumber(name) is > 0 and var number && App.Current.Assets.Has(GetPath(number) + ".json");

    public static string PickRandom()
    {
        int count = 0;  // the boards are numbered from 1 without gaps
        while (IsPlayable($"{count + 1}")) count++;
        return $"{App.Current.Random.Next(count) + 1}";
    }
}
