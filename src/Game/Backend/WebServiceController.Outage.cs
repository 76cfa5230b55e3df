using Newtonsoft.Json;

namespace Zimoweave;

// A server that doesn't answer is left in peace until the next screen, or until the player comes back to the game.
public sealed partial class WebServiceController
{
    /// <summary>A request has failed: most others wait until the server has shown a sign of life.</summary>
    public bool lockWebRequest { get; set; }
    /// <summary>Something was not sent, for want of a network or of an account.</summary>
    public bool offlineMode { get; set; }
    /// <summary>The last call got no answer at all: nobody should be made to wait for another.</summary>
    public bool IsSilent { get; private set; }

    private bool hasStartedAnew;
    private Routine? sync;

    public void UnstuckDatabaseAvailability()
    {
        if (lockWebRequest || offlineMode) Start(CheckDatabaseAvailability());
    }

    /// <summary>If the server is there again, it is asked for news next.</summary>
    public Steps CheckDatabaseAvailability()
    {
        if (news == News.Unknown && !IsSilent) Learn(News.Asked);
        yield return Start(Send(
            new WebCall("getConfig", """["live_check"]""") { WhileLocked = true, WithoutId = true }, text =>
            {
                var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
                if (reply?.ContainsKey("live_check") != true || !(lockWebRequest || offlineMode)) return;
                lockWebRequest = false;
                GetInStep();
            }));
        if (news == News.Asked && look is not { Ended: false }) Learn(News.Unknown);
    }

    private void GetInStep()
    {
        if (sync is { Ended: false }) Request(LoadLastUpdates());
        else sync = Start(SyncProgressAfterOffline());
    }

    /// <summary>Brings the server up to date. What it has comes first: it takes nothing that builds on less.</summary>
    private Steps SyncProgressAfterOffline()
    {
        yield return Start(LookAgain());
        yield return Start(ForceSaveFullPlayer());
        yield return Start(SavePlayerEventData());
        if (IsInStep(Buckets.Settings)) yield return Start(ReloadAbTestsData());
        offlineMode = !Array.TrueForAll(Buckets.All, IsInStep);
        Game.ShowWhatIsDue();
    }

    /// <summary>
    /// The support team has made the player another one: the start-up brings everything in order. Once is enough.
    /// </summary>
    public void StartAnew()
    {
        if (ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen)) return;
        if (hasStartedAnew) Log.Error("The game has started anew in this run before: it stays");
        else ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        hasStartedAnew = true;
    }
}
