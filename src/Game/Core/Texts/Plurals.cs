using System.Text.RegularExpressions;

namespace Zimoweave;

/// <summary>
/// Chooses between singular and plural: "{count|cell|cells}" in a text becomes the form that fits the number.
/// </summary>
internal static class Plurals
{
    public static string Fill(string text, string name, string value, Language language)
    {
        string opening = "{" + name + "|";
        while (true)
        {
            int start = text.IndexOf(opening, StringComparison.Ordinal);
            int end = start < 0 ? -1 : text.IndexOf('}', start);
            if (end < 0) return text;
            string[] forms = text[(start + opening.Length)..end].Split('|');
            string form = forms[Math.Min(GetFormIndex(value, language), forms.Length - 1)];
            text = text[..start] + form + text[(end + 1)..];
        }
    }

    /// <summary>
    /// Returns the index of the right form. Also reads numbers such as "1,200", and those between colour tags. What
    /// isn't a number takes the last form.
    /// </summary>
    private static int GetFormIndex(string value, Language language)
    {
        if (!long.TryParse(Regex.Replace(value, "<[^>]*>|[^0-9]", ""), out long number)) return int.MaxValue;
        return language switch
        {
            Language.Czech => number switch { 1 => 0, >= 2 and <= 4 => 1, _ => 2 },
            Language.Polish => GetPolishFormIndex(number),
            Language.French or Language.Portuguese => number < 2 ? 0 : 1,
            _ => number == 1 ? 0 : 1,
        };
    }

    private static int GetPolishFormIndex(long number)
    {
        if (number == 1) return 0;
        bool endsWithTwoToFour = number % 10 is >= 2 and <= 4 && number % 100 is < 12 or > 14;
        return endsWithTwoToFour ? 1 : 2;
    }
}
