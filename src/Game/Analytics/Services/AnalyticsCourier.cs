namespace Zimoweave;

/// <summary>
/// Brings one service what it is told, on another thread. A service that is slow or fails holds up nobody else; of what
/// waits for it the latest stays.
/// </summary>
internal sealed class AnalyticsCourier(AnalyticsService service)
{
    private const int MostWaiting = 500;

    private readonly Queue<Action> waiting = [];
    private bool isUnderway;

    /// <summary>Ends when all has been brought.</summary>
    public Task Work { get; private set; } = Task.CompletedTask;

    public void Bring(Action one)
    {
        lock (waiting)
        {
            if (waiting.Count == MostWaiting) waiting.Dequeue();
            waiting.Enqueue(one);
            if (isUnderway) return;
            isUnderway = true;
            Work = Task.Run(Go);
        }
    }

    /// <summary>What waits isn't brought any more.</summary>
    public void Drop()
    {
        lock (waiting) waiting.Clear();
    }

    private void Go()
    {
        while (Next() is { } one) Log.Guard(one, service);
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
