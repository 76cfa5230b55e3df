using System.Security.Cryptography;
using System.Text;

namespace Zimoweave;

/// <summary>
/// Holds the connection to the realtime database, and tells whether it is good enough for a duel. The connection is
/// tested every five seconds while somebody listens for changes.
/// </summary>
public sealed class RealtimeDatabaseController : PersistentSingleton<RealtimeDatabaseController>
{
    /// <summary>
    /// The seconds from one test to the next, and the seconds after which a connection without an answer is unstable.
    /// </summary>
    private const int pingRate = 5, MAX_LATENCY = 4;

    private readonly Signal<bool> onConnectionChanged = new();
    private Routine? pingCorutine;

    public RealtimeClient Client => field ??= Own(new RealtimeClient());
    public bool isStableConnection { get; private set; } = true;

    /// <summary>
    /// The player's id as other players see it. It is a hash of the account's id, because anybody who knows that id can
    /// use the account.
    /// </summary>
    public static string MyId => GetPublicId(Player.playerID);
    public static string GetPublicId(string accountId) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("duel/" + accountId)))[..24];

    /// <summary>
    /// Calls the listener whenever the connection becomes stable or unstable, until the listener ends.
    /// </summary>
    public void AddStableConnectionChangeListener(Owner listener, Action<bool> onStableConnectionChange)
    {
        listener.Listen(onConnectionChanged, onStableConnectionChange);
        if (!pingCorutine.IsRunning) pingCorutine = Start(PingCor());
    }

    private Steps PingCor()
    {
        while (onConnectionChanged.HasListeners)
        {
            double startTime = App.Current.RealTime;
            yield return Start(CheckConnection(null));
            double timeLeft = startTime + pingRate - App.Current.RealTime;
            yield return Wait.RealSeconds((float)Math.Clamp(timeLeft, 0, pingRate));
        }
        isStableConnection = true;  // nobody tests the connection any more, so it is trusted until the next test
    }

    /// <summary>
    /// Tests the connection once. The callback gets the verdict, and the seconds until the answer (-1 without a
    /// connection).
    /// </summary>
    public void IsStableConnection(Action<bool, float>? connectionCheckCallback = null) =>
        Start(CheckConnection(connectionCheckCallback));

    private Steps CheckConnection(Action<bool, float>? connectionCheckCallback)
    {
        float latency = -1;
        if (Util.IsInternetEnabled && ExternalServices.Instance.OpenRealtimeConnection != null)
        {
            using var cancellation = new CancellationTokenSource();
            double sendTime = App.Current.RealTime;
            var reply = ExternalServices.Instance.Exchange(
                new WebCall("pingdb", ("uniqueId", MyId)) { Path = "pingdb" }, cancellation.Token);
            while (!reply.IsCompleted && App.Current.RealTime < sendTime + MAX_LATENCY) yield return null;
            latency = (float)(App.Current.RealTime - sendTime);
            CheckConnectionChange(reply.IsCompletedSuccessfully && latency < MAX_LATENCY && Util.IsInternetEnabled);
            cancellation.Cancel();
        }
        else CheckConnectionChange(false);
        connectionCheckCallback?.Invoke(isStableConnection, latency);
    }

    private void CheckConnectionChange(bool isStable)
    {
        if (isStable == isStableConnection) return;
        Log.Error($"Connection Changed {isStable}");
        isStableConnection = isStable;
        onConnectionChanged.Raise(isStable);
    }
}
