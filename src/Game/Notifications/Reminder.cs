namespace Zimoweave;

/// <summary>A notification that the player's desktop shows while they are away from the game.</summary>
/// <param name="Id">The number of the reminder, which also gives its place in the list.</param>
/// <param name="Time">The time in UTC. If it is null or over, there is nothing to remind of.</param>
/// <param name="Title">A key in the text table "Notifications", like Message.</param>
public sealed record Reminder(int Id, DateTime? Time, string Title, string Message)
{
    private sealed class ChosenTexts : Dictionary<int, int>;

    /// <summary>Creates a reminder with one of several texts. The text is chosen at random, once in each run.</summary>
    public Reminder(int id, DateTime? time, params (string Title, string Message)[] texts)
        : this(id, time, PickText(id, texts).Title, PickText(id, texts).Message) { }

    /// <summary>Creates a reminder with one of the texts whose keys end with these numbers.</summary>
    public Reminder(int id, DateTime? time, int firstText, int lastText)
        : this(id, time, [.. Enumerable.Range(firstText, lastText - firstText + 1)
            .Select(number => ($"title_{number}", $"message_{number}"))]) { }

    private static (string Title, string Message) PickText(int id, (string, string)[] texts)
    {
        var chosenTexts = App.Get<ChosenTexts>();
        if (!chosenTexts.ContainsKey(id)) chosenTexts[id] = App.Current.Random.Next(texts.Length);
        return texts[chosenTexts[id]];
    }
}
