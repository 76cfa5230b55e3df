namespace Zimoweave;

/// <summary>An event has paid something.</summary>
/// <param name="listed">Sweets that stood in its own list; 0: the season has a price for the reason.</param>
public readonly record struct CollectionPayout(string eventName, int version, string reason, int listed = 0)
{
    private const char Between = '|';

    public CollectionSourceId Source => CollectionSourceKind.Parse(eventName);

    /// <summary>Each of these pays once. An event that doesn't tell its version is in its current one.</summary>
    public string Key => string.Join(Between, Source,
        version > 0 ? version : CollectionSourceKind.Of(Source).Live?.Record?.version ?? 0, reason);

    /// <summary>It has to wait until this season begins for the player; 0: until its configuration is there.</summary>
    public string PendingEntry(int season) => string.Join(Between, eventName, version, reason, listed, season);
    public static bool WasKeptFor(string entry, int season) =>
        entry.Split(Between) is [_, _, _, _, var kept] && kept == $"{season}";

    /// <summary>None, if it can't be read.</summary>
    public static CollectionPayout? Read(string entry) =>
        entry.Split(Between) is [var name, var version, var reason, var listed, _]
            && int.TryParse(version, out int run) && int.TryParse(listed, out int tokens)
                ? new(name, run, reason, tokens) : null;
}
