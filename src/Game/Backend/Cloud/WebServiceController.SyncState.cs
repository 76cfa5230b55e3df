namespace Zimoweave;

/// <summary>The answers to the question <see cref="WebServiceController.MayPay"/>.</summary>
public enum PayAnswer
{
    Yes,
    /// <summary>
    /// The server hasn't told yet whether the player has played on another device. Ask again in the next frame.
    /// </summary>
    WaitForServer,
    /// <summary>
    /// No: data from another device is loaded, and replaces this device's data as soon as no popup covers the map. So a
    /// popup has to close; <see cref="PopupBase.CloseForSync"/> opens it again with the new data.
    /// </summary>
    NewerDataLoaded,
}

// Finds out whether the player has played on another device. Until that is known, rewards that may have been paid there
// aren't paid here, and nothing on the server is overwritten.
public sealed partial class WebServiceController
{
    /// <summary>What this device knows about changes on other devices, since the player came back.</summary>
    private enum SyncState
    {
        /// <summary>Nothing is known yet, and the game doesn't wait for an answer.</summary>
        Unknown,
        /// <summary>
        /// The server was asked and didn't answer. The game doesn't wait for it again until the player comes back.
        /// </summary>
        NoAnswer,
        /// <summary>The server was asked when each bucket was last written.</summary>
        Asking,
        /// <summary>The server has answered. Buckets that are newer there are being loaded.</summary>
        Loading,
        /// <summary>Newer data is loaded, and waits until no popup covers the map.</summary>
        NewerDataLoaded,
        /// <summary>
        /// The last pull is over. This device has everything that the server has. Only during a level, newer buckets
        /// stay on the server (<see cref="BucketMarks.IsBehind"/>) until the next screen.
        /// </summary>
        UpToDate,
    }

    /// <summary>How long the game waits for each answer of the server, in seconds.</summary>
    private const double AnswerTimeout = 3;
    /// <summary>After this time without input, in seconds, the player may be on another device.</summary>
    private const double MaxIdleSeconds = 60;

    private SyncState syncState;
    private double syncStateTime;
    /// <summary>The time without input at the end of the last frame, in seconds.</summary>
    private double idleSeconds;
    private Routine? retryRoutine;

    /// <summary>
    /// Raised when the player comes back to the game: from another window, or after a long time without input.
    /// </summary>
    public readonly Signal PlayerReturned = new();

    /// <summary>Changes the state. Always use this method, because it also restarts the time limit.</summary>
    private void SetSyncState(SyncState newState)
    {
        syncState = newState;
        syncStateTime = App.Current.RealTime;
    }

    private bool IsAnswerLate => App.Current.RealTime > syncStateTime + AnswerTimeout;
    /// <summary>True if the server has told, since the player came back, when each bucket was last written.</summary>
    private bool HasServerAnswered =>
        syncState is SyncState.Loading or SyncState.NewerDataLoaded or SyncState.UpToDate;
    /// <summary>True already in the first frame after the computer has slept, in which events may end.</summary>
    private bool IsAway => Math.Max(idleSeconds, App.Current.IdleTime) > MaxIdleSeconds;
    /// <summary>True if the player is at the game, and sees what happens there.</summary>
    internal bool IsPlayerThere => !IsAway && App.Current.HasFocus;

    // ---- queries
    /// <summary>
    /// Answers whether a reward may be paid now, or may have been paid on another device. Also ask this before you show
    /// rewards or the next level, because newer data may change them. If the server stays silent, the answer is yes.
    /// </summary>
    /// <param name="needsPlayer">True if the player must be at the game, for example because the reward is paid without
    /// a tap. While they are away, the answer is then <see cref="PayAnswer.WaitForServer"/>.</param>
    public PayAnswer MayPay(bool needsPlayer = false)
    {
        if (syncState == SyncState.NewerDataLoaded) return PayAnswer.NewerDataLoaded;
        if (needsPlayer && !HasServer) return PayAnswer.Yes;
        bool isServerBusy = (syncState is SyncState.Asking or SyncState.Loading) && !IsAnswerLate;
        bool isPlayerMissing = needsPlayer && !IsPlayerThere;
        return isServerBusy || isPlayerMissing ? PayAnswer.WaitForServer : PayAnswer.Yes;
    }

    /// <summary>True if this device knows every reward that another device has paid from this bucket.</summary>
    internal bool Knows(Bucket bucket) => !HasServer || IsSynced(bucket);
    /// <summary>
    /// True if the server has answered since the player came back, and has nothing newer in this bucket.
    /// </summary>
    private bool IsSynced(Bucket bucket) => HasServerAnswered && !bucket.Marks.IsBehind;

    // ---- the player leaves, and comes back
    /// <summary>
    /// Notices when the player comes back after a long time without input, because they may have played on another
    /// device. Sends the latest counts before that, after half of the time.
    /// </summary>
    private void DetectPlayerReturn()
    {
        double idleSecondsBefore = idleSeconds;
        idleSeconds = App.Current.IdleTime;
        if (idleSecondsBefore > MaxIdleSeconds && !IsAway) OnPlayerReturned();
        if (idleSecondsBefore <= MaxIdleSeconds / 2 && idleSeconds > MaxIdleSeconds / 2) SendMapProgress();
    }

    private void OnPlayerReturned()
    {
        SetSyncState(SyncState.Unknown);
        StartRetrying();
        bool isOutage = lockWebRequest || !Util.IsInternetEnabled;
        if (isOutage) Request(CheckDatabaseAvailability(), Game.ShowDueInteractions);
        else if (offlineMode) Resync();
        else if (ServerPullCompleted) Request(PullAgain(), Game.ShowDueInteractions);
        PlayerReturned.Raise();
    }

    private Steps PullAgain()
    {
        if (Player.UniqueID is { Length: > 0 }) yield return Start(LoadLastUpdates());
        yield return Start(GetUniqueID());  // the player may have chosen another account on the other device
        // If the player came back again during the pull, its answer may be too old.
        if (!HasServerAnswered) yield return Start(LoadLastUpdates());
    }

    /// <summary>
    /// Asks the server every 3 seconds for a minute, because a computer that wakes up or was just started may get its
    /// network later than its player.
    /// </summary>
    private void StartRetrying()
    {
        if (!retryRoutine.IsRunning) retryRoutine = Start(RetryConnection());
    }

    private Steps RetryConnection()
    {
        double deadline = App.Current.RealTime + 60;
        while (App.Current.RealTime < deadline)
        {
            yield return Wait.RealSeconds(3);
            if (HasServerAnswered || !IsPlayerThere) yield break;
            if ((lockWebRequest || offlineMode) && Util.IsInternetEnabled)
                yield return Start(CheckDatabaseAvailability());
        }
        // Waits for the last attempt: if it failed after the end of this routine, it would start another minute.
        yield return Wait.Until(() => !syncRoutine.IsRunning || HasServerAnswered);
    }
}
