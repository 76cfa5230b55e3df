namespace Zimoweave.Gallery;

/// <summary>Plays a state while something else happens, lets all come to rest, and tells what is seen then.</summary>
internal static class Trial
{
    /// <summary>What moves between these moments, in seconds, is left out.</summary>
    private static readonly float[] looks = [.13f, .4f, .9f];

    /// <param name="rest">So many seconds pass after the state's own steps.</param>
    /// <param name="meanwhile">Hears the number of each frame.</param>
    /// <param name="picture">Where to draw it.</param>
    /// <returns>What is seen, and how many frames the state's own steps took.</returns>
    public static (Sight, int Frames) Play(Page.Entry state, (int Width, int Height) size, float rest,
        Action<App, int> meanwhile, string? picture = null)
    {
        Log.Heard.Clear();
        var app = Page.NewGame(Files.FindAssets());
        using var host = new HeadlessHost(app, size.Width, size.Height, threads: 1);
        int frame = 0;
        app.Listen(app.FrameEnd, _ => meanwhile(app, ++frame));
        Log.Guard(() => state.Steps(host), state.Name);
        int frames = frame;
        host.Run(rest);
        var sight = new Sight(app);
        foreach (float wait in looks)
        {
            host.Run(wait);
            sight.KeepWhatStands(new Sight(app));
        }
        if (picture != null) host.Png(picture);
        app.Quit();
        return (sight, frames);
    }
}
