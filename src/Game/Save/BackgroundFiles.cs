namespace Zimoweave;

/// <summary>
/// Writes small files beside the save, one after the other on another thread, so that no frame waits for a busy disk.
/// </summary>
public sealed class BackgroundFiles : Owner
{
    private Task lastWrite = Task.CompletedTask;

    /// <summary>Ends when all files are written.</summary>
    public static Task WhenWritten => App.Get<BackgroundFiles>().lastWrite;

    /// <param name="after">A task that has to end before the file is written.</param>
    public static void Write(Action write, Task? after = null)
    {
        var files = App.Get<BackgroundFiles>();
        files.lastWrite = Task.WhenAll(files.lastWrite, after ?? Task.CompletedTask)
            .ContinueWith(_ => write(), TaskScheduler.Default);
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        lastWrite.Wait();
    }
}
