namespace Zimoweave;

/// <summary>A session of the player. The index counts all sessions since the installation, beginning with 1.</summary>
public sealed record SessionData(string SessionID = "", int SessionIndex = 0, string PreviousSessionId = "");

/// <summary>
/// Keeps the current session. A new one begins with each start of the game, and when the player comes back after a
/// while. Features with a limit per session use it.
/// </summary>
public sealed class SessionManager : PersistentSingleton<SessionManager>
{
    /// <summary>If the player is away for this long, in seconds, the session ends.</summary>
    public const double MaxAwaySeconds = 300;
    /// <summary>If nothing happens in the game for this long, in seconds, the session ends, too.</summary>
    private const double MaxIdleSeconds = 72_000;
    private const string IdKey = "sessionId", IndexKey = "sessionIndex";

    private bool isFirst;
    private double startedAt, focusLostAt, lastActivity;

    public SessionData sessionData { get; private set; } = new();
    public readonly Signal onSessionStarted = new();
    /// <summary>
    /// Raised when a session has ended, with the seconds since then. <see cref="sessionData"/> still holds the old
    /// session.
    /// </summary>
    public readonly Signal<double> onSessionEnded = new();
    /// <summary>The id of the session. When it changes, limits per session begin anew.</summary>
    public string GetSessionID => sessionData.SessionID;
    /// <summary>How long the session has lasted, in seconds.</summary>
    public double Duration => App.Current.TotalTime - startedAt;

    /// <summary>True if the player hadn't accepted the terms before this start, and so is new.</summary>
    public static bool isFirstSession
    {
        get => App.Get<SessionManager>().isFirst;
        set => App.Get<SessionManager>().isFirst = value;
    }

    protected override void OnInstanceSet()
    {
        BeginSession();
        Listen(AppFocusManager.Instance.onAppFocusLost, () => focusLostAt = App.Current.TotalTime);
        Listen(AppFocusManager.Instance.onAppFocusBack, () =>
        {
            if (App.Current.TotalTime - focusLostAt >= MaxAwaySeconds)
                RestartSession(endedAt: focusLostAt + MaxAwaySeconds);
        });
    }

    /// <summary>Called whenever something happens in the game.</summary>
    public void NoteActivity()
    {
        double idleSince = lastActivity;
        lastActivity = App.Current.TotalTime;
        if (lastActivity - idleSince >= MaxIdleSeconds) RestartSession(endedAt: idleSince + MaxIdleSeconds);
    }

    private void RestartSession(double endedAt)
    {
        onSessionEnded.Raise(App.Current.TotalTime - endedAt);
        BeginSession();
    }

    private void BeginSession()
    {
        startedAt = lastActivity = App.Current.TotalTime;
        var preferences = Preferences.Current;
        sessionData = new($"{Guid.NewGuid()}", (int)preferences.GetInt(IndexKey) + 1, preferences.GetString(IdKey));
        preferences.Set(IdKey, sessionData.SessionID);
        preferences.Set(IndexKey, sessionData.SessionIndex);
        preferences.CommitSoon();
        onSessionStarted.Raise();
    }
}
