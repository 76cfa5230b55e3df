using Newtonsoft.Json.Linq;

/// <summary>The base of analytics tests: all services that receive events are replaced by one recorder.</summary>
public abstract class AnalyticsTestBase : WorldTestBase
{
    protected sealed class RecordingServices : IAnalyticsServices
    {
        private readonly List<(AnalyticsService Service, string Name, string Json)> received = [];
        /// <summary>
        /// Is called whenever a service receives an event. A test can make that service slow or faulty here.
        /// </summary>
        public Action<AnalyticsService> OnEvent { get; set; } = _ => { };
        public List<AnalyticsService> DeletedFrom { get; } = [];
        public string RecentEvents => string.Concat(All.Select(one => one.Line + "\n"));

        public (AnalyticsService To, string Name, string Line)[] All { get { lock (received) return [.. received]; } }

        public void Send(AnalyticsService service, string name, string json)
        {
            OnEvent(service);
            lock (received) received.Add((service, name, json));
        }

        public void Forget(AnalyticsService service)
        {
            lock (received) received.RemoveAll(one => one.Service == service);
            lock (received) DeletedFrom.Add(service);
        }
    }

    protected RecordingServices Recorder { get; private set; } = new();

    /// <summary>
    /// Returns the events that a service has received. Waits for them first, because they arrive on other threads.
    /// </summary>
    protected JObject[] ReceivedBy(AnalyticsService service, string? name = null)
    {
        Assert.True(AnalyticsGateway.WhenDelivered(service).Wait(300_000));
        return [.. Recorder.All.Where(received => received.To == service && (name ?? received.Name) == received.Name)
            .Select(received => JObject.Parse(received.Line))];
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
