using System.Security.Cryptography;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The door through which a window, a test or a tool starts the game.</summary>
public static class ZimoweaveGame
{
    /// <summary>Puts the first screen into an app; the rest follows by itself.</summary>
    public static void Start(App app)
    {
        _ = Preferences.Current;                // is read while the first picture is drawn
        Task.Run(() => Log.Guard(WarmUp, "warm-up"));
        ZimoSceneManager.Instance.Load(Scenes.SplashScreen);
        app.Start(Companions());
    }

    /// <summary>The reader of our files takes a while to find its feet: it does so beside the title picture.</summary>
    internal static void WarmUp()
    {
        Outside.WarmUp();
        SHA256.HashData([]);                    // has the system's library loaded
        string text = JsonConvert.SerializeObject(new ChapterModel());
        JsonConvert.DeserializeObject<ChapterModel>(text);
        RecordText.Write(new SnapshotSave { RegularSnapshot = new() });
        LevelFile.Read(new TextAsset("warm-up", """{ "levelPattern": [[1]], "levelImage": [[{ "r": 0 }]] }"""));
        Type[] events = [typeof(ZimoEventConfig), typeof(PlayerEventData)];
        foreach (var kind in typeof(ZimoweaveGame).Assembly.GetTypes())
            if (!kind.IsAbstract && events.Any(kind.IsSubclassOf)) JsonConvert.DeserializeObject("{}", kind);
    }

    /// <summary>What goes along with the whole run of the game, and needs the player's data.</summary>
    private static Steps Companions()
    {
        yield return null;
        yield return null;                      // the first picture is on the screen
        _ = EventConfigData.IsBuiltInRead;      // from now on it is read
        _ = AudioManager.Instance;
        App.One<TotalTimeInGameTracker>();
        App.One<StoreTroubleCard.Watch>();
    }
}
