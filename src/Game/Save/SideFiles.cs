namespace Zimoweave;

/// <summary>
/// Small files beside the store, written one after the other on another thread: no frame waits for a busy disk.
/// </summary>
public sealed class SideFiles : Owner
{
    private Task writing = Task.CompletedTask;

    /// <summary>Ends when all of them are on the disk.</summary>
    public static Task Written => App.One<SideFiles>().writing;

    /// <param name="after">What has to be on the disk before.</param>
    public static void Write(Action write, Task? after = null)
    {
        var files = App.One<SideFiles>();
        files.writing = Task.WhenAll(files.writing, after ?? Task.CompletedTask)
            .ContinueWith(_ => write(), TaskScheduler.Default);
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        writing.Wait();
    }
}
