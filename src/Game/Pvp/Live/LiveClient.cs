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
    private const float Pause = 1;

    private sealed class Place
    {
        public JToken? Value;
        public bool IsKnown, IsTold;
        public long Since;                                  // older values from the server are outdated
        public readonly List<Action<JToken?>> Listeners = [];
    }

    private readonly App app = App.Current;
    private readonly Dictionary<string, Place> places = [];
    private readonly Dictionary<string, JToken?> atEnd = [];
    private readonly Dictionary<long, (string Path, Action<JToken?> Read)> requests = [];
    private LiveConnection wire;
    private bool wasCut;
    private long number;

    /// <summary>Raised when the server answers again after a broken connection.</summary>
    public readonly Signal Reopened = new();

    public LiveClient()
    {
        wire = Open();
        Start(KeepOpen());
    }

    private LiveConnection Open()
    {
        LiveConnection? line = null;
        return line = ExternalServices.Instance.OpenLive!(word =>
            app.Post(() => { if (line == wire) OnMessage(word); }));
    }

    /// <summary>
    /// True if the connection is in use. A broken connection that isn't in use reopens only with the next message.
    /// </summary>
    private bool IsNeeded => places.Count + atEnd.Count + requests.Count > 0;

    private Steps KeepOpen()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Pause);
            if (!wire.IsBroken || !IsNeeded || !Util.IsInternetEnabled) continue;
            wire.Dispose();
            wire = Open();
            wasCut = true;
            foreach (string path in places.Keys) Send(LiveCommand.Watch, path);
            foreach (var (path, value) in atEnd) Send(LiveCommand.AtEnd, path, value);
            var open = requests.Values.ToArray();
            requests.Clear();
            foreach (var (path, read) in open) Get(path, read);
        }
    }

    public void Set(string path, JToken? value)
    {
        Send(LiveCommand.Set, path, value);
        foreach (var (at, place) in places)
        {
            if (!place.IsKnown || !LiveValue.Overlaps(at, path)) continue;
            var whole = LiveValue.SetAt(LiveValue.SetAt(null, at, place.Value), path, value);
            UpdateValue(place, LiveValue.GetAt(whole, at), number);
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
        if (!places.TryGetValue(path, out var place))
        {
            Send(LiveCommand.Watch, path);
            places[path] = place = new();
        }
        place.Listeners.Add(hear);
        if (place.IsKnown) app.Post(() => hear(LiveValue.RestoreLists(place.Value)));
    }

    /// <summary>Stops watching a path, and cancels the value of SetOnDisconnect for it.</summary>
    public void Unwatch(string path)
    {
        if (places.Remove(path, out var place)) place.Listeners.Clear();
        else if (!atEnd.ContainsKey(path)) return;
        atEnd.Remove(path);
        Send(LiveCommand.Let, path);
    }

    /// <summary>Tells the server to write a value when this player disconnects, for whatever reason.</summary>
    public void SetOnDisconnect(string path, JToken? value)
    {
        Send(LiveCommand.AtEnd, path, value);
        atEnd[path] = value;
    }

    /// <summary>Returns a new name for a child. Later names sort behind earlier ones.</summary>
    public string NewKey() => $"{app.UtcNow.Ticks:x16}{app.Random.Next():x8}";

    private long Send(LiveCommand act, string path, JToken? value = null, JToken? from = null)
    {
        if (wire.IsBroken && !IsNeeded) wire = Open();
        wire.Send(new LiveWord(act, path, value, ++number, from));
        return number;
    }

    private void OnMessage(LiveWord word)
    {
        if (wasCut)
        {
            wasCut = false;
            Reopened.Raise();
        }
        if (word.Act == LiveCommand.Get && requests.Remove(word.Number, out var question))
            question.Read(LiveValue.RestoreLists(word.Value));
        else if (word.Act == LiveCommand.Watch && places.TryGetValue(word.Path, out var place) &&
            word.Number >= place.Since) UpdateValue(place, word.Value, word.Number);
    }

    private void UpdateValue(Place place, JToken? value, long since)
    {
        place.Since = since;
        if (place.IsKnown && JToken.DeepEquals(place.Value, value)) return;
        place.Value = value;
        place.IsKnown = true;
        if (place.IsTold) return;
        place.IsTold = true;
        app.Post(() =>
        {
            place.IsTold = false;
            foreach (var hear in place.Listeners.ToArray())
                Log.Guard(() => hear(LiveValue.RestoreLists(place.Value)), this);
        });
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        wire.Dispose();
    }
}
