using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Live events and offers for testers, by the names of their classes: they begin at once, or are shown to whoever
/// writes such a configuration. All of them lie in one file.
/// </summary>
public static class TestRuns
{
    private sealed class Asset
    {
        public readonly JObject Entries = JObject.Parse(App.Current.Assets.Text("settings/TestRuns.json")!);
    }

    private static JToken Entry<T>(string mark = "") => App.One<Asset>().Entries[mark + typeof(T).Name]!;

    public static void Start<T>() where T : ZimoEventConfig
    {
        Begin<T>();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
    }

    /// <summary>The game starts anew, and the event once the server's list has come, which would end it.</summary>
    public static void StartAnew<T>() where T : ZimoEventConfig
    {
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        App.Current.Start(DebugStart.Later(Begin<T>));
    }

    /// <summary>Whatever the player has of an earlier run. It lasts until the server's list comes again.</summary>
    private static void Begin<T>() where T : ZimoEventConfig
    {
        var one = EventsManager.Instance.Find(Enum.Parse<EventName>(typeof(T).Name))!;
        var (config, record) = (OfferText.Read<T>(Entry<T>()), one.Record!);
        var now = Util.DateUtcNow;
        config.Version = Math.Max(Math.Max(1, config.Version), record.version + 1);
        config.CustomConditions = new()
        {
            DateStart = now.AddSeconds(-1), DateEnd = now + ((TimeSpan?)Entry<T>()["lasts"] ?? TimeSpan.FromDays(3)),
            RequiredLevel = 1, IgnoreOnboardingLock = true,
        };
        var none = (PlayerEventData)Activator.CreateInstance(record.GetType())!;
        none.version = record.version;
        none.Save();
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [one.Kind] = [JsonConvert.SerializeObject(config)],
        });
        one.Check();
        if (one.State != EventState.InProgress) Log.Error($"{one.Name} hasn't begun: {one.State}");
    }

    /// <summary>For samples: the server goes by the real clock, also where a tester has skipped days.</summary>
    public static DateTime InThreeDays => App.Current.UtcNow.ToLocalTime().AddDays(3);

    /// <summary>A whole configuration: nobody plays it.</summary>
    public static T Sample<T>(int fromLevel, DateTime start = default, DateTime end = default, string mark = "sample ")
        where T : ZimoEventConfig
    {
        var config = OfferText.Read<T>(Entry<T>(mark));
        config.Version = 1;
        config.CustomConditions = new() { DateStart = start, DateEnd = end, RequiredLevel = fromLevel };
        return config;
    }

    public static void Tell(ZimoEventConfig config, string before = "") =>
        Log.Info(before + JsonConvert.SerializeObject(config));
}
