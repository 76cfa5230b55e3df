using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Sends requests to the game's server. Every request ends, whether it succeeded or not, so nobody waits for ever.
/// Backend/Calls and the folders of the features contain the single calls. Backend/Cloud keeps the player's records in
/// step with the server and with their other devices.
/// </summary>
public sealed partial class WebServiceController : PersistentSingleton<WebServiceController>
{
    /// <summary>True if there is a server that keeps a copy of the player's records.</summary>
    public static bool HasServer => ExternalServices.Instance.Server != "";

    protected override bool ContinuesAtOnce => true;

    protected override void OnInstanceSet()
    {
        Listen(SceneBase.onSceneChange, _ => UnstuckDatabaseAvailability());
        Listen(App.Current.FocusChanged, hasFocus =>
        {
            if (hasFocus) OnPlayerReturned();
            else SendMapProgress();
        });
        Listen(GameManager.OnLevelStarted, _ => ResendAfterDeletion());
        Listen(App.Current.Quitting, () => lockWebRequest = true);  // no reply could be handled any more
        _ = SaveSystem.Instance;  // created first, so that records are saved before the code below looks at them
        Listen(App.Current.FrameEnd, _ =>
        {
            DetectPlayerReturn();
            SendWaiting();
        });
    }

    /// <summary>Runs a request, and calls back when it has ended.</summary>
    public void Request(Steps request, Action? callback = null) => Start(ResolveRequest(request, callback));

    private Steps ResolveRequest(Steps request, Action? callback)
    {
        yield return Start(request);
        callback?.Invoke();
    }

    /// <summary>
    /// Runs requests side by side and waits for them, but for no longer than 10 seconds. Slower ones continue in the
    /// background.
    /// </summary>
    public Steps RunParallel(params Steps[] requests)
    {
        const double maxSeconds = 10;
        int endedRequests = 0;
        double deadline = App.Current.RealTime + maxSeconds;
        foreach (var request in requests) Request(request, () => endedRequests++);
        while (endedRequests < requests.Length && App.Current.RealTime < deadline) yield return null;
        if (endedRequests < requests.Length) Log.Error("Timeout reached before all tasks completed.");
        else Log.Info("All tasks completed within the timeout.");
    }

    /// <summary>
    /// Sends a call and reads the reply. A failure is logged and changes nothing; the caller continues in any case.
    /// </summary>
    private Steps Send(WebCall call, Action<string> read)
    {
        if (!CheckCanSend(call)) yield break;
        string? accountId = Player.UniqueID;
        using var cancellation = new CancellationTokenSource();
        var ready = ExternalServices.Instance.WhenReadyToSend(call);
        var reply = ExternalServices.Instance.Exchange(call, cancellation.Token);
        while (!ready.IsCompleted) yield return null;  // the time limit is for the server, not for a slow disk
        double deadline = App.Current.RealTime + call.Timeout;
        while (!reply.IsCompleted && App.Current.RealTime < deadline) yield return null;
        IsUnresponsive = !reply.IsCompleted;
        if (reply.IsCompletedSuccessfully)
        {
            string received = call.IsSecret ? "the player's account" : RedactId(reply.Result);
            if (!call.SkipsReplyLog) LogDebug($"{call.LogName}:\nReceived: {received}");
            bool isForOtherAccount = accountId != Player.UniqueID && !call.IsAnonymous;
            if (!isForOtherAccount) Log.Guard(() => ReadReply(call, reply.Result, read), call.Name);
            yield break;
        }
        cancellation.Cancel();
        OnCallFailed(call, reply.Exception?.InnerException);
    }

    private static void ReadReply(WebCall call, string text, Action<string> read)
    {
        try { read(text); }
        catch (JsonException e) when (call.OnFailure is { } onFailure) { onFailure($"{call.LogName}: {e.Message}"); }
        catch (JsonException e) when (call.LogsBadReply)
        {
            Log.Error($"{ExternalServices.Instance.Server}{call.Path} returned a non-JSON response: "
                + $"{RedactId(text)}\n{e}");
        }
    }

    private void OnCallFailed(WebCall call, Exception? error)
    {
        bool hasNotArrived = error is HttpRequestException
        {
            HttpRequestError: HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError,
        };
        if (hasNotArrived) call.OnLost?.Invoke();
        LogFailure(call, error);
        lockWebRequest |= call.LocksOnFailure;
    }

    private static void LogFailure(WebCall call, Exception? error)
    {
        var code = (error as HttpRequestException)?.StatusCode;
        string reason = code is { } number ? $"{(int)number}" : error?.Message ?? "Request timeout";
        if (call.OnFailure is { } onFailure) onFailure($"{call.LogName}: {reason}");
        else Log.Error(call.LogName + (code == null ? ": Error: " : ": HTTP Error: ") + reason);
    }

    /// <summary>
    /// Returns true if the call can be sent now. If the player has no network or no account, also notes that the next
    /// screen has to try again.
    /// </summary>
    private bool CheckCanSend(WebCall call)
    {
        string server = call.Server ?? ExternalServices.Instance.Server;
        if (server == "" || lockWebRequest && !call.IgnoresLock) return false;
        if (Util.IsInternetEnabled && (call.IsAnonymous || Player.UniqueID is { Length: > 0 })) return true;
        offlineMode |= !call.IsOptional;
        return false;
    }

    /// <summary>
    /// Shortens the player's id in a text for the log, because a whole id gives access to the account.
    /// </summary>
    private static string RedactId(string text) =>
        Player.UniqueID is { Length: > 0 } id ? text.Replace(id, MyPlayer.ShortenId(id)) : text;

    private static void LogDebug(string message) => DebugLogger.Log(LoggingTopic.Backend, message);
    private static void Ignore(string message) { }

    /// <summary>
    /// Sends a call with the usual reply: named texts, of which "status" must be "success". They are passed on to
    /// <paramref name="apply"/>.
    /// </summary>
    /// <param name="onRefused">Called with a message if the status is another one, instead of logging an error.</param>
    private Steps SendAndApply(
        WebCall call, Action<Dictionary<string, string>> apply, Action<string>? onRefused = null) =>
        Send(call, OnSuccess(call, apply, onRefused));

    /// <summary>Sends a call with the usual reply, and logs the given messages instead of the general ones.</summary>
    private Steps SendAndApply(WebCall call, Action apply, string successMessage, string failureMessage)
    {
        return Send(call, text =>
        {
            var read = OnSuccess(call, Apply, onRefused: _ => Log.Error(failureMessage + RedactId(text)));
            read(text);
        });

        void Apply(Dictionary<string, string> reply)
        {
            apply();
            LogDebug(successMessage);
        }
    }

    /// <summary>
    /// Returns a reader for the usual reply: named texts, of which "status" must be "success". The status "outdated"
    /// means that the server has refused a push, see <see cref="OnPushOutdated"/>.
    /// </summary>
    /// <param name="onRefused">Called with a message if the status is another one, instead of logging an error.</param>
    private static Action<string> OnSuccess(
        WebCall call, Action<Dictionary<string, string>> apply, Action<string>? onRefused = null) => text =>
    {
        var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text) ?? [];
        string? status = reply.GetValueOrDefault("status");
        if (status == "success") apply(reply);
        else if (status == "outdated") Instance.OnPushOutdated(call, reply);
        else if (status != null)
        {
            string message = $"{ExternalServices.Instance.Server}{call.Path} Status: {status}";
            if (onRefused == null) Log.Error(message);
            else onRefused(message);
        }
    };
}
