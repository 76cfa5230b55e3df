using System.Collections.Concurrent;
using System.Numerics;
using Zimoweave.Gallery;
using Rect = SkiaSharp.SKRect;

/// <summary>
/// A layout that never ends costs a core, and shows now and then: tickets have stood there without their paper.
/// </summary>
public sealed class RestingTests
{
    /// <summary>In so many seconds every show comes to a pause.</summary>
    private const int Patience = 12;
    /// <summary>A clock that ticks, or a pet that blinks, may lie in a pause.</summary>
    private const int Pause = 30, Few = 8;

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
    public void Every_screen_finds_its_places_and_stays_there()
    {
        Log.Quiet = true;
        var restless = new ConcurrentBag<string>();
        Parallel.ForEach(Page.All.SelectMany(page => page.Entries).Index(), entry =>
        {
            var (number, state) = entry;
            var (width, height) = number % 2 == 0 ? (450, 975) : (1600, 900);
            using var host = new HeadlessHost(Page.NewGame(Files.FindAssets()), width, height, threads: 1);
            Log.Guard(() => state.Steps(host), state.Name);
            if (!ComesToRest(host)) restless.Add(state.Name);
            host.App.Quit();
        });
        Assert.Empty(restless);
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
}
