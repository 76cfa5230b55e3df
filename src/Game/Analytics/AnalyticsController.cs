namespace Zimoweave;

/// <summary>Hands events to the analytics services.</summary>
public sealed class AnalyticsController : PersistentSingleton<AnalyticsController>
{
    [NotBuiltYet("the analytics services")]
    public void SendEvent(BaseAnalitycsEvent analyticsEvent) { }

    /// <summary>A part of the start-up failed, and was passed over.</summary>
    public static void ReportInitError(string step, Exception e)
    {
        Log.Error(e, step);
        new ErrorEvent("Init failed: " + step, e.ToString(), ZimoSceneManager.Instance.GetActiveSceneName(), "loading").Send();
    }
}
