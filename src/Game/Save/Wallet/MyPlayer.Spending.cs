namespace Zimoweave;

/// <summary>What the player has paid, and the adverts that they have watched.</summary>
public sealed partial class MyPlayer
{
    private static WebServiceController Server => WebServiceController.Instance;

    private bool firstRewardedEcpmSyncRequested;

    public DateTime GetLastPurchasedMade() => PurchaseHistorySave.GetLatestPurchaseDate();
    public bool IsPayer() => PurchaseHistorySave.IsPayer();
    /// <summary>
    /// True if the player has ever paid with money. Includes payments that the purchase history leaves out, such as a
    /// life in a lost level.
    /// </summary>
    public bool HasEverPaid => Settings.payer || IsPayer();
    public int NumberOfTransactions() => PurchaseHistorySave.NumberOfTransactions();
    public double TotalMoneySpent() => PurchaseHistorySave.TotalMoneySpent();
    public double GetHighestTransactionInLastDays(int days) =>
        PurchaseHistorySave.GetHighestTransactionInLastDays(days);

    /// <summary>How much the player spends, as a level. It is at least 1 for everybody who has ever paid.</summary>
    public int SegmentationLevel
    {
        get
        {
            if (Settings.payer && Settings.segmentationLevel == 0) SetSegmentationLevel(1);
            return Settings.segmentationLevel;
        }
    }

    /// <summary>Raises <see cref="SegmentationLevel"/>, but never lowers it.</summary>
    public void SetSegmentationLevel(int level)
    {
        if (Settings.segmentationLevel < level) ForceSetSegmentationLevel(level);
    }

    public void ForceSetSegmentationLevel(int level)
    {
        Set(ref Settings.segmentationLevel, level);
        Server.Request(Server.SavePlayerSettings(nameof(Settings.segmentationLevel)));
    }

    // ---- advertisements
    public int lifetimeAdsWatched => AdsSave.lifetimeAdsWatched;

    /// <summary>The number of adverts watched today, by the device's clock.</summary>
    public int dailyAdsWatched
    {
        get
        {
            BeginAdsDay();
            return AdsSave.dailyAdsWatched;
        }
    }

    public void IncrementDailyAdsWatched()
    {
        BeginAdsDay();
        AdsSave.dailyAdsWatched++;
        AdsSave.Save();
    }

    public void IncrementLifetimeAdsWatched()
    {
        AdsSave.lifetimeAdsWatched++;
        AdsSave.Save();
    }

    private void BeginAdsDay()
    {
        var today = Util.Day;
        if (AdsSave.dailyAdsWatchedDate.Date == today) return;
        AdsSave.dailyAdsWatchedDate = today;
        AdsSave.dailyAdsWatched = 0;
    }

    public DateTime LastDatePlayed { get => AdsSave.lastDatePlayed; set => AdsSave.lastDatePlayed = value; }
    public DateTime LastTimeFreeLifeShown
    {
        get => AdsSave.lastTimeFreeLifeShown;
        set => SaveAdTime(ref AdsSave.lastTimeFreeLifeShown, value);
    }
    public DateTime LastTimeFreeTimeShown
    {
        get => AdsSave.lastTimeFreeTimeShown;
        set => SaveAdTime(ref AdsSave.lastTimeFreeTimeShown, value);
    }

    private void SaveAdTime(ref DateTime time, DateTime value)
    {
        time = value;
        AdsSave.Save();
    }

    public ECPMRecord? FirstRewardedEcpm => DebugSave.Current is { FirstRewardedEcpmOverridden: true } debugSave
        ? debugSave.FirstRewardedEcpmOverride : Settings.firstRewardedEcpm;

    /// <summary>
    /// Called when a rewarded advert is loaded. What it earns decides which offers the player may get.
    /// </summary>
    public void RegisterRewardedAdLoaded(double? revenue, string network)
    {
        if (ECPMRecord.FromImpressionRevenue(revenue, network) is not { } record) return;
        bool isFirst = Settings.firstRewardedEcpm == null;
        Settings.firstRewardedEcpm ??= record;
        Set(ref Settings.lastRewardedEcpm, record);
        if (isFirst) ABTestController.Instance.RecheckEnrollment();
        if (!Settings.firstRewardedEcpmSynced && !firstRewardedEcpmSyncRequested)
        {
            firstRewardedEcpmSyncRequested = true;
            Server.Request(Server.SavePlayerSettings(nameof(Settings.firstRewardedEcpm)), NoteFirstEcpm);
        }
        new ECPMTrackerEvent(record.ECPM, network).Send();
    }

    /// <summary>Notes that the server has the earnings of the first advert, if it has accepted the push.</summary>
    private void NoteFirstEcpm()
    {
        var bucket = Buckets.Settings;
        if (bucket.Marks.IsAccepted(bucket.GetTexts([nameof(Settings.firstRewardedEcpm)])))
            Set(ref Settings.firstRewardedEcpmSynced, true);
    }
}
