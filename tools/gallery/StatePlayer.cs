namespace Zimoweave.Gallery;

/// <summary>
/// Plays a state while something else happens, waits until everything is at rest, and returns what the player sees
/// then.
/// </summary>
internal static class StatePlayer
{
    /// <summary>Seconds between several looks at the result. What moves between them is not compared.</summary>
    private static readonly float[] comparisonTimes = [.13f, .4f, .9f];

    /// <param name="settleTime">How many seconds to wait after the state's own steps.</param>
    /// <param name="onFrame">Called at the end of each frame, with its number.</param>
    /// <param name="picture">The file to draw the result into, if any.</param>
    /// <returns>What the player sees, and how many frames the state's own steps took.</returns>
    public static (VisibleScreen, int Frames) Play(Page.Entry state, (int Width, int Height) size, float settleTime,
        Action<App, int> onFrame, string? picture = null)
    {
        Log.RecentLines.Clear();
        var app = Page.NewGame(Files.FindAssets());
        using var host = new HeadlessHost(app, size.Width, size.Height, threads: 1);
        int frame = 0;
        app.Listen(app.FrameEnd, _ => onFrame(app, ++frame));
        Log.Guard(() => state.Steps(host), state.Name);
        int frames = frame;
        host.Run(settleTime);
        var screen = new VisibleScreen(app);
        foreach (float wait in comparisonTimes)
        {
            host.Run(wait);
            screen.KeepOnlyStill(new VisibleScreen(app));
        }
        if (picture != null) host.SaveScreenshot(picture);
        app.Quit();
        return (screen, frames);
    }
}
