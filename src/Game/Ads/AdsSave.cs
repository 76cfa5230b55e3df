namespace Zimoweave;

/// <summary>How many advertisements the player has watched, and when.</summary>
public sealed class AdsSave : SaveData<AdsSave>
{
    public int lifetimeAdsWatched, dailyAdsWatched;
    public DateTime dailyAdsWatchedDate, lastDatePlayed, lastTimeFreeLifeShown, lastTimeFreeTimeShown;
}
