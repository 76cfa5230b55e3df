namespace Zimoweave;

/// <summary>What the player's own desktop says while the game is away.</summary>
/// <param name="Id">Its place in the list of all.</param>
/// <param name="At">UTC. None, or a moment that is over: there is nothing to remind of.</param>
/// <param name="Title">A key of the table "Notifications", as the message.</param>
public sealed record Reminder(int Id, DateTime? At, string Title, string Message)
{
    private sealed class Draws : Dictionary<int, int>;

    /// <summary>One of several texts. It is drawn once in a run of the game.</summary>
    public Reminder(int id, DateTime? at, params (string Title, string Message)[] texts)
        : this(id, at, Drawn(id, texts).Title, Drawn(id, texts).Message) { }

    /// <summary>Texts whose keys end with these numbers.</summary>
    public Reminder(int id, DateTime? at, int first, int last)
        : this(id, at, [.. Enumerable.Range(first, last - first + 1).Select(n => ($"title_{n}", $"message_{n}"))]) { }

    private static (string Title, string Message) Drawn(int id, (string, string)[] texts)
    {
        var draws = App.One<Draws>();
        if (!draws.ContainsKey(id)) draws[id] = App.Current.Random.Next(texts.Length);
        return texts[draws[id]];
    }
}
