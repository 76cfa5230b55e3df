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
    public const double AwayLimit = 300;
    /// <summary>If nothing happens in the game for this long, in seconds, the session ends, too.</summary>
    private const double IdleLimit = 72_000;
    private const string IdKey = "sessionId", IndexKey = "sessionIndex";

    private bool first;
    private double begun, leftAt, lastSeen;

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
    public double Duration => App.Current.TotalTime - begun;

    /// <summary>True if the player hadn't accepted the terms before this start, and so is new.</summary>
    public static bool isFirstSession
    {
        get => App.Get<SessionManager>().first;
        set => App.Get<SessionManager>().first = value;
    }

    protected override void OnInstanceSet()
    {
        Begin();
        Listen(AppFocusManager.Instance.onAppFocusLost, () => leftAt = App.Current.TotalTime);
        Listen(AppFocusManager.Instance.onAppFocusBack, () =>
        {
            if (App.Current.TotalTime - leftAt >= AwayLimit) BeginAnew(endedAt: leftAt + AwayLimit);
        });
    }

    /// <summary>Called whenever something happens in the game.</summary>
    public void NoteActivity()
    {
        double before = lastSeen;
        lastSeen = App.Current.TotalTime;
        if (lastSeen - before >= IdleLimit) BeginAnew(endedAt: before + IdleLimit);
    }

    private void BeginAnew(double endedAt)
    {
        onSessionEnded.Raise(App.Current.TotalTime - endedAt);
        Begin();
    }

    private void Begin()
    {
        begun = lastSeen = App.Current.TotalTime;
        var store = Preferences.Current;
        sessionData = new($"{Guid.NewGuid()}", (int)store.GetInt(IndexKey) + 1, store.GetString(IdKey));
        store.Set(IdKey, sessionData.SessionID);
        store.Set(IndexKey, sessionData.SessionIndex);
        store.CommitSoon();
        onSessionStarted.Raise();
    }
}
