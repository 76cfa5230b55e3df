namespace Zimoweave;

// The player may have been at another device. What was paid there isn't paid here, nor is anything written over it.
public sealed partial class WebServiceController
{
    /// <summary>What is known here of other devices: the further down, the more.</summary>
    private enum News
    {
        /// <summary>Since the player came, the server hasn't told whether one has written something.</summary>
        Unknown,
        /// <summary>It was asked, and kept silent: until the player comes back nobody waits for it again.</summary>
        Silent,
        Asked,
        /// <summary>It has told when it heard of what. If something is newer there, it is loaded.</summary>
        Told,
        /// <summary>That is here, and waits until nothing lies over the map.</summary>
        Here,
        Known,
    }

    /// <summary>So many seconds the server has for each answer.</summary>
    private const double Patience = 3;
    /// <summary>Seconds without a touch, after which the player may have been at another device.</summary>
    private const double LongRest = 60;

    private News news;
    private double learnt;
    /// <summary>Seconds without a touch, at the end of the last frame.</summary>
    private double rest;
    private Routine? asking;

    /// <summary>The only place where that changes.</summary>
    private void Learn(News next) => (news, learnt) = (next, App.Current.RealTime);

    private bool IsLate => App.Current.RealTime > learnt + Patience;
    private bool IsAway => rest > LongRest;

    // ---- what others ask
    /// <summary>What is due, and the next level, may soon be others: whoever shows them waits.</summary>
    public bool MayBringNews => news == News.Here || news is News.Asked or News.Told && !IsLate;
    /// <summary>The player may be at another device now, or has just come back from there.</summary>
    public bool IsLeft => HasServer && (IsAway || !App.Current.HasFocus || MayBringNews);
    /// <summary>What another device has written is here, and waits until nothing lies over the map.</summary>
    public bool NewsWaits => news == News.Here;
    /// <summary>The player is here, and it is known whether there is news.</summary>
    public Wait UntilAnswered => Wait.Until(() => NewsWaits || !IsLeft);
    /// <summary>What of this part was paid on another device is known here.</summary>
    internal bool Knows(Bucket bucket) => !HasServer || IsInStep(bucket);
    /// <summary>Since the player came, the server has told what it has: of this part nothing newer.</summary>
    private bool IsInStep(Bucket bucket) => news >= News.Told && !bucket.Marks.IsBehind;

    // ---- the player leaves, and comes back
    /// <summary>Whoever rests for long may go to another device, and later come back from there.</summary>
    private void LookForPlayer()
    {
        double before = rest;
        rest = App.Current.Untouched;
        if (before > LongRest && !IsAway) OnPlayerBack();
        if (before <= LongRest / 2 && rest > LongRest / 2) TellCounts();
    }

    private void OnPlayerBack()
    {
        Learn(News.Unknown);
        KeepAsking();
        if (lockWebRequest || !Util.IsInternetEnabled) Request(CheckDatabaseAvailability(), Game.ShowWhatIsDue);
        else if (offlineMode) GetInStep();
        else if (ServerPullCompleted) Request(LookAgain(), Game.ShowWhatIsDue);
    }

    private Steps LookAgain()
    {
        if (Player.UniqueID is { Length: > 0 }) yield return Start(LoadLastUpdates());
        yield return Start(GetUniqueID());                              // they may have chosen another account there
        if (news < News.Told) yield return Start(LoadLastUpdates());    // or come back while another look went on
    }

    /// <summary>A machine that wakes up, or was just started, may have its network some seconds later.</summary>
    private void KeepAsking()
    {
        if (asking is not { Ended: false }) asking = Start(AskAgain());
    }

    private Steps AskAgain()
    {
        for (double end = App.Current.RealTime + 60; App.Current.RealTime < end;)
        {
            yield return Wait.RealSeconds(3);
            if (news >= News.Told || IsAway || !App.Current.HasFocus) yield break;
            if ((lockWebRequest || offlineMode) && Util.IsInternetEnabled)
                yield return Start(CheckDatabaseAvailability());
        }
        // The last look may still fail, and would begin another minute.
        yield return Wait.Until(() => sync is not { Ended: false } || news >= News.Told);
    }
}
