using System.Globalization;

namespace Zimoweave;

/// <summary>
/// Writes numbers and dates as the player's language does. The formats are listed here, because the game is built
/// without the system's data on languages.
/// </summary>
public static class Numbers
{
    /// <param name="Thousands">The character between groups of three digits.</param>
    /// <param name="From">Smaller numbers are written without that character.</param>
    private sealed record NumberFormat(string Date, string Thousands = ",", int From = 1_000);

    private const string NoBreakSpace = "\u00A0";
    private static readonly NumberFormat english = new("M/d/yyyy");
    private static readonly Dictionary<Language, NumberFormat> others = new()
    {
        [Language.German] = new("d.M.yyyy", "."),
        [Language.Spanish] = new("d/M/yyyy", ".", 10_000),
        [Language.French] = new("dd/MM/yyyy", NoBreakSpace),
        [Language.Japanese] = new("yyyy/MM/dd"),
        [Language.Italian] = new("dd/MM/yyyy", "."),
        [Language.Korean] = new("yyyy. M. d."),
        [Language.Portuguese] = new("dd/MM/yyyy", "."),
        [Language.Dutch] = new("d-M-yyyy", "."),
        [Language.Polish] = new("d.MM.yyyy", NoBreakSpace, 10_000),
        [Language.Czech] = new("d. M. yyyy", NoBreakSpace),
        [Language.ChineseTraditional] = new("yyyy/M/d"),
        [Language.ChineseSimplified] = new("yyyy/M/d"),
    };

    private static NumberFormat CurrentFormat =>
        others.GetValueOrDefault(LanguageController.Instance.Language, english);

    /// <summary>Returns a number as text, such as 1,240.</summary>
    public static string Format(int number)
    {
        var format = CurrentFormat;
        string text = number.ToString(Math.Abs((long)number) < format.From ? "D" : "N0", CultureInfo.InvariantCulture);
        return text.Replace(",", format.Thousands);
    }

    /// <summary>Returns a date as text, such as 3/24/2026.</summary>
    public static string Format(DateTime day) => day.ToString(CurrentFormat.Date, CultureInfo.InvariantCulture);

    /// <summary>Returns a day of the year as text, such as Mar 24.</summary>
    public static string FormatDay(DateTime day) => Text.Misc("day_of_month", ("DAY", day.Day),
        ("MONTH", Text.Misc("months_short").Split(' ')[day.Month - 1]));
}
