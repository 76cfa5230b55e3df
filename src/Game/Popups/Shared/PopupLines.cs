namespace Zimoweave;

/// <summary>
/// The base class of lists on popups to which features add lines, each at its own place. The lines are asked for when
/// the popup opens, and may return null if there is nothing to show.
/// </summary>
public abstract class PopupLines<TPlace, TLine> where TPlace : struct, Enum where TLine : class
{
    private readonly SortedDictionary<TPlace, Func<TLine?>> lines = [];

    public void Add(TPlace place, Func<TLine?> getLine) => lines[place] = getLine;

    public TLine[] GetLines() => GetLines(_ => true);

    public TLine[] GetLines(Func<TPlace, bool> isIncluded)
    {
        var result = new List<TLine>();
        // A copy, because asking a line may create a feature that adds a line of its own.
        foreach (var (place, getLine) in lines.Where(entry => isIncluded(entry.Key)).ToArray())
        {
            Log.Guard(() =>
            {
                if (getLine() is { } line) result.Add(line);
            }, place);
        }
        return [.. result];
    }
}
