namespace Zimoweave;

/// <summary>When a ticket is filled again.</summary>
public sealed class PerkSavedDate
{
    public DateTime PerkSaveDate;
    public bool IsPerkDatePassed;
}

/// <summary>What the player has bought: it stays so, whatever the server sells by now.</summary>
public sealed class ZimoClubPreviousPurchaseData
{
    public List<Reward> PrevPermanentRewards = [];
    public List<PerkData> PrevPerkData = [];
    public int PrevPerkSetDurationInDays, PrevBundleDurationInDays, PrevBundleAvailabilityInDays;

    public ZimoClubPreviousPurchaseData() { }

    public ZimoClubPreviousPurchaseData(ZimoClubBundle ticket)
    {
        (PrevPermanentRewards, PrevPerkData) = (ticket.PermanentRewards, ticket.PerkData);
        (PrevPerkSetDurationInDays, PrevBundleDurationInDays, PrevBundleAvailabilityInDays) =
            (ticket.PerkSetDurationInDays, ticket.BundleDurationInDays, ticket.BundleAvailabilityInDays);
    }
}

/// <summary>One ticket of the club as the player has it: offered, open, or gone for good. All times are UTC.</summary>
public abstract class ZimoClubPlayerData : PlayerEventData
{
    /// <summary>0: the player hasn't come far enough for it.</summary>
    public int Version;
    /// <summary>It was opened. It may have run out since.</summary>
    public bool IsActive;
    /// <summary>It can be had once only, and that is over.</summary>
    public bool IsLocked, IsEnded;
    /// <summary>The last is its end.</summary>
    public List<PerkSavedDate> PerkResetDatesList = [];
    public DateTime BundleResetDate;
    /// <summary>So long it can be had, if only once. The first date there is: the player hasn't seen it yet.</summary>
    public DateTime BundleAvailabilityResetDate;
    public ZimoClubPerkSet PerkSet = new();
    public ZimoClubPreviousPurchaseData PreviousPurchaseData = new();

    internal override bool IsTimed => false;
    internal override bool OutlastsOlder => true;
    /// <summary>A ticket that was opened here is not closed by what another device knew before.</summary>
    internal override long RunNumber => BundleResetDate.Ticks;
    internal override long Reached => Torn;

    internal override void Unite(SaveData other)
    {
        var theirs = (ZimoClubPlayerData)other;
        if (theirs.Torn == Torn) PerkSet.Spend(theirs.PerkSet);
    }

    private static DateTime Now => Util.DateUtcNow;

    public bool IsBundleActive => IsActive && Now <= BundleResetDate;
    /// <summary>When it is filled again.</summary>
    public DateTime? GetNextPerkResetDate => PerkResetDatesList.Find(date => date.PerkSaveDate > Now)?.PerkSaveDate;
    /// <summary>How many times it was filled.</summary>
    public int Torn => PerkResetDatesList.Count(date => date.IsPerkDatePassed);

    /// <summary>What happens to it next, by itself.</summary>
    public DateTime? NextChange => IsActive ? GetNextPerkResetDate ?? BundleResetDate
        : !IsLocked && BundleAvailabilityResetDate != default ? BundleAvailabilityResetDate : null;

    /// <summary>Paid once more while it is open, its days come after those that are left.</summary>
    public void ActivateBundle(ZimoClubPreviousPurchaseData bought)
    {
        if (IsBundleActive) bought.PrevBundleDurationInDays += (int)Math.Ceiling((BundleResetDate - Now).TotalDays);
        Begin(bought);
    }

