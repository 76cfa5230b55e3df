/// <summary>
/// Checks that work handed to the dispatcher runs during a frame, and that its result or exception
/// reaches the waiting task.
/// </summary>
public class MainThreadTests : GameTestBase
{
    [Fact]
    public void Work_from_other_threads_runs_on_the_main_thread()
    {
        var dispatcher = MainThreadDispatcher.Instance;
        List<int> steps = [];
        var workingTask = Task.Run(() => dispatcher.EnqueueAsync(() =>
        {
            steps.Add(1);
            // This is queued from within queued work, and must neither block nor be lost.
            dispatcher.Enqueue(() => steps.Add(2));
        }));
        while (!workingTask.IsCompleted) App.RunFrame(0.01f);
        Assert.Equal([1, 2], steps);
    }

    [Fact]
    public async Task Exceptions_on_the_main_thread_return_to_the_thread_that_waits()
    {
        var failingTask = MainThreadDispatcher.Instance.EnqueueAsync(() => throw new InvalidOperationException());
        // The frame itself must not throw; the exception belongs to the task.
        App.RunFrame(0.01f);
        await Assert.ThrowsAsync<InvalidOperationException>(() => failingTask);
    }
}
