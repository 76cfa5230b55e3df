using System.Net;
using System.Text;
using Zimoweave.LocalServices;

/// <summary>
/// One of several games that share a world, which lies in a game of its own. Of all of them the one that took the last
/// step is the current one: whoever asks for <see cref="Here"/> makes it that.
/// </summary>
public sealed class Machine : IDisposable
{
    /// <summary>All machines of a test, and the world between them.</summary>
    public sealed class Shared : IDisposable
    {
        private readonly HeadlessHost keeper;
        private readonly List<Machine> machines = [];

        public World World { get; }
        public DateTime Now { get; set; } = new(2026, 3, 4, 12, 0, 0, DateTimeKind.Utc);

        public Shared()
        {
            keeper = new(new App(Files.FindAssets(), seed: 3) { Clock = () => Now });
            World = World.Open();
        }

        /// <param name="id">The account that it has already.</param>
        public Machine Add(string? id = null)
        {
            var machine = new Machine(this);
            machines.Add(machine);
            if (id != null) Player.UniqueID = id;
            return machine;
        }

        public string Answer(string path, string body)
        {
            keeper.Step();
            return World.Answer(path, body)!;
        }

        /// <summary>All go on side by side.</summary>
        public void Run(float seconds) => RunUntil(() => false, seconds);

        public bool RunUntil(Func<bool> test, float atMost = 60)
        {
            for (int i = 0; i < atMost * 60 && !test(); i++) Step();
            return test();
        }

        public void Step()
        {
            keeper.Step();
            foreach (var machine in machines)
                if (machine.isOpen) machine.Host.Step();
        }

        public void Post(Action action) => keeper.App.Post(action);

        public void Dispose()
        {
            machines.ForEach(machine => machine.Dispose());
            keeper.Dispose();
        }
    }

    private sealed class Line(Machine machine) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cut)
        {
            string path = request.RequestUri!.AbsolutePath.TrimStart('/');
            string body = request.Content!.ReadAsStringAsync(cut).Result;
            machine.Asked(path);
            var (trouble, way) = (machine.Trouble(path), machine.Lag / 2);
            if (trouble == Fault.NoConnection) throw new HttpRequestException(HttpRequestError.ConnectionError);
            var (world, reply) = (machine.shared.World, new TaskCompletionSource<HttpResponseMessage>());
            cut.Register(() => reply.TrySetCanceled(cut));
            if (machine.IsHeardTwice) machine.shared.Post(() => world.Answer(path, body));
            if (trouble != Fault.Silence) machine.shared.Post(() => world.Start(Answer()));
            return reply.Task;

            IEnumerator<Wait?> Answer()
            {
                if (way > 0) yield return Wait.RealSeconds(way);
                string? answer = world.Answer(path, body);
                if (way > 0) yield return Wait.RealSeconds(way);
                if (trouble != Fault.Unheard) reply.TrySetResult(answer is { } text
                    ? new(HttpStatusCode.OK) { Content = new StringContent(text, Encoding.UTF8) }
                    : new(HttpStatusCode.NotFound));
            }
        }
    }

    private readonly Shared shared;
    private bool isOpen = true;

    public HeadlessHost Host { get; private set; }
    /// <summary>Seconds until it has a reply; the call arrives after half of them.</summary>
    public float Lag { get; set; }
    /// <summary>Something on the way delivers each call once more, and brings the reply to the second one.</summary>
    public bool IsHeardTwice { get; set; }
    /// <summary>A call is about to go out, and this is the current game.</summary>
    public Action<string> Asked { get; set; } = static _ => { };
    /// <summary>What goes wrong with a call, by its path.</summary>
    public Func<string, Fault> Trouble { get; set; } = static _ => Fault.None;

    private Machine(Shared shared)
    {
        this.shared = shared;
        Host = Open(null);
    }

    private HeadlessHost Open(string? folder)
    {
        var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1, dataFolder: folder)
            { Clock = () => shared.Now });
        (Outside.Instance.Server, Outside.Instance.Line) = ("http://world/", new Line(this));
        Device.Instance.IsOnline = static () => true;
        return host;
    }

    /// <summary>From here on the game's own words speak of this one.</summary>
    public Machine Here
    {
        get
        {
            Host.Step();
            return this;
        }
    }

    /// <summary>From the first screen to the map, whatever waits there.</summary>
    public Machine Start()
    {
        _ = Here;
        Player.AcceptTC();
        Player.Settings.claimedInstagramFollowReward = true;
        ZimoweaveGame.Start(Host.App);
        Assert.True(shared.RunUntil(() =>
        {
            _ = Here;
            PopupManager.Instance.CloseAllPopups();
            return ZimoSceneManager.Instance is { SceneChangeInProgress: false } scenes
                && !scenes.IsActiveScene(Scenes.SplashScreen);
        }, 90));
        return Rest();
    }

    /// <summary>It is the player's turn on the map.</summary>
    public Machine Rest()
    {
        bool rests = false;                                     // a moment later its news may bring another map
        Assert.True(shared.RunUntil(() => rests |= IsPlayersTurn()));
        shared.Run(2);
        return Here;

        bool IsPlayersTurn()
        {
            _ = Here;
            if (!ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)) return true;
            PopupManager.Instance.CloseAllPopups();
            if (Host.App.Root.Find<ScreenLesson>() is { } lesson) Host.Tap(lesson);
            return Game.mapState == SelectLevelState.Player && !ZimoSceneManager.Instance.SceneChangeInProgress;
        }
    }

    public Machine Close() => Here.End();

    private Machine End()
    {
        Host.App.Quit();
        Host.Dispose();
        isOpen = false;
        return this;
    }

    /// <summary>What isn't on the disk by now is lost.</summary>
    public Machine Kill()
    {
        _ = Here;
        Preferences.Current.Written.Wait();
        Preferences.Current.KeepNothing();
        return End();                               // in another frame it might send what the disk never hears of
    }

    public Machine Open()
    {
        if (isOpen) Close();
        Host = Open(Host.App.DataFolder);
        isOpen = true;
        return Start();
    }

    /// <summary>The player turns to this window, after another one.</summary>
    public Machine Turn()
    {
        _ = Here;
        Host.App.SetFocus(false);
        Host.App.SetFocus(true);
        shared.Run(1);
        Rest();
        return Rest();                                          // its news may just have brought another map
    }

    public Machine Earn(int coins)
    {
        _ = Here;
        Player.Currencies.Increase(Consumable.Coin, coins, "test", "test");
        shared.Run(.5f);
        return Here;
    }

    public void Dispose()
    {
        if (isOpen) Host.Dispose();
    }
}
