namespace Zimoweave;

/// <summary>A payment by another event, for which the player may also get sweets.</summary>
/// <param name="listedTokens">The number of sweets in the event's own list of rewards. If it is 0, the season's
/// configuration decides the number by the reason.</param>
public readonly record struct CollectionPayout(string eventName, int version, string reason, int listedTokens = 0)
{
    private const char Separator = '|';

    public CollectionSourceId Source => CollectionSourceKind.Parse(eventName);

    /// <summary>
    /// Identifies the payment, because each payment gives sweets only once. If the event doesn't tell its version, the
    /// version of its current run is used.
    /// </summary>
    public string Key
    {
        get
        {
            int run = version > 0 ? version : CollectionSourceKind.Of(Source).Live?.Record?.version ?? 0;
            return string.Join(Separator, Source, run, reason);
        }
    }

    /// <summary>
    /// Returns the text that keeps the payment in the save file until the season begins for the player.
    /// </summary>
    /// <param name="season">The version of the season; 0 if its configuration isn't known yet.</param>
    public string PendingEntry(int season) => string.Join(Separator, eventName, version, reason, listedTokens, season);

    /// <summary>Reads a text from <see cref="PendingEntry"/>. Returns null if it isn't valid.</summary>
    public static CollectionPayout? Parse(string entry)
    {
        if (entry.Split(Separator) is not [var eventName, var versionText, var reason, var tokensText, _]) return null;
        if (!int.TryParse(versionText, out int version) || !int.TryParse(tokensText, out int tokens)) return null;
        return new(eventName, version, reason, tokens);
    }

    /// <summary>True if a text from <see cref="PendingEntry"/> belongs to this version of the season.</summary>
    public static bool WasKeptFor(string entry, int season) =>
        entry.Split(Separator) is [_, _, _, _, var keptSeason] && keptSeason == $"{season}";
}
