namespace Zimoweave;

/// <summary>
/// Delivers events to one service, on another thread. A slow or failing service does not hold up the others. If too
/// many events wait, the oldest are dropped.
/// </summary>
internal sealed class AnalyticsQueue(AnalyticsService service)
{
    private const int MaxWaiting = 500;

    private readonly Queue<Action> waiting = [];
    private bool isUnderway;

    /// <summary>Completes when all waiting events have been delivered.</summary>
    public Task Work { get; private set; } = Task.CompletedTask;

    public void Enqueue(Action delivery)
    {
        lock (waiting)
        {
            if (waiting.Count == MaxWaiting) waiting.Dequeue();
            waiting.Enqueue(delivery);
            if (isUnderway) return;
            isUnderway = true;
            Work = Task.Run(RunAll);
        }
    }

    /// <summary>Drops all events that are still waiting.</summary>
    public void Drop()
    {
        lock (waiting) waiting.Clear();
    }

    private void RunAll()
    {
        while (Next() is { } delivery) Log.Guard(delivery, service);
    }

    private Action? Next()
    {
        lock (waiting)
        {
            isUnderway = waiting.TryDequeue(out var next);
            return next;
        }
    }
}
