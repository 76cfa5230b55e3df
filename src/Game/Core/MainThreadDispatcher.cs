using System.Collections.Concurrent;

namespace Zimoweave;

/// <summary>
/// Takes work from other threads over to the game's own. They hold the instance; only the game's thread can ask for it.
/// </summary>
public sealed class MainThreadDispatcher : PersistentSingleton<MainThreadDispatcher>
{
    private readonly ConcurrentQueue<Action> executionQueue = [];

    protected override void OnInstanceSet() => Start(Drain());

    public void Enqueue(Action action) => executionQueue.Enqueue(action);
    public void Enqueue(Steps routine) => executionQueue.Enqueue(() => Start(routine));

    /// <summary>The task ends when the action has run, and carries its error.</summary>
    public Task<bool> EnqueueAsync(Action action)
    {
        var ran = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Enqueue(() =>
        {
            try
            {
                action();
                ran.SetResult(true);
            }
            catch (Exception e)
            {
                ran.SetException(e);
            }
        });
        return ran.Task;
    }

    private Steps Drain()
    {
        while (true)
        {
            while (executionQueue.TryDequeue(out var action)) Log.Guard(action, this);
            yield return null;
        }
    }
}
