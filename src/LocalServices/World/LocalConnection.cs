using System.Net;
using System.Text;

namespace Zimoweave.LocalServices;

/// <summary>
/// Passes the game's requests to the local server in the same process, without a network. Everything happens on the
/// game's thread and by its clock, so that tests have the same result each time.
/// </summary>
public sealed class LocalConnection(LocalServer world) : HttpMessageHandler
{
    private const string UnreachableMessage = "Cannot connect to destination host";

    /// <summary>Seconds until a reply arrives. With 0 it is there at once.</summary>
    public float ReplyDelay { get; set; }
    /// <summary>Returns what goes wrong with a request, by its path. For tests.</summary>
    public Func<string, Fault> FaultFor { get; set; } = static _ => Fault.None;
    /// <summary>
    /// Returns what a broken or malicious server would reply, for a path and its right reply. For tests.
    /// </summary>
    public Func<string, string, string> ForgeReply { get; set; } = static (_, reply) => reply;
    /// <summary>Raised for each request, with its path.</summary>
    public event Action<string>? Asked;

    protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cut)
    {
        string path = request.RequestUri!.AbsolutePath.TrimStart('/');
        string body = request.Content!.ReadAsStringAsync(cut).Result;           // doesn't wait: the text is in memory
        Asked?.Invoke(path);
        var trouble = FaultFor(path);
        if (trouble == Fault.Unheard) HandleRequest(path, body);
        var reply = new TaskCompletionSource<HttpResponseMessage>();
        world.Start(Send());
        return reply.Task;

        Steps Send()
        {
            bool isSilent = trouble is Fault.Silence or Fault.Unheard;
            double end = isSilent ? double.PositiveInfinity : App.Current.RealTime + ReplyDelay;
            while (App.Current.RealTime < end && !cut.IsCancellationRequested) yield return null;
            if (cut.IsCancellationRequested) reply.SetCanceled(cut);
            else if (trouble == Fault.NoConnection) reply.SetException(new HttpRequestException(
                HttpRequestError.ConnectionError, UnreachableMessage));
            else reply.SetResult(trouble switch
            {
                Fault.ServerError => new(HttpStatusCode.InternalServerError),
                Fault.Garbled => MakeReply("<html>Welcome to the hotel"),
                _ => HandleRequest(path, body),
            });
        }
    }

    private HttpResponseMessage HandleRequest(string path, string body)
    {
        try
        {
            return world.HandleRequest(path, body) is { } text ? MakeReply(ForgeReply(path, text))
                : new(HttpStatusCode.NotFound);
        }
        catch (Exception e)
        {
            Log.Error(e, path);                     // an error of the server, not of the network
            return new(HttpStatusCode.InternalServerError);
        }
    }

    private static HttpResponseMessage MakeReply(string text) =>
        new(HttpStatusCode.OK) { Content = new StringContent(text, Encoding.UTF8, "application/json") };
}

/// <summary>
/// What can go wrong between the game and its server. Silence: nothing comes back. Unheard: the request arrives, but
/// its reply doesn't.
/// </summary>
public enum Fault { None, NoConnection, Silence, Unheard, ServerError, Garbled }
