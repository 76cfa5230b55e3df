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
    public const double Away = 300;
    /// <summary>If nothing happens in the game for this long, in seconds, the session ends, too.</summary>
    private const double Still = 72_000;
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
    public double Seconds => App.Current.SinceStart - begun;

    /// <summary>True if the player hadn't accepted the terms before this start, and so is new.</summary>
    public static bool isFirstSession
    {
        get => App.One<SessionManager>().first;
        set => App.One<SessionManager>().first = value;
    }

    protected override void OnInstanceSet()
    {
        Begin();
        Listen(AppFocusManager.Instance.onAppFocusLost, () => leftAt = App.Current.SinceStart);
        Listen(AppFocusManager.Instance.onAppFocusBack, () =>
        {
            if (App.Current.SinceStart - leftAt >= Away) BeginAnew(endedAt: leftAt + Away);
        });
    }

    /// <summary>Called whenever something happens in the game.</summary>
    public void Notice()
    {
        double before = lastSeen;
        lastSeen = App.Current.SinceStart;
        if (lastSeen - before >= Still) BeginAnew(endedAt: before + Still);
    }

    private void BeginAnew(double endedAt)
    {
        onSessionEnded.Raise(App.Current.SinceStart - endedAt);
        Begin();
    }

    private void Begin()
    {
        begun = lastSeen = App.Current.SinceStart;
        var store = Preferences.Current;
        sessionData = new($"{Guid.NewGuid()}", (int)store.GetInt(IndexKey) + 1, store.GetString(IdKey));
        store.Set(IdKey, sessionData.SessionID);
        store.Set(IndexKey, sessionData.SessionIndex);
        store.CommitSoon();
        onSessionStarted.Raise();
    }
}
