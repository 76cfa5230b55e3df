namespace Zimoweave;

/// <summary>
/// Takes work from other threads over to the game's own. They hold the instance: only the game's thread can ask for it.
/// </summary>
public sealed class MainThreadDispatcher : PersistentSingleton<MainThreadDispatcher>
{
    private readonly App app = App.Current;

    public void Enqueue(Action action) => app.Post(action);
    public void Enqueue(Steps routine) => app.Post(() => Start(routine));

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
}
