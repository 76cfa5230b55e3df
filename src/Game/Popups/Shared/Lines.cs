namespace Zimoweave;

/// <summary>
/// A list on a popup to which features of the game add their lines, each at its own place. A line is asked for when the
/// popup opens; one that has nothing to say is left out.
/// </summary>
public abstract class Lines<TPlace, TLine> where TPlace : struct, Enum where TLine : class
{
    private readonly SortedDictionary<TPlace, Func<TLine?>> lines = [];

    public void Add(TPlace place, Func<TLine?> line) => lines[place] = line;

    public TLine[] Now() => Now(_ => true);

    public TLine[] Now(Func<TPlace, bool> which)
    {
        var now = new List<TLine>();
        // One that is asked may wake a feature that adds its own.
        foreach (var (place, line) in lines.Where(line => which(line.Key)).ToArray())
            Log.Guard(() => { if (line() is { } said) now.Add(said); }, place);
        return [.. now];
    }
}
