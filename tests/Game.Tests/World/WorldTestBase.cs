using Newtonsoft.Json.Linq;

/// <summary>
/// The base of tests with a server: a new game, and a "world" of its own that stands in for the server. The connection
/// between them can be slowed and cut.
/// </summary>
public abstract class WorldTestBase : GameTestBase
{
    protected LocalServer World { get; set; }
    protected static WebServiceController Web => WebServiceController.Instance;

    protected WorldTestBase()
    {
        Now = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);
        World = LocalServer.Open();
        SendRequest(Web.GetUniqueID());
        SendRequest(Web.SyncFullPlayer());
    }

    /// <summary>Starts the game and goes on to the map, for a player who has come to this level.</summary>
    protected void StartOnMap(int level = -1)
    {
        World = LocalServer.Open();
        if (level >= 0) Player.SetLevelAndChapter(level, false);
        Player.AcceptTC();
        Player.Settings.claimedInstagramFollowReward = true;
        ZimoweaveGame.Start(App);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
        Host.Run(4);
    }

    /// <summary>Starts the game, goes on to the map, and removes everything that waits there.</summary>
    protected void StartOnFreeMap(int level)
    {
        StartOnMap(level);
        PopupManager.Instance.CloseAllPopups();
        Game.ClearMapInteractions();
        Host.Run(2);
    }

    /// <summary>Quits the game and starts it again.</summary>
    protected void Restart()
    {
        QuitAndRestart();
        StartOnMap();
    }

    /// <summary>Runs a request to its end.</summary>
    protected void SendRequest(IEnumerator<Wait?> request, float maxSeconds = 30)
    {
        bool ended = false;
        Web.Request(request, () => ended = true);
        Assert.True(Host.RunUntil(() => ended, maxSeconds));
    }

    /// <summary>Returns all runs that the server's calendar brings within so many weeks from now.</summary>
    protected Dictionary<(string Kind, int Version), JObject> ListCalendarRuns(int weeks, int weekStep = 1)
    {
        var runs = new Dictionary<(string Kind, int Version), JObject>();
        for (int week = 0; week < weeks; week += weekStep, Now = Now.AddDays(7 * weekStep))
        {
            var reply = JObject.Parse(World.HandleRequest("core/liveEvents", "{}")!);
            foreach (var (kind, texts) in JObject.Parse((string)reply["events"]!))
                foreach (var run in texts!.Select(text => JObject.Parse((string)text!)))
                    runs[(kind, (int)run["Version"]!)] = run;
        }
        return runs;
    }
}
