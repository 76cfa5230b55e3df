using System.Collections.Concurrent;
using System.Numerics;
using Zimoweave.Gallery;
using Rect = SkiaSharp.SKRect;

/// <summary>
/// Every state of the gallery comes to rest: a layout that never ends costs a core, and shows now and then. And what is
/// seen can be touched, also after another popup.
/// </summary>
public sealed class EveryScreenTests
{
    /// <summary>In so many seconds every show comes to a pause.</summary>
    private const int Patience = 12;
    /// <summary>A clock that ticks, or a pet that blinks, may lie in a pause.</summary>
    private const int Pause = 30, Few = 8;

    /// <summary>Other tests run meanwhile, and wait for a thread when somebody connects.</summary>
    private static readonly ParallelOptions half = new()
    {
        MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2),
    };

    /// <summary>Everything lies free in the root; each layout begins there.</summary>
    private sealed class Counted : Layout
    {
        public int Layouts;

        internal override Vector2 Measure(Node node, Vector2 room) => Free.Measure(node, room);
        internal override void Arrange(Node node, Rect area)
        {
            Layouts++;
            Free.Arrange(node, area);
        }
    }

    /// <summary>Neighbours in the gallery are alike: one is seen on a phone, the next in a wide window.</summary>
    [Fact]
    public void It_finds_its_places_and_stays_there_and_hears_touches()
    {
        Log.Quiet = true;
        var faults = new ConcurrentBag<string>();
        Parallel.ForEach(Page.All.SelectMany(page => page.Entries).Index(), half, entry =>
        {
            var (number, state) = entry;
            var (width, height) = number % 2 == 0 ? (450, 975) : (1600, 900);
            using var host = new HeadlessHost(Page.NewGame(Files.FindAssets()), width, height, threads: 1);
            Log.Guard(() => state.Steps(host), state.Name);
            if (!ComesToRest(host)) faults.Add($"{state.Name} is restless");
            foreach (string fault in Deaf(host)) faults.Add($"{state.Name}: {fault}");
            host.App.Quit();
        });
        Assert.True(faults.IsEmpty, string.Join('\n', faults.Order()));
    }

    private static bool ComesToRest(HeadlessHost host)
    {
        var counted = new Counted();
        host.App.Root.Layout = counted;
        for (int frame = 0; frame < Patience * 60; frame += Pause)
        {
            counted.Layouts = 0;
            host.Step(Pause);
            if (counted.Layouts <= Few) return true;
        }
        return false;
    }

    /// <summary>Another one hides the popup in front, or lies over it; then it is closed, and so is what comes next.</summary>
    private static IEnumerable<string> Deaf(HeadlessHost host)
    {
        var popups = PopupManager.Instance;
        for (int step = 0; step <= 4 && popups.IsAnyPopupOpened(); step++)
        {
            host.RunUntil(() => !DeafNow().Any(), Patience);
            foreach (string fault in DeafNow()) yield return $"in step {step} {fault}";
            if (step < 2) popups.ShowPopupNow(PopupType.Info, new InfoParam("no_internet", "purchase_failed"),
                showOverCurrentPopup: step == 1);
            host.Run(1);
            popups.popupStack.Front?.Close();
            host.Run(1);
        }
    }

    private static IEnumerable<string> DeafNow()
    {
        if (PopupManager.Instance.popupStack.Front is not { } popup) yield break;
        if (!popup.Touchable) yield return $"{popup} hears nothing";
        var veil = popup.Parent!.Children.OfType<PopupFader>().Single();
        if (!popup.popuper.LeavesFader && veil.Order != popup.Order - 1) yield return "the veil isn't right behind it";
        // A piece of the jigsaw is a button for keys alone: fingers drag what lies there.
        foreach (var button in popup.All<Button>().Where(one =>
            one is not (SpotlightImage or BaseBoardPiece) && IsSeen(one)))
            if (!App.Current.Input.Reaches(button, button.Center) && !IsCovered(button))
                yield return $"{button} hears nothing";
    }

    private static bool IsSeen(Button button) => button.Shown && button.Up().All(one => one is
        { Touchable: true, Opacity: > .1f } && (!one.Clips || one.Bounds.Contains(button.Center.X, button.Center.Y)));

    /// <summary>On purpose: by the dark of a lesson, by a film or a question that fills the window.</summary>
    private static bool IsCovered(Button button) => App.Current.Hit(button.Center)!.Up().Any(one =>
        one is SpotlightImage or TapAnywhere
        || one is { Solid: true } and not PopupFader && one.Extent == App.Current.Extent);
}
