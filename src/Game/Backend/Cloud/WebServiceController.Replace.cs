namespace Zimoweave;

// Replaces the player's records with newer ones from the server, at a moment when no screen shows the old ones.
public sealed partial class WebServiceController
{
    private bool isBehindTransition;

    /// <summary>
    /// Loads data from another device behind the closed transition from a level to the map. Otherwise the map would pay
    /// rewards again that were already paid on the other device.
    /// </summary>
    public Steps PullBehindTransition()
    {
        isBehindTransition = true;
        Request(LoadLastUpdates());
        yield return Wait.Until(() => MayPay() == PayAnswer.Yes);
        isBehindTransition = false;
    }

    /// <summary>
    /// True while the splash screen waits for the server. It stops waiting when the server takes too long.
    /// </summary>
    private bool IsSplashWaiting => isStartUpSync && ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);

    /// <summary>
    /// True while the screen shows nothing of the player's records, so that they can be replaced at once.
    /// </summary>
    private bool AreRecordsHidden => IsSplashWaiting || isBehindTransition;

    /// <summary>
    /// True for players who have passed no level here but have progress on the server. They have just come to a new
    /// device, so they needn't wait for the map.
    /// </summary>
    private static bool IsNewDevice => Player.GetCurrentLevel() == 0 && Buckets.Progress.Marks.IsBehind;

    /// <summary>
    /// True while newer records have to wait for the screen: it is changing, or something still happens on the map.
    /// False during a level, because <see cref="ReplaceRecords"/> does nothing there, and the next screen asks again.
    /// </summary>
    private bool MustWaitForScreen
    {
        get
        {
            if (AreRecordsHidden) return false;
            var scenes = ZimoSceneManager.Instance;
            if (scenes.SceneChangeInProgress || scenes.IsActiveScene(Scenes.SplashScreen)) return true;
            bool isMapBusy = GameManager.IsOnMap && !Game.IsPlayersTurn;
            return isMapBusy && !IsNewDevice;
        }
    }

    /// <summary>
    /// Replaces the records with newer ones: at once while the start-up waits, later behind a transition that opens the
    /// map again and starts everything as at the beginning. Does nothing during a level; the next screen asks the
    /// server again.
    /// </summary>
    private Steps ReplaceRecords(Action replace)
    {
        if (AreRecordsHidden)
        {
            replace();
            if (isBehindTransition) StartUp.InitGameState();
            yield break;
        }
        if (!IsNewDevice && !GameManager.IsOnMap) yield break;
        bool isDone = false;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect, covered: () =>
        {
            isDone = true;
            replace();
            StartUp.InitGameState();
        });
        yield return Wait.Until(() => isDone);
    }
}
