using Newtonsoft.Json.Linq;

/// <summary>
/// The base of tests with live events: a test announces the events that it needs, as the server would.
/// </summary>
public abstract class EventTestBase : WorldTestBase
{
    protected const int Coin = (int)Consumable.Coin;
    /// <summary>A level of 10 x 10 cells without any obstacle.</summary>
    protected const int TenByTenLevel = 83;

    protected static T Event<T>() where T : LiveEvent => EventsManager.Get<T>();

    /// <summary>Makes the configuration of a run that began an hour ago and ends in so many hours.</summary>
    protected static JObject Config(int version, double hoursLeft, object extraFields)
    {
        var config = JObject.FromObject(extraFields);
        config["Version"] = version;
        config["AvailableDuringOnboarding"] = true;
        config["CustomConditions"] = JObject.FromObject(
            new { DateStart = Util.DateUtcNow.AddHours(-1), DateEnd = Util.DateUtcNow.AddHours(hoursLeft) });
        return config;
    }

    /// <summary>The configuration that the game's own calendar has for this event.</summary>
    protected static JObject CalendarConfig(EventName name)
    {
        var calendar = JArray.Parse(App.Current.Assets.ReadText("world/calendar.json")!);
        string kind = EventsManager.Instance.Find(name)!.Kind;
        return (JObject)calendar.First(line => (string?)line["kind"] == kind)["config"]!;
    }

    protected static void Announce(EventName name, params JObject[] configs)
    {
        var liveEvent = EventsManager.Instance.Find(name)!;
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [liveEvent.Kind] = [.. configs.Select(config => config.ToString())],
        });
        liveEvent.UpdateRun();
    }

    /// <summary>Begins the first run of every event in the game's own calendar, all at the same time.</summary>
    protected void BeginAllEvents()
    {
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        Player.EventConfigData.Init();
        var lines = JArray.Parse(App.Assets.ReadText("world/calendar.json")!);
        EventsManager.Instance.SetEvents(lines.GroupBy(line => (string)line["kind"]!).ToDictionary(
            kind => kind.Key, kind => new List<string> { $"{Config(1, 75, kind.First()["config"]!)}" }));
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.UpdateRun();
    }

    /// <summary>
    /// Begins an event that lasts for years, for tests about something else. One configuration fits all events.
    /// </summary>
    internal static void BeginForYears(EventName name)
    {
        Announce(name, JObject.Parse("""
            { "Version": 1, "AvailableDuringOnboarding": true, "GameDefinitionsByGrid": { "5": {}, "10": {}, "15": {} },
              "MultiplierScores": [1], "QuestsPerMilestone": [{ "quests": [{ "QuestType": 3, "Quest":
                { "$type": "RadizIvadureCurrencyTask", "RequiredScore": 20, "IconType": 9, "currency": 0 } }] }],
              "CustomConditions": { "DateStart": "2020-01-01", "DateEnd": "2090-01-01" } }
            """));
        ((PlayerEventData)SaveSystem.RecordOf(RecordNames.TypeOf($"{name}")!)).justActivated = false;
    }

    protected static void Win(int levels = 1, GameMode mode = GameMode.Regular) => Play(levels, mode, passed: true);
    protected static void Lose(int levels = 1, GameMode mode = GameMode.Regular) => Play(levels, mode, passed: false);

    private static void Play(int levels, GameMode mode, bool passed)
    {
        for (int i = 0; i < levels; i++)
            GameManager.OnLevelOver.Raise(new LevelStats { passed = passed, gridSize = 10, gameMode = mode });
    }

    /// <summary>Lets time pass for the computer and for the server.</summary>
    protected void AdvanceTime(TimeSpan time)
    {
        Now += time;
        Player.UpdateServerTime(Now);
        Host.Run(2);
    }
}
