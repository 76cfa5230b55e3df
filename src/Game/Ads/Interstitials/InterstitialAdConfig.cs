namespace Zimoweave;

/// <summary>How often interstitials may be shown. A limit of 0 means no limit.</summary>
public sealed class InterstitialSlotConfig
{
    public int DailyCap { get; set; }
    public int SessionCap { get; set; }
    /// <summary>The pause between two interstitials, in seconds.</summary>
    public int Cooldown { get; set; }
    /// <summary>How many levels stay without an interstitial after the last one.</summary>
    public int LevelPassLimit { get; set; }
    public int LevelFailLimit { get; set; }
}

/// <summary>
/// When interstitials may be shown. If the slot for a phase (such as the day of the installation) is null, there are
/// none in that phase.
/// </summary>
public class InterstitialPacingConfig
{
    public int MinLevel { get; set; }
    public int MinSecondsInGame { get; set; }
    public int SessionResumeGraceSeconds { get; set; }
    /// <summary>The pause after a rewarded ad, in seconds.</summary>
    public int CooldownAfterRewarded { get; set; }
    public InterstitialSlotConfig? DayZeroFirstSession { get; set; }
    public InterstitialSlotConfig? DayZeroOtherSessions { get; set; }
    public InterstitialSlotConfig? DayOnePlusSessions { get; set; }
}

/// <summary>The server's rules for interstitials: the general pacing, and which players get them.</summary>
public sealed class InterstitialAdConfig : InterstitialPacingConfig
{
    public bool KillSwitch { get; set; }
    public bool CampaignTargetingKillSwitch { get; set; }
    public List<string>? CampaignIds { get; set; }
    public List<string>? CampaignNames { get; set; }
    public List<string>? Platforms { get; set; }
    /// <summary>The coins for each interstitial that was seen.</summary>
    public int CoinReward { get; set; }
    public List<string>? TierOneCountries { get; set; }
    public List<RemoveAdsOffer>? TierOneRemoveAdsOffers { get; set; }
    public List<RemoveAdsOffer>? DefaultRemoveAdsOffers { get; set; }
}
