namespace Zimoweave;

/// <summary>
/// What runs for the first time takes many times as long: types are loaded, code is compiled, readers learn their
/// formats. So the game is played once beside the title, in an app of its own that nobody sees, and the player only
/// meets what has run before.
/// </summary>
public sealed class Rehearsal : Owner
{
    private const float Played = 30, LongestTitle = 1.5f;
    private readonly CancellationTokenSource stop = new();
    private Thread? thread;
    private volatile bool isAhead = true;
    private double begun;

    /// <summary>The title goes on when the rehearsal has come to the map, or takes too long for it.</summary>
    public bool IsAhead => isAhead || App.Current.RealTime - begun > LongestTitle;

    /// <param name="prepare">Sets up what stands outside the game, for the app of the rehearsal.</param>
    public void Begin(Action prepare)
    {
        string assets = App.Current.Assets.Folder;
        (isAhead, begun) = (false, App.Current.RealTime);
        thread = new Thread(() =>
        {
            Log.IsMuted = true;
            Log.Guard(() => Play(assets, prepare, OnTheMap));
            isAhead = true;
            Log.Guard(() => Play(assets, prepare, _ => { }));
        }) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "rehearsal" };
        thread.Start();
    }

    private static void OnTheMap(MyPlayer player)
    {
        player.AcceptTC();
        player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        player.SetLevelAndChapter(32, showUpgradeAnimation: true);          // the last of its island: a boat leaves
    }

    private void Play(string assets, Action prepare, Action<MyPlayer> setUp)
    {
        var app = new App(assets, seed: 1);
        using var host = new HeadlessHost(app, 180, 390, threads: 1);
        try
        {
            prepare();
            setUp(Player);
            ZimoweaveGame.Start(app);
            App.One<RobotPlayer>().Play();
            while (app.RealTime < Played && !stop.IsCancellationRequested)
            {
                host.Step();
                bool isTitle = ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);
                isAhead |= !isTitle;
                if (app.Changed && !isTitle) host.Paint();
            }
        }
        finally
        {
            app.Quit();
            Directory.Delete(app.DataFolder, recursive: true);
        }
    }

    /// <summary>The process doesn't end while the other thread paints.</summary>
    protected override void OnEnd()
    {
        stop.Cancel();
        thread?.Join();
        base.OnEnd();
    }
}
