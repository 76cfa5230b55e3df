namespace Zimoweave;

/// <summary>A date on which a ticket is refilled.</summary>
public sealed class PerkSavedDate
{
    public DateTime PerkSaveDate;
    /// <summary>True if the refill of this date was done. It can still be false when the date is over.</summary>
    public bool IsPerkDatePassed;
}

/// <summary>
/// The contents of a ticket as the player has bought it. They stay the same, even if the server sells other ones by
/// now.
/// </summary>
public sealed class ZimoClubPreviousPurchaseData
{
    public List<Reward> PrevPermanentRewards = [];
    public List<PerkData> PrevPerkData = [];
    public int PrevPerkSetDurationInDays, PrevBundleDurationInDays, PrevBundleAvailabilityInDays;

    public ZimoClubPreviousPurchaseData() { }

    public ZimoClubPreviousPurchaseData(ZimoClubBundle ticket)
    {
        PrevPermanentRewards = ticket.PermanentRewards;
        PrevPerkData = ticket.PerkData;
        PrevPerkSetDurationInDays = ticket.PerkSetDurationInDays;
        PrevBundleDurationInDays = ticket.BundleDurationInDays;
        PrevBundleAvailabilityInDays = ticket.BundleAvailabilityInDays;
    }
}

/// <summary>
/// The player's record of one ticket of the club: offered, active, or gone for good. All times are in UTC.
/// </summary>
public abstract class ZimoClubPlayerData : PlayerEventData
{
    /// <summary>0 until the player has reached the ticket's level.</summary>
    public int Version;
    /// <summary>True if the ticket was activated. It may have ended since: ask <see cref="IsBundleActive"/>.</summary>
    public bool IsActive;
    /// <summary>True for a ticket that could be bought only once, if it has run out or wasn't bought in time.</summary>
    public bool IsLocked, IsEnded;
    /// <summary>The dates of all refills. The last one is the end of the ticket.</summary>
    public List<PerkSavedDate> PerkResetDatesList = [];
    /// <summary>When the ticket ends.</summary>
    public DateTime BundleResetDate;
    /// <summary>
    /// The last moment at which a ticket can be bought that is sold only once. The default value means that the player
    /// hasn't seen the ticket yet.
    /// </summary>
    public DateTime BundleAvailabilityResetDate;
    public ZimoClubPerkSet PerkSet = new();
    /// <summary>The contents of the ticket that the player has now, or had last.</summary>
    public ZimoClubPreviousPurchaseData PreviousPurchaseData = new();

    internal override bool IsTimed => false;
    internal override bool ReplacesOlderRuns => true;
    /// <summary>
    /// The end date decides which of two devices has the newer ticket. So an older record can't close a ticket that was
    /// activated here.
    /// </summary>
    internal override long RunNumber => BundleResetDate.Ticks;
    internal override long RunProgress => FillCount;

    internal override void AddGainsFrom(SaveData other)
    {
        var theirs = (ZimoClubPlayerData)other;
        if (theirs.FillCount == FillCount) PerkSet.Spend(theirs.PerkSet);
    }

    private static DateTime Now => Util.DateUtcNow;

    /// <summary>True if the player has the ticket now.</summary>
    public bool IsBundleActive => IsActive && Now <= BundleResetDate;
    /// <summary>
    /// The date of the next refill. After the last refill it is the end of the ticket, and then null.
    /// </summary>
    public DateTime? GetNextPerkResetDate => PerkResetDatesList.Find(date => date.PerkSaveDate > Now)?.PerkSaveDate;
    /// <summary>How many times the ticket was filled, including the first time.</summary>
    public int FillCount => PerkResetDatesList.Count(date => date.IsPerkDatePassed);

    /// <summary>
    /// When the ticket will change by itself: it is refilled, ends, or can't be bought any more. Null if nothing will
    /// change.
    /// </summary>
    public DateTime? NextChange
    {
        get
        {
            if (IsActive) return GetNextPerkResetDate ?? BundleResetDate;
            bool hasOfferPeriod = !IsLocked && BundleAvailabilityResetDate != default;
            return hasOfferPeriod ? BundleAvailabilityResetDate : null;
        }
    }

    /// <summary>
    /// Activates the ticket. If the player still has it, the days that are left are added to the new ones.
    /// </summary>
    public void ActivateBundle(ZimoClubPreviousPurchaseData contents)
    {
        if (IsBundleActive) contents.PrevBundleDurationInDays += (int)Math.Ceiling((BundleResetDate - Now).TotalDays);
        Begin(contents);
    }

