namespace Zimoweave;

/// <summary>
/// Delivers events to one service, on another thread. A slow or failing service does not hold up the others. If too
/// many events wait, the oldest are dropped.
/// </summary>
internal sealed class AnalyticsQueue(AnalyticsService service)
{
    private const int MaxWaiting = 500;

    private readonly Queue<Action> waiting = [];
    private bool isRunning;

    /// <summary>Completes when all waiting events have been delivered.</summary>
    public Task Work { get; private set; } = Task.CompletedTask;

    public void Enqueue(Action delivery)
    {
        lock (waiting)
        {
            if (waiting.Count == MaxWaiting) waiting.Dequeue();
            waiting.Enqueue(delivery);
            if (isRunning) return;
            isRunning = true;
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
        while (TakeNext() is { } delivery) Log.Guard(delivery, service);
    }

    private Action? TakeNext()
    {
        lock (waiting)
        {
            isRunning = waiting.TryDequeue(out var next);
            return next;
        }
    }
}
