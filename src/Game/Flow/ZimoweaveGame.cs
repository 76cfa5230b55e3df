namespace Zimoweave;

/// <summary>The door through which a window, a test or a tool starts the game.</summary>
public static class ZimoweaveGame
{
    /// <summary>Puts the first screen into an app; the rest follows by itself.</summary>
    public static void Start(App app)
    {
        _ = Preferences.Current;                // is read meanwhile
        _ = AudioManager.Instance;              // hears the scenes change
        App.One<TotalTimeInGameTracker>();      // counts from now on
        App.One<StoreTroubleCard.Watch>();
        ZimoSceneManager.Instance.Load(Scenes.SplashScreen);
    }
}
