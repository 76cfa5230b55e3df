using System.Collections.Concurrent;
using Zimoweave.Gallery;
using Rect = SkiaSharp.SKRect;

/// <summary>
/// Opens every entry of the gallery. Its layout must come to rest, because a layout without end costs a processor core,
/// and sometimes flickers. And every button that is seen must hear touches, also after another popup.
/// </summary>
public sealed class EveryScreenTests
{
    /// <summary>The time within which every show comes to a pause, in seconds.</summary>
    private const int MaxSecondsToRest = 12;
    /// <summary>A pause has so many frames, and at most a few layouts: a clock may tick, or a pet may blink.</summary>
    private const int FramesOfPause = 30, MaxLayoutsInPause = 8;

    /// <summary>
    /// Half of the processors: other tests run at the same time, and need a thread for each connection.
    /// </summary>
    private static readonly ParallelOptions halfOfProcessors = new()
    {
        MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
    };

    /// <summary>Counts the layouts, each of which begins at the root. The root's children are placed freely.</summary>
    private sealed class CountingLayout : Layout
    {
        public int Layouts;

        internal override Vector2 Measure(Node node, Vector2 room) => Anchored.Measure(node, room);
        internal override void Arrange(Node node, Rect area)
        {
            Layouts++;
            Anchored.Arrange(node, area);
        }
    }

    [Fact]
    public void Every_screen_settles_its_layout_and_its_visible_buttons_can_be_tapped() => CheckEveryScreen(FindFaults);

    private static IEnumerable<string> FindFaults(HeadlessHost host)
    {
        if (!ComesToRest(host)) yield return "its layout is restless";
        foreach (string fault in FindDeadButtons(host)) yield return fault;
    }

    /// <summary>
    /// Opens every entry of the gallery, and fails if any faults are found. Entries that follow each other are alike,
    /// so they take turns between a phone's window and a wide one.
    /// </summary>
    internal static void CheckEveryScreen(Func<HeadlessHost, IEnumerable<string>> findFaults)
    {
        Log.IsQuiet = true;
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(Page.All.SelectMany(page => page.Entries).Index(), halfOfProcessors, entry =>
        {
            var (number, state) = entry;
            var (width, height) = number % 2 == 0 ? (450, 975) : (1600, 900);
            using var host = new HeadlessHost(Page.NewGame(Files.FindAssets()), width, height, threads: 1);
            Log.Guard(() => state.Steps(host), state.Name);
            foreach (string fault in findFaults(host)) faults.Add($"{state.Name}: {fault}");
            host.App.Quit();
        });
        Assert.True(faults.IsEmpty, string.Join('\n', faults.Order()));
    }

    private static bool ComesToRest(HeadlessHost host)
    {
        var counted = new CountingLayout();
        host.App.Root.Layout = counted;
        for (int frame = 0; frame < MaxSecondsToRest * 60; frame += FramesOfPause)
        {
            counted.Layouts = 0;
            host.Step(FramesOfPause);
            if (counted.Layouts <= MaxLayoutsInPause) return true;
        }
        return false;
    }

    /// <summary>
    /// Finds buttons that hear nothing. Looks at the popup in front first as it is, then after another one has hidden
    /// it, and after one has lain over it. Then closes it, and looks at what comes next.
    /// </summary>
    private static IEnumerable<string> FindDeadButtons(HeadlessHost host)
    {
        var popups = PopupManager.Instance;
        for (int step = 0; step <= 4 && popups.IsAnyPopupOpened(); step++)
        {
            host.RunUntil(() => !FindDeadButtonsNow().Any(), MaxSecondsToRest);
            foreach (string fault in FindDeadButtonsNow()) yield return $"in step {step} {fault}";
            if (step < 2) popups.ShowPopupNow(PopupType.Info, new InfoParam("no_internet", "purchase_failed"),
                showOverCurrentPopup: step == 1);
            host.Run(1);
            popups.popupStack.Front?.Close();
            host.Run(1);
        }
    }

    private static IEnumerable<string> FindDeadButtonsNow()
    {
        if (PopupManager.Instance.popupStack.Front is not { } popup) yield break;
        if (!popup.Touchable) yield return $"{popup} hears nothing";
        var fader = popup.Parent!.Children.OfType<PopupFader>().Single();
        if (!popup.popuper.LeavesFaderInPlace && fader.Order != popup.Order - 1)
            yield return "the veil isn't right behind it";
        // Pieces of the jigsaw are buttons for keys alone, since fingers drag them.
        foreach (var button in popup.All<Button>().Where(one =>
            one is not (SpotlightImage or BaseBoardPiece) && IsSeen(one)))
            if (!App.Current.Input.Reaches(button, button.Center) && !IsCovered(button))
                yield return $"{button} hears nothing";
    }

    private static bool IsSeen(Button button) => button.IsVisible && button.Up().All(one => one is
        { Touchable: true, Opacity: > .1f } && (!one.Clips || one.Bounds.Contains(button.Center.X, button.Center.Y)));

    /// <summary>
    /// True if something covers the button on purpose: the dark of a tutorial, or a film or a question that fills the
    /// window.
    /// </summary>
    private static bool IsCovered(Button button) => App.Current.HitTest(button.Center)!.Up().Any(one =>
        one is SpotlightImage or TapAnywhere
        || one is { BlocksTouches: true } and not PopupFader && one.ActualSize == App.Current.ScreenSize);
}