    private void Begin(ZimoClubPreviousPurchaseData bought)
    {
        (IsActive, BundleResetDate) = (true, Now.AddDays(bought.PrevBundleDurationInDays));
        (PreviousPurchaseData, PerkSet) = (bought, new(bought.PrevPerkData));
        int days = bought.PrevPerkSetDurationInDays, refills = days > 0 ? bought.PrevBundleDurationInDays / days : 0;
        var dates = Enumerable.Range(0, refills + 1).Select(i => BundleResetDate.AddDays((i - refills) * days));
        // What can be had only once is filled once more, when the time to buy it is over.
        if (BundleAvailabilityResetDate > Now && BundleAvailabilityResetDate < BundleResetDate)
            dates = dates.Append(BundleAvailabilityResetDate).Order();
        PerkResetDatesList = [.. dates.Select(date => new PerkSavedDate
        {
            PerkSaveDate = date, IsPerkDatePassed = date <= Now,
        })];
        Save();
    }

    /// <summary>What has happened since the last look. However many days were missed, it is filled once.</summary>
    /// <returns>Something has.</returns>
    public bool EvaluatePerkUpdate(ZimoClubBundle ticket)
    {
        var bought = PreviousPurchaseData;
        bool isTooLong = IsActive && (BundleResetDate - Now).TotalDays > bought.PrevBundleDurationInDays + 30;
        if (isTooLong) Begin(bought);                               // it was opened while the clock was far ahead
        if (NextDue is not { } due || Now < due) return isTooLong;
        Lapsed.Keep(this);
        if (!IsActive || Now >= BundleResetDate) ResetBundle(ticket);
        else UpdatePerks();
        Save();
        return true;
    }

    internal override void TakeBack(SaveData before)
    {
        var ticket = (ZimoClubPlayerData)before;
        if (!IsActive) ticket.Save();
        else if (ticket.BundleResetDate == BundleResetDate)
        {
            // It was filled once for all dates that had passed: only the first of them has been had.
            foreach (var date in PerkResetDatesList.Skip(ticket.Torn + 1)) date.IsPerkDatePassed = false;
            Save();
        }
        else if (ticket.IsActive && ticket.BundleResetDate > Now)   // another one was opened since: its days come after
        {
            PreviousPurchaseData.PrevBundleDurationInDays += (int)(ticket.BundleResetDate - Now).TotalDays;
            Begin(PreviousPurchaseData);
        }
    }

    private DateTime? NextDue => !IsActive ? NextChange
        : PerkResetDatesList.Find(date => !date.IsPerkDatePassed)?.PerkSaveDate ?? BundleResetDate;

    /// <summary>It is full again: what was left is not added.</summary>
    private void UpdatePerks()
    {
        PerkSet = new(PreviousPurchaseData.PrevPerkData);
        foreach (var date in PerkResetDatesList) date.IsPerkDatePassed |= date.PerkSaveDate <= Now;
    }

    private void ResetBundle(ZimoClubBundle ticket)
    {
        (IsActive, PerkSet, PerkResetDatesList) = (false, new(), []);
        if (!ticket.IsSingleUse || IsLocked) return;
        IsLocked = IsEnded = true;
        new EventEndedEvent(ticket.CalledInAnalytics, Version, Player.GetCurrentLevel(), "coin", 0, 0).Send();
    }
}

[Stored("ZimoClubEarlyBirdBundle")] public sealed class ZimoClubEarlyBirdBundlePlayerData : ZimoClubPlayerData;
[Stored("ZimoClubFestivalBundle")] public sealed class ZimoClubFestivalBundlePlayerData : ZimoClubPlayerData;
[Stored("ZimoClubVIPBundle")] public sealed class ZimoClubVIPBundlePlayerData : ZimoClubPlayerData;
[Stored("ZimoClubBackstageBundle")] public sealed class ZimoCluBackstageBundlePlayerData : ZimoClubPlayerData;

/// <summary>Which tickets the player has seen.</summary>
public sealed class ZimoClubSave : SaveData<ZimoClubSave>
{
    public List<string> SeenZimoClubBundleNames = [];
    /// <summary>The club was explained, or the player has bought a ticket without that.</summary>
    public bool TutorialSeen;
    /// <summary>Of each ticket, how many stubs the player has seen torn.</summary>
    public Dictionary<string, int> TornStubs = [];

    public void SetTutorialSeen()
    {
        if (TutorialSeen) return;
        TutorialSeen = true;
        Save();
    }
}
