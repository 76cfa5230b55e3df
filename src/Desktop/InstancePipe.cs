using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Zimoweave;

/// <summary>
/// If the game is started a second time, the new process hands its link (if it has one) over to the running game and
/// ends; the running game comes to the front. Only programs of the same user can connect.
/// </summary>
internal sealed class InstancePipe : IDisposable
{
    private static readonly TimeSpan replyTimeout = TimeSpan.FromSeconds(3), maxQuitWait = TimeSpan.FromSeconds(.3),
        connectTimeout = TimeSpan.FromSeconds(.2);

    private readonly CancellationTokenSource closed = new();
    private readonly Task listenTask;

    private InstancePipe(App app, string name) => listenTask = Task.Run(() => Listen(app, name));

    /// <summary>Returns the name of the pipe. Each save folder has its own.</summary>
    private static string NameOf(string folder)
    {
        byte[] hash = SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder)));
        return "zimoweave-" + Convert.ToHexStringLower(hash.AsSpan(0, 8));
    }

    public static InstancePipe Open(App app) => new(app, NameOf(app.DataFolder));

    /// <summary>
    /// Hands a link over to the running game. Returns false if none has taken it, e.g. because that game is still
    /// opening or already closing.
    /// </summary>
    public static bool HandOver(string folder, string? link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameOf(folder), PipeDirection.InOut,
                PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(connectTimeout);
            pipe.Write(Encoding.UTF8.GetBytes(link + '\n'));
            var answer = pipe.ReadAsync(new byte[1]).AsTask();
            return answer.Wait(replyTimeout) && answer.Result > 0;
        }
        catch (Exception)
        {
            return false;
        }
    }

    private async Task Listen(App app, string name)
    {
        while (!closed.IsCancellationRequested)
        {
            try
            {
                await using var pipe = new NamedPipeServerStream(name, PipeDirection.InOut, 1,
                    PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await pipe.WaitForConnectionAsync(closed.Token);
                using var timeout = CancellationTokenSource.CreateLinkedTokenSource(closed.Token);
                timeout.CancelAfter(replyTimeout);
                string? link = await new StreamReader(pipe).ReadLineAsync(timeout.Token);
                var received = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
                app.Post(() => ReceiveLink(app, link));
                app.Post(received.SetResult);  // the answer is sent when the game's thread has taken the link
                await received.Task.WaitAsync(timeout.Token);  // the game may be closing
                await pipe.WriteAsync(new byte[1], timeout.Token).AsTask()
                    .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);  // the other program may have ended
            }
            catch (OperationCanceledException) { }
            catch (Exception e)
            {
                Log.Info($"links: {e.GetType().Name}: {e.Message}");
                return;  // links can't be handed over on this computer
            }
        }
    }

    private static void ReceiveLink(App app, string? link)
    {
        app.WantsToComeToFront = true;
        if (!string.IsNullOrEmpty(link)) AttributionManager.Instance.OpenLink(link);
    }

    public void Dispose()
    {
        closed.Cancel();
        listenTask.Wait(maxQuitWait);
    }
}
