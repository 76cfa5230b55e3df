using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Zimoweave;

/// <summary>
/// A second start of the game knocks here, hands over the link that it may have, and leaves: the game that is running
/// comes to the front. Only the player's own programs may knock.
/// </summary>
internal sealed class LinkDoor : IDisposable
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(3), mostToQuit = TimeSpan.FromSeconds(.3),
        knock = TimeSpan.FromSeconds(.2);

    private readonly CancellationTokenSource closed = new();
    private readonly Task hearing;

    private LinkDoor(App app, string name) => hearing = Task.Run(() => Hear(app, name));

    /// <summary>Each player's folder has a door of its own.</summary>
    private static string NameOf(string folder) => "zimoweave-"
        + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))).AsSpan(0, 8));

    public static LinkDoor Open(App app) => new(app, NameOf(app.DataFolder));

    /// <summary>False: no game has taken it; one that is only opening, or already closing, doesn't.</summary>
    public static bool HandOver(string folder, string? link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameOf(folder), PipeDirection.InOut,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(knock);
            pipe.Write(Encoding.UTF8.GetBytes(link + '\n'));
            var answer = pipe.ReadAsync(new byte[1]).AsTask();
            return answer.Wait(patience) && answer.Result > 0;
        }
        catch (Exception)
        {
            return false;
        }
    }

    private async Task Hear(App app, string name)
    {
        while (!closed.IsCancellationRequested)
            try
            {
                await using var pipe = new NamedPipeServerStream(name, PipeDirection.InOut, 1,
                    PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await pipe.WaitForConnectionAsync(closed.Token);
                using var late = CancellationTokenSource.CreateLinkedTokenSource(closed.Token);
                late.CancelAfter(patience);
                string? link = await new StreamReader(pipe).ReadLineAsync(late.Token);
                var taken = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
                app.Post(() => Take(app, link));
                app.Post(taken.SetResult);
                await taken.Task.WaitAsync(late.Token);         // a game that is closing takes nothing
                await pipe.WriteAsync(new byte[1], late.Token).AsTask()
                    .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);        // who has gone needs no answer
            }
            catch (OperationCanceledException) { }
            catch (Exception e)
            {
                Log.Info($"links: {e.GetType().Name}: {e.Message}");
                return;                                         // this desktop does without
            }
    }

    private static void Take(App app, string? link)
    {
        app.WantsToBeSeen = true;
        if (!string.IsNullOrEmpty(link)) AttributionManager.Instance.OpenLink(link);
    }

    public void Dispose()
    {
        closed.Cancel();
        hearing.Wait(mostToQuit);
    }
}
