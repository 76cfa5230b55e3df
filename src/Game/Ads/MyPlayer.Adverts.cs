namespace Zimoweave;

/// <summary>The adverts that the player has watched, and what they earn.</summary>
public sealed partial class MyPlayer
{
    private bool firstRewardedEcpmSyncRequested;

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
