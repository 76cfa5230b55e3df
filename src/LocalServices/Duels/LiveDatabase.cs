using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// Holds the shared tree of data on which duels are played. Tells each player about changes in the parts that they
/// watch.
/// </summary>
public sealed class LiveDatabase(Func<DateTime> clock)
{
    private readonly List<Link> links = [];
    private JToken? root;

    /// <summary>Raised after each write, with the path that was written.</summary>
    public event Action<string>? Written;

    public JToken? this[string path]
    {
        get => LiveValue.RestoreLists(LiveValue.GetAt(root, path));
        set
        {
            root = LiveValue.SetAt(root, path, Dated(value));
            foreach (var link in links.ToArray()) link.TellOf(path);
            Written?.Invoke(path);
        }
    }

    /// <summary>Connects a player. Messages to them are passed to the action.</summary>
    public LiveConnection Connect(Action<LiveWord> tell)
    {
        var link = new Link(this, tell);
        links.Add(link);
        return link;
    }

    private JToken? Dated(JToken? value)
    {
        if (value is not JContainer) return value;
        if (JToken.DeepEquals(value, LiveValue.ServerTime)) return clock().Ticks;
        var dated = value.DeepClone();
        foreach (var part in dated.Children().ToArray())
            (part is JProperty property ? property.Value : part).Replace(
                Dated(part is JProperty p ? p.Value : part) ?? JValue.CreateNull());
        return dated;
    }

    private sealed class Link(LiveDatabase keeper, Action<LiveWord> tell) : LiveConnection
    {
        private readonly HashSet<string> watched = [];
        private readonly Dictionary<string, JToken?> atEnd = [];
        private long heard;

        public override void Send(LiveWord word)
        {
            heard = word.Number;
            if (!LiveValue.IsValid(word.Path, word.Value)) return;
            switch (word.Act)
            {
                case LiveCommand.Set: keeper[word.Path] = word.Value; break;
                case LiveCommand.Swap when JToken.DeepEquals(keeper[word.Path], word.If):
                    keeper[word.Path] = word.Value;
                    break;
                case LiveCommand.Get: tell(word with { Value = LiveValue.GetAt(keeper.root, word.Path) }); break;
                case LiveCommand.Watch when watched.Add(word.Path): TellOf(word.Path); break;
                case LiveCommand.AtEnd: atEnd[word.Path] = word.Value; break;
                case LiveCommand.Let: watched.Remove(word.Path); atEnd.Remove(word.Path); break;
            }
        }

        public void TellOf(string path)
        {
            foreach (string place in watched)
                if (LiveValue.Overlaps(place, path))
                    tell(new LiveWord(LiveCommand.Watch, place, LiveValue.GetAt(keeper.root, place), heard));
        }

        public override void Dispose()
        {
            if (!keeper.links.Remove(this)) return;
            foreach (var (path, value) in atEnd) keeper[path] = value;
        }
    }
}
