using Newtonsoft.Json;

namespace Zimoweave;

// Handles outages: after a failed request, most others wait until the server answers again. The game checks that at
// every new screen, and when the player comes back.
public sealed partial class WebServiceController
{
    /// <summary>True after a failed request. Most other requests then wait until the server answers again.</summary>
    public bool lockWebRequest { get; set; }
    /// <summary>True if something is still to be sent or loaded. Each new screen tries it again.</summary>
    public bool offlineMode { get; set; }
    /// <summary>True if the last call got no reply in time. Don't let the player wait for another one.</summary>
    public bool IsUnresponsive { get; private set; }

    private bool hasRestarted;
    /// <summary>The routine that exchanges everything with the server after an outage.</summary>
    private Routine? syncRoutine;

    /// <summary>Called at every new screen. After an outage, checks whether the server answers again.</summary>
    public void UnstuckDatabaseAvailability()
    {
        if (lockWebRequest || offlineMode) Start(CheckDatabaseAvailability());
    }

    /// <summary>Checks whether the server answers. After an outage, it is then asked for newer data.</summary>
    public Steps CheckDatabaseAvailability()
    {
        // While the state is Asking, rewards wait for the answer (MayPay).
        if (syncState == SyncState.Unknown && !IsUnresponsive) SetSyncState(SyncState.Asking);
        yield return Start(Send(
            new WebCall("getConfig", """["live_check"]""") { IgnoresLock = true, IsAnonymous = true }, text =>
            {
                var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
                if (reply?.ContainsKey("live_check") != true || !(lockWebRequest || offlineMode)) return;
                lockWebRequest = false;
                Resync();
            }));
        if (syncState == SyncState.Asking && !pullRoutine.IsRunning) SetSyncState(SyncState.Unknown);
    }

    private void Resync()
    {
        if (syncRoutine.IsRunning) Request(LoadLastUpdates());
        else syncRoutine = Start(SyncProgressAfterOffline());
    }

    /// <summary>
    /// Loads what is newer on the server, and then sends what is unsent. The server refuses changes that are based on
    /// an older copy.
    /// </summary>
    private Steps SyncProgressAfterOffline()
    {
        yield return Start(PullAgain());
        yield return Start(ForceSaveFullPlayer());
        yield return Start(SavePlayerEventData());
        if (IsSynced(Buckets.Settings)) yield return Start(ReloadAbTestsData());
        offlineMode = !Array.TrueForAll(Buckets.All, IsSynced);
        Request(GetInGameMessages(isRetry: true));  // or new letters would come only at midnight
        Game.ShowDueInteractions();
    }

    /// <summary>
    /// Opens the splash screen again after the support team has changed the player's progress, so that everything is
    /// loaded anew. Done only once in a run.
    /// </summary>
    public void RestartGame()
    {
        if (ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen)) return;
        if (hasRestarted) Log.Error("The game has started anew in this run before: it stays");
        else ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        hasRestarted = true;
    }
}
