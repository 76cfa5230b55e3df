namespace Zimoweave;

/// <summary>A feature's rows of the testers' menu. They stand in its folder, and are found by themselves.</summary>
public abstract class TestersRows
{
    public abstract void Fill(TestersPages pages);
}

/// <summary>What a tester may do at once, in the order of the places.</summary>
/// <param name="Do">Gets what was typed.</param>
/// <param name="Asks">Something is to be typed first.</param>
public sealed record TestersRow(int Place, string Label, Action<string> Do, bool Asks = false);

public sealed class TestersPage(string title)
{
    private readonly List<TestersRow> rows = [];

    public string Title => title;
    public IEnumerable<TestersRow> Rows => rows.OrderBy(row => row.Place);

    public void Button(int place, string label, Action act) => rows.Add(new(place, label, _ => act()));

    /// <summary>What isn't a number changes nothing.</summary>
    public void Number(int place, string label, Action<int> act) => rows.Add(new(place, label, typed =>
    {
        if (int.TryParse(typed, out int number)) act(number);
        else Log.Warn($"{label}: {typed} is no number");
    }, Asks: true));
}

/// <summary>All pages, with the rows of every feature.</summary>
public sealed class TestersPages
{
    public TestersPage LiveOps { get; } = new("LIVEOPS");

    public TestersPages()
    {
        foreach (var type in Kinds.Of<TestersRows>()) ((TestersRows)Activator.CreateInstance(type)!).Fill(this);
    }
}
