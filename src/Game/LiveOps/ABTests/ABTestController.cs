namespace Zimoweave;

/// <summary>
/// Manages the player's A/B tests: joins the tests that the server runs, applies the variables of the player's group,
/// and restores the usual values when a test is over.
/// </summary>
public sealed partial class ABTestController : PersistentSingleton<ABTestController>
{
    private readonly List<ABTestConfig> fetchedTests = [];

    /// <summary>
    /// True if all tests have arrived from the server. If the player is in a test that is not among them, that test is
    /// over.
    /// </summary>
    public bool FetchComplete { get; private set; }

    private static MyPlayerSave Settings => Player.Settings;
    private static WebServiceController Server => WebServiceController.Instance;

    // The player's tests, and their group in every test that they ever joined.
    private static List<ABTestData> CachedTests => Settings.activeABTestDatas;
    private static Dictionary<string, int> Groups => Settings.userAbTestGroup ??= [];

    protected override void OnInstanceSet() => Listen(GameManager.OnAfterEndGame, OnLevelEnded);

    /// <summary>Reads the server's reply, which has one text for each test: "configs0", "configs1"…</summary>
    public void TryLoadABTests(IReadOnlyDictionary<string, string> reply)
    {
        fetchedTests.Clear();
        FetchComplete = false;
        Log.Guard(() =>
        {
            for (int i = 0; i < reply.Count - 1; i++)  // the reply also has a status
                if (reply.TryGetValue($"configs{i}", out string? text) && text != "null") fetchedTests.Add(new(text));
            FetchComplete = true;
        }, "AB tests");
    }

    /// <summary>
    /// Updates the player's tests and applies their variables. Called at the start, and whenever more is known about
    /// the player.
    /// </summary>
    public void Init()
    {
        SetupCachedABTests();
        for (int i = 0; i < fetchedTests.Count; i++)
        {
            try { Reconcile(fetchedTests[i]); }
            catch (Exception e) { Log.Error($"AB test at index {i} failed to load: {e}"); }
        }
        RestoreVariablesOfEndedTests();
        foreach (var test in CachedTests.ToArray())
        {
            try
            {
                if (SetupVariables(test)) Join(test.name, test.group);
            }
            catch (Exception e) { Log.Error($"AB test {test.name} failed to apply: {e}"); }
        }
        if (CachedTests.Count > 0) Settings.Save();
        AdsController.Instance.ReapplyPlacementConfigs();
    }

    /// <summary>Keeps only the latest copy of each test, and drops tests that the server no longer has.</summary>
    private void SetupCachedABTests()
    {
        // Of several entries with the same name, the last one counts.
        var latest = CachedTests.Where(test => test != null).Reverse().DistinctBy(test => test.name).Reverse();
        var kept = latest.Where(test => !FetchComplete || fetchedTests.Exists(fetched => fetched.Name == test.name))
            .ToList();
        if (kept.Count == CachedTests.Count) return;
        Settings.activeABTestDatas = kept;
        Settings.Save();
    }

    /// <summary>
    /// Updates the player's copy of a test after its state has changed on the server, or lets the player join the test.
    /// </summary>
    private void Reconcile(ABTestConfig fetched)
    {
        var stored = CachedTests.FindLast(test => test.name == fetched.Name);
        if (stored?.state == fetched.Data.state) return;
        if (stored != null && fetched.IsInState(ABTestData.State.Paused))
        {
            stored.state = fetched.Data.state;  // its players keep their variables
            return;
        }
        bool isKnown = stored != null || Groups.ContainsKey(fetched.Name);
        if (isKnown && fetched.IsInState(ABTestData.State.Inactive)) RemoveInactiveCachedABTest(fetched.Name);
        bool isResumed = stored == null && isKnown && fetched.IsInState(ABTestData.State.Paused);
        bool isOver = isKnown && fetched.IsInState(ABTestData.State.Finished);
        if (!ShouldActivateABTest(fetched) && !isResumed && !isOver) return;
        var variables = fetched.ReadVariables();
        int group = SetGroup(fetched);
        fetched.Data.variables = variables;
        fetched.Data.group = group;
        CachedTests.Add(fetched.Data);
        if (stored != null) CachedTests.Remove(stored);
    }

    private static void RemoveInactiveCachedABTest(string name)
    {
        if (Groups.Remove(name)) Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.userAbTestGroup)));
        CachedTests.RemoveAll(test => test.name == name);
        Settings.Save();
    }

    /// <summary>
    /// Records the player's group and reports it to the server and to analytics. Does nothing if the player had joined
    /// before.
    /// </summary>
    private void Join(string name, int group)
    {
        if (!Groups.TryAdd(name, group)) return;
        Server.Request(
            Server.SaveAbTestData(name, group, fetchedTests.Find(test => test.Name == name)?.EcpmTier ?? -1));
        Server.Request(Server.SavePlayerNonTimedEventData(),
            () => Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.userAbTestGroup))));
        new ABTestGroupEvent($"{group}", name).Send();
        DebugLogger.Log(LoggingTopic.Backend, $"Joined AB test: {name} group: {group}");
    }
}

public sealed class ABTestGroupEvent(string group, string test)
    : BaseAnalitycsEvent("ab_test_group", ("group_name", group), ("test_name", test));
