using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Zimoweave;

/// <summary>
/// Links reach the game that is running: a second start with one hands it over here, and leaves. Only the player's own
/// programs may knock.
/// </summary>
internal sealed class LinkDoor : IDisposable
{
    private const int Longest = 4000;
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(3), mostToQuit = TimeSpan.FromSeconds(.3);

    private readonly CancellationTokenSource closed = new();
    private readonly Task hearing;

    private LinkDoor(App app, string name) => hearing = Task.Run(() => Hear(app, name));

    /// <summary>Each player's folder has a door of its own.</summary>
    private static string NameOf(string folder) => "zimoweave-"
        + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))).AsSpan(0, 8));

    public static LinkDoor Open(App app) => new(app, NameOf(app.DataFolder));

    /// <summary>False: nobody has taken it.</summary>
    public static bool HandOver(string folder, string link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", NameOf(folder), PipeDirection.Out,
                PipeOptions.CurrentUserOnly);
            pipe.Connect(patience);
            pipe.Write(Encoding.UTF8.GetBytes(link));
            return true;
        }
        catch (Exception e) when (e is TimeoutException or IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    private async Task Hear(App app, string name)
    {
        while (!closed.IsCancellationRequested)
            try
            {
                await using var pipe = new NamedPipeServerStream(name, PipeDirection.In, 1, PipeTransmissionMode.Byte,
                    PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await pipe.WaitForConnectionAsync(closed.Token);
                using var late = CancellationTokenSource.CreateLinkedTokenSource(closed.Token);
                late.CancelAfter(patience);
                byte[] link = new byte[Longest];
                int length = await pipe.ReadAtLeastAsync(link, Longest, throwOnEndOfStream: false, late.Token);
                app.Post(() => Take(app, Encoding.UTF8.GetString(link, 0, length)));
            }
            catch (OperationCanceledException) { }
            catch (Exception e)
            {
                Log.Info($"links: {e.GetType().Name}: {e.Message}");
                return;                                         // this desktop does without
            }
    }

    private static void Take(App app, string link)
    {
        app.WantsToBeSeen = true;
        AttributionManager.Instance.OpenLink(link);
    }

    public void Dispose()
    {
        closed.Cancel();
        hearing.Wait(mostToQuit);
    }
}
