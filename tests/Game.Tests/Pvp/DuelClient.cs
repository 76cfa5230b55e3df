using Newtonsoft.Json.Linq;

/// <summary>
/// One of several games that play duels in the same test. They share the realtime database of a match, which another
/// game keeps. Everything else is separate. The game that made the last step is the current one.
/// </summary>
public sealed class DuelClient : IDisposable
{
    /// <summary>The connection to the game that keeps the realtime database. It can be cut.</summary>
    private sealed class CuttableConnection(HeadlessHost serverHost, RealtimeDatabase live, bool isCut,
        Action<RealtimeMessage> onMessage) : RealtimeConnection
    {
        private RealtimeConnection? connection;

        public override bool IsBroken => isCut;
        public override void Send(RealtimeMessage message)
        {
            if (!isCut) serverHost.App.Post(() => (connection ??= live.Connect(onMessage)).Send(message));
        }

        /// <summary>
        /// Cuts the connection. The database notices that, and does what this game has ordered for this case.
        /// </summary>
        public override void Dispose()
        {
            isCut = true;
            serverHost.App.Post(() => connection?.Dispose());
        }
    }

    /// <summary>The time for which a game doesn't notice that its network is gone, in seconds.</summary>
    private const double SecondsUntilOutageIsNoticed = 8;

    private readonly DateTime now;
    private readonly HeadlessHost serverHost;
    private CuttableConnection? connection;
    private bool hasNetwork = true;
    private double networkCutTime;

    public HeadlessHost Host { get; private set; }
    public DuelRobot Robot { get; private set; }

    public DuelClient(HeadlessHost serverHost, string name, DateTime now, string? folder = null)
    {
        this.serverHost = serverHost;
        this.now = now;
        Host = Open(folder);
        Robot = new DuelRobot(Host);
        WebServiceController.Instance.Request(WebServiceController.Instance.GetUniqueID());
        Host.Step(3);
        Player.PlayerName = name;
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        Player.Tutorials.Complete(TutorialType.ZimoClash);
        AnnounceDuels();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
    }

    private HeadlessHost Open(string? folder)
    {
        serverHost.Step();
        var live = App.Get<LocalServer>().Realtime;
        var host = new HeadlessHost(new App(Files.FindAssets(), dataFolder: folder) { Clock = () => now });
        LocalServer.Open();
        ExternalServices.Instance.OpenRealtimeConnection = onMessage =>
            connection = new CuttableConnection(serverHost, live, !hasNetwork, onMessage);
        Device.Instance.IsOnline = () => hasNetwork || host.App.RealTime < networkCutTime + SecondsUntilOutageIsNoticed;
        return host;
    }

    private void AnnounceDuels()
    {
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            ["ZimoClash"] =
            [
                new JObject
                {
                    ["Version"] = 1, ["AvailableDuringOnboarding"] = true,
                    ["CustomConditions"] = new JObject
                    {
                        ["DateStart"] = now.AddDays(-1), ["DateEnd"] = now.AddDays(1),
                    },
                }.ToString(),
            ],
        });
        EventsManager.Get<ZimoClashEventController>().UpdateRun();
    }

    public void Search()
    {
        Host.Step();
        PopupManager.Instance.HideAllPopups();
        Game.ClearMapInteractions();
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashMatchLobby);
    }

    public ZimoClashMatch Match
    {
        get
        {
            Host.Step();
            return ZimoClashMatch.Instance!;
        }
    }

    /// <summary>The other player's data, as this game knows it.</summary>
    public PlayerMatchData Rival
    {
        get
        {
            Host.Step();
            return EventsManager.Get<ZimoClashEventController>().currentMatch!.GetOpponents()[0];
        }
    }

    /// <summary>Cuts the network, and with it the connection.</summary>
    public void CutNetwork()
    {
        hasNetwork = false;
        networkCutTime = Host.App.RealTime;
        connection!.Dispose();
    }

    public void RestoreNetwork() => hasNetwork = true;

    /// <summary>Kills the game, and starts it again with its files.</summary>
    public void KillAndRestart()
    {
        Host.Step();
        Preferences.Current.DefersCommits = true;
        Preferences.Current.Commit();
        string folder = GameTestBase.CopyFolder(Host.App.DataFolder);
        connection!.Dispose();
        Restart(folder);
    }

    /// <summary>Closes the window, and starts the game again.</summary>
    public void CloseAndRestart()
    {
        Host.Step();
        Host.App.Quit();
        Restart(GameTestBase.CopyFolder(Host.App.DataFolder));
    }

    private void Restart(string folder)
    {
        Host.Dispose();
        Host = Open(folder);
        Robot = new DuelRobot(Host);
    }

    public void ReturnToMap()
    {
        Host.Step();
        AnnounceDuels();
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
    }

    public void Dispose() => Host.Dispose();
}
