using Newtonsoft.Json.Linq;

/// <summary>The base of analytics tests: all services that receive events are replaced by one recorder.</summary>
public abstract class AnalyticsTest : WorldTest
{
    protected sealed class RecordingServices : IAnalyticsServices
    {
        private readonly List<(AnalyticsService To, string Name, string Line)> heard = [];
        /// <summary>
        /// Is called whenever a service receives an event. A test can make that service slow or faulty here.
        /// </summary>
        public Action<AnalyticsService> OnEvent { get; set; } = _ => { };
        public List<AnalyticsService> DeletedFrom { get; } = [];
        public string RecentEvents => string.Concat(All.Select(one => one.Line + "\n"));

        public (AnalyticsService To, string Name, string Line)[] All { get { lock (heard) return [.. heard]; } }

        public void Send(AnalyticsService service, string name, string line)
        {
            OnEvent(service);
            lock (heard) heard.Add((service, name, line));
        }

        public void Forget(AnalyticsService service)
        {
            lock (heard) heard.RemoveAll(one => one.To == service);
            lock (heard) DeletedFrom.Add(service);
        }
    }

    protected RecordingServices Recorder { get; private set; } = new();

    /// <summary>
    /// Returns the events that a service has received. Waits for them first, because they arrive on other threads.
    /// </summary>
    protected JObject[] ReceivedBy(AnalyticsService service, string? name = null)
    {
        Assert.True(AnalyticsGateway.WhenDelivered(service).Wait(300_000));
        return [.. Recorder.All.Where(one => one.To == service && (name ?? one.Name) == one.Name)
            .Select(one => JObject.Parse(one.Line))];
    }

    protected static string Name(JObject line) => (string)line["event"]!;

    protected void WinLevel()
    {
        Game.StartLevel(Game.currentLevel);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Game.EndGame(true);
        Host.Run(2);
    }

    /// <summary>Connects the recorder and starts analytics, as after the first agreement to the terms.</summary>
    protected void StartAnalytics()
    {
        ExternalServices.Instance.Analytics = Recorder;
        Player.AcceptTC();
        new WaitInitAnalytics().Run();
    }
}
