using System.Net;
using System.Text;

namespace Zimoweave;

/// <summary>
/// The connections to services outside the game: their addresses, and what carries the requests. The start of the
/// program sets them; nothing else in the game knows whether a server is far away or in the same process.
/// </summary>
public sealed class ExternalServices : Owner
{
    private const int MaxReplyBytes = 8 << 20;

    private HttpClient? client;

    public static ExternalServices Instance => App.Get<ExternalServices>();

    /// <summary>The address of the game's server. It ends with a slash, and is empty if there is no server.</summary>
    public string Server { get; set; } = "";
    public ISupportDesk? SupportDesk { get; set; }
    public IStore? Store { get; set; }
    /// <summary>Shows adverts. If it is null, the game shows short films of its own.</summary>
    public IAdNetwork? AdNetwork { get; set; }
    /// <summary>The services that record how the game is played. Null if nothing is recorded.</summary>
    public IAnalyticsServices? Analytics { get; set; }
    /// <summary>
    /// A service that finds out how the player came to the game. It is asked once in a run, and may answer at any time
    /// and on any thread, with JSON text. If it is null, only the game's server may know.
    /// </summary>
    public Action<Action<string>>? Attribution { get; set; }
    /// <summary>
    /// The address of a service that tells the player's country, and the key for it. Empty if no service is asked.
    /// </summary>
    public (string Address, string Key) CountryService { get; set; } = ("", "");
    /// <summary>
    /// Carries the requests. Null for the network; a server in the same process sets its own handler.
    /// </summary>
    public HttpMessageHandler? Line { get; set; }
    /// <summary>Opens a live connection for duels. Messages from the other side are passed to the action.</summary>
    public Func<Action<RealtimeMessage>, RealtimeConnection>? OpenRealtimeConnection { get; set; }

    /// <summary>
    /// Connects the game to a server on the network. Returns false if the connection could be overheard, because the
    /// player's id gives access to the account. Allowed are https and addresses of this machine.
    /// </summary>
    public bool Connect(string server)
    {
        if (GetSafeAddress(server) is not { } address) return false;
        Server = address;
        Line = null;
        OpenRealtimeConnection = onMessage => SocketConnection.Open(address, onMessage);
        return true;
    }

    /// <summary>
    /// Sets the service that tells the player's country. Returns false if the connection could be overheard.
    /// </summary>
    public bool SetCountryService(string service, string key)
    {
        if (GetSafeAddress(service) is not { } address) return false;
        CountryService = (address, key);
        return true;
    }

    /// <summary>
    /// Returns the address with a slash at its end, or null if a connection to it could be overheard.
    /// </summary>
    public static string? GetSafeAddress(string server)
    {
        if (!Uri.TryCreate(server.TrimEnd('/') + "/", UriKind.Absolute, out var address)) return null;
        bool isLocal = address.Scheme == Uri.UriSchemeHttp && address.IsLoopback;
        return isLocal || address.Scheme == Uri.UriSchemeHttps ? $"{address}" : null;
    }

    /// <summary>The system's proxy, except for requests to this machine, which mustn't leave it.</summary>
    public static IWebProxy Proxy { get; } = new ExternalProxy();

    private sealed class ExternalProxy : IWebProxy
    {
        private static IWebProxy SystemProxy => HttpClient.DefaultProxy;

        public ICredentials? Credentials { get => SystemProxy.Credentials; set => SystemProxy.Credentials = value; }
        public Uri? GetProxy(Uri address) => SystemProxy.GetProxy(address);
        public bool IsBypassed(Uri address) => address.IsLoopback || SystemProxy.IsBypassed(address);
    }

    /// <summary>
    /// Creates the handler for the network. It follows no redirects, because the other address would get the player's
    /// id.
    /// </summary>
    public static HttpMessageHandler Network() => new SocketsHttpHandler { AllowAutoRedirect = false, Proxy = Proxy };

    private HttpClient Client => client ??= new(Line ?? Network(), true)
    {
        // Has no time limit, because the callers measure the time themselves, with the game's clock.
        Timeout = System.Threading.Timeout.InfiniteTimeSpan,
        MaxResponseContentBufferSize = MaxReplyBytes,
    };

    /// <summary>
    /// Completes when a call that begins now can be sent. The player's records must be on the disk before they go over
    /// the network, because the server must not know more than the disk.
    /// </summary>
    public Task WhenReadyToSend(WebCall call) =>
        call.IsPush && Line == null ? Preferences.Current.WhenWritten : Task.CompletedTask;

    /// <summary>Sends a call and returns the text of the reply. Throws if the server doesn't accept the call.</summary>
    public async Task<string> Exchange(WebCall call, CancellationToken cancellation)
    {
        await WhenReadyToSend(call).ConfigureAwait(false);
        using var request = new HttpRequestMessage(call.Body == null ? HttpMethod.Get : HttpMethod.Put,
            (call.Server ?? Server) + call.Path);
        request.Content = new StringContent(call.Body ?? "", Encoding.UTF8);
        request.Content.Headers.ContentType = new("application/json");
        using var reply = await Client.SendAsync(request, cancellation).ConfigureAwait(false);
        if (!reply.IsSuccessStatusCode) throw new HttpRequestException(null, null, reply.StatusCode);
        return await reply.Content.ReadAsStringAsync(cancellation).ConfigureAwait(false);
    }

    /// <summary>
    /// Makes a request to nobody while the splash picture is shown, because the first request of a run takes long.
    /// </summary>
    public static void WarmUp()
    {
        using var client = new HttpClient(new WarmUpServer());
        using var request = new HttpRequestMessage(HttpMethod.Put, "http://nobody/");
        request.Content = new StringContent("{}");
        using var reply = client.SendAsync(request).Result;
        _ = reply.Content.ReadAsStringAsync().Result;
    }

    private sealed class WarmUpServer : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(
            HttpRequestMessage request, CancellationToken cancellation) =>
            Task.FromResult(new HttpResponseMessage { Content = new StringContent("""{"a":null}""") });
    }

    protected override void OnEnd()
    {
        base.OnEnd();
        client?.Dispose();
    }
}
