using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>How many ads the player has watched, and when.</summary>
public sealed class AdsSave : SaveData<AdsSave>
{
    public int lifetimeAdsWatched, dailyAdsWatched;
    /// <summary>The last day on which the player got new hints. It has nothing to do with ads.</summary>
    public DateTime lastDatePlayed;
    [JsonConverter(typeof(PastTimeConverter))]
    public DateTime dailyAdsWatchedDate, lastTimeFreeLifeShown, lastTimeFreeTimeShown;
    public CoinMultiplierAdData CoinMultiplierAdData = new();

    /// <summary>Called at every start of the game.</summary>
    public void Init() => CoinMultiplierAdData.SetValuesFromRemote();
}

/// <summary>For a while after a rewarded ad, the coins of the hot streak are multiplied.</summary>
public sealed class CoinMultiplierAdData
{
    /// <summary>
    /// The duration in minutes, and the coins per day after which the multiplier is no longer offered.
    /// </summary>
    public int Duration, DailyMaxLimit;
    /// <summary>The factor by which the coins are multiplied.</summary>
    public int MultiplierAmount;
    /// <summary>
    /// The coins earned in levels. Reset at the first start after the day on which the last multiplier ended.
    /// </summary>
    public int CurrentCoinGained;
    /// <summary>When the multiplier ends, or has ended.</summary>
    [JsonConverter(typeof(PastTimeConverter), 24.0)] public DateTime LastDatePlayed;

    public bool IsMultiplierActive => LastDatePlayed > Util.DateNow;
    public TimeSpan GetRemainingTime => LastDatePlayed - Util.DateNow;
    public int GetDuration => CoinMultiplierEcpmTest.GetConfig() is { Duration: > 0 } test ? test.Duration : Duration;
    public bool IsLimitReached => CurrentCoinGained >= DailyMaxLimit;
    public static bool CanBeUnlocked =>
        ConfigVariables.CoinMultiplierEnabled && ConfigVariables.CoinMultiplierUnlockLevel < Game.currentLevel;

    public void SetValuesFromRemote()
    {
        Duration = ConfigVariables.AdMultiplierDuration;
        DailyMaxLimit = ConfigVariables.AdMultiplierDailyMaxLimit;
        MultiplierAmount = ConfigVariables.AdMultiplierValue;
        if (LastDatePlayed.Date >= Util.DateNow.Date) return;
        CurrentCoinGained = 0;
        Player.AdsSave.Save();
    }

    public void StartMultiplier()
    {
        LastDatePlayed = Util.DateNow.AddMinutes(GetDuration);
        Player.AdsSave.Save();
    }

    public void IncreaseCurrentCoinGained(LevelStats level)
    {
        CurrentCoinGained += level.Coins;
        Player.AdsSave.Save();
    }
}
