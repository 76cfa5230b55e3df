namespace Zimoweave;

/// <summary>One sitting of the player. The index counts all of them since the installation, from 1.</summary>
public sealed record SessionData(string SessionID = "", int SessionIndex = 0, string PreviousSessionId = "");

/// <summary>
/// The player's sittings: a new one begins with each start, and when they come back after a while. What is limited for
/// a sitting asks here.
/// </summary>
public sealed class SessionManager : PersistentSingleton<SessionManager>
{
    /// <summary>Who was away for so many seconds has left.</summary>
    public const double Away = 300;
    /// <summary>In front of a game in which nothing happens for so many, nobody sits any more.</summary>
    private const double Still = 72_000;
    private const string IdKey = "sessionId", IndexKey = "sessionIndex";

    private bool first;
    private double begun, leftAt, lastSeen;

    public SessionData sessionData { get; private set; } = new();
    public readonly Signal onSessionStarted = new();
    /// <summary>The player had left so many seconds ago. It is still the old sitting.</summary>
    public readonly Signal<double> onSessionEnded = new();
    /// <summary>Another one than before: limits of a sitting begin anew.</summary>
    public string GetSessionID => sessionData.SessionID;
    /// <summary>How long it has lasted.</summary>
    public double Seconds => App.Current.SinceStart - begun;

    /// <summary>The player has never accepted the terms before: it is their first day here.</summary>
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

    /// <summary>Something has happened in the game.</summary>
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
