namespace Zimoweave;

/// <summary>Finds banned words in the names that players type, also when they hide behind digits or dots.</summary>
public sealed class ProfanityFilter
{
    private static readonly char[] separators = [' ', '_', '-', '.'], lineEnds = ['\r', '\n'];
    private const string Punctuation = ".,!?;:\"'()[]{}";
    // Characters that replace letters, and the letters for which they may stand. A 3 can be an e or an s, so a text
    // with a 3 is checked twice.
    private const string Lookalikes = "!1#$504@7l3", FirstReading = "iihssoaatie", SecondReading = "iihssoaatls";

    private HashSet<string> bannedWords = [], whiteList = [];

    public static ProfanityFilter Instance => App.Get<ProfanityFilter>();
    public bool IsInitialized { get; private set; }

    public void Init()
    {
        if (IsInitialized) return;
        bannedWords = LoadWordsFromFile("ProfanityList");
        whiteList = LoadWordsFromFile("WhiteList");
        IsInitialized = true;
    }

    private static HashSet<string> LoadWordsFromFile(string name)
    {
        if (App.Current.Assets.ReadText($"texts/{name}.txt") is not { } text)
        {
            Log.Error($"ProfanityFilter: {name}.txt not found in Resources");
            return [];
        }
        const StringSplitOptions options = StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries;
        return new(text.Split(lineEnds, options), StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>True if a text contains a banned word. Before <see cref="Init"/>, nothing is banned.</summary>
    public bool ContainsProfanity(string? text)
    {
        if (string.IsNullOrWhiteSpace(text) || whiteList.Contains(text.Trim())) return false;
        if (text.Split(separators).Any(word => bannedWords.Contains(word.Trim(Punctuation.ToCharArray())))) return true;
        string lower = text.ToLowerInvariant();
        List<string> readings = [RemoveSeparators(lower), RemoveSeparators(ReplaceLookalikes(lower, FirstReading))];
        if (lower.Contains('3')) readings.Add(RemoveSeparators(ReplaceLookalikes(lower, SecondReading)));
        return bannedWords.Any(word => readings.Any(reading => reading.Contains(word, StringComparison.Ordinal)));
    }

    private static string RemoveSeparators(string text) => string.Concat(text.Split(separators));

    private static string ReplaceLookalikes(string text, string reading) =>
        string.Concat(text.Select(c => Lookalikes.IndexOf(c) is >= 0 and var index ? reading[index] : c));
}