    private void Begin(ZimoClubPreviousPurchaseData contents)
    {
        IsActive = true;
        BundleResetDate = Now.AddDays(contents.PrevBundleDurationInDays);
        PreviousPurchaseData = contents;
        PerkSet = new(contents.PrevPerkData);
        int days = contents.PrevPerkSetDurationInDays;
        int refills = days > 0 ? contents.PrevBundleDurationInDays / days : 0;
        var dates = Enumerable.Range(0, refills + 1).Select(i => BundleResetDate.AddDays((i - refills) * days));
        // A ticket that is sold only once gets an extra refill when the time to buy it is over.
        if (BundleAvailabilityResetDate > Now && BundleAvailabilityResetDate < BundleResetDate)
            dates = dates.Append(BundleAvailabilityResetDate).Order();
        PerkResetDatesList = [.. dates.Select(date => new PerkSavedDate
        {
            PerkSaveDate = date, IsPerkDatePassed = date <= Now,
        })];
        Save();
    }

    /// <summary>
    /// Does what has become due since the last check. If several refills were missed, the ticket is still filled only
    /// once.
    /// </summary>
    /// <returns>True if something has changed.</returns>
    public bool EvaluatePerkUpdate(ZimoClubBundle ticket)
    {
        var contents = PreviousPurchaseData;
        bool isTooLong = IsActive && (BundleResetDate - Now).TotalDays > contents.PrevBundleDurationInDays + 30;
        if (isTooLong) Begin(contents);  // the ticket was activated while the clock was far ahead
        if (NextDue is not { } due || Now < due) return isTooLong;
        Lapsed.KeepCopy(this);  // in case the clock is ahead
        if (!IsActive || Now >= BundleResetDate) ResetBundle(ticket);
        else UpdatePerks();
        Save();
        return true;
    }

    internal override void UndoClockError(SaveData before)
    {
        var earlier = (ZimoClubPlayerData)before;
        if (!IsActive) earlier.Save();
        else if (earlier.BundleResetDate == BundleResetDate)
        {
            // The ticket was filled once for all dates that had seemed to pass. Only the first of them is really used
            // up.
            foreach (var date in PerkResetDatesList.Skip(earlier.FillCount + 1)) date.IsPerkDatePassed = false;
            Save();
        }
        else if (earlier.IsActive && earlier.BundleResetDate > Now)
        {
            // The player has activated a newer ticket since. It gets the days that the old one had left.
            PreviousPurchaseData.PrevBundleDurationInDays += (int)(earlier.BundleResetDate - Now).TotalDays;
            Begin(PreviousPurchaseData);
        }
    }

    /// <summary>When the next refill or the end is due. It may be in the past.</summary>
    private DateTime? NextDue
    {
        get
        {
            if (!IsActive) return NextChange;
            return PerkResetDatesList.Find(date => !date.IsPerkDatePassed)?.PerkSaveDate ?? BundleResetDate;
        }
    }

    /// <summary>Refills the ticket. Free uses that were left over are lost.</summary>
    private void UpdatePerks()
    {
        PerkSet = new(PreviousPurchaseData.PrevPerkData);
        foreach (var date in PerkResetDatesList) date.IsPerkDatePassed |= date.PerkSaveDate <= Now;
    }

    private void ResetBundle(ZimoClubBundle ticket)
    {
        IsActive = false;
        PerkSet = new();
        PerkResetDatesList = [];
        if (!ticket.IsSingleUse || IsLocked) return;
        IsLocked = IsEnded = true;
        new EventEndedEvent(ticket.CalledInAnalytics, Version, Player.GetCurrentLevel(), "coin", 0, 0).Send();
    }
}

[Stored("ZimoClubEarlyBirdBundle")] public sealed class ZimoClubEarlyBirdBundlePlayerData : ZimoClubPlayerData;
[Stored("ZimoClubFestivalBundle")] public sealed class ZimoClubFestivalBundlePlayerData : ZimoClubPlayerData;
[Stored("ZimoClubVIPBundle")] public sealed class ZimoClubVIPBundlePlayerData : ZimoClubPlayerData;
[Stored("ZimoClubBackstageBundle")] public sealed class ZimoCluBackstageBundlePlayerData : ZimoClubPlayerData;

/// <summary>What the player has seen of the club.</summary>
public sealed class ZimoClubSave : SaveData<ZimoClubSave>
{
    public List<string> SeenZimoClubBundleNames = [];
    /// <summary>True if the player has seen the tutorial, or has bought a ticket without it.</summary>
    public bool TutorialSeen;
    /// <summary>For each ticket, how many stubs the player has seen being torn off.</summary>
    public Dictionary<string, int> TornStubs = [];

    public void SetTutorialSeen()
    {
        if (TutorialSeen) return;
        TutorialSeen = true;
        Save();
    }
}
