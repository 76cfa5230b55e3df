namespace Zimoweave;

/// <summary>
/// Keeps the player in the tests that the server runs: takes them in, gives them the numbers of their group, and gives
/// those back when a test is over.
/// </summary>
public sealed partial class ABTestController : PersistentSingleton<ABTestController>
{
    private readonly List<ABTestConfig> fetched = [];

    /// <summary>The server's tests are all known: one that isn't among them is over.</summary>
    public bool FetchComplete { get; private set; }

    private static MyPlayerSave Settings => Player.Settings;
    private static WebServiceController Server => WebServiceController.Instance;

    // The player's own: the tests, and the group in each that they ever joined.
    private static List<ABTestData> Cached => Settings.activeABTestDatas;
    private static Dictionary<string, int> Groups => Settings.userAbTestGroup ??= [];

    protected override void OnInstanceSet() => Listen(GameManager.OnAfterEndGame, OnLevelEnded);

    /// <summary>Takes the server's answer: a text for each test, numbered "configs0", "configs1"…</summary>
    public void TryLoadABTests(IReadOnlyDictionary<string, string> reply)
    {
        fetched.Clear();
        FetchComplete = false;
        Log.Guard(() =>
        {
            for (int i = 0; i < reply.Count - 1; i++)
                if (reply.TryGetValue($"configs{i}", out string? text) && text != "null") fetched.Add(new(text));
            FetchComplete = true;
        }, "AB tests");
    }

    /// <summary>
    /// At the start, and whenever more is known of the player: in which tests are they, and with which numbers?
    /// </summary>
    public void Init()
    {
        SetupCachedABTests();
        for (int i = 0; i < fetched.Count; i++)
            try { Reconcile(fetched[i]); }
            catch (Exception e) { Log.Error($"AB test at index {i} failed to load: {e}"); }
        RestoreVariablesOfEndedTests();
        foreach (var test in Cached.ToArray())
            try { if (SetupVariables(test)) Join(test.name, test.group); }
            catch (Exception e) { Log.Error($"AB test {test.name} failed to apply: {e}"); }
        if (Cached.Count > 0) Settings.Save();
        AdsController.Instance.ReapplyPlacementConfigs();
    }

    /// <summary>Of each test the last copy holds; a test that the server no longer knows is over.</summary>
    private void SetupCachedABTests()
    {
        var kept = Cached.Where(test => test != null).Reverse().DistinctBy(test => test.name).Reverse()
            .Where(test => !FetchComplete || fetched.Exists(one => one.Name == test.name)).ToList();
        if (kept.Count == Cached.Count) return;
        Settings.activeABTestDatas = kept;
        Settings.Save();
    }

    private void Reconcile(ABTestConfig news)
    {
        var old = Cached.FindLast(test => test.name == news.Name);
        if (old?.state == news.Data.state) return;
        if (old != null && news.Is(ABTestData.State.Paused))
        {
            old.state = news.Data.state;                // its members keep their numbers
            return;
        }
        bool isKnown = old != null || Groups.ContainsKey(news.Name);
        if (isKnown && news.Is(ABTestData.State.Inactive)) RemoveInactiveCachedABTest(news.Name);
        bool isBack = old == null && isKnown && news.Is(ABTestData.State.Paused);
        if (!ShouldActivateABTest(news) && !isBack && !(isKnown && news.Is(ABTestData.State.Finished))) return;
        var (variables, group) = (news.ReadVariables(), SetGroup(news));
        (news.Data.variables, news.Data.group) = (variables, group);
        Cached.Add(news.Data);
        if (old != null) Cached.Remove(old);
    }

    private static void RemoveInactiveCachedABTest(string name)
    {
        if (Groups.Remove(name)) Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.userAbTestGroup)));
        Cached.RemoveAll(test => test.name == name);
        Settings.Save();
    }

    /// <summary>Tells everybody who wants to know, once.</summary>
    private void Join(string name, int group)
    {
        if (!Groups.TryAdd(name, group)) return;
        Server.Request(Server.SaveAbTestData(name, group, fetched.Find(test => test.Name == name)?.EcpmTier ?? -1));
        Server.Request(Server.SavePlayerNonTimedEventData(),
            () => Server.Request(Server.SavePlayerSettings(nameof(MyPlayerSave.userAbTestGroup))));
        new ABTestGroupEvent($"{group}", name).Send();
        DebugLogger.Log(LoggingTopic.Backend, $"Joined AB test: {name} group: {group}");
    }
}

public sealed class ABTestGroupEvent(string group, string test)
    : BaseAnalitycsEvent("ab_test_group", ("group_name", group), ("test_name", test));
