using System.Net.WebSockets;
using System.Text;
using System.Threading.Channels;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// A connection to a live server on another machine, over a web socket. The game and the server both use this class.
/// </summary>
public sealed class SocketConnection : RealtimeConnection
{
    /// <summary>
    /// The longest message that is accepted, in bytes. A longer one ends the connection, because it would slow down the
    /// other player's game. A whole duel takes a sixth of this.
    /// </summary>
    private const int MaxMessageSize = 1 << 16;
    /// <summary>
    /// The connection is cut when so many messages wait to be sent, because the other end no longer reads them.
    /// </summary>
    private const int MaxWaitingMessages = 500;
    /// <summary>The connection is cut when the other end doesn't answer for so long.</summary>
    private static readonly TimeSpan replyTimeout = TimeSpan.FromSeconds(5);
    /// <summary>
    /// Without these settings, a missing value would arrive as an explicit null, and a name that looks like a date
    /// would be changed.
    /// </summary>
    private static readonly JsonSerializerSettings jsonSettings = new()
    {
        NullValueHandling = NullValueHandling.Ignore, DateParseHandling = DateParseHandling.None,
    };

    private readonly Channel<RealtimeMessage> outgoing = Channel.CreateUnbounded<RealtimeMessage>();
    private readonly CancellationTokenSource cancellation = new();

    /// <summary>The task that carries the messages. It ends when the connection does.</summary>
    public Task Running { get; }
    public override bool IsBroken => Running.IsCompleted;

    public SocketConnection(Task<WebSocket> socketTask, Action<RealtimeMessage> onMessage) =>
        Running = Task.Run(() => Run(socketTask, onMessage));

    public static SocketConnection Open(string server, Action<RealtimeMessage> onMessage)
    {
        return new(Connect(), onMessage);

        async Task<WebSocket> Connect()
        {
            var socket = new ClientWebSocket
            {
                Options =
                {
                    KeepAliveInterval = replyTimeout, KeepAliveTimeout = replyTimeout, Proxy = ExternalServices.Proxy,
                },
            };
            string address = "ws" + server["http".Length..] + "live";  // https becomes wss
            await socket.ConnectAsync(new Uri(address), default).ConfigureAwait(false);
            return socket;
        }
    }

    public override void Send(RealtimeMessage message)
    {
        if (outgoing.Reader.Count < MaxWaitingMessages) outgoing.Writer.TryWrite(message);
        else cancellation.Cancel();
    }

    public override void Dispose() => outgoing.Writer.TryComplete();  // messages that already wait are still sent

    private async Task Run(Task<WebSocket> socketTask, Action<RealtimeMessage> onMessage)
    {
        try
        {
            using var socket = await socketTask;
            await Task.WhenAny(SendMessages(socket), ReceiveMessages(socket, onMessage));
            await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, cancellation.Token);
        }
        catch (Exception e) when (e is WebSocketException or OperationCanceledException or IOException or JsonException)
        {
            Log.Warn($"The live connection is lost: {e.Message}");
        }
    }

    private async Task SendMessages(WebSocket socket)
    {
        await foreach (var message in outgoing.Reader.ReadAllAsync())
        {
            byte[] bytes = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(message, jsonSettings));
            await socket.SendAsync(bytes, WebSocketMessageType.Text, endOfMessage: true, cancellation.Token);
        }
    }

    private async Task ReceiveMessages(WebSocket socket, Action<RealtimeMessage> onMessage)
    {
        byte[] buffer = new byte[MaxMessageSize];
        int length = 0;
        while (length < buffer.Length)
        {
            var result = await socket.ReceiveAsync(buffer.AsMemory(length), cancellation.Token);
            if (result.MessageType == WebSocketMessageType.Close) return;
            length += result.Count;
            if (!result.EndOfMessage) continue;
            string text = Encoding.UTF8.GetString(buffer, 0, length);
            if (JsonConvert.DeserializeObject<RealtimeMessage>(text, jsonSettings) is { } message) onMessage(message);
            length = 0;
        }
    }
}
