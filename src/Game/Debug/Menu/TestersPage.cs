using System.Globalization;
using System.Runtime.CompilerServices;

namespace Zimoweave;

/// <summary>A feature's rows of the testers' menu. They stand in its folder, and are found by themselves.</summary>
public abstract class TestersRows
{
    public abstract void Fill(TestersPages pages);

    protected static void Open(PopupType popup, object? with = null) => PopupManager.Instance.ShowPopupNow(popup, with);

    /// <summary>Tells the others on the board.</summary>
    protected static void Send(LeaderboardBase board) =>
        WebServiceController.Instance.Request(board.UpdateLeaderboard());

    /// <summary>What a row works on, such as an event's configuration. Without it there is a line in the log.</summary>
    protected static T Need<T>(T? thing, [CallerArgumentExpression(nameof(thing))] string what = "") where T : class =>
        thing ?? throw new InvalidOperationException($"There is no {what} now");

    // ---- what a row can pass over without a word
    protected static bool Nothing(string typed) => typed == "";
    protected static bool NoNumber(string typed) => !int.TryParse(typed, CultureInfo.InvariantCulture, out _);
}

/// <summary>
/// A page of the testers' menu: a line makes a row. Rows stand in the order of their places, and close the menu when
/// they have done their work, unless they say that it stays.
/// </summary>
public sealed class TestersPage(string title)
{
    private readonly SortedList<int, NamedAction> rows = [];

    public string Title => title;
    public IReadOnlyDictionary<int, NamedAction> Places => rows;
    public IEnumerable<NamedAction> Rows => rows.Values;
    /// <summary>Behind all others: for a new row, that nobody looks for at a place of its own.</summary>
    public int Last => Math.Max(1000, rows.Keys.LastOrDefault() + 1);

    public void Button(int place, string label, Action act, bool stays = false) =>
        Add(place, new ButtonAction(label, act, stays));

    public void Toggle(int place, string label, bool isOn, Action<bool> act, bool stays = false) =>
        Add(place, new ToggleAction(label, act, stays) { startValue = isOn });

    /// <summary>What isn't a whole number changes nothing, and says so in the log.</summary>
    public void Number(
        int place, string label, Action<int> act, bool stays = false, Func<string, bool>? ignores = null) =>
        Text(place, label, typed => act(int.Parse(typed, CultureInfo.InvariantCulture)), stays, ignores);

    public void Decimal(int place, string label, Action<double> act, bool stays = false) =>
        Text(place, label, typed => act(double.Parse(typed, CultureInfo.InvariantCulture)), stays);

    public void Text(
        int place, string label, Action<string> act, bool stays = false, Func<string, bool>? ignores = null) =>
        Add(place, new InputFieldAction(label, act, stays) { Ignores = ignores });

    /// <summary>The menu stays.</summary>
    public void Dropdown(int place, string label, IEnumerable<string> options, Action<int> act, int chosen = 0) =>
        Add(place, new DropdownAction(label, [.. options], act) { startValue = chosen });

    public void Spacer(int place) => Add(place, new SpacerAction());

    private void Add(int place, NamedAction row)
    {
        if (!rows.TryAdd(place, row)) Log.Error($"{title} has two rows {place}: {rows[place].Name} and {row.Name}");
    }
}
