namespace Zimoweave;

/// <summary>Hands events to the analytics services.</summary>
public sealed partial class AnalyticsController : PersistentSingleton<AnalyticsController>
{
    private readonly Stack<string> groups = [];

    /// <summary>Each event once, with the id of its group. A sink passes over those that are for another.</summary>
    public readonly Signal<BaseAnalitycsEvent, string?> OnSendEvent = new();

    public void SendEvent(BaseAnalitycsEvent analyticsEvent)
    {
        var usage = analyticsEvent.GroupUsage;
        if (usage == AnalyticGroupUsageType.CreateNewGroup || usage != AnalyticGroupUsageType.None && groups.Count == 0)
            CreateNewGroup();
        OnSendEvent.Raise(analyticsEvent, usage == AnalyticGroupUsageType.None ? null : groups.Peek());
        if (usage == AnalyticGroupUsageType.CloseGroupAfterEvent) CloseCurrentGroup();
    }

    /// <summary>Events that belong to one action of the player carry one id until the group is closed.</summary>
    public void CreateNewGroup() => groups.Push($"{Guid.NewGuid()}");
    public void CloseCurrentGroup() => groups.TryPop(out _);

    /// <summary>The player got or spent something.</summary>
    public void LogEventCurrencyChange(
        AnalyticGroupUsageType groupUsage, bool closeGroupAfterEvent, string currency, string placement,
        int stashUpdated, int amountChange, int currencyLimit, int amountWasted, string reason, string eventName,
        int eventVersion)
    {
        if (reason == "DebugTool") return;
        if (groupUsage == AnalyticGroupUsageType.CreateNewGroup) CreateNewGroup();
        new CurrencyChangeEvent(currency, amountChange, stashUpdated, currencyLimit, amountWasted, reason,
            Game.IsTutorial ? "tutorial" : "normal", placement, eventName, eventVersion)
        {
            GroupUsage = groupUsage == default ? default : AnalyticGroupUsageType.UseCurrentGroup,
        }.Send();
        if (groupUsage != AnalyticGroupUsageType.None && closeGroupAfterEvent) CloseCurrentGroup();
    }

    /// <summary>A part of the start-up failed, and was passed over.</summary>
    public static void ReportInitError(string step, Exception e) => ReportError("Init failed: " + step, e, "loading");

    /// <summary>Something failed, and the game goes on without it.</summary>
    public static void ReportError(string what, Exception e, string origin)
    {
        Log.Error(e, what);
        new ErrorEvent(what, e.ToString(), ZimoSceneManager.Instance.GetActiveSceneName(), origin).Send();
    }
}
