using System.Security.Cryptography;

namespace Zimoweave;

/// <summary>The door through which a window, a test or a tool starts the game.</summary>
public static class ZimoweaveGame
{
    /// <summary>Puts the first screen into an app; the rest follows by itself.</summary>
    public static void Start(App app)
    {
        _ = Preferences.Current;                // is read while the first picture is drawn
        Task.Run(() => Log.Guard(WarmUp, "warm-up"));
        app.Beside(Label.Learn);
        ZimoSceneManager.Instance.Load(Scenes.SplashScreen);
        app.Start(Companions());
    }

    /// <summary>What the system takes a while to find, it finds beside the title picture.</summary>
    internal static void WarmUp()
    {
        Outside.WarmUp();
        SHA256.HashData([]);                    // has the system's library loaded
    }

    /// <summary>What goes along with the whole run of the game, and needs the player's data.</summary>
    private static Steps Companions()
    {
        yield return null;
        yield return null;                      // the first picture is on the screen
        _ = EventConfigData.IsBuiltInRead;      // from now on it is read
        yield return null;                      // no frame has to do all of it
        _ = AudioManager.Instance;
        yield return null;
        App.One<TotalTimeInGameTracker>();
        App.One<StoreTroubleCard.Watch>();
        if (DebugLogger.IsDebugActive) _ = DebugTool.Instance;
    }
}
