using Newtonsoft.Json.Linq;

/// <summary>A game whose listeners write down what they are told.</summary>
public abstract class AnalyticsTest : WorldTest
{
    protected sealed class Listeners : IAnalyticsServices
    {
        private readonly List<(AnalyticsService To, string Name, string Line)> heard = [];
        /// <summary>What one of them does when it is told something.</summary>
        public Action<AnalyticsService> Does { get; set; } = _ => { };
        public List<AnalyticsService> Forgot { get; } = [];
        public string Told => string.Concat(All.Select(one => one.Line + "\n"));

        public (AnalyticsService To, string Name, string Line)[] All { get { lock (heard) return [.. heard]; } }

        public void Take(AnalyticsService service, string name, string line)
        {
            Does(service);
            lock (heard) heard.Add((service, name, line));
        }

        public void Forget(AnalyticsService service)
        {
            lock (heard) heard.RemoveAll(one => one.To == service);
            lock (heard) Forgot.Add(service);
        }
    }

    protected Listeners Ears { get; private set; } = new();

    /// <summary>What one of them heard; it comes on other threads.</summary>
    protected JObject[] Heard(AnalyticsService service, string? name = null)
    {
        Assert.True(AnalyticsRoad.Brought(service).Wait(300_000));
        return [.. Ears.All.Where(one => one.To == service && (name ?? one.Name) == one.Name)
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

    /// <summary>Whoever wants to know how the game is played is told from now on.</summary>
    protected void StartAnalytics()
    {
        Outside.Instance.Analytics = Ears;
        Player.AcceptTC();
        new WaitInitAnalytics().Run();
    }
}
