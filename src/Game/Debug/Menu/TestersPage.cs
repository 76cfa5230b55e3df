namespace Zimoweave;

/// <summary>A feature's rows of the testers' menu. They stand in its folder, and are found by themselves.</summary>
public abstract class TestersRows
{
    public abstract void Fill(TestersPages pages);
}

/// <summary>
/// A page of the testers' menu: a line makes a row. Rows stand in the order of their places, and close the menu when
/// they have done their work, unless they say that it stays.
/// </summary>
public sealed class TestersPage(string title)
{
    private readonly SortedList<int, NamedAction> rows = [];

    public string Title => title;
    public IEnumerable<NamedAction> Rows => rows.Values;

    public void Button(int place, string label, Action act, bool stays = false) =>
        Add(place, new ButtonAction(label, Then(act, stays)));

    public void Toggle(int place, string label, bool isOn, Action<bool> act) =>
        Add(place, new ToggleAction(label, act) { startValue = isOn });

    /// <summary>What isn't a whole number changes nothing, and says so in the log.</summary>
    public void Number(int place, string label, Action<int> act, bool stays = false) =>
        Typed(place, label, int.TryParse, act, stays);

    public void Decimal(int place, string label, Action<float> act, bool stays = false) =>
        Typed(place, label, static (string? text, out float number) => float.TryParse(text,
            System.Globalization.CultureInfo.InvariantCulture, out number), act, stays);

    public void Text(int place, string label, Action<string> act, bool stays = false) =>
        Add(place, new InputFieldAction(label, typed => Then(() => act(typed), stays)()));

    public void Dropdown(int place, string label, IEnumerable<string> options, Action<int> act, int chosen = 0) =>
        Add(place, new DropdownAction(label, [.. options], act) { startValue = chosen });

    public void Spacer(int place) => Add(place, new SpacerAction());

    private delegate bool Reader<T>(string? text, out T value);

    private void Typed<T>(int place, string label, Reader<T> read, Action<T> act, bool stays) =>
        Add(place, new InputFieldAction(label, typed =>
        {
            if (read(typed, out var value)) Then(() => act(value), stays)();
            else if (typed != "") Log.Warn($"{label}: {typed} is no number");
        }));

    private void Add(int place, NamedAction row)
    {
        if (!rows.TryAdd(place, row)) Log.Error($"{title} has two rows {place}: {rows[place].Name} and {row.Name}");
    }

    /// <summary>An action that fails leaves the menu open.</summary>
    private static Action Then(Action act, bool stays) => () =>
    {
        act();
        if (!stays && DebugTool.Instance.IsOpen) DebugTool.Instance.ToggleTestingTools();
    };
}
