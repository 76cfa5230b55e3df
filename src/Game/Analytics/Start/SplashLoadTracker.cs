using System.Globalization;

namespace Zimoweave;

/// <summary>
/// Measures the steps of the game's start, and reports the result once. A marker in the preferences lets the next start
/// report that the player gave up this one.
/// </summary>
public sealed class SplashLoadTracker : Owner
{
    private const string AbandonedMarkerKey = "SplashLoadInProgress", OtherStep = "other";
    private const float MarkerRefreshSeconds = 1;

    private static readonly Dictionary<Type, string> serverSteps = new()
    {
        [typeof(DatabaseGetConfig)] = "get_config", [typeof(WaitGetUniqueID)] = "unique_id",
        [typeof(InteractionLoadingABTestData)] = "ab_test", [typeof(InteractionCheckDataDeletion)] = "data_deletion",
        [typeof(DatabaseLoad)] = "player_load", [typeof(DatabaseGetEventConfigs)] = "event_configs",
        [typeof(DatabaseGetLiveEvents)] = "live_events", [typeof(DatabaseGetInGameMessages)] = "messages",
    };
    /// <summary>The steps that wait for the player, and the check for a newer version of the game.</summary>
    private static readonly Dictionary<Type, string> ownSteps = new()
    {
        [typeof(InteractionLoadingAcceptTC)] = "tc", [typeof(InteractionLoadingAppTracking)] = "app_tracking",
        [typeof(InteractionGoogleConsent)] = "consent", [typeof(CheckForcedUpdate)] = "forced_update",
    };
    public static readonly string[] ServerFields = [.. serverSteps.Values.Select(FieldOf)],
        WaitFields = ["tc_ms", "app_tracking_ms", "consent_ms"],
        StepFields = [.. ServerFields, .. WaitFields, "forced_update_ms", FieldOf(OtherStep)];

    private readonly Dictionary<string, int> stepMs = [];
    private string? runningStep;
    private double runningSince;
    /// <summary>Whether the game was offline, or requests were locked, when the running step began.</summary>
    private bool offlineBefore, lockedBefore;
    private bool reported;
    private string status = "success", failedStep = "";

    public static SplashLoadTracker Instance => App.Get<SplashLoadTracker>();
    private static Preferences Store => Preferences.Current;
    private static WebServiceController Web => WebServiceController.Instance;

    private static string FieldOf(string step) => step + "_ms";
    private static string StepOf(ZimoInteraction step) =>
        serverSteps.GetValueOrDefault(step.GetType()) ?? ownSteps.GetValueOrDefault(step.GetType()) ?? OtherStep;
    private int RunningMs => (int)((App.Current.RealTime - runningSince) * 1000);

    // ---- this start
    /// <param name="next">The step that begins now. Null after the last one.</param>
    public void OnNextStep(ZimoInteraction? next)
    {
        if (reported) return;
        FinishRunningStep();
        if (next == null) return;
        bool isFirst = stepMs.Count == 0;
        runningStep = StepOf(next);
        runningSince = App.Current.RealTime;
        offlineBefore = Web.offlineMode;
        lockedBefore = Web.lockWebRequest;
        SaveMarker();
        if (isFirst) Start(RefreshMarker());
    }

    private void FinishRunningStep()
    {
        if (runningStep == null) return;
        string field = FieldOf(runningStep);
        stepMs[field] = stepMs.GetValueOrDefault(field) + RunningMs;
        // A failed request locks most others.
        bool hasFailed = Web.lockWebRequest && !lockedBefore;
        bool wentOffline = Web.offlineMode && !offlineBefore;
        if (failedStep == "" && (hasFailed || wentOffline))
        {
            status = hasFailed ? "failed" : "offline";
            failedStep = runningStep;
        }
        runningStep = null;
    }

    public void OnSplashFinished()
    {
        if (reported) return;
        FinishRunningStep();
        reported = true;
        if (failedStep == "" && Web.lockWebRequest) status = "failed";
        else if (failedStep == "" && Web.offlineMode) status = "offline";
        new SplashLoadEvent(status, failedStep, SessionManager.isFirstSession, stepMs).Send();
        Store.Delete(AbandonedMarkerKey);
    }

    // ---- the marker for a start that the player gives up
    private Steps RefreshMarker()
    {
        while (!reported)
        {
            yield return Wait.RealSeconds(MarkerRefreshSeconds);
            if (runningStep != null) SaveMarker();
        }
    }

    /// <summary>
    /// Saves the marker: "current step|its milliseconds|1 in the first session|times of the steps before".
    /// </summary>
    private void SaveMarker()
    {
        if (!Player.TCAccepted) return;
        string finishedSteps = string.Join(',', stepMs.Select(step => $"{step.Key}={step.Value}"));
        string firstSession = SessionManager.isFirstSession ? "1" : "0";
        Store.Set(AbandonedMarkerKey, $"{runningStep}|{RunningMs}|{firstSession}|{finishedSteps}");
    }

    /// <summary>Reports that the player gave up the previous start. Called before the first step.</summary>
    public static void ReportAbandonedFromLastLaunch()
    {
        if (Store.GetString(AbandonedMarkerKey) is not { Length: > 0 } marker) return;
        Store.Delete(AbandonedMarkerKey);
        string[] parts = [.. marker.Split('|'), "", "", ""];  // see SaveMarker; a damaged marker may lack some parts
        string abandonedStep = parts[0], abandonedMs = parts[1], finishedSteps = parts[3];
        bool isFirstSession = parts[2] == "1";
        var times = new Dictionary<string, int>();
        foreach (string step in finishedSteps.Split(','))
            if (step.Split('=') is [var field, var ms]) Add(field, ms);
        Add(FieldOf(abandonedStep), abandonedMs);
        new SplashLoadEvent("abandoned", abandonedStep, isFirstSession, times).Send();

        void Add(string field, string ms)
        {
            if (int.TryParse(ms, CultureInfo.InvariantCulture, out int time))
                times[field] = times.GetValueOrDefault(field) + time;
        }
    }
}

/// <summary>Reports a start: "success" or what went wrong, in which step, and how long each step took.</summary>
public sealed class SplashLoadEvent(
    string status, string failedStep, bool isFirstSession, Dictionary<string, int> stepMs)
    : BaseAnalitycsEvent("splash_load",
    [
        ("status", status), ("failed_step", failedStep), ("first_session", isFirstSession),
        ("total_ms", Sum(stepMs, SplashLoadTracker.StepFields)),
        ("server_ms", Sum(stepMs, SplashLoadTracker.ServerFields)),
        ("wait_ms", Sum(stepMs, SplashLoadTracker.WaitFields)),
        .. SplashLoadTracker.StepFields.Select(field => (field, (object?)stepMs.GetValueOrDefault(field))),
    ])
{
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;

    private static int Sum(Dictionary<string, int> times, string[] fields) =>
        fields.Sum(field => times.GetValueOrDefault(field));
}
