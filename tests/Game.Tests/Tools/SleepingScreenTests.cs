/// <summary>
/// Opens every entry of the gallery, and leaves it alone. After a minute without a touch, everything must stop: players
/// leave the game open for hours, and its background motion would use power all that time.
/// </summary>
public sealed class SleepingScreenTests
{
    /// <summary>
    /// For so many seconds, nothing may move. That is longer than the pause between two moves of any animation.
    /// </summary>
    private const int SecondsOfRest = 30;
    /// <summary>By then, matches and levels with a clock are over, too. What follows them must also stop.</summary>
    private const int MaxSeconds = 600;
    /// <summary>The test plays only a few frames a second, which is faster.</summary>
    private const int FramesPerSecond = 10;
    /// <summary>A clock may change so many frames a second. If more of them change, something moves.</summary>
    private const int MaxChangesPerSecond = 2;

    [Fact]
    public void Every_screen_stands_still_when_nobody_touches_it() =>
        EveryScreenTests.CheckEveryScreen(host => WaitUntilStill(host.App));

    /// <summary>
    /// Returns nothing as soon as all has stood still for long enough. If that never happens, returns what still moves.
    /// </summary>
    private static IEnumerable<string> WaitUntilStill(App app)
    {
        int secondsOfRest = 0;
        string[] lastMoved = [];
        for (int second = 0; second < MaxSeconds; second++)
        {
            var changes = PlaySecond(app);
            bool isStill = app.IsAsleep && changes.Count <= MaxChangesPerSecond;
            if (!isStill) lastMoved = [.. changes.Distinct()];
            secondsOfRest = isStill ? secondsOfRest + 1 : 0;
            if (secondsOfRest == SecondsOfRest) return [];
        }
        return [$"never stands still, because of {string.Join(", and ", lastMoved)}"];
    }

    /// <summary>Returns a node for each frame in which something has changed: the last one that did.</summary>
    private static List<string> PlaySecond(App app)
    {
        List<string> changes = [];
        for (int frame = 0; frame < FramesPerSecond; frame++)
        {
            app.NeedsRedraw = false;
            app.RunFrame(1f / FramesPerSecond);
            if (app.NeedsRedraw || !app.IsIdle) changes.Add(string.Join(" in ", app.LastChangedNode!.Up().Take(4)));
        }
        return changes;
    }
}
