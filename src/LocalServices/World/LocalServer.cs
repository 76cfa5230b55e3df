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
    /// <summary>For each path, the method that answers a request. It gets the body and returns the reply.</summary>
    private readonly Dictionary<string, Func<string, string>> handlers = [];

    /// <summary>The shared tree of data on which duels are played.</summary>
    public RealtimeDatabase Realtime { get; } = new(() => Now);
    public PlayMoneyStore Shop { get; }
    /// <summary>Carries the game's requests to this server.</summary>
    public LocalConnection Line => field ??= new(this);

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

    /// <summary>Sends the game's requests and duels to this server from now on.</summary>
    public static LocalServer Open()
    {
        var server = App.Get<LocalServer>();
        var services = ExternalServices.Instance;
        services.Server = "http://world/";
        services.CountryService = (services.Server, "");
        services.Line = server.Line;
        services.OpenRealtimeConnection = server.Realtime.Connect;
        services.Store = server.Shop;
        Device.Instance.IsOnline = static () => true;  // this server needs no network
        return server;
    }

    public LocalServer()
    {
        _ = Preferences.Current;  // read first, because the game waits for it
        store = Own(new Preferences(Path.Combine(App.Current.DataFolder, "world")));
        Shop = Own(new PlayMoneyStore(store));
        handlers["core/settings"] = _ => ReadSettings(Now);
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

    /// <summary>Returns the reply to a request, or null if the path is unknown.</summary>
    public string? HandleRequest(string path, string body) =>
        handlers.TryGetValue(path, out var handler) ? handler(body) : null;

    /// <summary>Saves everything. The task ends when that is on the disk.</summary>
    public Task Save()
    {
        store.CommitSoon(after: Preferences.Current);
        return store.WhenWritten;
    }

    /// <summary>Saves nothing from now on, because another running game uses the same folder.</summary>
    public void StopSaving() => store.StopSaving();

    // ---- for the requests in the other files of this class

    /// <summary>Adds a request of the usual form: texts by name, answered by texts by name.</summary>
    private void Add(string name, Func<Fields, Fields> answer) =>
        handlers["core/" + name] = body => MakeReply(answer(Unpack(body)));

    /// <summary>Adds a request to which everybody gets the same reply.</summary>
    private void AddSharedRequest(string name, Func<DateTime, Fields> answer)
    {
        var getReply = CacheHourly(now => MakeReply(answer(now)));
        handlers["core/" + name] = _ => getReply();
    }

    /// <summary>
    /// Works something out on another thread while the game starts, and again every hour. Returns a function that gives
    /// the latest result.
    /// </summary>
    private static Func<T> CacheHourly<T>(Func<DateTime, T> compute)
    {
        long hour = 0;
        Task<T> latest = null!;
        Renew();
        return () =>
        {
            if (hour != HourOf(Now)) Renew();
            return latest.Result;
        };

        void Renew()
        {
            var now = Now;
            hour = HourOf(now);
            latest = App.Current.RunInBackground(() => compute(now));
        }

        static long HourOf(DateTime time) => time.Ticks / TimeSpan.TicksPerHour;
    }

    private static string MakeReply(Fields reply)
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
        bool wasClockAhead = last > now + TimeSpan.TicksPerMinute;
        long timestamp = wasClockAhead ? now : Math.Max(last + 1, now);
        store.Set("stamp", timestamp);
        return $"{timestamp}";
    }

    private Fields Load(string key) => Unpack(store.GetString(key, "{}"));
    private void Save(string key, Fields fields) => store.Set(key, JsonConvert.SerializeObject(fields));
    private static Fields Unpack(string? text) => JsonConvert.DeserializeObject<Fields>(text ?? "{}") ?? [];

    /// <summary>Reads a file of assets/world.</summary>
    private static JToken? Read(string name) =>
        TextAsset.Load("world/" + name) is { } asset ? JToken.Parse(asset.Text) : null;
}
