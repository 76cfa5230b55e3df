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

    /// <summary>Meanwhile they may have played elsewhere.</summary>
    private void OnPlayerBack()
    {
        (isAway, mustAsk, hasWaited, lookBegan) = (false, true, false, App.Current.RealTime);
        KeepAsking();
        if (lockWebRequest || !Util.IsInternetEnabled) Request(Knock(), ShowWhatIsDue);
        else if (offlineMode) GetInStep();
        else if (ServerPullCompleted) Request(LookAgain(), ShowWhatIsDue);
    }

    /// <summary>The player is back after an outage: if the server is, too, it is asked for news next.</summary>
    private Routine? knock;

    private Steps Knock()
    {
        yield return knock = Start(CheckDatabaseAvailability());
    }

    private Routine? asking;

    /// <summary>A machine that wakes up, or was just started, may have its network some seconds after the player.</summary>
    private void KeepAsking()
    {
        if (asking is not { Ended: false }) asking = Start(AskAgain());
    }

    private Steps AskAgain()
    {
        for (double end = App.Current.RealTime + 60; App.Current.RealTime < end;)
        {
            yield return Wait.RealSeconds(3);
            if (!mustAsk || isAway || !App.Current.HasFocus) yield break;
            if ((lockWebRequest || offlineMode) && Util.IsInternetEnabled)
                yield return Start(CheckDatabaseAvailability());
        }
    }

    /// <summary>The server has told its news, or can't: what fell due meanwhile needn't wait any longer.</summary>
    private void ShowWhatIsDue()
    {
        if (sync is not { Ended: false }) Game.ShowWhatIsDue();
    }

    private Steps LookAgain()
    {
        if (Player.UniqueID is { Length: > 0 }) yield return Start(LoadLastUpdates());
        yield return Start(GetUniqueID());                              // they may have chosen another account there
        if (mustAsk) yield return Start(LoadLastUpdates());             // or come back while another look went on
    }

    public Steps CheckDatabaseAvailability() => Send(
        new WebCall("getConfig", """["live_check"]""") { WhileLocked = true, WithoutId = true }, text =>
        {
            var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text);
            if (reply?.ContainsKey("live_check") != true || !(lockWebRequest || offlineMode)) return;
            lockWebRequest = false;
            GetInStep();
        });

    private void GetInStep()
    {
        if (sync is { Ended: false }) Request(LoadLastUpdates());
        else sync = Start(SyncProgressAfterOffline());
    }

    /// <summary>
    /// Brings the server up to date. What it has comes first: else the little that an idle device has would take the
    /// place of all that the player has earned on another one.
    /// </summary>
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
