using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// The player's connection to the realtime database: the shared data on the server through which duels are played.
/// Listeners hear of the player's own changes in the next frame, without waiting for the server, and are never called
/// from within a call to this class. A broken connection reopens by itself, with all watched paths and the values of
/// SetOnDisconnect. Values that were set meanwhile are lost: the caller sends them again.
/// </summary>
public sealed class RealtimeClient : Owner
{
    private const float ReconnectInterval = 1;

    private sealed class WatchedValue
    {
        public JToken? Value;
        /// <summary>True if a value has arrived, which may be null.</summary>
        public bool IsKnown;
        /// <summary>True if the listeners will hear of the value in the next frame.</summary>
        public bool IsReportPending;
        /// <summary>The number of the message that set the value. Older values from the server are outdated.</summary>
        public long ChangeNumber;
        public readonly List<Action<JToken?>> Listeners = [];
    }

    private readonly App app = App.Current;
    /// <summary>
    /// The values by their path, the oldest first. What has changed during a broken connection is reported in this
    /// order.
    /// </summary>
    private readonly OrderedDictionary<string, WatchedValue> watchedValues = [];
    /// <summary>The values that the server writes when this player disconnects, by their path.</summary>
    private readonly Dictionary<string, JToken?> disconnectValues = [];
    /// <summary>The requests without a reply so far, by the number of their message.</summary>
    private readonly Dictionary<long, (string Path, Action<JToken?> OnReply)> requests = [];
    private RealtimeConnection connection;
    private bool wasBroken;
    private long lastMessageNumber;

    /// <summary>Raised when the server answers again after a broken connection.</summary>
    public readonly Signal Reopened = new();

    public RealtimeClient()
    {
        connection = OpenConnection();
        Start(KeepOpen());
    }

    /// <summary>Opens a new connection. Messages that still come through an earlier one are ignored.</summary>
    private RealtimeConnection OpenConnection()
    {
        RealtimeConnection? newConnection = null;
        newConnection = ExternalServices.Instance.OpenRealtimeConnection!(message => app.Post(() =>
        {
            if (newConnection == connection) OnMessage(message);
        }));
        return newConnection;
    }

    /// <summary>
    /// True if the connection is in use. A broken connection that isn't in use reopens only with the next message.
    /// </summary>
    private bool IsNeeded => watchedValues.Count + disconnectValues.Count + requests.Count > 0;

    private Steps KeepOpen()
    {
        while (true)
        {
            yield return Wait.RealSeconds(ReconnectInterval);
            if (!connection.IsBroken || !IsNeeded || !Util.IsInternetEnabled) continue;
            connection.Dispose();
            connection = OpenConnection();
            wasBroken = true;
            foreach (string path in watchedValues.Keys) Send(RealtimeCommand.Watch, path);
            foreach (var (path, value) in disconnectValues) Send(RealtimeCommand.SetOnDisconnect, path, value);
            var openRequests = requests.Values.ToArray();
            requests.Clear();
            foreach (var (path, onReply) in openRequests) Get(path, onReply);
        }
    }

    public void Set(string path, JToken? value)
    {
        Send(RealtimeCommand.Set, path, value);
        foreach (var (watchedPath, watched) in watchedValues)
        {
            if (!watched.IsKnown || !RealtimeValue.Overlaps(watchedPath, path)) continue;
            // Either path may lead to a part of the other one's value, so the change is made in a tree that has both.
            var oldTree = RealtimeValue.SetAt(null, watchedPath, watched.Value);
            var newTree = RealtimeValue.SetAt(oldTree, path, value);
            UpdateValue(watched, RealtimeValue.GetAt(newTree, watchedPath), lastMessageNumber);
        }
    }

    public void Remove(string path) => Set(path, null);

    /// <summary>Sets a value only if the old one is still the same on the server.</summary>
    public void SetIfUnchanged(string path, JToken? oldValue, JToken newValue) =>
        Send(RealtimeCommand.SetIfUnchanged, path, newValue, expectedValue: oldValue);

    public void Get(string path, Action<JToken?> onReply)
    {
        long number = Send(RealtimeCommand.Get, path);
        requests[number] = (path, onReply);
    }

    /// <summary>
    /// Calls <paramref name="onValue"/> with the current value, which is null if there is none, and with every later
    /// one.
    /// </summary>
    public void Watch(string path, Action<JToken?> onValue)
    {
        if (!watchedValues.TryGetValue(path, out var watched))
        {
            Send(RealtimeCommand.Watch, path);
            watched = new();
            watchedValues[path] = watched;
        }
        watched.Listeners.Add(onValue);
        if (watched.IsKnown) app.Post(() => onValue(RealtimeValue.RestoreLists(watched.Value)));
    }

    /// <summary>Stops watching a path, and cancels the value of SetOnDisconnect for it.</summary>
    public void Unwatch(string path)
    {
        if (watchedValues.Remove(path, out var watched)) watched.Listeners.Clear();
        else if (!disconnectValues.ContainsKey(path)) return;
        disconnectValues.Remove(path);
        Send(RealtimeCommand.Unwatch, path);
    }

    /// <summary>Tells the server to write a value when this player disconnects, for whatever reason.</summary>
    public void SetOnDisconnect(string path, JToken? value)
    {
        Send(RealtimeCommand.SetOnDisconnect, path, value);
        disconnectValues[path] = value;
    }

    /// <summary>Returns a new name for a child. Later names sort behind earlier ones.</summary>
    public string NewKey() => $"{app.UtcNow.Ticks:x16}{app.Random.Next():x8}";

    private long Send(RealtimeCommand command, string path, JToken? value = null, JToken? expectedValue = null)
    {
        if (connection.IsBroken && !IsNeeded) connection = OpenConnection();
        lastMessageNumber++;
        connection.Send(new RealtimeMessage(command, path, value, lastMessageNumber, expectedValue));
        return lastMessageNumber;
    }

    private void OnMessage(RealtimeMessage message)
    {
        if (wasBroken)
        {
            wasBroken = false;
            Reopened.Raise();
        }
        if (message.Command == RealtimeCommand.Get && requests.Remove(message.Number, out var request))
            request.OnReply(RealtimeValue.RestoreLists(message.Value));
        else if (message.Command == RealtimeCommand.Watch && watchedValues.TryGetValue(message.Path, out var watched)
            && message.Number >= watched.ChangeNumber)
            UpdateValue(watched, message.Value, message.Number);
    }

    private void UpdateValue(WatchedValue watched, JToken? value, long messageNumber)
    {
        watched.ChangeNumber = messageNumber;
        if (watched.IsKnown && JToken.DeepEquals(watched.Value, value)) return;
        watched.Value = value;
        watched.IsKnown = true;
        if (watched.IsReportPending) return;
        watched.IsReportPending = true;
        app.Post(() =>
        {
            watched.IsReportPending = false;
            foreach (var onValue in watched.Listeners.ToArray())
                Log.Guard(() => onValue(RealtimeValue.RestoreLists(watched.Value)), this);
        });
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        connection.Dispose();
    }
}
