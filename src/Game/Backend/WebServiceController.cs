using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Talks to the game's server. A request ends whether it succeeded or not: nobody waits for a network.
/// </summary>
public sealed partial class WebServiceController : PersistentSingleton<WebServiceController>
{
    /// <summary>Is there a server that keeps a copy of what the player owns?</summary>
    public static bool HasServer => Outside.Instance.Server != "";

    protected override bool IsPrompt => true;

    protected override void OnInstanceSet()
    {
        Listen(SceneBase.onSceneChange, _ => UnstuckDatabaseAvailability());
        Listen(App.Current.FocusChanged, back =>
        {
            if (back) OnPlayerBack();
            else TellCounts();
        });
        Listen(GameManager.OnLevelStarted, _ => PlayOnAfterDeletion());
        Listen(App.Current.Quitting, () => lockWebRequest = true);      // nobody would hear what became of it
        _ = SaveSystem.Instance;                // saves at the end of a frame before we look at what it has saved
        Listen(App.Current.FrameEnd, _ =>
        {
            LookForPlayer();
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

    /// <summary>Runs requests side by side. Who takes too long goes on alone.</summary>
    public Steps RunParallel(params Steps[] requests)
    {
        const double longest = 10;
        int done = 0;
        double end = App.Current.RealTime + longest;
        foreach (var request in requests) Request(request, () => done++);
        while (done < requests.Length && App.Current.RealTime < end) yield return null;
        if (done < requests.Length) Log.Error("Timeout reached before all tasks completed.");
        else Log.Info("All tasks completed within the timeout.");
    }

    /// <summary>One exchange. What fails is logged and changes nothing; the caller goes on either way.</summary>
    private Steps Send(WebCall call, Action<string> read)
    {
        if (!MayGo(call)) yield break;
        string? asked = Player.UniqueID;
        using var cut = new CancellationTokenSource();
        var reply = Outside.Instance.Exchange(call, cut.Token);
        double end = App.Current.RealTime + call.Timeout;
        while (!reply.IsCompleted && App.Current.RealTime < end) yield return null;
        IsSilent = !reply.IsCompleted;
        if (reply.IsCompletedSuccessfully)
        {
            string heard = call.IsSecret ? "the player's account" : WithoutId(reply.Result);
            if (!call.IsUnheard) DebugLogger.Log(LoggingTopic.Backend, $"{call.Called}:\nReceived: {heard}");
            bool isLate = asked != Player.UniqueID && !call.WithoutId;          // it speaks of another account
            if (!isLate) Log.Guard(() => Read(call, reply.Result, read), call.Name);
            yield break;
        }
        cut.Cancel();
        if (reply.Exception?.InnerException is HttpRequestException { HttpRequestError: HttpRequestError.ConnectionError
            or HttpRequestError.NameResolutionError }) call.Lost?.Invoke();
        LogFailure(call, reply.Exception?.InnerException);
        lockWebRequest |= call.Locks;
    }

    private static void Read(WebCall call, string text, Action<string> read)
    {
        try { read(text); }
        catch (JsonException e) when (call.Complain is { } complain) { complain($"{call.Called}: {e.Message}"); }
        catch (JsonException e) when (call.IsQuoted)
        {
            Log.Error($"{Outside.Instance.Server}{call.Path} returned a non-JSON response: {WithoutId(text)}\n{e}");
        }
    }

    private static void LogFailure(WebCall call, Exception? error)
    {
        var code = (error as HttpRequestException)?.StatusCode;
        string why = code is { } number ? $"{(int)number}" : error?.Message ?? "Request timeout";
        if (call.Complain is { } complain) complain($"{call.Called}: {why}");
        else Log.Error(call.Called + (code == null ? ": Error: " : ": HTTP Error: ") + why);
    }

    private bool MayGo(WebCall call)
    {
        if ((call.Server ?? Outside.Instance.Server) == "" || lockWebRequest && !call.WhileLocked) return false;
        if (Util.IsInternetEnabled && (call.WithoutId || Player.UniqueID is { Length: > 0 })) return true;
        offlineMode |= !call.IsOptional;
        return false;
    }

    /// <summary>Whoever knows the id has the account: it is in no log.</summary>
    private static string WithoutId(string text) =>
        Player.UniqueID is { Length: > 0 } id ? text.Replace(id, MyPlayer.Shortened(id)) : text;

    private static void Ignore(string line) { }

    /// <summary>The reply of nearly all calls: texts by name, of which "status" must say "success".</summary>
    /// <param name="refused">Says that another came, if that isn't an error like others.</param>
    private static Action<string> Success(
        WebCall call, Action<Dictionary<string, string>> apply, Action<string>? refused = null) => text =>
    {
        var reply = JsonConvert.DeserializeObject<Dictionary<string, string>>(text) ?? [];
        string? status = reply.GetValueOrDefault("status");
        if (status == "success") apply(reply);
        else if (status == "outdated") Instance.LookFirst(call, reply);
        else if (status != null)
        {
            string line = $"{Outside.Instance.Server}{call.Path} Status: {status}";
            if (refused == null) Log.Error(line);
            else refused(line);
        }
    };

    /// <summary>The same, where the log has words of its own for how it went.</summary>
    private static Action<string> Success(WebCall call, Action apply, string done, string failed) => text =>
    {
        Success(call, Apply, refused: _ => Log.Error(failed + WithoutId(text)))(text);

        void Apply(Dictionary<string, string> reply)
        {
            apply();
            Whisper(done);
        }
    };
}
