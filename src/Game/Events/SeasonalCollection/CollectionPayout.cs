namespace Zimoweave;

/// <summary>A payment by another event, for which the player may also get sweets.</summary>
/// <param name="listed">The number of sweets in the event's own list of rewards. If it is 0, the season's configuration
/// decides the number by the reason.</param>
public readonly record struct CollectionPayout(string eventName, int version, string reason, int listed = 0)
{
    private const char Separator = '|';

    public CollectionSourceId Source => CollectionSourceKind.Parse(eventName);

    /// <summary>
    /// Identifies the payment, because each payment gives sweets only once. If the event doesn't tell its version, the
    /// version of its current run is used.
    /// </summary>
    public string Key => string.Join(Separator, Source,
        version > 0 ? version : CollectionSourceKind.Of(Source).Live?.Record?.version ?? 0, reason);

    /// <summary>
    /// Returns the text that keeps the payment in the save file until the season begins for the player.
    /// </summary>
    /// <param name="season">The version of the season; 0 if its configuration isn't known yet.</param>
    public string PendingEntry(int season) => string.Join(Separator, eventName, version, reason, listed, season);
    public static bool WasKeptFor(string entry, int season) =>
        entry.Split(Separator) is [_, _, _, _, var kept] && kept == $"{season}";

    /// <summary>Reads such a text. Returns null if it isn't valid.</summary>
    public static CollectionPayout? Parse(string entry) =>
        entry.Split(Separator) is [var name, var version, var reason, var listed, _]
            && int.TryParse(version, out int run) && int.TryParse(listed, out int tokens)
                ? new(name, run, reason, tokens) : null;
}
