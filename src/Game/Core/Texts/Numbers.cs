using System.Globalization;

namespace Zimoweave;

/// <summary>Numbers and dates as the player's language writes them. The build knows no cultures.</summary>
public static class Numbers
{
    /// <param name="Thousands">What stands between them.</param>
    /// <param name="From">Shorter numbers have nothing there.</param>
    /// <param name="Million">Its short form; in the East one counts in ten thousands.</param>
    private sealed record Writing(string Date, string Thousands = ",", int From = 1_000, string Million = "M")
    {
        public bool CountsMyriads => Million is "万" or "萬" or "만";
        public string Point => Thousands == "," ? "." : ",";
    }

    private const string Space = "\u00A0";
    private static readonly Writing english = new("M/d/yyyy");
    private static readonly Dictionary<Language, Writing> others = new()
    {
        [Language.German] = new("d.M.yyyy", ".", Million: Space + "Mio."),
        [Language.Spanish] = new("d/M/yyyy", ".", 10_000, Space + "M"),
        [Language.French] = new("dd/MM/yyyy", Space, Million: Space + "M"),
        [Language.Japanese] = new("yyyy/MM/dd", Million: "万"),
        [Language.Italian] = new("dd/MM/yyyy", ".", Million: Space + "Mln"),
        [Language.Korean] = new("yyyy. M. d.", Million: "만"),
        [Language.Portuguese] = new("dd/MM/yyyy", ".", Million: Space + "mi"),
        [Language.Dutch] = new("d-M-yyyy", ".", Million: Space + "mln."),
        [Language.Polish] = new("d.MM.yyyy", Space, 10_000, Space + "mln"),
        [Language.Czech] = new("d. M. yyyy", Space, Million: Space + "mil."),
        [Language.ChineseTraditional] = new("yyyy/M/d", Million: "萬"),
        [Language.ChineseSimplified] = new("yyyy/M/d", Million: "万"),
    };

    private static Writing Now => others.GetValueOrDefault(LanguageController.Instance.Language, english);

    /// <summary>1,240</summary>
    public static string Written(int number)
    {
        var writing = Now;
        string text = number.ToString(Math.Abs((long)number) < writing.From ? "D" : "N0", CultureInfo.InvariantCulture);
        return text.Replace(",", writing.Thousands);
    }

    /// <summary>Where there is little room: 1.2M from a million on. It never promises more than there is.</summary>
    public static string Short(int number)
    {
        if (number < 1_000_000) return Written(number);
        var writing = Now;
        if (writing.CountsMyriads) return Written(number / 10_000) + writing.Million;
        int tenths = number / 100_000;
        string part = tenths % 10 == 0 || tenths >= 1_000 ? "" : $"{writing.Point}{tenths % 10}";
        return $"{tenths / 10}{part}{writing.Million}";
    }

    /// <summary>3/24/2026</summary>
    public static string Written(DateTime day) => day.ToString(Now.Date, CultureInfo.InvariantCulture);
}
