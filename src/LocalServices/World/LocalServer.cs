using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave.LocalServices;

/// <summary>
/// The game's server, as long as there is no real one. It keeps a copy of what the player owns, knows the calendar of
/// events, and fills the leaderboards with invented rivals. Nearly all answers are worked out only when the game asks.
/// </summary>
public sealed partial class LocalServer : Owner
{
    private readonly Preferences store;
    private readonly Dictionary<string, Func<string, string>> handlers = [];

    /// <summary>The shared tree of data on which duels are played.</summary>
    public LiveDatabase Live { get; } = new(() => Now);
    public PlayMoneyStore Shop { get; }

    /// <summary>
    /// The current time. Follows the game's clock, even if a tester changes it, but is never earlier than 2025, the
    /// first year that the calendar knows.
    /// </summary>
    private static DateTime Now
    {
        get
        {
            var now = Util.DateUtcNow;
            return now > EarliestTime ? now : EarliestTime;
        }
    }

    private static DateTime EarliestTime => firstMonday.AddYears(1);

    public LocalServer()
    {
        _ = Preferences.Current;                // read first, because the game waits for it
        store = Own(new Preferences(Path.Combine(App.Current.DataFolder, "world")));
        Shop = Own(new PlayMoneyStore(store));
        handlers["core/settings"] = _ => Settings(Now);
        handlers["core/getConfig"] = _ => """{"live_check":"1"}""";
        handlers["pingdb"] = _ => "{}";
        AddDuels();
        AddAccounts();
        AddPeople();
        AddBoards();
        AddEvents();
        AddSegments();
        AddSupport();
        Listen(App.Current.FrameEnd, _ =>
        {
            SaveDuels();
            Save();
        });
    }

    /// <summary>Sends the game's requests and duels to this world from now on.</summary>
    public static LocalServer Open()
    {
        var world = App.Get<LocalServer>();
        var outside = ExternalServices.Instance;
        outside.Server = "http://world/";
        outside.CountryService = (outside.Server, "");
        outside.Line = world.Line;
        outside.OpenLiveConnection = world.Live.Connect;
        outside.Store = world.Shop;
        Device.Instance.IsOnline = static () => true;           // this server needs no network
        return world;
    }

    /// <summary>Saves nothing from now on, because another running game uses the same folder.</summary>
    public void StopSaving() => store.StopSaving();
    /// <summary>Saves everything. The task ends when that is on the disk.</summary>
    public Task Save()
    {
        store.CommitSoon(after: Preferences.Current);
        return store.WhenWritten;
    }

    public LocalConnection Line => field ??= new(this);

    /// <summary>Returns the reply to a request, or null if the path is unknown.</summary>
    public string? HandleRequest(string path, string body) =>
        handlers.TryGetValue(path, out var call) ? call(body) : null;

    /// <summary>Adds a request of the usual form: texts by name, answered by texts by name.</summary>
    private void Add(string name, Func<Sheet, Sheet> answer) =>
        handlers["core/" + name] = body => Success(answer(JsonConvert.DeserializeObject<Sheet>(body) ?? []));

    /// <summary>Adds a request to which everybody gets the same reply.</summary>
    private void AddSharedRequest(string name, Func<DateTime, Sheet> news)
    {
        var reply = CacheHourly(now => Success(news(now)));
        handlers["core/" + name] = _ => reply();
    }

    /// <summary>
    /// Works something out on another thread while the game starts, and again every hour. Returns a function that gives
    /// the latest result.
    /// </summary>
    private static Func<T> CacheHourly<T>(Func<DateTime, T> news)
    {
        var (hour, latest) = WorkOut();
        return () =>
        {
            if (hour != Hour(Now)) (hour, latest) = WorkOut();
            return latest.Result;
        };

        (long, Task<T>) WorkOut()
        {
            var now = Now;
            return (Hour(now), App.Current.RunInBackground(() => news(now)));
        }

        static long Hour(DateTime time) => time.Ticks / TimeSpan.TicksPerHour;
    }

    private static string Success(Sheet reply)
    {
        reply.TryAdd("status", "success");
        return JsonConvert.SerializeObject(reply);
    }

    /// <summary>
    /// Returns the time of a write. It always grows, so that the later of two writes can be found. But the game also
    /// takes it for the current time: so if the clock was ahead and has been corrected, the timestamp goes back with
    /// it.
    /// </summary>
    private string NextTimestamp()
    {
        long last = store.GetInt("stamp"), now = Now.Ticks;
        long stamp = last > now + TimeSpan.TicksPerMinute ? now : Math.Max(last + 1, now);
        store.Set("stamp", stamp);
        return $"{stamp}";
    }

    private Sheet Load(string key) => JsonConvert.DeserializeObject<Sheet>(store.GetString(key, "{}"))!;
    private void Save(string key, Sheet words) => store.Set(key, JsonConvert.SerializeObject(words));

    private static JToken? Read(string name) =>
        TextAsset.Load("world/" + name) is { } asset ? JToken.Parse(asset.Text) : null;
}
