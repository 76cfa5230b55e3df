using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// The player's connection to the live tree: the shared data on the server through which duels are played. Listeners
/// hear of the player's own changes in the next frame, without waiting for the server, and are never called from within
/// a call to this class. A broken connection reopens by itself, with all watched paths and the values of
/// SetOnDisconnect. Values that were set meanwhile are lost: the caller sends them again.
/// </summary>
public sealed class LiveClient : Owner
{
    private const float ReconnectInterval = 1;

    private sealed class WatchedValue
    {
        public JToken? Value;
        public bool IsKnown, IsReported;
        public long LastChange;                                  // older values from the server are outdated
        public readonly List<Action<JToken?>> Listeners = [];
    }

    private readonly App app = App.Current;
    private readonly Dictionary<string, WatchedValue> watchedValues = [];
    private readonly Dictionary<string, JToken?> disconnectValues = [];
    private readonly Dictionary<long, (string Path, Action<JToken?> Read)> requests = [];
    private LiveConnection connection;
    private bool wasBroken;
    private long lastNumber;

    /// <summary>Raised when the server answers again after a broken connection.</summary>
    public readonly Signal Reopened = new();

    public LiveClient()
    {
        connection = Open();
        Start(KeepOpen());
    }

    private LiveConnection Open()
    {
        LiveConnection? opened = null;
        opened = ExternalServices.Instance.OpenLiveConnection!(word => app.Post(() =>
        {
            if (opened == connection) OnMessage(word);
        }));
        return opened;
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
            connection = Open();
            wasBroken = true;
            foreach (string path in watchedValues.Keys) Send(LiveCommand.Watch, path);
            foreach (var (path, value) in disconnectValues) Send(LiveCommand.AtEnd, path, value);
            var open = requests.Values.ToArray();
            requests.Clear();
            foreach (var (path, read) in open) Get(path, read);
        }
    }

    public void Set(string path, JToken? value)
    {
        Send(LiveCommand.Set, path, value);
        foreach (var (watchedPath, watched) in watchedValues)
        {
            if (!watched.IsKnown || !LiveValue.Overlaps(watchedPath, path)) continue;
            var before = LiveValue.SetAt(null, watchedPath, watched.Value);
            var after = LiveValue.SetAt(before, path, value);
            UpdateValue(watched, LiveValue.GetAt(after, watchedPath), lastNumber);
        }
    }

    public void Remove(string path) => Set(path, null);
    public void Swap(string path, JToken? from, JToken to) => Send(LiveCommand.Swap, path, to, from);
    public void Get(string path, Action<JToken?> read) => requests[Send(LiveCommand.Get, path)] = (path, read);

    /// <summary>
    /// Calls <c>hear</c> with the current value, which is null if there is none, and with every later one.
    /// </summary>
    public void Watch(string path, Action<JToken?> hear)
    {
        if (!watchedValues.TryGetValue(path, out var place))
        {
            Send(LiveCommand.Watch, path);
            place = new();
            watchedValues[path] = place;
        }
        place.Listeners.Add(hear);
        if (place.IsKnown) app.Post(() => hear(LiveValue.RestoreLists(place.Value)));
    }

    /// <summary>Stops watching a path, and cancels the value of SetOnDisconnect for it.</summary>
    public void Unwatch(string path)
    {
        if (watchedValues.Remove(path, out var place)) place.Listeners.Clear();
        else if (!disconnectValues.ContainsKey(path)) return;
        disconnectValues.Remove(path);
        Send(LiveCommand.Let, path);
    }

    /// <summary>Tells the server to write a value when this player disconnects, for whatever reason.</summary>
    public void SetOnDisconnect(string path, JToken? value)
    {
        Send(LiveCommand.AtEnd, path, value);
        disconnectValues[path] = value;
    }

    /// <summary>Returns a new name for a child. Later names sort behind earlier ones.</summary>
    public string NewKey() => $"{app.UtcNow.Ticks:x16}{app.Random.Next():x8}";

    private long Send(LiveCommand act, string path, JToken? value = null, JToken? from = null)
    {
        if (connection.IsBroken && !IsNeeded) connection = Open();
        lastNumber++;
        connection.Send(new LiveWord(act, path, value, lastNumber, from));
        return lastNumber;
    }

    private void OnMessage(LiveWord word)
    {
        if (wasBroken)
        {
            wasBroken = false;
            Reopened.Raise();
        }
        if (word.Act == LiveCommand.Get && requests.Remove(word.Number, out var question))
            question.Read(LiveValue.RestoreLists(word.Value));
        else if (word.Act == LiveCommand.Watch && watchedValues.TryGetValue(word.Path, out var watched)
            && word.Number >= watched.LastChange)
            UpdateValue(watched, word.Value, word.Number);
    }

    private void UpdateValue(WatchedValue place, JToken? value, long since)
    {
        place.LastChange = since;
        if (place.IsKnown && JToken.DeepEquals(place.Value, value)) return;
        place.Value = value;
        place.IsKnown = true;
        if (place.IsReported) return;
        place.IsReported = true;
        app.Post(() =>
        {
            place.IsReported = false;
            foreach (var hear in place.Listeners.ToArray())
                Log.Guard(() => hear(LiveValue.RestoreLists(place.Value)), this);
        });
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        connection.Dispose();
    }
}
