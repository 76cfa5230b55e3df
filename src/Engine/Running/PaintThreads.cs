using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Threads that help the game's thread to paint a frame. The runtime's thread pool isn't used for this, because its
/// threads may just be busy, and the frame would have to wait. The caller works along and does whatever no helper has
/// begun.
/// </summary>
internal static class PaintThreads
{
    /// <summary>
    /// The number of helpers. On a machine with one core there are none, and the caller does everything.
    /// </summary>
    private static readonly int helperCount = Math.Min(3, Environment.ProcessorCount - 1);
    private static readonly BlockingCollection<Batch> batches = [];

    static PaintThreads()
    {
        for (int i = 0; i < helperCount; i++)
            new Thread(RunHelper) { IsBackground = true, Name = "paint helper" }.Start();
    }

    /// <summary>Runs an action for each item, on several threads. Returns when all are done.</summary>
    public static void ForEach<T>(IReadOnlyList<T> items, Action<T> action)
    {
        var batch = new Batch(items.Count, i => Log.Guard(() => action(items[i]), items[i]));
        int neededHelpers = Math.Min(helperCount, items.Count - 1);
        for (int i = 0; i < neededHelpers; i++) batches.Add(batch);
        batch.ProcessItems();
        batch.Wait();
    }

    private static void RunHelper()
    {
        foreach (var batch in batches.GetConsumingEnumerable())
        {
            Log.DeferredLines = batch.LogLines;
            batch.ProcessItems();
        }
    }

    /// <summary>The items of one call of ForEach. Each thread takes the next one that nobody has started.</summary>
    private sealed class Batch(int count, Action<int> action)
    {
        private readonly CountdownEvent unfinished = new(count);
        private int startedItems;

        /// <summary>
        /// Log lines of the helpers. The caller writes them, so that errors reach the listeners of its own log.
        /// </summary>
        public readonly ConcurrentQueue<Action> LogLines = [];

        public void ProcessItems()
        {
            while (true)
            {
                int i = Interlocked.Increment(ref startedItems) - 1;
                if (i >= count) return;
                action(i);
                unfinished.Signal();
            }
        }

        public void Wait()
        {
            unfinished.Wait();
            while (LogLines.TryDequeue(out var line)) line();
        }
    }
}
