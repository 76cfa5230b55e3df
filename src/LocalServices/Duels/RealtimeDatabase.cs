using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// Holds the shared tree of data on which duels are played. Tells each player about changes in the parts that they
/// watch.
/// </summary>
public sealed class RealtimeDatabase(Func<DateTime> clock)
{
    private readonly List<Connection> connections = [];
    private JToken? root;

    /// <summary>Raised after each write, with the path that was written.</summary>
    public event Action<string>? Written;

    public JToken? this[string path]
    {
        get => RealtimeValue.RestoreLists(RealtimeValue.GetAt(root, path));
        set
        {
            root = RealtimeValue.SetAt(root, path, SetServerTimes(value));
            foreach (var connection in connections.ToArray()) connection.ReportChange(path);
            Written?.Invoke(path);
        }
    }

    /// <summary>Connects a player. Messages to them are passed to the action.</summary>
    public RealtimeConnection Connect(Action<RealtimeMessage> sendToPlayer)
    {
        var connection = new Connection(this, sendToPlayer);
        connections.Add(connection);
        return connection;
    }

    /// <summary>Fills in the current time wherever the value has a placeholder for it.</summary>
    private JToken? SetServerTimes(JToken? value)
    {
        if (value is not JContainer) return value;
        if (JToken.DeepEquals(value, RealtimeValue.ServerTime)) return clock().Ticks;
        var result = value.DeepClone();
        foreach (var child in result.Children().ToArray())
        {
            var content = child is JProperty property ? property.Value : child;
            content.Replace(SetServerTimes(content) ?? JValue.CreateNull());
        }
        return result;
    }

    private sealed class Connection(RealtimeDatabase database, Action<RealtimeMessage> sendToPlayer)
        : RealtimeConnection
    {
        private readonly HashSet<string> watchedPaths = [];
        /// <summary>The values to write when the player disconnects, by path.</summary>
        private readonly Dictionary<string, JToken?> disconnectValues = [];
        private long lastNumber;

        /// <summary>Handles a message of the player.</summary>
        public override void Send(RealtimeMessage message)
        {
            lastNumber = message.Number;
            if (!RealtimeValue.IsValid(message.Path, message.Value)) return;
            switch (message.Command)
            {
                case RealtimeCommand.Set: database[message.Path] = message.Value; break;
                case RealtimeCommand.SetIfUnchanged
                    when JToken.DeepEquals(database[message.Path], message.ExpectedValue):
                    database[message.Path] = message.Value;
                    break;
                case RealtimeCommand.Get:
                    sendToPlayer(message with { Value = RealtimeValue.GetAt(database.root, message.Path) });
                    break;
                case RealtimeCommand.Watch when watchedPaths.Add(message.Path): ReportChange(message.Path); break;
                case RealtimeCommand.SetOnDisconnect: disconnectValues[message.Path] = message.Value; break;
                case RealtimeCommand.Unwatch:
                    watchedPaths.Remove(message.Path);
                    disconnectValues.Remove(message.Path);
                    break;
            }
        }

        /// <summary>Sends the new values of all watched paths to which this change belongs.</summary>
        public void ReportChange(string changedPath)
        {
            foreach (string path in watchedPaths)
            {
                if (!RealtimeValue.Overlaps(path, changedPath)) continue;
                var value = RealtimeValue.GetAt(database.root, path);
                sendToPlayer(new RealtimeMessage(RealtimeCommand.Watch, path, value, lastNumber));
            }
        }

        public override void Dispose()
        {
            if (!database.connections.Remove(this)) return;
            foreach (var (path, value) in disconnectValues) database[path] = value;
        }
    }
}
