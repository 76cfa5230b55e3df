using System.Security.Cryptography;

namespace Zimoweave;

/// <summary>Starts the game. Used by the window, by tests and by tools.</summary>
public static class ZimoweaveGame
{
    /// <summary>Opens the first scene in an app. Everything else follows from there.</summary>
    public static void Start(App app)
    {
        _ = Preferences.Current;  // starts to read the save while the first picture is drawn
        Task.Run(() => Log.Guard(WarmUp, "warm-up"));
        app.RunInBackground(Label.WarmUp);
        ZimoSceneManager.Instance.Load(Scenes.SplashScreen);
        app.Start(StartBackgroundServices());
    }

    /// <summary>
    /// Prepares what takes long the first time, on another thread while the title picture is visible.
    /// </summary>
    internal static void WarmUp()
    {
        ExternalServices.WarmUp();
        SHA256.HashData([]);  // loads the system's library
    }

    /// <summary>Starts what runs as long as the game and needs the player's data.</summary>
    private static Steps StartBackgroundServices()
    {
        yield return null;
        yield return null;                      // now the first picture is on the screen
        _ = EventConfigData.IsBuiltInRead;      // starts to read the settings of offers and events on another thread
        yield return null;                      // spreads the work over several frames
        _ = AudioManager.Instance;
        yield return null;
        App.Get<TotalTimeInGameTracker>();
        App.Get<StorageErrorCard.Watcher>();
        if (DebugLogger.IsDebugActive) _ = DebugTool.Instance;
    }
}
