/*
 * Loads the map and then a game board in each window size, and opens and closes three popups over
 * them. Each popup has one uncounted round and then five measured ones, whose painting times are
 * put together in one row. Times are the work of the calling thread, read from OpeningBench, so
 * sleeping between frames costs nothing.
 */
namespace Zimoweave.Benchmarks;

/// <summary>
/// Opens and closes popups over a large window, and measures how long one thread needs to paint the frames. For
/// comparison: a plain copy of the picture, and the same screen painted as a whole.
/// </summary>
internal static class PopupBench
{
    private const int FramesIn = 25, FramesOut = 20, Repetitions = 5;
    private const double FrameBudget = 1000 / 60.0;
    private static readonly (int Width, int Height)[] windows = [(1920, 1080), (2560, 1440), (1080, 2340)];
    private static readonly PopupType[] popups = [PopupType.Settings, PopupType.GamePause, PopupType.Shop];

    public static void Run()
    {
        Console.WriteLine($"  {"ms of work",-48}{"copy",7}{"average",9}{"longest",9}{"too long",10}{"whole",9}");
        foreach (var (width, height) in windows)
            foreach (var scene in new[] { Scenes.LevelSelect, Scenes.GameScene })
            {
                // A single thread, because the clock used in MeasureWork sees only the work of the
                // thread that calls it.
                using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1), width, height, threads: 1);
                Open(host, scene);
                byte[] from = new byte[width * height * 4], to = new byte[from.Length];
                foreach (var popup in popups)
                {
                    OpenAndClose(host, popup);  // the first time is slower and doesn't count
                    host.Run(1);
                    host.PaintUntilDone();
                    // ToList plays the five rounds once, here. Without it, Average, Max and Count
                    // would each open and close the popup anew.
                    var frames = Enumerable.Range(0, Repetitions).SelectMany(_ => OpenAndClose(host, popup)).ToList();
                    double copy = MeasureFastest(() => Buffer.BlockCopy(from, 0, to, 0, to.Length));
                    double whole = MeasureFastest(() => { host.App.RepaintAll(); host.Paint(); });
                    Console.WriteLine($"  {$"{popup} over {scene}, {width} x {height}",-48}{copy,7:F2}"
                        + $"{frames.Average(),9:F2}{frames.Max(),9:F1}"
                        + $"{frames.Count(ms => ms > FrameBudget) / (double)frames.Count,10:P1}{whole,9:F2}");
                }
            }
    }

    private static void Open(HeadlessHost host, Scenes scene)
    {
        Player.SetLevelAndChapter(70, false);
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        if (scene == Scenes.GameScene) Game.StartLevel(70);
        ZimoSceneManager.Instance.Load(scene);
        host.Run(7);
        host.PaintUntilDone();
    }

    /// <summary>
    /// Returns the times of painted frames only. Steps that need no redraw add nothing, so five
    /// rounds give at most 5 * 45 = 225 values, and the share of long frames refers to painted
    /// ones.
    /// </summary>
    private static List<double> OpenAndClose(HeadlessHost host, PopupType popup)
    {
        List<double> frameTimes = [];
        PopupManager.Instance.ShowPopupNow(popup);
        PaintFrames(FramesIn);
        PopupManager.Instance.CloseAllPopups();
        PaintFrames(FramesOut);
        return frameTimes;

        void PaintFrames(int frameCount)
        {
            for (int i = 0; i < frameCount; i++)
            {
                host.Step();
                if (host.App.NeedsRedraw) frameTimes.Add(MeasureWork(host.Paint));
                Thread.Sleep(2);  // time for images that are painted in the background
            }
        }
    }

    /// <summary>
    /// Takes the fastest of 15 tries, which leaves out slow first calls and disturbances.
    /// </summary>
    private static double MeasureFastest(Action work) => Enumerable.Range(0, 15).Min(_ => MeasureWork(work));

    private static double MeasureWork(Action work)
    {
        double workAtStart = OpeningBench.GetWorkTime();
        work();
        return OpeningBench.GetWorkTime() - workAtStart;
    }
}
