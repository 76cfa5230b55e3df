using System.Text.RegularExpressions;

namespace Zimoweave;

/// <summary>
/// Chooses between singular and plural: "{count|cell|cells}" in a text becomes the form that fits the number.
/// </summary>
internal static class Plurals
{
    public static string Fill(string text, string name, string value, Language language)
    {
        for (int from; (from = text.IndexOf("{" + name + "|", StringComparison.Ordinal)) >= 0;)
        {
            int to = text.IndexOf('}', from);
            if (to < 0) break;
            string[] forms = text[(from + name.Length + 2)..to].Split('|');
            text = text[..from] + forms[Math.Min(FormOf(value, language), forms.Length - 1)] + text[(to + 1)..];
        }
        return text;
    }

    /// <summary>
    /// Returns the index of the right form. Also reads numbers such as "1,200", and those between colour tags. What
    /// isn't a number takes the last form.
    /// </summary>
    private static int FormOf(string value, Language language)
    {
        if (!long.TryParse(Regex.Replace(value, "<[^>]*>|[^0-9]", ""), out long number)) return int.MaxValue;
        return language switch
        {
            Language.Czech => number switch { 1 => 0, >= 2 and <= 4 => 1, _ => 2 },
            Language.Polish => number == 1 ? 0
                : number % 10 is >= 2 and <= 4 && number % 100 is < 12 or > 14 ? 1 : 2,
            Language.French or Language.Portuguese => number < 2 ? 0 : 1,
            _ => number == 1 ? 0 : 1,
        };
    }
}
