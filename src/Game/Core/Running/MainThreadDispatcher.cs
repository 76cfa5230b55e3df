namespace Zimoweave;

/// <summary>
/// Runs work from other threads on the game's thread. Other threads must be given the instance, because only the game's
/// thread can ask for it.
/// </summary>
public sealed class MainThreadDispatcher : PersistentSingleton<MainThreadDispatcher>
{
    private readonly App app = App.Current;

    public void Enqueue(Action action) => app.Post(action);
    public void Enqueue(Steps routine) => app.Post(() => Start(routine));

    /// <summary>
    /// Runs an action on the game's thread. The task ends when the action has run, and holds its error if it failed.
    /// </summary>
    public Task<bool> EnqueueAsync(Action action)
    {
        var completion = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        Enqueue(() =>
        {
            try
            {
                action();
                completion.SetResult(true);
            }
            catch (Exception e)
            {
                completion.SetException(e);
            }
        });
        return completion.Task;
    }
}
