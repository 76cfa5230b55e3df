namespace Zimoweave;

/// <summary>How often a video may come between levels; a limit of 0 is none.</summary>
public sealed class InterstitialSlotConfig
{
    public int DailyCap { get; set; }
    public int SessionCap { get; set; }
    /// <summary>Seconds.</summary>
    public int Cooldown { get; set; }
    /// <summary>Levels since the last one after which the next is due.</summary>
    public int LevelPassLimit { get; set; }
    public int LevelFailLimit { get; set; }
}

/// <summary>When videos may come between levels. A part of the player's life that is missing has none.</summary>
public class InterstitialPacingConfig
{
    public int MinLevel { get; set; }
    public int MinSecondsInGame { get; set; }
    public int SessionResumeGraceSeconds { get; set; }
    /// <summary>Seconds after a video for which the player had asked.</summary>
    public int CooldownAfterRewarded { get; set; }
    public InterstitialSlotConfig? DayZeroFirstSession { get; set; }
    public InterstitialSlotConfig? DayZeroOtherSessions { get; set; }
    public InterstitialSlotConfig? DayOnePlusSessions { get; set; }
}

/// <summary>The same for everybody, and who is spared.</summary>
public sealed class InterstitialAdConfig : InterstitialPacingConfig
{
    public bool KillSwitch { get; set; }
    public bool CampaignTargetingKillSwitch { get; set; }
    public List<string>? CampaignIds { get; set; }
    public List<string>? CampaignNames { get; set; }
    public List<string>? Platforms { get; set; }
    /// <summary>For each video that was seen.</summary>
    public int CoinReward { get; set; }
    public List<string>? TierOneCountries { get; set; }
    public List<RemoveAdsOffer>? TierOneRemoveAdsOffers { get; set; }
    public List<RemoveAdsOffer>? DefaultRemoveAdsOffers { get; set; }
}
