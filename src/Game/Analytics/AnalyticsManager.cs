namespace Zimoweave;

/// <summary>
/// Sends events to the collector and to the backend. Events from before the start are left out. The groups of events
/// are separate from those of <see cref="AnalyticsController"/>.
/// </summary>
public sealed class AnalyticsManager : PersistentSingleton<AnalyticsManager>
{
    private readonly Stack<string> groups = [];

    public void Init()
    {
        ClientTracker.Instance.Init();
        Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) => OnSendEvent(analyticsEvent));
        Listen(GameManager.CloseCurrentGroupEvent, () => groups.TryPop(out _));
        Listen(GameManager.CreateNewGroupEvent, () => groups.Push(GetNextGroupID()));
    }

    private static string GetNextGroupID() => $"{Guid.NewGuid()}";

    private void OnSendEvent(BaseAnalitycsEvent analyticsEvent)
    {
        if (!AnalyticsController.Instance.Initialized || !analyticsEvent.Sinks.HasFlag(AnalyticSinks.Collector)) return;
        var parameters = AnalyticsController.WithGroup(analyticsEvent.Parameters, GroupFor(analyticsEvent.GroupUsage));
        ClientTracker.Instance.LogEvent(
            analyticsEvent.Name, analyticsEvent.SchemaVersion, parameters, analyticsEvent.Priority);
        BackendSdkController.SendEvent(analyticsEvent.Name, parameters);
    }

    /// <summary>
    /// Returns the id of the event's group. An event that uses the current group when none is open gets an id of its
    /// own.
    /// </summary>
    private string? GroupFor(AnalyticGroupUsageType usage)
    {
        if (usage == AnalyticGroupUsageType.CreateNewGroup) groups.Push(GetNextGroupID());
        return usage switch
        {
            AnalyticGroupUsageType.None => null,
            AnalyticGroupUsageType.CloseGroupAfterEvent => groups.TryPop(out string? last) ? last : null,
            _ => groups.TryPeek(out string? open) ? open : GetNextGroupID(),
        };
    }
}
