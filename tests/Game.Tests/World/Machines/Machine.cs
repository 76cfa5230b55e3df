using System.Net;
using System.Text;

/// <summary>
/// One of several games in a test that share a server. The server (the "world") runs in a game of its own. The game
/// that took the last step is the current one, and <see cref="MakeCurrent"/> makes a machine the current one.
/// </summary>
public sealed class Machine : IDisposable
{
    /// <summary>All machines of a test, and the server that they share.</summary>
    public sealed class MachineGroup : IDisposable
    {
        private readonly HeadlessHost serverHost;
        private readonly List<Machine> machines = [];

        public LocalServer World { get; }
        public DateTime Now { get; set; } = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

        public MachineGroup()
        {
            serverHost = new(new App(Files.FindAssets(), seed: 3) { Clock = () => Now });
            World = LocalServer.Open();
        }

        /// <param name="id">The account that the machine already has; null for a new one.</param>
        public Machine Add(string? id = null)
        {
            var machine = new Machine(this);
            machines.Add(machine);
            if (id != null) Player.UniqueID = id;
            return machine;
        }

        public string HandleRequest(string path, string body)
        {
            serverHost.Step();
            return World.HandleRequest(path, body)!;
        }

        /// <summary>Lets all machines run side by side.</summary>
        public void Run(float seconds) => RunUntil(() => false, seconds);

        public bool RunUntil(Func<bool> isDone, float maxSeconds = 60)
        {
            for (int i = 0; i < maxSeconds * 60 && !isDone(); i++) Step();
            return isDone();
        }

        public void Step()
        {
            serverHost.Step();
            foreach (var machine in machines)
                if (machine.isOpen) machine.Host.Step();
        }

        public void Post(Action action) => serverHost.App.Post(action);

        public void Dispose()
        {
            machines.ForEach(machine => machine.Dispose());
            serverHost.Dispose();
        }
    }

    private sealed class ServerConnection(Machine machine) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request,
            CancellationToken cancellation)
        {
            string path = request.RequestUri!.AbsolutePath.TrimStart('/');
            string body = request.Content!.ReadAsStringAsync(cancellation).Result;
            machine.OnRequest(path);
            var fault = machine.FaultFor(path);
            float halfDelay = machine.ReplyDelay / 2;
            if (fault == Fault.NoConnection) throw new HttpRequestException(HttpRequestError.ConnectionError);
            var world = machine.group.World;
            var reply = new TaskCompletionSource<HttpResponseMessage>();
            cancellation.Register(() => reply.TrySetCanceled(cancellation));
            if (machine.IsDeliveredTwice) machine.group.Post(() => world.HandleRequest(path, body));
            if (fault != Fault.Silence) machine.group.Post(() => world.Start(Answer()));
            return reply.Task;

            IEnumerator<Wait?> Answer()
            {
                if (halfDelay > 0) yield return Wait.RealSeconds(halfDelay);
                string? answer = world.HandleRequest(path, body);
                if (halfDelay > 0) yield return Wait.RealSeconds(halfDelay);
                if (fault == Fault.Unheard) yield break;
                if (answer == null) reply.TrySetResult(new(HttpStatusCode.NotFound));
                else reply.TrySetResult(new(HttpStatusCode.OK) { Content = new StringContent(answer, Encoding.UTF8) });
            }
        }
    }

    private readonly MachineGroup group;
    private bool isOpen = true;

    public HeadlessHost Host { get; private set; }
    public App App => Host.App;
    /// <summary>The time until a reply arrives, in seconds. The call reaches the server after half of it.</summary>
    public float ReplyDelay { get; set; }
    /// <summary>Something on the way delivers each call twice, and brings the reply to the second one.</summary>
    public bool IsDeliveredTwice { get; set; }
    /// <summary>Is called before each call to the server, with this game as the current one.</summary>
    public Action<string> OnRequest { get; set; } = static _ => { };
    /// <summary>Chooses the fault for a call, by the call's path.</summary>
    public Func<string, Fault> FaultFor { get; set; } = static _ => Fault.None;

    private Machine(MachineGroup group)
    {
        this.group = group;
        Host = Open(null);
    }

    private HeadlessHost Open(string? folder)
    {
        var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1, dataFolder: folder)
            { Clock = () => group.Now });
        ExternalServices.Instance.Server = "http://world/";
        ExternalServices.Instance.Line = new ServerConnection(this);
        Device.Instance.IsOnline = static () => true;
        return host;
    }

    /// <summary>
    /// Makes this game the current one. From then on <c>Player</c>, <c>Game</c> and the like mean those of this
    /// machine.
    /// </summary>
    public Machine MakeCurrent()
    {
        Host.Step();
        return this;
    }

    /// <summary>Starts the game, closes everything that comes by itself, and waits for the map.</summary>
    public Machine Start()
    {
        MakeCurrent();
        Player.AcceptTC();
        Player.Settings.claimedInstagramFollowReward = true;
        ZimoweaveGame.Start(Host.App);
        Assert.True(group.RunUntil(() =>
        {
            MakeCurrent();
            PopupManager.Instance.CloseAllPopups();
            return ZimoSceneManager.Instance is { SceneChangeInProgress: false } scenes
                && !scenes.IsActiveScene(Scenes.SplashScreen);
        }, 90));
        return ClearMap();
    }

    /// <summary>Closes everything that the map shows, until it is the player's turn.</summary>
    public Machine ClearMap()
    {
        bool wasPlayersTurn = false;  // stays true, because newer data may load the map again a moment later
        Assert.True(group.RunUntil(() =>
        {
            if (IsPlayersTurn()) wasPlayersTurn = true;
            return wasPlayersTurn;
        }));
        group.Run(2);
        return MakeCurrent();

        bool IsPlayersTurn()
        {
            MakeCurrent();
            if (!ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)) return true;
            PopupManager.Instance.CloseAllPopups();
            if (Host.App.Root.Find<ScreenTutorial>() is { } tutorial) Host.Tap(tutorial);
            return Game.mapState == SelectLevelState.Player && !ZimoSceneManager.Instance.SceneChangeInProgress;
        }
    }

    public Machine Close() => MakeCurrent().End();

    private Machine End()
    {
        Host.App.Quit();
        Host.Dispose();
        isOpen = false;
        return this;
    }

    /// <summary>Kills the game. Everything that isn't on the disk by now is lost.</summary>
    public Machine Kill()
    {
        MakeCurrent();
        Preferences.Current.WhenWritten.Wait();
        Preferences.Current.StopSaving();
        return End();  // no further frame, in which the game might send what isn't on the disk
    }

    public Machine Open()
    {
        if (isOpen) Close();
        Host = Open(Host.App.DataFolder);
        isOpen = true;
        return Start();
    }

    /// <summary>The player turns to this window from another one.</summary>
    public Machine SwitchTo()
    {
        MakeCurrent();
        Host.App.SetFocus(false);
        Host.App.SetFocus(true);
        group.Run(1);
        ClearMap();
        return ClearMap();  // newer data on the server may have loaded the map again
    }

    public Machine Earn(int coins)
    {
        MakeCurrent();
        Player.Currencies.Increase(Consumable.Coin, coins, "test", "test");
        group.Run(.5f);
        return MakeCurrent();
    }

    public void Dispose()
    {
        if (isOpen) Host.Dispose();
    }
}
