namespace Zimoweave;

/// <summary>
/// Receives all analytics events, passes them on to listeners and sends them to the tracker. Events from before the
/// start wait here.
/// </summary>
public sealed partial class AnalyticsController : PersistentSingleton<AnalyticsController>
{
    private const int MaxPending = 500;
    /// <summary>The parameter with the id of the group.</summary>
    private const string GroupId = "group_id";

    private readonly Stack<string> groups = [];
    private readonly Queue<(BaseAnalitycsEvent Event, string? Group)> pendingEvents = [];

    public bool Initialized { get; private set; }

    /// <summary>
    /// Raised once for each event, with the id of its group for the tracker. Listeners ignore events that are not meant
    /// for their sink.
    /// </summary>
    public readonly Signal<BaseAnalitycsEvent, string?> OnSendEvent = new();

    public void Init() => Initialized = true;

    public void SendEvent(BaseAnalitycsEvent analyticsEvent)
    {
        bool isTracked = analyticsEvent.Sinks.HasFlag(AnalyticSinks.Tracker);
        string? group = isTracked ? GroupFor(analyticsEvent.GroupUsage) : null;
        if (DebugLogger.IsLoggingTopicEnabled(LoggingTopic.Analytics)) DebugLogEvent(analyticsEvent, group);
        OnSendEvent.Raise(analyticsEvent, group);
        if (!isTracked) return;
        if (Initialized) Track(analyticsEvent, group);
        else
        {
            if (pendingEvents.Count == MaxPending) pendingEvents.Dequeue();
            pendingEvents.Enqueue((analyticsEvent, group));
        }
        if (analyticsEvent.GroupUsage == AnalyticGroupUsageType.CloseGroupAfterEvent) CloseCurrentGroup();
    }

    /// <summary>Sends the events from before the start.</summary>
    public void SendPendingEvents()
    {
        while (pendingEvents.TryDequeue(out var pending))
            Log.Guard(() => Track(pending.Event, pending.Group), pending.Event.Name);
    }

    private static void Track(BaseAnalitycsEvent analyticsEvent, string? group) =>
        AnalyticsGateway.Send(AnalyticsService.tracker, analyticsEvent.Name, ("schema", analyticsEvent.SchemaVersion),
            ("priority", analyticsEvent.Priority), ("parameters", WithGroup(analyticsEvent.Parameters, group)));

    /// <summary>
    /// Returns the parameters with the id of the group: in its own place if there is one, otherwise at the end.
    /// </summary>
    internal static NamedValues WithGroup(IReadOnlyList<NamedValue> parameters, string? group)
    {
        if (group == null) return [.. parameters];
        if (!parameters.Any(IsGroup)) return [.. parameters, (GroupId, group)];
        return [.. parameters.Select(parameter => IsGroup(parameter) ? (GroupId, group) : parameter)];
    }

    private static bool IsGroup(NamedValue parameter) => parameter.Name == GroupId;

    /// <summary>Logs each event in one line, so that developers can follow them while somebody plays.</summary>
    private static void DebugLogEvent(BaseAnalitycsEvent analyticsEvent, string? group) =>
        DebugLogger.Log(LoggingTopic.Analytics,
            $"{group ?? "X"} {analyticsEvent.Name} [{analyticsEvent.GroupUsage}] "
            + JsonLine.Write(analyticsEvent.Parameters));

    // ---- events that belong to one action of the player carry one id until their group is closed
    public void CreateNewGroup() => groups.Push($"{Guid.NewGuid()}");
    public void CloseCurrentGroup() => groups.TryPop(out _);
    public bool HasOpenGroup => groups.Count > 0;

    private string? GroupFor(AnalyticGroupUsageType usage)
    {
        if (usage == AnalyticGroupUsageType.None) return null;
        if (usage == AnalyticGroupUsageType.CreateNewGroup || groups.Count == 0) CreateNewGroup();
        return groups.Peek();
    }

    /// <summary>
    /// Reports that the player got or spent something. If the change creates a group, there are two: an inner one for
    /// this event, and an outer one for the events that follow.
    /// </summary>
    public void LogEventCurrencyChange(
        AnalyticGroupUsageType groupUsage, bool closeGroupAfterEvent, string currency, string placement,
        int stashUpdated, int amountChange, int currencyLimit, int amountWasted, string reason, string eventName,
        int eventVersion)
    {
        if (reason == "DebugTool") return;
        new CurrencyChangeEvent(GroupFor(groupUsage) ?? "X", currency, amountChange, stashUpdated, currencyLimit,
            amountWasted, reason, Game.IsTutorial ? "tutorial" : "normal", placement, eventName, eventVersion)
        {
            GroupUsage = groupUsage,
        }.Send();
        if (groupUsage != AnalyticGroupUsageType.None && closeGroupAfterEvent) CloseCurrentGroup();
    }

    /// <summary>Reports that a step of the start failed and was skipped.</summary>
    public static void ReportInitError(string step, Exception e) => ReportError("Init failed: " + step, e, "loading");

    /// <summary>Reports that something failed and that the game goes on without it.</summary>
    public static void ReportError(string message, Exception e, string origin)
    {
        Log.Error(e, message);
        new ErrorEvent(message, e.ToString(), ZimoSceneManager.Instance.GetActiveSceneName(), origin).Send();
    }
}
