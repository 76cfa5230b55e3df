using System.Net;
using System.Text;

namespace Zimoweave.LocalServices;

/// <summary>
/// What can go wrong between the game and its server. Silence: nothing comes back. Unheard: the request arrives, but
/// its reply doesn't.
/// </summary>
public enum Fault { None, NoConnection, Silence, Unheard, ServerError, Garbled }

/// <summary>
/// Passes the game's requests to the local server in the same process, without a network. Everything happens on the
/// game's thread and by its clock, so that tests have the same result each time.
/// </summary>
public sealed class LocalConnection(LocalServer server) : HttpMessageHandler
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

    protected override Task<HttpResponseMessage> SendAsync(
        HttpRequestMessage request, CancellationToken cancellation)
    {
        string path = request.RequestUri!.AbsolutePath.TrimStart('/');
        string body = request.Content!.ReadAsStringAsync(cancellation).Result;  // doesn't wait: the text is in memory
        Asked?.Invoke(path);
        var fault = FaultFor(path);
        if (fault == Fault.Unheard) HandleRequest(path, body);
        var reply = new TaskCompletionSource<HttpResponseMessage>();
        server.Start(Reply());
        return reply.Task;

        Steps Reply()
        {
            bool isSilent = fault is Fault.Silence or Fault.Unheard;
            double end = isSilent ? double.PositiveInfinity : App.Current.RealTime + ReplyDelay;
            while (App.Current.RealTime < end && !cancellation.IsCancellationRequested) yield return null;
            if (cancellation.IsCancellationRequested) reply.SetCanceled(cancellation);
            else if (fault == Fault.NoConnection)
                reply.SetException(new HttpRequestException(HttpRequestError.ConnectionError, UnreachableMessage));
            else if (fault == Fault.ServerError) reply.SetResult(new(HttpStatusCode.InternalServerError));
            else if (fault == Fault.Garbled) reply.SetResult(MakeReply("<html>Welcome to the hotel"));
            else reply.SetResult(HandleRequest(path, body));
        }
    }

    private HttpResponseMessage HandleRequest(string path, string body)
    {
        try
        {
            string? reply = server.HandleRequest(path, body);
            return reply == null ? new(HttpStatusCode.NotFound) : MakeReply(ForgeReply(path, reply));
        }
        catch (Exception e)
        {
            Log.Error(e, path);  // an error of the server, not of the network
            return new(HttpStatusCode.InternalServerError);
        }
    }

    private static HttpResponseMessage MakeReply(string text) =>
        new(HttpStatusCode.OK) { Content = new StringContent(text, Encoding.UTF8, "application/json") };
}
