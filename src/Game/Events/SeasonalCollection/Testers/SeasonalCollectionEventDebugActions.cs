/*
 * Lets testers drive the seasonal collection event by hand and writes each outcome to the log. A
 * season starts by installing a config, either built here with dates relative to now or read from
 * a JSON file, and this also replaces the player's saved progress. The remaining actions work on
 * whatever season the events manager currently holds, so most need an active config and otherwise
 * warn, report its absence or do nothing. The source picked with SelectSource is kept between
 * calls and decides what GrantTokens counts its sweets for.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The testers' actions for the season: begin a test season, give sweets, and end the season.</summary>
public static class SeasonalCollectionEventDebugActions
{
    /// <summary>
    /// The test config, Reset and the duplicate payment all use this number, so that they refer to
    /// the same season.
    /// </summary>
    public const int TestVersion = 9999;

    /// <summary>
    /// Keeps the choice in an object held by App rather than in a static field. Until SelectSource
    /// changes it, season_pass applies.
    /// </summary>
    private sealed class SourceSelection { public CollectionSourceId Source = CollectionSourceId.season_pass; }

    /// <summary>
    /// Looked up at each access, as is the player data below, so nothing here holds on to an old
    /// controller or old progress.
    /// </summary>
    private static SeasonalCollectionEventController Season => EventsManager.Get<SeasonalCollectionEventController>();
    private static SeasonalCollectionEventPlayerData Data => Season.PlayerData;

    /// <summary>The source that test sweets are counted for.</summary>
    public static CollectionSourceId SelectedSource
    {
        get => App.Get<SourceSelection>().Source;
        private set => App.Get<SourceSelection>().Source = value;
    }

    public static string DefaultConfigPath =>
        Path.Combine(App.Current.DataFolder, "seasonal_collection_event_config.json");

    private static void LogInfo(string text) => Log.Info("[SeasonalCollectionEvent] " + text);

    // ---- a season
    /// <summary>
    /// Returns a test season, whose sources are partly running, partly between two runs and partly over.
    /// </summary>
    public static SeasonalCollectionEvent BuildTestConfig() => new()
    {
        Version = TestVersion, SeasonalCollectionEventTheme = "Halloween2026", TokensForReward = 1000,
        FinalReward = new(Consumable.Avatar, 146), ScreenOpenHoursAfterEnd = 48, DoubleRewardsEnabled = true,
        CustomConditions = Run(-1, 7),
        Sources =
        [
            TestSource(CollectionSourceId.season_pass, 375, Run(-1, 20)),
            TestSource(CollectionSourceId.seasonal_calendar, 300, Run(-1, 20)),
            TestSource(CollectionSourceId.jigsaw, 300, Run(-1, 20)),
            TestSource(CollectionSourceId.zimodoku, 290, Run(-3, -1), Run(2, 4)),
            TestSource(CollectionSourceId.radiz_ivadure, 220, Run(-1, 1)),
            TestSource(CollectionSourceId.race_event, 120, Run(-5, -2)),
        ],
    };

    /// <summary>
    /// Takes any number of runs in days from now. For example, zimodoku gets -3 to -1 and 2 to 4,
    /// so today falls between its runs, while race_event with -5 to -2 is over.
    /// </summary>
    private static CollectionSource TestSource(
        CollectionSourceId id, int seasonMax, params List<ZimoEventConditions> runs) =>
        new() { EventName = id, SeasonMax = seasonMax, Runs = runs };

    /// <summary>Returns dates, given in days from now.</summary>
    private static ZimoEventConditions Run(int start, int end) => new()
    {
        DateStart = Util.DateUtcNow.AddDays(start), DateEnd = Util.DateUtcNow.AddDays(end), IgnoreOnboardingLock = true,
    };

    public static void StartTestSeason()
    {
        InstallConfig(BuildTestConfig());
        LogInfo($"test season started, state: {Season.State}");
    }

    /// <summary>
    /// Hands the config over as JSON text, the form in which SetEvents takes it, so only what the
    /// serializer writes reaches the event.
    /// </summary>
    private static void InstallConfig(SeasonalCollectionEvent config)
    {
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [Season.Kind] = [JsonConvert.SerializeObject(config)],
        });
        // Comes before UpdateRun, so that the run is updated with empty progress that already
        // carries the new config's version.
        ResetPlayerData(config.Version);
        Season.UpdateRun();
    }

    private static void ResetPlayerData(int version) =>
        new SeasonalCollectionEventPlayerData { version = version, ended = false }.Save();

    /// <summary>
    /// Discards the player's progress in the season when the file is installed. A missing file only
    /// logs a warning and leaves the current season as it is.
    /// </summary>
    public static void LoadConfigFromFile(string path)
    {
        if (!File.Exists(path))
        {
            Log.Warn("[SeasonalCollectionEvent] no config file at " + path);
            return;
        }
        try
        {
            // A file containing just the word null gives a null config; the NullReferenceException
            // that follows is caught below and logged like malformed JSON.
            var config = JsonConvert.DeserializeObject<SeasonalCollectionEvent>(File.ReadAllText(path))!;
            InstallConfig(config);
            LogInfo($"loaded config from file, version {config.Version}, theme {config.SeasonalCollectionEventTheme}, "
                + $"sources {config.Sources.Count}");
            LogRows();
        }
        catch (Exception e) when (e is JsonException or IOException or NullReferenceException)
        {
            Log.Error("[SeasonalCollectionEvent] config file could not be read: " + e.Message);
        }
    }

    public static void CloseSeason()
    {
        if (Season.EventData is not { } config)
        {
            Log.Warn("[SeasonalCollectionEvent] no active config");
            return;
        }
        // Changes the active config in memory, moving its end one second into the past, so that
        // RefreshState already finds the end date behind it.
        config.CustomConditions!.DateEnd = Util.DateUtcNow.AddSeconds(-1);
        Season.RefreshState();
        LogInfo($"season closed, state: {Season.State}, screen open until {config.ScreenClosingTime}");
    }

    public static void Reset()
    {
        ResetPlayerData(TestVersion);
        LogInfo("player data reset");
    }

    // ---- sweets
    public static List<string> SourceOptions()
    {
        // Without an active season, or with one that has no sources, the test season's sources are
        // offered, so the list is not empty.
        var config = Season.EventData is { Sources.Count: > 0 } season ? season : BuildTestConfig();
        var sources = config.Sources.Where(source => source.EventName != CollectionSourceId.unknown);
        return [.. sources.Select(source => $"{source.EventName}")];
    }

    /// <summary>
    /// The option is a position in SourceOptions, which is rebuilt here. It must come from a list
    /// made under the same config, with unknown sources left out: in the test season, 2 means
    /// jigsaw.
    /// </summary>
    public static void SelectSource(int option)
    {
        // A negative or too large position yields null and leaves the selection unchanged.
        if (SourceOptions().ElementAtOrDefault(option) is not { } name) return;
        SelectedSource = CollectionSourceKind.Parse(name);
        LogInfo("debug source set to " + name);
    }

    public static void GrantTokens(string amountText)
    {
        // Text that is empty, not a whole number or beyond the range of int fails to parse, so
        // 3000000000 is turned down just like 0 or -5.
        if (!int.TryParse(amountText, out int amount) || amount < 1)
        {
            Log.Warn("[SeasonalCollectionEvent] expected a positive amount, got: " + amountText);
            return;
        }
        bool isPaid = SeasonalCollectionEventGrantService.DebugGrant(SelectedSource, amount);
        LogInfo($"debug grant of {amount} from {SelectedSource}"
            + (isPaid ? " paid" : " refused, see the Events log for why"));
        LogState();
    }

    /// <summary>Pays the same reward twice. The second payment must be refused.</summary>
    public static void TestDuplicateGrant()
    {
        // Only the difference counts, so sweets earned earlier don't distort the result. One
        // accepted payment gives 50, two give 100.
        int tokensBefore = Data.TotalTokens;
        for (int time = 0; time < 2; time++)
            Player.Currencies.Increase([new(Consumable.CollectionToken, 50)], "debug_duplicate", "debug_tool",
                eventName: "jigsaw", eventVersion: TestVersion);
        LogInfo($"duplicate test granted {Data.TotalTokens - tokensBefore} tokens, expected 50");
    }

    public static void ToggleDoubleRewards()
    {
        // The log line reads the value back from the player data, so it shows what was stored
        // rather than what was requested.
        Season.SetDoubleRewards(!Data.DoubleRewards);
        Log.Info($"[TVK] SeasonalCollection double rewards: {Data.DoubleRewards}");
    }

    // ---- the avatar
    public static void GrantRewardAvatar()
    {
        // Remembered before unlocking, so that granted is true only if this call changed
        // something. A second call logs granted=False unlocked=True.
        bool wasUnlocked = Data.AvatarUnlocked;
        if (Season.EventData != null) Season.UnlockAvatar();
        LogInfo($"avatar granted={Data.AvatarUnlocked && !wasUnlocked} unlocked={Data.AvatarUnlocked} "
            + $"claimed={Data.AvatarUnlocked}");
    }

    public static void EquipRewardAvatar()
    {
        if (Data.AvatarUnlocked && Season.EventData != null) Player.PlayerAvatar = Season.RewardAvatar;
        LogInfo(Data.AvatarUnlocked ? $"equipped the reward avatar, player avatar is now {Player.PlayerAvatar}"
            : "nothing to equip, the reward avatar has not been claimed");
    }

    // ---- reports
    public static void LogRows()
    {
        // Rows exist only for an active season; without one nothing is logged.
        if (Season.EventData == null) return;
        foreach (var row in Season.GetRows())
            LogInfo($"{row.Source.EventName} {row.State} {row.Earned}/{row.Max}"
                + (row.NextStart == default ? "" : $" next {row.NextStart:MMM dd}"));
    }

    public static void LogState()
    {
        if (Season.EventData is not { } config)
        {
            LogInfo("config: none, player data: ok");
            return;
        }
        // Gives one entry per source in the player data, such as jigsaw=50, and an empty text if
        // nothing has been earned.
        string perSource = string.Join(", ", Data.EarnedPerSource.Select(earned => $"{earned.Key}={earned.Value}"));
        LogInfo($"state {Season.State} | tokens {Data.TotalTokens}/{config.TokensForReward} | avatar unlocked "
            + $"{Data.AvatarUnlocked} | grants {Data.GrantedKeys.Count} | per source: {perSource}");
    }
}
