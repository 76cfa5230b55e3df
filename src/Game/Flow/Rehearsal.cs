namespace Zimoweave;

/// <summary>
/// What runs for the first time takes many times as long: types are loaded, code is compiled, readers learn their
/// formats. So the game is played once beside the title, in an app of its own that nobody sees, and the player only
/// meets what has run before.
/// </summary>
public sealed class Rehearsal : Owner
{
    private const float SecondsPlayed = 60, LongestWait = 1.5f;
    private readonly CancellationTokenSource stop = new();
    private Thread? thread;
    private volatile bool isAhead = true;
    private double begun;

    /// <summary>The title goes on when the rehearsal has loaded everything, or takes too long for it.</summary>
    public bool IsAhead => isAhead || App.Current.RealTime - begun > LongestWait;

    /// <param name="prepare">Sets up what stands outside the game, for the app of the rehearsal.</param>
    public void Begin(Action prepare)
    {
        (isAhead, begun) = (false, App.Current.RealTime);
        var (assets, folder) = (App.Current.Assets.Folder, App.Current.DataFolder);
        thread = new Thread(() =>
        {
            Log.IsMuted = true;
            Log.Guard(() => Play(new App(assets, seed: 1, CopyOfPlayer(folder)), prepare));
            isAhead = true;
        }) { IsBackground = true, Priority = ThreadPriority.BelowNormal, Name = "rehearsal" };
        thread.Start();
    }

    /// <summary>So it meets the obstacles and events that the player is about to meet.</summary>
    private static string CopyOfPlayer(string folder)
    {
        string copy = Files.PassingFolder();
        var near = new EnumerationOptions { RecurseSubdirectories = true, MaxRecursionDepth = 1 };
        foreach (string file in Directory.GetFiles(folder, "*.d*", near))
        {
            string to = Path.Combine(copy, Path.GetRelativePath(folder, file));
            Directory.CreateDirectory(Path.GetDirectoryName(to)!);
            File.Copy(file, to);
        }
        return copy;
    }

    private void Play(App app, Action prepare)
    {
        using var host = new HeadlessHost(app, 180, 390, threads: 1);
        try
        {
            prepare();
            ZimoweaveGame.Start(app);
            App.One<RobotPlayer>().Play();
            while (app.RealTime < SecondsPlayed && !stop.IsCancellationRequested)
            {
                host.Step();
                var title = app.Root.Find<SceneSplashScreen>();
                isAhead |= title is null or { HasLoaded: true };
                if (app.Changed && title == null) host.Paint();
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
        thread?.Join(TimeSpan.FromSeconds(2));
        base.OnEnd();
    }
}
