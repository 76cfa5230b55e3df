using System.Globalization;

namespace Zimoweave;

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

    public void Button(int place, string label, Action action, bool stays = false) =>
        Add(place, new ButtonAction(label, action, stays));

    public void Toggle(int place, string label, bool isOn, Action<bool> action, bool stays = false) =>
        Add(place, new ToggleAction(label, action, stays) { startValue = isOn });

    /// <summary>Adds a field for whole numbers. Any other input changes nothing, and is logged.</summary>
    public void Number(
        int place, string label, Action<int> action, bool stays = false, Func<string, bool>? ignores = null) =>
        Text(place, label, input => action(int.Parse(input, CultureInfo.InvariantCulture)), stays, ignores);

    public void Decimal(int place, string label, Action<double> action, bool stays = false) =>
        Text(place, label, input => action(double.Parse(input, CultureInfo.InvariantCulture)), stays);

    public void Text(
        int place, string label, Action<string> action, bool stays = false, Func<string, bool>? ignores = null) =>
        Add(place, new InputFieldAction(label, action, stays) { Ignores = ignores });

    /// <summary>Adds a list of options. The menu stays open after a choice.</summary>
    public void Dropdown(int place, string label, IEnumerable<string> options, Action<int> action, int chosen = 0) =>
        Add(place, new DropdownAction(label, [.. options], action) { startValue = chosen });

    public void Spacer(int place) => Add(place, new SpacerAction());

    private void Add(int place, NamedAction row)
    {
        if (!rows.TryAdd(place, row)) Log.Error($"{title} has two rows {place}: {rows[place].Name} and {row.Name}");
    }
}
