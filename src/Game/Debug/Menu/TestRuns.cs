using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Live events and offers for testers, by the names of their classes. They can be started at once, or shown as samples
/// to people who write such configurations. All of them are in settings/TestRuns.json.
/// </summary>
public static class TestRuns
{
    private sealed class Asset
    {
        public readonly JObject Entries = JObject.Parse(App.Current.Assets.ReadText("settings/TestRuns.json")!);
    }

    private static JToken ReadEntry<T>(string mark = "") => App.Get<Asset>().Entries[mark + typeof(T).Name]!;

    public static void Start<T>() where T : ZimoEventConfig
    {
        Begin<T>();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
    }

    /// <summary>
    /// Restarts the game and then starts the event. It must start after the server's list of events has arrived,
    /// because that list would end it.
    /// </summary>
    public static void StartAfterRestart<T>() where T : ZimoEventConfig
    {
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        App.Current.Start(DebugStart.OpenAfterTitle(Begin<T>));
    }

    /// <summary>
    /// Starts the event without the player's progress from earlier runs. It lasts until the server's list of events
    /// arrives again.
    /// </summary>
    private static void Begin<T>() where T : ZimoEventConfig
    {
        var liveEvent = EventsManager.Instance.Find(Enum.Parse<EventName>(typeof(T).Name))!;
        var config = OfferFiles.Read<T>(ReadEntry<T>());
        var record = liveEvent.Record!;
        var now = Util.DateUtcNow;
        var duration = (TimeSpan?)ReadEntry<T>()["lasts"] ?? TimeSpan.FromDays(3);
        config.Version = Math.Max(Math.Max(1, config.Version), record.version + 1);
        config.CustomConditions = new()
        {
            DateStart = now.AddSeconds(-1), DateEnd = now + duration, RequiredLevel = 1, IgnoreOnboardingLock = true,
        };
        var newRecord = (PlayerEventData)Activator.CreateInstance(record.GetType())!;
        newRecord.version = record.version;
        newRecord.Save();
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [liveEvent.Kind] = [JsonConvert.SerializeObject(config)],
        });
        liveEvent.UpdateRun();
        if (liveEvent.State != EventState.InProgress) Log.Error($"{liveEvent.Name} hasn't begun: {liveEvent.State}");
    }

    /// <summary>
    /// The end date for samples. It follows the real clock, as the server does, even if a tester has skipped days.
    /// </summary>
    public static DateTime InThreeDays => App.Current.UtcNow.ToLocalTime().AddDays(3);

    /// <summary>Returns a complete configuration that is only shown, not played.</summary>
    /// <param name="mark">The beginning of the entry's name in the file, before the name of the class.</param>
    public static T Sample<T>(int fromLevel, DateTime start = default, DateTime end = default, string mark = "sample ")
        where T : ZimoEventConfig
    {
        var config = OfferFiles.Read<T>(ReadEntry<T>(mark));
        config.Version = 1;
        config.CustomConditions = new() { DateStart = start, DateEnd = end, RequiredLevel = fromLevel };
        return config;
    }

    public static void LogConfig(ZimoEventConfig config, string prefix = "") =>
        Log.Info(prefix + JsonConvert.SerializeObject(config));
}
