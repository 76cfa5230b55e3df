using System.Globalization;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Reads values from texts, writes values for the log, and does small calculations.</summary>
public static partial class Util
{
    /// <summary>
    /// Returns the whole number in a text, without decimal places. If the text isn't a number, returns the default.
    /// </summary>
    public static int SafeParseStringToInt(string? text, int defaultValue = 0)
    {
        if (int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int whole)) return whole;
        bool isNumber = double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number);
        return isNumber && Math.Abs(number) <= int.MaxValue ? (int)number : defaultValue;
    }

    /// <summary>
    /// Returns the whole number in a text. A missing text is 0; anything that isn't a number is logged and gives the
    /// default.
    /// </summary>
    public static int CustomConvertToInt32(string? text, int defaultValue)
    {
        try
        {
            return Convert.ToInt32(text, CultureInfo.InvariantCulture);
        }
        catch (Exception e)
        {
            Log.Error(e, $"number '{text}'");
            return defaultValue;
        }
    }

    /// <summary>Returns the member with exactly this name, or the default.</summary>
    public static T ToEnum<T>(string? text, T defaultValue) where T : struct, Enum =>
        text != null && Enum.IsDefined(typeof(T), text) ? Enum.Parse<T>(text) : defaultValue;

    /// <summary>
    /// Reads a JSON text. Returns false if it is damaged. The text "null" counts as valid, and gives null.
    /// </summary>
    public static bool TryDeserialize<T>(string json, out T? result)
    {
        try
        {
            result = JsonConvert.DeserializeObject<T>(json);
            return true;
        }
        catch (JsonException e)
        {
            Log.Print(Console.Out, "Failed to deserialize: " + e.Message);
            result = default;
            return false;
        }
    }

    public static string DictToString<T>(IEnumerable<KeyValuePair<string, T>>? map) =>
        map == null ? "null" : string.Concat(map.Select(pair => $"{pair.Key}: {pair.Value} | "));
    public static string ListToString<T>(IEnumerable<T>? list) =>
        list == null ? "null" : string.Concat(list.Select(item => $"{item} | "));
    public static string RewardListToString(IEnumerable<Reward>? list) =>
        list == null ? "null" : string.Concat(list.Select(reward => $"{reward.type}: {reward.amount} | "));

    /// <summary>Puts spaces between the words of a name: "BeeTile2" becomes "Bee Tile 2".</summary>
    public static string SplitCamelCase(string text) => InnerWord().Replace(text, " $0");

    [GeneratedRegex(@"\B[A-Z0-9]")] private static partial Regex InnerWord();

    /// <summary>Returns how much of each thing the rewards contain in all.</summary>
    public static Dictionary<string, int> ConvertListRewardToDictStringInt(IEnumerable<Reward> rewards) =>
        rewards.GroupBy(r => r.type).ToDictionary(g => g.Key.ToString(), g => g.Sum(r => r.amount));

    /// <summary>Returns a new list in random order.</summary>
    public static List<T> ShuffleList<T>(List<T> list) => list.ShuffleList();

    public static bool IsInRange(float value, float min, float max) => min <= value && value <= max;

    /// <summary>Returns the Y value at X on the straight line through two points.</summary>
    public static double CalculateStraightLineGraph(double x1, double y1, double x2, double y2, double valueX) =>
        y1 + (y2 - y1) / (x2 - x1) * (valueX - x1);

    /// <summary>Returns the rectangle, made larger around its middle.</summary>
    public static Rect ScaleRectByPercent(Rect rect, float percent = 0)
    {
        rect.Inflate(rect.Width * percent / 200, rect.Height * percent / 200);  // half of it on each side
        return rect;
    }

    /// <summary>
    /// Returns a random score for a bot: 22 or 24 points for each level that it has won, which are fewer than
    /// <paramref name="maxLevels"/>.
    /// </summary>
    public static int GetBotScoreByLevel(int maxLevels = 12) =>
        (20 + 2 * App.Current.Random.Next(1, 3)) * App.Current.Random.Next(maxLevels);
}
