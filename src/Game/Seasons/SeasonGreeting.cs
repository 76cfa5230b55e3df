namespace Zimoweave;

/// <summary>What Zimo says about the season: once, each time the game is started.</summary>
public sealed class SeasonGreeting
{
    private const string Key = "greeting";
    private ActiveSeasonality said;

    /// <summary>Null when there is nothing to say, or nothing more.</summary>
    public static string? Next()
    {
        var (now, memory) = (SkinableResourceProvider.ActiveSeasonality, App.One<SeasonGreeting>());
        string words = SkinableResourceProvider.TextKey(LocalizationTable.Misc, Key);
        if (memory.said == now || words == Key) return null;
        memory.said = now;
        return Text.Misc(words);
    }
}
