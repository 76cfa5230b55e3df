using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// Threads that only help a frame with its picture. The runtime's own may be busy when they are called, and whoever
/// called them waits. Here the caller does itself what nobody has begun.
/// </summary>
internal static class Hands
{
    /// <summary>On a machine with one core there are none, and the caller does everything.</summary>
    private static readonly int count = Math.Min(3, Environment.ProcessorCount - 1);
    private static readonly BlockingCollection<Batch> calls = [];

    static Hands()
    {
        for (int i = 0; i < count; i++)
            new Thread(Help) { IsBackground = true, Name = "hand" }.Start();
    }

    /// <summary>Does something with each item, side by side. Returns when all is done.</summary>
    public static void Each<T>(IReadOnlyList<T> items, Action<T> action)
    {
        var batch = new Batch(items.Count, i => Log.Guard(() => action(items[i]), items[i]));
        for (int i = 0; i < Math.Min(count, items.Count - 1); i++) calls.Add(batch);
        batch.Work();
        batch.Wait();
    }

    private static void Help()
    {
        foreach (var batch in calls.GetConsumingEnumerable())
        {
            Log.Told = batch.Told;
            batch.Work();
        }
    }

    private sealed class Batch(int count, Action<int> action)
    {
        private readonly CountdownEvent left = new(count);
        private int begun;

        /// <summary>What went wrong in a helper is heard by whoever called it.</summary>
        public readonly ConcurrentQueue<Action> Told = [];

        public void Work()
        {
            for (int i; (i = Interlocked.Increment(ref begun) - 1) < count;)
            {
                action(i);
                left.Signal();
            }
        }

        public void Wait()
        {
            left.Wait();
            while (Told.TryDequeue(out var line)) line();
        }
    }
}
