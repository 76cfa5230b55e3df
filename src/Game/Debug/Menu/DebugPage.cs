using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>
/// The rows that a feature adds to the debug menu. Each subclass is in the folder of its feature, and is found
/// automatically.
/// </summary>
public abstract class DebugRows
{
    public abstract void Fill(DebugPages pages);

    protected static void Open(PopupType popup, object? with = null) => PopupManager.Instance.ShowPopupNow(popup, with);

    /// <summary>Sends the player's state to the server's leaderboard.</summary>
    protected static void Send(LeaderboardBase board) =>
        WebServiceController.Instance.Request(board.UpdateLeaderboard());

    /// <summary>
    /// Returns the object that a row works on, such as an event's configuration. If there is none, throws an error that
    /// is logged.
    /// </summary>
    protected static T Require<T>(T? thing, [CallerArgumentExpression(nameof(thing))] string what = "")
        where T : class =>
        thing ?? throw new InvalidOperationException($"There is no {what} now");

    // ---- input that a row can ignore without a message
    protected static bool IsEmpty(string typed) => typed == "";
    protected static bool IsNotNumber(string typed) => !int.TryParse(typed, CultureInfo.InvariantCulture, out _);
}

/// <summary>
/// A page of the debug menu. Each call adds a row. Rows are sorted by their places, and close the menu after their work
/// unless "stays" is set.
/// </summary>
public sealed class DebugPage(string title)
{
    private readonly SortedList<int, NamedAction> rows = [];

    public string Title => title;
    public IReadOnlyDictionary<int, NamedAction> Places => rows;
    public IEnumerable<NamedAction> Rows => rows.Values;
    /// <summary>A place after all other rows, for a new row that needs no fixed place.</summary>
    public int Last => Math.Max(1000, rows.Keys.LastOrDefault() + 1);

    public void Button(int place, string label, Action act, bool stays = false) =>
        Add(place, new ButtonAction(label, act, stays));

    public void Toggle(int place, string label, bool isOn, Action<bool> act, bool stays = false) =>
        Add(place, new ToggleAction(label, act, stays) { startValue = isOn });

    /// <summary>Adds a field for whole numbers. Any other input changes nothing, and is logged.</summary>
    public void Number(
        int place, string label, Action<int> act, bool stays = false, Func<string, bool>? ignores = null) =>
        Text(place, label, typed => act(int.Parse(typed, CultureInfo.InvariantCulture)), stays, ignores);

    public void Decimal(int place, string label, Action<double> act, bool stays = false) =>
        Text(place, label, typed => act(double.Parse(typed, CultureInfo.InvariantCulture)), stays);

    public void Text(
        int place, string label, Action<string> act, bool stays = false, Func<string, bool>? ignores = null) =>
        Add(place, new InputFieldAction(label, act, stays) { Ignores = ignores });

    /// <summary>Adds a list of options. The menu stays open after a choice.</summary>
    public void Dropdown(int place, string label, IEnumerable<string> options, Action<int> act, int chosen = 0) =>
        Add(place, new DropdownAction(label, [.. options], act) { startValue = chosen });

    public void Spacer(int place) => Add(place, new SpacerAction());

    private void Add(int place, NamedAction row)
    {
        if (!rows.TryAdd(place, row)) Log.Error($"{title} has two rows {place}: {rows[place].Name} and {row.Name}");
    }
}
