/*
 * Keeps one JSON tree in memory that connected players read, write and watch by path. Writes all
 * pass through the indexer's setter, which stores the new root, then lets each link report to its
 * player, then raises Written, so that listeners see the new value. A link turns its player's
 * messages into such reads and writes, and on disposal writes the values left for that moment.
 */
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
            root = LiveValue.SetAt(root, path, SetServerTimes(value));
            // Loops over a copy, because a player's action may connect or dispose a link during
            // the loop.
            foreach (var link in links.ToArray()) link.SendValue(path);
            Written?.Invoke(path);
        }
    }

    /// <summary>Connects a player. Messages to them are passed to the action.</summary>
    public LiveConnection Connect(Action<LiveMessage> tell)
    {
        var link = new Link(this, tell);
        links.Add(link);
        return link;
    }

    private JToken? SetServerTimes(JToken? value)
    {
        // Plain values and null can't hold a placeholder; an object that equals it becomes the
        // clock's ticks, and other containers are searched part by part.
        if (value is not JContainer) return value;
        if (JToken.DeepEquals(value, LiveValue.ServerTime)) return clock().Ticks;
        // Works on a clone, so the sender's value keeps its placeholders.
        var dated = value.DeepClone();
        foreach (var part in dated.Children().ToArray())
        {
            var content = part is JProperty property ? property.Value : part;
            content.Replace(SetServerTimes(content) ?? JValue.CreateNull());
        }
        return dated;
    }

    private sealed class Link(LiveDatabase keeper, Action<LiveMessage> tell) : LiveConnection
    {
        private readonly HashSet<string> watchedPaths = [];
        private readonly Dictionary<string, JToken?> valuesAtEnd = [];
        /// <summary>
        /// Goes out with each watch report, to show which message was the last to arrive. Invalid
        /// messages count too.
        /// </summary>
        private long lastNumber;

        public override void Send(LiveMessage word)
        {
            lastNumber = word.Number;
            if (!LiveValue.IsValid(word.Path, word.Value)) return;
            switch (word.Act)
            {
                case LiveCommand.Set: keeper[word.Path] = word.Value; break;
                // If the current value differs from the expected one, no case matches: nothing is
                // written or sent.
                case LiveCommand.Swap when JToken.DeepEquals(keeper[word.Path], word.If):
                    keeper[word.Path] = word.Value;
                    break;
                case LiveCommand.Get: tell(word with { Value = LiveValue.GetAt(keeper.root, word.Path) }); break;
                // Watching a path again sends nothing, since Add then returns false.
                case LiveCommand.Watch when watchedPaths.Add(word.Path): SendValue(word.Path); break;
                case LiveCommand.AtEnd: valuesAtEnd[word.Path] = word.Value; break;
                case LiveCommand.Let:
                    watchedPaths.Remove(word.Path);
                    valuesAtEnd.Remove(word.Path);
                    break;
            }
        }

        public void SendValue(string path)
        {
            foreach (string place in watchedPaths)
                if (LiveValue.Overlaps(place, path))
                    tell(new LiveMessage(LiveCommand.Watch, place, LiveValue.GetAt(keeper.root, place), lastNumber));
        }

        public override void Dispose()
        {
            // Leaves the list first: a second call does nothing, and this player isn't told about
            // the writes that follow.
            if (!keeper.links.Remove(this)) return;
            foreach (var (path, value) in valuesAtEnd) keeper[path] = value;
        }
    }
}
