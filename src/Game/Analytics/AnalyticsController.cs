namespace Zimoweave;

/// <summary>Hands events to the analytics services.</summary>
public sealed class AnalyticsController : PersistentSingleton<AnalyticsController>
{
    [NotBuiltYet("the analytics services")]
    public void SendEvent(BaseAnalitycsEvent analyticsEvent) { }

    /// <summary>Events that belong to one action of the player carry one id until the group is closed.</summary>
    [NotBuiltYet("the analytics services")] public void CreateNewGroup() { }
    [NotBuiltYet("the analytics services")] public void CloseCurrentGroup() { }

    /// <summary>The player got or spent something.</summary>
    public void LogEventCurrencyChange(
        AnalyticGroupUsageType groupUsage, bool closeGroupAfterEvent, string currency, string placement,
        int stashUpdated, int amountChange, int currencyLimit, int amountWasted, string reason, string eventName,
        int eventVersion)
    {
        if (reason == "DebugTool") return;
        if (groupUsage == AnalyticGroupUsageType.CreateNewGroup) CreateNewGroup();
        new CurrencyChangeEvent(currency, amountChange, stashUpdated, currencyLimit, amountWasted, reason,
            GameManager.Instance.IsTutorial ? "tutorial" : "normal", placement, eventName, eventVersion).Send();
        if (groupUsage != AnalyticGroupUsageType.None && closeGroupAfterEvent) CloseCurrentGroup();
    }

    /// <summary>A part of the start-up failed, and was passed over.</summary>
    public static void ReportInitError(string step, Exception e)
    {
        Log.Error(e, step);
        string scene = ZimoSceneManager.Instance.GetActiveSceneName();
        new ErrorEvent("Init failed: " + step, e.ToString(), scene, "loading").Send();
    }
}
